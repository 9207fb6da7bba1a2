#include "Game/Protocol/NationProcessor.h"
#include "Game/Ui/NationPanel/UiNationPeerageChapter.h"
#include "Game/Ui/NationPanel/UiNationPeerageLevelUp.h"
#include "Game/Ui/NationPanel/UiNationPeerageRankingLookupPanel.h"
#include "sample/openings/Opening.h"

static NationProcessor& nation() { return *NationProcessor::sharedNationProcessor(); }

static void openPlayersOfRank()
{
    static constexpr int kBaron = 4;
    openPanel(&UiNationPeerageRankingLookupPanel::setPeerageLevel, kBaron);
    nation().requestPeeragePlayer(kBaron);
}

static void openRise()
{
    const S2CCommonAwardResult rise { .awards = { { 1, 7, 1 }, { 1, 1021, 2 }, { 200, 4, 40'000 } } };
    openPanel(&UiNationPeerageLevelUp::refreshPanel, &rise);
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiNationPeerageRankingLookupPanel,
        .prepare = [] { nation().requestPeerageCount(); },
        .open = openPlayersOfRank },
    { .kind = kUiNationPeerageChapter,
        .open = [] { openPanel(&UiNationPeerageChapter::refreshPanelByPeerage, UiNationPeerageChapter::kOwnRank); } },
    { .kind = kUiNationPeerageLevelUp, .open = openRise },
};
