#pragma once

#include "Game/Ui/Common/Resources/DynamicResourceEntry.h"
#include "Game/Ui/Common/Resources/Speedups.h"

#include <string>
#include <utility>
#include <vector>

/// Which of the two buildings a window of soldiers is about.
enum barrack_ui_type { kBarracksMode = 0, kHospitalMode = 1 };

/// Training or healing: all in which the two differ.
struct SoldierWork {
    int buildingType;
    buildingSpeedupType speedup;
    int frame; // of the layouts that serve both

    int orderText; // on the two buttons
    int atOnceText;
    int runningFormat;
    int busyText;
    int cancelText;

    int coinsConstant; // for one soldier
    int materialConstant; // likewise, of wood, of stone and of iron

    int (*held)(); // soldiers, or wounded ones
    int (*capacity)();
    int (*secondsFor)(int soldiers);
    int (*goldFor)(int seconds);
    std::pair<int, int> (*progress)(); // state and seconds left
    float (*percent)();
    void (*request)(int atOnce, int soldiers);
    void (*requestCancel)();

    bool isRunning() const { return progress().first == 1; }
    std::string describe() const;
    /// Coins, wood, stone and iron.
    std::vector<DynamicResourceEntry> costOf(int soldiers) const;
    /// For how many soldiers the player's stock lasts; a resource that they don't need lasts for `most`.
    int countAffordable(int most) const;
};

const SoldierWork& soldierWorkOf(int mode);
