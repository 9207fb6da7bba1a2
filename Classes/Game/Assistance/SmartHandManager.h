#pragma once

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

/// Finds a place for each action of the country war, and counts how often it was suggested.
// Not built yet.
class SmartHandManager {
public:
    static SmartHandManager* getInstance()
    {
        static SmartHandManager instance;
        return &instance;
    }

    bool reachMaxTriggerTimes(int /*type*/) const { return false; }
    void increaseTriggerTimes(int /*type*/) { }

    bool checkDispatchHeros(SmartHandAction&) { return false; }
    bool checkTransfer(SmartHandAction&) { return false; }
    bool checkCapture(SmartHandAction&) { return false; }
    bool checkGarrasion(SmartHandAction&) { return false; }
    bool checkGather(SmartHandAction&) { return false; }
    bool checkDevelop(SmartHandAction&) { return false; }
    bool checkBandit(SmartHandAction&) { return false; }
    bool checkConvoy(SmartHandAction&) { return false; }
};
