#pragma once

#include "engine/base/Ref.h"

/// Runs the scripts of the assistant.
// Not built yet.
class LuaScriptEngine : public engine::Ref {
public:
    static LuaScriptEngine* getInstance();
    static void purgeInstance();

    void callLuaFunc(const char* /*script*/, const char* /*function*/) { }
    void callLuaFuncWithOneStrParam(const char* /*script*/, const char* /*function*/, const char* /*text*/) { }
    void unpackLuaFilesToWritablePath(const char* /*package*/) { }
    void reloadAll() { }

private:
    LuaScriptEngine() = default;
    static LuaScriptEngine* m_pInstance;
};
