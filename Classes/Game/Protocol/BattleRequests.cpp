/*
 * Sends the player's battle requests: a team setting out, its deployment, attacks and defences,
 * continued captures, watching, skills and retreats. A request that opens a battle first records
 * its kind in User, with the role or capture flags where they matter, and then sends its record.
 * The later steps of the same battle only send, so they rely on what the opening request stored.
 * Where capture and versus share a method, isOnVersusMap() picks the request id at the moment of
 * sending.
 */
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"

static void setBattle(BattleKind kind) { user().setCurrentBattleType(kind); }

/// A refused defence, or the battles before, must not tell how this one begins.
static void setAttack(BattleKind kind)
{
    setBattle(kind);
    // Only the capture and versus dispatches come through here; the other dispatches leave both
    // flags as they were.
    user().setIsCaptureProtect(false);
    user().setIsCaptureConsecBattle(false);
}

static void setRobbery(BattleKind kind, bool isRobber)
{
    // Attacker and defender of a convoy, transfer, gathering or encampment share one battle kind,
    // so the flag alone tells the roles apart. It is written for both, or a defence after a raid
    // would still count as a raid.
    setBattle(kind);
    user().setIsRobber(isRobber);
}

// --- A team goes to a battle ---

/// Without a target the id stands in its place, and only the heroes that there are get sent.
static void sendDispatch(int id, int group, int mission)
{
    RequestDispatch request { .id = id, .targetId = id, .group = group, .count = 0, .heroes = {} };
    // copyTeam fills the heroes in place and returns how many there are. The count must be stored
    // before the next line, which derives the length from it.
    request.count = copyTeam(mission, request.heroes);
    // The head takes 16 bytes and each hero 12, so a team of three is sent as 52 bytes and a full
    // team of five as 76.
    sendRecord(request, offsetof(RequestDispatch, heroes) + static_cast<size_t>(request.count) * sizeof(DeployedHero));
}

// Four numbers choose this overload, three the one above. All are plain integers, so a target and
// a group in the wrong order would still compile.
static void sendDispatch(int id, int targetId, int group, int mission)
{
    RequestDispatch request { .id = id, .targetId = targetId, .group = group, .count = 0, .heroes = {} };
    request.count = copyTeam(mission, request.heroes);
    // The length is not cut to the team here: empty hero slots go out too, and count tells how
    // many are filled.
    sendRecord(request);
}

void BattleProcessor::requestCaptureDispatchFinish(int group)
{
    setAttack(kCaptureBattle);
    sendDispatch(133, group, kAttackMission);
}

void BattleProcessor::requestBarbarianDispatchFinish(int group)
{
    setBattle(kBarbarianBattle);
    sendDispatch(194, group, kBarbarianMission);
}

void BattleProcessor::requestTransferRobDispatchFinish(int targetId, int group)
{
    setRobbery(kTransferBattle, true);
    sendDispatch(253, targetId, group, kAttackMission);
}

void BattleProcessor::requestBanditDispatchFinish(int targetId, int group)
{
    setBattle(kBanditBattle);
    sendDispatch(270, targetId, group, kBanditMission);
}

void BattleProcessor::requestMercenaryBorrowDispathFinish(int group)
{
    setBattle(kMercenaryBattle);
    sendDispatch(336, group, kMercenaryMission);
}

void BattleProcessor::requestVersusDispatchFinish(int group)
{
    setAttack(kVersusBattle);
    sendDispatch(412, group, kAttackMission);
}

void BattleProcessor::requestEncampRobDispatchFinish(int targetId, int group)
{
    setRobbery(kEncampBattle, true);
    sendDispatch(426, targetId, group, kAttackMission);
}

// --- It stands on the board ---

void BattleProcessor::requestCaptureDeployFinish() { sendDeploy(134, kAttackMission); }
void BattleProcessor::requestCaptureContinueDeploy() { sendDeploy(136, kAttackMission); }
void BattleProcessor::requestConvoyRobDeployFinish() { sendDeploy(181, kMainMission); }
void BattleProcessor::requestBarbarianDeployFinish() { sendDeploy(195, kAttackMission); }
void BattleProcessor::requestTransferRobChallengeBattleDeployFinish() { sendDeploy(254, kAttackMission); }
void BattleProcessor::requestBanditDeployFinish() { sendDeploy(271, kBanditMission); }
void BattleProcessor::requestMercenaryBorrowDeployFinish() { sendDeploy(337, kMercenaryMission); }
void BattleProcessor::requestVersusDeployFinish() { sendDeploy(413, kVersusMission); }
void BattleProcessor::requestVersusContinueDeploy() { sendDeploy(415, kVersusMission); }
void BattleProcessor::requestEncampRobChallengeBattleDeployFinish() { sendDeploy(427, kAttackMission); }

// --- Attack and defence ---

void BattleProcessor::requestConvoyChallengeRequest(int convoyId)
{
    setBattle(kConvoyBattle);
    // A convoy raid has no dispatch above that names a mission, so it is set here. It is the same
    // mission from which requestConvoyRobDeployFinish deploys.
    user().setMissionType(kMainMission);
    user().setIsRobber(true);
    sendWords(180, convoyId);
}

void BattleProcessor::requestConvoyProtect(int convoyId)
{
    setRobbery(kConvoyBattle, false);
    sendWords(182, convoyId);
}

void BattleProcessor::requestTransferRobProtect(int transferId)
{
    setRobbery(kTransferBattle, false);
    sendWords(255, transferId);
}

void BattleProcessor::requestResourceGatherRobAttach(int gatherId)
{
    setRobbery(kGatherBattle, true);
    sendWords(264, gatherId);
}

void BattleProcessor::requestResourceGatherRobProtect(int gatherId)
{
    setRobbery(kGatherBattle, false);
    sendWords(266, gatherId);
}

void BattleProcessor::requestEncampRobProtect(int encampId)
{
    setRobbery(kEncampBattle, false);
    sendWords(428, encampId);
}

void BattleProcessor::requestCaptureRobProtect()
{
    // The stored kind and the request id follow the same test and have to agree: versus goes with
    // 418, capture with 258. The ready request below keeps to the pairing with 419 and 259.
    setBattle(isOnVersusMap() ? kVersusBattle : kCaptureBattle);
    sendWords(isOnVersusMap() ? 418 : 258, 0);
}

void BattleProcessor::requestCaptureRobProtectReady() { sendWords(isOnVersusMap() ? 419 : 259, 0); }
void BattleProcessor::requestConvoyProtectReady() { sendWords(183, 0); }
void BattleProcessor::requestTransferRobProtectReady() { sendWords(256, 0); }
void BattleProcessor::requestResourceGatherRobAttachReady() { sendWords(265, 0); }
void BattleProcessor::requestResourceGatherRobProtectReady() { sendWords(267, 0); }
void BattleProcessor::requestEncampRobProtectReady() { sendWords(429, 0); }

// --- Captures one after the other ---

void BattleProcessor::requestCaptureContinueBattle() { sendWords(135, 0); }
void BattleProcessor::requestCaptureContinueBattleCancel() { sendWords(137, 0); }
void BattleProcessor::requestCaptureContinueDeployCancel() { sendWords(138, 0); }
// Unlike defence and retreat, continued captures do not ask isOnVersusMap(); the caller must
// choose between the capture and the versus methods.
void BattleProcessor::requestVersusContinueBattle() { sendWords(414, 0); }
void BattleProcessor::requestVersusContinueBattleCancel() { sendWords(416, 0); }
void BattleProcessor::requestVersusContinueDeployCancel() { sendWords(417, 0); }

void BattleProcessor::requestCaptureWatcherEnterEnterPreparation()
{
    // City and slot are read at the time of the call, so countryWar() must already point to the
    // battle that is to be watched.
    sendWords(154, countryWar().currentCityId, countryWar().currentSlot);
}

void BattleProcessor::requestCaptureWatcherLeavePreparation() { sendWords(155, 0); }

// --- During the battle ---

void BattleProcessor::requestCastHeroSkill(int heroId) { sendWords(8, heroId); }
void BattleProcessor::requestAutoSkill(int isOn) { sendWords(9, isOn); }
void BattleProcessor::requestCaptureBattleRetreat() { sendWords(isOnVersusMap() ? 420 : 260, 0); }
void BattleProcessor::requestConvoyBattleRetreat() { sendWords(184, 0); }
void BattleProcessor::requestBarbarianBattleRetreat() { sendWords(196, 0); }
void BattleProcessor::requestTransferBattleRetreat() { sendWords(257, 0); }
void BattleProcessor::requestResourceGatherRobRetreat() { sendWords(268, 0); }
void BattleProcessor::requestBanditBattleRetreat() { sendWords(272, 0); }
void BattleProcessor::requestEncampBattleRetreat() { sendWords(430, 0); }
