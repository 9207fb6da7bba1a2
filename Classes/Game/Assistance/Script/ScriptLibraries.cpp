/*
 * Prepares a Lua state before any script runs in it. openScriptLibraries runs openAll in a
 * protected call; openAll opens the standard libraries, then runs a Lua chunk that removes or
 * replaces some of their functions. The chunk is given readScript, through which loadfile, dofile
 * and the module search then get their texts.
 */
#include "Game/Assistance/Script/ScriptLibraries.h"

#include "engine/file/Files.h"

#include <filesystem>
#include <lua.hpp>

// The original load is kept as a local before the global is replaced, and is called with mode "t",
// which refuses precompiled chunks. The module search turns dots into slashes: with the pattern
// "?.lua", the name "a.b" is tried as "a/b.lua".
static constexpr std::string_view kRestriction = R"(
local readScript = ...
local compile = load -- texts only, from here on: Lua does not check precompiled code

io, package.loaded.io, package.loadlib, package.searchpath = nil, nil, nil, nil
os = { time = os.time, date = os.date, clock = os.clock, difftime = os.difftime }
debug = { traceback = debug.traceback }
package.loaded.os, package.loaded.debug = os, debug

function load(text, name, _, ...)
    return compile(text, name, "t", ...)
end

local function open(path, _, ...)
    local text = readScript(path)
    if not text then
        return nil, "cannot open " .. tostring(path)
    end
    return compile(text, "@" .. path, "t", ...)
end

loadfile = open

function dofile(path)
    return assert(open(path))()
end

local function findModule(name)
    local tried = {}
    for pattern in package.path:gmatch("[^;]+") do
        local path = pattern:gsub("%?", (name:gsub("%.", "/")))
        if readScript(path) then
            return assert(open(path)), path
        end
        tried[#tried + 1] = "no script '" .. path .. "'"
    end
    return table.concat(tried, "\n\t")
end

package.searchers = { package.searchers[1], findModule }
)";

/// The text of a script that was unpacked from a package; nil for any other file.
static int readScript(lua_State* state)
{
    // Anything but a text becomes an empty path, which fails the folder test below and so ends in
    // nil.
    const char* name = lua_type(state, 1) == LUA_TSTRING ? lua_tostring(state, 1) : "";
    const auto plain = [](const std::string& path) { return std::filesystem::path(path).lexically_normal().string(); };
    // Normalised before the prefix is compared, so that ".." is resolved first: "lua/../x" becomes
    // "x" and no longer lies in the folder.
    const std::string path = plain(name);
    if (!path.starts_with(plain(engine::files::writablePath() + "lua/")) || !engine::files::exists(path))
        return 0;
    const std::string text = engine::files::read(path);
    lua_pushlstring(state, text.data(), text.size());
    return 1;
}

static int openAll(lua_State* state)
{
    luaL_openlibs(state);
    // A failed load leaves its message on the stack, and lua_error raises it; the lua_pcall in
    // openScriptLibraries catches it, as it does errors from lua_call.
    if (luaL_loadbufferx(state, kRestriction.data(), kRestriction.size(), "=libraries", "t") != LUA_OK)
        return lua_error(state);
    lua_pushcfunction(state, readScript);
    lua_call(state, 1, 0);
    return 0;
}

bool openScriptLibraries(lua_State* state)
{
    const int height = lua_gettop(state);
    lua_pushcfunction(state, openAll);
    const bool isOpen = lua_pcall(state, 0, 0, 0) == LUA_OK;
    // Drops the error message that a failed call leaves behind.
    lua_settop(state, height);
    return isOpen;
}
