/*
 * Checks widgets by their sizes, by the pixels they draw and by the touches they take, in the
 * scene of the engine's fixture. A test adds a widget, by default at (100, 100), changes it and
 * reads back sizes, pixels or events. Positions name a widget's middle unless its anchor is moved,
 * so the expected numbers follow from that middle and half the size. The pictures are plain red,
 * green and blue, so one pixel tells which of them is drawn there.
 */
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Layout.h"
#include "engine/widget/ListView.h"
#include "engine/widget/RichText.h"
#include "engine/widget/Text.h"
#include "tests/support/EngineTest.h"

#include <cmath>
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

class WidgetTest : public EngineTest {
protected:
    WidgetTest()
    {
        // Red and green share a size, so only their colour tells them apart; blue is larger, so a
        // change of size shows that it was loaded.
        writePicture("red.png", 40, 20, { 255, 0, 0, 255 });
        writePicture("green.png", 40, 20, { 0, 255, 0, 255 });
        writePicture("blue.png", 60, 30, { 0, 0, 255, 255 });
    }
    template <class T> T* add(T* widget, float x = 100, float y = 100)
    {
        widget->setPosition(x, y);
        scene->addChild(widget);
        return widget;
    }
};

// --- sizes

TEST_F(WidgetTest, TakesThePicturesSizeOrStretches)
{
    ImageView* image = add(ImageView::create("red.png"));
    EXPECT_EQ(image->getContentSize(), (Size { 40, 20 }));
    image->loadTexture("blue.png");
    // Neither a missing file nor an empty name replaces the picture: size and name stay those of
    // blue.png.
    image->loadTexture("missing.png");
    image->loadTexture("");
    EXPECT_EQ(image->getContentSize(), (Size { 60, 30 }));
    EXPECT_EQ(image->getPictureName(), "blue.png");
    // From here on the widget keeps the size it is given, and a new picture is stretched to it.
    image->ignoreContentAdaptWithSize(false);
    image->setContentSize({ 100, 80 });
    image->loadTexture("red.png");
    EXPECT_EQ(image->getContentSize(), (Size { 100, 80 }));
    // Stretched to 100 x 80 around (100, 100), the picture covers x 50 to 150 and y 60 to 140. At
    // its own 40 x 20 it would end at y 110 and miss this point.
    EXPECT_EQ(pixel(60, 135), (Color { 255, 0, 0 }));
    image->ignoreContentAdaptWithSize(true);
    EXPECT_EQ(image->getContentSize(), (Size { 40, 20 }));
}

TEST_F(WidgetTest, CoversItsSlotFromTheMiddle)
{
    Layout* slot = add(Layout::create(), 300, 300);
    slot->setContentSize({ 200, 50 });
    Widget* row = Widget::create();
    row->setContentSize({ 200, 50 });
    row->setPosition(100, 25);
    slot->addChild(row);
    // The position is the row's middle: 100 - 200 / 2 = 0 and 25 - 50 / 2 = 0, so it fills the
    // slot exactly.
    EXPECT_EQ(row->getBoundingBox(), Rect(0, 0, 200, 50));
}

TEST_F(WidgetTest, FollowsItsParentsEdges)
{
    Layout* root = add(Layout::create(), 0, 0);
    root->setContentSize({ 1000, 500 });
    const auto child = [](Node* parent, EdgeRules rules) {
        Widget* widget = Widget::create();
        widget->setContentSize({ 100, 50 });
        widget->getEdgeRules() = rules;
        parent->addChild(widget);
        return widget;
    };
    Widget* corner = child(root, { .right = 10, .top = 20 });
    Widget* stretched = child(root, { .left = 10, .right = 30, .percentY = 0.5f, .percentHeight = 0.1f });
    // Depends on the width its parent gets from its own rules, so the parent has to be laid out
    // first.
    Widget* inside = child(stretched, { .right = 0 });
    Widget* scaled = child(root, { .left = 0 });
    scaled->setScale(2);
    Widget* free = child(root, {});
    free->setPosition(7, 8);
    layOut(root);
    // The right edge lies at 1000 - 10 = 990 and the top at 500 - 20 = 480. Less half of 100 x 50,
    // that puts the middle at (940, 455).
    EXPECT_EQ(corner->getPosition(), (Vec2 { 940, 455 }));
    // Left and right together set the width: 1000 - 10 - 30 = 960. The height is 0.1 * 500 = 50,
    // and the middle at 0.5 * 500 = 250 puts the bottom at 225.
    EXPECT_EQ(stretched->getBoundingBox(), Rect(10, 225, 960, 50));
    EXPECT_EQ(inside->getBoundingBox().maxX(), 960);
    // The rule counts the scaled size: 200 wide, its middle has to lie at 100 for the left edge to
    // touch 0.
    EXPECT_EQ(scaled->getBoundingBox().minX(), 0);
    // Without rules a widget keeps the position it was given.
    EXPECT_EQ(free->getPosition(), (Vec2 { 7, 8 }));
}

TEST_F(WidgetTest, TestsAScaledRectangleAboutItsCentre)
{
    Widget* widget = add(Widget::create(), 50, 50);
    widget->setContentSize({ 100, 100 });
    EXPECT_TRUE(widget->hitTestWithScale({ 20, 50 }, 0.7f)); // from 15 on
    EXPECT_FALSE(widget->hitTestWithScale({ 14, 50 }, 0.7f));
    // At 1.2 the square reaches from 50 - 60 = -10 to 110, so a point outside the widget's own
    // bounds still hits.
    EXPECT_TRUE(widget->hitTestWithScale({ -9, 50 }, 1.2f));
}

// --- looks

TEST_F(WidgetTest, ShowsTheStateOfAButton)
{
    Button* button = add(Button::create("red.png", "green.png", "blue.png", PictureKind::File));
    EXPECT_EQ(button->getContentSize(), (Size { 40, 20 }));
    EXPECT_EQ(pixel(100, 100), (Color { 255, 0, 0 }));
    touchDown(100, 100);
    EXPECT_EQ(pixel(100, 100), (Color { 0, 255, 0 }));
    // The picture is 40 wide and ends at x 120, so colour at 121 shows that it is drawn larger.
    // The two lines below make sure that neither the button's own scale nor an action does this.
    EXPECT_EQ(pixel(121, 100), (Color { 0, 255, 0 })) << "grown a little";
    EXPECT_EQ(button->getScale(), 1);
    EXPECT_EQ(button->countActions(), 0);
    // Leaving the button with the finger still down is enough to bring back the normal picture.
    moveTo(300, 100);
    EXPECT_EQ(pixel(100, 100), (Color { 255, 0, 0 }));
    up(300, 100);

    button->setEnabled(false);
    EXPECT_EQ(pixel(100, 100), (Color { 0, 0, 255 }));
    button->setEnabled(true);
    button->setBright(false);
    EXPECT_LT(pixel(100, 100).r, 200);
    // Being dim is kept apart from being disabled, so switching off and on must not make the
    // button bright again.
    button->setEnabled(false);
    button->setEnabled(true);
    EXPECT_FALSE(button->isBright());
    int clicks = 0;
    button->setClickCallback([&clicks](Widget*) { ++clicks; });
    tap(button);
    EXPECT_EQ(clicks, 1) << "dim, but not disabled";
}

TEST_F(WidgetTest, ShowsAButtonsTitleAboveAPictureThatCameLater)
{
    Button* button = add(Button::create("red.png", "", "", PictureKind::File));
    button->setTitleText("MMM");
    // Loaded after the title was set, this picture must still be drawn beneath it.
    button->loadDisabledPicture("blue.png", PictureKind::File);
    button->setEnabled(false);
    int brightest = 0;
    // Blue and red pictures have no green, so any green along this row comes from the letters of
    // the title.
    for (int x = 85; x < 115; ++x)
        brightest = std::max<int>(brightest, pixel(x, 100).g);
    EXPECT_GT(brightest, 128);
}

TEST_F(WidgetTest, FollowsTheWidgetsOpacityAndColourInItsPicture)
{
    ImageView* image = add(ImageView::create("red.png"));
    image->setOpacity(0);
    EXPECT_EQ(pixel(100, 100).r, 0);
    image->setOpacity(255);
    // The colour multiplies the picture's: red 255 times 0 gives 0, though the widget is fully
    // opaque again.
    image->setColor({ 0, 255, 255 });
    EXPECT_EQ(pixel(100, 100).r, 0);
    EXPECT_EQ(image->getDrawnPart()->getShownColor().r, 0);
    // The part that draws the picture is not counted as a child, so code that walks the children
    // doesn't meet it.
    EXPECT_EQ(image->countChildren(), 0);
}

TEST_F(WidgetTest, HidesWhatLiesBehindItsPicture)
{
    ImageView* image = ImageView::create("green.png");
    image->ignoreContentAdaptWithSize(false);
    image->setContentSize({ 100, 100 });
    // The references keep a widget alive after removeFromParent() at the end of its turn.
    for (const RefPtr<Widget>& widget : std::vector<RefPtr<Widget>> { Layout::create(), ListView::create(), image }) {
        widget->setAnchorPoint({ 0, 0 });
        widget->setContentSize({ 100, 100 });
        if (auto* layout = dynamic_cast<Layout*>(widget.get())) {
            layout->setBackgroundKind(Layout::Background::Solid);
            layout->setBackgroundColor({ 0, 255, 0 });
        }
        add(widget.get());
        ImageView* child = ImageView::create("red.png");
        child->setPosition(50, 90);
        widget->addChild(child, 0);
        // With its anchor at the corner the widget covers 100 to 200 both ways. The child's middle
        // is then at (150, 190) and its left edge at 130, so x 135 lies within it.
        EXPECT_EQ(pixel(135, 190), (Color { 255, 0, 0 }));
        if (!dynamic_cast<ListView*>(widget.get())) {
            // A child with a negative order is drawn before its parent's own picture or
            // background, which then covers it.
            child->setLocalZOrder(-1);
            EXPECT_EQ(pixel(135, 190), (Color { 0, 255, 0 }));
        }
        widget->removeFromParent();
    }
}

TEST_F(WidgetTest, LetsTouchesThroughTransparentPixels)
{
    Image image { 2, 1 };
    // The left pixel is fully transparent, the right one opaque white.
    image.pixels = { 0, 0, 0, 0, 255, 255, 255, 255 };
    const std::vector<uint8_t> png = encodePng(image);
    // The size is passed along because a PNG contains zero bytes, at which a plain C string would
    // end.
    writeFile("half.png", { reinterpret_cast<const char*>(png.data()), png.size() });
    Button* button = add(Button::create("half.png", "", "", PictureKind::File));
    button->ignoreContentAdaptWithSize(false);
    button->setContentSize({ 100, 100 });
    // Stretched to 100 x 100, the button covers 50 to 150: x 60 falls on the transparent pixel and
    // x 140 on the opaque one. Without the alpha test the whole rectangle counts.
    EXPECT_TRUE(button->hitTest({ 60, 100 }));
    button->setAlphaTestEnabled(true);
    EXPECT_FALSE(button->hitTest({ 60, 100 }));
    EXPECT_TRUE(button->hitTest({ 140, 100 }));
    EXPECT_TRUE(button->hitTest({ 150, 150 })) << "the edges belong to it";
}

TEST_F(WidgetTest, IsHitWhereItIsDrawn)
{
    // A camera: as large as the window, moved and scaled by its anchor, which lies far outside.
    Node* camera = Node::create();
    camera->setContentSize({ 1334, 750 });
    camera->setPosition(667, 375);
    // The anchor is the camera's local point (3.2 * 1334, 1.7 * 750) = (4268.8, 1275), shown at
    // (667, 375). The frame at (4200, 1200) therefore appears near (667 - 2 * 68.8, 375 - 2 * 75)
    // = (529, 225), well within the window.
    camera->setAnchorPoint({ 3.2f, 1.7f });
    camera->setScale(2);
    scene->addChild(camera);
    Layout* frame = Layout::create();
    frame->setContentSize({ 200, 100 });
    frame->setPosition(4200, 1200);
    frame->setRotation(20);
    frame->setClippingEnabled(true);
    camera->addChild(frame);
    Layout* area = Layout::create();
    area->setContentSize({ 120, 120 });
    area->setPosition(100, 30);
    area->setRotation(30);
    area->setBackgroundKind(Layout::Background::Solid);
    area->setTouchEnabled(true);
    frame->addChild(area);

    const Image image = picture();
    int lit = 0;
    for (int x = 5; x < 1334; x += 10) {
        for (int y = 5; y < 750; y += 10) {
            // Rows of the image count from the top, points of the scene from the bottom, hence 749
            // - y.
            const auto isLit = [&](int dx, int dy) { return pixelOf(image, x + dx, 749 - y - dy).r > 0; };
            if (isLit(-2, -2) != isLit(2, 2) || isLit(-2, 2) != isLit(2, -2))
                continue; // an edge
            const Vec2 point { static_cast<float>(x), static_cast<float>(y) };
            // hitTest() knows only the area's own rectangle; what the turned frame cuts off is
            // left to isInsideClipping(). A point must be lit exactly when both agree.
            ASSERT_EQ(isLit(0, 0), area->hitTest(point) && area->isInsideClipping(point)) << x << ", " << y;
            lit += isLit(0, 0);
        }
    }
    // Were nothing drawn and nothing hit, the comparison above would hold everywhere; this makes
    // sure that the area was really seen.
    EXPECT_GT(lit, 50);
}

// --- controls

TEST_F(WidgetTest, ChecksABoxSilentlyFromCode)
{
    CheckBox* box = add(CheckBox::create());
    box->loadTextures("red.png", "green.png", PictureKind::File);
    std::vector<int> events;
    box->addEventListener([&](CheckBox* sender, CheckBox::Event event) {
        // The box has already changed when its listener is called.
        EXPECT_EQ(sender->isSelected(), event == CheckBox::kSelected);
        events.push_back(event);
    });
    box->setSelected(true);
    EXPECT_EQ(pixel(100, 100), (Color { 0, 255, 0 }));
    tap(box);
    tap(box);
    // Exactly two events for two taps: setSelected() before them sent none, and as it had checked
    // the box, the first tap unchecks it.
    EXPECT_THAT(events, ElementsAre(CheckBox::kUnselected, CheckBox::kSelected));
}

TEST_F(WidgetTest, FillsABar)
{
    LoadingBar* bar = add(LoadingBar::create());
    bar->loadTexture("red.png", PictureKind::File);
    bar->setPercent(50.25f);
    EXPECT_EQ(bar->getPercent(), 50.25f);
    // The bar spans x 80 to 120, and 50.25 % of 40 is about 20, so the edge lies near 100. Filling
    // from the right swaps the two sides.
    EXPECT_EQ(pixel(95, 100).r, 255);
    EXPECT_EQ(pixel(105, 100).r, 0);
    bar->setDirection(LoadingBar::Direction::Right);
    EXPECT_EQ(pixel(95, 100).r, 0);
    EXPECT_EQ(pixel(105, 100).r, 255);
    bar->ignoreContentAdaptWithSize(false);
    bar->setContentSize({ 80, 20 });
    // At 80 wide the bar ends at 140, so x 135 is lit only if the picture stretches with it.
    EXPECT_EQ(pixel(135, 100).r, 255);
    // NaN needs care of its own, as it compares false with both limits and would pass a plain
    // clamp.
    for (const auto& [given, kept] : { std::pair(-1.f, 0.f), std::pair(120.f, 100.f), std::pair(std::nanf(""), 0.f) }) {
        bar->setPercent(given);
        EXPECT_EQ(bar->getPercent(), kept);
    }
}

TEST_F(WidgetTest, HoldsTheBallOfASlider)
{
    Slider* slider = add(Slider::create());
    slider->ignoreContentAdaptWithSize(false);
    slider->setContentSize({ 100, 20 });
    slider->setMaxPercent(10);
    slider->setPercent(50);
    EXPECT_EQ(slider->getPercent(), 10);
    slider->setDragLimit(0.55f);
    touchDown(60, 100);
    moveTo(140, 100);
    // The bar begins at x 50, so the finger at 140 asks for 0.9, but the limit holds the ball at
    // 0.55. Of a maximum of 10 that is 5.5, which counts as 5.
    EXPECT_EQ(slider->getPercent(), 5);
    EXPECT_FLOAT_EQ(slider->getBall()->getPositionX(), 55);
    up(140, 100);
    slider->setBallPosition(0.9f);
    EXPECT_EQ(slider->getPercent(), 5);
    // With a maximum of zero there is no fraction to work out, so percent and ball both stay at 0,
    // even after a tap.
    slider->setMaxPercent(0);
    tap(slider);
    EXPECT_EQ(slider->getPercent(), 0);
    EXPECT_EQ(slider->getBall()->getPositionX(), 0);
}

// --- texts

TEST_F(WidgetTest, KnowsTheSizeOfATextAtOnce)
{
    Text* text = add(Text::create("国战", "", 30));
    const Size small = text->getContentSize();
    EXPECT_GT(small.width, 50);
    // Room for two characters but not three, so the four below break into two lines.
    text->setMaxLineWidth(small.width + 1);
    text->setString("国战开始");
    EXPECT_EQ(text->getLineCount(), 2);
    EXPECT_GT(text->getContentSize().height, small.height * 1.5f);
    text->setContentSize({ 300, 100 }); // a larger area to tap
    EXPECT_EQ(text->getContentSize(), (Size { 300, 100 }));
    // A new string measures the text again and drops the size that was set by hand.
    text->setString("国战");
    EXPECT_EQ(text->getContentSize(), small);
}

TEST_F(WidgetTest, FlowsRichTextOverLines)
{
    RichText* text = add(RichText::create());
    TextStyle style { .size = 20 };
    text->appendElement(RichElement::makeText("国战开始", style));
    text->appendElement(RichElement::makePicture("red.png", PictureKind::File));
    text->formatText();
    EXPECT_EQ(text->getLineCount(), 1);
    const Size wide = text->getContentSize();
    // Four characters of 20 and a picture of 40 make 120; the tolerance leaves room for the font's
    // own widths.
    EXPECT_NEAR(wide.width, 120, 4);

    text->setSizeMode(RichText::SizeMode::FixedWidth);
    text->setContentSize({ 90, 0 });
    text->setVerticalSpace(4);
    text->formatText();
    EXPECT_EQ(text->getLineCount(), 2) << "the picture does not fit beside the text";
    EXPECT_EQ(text->getContentSize().width, 90);
    EXPECT_GT(text->getContentSize().height, wide.height + 4);

    text->appendElement(RichElement::makeLineBreak());
    text->appendElement(RichElement::makeLineBreak());
    text->appendElement(RichElement::makeText("长长的文字要换行", style));
    text->formatText();
    // Text and picture take two lines. The first break ends the picture's line, the second leaves
    // an empty one, and eight characters, four to a line of 90, add two more.
    EXPECT_EQ(text->getLineCount(), 5);
    text->removeAllElements();
    text->formatText();
    EXPECT_EQ(text->getLineCount(), 0);
}

TEST_F(WidgetTest, ARichTextFillsItsLinesWithChineseAndBeginsNoneWithAComma)
{
    // A line of 85 holds four characters of 20. In the first case the comma may not begin a line,
    // so the fourth character goes down with it and 60 remains; in the second the opening bracket
    // may not end one. Six exclamation marks leave no allowed break and are cut after four. The
    // last case fills the first line across two elements.
    const struct {
        std::vector<const char*> elements;
        float width; // of the longest line
    } cases[] = {
        { { "一二三四，五" }, 60 },
        { { "一二三（五六" }, 60 },
        { { "一二三四", "，五" }, 100 }, // behind a name of another colour it sticks out
        { { "！！！！！！" }, 80 },
        { { "一二三", "四五六七八" }, 80 },
    };
    for (const RichText::Wrap wrap : { RichText::Wrap::PerWord, RichText::Wrap::PerCharacter })
        for (const auto& [elements, width] : cases) {
            RichText* text = add(RichText::create());
            text->setSizeMode(RichText::SizeMode::FixedWidth);
            text->setWrapMode(wrap);
            text->setContentSize({ 85, 0 });
            for (const char* element : elements)
                text->appendElement(RichElement::makeText(element, { .size = 20 }));
            text->formatText();
            EXPECT_EQ(text->getLineCount(), 2) << elements[0];
            // The text's own area is measured, since the content size keeps the fixed width of 85
            // whatever the lines need.
            EXPECT_NEAR(text->getTextArea().size.width, width, 4) << elements[0];
        }
}
