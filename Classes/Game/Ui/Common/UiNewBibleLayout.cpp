/*
 * Makes the layout through engine::make, with nothing set beforehand.
 */
#include "Game/Ui/Common/UiNewBibleLayout.h"

UiNewBibleLayout* UiNewBibleLayout::create() { return engine::make<UiNewBibleLayout>(); }
