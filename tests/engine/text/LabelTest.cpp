/*
 * Checks how text is measured, broken into lines and drawn, first by label sizes and line counts
 * alone, then mainly by counting or comparing the pixels of rendered frames. The expected widths
 * rest on the default font giving a Chinese character a width equal to the font size, so two of
 * them at 20 measure 40. Plain tests that create labels drain the autorelease pool themselves,
 * while tests that need a picture put theirs into the fixture's scene.
 */
#include "engine/text/Label.h"

#include "engine/text/Font.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"
#include "tests/support/EngineTest.h"
#include "tests/support/HalfSizeFont.h"

#include <cmath>
#include <random>

using namespace engine;

// A width or area of 0 sets no limit, so by default a line breaks only at a line feed.
static TextStyle styleWith(float size, float maxLineWidth = 0, Size area = {})
{
    TextStyle style;
    style.size = size;
    style.maxLineWidth = maxLineWidth;
    style.area = area;
    return style;
}

// Neighbours and boxes are placed in the same call, so no frame may pass before the size is right.
TEST(LabelTest, KnowsItsSizeAtOnce)
{
    const float line = Font::get({})->getLineHeight(20);
    Label* label = Label::create("", styleWith(20));
    EXPECT_EQ(label->getContentSize(), Size {});
    EXPECT_EQ(label->getLineCount(), 0);
    label->setString("两行文字");
    EXPECT_EQ(label->getContentSize(), (Size { 80, line }));
    // Three characters of 20 fit into 70, so the label is 60 wide, not 70, and the fourth takes a
    // second line.
    label->setStyle(styleWith(20, 70));
    EXPECT_EQ(label->getContentSize(), (Size { 60, 2 * line }));
    EXPECT_EQ(label->getLineCount(), 2);
    TextStyle style = styleWith(20, 70);
    style.lineSpacing = 5;
    label->setStyle(style);
    EXPECT_EQ(label->getContentSize(), (Size { 60, 2 * line + 5 }));

    // A size that was set by hand is good until the next text.
    label->setContentSize({ 200, 200 });
    // The same text again must still measure anew and replace the 200 by 200.
    label->setString("两行文字");
    EXPECT_EQ(label->getContentSize(), (Size { 60, 2 * line + 5 }));
    drainAutoreleasePool();
}

TEST(LabelTest, BreaksLines)
{
    // A closing line feed opens an empty line. Six characters of 20 fill two lines of 60 exactly,
    // and a seventh needs a third. A width below one character still takes one on each line, so
    // breaking comes to an end.
    const struct {
        const char* text;
        float width;
        int lines;
    } kCases[] = {
        { "一\n二", 0, 2 },
        { "一\n", 0, 2 },
        { "\n", 0, 2 },
        { "一二三四五六", 60, 2 },
        { "一二三四五六七", 60, 3 },
        { "一二，三", 60, 2 },
        { "Longer words wrap whole", 110, 3 },
        { "Longerwordsthanthewidthbreakanywhere", 100, 4 },
        { "一", 1, 1 },
        { "一二", 1, 2 },
    };
    for (const auto& [text, width, lines] : kCases)
        EXPECT_EQ(Label::create(text, styleWith(20, width))->getLineCount(), lines) << text;
    drainAutoreleasePool();
}

TEST(LabelTest, TearsNoSignFromTheCharacterItStandsWith)
{
    // A comma or closing mark may not begin a line, so 五 moves down with its comma, which gives 4
    // and 4. An opening bracket may not end one and moves down itself. Where all are signs, the
    // line breaks at five after all.
    const struct {
        const char* text;
        std::vector<int> lines; // the characters of each, where five fit
    } kCases[] = {
        { "一二三四五六七", { 5, 2 } },
        { "一二三四五，六七", { 4, 4 } },
        { "一二三四五。”六", { 4, 4 } },
        { "一二三四（六七）", { 4, 4 } },
        { "！！！！！！！", { 5, 2 } },
    };
    for (const auto& [text, lines] : kCases) {
        std::vector<int> found;
        for (const TextLayout::Line& line : layOutText(text, styleWith(20, 105))->lines)
            found.push_back(static_cast<int>(std::ceil(line.width / 20)));
        EXPECT_EQ(found, lines) << text;
    }
}

TEST(LabelTest, FitsIntoItsArea)
{
    const float line = Font::get({})->getLineHeight(20);
    Label* label = Label::create("一二三四五六七八九十", styleWith(20, 0, { 100, 0 }));
    EXPECT_EQ(label->getContentSize(), (Size { 100, 2 * line }));
    label->setStyle(styleWith(20, 0, { 100, 30 }));
    EXPECT_EQ(label->getContentSize(), (Size { 100, 30 }));
    EXPECT_EQ(label->getLineCount(), 1); // the second is cut off
    TextStyle small = styleWith(20, 0, { 100, 30 });
    small.shrinkToArea = true;
    label->setStyle(small);
    EXPECT_EQ(label->getLineCount(), 2); // smaller, but whole
    EXPECT_EQ(label->getContentSize(), (Size { 100, 30 }));
    small.size = 20.5f;
    small.area = { 185, 30 };
    label->setStyle(small);
    label->setString("Level 12 of the house"); // fits at 19, between which and 20.5 there is no whole middle
    EXPECT_EQ(label->getLineCount(), 1);
    drainAutoreleasePool();
}

TEST(LabelTest, KeepsTheTextThatWasSet)
{
    // The last two bytes begin a character of three, so they are kept in the string but add no
    // width: 2 * 20 = 40.
    const std::string cut = "金币\xE9\x87"; // a name that ended at a byte limit
    Label* label = Label::create(cut, styleWith(20));
    EXPECT_EQ(label->getString(), cut);
    EXPECT_EQ(label->getContentSize().width, 40);
    TextStyle unknownFont = styleWith(20);
    unknownFont.font = "fonts/none.ttf";
    label->setStyle(unknownFont);
    EXPECT_EQ(label->getContentSize().width, 40); // the default font stands in
    EXPECT_EQ(label->getStyle().font, "fonts/none.ttf");
    drainAutoreleasePool();
}

class TextTest : public EngineTest {
protected:
    // Draws a frame and counts the pixels whose red, green and blue add up to more than minimum.
    // The sum ends at 765, so 700 lets only nearly pure white through, while 100 takes any one
    // full colour.
    int countLit(int minimum = 100)
    {
        const Image image = picture();
        int lit = 0;
        for (size_t i = 0; i < image.pixels.size(); i += 4)
            lit += image.pixels[i] + image.pixels[i + 1] + image.pixels[i + 2] > minimum;
        return lit;
    }
};

TEST_F(TextTest, StandsSharpWhereverItIsPlaced)
{
    Label* label = Label::create("田田田", styleWith(30));
    scene->addChild(label);
    label->setPosition(300, 300);
    const int lit = countLit(700); // full white: a blurred stroke has none
    EXPECT_GT(lit, 100);
    // The fractions must not reach the pixels, or the strokes would blur and the count of full
    // white would fall.
    label->setPosition(300.4f, 300.5f);
    EXPECT_EQ(countLit(700), lit);
}

TEST_F(TextTest, ATextTakesItsSignsFromSeveralPages)
{
    Label* label
        = Label::create("国天地玄黄宇宙洪荒日月盈昃辰宿列张寒来暑往秋收冬藏", styleWith(250)); // more than a page holds
    label->setAnchorPoint({});
    scene->addChild(label);
    // Drawing the long text first fills the pages, so that 国 and 藏, its first and last, come from
    // different ones.
    picture();
    const auto countOf = [&](const char* text) {
        label->setString(text);
        return countLit();
    };
    EXPECT_EQ(countOf("国藏"), countOf("国") + countOf("藏"));
}

TEST_F(TextTest, HasTheSameEdgesWhereverItsSignsStandOnTheirPage)
{
    Label* label = Label::create("田", styleWith(40));
    label->setPosition(300.3f, 500.3f);
    label->setScale(1.5f);
    scene->addChild(label);
    const Image first = picture();
    // With the glyphs cleared, the others, drawn first at z -1, take their places first and 田
    // lands elsewhere than before.
    glyphs::clear();
    Label* others = Label::create("国天地玄黄", styleWith(250)); // more than a row holds
    others->setAnchorPoint({});
    scene->addChild(others, -1);
    picture();
    others->removeFromParent();
    EXPECT_TRUE(picture().pixels == first.pixels);
}

TEST_F(TextTest, AnUpdateBringsAFontThatWasMissing)
{
    TextStyle style = styleWith(40);
    style.font = "fonts/late.ttf";
    EXPECT_EQ(measureText("金币", style).width, 80);
    writeFile(style.font, halfSizeFont(files::read("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc")));
    Font::reload();
    EXPECT_EQ(measureText("金币", style).width, 40);
}

TEST_F(TextTest, ABrokenFontIsNotNewAtEachReload)
{
    Font::reload(); // fonts of other tests have gone
    TextStyle style = styleWith(40);
    style.font = "fonts/broken.ttf";
    writeFile(style.font, "no font");
    // The default font stands in, 2 * 40. Measuring also makes the broken file known before the
    // reloads are counted.
    EXPECT_EQ(measureText("金币", style).width, 80);
    const size_t reloads = Font::countReloads();
    Font::reload();
    EXPECT_EQ(Font::countReloads(), reloads) << "each keeps all fonts once more";
}

TEST_F(TextTest, DrawsEffectsBehindTheText)
{
    TextStyle style = styleWith(40);
    style.color = { 255, 0, 0, 255 };
    Label* label = Label::create("字", style);
    label->setPosition(300, 300);
    scene->addChild(label);
    const int plain = countLit();
    // Each colour has one channel at 255, above the 100 of countLit, so outline and shadow pixels
    // count like the text's own.
    style.outlineSize = 3;
    style.outlineColor = { 0, 0, 255, 255 };
    label->setStyle(style);
    const int outlined = countLit();
    EXPECT_GT(outlined, plain * 3 / 2);
    style.hasShadow = true;
    style.shadowOffset = { 20, 0 };
    style.shadowColor = { 0, 255, 0, 255 };
    label->setStyle(style);
    EXPECT_GT(countLit(), outlined * 5 / 4);
}

TEST_F(TextTest, TakesTheLookFromItsFile)
{
    writeFile("a.fnt", "# gold\ncolor #FF0000 \nsize 40\n"); // a space at the end does no harm
    writeFile("b.fnt", "size 20\nnonsense\n");
    // The longest line sets the width: three characters at 40 make 120, at 30 make 90 and at 20
    // make 60.
    BitmapLabel* label = BitmapLabel::create("任何字\n2", "a.fnt");
    label->setPosition(300, 300);
    scene->addChild(label);
    EXPECT_EQ(label->getContentSize().width, 120);
    EXPECT_EQ(label->getLineCount(), 2);
    EXPECT_GT(countLit(), 100);
    writeFile("a.fnt", "size 30\n");
    BitmapLabel::reload("a.fnt");
    EXPECT_EQ(label->getContentSize().width, 90);
    label->setFntFile("b.fnt");
    EXPECT_EQ(label->getContentSize().width, 60);
    EXPECT_TRUE(logged("b.fnt"));
    label->setFntFile("none.fnt");
    EXPECT_TRUE(logged("none.fnt"));
}

TEST_F(TextTest, CutsDigitsFromAStrip)
{
    Image strip { 20, 10 };
    // i % 20 is the column, so the left ten columns are red and the right ten green.
    for (int i = 0; i < 200; ++i) // 0 red, 1 green
        strip.pixels.insert(
            strip.pixels.end(), { uint8_t(i % 20 < 10 ? 255 : 0), uint8_t(i % 20 < 10 ? 0 : 255), 0, 255 });
    const std::vector<uint8_t> png = encodePng(strip);
    writeFile("digits.png", { reinterpret_cast<const char*>(png.data()), png.size() });
    // Cells of 10 by 10 start at '0', so 1 is the green one. The x has no cell and leaves a gap of
    // full width, which puts the 0 at 20 to 30.
    DigitLabel* label = DigitLabel::create("1x0", "digits.png", 10, 10, '0');
    label->setAnchorPoint({});
    scene->addChild(label);
    EXPECT_EQ(label->getContentSize(), (Size { 30, 10 }));
    EXPECT_EQ(pixel(5, 5), (Color { 0, 255, 0, 255 }));
    EXPECT_EQ(pixel(15, 5), (Color { 0, 0, 0, 255 }));
    EXPECT_EQ(pixel(25, 5), (Color { 255, 0, 0, 255 }));
}

TEST_F(TextTest, SurvivesBrokenFiles)
{
    const std::string font = files::read("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc").substr(0, 300'000);
    std::mt19937 random(11);
    // The first six rounds damage the first 2,000 bytes, where a font file keeps its directory of
    // tables; the other six damage any place. The fixed seed repeats the same damage in each run.
    for (int i = 0; i < 12; ++i) {
        std::string broken = font;
        for (int change = 0; change < 40; ++change)
            broken[random() % (i < 6 ? 2'000 : broken.size())] = static_cast<char>(random());
        const std::string name = "broken" + std::to_string(i);
        writeFile(name + ".ttf", broken);
        TextStyle style = styleWith(24);
        style.font = name + ".ttf";
        scene->addChild(Label::create("字 text", style));

        std::string look = "font broken.ttf\nsize 30\ncolor #FF0000\noutline 2 #00FF00\nshadow 1 1 #000000\n";
        for (int change = 0; change < 4; ++change)
            look[random() % look.size()] = static_cast<char>(random());
        writeFile(name + ".fnt", look);
        scene->addChild(BitmapLabel::create("字 text", name + ".fnt"));
    }
    // Drawing once is the whole test: nothing is expected but to get through.
    step();
}
