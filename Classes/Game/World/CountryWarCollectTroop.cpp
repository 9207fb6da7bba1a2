/*
 * Moves a gathering party's figure along a straight line and keeps its plate up to date, both from
 * one stored record. active() derives the elapsed time, the start and the way from that record, so
 * the record has to be stored before it runs. From then on breathe() adds the frame's time, and
 * updateWalk() places the figure by the share of the duration that has passed.
 */
#include "Game/World/CountryWarCollectTroop.h"

#include "Game/Ui/Screen.h"
#include "Game/World/MapPlaces.h"
#include "Game/World/TroopTiming.h"

static constexpr int kGathererSound = 1159;

CountryWarCollectTroop* CountryWarCollectTroop::create() { return engine::make<CountryWarCollectTroop>(); }

CountryWarCollectTroop::CountryWarCollectTroop()
    : TroopFigure(kGathererSound)
{
    setScale(1.5f);
}

// Unlike setMovementData(), which only swaps the record, this also works out time and leg again,
// without joining the troop layer a second time.
void CountryWarCollectTroop::updateMovementData(const GatherMarching& record)
{
    march = record;
    active(true);
}

bool CountryWarCollectTroop::isExpired() const
{
    return secondsLeft(march.startTime, march.duration) < 0 || march.soldiers <= 0 || needRemove;
}

void CountryWarCollectTroop::active(bool again)
{
    static constexpr int kGathererAnimation = 115;
    needRemove = false;
    elapsed = march.movementId >= 1 ? static_cast<float>(secondsSince(march.startTime)) : 0;
    if (!again)
        joinTroopLayer();
    if (takeAnimation(kGathererAnimation, std::string(getAnimationName(kUpRight))))
        bindUi();
    chooseLeg(again);
    updateWalk();
    refresh();
    tryStartSound();
}

void CountryWarCollectTroop::bindUi()
{
    bind(txtName, "txt_name");
    bind(txtNum, "txt_num");
    bind(countdown.label, "txt_time");
    bind(imgHero, "img_hero");
    bind(imgCamp, "img_camp");
    bind(imgSelf, "img_self");
    bind(imgEnemy, "img_enemy");
    countdown.reset();
}

// With the city at (100, 100) and the point at (400, 300), a going party gets the way (300, 200),
// a returning one starts at the point with (-300, -200). If either place is unknown the way is
// zero, and the figure stands at the start it already had.
void CountryWarCollectTroop::chooseLeg(bool again)
{
    const auto city = findPlace<CityConfig>(march.cityId);
    const auto point = findPlace<ResourcePosConfig>(march.pointId);
    if (!city || !point) {
        way = {};
    } else if (march.phase == kGatherGoing) {
        start = *city;
        way = *point - *city;
    } else if (march.phase == kGatherReturning || march.phase == kGatherFleeing) {
        start = *point;
        way = *city - *point;
    } else if (!again) { // a figure that is under way keeps its leg
        start = *point;
        way = {};
    }
}

void CountryWarCollectTroop::breathe(float dt)
{
    if (march.movementId < 1)
        return;
    elapsed += dt;
    updateWalk();
    // Taken from the record's start time and not from elapsed, so inexact sums of frame times
    // don't shift the text.
    if (animation)
        countdown.show(secondsLeft(march.startTime, march.duration));
}

void CountryWarCollectTroop::updateWalk()
{
    standAt(start + way * shareOf(elapsed, static_cast<float>(march.duration)));
    // A way without an x part, standing still included, keeps the clip that is playing.
    if (const auto facing = facingOf(way); facing && way.x != 0)
        playClip(getAnimationName(*facing));
    updateRunVolome();
}

std::string_view CountryWarCollectTroop::getAnimationName(int direction) const
{
    static constexpr std::string_view kClips[2][4] = {
        { "enemy_collect_0", "enemy_collect_1", "enemy_collect_2", "enemy_collect_3" },
        { "self_collect_0", "self_collect_1", "self_collect_2", "self_collect_3" },
    };
    return kClips[isOwnStageCamp(march.camp)][std::clamp(direction, 0, 3)];
}

void CountryWarCollectTroop::refresh()
{
    if (!animation)
        return;
    setText(txtName, march.ownerName);
    setText(txtNum, formatted("X%d", march.soldiers));
    showHeroHead(imgHero, march.leaderHeroType);
    imgSelf->setVisible(isOwnStageCamp(march.camp));
    imgEnemy->setVisible(!imgSelf->isVisible());
    showFrame(imgCamp, g_CountryWarCampFlagsSmall[march.camp]);
}

void CountryWarCollectTroop::destroy()
{
    march = {};
    leaveMap();
}
