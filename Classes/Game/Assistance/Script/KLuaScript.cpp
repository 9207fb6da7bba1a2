/*
 * Owns one Lua state, runs script texts in it and lets native code and scripts call each other. A
 * typical use is init(), registering functions, load(), callFunction() and then
 * getValuesFromStack(). Every run passes through callWithin(), which catches errors and limits the
 * number of instructions. Calls leave their results or their error on the stack, so callers put
 * them between safeCallBegin() and safeCallEnd(). stop() and resume() only change the running flag
 * and keep the state with its globals.
 */
#include "Game/Assistance/Script/KLuaScript.h"

#include "Game/Assistance/Script/LuaValues.h"
#include "Game/Assistance/Script/ScriptLibraries.h"
#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <cstdio>
#include <cstring>
#include <utility>

static constexpr size_t kLongestName = 100;
static constexpr int kSpareSlots = 20;
static constexpr int kLongestCall = 100'000'000; // instructions: about a second

// Names the class outright, because a derived part does not exist yet while this constructor runs.
KLuaScript::KLuaScript() { KLuaScript::init(); }
KLuaScript::~KLuaScript() { KLuaScript::exit(); }

bool KLuaScript::init()
{
    // A second init() starts afresh: the old state goes with all its globals, and native functions
    // have to be registered again.
    KLuaScript::exit();
    state = luaL_newstate();
    if (!requireState())
        return false;
    scriptName.clear();
    isRunning = openScriptLibraries(state);
    return isRunning;
}

void KLuaScript::exit()
{
    isRunning = areFunctionsRegistered = false;
    // The member is already null when lua_close() runs, so finalizers that lead back here find no
    // state, and a second exit() does nothing.
    if (state)
        lua_close(std::exchange(state, nullptr));
}

bool KLuaScript::stop() { return !std::exchange(isRunning, false) || state; }

bool KLuaScript::resume()
{
    if (isRunning || !state)
        return false;
    isRunning = true;
    return true;
}

bool KLuaScript::requireState() const
{
    if (!state)
        std::printf("%s, Error!LuaState is NULL\n", scriptName.c_str());
    return state != nullptr;
}

static void endCall(lua_State* state, lua_Debug*)
{
    // With a count of 1 the error returns at the next instruction, so a script cannot outlast it
    // by wrapping its loop in pcall.
    lua_sethook(state, endCall, LUA_MASKCOUNT, 1); // also when the script catches the error
    luaL_error(state, "it runs for too long");
}

/// A script from an update that never ends would hang this start and every later one.
static bool callWithin(lua_State* state, int arguments, int results)
{
    // Gives each call a full count and replaces the hook of count 1 that an overlong call leaves
    // behind.
    lua_sethook(state, endCall, LUA_MASKCOUNT, kLongestCall);
    return lua_pcall(state, arguments, results, 0) == LUA_OK;
}

// --- Loading

/// Leaves the chunk on the stack, or the error. Texts only: Lua does not check precompiled code.
static bool compileText(lua_State* state, std::string_view text, const char* chunkName)
{
    return luaL_loadbufferx(state, text.data(), text.size(), chunkName, "t") == LUA_OK;
}

bool KLuaScript::runFile(const char* path)
{
    if (!mayRun())
        return false;
    // A failed compile or run leaves its error on the stack; restoring the height removes it.
    const int height = lua_gettop(state);
    const bool hasRun = compileText(state, engine::files::read(path), path) && executeCode();
    lua_settop(state, height);
    return hasRun;
}

bool KLuaScript::load(const char* path)
{
    engine::log("begin load script : %s", path);
    if (!runFile(path))
        return false;
    engine::log("load script success: %s", path);
    // Set only after success, so messages keep the name of the last script that loaded. Longer
    // paths are cut to 100 characters.
    scriptName = std::string_view(path).substr(0, kLongestName);
    return true;
}

bool KLuaScript::reload(char* path)
{
    // Runs in the same state, so globals that the file does not set again keep their values.
    if (!runFile(path))
        return false;
    std::printf("reload script success: %s\n", path);
    return true;
}

bool KLuaScript::processBufferCode(const char* code)
{
    if (!mayRun())
        return false;
    if (compileText(state, code, "gm") && executeCode())
        return true;
    const char* error = lua_tostring(state, -1); // a script may raise any value
    std::fprintf(stderr, "%s\n", error ? error : luaL_typename(state, -1));
    // Popped only after printing, because the text belongs to the value on the stack.
    lua_pop(state, 1);
    return false;
}

// --- Calling

bool KLuaScript::execute() { return isRunning && state && callFunction("main", 0, ""); }

// Expects the compiled chunk on top of the stack, and discards whatever it returns.
bool KLuaScript::executeCode() { return mayRun() && lua_gettop(state) > 0 && callWithin(state, 0, 0); }

bool KLuaScript::callFunction(const char* name, int results, const char* format, ...)
{
    std::va_list arguments;
    va_start(arguments, format);
    const bool isCalled = callFunctionVlist(name, results, format, arguments);
    va_end(arguments);
    return isCalled;
}

/// Past the metatable: a script that guards its globals would raise an error here, where nothing catches it.
static int pushGlobal(lua_State* state, const char* name)
{
    lua_pushglobaltable(state);
    lua_pushstring(state, name);
    const int type = lua_rawget(state, -2);
    lua_remove(state, -2);
    return type;
}

bool KLuaScript::callFunctionVlist(const char* name, int results, const char* format, std::va_list arguments)
{
    if (!mayRun())
        return false;
    const std::string_view letters = format ? format : "";
    // Arguments and results are not on the stack together, so the larger number is enough, with
    // spare slots for the function and the lookup.
    if (!lua_checkstack(state, kSpareSlots + std::max(static_cast<int>(letters.size()), results))) {
        std::printf("Not enough stack when exc %s\n", scriptName.c_str());
        return false;
    }
    if (pushGlobal(state, name) == LUA_TNIL) {
        std::printf("Call a nil Function(File Name: %s , Function Name: %s)\n", scriptName.c_str(), name);
        return true;
    }
    const int function = lua_gettop(state);
    // The caller's arguments must match the letters: int for d, double for n and a C string for s.
    // N takes no argument, so "dNs" pushes three values from two arguments.
    for (const char letter : letters) {
        if (letter == 'N')
            lua_pushnil(state);
        else if (letter == 'd')
            lua::push(state, va_arg(arguments, int));
        else if (letter == 'n')
            lua_pushnumber(state, va_arg(arguments, double));
        else if (letter == 's')
            lua_pushstring(state, va_arg(arguments, const char*));
    }
    // The number of arguments is measured from the stack, because letters other than these four
    // push nothing.
    return callWithin(state, lua_gettop(state) - function, results);
}

template <class Value> static bool readInto(Value* target, lua_State* state, int place)
{
    // The type must match exactly: Lua would otherwise accept the text "12" as a number.
    const int type = std::is_arithmetic_v<Value> ? LUA_TNUMBER : LUA_TSTRING;
    if (!target || lua_type(state, place) != type)
        return false;
    *target = lua::read<Value>(state, place);
    return true;
}

bool KLuaScript::getValuesFromStack(char* format, ...)
{
    const int count = format ? static_cast<int>(std::strlen(format)) : 0;
    if (!state || count == 0 || lua_gettop(state) < count)
        return false;
    // The format describes the topmost values, the deepest first: with five values and "ds",
    // reading starts at place 4. After a mismatch, the targets already filled keep their new
    // values.
    int place = lua_gettop(state) - count + 1;
    bool isServed = true;
    std::va_list targets;
    va_start(targets, format);
    for (const char* letter = format; *letter && isServed; ++letter) {
        if (*letter == 'd')
            isServed = readInto(va_arg(targets, int*), state, place++);
        else if (*letter == 'n')
            isServed = readInto(va_arg(targets, double*), state, place++);
        else if (*letter == 's')
            isServed = readInto(va_arg(targets, const char**), state, place++);
    }
    va_end(targets);
    return isServed;
}

void KLuaScript::safeCallBegin(int* height)
{
    if (state)
        *height = lua_gettop(state);
}

void KLuaScript::safeCallEnd(int height)
{
    if (state)
        lua_settop(state, height);
}

// --- Globals

bool KLuaScript::registerFunction(const char* name, void* function)
{
    if (!requireState())
        return false;
    lua_pushcfunction(state, reinterpret_cast<lua_CFunction>(function));
    setGlobalName(name);
    return true;
}

bool KLuaScript::registerFunctions(TLua_Funcs* functions, int count)
{
    // Only the first list is taken; later calls answer true without adding anything until exit()
    // clears the flag.
    if (areFunctionsRegistered)
        return true;
    if (!requireState())
        return false;
    for (int i = 0; i < count; ++i)
        registerFunction(functions[i].name, reinterpret_cast<void*>(functions[i].function));
    areFunctionsRegistered = true;
    return true;
}

void KLuaScript::registerStandardFunctions()
{
    if (requireState() && !openScriptLibraries(state))
        isRunning = false;
}

int KLuaScript::createTable()
{
    if (!requireState() || !lua_checkstack(state, 1))
        return -1;
    lua_newtable(state);
    // The table stays on the stack at this place, where setGlobalName() can name it while it is on
    // top.
    return lua_gettop(state);
}

void KLuaScript::setGlobalName(const char* name)
{
    if (!name || !state || lua_gettop(state) == 0 || !lua_checkstack(state, 3))
        return;
    lua_pushglobaltable(state);
    lua_pushstring(state, name);
    // The value lies under the table and the name, hence -3. lua_rawset() takes the name and this
    // copy, and the final pop removes the table and the original, so a named value leaves the
    // stack.
    lua_pushvalue(state, -3);
    lua_rawset(state, -3); // past the metatable, as pushGlobal()
    lua_pop(state, 2);
}
