/*
 * Plays the arena as a whole, from the city through the arena panel, the deployment and the battle
 * to the result and back. The sample player starts at rank 40, and the awards and opponents
 * expected here follow from that rank. Some tests put records, counters or stronger heroes in
 * place directly, to reach cases that plain play would not soon bring.
 */
#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/Hero.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Framework/ChatManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/ArenaPanel/Kinds.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "sample/server/Heroes.h"
#include "sample/server/Profile.h"
#include "tests/support/Journey.h"

using ArenaJourney = Journey;

static constexpr int kChallengeRequest = 34;

TEST_F(ArenaJourney, AChallengeIsFoughtFromTheOrderThatThePlayerChose)
{
    tap("node_building_arena");
    EXPECT_EQ(text("fnt_self_rank"), "40");
    EXPECT_EQ(text("txt_role_award_honor"), "240");
    EXPECT_EQ(text("txt_leftCount"), "5 / 5");
    const int honour = player().attributes.honor;
    const std::string passed = text("opponent_2,txt_name");
    tap("btn_refresh");
    const std::string name = text("opponent_2,txt_name"), rank = text("opponent_2,fnt_rank");
    const std::string power = text("opponent_2,txt_power");
    EXPECT_NE(name, passed);
    tap("opponent_2,btn_challenge");
    EXPECT_EQ(text("txt_title_enemy"), name);
    EXPECT_EQ(text("fnt_fighting_enemy"), "Power " + power);

    const std::string moved = text("selfDeploy_3,txt_name"), swapped = text("selfDeploy_5,txt_name");
    // Places count from 0 in the mission, so selfDeploy_3 is place 2. The id is read before the
    // drags, while the hero still stands there.
    const int movedId = User::sharedUser()->getMissionHeroIdByPos(0, 2);
    // Dropping a hero on another swaps the two; dropping him on an empty place moves him and
    // leaves his old place empty.
    drag("selfDeploy_3", "selfDeploy_5");
    EXPECT_EQ(text("selfDeploy_3,txt_name"), swapped);
    drag("selfDeploy_5", "selfDeploy_6");
    EXPECT_EQ(text("selfDeploy_6,txt_name"), moved);
    EXPECT_FALSE(isShown("selfDeploy_5,node_visual"));

    std::optional<GridPos> cell;
    // Set up before the fight starts, so that his entry is not missed. If he did not enter, cell
    // would stay empty and the check below would fail.
    whenPosted(kOwnHeroEntered, [&](const Hero& hero) {
        if (hero.heroId == movedId)
            cell = TroopContainer::sharedTroopContainer()->searchTroopById(hero.troopId)->gridPos;
    });
    tap("btn_fight");
    waitForPanel(kUiBattlePanel);
    // There are three places to a row: selfDeploy_6 is index 5 = 1 * 3 + 2, so row 1, column 2.
    EXPECT_EQ(cell, (GridPos { 1, 2 }));

    bool wasDeathTold = false;
    for (int seconds = 0; seconds < 40 && !isOpen(kUiPvpBattleResultPanel); seconds += 2) {
        wait(2);
        // The message may be gone by the end, so it is looked for every two seconds and a single
        // sight is kept.
        wasDeathTold |= showsText("has fallen");
    }
    EXPECT_TRUE(wasDeathTold);
    EXPECT_TRUE(showsText("Victory"));
    EXPECT_EQ(player().attributes.honor, honour + 20) << "its shop says that it is won here";
    tap("button_close");

    ASSERT_TRUE(waitForPanel(kUiArenaPanel));
    EXPECT_EQ(text("fnt_self_rank"), rank) << "that of the beaten";
    EXPECT_NE(text("opponent_2,txt_name"), name);
    EXPECT_EQ(text("txt_leftCount"), "4 / 5");
    EXPECT_TRUE(showsText("Next fight in") && !isShown("txt_desc_leftCount"));
    tap("opponent_1,btn_challenge");
    tap("btn_sure");
    // One more attempt was added: 4 left becomes 5, and the total of 5 becomes 6.
    EXPECT_EQ(text("txt_leftCount"), "5 / 6");
    EXPECT_FALSE(isShown("btn_reset"));
}

TEST_F(ArenaJourney, AChallengeNeedsATeamAndGivesUpAPlaceInTheContestOnlyWhenToldTo)
{
    tap("node_building_arena");
    ContendProcessor::sharedContendProcessor()->waiting.ownPlace = 1;
    tap("opponent_1,btn_challenge");
    tap("btn_cancel");
    tap("opponent_1,btn_challenge");
    // The list changes while the question is open, so the answer was meant for an opponent who is
    // gone from that place and must not start a challenge.
    receiveList<ArenaOpponent>(55, { { .playerId = 5 }, { .playerId = 6 }, { .playerId = 7 } });
    tap("btn_sure"); // he has read another's name
    User::sharedUser()->clearMission(0);
    tap("opponent_1,btn_challenge");
    EXPECT_EQ(lastTip(), "Place your heroes first");
    EXPECT_EQ(sentCount(kChallengeRequest), 0);

    receiveList<ArenaOpponent>(55, { { .playerId = 5, .name = "Lone", .fighting = 777, .rank = 5000 } });
    look();
    EXPECT_EQ(text("opponent_1,txt_award_merit"), "0") << "he stands below the last award";
    EXPECT_FALSE(isShown("opponent_2,bg"));
    // Two awards of 0 joined as text give 00.
    receive(54, { 5000 });
    EXPECT_EQ(text("txt_role_award_merit") + text("txt_role_award_honor"), "00");
}

TEST_F(ArenaJourney, WhoCannotBuyAnotherResetIsNotAskedForGold)
{
    player().earn(kGold, -player().attributes.gold);
    player().setCounter(kCounterArenaChallenges, 0);
    tap("node_building_arena");
    tap("btn_reset");
    EXPECT_EQ(lastTip(), "You don't have enough gold");
    player().setCounter(kCounterArenaResets, 9); // more than his VIP level allows
    tap("btn_reset");
    // His gold is still 0, so reaching the VIP panel shows that the limit on resets is checked
    // before the price.
    tap("btn_sure");
    EXPECT_TRUE(isOpen(kUiShopVipPrivilleagePanel));
}

TEST_F(ArenaJourney, TheStrongestClimbsToTheFirstPlaceOfAll)
{
    sample::Heroes& heroes = *player().find<sample::Heroes>();
    for (const auto& member : savedTeam(player(), sample::kFirstTeam))
        heroes.raise(*heroes.all().find(member.heroId), 60, 0);
    // A set drops repeated senders, so a size of 4 after four fights means four different ones.
    std::set<int> cheering;
    whenPosted(kChatToShow, [&](const ChatroomMessage& message) { cheering.insert(message.senderId); });
    tap("node_building_arena");
    for (int further = 0; further < 3; ++further)
        tap("btn_refresh");
    // A win takes over the rank of the beaten: from 40 to 28, 16, 4 and 1.
    for (const char* rank : { "28", "16", "4", "1" }) {
        ASSERT_EQ(text("opponent_1,fnt_rank"), rank);
        tap("opponent_1,btn_challenge");
        tap("btn_fight");
        ASSERT_TRUE(waitForPanel(kUiPvpBattleResultPanel, 60));
        tap("button_close");
        ASSERT_TRUE(waitForPanel(kUiArenaPanel));
        EXPECT_EQ(text("fnt_self_rank"), rank);
        // Lets the wait between two fights pass; otherwise the next challenge would ask a question
        // first, as in the first test.
        skip(300);
    }
    EXPECT_EQ(text("opponent_1,fnt_rank"), "2");
    EXPECT_EQ(cheering.size(), 4U) << "another in each fight";
    tap("btn_close");
    tap("node_building_ranking");
    tap("btn_kind_person_4");
    EXPECT_EQ(text(row("list_items", 0, "txt_player_desc_0")), "Player");
    EXPECT_EQ(text(row("list_items", 1, "txt_rank")), "2");
    tap("btn_close");
    tap("node_building_celebrity");
    EXPECT_EQ(text("slot_0,txt_playername"), "Player");
}

TEST_F(ArenaJourney, ThePlaceOfTheDayIsPaidByMailAtMidnight)
{
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    // Read after midnight but before btn_handle, so the difference shows that the awards come with
    // handling the mail and not with the change of day.
    const int honour = player().attributes.honor, merit = player().attributes.merit;
    tap("btn_mail");
    EXPECT_TRUE(showsText("You have held place 40."));
    tap("btn_handle");
    EXPECT_EQ(std::pair(+player().attributes.honor, +player().attributes.merit), std::pair(honour + 240, merit + 120));
}
