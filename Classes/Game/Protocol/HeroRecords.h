#pragma once

#include <cstddef>
#include <cstdint>

struct HeroEntry;

/// What a hero does on the world map.
enum HeroState : int32_t {
    kHeroFree = 0,
    kHeroEncamped = 1,
    kHeroMoving = 2,
    kHeroGarrisoned = 3,
    kHeroDefending = 4,
    kHeroQuartered = 5,
    kHeroTransferring = 6,
    kHeroGathering = 7,
    kHeroDeveloping = 8,
    kHeroRetreating = 9,
    kHeroFallen = 10,
    kAnyHeroState = 11, // in queries only
};

#pragma pack(push, 4)

struct HeroAttributes {
    int32_t force;
    int32_t ruse;
    int32_t lead;
};

struct HeroEntry {
    int32_t heroId;
    int32_t heroType; // the row of the hero table
    int32_t grade; // 14 is the top
    int32_t level; // 1 to 100
    int32_t experience;
    HeroAttributes base;
    HeroAttributes items;
    HeroAttributes fortune;
    HeroAttributes visitors;
    int32_t attackPower;
    int32_t forceDefence;
    int32_t ruseDefence;
    int32_t forcePower;
    int32_t rusePower;
    int32_t soldierHealth;
    int32_t tacticValue;
    int32_t armyCapacity; // soldiers that the hero can lead
    int32_t soldiers;
    int32_t state; // HeroState
    int32_t cityId; // 0 none
    int32_t march;
    int32_t slotIndex;
    int32_t groupValue;
    int32_t actionForce;
    int32_t tactic; // 0 or less: none
    int32_t supportId; // 0 the player's own, above 0 lent to the player, -1 of the versus map
    int32_t isLocked;
    int32_t isNew; // 1 until the player has looked at the hero
    int32_t isFollower; // the best of a family that a hero tag names; computed here
    int32_t totalFighting; // computed here
};
static_assert(sizeof(HeroEntry) == 152 && offsetof(HeroEntry, base) == 20 && offsetof(HeroEntry, attackPower) == 68
    && offsetof(HeroEntry, state) == 104 && offsetof(HeroEntry, supportId) == 132
    && offsetof(HeroEntry, totalFighting) == 148);

inline constexpr int kMaxHeroes = 400;

struct S2CAllHeroList {
    int32_t id = 36;
    int32_t count;
    HeroEntry heroes[kMaxHeroes];
};
static_assert(sizeof(S2CAllHeroList) == 60'808);

/// Incoming 37 and 38.
struct S2CHeroEntry {
    int32_t id = 37;
    HeroEntry hero;
};
static_assert(sizeof(S2CHeroEntry) == 156);

struct HeroFlags {
    int32_t heroId;
    int32_t isNew;
    int32_t unused;
    int32_t isLocked;
};
static_assert(sizeof(HeroFlags) == 16);

struct HeroStateChange {
    int32_t words[8]; // the troop groups bring the states; this only says that some changed
};
static_assert(sizeof(HeroStateChange) == 32);

struct S2CHeroOpenList {
    int32_t id = 269;
    int32_t heroTypes[200];
    int32_t count;
};
static_assert(sizeof(S2CHeroOpenList) == 808);

/// Pieces that make a hero once enough are held.
struct SoulEntry {
    int32_t soulId;
    int32_t heroType;
    int32_t count;
    int32_t isNew;
};
static_assert(sizeof(SoulEntry) == 16);

struct S2CSoulEntry {
    int32_t id = 80;
    SoulEntry soul;
};
static_assert(sizeof(S2CSoulEntry) == 20);

struct S2CDrawCardSingle {
    int32_t id = 104;
    int32_t kind;
    int32_t result;
    int32_t prestige; // gained with the draw
    int32_t unused;
    int32_t heroId;
};
static_assert(sizeof(S2CDrawCardSingle) == 24);

struct S2CDrawCardSet {
    int32_t id = 105;
    int32_t kind;
    int32_t result;
    int32_t prestige;
    int32_t unused[10];
    int32_t heroIds[10];
};
static_assert(sizeof(S2CDrawCardSet) == 96);

struct S2CPursueList {
    int32_t id = 277;
    int32_t heroTypes[5];
};
static_assert(sizeof(S2CPursueList) == 24);

/// A saved formation with a name.
struct HeroGroupRecord {
    int32_t groupId; // 1 to 16
    char name[32];
    int32_t heroIds[5]; // 0 for an empty place
    int32_t rows[5];
    int32_t columns[5];
    int32_t count;
};
static_assert(sizeof(HeroGroupRecord) == 100);

struct S2CHeroGroupList {
    int32_t id = 270;
    HeroGroupRecord groups[16];
};
static_assert(sizeof(S2CHeroGroupList) == 1604);

struct S2CHeroGroup {
    int32_t id = 271;
    HeroGroupRecord group;
};
static_assert(sizeof(S2CHeroGroup) == 104);

struct DeployedHero {
    int32_t heroId;
    int32_t row;
    int32_t column;
};

/// Outgoing 10 and 317: a team, sent with as many heroes as it has.
struct RequestSaveTeam {
    int32_t id;
    int32_t mission;
    int32_t groupId;
    int32_t count;
    DeployedHero heroes[5];
};
static_assert(sizeof(RequestSaveTeam) == 76 && offsetof(RequestSaveTeam, heroes) == 16);

struct RequestHeroGroupName {
    int32_t id = 318;
    int32_t groupId;
    char name[32];
};
static_assert(sizeof(RequestHeroGroupName) == 40);

/// Outgoing 12 and 13: a hero or an item, and five things that are used up for it. Outgoing 63 and 64 likewise.
struct RequestWithMaterials {
    int32_t id;
    int32_t targetId;
    int32_t materials[5];
};
static_assert(sizeof(RequestWithMaterials) == 28);

/// Outgoing 15, 16, 65 and 66: a selection of heroes or items.
struct RequestBatch {
    int32_t id;
    int32_t selected[300];
};
static_assert(sizeof(RequestBatch) == 1204);

struct HeroItems {
    int32_t heroId;
    int32_t itemIds[4]; // by equipment genre, 0 none
};
static_assert(sizeof(HeroItems) == 20);

struct RequestEquipItems {
    int32_t id = 14;
    HeroItems items;
};
static_assert(sizeof(RequestEquipItems) == 24);

struct S2CRoleFollowerResponse {
    int32_t id = 6;
    int32_t serverLevel; // the best follower level of the server, and who has it
    char serverPlayerName[32];
    int32_t secondLevel;
    int32_t ownLevel;
    int32_t score;
    int32_t unused[14];
};
static_assert(sizeof(S2CRoleFollowerResponse) == 108 && offsetof(S2CRoleFollowerResponse, secondLevel) == 40);

struct S2CDrawCardState {
    int32_t id = 103;
    int32_t nextFreeCoinDraw; // server time
    int32_t freeCoinDraws; // left today
    int32_t coinDraws; // made today
    int32_t coinTenDraws; // made today
    int32_t nextGoldDiscount; // server time
    int32_t rareCardCount;
    int32_t savedCamp; // the camp that draws are limited to
};
static_assert(sizeof(S2CDrawCardState) == 32 && offsetof(S2CDrawCardState, nextGoldDiscount) == 20);

#pragma pack(pop)

// What the screens hand to the requests.

struct LevelOfferingsList {
    int32_t count;
    int32_t heroIds[5];
};

struct GradeOfferingsList {
    int32_t count;
    int32_t heroIds[5];
};

struct SelectHeroNodeList {
    int32_t count;
    int32_t heroIds[300]; // -1 beyond the count
};

/// The degree that a composite aims at.
enum hero_degree : int32_t { kHeroDegree3 = 3, kHeroDegree4 = 4, kHeroDegree5 = 5 };
