/*
 * Plays skeleton animations behind the common AnimationNode interface. init builds the skeleton
 * once and leaves it hidden, the start methods run an animation on it, and stop hides, pauses and
 * empties it so that the node can be used again after wake. Before a successful init most calls do
 * nothing or return zero or an empty result, because they check skeleton first.
 */
#include "Game/Framework/SpineAnimationNode.h"

#include "Game/Data/BattleTables.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/skeleton/Skeleton.h"

SpineAnimationNode* SpineAnimationNode::create(int templateId) { return engine::make<SpineAnimationNode>(templateId); }

bool SpineAnimationNode::init(int templateId)
{
    if (skeleton)
        return true;
    if (!takeTemplate(templateId) || getTemplate()->file.empty() || getTemplate()->imageFile.empty())
        return false;
    // Data that AnimationManager can supply is used as it is; otherwise the skeleton is made from
    // the template's two files.
    if (engine::SkeletonData* shared = AnimationManager::getInstance()->getSpineData(templateId))
        skeleton = engine::Skeleton::create(shared);
    else
        skeleton = engine::Skeleton::create(getTemplate()->file, getTemplate()->imageFile, 1);
    if (!skeleton)
        return false;
    addChild(skeleton);
    skeleton->setCompletionCallback([this] { onAnimationFinished(); });
    // Hidden, so the untouched pose doesn't show before an animation starts.
    setVisible(false);
    return true;
}

void SpineAnimationNode::setSkeletonPaused(bool paused)
{
    if (!skeleton)
        return;
    skeletonPaused = paused;
    if (paused)
        skeleton->pause();
    else
        skeleton->resume();
}

void SpineAnimationNode::startAtOnce(bool loop)
{
    // Without animations the node stays hidden, and Random is spared the reversed range 0 to -1.
    const int count = skeleton ? skeleton->getData()->getAnimationCount() : 0;
    if (count < 1)
        return;
    setVisible(true);
    playWithIndex(HelperUtils::Random(0, count - 1), loop, true, 1);
}

void SpineAnimationNode::wake()
{
    AnimationNode::wake();
    // stop leaves the skeleton paused, so without this a reused node would stand still.
    setSkeletonPaused(false);
}

void SpineAnimationNode::startNamed(const std::string& name, bool loop)
{
    // Bones and slots that the new animation doesn't move would otherwise keep the pose of the
    // last one. The skeleton must exist, as it isn't checked here.
    skeleton->resetPose();
    skeleton->setAnimation(0, name, loop);
}

std::string SpineAnimationNode::getAnimationName(int index) const
{
    return skeleton ? skeleton->getData()->getAnimationName(index) : std::string();
}

void SpineAnimationNode::stop()
{
    setVisible(false);
    setSkeletonPaused(true);
    if (skeleton)
        skeleton->clearTrack(); // else it would go on when the node is used again: leaving the scene ends a pause
    // Whoever set finished isn't told of the stop: it is dropped without a call.
    finished = nullptr;
    currentName.clear();
}

// The name is ignored and only the pause flag counts, so an animation that has run out still
// passes for playing.
bool SpineAnimationNode::isPlaying(const std::string&) { return skeleton && !skeletonPaused; }

void SpineAnimationNode::setSpeed(float speed)
{
    if (skeleton)
        skeleton->setTimeScale(speed);
}

float SpineAnimationNode::getDuration(const std::string& name)
{
    return skeleton ? skeleton->getData()->getAnimationDuration(name) : 0;
}

void SpineAnimationNode::setAnimScale(float scale)
{
    if (skeleton)
        skeleton->setScale(scale);
}

bool SpineAnimationNode::hasAnimation(const std::string& name)
{
    const engine::SkeletonData* data = getData();
    for (int i = 0; data && i < data->getAnimationCount(); ++i) {
        if (data->getAnimationName(i) == name)
            return true;
    }
    return false;
}

void SpineAnimationNode::pause() { setSkeletonPaused(true); }
void SpineAnimationNode::resume() { setSkeletonPaused(false); }

void SpineAnimationNode::setSkin(const std::string& name)
{
    if (skeleton)
        skeleton->setSkin(name);
}

void SpineAnimationNode::setAttachment(const std::string& slot, const std::string& attachment)
{
    if (skeleton)
        skeleton->setAttachment(slot, attachment);
}

static engine::Vec2 slotPosition(const engine::Skeleton* skeleton, const std::string& slot)
{
    engine::Vec2 position;
    // A slot that can't be found gives 0, 0, which callers can't tell from a slot at the origin.
    return skeleton && skeleton->getSlotPosition(slot, position) ? position : engine::Vec2 {};
}

float SpineAnimationNode::getSlotPositionX(const std::string& slot) const { return slotPosition(skeleton, slot).x; }
float SpineAnimationNode::getSlotPositionY(const std::string& slot) const { return slotPosition(skeleton, slot).y; }

void SpineAnimationNode::gotoFrameAndPause(int frame)
{
    if (!skeleton)
        return;
    skeleton->resetPose();
    // Starts the current animation over, so that update counts from its beginning. The division
    // below is between ints: frame 150 gives 2 seconds, frame 59 gives 0.
    skeleton->setAnimation(0, currentName, isLoop);
    skeleton->update(static_cast<float>(frame / 60)); // whole seconds
}

engine::SkeletonData* SpineAnimationNode::getData() const { return skeleton ? skeleton->getData() : nullptr; }
