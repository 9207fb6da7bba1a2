#pragma once

#include "Game/Assistance/Script/KLuaLib.h"

#include <utility>

/// A script's hands and eyes: panels and stages, the pointing hand, taps, and calls of its own functions after a while.
/// A text is null when the script passed something else.
class LuaLibCommon : public KLuaLib {
public:
    void registerLib(KLuaScript* script) override;

private:
    static int getDeviceIdleTime();
    static void luaLog(const char* /*text*/) { }
    static void openUi(int kind);
    static void closeNormalPanels();
    static bool isUiOpened(int kind); // and was opened last
    static bool isInStage(int stage);

    // After the player's tap on what is pointed at, focus type 0 calls the script's onFocusNodeTriggerNext, 1 its
    // onFocusNodeGuideFinish.
    static bool focusUiNode(int kind, const char* path, int focusType, bool click);
    static bool focusMainUiNode(const char* name, int focusType, bool click);
    static bool focusOnResPoint(int pointId, int focusType);
    static bool focusOnCity(int cityId, int focusType);
    static bool simulateClickOnPosition(int x, int y, float holdSeconds);
    /// Whether it shows, and whether a touch is meant to hide it. Hiding it is the script's part.
    static std::pair<bool, bool> isShowingGuideHand();
    static void clearGuideHand();

    /// Never, unless the delay is above 0.
    static void delayCallLuaFunc(float seconds, const char* function);
    static bool isCppHostingFinished();
    static void setHostStatusName(const char* text);
    static bool getRedDotState(int dot);
};
