#pragma once

struct lua_State;

/// Opens the standard libraries, without what reaches past the game: a script may have been downloaded. It has the
/// functions that the client gives it, and reads the game's own scripts, as text, and no other file.
/// False when that fails: nothing may run then.
bool openScriptLibraries(lua_State* state);
