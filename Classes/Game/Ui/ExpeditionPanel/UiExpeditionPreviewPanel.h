#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/DuplicateRecords.h"
#include "Game/Ui/DuplicatePanel/EnemyHeroCell.h"

/// An enemy of the expedition, with his name.
class UiExpeditionEnemyItem : public EnemyHeroCell {
public:
    static constexpr const char* kLayout = "ui/expedition/expeditionEnemyItem.csb";

    void updateItem(int type, int grade, int level);

private:
    void explain(const HeroConfig& hero) override;
};

/// The chosen stage of the expedition before the fight: who waits there, and which hero it yields.
class UiExpeditionPreviewPanel : public UiTemplate {
public:
    void setExpedition(int chapterId, int stageId);
    void setAwardData(const S2CSpecialEnemyHeros& record);
    void refresh() override;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    std::array<UiExpeditionEnemyItem*, 5> cells {};
    S2CSpecialEnemyHeros enemies {};
};
