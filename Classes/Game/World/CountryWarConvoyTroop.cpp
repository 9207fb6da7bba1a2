/*
 * Drives a convoy's cart along its roads and works out how far a convoy has come, which the
 * manager also uses for convoys without a figure. active() turns the stored record into a list of
 * cities and a duration for each segment, so the record has to be set first. After that
 * advanceTo() sets the elapsed time, and updateWalk() finds the segment and the place on its
 * curve. While the record says that the convoy is robbed, breathe() leaves the cart standing and
 * shows the fight instead. A tap asks the server for details, and the answer is matched through an
 * id kept in the manager.
 */
#include "Game/World/CountryWarConvoyTroop.h"

#include "Game/Data/ConvoyTables.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupTroopInfoPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/MapPlaces.h"
#include "Game/World/RoadFounder.h"
#include "Game/World/TroopTiming.h"

static constexpr int kCartSound = 1154;

// --- The route ---

std::vector<int> convoyRoadTimes(const std::vector<int>& cityPath)
{
    std::vector<int> times;
    // Three cities give up to two times. Writing i + 1 on the left matters for an empty path,
    // where size() - 1 would wrap round to a huge number.
    for (size_t i = 0; i + 1 < cityPath.size(); ++i)
        if (const auto* road = CountryManager::getInstance()->getRoadConfigBetweenCity(cityPath[i], cityPath[i + 1]))
            times.push_back(road->consumeTime);
    return times;
}

void buildConvoyCurve(Spline& curve, int fromCity, int toCity)
{
    // Cleared before the checks, so a failed lookup leaves an empty curve, which updateWalk()
    // tests for, and not the road before.
    curve.clear();
    const RoadConfig* road = CountryManager::getInstance()->getRoadConfigBetweenCity(fromCity, toCity);
    const auto* from = findConfig<CityConfig>(fromCity);
    const auto* to = findConfig<CityConfig>(toCity);
    if (!road || !from || !to)
        return;
    const std::vector<engine::Vec2>& points = road->wayPoints;
    curve.addPoint(placeOf(*from));
    // The way points are stored from cityID1 to cityID2. A convoy going the other way reads them
    // backwards: of three points it takes 2, 1, 0.
    for (size_t i = 0; i < points.size(); ++i)
        curve.addPoint(points[road->cityID1 == fromCity ? i : points.size() - 1 - i]);
    curve.addPoint(placeOf(*to));
}

int convoyHeldSeconds(const ConvoyMovement& convoy, int now)
{
    static constexpr int kLongestRobbery = 100; // seconds
    // Robbed at 1000, the convoy has been held for 40 seconds at 1040. At 1101 the 101 seconds
    // exceed the limit and count as 0, as does a negative span when robbedTime lies ahead of the
    // clock.
    const int held = convoy.isRobbed == 1 ? now - convoy.robbedTime : 0;
    return held >= 0 && held <= kLongestRobbery ? held : 0;
}

float convoyElapsed(const ConvoyMovement& convoy)
{
    // Started 200 seconds ago, with 30 paused and 20 in the present robbery, it has moved for 150.
    // The first operand is 64 bits wide, so the subtractions can't overflow an int.
    return static_cast<float>(
        int64_t { secondsSince(convoy.startTime) } - convoy.pausedSeconds - convoyHeldSeconds(convoy, serverNow()));
}

// The duration includes the paused seconds, so they come off again: 330 with 30 paused leaves 300
// of driving, of which 150 elapsed are half.
int convoyTravelTime(const ConvoyMovement& convoy) { return convoy.duration - convoy.pausedSeconds; }

int convoySecondsLeft(const ConvoyMovement& convoy)
{
    // The present robbery isn't in the duration yet, so it is added here. With 330 seconds, 20
    // held and a start 200 ago, 150 are left, and the number stands still while the robbery lasts.
    return secondsLeft(convoy.startTime, convoy.duration + convoyHeldSeconds(convoy, serverNow()));
}

bool CountryWarConvoyTroop::isRoadConnectCity(int roadId, int cityId)
{
    const auto* road = findConfig<RoadConfig>(roadId);
    return road && (road->cityID1 == cityId || road->cityID2 == cityId);
}

// --- Its life ---

CountryWarConvoyTroop* CountryWarConvoyTroop::create() { return engine::make<CountryWarConvoyTroop>(); }

CountryWarConvoyTroop::CountryWarConvoyTroop()
    : TroopFigure(kCartSound)
{
    setScale(1.5f);
}

void CountryWarConvoyTroop::active()
{
    static constexpr int kCartAnimation = 109, kStyledCartAnimation = 118;
    marchPercent = elapsed = 0;
    // Matches no segment, so the first updateWalk() has to build its curve.
    segmentIndex = -1;
    segmentDurations.clear();
    // Tasks count from 1 in the record and from 0 in the table. Without a task the segments stay
    // empty and updateWalk() does nothing.
    const auto* task = convoy.task >= 1 ? findConfig<ConvoyTaskConfig>(convoy.task - 1) : nullptr;
    if (!task)
        return;
    if (takeAnimation(task->style > 0 ? kStyledCartAnimation : kCartAnimation, "animation0"))
        bindUi();
    if (convoy.convoyId >= 1) {
        cityPath = RoadFounder::insertForts(routeOf(convoy.path));
        segmentDurations = shareTime<float>(convoyRoadTimes(cityPath), convoyTravelTime(convoy));
        // This marks the cart as moving even if it is being robbed. The next breathe() sees that
        // and starts the robbery, at the place where the cart was stopped.
        advanceTo(convoyElapsed(convoy));
    }
    refresh();
    tryStartSound();
}

void CountryWarConvoyTroop::bindUi()
{
    static constexpr int kStars = 10;
    bind(txtName, "txt_name");
    bind(txtRobName, "txt_rob_name");
    bind(countdown.label, "txt_time");
    bind(shieldCountdown.label, "txt_safety_time");
    bind(imgHero, "img_hero");
    bind(imgCamp, "img_camp");
    bind(imgSelf, "img_self");
    bind(imgEnemy, "img_enemy");
    bind(progressCell, "progressCell");
    bind(nodeShield, "nodeShieldEffect");
    bindPart(fightAnim, "fightAnim", kTroopFightLayout);
    bindTouchArea("troopTouch", [this] { askForDetail(); });

    countdown.reset();
    shieldCountdown.reset();
    nodeShield->removeAllChildren();
    refreshSafty();
    showFrame(getWidget<engine::ImageView>("img_left_cell_1"),
        convoy.escapeCount < 2 ? "countryWar/convoy/countryWar_Countrywar_Grain_Bar3.png"
                               : "countryWar/convoy/countryWar_Countrywar_Grain_Bar2.png");
    for (int star = 0; star < kStars; ++star)
        getWidget(formatted("star_%d", star))->setVisible(star < convoy.starCount);
    endRobbery();
}

void CountryWarConvoyTroop::breathe(float dt)
{
    if (convoy.convoyId >= 1) {
        // isMoving makes each change happen once: startRobbery() clears it, and advanceTo() sets
        // it again when the record no longer says robbed.
        if (convoy.isRobbed != 1)
            advanceTo(elapsed + dt);
        else if (isMoving)
            startRobbery();
        if (animation)
            countdown.show(convoySecondsLeft(convoy));
    }
    refreshSafty();
}

void CountryWarConvoyTroop::destroy()
{
    if (animation) {
        nodeShield->removeAllChildren();
        fightAnim->getBoundNode()->stopAllActions(); // the node goes back to the pool, and gets a new timeline there
    }
    cityPath.clear();
    segmentDurations.clear();
    convoy = {};
    leaveMap();
}

// --- Walking and standing ---

void CountryWarConvoyTroop::advanceTo(float seconds)
{
    // Takes the whole time since the start, not a step, so active() can jump to any point of the
    // way.
    elapsed = seconds;
    marchPercent = shareOf(elapsed, static_cast<float>(convoyTravelTime(convoy)));
    updateWalk();
    // The exchange yields the old value, so the fight is put away only when a standing cart sets
    // off again.
    if (!std::exchange(isMoving, true) && animation)
        endRobbery();
}

void CountryWarConvoyTroop::updateWalk()
{
    static constexpr std::string_view kClips[2][2][4] = {
        { { "animation_self_0", "animation_self_1", "animation_self_2", "animation_self_3" },
            { "animation_self_escap_0", "animation_self_escap_1", "animation_self_escap_2",
                "animation_self_escap_3" } },
        { { "animation_enemy_0", "animation_enemy_1", "animation_enemy_2", "animation_enemy_3" },
            { "animation_enemy_escap_0", "animation_enemy_escap_1", "animation_enemy_escap_2",
                "animation_enemy_escap_3" } },
    };
    if (segmentDurations.empty())
        return;
    const RoutePlace place = findRoutePlace(segmentDurations, elapsed);
    // Segment i runs from city i to city i + 1 of the path. Its curve is built on entering it, not
    // in each frame.
    if (std::exchange(segmentIndex, place.segment) != place.segment)
        buildConvoyCurve(spline, cityPath[place.segment], cityPath[place.segment + 1]);
    if (spline.isEmpty())
        return;
    // The middle index picks the escape clips once escapeCount reaches memberCount: 3 of 5 still
    // plays the plain ones, 5 of 5 doesn't.
    if (const auto facing = standOn(spline, place.share))
        playClip(kClips[isEnemy()][convoy.escapeCount >= convoy.memberCount][*facing]);
    updateRunVolome();
}

void CountryWarConvoyTroop::startRobbery()
{
    // Set before the check for the animation, so that a figure without one doesn't come here again
    // in each breath.
    isMoving = false;
    if (!animation)
        return;
    stopAtAnimationFrame(animationName, 0);
    fightAnim->show();
    fightAnim->playUiAnimation("animation0", true);
    txtRobName->setVisible(true);
}

void CountryWarConvoyTroop::endRobbery()
{
    // The caller makes sure that bindUi() has run, since fightAnim is null until then.
    fightAnim->gotoFrameAndPause(0);
    fightAnim->hide();
    txtRobName->setVisible(false);
}

// --- The plate ---

void CountryWarConvoyTroop::refresh()
{
    static constexpr float kCargoWidth = 100.f / 5;
    // Brings the time summed up from frames back in line with the server's, even when there is no
    // plate to fill.
    elapsed = convoyElapsed(convoy);
    if (!animation)
        return;
    setText(txtName, convoy.ownerName);
    setText(txtRobName, convoy.robberName);
    showPortrait(imgHero, convoy.ownerPortrait);
    // Each member is 20 units wide, so three show 60; a negative count shows none.
    progressCell->setContentSize(
        { static_cast<float>(std::max(convoy.memberCount, 0)) * kCargoWidth, progressCell->getContentSize().height });
    imgSelf->setVisible(isOwnStageCamp(convoy.camp));
    imgEnemy->setVisible(!imgSelf->isVisible());
    showFrame(imgCamp, g_CountryWarCampFlagsSmall[convoy.camp]);
}

void CountryWarConvoyTroop::refreshSafty()
{
    if (!animation)
        return;
    const bool isShielded = convoy.isShielded == 1;
    const bool isTimed = isShielded && convoy.shieldEndTime != 0;
    // An end 40 seconds ahead gives -40 seconds since, hence 40 left. A shield with end time 0 has
    // no limit: it gets -1, which hides the clock but keeps the effect.
    const int left = isTimed ? -secondsSince(convoy.shieldEndTime) : -1;
    if (engine::Node* clock = shieldCountdown.label->getParent())
        clock->setVisible(left >= 0);
    if (left >= 0)
        shieldCountdown.show(left);

    if (!isShielded)
        nodeShield->removeAllChildren();
    else if (!isTimed)
        showLoopingEffect(nodeShield, "ui/convoy/convoyTroopShieldEffect.csb");
    else if (left > 0)
        showLoopingEffect(nodeShield, "ui/convoy/convoyTroopShieldEffectWithTime.csb");
}

// --- A tap ---

bool CountryWarConvoyTroop::isEnemy() const { return convoy.camp != player().getCountryWarSide(); }

void CountryWarConvoyTroop::askForDetail() const
{
    static constexpr int kShieldedText = 1360;
    if (isEnemy() && convoy.isShielded == 1)
        return showMessageWarn(kShieldedText);
    beginWait();
    // Noted before the request goes out. The movementId sent here is the number that the answer
    // carries as its convoyId.
    CountryWarConvoyTroopManager::getInstance()->awaitedConvoy = convoy.movementId;
    countryWar().requestConvoyInfoDetail(convoy.movementId);
}

void CountryWarConvoyTroop::onRecieveDetailInfo(const ConvoyInfo& info)
{
    int& awaited = CountryWarConvoyTroopManager::getInstance()->awaitedConvoy;
    if (info.convoyId <= 0) { // it has arrived, and is no longer known
        if (awaited >= 0)
            endWait();
        return;
    }
    if (info.convoyId != awaited)
        return; // a card has asked, which may have closed meanwhile
    // Reset first, so a second answer for the same convoy no longer matches and opens no second
    // panel.
    awaited = -1;
    endWait();
    openPanel(&UiConvoyGroupTroopInfoPanel::setConvoyInfo, info);
}
