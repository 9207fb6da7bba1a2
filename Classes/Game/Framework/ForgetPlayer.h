#pragma once

/// Deletes everything that knows of a player: the next use makes it anew. So whoever logs in finds what a fresh client
/// has, whichever way the one before him left, and nothing has to be emptied field by field.
void forgetPlayer();
