/*
 * Shows how full the player's bag is, hands one item to a page that describes it, and starts
 * selling, locking and the catalogue from its buttons. Selling and locking share one path: a
 * selection panel is opened and set up, and the ids marked there come back to a static function
 * that packs them into a request for itemBag() to send. The item in focus goes from setItemID
 * through refresh to the page.
 */
#include "Game/Ui/ItemOperatePanel/UiItemOperatePanel.h"

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/UiItemOperatePage.h"
#include "Game/Ui/ItemOperatePanel/UiItemSelectPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShowBookPanel/Kinds.h"
#include "Game/Ui/ShowBookPanel/UiShowBookPanel.h"

static const RegisterUi<UiItemOperatePanel> kRegistration(kUiItemOperatePanel);

static constexpr int kNoItemsText = 635;
static constexpr int kValuableText = 676;
static constexpr int kNewItems = 1; // among the kinds of new things
// Taken from the array in the request, so that the player cannot mark more items than one request
// has room for.
static constexpr int kMostSelected = std::extent_v<decltype(SelectItemNodeList::itemIds)>;

// Orders of the handler
static constexpr int kLockOrder = 0;
static constexpr int kSaleOrder = 4;

static SelectItemNodeList selectionOf(std::span<const int> itemIds)
{
    SelectItemNodeList list {};
    list.count = packIds(itemIds, list.itemIds, -1);
    return list;
}

static void sell(const std::vector<int>& itemIds)
{
    if (itemIds.empty())
        return;
    // The list is captured by value because confirm is handed this function to call, and itemIds
    // is only a reference. The wait begins in here too, so none is started before the player has
    // agreed.
    const auto send = [list = selectionOf(itemIds)] {
        beginWait();
        itemBag().requestSellItem(&list);
    };
    const bool hasGoldItem = std::ranges::any_of(itemIds, [](int id) {
        const HeldItem item = findHeldItem(id);
        return item && item.config->star >= kGoldStar;
    });
    // One item of kGoldStar or more, or an advanced one, is enough to ask about the whole sale.
    hasGoldItem || hasAdvancedItem(itemIds) ? confirm(kValuableText, send) : send();
}

/// The request is the whole set of locks, so an empty one counts too.
static void lock(const std::vector<int>& itemIds)
{
    const SelectItemNodeList list = selectionOf(itemIds);
    itemBag().requestLockItem(&list);
}

static UiItemSelectPanel* openSelection(int style, int order, const UiItemSelectPanel::SelectedCallback& onSelected)
{
    if (itemBag().items.getCount() == 0) {
        showMessageWarn(kNoItemsText);
        return nullptr;
    }
    // The settings can only follow the opening, because bindMembers of the selection panel resets
    // limit, order, filter and callback.
    auto* selection = openPanel<UiItemSelectPanel>();
    if (selection) {
        selection->setMaxCanSelected(kMostSelected);
        selection->showStyle(style);
        selection->setSortType(order);
        selection->setSelectedCallBack(onSelected);
    }
    return selection;
}

static void chooseItemsToSell()
{
    if (UiItemSelectPanel* selection = openSelection(UiItemSelectPanel::kSelling, kSaleOrder, sell))
        selection->setItemFilterFunction([](int index) {
            // The filter gets an index in the bag, not an item id. What it rejects never enters
            // the list, so quick selling cannot mark it either.
            const ItemEntry* item = itemBag().getItemEntryByIndex(index);
            return item && item->isLocked != 1 && item->heroId <= 0;
        });
}

static void chooseItemsToLock()
{
    // Present locks start out marked, because the marks become the new set: with items 5 and 8
    // locked, unmarking 8 and confirming sends only 5.
    if (UiItemSelectPanel* selection = openSelection(UiItemSelectPanel::kLocking, kLockOrder, lock))
        for (const ItemEntry& item : itemBag().items)
            if (item.isLocked == 1)
                selection->setItemSelected(item.itemId, true);
}

void UiItemOperatePanel::loadUiTypeConfiguration() { setStyle({ .hideWhenCovered = false, .adaptIPhoneX = true }); }

void UiItemOperatePanel::bindMembers()
{
    bindPart(page, "page_item");
    bind(txtCount, "txt_item_count");
    bind(imgCount, "img_item_count_bg");
    // The names follow the order of enum Button, since the handler compares the position with it:
    // "btn_ilock" is 2, kLock.
    std::array<engine::Widget*, 4> buttons {};
    bindClicks(buttons, { "btn_close", "btn_isell", "btn_ilock", "btn_showbook" },
        [this](int button) { onClickedBtn(button); });
    itemId = -1;
}

void UiItemOperatePanel::onShow() { page->show(); }

void UiItemOperatePanel::refresh()
{
    if (!getRootNode())
        return;
    const int count = itemBag().items.getCount();
    imgCount->setVisible(count > 0);
    setText(txtCount, formatted("%d/%d", count, kMaxItems));
    page->setItemID(itemId);
}

void UiItemOperatePanel::setItemID(int id)
{
    itemId = id;
    refresh();
}

void UiItemOperatePanel::onClickedBtn(int button)
{
    if (button == kClose) {
        // Closing here is what marks the new items as seen; without new ones the request is
        // spared.
        if (itemBag().getNewItemCount() > 0)
            player().requestClearNewFlag(kNewItems);
        popPanel();
    } else if (button == kSell) {
        chooseItemsToSell();
    } else if (button == kLock) {
        chooseItemsToLock();
    } else if (button == kCatalogue) {
        closePanelsAbove(kUiShowBookPanel);
        if (auto* catalogue = openPanel<UiShowBookPanel>())
            catalogue->showItemPage();
    }
}
