#include "Game/Framework/UiPanels.h"

#include "Game/Protocol/PlayerProcessor.h"

bool isFeatureOpen(int feature) { return PlayerProcessor::sharedPlayerProcessor()->isGuideOpen(feature, false); }
bool requireFeature(int feature) { return PlayerProcessor::sharedPlayerProcessor()->isGuideOpen(feature, true); }
