#pragma once

#include <string>

/// How the player's heroes are placed for one kind of battle.
struct Deployment {
    int battleType = -1;
    int mission = 0; // the team that is edited
    bool isDuel = false; // against a player, whose order is not shown
    bool waitsForOpponent = false; // he places his heroes at the same time
    bool hasCountdown = false;
    std::string (*enemyName)() = nullptr; // null: team, names and background stay as they are
    void (*finish)() = nullptr; // sends the order; null for none
    int (*cancel)() = nullptr; // tells the server, and returns the stage that follows
};

/// A kind that has none sends nothing, and ends in the home city.
const Deployment& deploymentOf(int battleType);
std::string deploymentTitle(int battleType);
