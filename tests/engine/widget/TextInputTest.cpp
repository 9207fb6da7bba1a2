/*
 * An edit box and, in one test, a text field are opened by a tap or by code and then typed into
 * through the current target of text input, as a keyboard would do it. The fixture is the box's
 * delegate and writes down what it is told, so the tests compare the order of events as well as
 * the text. Further tests look at drawn pixels to see which part of a long text is shown.
 */
#include "engine/widget/TextInputs.h"
#include "tests/support/EngineTest.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

class TextInputTest : public EngineTest, public EditBox::Delegate {
protected:
    TextInputTest()
    {
        // The box is placed by its middle, so it covers x from 100 to 300 and y from 180 to 220.
        // The tests that look at pixels count on this.
        box = EditBox::create({ 200, 40 });
        box->setInputMode(EditBox::InputMode::SingleLine);
        box->setPosition(200, 200);
        box->setDelegate(this);
        scene->addChild(box);
    }
    // The scene belongs to the base class and outlives this part of the fixture, so the box must
    // let go of its delegate here.
    ~TextInputTest() override { box->setDelegate(nullptr); }
    void editBoxEditingDidBegin(EditBox*) override { events.push_back("began"); }
    void editBoxEditingDidEnd(EditBox*) override { events.push_back("ended"); }
    void editBoxTextChanged(EditBox*, const std::string& text) override { events.push_back(text); }
    void editBoxReturn(EditBox*) override { events.push_back("return"); }
    void editBoxReachMaxLength(EditBox*) override { events.push_back("full"); }

    // There is a target just while something is being edited, so a test has to open the keyboard
    // before it types or presses a key.
    static void type(std::string_view text) { getTextInputTarget()->insertText(text); }
    static void press(TextKey key) { getTextInputTarget()->pressTextKey(key); }
    std::vector<std::string> take() { return std::exchange(events, {}); }

    EditBox* box;
    std::vector<std::string> events;
};

TEST_F(TextInputTest, TakesTypedText)
{
    box->setString("set by code");
    EXPECT_THAT(take(), IsEmpty());
    box->setString("");
    tap(box);
    ASSERT_TRUE(box->isEditing());
    type("国");
    type("ab");
    press(TextKey::Left);
    press(TextKey::Backspace);
    press(TextKey::Home);
    press(TextKey::Delete);
    press(TextKey::Return);
    // After "国ab", Left goes between a and b, and Backspace takes the a. Home and Delete then take
    // 国 as one character, though it is three bytes long. Keys that just move the cursor tell
    // nothing, and Return ends the editing before it is told itself.
    EXPECT_THAT(take(), ElementsAre("began", "国", "国ab", "国b", "b", "ended", "return"));
    EXPECT_EQ(getTextInputTarget(), nullptr);
}

TEST_F(TextInputTest, KeepsToItsRules)
{
    // What a mode doesn't allow is dropped character by character, and the rest is kept. The last
    // column says whether the keyboard is told to begin sentences with capitals, which the modes
    // for numbers and addresses refuse although the box asks for it.
    struct {
        EditBox::InputMode mode;
        const char *typed, *kept;
        bool hasSentences;
    } const cases[] = {
        { EditBox::InputMode::Numeric, "12a-3\n", "12-3", false },
        { EditBox::InputMode::SingleLine, "ab. cd\n\x01", "ab. cd", true },
        { EditBox::InputMode::Any, "a\nb", "a\nb", true },
        { EditBox::InputMode::Email, "a b@c", "ab@c", false },
    };
    for (const auto& each : cases) {
        box->setString("");
        box->setInputMode(each.mode);
        box->setCapitalPerSentence(true);
        box->openKeyboard();
        EXPECT_EQ(getTextInputTarget()->getKeyboard().capitalPerSentence, each.hasSentences) << each.typed;
        type(each.typed);
        EXPECT_EQ(box->getString(), each.kept);
        box->closeKeyboard();
    }
}

TEST_F(TextInputTest, LimitsTypingButNotCode)
{
    // The limit counts characters, not bytes. Code may go beyond it, and then typing adds nothing
    // but the text isn't cut.
    box->setMaxLength(3);
    box->setString("国战开始");
    EXPECT_EQ(box->getString(), "国战开始");
    box->openKeyboard();
    type("x");
    EXPECT_EQ(box->getString(), "国战开始");
    box->setString("国战");
    type("开始");
    EXPECT_EQ(box->getString(), "国战开");
    // The refused x gives "full" with no change. Of the next two characters one fits, so the
    // change is told first and "full" after it.
    EXPECT_THAT(take(), ElementsAre("began", "full", "国战开", "full"));
}

TEST_F(TextInputTest, PutsTheKeyboardAway)
{
    tap(box);
    tap(600, 600);
    EXPECT_FALSE(box->isEditing());
    tap(box);
    TextField* other = TextField::create();
    other->setContentSize({ 100, 40 });
    other->setPosition(500, 200);
    scene->addChild(other);
    // There is one target at a time, so opening this field ends the editing of the box, which
    // hears of it.
    other->openKeyboard();
    EXPECT_FALSE(box->isEditing());
    EXPECT_TRUE(other->isEditing());
    scene->removeChild(other);
    EXPECT_EQ(getTextInputTarget(), nullptr);
    EXPECT_THAT(take(), ElementsAre("began", "ended", "began", "ended"));
    tap(box);
    box->setVisible(false); // with its panel
    // Hiding is noticed in a frame and not at once, hence the step.
    step();
    EXPECT_EQ(getTextInputTarget(), nullptr);
    box->setVisible(true);
    box->setEnabled(false);
    tap(box);
    EXPECT_FALSE(box->isEditing());
}

TEST_F(TextInputTest, ShowsNothingBesideItself)
{
    box->setStyle({ .size = 30 });
    tap(box);
    type("a text that is much longer than the box is wide");
    const Image image = picture();
    bool inside = false;
    for (int x = 0; x < image.width; ++x) {
        // Pixels count from above, so the box about y = 200 lies around row 750 - 200 = 550.
        for (int y = 530; y < 570; ++y) {
            const bool lit = pixelOf(image, x, y).r > 100;
            inside |= lit && x > 250 && x < 300;
            // One pixel on either side of the box is allowed for soft edges.
            ASSERT_FALSE(lit && (x < 99 || x > 301)) << x;
        }
    }
    EXPECT_TRUE(inside) << "its end is in view, where the cursor is";
}

TEST_F(TextInputTest, ShowsTheLineThatIsTypedAndTheCursorBehindIt)
{
    box->setInputMode(EditBox::InputMode::Any);
    box->setContentSize({ 200, 100 });
    box->setStyle({ .size = 30 });
    box->setCursorEnabled(false);
    tap(box);
    type("\n\n\n\n\n\n\nsome more words"); // the last one in a line of its own
    // Finds the rightmost lit pixel in the lowest 30 units of the box, which now reaches down to y
    // = 150. Seven line breaks push the words far below the box unless the text moves up with the
    // cursor.
    const auto endOfLastLine = [this] {
        const Image image = picture();
        int end = 0;
        for (int x = 100; x < 300; ++x)
            for (int y = 750 - 180; y < 750 - 150; ++y)
                if (pixelOf(image, x, y).r > 100)
                    end = x;
        return end;
    };
    const int end = endOfLastLine();
    EXPECT_GT(end, 150);
    box->setCursorEnabled(true);
    press(TextKey::End);
    EXPECT_GT(endOfLastLine(), end);
}

TEST_F(TextInputTest, LeavesTheHintOfAnEmptyLineWhereItIs)
{
    TextStyle centred = box->getStyle();
    centred.horizontal = Align::Center;
    box->setStyle(centred);
    box->setPlaceholder("Name");
    const float place = box->getDrawnPart()->getPositionX();
    // The hint is centred, so it stands away from the left edge. A tap puts a cursor into the
    // empty line, and that must not shift the hint.
    EXPECT_GT(place, 20);
    tap(box);
    EXPECT_EQ(box->getDrawnPart()->getPositionX(), place);
}
