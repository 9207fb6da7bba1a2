#pragma once

#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
class UiDuplicateEnemyItem;
struct DuplicateConfig;

/// The handler's current stage before the player fights or sweeps it: its enemies, drops and price.
class UiDuplicatePreviewPanel : public UiTemplate {
public:
    void refresh() override;
    void updateInfo();
    /// Whether the stage may be fought or swept now; if not, a tip says why.
    static bool checkBattle();
    static bool checkStars();
    static int calculateAwardCoin(int chapter, int stage);
    void leftBtnClicked();
    void rightBtnClicked();

    void doSweep();
    /// No more results will come.
    static void sweepFinished();
    /// Offers to buy the chapter's passes back.
    static void sweepReset();
    virtual int getSweepTimes() const { return sweepTimes; }
    virtual void setSweepTimes(int times) { sweepTimes = times; }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override;

private:
    void showPasses(const DuplicateConfig& stage);
    void showEnemies(const DuplicateConfig& stage);
    void showDrops(const DuplicateConfig& stage);
    void askToFight();
    void fight();
    void resetTimesSuccess() { updateInfo(); }
    void sweepSuccess();
    static void onRecvSweepFinish() { sweepFinished(); }

    engine::Widget* btnSweep = nullptr;
    engine::Widget* btnReset = nullptr;
    engine::Widget* btnLeft = nullptr;
    engine::Widget* btnRight = nullptr;
    std::array<UiDuplicateEnemyItem*, 5> enemies {};
    std::array<UiAwardItem*, 5> drops {};
    std::array<engine::Text*, 5> txtDropNames {};
    int sweepTimes = 0;
};
