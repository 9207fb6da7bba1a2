/*
 * Plays the quiz and the villagers' surprises, both of which start from a bubble that appears
 * after an hour of play. Counters decide which bubbles may come, so a test first sets the unwanted
 * ones to 0, then skips the time and taps the one that is left. Answers follow the order of the
 * sample's questions.
 */
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/QuizRecords.h"
#include "Game/Ui/QuestionPanel/Kinds.h"
#include "Game/Ui/QuestionPanel/QuizPanels.h"
#include "tests/support/Journey.h"

struct QuizJourney : Journey {
    QuizJourney()
    {
        for (int gift = 0; gift < 3; ++gift)
            player().setCounter(kCounterSurprise + gift, 0); // so that the only bubble is the quiz's
        skip(3'600);
        tap("bubble,touch");
    }
    /// The right option of the sample's question n is the nth.
    void answer(int option)
    {
        // Submitting stays locked until an option is chosen, for every new question again.
        EXPECT_FALSE(isEnabled("btn_submit"));
        tap("btn_sel_" + std::to_string(option));
        tap("btn_submit");
    }
};

TEST_F(QuizJourney, AnswersThreeQuestionsOneOfThemWrongly)
{
    const int gold = player().attributes.gold;
    EXPECT_EQ(text("txt_question"), "1. Which soldiers beat riders?");
    answer(0);
    EXPECT_TRUE(isShown("award_0") && !isShown("award_1"));
    tap("btn_continue");
    // The right option of the second question would be 1. The panel names the right answer and
    // gives no award.
    answer(3);
    EXPECT_EQ(text("txt_answer"), "Forage");
    EXPECT_FALSE(isShown("award_0"));
    tap("btn_continue");
    answer(2);
    EXPECT_EQ(text("txt_question_title"), "Question 3, 0 more to come");
    EXPECT_TRUE(isShown("award_2") && !isShown("btn_continue"));
    EXPECT_EQ(player().attributes.gold, gold + 10);

    // The place is measured while three awards are shown, then compared with a panel opened by
    // hand with five.
    const engine::Vec2 place = find("award_0")->getPosition();
    open<UiQuestionSuccessPanel>(kUiQuestionSuccessPanel)
        ->setAwards({ .awards = { { 1, 1, 1, 1, 1 }, { 1, 2, 3, 4, 5 }, { 1, 1, 1, 1, 1 } } });
    look();
    EXPECT_EQ(find("award_0")->getPosition(), place) << "five awards stand as three do";
    // One tap must close the result and the quiz beneath it.
    tap("btn_finish");
    EXPECT_FALSE(isOpen(kUiQuestionSuccessPanel) || isOpen(kUiQuestionPanel));
}

TEST_F(QuizJourney, AWrongLastAnswerOnlyCloses)
{
    EXPECT_EQ(player().counter(kCounterQuiz), 0) << "who leaves it gets no other today";
    tap("btn_close");
    // Closing asks first; cancelling returns to the same question, so the loop can start with the
    // first one.
    tap("btn_cancel");
    for (const int option : { 0, 1 }) {
        answer(option);
        tap("btn_continue");
    }
    // The third question wants option 2, so this is wrong after two right answers.
    answer(0);
    EXPECT_TRUE(isShown("txt_closing") && isShown("btn_finish") && !isShown("award_0"));
}

using SurpriseJourney = Journey;

TEST_F(SurpriseJourney, AVillagersBubbleBringsWhatItShows)
{
    // Leaves the middle one of the three surprises. The braces turn the first element into an int
    // like the sums beside it, as a list needs one type.
    for (const int other : { int { kCounterQuiz }, kCounterSurprise + 0, kCounterSurprise + 2 })
        player().setCounter(other, 0);
    skip(3'600);
    const int coins = player().attributes.coin;
    tap("bubble,touch");
    EXPECT_EQ(player().attributes.coin, coins + 2000);
}
