/*
 * Opens the rankings from their building in the manor and compares the rows, the player's own line
 * and the messages sent when a tab or row is tapped. Tab numbers in the button names are not the
 * list types in the messages: tab 7 asks for list 4. Changes to the player or to the server's next
 * answer are made before the tab is tapped, because that tap fetches the list.
 */
#include "Game/Manor/Manor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/GuildPanel/UiGuildFlagWidget.h"
#include "Game/Ui/RankingPanel/RankingLine.h"
#include "engine/widget/Widget.h"
#include "sample/server/People.h"
#include "tests/support/Journey.h"

struct RankingJourney : Journey {
    RankingJourney()
    {
        // The view moves to the building first; the tap waits until that is over, and the second
        // wait lets the panel open.
        engine::Node* building = Manor::getInstance()->fastMoveToManorStaticBuilding(8, false);
        wait(1);
        tap(building);
        wait(1);
    }
    void showTab(int number)
    {
        tap("btn_kind_person_" + std::to_string(number));
        wait(1); // the rows slide in
    }
    // Places count from 0 while the shown ranks count from 1, so place 3 shows "4".
    std::string cell(int place, const std::string& name) const { return text(row("list_items", place, name)); }
};

TEST_F(RankingJourney, EachTabShowsItsOwnOrder)
{
    EXPECT_FALSE(isEnabled("btn_kind_person_6"));
    EXPECT_EQ(rowCount("list_items"), 20);
    EXPECT_EQ(cell(0, "txt_player_desc_0"), "Piet Storm");
    EXPECT_EQ(cell(0, "txt_player_desc_1"), "16");
    EXPECT_EQ(cell(0, "txt_player_desc_2"), "33000");
    // The first three places have a picture instead of a number.
    EXPECT_TRUE(isShown(row("list_items", 2, "img_rank_3")) && !isShown(row("list_items", 2, "txt_rank")));
    EXPECT_EQ(cell(3, "txt_rank"), "4");
    EXPECT_EQ(text("img_self,txt_rank"), "20");
    EXPECT_EQ(cell(19, "txt_player_desc_0"), "Player");
    // The player closes the list, so his strength is the limit. At most 19 others can be above it;
    // with 20 or more, somebody stronger would be missing from the rows.
    const int twentieth = rankedPlayers(kStrengthRanking).back().valueB;
    EXPECT_LT(std::ranges::count_if(
                  sample::commoners(), [=](const sample::Person& lord) { return lord.fighting > twentieth; }),
        20)
        << "no lord of a guild or the map is left out";

    showTab(1);
    EXPECT_EQ(cell(1, "txt_guild_desc_0"), "Iron Circle");
    EXPECT_EQ(cell(1, "txt_guild_flag_name"), "I");
    EXPECT_EQ(picture("img_self,img_guild_flag"), g_GuildFlagRes[1]);
    for (const char* column : { "txt_guild_desc_0", "txt_guild_desc_1", "txt_guild_desc_4", "txt_guild_desc_5" })
        EXPECT_EQ(text("img_self," + std::string(column)), cell(0, column)) << "his guild is the first";

    // A tap on a guild opens its members over the ranking, so the count now belongs to that list
    // until it is closed.
    tap(row("list_items", 1));
    EXPECT_EQ(rowCount("list_items"), 11) << "the guild's members";
    tap("btn_close");

    for (const int tab : { 2, 3, 4, 5, 7 }) {
        showTab(tab);
        EXPECT_EQ(rowCount("list_items"), 20);
        // The values are compared as numbers, since as texts "9" would stand above "10".
        if (tab == 5 || tab == 7) {
            EXPECT_GT(std::stoi(cell(0, "txt_player_desc_2")), std::stoi(cell(4, "txt_player_desc_2"))) << tab;
        }
        if (tab == 5) {
            EXPECT_EQ(text("img_self,txt_player_desc_2"), "450");
        }
    }
    // The loop ended on tab 7, so this is the request of that tab.
    EXPECT_EQ(sent<S2CPlayerValue>(163).value, 4) << "the contest's list";
    EXPECT_EQ(text("img_self,txt_player_desc_1"), "Wood league");

    // The id comes from the list the client holds, whose index 1 must be the row at place 1.
    const int playerId = PlayerProcessor::sharedPlayerProcessor()->topList.players[1].playerId;
    tap(row("list_items", 1));
    EXPECT_TRUE(isOpen(kUiTargetPlayerCroupPanel));
    EXPECT_EQ(sent<S2CPlayerValue>(369).value, playerId);
}

TEST_F(RankingJourney, WhoIsBetterThanAllOthersStandsFirst)
{
    // Set before the tab is opened, so the list is ordered with it. The player joins at the top,
    // the ranks below stay in sequence and the length remains 20.
    player().attributes.exploit = 100'000;
    showTab(5);
    EXPECT_EQ(cell(0, "txt_player_desc_0"), "Player");
    EXPECT_EQ(cell(3, "txt_rank"), "4");
    EXPECT_EQ(rowCount("list_items"), 20);
    EXPECT_EQ(text("img_self,txt_rank"), "1");
}

TEST_F(RankingJourney, OnlyTheGuildTabSaysThatThePlayerHasNone)
{
    PlayerProcessor::sharedPlayerProcessor()->attributes.guildId = 0;
    showTab(1);
    EXPECT_TRUE(isShown("node_player_no_guild"));
    EXPECT_FALSE(isShown("img_self,txt_rank") || isShown("node_guildFlag_self"));
    showTab(2);
    EXPECT_FALSE(isShown("node_player_no_guild"));
}

TEST_F(RankingJourney, ARankingThatNobodyHasEnteredYetIsEmpty)
{
    // Replaces one answer only; the tab opened afterwards gets a filled list again and must hide
    // the text for an empty one.
    server->answerNext(sample::Door::Game, 163, S2CTopList { .listType = 4 });
    showTab(7);
    EXPECT_EQ(rowCount("list_items"), 0);
    EXPECT_TRUE(isShown("txtNoRank"));
    EXPECT_EQ(text("img_self,txt_rank"), "0") << "not that of the ranking before";
    showTab(2);
    EXPECT_EQ(rowCount("list_items"), 20);
    EXPECT_FALSE(isShown("txtNoRank"));
}

TEST(GuildFlag, ShowsTheFirstLetterOfASoundName)
{
    EXPECT_EQ(guildFlagLetter("Ährenfeld"), "Ä");
    // The letter takes two bytes in UTF-8, so cutting after the first byte would break it. A name
    // with an invalid byte gives no letter at all, even if it starts with a good one.
    EXPECT_EQ(guildFlagLetter(""), "");
    EXPECT_EQ(guildFlagLetter("A\xff"), "");
}
