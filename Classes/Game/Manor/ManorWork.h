#pragma once

#include "Game/Framework/UiBinding.h"
#include "engine/Forward.h"

struct GuildWorkEntry;

/// How the city's buildings show running work, and what their buttons ask the server for.
namespace manorwork {

void playClick();

int freeSeconds(); // work with no more time left can be ended for free

/// The line that tells when the work can be ended for free. Hidden when it already can.
void showFreeTime(engine::Node* group, engine::Text* text, int secondsLeft);
/// Of the upgrade: "free" when that is possible, else "help" until the guild was asked.
void showUpgradeButton(engine::Node* free, engine::Node* help, int secondsLeft);
bool canAskForHelp(const GuildWorkEntry& work);

void finishUpgradeForFree(int buildingId);
void finishResearchForFree();
void askForHelp(const GuildWorkEntry& work);

bool hasProduceWaiting(int lastCollection);

/// The normal and the touched picture of a building's level. Without loaded frames they stay.
void showLevelPicture(engine::Sprite* normal, engine::Sprite* touched, const std::string& icon);

} // namespace manorwork
