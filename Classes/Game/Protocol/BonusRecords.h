#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

inline constexpr Message<> kStateAttributesArrived { 36 };

#pragma pack(push, 4)

/// The bonuses behind the player's strength, one value per row of the table that names them.
struct S2CStateAttribute {
    int32_t id = 211;
    float strength[6];
    float fortune[12]; // force, ruse, lead, each for hero kinds 0 to 3
    float fortunePlus[12]; // the same, in hundredths
    float otherFortune[12];
    float college[12]; // hero kinds 0 to 3, each with force, ruse, lead, in hundredths
    float otherCollege[25];
    float building[16];
    float total[50];
};
static_assert(sizeof(S2CStateAttribute) == 584 && offsetof(S2CStateAttribute, college) == 172
    && offsetof(S2CStateAttribute, building) == 320 && offsetof(S2CStateAttribute, total) == 384);

/// Rows of the total attributes, from 0.
inline constexpr int kTotalBarracksCount = 6;
inline constexpr int kTotalForageProduction = 7;
inline constexpr int kTotalMaterialProduction = 8; // 8 to 10: wood, stone, iron
inline constexpr int kTotalMaterialCapacity = 12; // 12 to 14: wood, stone, iron
inline constexpr int kTotalTradeLimit = 15;
inline constexpr int kTotalTradeTax = 16; // per cent
inline constexpr int kTotalBuildSpeed = 19;
inline constexpr int kTotalResearchSpeed = 20;
inline constexpr int kTotalTrainingCount = 21;
inline constexpr int kTotalTrainingSpeed = 22;
inline constexpr int kTotalHealingSpeed = 23;
inline constexpr int kTotalHospitalCapacity = 25;
inline constexpr int kTotalGatherLimit = 26;
inline constexpr int kTotalDefendLimit = 27;
inline constexpr int kTotalEncampLimit = 28;
inline constexpr int kTotalHeroGroups = 29; // saved hero groups open to the player

#pragma pack(pop)
