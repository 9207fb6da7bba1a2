#include "sample/server/Items.h"

#include "sample/server/Tables.h"

namespace sample {

static constexpr int kTopGrade = 10;

static constexpr Answer<Items> kAnswers[] = {
    { 62, &Items::sendItems },
    { 63, &Items::raise },
    { 64, &Items::advance },
    { 65, &Items::sell },
    { 66, &Items::lock },
    { 67, &Items::stepBack },
    { 68, &Items::stepBack },
    { 69, &Items::exchange },
    { 70, &Items::exchange },
    { 71, &Items::combine },
    { 72, &Items::sendPieces },
    { 73, &Items::compose },
};
static const RegisterFeature<Items> kRegistration(kAnswers);

Items::Items(Player& owner)
    : Feature(owner)
    , types(readTable<ItemConfig>())
    , items(owner, { 71, 72, 73, 74 })
    , pieces(owner, { 75, 76, 77, 78 })
{
    for (const ItemConfig& type : types) {
        add(type.id)->isNew = 0;
        if (type.needs > 0 && pieces.size() < 10)
            pieces.add({ .itemType = type.id, .count = type.needs * (static_cast<int>(pieces.size()) + 1) / 5 });
    }
}

ItemEntry* Items::add(int itemType)
{
    return &items.add({ .itemType = itemType, .grade = 1, .level = 1, .factor = 1, .advanceFactor = 1, .isNew = 1 });
}

bool Items::take(const AwardTriple& award)
{
    if (award.type == 5 && findRow(types, award.awardId))
        for (int i = 0; i < award.count && items.size() < kMaxItems; ++i)
            add(award.awardId);
    if (award.type == 6) {
        PieceEntry* held = pieces.findIf([&award](const PieceEntry& piece) { return piece.itemType == award.awardId; });
        if (held) {
            held->count += award.count;
            pieces.tell(*held);
        } else
            pieces.add({ .itemType = award.awardId, .count = award.count, .isNew = 1 });
    }
    return award.type == 5 || award.type == 6;
}

void Items::markSeen(int kind)
{
    if (kind != 1)
        return;
    for (ItemEntry& item : items)
        item.isNew = 0;
    for (PieceEntry& piece : pieces)
        piece.isNew = 0;
}

HeroAttributes Items::wear(const HeroItems& chosen)
{
    HeroAttributes sum {};
    for (ItemEntry& item : items) {
        const bool isChosen = std::ranges::count(chosen.itemIds, item.itemId) > 0;
        if (isChosen != (item.heroId == chosen.heroId)) {
            item.heroId = isChosen ? chosen.heroId : 0;
            items.tell(item);
        }
        if (isChosen) {
            int nobody = 0;
            findRow(types, item.itemType)
                ->addPropAddition(nobody, sum.force, sum.ruse, sum.lead, item.level, item.factor);
        }
    }
    return sum;
}

int Items::countRemoved(std::span<const int32_t> itemIds)
{
    int count = 0;
    for (const int id : itemIds)
        if (const ItemEntry* item = items.find(id); item && !item->isLocked && item->heroId <= 0)
            count += items.remove(id);
    return count;
}

void Items::raise(const Request& request)
{
    const auto asked = request.as<RequestWithMaterials>();
    const int levels = items.find(asked.targetId) ? countRemoved(asked.materials) : 0;
    ItemEntry* item = items.find(asked.targetId);
    if (!item || levels == 0)
        return refuse(request);
    item->level += levels;
    items.tell(*item);
    accept(request);
}

void Items::advance(const Request& request)
{
    const auto asked = request.as<RequestWithMaterials>();
    if (const ItemEntry* item = items.find(asked.targetId); !item || item->grade >= kTopGrade)
        return refuse(request);
    countRemoved(asked.materials);
    ItemEntry* item = items.find(asked.targetId);
    if (!item)
        return refuse(request);
    ++item->grade;
    item->advanceFactor += 0.1F;
    items.tell(*item);
    accept(request);
}

void Items::sell(const Request& request)
{
    player.earn(2, 500 * countRemoved(request.as<RequestBatch>().selected));
    accept(request);
}

void Items::lock(const Request& request)
{
    std::vector<ItemLockFlag> changed;
    for (const int id : request.as<RequestBatch>().selected)
        if (ItemEntry* item = items.find(id)) {
            item->isLocked = !item->isLocked;
            changed.push_back({ id, item->isLocked });
        }
    player.sendList(157, changed);
    accept(request);
}

void Items::stepBack(const Request& request)
{
    ItemEntry* item = items.find(request.word(1));
    if (!item)
        return refuse(request);
    (request.id() == 67 ? item->grade : item->level) = 1;
    items.tell(*item);
    player.earn(2, 5000);
    player.sendListWith(std::array { 20, request.id(), 0, request.word(1), 0 },
        std::vector<AwardExtEntry> { { .type = 1, .awardId = 2, .count = 5000 } });
}

void Items::exchange(const Request& request)
{
    ItemEntry* item = items.find(request.word(1));
    if (!item)
        return refuse(request);
    const ItemConfig* old = findRow(types, item->itemType);
    const ItemConfig* next = findRow(types, old->id + 1);
    item->itemType = next ? next->id : types.front().id;
    items.tell(*item);
    const AwardExtEntry made { .type = 5, .awardId = item->itemType, .count = 1 };
    if (request.id() == 70)
        return player.sendListWith(
            std::array { 20, request.id(), 0, request.word(1), 0 }, std::vector<AwardExtEntry> { made });
    S2CCommonAwardResult result { .requestId = request.id(), .value = request.word(1) };
    result.awards.types[0] = made.type;
    result.awards.ids[0] = made.awardId;
    result.awards.counts[0] = made.count;
    player.send(result);
}

void Items::combine(const Request& request)
{
    const auto asked = request.as<RequestWithMaterials>(); // five items from its second word on, then the degree
    const int32_t materials[]
        = { asked.targetId, asked.materials[0], asked.materials[1], asked.materials[2], asked.materials[3] };
    const auto made = std::find_if(types.begin(), types.end(),
        [degree = asked.materials[4]](const ItemConfig& type) { return type.degree == degree; });
    if (made == types.end() || countRemoved(materials) == 0)
        return refuse(request);
    succeed(request, add(made->id)->itemId);
}

void Items::compose(const Request& request)
{
    PieceEntry* piece = pieces.find(request.word(1));
    const ItemConfig* type = piece ? findRow(types, piece->itemType) : nullptr;
    if (!type || piece->count < type->needs)
        return refuse(request);
    piece->count -= type->needs;
    if (piece->count > 0)
        pieces.tell(*piece);
    else
        pieces.remove(piece->pieceId);
    succeed(request, add(type->id)->itemId);
}

} // namespace sample
