/*
 * Measures the battle stage with 18 troops, nine on each side. FullBoard fills the deploy lists,
 * loads the stage, plays until it is there, then has the deployment posted and lets it run. The
 * benchmarks add their own load to that board. Three of them time 3,000 frames each; the last
 * plays a whole battle once and reports its longest frames as counters.
 */
#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/BloodContainer.h"
#include "Game/Battle/Soldier.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/Post.h"
#include "bench/EnteredGame.h"
#include "engine/picture/Texture.h"

namespace {

constexpr int kFrames = 3000;
constexpr int kTroops = 18, kEffects = 30, kNumbers = 20;
constexpr int kNumberAnimation = 3;

// Troop ids start at 1, and an index past the end wraps: 18 finds troop 1 again. The result is
// dereferenced unchecked, so the board must be deployed first.
Troop& troop(int index) { return *TroopContainer::sharedTroopContainer()->searchTroopById(index % kTroops + 1); }

/// The battle stage with both sides full: different heroes, and all four kinds of soldiers.
struct FullBoard : EnteredGame {
    double loading = 0, deploying = 0; // the longest frames, in milliseconds

    explicit FullBoard(Pace pace = Pace::Hurried)
        : EnteredGame(pace)
    {
        HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
        for (int i = 0; i < kTroops; ++i) {
            DeployCell& cell = (i < 9 ? heroes.selfDeployList : heroes.enemyDeployList).cells[i % 9];
            // The hero type moves to the next hundred after five: i = 7 gives 101 + 100 + 2 = 203,
            // and the last, i = 17, gives 403.
            cell.item = { .heroId = i + 1,
                .heroType = 101 + i / 5 * 100 + i % 5,
                .soldierLevel = 1,
                .troopId = i + 1,
                .soldiers = 16,
                .maxLife = 3000,
                .life = 3000,
                .speed = 60,
                .row = cell.row,
                .column = cell.column };
        }
        User::sharedUser()->setCurrentBattleType(kBarbarianBattle);
        GameManager::getInstance()->loadStage(kBattleStage);
        // Loading spreads over many frames, so this plays in short steps and keeps the longest
        // frame of them all.
        while (!GameManager::getInstance()->isInStage(kBattleStage))
            loading = std::max(loading, play(0.1f));
        play(0.5f);
        // Scheduled rather than posted here, so that the message goes out within a frame and its
        // work counts in `deploying` below.
        GameManager::getInstance()->getRootScene()->scheduleOnce([](float) { post(kBattleDeployed); }, 0, "deploy");
        BattleProcessor::sharedBattleProcessor()->battleRunning = true;
        deploying = play(2.5f);
    }

    /// Each troop attacks the one that stands opposite.
    static void attack()
    {
        // From 9 on the target wraps: troop(9 + 9) is troop(0) again, so both sides attack.
        for (int i = 0; i < kTroops; ++i) {
            troop(i).goalCell = troop(i).gridPos;
            troop(i).attack(&troop(i + 9));
        }
    }
};

/// Nothing starts: the effects loop, and the numbers rise very slowly.
void crowdedBoard(benchmark::State& state)
{
    FullBoard game;
    // The 30 effects go round the 18 troops: each gets buff 1, and the first 12 get buff 2 as
    // well.
    for (int i = 0; i < kEffects; ++i)
        troop(i).addBuff(i < kTroops ? 1 : 2);
    for (int i = 0; i < kNumbers; ++i)
        troop(i).receiveDamage(120, 3000, i % 2);
    AnimationManager::getInstance()->slowDown(kNumberAnimation, 0.001f);
    // Lets the effects and numbers appear before the clock runs.
    game.play(0.2f);
    measureFrames(state);
}
BENCHMARK(crowdedBoard)->Iterations(kFrames)->Unit(benchmark::kMicrosecond);

/// All strike and shoot, and numbers come and go.
void fightingBoard(benchmark::State& state)
{
    FullBoard game;
    FullBoard::attack();
    int turn = 0;
    measureFrames(state, [&turn] {
        // At most one number is added per frame, and none while 20 are in use, so the load levels
        // off instead of growing.
        if (BloodContainer::sharedBloodContainer()->getUsedCount() < kNumbers)
            troop(++turn).receiveDamage(120, 3000, 0);
    });
}
BENCHMARK(fightingBoard)->Iterations(kFrames)->Unit(benchmark::kMicrosecond);

/// The argument tells whether every soldier changes his action in every frame.
void soldiersChangeAction(benchmark::State& state)
{
    const FullBoard game;
    bool cheers = false;
    measureFrames(state, [&] {
        cheers = !cheers;
        // With argument 0 the loop ends at once, which leaves the same board and callback as a
        // baseline.
        for (int i = 0; i < kTroops && state.range(0); ++i)
            troop(i).forEachSoldier([cheers](Soldier& soldier) { cheers ? soldier.win() : soldier.idle(1); });
    });
}
BENCHMARK(soldiersChangeAction)->Arg(0)->Arg(1)->Iterations(kFrames)->Unit(benchmark::kMicrosecond);

/// The counters are the longest frames in milliseconds, and the pictures that came after the loading screen.
void wayThroughBattle(benchmark::State& state)
{
    for (auto _ : state) {
        FullBoard game(EnteredGame::Pace::Real);
        state.counters["loading"] = game.loading;
        state.counters["deploying"] = game.deploying;
        // Taken after loading and deploying, so that only pictures that the battle itself brings
        // in are counted.
        const size_t bytes = engine::textures::getBytes();
        for (int i = 0; i < kTroops; ++i)
            troop(i).walkTo({ troop(i).gridPos.row, troop(i).gridPos.column + (i < 9 ? 3 : -2) }, { -1, -1 });
        state.counters["marching"] = game.play(3);
        // This stretch has no counter of its own: its longest frame is joined with that of the
        // next four seconds under "fighting".
        FullBoard::attack();
        double longest = game.play(3);
        for (int i = 0; i < kTroops; ++i) {
            troop(i).addPassive(1);
            troop(i).hero->addLauncherEffect();
            // The times rise by a tenth from 1 to 2.7, so that the heroes do not all share one
            // moment.
            troop(i).hero->setCastSkillPrepareTime(1 + static_cast<float>(i) / 10);
            troop(i).receiveDamage(1500, 1500, 1);
        }
        state.counters["fighting"] = std::max(longest, game.play(4));
        // Subtracted as doubles, since the bytes may also have shrunk and an unsigned difference
        // would wrap.
        state.counters["newBytes"] = static_cast<double>(engine::textures::getBytes()) - static_cast<double>(bytes);
    }
}
BENCHMARK(wayThroughBattle)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
