#pragma once

#include "Game/Assistance/Script/KLuaScript.h"

#include <span>

/// Native functions that a script may call. What is missing in the game is answered with false, -1 or an empty text.
class KLuaLib {
public:
    virtual ~KLuaLib() = default;

    virtual void registerLib(KLuaScript* /*script*/) { }
    virtual void unregisterLib() { }

protected:
    static void registerAll(KLuaScript* script, std::span<const TLua_Funcs> functions)
    {
        for (const TLua_Funcs& entry : functions)
            script->registerFunction(entry.name, reinterpret_cast<void*>(entry.function));
    }
};
