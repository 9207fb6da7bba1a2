/*
 * Declares the one shared object that holds the client's copy of the guild data, with the requests
 * and the handlers that belong to it. A request such as requestInfo only sends; the data changes
 * later, when a record whose id is in kIncoming reaches its process method. Callers therefore ask,
 * wait for the message and then read the public members. init() has to run before any of these
 * records can be handled, and after clear() none is handled until the next init().
 */
#pragma once

#include "Game/Protocol/EntryList.h"
#include "Game/Protocol/GuildRecords.h"
#include "Game/Protocol/GuildSupplyRecords.h"
#include "Game/Protocol/GuildWorkRecords.h"
#include "Game/Protocol/NationRecords.h"

/// The player's guild and all others; the timed works that members shorten, and what they give each other.
/// The letters and the strategy of the nation are kept here too.
class GuildProcessor : public SharedProcessor<GuildProcessor> {
public:
    static GuildProcessor* sharedGuildProcessor();

    // Can be called again: it unregisters the handlers through clear() before it registers them,
    // and returns 1.
    virtual int init();
    // Resets only info and appliedGuilds and unregisters the handlers; the entry lists stay as
    // they are.
    void clear();

    // --- The guild ---

    void requestCreate(int flag, const char* name, const char* announcement);
    // Mind the order of the two ints: minLevel comes before needsApproval here, but after it in
    // RequestGuildConfig.
    void requestConfig(int flag, int minLevel, int needsApproval, const char* announcement);
    // Returns before there is an answer; info is filled by processInfo when record 328 arrives.
    void requestInfo();
    void requestList();
    void requestAppliedRequest();
    void requestApplyList();
    void requestApplyRefuse(int playerId);
    void requestApplyApprove(int playerId);
    void requestJoin(int guildId);
    // The answer replaces members whichever guild was asked for, so a caller who needs the own
    // guild's members has to ask again after looking at another guild.
    void requestMemberList(int guildId); // 0 or less: the own guild
    /// 1 become master, 2 make master, 3 make and 4 unmake vice master, 5 expel.
    void requestMemberOperation(int playerId, int operation, int);
    void requestLeave();
    void requestDismiss();
    void requestGuildLog();
    void requestRankingFightingTopList();
    void requestHostingUse();
    void requestCountrywarSign(int) { }
    void requestRankingLevelTopList() { }
    void requestGuildLevelup(int) { }

    bool isInGuild() const;
    // Without an argument the question is about the player, who must also be in a guild; the
    // static form with the same name judges any post.
    bool isGuildMaster() const;
    bool isGuildManager() const;
    // Takes a post such as MemberEntry::post, so it also works for rows of other members. It does
    // not check whether there is a guild.
    static bool isGuildMaster(int post) { return post == kGuildMaster; }
    // Accepts 1 and 2, the vice master and the master; an ordinary member with 0 is refused.
    static bool isGuildManager(int post) { return post == kGuildViceMaster || post == kGuildMaster; }
    /// A master who has been away for more than three days.
    bool canImpeachMaster(int lastLogin) const;
    // Compares the country war state with the truce, while isInGuildSupplyCountryState asks the
    // player's own test; the two are not interchangeable.
    bool isInCountryWar() const;
    bool isInGuildSupplyCountryState() const;
    bool isInMinister() const { return true; }
    void clearCountryStage() { }

    // --- Works ---

    void requestGuildWorkHelpFlag(int workId); // ask for help with an own work
    void requestGuildWorkHelpList();
    void requestGuildWorkHelpAssist(int workId);
    void requestGuildWorkHelpAssistAll();

    // --- Technologies, gifts, letters, strategy ---

    void requestGuildTechList();
    void requestDonateTech(int techId, int kind);
    void requestRecommendTech(int techId, int isRecommended);
    void requestGuildGiftList();
    void requestReceiveGuildGift(int giftId);
    void requestReceiveAllGuildGift();
    void requestRemoveGuildGift(int giftId);
    void requestRemoveAllInvalidGuildGifts();
    void requestGuildLetterList();
    void requestGuildLetterSubmit(const char* text);
    void requestGuildLetterRemove(int letterId);
    void requestNationLetterList();
    void requestNationLetterSubmit(const char* text);
    void requestNationLetterRemove(int letterId);
    void requestStrategyUnits();
    void requestStrategyPublish(int slot, int strategyType, int cityId);
    void requestStrategyCancel(int slot);
    int getGuildTechRecommendCount() const;
    int getGuildGiftCount() const; // not received
    /// Whether one of the three strategy targets is this city.
    bool isStrategyTarget(int cityId) const;

    // --- Packets, supplies, tasks ---

    // Peerage as the guild once showed it. NationProcessor has it now, and takes the answers.
    void requestOfficialCount();
    void requestOfficialPlayer(int peerage);
    void requestSignAward();

    void requestPacketList();
    void requestPacketRecieve(int packetId);
    void requestPacketRecieveView(int packetId);
    void requestPacketPublish(int packetType);
    void requestPacketHistory();
    void requestPacketRanking(int kind);
    void requestGuildSupplySupplyList();
    void requestGuildSupplyReceiveList();
    /// Takes four items.
    void requestGuildSupplySupply(int first, int second, int third, const std::vector<GuildSupplyItem>& items);
    void requestGuildSupplyCancel(int supplyId);
    void requestGuildSupplyReceive(int supplyId);
    void requestGuildSupplyReject(int supplyId);
    void requestGuildSupplyRemove(int supplyId);
    void requestGuildTaskSign();
    void requestGuildTaskAwardReceive(int awardId);
    bool isPacketsActived() const; // one can be taken
    int getGuildSupplyCount() const;
    int calculateSupplyTicket(int kind, int amount) const; // tickets that a supply costs
    void cancelGuildSupplySupplyItem(int supplyId); // the server has agreed
    int getReceiveAbleCount(int taskType, int progress) const; // awards to claim
    bool getOpenAwardBoxAll(int taskType, int progress) const;
    int getGuildTaskCount() const; // awards to claim in all tasks
    void sortGuildTaskList();
    // Being static, it is a plain function that can be handed to a sort without an object.
    static bool compareGuildTaskEntry(const GuildTaskEntry& a, const GuildTaskEntry& b);

    // Starts with id 328 and zeros, and clear() brings it back to that. A guildId of 0 here means
    // that no record has been stored since.
    S2CGuildInfo info {};
    // Always 100 places without a count; readers have to skip the zeros.
    S2CAppliedGuilds appliedGuilds {};
    // Four lists here share kMaxGuildRows. Changing it also changes the size of S2CAppliedGuilds,
    // whose assertion expects 404 bytes: 4 for the id and 100 times 4 for the places.
    EntryList<GuildApplicantEntry, kMaxGuildRows> applicants;
    // Rows of the guild that the last member list was about, which need not be the player's own.
    EntryList<MemberEntry, kMaxGuildRows> members;
    // Sorted anew with each arriving list, by level, fighting and member count, the largest first.
    // An index into it does not outlive the next list.
    EntryList<GuildBase, kMaxGuildRows> guilds;
    // Arrives in the same record as topGuilds and is stored before their message, so the two
    // belong together.
    int ownGuildRank = 0;
    EntryList<GuildRankEntry, 20> topGuilds;
    EntryList<NationLogEntry, kMaxGuildRows> log;

    // Changed one by one through records 243 to 246 and replaced as a whole by 242. An entry
    // looked up here should not be kept across incoming records.
    EntryList<GuildWorkEntry, 50> works; // the player's own
    EntryList<GuildWorkEntry, 100> helpWorks; // of others who asked for help
    // Sent by the server in record 247, not counted from helpWorks.
    int helpCount = 0; // works that the player can help

    EntryList<GuildTechEntry, 100> techs; // those recommended first
    S2CGuildGifts giftHead {};
    EntryList<GuildGiftEntry, 300> gifts;
    int giftKey = 0;
    S2CGuildLetter lastLetter {};
    EntryList<GuildLetterEntry, 30> letters; // of the guild or of the nation, the oldest first
    // Holds three fixed units; a unit is empty when its cityId is 0 or less.
    S2CStrategyUnitsResponse strategy {};

    int packetListValue = 0;
    EntryList<PacketsEntry, 20> packets;
    PacketRankEntry packetHistoryHead {};
    EntryList<PacketsEntry, 20> packetHistory;
    // The kind is used as index, so only 0 and 1 are valid. init() empties both.
    EntryList<PacketRankEntry, 20> packetRanks[2]; // by kind
    EntryList<GuildSupplyEntry, 100> suppliesSent;
    EntryList<GuildSupplyEntry, 100> suppliesReceived;
    EntryList<GuildTaskEntry, 30> tasks;
    EntryList<PeerageCountEntry, 30> officialCounts;
    EntryList<PeeragePlayerEntry, 30> officialPlayers;

private:
    // All handlers have the same signature because kIncoming stores them as one type of member
    // pointer. The first parameter is the record's id, left unnamed where it is not needed.
    void processInfo(unsigned, const void*, unsigned);
    void processList(unsigned, const void*, unsigned);
    void processMemberList(unsigned, const void*, unsigned);
    void processGuildApplied(unsigned, const void*, unsigned);
    void processGuildApplyList(unsigned, const void*, unsigned);
    void processGuildFightingTopList(unsigned, const void*, unsigned);
    void processGuildLogResponse(unsigned, const void*, unsigned);
    void processPlayerOfficialChange(unsigned, const void*, unsigned);
    void processPlayerContendLevelChange(unsigned, const void*, unsigned);
    void processPlayerContendRankingChange(unsigned, const void*, unsigned);
    void processPlayerDungeonLevelChange(unsigned, const void*, unsigned);
    void processPlayerDungeonRankingChange(unsigned, const void*, unsigned);

    void processGuildWorkList(unsigned, const void*, unsigned);
    void processGuildWorkAdd(unsigned, const void*, unsigned);
    void processGuildWorkSync(unsigned, const void*, unsigned);
    void processGuildWorkRemove(unsigned, const void*, unsigned);
    // Also the second half of processGuildWorkRemove, which calls it with the same record. What is
    // added here therefore happens for cancelled works too.
    void processGuildWorkFinish(unsigned, const void*, unsigned);
    void processGuildWorkHelpNotify(unsigned, const void*, unsigned);
    void processGuildWorkHelpList(unsigned, const void*, unsigned);

    void processGuildTechListResponse(unsigned, const void*, unsigned);
    void processGuildGiftInfoResponse(unsigned, const void*, unsigned);
    void processGuildGiftKeySync(unsigned, const void*, unsigned);
    void processGuildLetterNew(unsigned, const void*, unsigned);
    void processGuildLetterList(unsigned, const void*, unsigned);
    void processNationLetterNew(unsigned, const void*, unsigned);
    void processNationLetterList(unsigned, const void*, unsigned);
    void processGuildStrategyResponse(unsigned, const void*, unsigned);
    bool takeLetters(const void* record, unsigned length);

    void processPacketsList(unsigned, const void*, unsigned);
    void processPacketsRecieve(unsigned, const void*, unsigned);
    void processPacketsRecieveReview(unsigned, const void*, unsigned);
    void processPacketsHistory(unsigned, const void*, unsigned);
    void processPacketsRanking(unsigned, const void*, unsigned);
    void processGuildSupplySendList(unsigned, const void*, unsigned);
    void processGuildSupplyReceiveList(unsigned, const void*, unsigned);
    void processGuildTaskListResponse(unsigned, const void*, unsigned);
    void processOfficialCountResponse(unsigned, const void*, unsigned);
    void processOfficialPlayerResponse(unsigned, const void*, unsigned);

    // A member of the class, so it may name the private handlers. Declared without a size: only
    // code behind its definition knows how many entries it has, which is why init() and clear()
    // are in that file.
    static const Incoming<GuildProcessor> kIncoming[];
};

// Dereferences without a check, so it relies on sharedGuildProcessor() returning an object.
inline GuildProcessor& guild() { return *GuildProcessor::sharedGuildProcessor(); }
