#pragma once

#include "Game/Runtime/Message.h"
#include "engine/Forward.h"
#include "engine/base/Ref.h"

// Bus messages at each touch of the player; payload: engine::Vec2, in the window.
inline constexpr Message<engine::Vec2> kScreenTouched { 12 };
inline constexpr Message<engine::Vec2> kScreenTouchedFirst { 574 };
inline constexpr Message<engine::Touch> kTouchBegan { 13 }; // the game's own ones too

/// Saves power: half the frames while nobody touches the bare city or map. It sees every touch first, and tells the
/// panels about it.
class FpsHelper : public engine::Ref {
public:
    static FpsHelper* getInstance();
    static void purge();
    ~FpsHelper() override;

    /// Once, after the start of the game.
    void init(engine::Node* root);
    void enablePowerSave(bool on);
    bool isEnablePowerSave() const { return powerSaveOn; }
    /// Whole seconds since the player touched the screen.
    int getDeviceIdleTime() const { return int(deviceIdleTime); }
    /// The same with the game's own touches, or since the last panel closed.
    int getWattingTime() const { return int(waitingTime); }

private:
    void onRefreshTimer();
    void onNewUiOpened();
    void onUiStackEmpty();
    bool onTouchBegan(engine::Touch* touch);
    void onTouchMoved(engine::Touch* touch);
    void onTouchEnded(engine::Touch* touch);
    void speedUpOnBareStage();

    static FpsHelper* m_pInstance; // lives to the end of the process
    engine::RefPtr<engine::TouchListener> touches;
    float deviceIdleTime = 0;
    float waitingTime = 0;
    float batteryCheckTime = 0;
    bool powerSaveOn = false;
    bool batteryCheckArmed = true; // until power saving was on once
    bool savedUiAnimation = false;
};
