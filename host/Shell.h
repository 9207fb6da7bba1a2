#pragma once

/// Whether the program was built with Java, and finds it.
bool hasJava();

/// Starts a Java machine inside this process with the stand-in for the phone's application shell, which then loads the
/// game's library. False without Java: every call to the shell has its default then.
bool startShell();
