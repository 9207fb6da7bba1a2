#pragma once

#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
class UiBindComponent;
class UiHeroRectangeItem;

/// What a won stage of the campaign or the expedition has brought.
class UiDuplicateResultSuccessPanel : public UiTemplate {
public:
    void setPlayerLevelUpInfo(int levelBefore, int levelAfter);
    void updateInfo();
    void showHeroExp();
    void showHeroLevelUpEffect();
    /// Whether the player may fight this stage now; if not, a tip says why. Stage 11 is the next chapter's first.
    static bool checkBattle(int chapter, int stage);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    class Star;

    void onFrameEvent(const std::string& event);
    void showStar(int index);
    void leave();
    static void retry();
    static void fightNextStage();

    std::array<Star*, 3> stars {};
    std::array<UiHeroRectangeItem*, 5> heroes {};
    std::array<engine::Node*, 5> experiences {};
    std::array<UiAwardItem*, 5> awards {};
    std::array<engine::Text*, 5> txtAwardNames {};
    UiBindComponent* shield = nullptr; // a layout need not have it
    engine::Text* txtLevel = nullptr;
    engine::Text* txtUpLevel = nullptr;
    engine::Text* txtExp = nullptr;
};
