#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/InvitationRecords.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/MailProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "engine/base/Utf8.h"
#include "tests/server/ServerTest.h"

namespace {

using Door = sample::Server::Door;
using engine::fieldText;

struct ServerLoginTest : ServerTest {
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();

    /// The first of the phone's logins, after it has come to another run of the server.
    UserLoginItem moveTo(const sample::Server& later)
    {
        // The old connection goes first, and forget() drops its kVersionAccepted; otherwise the
        // wait below would be met by the answer of the earlier server.
        Net::sharedNet()->close();
        forget();
        login.init();
        EXPECT_TRUE(Net::sharedNet()->open("127.0.0.1", later.getGatewayPort(), false));
        login.requestVersion(2024, "");
        EXPECT_TRUE(untilPosted(kVersionAccepted));
        UserLoginItem saved {};
        EXPECT_TRUE(login.logins.getUserItem(0, &saved));
        return saved;
    }
};

TEST_F(ServerLoginTest, BringsEveryListOfTheStart)
{
    // The login ends with the pieces, which come last, so the checks below read the processors
    // without any waiting.
    ASSERT_TRUE(enterGame());
    EXPECT_EQ(fieldText(player.role.name), "Player");
    EXPECT_EQ(player.attributes.level, 12);
    EXPECT_EQ(User::sharedUser()->getServerTime(), kStart);
    EXPECT_GE(HeroProcessor::sharedHeroProcessor()->getHeroCount(), 20);
    EXPECT_GT(HeroProcessor::sharedHeroProcessor()->getSoulCount(), 0);
    EXPECT_GT(MagicItemProcessor::sharedMagicItemProcessor()->getCount(), 0);
    EXPECT_EQ(ActivityProcessor::sharedActivityProcessor()->activities.groups[1].isOpen, 1);
    EXPECT_EQ(player.roleGuide.finishedGroup, 8);
    EXPECT_GT(player.countrySituation.nationLevels[0], 0);
    // There has been no forget() since the fixture was built, so these counts cover the whole
    // login.
    for (const int message : { kMissionsArrived, kItemsChanged, kPropsChanged, kInvitationsArrived })
        EXPECT_GT(posted(message), 0) << message;
}

TEST_F(ServerLoginTest, TheRulersAccountSitsOnTheThrone)
{
    // Each step needs the one before it, and && stops at the first that fails.
    ASSERT_TRUE(openGateway() && logIn("ruler", "secret") && enterZone(kFirstZone, kFirstServer) && untilLoaded());
    EXPECT_EQ(player.attributes.officialType, 6);
    const OfficialEntry* post
        = NationProcessor::sharedNationProcessor()->getOfficialEntryByPlayerId(player.role.playerId);
    ASSERT_TRUE(post);
    EXPECT_EQ(fieldText(post->playerName), "Ruler");
}

TEST_F(ServerLoginTest, MakesARoleForANewPlayerAndKnowsHimLater)
{
    ASSERT_TRUE(openGateway());
    login.requestLogonWithPhone("13900000001", "key", "86", "1234");
    ASSERT_TRUE(untilPosted(kZoneListArrived));
    EXPECT_EQ(login.ownZoneCount, 0);
    ASSERT_TRUE(enterZone(102, 2));
    // enterZone() also succeeds when the server refuses the player or finds no role, so this line
    // tells which of its endings was reached.
    EXPECT_EQ(posted(kPlayerHasNoRole), 1);
    // The recommendation must have arrived before the role is made, because its camp goes into
    // that request.
    player.requestRecomentCamp();
    ASSERT_TRUE(untilPosted(kCampRecommended));
    player.requestCreatePlayer("Nora", 201, player.campRecommend.camp);
    ASSERT_TRUE(untilLoaded());
    const int playerId = player.role.playerId;
    EXPECT_EQ(player.attributes.gold, 5100) << "the country that needs him most promised a gift";
    EXPECT_EQ(CollegeProcessor::sharedCollegeProcessor()->getSubjectById(1).level, 0);

    // enterZone() stops waiting as soon as role.playerId is above 0. With Nora's old id left in
    // place it would end before the server had answered, and the comparison at the end would prove
    // nothing.
    player.role = {};
    forget();
    Net::sharedNet()->close();
    ASSERT_TRUE(openGateway());
    UserLoginItem saved {};
    ASSERT_TRUE(login.logins.getUserItem(0, &saved));
    // The second login uses the id and password that the client saved, not the phone number.
    login.requestQuickLogin(saved.accountId, saved.password);
    ASSERT_TRUE(untilPosted(kZoneListArrived));
    EXPECT_EQ(login.ownZones[0].serverId, 2);
    ASSERT_TRUE(enterZone(102, 2));
    EXPECT_EQ(player.role.playerId, playerId);
    EXPECT_EQ(fieldText(player.role.name), "Nora");
}

TEST_F(ServerLoginTest, ANewPlayerHearsFromThoseWhoLeadHisCountry)
{
    constexpr int kRedford = 5, kCountryMails = 1, kKing = 6;
    ASSERT_TRUE(openGateway());
    login.requestLogonWithPhone("13900000002", "key", "86", "1234");
    ASSERT_TRUE(untilPosted(kZoneListArrived) && enterZone(102, 2));
    player.requestCreatePlayer("Odo", 201, kRedford);
    ASSERT_TRUE(untilLoaded());
    // Gives 0 when nobody of that name holds a post in this camp, so an unknown mail sender cannot
    // pass for the king, whose type is 6.
    const auto postOf = [](const char* name) {
        for (const OfficialEntry& official : NationProcessor::sharedNationProcessor()->officials)
            if (official.camp == kRedford && fieldText(official.playerName) == name)
                return int { official.officialType };
        return 0;
    };
    const StrategyUnit& target = GuildProcessor::sharedGuildProcessor()->strategy.units[0];
    EXPECT_EQ(postOf(target.publisherName), target.officialType) << target.publisherName;
    MailProcessor& mailbox = *MailProcessor::sharedMailProcessor();
    mailbox.requestMailList(kCountryMails);
    ASSERT_TRUE(untilPosted(kMailListChanged));
    EXPECT_EQ(postOf(mailbox.mails.begin()->sender), kKing) << mailbox.mails.begin()->sender;
}

TEST_F(ServerLoginTest, ALaterRunTakesASavedGuestBack)
{
    ASSERT_TRUE(openGateway());
    login.requestQuickRegister();
    ASSERT_TRUE(untilPosted(kZoneListArrived));

    // Both servers are alive at once; moveTo() takes the gateway port from the later one.
    const sample::Server later { 0, kStart };
    const UserLoginItem guest = moveTo(later);
    login.requestQuickLogin(guest.accountId + 1, guest.password); // not his
    login.requestQuickLogin(guest.accountId, guest.password);
    ASSERT_TRUE(untilPosted(kAccountAnswered));
    ASSERT_TRUE(untilPosted(kZoneListArrived));
    // Two logins were sent and one list came: the wrong id brought none. The count starts in
    // moveTo(), which calls forget() before it connects.
    EXPECT_EQ(posted(kZoneListArrived), 1);
    EXPECT_EQ(login.accountId, guest.accountId);
}

TEST_F(ServerLoginTest, ALaterRunTakesAGuestBackWhoHasKeptHisAccount)
{
    ASSERT_TRUE(openGateway());
    login.requestQuickRegister();
    ASSERT_TRUE(untilPosted(kZoneListArrived));
    // Binding is answered with a zone list too, so the one from the registration must not count.
    forget();
    login.requestBindingAccount(login.accountId, "nora_9", "secret");
    ASSERT_TRUE(untilPosted(kZoneListArrived));

    const sample::Server later { 0, kStart };
    const UserLoginItem kept = moveTo(later);
    EXPECT_FALSE(kept.isGuest);
    login.requestQuickLogin(kept.accountId, kept.password);
    EXPECT_TRUE(untilPosted(kZoneListArrived));
}

TEST_F(ServerLoginTest, GetsBackInWhereverTheConnectionIsCut)
{
    static constexpr std::pair<Door, int> kSteps[] = { { Door::Gateway, 0 }, { Door::Gateway, 4 }, { Door::Gateway, 9 },
        { Door::Gateway, 12 }, { Door::Game, 0 }, { Door::Game, 11 }, { Door::Game, 403 } };
    for (const auto& [door, request] : kSteps) {
        // Arms the cut before the login starts. With { Door::Gateway, 9 } the login breaks off at
        // request 9 on the gateway, and enterGame() returns false because until() gives up once
        // there is no current connection.
        server.cutAtNext(door, request);
        EXPECT_FALSE(enterGame()) << request;
        Net::sharedNet()->close();
        pass(10); // a closed connection rests
        forget();
        EXPECT_TRUE(enterGame()) << request;
        // Closes the good connection as well, so that the next pair starts from the same state as
        // the first.
        Net::sharedNet()->close();
        pass(10);
        forget();
    }
}

TEST_F(ServerLoginTest, ALostPlayerComesBackToHisGame)
{
    ASSERT_TRUE(enterGame());
    // Read while the player is still in the game, since both reconnections below go straight to
    // this port without the gateway.
    const int port = User::sharedUser()->getGameServerPort();
    User::sharedUser()->setServerID(kFirstServer);
    server.cutAll();
    forget();
    ASSERT_TRUE(Net::sharedNet()->open("127.0.0.1", static_cast<unsigned short>(port), true));
    int result = -1;
    // The handler stays in place for both halves of the test; the second answer overwrites the 0
    // of the first with 1. Starting at -1 keeps "no answer yet" apart from either.
    whenPosted(kReconnected, [&](const S2CPlayerValue& answer) { result = answer.value; });
    player.requestReconnect();
    ASSERT_TRUE(untilPosted(kReconnected));
    EXPECT_EQ(result, 0);
    // A list that arrives now shows that the new connection serves the game again, beyond the bare
    // result 0.
    HeroProcessor::sharedHeroProcessor()->requestAllHeros();
    EXPECT_TRUE(untilPosted(kHeroesChanged));

    player.role.playerId = 5; // nobody's
    server.cutAll();
    forget();
    ASSERT_TRUE(Net::sharedNet()->open("127.0.0.1", static_cast<unsigned short>(port), true));
    player.requestReconnect();
    ASSERT_TRUE(untilPosted(kReconnected));
    EXPECT_EQ(result, 1);
}

TEST_F(ServerLoginTest, RefusesWhatIsWrong)
{
    ASSERT_TRUE(openGateway());
    login.requestLoginAccount("player", "guess");
    ASSERT_TRUE(untilPosted(kAccountAnswered));
    EXPECT_EQ(login.loginState, 1);
    ASSERT_TRUE(logIn("player", "secret"));
    // Replaces the server's next answer to request 0 on the game connection, so a correct login is
    // refused with result 5. enterZone() still returns true, as a refusal ends its wait.
    server.answerNext(Door::Game, 0, S2CPlayerLogin { .result = 5 });
    ASSERT_TRUE(enterZone(kFirstZone, kFirstServer));
    EXPECT_EQ(posted(kPlayerRefused), 1);
    player.requestEnterGame(7); // not the chosen zone
    // The first refusal is still counted, so untilPosted() would return at once; the wait has to
    // be for the second.
    ASSERT_TRUE(until([&] { return posted(kPlayerRefused) == 2; }));
    EXPECT_EQ(player.role.playerId, 0);
}

} // namespace
