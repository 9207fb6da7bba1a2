/*
 * Checks how a name is resolved to a file, and how files are read, copied and written. A name is
 * tried in the package hook, then along the search paths, and a picture also under the names of
 * its compressed forms. The hook and the resource root are set through free functions and would
 * outlast a test, so the fixture resets both in TearDown.
 */
#include "engine/file/Files.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/ZipFile.h"

#include <gtest/gtest.h>
#include <map>

namespace {

using namespace engine;

struct FakePackage : files::PackageHook {
    std::map<std::string, std::string> content;
    bool isEnabled() override { return true; }
    bool exists(const std::string& name) override { return content.contains(name); }
    // The contains test matters: operator[] alone would insert an empty entry for a missing name,
    // and exists would report it from then on.
    std::string read(const std::string& name) override { return content.contains(name) ? content[name] : ""; }
};

struct Files : testing::Test {
    TemporaryFolder folder;
    FakePackage package;
    void TearDown() override
    {
        // The hook points into this fixture, so it has to be cleared before the package is
        // destroyed.
        files::setPackageHook(nullptr);
        files::setResourceRoot("");
    }
};

TEST_F(Files, LooksInPackagesThenAlongTheSearchPathsThenForCompressedPictures)
{
    // One folder comes without a closing slash and one with it; both forms have to work.
    files::setSearchPaths({ folder.path + "first", folder.path + "second/" });
    files::makeDirectories(folder.path + "first");
    files::makeDirectories(folder.path + "second");
    files::write(folder.path + "second/a.txt", "second");
    EXPECT_EQ(files::fullPath("a.txt"), folder.path + "second/a.txt");
    // The name was just resolved to the second folder, yet the first path wins as soon as it holds
    // the file.
    files::write(folder.path + "first/a.txt", "first");
    EXPECT_EQ(files::read("a.txt"), "first");
    files::write(folder.path + "first/b.pkm", "pkm");
    EXPECT_EQ(files::read("b.png"), "pkm");

    package.content = { { "a.txt", "packed" }, { "c.pvr.ccz", "ccz" }, { "empty.txt", "" } };
    files::write(folder.path + "first/empty.txt", "from disk");
    files::setPackageHook(&package);
    EXPECT_EQ(files::read("a.txt"), "packed");
    // A packaged file has no path on disk, so its name stands for itself.
    EXPECT_EQ(files::fullPath("a.txt"), "a.txt");
    EXPECT_EQ(files::size("a.txt"), 6);
    EXPECT_EQ(files::fullPath("c.png"), "c.pvr.ccz");
    // An empty text from the package counts as not found, and the search goes on to the disk.
    EXPECT_EQ(files::read("empty.txt"), "from disk");
    EXPECT_EQ(files::read(folder.path + "first/a.txt"), "first") << "an absolute path is a file on disk";

    EXPECT_EQ(files::fullPath("missing.txt"), "");
    EXPECT_EQ(files::read("missing.txt"), "");
    files::write(folder.path + "second/missing.txt", "now here");
    // The failed lookups above must not be remembered.
    EXPECT_EQ(files::read("missing.txt"), "now here");
}

TEST_F(Files, CopiesOutOfTheApplicationPieceByPiece)
{
    // The size is odd, so copying in pieces of any even size ends with a partial one.
    const std::string big(1'000'003, 'x');
    files::write(folder.path + "app", makeZip(folder.path, { { "code", "x" }, { "assets/res/big.pkg", big } }));
    files::setResourceRoot(folder.path + "app");
    // Inside the archive, names lie below assets/, so big.pkg is found as assets/res/big.pkg.
    files::setSearchPaths({ "res" });
    EXPECT_EQ(files::size("big.pkg"), 1'000'003);
    EXPECT_TRUE(files::copy("big.pkg", folder.path + "big.pkg"));
    EXPECT_TRUE(files::read(folder.path + "big.pkg") == big);
    EXPECT_FALSE(files::copy("absent.pkg", folder.path + "absent.pkg"));
    EXPECT_FALSE(files::exists(folder.path + "absent.pkg"));
}

TEST_F(Files, AFileOfTheApplicationComesWholeOrNotAtAll)
{
    const std::string text = "a text that a damaged byte would change, and nobody would notice";
    const std::string app = makeZip(folder.path, { { "assets/a.txt", text } });
    int found = 0;
    // PK\1\2 opens the central directory of a zip, so the loop damages each byte before it, one
    // per round.
    for (size_t place = 0; place < app.find("PK\1\2"); ++place) {
        std::string damaged = app;
        // Flipping one bit makes sure that the byte really differs.
        damaged[place] ^= 4;
        files::writeTemporary(folder.path + "app", damaged);
        files::setResourceRoot(folder.path + "app");
        const std::string read = files::read("a.txt");
        EXPECT_TRUE(read.empty() || read == text) << place << ": " << read;
        EXPECT_EQ(files::copy("a.txt", folder.path + "copy"), !read.empty()) << place;
        found += !read.empty();
    }
    // Without this the test would also pass if each read came back empty.
    EXPECT_GT(found, 0) << "not every byte matters";
}

TEST_F(Files, AnUnfinishedWriteLeavesTheOldFile)
{
    const std::string path = folder.path + "save";
    ASSERT_TRUE(files::write(path, "old"));
    {
        // The writer goes out of scope without being finished, which drops the half text together
        // with its .part file.
        files::Writer writer(path);
        EXPECT_TRUE(writer.write("half of the n"));
    }
    EXPECT_EQ(files::read(path), "old");
    EXPECT_FALSE(files::exists(path + ".part"));
    EXPECT_FALSE(files::write(folder.path + "no/such/folder", "text"));
}

TEST_F(Files, GivesAPlaceToWriteForAPackagedName)
{
    package.content = { { "map/draw.csv", "packed" } };
    files::setPackageHook(&package);
    // The write below succeeds without a makeDirectories call, unlike a write into a missing
    // folder.
    const std::string path = files::writablePathFor("map/draw.csv");
    EXPECT_EQ(path, files::writablePath() + "res/map/draw.csv");
    EXPECT_TRUE(files::write(path, "edited"));
}

} // namespace
