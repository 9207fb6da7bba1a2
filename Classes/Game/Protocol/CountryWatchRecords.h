#pragma once

#include "Game/Protocol/BattleRecords.h"

#pragma pack(push, 4)

/// The two sides of the battle that the player watches or fights on the world map.
struct S2CWatchLayout {
    int32_t id = 127;
    int32_t watchSide; // 0 or 1 the player's side, 2 the player only watches
    int32_t camps[2];
    int32_t ownerIds[2]; // 0 or less: nobody
    int32_t isOnline[2];
    char names[2][32];
    int32_t portraits[2];
    int32_t battleKind;
    int32_t unused108;
};
static_assert(sizeof(S2CWatchLayout) == 112 && offsetof(S2CWatchLayout, battleKind) == 104);

struct S2CWatchOnline {
    int32_t id = 137;
    int32_t isOnline[2];
};
static_assert(sizeof(S2CWatchOnline) == 12);

struct WatcherRole {
    int32_t playerId;
    int32_t portrait;
    char name[32];
    int32_t level;
    int32_t officialType;
    int32_t inspireTimes;
    int32_t inspireBonus; // percent
    int32_t isAttached; // above 0: has joined the attack
};
static_assert(sizeof(WatcherRole) == 60);

/// Who watches one side.
struct S2CCountryWatcherRoleList {
    int32_t id = 130;
    int32_t side;
    int32_t inspireCount;
    int32_t attackBonus; // percent
    int32_t roleCount;
    WatcherRole roles[5];
};
static_assert(sizeof(S2CCountryWatcherRoleList) == 320);

struct S2CCountryWatcherInspireNotify {
    int32_t id = 131;
    int32_t unused4;
    int32_t playerId;
    int32_t bonus; // percent
};
static_assert(sizeof(S2CCountryWatcherInspireNotify) == 16);

/// A box that lies on the board. Incoming 132 drops one, 133 changes its count, 134 removes it.
struct S2CTreasureBox {
    int32_t id = 132;
    int32_t boxId;
    int32_t count;
    int32_t column;
    int32_t row;
};
static_assert(sizeof(S2CTreasureBox) == 20);

struct S2CTreasureBoxAward {
    int32_t id = 135;
    int32_t boxId;
    int32_t unused8;
    AwardExtEntry award;
};
static_assert(sizeof(S2CTreasureBoxAward) == 28);

/// The head of incoming 128: one side of a watched battle. The troops follow.
struct S2CWatchDeploy {
    int32_t id = 128;
    int32_t side;
    int32_t count;
};
static_assert(sizeof(S2CWatchDeploy) == 12);

struct S2CWatchInvitation {
    int32_t id = 317;
    int32_t unused4;
    char name[32];
    int32_t ownerId;
    int32_t subKind;
    int32_t cityId;
    int32_t slotId;
    int32_t battleId;
    int32_t stageType;
};
static_assert(sizeof(S2CWatchInvitation) == 64);

/// Incoming 218 (to who is robbed) and 219 (to the robber).
struct S2CRobNotice {
    int32_t id = 218;
    int32_t battleKind; // 5 convoy, 7 transfer, 8 gathering, 13 encampment
    int32_t secondValue;
    char name[32];
    int32_t targetId;
};
static_assert(sizeof(S2CRobNotice) == 48);

#pragma pack(pop)
