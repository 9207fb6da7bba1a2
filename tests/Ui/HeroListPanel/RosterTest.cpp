/*
 * Opens the hero list and the hero selection by taps, as a player would, and compares what the
 * widgets show and which requests go out. Heroes are put straight into the shared HeroProcessor
 * before a panel is opened. Choices end in a batch request, 15 for a sale and 16 for locks, which
 * sentBatch() turns back into the chosen ids.
 */
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/HeroListPanel/Kinds.h"
#include "Game/Ui/HeroListPanel/UiHeroListPanel.h"
#include "Game/Ui/HeroSelectPanel/Kinds.h"
#include "Game/Ui/HeroSelectPanel/UiHeroSelectPanel.h"
#include "Game/Ui/Screen.h"
#include "tests/support/UiTest.h"

namespace {

using Ids = std::vector<int>;

struct RosterTest : UiTest {
    void addHeroes(int count, HeroEntry hero = { .heroType = 104, .grade = 1, .level = 1 })
    {
        for (int i = 0; i < count; ++i) {
            // Ids go on from the count, so after addHeroes(310) the next hero gets 311. This holds
            // while nothing is taken out of the list.
            hero.heroId = heroes.getHeroCount() + 1;
            heroes.heroList.append(hero);
        }
    }
    UiHeroSelectPanel* openSelection(const char* button)
    {
        open(kUiHeroListPanel);
        tap(button);
        step(0.6);
        return findOpenPanel<UiHeroSelectPanel>();
    }
    Ids sentBatch(int requestId) const
    {
        const auto request = sent<RequestBatch>(requestId);
        Ids ids(std::begin(request.selected), std::end(request.selected));
        // Places that hold -1 carry no hero; left in, they would be counted as chosen.
        std::erase(ids, -1);
        return ids;
    }

    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
};

TEST_F(RosterTest, ACardFollowsItsHeroAndKeepsNothingOfTheLastOne)
{
    addHeroes(1, { .heroType = 101, .grade = 8, .level = 9, .tactic = 2, .supportId = 5, .isLocked = 1, .isNew = 1 });
    addHeroes(1, { .heroType = 204, .grade = 0, .level = 1 });
    CountryWarProcessor::sharedCountryWarProcessor()->ownTroopGroups.append(
        { .encampId = 1, .groupId = 1, .heroCount = 1, .heroes = { { .heroId = 1 } } });
    auto* roster = open<UiHeroListPanel>(kUiHeroListPanel);
    roster->setHeroCountryKind(1, true);
    EXPECT_EQ(text("hero_item_0,txt_team_name"), "Allies");
    EXPECT_EQ(picture("hero_item_0,img_quality_2"), "commonHero/KPLB_Ka_Frame_JinBian3.png");
    EXPECT_TRUE(isShown("img_quality_2,spr_grade_1") && !isShown("img_quality_2,spr_grade_2"));
    // A copy is raised, so the held record stays at level 9 until the message brings 10 and the
    // open card has to follow.
    HeroEntry raised = *heroes.getHeroEntryById(1);
    raised.level = 10;
    receive(S2CHeroEntry { .id = 38, .hero = raised });
    EXPECT_EQ(text("hero_item_0,txt_level"), "10");

    // Kind 2 puts the second hero into the same hero_item_0. He has no lock, tactic, troop or
    // grade, so a badge still shown would be the first hero's.
    roster->setHeroCountryKind(2, true);
    EXPECT_EQ(picture("hero_item_0,img_country"), "commonHero/TY_Ka_Flag_Chu_Xiao.png");
    for (const char* badge :
        { "img_bg_deploy", "img_lock", "img_new_flag", "img_tactic", "img_grade", "img_quality_0" })
        EXPECT_EQ(countShown(badge), 0) << badge;
}

TEST_F(RosterTest, OnlyACardInViewHasAPathAndTheListStaysWhereItWas)
{
    // Levels fall while ids rise, so id order is list order. At six cards a row hero 8 has index
    // 7, which is row 1, card 1; hero 37 has index 36 and stands alone in row 6.
    for (int level = 37; level > 0; --level)
        addHeroes(1, { .heroType = 104, .grade = 1, .level = level, .totalFighting = level });
    auto* roster = open<UiHeroListPanel>(kUiHeroListPanel);
    EXPECT_EQ(rowCount("listView"), 7);
    EXPECT_EQ(roster->getHeroListSingleItemNameByHeroId(8), "list_item_1,hero_item_1");
    EXPECT_EQ(roster->getHeroListSingleItemNameByHeroId(37), "");
    EXPECT_EQ(roster->getHeroListSingleItemNameByHeroId(-1), "");

    find<engine::ListView>("listView")->jumpToBottom();
    tap("btn_deploy");
    tap("btn_close");
    EXPECT_EQ(roster->getHeroListSingleItemNameByHeroId(37), "list_item_6,hero_item_0");
    EXPECT_FALSE(isShown("list_item_6,hero_item_1"));
}

TEST_F(RosterTest, MarkedHeroesAreSoldTogether)
{
    addHeroes(3);
    auto* roster = open<UiHeroListPanel>(kUiHeroListPanel);
    roster->setOperateMode(kMarkToSell);
    // The second tap on hero_item_1 takes its mark off again, which leaves two to be sold.
    for (const char* card : { "hero_item_0", "hero_item_1", "hero_item_2", "hero_item_1" })
        tap(card);
    find<engine::Widget>("btn_sell_sure")->dispatchWigetClickEvent();
    EXPECT_EQ(sentBatch(15).size(), 2u);
    EXPECT_FALSE(roster->isHeroHasSellTag(1) || roster->isHeroHasSellTag(3));
}

TEST_F(RosterTest, NoMoreAreChosenThanARequestHoldsAndARefusalKeepsThem)
{
    addHeroes(310);
    addHeroes(1, { .heroType = 104, .grade = 1, .level = 1, .supportId = 7 });
    UiHeroSelectPanel* selection = openSelection("btn_sell");
    tap("checkBoxQuickSell");
    // Of the 310 own heroes 300 are taken, at 800 coins and 10 jungong apiece.
    EXPECT_EQ(text("txt_selected") + " " + text("txt_coin") + " " + text("txt_jungong"), "300 240000 3000");
    EXPECT_FALSE(selection->isHeroSelected(311)) << "an ally's hero is not listed";
    tap("btn_ok");
    EXPECT_EQ(sentBatch(15).size(), 300u);
    receive(S2CCommonResult { .requestId = 15, .result = 1 });
    EXPECT_EQ(lastTip() + text("txt_selected"), gameText(480) + "300");
    tap("btn_clear");
    EXPECT_FALSE(isEnabled("btn_clear") || countShown("spr_selected") > 0);
    // Drops the batch recorded above, so that the count of 0 speaks of the next tap alone.
    forget();
    tap("btn_ok");
    EXPECT_EQ(sentCount(15), 0);
}

TEST_F(RosterTest, TheLastLockGoesByAnEmptyRequest)
{
    addHeroes(1, { .heroType = 104, .grade = 15, .level = 1, .isLocked = 1 }); // a grade without a price
    openSelection("btn_lock");
    EXPECT_EQ(text("txt_selected") + text("txt_coin"), "10");
    tap("hero_1");
    tap("btn_ok");
    EXPECT_EQ(sentCount(16), 1);
    // Unlike a sale, a lock request with nobody in it must be sent: the empty list is what frees
    // the last locked hero.
    EXPECT_EQ(sentBatch(16), Ids {});
}

TEST_F(RosterTest, TheOpenerNarrowsTheSelectionUntilItIsOpenedAgain)
{
    addHeroes(17);
    auto* selection = open<UiHeroSelectPanel>(kUiHeroSelectPanel);
    // Eight cards make a row: 17 heroes need three, and the eight that pass the filter need one.
    EXPECT_EQ(rowCount("list_heros"), 3);
    selection->setHeroFilterFunction([](int index) { return index < 8; });
    selection->setHeroSelectedCheckFunction([](int heroId, const Ids&, bool) { return heroId != 2; });
    // Hero 1 given twice counts once, 2 is refused by the check and 99 is not held.
    for (const int id : { 1, 1, 2, 99 })
        selection->setHeroSelected(id, true);
    EXPECT_EQ(text("txt_selected"), "1");
    EXPECT_EQ(rowCount("list_heros"), 1);
    tap("btn_close");
    open(kUiHeroSelectPanel);
    EXPECT_EQ(rowCount("list_heros"), 3);
}

} // namespace
