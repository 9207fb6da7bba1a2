#pragma once

#include "Game/Runtime/Singleton.h"
#include "engine/base/Ref.h"

#include <string>

enum smart_hand_action_type {
    kSmartNone = -1,
    kSmartGarrison = 0,
    kSmartDevelop = 2,
    kSmartGather = 3,
    kSmartConvoy = 4,
    kSmartBandit = 5,
    kSmartBarbarian = 6,
    kSmartDispatch = 8,
    kSmartCapture = 9,
    kSmartTransfer = 10,
};

/// Something to do on the world map, and where.
struct SmartHandAction {
    std::string text;
    int type = kSmartNone;
    int secondId = -1;
    int targetId = -1; // a city or a point of the map
};

/// Finds a place for each action of the country war, and counts how often it was suggested to this player.
class SmartHandManager : public engine::Ref, public Singleton<SmartHandManager> {
public:
    int getTriggerTimes(int type) const;
    void increaseTriggerTimes(int type);
    bool reachMaxTriggerTimes(int type) const;

    // True when the action applies now; it has its target then.
    bool checkDispatchHeros(SmartHandAction& action);
    bool checkTransfer(SmartHandAction& action);
    bool checkCapture(SmartHandAction& action);
    bool checkGarrasion(SmartHandAction& action);
    bool checkGather(SmartHandAction& action);
    bool checkDevelop(SmartHandAction& action);
    bool checkBandit(SmartHandAction& action);
    bool checkConvoy(SmartHandAction& action);
    bool checkBarbarian(SmartHandAction&) { return false; }

    // False for a city that the handler doesn't know. Most need five heroes with troops there.
    static bool isCityDevelopable(int cityId);
    static bool isCityDispatchable(int cityId);
    static bool isCityGarrasionable(int cityId);
    static bool isCityAttackable(int cityId);
    static bool isCityDestroyable(int cityId) { return isCityAttackable(cityId); }
    static bool isPrcaticeCityAttackable();
    static bool isCityGatherable(int cityId, int& pointId);
    static bool isCityBanditAttackable(int cityId, int& pointId);
    static bool isBarbarianAttackable(int cityId);
    static bool isCityBarbarianAttackable(int /*cityId*/) { return false; }

    // The first free point of a city, in the handler's order; -1 for none.
    static int findFreeResourcePoint(int cityId, bool skipsOwnGatherings);
    static int findFreeBanditPoint(int cityId);

private:
    friend Singleton;
    SmartHandManager() = default;
};
