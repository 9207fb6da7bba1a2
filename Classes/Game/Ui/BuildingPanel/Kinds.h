/*
 * Numbers the windows of this folder. A window's source file registers its class under its number,
 * and openPanel is given the same number to open it.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiBuildingsPanel).

inline constexpr int kUiBuildingsPanel = 102;
inline constexpr int kUiBuildingResourcePanel = 103;
inline constexpr int kUiBuildingBarrackPanel = 104;
inline constexpr int kUiBuildingColleagePanel = 105;
inline constexpr int kUiBuildingTradePanel = 106;
inline constexpr int kUiBuildingLeaguePanel = 107;
inline constexpr int kUiBuildingEmbassyPanel = 108;
inline constexpr int kUiBuildingKingHousePanel = 109;
inline constexpr int kUiBuildingsUpgradePanel = 110;
inline constexpr int kUiBuildingsUpgradeHelpPanel = 111;
inline constexpr int kUiBuildingBuildSelectPanel = 112;
inline constexpr int kUiBuildingSpeedupPanel = 113;
inline constexpr int kUiBuildingTechTreePanel = 114;
inline constexpr int kUiBuildingTechConfirmPanel = 115;
inline constexpr int kUiBuildingTechResearchPanel = 116;
inline constexpr int kUiBuildingTechUpgradeHelpPanel = 117;
// The run from 102 to 117 ends above. Panels of other folders open through the same openPanel, so
// a new number must be free among theirs too.
inline constexpr int kUiBuildingSchoolPanel = 186;
inline constexpr int kUiBuildingBarrackTrainPanel = 187;
