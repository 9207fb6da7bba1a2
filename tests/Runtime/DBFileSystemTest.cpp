/*
 * Checks reading game files out of packages, which are SQLite databases, through the engine's
 * usual files calls. A test writes packages with pack(), opens them in the shared DBFileSystem and
 * reads by path, so the order of opening decides which package answers. Further tests cover
 * damaged packages, packages inside an application archive, and reads from a second thread.
 * Enabling, search paths and open packages hold for the whole process, so SetUp() and TearDown()
 * set and reset them around each test.
 */
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/SqliteWrapper.h"
#include "engine/device/MessageBox.h"
#include "engine/draw/Sprite.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ZipFile.h"

#include <gmock/gmock.h>
#include <thread>

namespace {

using namespace engine;
using Content = std::initializer_list<std::pair<const char*, std::string_view>>;

struct DBFileSystemTest : EngineTest {
    DBFileSystem* packages = DBFileSystem::getInstance();

    void SetUp() override
    {
        files::setSearchPaths({ "", "res" });
        packages->setEnable(true);
    }
    void TearDown() override
    {
        // A package left open would answer in the next test, and the box set by a test refers to
        // that test's local variables.
        packages->close();
        packages->setEnable(false);
        files::setResourceRoot("");
        setNativeBox(nullptr);
    }

    /// A package file in the search path.
    void pack(const std::string& name, Content content)
    {
        // SQLite takes a file of zero bytes as an empty database. The file must exist first,
        // because open() gets just the name and has to find it in the search path.
        ASSERT_TRUE(files::write(folder.path + name, ""));
        SqliteWrapper package;
        ASSERT_TRUE(package.open(name));
        for (const auto& [path, text] : content)
            ASSERT_TRUE(package.insert(path, text));
        // The second call returns false because the index is already there.
        EXPECT_TRUE(package.createIndex());
        EXPECT_FALSE(package.createIndex());
    }
};

TEST_F(DBFileSystemTest, ThePackageOpenedLastAnswersFirst)
{
    pack("a.pkg", { { "x.csv", "old" }, { "only a.csv", "a" }, { "p.pkm", "a's pkm" }, { "empty.txt", "" } });
    pack("b.pkg", { { "x.csv", "new" }, { "p.pvr.ccz", "b's ccz" }, { "p.pkm", "b's pkm" } });
    files::write(folder.path + "empty.txt", "from disk");
    ASSERT_TRUE(packages->openDB("a.pkg"));
    EXPECT_EQ(files::read("x.csv"), "old");
    ASSERT_TRUE(packages->openDB("b.pkg"));
    EXPECT_EQ(files::read("x.csv"), "new");
    EXPECT_EQ(files::read("only a.csv"), "a");
    // No package holds p.png. The read falls back to packed forms of the same picture, .pvr.ccz
    // before .pkm, and fullPath() names the one found, while exist() looks for the exact name.
    EXPECT_EQ(files::read("p.png"), "b's ccz");
    EXPECT_FALSE(packages->exist("p.png"));
    EXPECT_EQ(files::fullPath("p.png"), "p.pvr.ccz");
    // A packed file without bytes counts as missing, so the one on disk is read.
    EXPECT_EQ(files::read("empty.txt"), "from disk");
    // Asks the named package and ignores the order of opening, hence "old" although b.pkg came
    // last. A package that is not open gives nullopt, which differs from an empty file.
    EXPECT_EQ(packages->getFileDataFromGivenDB("a.pkg", "x.csv"), "old");
    EXPECT_EQ(packages->getFileDataFromGivenDB("c.pkg", "x.csv"), std::nullopt);

    packages->closeDB("no such.pkg");
    packages->closeDB("b.pkg");
    EXPECT_EQ(files::read("x.csv"), "old");
    // The package stays open but is no longer asked, and the disk has no x.csv.
    packages->setEnable(false);
    EXPECT_EQ(files::read("x.csv"), "");
}

TEST_F(DBFileSystemTest, ShowsAPictureThatIsPackedOnlyAsPkm)
{
    // The order of opening outweighs the order of the extensions: a.pkg has the preferred
    // .pvr.ccz, yet the .pkm of the later b.pkg must be shown.
    pack("a.pkg", { { "p.pvr.ccz", "an older picture" } });
    // The length 24 is passed because the data contains zeros, at which a C string would end.
    pack("b.pkg", { { "p.pkm", std::string_view("PKM 10\0\0\0\4\0\4\0\4\0\4\xff\x88\0\0\0\0\0\0", 24) } });
    ASSERT_TRUE(packages->openDB("a.pkg"));
    ASSERT_TRUE(packages->openDB("b.pkg"));
    Sprite* sprite = Sprite::create("p.png");
    ASSERT_TRUE(sprite);
    sprite->setPosition(100, 100);
    scene->addChild(sprite);
    EXPECT_EQ(pixel(100, 100), (Color { 255, 138, 2, 255 }));
    // The texture is lost with its context, so the same colour afterwards shows that the picture
    // was loaded again.
    OffscreenSurface::loseContext();
    Director::getInstance()->renewContext();
    EXPECT_EQ(pixel(100, 100), (Color { 255, 138, 2, 255 }));
}

TEST_F(DBFileSystemTest, ListsScriptsEvenWhileDisabled)
{
    pack("data.pkg", { { "script/a.lua", "" }, { "b.csv", "" }, { "c.lua.bak", "" } });
    packages->openDB("data.pkg");
    packages->setEnable(false);
    // c.lua.bak is listed too, so the match is not limited to the end of the path.
    EXPECT_THAT(packages->getLuaFileListFromDB("data.pkg"), testing::UnorderedElementsAre("script/a.lua", "c.lua.bak"));
    EXPECT_TRUE(packages->getLuaFileListFromDB("other.pkg").empty());
}

TEST_F(DBFileSystemTest, APackageThatIsNowhereOpensEmpty)
{
    // A name that is found nowhere still gives true and a package without files, whereas an empty
    // name is refused.
    EXPECT_TRUE(packages->openDB("patch.pkg"));
    EXPECT_FALSE(packages->exist("x"));
    EXPECT_FALSE(packages->openDB(""));
}

TEST_F(DBFileSystemTest, ADamagedPackageDoesNotOpen)
{
    pack("a.pkg", { { "x.csv", "x" } });
    const std::string whole = files::read(folder.path + "a.pkg");
    for (const size_t damagedFrom : { 0U, 4096U, 8192U }) { // the head, the table, its index
        // Each round damages a fresh copy in one place and keeps its size. openDB() therefore has
        // to look further than the head and the length of the file.
        files::write(folder.path + "a.pkg", std::string(whole).replace(damagedFrom, 4096, 4096, 'x'));
        EXPECT_FALSE(packages->openDB("a.pkg")) << damagedFrom;
    }
}

/// The files of an installed application can be read, but not opened as a database.
TEST_F(DBFileSystemTest, CopiesAPackageOutOfTheApplicationWholeOrNotAtAll)
{
    pack("a.pkg", { { "x.csv", "x" } });
    const std::string app = makeZip(folder.path, { { "assets/a.pkg", files::read(folder.path + "a.pkg") } });
    files::removeFile(folder.path + "a.pkg");
    // Makes the archive the resource root. The package copied out of it is expected in res, which
    // is in the search path.
    const auto install = [this](const std::string& archive) {
        files::write(folder.path + "app", archive);
        files::setResourceRoot(folder.path + "app");
        files::setSearchPaths({ "", folder.path + "res" });
    };
    // Fifty bytes inside the archive are overwritten without changing its size, so the package is
    // listed there but cannot be unpacked whole.
    install(std::string(app).replace(100, 50, 50, '\xff'));
    std::vector<std::string> boxes;
    setNativeBox([&](const std::string& text, const std::string& title) { boxes.push_back(title + ": " + text); });

    EXPECT_FALSE(packages->openDB("a.pkg"));
    EXPECT_EQ(boxes, std::vector<std::string> { "Warn: STAGE NOT ENOUGH" });
    // A half-written copy left here could be taken for the package at the next attempt.
    EXPECT_FALSE(files::exists(folder.path + "res/a.pkg"));
    install(app);
    EXPECT_TRUE(packages->openDB("a.pkg"));
    EXPECT_EQ(files::read("x.csv"), "x");
}

TEST_F(DBFileSystemTest, WorkersReadWhilePackagesComeAndGo)
{
    pack("a.pkg", { { "x.csv", "x" } });
    pack("b.pkg", { { "x.csv", "x" } });
    packages->openDB("a.pkg");
    // a.pkg stays open throughout and both packages hold the same text, so "x" is right at any
    // moment. Anything else means that a read fell into a change of the package list.
    std::atomic<int> wrong = 0;
    std::thread worker([&] {
        for (int i = 0; i < 2000; ++i)
            wrong += files::read("x.csv") != "x";
    });
    for (int i = 0; i < 100; ++i) {
        packages->openDB("b.pkg");
        packages->closeDB("b.pkg");
    }
    worker.join();
    EXPECT_EQ(wrong, 0);
}

} // namespace
