/*
 * Loads small layout texts and checks the nodes made from them: attributes, placing, looks,
 * colours, sheets and messages. load writes its text to ui/test.csb and reads it back through
 * loadLayout, so a test can load the timeline or the layout again from the same path. Looks belong
 * to folders, so tests that need them write looks.xml before they load. Messages gather in
 * logLines, which several tests expect to stay empty for a well-formed layout.
 */
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "engine/widget/Text.h"
#include "tests/support/EngineTest.h"

using namespace engine;

class LayoutTest : public EngineTest {
protected:
    /// A fresh copy of a layout with this text.
    Node* load(const std::string& text)
    {
        // Replaces the text of the previous call, so a later loadLayout or loadTimeline of this
        // path sees the newest one.
        writeFile("ui/test.csb", text);
        return loadLayout("ui/test.csb");
    }
    // The name has to exist in the layout, because findByName gives nullptr for an unknown one.
    static Vec2 place(Node* root, std::string_view name) { return root->findByName(name)->getPosition(); }
};

TEST_F(LayoutTest, ReadsNodesWithTheirDefaults)
{
    Node* root = load(R"(<layout size="400 300">
        <text name="txt_gold" tag="7" at="10 20" text="金 100" font="24" color="#ff0000" align="right" size="200 0"/>
        <button name="btn_sure" hidden="true" z="3" scale="0.5 -1" text="OK" enabled="false"/>
        <node name="node_effect" opacity="128" rotate="400"/>
        <list name="list_items" size="300 200" gap="5"><layout name="default_item" size="300 40"/></list>
    </layout>)");
    ASSERT_NE(root, nullptr);
    EXPECT_EQ(root->getContentSize(), (Size { 400, 300 }));
    EXPECT_TRUE(root->isCascadeOpacityEnabled());

    auto* gold = root->find<Text>("txt_gold");
    ASSERT_NE(gold, nullptr);
    EXPECT_EQ(gold->getString(), "金 100");
    EXPECT_EQ(gold->getTag(), 7);
    EXPECT_EQ(gold->getFontSize(), 24);
    EXPECT_EQ(gold->getTextColor(), (Color { 255, 0, 0, 255 }));
    EXPECT_EQ(gold->getStyle().area, (Size { 200, 0 }));
    EXPECT_EQ(gold->getStyle().horizontal, Align::Right);

    auto* sure = root->find<Button>("btn_sure");
    ASSERT_NE(sure, nullptr);
    EXPECT_FALSE(sure->isVisible());
    EXPECT_FALSE(sure->isEnabled());
    EXPECT_EQ(sure->getLocalZOrder(), 3);
    // Two numbers scale x and y apart, and a negative one is kept, which mirrors the button.
    EXPECT_EQ(sure->getScaleY(), -1);
    EXPECT_EQ(sure->getTitleText(), "OK");
    // The angle is kept as written and not brought below 360.
    EXPECT_EQ(root->findByName("node_effect")->getRotation(), 400);
    // A layout written inside a list becomes one of its items.
    EXPECT_EQ(root->find<ListView>("list_items")->getItemCount(), 1);
    // The message is built only when the check fails, so front() is never called on an empty list.
    EXPECT_TRUE(logLines.empty()) << logLines.front();
}

TEST_F(LayoutTest, PlacesRowsColumnsAndGrids)
{
    Node* root = load(R"(<layout size="400 300">
        <row name="row" gap="10" at="50 60">
            <layout name="a" size="20 10"/> <layout name="b" size="30 40"/>
            <layout name="free" size="9 9" at="-5 -5"/>
        </row>
        <column name="column" gap="5" size="100 200">
            <layout name="first" size="20 10"/> <image name="second" size="30 40"/>
        </column>
        <grid name="grid" columns="2" gap="10 20">
            <layout name="cell_{}" size="50 50" times="1..3"/>
        </grid>
    </layout>)");
    // The width is 20 + 10 + 30 and the height that of the taller child. free has its own place
    // and takes no room.
    EXPECT_EQ(root->findByName("row")->getContentSize(), (Size { 60, 40 })); // as large as its content
    // Centred across the row: (40 - 10) / 2 = 15.
    EXPECT_EQ(place(root, "a"), (Vec2 { 0, 15 }));
    EXPECT_EQ(place(root, "b"), (Vec2 { 30, 0 }));
    EXPECT_EQ(place(root, "free"), (Vec2 { -5, -5 }));
    // The column is 200 high, so the first child of height 10 starts at 190.
    EXPECT_EQ(place(root, "first"), (Vec2 { 0, 190 })); // from the top
    // Its top is at 190 - 5 = 185 and its middle 20 lower, at 165. The x is half its width.
    EXPECT_EQ(place(root, "second"), (Vec2 { 15, 165 })); // placed by its middle
    // Two columns make 50 + 10 + 50 = 110. Three cells need two rows, which make 50 + 20 + 50 =
    // 120.
    EXPECT_EQ(root->findByName("grid")->getContentSize(), (Size { 110, 120 }));
    // The times attribute numbers the cells from 1 to 3 through the braces in the name. The upper
    // row starts at 120 - 50 = 70, and cell_3 begins the lower one at 0.
    EXPECT_EQ(place(root, "cell_1"), (Vec2 { 0, 70 }));
    EXPECT_EQ(place(root, "cell_2"), (Vec2 { 60, 70 }));
    EXPECT_EQ(place(root, "cell_3"), (Vec2 { 0, 0 }));
}

TEST_F(LayoutTest, KeepsDistancesToEdgesWhenTheRootGrows)
{
    Node* root = load(R"(<layout size="400 300">
        <image name="corner" size="20 20" right="10" top="10"/>
        <layout name="wide" left="10" right="10" bottom="0" size="0 50"/>
        <node name="middle" at="center"/>
        <layout name="half" size="50% 100%"/>
    </layout>)");
    // The distance runs to the edge of the image while its position is its middle: 400 - 10 - 20 /
    // 2 = 380, and 300 - 10 - 10 = 280.
    EXPECT_EQ(place(root, "corner"), (Vec2 { 380, 280 }));
    EXPECT_EQ(place(root, "middle"), (Vec2 { 200, 150 }));
    root->setContentSize({ 800, 300 });
    // Places the children again for the new size.
    layOut(root);
    EXPECT_EQ(place(root, "corner"), (Vec2 { 780, 280 }));
    // Held at both sides, it takes the width that is left, 800 - 10 - 10 = 780, whatever its size
    // says; the height of 50 stays.
    EXPECT_EQ(root->findByName("wide")->getContentSize(), (Size { 780, 50 }));
    EXPECT_EQ(place(root, "middle"), (Vec2 { 400, 150 }));
    EXPECT_EQ(root->findByName("half")->getContentSize(), (Size { 400, 300 }));
}

TEST_F(LayoutTest, TakesLooksAndFillsInTheirParameters)
{
    writeFile("ui/looks.xml", R"(<looks>
        <color name="gold" value="#fc0"/>
        <text font="18"/>
        <title is="text" color="gold" font="30"/>
        <window is="layout" size="500 400">
            <title name="txt_title" text="{title:无}"/>
            <node name="{inside}"/>
        </window>
    </looks>)");
    Node* root = load(R"(<window title="邮件">
        <text name="txt_body" text="b"/> <title name="txt_big" font="40"/>
    </window>)");
    ASSERT_NE(root, nullptr);
    EXPECT_EQ(root->getContentSize(), (Size { 500, 400 }));
    // The title attribute of the window fills the parameter of the same name inside the look.
    EXPECT_EQ(root->find<Text>("txt_title")->getString(), "邮件");
    // The short form doubles each digit: #fc0 is ff cc 00, or 255, 204, 0.
    EXPECT_EQ(root->find<Text>("txt_title")->getTextColor(), (Color { 255, 204, 0, 255 }));
    // A look named after the element itself sets the defaults of each plain text.
    EXPECT_EQ(root->find<Text>("txt_body")->getFontSize(), 18);
    // An attribute on the element wins over the 30 of its look.
    EXPECT_EQ(root->find<Text>("txt_big")->getFontSize(), 40);
    // Without the attribute, the words after the colon are used.
    EXPECT_EQ(load("<window/>")->find<Text>("txt_title")->getString(), "无");
    EXPECT_TRUE(logLines.empty()) << logLines.front();
}

TEST_F(LayoutTest, SeesTheLooksOfItsOwnFoldersOnly)
{
    writeFile("ui/looks.xml", R"(<looks><title is="text" font="30"/></looks>)");
    writeFile("ui/city/looks.xml", R"(<looks><plate is="title" text="Farm"/></looks>)");
    for (const char* path : { "ui/city/fields/farm.csb", "ui/mail/mail.csb" })
        writeFile(path, R"(<node><plate name="plate"/></node>)");
    // plate is found in ui/city and builds on title from ui, so the search climbs from the
    // layout's folder through the folders above it.
    const Text* plate = loadLayout("ui/city/fields/farm.csb")->find<Text>("plate");
    ASSERT_NE(plate, nullptr);
    EXPECT_EQ(plate->getFontSize(), 30);
    // ui/mail lies beside ui/city and not below it, so plate is an unknown element there and makes
    // no node.
    EXPECT_EQ(loadLayout("ui/mail/mail.csb")->findByName("plate"), nullptr);
}

TEST_F(LayoutTest, FindsAColourAsItFindsALookAndReportsAnUnknownOne)
{
    writeFile("ui/looks.xml", R"(<looks><color name="gold" value="#fc0"/><color name="sky" value="#00f"/></looks>)");
    writeFile(
        "ui/city/looks.xml", R"(<looks><color name="moss" value="#0f0"/><color name="sky" value="#0ff"/></looks>)");
    for (const char* path : { "ui/city/fields/farm.csb", "ui/mail/mail.csb" })
        writeFile(path, R"(<node><text name="own" color="moss" text="moss"/><text name="both" color="sky"/>
            <text name="common" color="gold"/><list name="list" fill="moss"/>
            <node name="keyed"/><track node="keyed" tint="0:sky"/></node>)");
    Node* farm = loadLayout("ui/city/fields/farm.csb");
    EXPECT_EQ(farm->find<Text>("own")->getTextColor(), (Color { 0, 255, 0, 255 }));
    // Both folders define sky, and the nearer one wins: #0ff over #00f.
    EXPECT_EQ(farm->find<Text>("both")->getTextColor(), (Color { 0, 255, 255, 255 }));
    EXPECT_EQ(farm->find<Text>("common")->getTextColor(), (Color { 255, 204, 0, 255 }));
    EXPECT_EQ(farm->find<ListView>("list")->getBackgroundColor(), (Color { 0, 255, 0, 255 }));
    Timeline* timeline = loadTimeline("ui/city/fields/farm.csb");
    farm->runAction(timeline);
    // Applies the key at frame 0 at once, so the tint can be checked without a step.
    timeline->gotoFrameAndPause(0);
    EXPECT_EQ(farm->findByName("keyed")->getColor(), (Color { 0, 255, 255, 255 }));
    // Has to come before the mail layout is loaded, because that one reports a colour.
    EXPECT_TRUE(logLines.empty()) << logLines.front();

    // From here only the sky of ui is in reach.
    EXPECT_EQ(loadLayout("ui/mail/mail.csb")->find<Text>("both")->getTextColor(), (Color { 0, 0, 255, 255 }));
    EXPECT_TRUE(logged("ui/mail/mail.csb: no such colour: moss"));
}

TEST_F(LayoutTest, KeepsAGrowingTextAtItsEdge)
{
    Node* root = load(R"(<layout size="400 300">
        <text name="left" left="20" top="10"/> <text name="right" right="20" top="50"/>
        <column><text name="flowing" text="a"/></column>
    </layout>)");
    // The text grows after loading, and its box is read without a call of layOut, so the edge has
    // to hold by itself.
    const auto boxOf = [root](const char* name) {
        root->find<Text>(name)->setString("a much longer text");
        return root->findByName(name)->getBoundingBox();
    };
    EXPECT_FLOAT_EQ(boxOf("left").minX(), 20);
    // The right edge stays at 400 - 20 = 380.
    EXPECT_FLOAT_EQ(boxOf("right").maxX(), 380);
    EXPECT_FLOAT_EQ(boxOf("flowing").minX(), 0);
}

TEST_F(LayoutTest, LoadsItsSheetsEveryTime)
{
    writePicture("ui/a.png", 4, 4, { 255, 0, 0, 255 });
    writeFile("ui/a.plist",
        "<plist><dict><key>frames</key><dict><key>a/red.png</key><string>0 0 4 2</string></dict>"
        "<key>metadata</key><dict><key>textureFileName</key><string>a.png</string></dict></dict></plist>");
    writeFile("ui/inner.csb", R"(<layout sheets="ui/a.plist"><image name="img" image="a/red.png"/></layout>)");
    // The outer layout names no sheets; the one it needs comes with the inner file.
    load(R"(<layout><use file="ui/inner.csb"/></layout>)");
    // With the sheet gone, the second load has to bring it back.
    frames::removeSheet("ui/a.plist");
    Node* root = loadLayout("ui/test.csb");
    EXPECT_TRUE(frames::isSheetLoaded("ui/a.plist"));
    // The size comes from the rectangle in the sheet, not from the 4 by 4 picture.
    EXPECT_EQ(root->findByName("img")->getContentSize(), (Size { 4, 2 }));
}

TEST_F(LayoutTest, SaysWhatIsWrongAndGoesOn)
{
    EXPECT_EQ(loadLayout("ui/absent.csb"), nullptr);
    EXPECT_EQ(logLines.size(), 1u);
    // Text that breaks off gives no root at all, and the timeline read from the same file fails
    // likewise.
    EXPECT_EQ(load("<layout><text"), nullptr);
    EXPECT_EQ(loadTimeline("ui/test.csb"), nullptr);
    writeFile("ui/self.csb", R"(<node><use file="ui/self.csb"/></node>)");
    // The inner use is refused, which ends the endless nesting, but the outer node is still
    // returned.
    EXPECT_NE(loadLayout("ui/self.csb"), nullptr);
    EXPECT_TRUE(logged("ui/self.csb: holds itself"));

    // Holds an unknown attribute, an unknown element, a missing file and a frame that names an
    // absent node. None of them keeps the text a from being made.
    Node* root = load(R"(<layout><text name="a" colour="red"/><txet/><use file="ui/gone.csb"/>
        <frame at="1" show="b"/></layout>)");
    EXPECT_NE(root->findByName("a"), nullptr);
    EXPECT_TRUE(logged("text has no attribute colour"));
    EXPECT_TRUE(logged("no such element: txet"));
    EXPECT_TRUE(logged("the timeline names b"));
}
