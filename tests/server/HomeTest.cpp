/*
 * Sends requests through the client's processors to a running server and checks that the client's
 * copy of the state follows. Each test notes values first, asks, and then waits with until or
 * untilPosted, because an answer arrives later and not inside the request. Time for building and
 * training is moved on with pass. The processors are shared objects, so a reference to one shows
 * the new state, while an entry taken by value keeps the old one for comparison.
 */
#include "Game/Data/BuildingUtils.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/MailProcessor.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Protocol/TradeProcessor.h"
#include "tests/server/ServerTest.h"

#include <numeric>

namespace {

/// The server changes its state as the client asks, and the client's copy follows.
struct ServerHomeTest : ServerTest {
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();

    void SetUp() override
    {
        ASSERT_TRUE(enterGame());
        // Drops the messages of entering the game, so that untilPosted waits for an answer to the
        // test's own request.
        forget();
    }
};

TEST_F(ServerHomeTest, ABuildingGrowsWhenItsTimeIsOver)
{
    BuildingProcessor& city = *BuildingProcessor::sharedBuildingProcessor();
    // A copy, so its level stays the old one when the city's entry changes.
    const BuildingEntry college = city.getCollegeEntry();
    const int wood = player.attributes.wood, coin = player.attributes.coin;
    city.requestBuildingLevelUp(college.buildingId, 0);
    ASSERT_TRUE(until([&] { return city.getCollegeEntry().isUpgrading == 1; }));
    // Both are added up, as the price may be in either of them.
    EXPECT_LT(player.attributes.wood + player.attributes.coin, wood + coin);
    const int seconds = BuildingUtils::calculateUpgradeRealTime(kCollege, college.level);
    // Stops one second short of the end, where the level must still be the old one; the next
    // second completes it.
    pass(seconds - 1);
    EXPECT_EQ(city.getCollegeEntry().level, college.level);
    pass(1);
    ASSERT_TRUE(untilPosted(kBuildingLevelUp));
    EXPECT_EQ(city.getCollegeEntry().level, college.level + 1);
    EXPECT_EQ(city.getCollegeEntry().isUpgrading, 0);
}

TEST_F(ServerHomeTest, SoldiersAreTrainedAndHealed)
{
    const int soldiers = player.getSoldierCount(), injured = player.getInjureSoldierCount();
    BuildingProcessor::sharedBuildingProcessor()->requestBarrackTrain(0, 50);
    // The order has to be under way before time is moved on, else the hundred seconds could pass
    // without it.
    ASSERT_TRUE(until([] {
        return BuildingProcessor::sharedBuildingProcessor()->getBuildingEntryByType(kFirstBarracks, 0).workCount == 50;
    }));
    pass(100);
    ASSERT_TRUE(untilPosted(kTrainingFinished));
    EXPECT_EQ(player.getSoldierCount(), soldiers + 50);
    EXPECT_EQ(player.getInjureSoldierCount(), injured);
}

TEST_F(ServerHomeTest, AResearchCanBeFinishedForGold)
{
    CollegeProcessor& college = *CollegeProcessor::sharedCollegeProcessor();
    const int level = college.getSubjectById(1).level, gold = player.attributes.gold;
    // The last argument asks for the end at once, so the level rises without time passing and gold
    // pays for it.
    college.requestResearchSubject(1, 1);
    ASSERT_TRUE(until([&] { return college.getSubjectById(1).level == level + 1; }));
    EXPECT_LT(player.attributes.gold, gold);
}

TEST_F(ServerHomeTest, WhatIsListedUnderYourPowerAddsUp)
{
    constexpr int kBuildSpeedFortune = 0, kBuildSpeedSubject = 9, kBuildSpeedEffect = 6, kCarpentry = 10;
    const S2CStateAttribute& state = player.stateAttribute;
    // The parts shown in the list must give exactly the fighting power of the player.
    EXPECT_EQ(std::accumulate(std::begin(state.strength), std::end(state.strength), 0.F), player.attributes.fighting);
    // Reads through the reference each time, so the same call gives the sum before and after the
    // research.
    const auto sum = [&] {
        return state.otherFortune[kBuildSpeedFortune] + state.otherCollege[kBuildSpeedSubject]
            + state.building[kBuildSpeedEffect];
    };
    // The nation's share isn't in sum(), so the total must be 4 higher than it both before and
    // after the research.
    const float before = sum(), ofNation = 4; // "Many hands" of level 2
    EXPECT_EQ(state.total[kTotalBuildSpeed], before + ofNation);
    CollegeProcessor::sharedCollegeProcessor()->requestResearchSubject(kCarpentry, 1);
    ASSERT_TRUE(until([&] { return sum() > before; }));
    EXPECT_EQ(state.total[kTotalBuildSpeed], sum() + ofNation);
}

TEST_F(ServerHomeTest, AReadMailStaysRead)
{
    constexpr int kSeason = 7; // unread, and without attachments
    MailProcessor& mails = *MailProcessor::sharedMailProcessor();
    mails.requestMailList(0);
    ASSERT_TRUE(untilPosted(kMailListChanged));
    const MailBase* mail = mails.getMailBaseById(kSeason);
    ASSERT_TRUE(mail);
    EXPECT_EQ(mail->mailState, 0);
    mails.requestReadMail(kSeason);
    ASSERT_TRUE(untilPosted(kMailRead));
    // Without this the wait below would be met by the post of the first list, and the old copy
    // would be checked.
    forget();
    mails.requestMailList(0);
    ASSERT_TRUE(untilPosted(kMailListChanged));
    // The list was sent anew, so the state comes from the server and not from what the client
    // marked itself.
    EXPECT_EQ(mails.getMailBaseById(kSeason)->mailState, 1);
    mails.requestDeleteMails(0, { kSeason });
    // The client drops the mail only when the server has answered, so its absence is waited for.
    ASSERT_TRUE(until([&] { return !mails.getMailBaseById(kSeason); }));
}

TEST_F(ServerHomeTest, AHeroWearsAndUsesUpWhatIsChosen)
{
    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    ItemProcessor& items = *ItemProcessor::sharedItemProcessor();
    const int count = heroes.getHeroCount();
    // Hero and item are copies: the requests change the entries they came from, and the level is
    // compared with the old one.
    const HeroEntry hero = *heroes.getHeroEntryByIndex(0, 0);
    const ItemEntry item = *items.getItemEntryByIndex(0);
    const HeroItems chosen { hero.heroId, { item.itemId } };
    heroes.requestEquipItems(&chosen);
    ASSERT_TRUE(until([&] { return items.getItemEntryById(item.itemId)->heroId == hero.heroId; }));
    // The number comes first, then the ids. These two heroes are used up, which is why the count
    // falls by 2 below. They stand far down the list, away from the first hero, who is upgraded.
    const LevelOfferingsList materials { 2,
        { heroes.getHeroEntryByIndex(18, 0)->heroId, heroes.getHeroEntryByIndex(19, 0)->heroId } };
    heroes.requestUpgradeHero(hero.heroId, &materials);
    ASSERT_TRUE(untilPosted(44));
    EXPECT_GT(heroes.getHeroEntryById(hero.heroId)->level, hero.level);
    EXPECT_EQ(heroes.getHeroCount(), count - 2);
}

TEST_F(ServerHomeTest, BoughtAndUsedThingsArrive)
{
    MallProcessor::sharedMallProcessor()->requestMallGoodsList();
    ASSERT_TRUE(untilPosted(kCommonGoodsArrived));
    MagicItemProcessor& props = *MagicItemProcessor::sharedMagicItemProcessor();
    // Counted before buying, since the player may own some already.
    const int tokens = props.getItemCount(1021);
    MallProcessor::sharedMallProcessor()->requestBuyGoods(1, 1, 1);
    ASSERT_TRUE(until([&] { return props.getItemCount(1021) == tokens + 1; }));
    const int wood = player.attributes.wood;
    props.requestPropFastUse(1061, 2);
    ASSERT_TRUE(untilPosted(kPropUsedAtOnce));
    // Two of prop 1061 together are worth 20'000 wood.
    EXPECT_EQ(player.attributes.wood, wood + 20'000);
}

TEST_F(ServerHomeTest, TasksAndTradeAnswer)
{
    TaskProcessor::sharedTaskProcessor()->requestDailyTaskAwardList();
    ASSERT_TRUE(untilPosted(kDailyBoxesArrived));
    TradeProcessor::sharedTradeProcessor()->requestTradeOperate(0, 0, 1, 900, 10); // below every offer: it waits
    ASSERT_TRUE(untilPosted(kTradeOrdersArrived));
    // The general trade info must have come too by the time the orders arrive, and only once.
    EXPECT_EQ(posted(kTradeInfoArrived), 1);
}

} // namespace
