#pragma once

// The ways into and out of a guild's screens, which may open while any of their boxes is up.

/// From the welcome screen, or its list of guilds, to the guild's home screen.
void showOwnGuild();
/// From the home screen, and whatever was opened over it, to the welcome screen.
void showGuildWelcome();
