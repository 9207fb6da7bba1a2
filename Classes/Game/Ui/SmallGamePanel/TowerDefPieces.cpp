/*
 * Holds the two moving pieces of the tower game. A monster fades in, walks the road and loses
 * life, either to a fighter's swing or all at once at the road's end, and then reports a score or
 * a loss to the open game panel. A fighter repeats a cycle of charging and swinging, which
 * dragging interrupts and the panel restarts when it puts him on a place. The pieces only offer
 * their boxes and their armed state; the panel tests for hits.
 */
#include "Game/Ui/SmallGamePanel/TowerDefPieces.h"

#include "Game/Data/TowerTables.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/SmallGamePanel/UiTowerDefPanel.h"
#include "engine/action/Action.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"

#include <cmath>
#include <numbers>

static constexpr engine::Vec2 kRoadStart { 0, 400 };
static constexpr engine::Vec2 kRoadEnd { 1270, 400 };
static constexpr float kAppearSeconds = 0.15f;
static constexpr float kVanishSeconds = 0.3f;
// Longer than the 200 milliseconds of a swing, so a single swing, though tested every frame, hits
// a monster only once.
static constexpr int kHitPause = 500; // milliseconds

static constexpr float kSwingSeconds = 0.2f;
static constexpr int kOpaque = 255;
static constexpr int kUnchargedOpacity = 150;
static constexpr int kDraggedOpacity = 100;

static engine::Rect rectAround(engine::Vec2 middle, engine::Size size)
{
    return { middle.x - size.width / 2, middle.y - size.height / 2, size.width, size.height };
}

// --- A monster

void UiTowerDefEnemy::onInit()
{
    bind(txtLife, "txt_hp");
    bind(hitArea, "rectPZ");
    setOpacity(0);
    txtLife->setVisible(false);
}

bool UiTowerDefEnemy::setLv(int level)
{
    const auto* monster = findConfig<TowerMonsterConfig>(level);
    if (!monster)
        return false;
    life = monster->hp;
    // The speed is in units of distance per second, as goToPos() divides the road's length by it.
    speed = monster->distance;
    score = monster->score;
    setText(txtLife, life);
    setPosition(kRoadStart);
    return true;
}

void UiTowerDefEnemy::onShow()
{
    // The walk and the visible life begin only when the fade is over, so setLv() must have set
    // speed and life before.
    runAction(engine::sequence(engine::fadeIn(kAppearSeconds), engine::call([this] { goToPos(); })));
}

void UiTowerDefEnemy::goToPos()
{
    txtLife->setVisible(true);
    playUiAnimation("animation0", true);
    // At speed 100 the 1270 units of road take 12.7 seconds; a speed of 0 or less gives no time at
    // all, which also avoids a division by zero.
    const float seconds = speed > 0 ? (kRoadEnd.x - kRoadStart.x) / static_cast<float>(speed) : 0;
    // At the end the monster loses all the life it has left, and that same amount is what the game
    // loses. Place -1 skips the pause between hits.
    runAction(engine::sequence(engine::moveTo(seconds, kRoadEnd), engine::call([this] { downHP(life, true, -1); })));
}

void UiTowerDefEnemy::downHP(int damage, bool reachedEnd, int place)
{
    const engine::RefPtr<UiTowerDefEnemy> kept = this; // the game's end removes every monster
    // Each place has its own pause, so two fighters can hit one monster in the same frame. The
    // times start at 0, which lets the first hit through.
    if (place >= 0 && place < kTowerPlaces) {
        const int64_t now = TimeUtils::currentTimeMS();
        if (now - lastHits[place] < kHitPause)
            return;
        lastHits[place] = now;
    }
    life = std::max(0, life - damage);
    setText(txtLife, life);
    if (isAlive())
        return;
    // Stops the walk before the game hears of the death, so a killed monster cannot also reach the
    // end.
    vanish();
    if (auto* game = findOpenPanel<UiTowerDefPanel>())
        reachedEnd ? game->loseHP(damage) : game->addScore(score);
}

void UiTowerDefEnemy::vanish()
{
    setText(txtLife, "");
    stopAllActions();
    // The monster stays a child of its layer while it fades; isAlive() tells it from the living.
    runAction(engine::sequence(engine::fadeOut(kVanishSeconds), engine::removeSelf()));
}

engine::Rect UiTowerDefEnemy::getGWRect() const { return rectAround(getPosition(), hitArea->getContentSize()); }

// --- A fighter

void UiTowerDefHero::onInit()
{
    bind(txtLevel, "txt_lv");
    bind(weapon, "img_wq");
    bind(dragArea, "dragLay");
    auto* finger = engine::TouchListener::create();
    // Only a touch that pickUp() accepts is followed by the other callbacks.
    finger->onBegan = [this](engine::Touch* touch) { return pickUp(touch->getLocation()); };
    finger->onMoved = [this](engine::Touch* touch) {
        if (isDragged && getParent())
            setPosition(getParent()->toNodeSpace(touch->getLocation()));
    };
    finger->onEnded = finger->onCancelled = [this](engine::Touch* touch) { drop(touch->getLocation()); };
    engine::Director::getInstance()->getEventDispatcher()->addListener(finger, this);
}

void UiTowerDefHero::setLv(int newLevel)
{
    const auto* fighter = findConfig<TowerHeroConfig>(newLevel);
    level = newLevel;
    // A level that the table lacks gives a fighter without damage.
    damage = fighter ? fighter->damage : 0;
    chargeSeconds = fighter ? fighter->ticktime : 0;
    setText(txtLevel, level);
    starAim();
}

void UiTowerDefHero::setRNPos(engine::Vec2 position, int newPlace)
{
    setPosition(position);
    place = newPlace;
}

void UiTowerDefHero::lowerWeapon()
{
    // Also ends the endless cycle of starAim(), so the fighter stays idle until that is called
    // again.
    weapon->stopAllActions();
    weapon->setRotation(0);
    armed = false;
}

void UiTowerDefHero::starAim()
{
    lowerWeapon();
    weapon->setOpacity(kUnchargedOpacity);
    // The fighter is armed only while the weapon turns: it charges for chargeSeconds, swings a
    // full circle in 0.2 seconds and starts over, which disarms it and sets the rotation back to
    // 0.
    weapon->runAction(engine::sequence(engine::fadeTo(chargeSeconds, kOpaque), engine::call([this] { armed = true; }),
        engine::rotateBy(kSwingSeconds, 360), engine::call([this] { starAim(); })));
}

/// The weapon hangs from the fighter's middle; this is the box around it as it is turned now.
engine::Rect UiTowerDefHero::getWQRect() const
{
    const engine::Size size = weapon->getContentSize();
    const float angle = weapon->getRotation() * std::numbers::pi_v<float> / 180;
    const float sine = std::sin(angle), cosine = std::cos(angle);
    // The middle lies half a weapon's length from the pivot. A weapon of 20 by 60 at 0 degrees has
    // its middle at (0, -30) and a box of 20 by 60; at 90 degrees the middle is at (-30, 0) and
    // the box is 60 by 20.
    const engine::Vec2 middle { -size.height / 2 * sine, -size.height / 2 * cosine };
    return rectAround(getPosition() + middle,
        { std::abs(size.width * cosine) + std::abs(size.height * sine),
            std::abs(size.height * cosine) + std::abs(size.width * sine) });
}

bool UiTowerDefHero::pickUp(engine::Vec2 worldPoint)
{
    // The touch is brought into the parent's space, where the fighter's position is measured. A
    // second finger is refused during a drag.
    if (isDragged || !getParent()
        || !rectAround(getPosition(), dragArea->getContentSize()).containsPoint(getParent()->toNodeSpace(worldPoint)))
        return false;
    isDragged = true;
    // A dragged fighter does not hit; the panel's put() starts his cycle again.
    lowerWeapon();
    setOpacity(kDraggedOpacity);
    return true;
}

void UiTowerDefHero::drop(engine::Vec2 worldPoint)
{
    const engine::RefPtr<UiTowerDefHero> kept = this; // a merge removes him
    if (!std::exchange(isDragged, false))
        return;
    dragArea->setPosition({});
    setOpacity(kOpaque);
    // The fighter does not settle his own position: the panel moves him to the target, back to his
    // place, or removes him.
    if (auto* game = findOpenPanel<UiTowerDefPanel>(); game && getParent())
        game->heroMoveEnd(place, worldPoint);
}
