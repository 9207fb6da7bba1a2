/*
 * The flow that all kinds of animation node share, with the actual playing left to virtual hooks
 * such as startAtOnce and startNamed. A delayed start is counted down in breathe, and
 * onAnimationFinished calls the callback and hands the node back to the manager.
 */
#include "Game/Framework/AnimationNode.h"

#include "Game/Data/BattleTables.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/SoundManager.h"

#include <utility>

AnimationNode::~AnimationNode() = default;

AnimationTemplate* AnimationNode::getTemplate() const { return AnimationManager::getInstance()->getTemplate(id); }

bool AnimationNode::takeTemplate(int templateId)
{
    // The number is kept even when the table has no such row; the result tells whether it has.
    id = templateId;
    return getTemplate();
}

void AnimationNode::play(bool loop, float delay)
{
    if (delay > 0 && !loop)
        delayLeft = delay;
    else
        startAtOnce(loop);
}

void AnimationNode::breathe(float dt)
{
    if (delayLeft <= 0)
        return;
    delayLeft -= dt;
    if (delayLeft > 0)
        return;
    // Zeroed before play, which then starts at once. A delay of 0.5 with frames of 0.2 leaves 0.3,
    // then 0.1, and starts in the third frame.
    delayLeft = 0;
    play(false, 0);
}

void AnimationNode::reset()
{
    finished = nullptr;
    delayLeft = 0;
    currentName.clear();
}

void AnimationNode::playWithName(const std::string& name, bool loop, bool restart, float soundVolume)
{
    if (name.empty() || !isBuilt())
        return;
    // Comes before the test below, so a hidden node shows again even when its animation simply
    // goes on.
    wake();
    if (!restart && isCurrent(name, loop))
        return;
    isLoop = loop;
    currentName = name;
    startNamed(name, loop);
    if (soundVolume > 0)
        playSound(soundVolume);
}

void AnimationNode::playWithIndex(int index, bool loop, bool restart, float soundVolume)
{
    playWithName(getAnimationName(index), loop, restart, soundVolume);
}

void AnimationNode::playSound(float volume) const
{
    const AnimationTemplate* row = getTemplate();
    if (row && row->soundID >= 1)
        SoundManager::getInstance()->playSoundInGame(row->soundID, false, volume);
}

void AnimationNode::onAnimationFinished()
{
    // The callback may drop the last outside reference to this node.
    const engine::RefPtr<AnimationNode> alive = this;
    // The callback is taken out first, so it runs once and may set a successor. If it has already
    // given the node back, addFreeNode below does nothing.
    if (const auto callback = std::exchange(finished, nullptr))
        callback();
    if (getAutoCollect())
        AnimationManager::getInstance()->addFreeNode(this);
}
