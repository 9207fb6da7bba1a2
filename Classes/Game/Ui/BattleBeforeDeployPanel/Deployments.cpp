/*
 * Maps a battle type to the row that tells who the enemy is, which team is edited, how the order
 * is sent and how the player withdraws. The rows hold plain function pointers, so their lambdas
 * capture nothing and read the current opponent, slot or convoy from the processors when they are
 * called. deploymentOf() finds the row or falls back on one that has no order. Each row has a
 * cancel, so callers may call it without a check, while finish and enemyName can be null.
 */
#include "Game/Ui/BattleBeforeDeployPanel/Deployments.h"

#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BattlePanel/BattleRules.h"
#include "Game/Ui/DialogPanel/Kinds.h"
#include "Game/Ui/DialogPanel/UiDialogPanel.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/Screen.h"

namespace {

// --- Who the enemy is ---

std::string nameOf(const TextValue& field) { return field.toString(); }

// The side whose id is not the player's own is the opponent: if he is side 1, names[0] is
// returned.
std::string contestOpponent()
{
    const S2CContendPlayers& players = contest().players;
    for (int side = 0; side < 2; ++side)
        if (players.playerIds[side] != player().role.playerId)
            return nameOf(players.names[side]);
    return "";
}

std::string convoyOwner()
{
    // A convoy that is no longer found gives an empty name.
    const ConvoyMovement* convoy = countryWar().getConvoyMovementById(user().getConvoyIDParam());
    return convoy ? nameOf(convoy->ownerName) : "";
}

// Looks for the current slot in the current city; an unknown city or slot gives an empty name,
// which the deployment panel hides in a capture battle.
std::string slotHolder()
{
    if (const S2CCountryCityInfo* city = countryWar().getCountryCityInfoByCityId(countryWar().currentCityId))
        for (const CountrySlot& slot : city->slots)
            if (slot.slotId == countryWar().currentSlot)
                return nameOf(slot.holderName);
    return "";
}

// --- To the battle, and away from it ---

/// A stage that was never won begins with a talk, which sends the order when it ends.
void beginStage()
{
    constexpr int kTalkBeforeStage = 2;
    // With any status but kStageOpen the order goes out at once; otherwise the dialog takes over
    // and nothing is sent here.
    if (campaign().getStageStatus(campaign().currentChapter, campaign().currentStage) != kStageOpen)
        campaign().requestDuplicateDeployFinish();
    else if (auto* dialog = openPanel<UiDialogPanel>(kUiDialogPanel))
        dialog->setDialogType(kTalkBeforeStage);
}

int toManor() { return kManorStage; }

// Restores the map and hands the stage back, so that a cancel can end with it and the panel can
// load that stage next.
int toMap(int stage)
{
    restoreMap(stage, true, true);
    return stage;
}

int leaveContest()
{
    contest().requestContendDeployCancel();
    // The contest can be entered from several stages. The manor and the country war map have their
    // view restored first; any other stage is returned as it is.
    const int stage = getStageBeforeBattle();
    if (stage == kManorStage)
        restoreManor(true);
    return stage == kCountryWarStage ? toMap(stage) : stage;
}

// Fields that a row leaves out keep the defaults of Deployment: mission 0, no flags, no order. The
// battle type is the key, and the first match wins, so a type belongs in one row only.
constexpr Deployment kDeployments[] = {
    { .battleType = kStageBattle,
        .enemyName = stageName,
        .finish = beginStage,
        .cancel =
            [] {
                campaign().requestDuplicateDeployCancel();
                return toManor();
            } },
    { .battleType = kSpecialStageBattle,
        .mission = kExpeditionMission,
        .enemyName = [] { return battleTitle(kSpecialStageBattle); },
        .finish = [] { campaign().requestDuplicateSpecialDeployFinish(); },
        .cancel =
            [] {
                campaign().requestDuplicateSpecialDeployCancel();
                return toManor();
            } },
    { .battleType = kArenaBattle,
        .isDuel = true,
        .enemyName = [] { return nameOf(arena().currentOpponent.name); },
        .finish = [] { arena().requestFinishDeploy(); },
        .cancel =
            [] {
                arena().requestCancelChallenge();
                return toManor();
            } },
    { .battleType = kFriendBattle,
        .isDuel = true,
        .waitsForOpponent = true,
        .enemyName = [] { return nameOf(friends().opponent.name); },
        .finish = [] { friends().requestPVPDeployFinish(); },
        .cancel =
            [] {
                friends().requestPVPDeployCancel();
                // A duel with a friend goes back to the stage that was there before it, with no
                // map to restore.
                return getStageBeforeBattle();
            } },
    { .battleType = kContendBattle,
        .mission = kContestMission,
        .isDuel = true,
        .waitsForOpponent = true,
        .hasCountdown = true,
        .enemyName = contestOpponent,
        .finish = [] { contest().requestContendDeployFinish(); },
        .cancel = leaveContest },
    { .battleType = kNationBattle,
        .isDuel = true,
        .enemyName = [] { return nameOf(nations().challengeTarget.playerName); },
        .finish = [] { nations().requestFinishDeploy(); },
        .cancel =
            [] {
                nations().requestCancelChallenge();
                restoreMap(kCountryWarStage, true, true);
                return getStageBeforeBattle();
            } },
    { .battleType = kCaptureBattle,
        .mission = kAttackMission,
        .isDuel = true,
        .hasCountdown = true,
        .enemyName = slotHolder,
        .finish = [] { battle().requestCaptureContinueDeploy(); },
        .cancel =
            [] {
                battle().requestCaptureContinueDeployCancel();
                return toMap(kCountryWarStage);
            } },
    { .battleType = kVersusBattle,
        .mission = kVersusMission,
        .enemyName = slotHolder,
        .finish = [] { battle().requestVersusContinueDeploy(); },
        .cancel =
            [] {
                battle().requestVersusContinueDeployCancel();
                return toMap(kVersusStage);
            } },
    { .battleType = kConvoyBattle, .enemyName = convoyOwner, .cancel = toManor },
};

} // namespace

const Deployment& deploymentOf(int battleType)
{
    // Static, because a reference to it is returned. Its enemyName is null, so the panel leaves
    // names and background alone, and its finish is null, so nothing is sent.
    static constexpr Deployment kNone { .cancel = toManor };
    const auto* found = std::ranges::find(kDeployments, battleType, &Deployment::battleType);
    return found == std::end(kDeployments) ? kNone : *found;
}

std::string deploymentTitle(int battleType)
{
    // Capture and versus battles are fought over a city and bear its name; the others are named by
    // their type.
    if (battleType != kCaptureBattle && battleType != kVersusBattle)
        return battleTitle(battleType);
    return nameOfRow<CityConfig>(countryWar().currentCityId);
}
