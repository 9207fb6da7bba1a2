#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "engine/base/Utf8.h"
#include "tests/server/ServerTest.h"

namespace {

using Door = sample::Server::Door;
using engine::fieldText;

struct ServerLoginTest : ServerTest {
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
};

TEST_F(ServerLoginTest, BringsEveryListOfTheStart)
{
    ASSERT_TRUE(enterGame());
    EXPECT_EQ(fieldText(player.role.name), "Player");
    EXPECT_EQ(player.attributes.level, 12);
    EXPECT_EQ(User::sharedUser()->getServerTime(), kStart);
    EXPECT_EQ(HeroProcessor::sharedHeroProcessor()->getHeroCount(), 20);
    EXPECT_GT(HeroProcessor::sharedHeroProcessor()->getSoulCount(), 0);
    EXPECT_GT(MagicItemProcessor::sharedMagicItemProcessor()->getCount(), 0);
    EXPECT_EQ(ActivityProcessor::sharedActivityProcessor()->activities.groups[1].isOpen, 1);
    EXPECT_EQ(player.roleGuide.finishedGroup, 100);
    EXPECT_GT(player.countrySituation.nationLevels[0], 0);
    for (const int message : { kMissionsArrived, kItemsChanged, kPropsChanged, kInvitationsArrived })
        EXPECT_GT(posted(message), 0) << message;
}

TEST_F(ServerLoginTest, MakesARoleForANewPlayerAndKnowsHimLater)
{
    ASSERT_TRUE(openGateway());
    login.requestLogonWithPhone("13900000001", "key", "86", "1234");
    ASSERT_TRUE(untilPosted(kZoneListArrived));
    EXPECT_EQ(login.ownZoneCount, 0);
    ASSERT_TRUE(enterZone(102, 2));
    EXPECT_EQ(posted(kPlayerHasNoRole), 1);
    player.requestRecomentCamp();
    ASSERT_TRUE(untilPosted(kCampRecommended));
    player.requestCreatePlayer("Nora", 201, player.campRecommend.camp);
    ASSERT_TRUE(untilLoaded());
    const int playerId = player.role.playerId;

    player.role = {};
    forget();
    Net::sharedNet()->close();
    ASSERT_TRUE(openGateway());
    UserLoginItem saved {};
    ASSERT_TRUE(login.logins.getUserItem(0, &saved));
    login.requestQuickLogin(saved.accountId, saved.password);
    ASSERT_TRUE(untilPosted(kZoneListArrived));
    EXPECT_EQ(login.ownZones[0].serverId, 2);
    ASSERT_TRUE(enterZone(102, 2));
    EXPECT_EQ(player.role.playerId, playerId);
    EXPECT_EQ(fieldText(player.role.name), "Nora");
}

} // namespace
