/*
 * Supplies the shared handbook page with the pieces in the player's bag. The base decides when to
 * list, select and compose, and the overrides here answer it from the item bag and the item table.
 * Both sides name an entry by its item type, but a request to compose carries the piece's entry
 * id. The answer arrives in onPieceComposed, which shows the award and hands control back to the
 * base.
 */
#include "Game/Ui/HandBookPanel/UiHandBookItemPage.h"

#include "Game/Data/ItemTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Ui/HandBookPanel/HandBookCells.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/HandBookPanel/UiHandBookItemGetWayPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kTooFewPiecesText = 27;
// The order must match the filter buttons named in onInit: button 3 lists genre 3, button 4 genre
// 2.
static constexpr int kFilterGenres[] = { -1, 0, 1, 3, 2 }; // all; the books' button stands before the horses'
static constexpr const char* g_ItemBigFrameRes[] = { "commonHero/TY_Frame_Head_Tie_0.png",
    "commonHero/TY_Frame_Head_Tong_0.png", "commonHero/TY_Frame_Head_Yin_0.png", "commonHero/TY_Frame_Head_Jin_0.png" };

void UiHandBookItemPage::onInit()
{
    const auto fill = [this](UiHandBookItemSingleItem* cell, int index) {
        cell->setItemPieceId(shownTypes[index]);
        cell->setSelected(shownTypes[index] == selectedType);
    };
    // The grid has to be bound first, because bindPage keeps the pointer and uses its list view at
    // once.
    bindGrid(grid, "list_items", fill, { .gradual = true });
    bindPage({ .filters = { "btn_all", "btn_wu", "btn_kai", "btn_shu", "btn_ma" },
                 .noneAtAll = "txt_no_piece",
                 .noneOfFilter = "txt_no_piece_special",
                 .effect = "animation_item_hc",
                 .changedMessage = kPiecesChanged,
                 .fullText = kItemsFullText,
                 .tooFewText = kTooFewPiecesText },
        grid);
    details = keep(make<UiItemDetails>(getBoundNode(), ""));
    bind(imgFrame, "img_item_frame");
}

void UiHandBookItemPage::onShow()
{
    // Registered at each showing, since the base's onHide calls stopObserving.
    observeAnswer(kPieceComposed, &UiHandBookItemPage::onPieceComposed);
    UiHandBookPage::onShow();
}

std::vector<int> UiHandBookItemPage::listTypes(int filter) const
{
    // A filter outside the table falls back to -1, which lets every genre through.
    const int genre = filter >= 0 && filter < std::ssize(kFilterGenres) ? kFilterGenres[filter] : -1;
    std::vector<int> listed; // indexes of the bag, then their types
    for (int index = 0; index < itemBag().getPieceCount(); ++index) {
        const auto* item = findConfig<ItemConfig>(itemBag().getPieceEntryByIndex(index)->itemType);
        if (item && (genre < 0 || item->genre == genre))
            listed.push_back(index);
    }
    // Sorting works on bag indexes, so these may be replaced by item types only afterwards.
    itemBag().sortPieceBag(listed);
    for (int& entry : listed)
        entry = itemBag().getPieceEntryByIndex(entry)->itemType;
    return listed;
}

std::optional<UiHandBookPage::Recipe> UiHandBookItemPage::recipeOf(int type) const
{
    const auto* item = findConfig<ItemConfig>(type);
    if (!item)
        return std::nullopt;
    const PieceEntry* held = itemBag().getPieceEntryByPieceType(type);
    // A type of which no piece is held still gets a recipe, with entry -1 and 0 held; compose()
    // stops at that -1.
    return Recipe { held ? held->pieceId : -1, held ? held->count : 0, item->needs, item->consume };
}

void UiHandBookItemPage::showDetails(int type)
{
    // The row surely exists: select() calls this only after recipeOf() has found the same type in
    // the table.
    const ItemConfig& item = *findConfig<ItemConfig>(type);
    details->showItem(item);
    showFrame(imgFrame, PictureTable(g_ItemBigFrameRes)[item.star]);
}

bool UiHandBookItemPage::isStoreFull() const { return itemBag().isItemFull(); }

void UiHandBookItemPage::requestCompose(int entryId) { itemBag().requestComposePiece(entryId); }

void UiHandBookItemPage::openWaysToGet(int type)
{
    if (auto* ways = openPanel<UiHandBookItemGetWayPanel>(kUiHandBookItemGetWayPanel))
        ways->setPieceType(type);
}

void UiHandBookItemPage::onPieceComposed(const int& itemType)
{
    const AwardExtEntry item { kAwardItem, itemType, 1, 0 };
    showAwardTips(1, &item);
    onComposed();
}
