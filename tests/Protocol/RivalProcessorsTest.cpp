/*
 * Drives the processors for campaign, arena, versus, contend, friends and convoys with server
 * records, and checks their lists, states and requests. Most tests fill a list with receiveList()
 * or receive() first, because the requests that follow look up their target in it and send nothing
 * when it is missing. The processors are shared objects that also work on common state, such as
 * the server time in User or the player id in PlayerProcessor, so a test sets that state before
 * the record or question that depends on it. The duel screen test adds the panels, since there the
 * answer depends on which one is open.
 */
#include "Game/Framework/User.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "tests/Framework/PanelFixture.h"
#include "tests/support/ProtocolTest.h"

namespace {

struct DuplicateProcessorTest : ProtocolTest {
    DuplicateProcessor& campaign = *DuplicateProcessor::sharedDuplicateProcessor();

    // The finish record carries only a kind and a grade, so the stage it belongs to is taken from
    // currentChapter and currentStage. Both must be set before the record arrives.
    void win(int chapter, int stage, int grade)
    {
        campaign.currentChapter = chapter;
        campaign.currentStage = stage;
        receive(S2CBattleFinish { .kind = kStageBattle, .grade = grade });
    }
};

TEST_F(DuplicateProcessorTest, OpensTheWayThroughTheCampaign)
{
    table("duplicates.csv", "ChapterID,StageID,StarCount,MainTimes\n1,1,\"[3,5,20,30]\",10\n");
    campaign.chapters[0].isOpen = 1;
    // A grade gives one star more than its number: grade 2 makes three stars, which reaches the
    // first box at 3 but not the second at 5.
    win(1, 1, 2);
    EXPECT_EQ(campaign.getStageStatus(1, 1), kStageWon);
    EXPECT_EQ(campaign.getStageStatus(1, 2), kStageOpen);
    EXPECT_EQ(campaign.chapters[0].boxes[0], kBoxReady) << "three stars";
    EXPECT_EQ(campaign.chapters[0].boxes[1], kBoxClosed);
    win(1, 1, 0);
    EXPECT_EQ(campaign.chapters[0].stages[0].stars, 3) << "a worse battle takes nothing away";
    EXPECT_EQ(campaign.getStagePassTime(1, 1), 2);
    EXPECT_EQ(campaign.getStageStatus(1, 3), kStageLocked);
    // A box that has been opened must not become ready again when more stars come in.
    campaign.chapters[0].boxes[0] = kBoxOpened;
    // Grade 1 adds two stars, 3 + 2 = 5, enough for the second box and far from the third at 20.
    // Stage 10 ends its chapter, so the win opens the first stage of chapter 2.
    win(1, 10, 1);
    EXPECT_EQ(campaign.chapters[0].boxes[0], kBoxOpened);
    EXPECT_EQ(campaign.chapters[0].boxes[1], kBoxReady) << "five stars";
    EXPECT_EQ(campaign.chapters[0].boxes[2], kBoxClosed);
    EXPECT_EQ(campaign.getStageStatus(2, 1), kStageOpen);
    // Nothing opens after the last stage of chapter 22. Asking for chapter 23 or for stage 11
    // answers locked.
    win(22, 10, 0);
    EXPECT_EQ(campaign.getStageStatus(23, 1), kStageLocked);
    EXPECT_EQ(campaign.getStageStatus(1, 11), kStageLocked);
}

TEST_F(DuplicateProcessorTest, OpensTheChosenBox)
{
    receive(S2CDuplicateOpenAward {});
    EXPECT_EQ(posted(kStageBoxOpened), 0);
    // The choice counts from 0 and has to be made before the record arrives. The refusal with
    // result 1 keeps it, so the next record still opens box 2.
    campaign.chosenBox = 2;
    receive(S2CDuplicateOpenAward { .result = 1 });
    receive(S2CDuplicateOpenAward {});
    EXPECT_EQ(posted(kStageBoxOpened), 1);
    EXPECT_EQ(campaign.chapters[0].boxes[2], kBoxOpened);
}

TEST_F(DuplicateProcessorTest, SweepsWhatHasThreeStars)
{
    ChapterEntry chapter {};
    // The stages get stars 3, 3, 2, 3, passes 10, 9, 9, 9 and resets 4, 3, 2, 1. Stage 1 has ten
    // passes and stage 3 lacks a star, so both are left out. Stage 4 equals stage 2 in stars and
    // passes, yet is not listed either. The chapter answers 4, the largest number of resets and
    // not their sum.
    for (int i = 0; i < 4; ++i)
        chapter.stages[i] = { .stageId = i + 1, .stars = i == 2 ? 2 : 3, .passes = i == 0 ? 10 : 9, .resets = 4 - i };
    receiveList(52, std::vector { chapter });
    EXPECT_EQ(campaign.getSweepableStagesInChapter(1), std::vector { 2 });
    EXPECT_EQ(campaign.getChapterResetTimes(1), 4);
    EXPECT_FALSE(campaign.checkDupSweepable(1, 1));
    EXPECT_TRUE(shown("tip 99")) << "nobody in the team";
}

using ArenaProcessorTest = ProtocolTest;

TEST_F(ArenaProcessorTest, ChallengesWhoIsOffered)
{
    ArenaProcessor& arena = *ArenaProcessor::sharedArenaProcessor();
    // Four are sent but three are kept, so index 3 offers nobody and nothing goes out. Indices
    // count from 0, which makes index 1 player 6.
    receiveList<ArenaOpponent>(55, { { .playerId = 5 }, { .playerId = 6 }, { .playerId = 7 }, { .playerId = 8 } });
    arena.requestChallenge(3);
    EXPECT_TRUE(allSent().empty());
    arena.requestChallenge(1);
    EXPECT_EQ(arena.currentOpponent.playerId, 6);
    // An empty list leaves the three opponents in place, but is announced like a full one.
    receiveList<ArenaOpponent>(55, {});
    EXPECT_EQ(arena.opponentCount, 3);
    EXPECT_EQ(posted(kArenaOpponentsArrived), 2);

    User::sharedUser()->setServerTime(1000);
    // The value is a point in time, not a duration: 1600 - 1000 leaves 600 seconds.
    receive(S2CArenaValue { .id = 107, .value = 1600 });
    EXPECT_EQ(arena.coolDown, 600);
    for (const int left : { 599, 0 }) {
        // One update after 900 seconds must be enough, so the rest is worked out from the clock
        // instead of counted down. At 1901 the end has passed and the result stops at 0.
        step(left == 0 ? 900 : 1); // without a tick, as while the phone lies aside
        arena.updatePerSec();
        EXPECT_EQ(arena.coolDown, left);
    }
}

using VersusProcessorTest = ProtocolTest;

TEST_F(VersusProcessorTest, PicksTheMostValuablePlayer)
{
    VersusProcessor& versus = *VersusProcessor::sharedVersusProcessor();
    const auto send = [this](std::initializer_list<DungeonMemberBase> members) {
        S2CDungeonSituationMemberList record { .count = static_cast<int32_t>(members.size()) };
        std::copy(members.begin(), members.end(), record.members);
        // Sends the 120 bytes in front of the members and then only the members in use, not the
        // whole fixed array.
        receiveBytes({ reinterpret_cast<const char*>(&record), 120 + members.size() * sizeof(DungeonMemberBase) });
    };
    // Player 1 leads by 99 in the first figure, which does not help; the second figure decides, 9
    // against 5. Player 3 equals player 2, and the earlier one stays.
    send({ { .playerId = 1, .figures = { 99, 5, 7, 0, 0, 8 } }, { .playerId = 2, .figures = { 0, 9, 7, 0, 0, 8 } },
        { .playerId = 3, .figures = { 0, 9, 7, 0, 0, 8 } } });
    EXPECT_EQ(versus.mvpId, 2);
    // An empty list has to clear the winner of the list before it.
    send({});
    EXPECT_EQ(versus.mvpId, 0);
    receive(S2CVersusInfo { .ownCamp = kVersusSecondCamp, .mainCities = { 4, 5 } });
    EXPECT_EQ(versus.getSelfMainCityId(), 5);
    receive(339, { 3 }); // cut off; the screen goes on
    EXPECT_EQ(posted(kVersusPlayersArrived), 1);
}

struct ContendProcessorTest : ProtocolTest {
    ContendProcessor& contest = *ContendProcessor::sharedContendProcessor();
};

TEST_F(ContendProcessorTest, OffersHeroesOfThreeCamps)
{
    table("hero.csv", "Type,Camp,Degree,Breed\n1,1,4,0\n2,1,3,0\n3,2,5,0\n4,1,5,1\n5,1,6,0\n");
    receiveList<HeroEntry>(36,
        { { .heroId = 1, .heroType = 1 }, { .heroId = 2, .heroType = 2 }, { .heroId = 3, .heroType = 3 },
            { .heroId = 4, .heroType = 4 }, { .heroId = 5, .heroType = 5 }, { .heroId = 6, .heroType = 1 } });
    // The 2 counts the types that follow, 5 and 9, which come first in the result with a 0. Of the
    // own heroes only hero 1 joins them. Hero 2 has degree 3, hero 3 is of camp 2, hero 4 has
    // breed 1, the type of hero 5 is listed already, and hero 6 repeats the type of hero 1.
    receive(293, { 1, 7, 8, 12, 60, 0, 0, 2, 5, 9 });
    EXPECT_EQ(contest.selectableHeroes, (std::vector<SelectableHero> { { 0, 5 }, { 0, 9 }, { 1, 1 } }));
    EXPECT_EQ(contest.getSelectableHeroByType(2), (SelectableHero { -1, -1 }));
}

TEST_F(ContendProcessorTest, DeploysTheHeroesThatTheServerPlaced)
{
    receive(S2CContendBegin {});
    receiveList<DeployHeroItem>(299, { { .heroId = 71, .heroType = 1, .row = 2, .column = 1 } });
    User::sharedUser()->addMissionHeroIdAtPos(8, 0, 0); // not on the board
    contest.requestContendDeployFinish();
    // The size shows that hero 8 was left out: a second hero would make the request longer than 20
    // bytes.
    EXPECT_EQ(allSent().back().size(), 20U);
    EXPECT_EQ(sent<RequestDeploy>(359).heroes[0].heroId, 71);
}

TEST_F(ContendProcessorTest, OpensByTheHoursOfTheGame)
{
    constants({ { 57, 20 }, { 58, 22 } });
    const auto isOpenAt = [this](int hour, int second) {
        // Day 100 less 28800 seconds is midnight eight hours east of UTC, so the hours are those
        // of UTC+8, whatever the zone of the device.
        User::sharedUser()->setServerTime(86'400 * 100 - 28'800 + hour * 3600 + second);
        return contest.isInContendTime();
    };
    // The opening hour belongs to the contest and the closing hour does not: 19:59:59 is too
    // early, 20:00:00 and 21:59:59 are inside, 22:00:00 is over.
    EXPECT_FALSE(isOpenAt(19, 3599));
    EXPECT_TRUE(isOpenAt(20, 0));
    EXPECT_TRUE(isOpenAt(21, 3599));
    EXPECT_FALSE(isOpenAt(22, 0));
}

struct FriendProcessorTest : ProtocolTest {
    FriendProcessor& friends = *FriendProcessor::sharedFriendProcessor();
};

TEST_F(FriendProcessorTest, SortsFriends)
{
    // The order becomes 4, 3, 2, 1: a waiting gift goes before being online, and the others follow
    // by the latest time online, 9 before 5.
    receiveList<FriendEntry>(63,
        { { .playerId = 1, .lastOnline = 5 }, { .playerId = 2, .lastOnline = 9 }, { .playerId = 3, .isOnline = 1 },
            { .playerId = 4, .isGiftWaiting = 1 } });
    EXPECT_EQ(friends.getFriendItemIndexById(4), 0);
    EXPECT_EQ(friends.getFriendItemIndexById(3), 1);
    EXPECT_EQ(friends.getFriendItemIndexById(2), 2);
    friends.updateDelFriendData(3);
    EXPECT_EQ(friends.getFriendItemIndexById(1), 2);
    EXPECT_FALSE(friends.isMyFriend(3));
    friends.requestDeleteFriend(3);
    friends.requestChallenge(-1);
    friends.requestReplyAdd(0, 0);
    EXPECT_TRUE(allSent().empty()) << "there is nobody";
}

TEST_F(FriendProcessorTest, AnswersOperations)
{
    receiveList<FriendEntry>(61, { { .playerId = 9 } });
    // Fills in the relation of the entry found by the search, so the search result must have
    // arrived first.
    receive(S2CFriendOperation { .operation = 0, .playerId = 9, .relation = 2 });
    EXPECT_EQ(friends.found.entries[0].relation, 2);
    receive(S2CFriendOperation { .operation = 1 });
    EXPECT_EQ(sentCount(51), 1);
    EXPECT_EQ(posted(kFriendReplied), 1);
    receive(S2CFriendOperation { .operation = 1, .result = 1 });
    EXPECT_TRUE(shown("tip 541"));
    receive(S2CFriendOperation { .operation = 0, .result = 4 });
    EXPECT_TRUE(shown("tip 550"));
}

TEST_F(FriendProcessorTest, TakesOneChallengeAtATime)
{
    friends.requestReplyChallenge(0);
    EXPECT_TRUE(allSent().empty());
    receive(S2CDuelRequest { .playerId = 5, .name = "Ann" });
    EXPECT_EQ(friends.challengerId, 5);
    EXPECT_STREQ(friends.challengerName, "Ann");
    friends.requestReplyChallenge(1);
    EXPECT_EQ(sentCount(24), 1);
    receive(S2CDuelBegin { .playerId = 5, .side = 1 });
    // For side 1 the position is turned: row 0, column 9 of the record is found at 2, 1 in the own
    // list.
    receiveList<DeployHeroItem>(49, { { .heroId = 1, .row = 0, .column = 9 } });
    EXPECT_EQ(HeroProcessor::sharedHeroProcessor()->selfDeployList.getItem(2, 1)->heroId, 1);
}

struct DuelScreenTest : PanelTest { };

TEST_F(DuelScreenTest, AcceptsTheFriendWhomThePlayerHasAsked)
{
    FriendProcessor& friends = *FriendProcessor::sharedFriendProcessor();
    friends.init();
    file(findUiConfig(kUiFriendChallengePanel)->layoutFile, "<layout/>");
    add(kUiFriendChallengePanel);
    // Leaves an old challenge from player 7 behind. It must not be answered when the panel opens
    // again and the player challenges friend 5.
    receive(S2CDuelRequest { .playerId = 7 }); // somebody else, earlier
    panels->closeUi(kUiFriendChallengePanel);

    receiveList<FriendEntry>(63, { { .playerId = 5 } });
    panels->openUi(kUiFriendChallengePanel);
    friends.requestChallenge(0);
    receive(S2CDuelRequest { .playerId = 5 });
    EXPECT_FALSE(isOpen(kUiFriendChallengePanel));
    ASSERT_EQ(sentCount(24), 1);
    // The reply is compared byte by byte: request 24, player 5 and a 0 to accept. It goes out
    // without a call to requestReplyChallenge() here, because the player had asked the same
    // friend.
    const std::array<int32_t, 3> accepted { 24, 5, 0 };
    EXPECT_EQ(allSent().back(), std::string(reinterpret_cast<const char*>(accepted.data()), sizeof(accepted)));
}

struct ConvoyProcessorTest : ProtocolTest {
    ConvoyProcessor& convoys = *ConvoyProcessor::shareConvoyProcessor();
};

TEST_F(ConvoyProcessorTest, ListsTheOwnGroupFirst)
{
    PlayerProcessor::sharedPlayerProcessor()->role.playerId = 42;
    std::vector<GroupEntry> groups;
    for (int i = 1; i <= 120; ++i)
        groups.push_back({ .groupId = i, .leaderId = i * 10, .fighting = i / 2 });
    groups.push_back({ .groupId = 500, .memberIds = { 1, 42 }, .memberCount = 2 });
    // Player 42 stands in the third place, but only two members count, so this is not the own
    // group. With a strength of 0 it falls behind the first 100 and is not kept.
    groups.push_back({ .groupId = 501, .memberIds = { 1, 2, 42 }, .memberCount = 2 });
    receiveList(290, groups);
    EXPECT_EQ(convoys.groupCount, 100);
    EXPECT_EQ(convoys.groups[0].groupId, 500) << "though it came last and is weak";
    EXPECT_EQ(convoys.groups[1].groupId, 120);
    // On equal strength the group that came first stays in front, so 118 goes before 119.
    EXPECT_EQ(convoys.groups[2].groupId, 118);
    EXPECT_EQ(convoys.getLeaderIdByGroupId(118), 1180);
    EXPECT_EQ(convoys.getLeaderIdByGroupId(501), -1);
    convoys.requestConvoyGroupOp(7, 1);
    EXPECT_TRUE(allSent().empty());
    convoys.requestConvoyGroupOp(4, -1);
    EXPECT_EQ(sentCount(344), 1);
}

} // namespace
