/*
 * Exchanges a held item for another type, with the page type deciding between the low and the high
 * change. Choosing an item in the list sets the source and empties the target; a tap on the target
 * opens the selection panel, which hands its choice back through setTargetItemType. That call
 * enables OK, and OK sends the request for the page type. The answers end in finish, which clears
 * the page on success and leaves the choice in place on failure.
 */
#include "Game/Ui/ChangeCardPanel/UiItemChangeCardPage.h"

#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Ui/ChangeCardPanel/CardHolders.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/ChangeCardPanel/UiChangeVipPropComponent.h"
#include "Game/Ui/ChangeCardPanel/UiItemChangeCardSelectPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kLowerVipText = 1312;

void UiItemChangeCardPage::onInit()
{
    bindItemGrid("list_heros", [this](int itemId) { onSelectItem(itemId); });
    bindSourceArea();
    bindPart(source, "equip_origin");
    source->disableAdd();
    bindPart(target, "equip_target");
    target->setClickEvent([this](UiItemChangeCardHolder*) { chooseTarget(); });
    bindPart(cost, "node_prop_change");
    btnOk->setEnabled(false);
    observeAnswer(kItemLowChangeAnswered, &UiItemChangeCardPage::onChangeItemResult);
    observeAnswer(kItemHighChangeAnswered, [this](const S2CCommonAwardExtAllList& answer) { finish(answer.result); });
    observeAnswer(kItemCompositeDone, &UiItemChangeCardPage::onRebornItemResult);
}

int UiItemChangeCardPage::checkInvalidType(int itemId, bool showTip) const
{
    return itemBag().checkInvalidType(itemId, showTip);
}

void UiItemChangeCardPage::setPageType(int type)
{
    pageType = type;
    gotoFrameAndPause(0);
    refreshUi();
}

void UiItemChangeCardPage::refreshUi()
{
    std::vector<int> items = listItemsToChange(pageType);
    const HeldItem held = findHeldItem(getSource());
    // A source that already has the target's type has been changed, so it is dropped instead of
    // being offered again.
    const bool isChanged = held && held.config->id == target->getItemType(); // the answer went with the line
    if (!isChanged && std::ranges::count(items, getSource()) > 0) { // another page may have stepped it back
        source->setItemId(getSource());
        // Passing the target its own type again redraws it with the source's present level and
        // grade.
        setTargetItemType(target->getItemType());
    } else {
        setSource(-1);
        source->clear();
        target->clear();
    }
    showCards(std::move(items));
}

void UiItemChangeCardPage::onSelectItem(int itemId)
{
    if (checkInvalidType(itemId, true) > 0)
        return;
    // The source must be set before the call below, which draws the holders from getSource() and
    // uses its argument only for the mark.
    setSource(itemId);
    setItemSelectedById(itemId);
}

void UiItemChangeCardPage::setItemSelectedById(int itemId)
{
    markCell(itemId);
    source->setItemId(getSource());
    target->clear();
    // With no type chosen yet, the emptied target still takes the genre of the source.
    if (const HeldItem item = findHeldItem(getSource()))
        target->setItemGenre(item.config->genre);
    refreshChangeProp();
}

void UiItemChangeCardPage::refreshChangeProp()
{
    if (const HeldItem item = findHeldItem(getSource()))
        cost->refreshInfo(kAwardItem, item.config->id, target->getItemType(), pageType);
}

void UiItemChangeCardPage::chooseTarget() const
{
    if (auto* choice = openPanel(&UiItemChangeCardSelectPanel::setPageType, pageType)) {
        // The source goes first because it fills the panel's list; the target type is then ticked
        // among the cells that exist.
        choice->setSrcItemID(getSource());
        choice->setTargetItemType(target->getItemType());
    }
}

void UiItemChangeCardPage::setTargetItemType(int itemType)
{
    const ItemEntry* item = itemBag().getItemEntryById(getSource());
    // The low change needs a held source, while the high change accepts a target without one and
    // shows it at level 1 and grade 1. Other page types are ignored.
    if (pageType != kHighChange && (pageType != kLowChange || !item))
        return;
    target->setItemType(itemType, item ? item->level : 1, item ? item->grade : 1);
    btnOk->setEnabled(itemType > 0);
    if (pageType == kHighChange)
        refreshChangeProp();
}

void UiItemChangeCardPage::onOk()
{
    const HeldItem item = findHeldItem(getSource());
    const auto* wanted = findConfig<ItemConfig>(target->getItemType());
    if (!item || !wanted || cost->checkErr())
        return;
    const bool isHigh = pageType == kHighChange;
    // Item and type are captured by value, so a confirmed request concerns what was chosen when OK
    // was pressed. The wait begins inside the function, so a declined question starts none.
    const auto send = [isHigh, itemId = getSource(), type = wanted->id] {
        isHigh ? itemBag().requestHighChangeItem(itemId, type) : itemBag().requestLowChangeItem(itemId, type);
        beginWait();
    };
    // Only a high change to a lower VIP level asks first: from 5 to 3 it does, from 5 to 5 it
    // sends at once.
    isHigh && wanted->vip < item.config->vip ? confirm(kLowerVipText, send) : send();
}

void UiItemChangeCardPage::onChangeItemResult(const S2CCommonAwardResult& answer)
{
    if (answer.result == 0)
        showAwardTips(&answer);
    finish(answer.result);
}

void UiItemChangeCardPage::onRebornItemResult(const S2CCommonResult& answer) { finish(answer.result); }

void UiItemChangeCardPage::finish(int result)
{
    if (result != 0)
        return showMessageWarn("error change item");
    // Without a source, refreshUi takes its clearing branch and empties both holders.
    setSource(-1);
    refreshUi();
}
