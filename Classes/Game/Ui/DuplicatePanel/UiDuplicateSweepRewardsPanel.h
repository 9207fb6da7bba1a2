#pragma once

#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
class UiDuplicateSweepHeroExpItem;

/// A sweep's gains on one screen, with the campaign's team. Whoever opens it fills it.
class UiDuplicateSweepRewardsPanel : public UiTemplate {
public:
    void setSweepTimes(int times);
    void setAward(int index, int type, int id, int count);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    std::array<UiAwardItem*, 10> awards {};
    std::array<UiDuplicateSweepHeroExpItem*, 5> heroes {};
};

/// The same for more awards, without the team. It has no kind: its owner makes it, and opens it with kConfig.
class UiDuplicateAutoSweepFinishPanel : public UiTemplate {
public:
    static constexpr UiConfigPramas kConfig { "ui/duplicate/duplicateAutoSweepFinishPanel.csb", "", 1 };

    void setSweepTimes(int times);
    /// Into the next free cell, whatever the index.
    void updateAwardItem(int index, int type, int id, int count);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onClose() override;

private:
    std::array<UiAwardItem*, 15> awards {};
    size_t filled = 0;
};
