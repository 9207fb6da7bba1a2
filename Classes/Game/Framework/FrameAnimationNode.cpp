/*
 * Builds a sprite and its clips from an animation template and plays one clip at a time on that
 * sprite. init loads the sheet and gathers the frames, and the finished animations are shared
 * between nodes through the engine's cache. startNamed wraps the clip in a Speed action with a
 * fixed tag, by which it is later replaced, found or stopped. A clip that does not loop ends in
 * onAnimationFinished, whose callback may start another clip or give the node up.
 */
#include "Game/Framework/FrameAnimationNode.h"

#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/picture/Texture.h"

#include <algorithm>

static constexpr int kFrameActionTag = 32;

FrameAnimationNode* FrameAnimationNode::create(int templateId) { return engine::make<FrameAnimationNode>(templateId); }

/// Nodes that still use a shared animation keep it alive themselves.
FrameAnimationNode::~FrameAnimationNode()
{
    for (const std::string& key : sharedKeys)
        engine::animations::remove(key);
}

bool FrameAnimationNode::init(int templateId)
{
    // The sprite marks a node as built, so a second init changes nothing.
    if (sprite)
        return true;
    if (!takeTemplate(templateId))
        return false;
    const std::string sheet = getTemplate()->imageFile;
    // The sheet must be loaded before addClip, which looks its frames up by name.
    ResourceManager::getInstance()->loadImage(sheet, false);
    for (const int clip : getTemplate()->clips)
        addClip(clip);
    // The texture has the sheet's name up to the first dot: "a/b.plist" gives "a/b.png". If it is
    // not there, an empty sprite stands in and the node still counts as built.
    engine::Texture* texture = engine::textures::get(sheet.substr(0, sheet.find('.')) + ".png");
    sprite = texture ? engine::Sprite::createWithTexture(texture, {}) : engine::Sprite::create();
    addChild(sprite);
    setVisible(false);
    return true;
}

void FrameAnimationNode::addClip(int clipId)
{
    const AnimationClipConfig* clip = clipId >= 1 ? findConfig<AnimationClipConfig>(clipId) : nullptr;
    if (!clip)
        return;
    const std::string key = std::to_string(clipId);
    engine::RefPtr<engine::FrameAnimation> animation = engine::animations::get(key);
    if (!animation) {
        std::vector<engine::RefPtr<engine::SpriteFrame>> frames;
        // Frames count from 1: the prefix "run_" with 3 frames looks for run_1.png to run_3.png. A
        // missing picture is left out, which shortens the clip; with none found there is no clip.
        for (int i = 1; i <= clip->frame; ++i) {
            if (auto* frame = engine::frames::get(clip->prefix + std::to_string(i) + ".png"))
                frames.emplace_back(frame);
        }
        if (frames.empty())
            return;
        animation = engine::FrameAnimation::create(std::move(frames), clip->delay);
        engine::animations::add(animation, key);
    }
    // Noted even if another node made the animation, so the first of them to be destroyed takes it
    // out of the cache.
    sharedKeys.push_back(key);
    // Of two clips with the same alias the first one stays. A clip without an alias goes by its id
    // as text.
    clips.try_emplace(clip->aliasName.empty() ? key : clip->aliasName, animation);
}

void FrameAnimationNode::startAtOnce(bool loop)
{
    if (clips.empty())
        return;
    setVisible(true);
    playWithIndex(HelperUtils::Random(0, static_cast<int>(clips.size()) - 1), loop, true, 1);
}

void FrameAnimationNode::startNamed(const std::string& name, bool loop)
{
    const auto clip = clips.find(name);
    if (clip != clips.end()) {
        // The old action goes first, so that the tag stands for a single action.
        sprite->stopActionByTag(kFrameActionTag);
        engine::TimedAction* frames = engine::animate(clip->second);
        // A looping clip has no end, so onAnimationFinished is not called for it.
        engine::Action* whole = loop ? engine::repeatForever(frames)
                                     : engine::sequence(frames, engine::call([this] { onAnimationFinished(); }));
        // Speed encloses the whole action, which lets setSpeed change a clip that is already
        // playing.
        running = engine::Speed::create(whole, speed);
        running->setTag(kFrameActionTag);
        sprite->runAction(running);
    }
    shakeWithClip(name);
}

void FrameAnimationNode::shakeWithClip(const std::string& name)
{
    const AnimationTemplate* row = getTemplate();
    if (!row || row->specialEffect != 1)
        return;
    for (const int clipId : row->clips) {
        const AnimationClipConfig* clip = findConfig<AnimationClipConfig>(clipId);
        // Compares the alias alone, so a clip that goes by its id does not shake the screen.
        if (!clip || clip->aliasName != name)
            continue;
        if (clip->shakeDelay >= 1)
            HelperUtils::performFuntionDelay(
                sprite, [] { GameManager::getInstance()->shake(); }, clip->delay * static_cast<float>(clip->shakeDelay),
                0);
        return;
    }
}

std::string FrameAnimationNode::getAnimationName(int index) const
{
    if (clips.empty())
        return {};
    // The index follows the order of the names and is held in range: with 3 clips, 7 gives the
    // last one.
    return std::next(clips.begin(), std::clamp(index, 0, static_cast<int>(clips.size()) - 1))->first;
}

void FrameAnimationNode::onAnimationFinished()
{
    // The callback may drop the last other reference to this node; this one keeps it alive until
    // the end of the method.
    const engine::RefPtr<AnimationNode> alive = this;
    // Holding the ended action also keeps its address from being used again, so the comparison
    // below cannot mistake a new action for it.
    const engine::RefPtr<engine::Speed> ended = running;
    // Read before the callback runs, as the node's state may have changed afterwards.
    const bool collected = getAutoCollect();
    AnimationNode::onAnimationFinished();
    if (collected || running != ended)
        return; // the callback may have started the next one
    running = nullptr;
    currentName.clear();
}

void FrameAnimationNode::stop()
{
    setVisible(false);
    if (sprite)
        sprite->stopActionByTag(kFrameActionTag);
    running = nullptr;
    // The callback is dropped, not called: a stopped clip does not count as finished.
    finished = nullptr;
    currentName.clear();
}

bool FrameAnimationNode::isPlaying(const std::string&)
{
    // The name is ignored; whichever clip is running counts.
    return running && sprite && sprite->getActionByTag(kFrameActionTag);
}

void FrameAnimationNode::setSpeed(float value)
{
    // Kept for the clips started later as well.
    speed = value;
    if (running)
        running->setSpeed(value);
}

float FrameAnimationNode::getDuration(const std::string& name)
{
    const auto clip = clips.find(name);
    // The time at speed 1, whatever setSpeed has set: 12 frames of 0.1 seconds give 1.2. An
    // unknown name gives 0.
    return clip == clips.end() ? 0 : static_cast<float>(clip->second->frames.size()) * clip->second->secondsPerFrame;
}

void FrameAnimationNode::setAnimScale(float scale)
{
    if (sprite)
        sprite->setScale(scale);
}

bool FrameAnimationNode::hasAnimation(const std::string& name) { return clips.contains(name); }

void FrameAnimationNode::pause()
{
    // The clip runs as an action of the sprite, so the sprite is what has to be paused.
    if (sprite)
        sprite->pause();
}

void FrameAnimationNode::resume()
{
    if (sprite)
        sprite->resume();
}

void FrameAnimationNode::setSpriteAchorPoint(engine::Vec2 point)
{
    if (sprite)
        sprite->setAnchorPoint(point);
}
