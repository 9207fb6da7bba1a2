#include "Game/Framework/AnimationNode.h"

#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/picture/Texture.h"
#include "engine/skeleton/Skeleton.h"

#include <algorithm>

static constexpr int kFrameActionTag = 32;
static constexpr size_t kMaxClips = 40;

template <class AnimationKind> static AnimationKind* createNode(int templateId)
{
    auto* node = new AnimationKind;
    if (!node->init(templateId)) {
        node->release();
        return nullptr;
    }
    node->autorelease();
    return node;
}

AnimationNode::~AnimationNode() = default;

AnimationTemplate* AnimationNode::getTemplate() const { return AnimationManager::getInstance()->getTemplate(id); }

bool AnimationNode::takeTemplate(int templateId)
{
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
    setVisible(true);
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
    const engine::RefPtr<AnimationNode> alive = this;
    if (const auto callback = std::exchange(finished, nullptr))
        callback();
    if (getAutoCollect())
        AnimationManager::getInstance()->addFreeNode(this);
}

// --- a layout with its timeline

TimelineAnimationNode* TimelineAnimationNode::create(int templateId)
{
    return createNode<TimelineAnimationNode>(templateId);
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
    timeline->gotoFrameAndPause(0);
    rootNode->runAction(timeline);
    rootNode->setPosition(0, 0);
    timeline->setLastFrameCallback([this] { onAnimationFinished(); });
    setVisible(false);
    return true;
}

void TimelineAnimationNode::runTimeline()
{
    if (!rootNode->getActionByTag(timeline->getTag()))
        rootNode->runAction(timeline);
}

void TimelineAnimationNode::play(bool loop, float delay)
{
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
    finished = nullptr;
    currentName.clear();
}

bool TimelineAnimationNode::isCurrent(const std::string& name, bool loop) const
{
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
    return timeline ? timeline->getStartFrame(name) : 0;
}

int TimelineAnimationNode::getAnimationEndFrameIdx(const std::string& name) const
{
    return timeline ? timeline->getEndFrame(name) : 0;
}

int TimelineAnimationNode::getAnimationCount() const { return timeline ? timeline->getAnimationCount() : 0; }

engine::Node* TimelineAnimationNode::seekNodeByName(const std::string& name) const
{
    return rootNode ? rootNode->findByName(name) : nullptr;
}

// --- a skeleton

SpineAnimationNode* SpineAnimationNode::create(int templateId) { return createNode<SpineAnimationNode>(templateId); }

bool SpineAnimationNode::init(int templateId)
{
    if (skeleton)
        return true;
    if (!takeTemplate(templateId) || getTemplate()->file.empty() || getTemplate()->imageFile.empty())
        return false;
    if (engine::SkeletonData* shared = AnimationManager::getInstance()->getSpineData(templateId))
        skeleton = engine::Skeleton::create(shared);
    else
        skeleton = engine::Skeleton::create(getTemplate()->file, getTemplate()->imageFile, 1);
    if (!skeleton)
        return false;
    addChild(skeleton);
    skeleton->setCompleteListener([this] { onAnimationFinished(); });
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
    const int count = skeleton ? skeleton->getData()->getAnimationCount() : 0;
    if (count < 1)
        return;
    setVisible(true);
    playWithIndex(HelperUtils::Random(0, count - 1), loop, true, 1);
}

void SpineAnimationNode::startNamed(const std::string& name, bool loop)
{
    skeleton->setToSetupPose();
    skeleton->setAnimation(0, name, loop);
    setSkeletonPaused(false);
}

std::string SpineAnimationNode::getAnimationName(int index) const
{
    return skeleton ? skeleton->getData()->getAnimationName(index) : std::string();
}

void SpineAnimationNode::stop()
{
    setVisible(false);
    setSkeletonPaused(true);
    finished = nullptr;
    currentName.clear();
}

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
    return skeleton && skeleton->getSlotPosition(slot, position) ? position : engine::Vec2 {};
}

float SpineAnimationNode::getSlotPositionX(const std::string& slot) const { return slotPosition(skeleton, slot).x; }
float SpineAnimationNode::getSlotPositionY(const std::string& slot) const { return slotPosition(skeleton, slot).y; }

void SpineAnimationNode::gotoFrameAndPause(int frame)
{
    if (!skeleton)
        return;
    skeleton->setToSetupPose();
    skeleton->setAnimation(0, currentName, isLoop);
    skeleton->update(static_cast<float>(frame / 60)); // whole seconds
}

engine::SkeletonData* SpineAnimationNode::getData() const { return skeleton ? skeleton->getData() : nullptr; }

// --- sprite frames

FrameAnimationNode* FrameAnimationNode::create(int templateId) { return createNode<FrameAnimationNode>(templateId); }

bool FrameAnimationNode::init(int templateId)
{
    if (sprite)
        return true;
    if (!takeTemplate(templateId))
        return false;
    const std::string sheet = getTemplate()->imageFile;
    ResourceManager::getInstance()->loadImage(sheet, false);
    for (const int clip : getTemplate()->clips)
        addClip(clip);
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
        for (int i = 1; i <= clip->frame; ++i) {
            if (auto* frame = engine::frames::get(clip->prefix + std::to_string(i) + ".png"))
                frames.emplace_back(frame);
        }
        if (frames.empty())
            return;
        animation = engine::FrameAnimation::create(std::move(frames), clip->delay);
        engine::animations::add(animation, key);
    }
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
        sprite->stopActionByTag(kFrameActionTag);
        engine::IntervalAction* frames = engine::animate(clip->second->frames, clip->second->secondsPerFrame);
        engine::Action* whole = loop ? engine::repeatForever(frames)
                                     : engine::sequence(frames, engine::call([this] { onAnimationFinished(); }));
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
    return std::next(clips.begin(), std::clamp(index, 0, static_cast<int>(clips.size()) - 1))->first;
}

void FrameAnimationNode::onAnimationFinished()
{
    const engine::RefPtr<AnimationNode> alive = this;
    const bool collected = getAutoCollect();
    AnimationNode::onAnimationFinished();
    if (collected || isPlaying({}))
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
    finished = nullptr;
    currentName.clear();
}

bool FrameAnimationNode::isPlaying(const std::string&)
{
    return running && sprite && sprite->getActionByTag(kFrameActionTag);
}

void FrameAnimationNode::setSpeed(float value)
{
    speed = value;
    if (running)
        running->setSpeed(value);
}

float FrameAnimationNode::getDuration(const std::string& name)
{
    const auto clip = clips.find(name);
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
