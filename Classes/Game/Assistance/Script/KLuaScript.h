#pragma once

#include "Game/Assistance/Script/KScript.h"

#include <cstdarg>
#include <string>

struct lua_State;

/// A native function, and the global name under which a script finds it.
struct TLua_Funcs {
    const char* name;
    int (*function)(lua_State*);
};

/// One Lua interpreter, with the libraries of ScriptLibraries.h. An error of the script is answered with false and not
/// printed.
///
/// A format has a letter for each value: d an int, n a double, s a text, and in calls N for nil. Others are skipped.
class KLuaScript : public KScript {
public:
    KLuaScript();
    ~KLuaScript() override;
    KLuaScript(const KLuaScript&) = delete;
    KLuaScript& operator=(const KLuaScript&) = delete;

    bool init() override;
    void exit() override;
    /// While it is stopped, nothing is loaded or called.
    bool stop();
    bool resume();

    using KScript::load;
    virtual bool load(const char* path);
    bool reload(char* path) override;
    bool compile(char*) override { return true; }
    /// Runs a text, and writes its error to standard error.
    virtual bool processBufferCode(const char* code);
    /// Calls "main".
    bool execute() override;
    /// Runs the function on top of the stack.
    bool executeCode();

    /// Leaves the results on the stack, or the error. A function that is not defined counts as called, and leaves nil.
    bool callFunction(const char* name, int results, const char* format, ...) override;
    bool callFunctionVlist(const char* name, int results, const char* format, std::va_list arguments);
    /// Reads the last values of the stack into the pointers that follow.
    bool getValuesFromStack(char* format, ...);
    /// Around a call, to drop what it leaves on the stack.
    void safeCallBegin(int* height);
    void safeCallEnd(int height);

    bool registerFunction(const char* name, void* function) override;
    /// Only the first table counts.
    bool registerFunctions(TLua_Funcs* functions, int count);
    void registerStandardFunctions();
    /// The new table's place on the stack, or -1.
    int createTable();
    /// Pops the top value into a global.
    void setGlobalName(const char* name);

    void ScriptError(int) const { requireState(); }
    void ScriptError(int, int) const { requireState(); }
    lua_State* getState() const { return state; }

private:
    bool requireState() const;
    bool mayRun() const { return requireState() && isRunning; }
    bool runFile(const char* path);

    bool isRunning = false;
    std::string scriptName;
    lua_State* state = nullptr;
    bool areFunctionsRegistered = false;
};
