#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/DeployRecords.h"
#include "Game/Protocol/TeamRequests.h"

/// What a battle is about. User keeps the kind of the player's current one.
enum BattleKind : int32_t {
    kStageBattle = 0,
    kFriendBattle = 1,
    kArenaBattle = 2,
    kSpecialStageBattle = 3,
    kCaptureBattle = 4,
    kConvoyBattle = 5,
    kBarbarianBattle = 6,
    kTransferBattle = 7,
    kGatherBattle = 8,
    kBanditBattle = 10,
    kContendBattle = 11,
    kVersusBattle = 12,
    kEncampBattle = 13,
    kNationBattle = 14,
    kWatchedBattle = 1024,
    kMercenaryBattle = 2048,
};

#pragma pack(push, 4)

struct S2CBattleStart {
    int32_t id = 29;
    int32_t kind; // the battle types of User
    int32_t startTime; // server time
};
static_assert(sizeof(S2CBattleStart) == 12);

struct S2CBattleFinish {
    int32_t id = 30;
    int32_t kind;
    int32_t result; // 0 victory
    int32_t value;
    int32_t grade; // 0 to 2 for one to three stars
    int32_t roleExperience;
    int32_t heroExperience;
    AwardExtEntry awards[5];
    int32_t awardCount;
};
static_assert(sizeof(S2CBattleFinish) == 112 && offsetof(S2CBattleFinish, awards) == 28);

/// One side's heroes after a battle.
struct BattleHeroStat {
    struct Hero {
        int32_t heroType;
        int32_t grade;
        int32_t level;
        int32_t tactic; // 0 none
        int32_t maxLife;
        int32_t life;
    } heroes[5];
    int32_t count;
};
static_assert(sizeof(BattleHeroStat) == 124);

/// What the finish of every battle between two sides tells. The first side is the server's, not the player's.
struct BattleOutcome {
    struct Troops {
        int32_t deployed;
        int32_t injured;
        int32_t dead;
    };
    int32_t fightings[2];
    Troops troops[2];
    BattleHeroStat heroes[2];
    AwardExtEntry awards[5];
    int32_t awardCount;
};
static_assert(sizeof(BattleOutcome) == 364);

/// How an enemy was beaten without a fight to the end.
enum BattleEnd : int32_t { kEnemyWithdrew = 1, kEnemyOffline = 2, kCityFell = 3 };

/// Incoming 124 and, of the versus map, 340: a slot of a city was fought for.
struct S2CCountryBattleFinish {
    int32_t id = 124;
    int32_t result; // 0 victory
    int32_t side; // 1: the player is the second side
    int32_t end; // BattleEnd
    int32_t unused16[2];
    BattleOutcome outcome;
    int32_t guardCount; // teams that still defend the city
    int32_t quarterCount; // teams that still quarter there
    int32_t streak; // number of the battle in consecutive captures
    int32_t deadline; // server time of the next step of consecutive captures
};
static_assert(sizeof(S2CCountryBattleFinish) == 404 && offsetof(S2CCountryBattleFinish, outcome) == 24
    && offsetof(S2CCountryBattleFinish, guardCount) == 388);

struct S2CCountryBanditBattleFinish {
    int32_t id = 359;
    int32_t result;
    int32_t side;
    int32_t unused12;
    int32_t end; // BattleEnd
    int32_t playerId;
    int32_t unused24[2];
    BattleOutcome outcome;
    char text[68];
};
static_assert(sizeof(S2CCountryBanditBattleFinish) == 464 && offsetof(S2CCountryBanditBattleFinish, outcome) == 32
    && offsetof(S2CCountryBanditBattleFinish, text) == 396);

struct S2CContendBattleFinish {
    int32_t id = 308;
    char names[2][32];
    int32_t portraits[2];
    int32_t peerages[2];
    int32_t contestLevels[2];
    int32_t result;
    int32_t side;
    int32_t value;
    BattleOutcome outcome;
    int32_t streak;
    int32_t unused472;
};
static_assert(sizeof(S2CContendBattleFinish) == 476 && offsetof(S2CContendBattleFinish, result) == 92
    && offsetof(S2CContendBattleFinish, outcome) == 104 && offsetof(S2CContendBattleFinish, streak) == 468);

struct S2CCountryWatcherBattleFinish {
    int32_t id = 136;
    int32_t winner; // 0 the first side
    int32_t viewSide; // 0: watched from the first side
    int32_t end; // BattleEnd
    int32_t camps[2];
    int32_t portraits[2];
    char names[2][32];
    BattleOutcome outcome;
    int32_t guardCount;
    int32_t quarterCount;
    int32_t streak;
    int32_t deadline;
};
static_assert(sizeof(S2CCountryWatcherBattleFinish) == 476 && offsetof(S2CCountryWatcherBattleFinish, outcome) == 96
    && offsetof(S2CCountryWatcherBattleFinish, guardCount) == 460);

// --- Playback ---

enum TroopOrder : int32_t {
    kTroopIdle = 0,
    kTroopAssemble = 1,
    kTroopWalk = 2,
    kTroopEmbattle = 3,
    kTroopAttack = 4,
    kTroopDeath = 5,
    kTroopWin = 6,
};

struct BoardCell {
    int32_t column;
    int32_t row;
};

struct S2CTroopCommand {
    int32_t id = 26;
    int32_t troopId;
    int32_t command; // TroopOrder
    BoardCell current;
    BoardCell next; // of a walk
    BoardCell goal; // of a walk; -1, -1 for none
    int32_t targetId; // a troop
};
static_assert(sizeof(S2CTroopCommand) == 40);

struct S2CTroopDamage {
    int32_t id = 27;
    int32_t troopId;
    int32_t damage;
    int32_t life; // after it
    int32_t isCritical; // 0 or 1; others are no damage
};
static_assert(sizeof(S2CTroopDamage) == 20);

struct S2CTroopRemedy {
    int32_t id = 28;
    int32_t troopId;
    int32_t amount;
    int32_t life; // after it
};
static_assert(sizeof(S2CTroopRemedy) == 16);

struct S2CTroopBuff {
    int32_t id = 34;
    int32_t troopId;
    int32_t buffId;
    int32_t operation; // 0 add, 1 remove
};
static_assert(sizeof(S2CTroopBuff) == 16);

/// Incoming 159 (passive skill) and 335 (tactic).
struct S2CTroopSkill {
    int32_t id = 159;
    int32_t troopId;
    int32_t skillId;
};
static_assert(sizeof(S2CTroopSkill) == 12);

struct S2CSkillCast {
    int32_t id = 33;
    int32_t side;
    int32_t heroId;
    int32_t targetId; // a troop
    int32_t isFollowUp;
};
static_assert(sizeof(S2CSkillCast) == 20);

/// Incoming 31 (morale) and 35 (automatic skills).
struct S2CBattleValue {
    int32_t id = 31;
    int32_t value;
};
static_assert(sizeof(S2CBattleValue) == 8);

/// Incoming 357 (summoned) and 358 (revived).
struct S2CBattleHero {
    int32_t id = 357;
    int32_t side; // 0 the first side
    DeployHeroItem hero;
};
static_assert(sizeof(S2CBattleHero) == 96);

/// The head of incoming 216: one side of a country battle. The troops follow.
struct S2CProtectDeploy {
    int32_t id = 216;
    int32_t kind;
    int32_t side;
    int32_t count;
};
static_assert(sizeof(S2CProtectDeploy) == 16);

// --- Preparation and bandits ---

/// Notices of 20 bytes that say nothing but their id: 138, 139, 141 to 143, 319, 320.
struct S2CBattleNotice {
    int32_t id;
    int32_t unused[4];
};
static_assert(sizeof(S2CBattleNotice) == 20);

/// Who is about to fight, for those who wait for the battle.
struct S2CPreparationLayout {
    int32_t id = 140;
    int32_t unused4[4];
    int32_t playerId; // of the first side
    char names[2][32];
    int32_t portraits[2];
    int32_t officialTypes[2];
    int32_t fightings[2];
    int32_t startTime; // server time
};
static_assert(sizeof(S2CPreparationLayout) == 116 && offsetof(S2CPreparationLayout, portraits) == 88);

struct BanditDamagePlayer {
    int32_t playerId;
    int32_t portrait;
    char name[32];
    int32_t damage;
    int32_t kills; // they count first
};
static_assert(sizeof(BanditDamagePlayer) == 48);

struct S2CBanditDamagePlayerDamage {
    int32_t id = 240;
    int32_t playerId;
    int32_t camp;
    int32_t delta; // the damage of this hit
    int32_t damage; // of all his hits
    int32_t kills;
};
static_assert(sizeof(S2CBanditDamagePlayerDamage) == 24);

struct S2CBanditCampDamage {
    int32_t id = 239;
    int32_t damages[8]; // camps 1 to 8
};
static_assert(sizeof(S2CBanditCampDamage) == 36);

// --- Requests ---

/// A team goes into a battle. The second number is the target where the request has one, else the id again.
struct RequestDispatch {
    int32_t id;
    int32_t targetId;
    int32_t group; // from 1
    int32_t count;
    DeployedHero heroes[5];
};
static_assert(sizeof(RequestDispatch) == 76);

#pragma pack(pop)
