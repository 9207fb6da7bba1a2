/*
 * Registers openers for the peerage, technology and strategy panels of the nation. Where a panel
 * shows server data, the prepare step requests it and the open step runs once the answer is in.
 * The level-up panel needs no request, as its awards are made up here.
 */
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/UiNationPeerageChapter.h"
#include "Game/Ui/NationPanel/UiNationPeerageLevelUp.h"
#include "Game/Ui/NationPanel/UiNationPeerageRankingLookupPanel.h"
#include "Game/Ui/NationPanel/UiNationStrategyMap.h"
#include "Game/Ui/NationPanel/UiNationStrategyTargetSelectCityPanel.h"
#include "Game/Ui/NationPanel/UiNationTechDonatePanel.h"
#include "sample/openings/Opening.h"

static void openPlayersOfRank()
{
    static constexpr int kBaron = 4;
    openPanel(&UiNationPeerageRankingLookupPanel::lookUp, kBaron);
}

// The awards are laid out by column: the first of each row belong together, giving 1/1/200, then
// 7/1021/4, then 1/2/40,000. The panel gets the address of a local, which ends with this function.
static void openRise()
{
    const S2CCommonAwardResult rise { .awards = { { 1, 7, 1 }, { 1, 1021, 2 }, { 200, 4, 40'000 } } };
    openPanel(&UiNationPeerageLevelUp::refreshPanel, &rise);
}

// The donation entry dereferences the first technology, so its prepare request must have filled
// the list with at least one.
static const sample::RegisterOpenings kOpenings {
    { .kind = kUiNationPeerageRankingLookupPanel,
        .prepare = [] { nations().requestPeerageCount(); },
        .open = openPlayersOfRank },
    { .kind = kUiNationPeerageChapter,
        .open = [] { openPanel(&UiNationPeerageChapter::refreshPanelByPeerage, UiNationPeerageChapter::kOwnRank); } },
    { .kind = kUiNationPeerageLevelUp, .open = openRise },
    { .kind = kUiNationTechDonatePanel,
        .prepare = [] { guild().requestGuildTechList(); },
        .open = [] { openPanel(&UiNationTechDonatePanel::bindData, *guild().techs.begin()); } },
    { .kind = kUiNationStrategyMap,
        .prepare = [] { guild().requestStrategyUnits(); },
        .open = [] { openPanel(&UiNationStrategyMap::setUnitType, 1); } },
    { .kind = kUiNationStrategyTargetSelectCityPanel,
        .open = [] { openPanel(&UiNationStrategyTargetSelectCityPanel::setUnitType, 1); } },
};
