/*
 * Checks when RedDotManager asks for a notice mark. The tests write straight into the shared
 * records of the player, heroes, nation and campaign, load small configuration tables, and ask the
 * manager again after each change, so an expectation rests on all the changes above it. Thresholds
 * are tried from both sides, one step short and then exactly met. The last test takes the other
 * route: it sends a server record and looks at the images on the main panel.
 */
#include "Game/Assistance/RedDotManager.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/InvitationRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/MainPanel/Kinds.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/store/Settings.h"
#include "tests/support/UiTest.h"

namespace {

// role is a reference into player, so player has to be declared first: members are initialised in
// the order of declaration. Writing to role changes what the player's shared processor holds.
struct RedDotTest : UiTest {
    const RedDotManager& dots = *RedDotManager::getInstance();
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
    S2CPlayerAttribute& role = player.attributes;
    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    CountryWarProcessor& world = *CountryWarProcessor::sharedCountryWarProcessor();
};

TEST_F(RedDotTest, AnActivityShowsWhileAReachedGoalOfItsGroupIsNotTaken)
{
    char today[32];
    TimeUtils::currentDateString(today);
    // For every type: a goal of another group that needs nothing, then the steps 1 and 2 of group 5.
    std::string goals = "ActivityID,ActivityType,ActivityGroup,ActivityIndex,ConditionValue,ConditionDay\n";
    // Three rows for each of 14 types, with ids from 1 to 42. Type 1 gives "1,1,4,3,0,", then
    // "2,1,5,1,10,", then "3,1,5,2,20," followed by today's date. Types count from 1 here and from
    // 0 in the cases below.
    for (int type = 1, id = 0; type <= 14; ++type)
        for (const std::string& goal :
            { std::string(",4,3,0,"), std::string(",5,1,10,"), ",5,2,20," + std::string(today) })
            goals += std::to_string(++id) + "," + std::to_string(type) + goal + "\n";
    table("activity.csv", goals);
    role.level = 20;

    using List = S2CActivityList;
    using Steps = int32_t(List::*)[8];
    // reach brings a list to where one goal is met and not taken; take then settles that goal.
    // Both act on the same list, in this order, after its group has been set.
    struct Case {
        int type;
        std::function<void(List&)> reach;
        std::function<void(List&)> take;
    };
    // Slot 0 holds the progress and slots 1 and 2 the states of the steps, where 2 means taken.
    // Progress 20 meets both steps, and step 1 is already taken, so the mark can come only from
    // step 2 until take settles it.
    const auto byIndex = [](int type, Steps steps) {
        return Case { type, [steps](List& list) { (list.*steps)[0] = 20, (list.*steps)[1] = 2; },
            [steps](List& list) { (list.*steps)[2] = 2; } };
    };
    // Type 10 compares purchases with ConditionValue: 10 settles step 1 and leaves step 2 open,
    // and 20 settles that as well. Type 7 needs all the daily states at 2 before its final award
    // counts. Type 1 goes out once festivalDay is today.
    const Case cases[] = {
        byIndex(0, &List::newZone),
        byIndex(8, &List::totalChargeGift),
        byIndex(9, &List::totalChargeReal),
        byIndex(12, &List::dailyTotalCharge),
        byIndex(13, &List::totalConsume),
        { 1, [](List&) {}, [&](List& list) { list.festivalDay = TimeUtils::parseDayString(today); } },
        { 2, [](List& list) { list.onlineSeconds = 20, list.onlineStates[0] = 2; },
            [](List& list) { list.onlineStates[1] = 2; } },
        { 3, [](List& list) { list.growGifts[0] = 20, list.growGifts[1] = 2; },
            [](List& list) { list.growGifts[2] = 2; } },
        { 4, [](List& list) { list.fundOpen = list.fund[0] = 1, list.fund[1] = 2; },
            [](List& list) { list.fund[2] = 2; } },
        { 6, [](List& list) { list.everydayChargeStates[6] = 1; },
            [](List& list) { list.everydayChargeStates[6] = 2; } },
        { 7, [](List& list) { std::ranges::fill(list.everydayChargeStates, 2); },
            [](List& list) { list.everydayChargeFinal = 2; } },
        { 10, [](List& list) { list.discountBought[0] = 10; }, [](List& list) { list.discountBought[1] = 20; } },
    };
    List& list = ActivityProcessor::sharedActivityProcessor()->activities;
    for (const Case& each : cases) {
        SCOPED_TRACE(each.type);
        // A fresh list keeps the progress of the previous case from lighting this one.
        list = {};
        EXPECT_FALSE(dots.isActivityTipsActived(each.type));
        // Group 4 has a goal that needs nothing. If goals of other groups counted, every type
        // would light up at once.
        list.groups[each.type].group = 5;
        EXPECT_EQ(dots.isActivityTipsActived(each.type), each.type == 1 || each.type == 10); // they need no progress
        each.reach(list);
        EXPECT_TRUE(dots.isActivityTipsActived(each.type));
        // Four of the tested types also count as welfare. Only one type has a group at this
        // moment, so no other can light that mark.
        EXPECT_EQ(dots.isWelfareTipsActived(), each.type == 0 || each.type == 2 || each.type == 3 || each.type == 7);
        each.take(list);
        EXPECT_FALSE(dots.isActivityTipsActived(each.type));
    }
    // Type 5 now has the group whose goal needs nothing, and still shows no mark.
    list.groups[5].group = 4;
    for (const int type : { -1, 5, 14, 99 })
        EXPECT_FALSE(dots.isActivityTipsActived(type));
}

TEST_F(RedDotTest, InvitationsNeedACodeOrFriendsAndPeerage)
{
    // Award 0 asks for nothing but shows only once an inviter is known. Award 1 asks for peerage 2
    // and three invited players together, so the three alone are not enough.
    table("invite.csv", "IID,Peerage,Count\n0,0,0\n1,2,3\n");
    EXPECT_FALSE(dots.isActivityTipsActived(11));
    player.invitation.inviterId = 9;
    EXPECT_TRUE(dots.isNewActivityTipsActived());
    // awardStates is indexed by IID, so this settles award 0 and leaves award 1.
    player.invitation.awardStates[0] = 1;
    player.invitation.invitedCount = 3;
    EXPECT_FALSE(dots.isActivityTipsActived(11));
    role.peerage = 2;
    EXPECT_TRUE(dots.isActivityTipsActived(11));
}

TEST_F(RedDotTest, VipGiftsAndMonthCardsShowUntilTaken)
{
    role.vipLevel = -1;
    EXPECT_FALSE(dots.isVipAwardTipsEnable());
    role.vipLevel = 1;
    // Each VIP level from 0 up to the player's own has a counter for its gift. At level 1, taking
    // the gift of level 0 leaves one more to take.
    role.counters[kCounterVipFree] = 1;
    EXPECT_TRUE(dots.isVipAwardTipsEnable());
    role.counters[kCounterVipFree + 1] = 1;
    EXPECT_FALSE(dots.isVipAwardTipsEnable());

    table("treasure.csv", "TreasureID,TreasureType,TreasureParam\n1,2,1\n2,3,2\n"); // a pack, and card 2
    // Card 1 has days left but no row in the table, so it gives no mark; card 2 has both.
    role.counters[kCounterMonthCardDays + 1] = 5;
    EXPECT_FALSE(dots.isMonthCardTipsActived());
    role.counters[kCounterMonthCardDays + 2] = 5;
    EXPECT_TRUE(dots.isMonthCardTipsActived());
    role.counters[kCounterMonthCardDaily + 2] = 1;
    EXPECT_FALSE(dots.isMonthCardTipsActived());
    // Card 3 has no row of its own either. The mark comes from the pack, as setting the pack's
    // counter puts it out.
    role.counters[kCounterMonthCardDays + 3] = 5;
    EXPECT_TRUE(dots.isMonthCardTipsActived());
    role.counters[kCounterMonthCardPack] = 1;
    EXPECT_FALSE(dots.isMonthCardTipsActived());
}

TEST_F(RedDotTest, TasksShowForAReachedBoxAndForAnExchangeThatCanBePaid)
{
    table("mallaward.csv", "GoodsID,ConsumeParam,ConsumeCount\n1,1001,5\n");
    // choiceCounter is an index into role.counters. The box shows at 30 activity points while
    // counter 100 is zero, and any choice stored there, such as 3, marks it as taken.
    TaskProcessor::sharedTaskProcessor()->dailyBoxes
        = { .count = 1, .boxes = { { .boxId = 1, .activity = 30, .choiceCounter = 100 } } };
    role.dailyActivity = 29;
    EXPECT_FALSE(dots.isDailyTaskEnable());
    role.dailyActivity = 30;
    EXPECT_TRUE(dots.isTaskEnable());
    role.counters[100] = 3;
    EXPECT_FALSE(dots.isDailyTaskEnable());
    EXPECT_FALSE(dots.isCountrywarCheckTipsEnable());
    // Holding exactly the five items asked for is enough here, unlike the gold for a draw, which
    // must exceed the cost.
    MagicItemProcessor::sharedMagicItemProcessor()->props.append({ .uid = 1, .propType = 1001, .count = 5 });
    EXPECT_TRUE(dots.isCountrywarCheckTipsEnable());
}

TEST_F(RedDotTest, ADrawNeedsMoreGoldThanItCostsOrAToken)
{
    role.gold = heroes.getDrawCardCostCount(4);
    EXPECT_FALSE(dots.isDrawcardTipsActived());
    ++role.gold;
    EXPECT_TRUE(dots.isDrawcardTipsActived());
    // Without gold, a single item of type 1023 has to light the mark by itself.
    role.gold = 0;
    MagicItemProcessor::sharedMagicItemProcessor()->props.append({ .uid = 1, .propType = 1023, .count = 1 });
    EXPECT_TRUE(dots.isDrawcardTipsActived());
}

TEST_F(RedDotTest, ABeginnerIsShownStrongerHeroesAndFreeEquipment)
{
    heroes.heroList.append({ .heroId = 1, .heroType = 101, .totalFighting = 500 });
    heroes.heroList.append({ .heroId = 2, .heroType = 102, .totalFighting = 900 });
    heroes.heroList.append({ .heroId = 3, .heroType = 103, .totalFighting = 500 });
    // Heroes 1 and 2 form the team, with 500 and 900 fighting points. Hero 3 stays outside with
    // 500, which only equals the weakest member; one point more makes him the stronger choice.
    User::sharedUser()->flushMission(0, { .heroIds = { 1, 2 }, .count = 2 });
    EXPECT_FALSE(dots.isSchoolTipsActived());
    // The entry is reached by pointer, so the hero in the shared list changes.
    ++heroes.getHeroEntryById(3)->totalFighting;
    EXPECT_TRUE(dots.isSchoolTipsActived());
    role.peerage = 3;
    EXPECT_FALSE(dots.isSchoolTipsActived());
    // At peerage 3 the hint is off by itself, and this saved setting turns it on again.
    engine::settings::setBool("SCHOOLPANEL_TIPS", true);
    EXPECT_TRUE(dots.isSchoolTipsActived());

    EXPECT_FALSE(dots.isHeroTipsActived());
    auto& items = ItemProcessor::sharedItemProcessor()->items;
    // Item 1 belongs to nobody and item 2, of the same type, is worn by hero 1. Hero 2 is the only
    // team member who can use the free one, so the team's mark must come from him.
    items.append({ .itemId = 1, .itemType = 101 });
    items.append({ .itemId = 2, .itemType = 101, .heroId = 1 });
    EXPECT_FALSE(dots.isHeroEquipTips(1)); // he wears one
    EXPECT_FALSE(dots.isHeroEquipTips(3)); // he is not in the team
    EXPECT_TRUE(dots.isHeroTipsActived());
    role.peerage = 6;
    EXPECT_FALSE(dots.isHeroTipsActived());
}

TEST_F(RedDotTest, TheNationsLeadersAreShownALevelOrACantonWithinReach)
{
    // Level 2 asks for one capital, one canton city, 500 evolution and 60 seconds since the last
    // level, and allows two cantons where level 1 allows one.
    table("nationlevel.csv",
        "Level,ConditionCapital,ConditionCanton,ConditionEvolution,ConditionTime,Canton\n1,0,0,0,0,1\n2,1,1,500,60,"
        "2\n");
    // The camp is kept both in the player's role and in his attributes, and the test sets the two
    // alike.
    player.role.camp = role.camp = 2;
    role.officialType = 5;
    // Everything level 2 asks for is met except the time, which starts now; moving levelTime back
    // by 60 seconds completes it.
    NationProcessor::sharedNationProcessor()->nations[1] = { 2, 500, 1, TimeUtils::currentTime() };
    world.cities.append({ .cityId = 1, .cityKind = kCapitalCity, .holderCamp = 2 });
    world.cities.append({ .cityId = 2, .cityKind = kCantonCity, .holderCamp = 2 });
    world.cityInfos[1] = { .cityId = 2, .level = 4 };
    EXPECT_FALSE(dots.isNationAdministatorActived());
    NationProcessor::sharedNationProcessor()->nations[1].levelTime -= 60;
    world.cityInfos[1].level = 5; // what the sample asks of a canton
    EXPECT_TRUE(dots.isNationLevelActived());
    EXPECT_TRUE(dots.isNationCantonActived());
    // Official type 4 loses the mark for the level but keeps the one for the canton.
    role.officialType = 4;
    EXPECT_FALSE(dots.isNationLevelActived());
    EXPECT_TRUE(dots.isNationCantonActived());
    world.cities.getById(1)->isCanton = 1; // the one canton of this level
    EXPECT_FALSE(dots.isNationCantonActived());

    // The level and canton marks are both off by now, so the 3 stems from the unpaid salary alone
    // and falls to 0 when its counter is set.
    EXPECT_EQ(dots.getNationTipsState(), 3);
    role.counters[kCounterPeerageSalary] = 1;
    EXPECT_EQ(dots.getNationTipsState(), 0);
}

TEST_F(RedDotTest, EarlierChaptersShowABoxBeforeAMissingStar)
{
    DuplicateProcessor& campaign = *DuplicateProcessor::sharedDuplicateProcessor();
    campaign.chapterCount = 3;
    // The second argument counts chapters from 1 and only chapters before it are looked at, so
    // this box at index 1 is seen from chapter 3 onwards.
    campaign.chapters[1].boxes[3] = kBoxReady;
    EXPECT_EQ(dots.getDuplicateTips(0, 1), 0);
    // Before chapter 2 lies only index 0, whose stars are missing: answer 2. Seen from chapter 9
    // the ready box at index 1 is in view too, and its answer 1 wins although the missing stars
    // come earlier.
    EXPECT_EQ(dots.getDuplicateTips(0, 2), 2);
    EXPECT_EQ(dots.getDuplicateTips(0, 9), 1);
    // The same chapters give nothing under the other first argument, so boxes and stars are not
    // shared between the two.
    EXPECT_EQ(dots.getDuplicateTips(1, 9), 0);
    for (StageEntry& stage : campaign.chapters[0].stages)
        stage.stars = 3;
    EXPECT_EQ(dots.getDuplicateTips(0, 2), 0);
}

TEST_F(RedDotTest, TheMainScreensBadgesFollowTheServer)
{
    open(kUiMainPanel);
    // Only the third mail count is above zero, and that must be enough for the badge.
    receive(S2CContentTips { .signinAwards = 1, .unreadMails = { 0, 0, 2 } });
    EXPECT_TRUE(isShown("img_mail_new_tips"));
    EXPECT_TRUE(isShown("img_reward_new_tips"));
    // A record with nothing in it has to clear both badges, not merely leave them as they were.
    receive(S2CContentTips {});
    EXPECT_FALSE(isShown("img_mail_new_tips"));
    EXPECT_FALSE(isShown("img_reward_new_tips"));
}

} // namespace
