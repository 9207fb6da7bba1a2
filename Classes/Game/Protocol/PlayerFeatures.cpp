/*
 * Handles the server's answers about awards, notices, sign-in, quiz, rankings, guide, main task
 * and invitations, and sends the small requests belonging to them. A request only sends its number
 * and values; the answer reaches a process method later, which checks the record, keeps what other
 * code will read in the player handler and posts a message to the listeners. Single awards share
 * one record type, so processCommonAwardResult() uses the request number in it to pick a function
 * from kAwardRows, and just shows the awards when no row matches.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/GuideTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/PlayerTables.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/User.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/ConvoyRecords.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/CountryWatchRecords.h"
#include "Game/Protocol/DuplicateRecords.h"
#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Protocol/GuideRecords.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/GuildRecords.h"
#include "Game/Protocol/InvitationRecords.h"
#include "Game/Protocol/ItemRecords.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/MailRecords.h"
#include "Game/Protocol/MallRecords.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/NationRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/QuizRecords.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Protocol/SigninRecords.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Protocol/TradeRecords.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/QuestionPanel/Kinds.h"

// Awards, notices, rankings and the small features of the player handler.

// --- Awards that answer a request ---

using AwardResult = S2CCommonAwardResult;

/// The tips need a record of their own: they may note in it what was shown.
static void showAwards(const AwardResult& result)
{
    AwardResult copy = result;
    showAwardTips(&copy);
}

// Shows a single award even if the record carries more; a first type of 0 or less means there is
// nothing to show.
static void showFirstAward(const AwardResult& result)
{
    if (result.result == 0 && result.awards.types[0] > 0)
        showMessageAward(result.awards.types[0], result.awards.ids[0], result.awards.counts[0]);
}

static void usePropAtOnce(const AwardResult& result)
{
    if (result.result != 0)
        return;
    showPropUsedMessage(result.value);
    post(kPropUsedAtOnce);
}

// Passes the record on in the form of a handler call, with a number, the bytes and the length, so
// the prop bag can read it like an arrived record.
static void useMagicItem(const AwardResult& result) { propBag().processMagicItemAward(18, &result, sizeof(result)); }

static void receiveMail(const AwardResult& result)
{
    if (result.result != 0)
        showMessageWarn("receive error");
    else
        post(kMailReceived, &result);
}

static void supportBattle(const AwardResult& result)
{
    // Ordered by result, from 1: result 1 shows tip 1364 and result 4 shows tip 420. The range
    // check below keeps the index within the four entries, and other results pass silently.
    static constexpr int kTips[] = { 1364, 1362, 1363, 420 };
    if (result.result == 0)
        post(kWatchSupportAwarded, &result);
    else if (result.result >= 1 && result.result <= 4)
        showMessageWarn(kTips[result.result - 1]);
}

static void receiveActivity(const AwardResult& result)
{
    // Posted whatever the result, so a listener must look at the result itself before it treats
    // the award as taken.
    post(kActivityAwarded, &result);
    if (result.result == 4)
        showMessageWarn(1529);
}

static void receiveConvoy(const AwardResult& result)
{
    if (result.result == 0 && result.awards.types[0] > 0)
        showAwards(result);
    // Outside the condition, so listeners also hear of an answer that failed or brought no award.
    // The message carries no record and can't tell them which it was.
    post(kConvoyAwardAnswered);
}

static void raisePeerage(const AwardResult& result)
{
    if (result.result == 0)
        openPanel(kUiNationPeerageLevelUp);
    // This and the message run after a failure too; only the level-up panel depends on success.
    // The recommended tasks are set up anew before listeners are told.
    TaskProcessor::sharedTaskProcessor()->initRecomandConfig();
    post(kPeerageRaised, &result);
}

static void receiveTargetTask(const AwardResult& result)
{
    if (result.result == 0) {
        showAwards(result);
        post(kTargetTaskAwarded, &result);
    }
}

static void receiveCountryWarAward(const AwardResult& result)
{
    if (result.result != 0)
        return;
    // The received status is updated before the message goes out, so that a listener which redraws
    // from it doesn't find the old one.
    countryWar().updateCountrywarAwardReceiveStatus(result.value);
    post(kSeasonAwardReceived, &result);
    showAwards(result);
}

// For features that handle failure themselves: the record goes on unfiltered, and no awards are
// shown here.
template <auto kMessage> static void postAlways(const AwardResult& result) { post(kMessage, &result); }

// For features that care only about success: a result other than 0 ends here, with neither tips
// nor message.
template <auto kMessage> static void showThenPost(const AwardResult& result)
{
    if (result.result != 0)
        return;
    showAwards(result);
    if constexpr (std::is_same_v<decltype(kMessage), const Message<>>)
        post(kMessage);
    else
        post(kMessage, &result);
}

// Binds a request number to the function that deals with its answer. It is a plain function
// pointer, so a lambda in a row can't capture anything.
struct AwardRow {
    int requestId;
    void (*answer)(const AwardResult&);
};

// A row replaces the default display, so its function must show the awards itself if the player is
// to see them. The search takes the first match, so a second row with the same number would never
// run.
static constexpr AwardRow kAwardRows[] = {
    { 57, receiveMail },
    { 69, postAlways<kItemLowChangeAnswered> },
    { 77, useMagicItem },
    { 78, useMagicItem },
    { 151, supportBattle },
    { 157, receiveActivity },
    { 186, receiveConvoy },
    { 210, showFirstAward },
    { 212, showFirstAward },
    { 247, usePropAtOnce },
    { 248, usePropAtOnce },
    { 250,
        [](const AwardResult& result) {
            // This request reports with result 2; with other results, 0 included, nothing is
            // posted or shown.
            if (result.result == 2)
                post(kTradeOrderRevoked, &result);
        } },
    { 293, showThenPost<kGuildSignedIn> },
    { 294, showThenPost<kGuildTaskAwarded> },
    { 297, showThenPost<kGuildGiftReceived> },
    { 311, postAlways<kPeerageSalaryAnswered> },
    { 314, raisePeerage },
    { 319, receiveTargetTask },
    { 321, showThenPost<kTargetTaskAwarded> },
    { 326,
        [](const AwardResult& result) {
            // Does the steps of showThenPost in the other order: the message goes out first and
            // the tips follow.
            if (result.result == 0) {
                post(kCelebrityAwarded, &result);
                showAwards(result);
            }
        } },
    { 330, receiveCountryWarAward },
    { 339, postAlways<kWarCoinTurnedIn> },
    { 340, postAlways<kWarCoinTurnedOut> },
};

void PlayerProcessor::processCommonAwardResult(unsigned, const void* record, unsigned length)
{
    // Comes before the record is checked, so that even an unreadable answer releases the wait.
    endWait();
    const auto* result = readRecord<AwardResult>(record, length);
    if (!result)
        return;
    // A match ends the whole handler. A listed request therefore never reaches the default display
    // below, even if its function did nothing.
    for (const AwardRow& row : kAwardRows)
        if (row.requestId == result->requestId)
            return row.answer(*result);
    // Requests without a row show their awards on success and stay silent on failure.
    if (result->result == 0)
        showAwards(*result);
}

void PlayerProcessor::processCommonAwardAllResult(unsigned, const void* record, unsigned length)
{
    endWait();
    S2CCommonAwardAllList list {};
    // Fills only the awards. The braces tell where the count lies and that the entries start at
    // byte 24; an empty result means the record was refused, and nothing is shown.
    const std::optional<int> count
        = copyEntries<AwardTriple>(record, length, list.awards, { offsetof(S2CCommonAwardAllList, count), 24 });
    if (!count)
        return;
    // Copies the fields in front of the count, which copyEntries() doesn't fill. The count itself
    // is set from the checked number on the next line, not from the raw record.
    std::memcpy(static_cast<void*>(&list), record, offsetof(S2CCommonAwardAllList, count));
    list.count = *count;
    showAwardAllTips(&list);
    // The tips have been shown by now; the request number only decides which message follows, and
    // other requests post none.
    switch (list.requestId) {
    case 85:
        return post(kVipPackBought);
    case 86:
        return post(kVipFreeTaken);
    case 321:
        return post(kDailyBoxAwarded);
    // Result 1 is a refusal here: it gives a warning in place of the message that something was
    // bought.
    case 372:
        return list.result == 1 ? showMessageWarn(1239) : post(kNationStoreBought);
    }
}

void PlayerProcessor::processCommonAwardExtAllResult(unsigned, const void* record, unsigned length)
{
    // Pairs the request number with the message for it. The loop below doesn't stop at a match,
    // but the five numbers differ, so one answer posts at most one message.
    static constexpr struct {
        int requestId;
        Message<S2CCommonAwardExtAllList> message;
    } kMessages[] = { { 17, kHeroDegradeAnswered }, { 18, kHeroDeLevelAnswered }, { 67, kItemDegradeAnswered },
        { 68, kItemDeLevelAnswered }, { 70, kItemHighChangeAnswered } };

    endWait();
    S2CCommonAwardExtAllList list {};
    const std::optional<int> count
        = copyEntries<AwardExtEntry>(record, length, list.awards, { offsetof(S2CCommonAwardExtAllList, count), 20 });
    if (!count)
        return;
    std::memcpy(static_cast<void*>(&list), record, offsetof(S2CCommonAwardExtAllList, count));
    list.count = *count;
    showAwardExtAllTips(&list);
    for (const auto& [requestId, message] : kMessages)
        if (requestId == list.requestId)
            post(message, static_cast<const S2CCommonAwardExtAllList*>(record));
}

void PlayerProcessor::processCommonAwardTips(unsigned, const void* record, unsigned length)
{
    if (const auto* tips = readRecord<S2CAwardTips>(record, length))
        showMessageAward(tips->award.type, tips->award.awardId, tips->award.count);
}

void PlayerProcessor::requestNpcAward(int npc) { sendWords(80, npc); }

// Sends the same number 80 as requestNpcAward(), so the value alone tells the two apart: a new
// gift kind must not equal an NPC's number.
void PlayerProcessor::requestSurpriseGiftReceive(int kind) { sendWords(80, kind); }

void PlayerProcessor::processNpcAwardResult(unsigned, const void* record, unsigned length)
{
    if (const auto* answer = readRecord<S2CAwardTips>(record, length)) {
        post(kNpcAwarded, answer);
        showMessageAward(answer->award.type, answer->award.awardId, answer->award.count);
    }
}

// --- Notices ---

void PlayerProcessor::processCommonNotification(unsigned, const void* record, unsigned length)
{
    const auto* notification = readRecord<S2CCommonNotification>(record, length);
    // A result other than 0 is dropped without a message, so listeners of kTrainingFinished hear
    // only of success.
    if (!notification || notification->result != 0)
        return;
    post(kTrainingFinished);
    showMessageWarnFormat(318, notification->value);
}

void PlayerProcessor::processCommonNotice(unsigned, const void* record, unsigned length)
{
    const auto* notice = readRecord<S2CPlayerValue>(record, length);
    if (!notice)
        return;
    // The value selects the event; values without a case are ignored.
    switch (notice->value) {
    case 4:
        return post(kStageSweepFinished);
    case 5:
        return post(kSpecialStageSweepFinished);
    case 6:
        // The lambda runs when the player presses a button, after this handler has returned, so it
        // captures nothing. Only button 0 posts the message.
        showMessageBox(0, 196, nullptr, [](UiMessageBoxPanel*, int button) {
            if (button == 0)
                post(kKickedFromGuild);
        });
        return;
    // Carries no data of its own: it makes the client ask for the guild's information again.
    case 10:
        return guild().requestInfo();
    case 11:
        return post(kGuildApplicationApproved);
    }
}

void PlayerProcessor::requestClearNewFlag(int kind) { sendWords(81, kind); }

void PlayerProcessor::processContentTipsNotice(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CContentTips>(record, length)) {
        // Has to compare before the assignment below. Afterwards both sides would be equal and
        // kMailCountersChanged would never be posted.
        if (std::memcmp(arrived->unreadMails, contentTips.unreadMails, sizeof(contentTips.unreadMails)) != 0)
            post(kMailCountersChanged);
        contentTips = *arrived;
    }
    post(kContentTipsChanged);
}

// --- Sign-in and quiz ---

void PlayerProcessor::requestSigninStep() { sendWords(100); }

void PlayerProcessor::requestSigninAward() { sendWords(101, 0); }

void PlayerProcessor::requestOldSigninAward() { sendWords(102, 0); }

void PlayerProcessor::processSigninStep(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CSigninStep>(record, length)) {
        // Replaces only the sign-in block; the other attributes keep their values.
        attributes.signin = arrived->signin;
        post(kSigninArrived);
    }
}

void PlayerProcessor::requestQuestion() { sendWords(159); }

void PlayerProcessor::requestQuestionAnswerHelp(int problemId) { sendWords(160, problemId, 0); }

void PlayerProcessor::requestQuestionAnswerSubmit(int problemId, int option) { sendWords(161, problemId, option); }

void PlayerProcessor::requestQuestionAnswerStepNext() { sendWords(162); }

void PlayerProcessor::processQuestionResponse(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CQuestion>(record, length);
    if (!arrived)
        return;
    question = *arrived;
    endWait();
    // From the second question on the panel is taken to be open and only gets a message. Number 1
    // opens the panel, number 2 posts kNextQuestion; the question is stored before either, so both
    // can read it.
    if (question.number > 1)
        return post(kNextQuestion);
    openPanel(kUiQuestionPanel);
}

void PlayerProcessor::processQuestionAnswerResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CProblemAnswerResult>(record, length))
        post(kQuestionAnswered, arrived);
}

// --- Rankings ---

void PlayerProcessor::requestRankingTopList(int listType) { sendWords(163, listType); }

void PlayerProcessor::processPlayerTopList(unsigned, const void* record, unsigned length)
{
    static constexpr CountedRecord kLayout { offsetof(S2CTopList, count), offsetof(S2CTopList, players), true };
    // Built in a local first, so a refused record leaves the previous top list untouched.
    S2CTopList arrived {};
    const std::optional<int> count = copyEntries<TopPlayerEntry>(record, length, arrived.players, kLayout);
    if (!count)
        return;
    std::memcpy(static_cast<void*>(&arrived), record, kLayout.countAt);
    arrived.count = *count;
    topList = arrived;
    post(kTopListArrived);
    // ownRank keeps the player's place from list type 1 alone; for another list the place is found
    // only in topList, until the next list replaces it.
    if (topList.listType == 1)
        ownRank = topList.ownRank;
}

void PlayerProcessor::requestCountrySituationRequest() { sendWords(173); }

void PlayerProcessor::processCountrySituationResponse(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CCountrySituationResponse>(record, length)) {
        countrySituation = *arrived;
        post(kCountrySituationArrived);
    }
}

void PlayerProcessor::requestCelebrityList() { sendWords(325, 0); }

void PlayerProcessor::requestCelebrityReward() { sendWords(326, 0); }

void PlayerProcessor::requestRecvRechargeBill() { sendWords(327, 0); }

void PlayerProcessor::processCelebrityList(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CCelebrityListResponse>(record, length)) {
        celebrities = *arrived;
        post(kCelebritiesArrived);
    }
}

// --- Guide and main task ---

void PlayerProcessor::requestRoleGuideSync() { sendWords(167, 0); }

void PlayerProcessor::requestSetGuideValue(int group, int value) { sendWords(168, group, value); }

void PlayerProcessor::processRoleGuideSync(unsigned, const void* record, unsigned length)
{
    // Posts no message, so code that depends on the guide has to ask again, for example through
    // isDynamicGuideFinish().
    if (const auto* arrived = readRecord<S2CRoleGuide>(record, length))
        roleGuide = *arrived;
}

bool PlayerProcessor::isDynamicGuideFinish(int group) const
{
    // Dynamic groups are numbered from 10000: group 10005 gives index 5 and 10099 the last, 99.
    // Group 9999 gives -1 and counts as not finished, as does 10100.
    const int index = group - 10'000;
    return index >= 0 && index < 100 && roleGuide.dynamicGuides[index] > 0;
}

bool PlayerProcessor::isGuideOpen(int feature, bool warn)
{
    const auto* open = findConfig<GuideOpenConfig>(feature);
    // A feature without a row in the table is open to everybody; otherwise isPeerageLimit() must
    // accept the peerage that the row asks for.
    if (!open || isPeerageLimit(open->peerage))
        return true;
    // Looked up only for its name in the tip. If it is missing the feature stays closed, just
    // without a tip.
    const auto* required = findConfig<PeerageConfig>(open->peerage);
    if (warn && required)
        showMessageWarnFormat(421, open->name.c_str(), required->name.c_str());
    return false;
}

int PlayerProcessor::getMaxEconomyByType(int type, int subType)
{
    // Only the tokens, type 1 with subType 9, have a maximum, which depends on the role's level.
    // For the rest, or a level without a config, the answer is -1, which callers must not take for
    // an amount.
    const auto* level = type == 1 && subType == 9 ? findConfig<RoleLevelConfig>(attributes.level) : nullptr;
    return level ? level->token : -1;
}

void PlayerProcessor::requestGetMainTaskAward(int taskId) { sendWords(169, taskId); }

void PlayerProcessor::processMainTaskInfoSync(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CMainTask>(record, length);
    if (!arrived)
        return;
    // Compares with the old task, so it must precede the assignment. The effect is for a task seen
    // going to state 1: task 7 from state 0 to 1 sets it, while a new task 8 that arrives in state
    // 1 doesn't.
    if (mainTask.taskId == arrived->taskId && mainTask.state != 1 && arrived->state == 1)
        user().setWillFinshTaskEffect(true);
    mainTask = *arrived;
    post(kMainTaskChanged);
    // The manor is refreshed only while it is the current stage, and after mainTask holds the new
    // state.
    if (GameManager::getInstance()->getcurrStage() == kManorStage)
        Manor::getInstance()->refreshFunctionState();
}

void PlayerProcessor::processMainTaskRecieveResponse(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CMainTaskAward>(record, length);
    if (answer && answer->result == 0)
        showMessageAward(answer->award.type, answer->award.awardId, answer->award.count);
}

// --- Invitations ---

void PlayerProcessor::requestInviteCodeBind(int inviterId, const char* deviceId)
{
    // Names only the inviter; the record's other fields, its id among them, keep their default
    // values.
    RequestInviteCodeBind request { .inviterId = inviterId };
    setField(request.deviceId, deviceId);
    sendRecord(request);
}

void PlayerProcessor::processInviteCodeBindResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CInviteCodeBind>(record, length))
        post(kInviteCodeBound, arrived);
}

void PlayerProcessor::requestInviteList() { sendWords(201, 0); }

void PlayerProcessor::processInviteList(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CInvitation>(record, length)) {
        invitation = *arrived;
        post(kInvitationsArrived);
    }
}

void PlayerProcessor::requestInviteAward(int invitationId) { sendWords(202, invitationId); }

void PlayerProcessor::processInviteAwardResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CCommonAwardResult>(record, length))
        post(kInvitationAwarded, arrived);
}

void PlayerProcessor::requestInviteRoles() { sendWords(203, 0); }

void PlayerProcessor::processInviteRoleListResult(unsigned, const void* record, unsigned length)
{
    // The announced number is kept apart from the number copied, because the check at the end
    // needs to know whether the list was longer than the array.
    const std::optional<int> announced = countEntries(record, length, sizeof(InvitedRole));
    if (!announced)
        return;
    // Dereferenced without a test, which relies on countEntries() having accepted the same record
    // above.
    invitedRoleCount = *copyEntries<InvitedRole>(record, length, invitedRoles);
    // When more roles are announced than the array holds, the copied ones are stored but no
    // message is posted.
    if (*announced <= static_cast<int>(std::size(invitedRoles)))
        post(kInvitedRolesArrived);
}
