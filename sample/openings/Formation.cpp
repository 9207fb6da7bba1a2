/*
 * Registers openings for the hero deployment panel under several missions, and for renaming a
 * group. A DeployOrder collects the settings, openFormation unpacks it into bindData and sets the
 * action button afterwards. Fields that an order leaves out keep their defaults.
 */
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/HeroDeployPanel/UiHeroGroupReNamePanel.h"
#include "sample/openings/Opening.h"

// Looked up at each call, because the city depends on the camp in the player's role.
static int capital()
{
    return CountryWarProcessor::sharedCountryWarProcessor()->getCapitalCityConfigId(
        PlayerProcessor::sharedPlayerProcessor()->role.camp);
}

static void openFormation(
    const DeployOrder& order, UiHeroDeployPanel::actionBtnMode mode = UiHeroDeployPanel::kSaveMode)
{
    // The mode is set only on a panel that opened. It is saving unless the caller says otherwise,
    // as the bandit attack does with kFightMode.
    if (auto* panel = openPanel(&UiHeroDeployPanel::bindData, order.mission, order.battleType, order.cityId,
            order.slotId, order.param, order.param2, order.boundGroup))
        panel->setActionButtonMode(mode);
}

static void openBanditAttack()
{
    openFormation({ .mission = kBanditMission, .battleType = kBanditBattle, .cityId = capital(), .boundGroup = 1 },
        UiHeroDeployPanel::kFightMode);
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiHeroDeployPanel, .name = "Campaign", .open = [] { openFormation({ kMainMission, kStageBattle }); } },
    { .kind = kUiHeroDeployPanel,
        .name = "Group",
        .open = [] { openPanel(&UiHeroDeployPanel::enableEditHeroGroupMode, 1); } },
    { .kind = kUiHeroDeployPanel, .name = "Bandits", .stage = kCountryWarStage, .open = openBanditAttack },
    { .kind = kUiHeroDeployPanel,
        .name = "Carry",
        .stage = kCountryWarStage,
        .open =
            [] {
                // With a capital of 101, city and param are both 101 and param2 is 102, so the two
                // params name different cities.
                openFormation(
                    { .mission = kCarryMission, .cityId = capital(), .param = capital(), .param2 = capital() + 1 });
            } },
    { .kind = kUiHeroDeployPanel,
        .name = "Contest",
        .prepare = [] { ContendProcessor::sharedContendProcessor()->requestContendOptionHeros(); },
        .open = [] { openFormation({ kContestMission, kContendBattle }); } },
    { .kind = kUiHeroGroupReNamePanel, .open = [] { openPanel(&UiHeroGroupReNamePanel::setGroupId, 1); } },
};
