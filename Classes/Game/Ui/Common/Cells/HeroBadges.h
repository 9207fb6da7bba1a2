#pragma once

#include "engine/Forward.h"

struct HeroConfig;
struct HeroEntry;

// What the cards of the player's own heroes have in common.

/// The name of the group in which he marches, or that he is an ally's; hidden when neither holds.
void showTeamPlate(engine::Node* plate, engine::Text* label, const HeroEntry& hero);
/// Shown on the best of a family that a hero tag names.
void showFollowerMark(engine::ImageView* mark, const HeroEntry& hero, const HeroConfig& config);
