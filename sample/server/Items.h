#pragma once

#include "Game/Data/ItemTables.h"
#include "Game/Protocol/ItemRecords.h"
#include "sample/server/Bag.h"

namespace sample {

/// Equipment and its pieces.
class Items final : public Feature {
public:
    explicit Items(Player& owner);
    bool take(AwardTriple& award) override;
    void markSeen(int kind) override;

    void sendItems(const Request&) { items.sendAll(); }
    void sendPieces(const Request&) { pieces.sendAll(); }
    void raise(const Request& request);
    void advance(const Request& request);
    void sell(const Request& request);
    void lock(const Request& request);
    void compose(const Request& request);

    Bag<ItemEntry>& all() { return items; }
    ItemEntry* add(int itemType);
    static void setGrade(ItemEntry& item, int grade); // untold
    /// Takes off what the hero wears and puts these on; answers the heroes from whom they were taken.
    std::set<int> wear(const HeroItems& chosen);
    /// What his items add to him.
    HeroAttributes wornBy(const HeroEntry& hero);

private:
    void addFurtherItems();
    void tellWithWearer(const ItemEntry& item);
    std::vector<ItemEntry> materialsOf(const RequestWithMaterials& asked);
    int countRemoved(std::span<const int32_t> itemIds);

    const std::vector<ItemConfig> types;
    Bag<ItemEntry> items;
    Bag<PieceEntry> pieces;
};

} // namespace sample
