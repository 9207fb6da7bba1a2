#pragma once

#include "sample/server/Awards.h"

namespace sample {

class Player;

/// What tasks ask of the player. The first ten are the types of the daily tasks.
enum class Deed {
    WinBattle = 1,
    RaiseHero,
    TrainSoldiers,
    SpeedUp,
    HelpFriend,
    SendConvoy,
    Gather,
    Capture,
    FightInArena,
    EarnExploits,
    March,
    BeatBandits,
    DrawHero,
    Research,
    GiveToNation,
    AttackCity,
    GuardCity,
};

/// The daily tasks and those of the player's rank follow.
void countDeed(Player& player, Deed deed, int amount = 1);
void countPeerageDeed(Player& player, Deed deed, int amount); // the second part of it
void earnPoints(Player& player, Deed deed); // the third, once for each deed

/// What he has been given today.
void countIncome(Player& player, const AwardTriple& award);

} // namespace sample
