#pragma once

#include "Game/Protocol/EntryList.h"
#include "Game/Protocol/MagicItemRecords.h"

/// The bag of props.
class MagicItemProcessor : public SharedProcessor<MagicItemProcessor> {
public:
    static MagicItemProcessor* sharedMagicItemProcessor();

    virtual int init();
    void clear();
    void onPlayerLogin();

    void requestAllMagicItems();
    /// `choice` is the option taken from a choice prop, else 0.
    void requestUseMagicItem(int uid, int count, int choice);
    void requestSaleMagicItem(int uid);
    void requestPropFastUse(int propType, int count);
    void requestPropFastBuyAndUse(int propType);

    int getCount() const { return props.getCount(); }
    PropEntry* getPropEntryById(int uid) { return props.getById(uid); }
    int getPropIndexById(int uid) const { return props.getIndex(uid); }
    PropEntry* getPropEntryByIndex(int index, int = 0) { return props.getByIndex(index); }
    int getItemCount(int propType) const;
    int getNewPropCount() const;
    /// Sorts bag indexes for display.
    void sort(std::vector<int>& indexes) const;

    /// The answer of a use or a sale, which the player handler receives.
    void processMagicItemAward(unsigned id, const void* record, unsigned length);

    EntryList<PropEntry, kMaxProps> props;

private:
    void processMagicItemList(unsigned, const void*, unsigned);
    void processAddMagicItem(unsigned, const void*, unsigned);
    void processFlushMagicItem(unsigned, const void*, unsigned);
    void processRemoveMagicItem(unsigned, const void*, unsigned);

    static const Incoming<MagicItemProcessor> kIncoming[];
};

inline MagicItemProcessor& propBag() { return *MagicItemProcessor::sharedMagicItemProcessor(); }
