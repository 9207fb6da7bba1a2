#pragma once

#include "Game/World/Spline.h"

/// The movement of a troop that need not have a figure.
struct CountryWarMapTroopInfo {
    enum Type { kTimedByEnd = 0, kConvoy = 1, kOther = 2 };

    void setTroopType(int type);
    bool isExpired() const;
    /// Where a convoy is now; (0, 0) for any other troop, and for a convoy that is gone.
    engine::Vec2 getTroopPosition() const;

    int camp = 0;
    int troopType = kOther;
    int troopId = 0;
    int startTime = 0; // server time
    int totalTime = 0;
    int pausedSeconds = 0;
    int isRobbed = -1; // 1 while a convoy is fought for
    int endTime = 0; // of kTimedByEnd
    float progress = 0; // of a convoy: seconds since its manager looked at it
    std::vector<engine::Vec2> points; // of the whole route
    std::vector<int> segmentDurations; // seconds
    std::vector<int> cityPath;
    Spline spline; // through the points
};
