#pragma once

#include "Game/Ui/HeroOperatePanel/UiHeroMaterialPage.h"

class UiExperienceGauge;

/// Up to five heroes are fed to one, and copper is paid for the experience.
class UiHeroOperateHeroLevelUpPage : public UiHeroMaterialPage {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateLevelUpPage.csb";
    enum Action { kLevelUp, kQuickPut };
    enum hero_star { kOneStar, kTwoStars, kThreeStars };

    void onInit() override;
    void onShow() override;
    void refresh() override;
    void refreshExp();
    void refreshHeroList();
    int getNeedTotalExp(int level) const { return heroExperienceNeed(heroId, level); }
    /// The spare heroes of so many stars who were never raised, as ids, the least valuable first.
    std::vector<int> getQuickPutHeros(hero_star star) const;
    void onClickedBtn(int action);

private:
    void onSlotEmptied() override { refresh(); }
    bool requireRoomToGrow() const;
    void quickPut();
    void levelUp();
    void onClickedHero(const int& row);
    void onUpgradeHeroResult();
    void onHeroUpGradeSuccess();
    void onEconomyChange() { refreshExp(); }

    UiExperienceGauge* gauge = nullptr;
    engine::Node* levelRow = nullptr;
    engine::Widget* btnLevelUp = nullptr;
    engine::Widget* btnQuickPut = nullptr;
    LevelForecast forecast;
};
