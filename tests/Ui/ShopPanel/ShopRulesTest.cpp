/*
 * Checks the shop's rules without opening a panel: when offers end, what a hero costs and brings
 * in war coins, and how the item catalogue is ordered. The last two replace the config tables with
 * small ones first, so the expected numbers follow from the rows in the test.
 */
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/ShopPanel/LimitedOffers.h"
#include "Game/Ui/ShopPanel/WarcoinRules.h"
#include "Game/Ui/ShowBookPanel/UiShowBookItemPage.h"
#include "tests/support/UiTest.h"

namespace {

using ShopRulesTest = UiTest;

TEST_F(ShopRulesTest, OffersEndAtMidnightOfTheGamesDayOrOfSunday)
{
    // Day 0 of the clock is a Thursday, so day 3 is a Sunday, and 4:00 there is noon in the game.
    // Twelve hours remain for the day and the week; at midnight a full week begins.
    constexpr int kSundayNoon = 3 * kDay + 4 * 3600; // eight hours ahead of the clock
    EXPECT_EQ(secondsLeftOf(kDayOffer, kSundayNoon), kDay / 2);
    EXPECT_EQ(secondsLeftOf(kWeekOffer, kSundayNoon), kDay / 2);
    EXPECT_EQ(secondsLeftOf(kWeekOffer, kSundayNoon + kDay / 2), 7 * kDay);
    EXPECT_EQ(secondsLeftOf(kLimitedOffer, kSundayNoon + kDay / 2), kDay);
}

TEST_F(ShopRulesTest, WarCoinCostsAndSellValue)
{
    table("hero.csv", "Type,Name,Vip\n1,Priced,2\n2,Unpriced,9\n");
    table("supportconsume.csv", "Vip,Consume,LevelRate,GradeRate\n2,105,3,7\n");
    table("supportlevel.csv", "Level,Consume,Total\n1,2,0\n5,10,21\n");
    table("supportgrade.csv", "Grade,Consume,Total,Name\n1,20,0,a\n3,60,61,b\n");
    const struct {
        int type, level, grade;
        std::array<int, 4> costs; // price, sell value, next level, next grade
    } cases[] = {
        { 1, 1, 1, { 105, 84, 6, 140 } },
        { 1, 5, 3, { 105, 84 + 50 + 341, 30, 420 } }, // 80 per cent, each share cut by itself
        { 1, 6, 3, { 105, 84 + 341, 0, 420 } },
        { 2, 5, 3, {} },
        { 3, 1, 1, {} },
    };
    for (const auto& [type, level, grade, expected] : cases) {
        const WarcoinCosts costs = warcoinCostsOf(type, level, grade);
        EXPECT_EQ((std::array { costs.price, costs.sellValue, costs.nextLevel, costs.nextGrade }), expected)
            << type << " at " << level;
    }
}

TEST_F(ShopRulesTest, TheCatalogueGoesByDegreeVipGenreBonusAndType)
{
    table("item.csv",
        "Type,Genre,Degree,Vip,PropType1,PropValue1,PropType2,PropValue2,Appear\n"
        "2,2,3,0,1,10,0,0,1\n1,2,3,0,1,10,0,0,1\n3,2,3,0,3,6,1,6,1\n4,1,3,0,2,1,0,0,1\n"
        "5,4,3,8,2,1,3,1,1\n6,4,4,0,1,1,0,0,1\n7,1,6,0,1,99,0,0,0\n");
    // Item 3 precedes 1 and 2 because its values add up to 12 against 10. Item 7 does not appear.
    EXPECT_EQ(listItemCatalogue(-1, -1), (std::vector { 6, 5, 4, 3, 1, 2 }));
    // Only the first property counts for the filter: item 3 has property 1 in second place and is
    // left out.
    EXPECT_EQ(listItemCatalogue(1, 0), (std::vector { 1, 2 }));
    EXPECT_EQ(listItemCatalogue(-1, 3), (std::vector { 3 }));
}

} // namespace
