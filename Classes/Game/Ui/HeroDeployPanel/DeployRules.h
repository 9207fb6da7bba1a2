#pragma once

#include "Game/Ui/HeroDeployPanel/Formation.h"

#include <vector>

// Who may go on which mission. The formation's mission is the player's current one.

struct HeroFilter;

enum class Closing { kAsk, kKeep, kEmpty }; // what leaving the panel does with the team

struct MissionRules {
    int labelText = 0; // of the action button; 0 for the layout's own
    int neededForce = 0; // action force; 0: it does not count
    Closing closing = Closing::kAsk;
};
MissionRules rulesOf(const DeployOrder& order);

/// How a hero is drawn on a cell, in the list or under the finger.
struct HeroMarks {
    bool hasForce = false;
    bool isDark = false;
    bool isGray = false;
    friend bool operator==(const HeroMarks&, const HeroMarks&) = default;
};
HeroMarks marksOnGrid(const Formation& formation);
HeroMarks marksInList(const Formation& formation, int id);
HeroMarks marksWhileDragged(const Formation& formation, int id); // out of the list

/// Whether one who is placed may stay.
bool isDeployHeroValid(const Formation& formation, int id);
bool canLeaveList(const Formation& formation, int id);
/// Whether a hero of the list may be dropped on the grid; a tip says why not.
bool checkDrop(const Formation& formation, int heroId);
/// "3 heroes of grade ... must defend the city"; nothing for an unknown city.
void warnOfDefenders(int cityId);
std::string defenderStarName(int star);

/// All who may be placed and are not, in the order of the list.
std::vector<int> listCandidates(const Formation& formation, const HeroFilter& filter);
/// The ids of the troop groups that can go, ascending.
std::vector<int> listTroopGroups(const Formation& formation);
/// Those who are placed and then the best of the list: archers behind, all others in front.
std::vector<Placement> chooseQuickTeam(const Formation& formation, std::span<const int> listed);
/// Puts the mercenaries that the player has picked on the free cells.
void placeMercenaries(Formation& formation);

// How far the city's soldiers fill a team. With `mercenaries` the ids are keys.
int calculateDeployLeadSum(std::span<const int> ids, bool mercenaries);
int calculateDeployLeadCur(int cityId, std::span<const int> ids, bool mercenaries);
float calculateDeployBlood(int cityId, std::span<const int> ids, bool mercenaries);
/// The same of the whole formation; 0 for a mission that needs no soldiers.
float calculateHeroDeployBlood(const Formation& formation);
/// In the order of the cells.
std::vector<int> getDeployedHeroIds(const Formation& formation);
