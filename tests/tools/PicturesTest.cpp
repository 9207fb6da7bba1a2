/*
 * Runs the drawing program as a process of its own on a small sample in a temporary folder, then
 * checks the files it leaves or the complaint it prints. A test writes one list, draws, and looks
 * at the result. Drawn files stay from one call of draw to the next within a test, which is what
 * lets a test see whether stale ones are cleared away.
 */
#include "tests/support/TemporaryFolder.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sstream>

namespace fs = std::filesystem;

namespace {

/// The program that draws the sample's pictures, and a sample of one list.
class PicturesTest : public testing::Test {
protected:
    PicturesTest() { fs::create_directories(root / "Classes"); }
    void writeList(const std::string& name, const std::string& lines) const
    {
        // The old list goes first, so that the program finds just the one written here.
        fs::remove_all(root / "sample/res/x");
        fs::create_directories(root / "sample/res/x");
        std::ofstream(root / "sample/res/x" / name) << lines;
    }
    /// What it says when it fails.
    std::string draw() const
    {
        // The program is looked for beside the running test, whatever the working folder is.
        const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "draw_pictures";
        const fs::path& font = program; // nothing here is written
        std::ostringstream command;
        // Streaming a path puts it in quotes, so spaces in it survive the shell, which also fills
        // in ARM64_RUN.
        command << "$ARM64_RUN " << program << ' ' << root << ' ' << font << ' ' << font << ' ' << root / "drawn"
                << " 2>" << root / "said" << " >/dev/null";
        if (std::system(command.str().c_str()) == 0)
            return "";
        std::ostringstream said;
        said << std::ifstream(root / "said").rdbuf();
        return said.str();
    }
    bool has(const std::string& file) const { return fs::exists(root / "drawn/x" / file); }

    const TemporaryFolder folder;
    // Declared after the folder, since it is initialised from the folder's path.
    const fs::path root = folder.path;
};

TEST_F(PicturesTest, AListThatBecomesASheetKeepsItsPicture)
{
    writeList("files.pictures", "x/map.png 20x20 = icon map");
    EXPECT_EQ(draw(), "");
    writeList("map.pictures", "map/road.png 20x20 = icon map");
    EXPECT_EQ(draw(), "");
    EXPECT_TRUE(has("map.plist") && has("map.png"));
    writeList("files.pictures", "x/map.png 20x20 = icon map");
    EXPECT_EQ(draw(), "");
    // The sheet from the second drawing must be gone, while the picture of the same name is there
    // again.
    EXPECT_TRUE(!has("map.plist") && has("map.png"));
}

TEST_F(PicturesTest, AListThatCannotBeFollowedFailsAndNamesTheLine)
{
    for (const std::string line : { "x/a.png 20x20 = icno sword", "x/a.png 20*20 = icon sword", "x/a_{1..3.png 20x20",
             "x/a_{1,2}.png 20x20 = icon {sword,shield", "x/a.png = icno sword\nx/a.png 20x20",
             "x/{hreo.csv:Icon}.png 20x20", "x/a.png 200x100 = scene dawn \"captial 50 48\"" }) {
        // The comment and the empty line count too, so the bad line is the third.
        writeList("files.pictures", "# a comment\n\n" + line);
        EXPECT_NE(draw().find("files.pictures:3: "), std::string::npos) << line;
    }
}

} // namespace
