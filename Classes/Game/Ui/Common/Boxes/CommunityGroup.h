#pragma once

/// Opens the platform's dialog for joining the game's group; where there is none, a tip tells the group's number.
void joinCommunityGroup();
