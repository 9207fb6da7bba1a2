/*
 * Lets the player pick one gift for a wish slot and sends the choice. loadGifts collects the gifts
 * whose level equals the slot's number, spreads them over rows of six cells and marks the one that
 * the wish already has. A tapped cell does not mark itself: it posts its index, and the panel
 * marks the cell with that index and clears the rest. The marks are the selection, and startWish
 * reads them back.
 */
#include "Game/Ui/ActivityPanel/UiActivityStartWishPanel.h"

#include "Game/Data/AwardTables.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiActivityStartWishPanel> kRegistration(kUiActivityStartWishPanel);

static constexpr Message<int> kWishGiftChosen { 572 }; // the cell's item index
static constexpr int kChooseOneText = 611;

// --- A gift

void UiActivityWishSelectListSingleItem::onInit()
{
    bindTouchArea(
        touchArea, "layout_touch",
        [this] {
            post(kWishGiftChosen, &itemIndex);
            explainChoice(gift, touchArea);
        },
        kClickSound);
    bind(mark, "spr_selected");
    bindPart(award, "awardItem");
    award->setEnableTips(false);
    award->hide();
    // A cell that gets no gift keeps its touch area hidden and so cannot be chosen; setGift turns
    // it on.
    setAllVisible({ touchArea, mark }, false);
}

void UiActivityWishSelectListSingleItem::setGift(int type, int id, int count)
{
    gift = { type, id, count };
    showAward(award, gift);
    touchArea->setVisible(true);
    setText(getWidget<engine::Text>("txt_name"), award->getAwardName());
}

void UiActivityWishSelectListSingleItem::setSelected(bool selected) { mark->setVisible(selected); }

bool UiActivityWishSelectListSingleItem::isSelected() const { return mark->isVisible(); }

void UiActivityWishSelectListSingleItem::reset()
{
    setSelected(false);
    itemIndex = -1;
}

// --- Six of them

void UiActivityWishSelectListItem::onInit()
{
    bindParts(cells, "awardItem_%d");
    autoToRootSize();
}

void UiActivityWishSelectListItem::setItemIndex(int index)
{
    UiComponent::setItemIndex(index);
    // The numbers run on from row to row: cell 2 of row 1 gets 1 * 6 + 2 = 8. A negative index,
    // which onClose passes, resets the cells instead.
    for (int cell = 0; cell < kCells; ++cell)
        index < 0 ? cells[cell]->reset() : cells[cell]->setItemIndex(index * kCells + cell);
}

UiActivityWishSelectListSingleItem* UiActivityWishSelectListItem::getItem(int cell) const
{
    return cell >= 0 && cell < kCells ? cells[cell] : nullptr;
}

// --- The panel

void UiActivityStartWishPanel::bindMembers()
{
    bindClose();
    bindClick("btn_startWish", [this] { startWish(); });
    bind(list, "list_items");
    list->removeAllItems();
    HelperUtils::enableListViewScrollBar(list);
}

void UiActivityStartWishPanel::onShow() { observe(kWishGiftChosen, &UiActivityStartWishPanel::onGiftSelect); }

void UiActivityStartWishPanel::loadGifts(const WishEntry& wish, int slotNumber)
{
    using Row = UiActivityWishSelectListItem;
    if (!getRootNode())
        return;
    // The request counts slots from 0, while the gift levels are compared with the number from 1.
    slot = slotNumber - 1;
    std::vector<const WishConfig*> gifts;
    for (const WishConfig* gift : allConfigs<WishConfig>())
        if (gift->giftLevel == slotNumber)
            gifts.push_back(gift);
    // Rounds up, so that a last row may be partly filled: 13 gifts give (13 + 5) / 6 = 3 rows, and
    // no gifts give 0.
    const int rows = static_cast<int>(gifts.size() + Row::kCells - 1) / Row::kCells;
    fillList<Row>(list, rows, [](Row* row, int) { row->setTouchEnabled(false); });

    // Holds only the cells that get a gift, so the empty ones at the end of the last row take no
    // part in the selection.
    cells.clear();
    for (const WishConfig* gift : gifts) {
        // Taken before the cell is added, so it counts from 0: place 8 lies in row 1, cell 2.
        const int place = static_cast<int>(cells.size());
        auto* cell = cells.emplace_back(rowAt<Row>(list, place / Row::kCells)->getItem(place % Row::kCells));
        cell->setGift(gift->giftType, gift->giftParam, gift->giftCount);
        cell->setGiftId(gift->id);
        // Type, id and count must all agree. If no gift matches the wish, the panel starts without
        // a mark.
        cell->setSelected(wish.award.type == gift->giftType && wish.award.awardId == gift->giftParam
            && wish.award.count == gift->giftCount);
    }
}

void UiActivityStartWishPanel::onGiftSelect(const int& index)
{
    for (UiActivityWishSelectListSingleItem* cell : cells)
        cell->setSelected(cell->getItemIndex() == index);
}

std::vector<int> UiActivityStartWishPanel::selectedGiftIds() const
{
    std::vector<int> ids;
    for (const UiActivityWishSelectListSingleItem* cell : cells)
        if (cell->isSelected())
            ids.push_back(cell->getGiftId());
    return ids;
}

void UiActivityStartWishPanel::startWish()
{
    const std::vector<int> chosen = selectedGiftIds();
    // Anything but exactly one marked gift shows the hint and leaves the panel open.
    if (chosen.size() != 1)
        return showMessageWarn(kChooseOneText);
    activities().requestApplyWish(slot, chosen.front());
    beginWait();
    close();
}
