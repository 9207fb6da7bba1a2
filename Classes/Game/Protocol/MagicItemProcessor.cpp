/*
 * Mirrors the props that the server says the player holds. A full list replaces the bag, and later
 * records add, overwrite or remove one entry by its uid, after which post() tells the listeners.
 * The request methods just send, so the bag stays as it is until a record comes in. init() has to
 * run first, because it connects the handlers.
 */
#include "Game/Protocol/MagicItemProcessor.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/PropTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/SortByKeys.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/TipsManager.h"

const Incoming<MagicItemProcessor> MagicItemProcessor::kIncoming[] = {
    { 83, &MagicItemProcessor::processMagicItemList },
    { 84, &MagicItemProcessor::processAddMagicItem },
    { 86, &MagicItemProcessor::processRemoveMagicItem },
    { 85, &MagicItemProcessor::processFlushMagicItem },
};

MagicItemProcessor* MagicItemProcessor::sharedMagicItemProcessor() { return shared(); }

int MagicItemProcessor::init()
{
    // Clearing first lets init() run again without the handlers still being registered from the
    // time before.
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void MagicItemProcessor::clear()
{
    unregisterIncoming(kIncoming);
    props.clear();
}

void MagicItemProcessor::onPlayerLogin()
{
    for (const PropEntry& prop : props)
        TipsManager::sharedConfigTipsManager()->addNewMagicItem(&prop);
}

void MagicItemProcessor::requestAllMagicItems() { sendWords(76); }

void MagicItemProcessor::requestUseMagicItem(int uid, int count, int choice) { sendWords(77, uid, count, choice); }

void MagicItemProcessor::requestSaleMagicItem(int uid) { sendWords(78, uid); }

void MagicItemProcessor::requestPropFastUse(int propType, int count) { sendWords(247, propType, count); }

void MagicItemProcessor::requestPropFastBuyAndUse(int propType) { sendWords(248, propType); }

// A type may lie in several stacks: two stacks of 5 and 3 give 8. Entries with a uid below 1 are
// not counted.
int MagicItemProcessor::getItemCount(int propType) const
{
    int total = 0;
    for (const PropEntry& prop : props)
        if (prop.uid >= 1 && prop.propType == propType)
            total += prop.count;
    return total;
}

// Counts entries, not pieces: a new stack of 20 adds 1.
int MagicItemProcessor::getNewPropCount() const
{
    return static_cast<int>(
        std::count_if(props.begin(), props.end(), [](const PropEntry& prop) { return prop.isNew == 1; }));
}

void MagicItemProcessor::sort(std::vector<int>& indexes) const
{
    // Earlier keys outweigh later ones. Props without a table row get 1 instead of 0 and go last,
    // and new props lead the rest. Types 2001 to 2016 take -100 in place of their genre, so they
    // come before a genre of 5, whose key is -5. The uid settles ties between stacks of one type.
    sortByKeys(indexes, [this](int index) {
        const PropEntry& prop = props.begin()[index];
        const auto* config = findConfig<PropMainConfig>(prop.propType);
        const bool isFirst = prop.propType >= 2001 && prop.propType <= 2016;
        return std::array { config ? 0 : 1, descending(prop.isNew), config && !isFirst ? -config->genre : -100,
            config ? -config->buyPrice : 0, +prop.propType, descending(prop.uid) };
    });
}

void MagicItemProcessor::processMagicItemAward(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CCommonAwardResult>(record, length))
        post(kPropUsed, arrived);
}

void MagicItemProcessor::processMagicItemList(unsigned, const void* record, unsigned length)
{
    if (props.replace(record, length))
        post(kPropsChanged);
}

void MagicItemProcessor::processAddMagicItem(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CPropEntry>(record, length);
    if (!arrived || !props.append(arrived->prop))
        return;
    TipsManager::sharedConfigTipsManager()->addNewMagicItem(&arrived->prop);
    const int propType = arrived->prop.propType;
    post(kPropsChanged);
    post(kContentTipsChanged);
    if (propType == 9001 || propType == 9002)
        post(kSpecialPropArrived);
}

void MagicItemProcessor::processFlushMagicItem(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CPropEntry>(record, length);
    // An unknown uid changes nothing and posts nothing. A known entry is overwritten where it
    // lies, so its index stays the same.
    if (PropEntry* held = arrived ? getPropEntryById(arrived->prop.uid) : nullptr) {
        *held = arrived->prop;
        post(kPropsChanged);
    }
}

void MagicItemProcessor::processRemoveMagicItem(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPropEntry>(record, length)) {
        props.remove(arrived->prop.uid);
        post(kPropsChanged);
    }
}
