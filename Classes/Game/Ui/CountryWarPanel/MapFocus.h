#pragma once

// Taking the player to a place: the camera glides there, and the map is asked to mark what it finds.
// What has no row or no figure leaves the camera where it is.

void queueMapCommand(int type, int param = -1, int param2 = 0);

void focusCity(int cityId);
void focusCityBattle(int cityId); // without a mark
void focusResourcePoint(int pointId);
void focusMarch(int movementId);
void focusConvoy(int convoyId);
void focusGatherers(int movementId);
void focusEncampment(int encampId);
