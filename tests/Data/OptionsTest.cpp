/*
 * Checks how the ini files are parsed and how GameOptions and AdaptOptions fill themselves from
 * them. Both options are shared objects that outlive a test, so the fixture destroys them before
 * and after each one, and it points the engine's search paths at a temporary folder in between. A
 * test writes a file there, loads or reloads, and compares the fields.
 */
#include "Game/Data/AdaptOptions.h"
#include "Game/Data/GameOptions.h"
#include "engine/store/Settings.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace {

struct OptionsTest : testing::Test {
    TemporaryFolder folder;
    // Saved before the constructor body replaces the paths, and put back by the destructor for the
    // tests that follow.
    std::vector<std::string> searchPaths = engine::files::searchPaths();

    OptionsTest()
    {
        engine::files::setSearchPaths({ folder.path });
        engine::files::makeDirectories(folder.path + "config");
        forgetOptions(); // an earlier test may have read the sample's
    }
    ~OptionsTest() override
    {
        forgetOptions();
        engine::files::setSearchPaths(searchPaths);
    }
    static void forgetOptions()
    {
        GameOptions::GetInst()->Destroy();
        AdaptOptions::GetInst()->Destroy();
    }
    void write(const char* name, std::string_view content) { engine::files::write(folder.path + name, content); }
};

TEST_F(OptionsTest, ReadsTheDialectOfTheFiles)
{
    const std::string longText(500, 'x');
    write("config/common.ini",
        "\xEF\xBB\xBF; comment\n# comment\n\n[gameconfig]\n"
        "INTRAGATEWAYSERVERPORT = 0x1F41 ; hexadecimal\n"
        "octal=010\ntail=12ab\nword=abc\nempty=\n"
        "plain=a;b #c ; gone\nstart=;x\nspaced = ;y\n"
        "twice=A\ntwice=B\n"
        "open [x\n[Ui\nafter=1\n"
        "  indented ; text\n"
        "long="
            + longText + " ; gone\nlast=1\n");
    const INIReader reader(engine::files::fullPath("config/common.ini"));
    // Sections and keys match in any case, and numbers follow their prefix: 0x1F41 is 8001 and 010
    // is octal 8. Digits before other text count, so 12ab is 12, while a word without digits gives
    // the default.
    EXPECT_EQ(reader.GetInteger("GameConfig", "intraGatewayServerPort", 0), 8001);
    EXPECT_EQ(reader.GetInteger("GameConfig", "octal", 0), 8);
    EXPECT_EQ(reader.GetInteger("GameConfig", "tail", 0), 12);
    EXPECT_EQ(reader.GetInteger("GameConfig", "word", 7), 7);
    EXPECT_EQ(reader.Get("GameConfig", "empty", "default"), "");
    // A semicolon starts a comment only after a space and some value: it stays in "a;b" and at the
    // start of a value.
    EXPECT_EQ(reader.Get("GameConfig", "plain", ""), "a;b #c");
    EXPECT_EQ(reader.Get("GameConfig", "start", ""), ";x");
    EXPECT_EQ(reader.Get("GameConfig", "spaced", ""), ";y");
    // A repeated key adds a line to its value instead of replacing it.
    EXPECT_EQ(reader.Get("GameConfig", "twice", ""), "A\nB");
    // "[Ui" is never closed and opens no section, so this key still belongs to the one before. The
    // indented line continues its value, which does not disturb the number.
    EXPECT_EQ(reader.GetInteger("GameConfig", "after", 0), 1);
    EXPECT_EQ(reader.Get("GameConfig", "long", ""), longText);
    EXPECT_EQ(reader.Get("GameConfig", "last", ""), "1");
    EXPECT_EQ(reader.ParseError(), 14); // "open [x"; empty lines do not count
}

TEST_F(OptionsTest, FillsTheFieldsAndKeepsTheDefaults)
{
    GameOptions* options = GameOptions::GetInst();
    // Before a load even the passed default is ignored; after a load without a file, the same call
    // further down returns it.
    EXPECT_EQ(options->GetInteger("Resolution", "Width", 5), 0); // nothing is loaded yet
    ASSERT_TRUE(options->LoadCfg()); // without a file
    EXPECT_EQ(options->Width, 1334);
    EXPECT_EQ(options->FntFiles.size(), 14u);
    EXPECT_EQ(options->rollMessageItem[3], "rollMessageItem");
    EXPECT_EQ(options->QQGropKey, "");
    EXPECT_EQ(options->GetInteger("Resolution", "Width", 5), 5);

    // The odd values are meant: Width has a continuation line, 40.9 is cut to 40, and the second
    // of two announced fonts has no entry and becomes an empty name.
    write("config/common.ini",
        "[Resolution]\nWidth=1000\n  more\n[Ui]\nbuttonDownTextOffset=0.25\n[GameConfig]\nblurOpacity=40.9\n"
        "[QQGrop]\nversion=3\nawardtype2=5\n[FntFile]\nFntFileCount=2\nFntFile1=a.fnt\n");
    // Reload resets groupEntryEnabled, but keeps the two values below, which were set after the
    // first load.
    options->groupEntryEnabled = true;
    options->reviewMode = false; // the gateway has answered
    options->intraGatewayServerIp = "10.0.0.2";
    ASSERT_TRUE(options->Reload());
    EXPECT_EQ(options->Width, 1000);
    EXPECT_EQ(options->blurOpacity, 40);
    EXPECT_EQ(options->QQGropVersion, 3);
    EXPECT_EQ(options->awardtype[1], 5);
    EXPECT_EQ(options->FntFiles, (std::vector<std::string> { "a.fnt", "" }));
    EXPECT_FALSE(options->reviewMode);
    EXPECT_EQ(options->intraGatewayServerIp, "10.0.0.2");
    EXPECT_FALSE(options->groupEntryEnabled);
    EXPECT_EQ(engine::settings::getFloat("KEY_BUTTON_TEXT_OFFSET"), 0.25f);
}

TEST_F(OptionsTest, AdaptsWideFramesAndTheListedOnes)
{
    AdaptOptions* options = AdaptOptions::GetInst();
    EXPECT_FALSE(options->isAdapted({ 3000, 1000 })); // no ratio, no adaptation
    write("config/adaptinfo.ini", "[Android]\nwhRatio=2\nframeCount=2\nframe1=20,10\nframe2=\n");
    ASSERT_TRUE(options->Reload());
    // 2001 by 1000 is just over the ratio of 2. The frame 20 by 10 is listed, and 1334 by 750 is
    // about 1.78 and not listed.
    EXPECT_TRUE(options->isAdapted({ 2001, 1000 }));
    EXPECT_TRUE(options->isAdapted({ 20, 10 }));
    EXPECT_FALSE(options->isAdapted({ 1334, 750 }));
}

} // namespace
