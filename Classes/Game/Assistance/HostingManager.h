#pragma once

#include "Game/Runtime/Singleton.h"
#include "engine/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <array>
#include <functional>
#include <vector>

class CommonHosting;

/// The tasks of auto-play, in the order in which they are asked for work.
enum HostingType {
    kHostingNone = 0,
    kHostingHelp,
    kHostingDaily,
    kHostingCelebrity,
    kHostingSign,
    kHostingWish,
    kHostingOnline,
    kHostingShop,
    kHostingDiscount,
    kHostingSalary,
    kHostingNationGift,
    kHostingSweep,
    kHostingContend,
    kHostingWatcher,
    kHostingConvoy,
    kHostingDevelopAward,
    kHostingDevelop,
    kHostingDestroy,
    kHostingCollect,
    kHostingBandit,
    kHostingTypes
};

/// Auto-play: runs the routine tasks that the player has chosen, one at a time, by pressing what he would press.
/// The overlay drives it.
class HostingManager : public engine::Ref, public Singleton<HostingManager> {
public:
    static constexpr float kClickSeconds = 0.8f; // for which the hand shows before a click is done

    static void purgeInstance();
    void initialize();

    // Numbers that are no HostingType are ignored.
    void startHosting(const std::vector<int>& types);
    void stopHosting();
    void clearHosting() { isEnabled = {}; }
    void openHosting(int type) { enable(type, true); }
    void closeHosting(int type) { enable(type, false); }
    bool isTypeHosting(int type) const { return isType(type) && isEnabled[type]; }
    bool isRunning() const { return running; }
    int getCurrentHostingType() const { return running ? currentType : kHostingNone; }
    int getHostingType() const { return currentType; }
    void update(float dt);

    // --- Clicks, also while nothing is hosted. Null is ignored.

    /// A touch at this place of the window.
    void simulateClickEvent(engine::Vec2 position, float hold);
    /// By its click callback if it has one, seen or not; else by a touch at its centre.
    void simulateClickEventOnScreenWithNode(engine::Node* node);
    void simulateWidgetClickEvent(engine::Widget* widget);
    /// Begins or ends one after so many seconds, unless auto-play stops before or the node goes.
    void clickLater(engine::Node* clock, std::function<void()> click, float delay);

private:
    friend Singleton;
    HostingManager();
    ~HostingManager() override;
    static bool isType(int type) { return type >= 0 && type < kHostingTypes; }
    void enable(int type, bool on);
    void chooseKind(float dt);
    void runKind(float dt);
    void cancelPendingClick();

    std::array<engine::RefPtr<CommonHosting>, kHostingTypes> kinds;
    std::array<bool, kHostingTypes> isEnabled {};
    std::array<bool, kHostingTypes> hadTurn {}; // and has had work ever since
    bool running = false;
    int currentType = kHostingNone;
    float gap = 0; // seconds until the next choice
    engine::WeakPtr<engine::Node> clickClock; // of the last clickLater
    engine::Vec2 touchPosition; // of the last simulated touch
};
