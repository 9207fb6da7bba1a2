#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/BattleProcessor.h"

#include <deque>

class UiComponent;

/// The results of a sweep, one after the other, and then their sum. A first tap shows all at once, a second closes.
/// It sweeps a chapter by itself; of one stage the preview hands it the results.
class UiDuplicateSweepPanel : public UiTemplate {
public:
    // A chapter
    void sweepDup();
    void doSweep();
    /// Asks for the next stage; false when the sweep is over.
    bool sweepWithIndex();
    static bool checkSweepable();

    // One stage
    void showResultsInTurn();
    void expectNoMore() { isLastResultIn = true; }

    /// Queues the battle handler's latest result.
    void sweepSuccess();
    void sweepOnce(const BattleReward& result);
    void sweepFinished();
    void updateSweepAllRewardList(int type, int id, int count);
    void clearAllRewards() { allRewards.clear(); }
    /// A tap would close the panel; the auto-play waits for that.
    bool isSweepDone() const { return isDone; }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void startLoop(int tag, void (UiDuplicateSweepPanel::*step)());
    void stopLoops();
    void showNextResult();
    void requestNextStage();
    void onTapped();
    void addRow(UiComponent* row);
    void addStageTitle();

    engine::ListView* list = nullptr;
    std::deque<BattleReward> results; // not yet shown
    std::vector<AwardTriple> allRewards;
    std::deque<int> stagesToSweep;
    int rowsOfStage = 0;
    int roleExperience = 0;
    int heroExperience = 0;
    bool isChapterSweep = false;
    bool isStageSwept = false; // the server has told all results of the stage in progress
    bool isLastResultIn = false;
    bool isDone = false;
};

/// What the summary shows of these awards, in its order: props, heroes, their pieces, equipment, resources.
std::vector<AwardTriple> orderSweepSummary(std::vector<AwardTriple> awards);
