#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "engine/Forward.h"

/// Explains an award beside what was touched. Some currencies have nothing to say.
void explainAward(const AwardTriple& award, engine::Node* touched);
/// The same for what is picked in a window: the tap that closes the tips also presses what it meets there, such as
/// "OK".
void explainChoice(const AwardTriple& award, engine::Node* touched);

/// Puts a box of tips beside a node, inside the window.
void placeTips(engine::Node* box, const engine::Node* touched);
