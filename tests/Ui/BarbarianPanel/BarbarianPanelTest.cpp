/*
 * Takes the confirm panel of a lure through its two checks, first the level and then the bait, and
 * on to the server's success, which closes it together with the panel beneath.
 */
#include "Game/Data/CampNames.h"
#include "Game/Data/GameOptions.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BarbarianPanel/Kinds.h"
#include "Game/Ui/BarbarianPanel/UiBarbarianPanel.h"
#include "Game/Ui/Screen.h"
#include "tests/support/UiTest.h"

using BarbarianPanelTest = UiTest;

TEST_F(BarbarianPanelTest, ALureNeedsTheLevelAndABaitAndItsSuccessClosesBothPanels)
{
    open(kUiBarbarianPanel);
    open<UiBarbarianYDConfirmPanel>(kUiBarbarianYDConfirmPanel)->setBarbarianCamp(11);
    EXPECT_EQ(text("txt_msg"), formatText(212, campName(3)));
    EXPECT_EQ(text("txt_yd_cost"), "1/0");

    GameOptions::GetInst()->barbarianLevelLimit = 8;
    tap("btn_ok");
    EXPECT_EQ(lastTip(), formatText(213, 8));
    // Level 8 meets a limit of 8, so this tap gets as far as the bait, of which he has none.
    PlayerProcessor::sharedPlayerProcessor()->attributes.level = 8;
    tap("btn_ok");
    EXPECT_EQ(lastTip(), gameText(750));
    EXPECT_FALSE(isWaiting());

    receive(S2CCommonResult { .requestId = 197 });
    EXPECT_EQ(lastTip(), gameText(749));
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());
}
