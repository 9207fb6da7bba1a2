/*
 * Feeds the readers of layouts, looks, timelines, atlases and skeletons with texts that damage has
 * altered, then puts to use what they return. Each round writes its files, loads them, goes on to
 * the next round if nothing came back, and otherwise adds the result to the scene, animates it for
 * two steps and removes it. There are no expectations on the results: a round passes by getting to
 * its end.
 */
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/skeleton/Skeleton.h"
#include "tests/support/EngineTest.h"

#include <random>

using namespace engine;

/// Readers that get files with some bytes changed, cut out or repeated: nothing may crash.
class BrokenFilesTest : public EngineTest {
protected:
    BrokenFilesTest()
        : EngineTest({ 64, 64 })
    {
        testing::internal::CaptureStderr(); // thousands of lines say what is wrong
    }
    // Ends the capture begun in the constructor; googletest allows only one at a time, so the next
    // test could not start its own otherwise.
    ~BrokenFilesTest() override { testing::internal::GetCapturedStderr(); }

    std::string damage(std::string text)
    {
        // The limit itself is a possible result, which is why the calls with a size subtract 1.
        const auto any = [this](size_t limit) { return std::uniform_int_distribution<size_t>(0, limit)(random); };
        // Pieces that are awkward for a reader: single marks of markup, a number beyond 32 bits,
        // one beyond the range of float, an attribute that repeats its element, and the first two
        // bytes of a three-byte UTF-8 character.
        static constexpr std::string_view kPieces[] = { "\"", "<", "/>", "{", "}", "{}", "%", "-", "99999999999", "nan",
            "1e39", " times=\"1..9\"", ":", "..", "\xe6\xbc" };
        // Makes one to five changes. An erase can empty the text, and the loop has to stop then,
        // since size() - 1 would wrap round to a huge number.
        for (size_t change = any(4) + 1; change > 0 && !text.empty(); --change) {
            const size_t at = any(text.size() - 1);
            // Four equally likely kinds: overwrite a byte, cut out up to 20, repeat up to 40 from
            // elsewhere in the text, or insert one of the pieces. Counts that reach past the end
            // are shortened by erase and insert, so only the start positions must be in range.
            if (const size_t kind = any(3); kind == 0)
                text[at] = static_cast<char>(any(255));
            else if (kind == 1)
                text.erase(at, any(20));
            else if (kind == 2)
                text.insert(at, text, any(text.size() - 1), any(40));
            else
                text.insert(at, kPieces[any(std::size(kPieces) - 1)]);
        }
        return text;
    }
    // The fixed seed makes a failing round come back on the next run.
    std::mt19937 random { 2024 };
};

// Leans on ui/inner.csb and on the window and text looks of kLooks, so damage can also break the
// links between files.
static constexpr const char* kLayout = R"(<window title="a" sheets="ui/x.plist" size="100% 50%">
    <row gap="4" pad="2"><text name="txt_{}" text="{}" font="20" times="1..3"/></row>
    <grid columns="2"><image name="img" image="a.png" slice="4 2" at="50% 20"/></grid>
    <list name="list" size="100 100"><layout size="20 20" times="1..5"/></list>
    <slider percent="3" max="10"/><bar percent="40"/><button text="b" scale="-1 1"/><field max="4"/>
    <use file="ui/inner.csb" name="inner"/>
    <frame at="1" show="txt_1"/> <frame at="2" hide="list"/>
    <animation name="animation0" length="20"><track node="img" at="0:1,2 20:3,4" tint="0:#fff 9:#000"/>
    <event at="3" text="x"/></animation>
</window>)";
static constexpr const char* kLooks = R"(<looks><color name="gold" value="#fc0"/><text font="18" color="gold"/>
    <window is="layout"><title text="{title:none}"/><content/></window><title is="text" font="30"/></looks>)";

TEST_F(BrokenFilesTest, Layouts)
{
    writeFile("ui/inner.csb", "<layout size=\"10 10\"/>");
    for (int round = 0; round < 400; ++round) {
        // The looks are damaged in rounds 0, 3, 6 and so on; in the others they are whole, so that
        // only the layout is at fault.
        writeFile("ui/looks.xml", round % 3 ? kLooks : damage(kLooks));
        writeFile("ui/test.csb", damage(kLayout));
        Node* root = loadLayout("ui/test.csb");
        if (!root)
            continue;
        scene->addChild(root);
        Timeline* timeline = loadTimeline("ui/test.csb");
        root->runAction(timeline);
        // Visits frames 0 to 4 in turn, which include the frames 1 and 2 and the event at 3 of the
        // undamaged text.
        timeline->gotoFrameAndPause(round % 5);
        timeline->playAll(true);
        step(0.1f);
        step(1);
        root->removeFromParent();
    }
}

TEST_F(BrokenFilesTest, SkeletonsAndAtlases)
{
    // The picture stays whole in all rounds, and its 8 by 8 pixels match the rectangle in the
    // atlas.
    writePicture("x.png", 8, 8, { 255, 0, 0, 255 });
    const std::string atlas
        = "<plist><dict><key>frames</key><dict><key>arm.png</key><string>0 0 8 8</string></dict>"
          "<key>metadata</key><dict><key>textureFileName</key><string>x.png</string></dict></dict></plist>";
    const std::string skeleton = R"(<skeleton><bone name="a"/><bone name="b" parent="a" at="1 2" rotate="5"/>
        <image name="arm" at="3 4"/><slot name="s" bone="b" image="arm"/><skin name="k"><image name="arm"/></skin>
        <animation name="go" length="20"><bone name="b" rotate="0:3 20:9" scale="0:1 9:2,3"/>
        <slot name="s" image="0:arm 5:none" opacity="0:0 9:255"/></animation></skeleton>)";
    for (int round = 0; round < 400; ++round) {
        writeFile("x.atlas", round % 3 ? atlas : damage(atlas));
        writeFile("x.skel", damage(skeleton));
        Skeleton* puppet = Skeleton::create("x.skel", "x.atlas");
        if (!puppet)
            continue;
        scene->addChild(puppet);
        // Damage may have changed the names go and k in the file, so these calls can also meet
        // names that do not exist.
        puppet->setAnimation(0, "go", true);
        puppet->setSkin("k");
        step(0.1f);
        step(1);
        puppet->removeFromParent();
    }
}
