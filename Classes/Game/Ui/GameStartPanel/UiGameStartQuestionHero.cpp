/*
 * Shows one hero as a possible answer and reports when it is chosen. The question panel fills it
 * for each question and controls its touch and its mark. A click first locks all the choices
 * through that panel and then posts the answer, which makes the panel move on.
 */
#include "Game/Ui/GameStartPanel/UiGameStartQuestionHero.h"

#include "Game/Data/GameOptions.h"
#include "Game/Data/GuideTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Ui/GameStartPanel/Kinds.h"
#include "Game/Ui/GameStartPanel/UiGameStartQuestion.h"
#include "Game/Ui/Screen.h"

static constexpr float kPressedScale = 1.1f;

void UiGameStartQuestionHero::onInit()
{
    bind(txtName, "txt_name");
    bind(imgHero, "img_hero");
    bind(rightMark, "img_state");
    // Silent here, because the panel plays the click sound when the answer arrives.
    bindClick(touchArea, "layout_touch", [this] { onClicked(); }, kNoSound);
    touchArea->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
    touchArea->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) {
        // The hero grows while a finger is down or moving on it, and the other phases bring it
        // back to normal size.
        boundNode->setScale(
            phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved ? kPressedScale : 1);
    });
}

void UiGameStartQuestionHero::updateItemInfo(int problemId, int index)
{
    choice = index;
    const auto* problem = findConfig<GuideProblemConfig>(problemId);
    if (!problem)
        return;
    // The index must lie within the row's selection; the panel passes 0 to 3. If the question or
    // the hero has no row, the former name and picture remain.
    heroType = problem->select[index];
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return;
    imgHero->loadTexture(HelperUtils::getRectPortrait(hero->clientIcon));
    txtName->setString(hero->name);
}

void UiGameStartQuestionHero::selectItem(bool pressed)
{
    boundNode->setScale(pressed ? kPressedScale : 1);
    setTouchStatus(true);
}

void UiGameStartQuestionHero::setTouchStatus(bool enabled) { touchArea->setTouchEnabled(enabled); }
void UiGameStartQuestionHero::showRightInfo(bool visible) { rightMark->setVisible(visible); }

void UiGameStartQuestionHero::onClicked()
{
    // Its own touch goes first, so this hero is locked even if the panel is not found.
    setTouchStatus(false);
    if (auto* panel = UiManager::getInstance()->getUi<UiGameStartQuestion>(kUiGameStartQuestion))
        panel->enTouchHeroItem(choice);
    post(kHeroAnswered, &choice);
}
