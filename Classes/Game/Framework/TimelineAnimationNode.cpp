/*
 * Plays the frame animations of a layout file behind the common AnimationNode interface. init
 * loads the node tree and its timeline, both of which must exist, and runs the timeline as an
 * action on rootNode. Starting or seeking calls runTimeline first, since the timeline advances
 * only while it is such an action. stop merely pauses it, so the node can be started again.
 */
#include "Game/Framework/TimelineAnimationNode.h"

#include "Game/Data/BattleTables.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"

TimelineAnimationNode* TimelineAnimationNode::create(int templateId)
{
    return engine::make<TimelineAnimationNode>(templateId);
}

bool TimelineAnimationNode::init(int templateId)
{
    if (rootNode || timeline)
        return true;
    if (!takeTemplate(templateId) || getTemplate()->file.empty())
        return false;
    const std::string file = getTemplate()->file;
    ResourceManager::getInstance()->loadImage(getTemplate()->imageFile, false);
    rootNode = engine::loadLayout(file);
    timeline = engine::loadTimeline(file);
    if (!rootNode || !timeline)
        return false;
    addChild(rootNode);
    // Stands at frame 0, and hidden, until something starts it.
    timeline->gotoFrameAndPause(0);
    rootNode->runAction(timeline);
    rootNode->setPosition(0, 0);
    timeline->setLastFrameCallback([this] { onAnimationFinished(); });
    setVisible(false);
    return true;
}

void TimelineAnimationNode::runTimeline()
{
    // The action is gone once rootNode's actions have been stopped or cleaned up. The lookup by
    // tag adds it again in that case and keeps it from running twice.
    if (!rootNode->getActionByTag(timeline->getTag()))
        rootNode->runAction(timeline);
}

void TimelineAnimationNode::play(bool loop, float delay)
{
    // A one-shot is hidden during its delay and startAtOnce shows it again; a loop keeps the
    // visibility it has.
    if (delay > 0 && !loop)
        setVisible(false);
    AnimationNode::play(loop, delay);
}

void TimelineAnimationNode::startAtOnce(bool loop)
{
    if (!isBuilt())
        return;
    setVisible(true);
    runTimeline();
    // With named animations one is picked at random, index 0 to count - 1; without names the whole
    // timeline plays.
    if (const int count = timeline->getAnimationCount(); count > 0)
        timeline->play(timeline->getAnimationName(HelperUtils::Random(0, count - 1)), loop);
    else
        timeline->playAll(loop);
    playSound(1);
}

void TimelineAnimationNode::stop()
{
    setVisible(false);
    if (timeline)
        timeline->pause();
    // finished is dropped without a call, and clearing currentName keeps isCurrent from matching
    // the old animation.
    finished = nullptr;
    currentName.clear();
}

bool TimelineAnimationNode::isCurrent(const std::string& name, bool loop) const
{
    // An animation that has ended no longer counts as current, even with the same name and loop.
    // The timeline must be loaded, as it isn't checked here.
    return name == currentName && loop == isLoop && timeline->isPlaying();
}

void TimelineAnimationNode::startNamed(const std::string& name, bool loop)
{
    runTimeline();
    timeline->play(name, loop);
}

std::string TimelineAnimationNode::getAnimationName(int index) const
{
    return timeline ? timeline->getAnimationName(index) : std::string();
}

bool TimelineAnimationNode::isPlaying(const std::string&) { return timeline && timeline->isPlaying(); }

void TimelineAnimationNode::setSpeed(float speed)
{
    if (timeline)
        timeline->setTimeSpeed(speed);
}

float TimelineAnimationNode::getDuration(const std::string& name)
{
    return HelperUtils::getTimelineAnimationDuration(name, timeline);
}

void TimelineAnimationNode::setAnimScale(float scale)
{
    if (rootNode)
        rootNode->setScale(scale);
}

bool TimelineAnimationNode::hasAnimation(const std::string& name) { return timeline && timeline->hasAnimation(name); }

void TimelineAnimationNode::pause()
{
    if (timeline)
        timeline->pause();
}

void TimelineAnimationNode::resume()
{
    if (timeline)
        timeline->resume();
}

void TimelineAnimationNode::gotoFrameAndPause(int frame)
{
    if (!isBuilt())
        return;
    runTimeline();
    timeline->gotoFrameAndPause(frame);
}

int TimelineAnimationNode::getAnimationStartFrameIdx(const std::string& name) const
{
    // 0 can also be a real start frame, so it doesn't prove that the timeline is missing.
    return timeline ? timeline->getStartFrame(name) : 0;
}

int TimelineAnimationNode::getAnimationEndFrameIdx(const std::string& name) const
{
    return timeline ? timeline->getEndFrame(name) : 0;
}

int TimelineAnimationNode::getAnimationCount() const { return timeline ? timeline->getAnimationCount() : 0; }

engine::Node* TimelineAnimationNode::seekNodeByName(const std::string& name) const
{
    // The node belongs to the loaded layout; the caller gets a plain pointer and must retain it to
    // keep it longer.
    return rootNode ? rootNode->findByName(name) : nullptr;
}
