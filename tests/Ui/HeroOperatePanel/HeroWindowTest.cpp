/*
 * Brings the hero window into exact states by feeding it records as messages, then checks its
 * widgets, tips and outgoing requests. The usual path is receiveList() to fill the bags,
 * openHero() to pick a hero and a tab, then taps, with further messages in the order under test. A
 * request gets no answer unless the test feeds one, so the bags keep their old content until then.
 * The level forecast and the advance rules are also called directly, without the window.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateEquipmentTips.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "engine/widget/Widget.h"
#include "tests/support/UiTest.h"

namespace {

using Window = UiHeroOperatePanel;

// Level comes before grade here, the reverse of the record's own order: hero(2, 924, 1, 3) is
// level 1 and grade 3.
HeroEntry hero(int id, int type, int level = 1, int grade = 1)
{
    return { .heroId = id, .heroType = type, .grade = grade, .level = level };
}

class HeroWindowTest : public UiTest {
protected:
    HeroWindowTest()
    {
        heroBag().init();
        itemBag().init();
        PlayerProcessor::sharedPlayerProcessor()->attributes.coin = 1'000'000;
    }

    // The list tabs are reset first, since a country filter is kept in the shared User and not in
    // the window. The hero is set before the tab is clicked, so the tab opens for him.
    Window* openHero(int id, Window::Button tab)
    {
        auto* window = open<Window>(kUiHeroOperatePanel);
        window->resetHeroListTabs();
        window->setHeroID(id, 0);
        window->onClickedBtn(tab);
        step(1);
        return window;
    }
    void update(const HeroEntry& changed) { receive(S2CHeroEntry { .id = 38, .hero = changed }); }
    std::string tipOf(const std::string& widget)
    {
        // Drops earlier tips, so that the one returned comes from this tap.
        forget();
        tap(widget);
        return lastTip();
    }
};

TEST(GrowthRulesTest, ExperienceLevelAndCost)
{
    // A level needs 100 times its number. From level 1 a gain of 599 pays 100 and 200 and leaves
    // 299, one short of the next step, so 3 is reached. The cost is the sum of the cut gains
    // without the experience already held: 1 held and 99 gained make 100 but cost 99. At 100 the
    // level no longer rises.
    const struct {
        int level, experience;
        std::vector<float> gains;
        int total, cost, reached;
    } cases[] = {
        { 1, 7, {}, 7, 0, 1 },
        { 1, 0, { 10.6f, 10.6f }, 20, 20, 1 }, // cut after each
        { 1, 1, { 99 }, 100, 99, 2 }, // just enough
        { 1, 0, { 599 }, 599, 599, 3 },
        { 99, 0, { 1e6f }, 1'000'000, 1'000'000, 100 },
        { 100, 0, { 1e6f }, 1'000'000, 1'000'000, 100 },
    };
    for (const auto& one : cases) {
        const LevelForecast forecast
            = forecastLevel(one.level, one.experience, one.gains, [](int level) { return 100 * level; });
        EXPECT_EQ(std::tuple(forecast.experience, forecast.cost, forecast.level, forecast.need),
            std::tuple(one.total, one.cost, one.reached, 100 * one.level));
    }
}

TEST_F(HeroWindowTest, WhoFitsASlotAndWhatIsAskedAboutHim)
{
    const AdvanceNeeds needs = advanceNeeds(*findConfig<HeroConfig>(101), 5); // two of A+ and grade 2, and himself
    ASSERT_EQ(needs.countSlots(), 3);
    // Fitting and being asked about are separate. Grade 3 where 2 is required fits, but is worth
    // more and brings a question. In slot 2, meant for copies of the hero himself, grade 9 raises
    // no question while level 2 does.
    const struct {
        HeroEntry material;
        int slot;
        bool fits;
        std::string question;
    } cases[] = {
        { hero(2, 924, 1, 2), 0, true, "" },
        { hero(2, 924, 1, 1), 0, false, "" },
        { hero(2, 102, 1, 2), 0, false, "" }, // of that quality, but a star short
        { hero(2, 924, 1, 3), 1, true, "Captain (Fine) is worth more" },
        { hero(2, 925, 1, 2), 0, false, "Champion (Common +1) is worth more" },
        { hero(2, 101, 1, 9), 2, false, "" },
        { hero(2, 101, 2, 2), 2, false, "Alden Marsh (Common +1, level 2)" },
        { hero(2, 101, 2, 3), 0, false, "Alden Marsh (Fine, level 2)" },
        { hero(2, 301), 2, false, "Harald Irons is a VIP hero" },
    };
    for (const auto& one : cases) {
        EXPECT_EQ(needs.fitsQuality(one.material), one.fits) << one.material.heroType;
        const std::string question = advanceQuestion(needs, one.slot, 101, one.material);
        // Any text starts with an empty one, so rows without a question need their own check for
        // emptiness.
        EXPECT_TRUE(one.question.empty() ? question.empty() : question.starts_with(one.question)) << question;
    }
    EXPECT_EQ(advanceNeeds(*findConfig<HeroConfig>(101), kHighestHeroGrade).countSlots(), 0);
}

TEST_F(HeroWindowTest, TheArrowsWalkTheFilteredRosterWithoutWrapping)
{
    receiveList<HeroEntry>(36, { hero(1, 101), hero(2, 102), hero(3, 202), hero(4, 104) });
    Window* window = openHero(1, Window::kAttributesTab);
    // Country tab 1 drops hero 3, and sorting from low leaves 4, 2, 1. From 4 two steps reach hero
    // 1, and the third stays on him.
    User::sharedUser()->setHeroListCountryTab(1);
    window->setSortedFromLow(true);
    window->setHeroID(4, 0);
    EXPECT_FALSE(isShown("btn_left"));
    for (const char* name : { "Sela Wynn (Common)", "Alden Marsh (Common)", "Alden Marsh (Common)" }) {
        window->nextHero(1);
        EXPECT_EQ(text("node_hero_detail_introduce,txt_name"), name);
    }
    EXPECT_FALSE(isShown("btn_right"));
}

TEST_F(HeroWindowTest, AFallenHeroHasAStateAndTheSkillViewItsRows)
{
    HeroEntry fallen = hero(1, 201);
    fallen.state = kHeroFallen;
    receiveList<HeroEntry>(36, { fallen });
    Window* window = openHero(1, Window::kAttributesTab);
    EXPECT_EQ(text("txt_country_state"), "Reviving");
    window->showHeroIntroduce(1);
    EXPECT_FALSE(window->isTabSelected(Window::kAttributesTab));
    EXPECT_EQ(find("skillPanel_1")->getContentSize().height, 420);
    EXPECT_EQ(find("skillPanel_1")->getChildren().back()->getPositionY(), 0);
    EXPECT_EQ(text("skillPanel_1,txt_skill_name#2"), "Awakened");
}

TEST_F(HeroWindowTest, RelationsWhosePartnerIsHeldComeFirst)
{
    // Relation 2 has one partner who is held, 102, and one who is not, 301; the only partner in
    // relation 1, 201, is not held. One held partner is enough to put relation 2 in front despite
    // its later place. Relation 1 has no second partner, so its third card is hidden.
    table("relation.csv",
        "RID,Name,HeroName,MemberName1,MemberName2,HeroType,MemberType1,MemberType2,Attribute,Addition\n"
        "1,Far,A,B,,101,201,0,1,0.1\n2,Near,A,C,D,101,102,301,3,0.15\n");
    receiveList<HeroEntry>(36, { hero(1, 101), hero(2, 102) });
    Window* window = openHero(1, Window::kRelationsTab);
    EXPECT_EQ(text(row("listView", 0, "txt_relation_desc")), "With C and D: Command +15%");
    EXPECT_FALSE(isShown(row("listView", 1, "hero_item_2")));
    // Neither row has HeroType 102, so his page is blank although relation 2 names him as a
    // partner.
    window->setHeroID(2, 0);
    EXPECT_TRUE(isShown("node_blank_page"));
}

TEST_F(HeroWindowTest, RowsRefuseHinderedHeroesAndShowTheNewListOfTheSameLength)
{
    HeroEntry locked = hero(2, 104), gathering = hero(3, 105);
    locked.isLocked = 1;
    gathering.state = kHeroGathering;
    receiveList<HeroEntry>(36, { hero(1, 103), locked, gathering, hero(4, 101) });
    Window* window = openHero(1, Window::kLevelUpTab);
    EXPECT_EQ(tipOf(row("list_items", 1)), "The hero is gathering");
    EXPECT_TRUE(isShown(row("list_items", 1, "sp_hero_lock_state_collect")));
    EXPECT_EQ(tipOf(row("list_items", 2)), "The hero is locked");
    // Hero 4 is free and of level 1, yet quick put passes him over: he is one the player is asked
    // about before he is used up.
    EXPECT_EQ(tipOf("btn_quick_levelup"), "No spare hero of level 1 is left to put in");

    tap(row("list_items", 0));
    tap("btn_lvlup");
    step(0.5);
    EXPECT_TRUE(showsText("Alden Marsh (Common) will be used up"));
    EXPECT_EQ(sentCount(12), 0);
    // The window moves on while the question is open. The list has three rows before and after, so
    // equal length must not be taken for an unchanged list. The confirmation must still level up
    // hero 1, for whom it was asked.
    window->setHeroID(4, 0);
    EXPECT_EQ(text(row("list_items", 0, "txt_name")), "Corin Hale");
    tap("btn_sure");
    EXPECT_EQ(sent<RequestWithMaterials>(12).targetId, 1);
}

TEST_F(HeroWindowTest, TheLevelUpEndsRightWithTheResultBeforeTheUpdate)
{
    receiveList<HeroEntry>(36, { hero(1, 104, 99), hero(2, 933) });
    openHero(1, Window::kLevelUpTab);
    tap("btn_quick_levelup");
    tap("btn_lvlup");
    // The result comes while the bag still holds level 99 and the material, so anything drawn now
    // is out of date. The two messages after it must put that right: at level 100 nothing more can
    // be gained or put in.
    receive(S2CCommonResult { .requestId = 12, .value = 1 });
    receive(39, { 2 });
    update(hero(1, 104, 100));
    step(1);
    EXPECT_EQ(text("node_ll,txt_end"), text("node_ll,txt_begin"));
    EXPECT_FALSE(isEnabled("btn_lvlup"));
    EXPECT_FALSE(isEnabled("btn_quick_levelup"));
    EXPECT_TRUE(isShown("node_empty"));
}

TEST_F(HeroWindowTest, ASlotForgetsWhatItRequiredAndOnlyAsManyBlinkAsHeroesFit)
{
    receiveList<HeroEntry>(36, { hero(1, 101, 1, 5), hero(2, 101, 61, 8), hero(3, 924, 1, 5) });
    Window* window = openHero(1, Window::kAdvanceTab);
    EXPECT_TRUE(isShown("heroItem_3,img_item"));
    // Hero 1 required something in the last slot and hero 2 does not, so the picture from before
    // must go. One held hero fits, so one slot blinks and the second stays still.
    window->setHeroID(2, 0);
    EXPECT_FALSE(isShown("heroItem_3,img_item"));
    EXPECT_EQ(text("txt_requred_grade_2"), "Fine +2");
    EXPECT_TRUE(isShown("spr_put_1"));
    EXPECT_FALSE(isShown("spr_put_2"));
}

TEST_F(HeroWindowTest, NoSlotBlinksForAHeroOfATroop)
{
    receiveList<HeroEntry>(36, { hero(1, 104, 5), hero(2, 921) });
    openHero(1, Window::kAdvanceTab);
    EXPECT_TRUE(isShown("spr_put_1"));
    CountryEncampInfo troop { .groupId = 1, .heroCount = 1 };
    troop.heroes[0].heroId = 2;
    countryWar().ownTroopGroups.append(troop);
    // Opened again so that the new troop is taken into account: the one hero that fitted now
    // stands in it.
    openHero(1, Window::kAdvanceTab);
    EXPECT_TRUE(isShown("node_blank"));
    EXPECT_FALSE(isShown("spr_put_1"));
}

TEST_F(HeroWindowTest, HisStateAndPlaceFollowHisTroop)
{
    receiveList<HeroEntry>(36, { hero(1, 101) });
    openHero(1, Window::kAttributesTab);
    const std::string state = text("txt_country_state");
    HeroEntry& held = *heroBag().getHeroEntryById(1); // the troop's record brings both
    held.state = kHeroGathering;
    held.cityId = 103;
    // The entry was changed without the window knowing. This message, though it carries an empty
    // change, is what makes it draw the new state and place.
    receiveList<HeroStateChange>(154, { {} });
    EXPECT_NE(text("txt_country_state"), state);
    EXPECT_EQ(text("txt_place"), "Ashford");
}

TEST_F(HeroWindowTest, TheAdvanceNamesWhatLacks)
{
    receiveList<HeroEntry>(36, { hero(1, 104, 4), hero(2, 921) });
    openHero(1, Window::kAdvanceTab);
    tap(row("list_items", 0));
    // Three steps follow in order: the hero's level, then the followers' level, then the request
    // goes out. Waiting begins with the request and not with a refused tap.
    EXPECT_EQ(tipOf("btn_advance"), "The hero must reach level 5 first");
    update(hero(1, 104, 5));
    EXPECT_EQ(tipOf("btn_advance"), "The followers must reach level 1 first");
    PlayerProcessor::sharedPlayerProcessor()->follower.ownLevel = 1;
    EXPECT_FALSE(isWaiting());
    tap("btn_advance"); // the material has stayed in its slot
    EXPECT_EQ(sent<RequestWithMaterials>(13).materials[0], 2);
    EXPECT_TRUE(isWaiting());
}

TEST_F(HeroWindowTest, TheTacticPageStandsWithoutTheHeroPageAndWithAnUnknownTactic)
{
    HeroEntry shown = hero(1, 101);
    shown.tactic = 8;
    receiveList<HeroEntry>(36, { shown });
    Window* window = openHero(1, Window::kTacticTab);
    tap("node_card");
    EXPECT_FALSE(window->getHeroPage());
    EXPECT_TRUE(isEnabled("btn_open"));
    EXPECT_EQ(window->getRootNode()->findByName("btn_close")->getContentSize(), (engine::Size { 60, 60 }));

    // Opening the window by its kind names neither hero nor tab, so both must come from the saved
    // data.
    window->saveRunningData();
    tap("btn_close");
    open(kUiHeroOperatePanel)->revertRunningData();
    EXPECT_TRUE(window->isTabSelected(Window::kTacticTab));
    EXPECT_EQ(text("heroCard,txt_name"), "Alden Marsh");
}

TEST_F(HeroWindowTest, AMasterGetsMoreAndAVersusHeroOnlyTakesOff)
{
    HeroEntry versus = hero(1, 101);
    versus.supportId = kVersusSupportId;
    receiveList<HeroEntry>(36, { versus });
    receiveList<ItemEntry>(71, { { .itemId = 7, .itemType = 407, .grade = 1, .level = 1, .factor = 1, .heroId = 1 } });
    openHero(1, Window::kEquipmentTab);
    EXPECT_EQ(text("equipitem_3,txt_strength") + text("equipitem_3,txt_ruse"), "+210+104");
    EXPECT_EQ(tipOf("btn_auto_equip"), "Heroes of the versus mode keep their own items");
    // Taking off is still allowed. The item sits in slot 3, and a 0 there means that nothing is
    // worn.
    tap("btn_auto_unequip");
    EXPECT_EQ(sent<RequestEquipItems>().items.itemIds[3], 0);
}

TEST_F(HeroWindowTest, NothingIsAwaitedForAnItemThatWentDuringTheQuestion)
{
    receiveList<HeroEntry>(36, { hero(1, 101), hero(2, 102) });
    receiveList<ItemEntry>(71, { { .itemId = 7, .itemType = 101, .grade = 1, .level = 1, .factor = 1, .heroId = 2 } });
    openHero(1, Window::kEquipmentTab);
    tap(row("list_items", 0));
    step(0.5);
    // Item 7 goes while the question is open. Without a request no answer would come, so a window
    // that began to wait now would have nothing to end it.
    receiveList<int32_t>(158, { 7 });
    tap("btn_sure");
    EXPECT_EQ(sentCount(14), 0);
    EXPECT_FALSE(isWaiting());
}

TEST_F(HeroWindowTest, TheEquipmentTipsCompareAnItemWithTheWornOne)
{
    const auto item = [](int id, int type, int heroId) {
        return ItemEntry { .itemId = id, .itemType = type, .grade = 2, .level = 1, .factor = 1, .heroId = heroId };
    };
    receiveList<HeroEntry>(36, { hero(1, 101) });
    // Items 7 and 10 are worn in slots 0 and 3; 8 belongs in slot 0 and 9 in the empty slot 1. So
    // 9 is shown alone with a button to equip it, and 8 beside the worn 7.
    receiveList<ItemEntry>(71, { item(7, 101, 1), item(8, 106, 0), item(9, 203, 0), item(10, 403, 1) });
    auto* tips = makeCell<UiHeroOperateEquipmentTips>();
    tips->showListItemStyle(1, 9, 1);
    EXPECT_TRUE(isShown("btn_equip") && isShown("bg_1,node_p_2") && !isShown("bg_2") && !isShown("btn_replace"));
    tips->showListItemStyle(1, 7, 1);
    EXPECT_FALSE(isEnabled("btn_replace"));
    tips->showEquipItemStyle(1, 2);
    EXPECT_FALSE(isShown("btn_unequip"));
    tips->showListItemStyle(1, 8, 0);
    EXPECT_EQ(text("bg_1,txt_owner_desc"), "Mastered by Ysolde Fenn: values +20%");
    EXPECT_EQ(text("bg_2,txt_name"), "Militia sword");
    EXPECT_LT(middleOf("bg_2").x, middleOf("bg_1").x);

    auto* replace = find<engine::Widget>("btn_replace");
    auto* unequip = find<engine::Widget>("btn_unequip");
    openHero(1, Window::kEquipmentTab);
    const auto worn = [this] {
        // The request carries the whole set he is to wear, so a change to one slot must repeat the
        // others.
        const HeroItems items = sent<RequestEquipItems>().items;
        return std::vector(items.itemIds, items.itemIds + 4);
    };
    replace->dispatchWigetClickEvent();
    EXPECT_EQ(worn(), (std::vector { 8, 0, 0, 10 }));
    EXPECT_FALSE(tips->getBoundNode()->isVisible());
    tips->showEquipItemStyle(1, 3);
    unequip->dispatchWigetClickEvent();
    // No answer has come to the replacement, so item 7 still counts as worn in slot 0 and slot 3
    // is the one cleared.
    EXPECT_EQ(worn(), (std::vector { 7, 0, 0, 0 }));
}

} // namespace
