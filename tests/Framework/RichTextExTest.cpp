/*
 * Turns markup into a rich label and compares the pieces it is made of. The helper shown() sets
 * the text and writes the elements as one string, with colour, size and style flags, so that a
 * case is a pair of strings. The other tests check cutting to a number of characters, taking over
 * from a plain text, and showing a player's text literally.
 */
#include "Game/Framework/RichTextEx.h"
#include "engine/widget/Text.h"
#include "tests/support/EngineTest.h"

namespace {

using engine::RichElement;

struct RichTextExTest : EngineTest {
    /// What the label consists of: "[red 24:abc]", "/" for a line break, "(icon.png)" for a picture.
    std::string shown(const std::string& markup, int limit = -1)
    {
        // The limit of -1 shows everything. The count is that of the whole text without its tags,
        // even when fewer characters are shown.
        rich->setText(markup, limit, &count);
        std::string all;
        for (const RichElement& element : rich->getElements()) {
            const engine::TextStyle& style = element.style;
            if (element.kind == RichElement::Kind::LineBreak)
                all += "/";
            else if (element.kind == RichElement::Kind::Picture)
                all += "(" + element.text + ")";
            else
                all += "[" + std::to_string(style.color.r) + "," + std::to_string(style.color.g) + ","
                    + std::to_string(style.color.b) + " " + std::to_string(int(style.size)) + (style.bold ? "b" : "")
                    + (style.italic ? "i" : "") + (style.underline ? "u" : "") + (style.strike ? "s" : "") + ":"
                    + element.text + "]";
        }
        return all;
    }

    engine::RefPtr<RichTextEx> rich = RichTextEx::create();
    int count = -1;
};

TEST_F(RichTextExTest, ReadsItsMarkup)
{
    // A colour unlike the usual white and unlike those in the cases tells apart what fell back to
    // the default.
    rich->setDefaultColor({ 9, 9, 9, 255 });
    // A colour part above 255 wraps around, 300 - 256 = 44, and a size of zero leaves the usual
    // 24. The characters \r and \n each make a break, so the pair gives two.
    static constexpr const char* kCases[][2] = {
        { "a<color=1,2,3>b</>c", "[9,9,9 24:a][1,2,3 24:b][9,9,9 24:c]" },
        { "<color=1,2,3><size=30>b", "[1,2,3 30:b]" }, // tags in a row add up
        { "<color=1,2,3|size=30|bold|it|underline|st|u>b", "[1,2,3 30bius:b]" },
        { "<color=7>b", "[7,9,9 24:b]" }, // the missing parts are those of the default colour
        { "<color=300,0,0>b", "[44,0,0 24:b]" },
        { "<size=0>b", "[9,9,9 24:b]" },
        { "a\r\nb", "[9,9,9 24:a]//[9,9,9 24:b]" },
        { "<color=1,2,3>a\nb", "[1,2,3 24:a]/[1,2,3 24:b]" }, // a line break keeps the style
        { "a<br>b<image=x/y.png>", "[9,9,9 24:a]/[9,9,9 24:b](x/y.png)" },
        { "1<2 <x>", "[9,9,9 24:1<2 <x>]" }, // no tag begins with these
        { "a<color=1,2,3 b", "[9,9,9 24:a]" }, // a tag without end takes the rest with it
        { "a<", "[9,9,9 24:a]" },
        { "<s>a<c>b", "[9,9,9 24:a][9,9,9 24:b]" },
        { "", "" },
    };
    for (const auto& [markup, expected] : kCases)
        EXPECT_EQ(shown(markup), expected) << markup;
}

TEST_F(RichTextExTest, ShowsTheFirstCharactersOnly)
{
    EXPECT_EQ(shown("<color=255,0,0>abc</>defgh", 5), "[255,0,0 24:abc][255,255,255 24:de]");
    EXPECT_EQ(count, 8);
    EXPECT_EQ(rich->getRealText(), "abcde");
    // The limit is reached with the c, so the break and the picture behind it are dropped too.
    EXPECT_EQ(shown("abc<br><image=x.png>d", 3), "[255,255,255 24:abc]");
    EXPECT_EQ(shown("", 3), "");
    EXPECT_EQ(count, 0);
    // A face takes two units of UTF-16: half of it is no character.
    shown("a😀b", 2);
    // A limit of 2 would end inside the face. It is taken whole, while the count stays in units: 1
    // + 2 + 1 = 4.
    EXPECT_EQ(rich->getRealText(), "a😀");
    EXPECT_EQ(count, 4);
}

TEST_F(RichTextExTest, TakesThePlaceOfAPlainText)
{
    EXPECT_EQ(replaceTextWithRich(nullptr, true), nullptr);
    engine::Text* text = engine::Text::create("old", "fonts/x.ttf", 31);
    EXPECT_EQ(replaceTextWithRich(text, true), nullptr) << "it stands nowhere";
    text->setName("txt_body");
    text->setTextColor({ 1, 2, 3, 255 });
    text->setPosition(70, 80);
    scene->addChild(text, 3);
    // Kept in `rich`, so that shown() below writes into the replacement and proves that it took
    // over colour and size.
    rich = replaceTextWithRich(text, false);
    EXPECT_EQ(scene->findByName("txt_body"), rich);
    EXPECT_EQ(rich->getPosition(), (engine::Vec2 { 70, 80 }));
    EXPECT_EQ(shown("new"), "[1,2,3 31:new]");
}

TEST_F(RichTextExTest, TellsPlayersTextsFromMarkup)
{
    shown("<color=1,2,3>" + withoutMarkup("<size=99>Bob<br>") + "</>");
    EXPECT_EQ(rich->getElementCount(), 1);
    // 9 for the size tag, 3 for the name and 4 for the break: the player's tags count as plain
    // characters, and the colour tag around them does not.
    EXPECT_EQ(count, 16);
}

} // namespace
