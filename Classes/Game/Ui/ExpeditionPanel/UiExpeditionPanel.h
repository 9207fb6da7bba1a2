#pragma once

#include "Game/Framework/UiTemplate.h"

class UiExpeditionItem;
class UiExpeditionStageItem;
struct S2CSpecialEnemyHeros;

/// The expedition: a strip of chapters, and the stages of the chosen one. Each chapter allows two attempts a day.
class UiExpeditionPanel : public UiTemplate {
public:
    void onClickedChapter();
    void refreshStages();
    void onClickedStage(int index) const;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

private:
    void bindChapters();
    void choose(int chapter);
    int getAttemptsUsed() const;
    static void onEnemiesArrived(const S2CSpecialEnemyHeros& enemies);

    UiList<UiExpeditionItem>* chapters = nullptr;
    std::array<UiExpeditionStageItem*, 10> stages {};
    int currentChapter = 0; // from 0
};
