/*
 * Feeds hand-made server records to the shared PlayerProcessor and checks the state it keeps, the
 * messages it posts and the requests it sends back. A test hands over a record with receive(),
 * then asks sent(), posted() or shown() for the outcome. Counts of messages add up within a test
 * until forget() clears them, so an expected 3 may cover several records. Some tests also change
 * User, since its stage type decides how a record is taken.
 */
#include "Game/Framework/ForgetPlayer.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/DuplicateRecords.h"
#include "Game/Protocol/InvitationRecords.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/MailRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/RankingRecords.h"
#include "engine/store/Settings.h"
#include "tests/support/ProtocolTest.h"

namespace {

struct PlayerProcessorTest : ProtocolTest {
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
};

TEST_F(PlayerProcessorTest, EntersTheGameAndAsksForEverything)
{
    player.requestEnterGame(12);
    EXPECT_EQ(engine::settings::getInt("ServerID"), 12);
    EXPECT_EQ(sent<RequestEnterGame>().serverId, 12);
    // Drops the enter request, so that the list below holds only what the login itself sets off.
    forget();

    receive(S2CPlayerLogin { .result = 1, .playerId = 77, .name = "Ann", .camp = 3, .portraitId = 9 });
    EXPECT_EQ(player.role.playerId, 77);
    EXPECT_EQ(player.getCountryWarSide(), 3);
    // Compares the whole list in order: adding, dropping or moving a request after the login
    // breaks this.
    EXPECT_EQ(sentIds(), (std::vector { 28, 11, 74, 62, 76, 167, 106, 156, 32, 277, 295, 173, 201, 72, 403 }));
}

TEST_F(PlayerProcessorTest, ReadsACreatedRoleInItsOwnOrder)
{
    // Here the portrait comes before the camp, while the login record has the camp first. With 21
    // and 2 a reader that used the order of the login would swap them and be noticed. Success is
    // result 0 here, but 1 in the login.
    receive(S2CCreatePlayer { .result = 0, .playerId = 5, .name = "Bo", .portraitId = 21, .camp = 2 });
    EXPECT_EQ(player.role.camp, 2);
    EXPECT_EQ(player.role.portraitId, 21);
}

TEST_F(PlayerProcessorTest, TellsWhyALoginWasRefused)
{
    receive(S2CPlayerLogin { .result = 5 });
    EXPECT_TRUE(shown("tip 445"));
    EXPECT_EQ(posted(kPlayerRefused), 1);
    EXPECT_TRUE(allSent().empty());
}

TEST_F(PlayerProcessorTest, TakesTheNewAmountOfAnEconomy)
{
    // Each kind gets an amount of its own, 1001 for type 1 up to 1022 for type 22, so an amount
    // stored under the wrong type shows up.
    const struct {
        int type, readAs;
    } kinds[] = { { 1, 1 }, { 2, 2 }, { 5, 5 }, { 6, 6 }, { 7, 7 }, { 9, 9 }, { 17, 17 }, { 21, 21 }, { 22, 22 } };
    for (const auto& [type, readAs] : kinds) {
        receive(70, { type, 1, 1000 + type });
        EXPECT_EQ(player.getEconomyByType(1, readAs), 1000 + type);
    }
    // Types 20 and 19 are read back elsewhere: the first as resource 0, the second with 2 as the
    // first argument of getEconomyByType(). Type 16 was never sent and reads as 0.
    receive(70, { 20, 5, 50 });
    receive(70, { 19, 6, 60 });
    EXPECT_EQ(player.getResourceByType(0), 50);
    EXPECT_EQ(player.getEconomyByType(2, 1), 60);
    EXPECT_EQ(player.getEconomyByType(1, 16), 0);
    EXPECT_TRUE(shown("tip economy type not registed"));
}

TEST_F(PlayerProcessorTest, AnnouncesHowTheTokensChanged)
{
    int change = 0;
    // The message goes out before the new amount is stored, so a listener still sees 40 tokens and
    // has to add the change to learn the new amount.
    whenPosted(kTokensChanged, [&](const int& data) {
        change = data;
        EXPECT_EQ(player.attributes.token, 40);
    });
    player.attributes.token = 40;
    // The change is 25 - 40 = -15, worked out from the stored amount; the 999 in the middle has no
    // part in it.
    receive(70, { 9, 999, 25 });
    EXPECT_EQ(change, -15);
    EXPECT_EQ(allPosted(), (std::vector<int> { kTokensChanged, kEconomyChanged, kPlayerAttributesChanged }));
}

TEST_F(PlayerProcessorTest, KeepsTheCampOfTheVersusMap)
{
    player.role.camp = 1;
    // With stage type 1 the camp in the attributes record is ignored and nothing is announced; the
    // same record is taken once the type is back at 0.
    User::sharedUser()->setStageType(1);
    receive(S2CPlayerAttribute { .camp = 4 });
    EXPECT_EQ(player.getCountryWarSide(), 1);
    EXPECT_EQ(posted(kPlayerCampChanged), 0);
    User::sharedUser()->setStageType(0);
    receive(S2CPlayerAttribute { .camp = 4 });
    EXPECT_EQ(player.getCountryWarSide(), 4);
    EXPECT_EQ(posted(kPlayerCampChanged), 1);
}

TEST_F(PlayerProcessorTest, AnnouncesALevelBeforeItIsStored)
{
    whenPosted(kPlayerLevelUp, [this] { EXPECT_EQ(player.attributes.level, 0); });
    receive(7, { 2 });
    EXPECT_EQ(player.attributes.level, 2);
    EXPECT_TRUE(User::sharedUser()->getWillPlayerLevelUpEffect());
}

TEST_F(PlayerProcessorTest, AnswersForCountersThatDoNotExist)
{
    EXPECT_EQ(player.getCounter(-1), 0);
    EXPECT_EQ(player.getCounter(222), 0);
}

TEST_F(PlayerProcessorTest, OpensFeaturesByPeerage)
{
    // Guide 1 needs peerage 2. The bound is inclusive: the guide is closed at the start and opens
    // at exactly 2.
    table("guideopen.csv", "Type,Name,Peerage\n1,Guild,2\n");
    table("peerage.csv", "Type,Name\n1,Squire\n2,Knight\n");
    EXPECT_TRUE(player.isGuideOpen(2, true)); // no row: never closed
    EXPECT_FALSE(player.isGuideOpen(1, false));
    player.attributes.peerage = 2;
    EXPECT_TRUE(player.isGuideOpen(1, true));
}

TEST_F(PlayerProcessorTest, AnswersAwardsByRequest)
{
    const auto award = [this](int requestId, int result) {
        // Clears messages and lines before each record, so the checks after a call see only that
        // call.
        forget();
        lines.clear();
        receive(S2CCommonAwardResult {
            .requestId = requestId, .result = result, .value = 8, .awards = { { 1 }, { 2 }, { 3 } } });
    };
    award(57, 3);
    EXPECT_TRUE(shown("tip receive error"));
    EXPECT_TRUE(allPosted().empty());
    award(57, 0);
    EXPECT_EQ(allPosted(), std::vector<int> { kMailReceived });
    // A result other than 0 still posts a message for this request, so one check for 0 in front of
    // all requests would break it.
    award(314, 1);
    EXPECT_EQ(allPosted(), std::vector<int> { 542 });
    award(210, 0);
    EXPECT_EQ(lines, std::vector<std::string> { "award 1 2 3" });
    award(247, 0);
    EXPECT_TRUE(shown("prop used 8"));
    award(999, 0); // no request of its own
    EXPECT_EQ(lines, std::vector<std::string> { "awards of 999" });
}

TEST_F(PlayerProcessorTest, AnnouncesMailCountersOnlyWhenTheyChange)
{
    receive(S2CContentTips { .unreadMails = { 1 } });
    receive(S2CContentTips { .friendRequests = 5, .unreadMails = { 1 } });
    EXPECT_EQ(posted(kMailCountersChanged), 1);
    // Octal 242 is 162, the id of the record in its low byte. With 4 + 75 = 79 bytes it is still
    // announced, as the third change, but its values are dropped and friendRequests stays 5.
    receiveBytes(std::string("\242\0\0\0", 4) + std::string(75, '\1')); // one byte short
    EXPECT_EQ(posted(kContentTipsChanged), 3);
    EXPECT_EQ(player.contentTips.friendRequests, 5);
}

TEST_F(PlayerProcessorTest, StopsAtTwoHundredInvitedRoles)
{
    // A list of 201 is cut to 200 and not announced; one of exactly 200 is.
    receiveList(189, std::vector<InvitedRole>(201, InvitedRole { .playerId = 4 }));
    EXPECT_EQ(player.invitedRoleCount, 200);
    EXPECT_EQ(posted(kInvitedRolesArrived), 0);
    receiveList(189, std::vector<InvitedRole>(200, InvitedRole { .playerId = 4 }));
    EXPECT_EQ(posted(kInvitedRolesArrived), 1);
}

TEST_F(PlayerProcessorTest, ARankingWithoutEntriesTakesThePlaceOfTheLast)
{
    receive(S2CTopList { .listType = 1, .ownRank = 17, .count = 1, .players = { { .playerId = 3 } } });
    EXPECT_EQ(player.topList.players[0].playerId, 3);
    // The record ends after its count of 0. The old first entry must be wiped as well, or player 3
    // would stay in the list.
    receive(160, { 1, 99, 0 });
    EXPECT_EQ(player.topList.count, 0);
    EXPECT_EQ(player.topList.players[0].playerId, 0);
    EXPECT_EQ(player.ownRank, 99);
    EXPECT_EQ(posted(kTopListArrived), 2);
}

TEST_F(PlayerProcessorTest, AnOldTimeRecordSetsTheClockBackOnlyAfterANewLogin)
{
    const int now = serverNow();
    // The first time told is taken even though it lies 100 seconds back. After that the clock only
    // moves forward: -70 is behind -40 and changes nothing, while 20 is ahead and is taken.
    const std::pair<int, int> cases[] = { { -100, -100 }, { -40, -40 }, { -70, -40 }, { 20, 20 } };
    for (const auto& [told, expected] : cases) {
        receive(S2CServerTime { .time = now + told });
        EXPECT_EQ(serverNow(), now + expected);
    }
    forgetPlayer();
    PlayerProcessor::sharedPlayerProcessor()->init();
    receive(S2CServerTime { .time = now - 100 });
    EXPECT_EQ(serverNow(), now - 100);
}

} // namespace
