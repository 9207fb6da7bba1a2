/*
 * Fills a grid from listedIds, greys the cards that checkInvalidType() refuses and keeps the id of
 * the source card. A page first binds one of the three grids, which also binds the OK button, and
 * then hands its ids to showCards(). When the choice moves, setSource() and markCell() belong
 * together: cells filled later take their mark from sourceId, those on screen are put right by
 * markCell().
 */
#include "Game/Ui/ChangeCardPanel/UiExchangePage.h"

#include "Game/Ui/ChangeCardPanel/ExchangeRows.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/Screen.h"

void UiExchangePage::onClickedBtn(int button)
{
    if (button == 0)
        onOk();
}

void UiExchangePage::bindControls()
{
    bindClick(btnOk, "btn_ok", [this] { onOk(); });
}

// --- The grid ---

void UiExchangePage::bindHeroGrid(Message<int> tapMessage, const std::function<void(int)>& onTap, bool isGradual)
{
    const auto fill = [this](UiHeroSelectItem* cell, int index) { fillHeroCell(cell, listedIds[index]); };
    bindGrid(heroGrid, "list_heros", fill, { .gradual = isGradual, .emptyNote = "txt_empty" });
    grid = heroGrid;
    hearHeroTaps(tapMessage, onTap);
    bindControls();
}

// Leaves heroGrid null, so for such a page getHeroItemById() finds nothing and markCell() changes
// nothing.
void UiExchangePage::bindUnmarkedHeroGrid(Message<int> tapMessage, const std::function<void(int)>& onTap)
{
    const auto fill = [this](UiHeroSelectItem* cell, int index) { fillHeroCell(cell, listedIds[index]); };
    UiList<UiHeroCompositeListItem>* rows = nullptr;
    bindGrid(rows, "list_heros", fill, { .gradual = true, .emptyNote = "txt_empty" });
    grid = rows;
    hearHeroTaps(tapMessage, onTap);
    bindControls();
}

void UiExchangePage::hearHeroTaps(Message<int> tapMessage, const std::function<void(int)>& onTap)
{
    observe(tapMessage, [this, onTap](const int& heroId) {
        // Asked at each tap, since the subscription outlives hiding; without it a hidden page
        // would act on a tap meant for the one on show.
        if (isVisible())
            onTap(heroId);
    });
}

void UiExchangePage::fillHeroCell(UiHeroSelectItem* cell, int heroId) const
{
    cell->setHeroID(heroId);
    cell->setVipLevelVisible(true);
    cell->setSelected(heroId == sourceId);
    HelperUtils::setSpriteGray(cell->getBoundNode(), checkInvalidType(heroId, false) > 0);
}

void UiExchangePage::bindItemGrid(std::string_view name, const std::function<void(int)>& onTap)
{
    const auto fill = [this, onTap](UiGoodsItem* cell, int index) {
        const int itemId = listedIds[index];
        // An id stays listed until the next showCards(), so an item that has gone since then
        // leaves an empty place.
        cell->setVisible(static_cast<bool>(findHeldItem(itemId)));
        cell->setItemID(itemId);
        cell->showItemName(true, "");
        cell->showVip(true);
        cell->setSelected(itemId == sourceId);
        cell->setGray(checkInvalidType(itemId, false) > 0);
        // The id is captured by value, so that a cell filled again for another row answers for its
        // new item.
        cell->setClickedEvent([onTap, itemId](UiGoodsItem*) { onTap(itemId); });
    };
    bindGrid(itemGrid, name, fill, { .emptyNote = "txt_empty" });
    grid = itemGrid;
    bindControls();
}

void UiExchangePage::showCards(std::vector<int> cardIds)
{
    // The ids must be in place before the count changes, because cells are filled from listedIds
    // by index.
    listedIds = std::move(cardIds);
    grid->setCount(static_cast<int>(listedIds.size()));
}

UiHeroSelectItem* UiExchangePage::getHeroItemById(int heroId) const
{
    return heroGrid ? findCell(heroGrid, &UiHeroSelectItem::getHeroID, heroId) : nullptr;
}

UiGoodsItem* UiExchangePage::getSelectItemById(int itemId) const
{
    return itemGrid ? findCell(itemGrid, &UiGoodsItem::getItemID, itemId) : nullptr;
}

// --- The source ---

void UiExchangePage::bindSourceArea()
{
    bind(nodeSource, "node_right");
    bind(nodeBlank, "node_blank_page");
    setSource(-1);
}

void UiExchangePage::setSource(int cardId)
{
    sourceId = cardId;
    nodeSource->setVisible(cardId > 0);
    nodeBlank->setVisible(cardId <= 0);
}

// Touches just the cells on screen. After a refused tap the change page calls it with its old
// source, which takes the mark off the refused hero.
void UiExchangePage::markCell(int cardId)
{
    if (itemGrid) {
        for (UiGoodsItem* cell : visibleCells(itemGrid))
            cell->setSelected(cell->getItemID() == cardId);
    } else if (heroGrid) {
        for (UiHeroSelectItem* cell : visibleCells(heroGrid))
            if (cell->getHeroID() != cardId) // a hero's cell has marked itself at the tap
                cell->setSelected(false);
    }
}

void UiExchangePage::showGoldPrice(int price)
{
    setText(getCost(), price);
    markShortage(getCost(), ownGold() < price);
}
