/*
 * Opens the team overview of the sample player and checks what it lists, how a new name spreads,
 * and which teams may be edited: one that is away refuses with a tip, a locked one opens with a
 * warning.
 */
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/store/Settings.h"
#include "tests/support/Journey.h"

using BattleArrayJourney = Journey;

TEST_F(BattleArrayJourney, TheTeamButtonShowsTeamsDreamHeroesAndSoldiers)
{
    // Set first, so that false afterwards proves that opening the screen cleared it.
    engine::settings::setBool("SCHOOLPANEL_TIPS", true);
    tap("btn_deploy");
    EXPECT_FALSE(engine::settings::getBool("SCHOOLPANEL_TIPS"));
    EXPECT_EQ(text("node_duplicate_array,item_0,txt_name"), "Alden Marsh");
    EXPECT_EQ(rowCount("list_deploys"), 16);
    EXPECT_EQ(text(row("list_deploys", 0, "txt_city")), "Sunhall-" + gameText(404)) << "it doesn't raze its capital";
    EXPECT_TRUE(isShown("dream_item_0,txt_recname") && !isShown("dream_item_4,txt_recname"));
    EXPECT_EQ(text("txt_soldier_injured_num"), "120");
    EXPECT_EQ(text(row("list_soldier", 0, "txt_soldier_count")), text("txt_total_soldier_count"));

    tap(row("list_deploys", 0, "layout_changename"));
    type("edit_name", "Lion");
    tap("btn_confirm");
    EXPECT_EQ(text(row("list_deploys", 0, "txt_title")), "1.Lion");
    EXPECT_EQ(text("node_duplicate_array,item_0,txt_team_name"), "Lion") << "Alden is in both";

    tap("node_duplicate_array,btn_edit");
    // The same panel opens in two modes: from node_duplicate_array without editing of the hero
    // group, from a row of the list with it.
    EXPECT_FALSE(findOpenPanel<UiHeroDeployPanel>()->isEnableEditiongHeroGroup());
    tap("btn_close");
    tap(row("list_deploys", 0, "btn_edit"));
    EXPECT_TRUE(findOpenPanel<UiHeroDeployPanel>()->isEnableEditiongHeroGroup());
}

TEST_F(BattleArrayJourney, ATeamThatIsAwayStaysAsItIsAndALockedOneOnlyWarns)
{
    tap("btn_deploy");
    tap(row("list_deploys", 3, "btn_edit"));
    EXPECT_TRUE(text(row("list_deploys", 3, "txt_city")).ends_with("-In garrison")) << "nobody stands before him";
    EXPECT_EQ(lastTip(), gameText(1564));
    EXPECT_FALSE(isOpen(kUiHeroDeployPanel));

    tap(row("list_deploys", 15, "layout_changename"));
    EXPECT_TRUE(isShown(row("list_deploys", 15, "txt_lock_info")));
    EXPECT_FALSE(isOpen(kUiHeroGroupReNamePanel));
    // Drops the tip of the earlier taps, so text 1085 has to come from the next one.
    forget();
    tap(row("list_deploys", 15, "btn_edit"));
    EXPECT_EQ(lastTip(), gameText(1085));
    EXPECT_TRUE(isOpen(kUiHeroDeployPanel));
}
