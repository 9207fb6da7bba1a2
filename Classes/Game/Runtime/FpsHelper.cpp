/*
 * Switches the frame rate between high and low, driven by touches, panels and a tick each second.
 * Without power saving the rate is set high, and the tick watches the battery, which may turn
 * power saving on. With it, an opened panel or a few idle seconds lower the rate, and a touch on
 * certain bare stages raises it again. init() must run first, since it loads the setting and
 * registers the listener and observers that the destructor removes.
 */
#include "Game/Runtime/FpsHelper.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/StageMessages.h"
#include "Game/Framework/UiManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/device/Device.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"
#include "engine/store/Settings.h"

using namespace engine;

static constexpr const char* kPowerSaveSetting = "KEY_POWER_SAVE_STATUS";

FpsHelper* FpsHelper::m_pInstance = nullptr;

FpsHelper* FpsHelper::getInstance()
{
    if (!m_pInstance)
        m_pInstance = new FpsHelper;
    return m_pInstance;
}

void FpsHelper::purge()
{
    // The pointer is cleared before the release, so getInstance() can't hand out the dying object.
    if (FpsHelper* old = std::exchange(m_pInstance, nullptr))
        old->release();
}

FpsHelper::~FpsHelper()
{
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    if (touches)
        Director::getInstance()->getEventDispatcher()->removeListener(touches);
}

void FpsHelper::init(Node*)
{
    powerSaveOn = settings::getBool(kPowerSaveSetting);
    // Remembered because power saving turns the animation off; enablePowerSave(false) restores
    // this value and doesn't turn on what was off before.
    savedUiAnimation = GameOptions::GetInst()->enableUiAnimtion != 0;

    touches = TouchListener::create();
    touches->onBegan = [this](Touch* touch) { return onTouchBegan(touch); };
    touches->onMoved = [this](Touch* touch) { onTouchMoved(touch); };
    touches->onEnded = [this](Touch* touch) { onTouchEnded(touch); };
    // A cancelled touch sends the same end event as a lifted finger.
    touches->onCancelled = touches->onEnded;
    Director::getInstance()->getEventDispatcher()->addListener(touches, -1);

    MessageCenter* bus = MessageCenter::sharedMessageCenter();
    bus->addObserver(this, &FpsHelper::onRefreshTimer, kSecondTick);
    bus->addObserver(this, &FpsHelper::onNewUiOpened, kPanelPushed);
    bus->addObserver(this, &FpsHelper::onUiStackEmpty, kPanelStackEmpty);
    if (!powerSaveOn)
        Director::getInstance()->setHighAnimationIntervalEnabled(true);
}

void FpsHelper::enablePowerSave(bool on)
{
    // Compared with the stored setting, so storage is written only on a change; the steps below
    // run in any case.
    if (on != settings::getBool(kPowerSaveSetting)) {
        powerSaveOn = on;
        settings::setBool(kPowerSaveSetting, on);
        settings::flush();
    }
    if (on)
        batteryCheckArmed = false; // the next idle second or panel lowers the frame rate
    else
        Director::getInstance()->setHighAnimationIntervalEnabled(true);
    GameOptions::GetInst()->enableUiAnimtion = !on && savedUiAnimation;
}

void FpsHelper::onRefreshTimer()
{
    deviceIdleTime += 1;
    waitingTime += 1;
    if (powerSaveOn) {
        constexpr float kIdleSeconds = 3;
        // Each tick adds 1, so the rate falls at the fourth tick after the last reset, provided no
        // panel is open.
        if (UiManager::getInstance()->isUiStackEmpty() && waitingTime > kIdleSeconds)
            Director::getInstance()->setHighAnimationIntervalEnabled(false);
        return;
    }
    const GameOptions& options = *GameOptions::GetInst();
    // Adds 1 while armed and 0 otherwise. enablePowerSave(true) disarms it, so a player who then
    // turns power saving off isn't overruled by the next battery check.
    batteryCheckTime += batteryCheckArmed;
    // With a check time of 60, the battery is read at the 61st tick, and the count starts again.
    if (batteryCheckTime <= float(options.lowPowerCheckTime))
        return;
    batteryCheckTime = 0;
    if (device::getBattery() < options.lowPowerBatteryLevel) {
        constexpr int kBatteryIsLow = 480;
        showMessageWarnFormat(kBatteryIsLow, options.lowPowerBatteryLevel);
        enablePowerSave(true);
    }
}

void FpsHelper::onNewUiOpened()
{
    if (powerSaveOn)
        Director::getInstance()->setHighAnimationIntervalEnabled(false);
}

// Idle time starts anew when the last panel closes, so the time spent in panels doesn't count.
void FpsHelper::onUiStackEmpty() { waitingTime = 0; }

bool FpsHelper::onTouchBegan(Touch* touch)
{
    MessageCenter* bus = MessageCenter::sharedMessageCenter();
    // Simulated touches don't count as a sign of the player: they skip the screen messages and the
    // device idle time, but still restart the waiting time below.
    if (!touch->isSimulated()) {
        const Vec2 position = touch->getLocation();
        bus->postMessage(kScreenTouchedFirst, &position);
        bus->postMessage(kScreenTouched, &position);
        deviceIdleTime = 0;
    }
    bus->postMessage(kTouchBegan, touch);
    waitingTime = 0;
    speedUpOnBareStage();
    return true;
}

void FpsHelper::onTouchMoved(Touch*)
{
    if (powerSaveOn)
        waitingTime = 0;
    speedUpOnBareStage();
}

void FpsHelper::speedUpOnBareStage()
{
    // On other stages, or under a panel, a touch in power saving restarts the waiting time but
    // leaves the rate as it is.
    const GameManager& game = *GameManager::getInstance();
    if (powerSaveOn && (game.isInStage(kCountryWarStage) || game.isInStage(kManorStage))
        && UiManager::getInstance()->isUiStackEmpty())
        Director::getInstance()->setHighAnimationIntervalEnabled(true);
}

void FpsHelper::onTouchEnded(Touch*)
{
    // The event goes out 0.01 s later, not within the touch callback. The lambda captures nothing,
    // so it doesn't need this object to be alive by then.
    HelperUtils::performFuntionDelay(
        Director::getInstance()->getRunningScene(),
        [] { Director::getInstance()->getEventDispatcher()->dispatchCustom(kTopTouchEndEvent); }, 0.01f);
}
