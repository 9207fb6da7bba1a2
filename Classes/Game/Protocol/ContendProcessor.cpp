/*
 * Carries the messages of a live player-versus-player contest between the server and the game.
 * Incoming ids are routed through kIncoming to handlers that check the record, keep it in a member
 * or in the hero bag's deploy lists, and in many cases post a notice so that listeners can read
 * the new state. Outgoing requests are mostly a bare id; two of them also send the team held by
 * User. The handlers share state beyond this class: the battle's mirror side, the user's battle
 * and mission types, and both deploy lists. Message 298 sets the side that 305 and 306 need, so it
 * must be handled before them.
 */
#include "Game/Protocol/ContendProcessor.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Battle/BattleMessages.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/VersusRecords.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Overlays/UiNewBibleLayout.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

// The same number picks the team for copyTeam(), the mission that clearMission() empties and the
// mission type set when a match begins, so these uses must change together.
static constexpr int kContendTeam = 13; // of User
static constexpr int kContendWatcher = 5;

// init() and clear() both work from this table, so an entry added here is registered and removed
// without further code. 303 is accepted but leads to an empty handler.
const Incoming<ContendProcessor> ContendProcessor::kIncoming[] = {
    { 293, &ContendProcessor::processContendOptionHerosSync },
    { 294, &ContendProcessor::processContendDispatchHerosSync },
    { 295, &ContendProcessor::processContendChallengeWaitSync },
    { 296, &ContendProcessor::processContendChallengeStateSync },
    { 297, &ContendProcessor::processContendChallengePlayerSync },
    { 298, &ContendProcessor::processContendChallengeBegin },
    { 299, &ContendProcessor::processContendSelfDispatchHeros },
    { 300, &ContendProcessor::processContendOtherDispatchHeros },
    { 301, &ContendProcessor::processContendOtherCancel },
    { 302, &ContendProcessor::processContendOtherFinish },
    { 303, &ContendProcessor::processContendDeployFinish },
    { 304, &ContendProcessor::processContendChanllengeReady },
    { 305, &ContendProcessor::processContendSelfDeployHeros },
    { 306, &ContendProcessor::processContendOtherDeployHeros },
    { 307, &ContendProcessor::processContendOtherLeave },
    { 309, &ContendProcessor::processContendChallengeList },
};

ContendProcessor* ContendProcessor::sharedContendProcessor() { return shared(); }

int ContendProcessor::init()
{
    // Handlers come off before they go on again, so a repeated init() does not rely on someone
    // having called clear().
    clear();
    registerIncoming(kIncoming);
    // isWaittingContend() reads ownPlace from here, so a place from an earlier session must not
    // survive.
    waiting = {};
    contestLevel = -1;
    return 1;
}

void ContendProcessor::clear() { unregisterIncoming(kIncoming); }

// --- Requests ---

void ContendProcessor::requestContendEnterContend() { sendWords(352, 0); }

void ContendProcessor::requestContendLeaveContend() { sendWords(353, 0); }

void ContendProcessor::requestContendOptionHeros() { sendWords(354, 0); }

void ContendProcessor::requestContendSaveDeploy(int)
{
    RequestContendSaveDeploy request {};
    request.count = copyTeam(kContendTeam, request.heroes);
    // Only the filled part of the array is sent: with 2 heroes, the bytes before heroes plus two
    // DeployedHero entries.
    sendRecord(request,
        offsetof(RequestContendSaveDeploy, heroes) + static_cast<size_t>(request.count) * sizeof(DeployedHero));
}

void ContendProcessor::requestContendChallengeWait() { sendWords(356, 0); }

void ContendProcessor::requestContendCancelChallengeWaiting() { sendWords(357, 0); }

void ContendProcessor::requestContendDeployCancel() { sendWords(358); }

void ContendProcessor::requestContendDeployFinish()
{
    // The team names hero types; the server wants the heroes that it has put on the board for them.
    RequestDeploy request { .id = 359, .count = 0, .heroes = {} };
    DeployedHero team[5];
    const int count = copyTeam(kContendTeam, team);
    // For each team member the first cell with the same hero type decides. Its heroId goes out
    // with the row and column of the team, not those of the cell.
    for (const DeployedHero& member : std::span(team, static_cast<size_t>(count)))
        for (const DeployCell& cell : heroBag().selfDeployList.cells)
            if (cell.item.heroType == member.heroId) {
                // A cell with id -1 has no hero to name, so the member is left out and the search
                // still stops; request.count can therefore be smaller than the team.
                if (cell.item.heroId != -1)
                    request.heroes[request.count++] = { cell.item.heroId, member.row, member.column };
                break;
            }
    sendRecord(request, offsetof(RequestDeploy, heroes) + static_cast<size_t>(request.count) * sizeof(DeployedHero));
}

void ContendProcessor::requestContendBattleRetreat() { sendWords(360, 0); }

void ContendProcessor::requestContendLeaveContinueWatcher() { sendWords(361, 0); }

void ContendProcessor::requestContendAllChallenge() { sendWords(362, 0); }

void ContendProcessor::requestContendSelfChallenge() { sendWords(363, 0); }

void ContendProcessor::requestContendInvite() { sendWords(364, 0); }

void ContendProcessor::requestContendWatcherEnter()
{
    // Both types are set before the request leaves, so they are in place whenever the answer
    // comes.
    user().setCurrentBattleType(kWatchedBattle);
    user().setWatcherType(kContendWatcher);
    sendWords(147, 0);
}

// --- Lookups ---

bool ContendProcessor::isInContendTime() const
{
    static constexpr int kTimeZone = 28'800;
    // The sum is made in 64 bits so that adding the offset cannot overflow an int. The remainder
    // is the local time of day: 12:00 UTC is 43,200 seconds, plus 28,800 gives 72,000, or 20:00.
    const int time = static_cast<int>((int64_t { serverNow() } + kTimeZone) % kDay);
    const Figure& figure = *Figure::getInstance();
    // The begin hour is included and the end hour is not. Both are compared within one day, so the
    // begin must be smaller than the end for any time to match.
    return time >= figure.getInitValue(init_value_type_contest_begin) * kHour
        && time < figure.getInitValue(init_value_type_contest_end) * kHour;
}

SelectableHero ContendProcessor::getSelectableHeroByType(int heroType) const
{
    const auto found = std::find_if(selectableHeroes.begin(), selectableHeroes.end(),
        [heroType](const SelectableHero& hero) { return hero.heroType == heroType; });
    return found == selectableHeroes.end() ? SelectableHero { -1, -1 } : *found;
}

// --- Who may fight ---

void ContendProcessor::processContendOptionHerosSync(unsigned, const void* record, unsigned length)
{
    // Limits the server's offer alone; the player's own heroes are added on top of it.
    static constexpr size_t kMaxOffered = 47;
    std::vector<int32_t> offered;
    // A record that cannot be read leaves the previous choice untouched and posts nothing.
    if (!copyEntries(
            record, length, offered, { offsetof(S2CContendOptionHeros, count), sizeof(S2CContendOptionHeros) }))
        return;
    selectableHeroes.clear();
    // An empty offer still clears the list and posts the notice, but grade and level keep their
    // last values and no own heroes are added.
    if (!offered.empty()) {
        const auto& options = *static_cast<const S2CContendOptionHeros*>(record);
        commonGrade = options.grade;
        commonLevel = options.level;
        offered.resize(std::min(offered.size(), kMaxOffered));
        // Offered types go in first, with source 0. addOwnHeroes() skips types already listed, so
        // a hero that is both offered and owned stays an offered one.
        for (const int heroType : offered)
            selectableHeroes.push_back({ 0, heroType });
        for (const int camp : options.camps)
            addOwnHeroes(camp);
    }
    post(kContendHeroesArrived);
}

void ContendProcessor::addOwnHeroes(int camp)
{
    static constexpr int kLeastDegree = 3; // the table's 4
    for (const HeroEntry& hero : heroBag().heroList) {
        const auto* config = findConfig<HeroConfig>(hero.heroType);
        // The lookup at the end also sees entries pushed by this loop and for earlier camps, so
        // two owned heroes of one type give a single entry. A hero without a config is passed
        // over.
        if (hero.supportId <= 0 && config && config->camp == camp && config->degree >= kLeastDegree
            && config->breed == 0 && getSelectableHeroByType(hero.heroType).source == -1)
            selectableHeroes.push_back({ 1, hero.heroType });
    }
}

void ContendProcessor::processContendDispatchHerosSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CContendTeam>(record, length)) {
        savedTeam = *arrived;
        post(kContendTeamArrived);
    }
}

// --- Waiting for an opponent ---

void ContendProcessor::processContendChallengeWaitSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CContendWait>(record, length)) {
        waiting = *arrived;
        post(kContendWaitChanged);
    }
}

void ContendProcessor::processContendChallengeStateSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CContendState>(record, length)) {
        state = *arrived;
        post(kContendStateChanged);
    }
}

void ContendProcessor::processContendChallengePlayerSync(unsigned, const void* record, unsigned length)
{
    // Stands before the check, so the wait ends even when the record cannot be read.
    endWait();
    if (const auto* arrived = readRecord<S2CContendPlayers>(record, length)) {
        players = *arrived;
        post(kContendPlayersArrived);
    }
}

void ContendProcessor::processContendChallengeBegin(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CContendBegin>(record, length);
    if (!arrived)
        return;
    begin = *arrived;
    // isMirrored() reads this for the deploy lists of both sides, so it has to be set before they
    // arrive.
    battle().mirrorSide = begin.side;
    user().setCurrentBattleType(kContendBattle);
    user().setMissionType(kContendTeam);
}

void ContendProcessor::processContendChanllengeReady(unsigned, const void* record, unsigned length)
{
    // The record must be exactly one 32-bit word, but its value is not used; the arrival is the
    // signal.
    if (record && length == sizeof(int32_t))
        user().setCurrentBattleType(kContendBattle);
}

void ContendProcessor::processContendOtherCancel(unsigned, const void* record, unsigned length)
{
    if (record && length == sizeof(int32_t))
        post(kContendOpponentCancelled);
}

void ContendProcessor::processContendOtherFinish(unsigned, const void* record, unsigned length)
{
    if (record && length == sizeof(int32_t))
        post(kOpponentFinished);
}

void ContendProcessor::processContendOtherLeave(unsigned, const void* record, unsigned length)
{
    if (!record || length != sizeof(int32_t))
        return;
    post(kOpponentGone);
    post(kOpponentLeft);
}

void ContendProcessor::processContendChallengeList(unsigned, const void* record, unsigned length)
{
    // The test asks whether a count exists, not whether it is above zero: a valid empty list sets
    // recordCount to 0 and is posted. Readers must stop at recordCount, as records has a fixed 20
    // slots.
    if (const std::optional<int> count = copyEntries<ContendRecord>(record, length, records)) {
        recordCount = *count;
        post(kChallengesArrived);
    }
}

// --- Who stands where ---

static bool isMirrored() { return battle().mirrorSide == 1; }

void ContendProcessor::processContendSelfDispatchHeros(unsigned, const void* record, unsigned length)
{
    // Cleared before the record is checked, so an unreadable one leaves the team empty.
    user().clearMission(kContendTeam);
    DeployHeroList& own = heroBag().selfDeployList;
    if (!own.replace(record, length))
        return;
    std::vector<DeployHeroItem> troops;
    copyEntries(record, length, troops);
    // The team is filled by hero type, which is how requestContendDeployFinish() later finds the
    // matching cells in selfDeployList.
    for (const DeployHeroItem& troop : troops)
        user().addMissionHeroIdAtPos(troop.heroType, troop.row, troop.column);
}

/// The match begins: a guide that leads the player elsewhere would cover it.
static void showMatch()
{
    UiManager& panels = *UiManager::getInstance();
    if (const UiNewBibleLayout* guide = panels.getNewbieGuidePanel(); guide && guide->isVisible()) {
        NewGuideManager::sharedNewGuideManager()->finishGroupCurPeerage();
        NewGuideManager::sharedNewGuideManager()->hideNewGuide();
    }
    panels.closeUi(kUiMessageBoxPanel); // whether to leave the queue is no longer the question
    // The contest panel stays only if it was the last one opened; with another panel last, or
    // none, the normal panels are closed.
    if (const UiTemplate* last = panels.getLastOpenedUi(); !last || last != panels.getUi(kUiContendPanel))
        panels.closeNormalPanels();
    panels.openUi(kUiContendMatchingPanel);
    HelperUtils::performFuntionDelay(
        engine::Director::getInstance()->getRunningScene(), [] { GameManager::getInstance()->loadStage(kBattleStage); },
        1);
}

void ContendProcessor::processContendOtherDispatchHeros(unsigned, const void* record, unsigned length)
{
    // The enemy is always mirrored here, whatever side was given, unlike in the later deploy
    // lists. If the list is refused, no match is shown and a pending result stays pending.
    if (!heroBag().enemyDeployList.replace(record, length, true))
        return;
    isResultPending = false;
    showMatch();
}

void ContendProcessor::processContendSelfDeployHeros(unsigned, const void* record, unsigned length)
{
    // Uses the same flag as the enemy's list, so both sides flip together. Nothing is posted here:
    // listeners hear of a deployment through the enemy's list, and see this one up to date only if
    // it came first.
    heroBag().selfDeployList.replace(record, length, isMirrored());
}

void ContendProcessor::processContendOtherDeployHeros(unsigned, const void* record, unsigned length)
{
    if (heroBag().enemyDeployList.replace(record, length, isMirrored()))
        post(kBattleDeployed);
}
