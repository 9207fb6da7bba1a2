#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "engine/base/Types.h"

class UiHeroOperateHeroCard;
class UiHeroOperateHeroDetail;

/// A wheel of seven tactics, of which a hero has one or none. It is turned for tokens; the answer is the hero's update.
class UiHeroOperateTacticPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateTacticPage.csb";
    enum Action { kDraw, kDrawAgain, kRemove };

    void onInit() override;
    void onShow() override;
    /// With `spins` the page keeps what it shows until the wheel has stopped on his tactic.
    void setHeroID(int id, bool spins);
    void starRotate();
    /// Lets the highlight follow the pointer.
    void update(float);
    void closeSche();
    void onClickedBtn(int action);

private:
    void redraw();
    void showPrices();
    void onWheelStopped();
    bool requireTokens(Action action) const;

    UiHeroOperateHeroCard* card = nullptr;
    UiHeroOperateHeroDetail* detail = nullptr;
    UiBindComponent* highlight = nullptr;
    UiBindComponent* hammer = nullptr;
    std::array<engine::Widget*, 3> buttons {};
    std::array<engine::Text*, 3> txtPrices {};
    std::array<engine::Text*, 2> txtTokens {};
    engine::ImageView* imgIcon = nullptr;
    engine::ImageView* imgGround = nullptr;
    engine::Node* pointer = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtBonus = nullptr;
    std::array<engine::Vec2, 7> labelPositions {};
    int heroId = -1;
    bool isSpinning = false;
};
