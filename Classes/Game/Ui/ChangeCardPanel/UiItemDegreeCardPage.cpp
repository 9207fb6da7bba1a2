/*
 * Takes an item back by one grade in return for gold and gives back the copies that the grade had
 * used up. Selecting an item sets the source, then fills the holders for the item now, the item
 * afterwards and the returned copies, and notes how much room the return needs. OK checks that
 * room and the gold before it sends the request.
 */
#include "Game/Ui/ChangeCardPanel/UiItemDegreeCardPage.h"

#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Ui/ChangeCardPanel/CardHolders.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/Screen.h"

void UiItemDegreeCardPage::onInit()
{
    bindItemGrid("list_heros", [this](int itemId) { onSelectItem(itemId); });
    bindSourceArea();
    bindPart(before, "equip_origin");
    bindPart(after, "equip_target");
    bindPart(copies, "equip_material");
    for (UiItemChangeCardHolder* holder : { before, after, copies })
        holder->disableAdd();
    bindClick("layout", [] { }, kNoSound);
    btnOk->setEnabled(false);
    observeAnswer(kItemDegradeAnswered, &UiItemDegreeCardPage::onDegradeItemResult);
}

int UiItemDegreeCardPage::checkInvalidType(int itemId, bool showTip) const
{
    return checkItemToDegrade(itemId, showTip);
}

void UiItemDegreeCardPage::clearPage()
{
    setSource(-1);
    refreshUi();
}

void UiItemDegreeCardPage::refreshUi()
{
    // An item that has reached grade 1 cannot go lower, so it is dropped before the list is drawn.
    if (const ItemEntry* item = itemBag().getItemEntryById(getSource()); item && item->grade == 1)
        setSource(-1);
    showCards(listItemsToDegrade());
}

void UiItemDegreeCardPage::onSelectItem(int itemId)
{
    if (checkInvalidType(itemId, true) > 0)
        return;
    // setItemSelectedById reads the item from getSource(), so the source has to be set before it
    // is called.
    setSource(itemId);
    if (itemId > 0)
        btnOk->setEnabled(true);
    setItemSelectedById(itemId);
}

void UiItemDegreeCardPage::setItemSelectedById(int itemId)
{
    if (itemId < 1)
        return;
    markCell(itemId);
    const auto [item, config] = findHeldItem(getSource());
    if (!item)
        return;
    before->setItemId(item->itemId);
    after->setItemType(item->itemType, item->level, item->grade - 1);

    const auto* grade = findConfig<ItemGradeConfig>(item->grade);
    const auto* lower = findConfig<ItemGradeConfig>(item->grade - 1);
    if (!grade || !lower)
        return;
    // consumeTotal is a running total, so the difference is what this one grade took. With totals
    // of 6 here and 3 below, 3 copies come back and returnCount becomes 4.
    const int count = grade->consumeTotal - lower->consumeTotal;
    copies->setItemType(item->itemType, 1, 1);
    if (config)
        copies->setShowName(formatted("%s X%d", config->name, count));
    returnCount = count + 1;
    setText(getCost(), grade->degrade);
}

void UiItemDegreeCardPage::onOk()
{
    const ItemEntry* item = itemBag().getItemEntryById(getSource());
    if (!item)
        return;
    if (returnCount < 1)
        return showMessageWarn(kItemLowestLevelText);
    const auto* grade = findConfig<ItemGradeConfig>(item->grade);
    // Room is checked before gold, and a shortage of either ends the attempt before anything is
    // sent.
    if (!requireItemRoom(returnCount) || (grade && !requireGold(grade->degrade)))
        return;
    itemBag().requestDegradeItem(item->itemId);
    beginWait();
}

void UiItemDegreeCardPage::onDegradeItemResult(const S2CCommonAwardExtAllList& answer)
{
    if (answer.result != 0)
        return;
    // The holders are redrawn while the source is still set, because refreshUi drops it once the
    // item is at grade 1. An item above that stays selected and shows its next step down.
    setItemSelectedById(getSource());
    refreshUi();
}
