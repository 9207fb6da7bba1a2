#pragma once

#include "Game/Framework/UiBindComponent.h"

#include <functional>

/// A switch that a touch turns on and off.
class UiSettingSwitchItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/settingPanel/switchItem.csb";
    using Callback = std::function<void(UiSettingSwitchItem* item)>;

    void onInit() override;
    void setStatus(bool on); // tells nobody
    bool IsOn() const { return isOn; }
    void setClickedEvent(Callback callback) { clicked = std::move(callback); }

private:
    void onClick();

    Callback clicked;
    bool isOn = false;
};
