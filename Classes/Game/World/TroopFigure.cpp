/*
 * Gives the troops of the map their common behaviour. A figure takes an animation and a first
 * clip, is then set on a curve by its share of the way, and learns from the curve which way to
 * face. Its marching sound follows the distance to the camera, and leaving the map ends the sound
 * before the animation is given up.
 */
#include "Game/World/TroopFigure.h"

#include "Game/Data/BattleTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/Spline.h"
#include "Game/World/TroopTiming.h"

void showLoopingEffect(engine::Node* holder, const char* layout)
{
    if (holder->countChildren() > 0)
        return;
    UiComponent* effect = UiComponent::create(layout);
    effect->playUiAnimation("animation0", true);
    holder->addChild(effect);
}

void showTroopFight(engine::Node* holder, bool on)
{
    // Off empties the whole holder, so it must hold nothing but this effect.
    if (on)
        showLoopingEffect(holder, kTroopFightLayout);
    else if (holder->countChildren() > 0)
        holder->removeAllChildren();
}

bool isOwnStageCamp(int camp) { return camp == player().getStageCampSide(); }

void showHeroHead(engine::ImageView* image, int heroType)
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    showFile(image, hero ? std::string_view(hero->circleHead) : std::string_view());
}

void TroopCountdown::show(int seconds)
{
    seconds = std::max(seconds, 0);
    if (std::exchange(shownSeconds, seconds) != seconds)
        label->setString(TimeUtils::formatTime(seconds));
}

void TroopCountdown::reset()
{
    // No time shown is below 0, so after -1 the next show() writes the label even for 0 seconds.
    shownSeconds = -1;
    label->setString("");
}

// --- On the map and off it ---

TroopFigure::TroopFigure(int sound)
    : marchingSound(sound)
{
}

bool TroopFigure::takeAnimation(int animationId, const std::string& firstClip)
{
    takeKept();
    initAniamtion(animationId);
    playClip(firstClip);
    return animation;
}

void TroopFigure::playClip(std::string_view name)
{
    animationName = name;
    playAnimationLoop(animationName);
}

void TroopFigure::joinTroopLayer()
{
    if (CountryWarMap* map = CountryWarMap::getInstance())
        map->addTroop(this);
}

void TroopFigure::leaveMap()
{
    stopSound();
    takeKept();
    clear();
    removeFromParent();
}

const std::string& TroopFigure::getBindingFile() const
{
    // The result is a reference, so the empty name has to outlive the call.
    static const std::string kNone;
    const auto* row = animation ? findConfig<AnimationTemplate>(animation->getID()) : nullptr;
    return row ? row->file : kNone;
}

// --- Walking ---

void TroopFigure::standAt(engine::Vec2 position)
{
    setPosition(position);
    // Each 16 units of y make one step: y = 160 and 175 both give 990, 176 gives 989. Small moves
    // thus leave the order alone.
    if (const int z = 1000 - (static_cast<int>(position.y) >> 4); z != getLocalZOrder())
        setLocalZOrder(z); // has the whole layer sorted
}

std::optional<TroopFigure::Facing> TroopFigure::standOn(const Spline& curve, float share)
{
    static constexpr float kLookAhead = 0.02f;
    standAt(curve.interpolate(share));
    if (!isVisible())
        return std::nullopt; // most troops are out of view, where nobody sees how they face
    // At a share of 1 both places are the same, so the answer is empty and the caller gets no new
    // facing.
    return facingOf(curve.interpolate(std::min(share + kLookAhead, 1.f)) - getPosition());
}

std::optional<TroopFigure::Facing> TroopFigure::facingOf(engine::Vec2 direction)
{
    if (direction.y == 0)
        return std::nullopt;
    // Straight up or down, with x = 0, counts as left.
    if (direction.y > 0)
        return direction.x > 0 ? kUpRight : kUpLeft;
    return direction.x > 0 ? kDownRight : kDownLeft;
}

// --- The marching sound ---

void TroopFigure::updateRunVolome()
{
    static constexpr float kStartVolume = 0.4f, kStopVolume = 0.1f;
    const CountryWarMap* map = CountryWarMap::getInstance();
    if (!map)
        return;
    const float scale = map->getCameraScale();
    // At scale 1 the sound reaches 1000 units: 300 away the volume is 0.7 * 0.7 = 0.49, enough to
    // start; 700 away it is 0.09, which stops it.
    const float nearness = 1 - shareOf(getPosition().distance(map->getCameraPosition()), scale * scale * 1000);
    const float volume = nearness * nearness;
    // The gap between the two limits keeps a troop near the edge from starting and stopping by
    // turns.
    if (!isSounding()) {
        if (volume > kStartVolume)
            soundId = SoundManager::getInstance()->playSoundInGame(marchingSound, true, kStartVolume);
    } else if (volume <= kStopVolume) {
        stopSound();
    } else {
        SoundManager::getInstance()->setSoundVolume(soundId, volume);
    }
}

void TroopFigure::tryStartSound()
{
    if (!isSounding() && SoundManager::getInstance()->canPlayMoreSound())
        updateRunVolome();
}

void TroopFigure::stopSound()
{
    // The id is set back to -1 in the same step, so a second call does nothing.
    if (isSounding())
        SoundManager::getInstance()->stopSound(std::exchange(soundId, -1));
}
