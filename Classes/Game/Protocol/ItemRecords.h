#pragma once

#include "Game/Protocol/HeroRecords.h" // the requests that heroes and items share
#include "Game/Runtime/Message.h"

struct ItemEntry;
struct S2CCommonAwardResult;
struct S2CCommonResult;
struct S2CItemEntry;

inline constexpr Message<> kItemsChanged { 78 };
inline constexpr Message<ItemEntry> kItemChanging { 85 }; // ItemEntry, while the old one is still stored
inline constexpr Message<S2CItemEntry> kItemAdded { 86 };
inline constexpr Message<> kItemsBatchChanged { 87 };
inline constexpr Message<int> kPiecesChanged { 95 }; // the piece that was added, removed or is now complete, else -1
inline constexpr Message<int> kItemUpgraded { 79 }; // the item
inline constexpr Message<int> kItemAdvanced { 80 }; // the item
inline constexpr Message<S2CCommonResult> kItemsSold { 81 };
inline constexpr Message<S2CCommonResult> kItemsLocked { 82 };
inline constexpr Message<S2CCommonResult> kItemCompositeDone { 65 };
inline constexpr Message<S2CCommonAwardResult> kItemLowChangeAnswered { 88 };
inline constexpr Message<int> kPieceComposed { 96 }; // the new item

inline constexpr int kMaxItems = 400;
inline constexpr int kMaxPieces = 200;

#pragma pack(push, 4)

/// A piece of equipment.
struct ItemEntry {
    int32_t itemId;
    int32_t itemType; // the row of the item table
    int32_t grade; // 1 to 10
    int32_t level;
    int32_t experience;
    float factor; // multiplies the item's attributes
    float advanceFactor;
    int32_t heroId; // who wears it; 0 or less: nobody
    int32_t isNew;
    int32_t isLocked; // 1: neither sold nor used as material
};
static_assert(sizeof(ItemEntry) == 40);

struct S2CItemEntry {
    int32_t id = 72;
    ItemEntry item;
};
static_assert(sizeof(S2CItemEntry) == 44);

/// Pieces that make an item once enough are held.
struct PieceEntry {
    int32_t pieceId;
    int32_t itemType; // what they make
    int32_t unused[2];
    int32_t count;
    int32_t isNew;
};
static_assert(sizeof(PieceEntry) == 24);

struct S2CPieceEntry {
    int32_t id = 76;
    PieceEntry piece;
};
static_assert(sizeof(S2CPieceEntry) == 28);

struct ItemLockFlag {
    int32_t itemId;
    int32_t isLocked;
};
static_assert(sizeof(ItemLockFlag) == 8);

#pragma pack(pop)

struct UpgradeItemOblationList {
    int32_t count;
    int32_t itemIds[5]; // -1 where there is none
};

struct SelectItemNodeList {
    int32_t count;
    int32_t itemIds[300]; // -1 beyond the count
};

/// The degree that a composite aims at.
enum item_degree : int32_t { kItemDegree3 = 3, kItemDegree4 = 4, kItemDegree5 = 5 };
