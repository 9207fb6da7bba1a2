/*
 * Runs a short quiz: the narrator speaks, four heroes fade in, the player picks one, the right one
 * is marked and the next question follows. The member question is the id of the next row to ask,
 * and the quiz ends at the first id without a row. Between opening line, questions and closing
 * line, control alternates between the touch area and the heroes. The last touch opens the panel
 * for creating a player and closes this one.
 */
#include "Game/Ui/GameStartPanel/UiGameStartQuestion.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/GuideTables.h"
#include "Game/Ui/CreatePlayerPanel/Kinds.h"
#include "Game/Ui/GameStartPanel/Kinds.h"
#include "Game/Ui/GameStartPanel/UiGameStartQuestionHero.h"
#include "Game/Ui/LoginPanel/ReturnToLogin.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static const RegisterUi<UiGameStartQuestion> kRegistration(kUiGameStartQuestion);

// These two ids share the table with the questions, which count up from 1. Questions must
// therefore stay below 100 and leave a free id before it, or the quiz would run into the
// narrator's lines.
static constexpr int kOpeningLine = 100;
static constexpr int kClosingLine = 101;
static constexpr float kFadeSeconds = 0.3f;
static constexpr float kAnswerShownSeconds = 0.5f;

UiGameStartQuestion::UiGameStartQuestion() = default;
UiGameStartQuestion::~UiGameStartQuestion() = default;

void UiGameStartQuestion::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .stack = false, .adaptIPhoneX = true });
}

void UiGameStartQuestion::bindMembers()
{
    question = 1;
    bind(txtQuestion, "txt_question");
    bindClick("btn_close", &askToReturnToLogin);
    bindClick(touchArea, "bg_touch", [this] { onTouch(); });
    for (int i = 0; i < std::ssize(choices); ++i) {
        bindPart(choices[i], "node_hero_" + std::to_string(i));
        // The heroes stay hidden during the opening line, until showChoices brings them in.
        choices[i]->hide();
    }
}

void UiGameStartQuestion::onShow() { observe(kHeroAnswered, &UiGameStartQuestion::onAnswerResult); }

// --- The narrator

void UiGameStartQuestion::say(int problemId)
{
    const auto* problem = findConfig<GuideProblemConfig>(problemId);
    // An unknown id keeps the text on screen and plays no voice.
    if (!problem)
        return;
    txtQuestion->setString(problem->problem);
    NewGuideManager::sharedNewGuideManager()->playGuideVoide(problem->voiceId);
}

void UiGameStartQuestion::showBeiginQuestion()
{
    say(kOpeningLine);
    touchArea->setTouchEnabled(true);
    // Touches on the area are also passed on to what lies beneath it.
    touchArea->setSwallowTouches(false);
    touchArea->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
}

void UiGameStartQuestion::onTouch()
{
    // This serves both the touch after the opening line and the one after the closing line: the
    // first finds question 1, the last finds no row and moves on.
    if (findConfig<GuideProblemConfig>(question))
        return refreshPanel();
    openPanel(kUiCreatePlayerPanel);
    // Disabled before the fade, so that a second touch cannot open the next panel again.
    touchArea->setTouchEnabled(false);
    getRootNode()->setCascadeOpacityEnabled(true);
    getRootNode()->runAction(engine::fadeOut(kFadeSeconds));
    performDelay(kFadeSeconds, [this] { close(); });
}

// --- The questions

void UiGameStartQuestion::refreshPanel()
{
    // While a question is open, the player goes on by choosing a hero and not by tapping past it.
    touchArea->setTouchEnabled(false);
    for (const auto& choice : choices) {
        engine::Node* root = choice->getBoundNode();
        root->setCascadeOpacityEnabled(true);
        // Before the first question the heroes are hidden, so there is nothing to fade out.
        if (root->isVisible())
            root->runAction(engine::fadeOut(kFadeSeconds));
    }
    if (findConfig<GuideProblemConfig>(question)) {
        say(question);
        // The delay equals the fade, so names and pictures change while they cannot be seen.
        performDelay(kFadeSeconds, [this] { showChoices(); });
    } else {
        say(kClosingLine);
        // With no heroes to choose, the touch area must work again, or the player could not leave.
        touchArea->setTouchEnabled(true);
    }
}

void UiGameStartQuestion::showChoices()
{
    for (int i = 0; i < std::ssize(choices); ++i) {
        choices[i]->show();
        // Besides resetting the scale, this enables the touch that the last answer switched off.
        choices[i]->selectItem(false);
        choices[i]->showRightInfo(false);
        choices[i]->updateItemInfo(question, i);
        // The fade in has to start from nothing, whatever opacity the last fade left.
        choices[i]->getBoundNode()->setOpacity(0);
        choices[i]->getBoundNode()->runAction(engine::fadeIn(kFadeSeconds));
    }
}

void UiGameStartQuestion::enTouchHeroItem(int)
{
    // All four are disabled, so a question takes one answer. showChoices enables them again.
    for (const auto& choice : choices)
        choice->setTouchStatus(false);
}

/// The right hero is marked, whomever the player chose.
void UiGameStartQuestion::onAnswerResult()
{
    playSound(kClickSound);
    const auto* problem = findConfig<GuideProblemConfig>(question);
    if (!problem)
        return;
    // Advanced before the delay, because refreshPanel asks whatever this holds. The row in problem
    // is still the answered one: if question 1 has answer 2, choice 2 is marked and question 2
    // follows half a second later.
    ++question;
    // An answer outside 0 to 3 marks nobody, and the quiz goes on.
    if (problem->answer >= 0 && problem->answer < std::ssize(choices))
        choices[problem->answer]->showRightInfo(true);
    performDelay(kAnswerShownSeconds, [this] { refreshPanel(); });
}
