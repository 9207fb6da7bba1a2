#include "Game/Ui/Common/Overlays/UiNewBibleLayout.h"

UiNewBibleLayout* UiNewBibleLayout::create() { return engine::make<UiNewBibleLayout>(); }
