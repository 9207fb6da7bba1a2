/*
 * Lends a node one animation from the shared pool and plays clips on it. The play calls reach only
 * what initAniamtion took, and clear ends the loan, whether it is called directly, by the
 * destructor or by the next initAniamtion.
 */
#include "Game/Battle/EntityNode.h"

#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/TimelineAnimationNode.h"

#include <utility>

EntityNode::~EntityNode() { clear(); }

void EntityNode::initAniamtion(int animationId)
{
    clear();
    animation = AnimationManager::getInstance()->getFreeNode(animationId, false);
    if (animation)
        addChild(animation);
}

void EntityNode::playAnimationLoop(const std::string& name)
{
    if (animation)
        animation->playWithName(name, true, false, 1);
}

void EntityNode::playAnimationOnce(const std::string& name, std::function<void()> callback)
{
    if (!animation)
        return;
    animation->playWithName(name, false, true, 1);
    animation->setAnimationCallBackFunc(std::move(callback));
}

void EntityNode::stopAtAnimationFrame(const std::string& name, int frame)
{
    auto* timeline = dynamic_cast<TimelineAnimationNode*>(animation.get());
    // A clip that begins at frame 40 of the timeline and is asked for its frame 5 pauses at 45.
    if (timeline && timeline->hasAnimation(name))
        timeline->gotoFrameAndPause(timeline->getAnimationStartFrameIdx(name) + frame);
}

// The member is emptied before the node goes back, so a second call finds null and returns nothing
// twice.
void EntityNode::clear()
{
    // A manager that was emptied at the end of a stage has taken its node away already, and may be gone itself.
    if (const auto node = std::exchange(animation, nullptr); node && node->getParent() == this)
        AnimationManager::getInstance()->addFreeNode(node);
}
