#include "Game/Framework/BlurNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/ArenaPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/FortunePanel/Kinds.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroListPanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/RankingPanel/Kinds.h"
#include "Game/Ui/SettingPanel/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "bench/EnteredGame.h"
#include "bench/RunningGame.h"
#include "engine/layout/LayoutFile.h"
#include "engine/picture/Texture.h"
#include "engine/text/GlyphAtlas.h"
#include "sample/openings/Opening.h"

#include <malloc.h>

namespace {

using sample::Opening;

void load(int stage) { GameManager::getInstance()->loadStage(stage, GameManager::getInstance()->getcurrStage()); }
void enterBattle() { DuplicateProcessor::sharedDuplicateProcessor()->requestEnterDuplicate(); }

void open(const Opening& opening)
{
    if (opening.open)
        opening.open();
    else
        openPanel(opening.kind);
}

void close(int kind)
{
    if (UiManager::getInstance()->isUiInStack(kind))
        UiManager::getInstance()->closeNormalPanels();
    closePanel(kind);
}

// --- Panels ---

constexpr float kFlightSeconds = 5; // over the map, to the capital

/// The opening with its first frame and the decoding of its sheets, or the frame that an answer fills it in, if that
/// takes longer.
double timeOpening(EnteredGame& game, const Opening& opening)
{
    close(opening.kind);
    game.play(1); // its sheets are given back
    const double start = getProcessorTime();
    open(opening);
    timeFrame();
    const double took = getProcessorTime() - start;
    return std::max(took, game.settle());
}

/// Entering takes longer than all else here, so one game serves until an opening has changed it.
std::optional<EnteredGame> sharedGame;
bool isSpoilt = false;

/// In the opening's stage, and without what other panels have left in the caches.
EnteredGame& prepare(const Opening& opening)
{
    if (!sharedGame || isSpoilt)
        sharedGame.emplace();
    sharedGame->goToStage(opening.stage);
    if (opening.prepare) {
        opening.prepare();
        sharedGame->settle();
    }
    isSpoilt = opening.prepare || isPanelOpen(opening.kind);
    sharedGame->play(opening.stage == kManorStage ? 1 : kFlightSeconds);
    engine::purgeLayouts();
    engine::textures::removeUnused();
    engine::glyphs::clear();
    return *sharedGame;
}

/// Aims: the first opening 30 ms, a later one 5 ms, a frame 0.3 ms and 60 draw calls; over a blurred picture 15 us.
void panel(benchmark::State& state, const Opening& opening)
{
    EnteredGame& game = prepare(opening);
    const size_t panels = UiManager::getInstance()->getOpenedUis().size();
    state.counters["first"] = timeOpening(game, opening);
    state.counters["later"]
        = std::min({ timeOpening(game, opening), timeOpening(game, opening), timeOpening(game, opening) });
    measureFrames(state);
    state.counters["blurs"] = GameManager::getInstance()->getBlurNode()->isActive();
    close(opening.kind);
    isSpoilt |= UiManager::getInstance()->getOpenedUis().size() != panels;
}

// --- Stages ---

constexpr struct Switch {
    const char* name;
    int stage;
} kSwitches[] = { { "map", kCountryWarStage }, { "battle", kBattleStage }, { "hegemony", kHegemonyStage },
    { "versus", kVersusStage }, { "mapEditor", kCountryWarEditStage }, { "roadEditor", kCountryWarEditRoadStage },
    { "resourceEditor", kCountryWarEditResourceStage }, { "ambushEditor", kCountryWarEditAmbushStage },
    { "cityEditor", kCountryWarEditCityStage }, { "testBattle", kTestBattleStage }, { "login", kLoginStage } };

void timeSwitch(benchmark::State& state, EnteredGame& game, int stage, const std::string& counter)
{
    const double start = getProcessorTime();
    stage == kBattleStage ? enterBattle() : load(stage);
    const double leaving = getProcessorTime() - start;
    state.counters[counter + "Frame"] = std::max(leaving, game.settle());
    state.counters[counter] = getProcessorTime() - start;
    if (!GameManager::getInstance()->isInStage(stage))
        state.SkipWithError("the stage does not start");
}

/// From the home city and back. Aims: 500 ms of processor time, and no frame above 50 ms.
void stage(benchmark::State& state, const Switch& way)
{
    EnteredGame game(EnteredGame::Pace::Real);
    game.goToStage(kManorStage);
    for (auto _ : state) {
        timeSwitch(state, game, way.stage, "there");
        if (way.stage != kLoginStage)
            timeSwitch(state, game, kManorStage, "back");
    }
}

// --- Memory ---

constexpr int kRounds = 10;
constexpr int kPanelsOfARound[] = { kUiHeroListPanel, kUiHeroOperatePanel, kUiItemOperatePanel, kUiHeroDeployPanel,
    kUiDuplicateMainPanel, kUiArenaPanel, kUiRankingPanel, kUiShopPanel, kUiMailPanel, kUiSettingPanel,
    kUiPlayerDetailPanel, kUiHandBookPanel, kUiFriendPanel, kUiActivityPanel, kUiBuildingBarrackPanel,
    kUiNationMainPanel, kUiDrawCardMainPanel, kUiTaskPanel, kUiMarketPanel, kUiFortunePanel };

void playRound(EnteredGame& game)
{
    game.goToStage(kCountryWarStage);
    game.goToStage(kManorStage);
    enterBattle();
    game.settle();
    game.goToStage(kManorStage);
    for (const int kind : kPanelsOfARound) {
        open(sample::openingsOf(kind).front());
        game.settle();
        close(kind);
    }
    game.play(3);
}

/// Of the whole program: the stand-in server's and the painter's too.
double getHeapBytes()
{
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd);
}

benchmark::Counter inBytes(double count) { return { count, {}, benchmark::Counter::kIs1024 }; }
double getTextureBytes() { return static_cast<double>(engine::textures::getBytes()); }

/// Aim: the last round leaves memory and textures where the first left them.
void rounds(benchmark::State& state)
{
    EnteredGame game;
    playRound(game);
    const double heap = getHeapBytes(), textures = getTextureBytes();
    for (auto _ : state)
        playRound(game);
    state.counters["heap"] = inBytes(heap);
    state.counters["heapGrowth"] = inBytes(getHeapBytes() - heap);
    state.counters["textures"] = inBytes(textures);
    state.counters["textureGrowth"] = inBytes(getTextureBytes() - textures);
}
BENCHMARK(rounds)->Iterations(kRounds - 1)->Unit(benchmark::kMillisecond);

/// The sheets that are always loaded. Aim: 40 MB.
void commonSheets(benchmark::State& state)
{
    const RunningGame game;
    GameManager::getInstance()->unloadCommonResource();
    const double without = getTextureBytes();
    for (auto _ : state)
        GameManager::loadCommonResource();
    state.counters["textures"] = inBytes(getTextureBytes() - without);
}
BENCHMARK(commonSheets)->Iterations(1)->Unit(benchmark::kMillisecond);

bool hasClass(int kind)
{
    UiTemplate* made = createUi(kind);
    if (made)
        made->release();
    return made != nullptr;
}

/// On a virtual machine the first touch of a page can cost many times what the game does with it, and never the same
/// twice. So all pages are touched before anything is measured, and none is given back.
void warmHeap()
{
    constexpr int kBytes = 400 << 20;
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, 4 * kBytes);
    std::vector<char> pages(kBytes, 1);
    benchmark::DoNotOptimize(pages.data());
}

void registerTables()
{
    constexpr int kFrames = 200;
    const auto add = [](const std::string& name, auto* function, const auto& row) {
        return benchmark::RegisterBenchmark(name.c_str(), function, row);
    };
    for (const Switch& way : kSwitches)
        add(std::string("stage/") + way.name, stage, way)->Iterations(1)->Unit(benchmark::kMillisecond);
    for (int kind = 0; kind < kUiKindCount; ++kind) {
        const std::string layout = std::filesystem::path(findUiConfig(kind)->layoutFile).stem();
        for (const Opening& opening : hasClass(kind) ? sample::openingsOf(kind) : std::vector<Opening>())
            add("panel/" + std::to_string(kind) + opening.name + "/" + layout, panel, opening)
                ->Iterations(kFrames)
                ->Unit(benchmark::kMicrosecond);
    }
}

} // namespace

int main(int count, char** arguments)
{
    registerTables(); // not before: panels and openings register themselves in any order
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments))
        return 1;
    warmHeap();
    benchmark::RunSpecifiedBenchmarks();
    sharedGame.reset();
}
