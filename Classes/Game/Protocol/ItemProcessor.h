#pragma once

#include "Game/Protocol/EntryList.h"
#include "Game/Protocol/ItemRecords.h"

#include <map>
#include <string>

/// The player's equipment, and the pieces that make more of it.
class ItemProcessor : public SharedProcessor<ItemProcessor> {
public:
    static ItemProcessor* sharedItemProcessor();

    /// The hero type under which fighting values are computed; 0 for none.
    virtual int getItemFightHeroType() const { return fightHeroType; }
    virtual void setItemFightHeroType(int heroType) { fightHeroType = heroType; }
    virtual int init();
    void clear();

    void requestAllItems();
    void requestUpgradeItem(int itemId, const UpgradeItemOblationList* list);
    void requestAdvanceItem(int itemId, int* materialIds);
    void requestSellItem(const SelectItemNodeList* list);
    void requestLockItem(const SelectItemNodeList* list);
    void requestDegradeItem(int itemId);
    void requestDelevelItem(int itemId);
    void requestLowChangeItem(int itemId, int targetType);
    void requestHighChangeItem(int itemId, int targetType);
    void requestCompositeItem(std::vector<int> itemIds, item_degree degree);
    void requestAllPieces();
    void requestComposePiece(int pieceId);

    ItemEntry* getItemEntryById(int itemId) { return items.getById(itemId); }
    ItemEntry* getItemEntryByIndex(int index, int = 0) { return items.getByIndex(index); }
    int getItemIndexById(int itemId) const { return items.getIndex(itemId); }
    ItemEntry* getItemByHeroIDAndItemGenre(int heroId, int genre);
    PieceEntry* getPieceEntryById(int pieceId) { return pieces.getById(pieceId); }
    PieceEntry* getPieceEntryByIndex(int index, int = 0) { return pieces.getByIndex(index); }
    PieceEntry* getPieceEntryByPieceType(int itemType);
    int getPieceIDByPieceType(int itemType);

    int getItemCount(int genre) const; // genre 4 counts all
    int getItemCountByType(int itemType) const;
    int getItemCountByGrade(int grade, bool orMore) const;
    int getNewItemCount() const;
    int getNewPieceCount() const;
    int getPieceCount() const { return pieces.getCount(); }
    bool isItemFull() const { return items.getCount() >= 390; } // the store itself has some room left
    bool isPeiceFull() const { return pieces.isFull(); }
    bool isHasItemEquip() const; // whether some item is free to wear
    bool isHeroEquipItem(int heroId) const;
    bool getNoEquipItemCount(int genre) const; // whether some item of the genre is free to wear
    /// 0 usable, 1 locked, 2 worn.
    int checkInvalidType(int itemId, bool warn);
    bool isItemAdvancable(int itemId);
    int getAdvanceItemCount();
    /// The spare items of grade 1, counted by type.
    const std::map<std::string, int>& getItemTypeDic();
    int getItemFighting(const ItemEntry& item) const;
    std::vector<int> getHeroMasterEquipType(int originType);
    /// Which master items of the hero's origin the hero wears.
    std::vector<int> isEquipMaster(int heroId);

    /// Sorts indexes of the bag by one of the orders 0 to 7.
    void sortItem(std::vector<int>& indexes, int order);
    void sortPieceBag(std::vector<int>& indexes) const;
    /// Fills the list with all pieces first.
    void sortPieceByCount(std::vector<int>& indexes) const;

    /// The best item for the attribute that the hero's kind uses, free or worn by the hero.
    ItemEntry* getMostFitEquipItem(int heroType, int genre, int heroId);
    /// The free item with the highest fighting value for the hero.
    ItemEntry* getMostFingtingEquipItem(int heroType, int genre);

    /// From this copy only.
    void removeItem(int itemId) { items.remove(itemId); }

    EntryList<ItemEntry, kMaxItems> items;
    EntryList<PieceEntry, kMaxPieces> pieces;

private:
    void processItemList(unsigned, const void*, unsigned);
    void processItemOperateAdd(unsigned, const void*, unsigned);
    void processItemOperateFlush(unsigned, const void*, unsigned);
    void processItemOperateRemove(unsigned, const void*, unsigned);
    void processPieceList(unsigned, const void*, unsigned);
    void processPieceOperateAdd(unsigned, const void*, unsigned);
    void processPieceOperateFlush(unsigned, const void*, unsigned);
    void processPieceOperateRemove(unsigned, const void*, unsigned);
    void processItemBatchChangeFlag(unsigned, const void*, unsigned);
    void processItemBatchRemove(unsigned, const void*, unsigned);

    int fightHeroType = 0;
    bool isSalePending = false; // the sale's own answer announces the first removal
    std::map<std::string, int> itemTypeCounts;

    static const Incoming<ItemProcessor> kIncoming[];
};

inline ItemProcessor& itemBag() { return *ItemProcessor::sharedItemProcessor(); }
