#pragma once

#include "Game/Protocol/BattleRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

class Troop;
struct GridPos;

/// How many soldiers the heroes of a battle had at its start and have at its end. The battle scene fills it in.
class BattleStatistics {
public:
    struct Item {
        int heroId = -1; // negative: free
        int startValue = 0;
        int endValue = 0;
    };

    void clear();
    /// Null when the hero has no item on that side. Side 0 is the player's.
    Item* getStatisticsItem(int side, int heroId);
    /// A hero has one item; a side has room for five.
    void createItem(int side, int heroId);

private:
    std::span<Item> itemsOf(int side) { return std::span(items).subspan(side == 0 ? 0 : 5, 5); }

    Item items[10];
};

/// What the last battle brought.
struct BattleReward {
    int32_t battleExp = 0; // of the player
    int32_t battleExtra = 0; // experience of the heroes
    int32_t awardCount = 0;
    AwardExtEntry awards[5] {};

    void clear();
    void take(const AwardExtEntry (&entries)[5], int count);
    /// One more, in the first free place behind the counted ones unless one of them has it already.
    void add(const AwardExtEntry& award);
};

/// Battles: who stands where, and what happens. The server decides; every event goes straight to the board's troops.
class BattleProcessor : public SharedProcessor<BattleProcessor> {
public:
    static BattleProcessor* sharedBattleProcessor();

    virtual int init();
    void clear();

    // A team goes to a battle; the group counts from 1.
    void requestCaptureDispatchFinish(int group);
    void requestBarbarianDispatchFinish(int group);
    void requestTransferRobDispatchFinish(int targetId, int group);
    void requestBanditDispatchFinish(int targetId, int group);
    void requestMercenaryBorrowDispathFinish(int group);
    void requestVersusDispatchFinish(int group);
    void requestEncampRobDispatchFinish(int targetId, int group);
    void requestDevelopRobDispatchFinish() { }

    // It stands on the board.
    void requestCaptureDeployFinish();
    void requestCaptureContinueDeploy();
    void requestConvoyRobDeployFinish();
    void requestBarbarianDeployFinish();
    void requestTransferRobChallengeBattleDeployFinish();
    void requestBanditDeployFinish();
    void requestMercenaryBorrowDeployFinish();
    void requestVersusDeployFinish();
    void requestVersusContinueDeploy();
    void requestEncampRobChallengeBattleDeployFinish();

    // The player attacks or defends something on the map.
    void requestConvoyChallengeRequest(int convoyId);
    void requestConvoyProtect(int convoyId);
    void requestTransferRobProtect(int transferId);
    void requestResourceGatherRobAttach(int gatherId);
    void requestResourceGatherRobProtect(int gatherId);
    void requestEncampRobProtect(int encampId);
    void requestCaptureRobProtect();
    void requestCaptureRobProtectReady();
    void requestConvoyProtectReady();
    void requestTransferRobProtectReady();
    void requestResourceGatherRobAttachReady();
    void requestResourceGatherRobProtectReady();
    void requestEncampRobProtectReady();

    // Captures one after the other, and those who watch them
    void requestCaptureContinueBattle();
    void requestCaptureContinueBattleCancel();
    void requestCaptureContinueDeployCancel();
    void requestVersusContinueBattle();
    void requestVersusContinueBattleCancel();
    void requestVersusContinueDeployCancel();
    void requestCaptureWatcherEnterEnterPreparation();
    void requestCaptureWatcherLeavePreparation();

    // During the battle
    void requestCastHeroSkill(int heroId);
    void requestAutoSkill(int isOn);
    void requestCaptureBattleRetreat();
    void requestConvoyBattleRetreat();
    void requestBarbarianBattleRetreat();
    void requestTransferBattleRetreat();
    void requestResourceGatherRobRetreat();
    void requestBanditBattleRetreat();
    void requestEncampBattleRetreat();

    // Development battles are not fought.
    void requestDevelopAttachEnter() { }
    void requestDevelopAttachLeave() { }
    void requestDevelopLeaveBattle() { }

    // The server's word on a defence that the player wanted to join; from the table of common results.
    void processConvoyProtectReady(unsigned, const void* record, unsigned length);
    void processTransferRobProtectReady(unsigned, const void* record, unsigned length);
    void processCaptureRobProtectReady(unsigned, const void* record, unsigned length);
    void processGatherRobProtectReady(unsigned, const void* record, unsigned length);

    void processTroopCommand(unsigned, const void* record, unsigned length);
    /// Applies the commands even when no battle runs.
    void processTroopCommands(std::span<const S2CTroopCommand> commands);
    /// One side of a battle of the world map has arrived; with the second one (1) the battle is loaded.
    void placeSide(bool isOwn, int side, std::span<DeployHeroItem> troops);

    /// The place as the other side sees it.
    static void transformChessPos(DeployHeroItem* item) { mirror(*item); }
    static GridPos transformCellpos(const GridPos& cell);

    bool battleRunning = false; // commands count only then
    bool moraleSynced = false;
    int morale = 0; // quarter points, 48 is full
    int mirrorSide = -1; // 1: the player is the server's second side and sees the board turned round
    int battleResult = -1; // of the last battle; 0 victory
    int battleGrade = -1; // 0 to 2 for one to three stars
    int battleValue = 0;
    BattleStatistics statistics;
    BattleReward reward;
    S2CCountryBattleFinish countryFinish {};
    S2CCountryBanditBattleFinish banditFinish {};
    S2CContendBattleFinish contendFinish {};
    int banditPlayerCount = 0;
    BanditDamagePlayer banditPlayers[20] {}; // the best first
    int32_t banditCampDamage[8] {}; // camps 1 to 8
    S2CPreparationLayout preparationLayout {};

private:
    // Start and end
    void processBattleStart(unsigned, const void*, unsigned);
    void processBattleFinish(unsigned, const void*, unsigned);
    void processCountryCaptureBattleFinish(unsigned, const void*, unsigned);
    void processBarbarianBattleFinish(unsigned, const void*, unsigned);
    void processContendBattleFinish(unsigned, const void*, unsigned);
    void processWatchBattleFinish(unsigned, const void*, unsigned);
    void finish(int side, int value, int grade, const AwardExtEntry (&awards)[5], int awardCount);

    // Who stands where
    void processSelfDispatchHeros(unsigned, const void*, unsigned);
    void processEnemyDispatchHeros(unsigned, const void*, unsigned);
    void processSelfDeployHeros(unsigned, const void*, unsigned);
    void processEnemyDeployHeros(unsigned, const void*, unsigned);
    void processProtectDeployHeros(unsigned, const void*, unsigned);

    // Playback
    void processProtectTroopCommands(unsigned, const void*, unsigned);
    void processTroopDamage(unsigned, const void*, unsigned);
    void processTroopRemedy(unsigned, const void*, unsigned);
    void processTroopBuff(unsigned, const void*, unsigned);
    void processTroopPassive(unsigned, const void*, unsigned);
    void processTroopTactic(unsigned, const void*, unsigned);
    void processCastSkill(unsigned, const void*, unsigned);
    void processSyncMorale(unsigned, const void*, unsigned);
    void processAutoSkillFlag(unsigned, const void*, unsigned);
    void processBattleSummonHero(unsigned, const void*, unsigned);
    void processBattleReviveHero(unsigned, const void*, unsigned);
    void apply(const S2CTroopCommand& command);
    GridPos toBoard(BoardCell cell) const;

    // Preparation and bandits
    void processCountryBattleContinueStop(unsigned, const void*, unsigned);
    void processCountryWatchContinueCancel(unsigned, const void*, unsigned);
    void processCountryPreparationLayout(unsigned, const void*, unsigned);
    void processCountryPreparationCancel(unsigned, const void*, unsigned);
    void processCountryPreparationEnterWather(unsigned, const void*, unsigned);
    void processCountryPreparationEnterProtect(unsigned, const void*, unsigned);
    void processCountryAssaultWatcherToAttach(unsigned, const void*, unsigned);
    void processCountryAssaultAttachToWatcher(unsigned, const void*, unsigned);
    void processBanditDamagePlayerList(unsigned, const void*, unsigned);
    void processBanditDamageCampList(unsigned, const void*, unsigned);
    void processBanditDamagePlayerDamage(unsigned, const void*, unsigned);

    static const Incoming<BattleProcessor> kIncoming[];
};

inline BattleProcessor& battle() { return *BattleProcessor::sharedBattleProcessor(); }
