/*
 * Gives the items of the task guide their common behaviour: a glow that repeats, a status that
 * resets the look when it changes, and a title that is swapped between two animations. turnTitle
 * plays the old title out and delays the new one by the length of that animation.
 */
#include "Game/Ui/MainPanel/TaskGuideItem.h"

#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static constexpr float kGlowInterval = 5;
// Marks the delayed turn, so that stopTurn can end it without touching other actions on the node.
static constexpr int kTurnTag = 64;

void TaskGuideItem::bindCommon(const char* dotEffectLayout)
{
    bind(imgDoing, "img_task_doing");
    bindPart(listEffect, "effect_bg", "ui/mainPanel/taskGuidelistEffect.csb");
    bindPart(titlePart, "node_task_text", "ui/mainPanel/taskGuideItemText.csb");
    bind(txtTitle, "txt_task_title");
    bindPart(dotEffect, "effect_dot", dotEffectLayout);
    auto* glow = getWidget("node_effect_bg");
    repeatEvery(glow, kGlowInterval, [this] { listEffect->playUiAnimation("animation0", false); });
}

void TaskGuideItem::repeatEvery(engine::Node* node, float seconds, std::function<void()> action)
{
    // The delay stands first, so the first call comes after the given seconds and not at once.
    node->runAction(engine::repeatForever(engine::sequence(engine::delay(seconds), engine::call(std::move(action)))));
}

bool TaskGuideItem::beginStatus(int newStatus)
{
    // The status begins as kNotDrawn, so the first real status counts as a change and the item
    // gets drawn.
    if (newStatus == status)
        return false;
    status = newStatus;
    imgDoing->setVisible(false);
    listEffect->hide();
    gotoFrameAndPause(0);
    return true;
}

void TaskGuideItem::turnTitle(std::function<std::string()> text)
{
    // The text is asked for when the title comes back, not when the turn begins, so it is the one
    // that holds at that moment.
    const auto come = [this, text = std::move(text)] {
        titlePart->playUiAnimation("animation_in", false);
        if (const std::string title = text(); !title.empty())
            txtTitle->setString(title);
    };
    stopTurn();
    titlePart->playUiAnimation("animation_out", false);
    HelperUtils::performFuntionDelay(
        titlePart->getBoundNode(), come, titlePart->getAnimationTime("animation_out"), kTurnTag);
}

/// A newer text takes the place of one that is still coming.
void TaskGuideItem::stopTurn() { titlePart->getBoundNode()->stopActionByTag(kTurnTag); }
