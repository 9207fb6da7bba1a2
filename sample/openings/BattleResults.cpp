/*
 * Fills in the state that the result panels are opened on. endBattle writes what the battle kinds
 * have in common: kind, result, reward, deployed heroes and their statistics. The functions for
 * capture, bandits, barbarians, contest and watching then add the finish record of their own kind.
 * prepareCapture does without endBattle, as its battle is yet to start.
 */
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/UiDuplicateResultSuccessPanel.h"
#include "sample/openings/Opening.h"

// What a battle would leave behind, without the half minute that it takes.

static constexpr int kCity = 102;
// The number after each hero list is its length, 5 for the first side and 3 for the second, and
// awardCount likewise matches the three awards. Change a list and its count together.
static constexpr BattleOutcome kOutcome { .fightings = { 12'400, 9'800 },
    .troops = { { 14'500, 2'100, 900 }, { 11'000, 5'500, 5'500 } },
    .heroes = { { { { 101, 5, 30, 1, 3400, 3400 }, { 102, 4, 28, 0, 3200, 1900 }, { 103, 4, 25, 0, 2900, 2200 },
                      { 104, 3, 22, 0, 2600, 0 }, { 201, 3, 20, 0, 2400, 2400 } },
                    5 },
        { { { 301, 5, 34, 0, 3800, 0 }, { 302, 4, 32, 0, 3600, 0 }, { 303, 4, 32, 0, 3600, 0 } }, 3 } },
    .awards = { { kAwardMoney, 2, 500 }, { kAwardItem, 201, 1 }, { kAwardSoul, 301, 3 } },
    .awardCount = 3 };

// Deadlines are points in server time, not durations: with the server at 1000, inSeconds(30) gives
// 1030.
static int inSeconds(int seconds) { return User::sharedUser()->getServerTime() + seconds; }

static void endBattle(BattleKind kind, int result)
{
    User::sharedUser()->setCurrentBattleType(kind);
    battle().battleResult = result;
    battle().battleGrade = 1;
    // Result 0 hands over all three awards; another result passes a count of 0. The experience
    // below is set either way.
    battle().reward.take(kOutcome.awards, result == 0 ? kOutcome.awardCount : 0);
    battle().reward.battleExp = 20;
    battle().reward.battleExtra = 50;

    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    const DTOHeroMission& team = User::sharedUser()->getMission(0);
    for (int i = 0; i < team.count; ++i) {
        // A hero id without an entry is skipped, and its cell keeps what it held; the others stay
        // at their place in the team.
        if (const HeroEntry* hero = heroes.getHeroEntryById(team.heroIds[i])) {
            heroes.selfDeployList.cells[i].item = { hero->heroId, hero->heroType, hero->grade, hero->level };
            // The item is created first, because the next line writes through the pointer looked
            // up for it. The last number grows with the place in the team: 0, 300, 600 and so on.
            battle().statistics.createItem(0, hero->heroId);
            *battle().statistics.getStatisticsItem(0, hero->heroId) = { hero->heroId, 1200, 300 * i };
        }
    }
}

static void lookAtSlot()
{
    // Both capture openings, won and watched, call this before endBattle, so city and slot are set
    // by then.
    countryWar().requestCityInfo(kCity);
    countryWar().currentSlot = 2;
}

static void winStage()
{
    // Opens its panel itself, because the level change from 20 to 21 is handed to it as arguments.
    endBattle(kStageBattle, 0);
    openPanel(&UiDuplicateResultSuccessPanel::setPlayerLevelUpInfo, 20, 21);
}

static void winCapture()
{
    lookAtSlot();
    endBattle(kCaptureBattle, 0);
    // Assigning the whole record puts the members not named here back to their defaults, so
    // nothing stays from a barbarian battle, which uses the same record.
    battle().countryFinish = { .end = kEnemyWithdrew,
        .outcome = kOutcome,
        .guardCount = 2,
        .quarterCount = 1,
        .streak = 3,
        .deadline = inSeconds(30) };
}

static void beatBandits()
{
    endBattle(kBanditBattle, 0);
    battle().banditFinish = { .outcome = kOutcome };
}

static void loseToBarbarians()
{
    endBattle(kBarbarianBattle, 1);
    battle().countryFinish = { .result = 1, .side = 1, .outcome = kOutcome };
}

static void winContest()
{
    endBattle(kContendBattle, 0);
    battle().contendFinish = { .names = { "Wilma Oak", "Ilse Brook" },
        .portraits = { 8, 2 },
        .peerages = { 5, 3 },
        .contestLevels = { 3, 2 },
        .outcome = kOutcome,
        .streak = 2 };
}

static void watchCapture()
{
    lookAtSlot();
    endBattle(kWatchedBattle, 0);
    // The player's battle type says that he is watching; the layout says what kind of battle he
    // watches.
    countryWar().watchLayout.battleKind = kCaptureBattle;
    countryWar().watchFinish = { .camps = { 1, 2 },
        .portraits = { 8, 4 },
        .names = { "Wilma Oak", "Ruben Clay" },
        .outcome = kOutcome,
        .guardCount = 2,
        .quarterCount = 1,
        .streak = 12,
        .deadline = inSeconds(30) };
}

static void prepareCapture()
{
    battle().preparationLayout = { .names = { "Wilma Oak", "Ruben Clay" },
        .portraits = { 8, 4 },
        .officialTypes = { 4, 6 },
        .fightings = { 26'000, 29'000 },
        .startTime = inSeconds(75) };
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiDuplicateResultSuccessPanel, .open = &winStage },
    { .kind = kUiDuplicateResultFailPanel, .prepare = [] { endBattle(kStageBattle, 1); } },
    { .kind = kUiPvpBattleResultPanel, .prepare = [] { endBattle(kArenaBattle, 0); } },
    { .kind = kUiCaptureBattleResultPanel, .name = "Bandits", .prepare = &beatBandits },
    { .kind = kUiCaptureBattleResultPanel, .name = "Barbarians", .prepare = &loseToBarbarians },
    { .kind = kUiCaptureBattleResultSequencePanel, .stage = kCountryWarStage, .prepare = &winCapture },
    { .kind = kUiContendBattleResultPanel, .prepare = &winContest },
    { .kind = kUiWatchBattleResultPanel, .stage = kCountryWarStage, .prepare = &watchCapture },
    { .kind = kUiWatchBattleWaitPanel, .prepare = &prepareCapture },
};
