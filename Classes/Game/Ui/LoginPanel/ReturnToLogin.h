#pragma once

/// Leaves the game server; a moment later the login begins anew, behind the loading screen.
void returnToLogin();
/// The same, if the player says yes.
void askToReturnToLogin();
