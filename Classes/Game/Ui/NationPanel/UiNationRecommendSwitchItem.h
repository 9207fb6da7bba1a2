#pragma once

#include "Game/Framework/UiBindComponent.h"

/// An on/off switch whose owner decides at each tap whether it flips.
class UiNationRecommendSwitchItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationRecommendSwitchItem.csb";
    using ClickCallback = std::function<bool(engine::Ref* sender)>;

    void onInit() override;
    void setClickedEvent(const ClickCallback& callback) { mayFlip = callback; }
    /// Without the animation.
    void setStatus(bool on);
    bool IsOn() const { return isOn; }

private:
    void onClicked();

    ClickCallback mayFlip;
    bool isOn = false;
};
