/*
 * Sends the player's friend and duel requests and turns the server's answers into state, messages,
 * warnings and panel changes. A list answer is copied into one of three fixed arrays and sorted
 * before its message is posted; list requests take positions in those arrays and translate them to
 * player ids. Operation results all arrive under one id and are spread over four methods. A duel
 * runs through shared fields: a request fills the challenger, the begin record sets the side and
 * the battle type, and the deploy handlers then read that side. The enemy's dispatch list finally
 * loads the battle stage.
 */
#include "Game/Protocol/FriendProcessor.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ContendRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

#include <tuple>

// Pairs each incoming id with its handler. The ids match the defaults in the record types, for
// example 40 in S2CDuelRequest and 64 in S2CFriendOperation, so the two must change together.
const Incoming<FriendProcessor> FriendProcessor::kIncoming[] = {
    { 40, &FriendProcessor::processPVPChallengeRequest },
    { 41, &FriendProcessor::processPVPChallengeResponse },
    { 42, &FriendProcessor::processPVPChallengeReplyAgree },
    { 43, &FriendProcessor::processPVPChallengeBegin },
    { 44, &FriendProcessor::processPVPSelfDispatchHeros },
    { 45, &FriendProcessor::processPVPOtherDispatchHeros },
    { 46, &FriendProcessor::processPVPOtherCancel },
    { 47, &FriendProcessor::processPVPOtherFinish },
    { 48, &FriendProcessor::processPVPDeployFinish },
    { 49, &FriendProcessor::processPVPSelfDeployHeros },
    { 50, &FriendProcessor::processPVPOtherDeployHeros },
    { 51, &FriendProcessor::processPVPOtherLeave },
    { 61, &FriendProcessor::processFriendFindList },
    { 62, &FriendProcessor::processFriendApplyList },
    { 63, &FriendProcessor::processFriendList },
    { 64, &FriendProcessor::processOperateResult },
    { 65, &FriendProcessor::processFriendGiftReceive },
};

FriendProcessor* FriendProcessor::sharedFriendProcessor() { return shared(); }

int FriendProcessor::init()
{
    // Unregistering first lets init run again without leaving the earlier registration beside the
    // new one.
    clear();
    registerIncoming(kIncoming);
    challengerId = challengerValue = duelRivalId = -1;
    setField(challengerName, "");
    friends = {};
    challengeCoolDown = 0;
    opponent = {};
    return 1;
}

// Removes the handlers only; the lists and the duel's fields keep their values.
void FriendProcessor::clear() { unregisterIncoming(kIncoming); }

// --- Requests ---

static FriendEntry* at(FriendProcessor::FriendList& list, int index)
{
    // Gives null for a position outside the filled part, which includes the -1 of
    // getFriendItemIndexById, so callers need just one null check.
    return index >= 0 && index < list.count ? &list.entries[index] : nullptr;
}

void FriendProcessor::requestFriendList() { sendWords(52); }

void FriendProcessor::requestFriendApplyList() { sendWords(51); }

void FriendProcessor::requestRecommendFriends() { sendRecord(RequestFriendFind { .id = 46, .name = {} }); }

void FriendProcessor::requestFriendFind(const char* name)
{
    RequestFriendFind request {};
    // A null name is sent as an empty one. The id keeps its default of 47, which tells this search
    // from the recommendation under 46.
    setFieldTerminated(request.name, name ? name : "");
    sendRecord(request);
}

void FriendProcessor::requestApplyAdd(int playerId) { sendWords(48, playerId); }

void FriendProcessor::requestReplyAdd(int index, int answer)
{
    // The position is only valid for the list as sorted here, so the server gets the player's id.
    // Nothing is sent for a position that no longer exists.
    if (const FriendEntry* applicant = at(applicants, index))
        sendWords(49, applicant->playerId, answer);
}

void FriendProcessor::requestDeleteFriend(int index)
{
    if (const FriendEntry* entry = at(friends, index))
        sendWords(50, entry->playerId);
}

void FriendProcessor::requestFriendGiftGive(int playerId) { sendWords(53, playerId); }

void FriendProcessor::requestFriendGiftReceive(int playerId) { sendWords(54, playerId); }

void FriendProcessor::requestChallenge(int index)
{
    const FriendEntry* entry = at(friends, index);
    if (!entry)
        return;
    std::copy(std::begin(entry->name), std::end(entry->name), challengerName);
    // Remembered so that processPVPChallengeRequest can recognise a friend who challenges back
    // while the player's own challenge is open.
    duelRivalId = entry->playerId;
    sendWords(22, entry->playerId);
}

void FriendProcessor::requestCancelChallenge() { sendWords(23); }

void FriendProcessor::requestReplyChallenge(int answer)
{
    // The answer goes to whoever is in challengerId, so a caller that means a particular player
    // must set that field first.
    if (challengerId != -1)
        sendWords(24, challengerId, answer);
}

void FriendProcessor::requestPVPDeployCancel() { sendWords(25); }

void FriendProcessor::requestPVPDeployFinish() { sendDeploy(26, 0); }

void FriendProcessor::requestBattleRetreat() { sendWords(27, 0); }

// --- Lists ---

/// Smaller sorts first. Waiting gifts, then the relation, who is online, and who was there last.
static auto friendOrder(const FriendEntry& entry)
{
    // Tuples compare from the left and false sorts before true. An offline friend with a gift
    // gives (false, 3, 0, -500) and comes before an online one without, (true, 3, -1, 0). Online
    // players get 0 as their last value, so their old times do not order them. Widening to 64 bits
    // before negating keeps even the smallest 32-bit value from overflowing.
    return std::tuple(entry.isGiftWaiting != 1, entry.relation, -int64_t { entry.isOnline },
        entry.isOnline ? 0 : -int64_t { entry.lastOnline });
}

static auto foundOrder(const FriendEntry& entry)
{
    // Negated values sort downwards: online players first, then the higher VIP level, peerage and
    // fighting value, each deciding only when those before it are equal.
    return std::tuple(-int64_t { entry.isOnline }, -int64_t { entry.vipLevel }, -int64_t { entry.peerage },
        -int64_t { entry.fighting });
}

template <class Order>
static bool takeList(FriendProcessor::FriendList& list, const void* record, unsigned length, Order orderOf)
{
    // No count means that the record was not accepted; the old count then stays and the caller
    // posts nothing.
    const std::optional<int> count = copyEntries<FriendEntry>(record, length, list.entries);
    if (!count)
        return false;
    list.count = *count;
    // A stable sort keeps the server's order among players whose keys are equal.
    std::stable_sort(list.entries, list.entries + list.count,
        [orderOf](const FriendEntry& a, const FriendEntry& b) { return orderOf(a) < orderOf(b); });
    return true;
}

void FriendProcessor::processFriendList(unsigned, const void* record, unsigned length)
{
    if (takeList(friends, record, length, friendOrder))
        post(kFriendsArrived);
}

void FriendProcessor::processFriendApplyList(unsigned, const void* record, unsigned length)
{
    static constexpr int kAskingAction = 4096; // on the scene, until the list has come
    if (!takeList(applicants, record, length, friendOrder))
        return;
    // Reached only after a list was accepted, so a rejected one leaves the action running. There
    // may be no running scene.
    if (engine::Scene* scene = engine::Director::getInstance()->getRunningScene())
        scene->stopActionByTag(kAskingAction);
    // The same message as for the friends; its listeners can't tell from it which of the two lists
    // has changed.
    post(kFriendsArrived);
}

void FriendProcessor::processFriendFindList(unsigned, const void* record, unsigned length)
{
    if (takeList(found, record, length, foundOrder))
        post(kFoundFriendsArrived);
}

int FriendProcessor::getFriendItemIndexById(int playerId) const
{
    // Returns the first match. The position holds only until the list is replaced, sorted or
    // shortened.
    for (int i = 0; i < friends.count; ++i)
        if (friends.entries[i].playerId == playerId)
            return i;
    return -1;
}

// Removes a friend locally without asking the server or posting a message. deleted() does not call
// it; it only passes the player's id on in kFriendDeleted.
void FriendProcessor::updateDelFriendData(int playerId)
{
    const int index = getFriendItemIndexById(playerId);
    if (playerId == -1 || index < 0)
        return;
    // Closes the gap and keeps the sorted order. With four friends and index 1, entries 2 and 3
    // move to 1 and 2, then slot 3 is blanked and the count becomes 3. For the last friend nothing
    // moves.
    std::copy(friends.entries + index + 1, friends.entries + friends.count, friends.entries + index);
    friends.entries[--friends.count] = {};
}

/// Every entry of that player.
template <class Change> static void changeEntries(FriendProcessor::FriendList& list, int playerId, Change change)
{
    // Only the filled part is visited. A player who isn't in the list is no error: change is then
    // never called.
    for (FriendEntry& entry : std::span(list.entries, static_cast<size_t>(list.count)))
        if (entry.playerId == playerId)
            change(entry);
}

void FriendProcessor::processFriendGiftReceive(unsigned, const void* record, unsigned length)
{
    const auto* gift = readRecord<S2CFriendGift>(record, length);
    if (!gift)
        return;
    // The flag is updated before the message goes out, so a listener reading the list finds the
    // new value. The list is not sorted again.
    changeEntries(friends, gift->playerId, [gift](FriendEntry& entry) { entry.isGiftWaiting = gift->isGiftWaiting; });
    post(kFriendGiftReceived, gift);
}

void FriendProcessor::processOperateResult(unsigned, const void* record, unsigned length)
{
    // The operation number is the index, so the order must stay apply, answer, delete, gift. A new
    // operation belongs at the end.
    static constexpr void (FriendProcessor::* kOperations[])(const S2CFriendOperation&) = { &FriendProcessor::applied,
        &FriendProcessor::replied, &FriendProcessor::deleted, &FriendProcessor::giftGiven };
    const auto* done = readRecord<S2CFriendOperation>(record, length);
    // Numbers below 0 or above 3 are dropped before they can index the table.
    if (done && done->operation >= 0 && done->operation < static_cast<int>(std::size(kOperations)))
        std::invoke(kOperations[done->operation], this, *done);
}

// Results 1 and 2 share a text, and a result without a case has no effect.
void FriendProcessor::applied(const S2CFriendOperation& operation)
{
    switch (operation.result) {
    case 0:
        showMessageWarn(539);
        // The relation changes in the search results, because that is the list the player applied
        // from; the friends are left alone.
        changeEntries(found, operation.playerId, [&](FriendEntry& entry) { entry.relation = operation.relation; });
        return post(kFriendApplied);
    case 1:
    case 2:
        return showMessageWarn(546);
    case 4:
        return showMessageWarn(550);
    case 5:
        return showMessageWarn(552);
    }
}

void FriendProcessor::replied(const S2CFriendOperation& operation)
{
    if (operation.result == 0) {
        // The applications are fetched again instead of being edited here, so the list changes
        // when the server's answer arrives.
        requestFriendApplyList();
        showMessageWarn(540);
    } else if (operation.result == 1)
        showMessageWarn(541);
    // Posted for every result, with the record, so listeners must look at the result themselves.
    post(kFriendReplied, &operation);
}

void FriendProcessor::deleted(const S2CFriendOperation& operation)
{
    if (operation.result == 0) {
        // Unlike replied(), this posts only on success, so a listener may take the deletion as
        // done.
        post(kFriendDeleted, &operation);
        showMessageWarn(542);
    } else if (operation.result == 1)
        showMessageWarn(543);
}

void FriendProcessor::giftGiven(const S2CFriendOperation& operation)
{
    // Both flags are taken from the record instead of being worked out here, and they are in place
    // before the message is posted.
    changeEntries(friends, operation.playerId, [&](FriendEntry& entry) {
        entry.isGiftGiven = operation.isGiftGiven;
        entry.isGiftWaiting = operation.isGiftWaiting;
    });
    showMessageWarn(547);
    post(kFriendGiftGiven);
}

// --- Duels ---

void FriendProcessor::refreshPvpCoolDown()
{
    // Takes one step per call and stops at 0. A cancelled duel starts it at 1800, which is 30
    // seconds at 60 calls a second.
    if (challengeCoolDown > 0)
        --challengeCoolDown;
}

// Three outcomes: a refusal while a battle runs or loads, an immediate acceptance when both
// players have asked each other, and otherwise the dialog for the player to decide.
void FriendProcessor::processPVPChallengeRequest(unsigned, const void* record, unsigned length)
{
    static constexpr int kAccept = 0, kRefuse = 1;
    const auto* asked = readRecord<S2CDuelRequest>(record, length);
    if (!asked)
        return;
    const int stage = GameManager::getInstance()->getcurrStage();
    // Sent directly because requestReplyChallenge would answer the player in challengerId, who may
    // be someone else.
    if (stage == kBattleStage || stage == kLoadStage)
        return sendWords(24, asked->playerId, kRefuse); // the pending challenge is not his
    UiManager& panels = *UiManager::getInstance();
    // duelRivalId stays set after the dialog has closed, so the id alone doesn't prove that the
    // player's own challenge is still open.
    if (panels.isUiOpen(kUiFriendChallengePanel) && duelRivalId == asked->playerId) {
        user().setCurrentBattleType(kFriendBattle); // both have asked
        // Must come before requestReplyChallenge, which reads this field for the recipient.
        challengerId = asked->playerId; // somebody else may have asked before
        requestReplyChallenge(kAccept);
        return panels.closeUi(kUiFriendChallengePanel);
    }
    // The message takes a pointer; a static object stays valid after this method returns.
    static constexpr DuelMode kIsAsked = kDuelIncoming;
    challengerId = asked->playerId;
    // strnlen stops at the field's end, so a name that fills all 32 bytes without a terminator is
    // not read past.
    setFieldTerminated(challengerName, { asked->name, strnlen(asked->name, sizeof(asked->name)) });
    challengerValue = asked->value;
    panels.openUi(kUiFriendChallengePanel);
    post(kDuelRequested, &kIsAsked);
}

void FriendProcessor::processPVPChallengeResponse(unsigned, const void* record, unsigned length)
{
    static constexpr int kTexts[] = { 544, 545, 551 };
    const auto* arrived = readRecord<S2CDuelAnswer>(record, length);
    if (!arrived)
        return;
    // Copied before posting, so the text below does not depend on the record once listeners have
    // run.
    const int answer = arrived->answer;
    post(kDuelAnswered, arrived);
    // The answer indexes the texts: 0 shows 544, 1 shows 545 and 2 shows 551. Other answers are
    // still posted, but without a text.
    if (answer >= 0 && answer < static_cast<int>(std::size(kTexts)))
        showMessageWarn(kTexts[answer]);
}

void FriendProcessor::processPVPChallengeReplyAgree(unsigned, const void* record, unsigned length)
{
    if (readRecord<S2CDuelAgreed>(record, length))
        closePanel(kUiFriendChallengePanel);
}

void FriendProcessor::processPVPChallengeBegin(unsigned, const void* record, unsigned length)
{
    const auto* begin = readRecord<S2CDuelBegin>(record, length);
    if (!begin)
        return;
    // Must be known before the deploy lists arrive, since their handlers ask isMirrored().
    battle().mirrorSide = begin->side;
    user().setCurrentBattleType(kFriendBattle);
    // A copy, so later changes to the friend list don't touch the opponent.
    if (const FriendEntry* entry = at(friends, getFriendItemIndexById(begin->playerId)))
        opponent = *entry;
}

void FriendProcessor::processPVPOtherCancel(unsigned, const void* record, unsigned length)
{
    static constexpr int kFrames = 1800;
    // The whole record is a single 32-bit word; a longer or shorter one is ignored.
    if (!record || length != sizeof(int32_t))
        return;
    showMessageWarn(556);
    closePanel(kUiFriendChallengePanel);
    challengeCoolDown = kFrames;
    post(kDuelCancelled);
}

void FriendProcessor::processPVPOtherFinish(unsigned, const void* record, unsigned length)
{
    if (record && length == sizeof(int32_t))
        post(kOpponentFinished);
}

void FriendProcessor::processPVPOtherLeave(unsigned, const void* record, unsigned length)
{
    if (!record || length != sizeof(int32_t))
        return;
    post(kOpponentGone);
    post(kOpponentLeft);
}

static bool isMirrored() { return battle().mirrorSide == 1; }

void FriendProcessor::processPVPSelfDispatchHeros(unsigned, const void* record, unsigned length)
{
    // Replaced without the mirror flag and without a message; the enemy's list is what moves the
    // game on.
    heroBag().selfDeployList.replace(record, length);
}

void FriendProcessor::processPVPOtherDispatchHeros(unsigned, const void* record, unsigned length)
{
    // The enemy's list is mirrored here whatever the player's side, unlike in the two deploy
    // handlers below. A rejected list leaves panels and stage as they are.
    if (!heroBag().enemyDeployList.replace(record, length, true))
        return;
    UiManager::getInstance()->closeNormalPanels(); // after the fight they would come back empty, or in the home city
    GameManager::getInstance()->loadStage(kBattleStage);
}

void FriendProcessor::processPVPSelfDeployHeros(unsigned, const void* record, unsigned length)
{
    // Both deploy handlers pass the same flag, so the two armies are turned together and keep
    // facing each other.
    if (heroBag().selfDeployList.replace(record, length, isMirrored()))
        post(kDuelDeployed);
}

void FriendProcessor::processPVPOtherDeployHeros(unsigned, const void* record, unsigned length)
{
    if (heroBag().enemyDeployList.replace(record, length, isMirrored()))
        post(kBattleDeployed);
}
