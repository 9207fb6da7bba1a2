/*
 * Keeps the player's items and pieces in step with the server. Requests only send; the two lists
 * change when an answer arrives, and the handlers then post messages so that others can refresh.
 * Single changes and batches are announced by different messages, and isSalePending links a sale
 * request to the removal that follows it.
 */
#include "Game/Protocol/ItemProcessor.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/ItemTables.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/Post.h"

const Incoming<ItemProcessor> ItemProcessor::kIncoming[] = {
    { 71, &ItemProcessor::processItemList },
    { 72, &ItemProcessor::processItemOperateAdd },
    { 73, &ItemProcessor::processItemOperateFlush },
    { 74, &ItemProcessor::processItemOperateRemove },
    { 75, &ItemProcessor::processPieceList },
    { 76, &ItemProcessor::processPieceOperateAdd },
    { 77, &ItemProcessor::processPieceOperateFlush },
    { 78, &ItemProcessor::processPieceOperateRemove },
    { 157, &ItemProcessor::processItemBatchChangeFlag },
    { 158, &ItemProcessor::processItemBatchRemove },
};

ItemProcessor* ItemProcessor::sharedItemProcessor() { return shared(); }

// Drops earlier registrations before registering again, and empties both lists, so they hold
// nothing until the server sends them anew.
int ItemProcessor::init()
{
    clear();
    registerIncoming(kIncoming);
    items.clear();
    pieces.clear();
    fightHeroType = 0;
    return 1;
}

void ItemProcessor::clear() { unregisterIncoming(kIncoming); }

// --- Requests ---

void ItemProcessor::requestAllItems() { sendWords(62, 0); }

void ItemProcessor::requestUpgradeItem(int itemId, const UpgradeItemOblationList* list)
{
    if (list->count == 0)
        return;
    RequestWithMaterials request { .id = 63, .targetId = itemId, .materials = {} };
    // Copies the whole array, not just the first count entries, so itemIds may hold at most the
    // five places of the request.
    std::copy(std::begin(list->itemIds), std::end(list->itemIds), request.materials);
    sendRecord(request);
}

void ItemProcessor::requestAdvanceItem(int itemId, int* materialIds)
{
    if (itemId == -1)
        return;
    RequestWithMaterials request { .id = 64, .targetId = itemId, .materials = {} };
    // Five ids are read whatever the caller has, so materialIds must point to at least five.
    std::copy(materialIds, materialIds + std::size(request.materials), request.materials);
    sendRecord(request);
}

// Sends the list's full array without its count; places of the request that the array does not
// reach stay 0.
static void sendBatch(int id, const SelectItemNodeList& list)
{
    RequestBatch request { .id = id, .selected = {} };
    std::copy(std::begin(list.itemIds), std::end(list.itemIds), request.selected);
    sendRecord(request);
}

void ItemProcessor::requestSellItem(const SelectItemNodeList* list)
{
    // Set before sending, so that the next single removal clears it and skips its kItemsChanged
    // post.
    isSalePending = true;
    sendBatch(65, *list);
}

void ItemProcessor::requestLockItem(const SelectItemNodeList* list) { sendBatch(66, *list); }

void ItemProcessor::requestDegradeItem(int itemId) { sendWords(67, itemId); }

void ItemProcessor::requestDelevelItem(int itemId) { sendWords(68, itemId); }

void ItemProcessor::requestLowChangeItem(int itemId, int targetType) { sendWords(69, itemId, targetType); }

void ItemProcessor::requestHighChangeItem(int itemId, int targetType) { sendWords(70, itemId, targetType); }

void ItemProcessor::requestCompositeItem(std::vector<int> itemIds, item_degree degree)
{
    // The request has exactly five places: three ids are followed by two zeros, and a sixth id
    // would be cut off.
    itemIds.resize(5);
    sendWords(71, itemIds[0], itemIds[1], itemIds[2], itemIds[3], itemIds[4], degree);
}

void ItemProcessor::requestAllPieces() { sendWords(72); }

void ItemProcessor::requestComposePiece(int pieceId) { sendWords(73, pieceId); }

// --- What the server says of the items ---

void ItemProcessor::processItemList(unsigned, const void* record, unsigned length)
{
    if (items.replace(record, length))
        post(kItemsChanged);
}

void ItemProcessor::processItemOperateAdd(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CItemEntry>(record, length);
    // If append refuses the item, neither message goes out.
    if (!arrived || !items.append(arrived->item))
        return;
    post(kItemsChanged);
    post(kItemAdded, arrived);
}

void ItemProcessor::processItemOperateFlush(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CItemEntry>(record, length);
    ItemEntry* held = arrived ? getItemEntryById(arrived->item.itemId) : nullptr;
    if (!held)
        return;
    // Posted before the entry is overwritten, so a listener can still compare the held item with
    // the arriving one. Items not held are ignored.
    post(kItemChanging, &arrived->item);
    *held = arrived->item;
    post(kItemsChanged);
}

void ItemProcessor::processItemOperateRemove(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CItemEntry>(record, length);
    if (!arrived)
        return;
    removeItem(arrived->item.itemId);
    // exchange reads the flag and resets it in one step, so one sale silences one removal; the
    // next posts again.
    if (!std::exchange(isSalePending, false))
        post(kItemsChanged);
}

void ItemProcessor::processItemBatchChangeFlag(unsigned, const void* record, unsigned length)
{
    std::vector<ItemLockFlag> changed;
    if (!copyEntries(record, length, changed))
        return;
    // Ids that are not held are skipped, and one message follows for the whole batch.
    for (const ItemLockFlag& flag : changed)
        if (ItemEntry* item = getItemEntryById(flag.itemId))
            item->isLocked = flag.isLocked;
    post(kItemsBatchChanged);
}

void ItemProcessor::processItemBatchRemove(unsigned, const void* record, unsigned length)
{
    std::vector<int32_t> removed;
    if (!copyEntries(record, length, removed))
        return;
    for (const int32_t itemId : removed)
        removeItem(itemId);
    post(kItemsBatchChanged);
}

// --- What the server says of the pieces ---

void ItemProcessor::processPieceList(unsigned, const void* record, unsigned length)
{
    // A list that replace rejects neither ends the wait nor reports the loading as finished.
    if (!pieces.replace(record, length))
        return;
    endWait();
    user().gameDataLoadFinish(); // the last list that a login waits for
}

void ItemProcessor::processPieceOperateAdd(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CPieceEntry>(record, length);
    if (arrived && pieces.append(arrived->piece))
        post(kPiecesChanged, &arrived->piece.pieceId);
}

void ItemProcessor::processPieceOperateFlush(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CPieceEntry>(record, length);
    PieceEntry* held = arrived ? getPieceEntryById(arrived->piece.pieceId) : nullptr;
    if (!held)
        return;
    *held = arrived->piece;
    const auto* config = findConfig<ItemConfig>(held->itemType);
    // Names the piece once enough are held, otherwise -1: with needs at 10, a count of 9 gives -1
    // and a count of 10 gives the pieceId. The message carries the address of this local, so it
    // must be read before the function returns.
    const int completed = config && held->count >= config->needs ? held->pieceId : -1;
    post(kPiecesChanged, &completed);
}

void ItemProcessor::processPieceOperateRemove(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPieceEntry>(record, length)) {
        pieces.remove(arrived->piece.pieceId);
        // Posted whether or not the piece was held, with the id taken from the arrived record
        // because the entry itself is gone.
        post(kPiecesChanged, &arrived->piece.pieceId);
    }
}
