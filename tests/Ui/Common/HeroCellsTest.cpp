/*
 * Shows heroes in the portrait, card, list and genre cells and checks pictures, texts and hidden
 * parts by node name. The fixture delivers two heroes as a server list, and the cells look them up
 * by id; other setters take a type or a grade and need no owned hero. Many tests fill the same
 * cell twice, since cells are reused and nothing of the last occupant may remain.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/UiHeroCardItem.h"
#include "Game/Ui/Common/Cells/UiHeroItem.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarTocampItem.h"
#include "Game/Ui/MercenaryPanel/UiCountryWarMercenaryBorrowPanel.h"
#include "engine/widget/Text.h"
#include "tests/support/UiTest.h"

namespace {

struct HeroCellsTest : UiTest {
    HeroCellsTest()
    {
        // Hero 1 is locked and has a tactic. Hero 2 has neither, but carries a supportId, for
        // which the portrait names the team "Allies".
        receiveList<HeroEntry>(36,
            { { .heroId = 1, .heroType = 201, .grade = 14, .level = 100, .tactic = 1, .isLocked = 1 },
                { .heroId = 2, .heroType = 204, .grade = 1, .level = 1, .supportId = 5 } });
    }
    // Counts the visible ones of the four small points at the frame.
    int marks() const
    {
        int shown = 0;
        for (const char* mark : { "img_point_0", "img_point_1", "img_point_2", "img_point_3" })
            shown += isShown(mark);
        return shown;
    }
};

TEST_F(HeroCellsTest, APortraitShowsAnOwnHero)
{
    auto* cell = makeCell<UiHeroRectangeItem>();
    cell->setHeroID(1);
    EXPECT_EQ(picture("img_item"), "image/heroRectangeHead/hero_201_F.png");
    EXPECT_EQ(picture("img_frame"), "commonHero/TY_Frame_Head_Jin_4.png");
    EXPECT_EQ(picture("img_soldier_kind"), "commonHero/TY_Ka_Picture_Qi.png");
    EXPECT_EQ(picture("img_hero_tactic"), "common_ext/Icon_Hero_Tag_Shuai.png");
    EXPECT_EQ(text("txt_level"), "100");
    EXPECT_FALSE(isShown("node_team_info"));

    cell->setHeroID(2); // nothing of the first one stays
    EXPECT_EQ(picture("img_frame"), "commonHero/TY_Frame_Head_Tie_1.png");
    EXPECT_FALSE(isShown("img_hero_tactic"));
    EXPECT_EQ(text("txt_team_name"), "Allies");
    cell->setShowGruopInfo(false);
    EXPECT_FALSE(isShown("node_team_info"));

    cell->clear();
    for (const char* part : { "img_item", "img_frame", "img_type", "img_soldier_bg", "txt_level" })
        EXPECT_FALSE(isShown(part)) << part;
    EXPECT_EQ(marks(), 0);
}

TEST_F(HeroCellsTest, ASavedTeamLendsItsName)
{
    // The team must be there before setHeroID, which is when the cell looks up the name.
    S2CHeroGroup team { .group = { .groupId = 3, .name = "Vanguard", .heroIds = { 1 }, .count = 1 } };
    receive(team);
    makeCell<UiHeroRectangeItem>()->setHeroID(1);
    EXPECT_EQ(text("txt_team_name"), "Vanguard");
}

TEST_F(HeroCellsTest, AHeroWhomTheTableLacksIsNotTheOneWhoStoodThereBefore)
{
    auto* member = makeCell<UiPlayerHeroDeloyItem>();
    auto* mercenary = makeCell<UiCountryWarMercenaryBorrowItem>();
    auto* camp = makeComponent<UiCountryWarTocampItem>();
    GameManager::getInstance()->getRootScene()->addChild(camp);
    // Type 201 comes first so that there is something to leave behind. Type 99999 is in no table,
    // and the three cells must then show neither the old name nor the old picture: the counts go
    // from 3 to 0.
    for (const auto& [type, shown] : { std::pair(201, 3), std::pair(99'999, 0) }) {
        member->setHeroWithParams(type, 1, 1);
        mercenary->setBorrowData({ .heroType = type, .grade = 1, .level = 1 });
        camp->setItemInfo({ .heroCount = 1, .heroes = { { .heroConfigId = type, .grade = 1, .level = 1 } } });
        EXPECT_EQ(countShown("=Brannoc Thorn"), shown);
        EXPECT_EQ(countShown("img_item"), shown);
    }
}

TEST_F(HeroCellsTest, AMissingHeroIsGreyUntilItComes)
{
    auto* cell = makeCell<UiHeroRectangeItem>();
    // A required type shows the portrait in grey with the base frame, until setHeroID brings the
    // hero and swaps that for the normal frame.
    cell->setRequiredHeroType(201);
    EXPECT_TRUE(isGray("img_item"));
    EXPECT_EQ(picture("img_base_frame"), "commonHero/TY_Frame_Head_Jin.png");
    EXPECT_FALSE(isShown("img_frame"));
    cell->setHeroID(1);
    EXPECT_FALSE(isGray("img_item"));
    EXPECT_FALSE(isShown("img_base_frame"));

    cell->setRequiredHeroType(201);
    // Type 0 takes the requirement back; the hero set after it must not inherit the grey.
    cell->setRequiredHeroType(0);
    cell->setHeroID(1);
    EXPECT_FALSE(isGray("img_item")) << "nobody is missed any more";
}

TEST_F(HeroCellsTest, AFrameAloneStandsForAQuality)
{
    // The frame's number is the grade's rank, and the points count the lower grades of the same
    // rank. Grade 5 has rank 2 with grade 4 below it: frame 2, one point. Grade 3 has rank 1 with
    // two below it: frame 1, two points.
    table("herograde.csv", "Grade,Rank\n1,1\n2,1\n3,1\n4,2\n5,2\n");
    auto* cell = makeCell<UiHeroRectangeItem>();
    cell->setRequiredHeroStarAndGrade(5, 2); // grade first
    EXPECT_EQ(picture("img_base_frame"), "commonHero/TY_Frame_Head_Yin_2.png");
    EXPECT_EQ(marks(), 1);
    // Here too the grade comes first: 3 is the grade, and 5 chooses the gold frame.
    cell->setRequiredHeroDegreeAndGrade(3, 5);
    EXPECT_EQ(picture("img_base_frame"), "commonHero/TY_Frame_Head_Jin_1.png");
    EXPECT_EQ(marks(), 2);
    // Grade 0 is not in the table and still gets frame 1. With no hero to show, a grey background
    // stands in for the portrait and the level is hidden.
    cell->setStarAndGradeLevel(5, 0, 0);
    EXPECT_EQ(picture("img_item"), "common/TY_bg_prop_gray.png");
    EXPECT_EQ(picture("img_frame"), "commonHero/TY_Frame_Head_Jin_1.png");
    EXPECT_EQ(picture("img_type"), "commonHero/TY_Ka_Quality_S+_Small.png");
    EXPECT_FALSE(isShown("txt_level"));
}

TEST_F(HeroCellsTest, ACardFillsItsPassivesFromTheLastOne)
{
    // Passives 17, 6, 67 and none
    auto* card = makeCell<UiHeroCardItem>();
    // For an own hero the order is turned round and the empty fourth passive skipped, so 67,
    // "Awakened", comes to label 0 and label 3 stays hidden.
    card->setHeroID(1);
    EXPECT_EQ(text("txt_passive_name_0"), "Awakened");
    EXPECT_FALSE(isShown("spr_label_3"));
    EXPECT_TRUE(isShown("img_lock"));
    EXPECT_EQ(picture("img_frame"), "commonHero/TY_Ka_Frame_Jin.png");
    // By type the table's order is kept, so 67 stands at index 2. There is no owned record behind
    // it, hence neither lock nor tactic, though hero 1 has both.
    card->refreshWithType(201, 100, 14);
    EXPECT_EQ(text("txt_passive_name_2"), "Awakened");
    EXPECT_FALSE(isShown("img_lock"));
    EXPECT_FALSE(isShown("img_tactic"));

    // The size is chosen before setHeroID, which then draws the small frame.
    card->setIsSmallCard(true);
    card->setHeroID(1);
    EXPECT_EQ(picture("img_frame"), "commonHero/KPLB_Ka_SFrame_Jin.png");
}

TEST_F(HeroCellsTest, AChosenHeroIsAnnouncedToTheThreePages)
{
    auto* cell = makeCell<UiHeroSelectItem>();
    // Drops what was posted so far, so that the counts below belong to the tap alone.
    forget();
    tap("layout_touch");
    EXPECT_EQ(posted(61), 0) << "an empty cell says nothing";
    cell->setHeroID(2);
    forget();
    // The payload points to the hero's id as an int.
    whenPosted(62, [](const void* hero) { EXPECT_EQ(*static_cast<const int*>(hero), 2); });
    tap(cell->getBoundNode());
    EXPECT_EQ((std::vector { posted(61), posted(62), posted(63) }), (std::vector { 1, 1, 1 }));
    EXPECT_TRUE(isShown("selected_effect"));
    cell->reset();
    EXPECT_FALSE(isShown("selected_effect"));
}

TEST_F(HeroCellsTest, AGenreIsGreenInItsLine)
{
    auto* genres = makeCell<UiHeroGenreTipsItem>("ui/common/heroGenreTipsItem.csb");
    // Read before the first bindData, as that may already colour the line.
    const engine::Color plain = find<engine::Text>("txt_hero_genre_2")->getTextColor();
    genres->bindData(202); // a strategist
    EXPECT_EQ(find<engine::Text>("txt_hero_genre_2")->getTextColor(), (engine::Color { 0, 255, 0, 255 }));
    // Binding another hero must give the line its own colour back.
    genres->bindData(201);
    EXPECT_EQ(find<engine::Text>("txt_hero_genre_2")->getTextColor(), plain);
}

} // namespace
