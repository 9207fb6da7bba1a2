/*
 * Declares the client's handler for nations, officials, peerage and post duels: request methods go
 * out, and what the server tells is kept in public fields that other code reads directly. The
 * requests return nothing, so a caller can't take an answer from them; data comes in through the
 * private process methods, which take a raw record and its length. The getters and checks then
 * work on that kept state, which is why their answers are only as fresh as the last record.
 */
#pragma once

#include "Game/Protocol/EntryList.h"
#include "Game/Protocol/GuildRecords.h"
#include "Game/Protocol/NationRecords.h"

#include <string>

// Declared by name only, because the two peerage getters below deal in pointers; a source that
// reads their fields has to include the full definition itself.
struct PeeragePortraitConfig;
struct PeerageTaskConfig;

/// The nations, one for each camp: their level, officials, members and store; the player's peerage; nation duels.
class NationProcessor : public SharedProcessor<NationProcessor> {
public:
    static NationProcessor* sharedNationProcessor();

    virtual int init();
    void clear();

    // --- The nation ---

    void requestEvolutionLevelUp();
    void requestNationAnnounce(const char* text);
    void requestNationLog();
    void requestMemberList();
    void requestMemberLock(int playerId);
    void requestMemberOpen(int playerId);
    void requestNationStoreData();
    void requestBuyNationStoreItem(int goodsId);
    void requestNationScoreInfo(int camp);
    NationEntry* getNationEntryByCamp(int camp); // null for a camp without nation
    bool isNationStoreCoolTime() const { return false; }

    // --- Officials and cantons ---

    void requestNationOfficialCantonOpen(int cityId);
    void requestNationOfficialCantonCancel(int cityId);
    void requestNationOfficialApplyRequest(int postId);
    void requestNationOfficialResignRequest();
    void requestNationOfficialAppointPlayerList();
    // The player comes first and the post second. Both are int, so a swapped call compiles without
    // a word.
    void requestNationOfficialAppointRequest(int playerId, int postId);
    void requestNationOfficialDismissRequest(int postId);
    void requestNationOfficialReplace(int postId);
    // These append to the list.
    void getOfficialEntryByCamp(int camp, std::vector<OfficialEntry*>& list);
    // By the rule in the records, central posts have an officialType above 3: general 4,
    // chancellor 5 and ruler 6. Types 1 to 3 belong to a city.
    void getCentralOfficialEntryByCamp(int camp, std::vector<OfficialEntry*>& list);
    void getOfficialEntryByCityId(int cityId, std::vector<OfficialEntry*>& list);
    OfficialEntry* getOfficialEntryByPlayerId(int playerId); // null for nobody
    bool isMeCantonable() const;
    int getCantonCount(int camp) const; // established
    std::string getOfficialName(int officialType) const;
    std::string getOfficialName(int officialType, int cityId) const; // with the city, when the post belongs to one
    /// Whether the player is strong enough to take a post from its holder; if not, a tip says why.
    bool isNationOfficialReplacable(int fighting, int exploit) const;

    // --- Peerage ---

    void requestPeerageCount();
    void requestPeeragePlayer(int peerage);
    void requestPeerageSalaryReceive();
    void requestPeerageChangePortrait(int portraitId);
    void requestPeerageTaskFinish(int taskId);
    void requestPeerageLevelUp();
    // The caller owns the returned vector but not the configs it points to, which are const.
    std::vector<const PeerageTaskConfig*> getPeerageTasks(int peerage) const;
    std::vector<const PeeragePortraitConfig*> getPeeragePortraits() const;
    PeerageTaskEntry* getPeerageTaskEntryById(int taskId) { return peerageTasks.getById(taskId); }
    int getPeerageTaskProgress() const; // percent
    /// 4 not met, 5 met, 6 completed. The checks of one condition return 4 or 5.
    int isPeerageTaskFinished(int taskId) const;
    // The answers are PeerageTaskState values, not booleans. Both 4 and 5 count as true in a plain
    // condition, so compare with kPeerageTaskMet to learn whether the condition holds.
    int checkTaskFinishBuildingUp(int taskId) const;
    int checkTaskFinishHeroGrade(int taskId) const;
    int checkTaskFinishHeroCount(int taskId) const;
    int checkTaskFinishItemGrade(int taskId) const;
    int checkTaskFinishDuplicatePass(int taskId) const;
    int checkTaskFinishPrestige(int taskId) const;

    // --- Duels for a post ---

    void requestChallenge(int postId);
    void requestCancelChallenge();
    void requestFinishDeploy();
    void requestPvPBattleRetreat();

    // Indexes run from 0 to 7 while camps run from 1 to 8, so a camp isn't an index: camp 8 would
    // lie past the end. Use getNationEntryByCamp().
    NationEntry nations[8] {}; // camps 1 to 8
    char announcement[256] {};
    EntryList<NationMemberEntry, 100> members;
    EntryList<OfficialEntry, 500> officials;
    EntryList<PlayerOfficial, 100> candidates;
    EntryList<NationLogEntry, 100> log;
    EntryList<NationGoods, 100> storeGoods;
    // The empty braces leave id at its default of 315 and set the cities, box level and end time
    // to 0.
    S2CCountrySurprise countrySurprise {};
    S2CCountrySurprise versusSurprise {}; // the server doesn't tell it
    // Held by value, so a later change to the officials doesn't alter it. Before a challenge its
    // playerId is 0, which in an OfficialEntry means vacant.
    OfficialEntry challengeTarget {}; // whom the player challenges
    EntryList<PeerageCountEntry, 30> peerageCounts;
    EntryList<PeeragePlayerEntry, 30> peeragePlayers;
    EntryList<PeerageTaskEntry, 20> peerageTasks;

private:
    void processNationEntryList(unsigned, const void*, unsigned);
    void processOfficialList(unsigned, const void*, unsigned);
    void processNationSync(unsigned, const void*, unsigned);
    void processOfficialSync(unsigned, const void*, unsigned);
    void processNationOfficialAppointPlayerListResponse(unsigned, const void*, unsigned);
    void processNationLogResponse(unsigned, const void*, unsigned);
    void processMemberList(unsigned, const void*, unsigned);
    void processNationStoreGoodsList(unsigned, const void*, unsigned);
    void processCountrySurpriseSync(unsigned, const void*, unsigned);
    void processNationScoreInfoSync(unsigned, const void*, unsigned) { }
    void processNationPeerageCountResponse(unsigned, const void*, unsigned);
    void processNationPeeragePlayerResponse(unsigned, const void*, unsigned);
    void processNationPeeragePortraitChange(unsigned, const void*, unsigned);
    void processNationPeerageTaskList(unsigned, const void*, unsigned);
    void processSelfDispatchHeros(unsigned, const void*, unsigned);
    void processOtherDispatchHeros(unsigned, const void*, unsigned);
    void processSelfDeployHeros(unsigned, const void*, unsigned);
    void processOtherDeployHeros(unsigned, const void*, unsigned);

    // As a static member the table may name the private handlers above; its length is left to the
    // definition.
    static const Incoming<NationProcessor> kIncoming[];
};

// Dereferences without a check, so it relies on sharedNationProcessor() returning an object.
inline NationProcessor& nations() { return *NationProcessor::sharedNationProcessor(); }
