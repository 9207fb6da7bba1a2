/*
 * Checks the property list parser and the zip reader on well-formed input first, then on damaged
 * input. The sheet text is both the parser's known example and raw material for the damage, while
 * archives come from makeZip in a temporary folder. The zip reader works as a cursor: next steps
 * to an entry, and openEntry, repeated reads and closeEntry take its content. The damage test
 * expects no particular results; it passes when each call returns.
 */
#include "engine/file/PropertyList.h"
#include "engine/file/ZipReader.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/ZipFile.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

constexpr std::string_view kSheet = R"(<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "a sheet" "sheet.dtd">
<plist version="1.0"><dict>
  <key>frames</key><dict>
    <key>ui/a+b.png</key><dict><key>x</key><integer>12</integer><key>turned</key><false/></dict>
  </dict>
  <key>metadata</key><dict><key>textureFileName</key><string>a.png</string><key>scale</key><real>0.5</real></dict>
  <key>list</key><array><true/><string>two</string></array>
</dict></plist>)";

TEST(PropertyList, ReadsNestedValues)
{
    const PropertyList sheet = PropertyList::parse(kSheet);
    EXPECT_EQ(sheet["metadata"]["textureFileName"].text(), "a.png");
    EXPECT_EQ(sheet["metadata"]["scale"].text(), "0.5");
    EXPECT_EQ(sheet["frames"]["ui/a+b.png"]["x"].text(), "12");
    ASSERT_EQ(sheet["list"].items().size(), 2u);
    EXPECT_EQ(sheet["list"].items()[0].text(), "true");
    // A missing key yields an empty value that can be indexed again, so a chain of lookups needs
    // no check at each step.
    EXPECT_TRUE(sheet["no"]["such"]["thing"].isEmpty());
    EXPECT_TRUE(PropertyList::parse("no xml").isEmpty());
    EXPECT_TRUE(PropertyList::parse("").isEmpty());
}

static std::string readEntry(ZipReader& zip)
{
    std::string content;
    char piece[1000];
    // Zero ends the loop, and so would a negative result, so a failed read shows up as a shorter
    // text.
    for (int length = 0; (length = zip.read(piece, sizeof(piece))) > 0;)
        content.append(piece, size_t(length));
    return content;
}

TEST(ZipReader, WalksThroughTheEntries)
{
    TemporaryFolder folder;
    // With the 1000-byte buffer in readEntry this takes at least 100 reads.
    const std::string text(100'000, 'x');
    const std::string archive = makeZip(folder.path, { { "res/", "" }, { "res/a.txt", text }, { "empty", "" } });
    ZipReader zip(archive);
    ASSERT_TRUE(zip.isOpen());
    EXPECT_EQ(zip.entryCount(), 3u);
    // A new reader already stands on the first entry, so next is needed only from the second one
    // on.
    EXPECT_EQ(zip.entry()->name, "res/");
    ASSERT_TRUE(zip.next());
    EXPECT_EQ(zip.entry()->name, "res/a.txt");
    EXPECT_EQ(zip.entry()->size, text.size());
    ASSERT_TRUE(zip.openEntry());
    EXPECT_EQ(readEntry(zip), text);
    EXPECT_TRUE(zip.closeEntry());
    ASSERT_TRUE(zip.next());
    ASSERT_TRUE(zip.openEntry());
    EXPECT_EQ(readEntry(zip), "");
    EXPECT_FALSE(zip.next());

    EXPECT_FALSE(ZipReader("").isOpen());
    EXPECT_FALSE(ZipReader("not an archive").entry());
    EXPECT_FALSE(ZipReader("not an archive").openEntry());
}

TEST(Decoders, SurviveDamagedInput)
{
    TemporaryFolder folder;
    const std::string archive = makeZip(folder.path, { { "a", std::string(3000, 'a') }, { "b/c", "some text" } });
    unsigned seed = 1;
    const auto random = [&](size_t below) {
        // The fixed seed repeats the same sequence on each run. The shift drops the low bits,
        // which repeat after a short period in this kind of generator.
        seed = seed * 1103515245 + 12345;
        return (seed >> 8) % below;
    };
    for (int round = 0; round < 2000; ++round) {
        const bool isZip = round % 2;
        std::string broken(isZip ? archive : std::string(kSheet));
        // Changes 0 to 5 bytes. This has to come before the cut, which may leave an empty text:
        // random(0) would then divide by zero.
        for (size_t changes = random(6); changes-- > 0;)
            broken[random(broken.size())] = char(random(256));
        if (random(3) == 0)
            broken.resize(random(broken.size()));
        if (isZip) {
            ZipReader zip(broken);
            zip.entryCount();
            for (int entries = 0; entries < 5; ++entries) {
                zip.entry();
                if (zip.openEntry()) {
                    readEntry(zip);
                    zip.closeEntry();
                }
                if (!zip.next())
                    break;
            }
        } else
            PropertyList::parse(broken);
    }
    // A parser that calls itself for each level without a limit could run out of stack here.
    std::string deep = "<plist>";
    for (int i = 0; i < 100'000; ++i)
        deep += "<array>";
    PropertyList::parse(deep);
}

} // namespace
