/*
 * Writes small CSV tables into the fixture's folder and checks which records the lookups return
 * and how cells become fields. The first tests deal with duplicate ids, the choice between two
 * maps and the lifetime of loaded tables. The later ones go through cell formats and the focus
 * columns of guides, mostly with one-row tables, where a column left out of the header shows the
 * default of its field.
 */
#include "Game/Data/AwardTables.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/BuildingTables.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Data/GuideTables.h"
#include "Game/Data/HelpTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/StageTables.h"
#include "Game/Data/TextTables.h"
#include "Game/Data/VersusTables.h"
#include "tests/Data/TablesFixture.h"

namespace {

// Hero grades keep the first row of an id and heroes the last. In the grade table the ids 9 and -1
// lie outside the range and the second row with id 2 is refused, which leaves the ids 2 and 1, a
// size of 2. A refused row keeps its number, so row 2 is null and row 3 is still "third".
TEST_F(TablesTest, KeepsTheFirstRowOfAnIdInAVectorAndTheLastInAHash)
{
    write("herograde.csv", "Grade,Name\n2,first\n2,second\n1,third\n9,outside\n-1,below\n");
    write("hero.csv", "Type,Name\n70000,first\n70000,second\n3,third\n");
    EXPECT_EQ(findConfig<HeroGradeConfig>(2)->name, "first");
    EXPECT_EQ(findConfig<HeroGradeConfig>(9), nullptr);
    EXPECT_EQ(findConfigByRow<HeroGradeConfig>(2), nullptr);
    EXPECT_EQ(findConfigByRow<HeroGradeConfig>(3)->name, "third");
    EXPECT_EQ(allConfigs<HeroGradeConfig>().size(), 2);

    ConfigManager* tables = ConfigManager::sharedConfigManager();
    EXPECT_EQ(findConfig<HeroConfig>(70000)->name, "second");
    // The pair 0 and 7 reaches the record of 7 * 10,000 + 0 = 70,000.
    EXPECT_EQ(findConfig<HeroConfig>(0, 7), findConfig<HeroConfig>(70000));
    EXPECT_EQ(tables->getConfigSizeByGenre(HeroConfig::kGenre), 2);
    EXPECT_EQ(tables->getConfigByCharId("third", HeroConfig::kGenre)->id, 3);
    // The second row with id 70000 replaced the first, so its name can no longer be found.
    EXPECT_EQ(tables->getConfigByCharId("first", HeroConfig::kGenre), nullptr);
    // The grade table does hold a "third", yet the search by name finds nothing in that genre.
    EXPECT_EQ(tables->getConfigByCharId("third", HeroGradeConfig::kGenre), nullptr);
    EXPECT_EQ(tables->getConfig(3, HeroConfig::kGenre, -1), nullptr);
}

// Both city files hold id 5, so the name tells which file answered. The stage type is changed
// without a reload, so the choice has to be made at the lookup. The fixture's destructor sets the
// type back to 0.
TEST_F(TablesTest, ReadsTheVersusMapInPlaceOfTheWorldMap)
{
    write("city.csv", "CityID,Name\n5,world\n");
    write("dungeoncity.csv", "CityID,Name\n5,versus\n");
    write("dungeonBound.csv", "BoundID,PosX\n900,7\n"); // beyond what a vector table would hold
    EXPECT_EQ(findConfig<CityConfig>(5)->name, "world");
    User::sharedUser()->setStageType(1);
    EXPECT_EQ(findConfig<CityConfig>(5)->name, "versus");
    EXPECT_EQ(findConfig<CityBoundConfig>(900)->posX, 7);
}

// The first lookup reads the file and keeps the table. Rewriting the file therefore changes
// nothing until the reload, after which the next lookup reads it anew.
TEST_F(TablesTest, ForgetsTheTablesAtAReload)
{
    write("hero.csv", "Type,Name\n1,old\n");
    EXPECT_EQ(findConfig<HeroConfig>(1)->name, "old");
    write("hero.csv", "Type,Name\n1,new\n");
    EXPECT_EQ(findConfig<HeroConfig>(1)->name, "old");
    ConfigManager::sharedConfigManager()->reload();
    EXPECT_EQ(findConfig<HeroConfig>(1)->name, "new");
    EXPECT_EQ(posted(kConfigsLoaded), 1);
}

// With the manager purged a lookup gives null, though the file is there. After init on the new
// manager the same row is found.
TEST_F(TablesTest, AnswersNothingBeforeTheStart)
{
    write("hero.csv", "Type,Name\n1,old\n");
    ConfigManager::purgeConfigManager();
    EXPECT_EQ(findConfig<HeroConfig>(1), nullptr);
    ConfigManager::sharedConfigManager()->init();
    EXPECT_NE(findConfig<HeroConfig>(1), nullptr);
}

TEST_F(TablesTest, ReadsTheFormsOfCells)
{
    const auto* hero = one<HeroConfig>(
        "Type,ClientIcon,Genre,Passive,DropStageId,Soul,ConsumeRate", "7,guan,1,\"[11,12]\",1_2_3|4_5,30,1.5");
    EXPECT_EQ(hero->circleHead, "image/heroCircleHead/guan_Y.png");
    EXPECT_EQ(hero->skeletonAtlas, "dragonbones/hero/guan_tex.json");
    // The cell says 1 and the field holds 0.
    EXPECT_EQ(hero->genre, 0);
    EXPECT_EQ(hero->star, -1); // the column is missing
    // The quotes keep the comma inside one cell. The two values fill the array from index 0, and
    // the places behind them stay 0.
    EXPECT_EQ(hero->passive[1], 12);
    EXPECT_EQ(hero->passive[2], 0);
    // A bar parts the entries and an underscore the fields of one entry: the second entry is 4_5,
    // and its chapter is the 5.
    ASSERT_EQ(hero->dropStageId.size(), 2u);
    EXPECT_EQ(hero->dropStageId[1].chapter, 5);
    EXPECT_EQ(one<HeroConfig>("Passive", "\"[1,2,3,4,5]\"")->passive[0], 0); // more than there is room for

    // Columns count from 1 and the arrays from 0: Base2 fills base[1] and Self2 fills self[1],
    // while base[0] stays zero because there is no Base1 column.
    const auto* material = one<HeroMaterialConfig>("Degree,Base2,Self2", "4,3*2*1,1");
    EXPECT_EQ(material->base[1].degree, 2);
    EXPECT_EQ(material->base[1].grade, 1);
    EXPECT_EQ(material->base[1].count, 1);
    EXPECT_EQ(material->self[1], 1);
    EXPECT_EQ(material->base[0].degree, 0);

    EXPECT_EQ(one<SoldierConfig>("Kind,Rank", "2,3")->id, 20'001);
    // A negative scale is replaced by 1.
    EXPECT_EQ(one<AnimationTemplate>("TypeID,Scale,Clips", "1,-2,4|5|6")->scale, 1);
    // The id is put together as 3 * 1,000,000 + 7 * 10,000 + 2019 = 3,072,019, from month, step
    // and year.
    EXPECT_EQ(one<LoginAwardConfig>("Year,Month,Step", "2019,3,7")->id, 3'072'019);
    // The cell holds a backslash and an n, two characters: desc turns them into a line break and
    // descLine drops them.
    const auto* building = one<BuildingTypeConfig>("Type,Desc", "1,one\\ntwo");
    EXPECT_EQ(building->desc, "one\ntwo");
    EXPECT_EQ(building->descLine, "onetwo");
    // The fraction is cut off towards zero; rounding would give -3.
    EXPECT_EQ(one<InitValueConfig>("Type,Value", "1,-2.9")->value, -2);

    const auto* city = one<CityConfig>("CityID,CampRate,AwardStar", "1,\"[10,20]\",9");
    EXPECT_EQ(city->campRate[1], 20);
    // The cell says 9, but the field ends at 5.
    EXPECT_EQ(city->awardStar, 5);
    // A point needs both of its columns. PosX3 comes without PosY3 and PosY4 without PosX4, which
    // leaves the points 5,6 and 7,8.
    EXPECT_EQ(one<RoadConfig>("RoadID,PosX1,PosY1,PosX2,PosY2,PosX3,PosY4", "1,5,6,7,8,0,9")->wayPoints.size(), 2u);
    // Type decides how Value is read: with 0 it is a group number, with 2 the name of a layout
    // that gets its folder and ending.
    EXPECT_EQ(one<GameBookConfig>("Group,ItemId,Type,Value", "3,4,0,12")->contentGroup, 12);
    EXPECT_EQ(one<GameBookConfig>("Group,ItemId,Type,Value", "3,4,2,help_a")->layout, "ui/gameBook/help_a.csb");
}

// The first word of the cell picks the kind, and the words after it fill the value and the
// sub-kinds. Capitals count: "Manor" is no known kind and leaves the fields at 0, as an empty cell
// does.
TEST_F(TablesTest, ReadsWhatAGuideFocuses)
{
    // A panel is known by its place in this list, counted from 0: ShopUi is 1 and HealUi 2. A name
    // that is not listed gives -1.
    write("newguideuimapping.csv", "UiName\nMainUi\nShopUi\nHealUi\n");
    struct Case {
        const char* cell;
        int kind, value, subKind, accelerateKind;
    };
    for (const Case& expected : { Case { "ui:ShopUi", 1, 1, 0, 0 }, Case { "ui:Nobody", 1, -1, 0, 0 },
             Case { "manor:dynamic:7", 2, 7, 1, 0 }, Case { "countrywar:capital:3", 3, 3, 4, 0 },
             Case { "accelerate:heal:HealUi", 4, 2, 0, 3 }, Case { "accelerate:sleep:HealUi", 4, 2, 0, -1 },
             Case { "Manor:dynamic:7", 0, 0, 0, 0 }, Case { "", 0, 0, 0, 0 } }) {
        const auto* guide = one<GuideConfig>("GroupID,FrameID,FocusUi", "3,12," + std::string(expected.cell));
        EXPECT_EQ(guide->id, 30'012);
        EXPECT_EQ(guide->focusKind, expected.kind) << expected.cell;
        EXPECT_EQ(guide->focusValue, expected.value) << expected.cell;
        EXPECT_EQ(guide->focusSubKind, expected.subKind) << expected.cell;
        EXPECT_EQ(guide->accelerateKind, expected.accelerateKind) << expected.cell;
    }
    using Parts = std::vector<std::string>;
    // The path is quoted because its commas would otherwise split it into several cells.
    const auto guideParts
        = [this](const std::string& path) { return one<GuideConfig>("FocusNode", "\"" + path + "\"")->focusParts; };
    // A part ends behind a list or page item, and what remains is closed with ",End". Where
    // nothing remains, as after Page2, the last part is just ",End".
    EXPECT_EQ(guideParts("a,b,List1,c"), (Parts { "a,b,List1", "c,End" }));
    EXPECT_EQ(guideParts("a,Page2"), (Parts { "a,Page2", ",End" }));
    EXPECT_EQ(guideParts("PeerageTask,a"), (Parts { "PeerageTask", "a,End" }));
    EXPECT_EQ(guideParts(""), Parts());
    GuideConfig guide;
    // With a list item in the path, the cut comes behind List2 and not behind PeerageTask, as it
    // did above.
    EXPECT_TRUE(guide.updateVecFocusPart("PeerageTask,a,List2"));
    EXPECT_EQ(guide.focusParts, (Parts { "PeerageTask,a,List2", ",End" }));
    EXPECT_FALSE(guide.updateVecFocusPart(""));
    const auto* task = one<TaskGuideConfig>("GroupID,StepID,FocusUi,FocusNode", "5,2,HealUi,\"NoEquipHero1,a\"");
    // Here the second column carries the weight: 2 * 10,000 + 5. For GuideConfig above it was the
    // first, 3 * 10,000 + 12.
    EXPECT_EQ(task->id, 20'005);
    EXPECT_EQ(task->focusUi, 2);
    EXPECT_EQ(task->focusNode, (Parts { "NoEquipHero1", "a,End" }));
}

} // namespace
