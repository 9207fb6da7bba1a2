/*
 * Checks the arithmetic of Figure, AttributeUtils and BuildingUtils against small tables whose
 * results can be followed on paper. The fixture writes the hero tables and reloads the shared
 * ConfigManager; the tests then add tables of their own, deliver server records with receiveList,
 * or set the shared player's fields and the server time before they call a formula. Many expected
 * values depend on where a fraction is dropped, so the order of multiplying and truncating is part
 * of what is tested.
 */
#include "Game/Data/AttributeUtils.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/Columns.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "tests/Data/TablesFixture.h"

#include <climits>
#include <cmath>

namespace {

/// Tables with round numbers, so that every expected value can be worked out by hand.
struct FormulasTest : TablesTest {
    const Figure* figure = Figure::getInstance();

    FormulasTest()
    {
        // Hero 7 is the regular case. Hero 8 has genre 9, for which heroinit.csv has no row, and
        // hero 9 has talents of 0 and 201, just outside the 200 rows of herotalent.csv.
        write("hero.csv", "Type,Genre,Degree,Power,Intel,Milit\n7,3,2,10,20,30\n8,9,2,10,20,30\n9,3,2,0,201,10\n");
        write("heroinit.csv", "HeroGenre,PowerPoint,IntelPoint,MilitPoint\n1,1,1,1\n2,1,1,1\n3,101,50,80\n4,1,1,1\n");
        write("herogrow.csv", "HeroGenre,PowerPoint,IntelPoint,MilitPoint\n1,1,1,1\n2,1,1,1\n3,10,5,8\n4,1,1,1\n");
        // Talent i has the rate i * 0.05, so the talents 10, 20 and 30 of hero 7 give 0.5, 1 and
        // 1.5.
        write("herotalent.csv", "Talent,PowerRate,IntelRate,MilitRate\n" + rows(200, [](int i) {
            const std::string rate = std::to_string(i * 0.05);
            return rate + "," + rate + "," + rate;
        }));
        write("herodegree.csv",
            "HeroDegree,InitAddition,ArmyRate\n" + rows(6, [](int i) { return i == 2 ? "0.5,1.5" : "0,1"; }));
        // Attribute is a percentage: level 11 multiplies by 1.2 and the other levels by 1.
        write("herolevel.csv",
            "Level,Attribute,Army\n" + rows(100, [](int i) { return i == 11 ? "120,300" : "100,200"; }));
        write("herograde.csv", "Grade,Addition,Army\n" + rows(14, [](int i) { return i == 2 ? "2,50" : "1,0"; }));
        write("initvalue.csv", "Type,Value\n" + rows(100, [](int i) {
            const std::map<int, int> values
                = { { 4, 20 }, { 5, 60 }, { 6, 10 }, { 7, 60 }, { 8, 60 }, { 65, 36 }, { 67, 60 } };
            return std::to_string(values.contains(i) ? values.at(i) : 0);
        }));
        // Comes after the last write, so that the manager reads the complete set of tables.
        ConfigManager::sharedConfigManager()->reload();
    }
    // Numbers the rows from 1 to count without gaps. The count matters: a herolevel.csv of 99 rows
    // instead of 100 is not used at all.
    static std::string rows(int count, const std::function<std::string(int)>& cells)
    {
        std::string text;
        for (int i = 1; i <= count; ++i)
            text += std::to_string(i) + "," + cells(i) + "\n";
        return text;
    }
};

using Triple = std::array<int, 3>;

TEST(Truncate, KeepsWhatDoesNotFitInRange)
{
    // Truncation goes towards zero, so -2.9 becomes -2 and not -3. The values below do not fit in
    // an int, and a plain cast of them would be undefined in C++; the infinite one and -3e9 end at
    // the nearest limit instead.
    EXPECT_EQ(truncate(-2.9F), -2);
    EXPECT_EQ(truncate(INFINITY), INT_MAX);
    EXPECT_EQ(truncate(-3e9F), INT_MIN);
    EXPECT_EQ(truncate(NAN), 0);
}

TEST_F(FormulasTest, HeroAttributesGrowWithLevelAndGrade)
{
    // Force at level 1: 101 + 50 = 151, times a talent rate of 0.5.
    EXPECT_EQ(figure->calculateHeroInitAttribute(7), (Triple { 75, 75, 180 }));
    // Force at level 11 and grade 2: (151 + 10 * 10) * 1.2 = 301, times 0.5, times 2.
    EXPECT_EQ(figure->calculateHeroBaseAttribute(7, 11, 2), (Triple { 301, 300, 720 }));
    // (50 + 300) soldiers times 1.5.
    EXPECT_EQ(figure->calcHeroArmyLead(1, 2, 11), 525);
    EXPECT_EQ(figure->calculateHeroFullAttribute(7, 11, 2).army, 525);
}

TEST_F(FormulasTest, NumbersOutsideOfTheTablesCountNothing)
{
    const Triple none {};
    // Levels 0 and 101 and grade 15 lie one step outside the 100 levels and 14 grades that the
    // fixture writes.
    EXPECT_EQ(figure->calculateHeroBaseAttribute(7, 0, 1), none);
    EXPECT_EQ(figure->calculateHeroBaseAttribute(7, 101, 1), none);
    EXPECT_EQ(figure->calculateHeroBaseAttribute(7, 1, 15), none);
    EXPECT_EQ(figure->calculateHeroBaseAttribute(8, 1, 1), none); // an unknown genre
    EXPECT_EQ(figure->calculateHeroBaseAttribute(99, 1, 1), none);
    EXPECT_EQ(figure->calculateHeroInitAttribute(9)[0], 0); // a talent of 0
    EXPECT_EQ(figure->calculateHeroInitAttribute(9)[1], 0); // and one beyond the last
}

TEST_F(FormulasTest, ATableWithTheWrongSizeIsNotUsed)
{
    write("herolevel.csv", "Level,Attribute,Army\n" + rows(99, [](int) { return "100,200"; }));
    ConfigManager::sharedConfigManager()->reload();
    // Level 1 does have a row here, so the 0 shows that the table is refused as a whole; with all
    // 100 rows the result would be (50 + 200) * 1.5 = 375.
    EXPECT_EQ(figure->calcHeroArmyLead(1, 2, 1), 0);
}

TEST_F(FormulasTest, HeldHeroesCarryTheServersBonuses)
{
    HeroEntry hero { .heroId = 3, .heroType = 7, .grade = 1, .level = 1, .armyCapacity = 300 };
    hero.items = { 1, 2, 3 };
    hero.fortune = { 10, 20, 30 };
    hero.visitors = { 100, 200, 300 };
    HeroProcessor::sharedHeroProcessor()->init();
    receiveList<HeroEntry>(36, { hero });
    // Items, fortune and visitors are added to the values of the hero's type: 1 + 10 + 100 = 111
    // for the first, then 222 and 333. The total below is 186 + 297 + 513 = 996.
    EXPECT_EQ(figure->calculateHeroAttribute(3), (Triple { 75 + 111, 75 + 222, 180 + 333 }));
    EXPECT_EQ(figure->calculateHeroLevelAttribute(3, 1, 1).total, 996);
    EXPECT_EQ(figure->calculateHeroAttribute(4), Triple());
    EXPECT_EQ(figure->calculateDeployBlood(1, {}, false), 1);
    EXPECT_EQ(figure->calculateDeployBlood(1, { 3 }, false), 0); // no city has a stock
    // The limit itself is enough: 0.6 passes and 0.59 does not.
    EXPECT_TRUE(figure->isReachDeployBlood(0.6F));
    EXPECT_FALSE(figure->isReachDeployBlood(0.59F));
}

TEST_F(FormulasTest, ItemsGrowWithTheirLevel)
{
    write("item.csv", "Type,PropValue1,PropValue2\n5,50,20\n");
    const ItemEntry item { .itemType = 5, .level = 11, .factor = 1, .advanceFactor = 2 };
    // At level 1 the value is the plain 50 of the table, so the doubling at level 11 comes from
    // the level as well as the factor 1.2.
    EXPECT_EQ(AttributeUtils::calcItemLevelAttribute(item, 1, 1), 50);
    EXPECT_EQ(AttributeUtils::calcItemLevelAttribute(item, 11, 1), 120); // 1.2 * (2 * 50)
    // Level 0 has no row and the item has no third value, so both give 0.
    EXPECT_EQ(AttributeUtils::calcItemLevelAttribute(item, 0, 1), 0);
    EXPECT_EQ(AttributeUtils::calcItemLevelAttribute(item, 1, 3), 0);
    EXPECT_EQ(AttributeUtils::calcItemAdvanceAttribute(item, 0, 2), 96); // 2 * 20 * 1.2 * 2
    EXPECT_EQ(figure->getItemPropValue(50, 11, 2), 240);
}

TEST_F(FormulasTest, CitiesCostAndScoreByTheCamp)
{
    // The list of rates is quoted because it contains commas. Camps 1 to 3 pick 2, 3 and 4 from
    // it, to be multiplied by the 100 of Consume; camps 0 and 4 have no rate and cost nothing.
    write("city.csv", "CityID,CityType,Area,Consume,CampRate\n1,3,2,100,\"[2,3,4]\"\n");
    write("nationscoreoccupy.csv", "CityType,Score\n1,0\n2,0\n3,30\n");
    // The six scores differ, so a result tells which cell was read.
    write("nationscorecapture.csv", "ConfigID,CityScore,CityType1,CityType2,CityType3\n1,100,9,8,7\n2,500,6,5,4\n");
    PlayerProcessor* player = PlayerProcessor::sharedPlayerProcessor();
    const int costs[] = { 0, 200, 300, 400, 0 }; // camps 0 to 4
    for (int camp = 0; camp < 5; ++camp) {
        player->role.camp = camp;
        EXPECT_EQ(AttributeUtils::calcGarrisonCityConsume(1), costs[camp]) << camp;
    }
    int score = 0;
    // The loop above leaves the player in camp 4, which gets the plain 30. Camp 2, the number in
    // the city's Area column, gets double.
    EXPECT_EQ(figure->getOccupyScore(1, score), 30);
    player->role.camp = 2;
    EXPECT_EQ(figure->getOccupyScore(1, score), 60);
    // A score of 101 is past the 100 of the first row and takes 5 from the second; 501 is past the
    // last row and gives 0.
    EXPECT_EQ(figure->getCaptureScore(1, 101, score), 5);
    EXPECT_EQ(figure->getCaptureScore(1, 501, score), 0);
    EXPECT_EQ(figure->getLostScore(1), 8);
    EXPECT_EQ(figure->calculateForageConsume(100), 10'000);
    EXPECT_EQ(figure->calculateForageLast(100, 20'000), 2);
    // With nothing consumed the answer is 0, where a division would have no result.
    EXPECT_EQ(figure->calculateForageLast(0, 20'000), 0);
}

TEST_F(FormulasTest, TheScheduleKnowsItsSeasonAndTheNextDays)
{
    // Twelve hours after the moment that when(0) stands for, since 1709611200 - 1709568000 = 43200
    // seconds.
    User::sharedUser()->setServerTime(1'709'611'200); // 2024-03-05 04:00 UTC, noon of the game day
    const auto when = [](int hours) { // from the start of the game day, as the device writes it
        const std::time_t time = 1'709'568'000 + hours * 3'600;
        char text[32];
        std::strftime(text, sizeof(text), "%Y/%m/%d %H:%M:%S", std::localtime(&time));
        return std::string(text);
    };
    // The rows lie -30, -3, 2, 20, 47, 48 and 90 hours from the start of the game day, in two
    // cups.
    write("countrytime.csv",
        "TimeID,CupNo,RoundNo,ActionType,ActionAward,TrigerTime\n1,1,0,1,0," + when(-30) + "\n2,1,1,3,0," + when(-3)
            + "\n3,1,1,4,1," + when(2) + "\n4,1,1,5,0," + when(20) + "\n5,2,0,1,0," + when(47) + "\n6,2,1,3,0,"
            + when(48) + "\n7,2,1,5,0," + when(90) + "\n");
    std::string startText, nextText;
    int start = 0, next = 0;
    AttributeUtils::calculateCountryCupTime(startText, nextText, start, next);
    EXPECT_EQ(startText, when(-30));
    // From the first row of cup 1 at -30 hours to the first row of cup 2 at 47 hours.
    EXPECT_EQ(next - start, 77 * 3'600);
    // The row at 20 hours is 8 hours ahead of noon.
    EXPECT_EQ(AttributeUtils::calculateContendEndTime(), 8 * 3'600);

    std::vector<CountryTimeConfig*> rows;
    AttributeUtils::calculateCountryStateTime(rows);
    std::vector<int> ids;
    for (const CountryTimeConfig* row : rows)
        ids.push_back(row->id);
    // Row 2, three hours before the day began, still counts, and row 1, thirty hours before, does
    // not. At the other end row 5 at 47 hours is in and row 6 at exactly 48 is out.
    EXPECT_EQ(ids, (std::vector { 2, 3, 4, 5 }));
}

// Adds a single kind of producing building, type 10, and the player's bonuses: 12.5 percent more
// produce, a store of 5000 and 300 free seconds. The clock is read once, so that the ages of all
// buildings in a test are measured from the same moment.
struct BuildingFormulas : FormulasTest {
    PlayerProcessor* player = PlayerProcessor::sharedPlayerProcessor();
    int now = User::sharedUser()->getServerTime();

    BuildingFormulas()
    {
        write("buildingtype.csv", "Type,Multiple\n1,0\n2,0\n3,0\n4,0\n5,0\n6,0\n7,0\n8,0\n9,0\n10,1\n");
        write("buildinglevel.csv",
            "Type,Level,ProduceType,ProduceParam,ProduceValue,EffectValue1,ConsumeTime\n10,1,1,3,1000,500,1000\n");
        BuildingProcessor::sharedBuildingProcessor()->init();
        player->stateAttribute.total[kTotalMaterialProduction] = 12.5F;
        player->stateAttribute.total[kTotalMaterialCapacity] = 5'000;
        player->attributes.freeSpeedUpSeconds = 300;
    }
    // Delivers one building for each number, with that many seconds since its work started. Ids
    // and stations count from 1, because the size is read before the new entry is added.
    void haveSawmills(std::initializer_list<int> secondsSinceCollection)
    {
        std::vector<BuildingEntry> mills;
        for (const int seconds : secondsSinceCollection)
            mills.push_back({ .buildingId = static_cast<int>(mills.size()) + 1,
                .type = 10,
                .station = static_cast<int>(mills.size()) + 1,
                .level = 1,
                .workStart = now - seconds });
        receiveList(200, mills);
    }
    int waiting()
    {
        int produce = 0, capacity = 0;
        BuildingUtils::calculateResourceProducce(1, produce, capacity);
        return produce;
    }
};

TEST_F(BuildingFormulas, GoldBuysTime)
{
    EXPECT_EQ(BuildingUtils::calculateTrainQuickGold(0), 0);
    // Every started minute costs 1 gold, so 61 seconds cost 2. Building work first takes off the
    // 300 free seconds: 361 - 300 = 61 costs 2 as well.
    EXPECT_EQ(BuildingUtils::calculateTrainQuickGold(1), 1);
    EXPECT_EQ(BuildingUtils::calculateTrainQuickGold(61), 2);
    EXPECT_EQ(BuildingUtils::calculateBuildingLeveQuickGold(300), 0);
    EXPECT_EQ(BuildingUtils::calculateBuildingLeveQuickGold(361), 2);
    EXPECT_TRUE(BuildingUtils::isWorkFree(299));
    EXPECT_FALSE(BuildingUtils::isWorkFree(300));
    EXPECT_FALSE(BuildingUtils::isWorkFree(-1));
    player->stateAttribute.total[kTotalBuildSpeed] = 25;
    // A bonus of 25 percent divides the time: 1000 / 1.25 = 800, not 750.
    EXPECT_EQ(BuildingUtils::calculateUpgradeRealTime(10, 1), 800);
    EXPECT_EQ(BuildingUtils::calculateBarrackTrainTime(100), 200); // 100 * 20 / 10
}

TEST_F(BuildingFormulas, ProduceWaitsInStepsOfFiveMinutes)
{
    // A step is 1000 / 12 = 83, with 12.5 percent more.
    const std::pair<int, int> cases[] = { { 299, 0 }, { 300, 93 }, { 45'299, 14'006 }, { 86'400, 14'006 } };
    for (const auto& [seconds, produce] : cases) {
        haveSawmills({ seconds });
        EXPECT_EQ(waiting(), produce) << seconds;
    }
    haveSawmills({ 300, 0, 300 }); // the last one waits for the one before it
    EXPECT_EQ(waiting(), 93);
    // Twelve steps of 10, the whole part of 83 * 0.125, make 120, while the total below takes 12.5
    // percent of 1000 in one go and shows 125.
    EXPECT_EQ(BuildingUtils::calculateResourceProducePerhour(10, 1), "1000 + 120");
    haveSawmills({ 300 });
    EXPECT_EQ(BuildingUtils::calculateResourceTotalProducePerhour(10), "1000 + 125");
}

TEST_F(BuildingFormulas, CollectsAtOnceWhatTheStoreCanHold)
{
    haveSawmills({ 300 });
    BuildingUtils::tryCollectBuildingProduce(1);
    EXPECT_EQ(sentCount(233), 1);
    // Leaves room for 50 of the 5000, less than the 93 that wait, so the next call sends no
    // request and the count stays at 1.
    player->attributes.wood = 4'950;
    BuildingUtils::tryCollectBuildingProduce(1); // asks first
    EXPECT_EQ(sentCount(233), 1);
    EXPECT_EQ(BuildingUtils::getBarrackTrainPercent(), -1); // there are no barracks
}

TEST_F(BuildingFormulas, MeasuresWorkOfAnyLength)
{
    // A year is 31536000 seconds, and 100 times that is more than an int can hold, so a percentage
    // multiplied out in int would overflow. One year of four is 25 percent.
    constexpr int kYear = 365 * 86'400;
    const int now = User::sharedUser()->getServerTime();
    receiveList<BuildingEntry>(
        200, { { .buildingId = 1, .type = kFirstBarracks, .workStart = now - kYear, .workDuration = 4 * kYear } });
    EXPECT_EQ(BuildingUtils::getBarrackTrainPercent(), 25);
}

} // namespace
