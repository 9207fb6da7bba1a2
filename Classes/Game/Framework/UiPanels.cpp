/*
 * Both functions ask isGuideOpen() and differ only in its second argument.
 */
#include "Game/Framework/UiPanels.h"

#include "Game/Protocol/PlayerProcessor.h"

bool isFeatureOpen(int feature) { return player().isGuideOpen(feature, false); }
bool requireFeature(int feature) { return player().isGuideOpen(feature, true); }
