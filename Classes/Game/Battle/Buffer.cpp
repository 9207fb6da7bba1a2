/*
 * Shows buffs as looping animations borrowed from AnimationManager: takeEffect picks a node that
 * has the wanted animation, and Buffer keeps at most one per buff id until removal.
 */
#include "Game/Battle/Buffer.h"

#include "Game/Battle/BoardMath.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Runtime/HelperUtils.h"

AnimationNode* takeEffect(int animationId, const std::string& name, bool autoCollect)
{
    AnimationManager& animations = *AnimationManager::getInstance();
    AnimationNode* node = animations.getFreeNode(animationId, autoCollect);
    if (!node || !node->hasAnimation(name)) {
        animations.addFreeNode(node);
        return nullptr;
    }
    if (animations.getTemplate(animationId)->additive > 0)
        HelperUtils::setAdditive(node, true);
    return node;
}

void Buffer::addBuff(int buffId, int type)
{
    const auto* buff = findConfig<TroopBufferConfig>(buffId);
    if (!buff)
        return;
    // Comes before the check of the type, so a known buff with a type other than kUp or kDown
    // merely ends.
    removeBuff(buffId);
    if (type != kUp && type != kDown)
        return;
    const std::string name = type == kUp ? "BuffUp" : "BuffDown";
    // Not collected automatically, because the loop has no end; removeBuff gives the node back.
    AnimationNode* node = takeEffect(type == kUp ? buff->animationUp : buff->animationDown, name, false);
    if (!node)
        return;
    addChild(node);
    node->setPosition(toPoint(buff->effectPos));
    node->playWithName(name, true, true, 1);
    buffs[buffId] = node;
}

void Buffer::removeBuff(int buffId)
{
    // A manager that was emptied at the end of the stage has taken its node away already.
    if (const auto entry = buffs.extract(buffId); entry && entry.mapped()->getParent() == this)
        AnimationManager::getInstance()->addFreeNode(entry.mapped());
}

void Buffer::stopBuff()
{
    for (const auto& [id, node] : buffs)
        node->stop();
}

void Buffer::clear()
{
    // removeBuff drops the entry whether or not the node was still here, so the loop comes to its
    // end.
    while (!buffs.empty())
        removeBuff(buffs.begin()->first);
}
