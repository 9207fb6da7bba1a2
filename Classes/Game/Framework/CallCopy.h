#pragma once

/// Calls a stored callback, if there is one, through a copy: a click may refill its own list, which replaces or
/// destroys the stored callback while it runs.
template <class Callback, class... Arguments> void callCopy(const Callback& stored, Arguments... arguments)
{
    if (const Callback callback = stored)
        callback(arguments...);
}
