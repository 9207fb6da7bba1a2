/*
 * Lets the player tick heroes in a grid and hands the ticked ids to the opener, who does the
 * selling or locking. The opener's order and filter decide heroIds, and the grid's cells are
 * filled from that list by index. Taps, the quick-sale box and outside calls all go through
 * changeSelection, which checks the limit and the opener's veto; showTotals then has to be run to
 * bring the prices up to date. The panel listens for the answers to a sale or a lock, and clears
 * itself after a successful sale.
 */
#include "Game/Ui/HeroSelectPanel/UiHeroSelectPanel.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroSelectPanel/Kinds.h"
#include "Game/Ui/HeroSelectPanel/UiHeroSelectListItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiHeroSelectPanel> kRegistration(kUiHeroSelectPanel);

static constexpr int kSaleFailedText = 480;
static constexpr int kNothingCheapText = 485;
static constexpr int kHelpText = 492;
static constexpr int kBronzeStar = 1;

void UiHeroSelectPanel::bindMembers()
{
    setup = {}; // what the opener asks for lasts until the panel closes: a lost line may show it again
    bindClicks(
        buttons, { "btn_ok", "btn_close", "btn_clear", "btn_sell_help" }, [this](int button) { onClickedBtn(button); });
    bindGrid(rows, "list_heros", [this](UiHeroSelectSingleItem* card, int index) { fillCard(card, heroIds[index]); },
        { .gradual = true, .emptyNote = "txt_empty" });
    bind(txtSelected, "txt_selected");
    bind(txtCoins, "txt_coin");
    bind(txtMerit, "txt_jungong");
    getWidget("node_sell_price")->setVisible(true);

    bind(helpBox, "introducePanel");
    helpBox->setVisible(false);
    setText(getWidget<engine::Text>("txt_introduce"), gameText(kHelpText));
    bindClick("bg2", [this] { helpBox->setVisible(false); }, kNoSound);

    bindCheckBox(checkQuick, "checkBoxQuickSell", [this](bool isTicked) { quickSellSelect(isTicked); });
    checkQuick->setSelected(false);
    // The label stands in for the box: it flips the tick, then runs the same step as the box.
    bindClick("txt_quick_sell", [this] {
        checkQuick->setSelected(!checkQuick->isSelected());
        quickSellSelect(checkQuick->isSelected());
    });
}

void UiHeroSelectPanel::onShow()
{
    // Heroes who left the bag while the panel was hidden go before the totals are counted.
    std::erase_if(selection, [](int id) { return !heroBag().getHeroEntryById(id); });
    showTotals();
    observeAnswer(kHeroesSold, &UiHeroSelectPanel::onSellHerosResult);
    observe(kHeroesLocked, &UiHeroSelectPanel::onLockResult);
}

void UiHeroSelectPanel::onHide()
{
    if (getRootNode())
        rows->getListView()->stopAutoScroll();
}

void UiHeroSelectPanel::onClose()
{
    // The rows go before the ids, because fillCard reads heroIds by a row's index.
    rows->setCount(0);
    heroIds.clear();
    selection.clear();
}

void UiHeroSelectPanel::onClickedBtn(int button)
{
    if (!getRootNode())
        return;
    if (button == kConfirm)
        callCopy(setup.onConfirmed, selection);
    else if (button == kClose)
        closeWithAniamtionIfPosssible();
    else if (button == kClear)
        clearSelection();
    else if (button == kHelp)
        helpBox->setVisible(!helpBox->isVisible());
}

// --- The opener's side

void UiHeroSelectPanel::showStyle(Style newStyle)
{
    // Kept even without a layout. The rows are drawn again because greying depends on the style.
    style = newStyle;
    if (!getRootNode())
        return;
    playUiAnimation(style == kSaleStyle ? "animation0" : "animation1", false);
    rows->refreshRows();
}

void UiHeroSelectPanel::setSortType(int order)
{
    // Asking for the order in force does nothing. Setup starts at 0, so a first call with 0 does
    // not refill the list.
    if (std::exchange(setup.order, order) != order)
        refresh();
}

void UiHeroSelectPanel::setHeroFilterFunction(Filter filter)
{
    setup.admits = std::move(filter);
    refresh();
}

// --- The grid

void UiHeroSelectPanel::refresh()
{
    if (!getRootNode())
        return;
    heroIds = listHeroes(setup.order, [this](const HeroEntry& hero) {
        // Heroes with a supportId above 0 or an unknown type are left out. The opener's filter is
        // given the index in the bag, not the hero's id.
        return hero.supportId <= 0 && findConfig<HeroConfig>(hero.heroType)
            && (!setup.admits || setup.admits(heroBag().getHeroIndexById(hero.heroId)));
    });
    // The ids are replaced first, since filling the rows reads them.
    rows->setCount(static_cast<int>(heroIds.size()));
}

void UiHeroSelectPanel::fillCard(UiHeroSelectSingleItem* card, int heroId) const
{
    card->setHeroID(heroId);
    // Cells are reused while scrolling, so the tick is taken from the selection at each filling.
    card->setSelected(isHeroSelected(heroId));
    HelperUtils::setSpriteGray(
        card->getBoundNode(), style == kSaleStyle && heroBag().checkInvalidType(heroId, false) > 0);
}

UiHeroSelectSingleItem* UiHeroSelectPanel::getHeroItemById(int heroId) const
{
    if (!getRootNode())
        return nullptr;
    for (const UiHeroSelectListItem* row : rows->getVisibleRows())
        for (UiHeroSelectSingleItem* card : row->cells)
            if (card->getHeroID() == heroId)
                return card;
    return nullptr;
}

// --- The selection

bool UiHeroSelectPanel::isHeroSelected(int heroId) const { return std::ranges::count(selection, heroId) > 0; }

void UiHeroSelectPanel::onItemSelectedStageChange(const UiHeroSelectSingleItem* card)
{
    // In the sale style a hero with a non-zero check cannot be ticked or unticked by a tap; the
    // lock style lets every tap through. The wanted state is the opposite of the card's present
    // tick.
    if (style != kSaleStyle || heroBag().checkInvalidType(card->getHeroID(), true) == 0)
        setHeroSelected(card->getHeroID(), !card->getSelected());
}

void UiHeroSelectPanel::setHeroSelected(int heroId, bool select)
{
    if (!getRootNode())
        return;
    changeSelection(heroId, select);
    showTotals();
}

// Leaves the totals alone, so that a bulk change counts them once; the caller runs showTotals.
void UiHeroSelectPanel::changeSelection(int heroId, bool select)
{
    // With a limit of 3 and three heroes ticked, a fourth is refused, but unticking still works.
    const bool isFull = setup.limit > 0 && std::ssize(selection) >= setup.limit;
    if (!heroBag().getHeroEntryById(heroId) || (select && isFull)
        || (setup.mayChange && !setup.mayChange(heroId, selection, select)))
        return;
    // A hero out of view has no card; fillCard gives him the right tick when he scrolls in.
    if (UiHeroSelectSingleItem* card = getHeroItemById(heroId))
        card->setSelected(select);
    if (!select)
        std::erase(selection, heroId);
    else if (!isHeroSelected(heroId))
        selection.push_back(heroId);
}

void UiHeroSelectPanel::clearSelection()
{
    selection.clear();
    checkQuick->setSelected(false);
    // The selection is already empty, so refilling the visible cells removes their ticks.
    rows->refreshRows();
    showTotals();
}

void UiHeroSelectPanel::showTotals()
{
    coins = merit = 0;
    for (const int heroId : selection) {
        const auto [hero, config] = findHeldHero(heroId);
        // The price row is keyed by degree + 1, and its arrays start at grade 1: a hero of grade 3
        // adds coin[2] and merit[2]. Without a row or a fitting grade he adds nothing, yet still
        // counts as selected.
        const auto* prices = config ? findConfig<HeroSellConfig>(config->degree + 1) : nullptr;
        if (prices && hero->grade >= 1 && hero->grade <= std::ssize(prices->coin)) {
            coins += prices->coin[hero->grade - 1];
            merit += prices->merit[hero->grade - 1];
        }
    }
    setText(txtSelected, static_cast<int>(selection.size()));
    setText(txtCoins, coins);
    setText(txtMerit, merit);
    buttons[kClear]->setEnabled(!selection.empty());
}

/// Of few stars, and nothing has been spent on him.
static bool isCheap(int heroId)
{
    const auto [hero, config] = findHeldHero(heroId);
    return config && config->star <= kBronzeStar && hero->level <= 1 && hero->grade <= 1
        && config->breed != kExperienceBreed && heroBag().checkInvalidType(heroId, false) == 0;
}

// Works on the filtered list, in view or not. Unticking also drops cheap heroes who were ticked by
// hand, while dearer ones stay.
void UiHeroSelectPanel::quickSellSelect(bool select)
{
    bool hasFound = false;
    for (const int heroId : heroIds)
        if (isCheap(heroId)) {
            changeSelection(heroId, select);
            // Records that a cheap hero exists, even if changeSelection refused him, so a full
            // selection does not bring the warning that there are none.
            hasFound = true;
        }
    showTotals();
    if (select && !hasFound) {
        showMessageWarn(kNothingCheapText);
        checkQuick->setSelected(false);
    }
}

// --- Answers

void UiHeroSelectPanel::onSellHerosResult(const S2CCommonResult& answer)
{
    // A failed sale keeps the selection, so the player can try again.
    if (answer.result != 0)
        return showMessageWarn(kSaleFailedText);
    // The awards are announced before clearSelection, whose showTotals sets both sums back to 0.
    if (coins > 0)
        showMessageAward(kAwardMoney, kCoins, coins);
    if (merit > 0)
        showMessageAward(kAwardMoney, kMerit, merit);
    refresh();
    clearSelection();
}

// A lock is merely confirmed by a message; the selection and the list stay as they are.
void UiHeroSelectPanel::onLockResult(const S2CCommonResult& answer)
{
    if (answer.result == 0)
        showMessageWarn(kItemLockedText);
}
