/*
 * Ties a part of a panel to an existing node and drives that node's timeline. init stores the
 * node, loads the timeline and then calls onInit; show and hide switch the visibility and call
 * onShow or onHide when the state changes. The playing methods do nothing unless both node and
 * timeline exist, and starting an animation cancels a hide still waiting from an earlier one.
 */
#include "Game/Framework/UiBindComponent.h"

#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/View.h"

#include <algorithm>

static constexpr int kHideTag = 10241;

UiBindComponent::UiBindComponent() = default;

UiBindComponent::~UiBindComponent() { MessageCenter::sharedMessageCenter()->removeAllObservers(this); }

UiBindComponent* UiBindComponent::create(engine::Node* node, const std::string& csbFile)
{
    return make<UiBindComponent>(node, csbFile);
}

bool UiBindComponent::init(engine::Node* node, const std::string& file)
{
    if (boundNode)
        return true;
    csbFile = file;
    boundNode = node;
    createAnimation();
    // Comes last, so a derived part finds node and timeline ready. A call from the constructor
    // wouldn't reach the override.
    onInit();
    return true;
}

void UiBindComponent::createAnimation()
{
    if (!boundNode)
        return;
    timeline = csbFile.empty() ? nullptr : engine::loadTimeline(csbFile);
    if (!timeline)
        return;
    boundNode->runAction(timeline);
    timeline->gotoFrameAndPause(0);
}

void UiBindComponent::show()
{
    if (!boundNode)
        return;
    boundNode->setVisible(true);
    // The base onShow sets isShow, not this method. An override that doesn't call it leaves the
    // flag false and gets onShow again at the next show; hide and onHide work the same way.
    if (!isShow)
        onShow();
}

void UiBindComponent::hide()
{
    if (!boundNode)
        return;
    boundNode->setVisible(false);
    if (isShow)
        onHide();
}

void UiBindComponent::restartTimeline()
{
    boundNode->stopActionByTag(kHideTag); // it was meant for the animation before
    // Stopped first so that it never runs twice, while the RefPtr keeps it alive in between.
    // Running it anew also helps when the node has lost its actions.
    boundNode->stopAction(timeline);
    boundNode->runAction(timeline);
}

void UiBindComponent::playUiAnimation(const std::string& name, bool loop)
{
    if (!timeline || !boundNode)
        return;
    restartTimeline();
    timeline->play(name, loop);
}

void UiBindComponent::playLoopAnimationWithRandStart(const std::string& name)
{
    if (!timeline || !boundNode)
        return;
    restartTimeline();
    const int start = timeline->getStartFrame(name);
    const int end = timeline->getEndFrame(name);
    // Starts inside the range but loops over all of it: for frames 10 to 40 the start is picked
    // from 10 to 39. For a single frame, 10 to 10, std::max gives 10 instead of 9, so the range
    // isn't reversed.
    timeline->playRange(start, HelperUtils::Random(start, std::max(start, end - 1)), end, true);
}

void UiBindComponent::playUiAnimationOnceThenLoop(const std::string& first, const std::string& second)
{
    if (!timeline || !boundNode)
        return;
    restartTimeline();
    // Set before play, so the end of the first animation can't be missed. The pointer is weak
    // because the node may go on running the timeline after the part is gone.
    timeline->setAnimationEndCallback(first, [weak = engine::WeakPtr(this), second] {
        if (weak)
            weak->timeline->play(second, true);
    });
    timeline->play(first, false);
}

void UiBindComponent::playUiAnimationOnceThenHide(const std::string& name, std::function<void()> callback)
{
    if (!timeline || !boundNode)
        return;
    boundNode->stopActionByTag(kHideTag);
    timeline->play(name, false);
    const auto finish = [part = engine::WeakPtr(this), callback = std::move(callback)] {
        // Held through hide and the callback, as either may release the part. If it is already
        // gone, the callback isn't called.
        const engine::RefPtr<UiBindComponent> alive = part.get();
        if (!alive)
            return;
        alive->hide();
        if (callback)
            callback();
    };
    // The hide waits for the animation's length, not for a signal from the timeline. Another
    // animation started in that time removes it by its tag, and then neither the hide nor the
    // callback happens.
    engine::Action* hiding = engine::sequence(engine::delay(getAnimationTime(name)), engine::call(finish));
    hiding->setTag(kHideTag);
    boundNode->runAction(hiding);
}

void UiBindComponent::playPressAnimation(engine::TouchPhase phase)
{
    // Ended and Cancelled both play the touch-up animation. Moved is left out, so a sliding finger
    // doesn't restart anything.
    if (phase != engine::TouchPhase::Moved)
        playUiAnimation(phase == engine::TouchPhase::Began ? "animation_touch_down" : "animation_touch_up", false);
}

bool UiBindComponent::isPlayingAnimation() const { return timeline && timeline->isPlaying(); }

float UiBindComponent::getAnimationTime(const std::string& name) const
{
    return timeline ? HelperUtils::getTimelineAnimationDuration(name, timeline) : 0;
}

void UiBindComponent::gotoFrameAndPause(int frame)
{
    if (!timeline || !boundNode)
        return;
    restartTimeline();
    timeline->gotoFrameAndPause(frame);
}
