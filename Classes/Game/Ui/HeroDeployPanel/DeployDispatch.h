#pragma once

struct Formation;

/// Checks the team and sends it on its mission, asking first where the player would lose something by it. A carry has
/// an order of its own. `isRobbing`: a site of development is attacked, not worked at.
void dispatchFormation(const Formation& formation, bool isRobbing);
/// Only stores the team on the server.
void saveFormation(const Formation& formation);
