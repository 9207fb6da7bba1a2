/*
 * Copies Lua scripts out of package databases into the writable folder and runs the assistant's
 * script from there. Unpacking has to come before initialize(), which loads the script from that
 * folder. The public calls all go through call(), which finds a script by name, runs one function
 * with at most one string and reads one result.
 */
#include "Game/Assistance/LuaScriptEngine.h"

#include "Game/Assistance/Script/LuaLibCommon.h"
#include "Game/Assistance/Script/LuaLibCountryWar.h"
#include "Game/Assistance/Script/LuaLibPlayer.h"
#include "Game/Assistance/Script/LuaValues.h"
#include "Game/Runtime/DBFileSystem.h"
#include "engine/file/Files.h"

namespace files = engine::files;

static constexpr const char* kScriptFolder = "lua/";

void LuaScriptEngine::unpackLuaFielsInAndroid(const char* package)
{
    if (!files::makeDirectories(files::writablePath() + kScriptFolder))
        return;
    DBFileSystem* packages = DBFileSystem::getInstance();
    for (const std::string& path : packages->getLuaFileListFromDB(package)) {
        if (path.find("..") != std::string::npos) // it could lead out of the writable folder
            continue;
        const std::string target = files::writablePath() + path;
        // The old copy goes even if the package then yields no content, so a listed path keeps no
        // earlier version.
        files::removeFile(target);
        // The part before the last slash: for "lua/a/b.lua" the subfolder "lua/a" is made.
        files::makeDirectories(target.substr(0, target.rfind('/')));
        if (const auto content = packages->getFileDataFromGivenDB(package, path))
            files::writeTemporary(target, *content);
    }
}

void LuaScriptEngine::initialize()
{
    const auto script = std::make_shared<KLuaScript>();
    script->load((files::writablePath() + kScriptFolder + kAssistantScript).c_str());
    LuaLibCommon().registerLib(script.get());
    LuaLibCountryWar().registerLib(script.get());
    LuaLibPlayer().registerLib(script.get());
    // Entered before the call below, because call() finds scripts by name in this map.
    scripts[kAssistantScript] = script;
    callLuaFuncWithOneStrParam(kAssistantScript, "setPackagePathAndroid", files::writablePath());
}

void LuaScriptEngine::reloadAll()
{
    scripts.clear();
    initialize();
}

/// Without an argument when the text is null.
template <class Result>
Result LuaScriptEngine::call(const std::string& name, const std::string& function, const char* text)
{
    const auto found = scripts.find(name);
    if (found == scripts.end())
        return {};
    // A copy of the pointer, not a reference into the map: should the function lead to
    // reloadAll(), the entry is gone, but safeCallEnd() still needs the script.
    const std::shared_ptr<KLuaScript> script = found->second;
    int height = 0;
    script->safeCallBegin(&height);
    const bool isCalled = script->callFunction(function.c_str(), 1, text ? "s" : "", text);
    // Read while the result is still on the stack, hence before safeCallEnd(). A failed call gives
    // false or 0.
    const Result result = isCalled ? lua::read<Result>(script->getState(), -1) : Result {};
    script->safeCallEnd(height);
    return result;
}

void LuaScriptEngine::callLuaFunc(const std::string& script, const std::string& function)
{
    // The template needs some result type; the bool is dropped.
    call<bool>(script, function, nullptr);
}

void LuaScriptEngine::callLuaFuncWithOneStrParam(
    const std::string& script, const std::string& function, const std::string& text)
{
    call<bool>(script, function, text.c_str());
}

bool LuaScriptEngine::callLuaFuncWithBoolReturn(const std::string& script, const std::string& function)
{
    return call<bool>(script, function, nullptr);
}

int LuaScriptEngine::callLuaFuncWithIntReturn(const std::string& script, const std::string& function)
{
    return call<int>(script, function, nullptr);
}
