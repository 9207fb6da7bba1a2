/*
 * Checks a Lua script host at two levels: the first fixture drives a KLuaScript directly with
 * source text, files in a temporary folder and raw access to its Lua state, and the last one
 * drives LuaScriptEngine through files that are unpacked and reloaded. A call leaves its results
 * on the script's stack and the tests read them from there, so the order of calls inside a test
 * matters. Printed messages are captured where they are part of the expected answer. The later
 * cases cover the limits set on scripts: which libraries and files they reach, that compiled code
 * is refused and that endless loops are cut short.
 */
#include "Game/Assistance/LuaScriptEngine.h"
#include "Game/Assistance/Script/KLuaScript.h"
#include "Game/Assistance/Script/LuaValues.h"
#include "engine/file/Files.h"
#include "tests/support/UiTest.h"

namespace {

namespace files = engine::files;

// gtest allows one capture of standard output at a time, so an action must not use printedBy
// itself.
template <class Action> std::string printedBy(Action action)
{
    testing::internal::CaptureStdout();
    action();
    return testing::internal::GetCapturedStdout();
}

// gtest builds a new fixture for each test, so neither globals nor stack values pass from one test
// to the next.
struct KLuaScriptTest : testing::Test {
    KLuaScript script;
    TemporaryFolder folder;

    int height() { return lua_gettop(script.getState()); }
    // The format is taken by value because data() of a non-const string gives a writable pointer.
    // Reading leaves the values on the stack, which is why one call's results can be read several
    // times.
    template <class... Targets> bool read(std::string format, Targets... targets)
    {
        return script.getValuesFromStack(format.data(), targets...);
    }
};

// The letter N pushes a nil and uses up no argument, so in "dNsn" the s still receives "text". An
// unknown letter such as ? pushes nothing and uses up nothing either. An int arrives as a Lua
// float, hence "7.0".
TEST_F(KLuaScriptTest, PassesArgumentsByTheirLetters)
{
    // table.pack records the count in n, so the nil in the middle does not cut the list short.
    // table.concat rejects nil, so each value goes through tostring first.
    ASSERT_TRUE(script.processBufferCode(R"(function describe(...)
        local words = table.pack(...)
        for i = 1, words.n do words[i] = tostring(words[i]) end
        return table.concat(words, " ")
    end)"));
    const char* words = nullptr;
    ASSERT_TRUE(script.callFunction("describe", 1, "dNsn", 7, "text", 1.5) && read("s", &words));
    EXPECT_STREQ(words, "7.0 nil text 1.5");
    ASSERT_TRUE(script.callFunction("describe", 1, "d?s", 7, "text") && read("s", &words));
    EXPECT_STREQ(words, "7.0 text");
}

TEST_F(KLuaScriptTest, ReadsResultsOfTheRightTypes)
{
    int whole = 0;
    double real = 0;
    const char* text = nullptr;
    script.processBufferCode("function three() return -2.9, 2.5, 'x' end");
    // Reading -2.9 with d cuts off the fraction and gives -2; rounding down would give -3.
    ASSERT_TRUE(script.callFunction("three", 3, "") && read("dns", &whole, &real, &text));
    EXPECT_EQ(std::tuple(whole, real, std::string(text)), std::tuple(-2, 2.5, "x"));
    // The length of the format decides how far below the top reading begins: two letters start at
    // 2.5, and ? passes over 'x'.
    EXPECT_TRUE(read("n?", &real)) << "a skipped letter counts for the first place";
    // One letter means the top value, which is 'x' and no number.
    EXPECT_FALSE(read("d", &whole));
    // Four letters ask for more than the three values on the stack.
    EXPECT_FALSE(read("ddns", &whole, &whole, &real, &text));
    EXPECT_FALSE(read("s", static_cast<const char**>(nullptr)));
    EXPECT_FALSE(read(""));
}

TEST_F(KLuaScriptTest, AnswersErrorsWithFalseButNotAMissingFunction)
{
    // The name alone is over 100 characters long, so the message below must show the path cut to
    // its first 100.
    const std::string path = folder.path + std::string(100, 'a') + ".lua";
    // A syntax error, an error whose value is a table instead of a message, and the mark that
    // opens precompiled Lua code.
    for (const char* broken : { "function (", "error({})", "\x1bLua" }) {
        files::write(path, broken);
        EXPECT_FALSE(script.load(path.c_str()));
        EXPECT_FALSE(script.processBufferCode(broken));
    }
    // None of the six failed loads may leave an error value on the stack.
    EXPECT_EQ(height(), 0);

    files::write(path, "function main() error('no') end");
    ASSERT_TRUE(script.load(path.c_str()));
    // An error raised inside main is told by the result alone; a function that does not exist is
    // the reverse, with a printed message and the result true.
    EXPECT_EQ(printedBy([this] { EXPECT_FALSE(script.execute()); }), "");
    EXPECT_EQ(printedBy([this] { EXPECT_TRUE(script.callFunction("lacking", 1, "")); }),
        "Call a nil Function(File Name: " + path.substr(0, 100) + " , Function Name: lacking)\n");
}

TEST_F(KLuaScriptTest, RunsNothingWhileStoppedFullOrClosed)
{
    std::string path = folder.path + "a.lua";
    files::write(path, "function main() end");
    // There is nothing to resume until stop has been called.
    EXPECT_FALSE(script.resume());
    EXPECT_TRUE(script.stop());
    EXPECT_FALSE(script.reload(path.data()));
    EXPECT_TRUE(script.resume());
    EXPECT_EQ(printedBy([&] { script.reload(path.data()); }), "reload script success: " + path + "\n");
    EXPECT_TRUE(script.execute());

    constexpr int kNearlyAll = LUAI_MAXSTACK - 20;
    // lua_settop may not go past the space reserved, so the stack is grown first. lua_checkstack
    // takes the number of extra slots, hence the subtraction of the present height.
    ASSERT_TRUE(lua_checkstack(script.getState(), kNearlyAll - height()));
    lua_settop(script.getState(), kNearlyAll);
    EXPECT_EQ(printedBy([this] { EXPECT_FALSE(script.execute()); }), "Not enough stack when exc \n");

    script.exit();
    // After exit there is no Lua state; load prints a message, createTable answers -1, and init
    // has to make a new state before anything loads again.
    EXPECT_EQ(printedBy([&] { EXPECT_FALSE(script.load(path.c_str())); }), ", Error!LuaState is NULL\n");
    EXPECT_FALSE(script.resume());
    EXPECT_EQ(script.createTable(), -1);
    EXPECT_TRUE(script.init() && script.load(path.c_str()));
}

TEST_F(KLuaScriptTest, AScriptReachesNothingPastTheGame)
{
    files::makeDirectories(folder.path + "lua/own");
    files::write(folder.path + "lua/own/module.lua", "return 'own'");
    // This file lies beside the lua folder, not in it, and the search path set below names its
    // place first. Only the host's own check can keep require from finding it.
    files::write(folder.path + "outside.lua", "return 'outside'");
    ASSERT_TRUE(script.processBufferCode(("lua = '" + folder.path + R"(lua/'
        package.path = lua .. "../?.lua;" .. lua .. "?.lua"
        function makeCode() return string.dump(function() return 'code' end) end)")
            .c_str()));
    ASSERT_TRUE(script.callFunction("makeCode", 1, ""));
    size_t length = 0;
    // Compiled code may contain zero bytes, so its length is taken from Lua and not from a
    // terminator.
    const char* code = lua_tolstring(script.getState(), -1, &length);
    files::write(folder.path + "lua/code.lua", { code, length });

    // Each condition runs inside assert, so a false one raises an error and processBufferCode
    // answers false. Standard Lua has four package searchers, of which two must remain. The date
    // uses 86400, a full day after the epoch, because 0 would still fall in 1969 in time zones
    // west of Greenwich.
    for (const std::string holds : {
             "io == nil and not pcall(require, 'io')",
             "os.execute == nil and os.getenv == nil and os.remove == nil and require('os') == os",
             "debug.getregistry == nil and debug.getupvalue == nil and require('debug') == debug",
             "package.loadlib == nil and #package.searchers == 2",
             "load(makeCode()) == nil and load(makeCode(), 'code', 'b') == nil",
             "loadfile(lua .. 'code.lua') == nil and not pcall(dofile, lua .. 'code.lua')",
             "loadfile(lua .. '../outside.lua') == nil and loadfile('/etc/passwd') == nil and loadfile() == nil",
             "not pcall(require, 'outside') and not pcall(require, 'code')",
             // what stays
             "os.time() > 0 and os.date('%Y', 86400) == '1970' and os.clock() and os.difftime(2, 1) == 1",
             "debug.traceback('here'):find('here')",
             "load('return a', 'name', 't', { a = 5 })() == 5 and load('return lua')() == lua",
             "loadfile(lua .. 'own/module.lua')() == 'own' and dofile(lua .. 'own/module.lua') == 'own'",
             "dofile(lua .. '/./own//module.lua') == 'own'",
             "require('own.module') == 'own' and package.loaded['own.module'] == 'own'",
         })
        EXPECT_TRUE(script.processBufferCode(("assert(" + holds + ")").c_str())) << holds;
}

std::pair<int, std::string> echo(int number, const char* text) { return { number, text ? text : "none" }; }

TEST_F(KLuaScriptTest, NativeFunctionsTakeAnyArguments)
{
    // The second registration also answers true, yet adds nothing: the script finds late to be
    // nil.
    TLua_Funcs first[] = { { "echo", lua::native<echo> } }, second[] = { { "late", lua::native<echo> } };
    EXPECT_TRUE(script.registerFunctions(first, 1) && script.registerFunctions(second, 1));
    // The pair returned by echo arrives as two Lua values. Numbers lose their fraction towards
    // zero, NaN and wrong types become 0, and 1e99 stops at the largest int. A number in place of
    // the text counts as no text, and surplus arguments are ignored.
    EXPECT_TRUE(script.processBufferCode(R"(
        local function said(...) return table.concat({ echo(...) }, " ") end
        assert(late == nil)
        assert(said(10.7, "a", "more") == "10.0 a")
        assert(said(-10.7, 5) == "-10.0 none")
        assert(said() == "0.0 none" and said({}, {}) == "0.0 none" and said(0 / 0) == "0.0 none")
        assert(said(1e99) == "2147483647.0 none"))"));
}

TEST_F(KLuaScriptTest, AScriptThatGuardsItsGlobalsCannotEndTheClient)
{
    // From here on, an ordinary read or write of a global that does not exist raises an error.
    // Looking up "lacking" and creating "shared" from C++ must both get past that.
    script.processBufferCode("setmetatable(_G, { __index = error, __newindex = error })");
    EXPECT_TRUE(script.callFunction("lacking", 0, ""));
    EXPECT_EQ(script.createTable(), 2);
    script.setGlobalName("shared");
    EXPECT_TRUE(script.processBufferCode("assert(type(shared) == 'table')"));
}

TEST_F(KLuaScriptTest, AScriptThatNeverEndsIsEnded)
{
    // The inner pcall catches an error and the outer loop starts afresh, so one error raised
    // inside it is not enough to end this script.
    EXPECT_FALSE(script.processBufferCode("while true do pcall(function() while true do end end) end"));
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(script.processBufferCode("for i = 1, 6e7 do end")) << "each call counts for itself";
}

struct LuaScriptEngineTest : UiTest {
    LuaScriptEngine& scripts = *LuaScriptEngine::getInstance();

    int numberOf(const char* function) { return scripts.callLuaFuncWithIntReturn(kAssistantScript, function); }
};

TEST_F(LuaScriptEngineTest, APatchReplacesTheScriptAndStaysInItsFolder)
{
    // hadLibraries notes whether openUi existed while the file itself was running; isLate is true
    // if it appeared only afterwards. The counter and the module are locals of the file, so
    // loading it again starts them anew.
    const std::string script = R"(
        local hadLibraries, ticks, module = openUi ~= nil, 0
        function setPackagePathAndroid(folder) module = dofile(folder .. "lua/deep/er/module.lua") end
        function dispatchHostEvent() ticks = ticks + 1 end
        function getTicks() return ticks end
        function getModule() return module end
        function isLate() return not hadLibraries and openUi end
        function fail() error("no") end)";
    const std::string escape = "lua/../escaped.lua";
    file("lua/assistantDispatcher.lua", script);
    file("lua/deep/er/module.lua", "return 7.9");
    file(escape, "return 1");
    for (const char* package : { "1.pkg", "2.pkg", "3.pkg", "closed.pkg" })
        scripts.unpackLuaFilesToWritablePath(package);
    scripts.reloadAll();

    EXPECT_FALSE(files::exists(files::writablePath() + escape));
    // The module returns 7.9, which the int result cuts to 7. It also proves that
    // setPackagePathAndroid was called with a folder from which dofile can load.
    EXPECT_EQ(numberOf("getModule"), 7);
    EXPECT_TRUE(scripts.callLuaFuncWithBoolReturn(kAssistantScript, "isLate"));
    EXPECT_FALSE(scripts.callLuaFuncWithBoolReturn(kAssistantScript, "fail"));
    EXPECT_FALSE(scripts.callLuaFuncWithBoolReturn(kAssistantScript, "lacking"));
    EXPECT_EQ(printedBy([this] { scripts.callLuaMain("other.lua"); }), "");
    step(3);
    EXPECT_EQ(numberOf("getTicks"), 3);
    scripts.reloadAll();
    // The new run of the script has its own ticks, back at 0.
    EXPECT_EQ(numberOf("getTicks"), 0);
}

} // namespace
