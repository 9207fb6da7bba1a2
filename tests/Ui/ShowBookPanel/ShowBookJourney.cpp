/*
 * Goes through the show book's two pages, heroes and items, by touch and by direct calls. The
 * journeys use the game's own tables and enter from the hero or item bag, while the ShowBookTest
 * cases write small tables to reach rows with gaps. A filter changes the list of entries, and the
 * details beside it follow the selected entry. The checks therefore look at both, above all where
 * a value is absent and the text of the entry before could remain.
 */
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroTagPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShowBookPanel/Kinds.h"
#include "Game/Ui/ShowBookPanel/UiShowBookHeroPage.h"
#include "Game/Ui/ShowBookPanel/UiShowBookItemPage.h"
#include "Game/Ui/ShowBookPanel/UiShowBookPanel.h"
#include "tests/support/Journey.h"

namespace {

using Types = std::vector<int>;

// Both helpers look up the page anew at each call and follow the pointers unchecked, so the show
// book has to be open.
UiShowBookHeroPage& heroPage() { return *findOpenPanel<UiShowBookPanel>()->getHeroPage(); }
UiShowBookItemPage& itemPage() { return *findOpenPanel<UiShowBookPanel>()->getItemPage(); }

using ShowBookJourney = Journey;

TEST_F(ShowBookJourney, HeroesAreFoundBySoldiersCampAndDegree)
{
    tap("btn_hero");
    tap("btn_showbook");
    EXPECT_EQ(text("page_hero,txt_name"), "Brannoc Thorn");
    EXPECT_TRUE(isGray("list_items,=Cedric Crown,head"));
    EXPECT_FALSE(isGray("list_items,=Alden Marsh,head"));
    tapText("Alden Marsh");
    EXPECT_EQ(text("txt_strength"), "174");
    EXPECT_EQ(text("txt_master_equip"), "Dawnbreaker/Crown plate/Letters of a queen");
    EXPECT_EQ(text("txt_follower_name"), "Banner of Sunmere");
    for (const auto& [button, kind] : { std::pair("btn_advance", kUiHeroOperateHeroAdvanceDescPanel),
             std::pair("btn_follower", kUiHeroTagPanel), std::pair("btn_getway", kUiHandBookHeroGetWayPanel) }) {
        tap(button);
        EXPECT_TRUE(isOpen(kind)) << button;
        tap("btn_close");
    }

    tap("btn_qi");
    tap("btn_country");
    tap("btn_country");
    EXPECT_FALSE(isShown("img_country_select")) << "the finger that closed it must not open it again";
    tap("btn_country");
    tap("txt_country_zhao");
    EXPECT_EQ(text("txt_country_tips"), "Redford");
    EXPECT_EQ(heroPage().getEntries(), Types({ 501, 502 }));
    tapText("Ailis Flint");
    tap("btn_grade");
    tap("txt_grade_AP");
    EXPECT_EQ(heroPage().getEntries(), Types({ 502 }));
    tap("btn_grade");
    tap("txt_grade_C");
    EXPECT_EQ(rowCount("list_items"), 0);
    // No hero is left after this filter, and the page goes on showing the last one instead of
    // turning empty.
    EXPECT_EQ(text("page_hero,txt_name"), "Ailis Flint");

    // Going to the items and back drops the choice of soldiers but keeps the camp, so the two
    // heroes from before become five.
    heroPage().setHeroGradeKind(6, true);
    tap("btn_item");
    tap("btn_hero");
    EXPECT_EQ(heroPage().getEntries(), Types({ 501, 502, 503, 504, 505 })) << "all soldiers again, of that camp";
    heroPage().offsetHero(-1);
    EXPECT_EQ(text("page_hero,txt_name"), "Gavin Ember");
}

TEST_F(ShowBookJourney, TheBagOfItemsOpensItOnTheItems)
{
    tap("btn_equip");
    tap("btn_showbook");
    EXPECT_EQ(text("txt_item"), "Dawnbreaker");
    EXPECT_FALSE(isShown("img_property_icon_p2"));
    tap("btn_shu");
    EXPECT_EQ(text("txt_item"), "The last page");
    // Label and value are read as one string, so that a right name with a wrong number fails as
    // well.
    EXPECT_EQ(text("txt_p2") + text("txt_v2"), "Command190");
    tap("btn_property");
    tap("txt_property_ruse");
    EXPECT_EQ(itemPage().getEntries(), Types({ 401, 402 }));
    EXPECT_FALSE(isShown("img_property_icon_p2") || isShown("txt_special"));
    tap("btn_getway");
    EXPECT_TRUE(isOpen(kUiHandBookItemGetWayPanel));
}

using ShowBookTest = UiTest;

TEST_F(ShowBookTest, WhatATypeLacksShowsNothingOfTheOneBefore)
{
    // Type 7 has no skill, but its origin 202 still leads to a follower. Type 9 has neither a
    // follower nor mastered items. Type 8 is hidden by its Appear of -1.
    table("hero.csv",
        "Type,Name,ClientIcon,Star,Appear,Origin\n101,First,hero_101,4,1,101\n7,Heir,hero_101,2,1,202\n"
        "8,Hidden,hero_101,4,-1,8\n9,Alone,hero_101,1,1,9\n");
    open(kUiShowBookPanel);
    EXPECT_EQ(heroPage().getEntries(), Types({ 101, 7, 9 }));
    EXPECT_NE(text("fnt_skill"), "");
    tapText("Heir");
    // The hero before had a skill, so all three texts must be emptied and not merely left alone.
    EXPECT_EQ(text("fnt_skill") + text("txt_skill_desc") + text("txt_skill_cost"), "");
    EXPECT_EQ(text("txt_follower_name"), "Banner of Thornvale");
    tapText("Alone");
    EXPECT_FALSE(isShown("btn_follower") || isShown("txt_master_title"));
}

TEST_F(ShowBookTest, OnePopUpIsOpenAlsoWhenNoFingerPressedTheButtons)
{
    open(kUiShowBookPanel);
    for (const char* button : { "btn_country", "btn_grade" })
        find<engine::Widget>(button)->dispatchWigetClickEvent();
    EXPECT_TRUE(isShown("img_grade_select") && !isShown("img_country_select"));
}

TEST_F(ShowBookTest, ItemsGoByDegreeClassGenreAndValues)
{
    // Item 6 is hidden by its Appear of 0, whereas the -1 of item 2 does not hide it, unlike with
    // heroes. Items 2 and 1 share degree, class and genre, and 2 comes first with 9 + 9 = 18
    // against 5 + 5 = 10. Item 3 has a value of 99 but a later genre.
    table("item.csv",
        "Type,Icon,Genre,Degree,Vip,Appear,PropType1,PropValue1,PropType2,PropValue2,Master1,Master2\n"
        "1,item_101,1,1,0,1,3,5,1,5,0,101\n2,item_101,1,1,0,-1,3,9,2,9,101,5\n3,item_101,2,1,0,1,2,99,3,0,0,0\n"
        "4,item_101,2,1,1,1,1,1,0,0,0,0\n5,item_101,3,2,0,1,1,1,0,0,0,0\n6,item_101,1,6,0,0,1,1,0,0,0,0\n");
    open<UiShowBookPanel>(kUiShowBookPanel)->showItemPage();
    EXPECT_EQ(itemPage().getEntries(), Types({ 5, 4, 2, 1, 3 }));
    itemPage().setItemType(2);
    EXPECT_EQ(text("txt_special"), "Mastered by Alden Marsh: values +0%");
    // The next entry is item 1, which names hero 101 only as its second master. That gives no line
    // about mastery.
    itemPage().offsetItem(1);
    EXPECT_FALSE(isShown("txt_special"));
    itemPage().setItemPropertyKind(4, false);
    EXPECT_EQ(itemPage().getEntries(), Types({ 3 }));
    // The page has moved to item 3, whose second property has the value 0 and is therefore not
    // shown.
    EXPECT_FALSE(isShown("txt_p2"));
}

} // namespace
