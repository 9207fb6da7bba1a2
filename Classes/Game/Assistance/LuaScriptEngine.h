#pragma once

#include "Game/Runtime/Singleton.h"
#include "engine/base/Ref.h"

#include <map>
#include <memory>
#include <string>

class KLuaScript;

inline constexpr const char* kAssistantScript = "assistantDispatcher.lua";

/// Runs the assistant's script. A call to a script that is not loaded does nothing, and its errors are dropped.
class LuaScriptEngine : public engine::Ref, public Singleton<LuaScriptEngine> {
public:
    /// Lua finds its modules on disk only, so the scripts leave their packages. A later package replaces files.
    void unpackLuaFilesToWritablePath(const char* package) { unpackLuaFielsInAndroid(package); }
    void unpackLuaFielsInAndroid(const char* package);
    void unpackLuaFielsInIos(const char* /*package*/) { }

    /// The script runs before the libraries are registered: its top level cannot call them.
    void initialize();
    void reloadAll();

    void callLuaFunc(const std::string& script, const std::string& function);
    void callLuaFuncWithOneStrParam(const std::string& script, const std::string& function, const std::string& text);
    void callLuaMain(const std::string& script) { callLuaFunc(script, "main"); }
    bool callLuaFuncWithBoolReturn(const std::string& script, const std::string& function);
    int callLuaFuncWithIntReturn(const std::string& script, const std::string& function);

private:
    friend Singleton;
    LuaScriptEngine() = default;
    template <class Result> Result call(const std::string& name, const std::string& function, const char* text);

    std::map<std::string, std::shared_ptr<KLuaScript>> scripts; // a running call keeps its script over a reload
};
