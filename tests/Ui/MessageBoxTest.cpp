/*
 * Opens message boxes of both kinds and collects what their callbacks report. A first argument of
 * 1 gives a box with two buttons, 0 one with a single button; the right button reports 0 and the
 * left one 1. The tests also cover a box that is opened while another one closes or is still open.
 */
#include "Game/Ui/Common/UiMessageBoxPanel.h"
#include "engine/widget/Text.h"
#include "tests/support/UiTest.h"

namespace {

struct MessageBoxTest : UiTest {
    std::vector<int> answers;
    MessageBoxCallback answer = [this](UiMessageBoxPanel*, int event) { answers.push_back(event); };
};

TEST_F(MessageBoxTest, TellsWhichButtonWasPressed)
{
    showMessageBoxWithText(1, "Leave?", answer);
    step(0.5);
    EXPECT_EQ(text("txt_msgBox"), "Leave?");
    EXPECT_EQ(text("txt_btn_right"), "OK");
    EXPECT_EQ(text("txt_btn_left"), "Cancel");
    tap("btn_cancel");
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));

    showMessageBoxWithText(0, "Done.", answer);
    step(0.5);
    EXPECT_FALSE(isShown("btn_cancel"));
    tap("btn_sure");
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
    EXPECT_EQ(answers, (std::vector { 1, 0 }));
}

TEST_F(MessageBoxTest, AQuestionAskedByAnAnswerStaysOpen)
{
    // The callback opens a new box while the first is being answered. Closing the first must not
    // take the second with it.
    showMessageBoxWithText(
        1, "Sell?", [this](UiMessageBoxPanel*, int) { showMessageBoxWithText(1, "Really?", answer); });
    step(0.5);
    tap("btn_sure");
    ASSERT_TRUE(isOpen(kUiMessageBoxPanel));
    EXPECT_EQ(text("txt_msgBox"), "Really?");
    tap("btn_sure");
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
    EXPECT_EQ(answers, std::vector { 0 });
}

TEST_F(MessageBoxTest, ANewQuestionTakesTheOldOnesPlace)
{
    showMessageBoxWithText(1, "First?", answer);
    showMessageBoxWithText(0, "Second.", {}); // without a callback of its own
    step(0.5);
    tap("btn_sure");
    // The box was still open when the second question came, so the first callback stays in charge
    // and hears the answer to "Second.".
    EXPECT_EQ(answers, std::vector { 0 });

    showMessageBoxWithText(0, "Third.", {});
    step(0.5);
    tap("btn_sure");
    EXPECT_EQ(answers.size(), 1) << "a closed box forgets its callback";
}

TEST_F(MessageBoxTest, TextsByIdHoldLineBreaks)
{
    // The table holds a backslash and an n, not a line break. A text found by its id has the two
    // turned into a break and stands to the left; a text that is passed in directly keeps both
    // characters and is centred.
    table("strings.csv", "Key,String\nres_hanzi_common_text_ok,One\\nTwo\n");
    showMessageBox(0, 42, nullptr, {});
    EXPECT_EQ(text("txt_msgBox"), "One\nTwo");
    EXPECT_EQ(find<engine::Text>("txt_msgBox")->getStyle().horizontal, engine::Align::Left);
    showMessageBoxWithText(0, "One\\nTwo", {});
    EXPECT_EQ(text("txt_msgBox"), "One\\nTwo");
    EXPECT_EQ(find<engine::Text>("txt_msgBox")->getStyle().horizontal, engine::Align::Center);
}

} // namespace
