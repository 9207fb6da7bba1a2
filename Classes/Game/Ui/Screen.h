#pragma once

// What the source of nearly every screen needs: the words of STYLE.md and the usual widgets. For sources only; a
// screen's header includes its base class and declares the rest.

#include "Game/Data/ConfigManager.h"
#include "Game/Data/RowNames.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/RichTextEx.h"
#include "Game/Framework/UiList.h"
#include "Game/Framework/UiPages.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/UiStepper.h"
#include "Game/Framework/UiTabs.h"
#include "Game/Framework/UiWidgets.h"
#include "Game/Runtime/GameText.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/SortBy.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/Common/Boxes/Confirm.h"
#include "Game/Ui/Common/Cells/CellPictures.h"
#include "engine/base/Utf8.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"
