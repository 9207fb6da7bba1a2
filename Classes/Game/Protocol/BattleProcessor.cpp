/*
 * Takes the server's records on a battle's setup, start and end, keeps what they say and posts
 * messages for the screens. Placements go into the deploy lists of the hero bag, and the enemy's
 * or second side's arrival loads the battle stage. The start raises battleRunning, which single
 * troop commands depend on, and every kind of finish goes through finish, which lowers it and
 * replaces the reward. mirrorSide is shared by placement and playback and must be known before
 * either turns a cell. State is stored before the message that announces it, so listeners can read
 * it from here.
 */
#include "Game/Protocol/BattleProcessor.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"

// Both init and clear use this table, so what is registered and what is taken back stay the same.
// Ids 124 and 340 share one handler, as their records have the same layout.
const Incoming<BattleProcessor> BattleProcessor::kIncoming[] = {
    { 22, &BattleProcessor::processSelfDispatchHeros },
    { 23, &BattleProcessor::processEnemyDispatchHeros },
    { 24, &BattleProcessor::processSelfDeployHeros },
    { 25, &BattleProcessor::processEnemyDeployHeros },
    { 26, &BattleProcessor::processTroopCommand },
    { 27, &BattleProcessor::processTroopDamage },
    { 28, &BattleProcessor::processTroopRemedy },
    { 29, &BattleProcessor::processBattleStart },
    { 30, &BattleProcessor::processBattleFinish },
    { 31, &BattleProcessor::processSyncMorale },
    { 33, &BattleProcessor::processCastSkill },
    { 34, &BattleProcessor::processTroopBuff },
    { 35, &BattleProcessor::processAutoSkillFlag },
    { 124, &BattleProcessor::processCountryCaptureBattleFinish },
    { 136, &BattleProcessor::processWatchBattleFinish },
    { 138, &BattleProcessor::processCountryBattleContinueStop },
    { 139, &BattleProcessor::processCountryWatchContinueCancel },
    { 140, &BattleProcessor::processCountryPreparationLayout },
    { 141, &BattleProcessor::processCountryPreparationCancel },
    { 142, &BattleProcessor::processCountryPreparationEnterWather },
    { 143, &BattleProcessor::processCountryPreparationEnterProtect },
    { 159, &BattleProcessor::processTroopPassive },
    { 216, &BattleProcessor::processProtectDeployHeros },
    { 217, &BattleProcessor::processProtectTroopCommands },
    { 238, &BattleProcessor::processBanditDamagePlayerList },
    { 239, &BattleProcessor::processBanditDamageCampList },
    { 240, &BattleProcessor::processBanditDamagePlayerDamage },
    { 308, &BattleProcessor::processContendBattleFinish },
    { 319, &BattleProcessor::processCountryAssaultWatcherToAttach },
    { 320, &BattleProcessor::processCountryAssaultAttachToWatcher },
    { 335, &BattleProcessor::processTroopTactic },
    { 340, &BattleProcessor::processCountryCaptureBattleFinish },
    { 357, &BattleProcessor::processBattleSummonHero },
    { 358, &BattleProcessor::processBattleReviveHero },
    { 359, &BattleProcessor::processBarbarianBattleFinish },
};

BattleProcessor* BattleProcessor::sharedBattleProcessor() { return shared(); }

int BattleProcessor::init()
{
    // Takes back the registrations of an earlier init before the same table goes in again.
    clear();
    registerIncoming(kIncoming);
    battleRunning = moraleSynced = false;
    morale = 0;
    // With -1 the side is undecided, and cells are treated as unturned, since only 1 turns the
    // board.
    mirrorSide = battleResult = battleGrade = -1;
    return 1;
}

void BattleProcessor::clear() { unregisterIncoming(kIncoming); }

// --- Start and end ---

/// Whether the player is the server's first side. False where an earlier record has told the side.
static bool isPlayerFirst(int kind)
{
    // In captures and versus battles the defender is second, in the robbing kinds the robber is
    // first. Both answers rest on flags of the user, which must be set before the battle starts.
    switch (kind) {
    case kStageBattle:
    case kArenaBattle:
    case kSpecialStageBattle:
    case kBarbarianBattle:
    case kBanditBattle:
    case kNationBattle:
        return true;
    case kCaptureBattle:
    case kVersusBattle:
        return !user().getIsCaptureProtect();
    case kConvoyBattle:
    case kTransferBattle:
    case kGatherBattle:
    case kEncampBattle:
        return user().getIsRobber();
    default:
        return false;
    }
}

void BattleProcessor::processBattleStart(unsigned, const void* record, unsigned length)
{
    const auto* start = readRecord<S2CBattleStart>(record, length);
    if (!start)
        return;
    // Only ever sets 0. A watcher, or a defender in a capture, keeps the side he already has: if
    // mirrorSide is 1 it stays 1 and the board stays turned.
    if (user().getCurrentBattleType() != kWatchedBattle && isPlayerFirst(start->kind))
        mirrorSide = 0;
    battleRunning = true;
    // An arena battle runs like the others, but its start is not announced by this message.
    if (start->kind != kArenaBattle)
        post(kBattleStarted, start);
}

// The part that all finishes share. It does not write battleResult: the callers set that from
// their own record, and the finish of a watched battle leaves it unchanged.
void BattleProcessor::finish(int side, int value, int grade, const AwardExtEntry (&awards)[5], int awardCount)
{
    battleRunning = moraleSynced = false;
    mirrorSide = side;
    battleValue = value;
    battleGrade = grade;
    reward.take(awards, awardCount);
}

/// Captures, contests and watched battles have a finish of their own.
static bool hasCommonFinish(int kind)
{
    // A range with exceptions: a new kind with a value between the two bounds has the common
    // finish unless it is excluded here.
    return kind >= kStageBattle && kind <= kNationBattle && kind != kCaptureBattle && kind != 9
        && kind != kContendBattle && kind != kVersusBattle;
}

void BattleProcessor::processBattleFinish(unsigned, const void* record, unsigned length)
{
    const auto* end = readRecord<S2CBattleFinish>(record, length);
    if (!end)
        return;
    finish(0, end->value, end->grade, end->awards, end->awardCount);
    battleResult = end->result;
    // These two must come after finish, because reward.take clears the whole reward, experience
    // included.
    reward.battleExp = end->roleExperience;
    reward.battleExtra = end->heroExperience;
    // The campaign learns of the result before kBattleFinished is posted, so listeners find it up
    // to date.
    if (end->kind == kStageBattle)
        campaign().handleBattleFinish(end->result, end->grade);
    // For the other kinds the result and the reward above are stored all the same; only the
    // message is left out.
    if (!hasCommonFinish(end->kind))
        return;
    // The record is const, so its count is limited in a copy. That copy lives only until this
    // handler returns, so a listener must not hold on to the pointer.
    S2CBattleFinish shown = *end;
    shown.awardCount = std::clamp<int>(shown.awardCount, 0, std::size(shown.awards));
    post(kBattleFinished, &shown);
}

/// The record as it is kept: its counts stay within their arrays.
template <class Finish> static const Finish& keep(Finish& kept, const Finish& arrived)
{
    // Copied first and limited afterwards, so the arrived record stays untouched: a count of 7 is
    // kept as 5, a count of -1 as 0.
    kept = arrived;
    kept.outcome.awardCount = std::clamp(kept.outcome.awardCount, 0, 5);
    for (BattleHeroStat& side : kept.outcome.heroes)
        side.count = std::clamp(side.count, 0, 5);
    return kept;
}

void BattleProcessor::processCountryCaptureBattleFinish(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CCountryBattleFinish>(record, length);
    if (!arrived)
        return;
    // The message points at this member, not at the arrived record, so it can still be read after
    // the handler returns, until the next finish of this type overwrites it.
    const auto& end = keep(countryFinish, *arrived);
    finish(end.side, end.end, 0, end.outcome.awards, end.outcome.awardCount);
    battleResult = end.result;
    post(kCaptureFinished, &end);
}

void BattleProcessor::processBarbarianBattleFinish(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CCountryBanditBattleFinish>(record, length);
    if (!arrived)
        return;
    const auto& end = keep(banditFinish, *arrived);
    // The side comes from the record here, so it also settles mirrorSide anew.
    finish(end.side, end.end, 0, end.outcome.awards, end.outcome.awardCount);
    battleResult = end.result;
    post(kBarbarianFinished, &end);
}

void BattleProcessor::processContendBattleFinish(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CContendBattleFinish>(record, length);
    if (!arrived)
        return;
    const auto& end = keep(contendFinish, *arrived);
    finish(end.side, end.value, 0, end.outcome.awards, end.outcome.awardCount);
    battleResult = end.result;
    // Raised before the post, so that listeners already see the result as pending.
    contest().isResultPending = true;
    post(kContendFinished, &end);
}

void BattleProcessor::processWatchBattleFinish(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CCountryWatcherBattleFinish>(record, length);
    if (!arrived)
        return;
    // Kept with the country war rather than here. A watcher has no side of his own, so finish gets
    // 0 and the board is not turned.
    const auto& end = keep(countryWar().watchFinish, *arrived);
    finish(0, end.end, 0, end.outcome.awards, end.outcome.awardCount);
    post(kWatchedBattleFinished, &end);
}

// Resets the experience too, and then gives every place an extra of 1, also the empty ones.
void BattleReward::clear()
{
    *this = {};
    for (AwardExtEntry& award : awards)
        award.extra = 1;
}

void BattleReward::take(const AwardExtEntry (&entries)[5], int count)
{
    // Clearing first leaves the places behind the new count empty, and add relies on that to find
    // room. Counts outside 0 to 5 are limited before the copy.
    clear();
    awardCount = std::clamp(count, 0, 5);
    std::copy_n(entries, awardCount, awards);
}

void BattleReward::add(const AwardExtEntry& award)
{
    // A type below 1 marks an empty place, so such an award would leave nothing behind.
    if (award.type < 1)
        return;
    // Merging is tried only with the counted awards, and awardCount is not raised. With a count of
    // 2, a first new award goes to place 2 and the next to place 3, even if both are alike. When
    // no place is free the award is dropped.
    AwardExtEntry* const counted = awards + awardCount;
    if (std::any_of(awards, counted, [&award](AwardExtEntry& held) { return HelperUtils::mergeReward(held, award); }))
        return;
    AwardExtEntry* const place
        = std::find_if(counted, std::end(awards), [](const AwardExtEntry& held) { return held.type <= 0; });
    if (place != std::end(awards))
        *place = award;
}

void BattleStatistics::clear() { std::fill(std::begin(items), std::end(items), Item {}); }

BattleStatistics::Item* BattleStatistics::getStatisticsItem(int side, int heroId)
{
    // Side 0 searches items 0 to 4, any other side items 5 to 9. A hero's id must not be negative,
    // since -1 marks a free item.
    for (Item& item : itemsOf(side))
        if (item.heroId == heroId)
            return &item;
    return nullptr;
}

void BattleStatistics::createItem(int side, int heroId)
{
    // A second call for the same hero keeps the values he already has.
    if (getStatisticsItem(side, heroId))
        return;
    // When all five items of the side are taken nothing is created, and getStatisticsItem goes on
    // returning null for this hero.
    for (Item& item : itemsOf(side))
        if (item.heroId < 0) {
            item = { .heroId = heroId };
            return;
        }
}

// --- Who stands where ---

static DeployHeroList& ownTroops() { return heroBag().selfDeployList; }
static DeployHeroList& enemyTroops() { return heroBag().enemyDeployList; }

/// Unlike other lists, one without troops empties the board here. False when none stands there now.
static bool place(DeployHeroList& list, const void* record, unsigned length)
{
    // Checked before anything is cleared, so a record that is refused leaves the earlier placement
    // standing.
    if (!countEntries(record, length, sizeof(DeployHeroItem)))
        return false;
    list.clear();
    return list.replace(record, length);
}

void BattleProcessor::processSelfDispatchHeros(unsigned, const void* record, unsigned length)
{
    place(ownTroops(), record, length);
}

void BattleProcessor::processSelfDeployHeros(unsigned, const void* record, unsigned length)
{
    place(ownTroops(), record, length);
}

void BattleProcessor::processEnemyDispatchHeros(unsigned, const void* record, unsigned length)
{
    // The player's own dispatch only fills its list; it is the enemy's that sets off the loading,
    // and only if troops now stand there.
    if (!place(enemyTroops(), record, length))
        return;
    // Both steps wait 0.05 seconds, and kBattleLoading goes out just before the stage is loaded.
    HelperUtils::performFuntionDelay(
        GameManager::getInstance()->getRootScene(),
        [] {
            post(kBattleLoading);
            GameManager::getInstance()->loadStage(kBattleStage);
        },
        0.05f);
}

void BattleProcessor::processEnemyDeployHeros(unsigned, const void* record, unsigned length)
{
    // During deployment the stage is not loaded again; the message alone tells of the new
    // placement.
    if (place(enemyTroops(), record, length))
        post(kBattleDeployed);
}

static bool isCountryBattle(int kind)
{
    return kind == kCaptureBattle || kind == kConvoyBattle || kind == kTransferBattle || kind == kGatherBattle
        || kind == kVersusBattle || kind == kEncampBattle;
}

void BattleProcessor::processProtectDeployHeros(unsigned, const void* record, unsigned length)
{
    std::vector<DeployHeroItem> troops;
    // The troops are copied because placeSide may mirror them in place, and the record is const.
    if (!copyEntries(record, length, troops, { offsetof(S2CProtectDeploy, count), sizeof(S2CProtectDeploy) }))
        return;
    // The head is read only after copyEntries has accepted the record.
    const auto& head = *static_cast<const S2CProtectDeploy*>(record);
    const int ownSide = countryWar().watchLayout.watchSide;
    // The side counts as the player's own only if the kind is a country battle as well: in a
    // capture with watchSide 1, side 1 fills the own list, while in a bandit battle the same side
    // fills the enemy's.
    placeSide(isCountryBattle(head.kind) && head.side == ownSide, head.side, troops);
}

void BattleProcessor::placeSide(bool isOwn, int side, std::span<DeployHeroItem> troops)
{
    DeployHeroList& list = isOwn ? ownTroops() : enemyTroops();
    list.clear();
    for (DeployHeroItem& troop : troops) {
        // A -1 means that the troop is not on the board. This is tested before mirroring, which
        // works on the same fields and could change the mark.
        if (troop.row == -1 || troop.column == -1)
            continue;
        // Changes the caller's troops, so a span that has been placed once should not be passed in
        // again: it would be turned a second time.
        if (mirrorSide == 1)
            mirror(troop);
        list.add(troop);
    }
    // Loads the stage even when no troop of this side was placed, so side 0 has to be handed over
    // first.
    if (side == 1) // the second side comes last
        GameManager::getInstance()->loadStage(kBattleStage);
}

/// The player wanted to defend: the battle begins, or the map opens again.
static void enterDefence(const void* record, unsigned length)
{
    // The wait ends before the answer is read, so an unreadable one does not leave the player
    // waiting.
    endWait();
    const auto* answer = readRecord<S2CCommonResult>(record, length);
    if (!answer)
        return;
    // Result 0 lets the player in; any other result leads back to the map.
    if (answer->result == 0)
        return post(kBattleDeployed);
    leaveBattleForMap(MapPanels::Restored);
}

void BattleProcessor::processConvoyProtectReady(unsigned, const void* record, unsigned length)
{
    enterDefence(record, length);
}

void BattleProcessor::processTransferRobProtectReady(unsigned, const void* record, unsigned length)
{
    enterDefence(record, length);
}

void BattleProcessor::processCaptureRobProtectReady(unsigned, const void* record, unsigned length)
{
    enterDefence(record, length);
}

void BattleProcessor::processGatherRobProtectReady(unsigned, const void* record, unsigned length)
{
    enterDefence(record, length);
}

// --- Preparation ---

void BattleProcessor::processCountryPreparationLayout(unsigned, const void* record, unsigned length)
{
    if (const auto* layout = readRecord<S2CPreparationLayout>(record, length)) {
        preparationLayout = *layout;
        post(kPreparationArrived);
    }
}

void BattleProcessor::processCountryPreparationCancel(unsigned, const void* record, unsigned length)
{
    // The notice carries nothing that is used here; reading it only makes sure that the record is
    // valid.
    if (readRecord<S2CBattleNotice>(record, length))
        post(kPreparationCancelled);
}

void BattleProcessor::processCountryPreparationEnterWather(unsigned, const void* record, unsigned length)
{
    if (!readRecord<S2CBattleNotice>(record, length))
        return;
    // The user's state is set before the messages go out. processBattleStart later sees
    // kWatchedBattle and leaves mirrorSide alone.
    user().setCurrentBattleType(kWatchedBattle);
    user().setIsCaptureProtect(false);
    post(kBattleDeployed);
    post(kPreparedToWatch);
}

void BattleProcessor::processCountryPreparationEnterProtect(unsigned, const void* record, unsigned length)
{
    if (!readRecord<S2CBattleNotice>(record, length))
        return;
    user().setIsCaptureWaitingProtect(true);
    user().setCurrentBattleType(kCaptureBattle);
    // With this flag isPlayerFirst answers false for the capture, so the start does not make the
    // defender the first side.
    user().setIsCaptureProtect(true);
    post(kBattleDeployed);
    post(kPreparedToProtect);
}

void BattleProcessor::processCountryWatchContinueCancel(unsigned, const void* record, unsigned length)
{
    if (readRecord<S2CBattleNotice>(record, length))
        post(kWatchEnded);
}

void BattleProcessor::processCountryBattleContinueStop(unsigned, const void* record, unsigned length)
{
    if (!readRecord<S2CBattleNotice>(record, length))
        return;
    showMessageWarn(1039);
    post(kCaptureStopped);
}

void BattleProcessor::processCountryAssaultWatcherToAttach(unsigned, const void* record, unsigned length)
{
    if (readRecord<S2CBattleNotice>(record, length))
        post(kWatcherAttached);
}

void BattleProcessor::processCountryAssaultAttachToWatcher(unsigned, const void* record, unsigned length)
{
    if (readRecord<S2CBattleNotice>(record, length))
        post(kWatcherDetached);
}

// --- Bandits ---

void BattleProcessor::processBanditDamageCampList(unsigned, const void* record, unsigned length)
{
    if (const auto* camps = readRecord<S2CBanditCampDamage>(record, length)) {
        // All eight camps are replaced at once; no camp keeps an older value.
        std::copy(std::begin(camps->damages), std::end(camps->damages), banditCampDamage);
        post(kBanditCampsChanged);
    }
}

void BattleProcessor::processBanditDamagePlayerList(unsigned, const void* record, unsigned length)
{
    // A refused record leaves the count alone, and an accepted one updates it before the message,
    // so listeners read list and count together.
    if (const std::optional<int> count = copyEntries<BanditDamagePlayer>(record, length, banditPlayers)) {
        banditPlayerCount = *count;
        post(kBanditPlayersChanged);
    }
}

// Updates one player and moves him up to his rank, which relies on the list being sorted with the
// best first. With kills of 9, 6 and 4, a hit that lifts the last player to 7 passes the 6 and
// stops at the 9, giving 9, 7, 6.
void BattleProcessor::processBanditDamagePlayerDamage(unsigned, const void* record, unsigned length)
{
    const auto* hit = readRecord<S2CBanditDamagePlayerDamage>(record, length);
    if (!hit)
        return;
    BanditDamagePlayer* const end = banditPlayers + banditPlayerCount;
    BanditDamagePlayer* player = std::find_if(
        banditPlayers, end, [hit](const BanditDamagePlayer& other) { return other.playerId == hit->playerId; });
    if (player != end) {
        player->damage = hit->damage;
        player->kills = hit->kills;
        const auto ranksBelow = [player](const BanditDamagePlayer& other) {
            // Kills decide and damage breaks a tie. The comparison is strict, so a player who is
            // equal in both keeps his place ahead.
            return std::pair(other.kills, other.damage) < std::pair(player->kills, player->damage);
        };
        BanditDamagePlayer* place = player;
        while (place > banditPlayers && ranksBelow(place[-1]))
            --place;
        // Puts the player at his new place and shifts those between down by one, keeping their
        // order. If he has not moved the range stays as it is and no list message follows.
        std::rotate(place, player, player + 1);
        if (place != player)
            post(kBanditPlayersChanged);
    }
    // Posted also for a player who is not in the list, so the hit itself can still be shown.
    post(kBanditDamaged, hit);
}
