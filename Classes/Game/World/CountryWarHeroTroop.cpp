/*
 * Walks one march along its path and keeps its plate up to date. The troop works on its own copy
 * of the record: onBindUi() picks the animation by it, onAfterActive() lays the roads from it, and
 * breathe() moves the troop on unless it fights. News of a march either goes into the living troop
 * through updateTroopData(), which tries to keep its place, or replaces the troop through
 * onRecvUpdate(). The widgets are bound only once an animation is taken, so refreshUi() and
 * showFightAnim() test `animation` first.
 */
#include "Game/World/CountryWarHeroTroop.h"

#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMoveTroopInfoPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/TroopTiming.h"

#include <numeric>

static constexpr int kRetreat = 1; // a kind of march

static bool isPlayer(int playerId) { return playerId == player().role.playerId; }

static const MovementGroup* findMarch(int id) { return countryWar().getMovementGroupById(id); }

CountryWarHeroTroop* CountryWarHeroTroop::create()
{
    auto* troop = engine::make<CountryWarHeroTroop>();
    troop->setScale(2);
    return troop;
}

// --- Its life ---

void CountryWarHeroTroop::onBindUi()
{
    static constexpr int kMarchAnimation = 93, kRetreatAnimation = 117;
    if (!takeAnimation(march.kind == kRetreat ? kRetreatAnimation : kMarchAnimation, "animation0"))
        return;
    bind(txtName, "txt_name");
    bind(txtNum, "txt_num");
    bind(countdown.label, "txt_time");
    bind(imgHero, "img_hero");
    bind(imgHide, "img_hide");
    // The names stand in the order of Side, since getSide() picks the marker by its index.
    bindAll(sideMarkers, { "img_self", "img_sameCamp", "img_enemy", "img_sameCamp_bingxian", "img_enemy_bingxian" });
    bind(nodeFight, "node_fight_anim");
    bindClick("layout_touch", [this] { openInfo(); })->setSwallowTouches(false);
    bindClick("layout_touch_title", [this] { openInfo(); });
    countdown.reset();
}

void CountryWarHeroTroop::onCalculatePercent()
{
    // A duration of zero would divide by zero. A march of 120 seconds that began 30 seconds ago is
    // at 0.25.
    if (march.movementId >= 1 && march.duration != 0)
        marchPercent = static_cast<float>(secondsSince(march.startTime)) / static_cast<float>(march.duration);
}

void CountryWarHeroTroop::onAfterActive()
{
    elapsed = static_cast<float>(secondsSince(march.startTime));
    buildRoads(march.path, march.duration, march.camp);
    showMarch();
}

void CountryWarHeroTroop::showMarch()
{
    updateWalk();
    refreshUi();
    tryStartSound();
}

void CountryWarHeroTroop::breathe(float dt)
{
    CountryWarMapTroop::breathe(dt);
    showFightAnim(isFifhtIng());
    if (isFifhtIng() || march.movementId < 1)
        return;
    updateWalk();
    if (isOwn && animation)
        countdown.show(secondsLeft(march.startTime, march.duration));
}

void CountryWarHeroTroop::destroy()
{
    showFightAnim(false);
    endFocusEffect();
    march = {};
    leaveMap();
}

// --- The plate ---

CountryWarHeroTroop::Side CountryWarHeroTroop::getSide() const
{
    if (march.ownerId == 0)
        return isOwnStageCamp(march.camp) ? kOwnSoldiers : kEnemySoldiers;
    // isOwn comes from refreshUi(), which sets it before it asks for the side.
    return isOwn ? kSelf : isOwnStageCamp(march.camp) ? kSameCamp : kEnemy;
}

void CountryWarHeroTroop::refreshUi()
{
    static constexpr int kHiddenMarker = 2;
    isOwn = isPlayer(march.ownerId);
    if (!animation)
        return;
    if (march.ownerId == 0)
        imgHero->setVisible(false);
    else
        showHeroHead(imgHero, march.leaderHeroType);
    setText(txtName, march.ownerName);
    setText(txtNum, formatted("X%d", march.heroCount));
    countdown.label->setVisible(isOwn);
    showOneOf(sideMarkers, getSide());
    imgHide->setVisible(march.marker == kHiddenMarker);
}

void CountryWarHeroTroop::showFightAnim(bool on)
{
    // Without an animation showsFight stays as it is, so breathe(), which asks again and again,
    // can start the effect once the widgets are bound. After that only a change gets through.
    if (animation && std::exchange(showsFight, on) != on)
        showTroopFight(nodeFight, on);
}

void CountryWarHeroTroop::openInfo() const
{
    const MovementGroup* held = findMarch(march.movementId);
    if (!held || (held->kind == kRetreat && !isPlayer(held->ownerId)))
        return;
    // Copied before the panel opens, so that nothing reads `held` after that.
    const int marchId = held->movementId;
    if (auto* panel = openPanel<UiCountryWarMoveTroopInfoPanel>(kUiCountryWarMoveTroopInfoPanel))
        panel->refreshPanel(marchId);
}

// --- Changes ---

void CountryWarHeroTroop::updateTroopData(const MovementGroup& group, bool reverse)
{
    march = group;
    marchPercent = 0;
    buildRoads(march.path, march.duration, march.camp);
    // The new path may have fewer roads than the old index needs. Then, or when no road was chosen
    // yet, the place follows from the start time instead.
    if (segmentIndex >= 0 && segmentIndex < std::ssize(segmentDurations))
        keepPlace(reverse);
    else
        elapsed = static_cast<float>(secondsSince(march.startTime));
    segmentIndex = -1; // the same index may stand for another road now
    showMarch();
}

// Turns the place on the current road into elapsed time. With three roads of 10 seconds, 4 seconds
// into the first, the share is 0.4; reversed, that is the third road at 0.6, so elapsed becomes 10
// + 10 + 6 = 26. A road without duration counts as share 0, which avoids a division by zero.
void CountryWarHeroTroop::keepPlace(bool reverse)
{
    const float duration = segmentDurations[segmentIndex];
    float share = duration == 0 ? 0 : segmentTime / duration;
    int segment = segmentIndex;
    if (reverse) {
        segment = static_cast<int>(segmentDurations.size()) - 1 - segment;
        share = 1 - share;
    }
    elapsed = std::accumulate(segmentDurations.begin(), segmentDurations.begin() + segment, 0.f)
        + share * segmentDurations[segment];
}

void CountryWarHeroTroop::followMarch(int movementId, bool reverse)
{
    // The data comes from the handler and not from the message, so the handler must have its new
    // record before this runs. An unknown id leaves the troop as it was.
    if (const MovementGroup* held = findMarch(movementId))
        updateTroopData(*held, reverse);
}

void CountryWarHeroTroop::onRecvUpdate(const S2CMarch* message)
{
    CountryWarMapTroopManager& troops = *CountryWarMapTroopManager::getInstance();
    if (!message || troops.getTroopCount() == 0)
        return;
    const MovementGroup& changed = message->march;
    // Freed before the new one is made, so that the old and the new troop of one id do not stand
    // on the map together.
    troops.freeTroop(changed.movementId);
    if (findMarch(changed.movementId)) // late news of one that has ended
        troops.createTroop(changed.movementId, changed);
}
