/*
 * Keeps the player's equipment and the pieces it is composed from, in two bags that tell the
 * client of changes. Requests to raise, advance, sell or compose check everything first and charge
 * coins as the last check, so that a refusal costs nothing; only then are materials removed and
 * the result told. Items that are locked or worn cannot be used up, which isSpare decides for all
 * of these paths. Changes to a worn item are passed on to Heroes, which in turn can ask wornBy for
 * what the items add.
 */
#include "sample/server/Items.h"

#include "sample/server/Growth.h"
#include "sample/server/Heroes.h"
#include "sample/server/Letters.h"
#include "sample/server/Tables.h"

#include <utility>

namespace sample {

// A fixed limit for advance, which also obeys the highest grade from the tables.
static constexpr int kTopGrade = 10;

/// What the sample's own account has besides one plain item of each type.
static constexpr struct {
    int type;
    int count = 1;
    int level = 1;
    int grade = 1;
    int heroId = 0;
    bool isLocked = false;
} kFurtherItems[] = {
    { .type = 106, .level = 26, .grade = 3 }, // ready to advance, with two copies
    { .type = 106 },
    { .type = 206, .level = 5, .isLocked = true },
    { .type = 105, .level = 12, .grade = 2, .heroId = 1 },
    { .type = 409, .level = 8, .heroId = 1 },
    { .type = 205, .level = 10, .heroId = 2 },
    { .type = 501, .count = 5 },
    { .type = 502, .count = 3 },
    { .type = 109, .level = 41, .grade = 6 }, // for the card exchange, with the rest
    { .type = 209, .level = 40, .grade = 6, .isLocked = true },
    { .type = 405, .level = 2 },
};

static constexpr Answer<Items> kAnswers[] = {
    { 62, &Items::sendItems },
    { 63, &Items::raise },
    { 64, &Items::advance },
    { 65, &Items::sell },
    { 66, &Items::lock },
    { 72, &Items::sendPieces },
    { 73, &Items::compose },
};
static const RegisterFeature<Items> kRegistration(kAnswers);

// The item carries the factors of its grade and of the next one, so a grade must be changed
// through here or they no longer match it.
void Items::setGrade(ItemEntry& item, int grade)
{
    item.grade = grade;
    item.factor = Growth::get().itemFactor(grade);
    item.advanceFactor = Growth::get().itemFactor(grade + 1);
}

// Accepts null, so the result of a lookup can be passed straight in.
static bool isSpare(const ItemEntry* item) { return item && !item->isLocked && item->heroId <= 0; }

Items::Items(Player& owner)
    : Feature(owner)
    , types(readTable<ItemConfig>())
    , items(owner, { 71, 72, 73, 74 })
    , pieces(owner, { 75, 76, 77, 78 })
{
    for (const ItemConfig& type : types) {
        add(type.id)->isNew = 0;
        // Stocks at most 24 kinds with varying amounts, counted from the bag's size before the
        // addition. With needs 20, the first kind gets 20 * 1 / 5 = 4, the fifth exactly 20 and
        // the tenth 40; the eleventh starts again at 4.
        if (type.needs > 0 && pieces.size() < 24)
            pieces.add({ .itemType = type.id, .count = type.needs * (static_cast<int>(pieces.size()) % 10 + 1) / 5 });
    }
    if (player.isVeteran)
        addFurtherItems();
}

void Items::addFurtherItems()
{
    // Types that the table lacks are skipped, and a count above 1 makes separate entries, not a
    // stack.
    for (const auto& further : kFurtherItems)
        for (int i = 0; i < further.count && findRow(types, further.type); ++i) {
            ItemEntry& item = *add(further.type);
            setGrade(item, further.grade);
            item.level = further.level;
            item.heroId = further.heroId;
            item.isLocked = further.isLocked;
            item.isNew = 0;
        }
}

// The type must be in the table: wornBy, raise and sell use its row without a check.
ItemEntry* Items::add(int itemType)
{
    ItemEntry item { .itemType = itemType, .level = 1, .isNew = 1 };
    setGrade(item, 1);
    return &items.add(item);
}

bool Items::take(AwardTriple& award)
{
    // Each unit becomes an entry of its own until the bag holds kMaxItems. With a count of 5 and
    // room for 3, two go to sendLeftover and the award's count drops to 3.
    if (award.type == 5 && findRow(types, award.awardId)) {
        int left = award.count;
        for (; left > 0 && items.size() < kMaxItems; --left)
            add(award.awardId);
        if (left > 0)
            sendLeftover(player, { award.type, award.awardId, left });
        award.count -= left;
    }
    if (award.type == 6) {
        // Pieces of one type share an entry, so more of them only raise its count.
        PieceEntry* held = pieces.findIf([&award](const PieceEntry& piece) { return piece.itemType == award.awardId; });
        if (held) {
            held->count += award.count;
            pieces.tell(*held);
        } else
            pieces.add({ .itemType = award.awardId, .count = award.count, .isNew = 1 });
    }
    // Both kinds count as handled here, even when nothing could be added.
    return award.type == 5 || award.type == 6;
}

void Items::markSeen(int kind)
{
    if (kind != 1)
        return;
    for (ItemEntry& item : items)
        item.isNew = 0;
}

std::set<int> Items::wear(const HeroItems& chosen)
{
    std::set<int> formerWearers;
    for (ItemEntry& item : items) {
        const bool isChosen = std::ranges::count(chosen.itemIds, item.itemId) > 0;
        // Skips items already as they should be: chosen and on this hero, or neither. What remains
        // is either put on or taken off.
        if (isChosen == (item.heroId == chosen.heroId))
            continue;
        // Must be read before heroId is overwritten below. An item that nobody wore has no former
        // wearer.
        if (isChosen && item.heroId > 0)
            formerWearers.insert(item.heroId);
        item.heroId = isChosen ? chosen.heroId : 0;
        items.tell(item);
    }
    return formerWearers;
}

HeroAttributes Items::wornBy(const HeroEntry& hero)
{
    HeroAttributes sum {};
    for (const ItemEntry& item : items)
        if (item.heroId == hero.heroId)
            Growth::get().addItem(sum, *findRow(types, item.itemType), item, hero.heroType);
    return sum;
}

// The hero id may be 0 here, when nobody wears the item.
void Items::tellWithWearer(const ItemEntry& item)
{
    items.tell(item);
    player.find<Heroes>()->tellWearer(item.heroId);
}

/// None when one of them is missing, locked, worn, named twice, or the item itself.
std::vector<ItemEntry> Items::materialsOf(const RequestWithMaterials& asked)
{
    std::vector<ItemEntry> materials;
    for (const int id : asked.materials) {
        // Ids below 1 are empty places in the request.
        if (id < 1)
            continue;
        if (!isSpare(items.find(id)) || id == asked.targetId || std::ranges::count(asked.materials, id) > 1)
            return {};
        // Copied, so the caller can still read the materials whatever happens to the bag.
        materials.push_back(*items.find(id));
    }
    return materials;
}

// Tests each id again, so empty places and items that are not spare are passed over.
int Items::countRemoved(std::span<const int32_t> itemIds)
{
    int count = 0;
    for (const int id : itemIds)
        if (isSpare(items.find(id)))
            count += items.remove(id);
    return count;
}

void Items::raise(const Request& request)
{
    const auto asked = request.as<RequestWithMaterials>();
    const ItemEntry* before = items.find(asked.targetId);
    int gain = 0;
    for (const ItemEntry& material : materialsOf(asked))
        gain = Growth::get().addMaterial(gain, *findRow(types, material.itemType), material.level);
    // Unusable materials come back as an empty list, which leaves the gain at 0 and ends here. The
    // gain is also the price in coins.
    if (!before || before->level >= Growth::kTopLevel || gain == 0 || !player.pay({ coin(gain) }))
        return refuse(request);
    countRemoved(asked.materials);
    // Looked up anew, since the bag has changed since the first lookup.
    ItemEntry& item = *items.find(asked.targetId);
    item.experience += gain;
    Growth::get().settle(item, *findRow(types, item.itemType));
    tellWithWearer(item);
    accept(request);
}

void Items::advance(const Request& request)
{
    const auto asked = request.as<RequestWithMaterials>();
    const ItemEntry* before = items.find(asked.targetId);
    // The row for the present grade describes the step to the next. It is null for a missing item,
    // at the top grade, or without such a row.
    const auto* step = before && before->grade < kTopGrade ? findRow(Growth::get().itemGrades, before->grade) : nullptr;
    const std::vector<ItemEntry> copies = materialsOf(asked);
    // The number of materials and the number of the same type must both equal consumeNumber. If
    // that is 2, two copies pass, but one copy with another item fails, and so do three copies.
    if (!step || before->level < step->level || before->grade >= Growth::get().highestGrades.itemGrade
        || std::ssize(copies) != step->consumeNumber
        || std::ranges::count(copies, before->itemType, &ItemEntry::itemType) != step->consumeNumber)
        return refuse(request);
    // The fraction is dropped on conversion: a rate of 1.5 on 333 coins costs 499.
    const float cost = findRow(types, before->itemType)->consumeRate * static_cast<float>(step->consumeCoin);
    if (!player.pay({ coin(static_cast<int>(cost)) }))
        return refuse(request);
    countRemoved(asked.materials);
    ItemEntry& item = *items.find(asked.targetId);
    setGrade(item, item.grade + 1);
    tellWithWearer(item);
    accept(request);
}

void Items::sell(const Request& request)
{
    const auto asked = request.as<RequestBatch>();
    int value = 0;
    for (const int id : asked.selected) {
        const ItemEntry* item = items.find(id);
        // One bad or repeated id refuses the whole batch, before anything is removed.
        if (id > 0 && (!isSpare(item) || std::ranges::count(asked.selected, id) > 1))
            return refuse(request);
        if (item)
            value = Growth::get().saleValue(value, *findRow(types, item->itemType), *item);
    }
    // Refuses a batch with only empty places. The value had to be summed earlier, while the items
    // still existed.
    if (countRemoved(asked.selected) == 0)
        return refuse(request);
    player.give(coin(value));
    accept(request);
}

/// The request names all that are locked from now on.
void Items::lock(const Request& request)
{
    const auto asked = request.as<RequestBatch>();
    std::vector<ItemLockFlag> changed;
    for (ItemEntry& item : items) {
        // If 3 and 5 are locked and the request names 5 and 7, then 3 is unlocked, 7 is locked,
        // and only those two are sent.
        const int isNamed = std::ranges::count(asked.selected, item.itemId) > 0;
        if (std::exchange(item.isLocked, isNamed) != isNamed)
            changed.push_back({ item.itemId, isNamed });
    }
    player.sendList(157, changed);
    accept(request);
}

void Items::compose(const Request& request)
{
    PieceEntry* piece = pieces.find(request.word(1));
    const ItemConfig* type = piece ? findRow(types, piece->itemType) : nullptr;
    if (!type || piece->count < type->needs || !player.pay({ coin(type->consume) }))
        return refuse(request);
    piece->count -= type->needs;
    // With needs 20, a count of 24 leaves an entry of 4, while a count of 20 leaves none.
    if (piece->count > 0)
        pieces.tell(*piece);
    else
        pieces.remove(piece->pieceId);
    // Uses the table row, which outlives the piece's entry.
    add(type->id);
    succeed(request, type->id);
}

} // namespace sample
