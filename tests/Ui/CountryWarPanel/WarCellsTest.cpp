/*
 * Builds single cells of the war panels and reads back the names, pictures and blood bars that
 * they show. Some cells look their hero up by id in the shared processor, while others are handed
 * a record through setSlotData or bindData. Most tests give one cell several sets of data in turn,
 * so they also cover what the earlier data might leave behind.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarPlayerListItem.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSetHeroItem.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSetListItem.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSlotHeroItem.h"
#include "tests/support/UiTest.h"

namespace {

struct WarCellsTest : UiTest {
    float blood() const { return percent("blood"); }
};

TEST_F(WarCellsTest, AnOwnHeroNamesHisCityByDisplayTypeAndState)
{
    const CityConfig* city = findConfigByRow<CityConfig>(1);
    auto& heroes = HeroProcessor::sharedHeroProcessor()->heroList;
    auto* cell = makeCell<UiCountryWarSetHeroItem>();
    // Under display type 0 the state decides: 1 and 9 name the city, while 0, 5 and 10 do not.
    // Type 1 names it even in state 0 and type 3 even in state 5, but type 2 leaves it out in
    // state 1.
    const struct {
        int displayType, state;
        bool namesCity;
    } cases[] = { { 0, 1, true }, { 0, 5, false }, { 0, 9, true }, { 0, 10, false }, { 1, 0, true }, { 0, 0, false },
        { 3, 5, true }, { 2, 1, false } };
    int heroId = 0;
    for (const auto& [displayType, state, namesCity] : cases) {
        heroes.append({ .heroId = ++heroId,
            .heroType = 101,
            .grade = 1,
            .armyCapacity = 40,
            .soldiers = 37,
            .state = state,
            .cityId = city->id,
            .actionForce = 3 });
        cell->setHeroType(displayType);
        cell->setHeroID(heroId);
        cell->refresh();
        EXPECT_EQ(text("txt_city"), namesCity ? city->name : "") << displayType << " " << state;
    }
    // The cell still holds the last hero: 37 of 40 soldiers are 92.5 percent. The strength
    // pictures count from 0, so an actionForce of 3 ends at img_strength_2.
    EXPECT_EQ(blood(), 92.5f);
    EXPECT_TRUE(isShown("img_strength_2"));
    EXPECT_FALSE(isShown("img_strength_3"));

    cell->duplicateUi();
    EXPECT_FALSE(isShown("img_strength_0"));
    EXPECT_TRUE(isShown("head"));
}

TEST_F(WarCellsTest, ARowThatIsGivenBackForgetsItsHeroes)
{
    auto* row = makeComponent<UiCountryWarSetListItem>();
    row->open();
    row->cells[5]->setHeroID(4);
    row->close();
    // An id of -1 means that the cell has no hero; a 4 left here would turn up again when the row
    // is next used.
    EXPECT_EQ(row->cells[5]->getHeroID(), -1);
}

TEST_F(WarCellsTest, ARecordsHeroShowsHisTroopsAndIsExplainedAtATouch)
{
    auto* cell = makeCell<UiCountryWarSlotHeroItem>();
    cell->setSlotData(
        CountryGuardHero { .heroConfigId = 201, .grade = 3, .level = 20, .maxSoldiers = 40, .soldiers = 37 });
    // The same 37 of 40 that gives an own hero 92.5 is cut to a whole percent here.
    EXPECT_EQ(blood(), 92);
    cell->setSlotData(CountrySlotHero { .heroType = 99'999, .blood = 1 });
    // No hero has the type 99'999, so the cell keeps the name and level of the record before.
    EXPECT_EQ(text("txt_name") + text("txt_level"), "Brannoc Thorn20");
    cell->setBloodVisible(false);
    EXPECT_FALSE(isShown("blood"));

    cell->clear();
    for (const char* part : { "txt_name", "blood", "img_item", "touch" })
        EXPECT_FALSE(isShown(part)) << part;

    // New data brings the blood bar back after both setBloodVisible(false) and clear. The record's
    // blood is a fraction of one: 0.505 becomes 50.
    cell->setSlotData(CountrySlotHero { .heroType = 101, .grade = 1, .level = 5, .blood = 0.505f });
    EXPECT_TRUE(isShown("blood"));
    EXPECT_EQ(blood(), 50);
    tap("touch");
    EXPECT_TRUE(isOpen(kUiHeroTipsPanel));
}

TEST_F(WarCellsTest, APlayerIsOfTheSideThatHoldsTheSlot)
{
    // The name fills its four bytes without a terminator and the "!" lies right behind it, so
    // reading past the array would give "Anna!".
    struct {
        char name[4] = { 'A', 'n', 'n', 'a' };
        char behind[2] = "!";
    } record;
    auto* cell = makeCell<UiCountryWarPlayerListItem>();
    player().role.camp = 1;
    // The player's camp is 1, so a slot held by camp 1 uses the own label and one held by camp 2
    // the enemy's. The other label must be hidden each time.
    for (const int camp : { 1, 2 }) {
        countryWar().slotInfo.holderCamp = camp;
        cell->bindData(0, 0, 2, record.name);
        EXPECT_EQ(text(camp == 1 ? "txt_name" : "txt_name_enemy"), "Anna");
        EXPECT_EQ(isShown("txt_name"), camp == 1);
        EXPECT_EQ(isShown("txt_name_enemy"), camp == 2);
    }
    EXPECT_EQ(picture("img_head"), HelperUtils::getPlayerPortraitY(2));

    // A portrait of -1 marks a slot without a player: the name given with it is not shown, but the
    // button stays.
    cell->bindData(0, 0, -1, "Nobody");
    EXPECT_FALSE(isShown("txt_name_enemy"));
    EXPECT_FALSE(isShown("img_head"));
    EXPECT_TRUE(isShown("btn_hero"));
}

} // namespace
