#pragma once

#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
class UiHeroRectangeItem;

/// The result against a friend, in the arena, at a convoy or in a nation's duel.
class UiPvpBattleResultPanel : public UiTemplate {
public:
    void updateInfo();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    static void leave();

    std::array<UiHeroRectangeItem*, 5> heroes {};
    std::array<UiAwardItem*, 5> awards {};
    std::array<engine::Text*, 5> txtAwardNames {};
};
