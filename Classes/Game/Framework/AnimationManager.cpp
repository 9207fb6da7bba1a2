/*
 * Keeps one pool of animation nodes for each template number and moves nodes between its free and
 * used lists. getFreeNode takes a waiting node or creates one, and addFreeNode strips it of its
 * last use and puts it back. The calls for all used nodes go through forUsed, which walks copies
 * because a callback may change the pools. A template row's isUsed flag is set when a node is
 * handed out and later tells releaseSheet that there is a sheet to unload.
 */
#include "Game/Framework/AnimationManager.h"

#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/FrameAnimationNode.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/SpineAnimationNode.h"
#include "Game/Framework/TimelineAnimationNode.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/picture/Texture.h"
#include "engine/skeleton/Skeleton.h"

#include <algorithm>
#include <utility>

// These are the values of a template row's type. kWithoutSheet has no case in createNode, so
// getFreeNode gives null for such a row.
enum AnimationType { kTimeline = 0, kSkeletal = 1, kFrames = 2, kWithoutSheet = 3 };

AnimationManager::AnimationManager() = default;

void AnimationManager::purgeInstance()
{
    // The pools are emptied while the instance still exists; without an instance there is nothing
    // to empty.
    if (m_pInstance)
        m_pInstance->destroy();
    Singleton::purgeInstance();
}

AnimationTemplate* AnimationManager::getTemplate(int templateId) const
{
    // The limit is also the size of the pools array, so an id for which this returns a row can be
    // used as an index into pools.
    if (templateId < 0 || templateId >= kTemplates)
        return nullptr;
    return findConfig<AnimationTemplate>(templateId);
}

AnimationNode* AnimationManager::createNode(int templateId, int type)
{
    switch (type) {
    case kTimeline:
        return TimelineAnimationNode::create(templateId);
    case kSkeletal:
        return SpineAnimationNode::create(templateId);
    case kFrames:
        return FrameAnimationNode::create(templateId);
    default:
        return nullptr;
    }
}

AnimationNode* AnimationManager::getFreeNode(int templateId, bool autoCollect)
{
    // Template 0 is refused here, although getTemplate itself accepts it.
    AnimationTemplate* row = templateId >= 1 ? getTemplate(templateId) : nullptr;
    if (!row)
        return nullptr;
    Pool& pool = pools[templateId];
    engine::RefPtr<AnimationNode> node;
    if (!pool.free.empty()) {
        // The reference taken here keeps the node alive once its entry is erased from the free
        // list.
        node = pool.free.front();
        pool.free.erase(pool.free.begin());
    } else {
        node = createNode(templateId, row->type);
    }
    if (!node)
        return nullptr;
    row->isUsed = true;
    node->setScale(row->scale);
    node->setAutoCollect(autoCollect);
    node->isInUse = true;
    ++node->useCount;
    node->setVisible(true);
    pool.used.push_back(node);
    return node;
}

void AnimationManager::addFreeNode(AnimationNode* node)
{
    // The isInUse test makes a second return of the same node do nothing, so it can't get into the
    // free list twice.
    if (!node || !node->isInUse || node->getID() < 0 || node->getID() >= kTemplates)
        return;
    Pool& pool = pools[node->getID()];
    const auto found = std::ranges::find(pool.used, node, &engine::RefPtr<AnimationNode>::get);
    if (found == pool.used.end())
        return;
    // The used list may hold the last reference, and the node is still needed after the erase.
    const engine::RefPtr<AnimationNode> kept = node;
    pool.used.erase(found);
    // From here on everything the last user may have changed goes back to its default. The row's
    // own scale is applied again by getFreeNode.
    node->setPosition(0, 0);
    node->setVisible(false);
    node->setScale(1);
    node->setRotation(0);
    node->setAnchorPoint({});
    node->stop();
    node->reset();
    // A forUsed walk that is under way still has this node in its copy; the cleared flag makes it
    // pass the node over.
    node->isInUse = false;
    HelperUtils::setAdditive(node, false);
    node->removeFromParent(false);
    pool.free.push_back(kept);
}

void AnimationManager::removeNode(AnimationNode* node)
{
    if (!node || node->getID() < 0 || node->getID() >= kTemplates)
        return;
    const engine::RefPtr<AnimationNode> kept = node;
    const auto isNode = [node](const auto& other) { return other.get() == node; };
    std::erase_if(pools[node->getID()].free, isNode);
    std::erase_if(pools[node->getID()].used, isNode);
    node->removeFromParent();
}

void AnimationManager::clearAllFreeNode()
{
    for (Pool& pool : pools)
        pool.free.clear();
}

void AnimationManager::destroy()
{
    clearAllFreeNode();
    for (Pool& pool : pools) {
        // The list is emptied before the nodes leave their parents, so a call back into the pool
        // during removal can't change the list being walked.
        for (const auto& node : std::exchange(pool.used, {}))
            node->removeFromParent();
    }
}

engine::SkeletonData* AnimationManager::getSpineData(int templateId) const
{
    const AnimationTemplate* row = getTemplate(templateId);
    if (!row || row->type != kSkeletal)
        return nullptr;
    // Borrows the data from a node that already exists, used ones first. Nothing is created, so a
    // template without nodes gives null.
    for (const Nodes* nodes : { &pools[templateId].used, &pools[templateId].free }) {
        for (const auto& node : *nodes) {
            const auto* skeletal = dynamic_cast<SpineAnimationNode*>(node.get());
            if (skeletal && skeletal->getData())
                return skeletal->getData();
        }
    }
    return nullptr;
}

/// A call may give nodes back or take new ones.
template <class Call> void AnimationManager::forUsed(Call call)
{
    // The list keeps its memory for the next frame; a walk inside this one makes its own.
    Nodes nodes = std::move(walked);
    for (const Pool& pool : pools) {
        if (pool.used.empty())
            continue;
        // The copy holds references, so nodes outlive the calls made on them. A node taken during
        // the walk is reached only if its pool comes later: when a call for template 5 takes one
        // of template 9, it gets its turn in this walk, but one of template 3 waits for the next.
        nodes = pool.used;
        for (const auto& node : nodes) {
            if (node->isInUse)
                call(node.get());
        }
    }
    // Clearing lets go of the nodes but keeps the vector's memory for the next walk.
    nodes.clear();
    walked = std::move(nodes);
}

void AnimationManager::updateAllUsed(float dt)
{
    forUsed([dt](AnimationNode* node) { node->breathe(dt); });
}

void AnimationManager::pauseAll()
{
    forUsed([](AnimationNode* node) { node->pause(); });
}

void AnimationManager::resumeAll()
{
    forUsed([](AnimationNode* node) { node->resume(); });
}

void AnimationManager::slowDownAll(float speed)
{
    forUsed([speed](AnimationNode* node) { node->setSpeed(speed); });
}

void AnimationManager::resume(int templateId)
{
    if (templateId < 0 || templateId >= kTemplates)
        return;
    for (const auto& node : Nodes(pools[templateId].used))
        node->resume();
}

void AnimationManager::slowDown(int templateId, float speed)
{
    if (templateId < 0 || templateId >= kTemplates)
        return;
    for (const auto& node : Nodes(pools[templateId].used))
        node->setSpeed(speed);
}

void AnimationManager::preLoadAnimationImage(int templateId)
{
    const AnimationTemplate* row = getTemplate(templateId);
    if (row && (row->type == kTimeline || row->type == kFrames))
        ResourceManager::getInstance()->loadImage(row->imageFile, false);
}

void AnimationManager::releaseSheet(int templateId)
{
    AnimationTemplate* row = getTemplate(templateId);
    // isUsed allows one unload until a node of the template is handed out again. A sheet that was
    // merely preloaded doesn't set the flag and is passed over.
    if (!row || row->type == kSkeletal || row->type == kWithoutSheet || !row->isUsed)
        return;
    row->isUsed = false;
    ResourceManager::getInstance()->unLoadImage(row->imageFile);
}

void AnimationManager::removeAnimationResource(int templateId) { releaseSheet(templateId); }

void AnimationManager::removeAllResourceData()
{
    for (int id = 0; id < kTemplates; ++id)
        releaseSheet(id);
    // Comes after the loop, because the sheets released there may have been the last users of
    // their textures.
    engine::textures::removeUnused();
}
