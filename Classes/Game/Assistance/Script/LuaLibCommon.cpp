/*
 * Offers a script its general tools: each table entry pairs a global name with a plain function,
 * which lua::native wraps so that arguments are read from the Lua stack and the result is pushed
 * back. The functions hold no state of their own and pass their work to the client's managers. A
 * wrong argument arrives as 0, false or null, so a text that is used is tested for null first.
 * Control also runs the other way: delayCallLuaFunc calls a function of the script by name after a
 * delay.
 */
#include "Game/Assistance/Script/LuaLibCommon.h"

#include "Game/Assistance/AiAssistantManager.h"
#include "Game/Assistance/Hosting/CommonHosting.h"
#include "Game/Assistance/HostingManager.h"
#include "Game/Assistance/LuaScriptEngine.h"
#include "Game/Assistance/RedDotManager.h"
#include "Game/Assistance/Script/LuaValues.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/Common/Overlays/UiOnHostingPanel.h"
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"
#include "Game/World/CountryWarMap.h"
#include "engine/loop/Director.h"
#include "engine/widget/Widget.h"

void LuaLibCommon::registerLib(KLuaScript* script)
{
    using lua::native;
    // Scripts look these names up as globals at run time, so renaming one still compiles here but
    // breaks the scripts that call it.
    static constexpr TLua_Funcs kFunctions[] = {
        { "getDeviceIdleTime", native<getDeviceIdleTime> },
        { "luaLog", native<luaLog> },
        { "openUi", native<openUi> },
        { "closeNormalPanels", native<closeNormalPanels> },
        { "isUiOpened", native<isUiOpened> },
        { "isInStage", native<isInStage> },
        { "getLastOpenedUi", native<CommonHosting::getLastOpenedUi> },
        { "focusUiNode", native<focusUiNode> },
        { "focusMainUiNode", native<focusMainUiNode> },
        { "focusOnResPoint", native<focusOnResPoint> },
        { "focusOnCity", native<focusOnCity> },
        { "simulateClickOnPosition", native<simulateClickOnPosition> },
        { "isShowingGuideHand", native<isShowingGuideHand> },
        { "clearGuideHand", native<clearGuideHand> },
        { "delayCallLuaFunc", native<delayCallLuaFunc> },
        { "isCppHostingFinished", native<isCppHostingFinished> },
        { "setHostStatusName", native<setHostStatusName> },
        { "getRedDotState", native<getRedDotState> },
    };
    registerAll(script, kFunctions);
}

int LuaLibCommon::getDeviceIdleTime() { return FpsHelper::getInstance()->getDeviceIdleTime(); }
void LuaLibCommon::openUi(int kind) { openPanel(kind); }
void LuaLibCommon::closeNormalPanels() { UiManager::getInstance()->closeNormalPanels(); }
bool LuaLibCommon::isInStage(int stage) { return GameManager::getInstance()->isInStage(stage); }

bool LuaLibCommon::isUiOpened(int kind)
{
    // The last opened panel is compared by identity, so of two open panels only the later one
    // answers true. Testing isUiOpen first keeps two null lookups from counting as a match.
    const UiManager* panels = UiManager::getInstance();
    return panels->isUiOpen(kind) && panels->getUi(kind) == panels->getLastOpenedUi();
}

// --- Pointing and tapping

static bool focus(engine::Node* node, int focusType)
{
    // A null node is handed on as well; the result only tells the script whether there was
    // something to point at.
    AiAssistantManager::getInstance()->focusUiNode(node, focusType);
    return node != nullptr;
}

bool LuaLibCommon::focusUiNode(int kind, const char* path, int focusType, bool click)
{
    return path && CommonHosting::focusUiNode(kind, path, focusType, click);
}

bool LuaLibCommon::focusMainUiNode(const char* name, int focusType, bool click)
{
    // The order matters: a null name never reaches the search, and a name without a node answers
    // false before anything is focused.
    return name && CommonHosting::findMainUiNode(name) && CommonHosting::focusMainUiNode(name, focusType, click);
}

bool LuaLibCommon::focusOnResPoint(int pointId, int focusType)
{
    return focus(CommonHosting::findResPointButton(pointId), focusType);
}

bool LuaLibCommon::focusOnCity(int cityId, int focusType)
{
    return focus(CountryWarMap::getInstance()->getCountryWarCityButton(cityId), focusType);
}

bool LuaLibCommon::simulateClickOnPosition(int x, int y, float holdSeconds)
{
    // The answer is true in every case: it says that the click was handed over, not that it hit
    // something.
    HostingManager::getInstance()->simulateClickEvent({ static_cast<float>(x), static_cast<float>(y) }, holdSeconds);
    return true;
}

std::pair<bool, bool> LuaLibCommon::isShowingGuideHand()
{
    const UiTaskGuidePanel* hand = AiAssistantManager::findHand();
    // The null test stands before both values, so a missing hand reads as { false, false }.
    return { hand && hand->isInGuiding(), hand && hand->getClickHide() };
}

void LuaLibCommon::clearGuideHand()
{
    // The click-hide mark is taken back together with the focus, since isShowingGuideHand reports
    // on both.
    if (UiTaskGuidePanel* hand = AiAssistantManager::findHand()) {
        hand->setClickHide(false);
        hand->clearFocus();
    }
}

// --- Time, auto-play and dots

void LuaLibCommon::delayCallLuaFunc(float seconds, const char* function)
{
    if (!function)
        return;
    // The name is copied because Lua's text may be collected once this call has returned, while
    // the lambda runs later. The function is looked up by that name only when the delay is over.
    HelperUtils::performFuntionDelay(
        engine::Director::getInstance()->getRunningScene(),
        [name = std::string(function)] { LuaScriptEngine::getInstance()->callLuaFunc(kAssistantScript, name); },
        seconds);
}

bool LuaLibCommon::isCppHostingFinished()
{
    return HostingManager::getInstance()->getCurrentHostingType() == kHostingNone;
}

void LuaLibCommon::setHostStatusName(const char* text)
{
    // Without an overlay, or with a null text, the status stays as it was.
    if (UiOnHostingPanel* overlay = UiOnHostingPanel::getInstance(); overlay && text)
        overlay->setHostingStatus(text);
}

bool LuaLibCommon::getRedDotState(int dot)
{
    // These are the numbers a script passes, so they must keep their values. They have a gap: 4
    // asks for the online activity, 5 to 9 fall through to false, and 10 asks for the daily box.
    enum Dot { kWelfare = 1, kSignIn = 2, kWish = 3, kOnlineAward = 4, kDailyBox = 10 };
    const RedDotManager* dots = RedDotManager::getInstance();
    switch (dot) {
    case kWelfare:
        return dots->isWelfareTipsActived();
    case kSignIn:
        return dots->isSignAwardTipsActived();
    case kWish:
        return dots->isWishGiftTipsActived();
    case kOnlineAward:
        return dots->isActivityTipsActived(kActivityOnline);
    case kDailyBox:
        return dots->isDailyTaskEnable();
    default:
        return false;
    }
}
