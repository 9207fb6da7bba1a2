/*
 * Runs a quiz as two panels that take turns: one asks, the other shows the right answer and the
 * awards. submit sends the chosen option, the reply opens the result panel, and its continue
 * button requests the next question, whose arrival brings the question panel back. The question
 * itself is not passed along; both panels read it from the player's record. The question panel can
 * also save a picture of the question for sharing, and a share that succeeds is followed by a
 * request for help.
 */
#include "Game/Ui/QuestionPanel/QuizPanels.h"

#include "Game/Data/HelpTables.h"
#include "Game/Framework/BlurNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/QuizRecords.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/QuestionPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/RenderTexture.h"
#include "engine/file/Files.h"

static const RegisterUi<UiQuestionPanel> kQuestionRegistration(kUiQuestionPanel);
static const RegisterUi<UiQuestionSuccessPanel> kResultRegistration(kUiQuestionSuccessPanel);

static constexpr int kQuestions = 3; // of one quiz
static constexpr int kLeaveText = 658;
static constexpr int kQuestionFormat = 116;
static constexpr int kShareFormat = 135;
static constexpr int kProgressFormat = 145;
static constexpr float kShareDelay = 0.2f;
static constexpr int kShareTag = 16;
static constexpr int kFramesPerAward = 5; // each count of awards has its places in the layout
static constexpr int kClosingFrame = 20;

// An id of 0 or less means that there is no question. Callers then leave their texts unchanged.
static const ProblemConfig* currentProblem()
{
    const int id = player().question.problemId;
    return id > 0 ? findConfig<ProblemConfig>(id) : nullptr;
}

static std::string numbered(const ProblemConfig& problem)
{
    return formatText(kQuestionFormat, player().question.number, problem.question);
}

// --- The question

void UiQuestionPanel::bindMembers()
{
    bindClick("btn_close", [] { confirm(kLeaveText, [] { popPanel(); }); });
    bindClick(btnSubmit, "btn_submit", [this] { submit(); });
    bindClick("btn_seek_help", [this] { seekHelp(); })->setVisible(false);
    bindTabs(options, { "btn_sel_0", "btn_sel_1", "btn_sel_2", "btn_sel_3" }, [this](int option) { choose(option); });
    bindAll(marks, "img_sel_%d");
    bindAll(optionTexts, "txt_option_%d");
    bindAll(sharedOptionTexts, "txt_option_share_%d");
    bindAll(questionTexts, { "txt_question", "txt_question_share" });
    // Comes after the bindings, because it uses the options, the marks and the submit button. The
    // panel starts with nothing chosen and submitting disabled.
    choose(-1);
    ShareManager::getInstance()->setDelegate(this);
}

void UiQuestionPanel::onShow()
{
    observeAnswer(kNextQuestion, &UiQuestionPanel::onRevQuestionResponse);
    observeAnswer(kQuestionAnswered, &UiQuestionPanel::onRevQuestionResult);
}

// The share manager holds a plain pointer to this panel and would keep it after the panel has
// closed.
void UiQuestionPanel::onClose() { ShareManager::getInstance()->setDelegate(nullptr); }

void UiQuestionPanel::refresh()
{
    const ProblemConfig* problem = currentProblem();
    if (!problem)
        return;
    // Each text exists twice, once on the screen and once on the page that is drawn for sharing.
    for (engine::Text* label : questionTexts)
        setText(label, numbered(*problem));
    for (size_t i = 0; i < optionTexts.size(); ++i) {
        setText(optionTexts[i], problem->option[i]);
        setText(sharedOptionTexts[i], problem->option[i]);
    }
}

// -1 clears the choice and disables the submit button; 0 to 3 select an option.
void UiQuestionPanel::choose(int option)
{
    options->select(option);
    showOneOf(marks, option);
    btnSubmit->setEnabled(option >= 0);
}

void UiQuestionPanel::submit()
{
    if (options->getSelected() < 0)
        return;
    beginWait();
    // Options count from 0 here and from 1 in the request, so the third one, index 2, is sent as
    // 3. The config's answer counts from 1 as well.
    player().requestQuestionAnswerSubmit(player().question.problemId, options->getSelected() + 1);
}

void UiQuestionPanel::onRevQuestionResult(const S2CProblemAnswerResult& result)
{
    popPanel();
    openPanel(&UiQuestionSuccessPanel::setAwards, result);
}

// --- Asking friends, where the platform can share

void UiQuestionPanel::seekHelp()
{
    if (!ShareManager::getInstance()->canShare())
        return;
    const std::string path = engine::files::writablePath() + "shareScreen.png";
    saveSharePicture(path);
    // The lambda runs after this method has returned, so it holds its own copy of the path.
    performDelay(
        kShareDelay, [path] { ShareManager::getInstance()->shareImage(path, formatText(kShareFormat)); }, kShareTag);
}

/// The shared picture has a page of its own, without the buttons.
void UiQuestionPanel::saveSharePicture(const std::string& path)
{
    engine::Node* page = getWidget("img_bg_share");
    BlurNode* blur = GameManager::getInstance()->getBlurNode();
    const engine::Size size = page->getContentSize();
    // Kept because the page is moved for the drawing and has to return to its place in the layout.
    const engine::Vec2 place = page->getPosition();
    // From here until the page is hidden and put back there must be no early return, or it would
    // stay visible and out of place.
    page->setVisible(true);
    // The picture is as large as the page, so the page goes to its middle: a page of 600 by 400
    // moves to 300, 200.
    page->setPosition({ size.width / 2, size.height / 2 });
    if (blur)
        blur->setRestoreViewPortSize(size);

    auto* picture = engine::RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    picture->draw(page);
    picture->saveToFile(path);

    page->setVisible(false);
    page->setPosition(place);
    if (blur)
        blur->setRestoreViewPortSize({});
}

// 0 stands for a successful share, and only then is help requested. Any other result just ends the
// wait.
void UiQuestionPanel::onShareResult(int result)
{
    if (result != 0)
        return endWait();
    beginWait();
    player().requestQuestionAnswerHelp(player().question.problemId);
}

// --- The result

void UiQuestionSuccessPanel::bindMembers()
{
    bindClose();
    bindClick(btnFinish, "btn_finish", [] { popPanel(); });
    bindClick(btnContinue, "btn_continue", [] {
        beginWait();
        player().requestQuestionAnswerStepNext();
    });
    bind(txtTitle, "txt_question_title");
    bind(txtQuestion, "txt_question");
    bind(txtAnswer, "txt_answer");
    bindParts(awards, "award_%d");
    setAllVisible(awards, false);
}

void UiQuestionSuccessPanel::onShow() { observeAnswer(kNextQuestion, &UiQuestionSuccessPanel::onRevQuestionResult); }

void UiQuestionSuccessPanel::setAwards(const S2CProblemAnswerResult& result)
{
    if (!getRootNode())
        return;
    showQuestion();
    // Closing outranks canContinue, so exactly one of the two buttons is visible.
    const bool isClosing = result.isClosing == 1;
    const bool canContinue = !isClosing && result.canContinue == 1;
    btnContinue->setVisible(canContinue);
    btnFinish->setVisible(!canContinue);
    // A closing result is given empty slots, so whatever awards it carries are not shown.
    const int count = showAwards(awards, awardsOf(isClosing ? AwardSlots {} : result.awards));
    for (int i = 0; i < count; ++i)
        awards[i]->setNumberVisible(true);
    // Three awards stop at frame (3 - 1) * 5 = 10 and one at frame 0. Without awards count - 1
    // would be -1, which std::max raises to 0.
    gotoFrameAndPause(isClosing ? kClosingFrame : std::max(count - 1, 0) * kFramesPerAward);
}

void UiQuestionSuccessPanel::showQuestion()
{
    const int number = player().question.number;
    // Question 1 of 3 leaves 2. The clamp keeps the rest between 0 and 3 even if the number is out
    // of range, so 5 gives 0.
    setText(txtTitle, formatText(kProgressFormat, number, kQuestions - std::clamp(number, 0, kQuestions)));
    const ProblemConfig* problem = currentProblem();
    if (!problem)
        return;
    setText(txtQuestion, numbered(*problem));
    // The answer counts from 1, hence the - 1 for the index. A number outside the options leaves
    // the label as it is.
    if (problem->answer >= 1 && problem->answer <= std::ssize(problem->option))
        setText(txtAnswer, problem->option[problem->answer - 1]);
}

void UiQuestionSuccessPanel::onRevQuestionResult()
{
    // The result panel goes first, so the question panel takes its place and the two do not pile
    // up over a quiz.
    popPanel();
    openPanel(kUiQuestionPanel);
}
