/*
 * Opens the message box and the two boxes that ask before spending, taps their buttons, and checks
 * which callbacks ran and which box is open afterwards. Questions in the plain message box lie on
 * a stack: a new one covers the old, which returns once the new one is answered. In the spending
 * boxes a new question replaces the old one, whose callback must then never run. Most tests wait
 * half a second after opening a box, because a tap that comes too early is not taken as an answer.
 */
#include "Game/Framework/UiPanels.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Boxes/UiMessageBoxConsumeGoldPanel.h"
#include "Game/Ui/Common/Boxes/UiMessageBoxPanel.h"
#include "engine/widget/Text.h"
#include "tests/support/UiTest.h"

namespace {

struct MessageBoxTest : UiTest {
    std::vector<int> answers;
    // In the answers 0 stands for the sure button and 1 for cancel.
    MessageBoxCallback answer = [this](UiMessageBoxPanel*, int event) { answers.push_back(event); };
};

TEST_F(MessageBoxTest, TellsWhichButtonWasPressed)
{
    table("strings.csv", "Key,String\nres_hanzi_common_text_ok,Aye\nres_hanzi_common_text_cancel,Nay\n");
    showMessageBoxWithText(1, "Leave?", answer);
    step(0.5);
    EXPECT_EQ(text("txt_msgBox"), "Leave?");
    EXPECT_EQ(text("txt_btn_right"), "Aye");
    EXPECT_EQ(text("txt_btn_left"), "Nay");
    tap("btn_cancel");
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));

    // Kind 0 is a notice with the sure button alone; kind 1 has both.
    showMessageBoxWithText(0, "Done.", answer);
    step(0.5);
    EXPECT_FALSE(isShown("btn_cancel"));
    tap("btn_sure");
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
    EXPECT_EQ(answers, (std::vector { 1, 0 }));
}

TEST_F(MessageBoxTest, AQuestionAskedByAnAnswerStaysOpen)
{
    // The new question is asked while the old one is still being answered, so closing the old one
    // must not take the new one with it.
    showMessageBoxWithText(
        1, "Sell?", [this](UiMessageBoxPanel*, int) { showMessageBoxWithText(1, "Really?", answer); });
    step(0.5);
    tap("btn_sure");
    ASSERT_TRUE(isOpen(kUiMessageBoxPanel));
    EXPECT_EQ(text("txt_msgBox"), "Really?");
    // The second tap lands on the same spot before any time has passed and must not answer a
    // question nobody has read.
    tap(middleOf("btn_sure"));
    EXPECT_TRUE(answers.empty()) << "he tapped twice";
    step(0.5);
    tap("btn_sure");
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
    EXPECT_EQ(answers, std::vector { 0 });
}

TEST_F(MessageBoxTest, WhatANewQuestionCoversComesBackWithItsOwnAnswer)
{
    // The button text belongs to this question alone: it must not show on the others and must be
    // back when this one returns.
    showMessageBoxWithText(1, "First?", answer)->setOKBtnText("Aye");
    showMessageBoxWithText(0, "Second.", {});
    // The 10 tells this answer from the shared one. "Really?" is asked from inside it and so comes
    // before "Second.", which was waiting below.
    showMessageBoxWithText(1, "Third?", [this](UiMessageBoxPanel*, int event) {
        answers.push_back(10 + event);
        showMessageBoxWithText(1, "Really?", answer);
    });
    constexpr struct {
        const char *question, *button;
        // A function instead of a vector, since a constexpr array cannot hold vectors with heap
        // memory.
        std::vector<int> (*answers)();
    } kSteps[] = {
        { "Third?", "btn_sure", [] { return std::vector { 10 }; } },
        { "Really?", "btn_cancel", [] { return std::vector { 10, 1 }; } },
        { "Second.", "btn_sure", [] { return std::vector { 10, 1 }; } },
        { "First?", "btn_sure", [] { return std::vector { 10, 1, 0 }; } },
    };
    for (const auto& [question, button, expected] : kSteps) {
        step(0.5);
        EXPECT_EQ(text("txt_msgBox"), question);
        // The string_view makes this compare the characters, not the two pointers.
        EXPECT_EQ(text("txt_btn_right") == "Aye", question == std::string_view("First?"));
        EXPECT_EQ(isShown("btn_cancel"), question != std::string_view("Second."));
        tap(button);
        EXPECT_EQ(answers, expected());
    }
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
}

TEST_F(MessageBoxTest, AFingerThatIsDownAnswersOnlyWhatItHasRead)
{
    showMessageBoxWithText(0, "Done.", {});
    step(0.5);
    const engine::Vec2 button = middleOf("btn_sure");
    touchDown(button);
    // The finger went down on the old notice. Even after half a second, lifting it must not answer
    // the new one; the touch has to begin there.
    showMessageBoxWithText(0, "Give everything away?", answer);
    step(0.5);
    up(button);
    EXPECT_EQ(text("txt_msgBox"), "Give everything away?");
    EXPECT_TRUE(answers.empty());
}

TEST_F(MessageBoxTest, ANoticeThatComesAgainIsReadOnce)
{
    for (int i = 0; i < 3; ++i) {
        // Only the first round brings a callback. The repeats must neither add boxes nor wipe that
        // callback, so six calls leave two notices and one answer.
        showMessageBoxWithText(0, "No connection.", i == 0 ? answer : nullptr);
        showMessageBoxWithText(0, "No server.", {});
    }
    for (const char* notice : { "No server.", "No connection." }) {
        step(0.5);
        EXPECT_EQ(text("txt_msgBox"), notice);
        tap("btn_sure");
    }
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
    EXPECT_EQ(answers, std::vector { 0 }) << "what was to follow still does";
}

TEST_F(MessageBoxTest, WhoClosesTheBoxDropsAllItsQuestions)
{
    for (const bool byAnAnswer : { false, true }) {
        showMessageBoxWithText(1, "First?", answer);
        // Closing the panel from inside an answer must drop "First?" as well, without calling its
        // callback. "Third." then opens on an empty stack, and one tap closes the panel.
        showMessageBoxWithText(1, "Second?", [](UiMessageBoxPanel*, int) { closePanel(kUiMessageBoxPanel); });
        step(0.5);
        byAnAnswer ? tap("btn_sure") : closePanel(kUiMessageBoxPanel);
        EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
        showMessageBoxWithText(0, "Third.", {});
        step(0.5);
        tap("btn_sure");
        EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
    }
    EXPECT_TRUE(answers.empty());
}

TEST_F(MessageBoxTest, TextsByIdHoldLineBreaks)
{
    // The table holds a backslash and an n, two characters. A text fetched by id turns them into a
    // line break and is set left; a text passed in directly keeps them and is centred.
    table("strings.csv", "Key,String\nres_hanzi_common_text_ok,One\\nTwo\n");
    showMessageBox(0, 42, nullptr, {});
    EXPECT_EQ(text("txt_msgBox"), "One\nTwo");
    EXPECT_EQ(find<engine::Text>("txt_msgBox")->getStyle().horizontal, engine::Align::Left);
    showMessageBoxWithText(0, "One\\nTwo", {});
    EXPECT_EQ(text("txt_msgBox"), "One\\nTwo");
    EXPECT_EQ(find<engine::Text>("txt_msgBox")->getStyle().horizontal, engine::Align::Center);
}

struct ConsumeBoxTest : UiTest {
    // Returns false when no box was opened because the player no longer wants to be asked; the
    // callback has then already run with 0.
    bool ask(bool hideCheckBox = false)
    {
        const bool isAsked = showMessageBoxConsumeGoldWithText("50 gold?", nullptr, answer, hideCheckBox);
        step(0.5);
        return isAsked;
    }
    std::vector<int> answers;
    ConsumeGoldCallback answer = [this](message_box_consume_event event) { answers.push_back(event); };
};

// The cancel gives 1 and stores nothing. The ok, with the tick still set, gives 0 and ends the
// asking, so the last two calls give 0 at once, even with the check box hidden.
TEST_F(ConsumeBoxTest, StopsAskingWhenThePlayerAgreedToThat)
{
    ask();
    tap("check_no_show_today");
    tap("btn_cancel"); // the tick counts only with a yes
    EXPECT_TRUE(ask());
    tap("btn_ok"); // it is still there
    EXPECT_FALSE(ask());
    EXPECT_FALSE(ask(true));
    EXPECT_EQ(answers, (std::vector { 1, 0, 0, 0 }));

    UiMessageBoxConsumeGoldPanel::resetShouldShowTodayFlag(); // logout
    EXPECT_TRUE(ask(true));
    EXPECT_FALSE(isShown("check_no_show_today"));
    // A yes without the check box must not stop later questions.
    tap("btn_ok");
    EXPECT_TRUE(UiMessageBoxConsumeGoldPanel::shouldShowToday());
}

TEST_F(ConsumeBoxTest, AQuestionAskedByAnAnswerStaysOpen)
{
    showMessageBoxConsumeGoldWithText("Once?", nullptr, [this](message_box_consume_event) { ask(true); }, true);
    step(0.5);
    tap("btn_ok");
    ASSERT_TRUE(isOpen(kUiMessageBoxConsumeGoldPanel));
    tap("btn_cancel");
    EXPECT_FALSE(isOpen(kUiMessageBoxConsumeGoldPanel));
    EXPECT_EQ(answers, std::vector { 1 });
}

TEST_F(ConsumeBoxTest, ANewQuestionDoesNotPayForTheOneBefore)
{
    ask();
    showMessageBoxConsumeGoldWithText("Anything else?", nullptr, {}, false);
    // The yes belongs to the second question, so the callback of the first must stay silent.
    tap("btn_ok");
    EXPECT_TRUE(answers.empty());

    showMessageConsumeEconomyBoxWithText("Reset?", 1, 1, 120, [this](UiTemplate*) { answers.push_back(0); });
    showMessageConsumeEconomyBoxWithText("Anything else?", 1, 1, 5, {});
    step(0.5);
    tap("btn_sure");
    EXPECT_TRUE(answers.empty());
}

TEST_F(ConsumeBoxTest, APriceIsPaidOnlyWithAYes)
{
    int paid = 0;
    const auto askForGold = [&] {
        showMessageConsumeEconomyBoxWithText("Reset?", 1, 1, 120, [&](UiTemplate*) { ++paid; });
        step(0.5);
    };
    // The yes comes last, so the check inside the loop proves that neither closing nor tapping
    // beside the box has paid.
    for (const char* way : { "btn_close", "node_autotip", "btn_sure" }) {
        askForGold();
        EXPECT_EQ(text("txt_consume"), "120");
        EXPECT_EQ(picture("img_money"), "common/TY_Res_JinDing_Small.png");
        EXPECT_EQ(paid, 0);
        way == std::string_view("node_autotip") ? tap(engine::Vec2 { 20, 20 }) : tap(way);
        EXPECT_FALSE(isOpen(kUiMessageConsumeEconomyBoxPanel)) << way;
    }
    EXPECT_EQ(paid, 1);
}

} // namespace
