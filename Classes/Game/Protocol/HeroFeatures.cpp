/*
 * Covers one part of HeroProcessor: requests leave as a few words or as a filled record, and
 * handlers check what arrives, store it and in many cases post a message. The open hero list is
 * the source of two derived lists, openHeroTypes and linkedHeroTypes; getDrableHeroPack builds
 * them, and getHeroLinkList and getHeroCampList read them, so these two give useful results only
 * after the open list has arrived. Souls are kept in soulList and sorted through lists of indexes,
 * not by moving the entries. Teams and saved groups go out through the same sendTeam.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/SortByKeys.h"
#include "Game/Runtime/Post.h"

#include <array>
#include <numeric>

// Draws, souls, the pursue list, saved groups, and the requests that change heroes.

static bool contains(const std::vector<int>& list, int value)
{
    return std::find(list.begin(), list.end(), value) != list.end();
}

// --- Draws ---

void HeroProcessor::requestDrawHero(int kind, int) { sendWords(315, kind); }

// A negative camp is sent as 0.
void HeroProcessor::requestDrawSaveSearch(int camp) { sendWords(316, std::max(camp, 0)); }

int HeroProcessor::getDrawCardCostCount(int kind) const
{
    // Kinds 0 to 5 use the initial values 13 to 18, so kind 2 reads number 15. Any other kind
    // gives -1, which callers must not take for a price.
    return kind >= 0 && kind <= 5 ? Figure::getInstance()->getInitValue(13 + kind) : -1;
}

void HeroProcessor::processDrawCardSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CDrawCardState>(record, length))
        player().drawCard = *arrived;
}

// The answer type is given explicitly by the caller, and the message must be of the same type, so
// a single draw cannot be paired with the message of a set by mistake.
template <class Answer> static void answerDraw(const void* record, unsigned length, Message<Answer> message)
{
    // Comes before the record is checked, so that an unreadable answer ends the wait too.
    endWait();
    const auto* answer = readRecord<Answer>(record, length);
    if (!answer)
        return;
    // Only result 0 is a draw and is passed on. Results 1 to 3 show the texts 975 to 977, and any
    // other result passes silently.
    if (answer->result == 0)
        post(message, answer);
    else if (answer->result >= 1 && answer->result <= 3)
        showMessageWarn(974 + answer->result);
}

void HeroProcessor::processDrawCardResponseSingle(unsigned, const void* record, unsigned length)
{
    answerDraw<S2CDrawCardSingle>(record, length, kHeroDrawn);
}

void HeroProcessor::processDrawCardResponseSet(unsigned, const void* record, unsigned length)
{
    answerDraw<S2CDrawCardSet>(record, length, kHeroesDrawn);
}

void HeroProcessor::processHeroOpenList(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CHeroOpenList>(record, length)) {
        // Has to be stored first, since getDrableHeroPack takes no argument and reads this member.
        openHeroList = *arrived;
        getDrableHeroPack();
    }
}

void HeroProcessor::getDrableHeroPack()
{
    // The count comes from the record. Without the clamp a larger one would make assign read past
    // the end of heroTypes.
    const int count = std::clamp<int>(openHeroList.count, 0, std::size(openHeroList.heroTypes));
    openHeroTypes.assign(openHeroList.heroTypes, openHeroList.heroTypes + count);
    linkedHeroTypes.clear();
    for (const HeroLinkConfig* link : allConfigs<HeroLinkConfig>()) {
        const bool isFirstOpen = contains(openHeroTypes, link->heroType1);
        // Both ends open or neither open gives equal answers and is skipped; only a link with
        // exactly one open end adds a hero. With 10 and 11 open, the link 10–20 adds 20, while
        // 10–11 and 30–31 add nothing.
        if (isFirstOpen == contains(openHeroTypes, link->heroType2))
            continue;
        const int other = isFirstOpen ? link->heroType2 : link->heroType1;
        // A hero linked to several open ones is listed once.
        if (!contains(linkedHeroTypes, other))
            linkedHeroTypes.push_back(other);
    }
    // Sorts by camp, then by star with the highest first, hence the minus sign. Types without a
    // config get 1 as their first key and go to the end. Both arrays need the same length, or the
    // conditional has no common type.
    sortByKeys(openHeroTypes, [](int heroType) {
        const auto* config = findConfig<HeroConfig>(heroType);
        return config ? std::array { 0, config->camp, -config->star } : std::array { 1, 0, 0 };
    });
}

// Finds heroes up to two links away: first the direct partners, then the partners of those that
// are open. Direct ones come first in the result.
std::vector<int> HeroProcessor::getHeroLinkList(int heroType) const
{
    // The second step is collected apart because it loops over direct; pushing into direct there
    // would invalidate the loop's iterators.
    std::vector<int> direct, second;
    for (const HeroLinkConfig* link : allConfigs<HeroLinkConfig>()) {
        if (link->heroType1 == heroType)
            direct.push_back(link->heroType2);
        else if (link->heroType2 == heroType)
            direct.push_back(link->heroType1);
    }
    for (const HeroLinkConfig* link : allConfigs<HeroLinkConfig>())
        for (const int partner : direct) {
            if (!contains(openHeroTypes, partner) || (link->heroType1 != partner && link->heroType2 != partner))
                continue;
            const int other = link->heroType1 == partner ? link->heroType2 : link->heroType1;
            // Heroes that are neither open nor linked to an open one are left out, as are those
            // found before.
            if ((contains(openHeroTypes, other) || contains(linkedHeroTypes, other)) && !contains(direct, other)
                && !contains(second, other))
                second.push_back(other);
        }
    direct.insert(direct.end(), second.begin(), second.end());
    // With an open partner the hero has already come back through that partner's link. Otherwise
    // it is added here, so the result holds it in any case and is never empty.
    if (!contains(direct, heroType))
        direct.push_back(heroType);
    return direct;
}

// Open types come first in their sorted order, then the linked ones. No check for duplicates is
// needed, because linkedHeroTypes takes only types that are not open.
std::vector<int> HeroProcessor::getHeroCampList(int camp) const
{
    std::vector<int> types;
    for (const std::vector<int>* list : { &openHeroTypes, &linkedHeroTypes })
        for (const int heroType : *list)
            if (const auto* config = findConfig<HeroConfig>(heroType); config && config->camp == camp)
                types.push_back(heroType);
    return types;
}

// --- Souls ---

void HeroProcessor::requestAllSouls() { sendWords(74); }

void HeroProcessor::requestComposeSoul(int soulId) { sendWords(75, soulId); }

void HeroProcessor::processSoulList(unsigned, const void* record, unsigned length) { soulList.replace(record, length); }

void HeroProcessor::processSoulOperateAdd(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CSoulEntry>(record, length);
    // The payload is the id of the new soul, and it is posted only if the list took the entry.
    if (arrived && soulList.append(arrived->soul))
        post(kSoulsChanged, &arrived->soul.soulId);
}

void HeroProcessor::processSoulOperateFlush(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CSoulEntry>(record, length);
    // A soul that is not held is ignored: a flush changes entries but does not add them.
    SoulEntry* held = arrived ? getSoulEntryById(arrived->soul.soulId) : nullptr;
    if (!held)
        return;
    *held = arrived->soul;
    const auto* config = findConfig<HeroConfig>(held->heroType);
    // Here the payload is the soul's id only when it has enough pieces, otherwise -1. If the
    // config asks for 30, a count of 29 posts -1 and a count of 30 posts the id. A missing config
    // also gives -1.
    const int completed = config && held->count >= config->soul ? held->soulId : -1;
    post(kSoulsChanged, &completed);
}

void HeroProcessor::processSoulOperateRemove(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CSoulEntry>(record, length)) {
        soulList.remove(arrived->soul.soulId);
        // The id is taken from the record, not from the removed entry, so it is still valid after
        // the removal.
        post(kSoulsChanged, &arrived->soul.soulId);
    }
}

// Gives a pointer into soulList, or null. It should not be kept while further soul records can
// change the list.
SoulEntry* HeroProcessor::getSoulEntryByHeroType(int heroType)
{
    // Types of 0 or less find nothing, even if an entry should hold such a value.
    if (heroType > 0)
        for (SoulEntry& soul : soulList)
            if (soul.heroType == heroType)
                return &soul;
    return nullptr;
}

int HeroProcessor::getSoulIDByHeroType(int heroType)
{
    const SoulEntry* soul = getSoulEntryByHeroType(heroType);
    // Callers have to treat -1 as no soul.
    return soul ? soul->soulId : -1;
}

int HeroProcessor::getNewSoulCount() const
{
    return static_cast<int>(
        std::count_if(soulList.begin(), soulList.end(), [](const SoulEntry& soul) { return soul.isNew == 1; }));
}

// Reorders the indexes it is given and adds none, so the caller may pass a filtered selection.
// Each index must be within soulList, as the access below is not checked.
void HeroProcessor::sortSoulBag(std::vector<int>& indexes) const
{
    sortByKeys(indexes, [this](int index) {
        const SoulEntry& soul = soulList.begin()[index];
        const auto* config = findConfig<HeroConfig>(soul.heroType);
        // Complete souls come first: with 30 needed, a count of 30 gives key 0 and 29 gives key 1.
        // Then follow the higher degree, the higher count and the lower id; souls without a config
        // come last.
        return config
            ? std::array { 0, soul.count < config->soul ? 1 : 0, -config->degree, descending(soul.count), config->id }
            : std::array { 1, 0, 0, 0, 0 };
    });
}

void HeroProcessor::sortSoulByCount(std::vector<int>& indexes) const
{
    // Whatever the caller had in the vector is overwritten: it becomes 0, 1, 2 and so on, one
    // index for each soul, before it is sorted.
    indexes.resize(static_cast<size_t>(getSoulCount()));
    std::iota(indexes.begin(), indexes.end(), 0);
    sortByKeys(indexes, [this](int index) {
        const SoulEntry& soul = soulList.begin()[index];
        const auto* config = findConfig<HeroConfig>(soul.heroType);
        // The count matters only as complete or not; within each half the star decides, then the
        // id.
        return config ? std::array { 0, soul.count < config->soul ? 1 : 0, -config->star, config->id }
                      : std::array { 1, 0, 0, 0 };
    });
}

// --- Pursue list ---

void HeroProcessor::requestPursueHero(std::vector<int> heroTypes)
{
    // The record needs exactly five types, and the indexing below relies on them: 7 and 9 become
    // 7, 9, 0, 0, 0, and a sixth type is dropped. The vector is a copy, so the caller's own stays
    // unchanged.
    heroTypes.resize(5);
    sendWords(324, heroTypes[0], heroTypes[1], heroTypes[2], heroTypes[3], heroTypes[4]);
}

void HeroProcessor::processPursueList(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPursueList>(record, length))
        pursueList = *arrived;
    post(kPursueListChanged);
}

bool HeroProcessor::isInPursueList(int heroType) const
{
    return std::count(std::begin(pursueList.heroTypes), std::end(pursueList.heroTypes), heroType) > 0;
}

// --- Saved groups ---

static void limitCount(HeroGroupRecord& group)
{
    // The count is used as a loop bound over heroIds, so it is kept between 0 and the size of that
    // array before anybody reads the group.
    group.count = std::clamp<int>(group.count, 0, std::size(group.heroIds));
}

void HeroProcessor::processHeroGroupAllList(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CHeroGroupList>(record, length)) {
        heroGroupList = *arrived;
        // Works on the stored copy, since the arrived record is const, and before the message goes
        // out.
        std::ranges::for_each(heroGroupList.groups, limitCount);
        post(kHeroGroupsArrived);
    }
}

void HeroProcessor::processHeroGroupGroupSync(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CHeroGroup>(record, length);
    if (!arrived)
        return;
    // Replaces the group with the same id and stops there. If no group has this id, nothing is
    // stored and nothing is posted.
    for (HeroGroupRecord& group : heroGroupList.groups)
        if (group.groupId == arrived->group.groupId) {
            group = arrived->group;
            limitCount(group);
            return post(kHeroGroupChanged);
        }
}

/// A team and a group have their heroes in the same three arrays.
template <class Team> static void sendTeam(int id, int mission, int groupId, const Team& team)
{
    RequestSaveTeam request { .id = id, .mission = mission, .groupId = groupId, .count = team.count, .heroes = {} };
    // Must come before the loop and the length below, which both trust it; the request has room
    // for five heroes.
    request.count = std::clamp<int>(request.count, 0, 5);
    for (int i = 0; i < request.count; ++i)
        request.heroes[i] = { team.heroIds[i], team.rows[i], team.columns[i] };
    // Only the used rows are sent: two heroes give the head and two rows, none gives the head
    // alone.
    sendRecord(request, offsetof(RequestSaveTeam, heroes) + static_cast<size_t>(request.count) * sizeof(DeployedHero));
}

// Sends editGroup but leaves heroGroupList as it is; storeEditGroup copies the edited group into
// the list.
void HeroProcessor::requestHeroGroupDispatchSave(int) { sendTeam(317, 0, editGroup.groupId, editGroup); }

void HeroProcessor::storeEditGroup()
{
    // A slot outside the list, such as -1, makes this do nothing.
    if (editGroupSlot >= 0 && editGroupSlot < static_cast<int>(std::size(heroGroupList.groups)))
        heroGroupList.groups[editGroupSlot] = editGroup;
}

void HeroProcessor::requestHeroGroupChangeName(int groupId, const char* name)
{
    RequestHeroGroupName request { .groupId = groupId };
    setField(request.name, name);
    sendRecord(request);
}

// --- Requests that change heroes ---

void HeroProcessor::requestAllHeros() { sendWords(11, 0); }

void HeroProcessor::requestSaveDeployResult(int mission, int groupId)
{
    // Sends the team that the mission holds at this moment, so changes have to be stored there
    // before the call.
    sendTeam(10, mission, groupId, user().getMission(mission));
}

// The parameter is a reference to an array of exactly five, so a list of another size does not
// compile.
static void sendWithMaterials(int id, int heroId, const int (&materials)[5])
{
    RequestWithMaterials request { .id = id, .targetId = heroId, .materials = {} };
    std::copy(std::begin(materials), std::end(materials), request.materials);
    sendRecord(request);
}

void HeroProcessor::requestUpgradeHero(int heroId, const LevelOfferingsList* list)
{
    // An empty list sends nothing; requestAdvanceHero has no such check. The list itself must not
    // be null.
    if (list->count != 0)
        sendWithMaterials(12, heroId, list->heroIds);
}

void HeroProcessor::requestAdvanceHero(int heroId, const GradeOfferingsList* list)
{
    sendWithMaterials(13, heroId, list->heroIds);
}

void HeroProcessor::requestEquipItems(const HeroItems* items) { sendRecord(RequestEquipItems { .items = *items }); }

static void sendBatch(int id, const SelectHeroNodeList& list)
{
    RequestBatch request { .id = id, .selected = {} };
    // Copies the whole array and not just the places in use, so selected has to be at least as
    // long as heroIds.
    std::copy(std::begin(list.heroIds), std::end(list.heroIds), request.selected);
    sendRecord(request);
}

// Selling and locking share one layout and differ only in the id, 15 or 16.
void HeroProcessor::requestBatchSellHero(const SelectHeroNodeList* list) { sendBatch(15, *list); }

void HeroProcessor::requestBatchLockHero(const SelectHeroNodeList* list) { sendBatch(16, *list); }

void HeroProcessor::requestDegradeHero(int heroId) { sendWords(17, heroId); }

void HeroProcessor::requestDelevelHero(int heroId) { sendWords(18, heroId); }

void HeroProcessor::requestChangeHero(int heroId, int targetType, int) { sendWords(19, heroId, targetType); }

void HeroProcessor::requestRebornHero(int heroId, int targetType) { sendWords(20, heroId, targetType); }

void HeroProcessor::requestCompositeHero(std::vector<int> heroIds, hero_degree degree)
{
    // Always five ids, so the degree stays the last word: 4, 8 and 9 are sent as 4, 8, 9, 0, 0 and
    // then the degree.
    heroIds.resize(5);
    sendWords(21, heroIds[0], heroIds[1], heroIds[2], heroIds[3], heroIds[4], degree);
}

void HeroProcessor::requestChangeNewHero(int heroId, int targetType) { sendWords(378, heroId, targetType); }

// This and the next two requests send just the hero's id and change nothing in the stored hero.
void HeroProcessor::requestHeroTacticOpen(int heroId) { sendWords(400, heroId); }

void HeroProcessor::requestHeroTacticFlush(int heroId) { sendWords(401, heroId); }

void HeroProcessor::requesHeroTacticClear(int heroId) { sendWords(402, heroId); }
