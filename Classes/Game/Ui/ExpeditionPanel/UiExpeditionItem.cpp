/*
 * Draws the two kinds of cell on the expedition screen: a chapter of the strip and a stage of the
 * chosen chapter. Both share followPress for their pressed look and pass clicks to a callback that
 * their owner sets. A locked chapter or a gray stage has its touch area disabled, so it answers
 * neither to a press nor to a click. Stages also appear one after another by a delayed action,
 * which disappear can call off.
 */
#include "Game/Ui/ExpeditionPanel/UiExpeditionItem.h"

#include "Game/Data/StageTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"

static constexpr int kOpensAtLevelFormat = 132;
static constexpr int kAppearTag = 1;

static void followPress(engine::Widget* area, std::function<void(bool isPressed)> show)
{
    area->setTouchCallback([show = std::move(show)](engine::Widget*, engine::TouchPhase phase) {
        // A finger that moves still counts as pressing; any other phase, such as a release or a
        // cancelled touch, restores the normal look.
        show(phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved);
    });
}

void UiExpeditionItem::onInit()
{
    static constexpr float kPressedScale = 0.95f;
    bindPart(selection[0], "sp_arrow", "ui/expedition/expeditonItemArrowEffect.csb");
    bindPart(selection[1], "sp_select", "ui/expedition/expeditionItemHeadSelectEffect.csb");
    // Both effects loop from the start, even while hidden, so setSelected has only to switch their
    // visibility.
    for (UiBindComponent* effect : selection)
        effect->playUiAnimation("animation0", true);
    setSelected(false);
    bindTouchArea(layoutTouch, "touchLayout", [this] { callCopy(onClick, this); }, kClickSound);
    followPress(layoutTouch,
        [centre = getWidget("node_center")](bool isPressed) { centre->setScale(isPressed ? kPressedScale : 1); });
}

void UiExpeditionItem::setChapterIndex(int index)
{
    // Rows of the table are counted from 1 here, so index 0 reads row 1. Without such a row the
    // cell stays as it was.
    const auto* chapter = findConfigByRow<SpecialChapterConfig>(index + 1);
    if (!chapter)
        return;
    // With an openLevel of 30, a player of level 29 finds the chapter locked and one of level 30
    // finds it open.
    const bool isLocked = player().attributes.level < chapter->openLevel;
    auto* icon = getWidget<engine::ImageView>("img_icon");
    auto* openLevel = getWidget<engine::Text>("txt_open_level");
    setText(getWidget<engine::Text>("txt_title"), chapter->name);
    showFile(icon, formatted("image/expedition/expedition_LZ_TouXiang_%d.png", chapter->id));
    HelperUtils::setSpriteGray(icon, isLocked);
    HelperUtils::setSpriteGray(getWidget("img_normal"), isLocked);
    getWidget("img_dot")->setVisible(false);
    setAllVisible({ getWidget("img_lock"), openLevel }, isLocked);
    setText(openLevel, isLocked ? formatText(kOpensAtLevelFormat, chapter->openLevel) : "");
    setEnabled(!isLocked);
}

void UiExpeditionItem::setSelected(bool isSelected) { setAllVisible(selection, isSelected); }

void UiExpeditionItem::setEnabled(bool isEnabled) { layoutTouch->setEnabled(isEnabled); }

// --- A stage

void UiExpeditionStageItem::onInit()
{
    bindAll(letters, "fnt_title_%d");
    bind(imgGray, "img_gray");
    engine::Node* pressed = getWidget("img_select");
    setAllVisible({ imgGray, pressed }, false);
    bindClick(layoutTouch, "touchLayout", [this] { callCopy(onClick, this); });
    followPress(layoutTouch, [pressed](bool isPressed) { pressed->setVisible(isPressed); });
}

void UiExpeditionStageItem::setTitle(std::string_view title)
{
    // The position counts bytes, and nextCharacter moves it past one whole character, so a
    // character of several bytes is not cut apart. For "AB" the letters get "A", "B" and two empty
    // pieces, and the last two are hidden.
    size_t position = 0;
    for (engine::BitmapText* letter : letters) {
        const size_t start = position;
        if (position < title.size())
            engine::nextCharacter(title, position);
        setText(letter, title.substr(start, position - start));
        letter->setVisible(position > start);
    }
}

void UiExpeditionStageItem::setGray(bool isGray)
{
    imgGray->setVisible(isGray);
    layoutTouch->setEnabled(!isGray);
    for (engine::BitmapText* letter : letters) {
        letter->setFntFile(
            isGray ? "image/font/fnt_expeditiongrayNames.fnt" : "image/font/fnt_expeditionnormalNames.fnt");
    }
}

void UiExpeditionStageItem::appearAfter(float seconds)
{
    // The delay may outlast this object, so the action holds a weak pointer and does nothing once
    // the stage is gone.
    const auto appear = [stage = engine::WeakPtr(this)] {
        if (!stage)
            return;
        stage->show();
        stage->playUiAnimation("animationShow", false);
    };
    HelperUtils::performFuntionDelay(boundNode, appear, seconds, kAppearTag);
}

void UiExpeditionStageItem::disappear()
{
    // Stopped before hiding, or a pending appearance would show the stage again later.
    boundNode->stopActionByTag(kAppearTag);
    hide();
}
