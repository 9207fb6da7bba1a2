/*
 * A wheel of tag names that is dragged, flung or sent to a tapped name. Speed is in tags a second,
 * and progress is the part of a step already made, from -1 to 1. Each frame breathe changes both
 * and draws the pose; when a whole step is complete, the panel is told, and it calls
 * setSelectedTag back to shift the names. A roll to a tapped tag sets targetTag, and until it ends
 * the finger cannot change the speed.
 */
#include "Game/Ui/HeroTagPanel/UiHeroTagScrollNode.h"

#include "Game/Data/HeroGroupTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Ui/HeroTagPanel/UiHeroTagPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"
#include "engine/loop/Scheduler.h"

// The selected tag sits here, with lower tags in the slots before it and higher ones after.
static constexpr int kMiddle = 4; // slot
static constexpr float kTopSpeed = 8; // tags a second
static constexpr float kSnapSpeed = 2;
static constexpr float kFriction = 6; // tags a second, every second
// A drag of this length moves the wheel by one tag.
static constexpr float kDragPerTag = 200;
static constexpr float kSampleSeconds = 0.1f;
static constexpr const char* kSamplerKey = "updateSpeed";
static constexpr engine::Color kActiveName { 21, 223, 21, 255 };
static constexpr engine::Color kInactiveName = kPaleGrey;

static engine::Scheduler& scheduler() { return *engine::Director::getInstance()->getScheduler(); }
static int countTags() { return allConfigs<HeroTagConfig>().size(); }

// --- A slot

void UiHeroTagScrollItem::onInit()
{
    bind(txtName, "tag_name");
    bindTouchArea("bg", [this] { callCopy(onTapped, tagId); });
}

void UiHeroTagScrollItem::setTagId(int id)
{
    tagId = id;
    const auto* tag = findConfig<HeroTagConfig>(id);
    // Slots beyond either end get an id without a row, and hide.
    setVisible(tag != nullptr);
    if (!tag)
        return;
    setText(txtName, tag->tagDesc);
    txtName->setTextColor(HelperUtils::isHeroTagActivied(id) ? kActiveName : kInactiveName);
}

// --- What the wheel shows

void UiHeroTagScrollNode::onInit()
{
    bind(fntInitial, "fnt_tag");
    bind(fntRest, "fnt_tag2");
    getWidget<engine::Layout>("touch")->setTouchCallback(
        [this](engine::Widget* area, engine::TouchPhase phase) { onTouched(area, phase); });
    bindParts(slots, "node_tag_%d");
    for (UiHeroTagScrollItem* slot : slots)
        slot->onTapped = [this](int tag) { scrollToTag(tag); };
    // Both frame ranges are needed by showPose, so they are read before its first call.
    if (timeline) {
        forward = { timeline->getStartFrame("animation1"), timeline->getEndFrame("animation1") };
        backward = { timeline->getStartFrame("animation0"), timeline->getEndFrame("animation0") };
    }
    scheduler().schedule([this](float dt) { breathe(dt); }, this, 0, "UiHeroTagScrollNode");
    showPose();
    showCount();
}

void UiHeroTagScrollNode::showCount()
{
    int active = 0;
    // Counts on tag ids running from 1 without gaps. The count is made once, when the wheel is set
    // up.
    for (int tag = 1; tag <= countTags(); ++tag)
        active += HelperUtils::isHeroTagActivied(tag) ? 1 : 0;
    setText(getWidget<engine::Text>("herotag_scroll_count"), active);
    setText(getWidget<engine::Text>("herotag_scroll_all"), formatted("/%d", countTags()));
}

void UiHeroTagScrollNode::setSelectedTag(int tag)
{
    selectedTag = tag;
    showShortName();
    // For tag 10, slot 0 gets 6 and slot 4 gets 10; for tag 1, slot 0 gets -3 and stays hidden.
    for (int slot = 0; slot < std::ssize(slots); ++slot)
        setItemTagID(slot, tag + slot - kMiddle);
}

/// Three characters, the first in a label of its own.
void UiHeroTagScrollNode::showShortName()
{
    const auto* tag = findConfig<HeroTagConfig>(selectedTag);
    if (!tag)
        return;
    size_t position = 0;
    // Both calls share position, so the second goes on where the first ended. A short name simply
    // yields fewer characters.
    const auto next = [&name = tag->tagName, &position](int characters) {
        std::string text;
        for (; characters > 0 && position < name.size(); --characters)
            engine::appendCharacter(text, engine::nextCharacter(name, position));
        return text;
    };
    setText(fntInitial, next(1));
    setText(fntRest, next(2));
}

void UiHeroTagScrollNode::showPose()
{
    // At progress 0.25 the middle slot plays forward by a quarter and the slot after it backward
    // by a quarter, while the one before rests at frame 0. Negative progress swaps the two
    // neighbours.
    const bool isForward = progress >= 0;
    const float share = std::min(std::abs(progress), 1.0f); // a long frame leaves more than a step
    gotoFrameAndPause((isForward ? forward : backward).at(share));
    slots[kMiddle - 1]->gotoFrameAndPause(isForward ? 0 : backward.at(share));
    slots[kMiddle]->gotoFrameAndPause(forward.at(share));
    slots[kMiddle + 1]->gotoFrameAndPause(isForward ? backward.at(share) : 0);
}

// --- The finger. It leaves the speed of a roll alone, which could otherwise end between two tags, or never.

void UiHeroTagScrollNode::scrollToTag(int tag)
{
    if (tag < 1 || tag == selectedTag)
        return;
    targetTag = tag;
    // Drops a half-made step, so the roll consists of whole ones: from tag 5 to 8 it takes three.
    progress = 0;
    speed = tag > selectedTag ? kTopSpeed : -kTopSpeed;
}

void UiHeroTagScrollNode::onTouched(const engine::Widget* area, engine::TouchPhase phase)
{
    isHeld = phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved;
    if (phase == engine::TouchPhase::Began) {
        // A touch halts a free spin at once, but not a roll to a tapped tag.
        if (targetTag < 1)
            speed = 0;
        sampledY = fingerY = area->getTouchBeganPosition().y;
        scheduler().schedule([this](float dt) { updateSpeed(dt); }, this, kSampleSeconds, kSamplerKey);
    } else if (isHeld) {
        fingerY = area->getTouchMovePosition().y;
    } else {
        // The speed is left as last sampled, and breathe lets the wheel coast on from it.
        scheduler().unschedule(this, kSamplerKey);
    }
}

void UiHeroTagScrollNode::updateSpeed(float dt)
{
    // Takes the way since the last sample. 40 units in 0.1 seconds give 40 / (0.1 * 200) = 2 tags
    // a second, and a finger at rest gives 0.
    const float way = fingerY - std::exchange(sampledY, fingerY);
    if (targetTag < 1)
        speed = dt > 0 ? way / (dt * kDragPerTag) : 0;
}

// --- The motion

void UiHeroTagScrollNode::breathe(float dt)
{
    if (speed == 0 && progress == 0)
        return;
    // At either end a push outwards stops the wheel and discards the part of a step.
    if ((selectedTag >= countTags() && speed > 0) || (selectedTag <= 1 && speed < 0)) {
        stop();
    } else if (targetTag >= 1 || isHeld) {
        speed = std::clamp(speed, -kTopSpeed, kTopSpeed);
        advance(dt);
        // advance has changed selectedTag by way of the panel, so the target can be checked in the
        // same frame.
        if (selectedTag == targetTag)
            stop();
    } else if (const bool snaps = coast(dt); advance(dt) && snaps) {
        stop();
    }
    showPose();
}

/// A fast wheel slows down. True for a slow one, which only completes the step that it has begun.
bool UiHeroTagScrollNode::coast(float dt)
{
    // Friction takes 5 tags a second down to 4.4 in 0.1 seconds. If progress points the other way,
    // the wheel turns round at snap speed and completes that step instead.
    if (speed > kSnapSpeed) {
        speed = progress < 0 ? -kSnapSpeed : speed - kFriction * dt;
        return false;
    }
    if (progress > 0) {
        speed = kSnapSpeed;
    } else if (speed < -kSnapSpeed) {
        speed += kFriction * dt;
        return false;
    } else if (progress < 0) {
        speed = -kSnapSpeed;
    }
    // A slow wheel with progress 0 keeps its speed for this frame; the next one raises it to snap
    // speed in the direction it has begun.
    return true;
}

/// Whether it has reached another tag: one at most in a frame.
bool UiHeroTagScrollNode::advance(float dt)
{
    progress += speed * dt;
    if (std::abs(progress) < 1)
        return false;
    const int step = progress > 0 ? 1 : -1;
    // The surplus is kept for a smooth motion: 0.9 plus 8 * 0.05 makes 1.3, which is one step and
    // 0.3 of the next.
    progress -= static_cast<float>(step);
    nextItem(step);
    return true;
}

void UiHeroTagScrollNode::nextItem(int step) const
{
    // The panel owns the choice, so the wheel asks it instead of changing selectedTag. The clamp
    // keeps the tag between 1 and the last.
    if (auto* panel = findOpenPanel<UiHeroTagPanel>())
        panel->setTagId(std::max(std::min(selectedTag + step, countTags()), 1));
}

void UiHeroTagScrollNode::stop()
{
    // Zero progress puts the wheel exactly on its tag, and clearing the target gives the speed
    // back to the finger.
    speed = progress = 0;
    targetTag = -1;
}
