/*
 * Plays whole exchanges through the user interface against a sample server. Each test picks a card
 * on a tab of the military panel, taps the button and compares what the page promised with what
 * the server's bags then hold. The fixture opens the panel, and its helpers turn a tab or a card
 * id into a place to tap. Prices, counts and pictures have to be read before the exchange, since
 * the page moves on or empties afterwards. Some tests write straight into the server's bags to
 * imitate an answer that was lost.
 */
#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/ChangeCardPanel/UiMilitaryPanel.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "sample/server/Heroes.h"
#include "sample/server/Items.h"
#include "tests/support/Journey.h"

namespace {

using Tabs = UiMilitaryPanel;

// These are ids of single cards, not types, and heroes and items are numbered apart: 43 is a hero
// here and an item on the next line.
constexpr int kAilis = 21, kAnvil = 41, kLockedCoralie = 43, kHarald = 11; // heroes
constexpr int kNorthSword = 43, kLockedPlate = 45, kKingmaker = 57; // items
constexpr int kSealOfArms = 1532;

class ExchangeJourney : public Journey {
protected:
    // Every test therefore starts with the military panel open, and a test about another panel has
    // to close it first.
    ExchangeJourney() { tap("node_building_military"); }

    // This and items() hand out the server's own bag by reference, so a test that writes through
    // them changes what the server holds.
    sample::Bag<HeroEntry>& heroes() { return player().find<sample::Heroes>()->all(); }
    sample::Bag<ItemEntry>& items() { return player().find<sample::Items>()->all(); }
    int gold() { return player().attributes.gold; }
    int props(int type) { return player().held(sample::prop(type)); }
    // Counts cards by type, whereas find() on the bag looks one up by its id.
    int heroesOf(int type) { return static_cast<int>(std::ranges::count(heroes(), type, &HeroEntry::heroType)); }
    int itemsOf(int type) { return static_cast<int>(std::ranges::count(items(), type, &ItemEntry::itemType)); }

    // Goes from the hero tabs to the item tabs but not back. The first tab of a group is not
    // tapped either, so a test that returns to it from another tab must tap row 0 itself.
    void openTab(int tab)
    {
        const bool isForItems = tab >= Tabs::kItemLowChangeTab;
        if (isForItems && canTap("=Equipment"))
            tapText("Equipment");
        // The tab numbers run on from heroes to items, while the list shows one group at a time,
        // so the row is counted from the first tab of the group.
        if (const int index = tab - (isForItems ? Tabs::kItemLowChangeTab : Tabs::kHeroChangeTab); index > 0)
            tap(row("listview", index, "btn_tab"));
    }
    // Finds the cell of a card from its place in the list, at four cells a row: place 5 is cell 1
    // of row 1. An id that is not listed gives the place just after the last card, so the list
    // must be the one the open page shows.
    static std::string cell(const char* list, const char* kind, const std::vector<int>& listed, int id)
    {
        const auto place = static_cast<int>(std::ranges::find(listed, id) - listed.begin());
        return row(list, place / 4, formatted("%s_%d", kind, place % 4));
    }
    // Callers compute the list afresh for each tap, because an exchange can move a card to another
    // place.
    static std::string heroCell(const std::vector<int>& listed, int id)
    {
        return cell("list_heros", "hero", listed, id);
    }
    static std::string itemCell(const std::vector<int>& listed, int id)
    {
        return cell("list_heros", "item", listed, id);
    }

    /// Every tap on a type explains it too. Answers the tip of a refusal.
    std::string tick(const std::string& name)
    {
        tapText(name);
        std::string tip = lastTip();
        // A tap in the corner closes the explanation, so that the next name can be tapped.
        tap(engine::Vec2 { 20, 20 });
        return tip;
    }
    /// With the explanation still open, which goes with the tap.
    void tickAndConfirm(const std::string& name)
    {
        tapText(name);
        tap(middleOf("btn_ok"));
    }
    void closeAwards()
    {
        // A failed ASSERT leaves only this helper and the test runs on, so later failures may
        // merely follow from this one. The same holds for closeNewCard().
        ASSERT_TRUE(isShown("=Tap to go on"));
        tap(engine::Vec2 { 60, 60 });
    }
    void closeNewCard()
    {
        ASSERT_TRUE(isOpen(kUiChangeCardSingleResultPanel));
        wait(5);
        tap(engine::Vec2 { 60, 60 });
        ASSERT_FALSE(isOpen(kUiChangeCardSingleResultPanel));
    }
};

// Follows one hero from the refusal of a locked card to the finished change, with the target
// chosen, replaced, put aside and brought back on the way.
TEST_F(ExchangeJourney, AHeroIsChangedIntoTheOneThatWasTicked)
{
    tap(heroCell(listHeroesToChange(false), kLockedCoralie));
    EXPECT_EQ(lastTip(), "The hero is locked");
    EXPECT_TRUE(isGray("list_heros,=Coralie Tide,img_item"));
    EXPECT_FALSE(isGray("list_heros,=Vesna Kolt,img_item"));
    EXPECT_TRUE(isShown("node_blank_page"));

    tap(heroCell(listHeroesToChange(false), kAilis));
    // A source alone is not enough: the price is already shown, but the button waits for a target.
    EXPECT_FALSE(isEnabled("btn_ok"));
    EXPECT_EQ(text("txt_prop_cost"), "100");
    // The gold is earned while the page is open, so the total has to follow without the tab being
    // opened again.
    player().earn(kGold, 1); // he has been to the shop
    wait(0.1);
    EXPECT_EQ(number("txt_prop_total"), gold());
    tap("holder_0,touch");
    tapText("Sela Wynn");
    tap(middleOf("img_tips_bg"));
    EXPECT_FALSE(isOpen(kUiHeroTipsPanel));
    EXPECT_TRUE(isShown("=Sela Wynn,spr_selected")) << "the heroes behind the tips were not meant";
    EXPECT_EQ(text("txt_selected"), "1/1");
    // Only one target can be ticked, so Vesna Kolt takes the place of Sela Wynn.
    tickAndConfirm("Vesna Kolt");
    EXPECT_EQ(text("holder_0,hero_card,txt_name"), "Vesna Kolt");
    const int power = number("holder_0,hero_card,txt_fight");

    // A target belongs to the source it was chosen for. Harald has none yet, so the button is
    // disabled for him.
    tap(heroCell(listHeroesToChange(false), kHarald));
    EXPECT_FALSE(isEnabled("btn_ok"));
    tap(heroCell(listHeroesToChange(false), kAilis)); // his target comes back
    const int before = gold();
    tap("btn_ok");
    // The card keeps its id and only its type changes, which is why kAilis still finds it.
    EXPECT_EQ(heroes().find(kAilis)->heroType, 302);
    const int reached = heroBag().getHeroEntryById(kAilis)->totalFighting;
    EXPECT_NEAR(reached, power, 0.05 * reached) << "the card adds the college's bonus";
    EXPECT_EQ(gold(), before - 100);
    closeNewCard();
    EXPECT_TRUE(isShown("node_blank_page"));

    // Her remembered target is now her own type, so the page has to have dropped it.
    tap(heroCell(listHeroesToChange(false), kAilis));
    EXPECT_FALSE(isEnabled("btn_ok")) << "she is not offered to become herself";
}

TEST_F(ExchangeJourney, ARebirthKeepsGradeAndLevel)
{
    openTab(Tabs::kHeroRebirthTab);
    tap(heroCell(listHeroesToChange(true), kAnvil));
    tap("rebonItem,touch");
    tickAndConfirm("Lucan Grey");
    EXPECT_EQ(text("rebonItem,heroCard,txt_level"), "36");
    // Both numbers are read before the tap. A rebirth is paid in exchange tickets, and the
    // displayed price is what must be missing afterwards.
    const int tickets = props(kHeroExchangeTicket), price = number("txt_prop_cost");
    tap("btn_ok");
    const HeroEntry reborn = *heroes().find(kAnvil);
    EXPECT_EQ(std::tuple(reborn.heroType, reborn.grade, reborn.level), std::tuple(601, 6, 36));
    EXPECT_EQ(props(kHeroExchangeTicket), tickets - price);
    closeNewCard();
    EXPECT_TRUE(isShown("node_blank_page"));
}

// Runs the same steps on the three composite tabs, whose numbers follow one another. The refusals
// for too many and too few heroes are tried on the first one only.
TEST_F(ExchangeJourney, HeroesOfEachDegreeAreCombinedIntoOneOfTheNext)
{
    for (int type = 0; type < 3; ++type) {
        openTab(Tabs::kHeroCompositeTab + type);
        // The first cell is tapped five times: a chosen hero leaves the list and the next one
        // moves into his place.
        for (int slot = 0; slot < 5; ++slot)
            tap(row("list_heros", 0, "hero_0"));
        if (type == 0) {
            tap(row("list_heros", 0, "hero_0"));
            EXPECT_EQ(lastTip(), "You can choose 5 heroes");
            // Tapping a filled slot takes its hero out. The later ones move up, so it is the last
            // slot that becomes free, and with four heroes the button only explains itself.
            tap("hero_item_1,touch");
            EXPECT_TRUE(isShown("hero_item_4,img_add"));
            tap("btn_ok");
            EXPECT_EQ(lastTip(), "Choose 5 heroes of rarity A and gain one of A+");
            // Fills the free slot again, so that the common part below starts with five heroes on
            // each tab.
            tap(row("list_heros", 0, "hero_0"));
        }
        const size_t held = heroes().size();
        const int rest = gold() - number("txt_cost");
        tap("btn_ok");
        // Five heroes go and one comes, which makes four fewer.
        EXPECT_EQ(heroes().size(), held - 4);
        EXPECT_EQ(gold(), rest);
        // The new hero is taken to be the last one in the bag. The first tab yields degree 3 and
        // the third degree 5.
        const HeroConfig& made = *findConfig<HeroConfig>(std::prev(heroes().end())->heroType);
        EXPECT_EQ(made.degree, 3 + type);
        closeNewCard();
        EXPECT_EQ(countShown("img_del"), 0);
    }
}

TEST_F(ExchangeJourney, ADeLevelReturnsTheBooksThatThePageShowed)
{
    openTab(Tabs::kHeroDeLevelTab);
    tap(heroCell(listHeroesToDeLevel(), kAnvil));
    EXPECT_EQ(text("txt_delevel_desc"), "At grade Noble, the hero goes back to level 33");
    std::map<int, int> expected;
    for (int slot = 0; const CardStack& stack : refundOfHero(kAnvil).cards) {
        EXPECT_EQ(text(formatted("exp_item_%d,txt_recname", slot++)),
            formatted("%sX%d", nameOfHeroType(stack.type), stack.count));
        // Works out the final number of each card from what is held now plus the refund, so cards
        // already owned do not upset the check.
        expected[stack.type] = heroesOf(stack.type) + stack.count;
    }
    // With fewer than two kinds of card the loops would hardly test how the refund is split.
    ASSERT_GE(expected.size(), 2U);
    const int rest = gold() - number("txt_cost");
    // The hero and the player's reserve both start without soldiers, so any settling of soldiers
    // by the exchange would show as a number other than zero.
    heroes().find(kAnvil)->soldiers = player().attributes.soldiers = 0;
    tap("btn_ok");
    EXPECT_EQ(heroes().find(kAnvil)->soldiers, 0) << "he owed some";
    for (const auto& [type, count] : expected)
        EXPECT_EQ(heroesOf(type), count);
    EXPECT_EQ(gold(), rest);
    EXPECT_TRUE(isShown("node_blank_page"));
    closeAwards();
    // The hero now stands at the level the page announced, so choosing him again is refused.
    tap(heroCell(listHeroesToDeLevel(), kAnvil));
    EXPECT_EQ(lastTip(), "The hero has the lowest level");
    EXPECT_EQ(text(heroCell(listHeroesToDeLevel(), kAnvil) + ",txt_level"), "33");
}

// Takes one grade off a hero and checks both kinds of refund, the captains and a copy of himself,
// then the step the page offers next.
TEST_F(ExchangeJourney, ADegradeReturnsWhatTheAdvanceUsedUp)
{
    // A hero type, to be counted with heroesOf(), unlike the card ids at the top.
    static constexpr int kCaptain = 924;
    openTab(Tabs::kHeroDegradeTab);
    tap(heroCell(listHeroesToDegrade(), kAnvil));
    EXPECT_EQ(text("holder_0,txt_recname"), "Captain X2");
    EXPECT_EQ(text("holder_1,txt_recname"), "Anvil Jorn X1");
    const int captains = heroesOf(kCaptain), before = gold();
    // The frame is remembered before the exchange, because its picture has to change with the
    // grade.
    const std::string frame = picture(heroCell(listHeroesToDegrade(), kAnvil) + ",img_frame");
    tap("btn_ok");
    EXPECT_EQ(heroes().find(kAnvil)->grade, 5);
    EXPECT_EQ(heroesOf(kCaptain), captains + 2);
    // Two of his type are held afterwards: the hero himself and the copy that came back.
    EXPECT_EQ(heroesOf(701), 2);
    EXPECT_EQ(gold(), before - 250);

    closeAwards();
    EXPECT_NE(picture(heroCell(listHeroesToDegrade(), kAnvil) + ",img_frame"), frame);
    EXPECT_EQ(text("txt_cost"), "200") << "the page has gone on to his next step";
    EXPECT_FALSE(isShown("holder_1"));
}

// Covers the low page, which is paid in gold, and the high page, which takes tickets and for some
// targets a seal as well.
TEST_F(ExchangeJourney, ItemsAreChangedOnTheLowAndOnTheHighPage)
{
    openTab(Tabs::kItemLowChangeTab);
    tap(itemCell(listItemsToChange(kLowChange), kLockedPlate));
    EXPECT_EQ(lastTip(), "The item is locked");
    tap(itemCell(listItemsToChange(kLowChange), kNorthSword));
    tap("equip_target,touch");
    tickAndConfirm("Rose plate");
    const int before = gold();
    tap("btn_ok");
    EXPECT_EQ(items().find(kNorthSword)->itemType, 207);
    EXPECT_EQ(gold(), before - 100);
    EXPECT_TRUE(isShown("node_blank_page"));

    closeAwards();
    openTab(Tabs::kItemHighChangeTab);
    tap(itemCell(listItemsToChange(kHighChange), kKingmaker));
    // Whether a seal is needed depends on the target, so the line stays hidden until one is
    // chosen.
    EXPECT_FALSE(isShown("img_change_vip_prop"));
    tap("equip_target,touch");
    tick("Crown stallion");
    // This first tap confirms the choice of target, and the second one below carries out the
    // change.
    tap("btn_ok");
    EXPECT_EQ(text("txt_vip_prop"), "1/10");
    EXPECT_TRUE(isShown("img_change_vip_prop"));
    tap("btn_ok");
    const ItemEntry changed = *items().find(kKingmaker);
    EXPECT_EQ(std::tuple(changed.itemType, changed.grade, changed.level), std::tuple(309, 6, 41));
    // The page showed 1/10, one seal needed and ten held, so nine are left.
    EXPECT_EQ(std::pair(props(kItemExchangeTicket), props(kSealOfArms)), std::pair(8, 9));
}

TEST_F(ExchangeJourney, ItemsOfEachDegreeAreCombinedIntoOneOfTheNext)
{
    for (int type = 0; type < 3; ++type) {
        openTab(Tabs::kItemCompositeTab + type);
        for (int slot = 0; slot < 5; ++slot)
            tap(row("list_equips", 0, "item_0"));
        const size_t held = items().size();
        const int rest = gold() - number("txt_cost");
        tap("btn_ok");
        EXPECT_EQ(items().size(), held - 4);
        EXPECT_EQ(gold(), rest);
        EXPECT_EQ(findConfig<ItemConfig>(std::prev(items().end())->itemType)->degree, 4 + type);
        // The slots must be empty while the awards are still on show, not only once they are
        // closed.
        EXPECT_EQ(countShown("img_del"), 0);
        closeAwards();
    }
}

TEST_F(ExchangeJourney, AnItemGivesBackItsLevelsAndThenGradeAfterGrade)
{
    openTab(Tabs::kItemDeLevelTab);
    tap(itemCell(listItemsToDeLevel(), kNorthSword));
    // The test relies on the first stack being the one in the first cell. at() throws on an empty
    // refund, where an index would read past the end.
    const CardStack largest = refundOfItem(kNorthSword).cards.at(0);
    EXPECT_EQ(text("exp_item_0,txt_name"), formatted("Fine whetstoneX%d", largest.count));
    const int whetstones = itemsOf(largest.type), copies = itemsOf(106);
    const engine::Color affordable = find<engine::Text>("txt_cost")->getTextColor();
    // Leaves exactly one gold whatever was held: with 500 it earns -499. The price must then
    // change colour, and change back once there is enough.
    player().earn(kGold, 1 - gold());
    look();
    EXPECT_NE(find<engine::Text>("txt_cost")->getTextColor(), affordable);
    player().earn(kGold, 5000);
    look();
    EXPECT_EQ(find<engine::Text>("txt_cost")->getTextColor(), affordable);
    tap("btn_ok");
    EXPECT_EQ(items().find(kNorthSword)->level, 19);
    EXPECT_EQ(itemsOf(largest.type), whetstones + largest.count);

    closeAwards();
    openTab(Tabs::kItemDegradeTab);
    tap(itemCell(listItemsToDegrade(), kNorthSword));
    // The item stays chosen between the two steps. The first costs 150 and the second 100, each
    // returns one copy, and at grade 1 nothing is left to give back, so the page empties.
    for (const char* price : { "150", "100" }) {
        EXPECT_EQ(text("txt_cost"), price);
        EXPECT_EQ(text("equip_material,txt_name"), "Sword of the north X1");
        tap("btn_ok");
        closeAwards();
    }
    EXPECT_EQ(items().find(kNorthSword)->grade, 1);
    EXPECT_EQ(itemsOf(106), copies + 2);
    EXPECT_TRUE(isShown("node_blank_page"));
}

TEST_F(ExchangeJourney, AnItemThatGaveBackAGradeIsOfferedOnTheOtherPage)
{
    const auto choose = [this](const std::vector<int>& listed) { tap(itemCell(listed, kKingmaker)); };
    openTab(Tabs::kItemLowChangeTab);
    openTab(Tabs::kItemHighChangeTab);
    choose(listItemsToChange(kHighChange));
    openTab(Tabs::kItemDeLevelTab);
    openTab(Tabs::kItemHighChangeTab);
    EXPECT_EQ(text("equip_origin,txt_name"), "Kingmaker") << "a page keeps its choice";
    openTab(Tabs::kItemDegradeTab);
    // Giving back a grade moves the item from the high list to the low one, so the choice that the
    // high page kept is no longer valid.
    choose(listItemsToDegrade());
    tap("btn_ok");
    closeAwards();
    openTab(Tabs::kItemHighChangeTab);
    EXPECT_TRUE(isShown("node_blank_page"));
    // openTab() does not tap the first tab of a group, so the way back to it is a tap on row 0.
    tap(row("listview", 0, "btn_tab"));
    choose(listItemsToChange(kLowChange));
    EXPECT_EQ(text("equip_origin,txt_level"), std::to_string(items().find(kKingmaker)->level));
}

TEST_F(ExchangeJourney, AfterALostLineAGradeThatIsGivenBackIsNotOfferedAgain)
{
    openTab(Tabs::kItemDegradeTab);
    tap(itemCell(listItemsToDegrade(), kNorthSword));
    server->cutAll();
    waitForPanel(kUiLoseConnectPanel);
    // Written only once the lost connection is on screen, so the page can learn of the new grade
    // only by connecting again.
    items().find(kNorthSword)->grade = 2; // the answer went with the line
    tap("btn_sure");
    EXPECT_TRUE(isShown("node_blank_page"));
    tap(itemCell(listItemsToDegrade(), kNorthSword));
    // 100 is the price of the step from grade 2, so the page reads the new grade and not the one
    // it showed before.
    EXPECT_EQ(text("txt_cost"), "100");
}

TEST_F(ExchangeJourney, AfterALostLineAnItemIsNotOfferedToBecomeWhatItIs)
{
    openTab(Tabs::kItemLowChangeTab);
    tap(itemCell(listItemsToChange(kLowChange), kNorthSword));
    tap("equip_target,touch");
    tickAndConfirm("Rose plate");
    server->cutAll();
    waitForPanel(kUiLoseConnectPanel);
    // 207 is the target that was ticked, so source and target are now the same type and the page
    // must let go of both.
    items().find(kNorthSword)->itemType = 207; // the answer went with the line
    tap("btn_sure");
    EXPECT_TRUE(isShown("node_blank_page"));
}

TEST_F(ExchangeJourney, TheCaptainsOfADegradeWaitInALetterWhenThereIsNoRoom)
{
    // The loop has no body: add() itself fills the bag until it reports that there is no more
    // room.
    while (player().find<sample::Heroes>()->add(101, 1, 1)) { }
    heroBag().requestDegradeHero(kAnvil); // the page would ask for room first
    look();
    closeAwards();
    tap("btn_close");
    tap("btn_mail");
    EXPECT_EQ(text(row("listview_title", 0, "txt_title")), "No room left");
    EXPECT_EQ(text(row("listview_title", 1, "txt_title")), "No room left") << "his copy and the captains";
}

TEST_F(ExchangeJourney, DreamHeroesAreTickedAgainAtTheNextOpening)
{
    tap("btn_close");
    tap("btn_deploy");
    tap("btn_dream_hero");
    EXPECT_EQ(text("txt_selected"), "3/5");
    // The count runs from three to two with this tap, the unknown hero adds nothing, and three
    // more make five, so the last tap on Sela Wynn is one too many.
    tick("Sela Wynn"); // was ticked
    EXPECT_EQ(tick("Hesta Bow"), "You don't know Hesta Bow yet");
    for (const char* name : { "Sunna Vale", "Ailis Flint", "Coralie Tide" })
        tick(name);
    EXPECT_EQ(tick("Sela Wynn"), "You have chosen enough heroes");
    tap("btn_ok");
    // The hero ticked last stands in the last of the five places, which shows that the confirmed
    // choice reached the other panel.
    EXPECT_EQ(text("dream_item_4,txt_recname"), "Coralie Tide");

    tap("btn_dream_hero");
    EXPECT_EQ(text("txt_selected"), "5/5");
    EXPECT_EQ(countShown("spr_selected"), 5);
    EXPECT_TRUE(isShown("=Ailis Flint,spr_selected"));
}

} // namespace
