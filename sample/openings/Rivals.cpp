/*
 * Registers openers for the convoy, contest and versus panels. Much of what they show exists only
 * after the player has acted, so the prepare steps create, join or enter something through the
 * processors, and the open steps then read what came back. Entries without an open function are
 * opened by their kind, so for them the prepared state alone makes the difference.
 */
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/ContendPanel/UiContendRecordPanel.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupRoberListPanel.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupTroopInfoPanel.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/VersusPanel/Kinds.h"
#include "sample/openings/Opening.h"

// Convoys, the contest and the versus event.

static constexpr int kListedGroup = 1;

// The group must be created before it can be dispatched, so the requests go out in this order.
// Creating passes -1 where joining passes the id of a listed group.
static void startConvoy()
{
    convoys().requestConvoyGroupOp(kCreateGroup, -1);
    convoys().requestConvoyGroupDispatch(2);
}

// Runs after the prepare step has asked for the group list. The request for the members goes out
// just before the panel opens, not in the prepare step.
static void showMembers()
{
    convoys().requestConvoyGroupMemberInfo(kListedGroup);
    openPanel(kUiConvoyGroupMemberListPanel);
}

// Puts together the state of a fight that was watched: players, outcome and reward are all stored
// before the panel opens. The awards here go by row, unlike those of S2CCommonAwardResult: 200 of
// money 2, then 10 of money 7. awardCount has to match the number of rows.
static void showWatchedFight()
{
    static constexpr BattleOutcome kOutcome { .awards = { { kAwardMoney, 2, 200 }, { kAwardMoney, 7, 10 } },
        .awardCount = 2 };
    // Takes the contest's players as the watched ones, after the prepare step has entered the
    // contest.
    contest().watchedPlayers = contest().players;
    countryWar().watchFinish.outcome = kOutcome;
    battle().reward.take(kOutcome.awards, kOutcome.awardCount);
    openPanel(kUiContendWatchBattleResultPanel);
}

// The troop entry takes the first convoy on the map and the robber entry the first award, so
// neither list may be empty when it is read.
static const sample::RegisterOpenings kOpenings {
    { .kind = kUiConvoyGroupPanel, .name = "Alone", .stage = kCountryWarStage },
    { .kind = kUiConvoyGroupPanel,
        .name = "Member",
        .stage = kCountryWarStage,
        .prepare = [] { convoys().requestConvoyGroupOp(kJoinGroup, kListedGroup); } },
    { .kind = kUiConvoyGroupPanel, .name = "UnderWay", .stage = kCountryWarStage, .prepare = &startConvoy },
    { .kind = kUiConvoyGroupTroopInfoPanel,
        .stage = kCountryWarStage,
        .prepare = [] { countryWar().requestConvoyInfoDetail(countryWar().convoys.begin()->movementId); },
        .open = [] { openPanel(&UiConvoyGroupTroopInfoPanel::setConvoyInfo, convoys().detail); } },
    { .kind = kUiConvoyGroupMemberListPanel,
        .prepare = [] { convoys().requestConvoyGroupList(); },
        .open = &showMembers },
    { .kind = kUiConvoyGroupRoberListPanel,
        .prepare = [] { convoys().requestConvoyGroupAwardList(); },
        .open = [] { openPanel(&UiConvoyGroupRoberListPanel::updatePanelByConvoyId, convoys().awards[0].convoyId); } },
    { .kind = kUiContendRecordPanel,
        .open = [] { openPanel(&UiContendRecordPanel::setPanelType, UiContendRecordPanel::kAllChallenges); } },
    { .kind = kUiContendWatchBattleResultPanel,
        .prepare = [] { contest().requestContendEnterContend(); },
        .open = &showWatchedFight },
    { .kind = kUiVersusCombatPanel,
        .prepare =
            [] {
                VersusProcessor::sharedVersusProcessor()->requestVersusInfo();
                VersusProcessor::sharedVersusProcessor()->requestVersusSituationInfo();
            } },
};
