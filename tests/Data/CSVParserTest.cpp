/*
 * Checks how CSVParser turns text into cells, finds them by header, and writes them back as text
 * and in its binary form. Each test starts with a parser of its own, writes a small table into a
 * temporary folder and compares the cells that come back. Row 0 is the header, so the data starts
 * at row 1.
 */
#include "Game/Data/CSVParser.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace {

struct CSVParserTest : testing::Test {
    TemporaryFolder folder;
    CSVParser csv;

    bool open(std::string_view content)
    {
        engine::files::write(folder.path + "table.csv", content);
        const bool opened = csv.openFile((folder.path + "table.csv").c_str());
        csv.buildColCache();
        return opened;
    }
    // Asks for eight columns whatever the row holds, then drops the empty ones at the end, so a
    // row that ends in an empty cell looks the same as a shorter one.
    std::vector<std::string> cells(unsigned row) const
    {
        std::vector<std::string> found;
        for (unsigned column = 0; column < 8; ++column)
            found.push_back(csv.getDataInt(row, column));
        while (!found.empty() && found.back().empty())
            found.pop_back();
        return found;
    }
};

TEST_F(CSVParserTest, SplitsLinesIntoCells)
{
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        { "a,b,c\r", { "a", "b", "c" } },
        { "a, b ,,d", { "a", " b ", "", "d" } },
        { R"("say ""yes""",x)", { R"(say "yes")", "x" } },
        { R"("one, two",x)", { "one, two", "x" } },
        { R"("never closed,x)", { "never closed,x" } },
        { R"("ab"cd,x)", { "abcd", "x" } },
        { R"(a<br>b,"c<t>d",<p>e)", { "a\nb", "c\td", "    e" } },
    };
    std::string content = "header\n\r\n\n"; // empty lines make no rows
    for (const auto& [line, expected] : cases)
        content += std::string(line) + "\n";
    ASSERT_TRUE(open(content));
    // Case 0 is expected in row 1; if an empty line made a row, the cases would be compared with
    // the wrong rows.
    for (unsigned i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(cells(i + 1), cases[i].second) << cases[i].first;
}

TEST_F(CSVParserTest, FindsCellsByHeader)
{
    ASSERT_TRUE(open("id,name,id\n1,one\n2,two,3"));
    EXPECT_STREQ(csv.getData(2, "id"), "2"); // the first of two equal headers
    EXPECT_STREQ(csv.getData(1, "price"), "");
    EXPECT_STREQ(csv.getData(1, "price", "none"), "none");
    // A missing column gives the default, but a missing row gives an empty text even when a
    // default is passed.
    EXPECT_STREQ(csv.getData(3, "id", "none"), "");
    EXPECT_EQ(csv.findColsData(1, "two"), 2);
    EXPECT_EQ(csv.findColsData(1, "three"), -1);
    EXPECT_FALSE(CSVParser().openFile("missing.csv"));
}

TEST_F(CSVParserTest, WritesWhatItReads)
{
    ASSERT_TRUE(open("id,text\n1,\"a \"\"b\"\", c<br>d<t>e\"\n"));
    const std::string saved = folder.path + "saved.csv";
    csv.save(saved.c_str());
    CSVParser again;
    ASSERT_TRUE(again.openFile(saved.c_str()));
    EXPECT_STREQ(again.getDataInt(1, 1), "a \"b\", c\nd\te");
}

TEST_F(CSVParserTest, ReadsItsBinaryFormAndStopsWhereItIsCut)
{
    ASSERT_TRUE(open("id,text\n7,seven\n"));
    const std::string path = folder.path + "table.pcd";
    csv.saveAsPCDFile(path.c_str());
    const std::string bytes = engine::files::read(path);
    CSVParser whole;
    ASSERT_TRUE(whole.openPCDFile(path.c_str()));
    EXPECT_STREQ(whole.getDataInt(1, 1), "seven");
    // Cuts the file at every length from 0 to one byte short of the whole.
    for (size_t length = 0; length < bytes.size(); ++length) {
        engine::files::write(path, std::string_view(bytes).substr(0, length));
        EXPECT_FALSE(CSVParser().openPCDFile(path.c_str())) << length;
    }
    // Two little-endian numbers of 2147483647 with nothing behind them; no byte is zero, so the
    // literal reaches the file whole.
    engine::files::write(path, "\xff\xff\xff\x7f\xff\xff\xff\xff");
    EXPECT_FALSE(CSVParser().openPCDFile(path.c_str()));
}

} // namespace
