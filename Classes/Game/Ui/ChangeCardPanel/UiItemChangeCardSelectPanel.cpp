/*
 * Shows the types an item can become and returns the chosen one to the change page that matches
 * the page type. The opener sets the page type, then the source item, which builds the sorted
 * candidates, and last the current target, which ticks its cell. A tap moves the tick and stores
 * the target, and OK passes it on and closes the panel.
 */
#include "Game/Ui/ChangeCardPanel/UiItemChangeCardSelectPanel.h"

#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/UiItemChangeCardPage.h"
#include "Game/Ui/ChangeCardPanel/UiMilitaryPanel.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiItemChangeCardSelectPanel> kRegistration(kUiItemChangeCardSelectPanel);

static constexpr int kHighChangeFrame = 5;

void UiItemChangeCardSelectPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .stack = false });
}

void UiItemChangeCardSelectPanel::bindMembers()
{
    // Binding puts the choice back to its starting state, so the opener's setters have to run
    // after it.
    pageType = kLowChange;
    sourceItemId = targetType = -1;
    candidates.clear();

    bindClose();
    bindClick(btnOk, "btn_ok", [this] { handOver(); });
    btnOk->setEnabled(false);
    const auto fill = [this](UiItemSelectSingleItem* cell, int index) { fillCell(cell, index); };
    bindGrid(grid, "list_heros", fill, { .emptyNote = "node_blanck_page" });
}

void UiItemChangeCardSelectPanel::setPageType(int type)
{
    pageType = type;
    gotoFrameAndPause(type == kHighChange ? kHighChangeFrame : 0);
}

void UiItemChangeCardSelectPanel::setSrcItemID(int itemId)
{
    sourceItemId = itemId;
    refreshUi();
}

void UiItemChangeCardSelectPanel::refreshUi()
{
    // The grid is bound together with the layout, so there is nothing to fill before the root node
    // exists.
    if (!getRootNode())
        return;
    const HeldItem source = findHeldItem(sourceItemId);
    candidates.clear();
    if (source) {
        candidates = listItemTargets(*source.config);
        sortByChangeWeight(kAwardItem, source.config->vip, candidates);
    }
    // The count is set last because fillCell indexes the candidates without a range check; with no
    // source it is 0 and the list is empty.
    grid->setCountFromTop(static_cast<int>(candidates.size()));
}

void UiItemChangeCardSelectPanel::fillCell(UiItemSelectSingleItem* cell, int index)
{
    const ItemEntry* source = itemBag().getItemEntryById(sourceItemId);
    // Each candidate is drawn with the source's level and grade, so the player sees the item as it
    // would look after the change.
    cell->setItemType(candidates[index], source ? source->level : 1, source ? source->grade : 1, true);
    cell->setClickEvent([this](UiItemSelectSingleItem* tapped) { onItemSelectedStateChange(tapped); });
}

void UiItemChangeCardSelectPanel::setTargetItemType(int itemType)
{
    if (!getRootNode())
        return;
    targetType = itemType;
    for (UiItemSelectSingleItem* cell : visibleCells(grid)) {
        cell->setSelected(cell->getItemType() == itemType);
        btnOk->setEnabled(true);
    }
}

void UiItemChangeCardSelectPanel::onItemSelectedStateChange(UiItemSelectSingleItem* cell)
{
    if (!cell)
        return;
    const int type = cell->getItemType();
    // The new tick is the opposite of the cell's present one and is read before setItemSelected
    // clears the cells. A refused type changes nothing but is still explained below.
    if (checkInvalidType(type, true) == kTargetUsable)
        setItemSelected(type, !cell->getSelected());
    explainChoice({ kAwardItem, type, 0 }, cell->getBoundNode()->findByName("layout_touch"));
}

void UiItemChangeCardSelectPanel::setItemSelected(int itemType, bool on)
{
    targetType = itemType;
    // Clearing the visible cells first leaves at most one tick among them. For a tap on the ticked
    // cell `on` is false, so none remains.
    for (UiItemSelectSingleItem* cell : visibleCells(grid))
        cell->setSelected(false);
    if (UiItemSelectSingleItem* cell = getEquipItemByType(itemType)) {
        cell->setSelected(on);
        btnOk->setEnabled(true);
    }
}

int UiItemChangeCardSelectPanel::checkInvalidType(int itemType, bool warn) const
{
    // Only the high change judges a target; on the low change any listed type will do.
    return pageType == kHighChange ? judgeItemTarget(sourceItemId, itemType, warn) : kTargetUsable;
}

UiItemSelectSingleItem* UiItemChangeCardSelectPanel::getEquipItemByType(int itemType) const
{
    return findCell(grid, &UiItemSelectSingleItem::getItemType, itemType);
}

void UiItemChangeCardSelectPanel::handOver()
{
    // Without the military panel or its page the choice goes nowhere, and the panel just closes.
    if (const UiMilitaryPanel* panel = findMilitaryPanel())
        if (auto* page = pageType == kHighChange ? panel->m_pItemHighChangePage : panel->m_pItemLowChangePage)
            page->setTargetItemType(targetType);
    closeWithAniamtionIfPosssible();
}
