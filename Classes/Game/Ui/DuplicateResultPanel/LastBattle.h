#pragma once

#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"

#include <vector>

class UiHeroRectangeItem;
namespace engine {
class LoadingBar;
class Node;
}

// What the results and the sweep read of the battle that has just ended.

inline constexpr const char* kResultEffectSheet = "ui/duplicateResult/battleResultEffect.plist";
inline constexpr const char* kResultSheet = "ui/duplicateResult/BattleResultPanel.plist";
inline constexpr const char* kWatchButtonsLayout = "ui/duplicateResult/watchBattleResultOperate.csb";

inline int lastBattleType() { return user().getCurrentBattleType(); }
inline bool isLastBattleWon() { return battle().battleResult == 0; }
inline bool isWatchingCapture() { return user().getWatcherType() == 0; }
/// Of the buttons under a stage's result: only the campaign offers another fight.
inline int buttonStripFrame() { return lastBattleType() == kStageBattle ? 0 : 5; }

/// The player's troops in the order of the board's cells, five at most.
std::vector<DeployCell> getOwnSquad();
/// The counted ones.
std::vector<AwardTriple> awardsOf(const BattleReward& reward);

/// Fills the bar from where it stood before the hero got this experience, once more for each level that it brought.
void showExperienceGain(engine::LoadingBar* bar, int heroId, int experience);
/// The heroes of these cells whom the experience has raised shine up one after the other, as long as `host` lasts.
void playLevelUpEffects(engine::Node* host, std::span<UiHeroRectangeItem* const> cells, int experience);
