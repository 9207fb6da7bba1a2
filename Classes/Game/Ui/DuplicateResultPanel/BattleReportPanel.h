#pragma once

#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
class UiCaptureResultHeroItem;
class UiSegmentProgressBar;
struct AwardExtEntry;
struct BattleOutcome;

/// Base of the results that set two sides against each other. Their layouts name the blocks alike; each panel binds
/// those that it has.
class BattleReportPanel : public UiTemplate {
public:
    /// Numbers, heroes and marks. The panel's animation asks for them once more.
    virtual void refreshBattleStatistics(bool) { }

protected:
    /// The labels of a side's deployed, injured and third number: the own side's, then the enemy's.
    using TroopLabels = const char* const[2][3];
    static constexpr TroopLabels kTroopLabels = {
        { "fnt_self_deploy_num", "fnt_self_injure_num", "fnt_self_dead_num" },
        { "fnt_enemy_deploy_num", "fnt_enemy_injure_num", "fnt_enemy_dead_num" },
    };

    void bindSides(const TroopLabels& labels);
    /// With a side flag the player is the record's second side.
    void showSides(const BattleOutcome& outcome, int sideFlag);
    /// Behind the own deployed number, where those are not the player's own soldiers.
    void showSystemSoldiersHint();

    /// The names stand beside the cells, or each in its own.
    enum class AwardNames { Beside, Inside };
    void bindAwards(AwardNames place);
    /// Cells and names; returns how many are shown.
    int showAwardRow(std::span<const AwardExtEntry> entries);
    /// The cells alone, from all entries of the last reward: also what was picked up behind the counted ones.
    void showRewardCells();
    void centreAwards(int count);

    void bindOutcomeMarks();
    void showOutcomeMarks(int result, int end);
    void showWinOrLoss(int streak);

    void bindCityQueues();
    /// False, and no change, when the details of the player's current city are not known.
    bool showCityQueues(int guards, int quartered);

    std::array<UiCaptureResultHeroItem*, 5> ownHeroes {};

private:
    void showNumber(const char* label, int number);
    int fillAwardCells(std::span<const AwardExtEntry> entries);

    const TroopLabels* troopLabels = &kTroopLabels;
    std::array<UiCaptureResultHeroItem*, 5> enemyHeroes {};
    std::array<UiAwardItem*, 5> awards {};
    std::array<engine::Text*, 5> txtAwardNames {};
    std::array<engine::Node*, 3> outcomeMarks {}; // by BattleEnd - 1
    UiSegmentProgressBar* guardBar = nullptr;
    UiSegmentProgressBar* stationBar = nullptr;
};
