/*
 * Handles the server's messages about the logged-in player and sends the player's requests. init
 * starts the other handlers and registers the table below, through which a message id leads to a
 * process method. Such a method typically checks the record with readRecord, copies its content
 * into role, attributes or a kept record, and then posts an event, so that listeners find the new
 * values. Entering the game runs from requestEnterGame to processPlayerLoginResult, which either
 * opens the start panels for a new role or fills role and asks for the game data. Later messages
 * replace or patch that state, and the getters read it without asking the server.
 */
#include "Game/Protocol/PlayerProcessor.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/User.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/ChatProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/FortuneProcessor.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/GuideRecords.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/HospitalProcessor.h"
#include "Game/Protocol/InvitationRecords.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/MailProcessor.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/MessageProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/QuizRecords.h"
#include "Game/Protocol/StallProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/QuickSDK.h"
#include "Game/Ui/GameStartPanel/Kinds.h"
#include "engine/base/Utf8.h"
#include "engine/device/Device.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"
#include "engine/store/Settings.h"

using engine::fieldText;

// Pairs a message id with the method that takes it. init registers this table and clear
// unregisters the same one, so an entry added here is covered by both. Ids 4 and 153 lead to
// methods with empty bodies, so those messages change nothing.
const Incoming<PlayerProcessor> PlayerProcessor::kIncoming[] = {
    { 0, &PlayerProcessor::processPlayerLoginResult },
    { 1, &PlayerProcessor::processCreatePlayerResult },
    { 4, &PlayerProcessor::processSelectCampResult },
    { 5, &PlayerProcessor::processSyncPlayerAttribute },
    { 6, &PlayerProcessor::processRoleFollowerBuffSync },
    { 7, &PlayerProcessor::processPlayerLevelUp },
    { 8, &PlayerProcessor::processPlayerExpChange },
    { 9, &PlayerProcessor::processSyncPlayerFightingChange },
    { 10, &PlayerProcessor::processPlayerConsumeChange },
    { 11, &PlayerProcessor::processPlayerVipLevelUp },
    { 15, &PlayerProcessor::processSyncPlayerCounterChange },
    { 16, &PlayerProcessor::processSyncChapterChange },
    { 17, &PlayerProcessor::processCommonResult },
    { 18, &PlayerProcessor::processCommonAwardResult },
    { 19, &PlayerProcessor::processCommonAwardAllResult },
    { 20, &PlayerProcessor::processCommonAwardExtAllResult },
    { 21, &PlayerProcessor::processCommonNotification },
    { 70, &PlayerProcessor::processSyncEconomyChange },
    { 88, &PlayerProcessor::processNpcAwardResult },
    { 97, &PlayerProcessor::processSigninStep },
    { 102, &PlayerProcessor::processMissionData },
    { 106, &PlayerProcessor::processSyncServerTime },
    { 116, &PlayerProcessor::processCountryWarState },
    { 147, &PlayerProcessor::processCountryExploitChange },
    { 150, &PlayerProcessor::processCommonNotice },
    { 151, &PlayerProcessor::processQuestionResponse },
    { 152, &PlayerProcessor::processQuestionAnswerResult },
    { 153, &PlayerProcessor::processQuestionFinishSummary },
    { 160, &PlayerProcessor::processPlayerTopList },
    { 162, &PlayerProcessor::processContentTipsNotice },
    { 163, &PlayerProcessor::processCommonAwardTips },
    { 164, &PlayerProcessor::processRoleGuideSync },
    { 165, &PlayerProcessor::processMainTaskInfoSync },
    { 166, &PlayerProcessor::processMainTaskRecieveResponse },
    { 167, &PlayerProcessor::processCampRecommendResult },
    { 169, &PlayerProcessor::processCountrySituationResponse },
    { 170, &PlayerProcessor::processPlayerReconnectResponse },
    { 186, &PlayerProcessor::processInviteCodeBindResult },
    { 187, &PlayerProcessor::processInviteList },
    { 188, &PlayerProcessor::processInviteAwardResult },
    { 189, &PlayerProcessor::processInviteRoleListResult },
    { 195, &PlayerProcessor::processAutoNymTips },
    { 211, &PlayerProcessor::processStateAttribute },
    { 278, &PlayerProcessor::processCelebrityList },
    { 283, &PlayerProcessor::processIdCardBindResult },
    { 287, &PlayerProcessor::processCampChangFeeResult },
    { 288, &PlayerProcessor::processCampChangeResult },
    { 312, &PlayerProcessor::processTargetPlayerGroup },
    { 314, &PlayerProcessor::processChangeName },
    { 327, &PlayerProcessor::processPlayerGuildInfoChange },
};

// Makes one record and returns a reference that stays good for as long as this object lives. The
// template can stand in the source because the constructor, which runs it for the member
// references, is defined here too, where the includes give the full record types.
template <class Record> Record& PlayerProcessor::keep()
{
    const auto record = std::make_shared<Record>();
    // The list owns the record as shared_ptr<void>, which still remembers how to destroy the real
    // type. When the vector grows it moves only the pointers, so references handed out earlier
    // stay valid.
    kept.push_back(record);
    return *record;
}

// Defaulted here and not in the header: it runs the keep calls of the member references, and those
// need the complete records.
PlayerProcessor::PlayerProcessor() = default;

PlayerProcessor* PlayerProcessor::sharedPlayerProcessor() { return shared(); }

// Puts the player's state back to its start and wires up the game connection. The return value is
// 1 on every path.
int PlayerProcessor::init()
{
    // Takes this table off first, so that another init does not register it on top of an earlier
    // registration.
    clear();
    // Of two classes that register one id the later one gets it: the nation has 265 and 266, not the guild.
    ActivityProcessor::sharedActivityProcessor()->init();
    arena().init();
    battle().init();
    campaign().init();
    friends().init();
    guild().init();
    heroBag().init();
    itemBag().init();
    MailProcessor::sharedMailProcessor()->init();
    MessageProcessor::sharedMessageProcessor()->init();
    mall().init();
    ChatProcessor::sharedTalkProcessor()->init();
    countryWar().init();
    StallProcessor::sharedStallProcessor()->init();
    FortuneProcessor::sharedFortuneProcessor()->init();
    homeCity().init();
    homeCollege().init();
    HospitalProcessor::sharedHospitalProcessor()->init();
    nations().init();
    TaskProcessor::sharedTaskProcessor()->init();
    convoys().init();
    contest().init();
    propBag().init();
    // Comes after the other handlers, so by the rule above an id that one of them also registers
    // goes to this table.
    registerIncoming(kIncoming);

    // Assigning an empty value through a reference such as drawCard overwrites the kept record in
    // place, so whoever holds that reference sees the reset. Records not named here, for example
    // campRecommend and stateAttribute, keep their content through another init, and so does
    // isClockTold.
    role = {};
    drawCard = {};
    attributes = {};
    invitation = {};
    invitedRoleCount = 0;
    countryWarState = {};
    topList = {};
    contentTips = {};
    countrySituation = {};
    ownRank = 0;
    return 1;
}

void PlayerProcessor::clear() { unregisterIncoming(kIncoming); }

// --- Entering the game ---

static std::string pushClientId() { return engine::settings::getText("GETUI_SDK_CLIENT_ID"); }

// Asks to enter the given server with the account of the login step, so LoginProcessor must have
// its accountId and identity by now. On channel type 9 the age is fixed at 28 and sent as
// "age:28"; on other channels it comes from the stored settings.
void PlayerProcessor::requestEnterGame(int serverId)
{
    const LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();
    const int age
        = QuickSDK::getInstance()->getChannelType() == 9 ? 28 : engine::settings::getInt("PLAYER_AVOID_INDULGE_AGE");
    RequestEnterGame request { .accountId = login.accountId, .serverId = serverId };
    setFieldTerminated(request.ipAddress, PlatformUtils::getIpAddress());
    setField(request.gameVersion, HelperUtils::getGameVersion());
    setField(request.advertisingId, engine::device::getIDFA());
    setField(request.pushClientId, pushClientId());
    setField(request.age, "age:" + std::to_string(age));
    setField(request.legalName, fieldText(login.identity.legalName));
    sendRecord(request);

    // The choice of server is stored at once, before the answer is known, so a refused entry is
    // remembered as well.
    engine::settings::setInt("ServerID", serverId);
    engine::settings::flush();
    // Ends a wait that is still running before the new one begins. The other way round, this call
    // would take away the wait just added.
    endWait();
    CircularLoadingMng::GetInst()->AddLoading(1, 1); // the answer ends the wait
}

// Sorts the answer by its result: 0 means there is no role yet, 1 means the role exists, and 2 to
// 5 are refusals. Only the refusals reach the end of the method, where kPlayerRefused is posted
// and the wait ends. Other values are ignored.
void PlayerProcessor::processPlayerLoginResult(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CPlayerLogin>(record, length);
    if (!answer)
        return;
    switch (answer->result) {
    case 0:
        endWait();
        post(kPlayerHasNoRole);
        openPanel(kUiGameStartQuestion);
        openPanel(kUiGameStartCG);
        return;
    case 1:
        // The empty second value clears the name, which setField then fills from the answer. role
        // has to be complete before the SDK is told of it two lines further on.
        role = { answer->playerId, {}, answer->camp, answer->portraitId };
        setField(role.name, fieldText(answer->name));
        // The wait is not ended on this path: the method returns while the game data is still on
        // its way.
        user().requestGameData();
        QuickSDK::getInstance()->updateRoleInfoWithAction(false);
        return;
    // No message is shown here for result 2; listeners of kPlayerRefused get the answer and can
    // read the result from it.
    case 2:
        break;
    case 3:
        showMessageBox(0, 732, nullptr, {});
        break;
    case 4:
        showMessageWarn(446);
        break;
    case 5:
        showMessageWarn(445);
        break;
    case 6:
        showMessageWarn(447);
        break;
    default:
        return;
    }
    post(kPlayerRefused, answer);
    endWait();
}

// Creates a role from the chosen name, portrait and camp. followsRecommendation compares the camp
// with the last one kept by processCampRecommendResult, so the recommendation has to arrive before
// this call for the flag to mean anything. The channel is sent shifted by 2000: type 9 goes out as
// 2009.
void PlayerProcessor::requestCreatePlayer(const char* name, int portraitId, int camp)
{
    const LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();
    RequestCreatePlayer request {
        .accountId = login.accountId,
        .portraitId = portraitId,
        .camp = camp,
        .followsRecommendation = camp == campRecommend.camp,
        .channel = QuickSDK::getInstance()->getChannelType() + 2000,
    };
    setField(request.name, name);
    setField(request.advertisingId, engine::device::getIDFA());
    setField(request.identityNumber, fieldText(login.identity.identityNumber));
    setField(request.legalName, fieldText(login.identity.legalName));
    setField(request.pushClientId, pushClientId());
    sendRecord(request);
}

// Only result 0 fills role and asks for the game data, the same steps as a login with an existing
// role. Results 1 and 2 show a warning and leave role alone. The wait ends for any record that
// could be read, so after a refusal the player can try another name.
void PlayerProcessor::processCreatePlayerResult(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CCreatePlayer>(record, length);
    if (!answer)
        return;
    if (answer->result == 2)
        showMessageWarn(1378);
    else if (answer->result == 1)
        showMessageWarn(531);
    else if (answer->result == 0) {
        role = { answer->playerId, {}, answer->camp, answer->portraitId };
        setField(role.name, fieldText(answer->name));
        // This is the one call here that passes true, for a role just created; login, level and
        // VIP changes pass false.
        QuickSDK::getInstance()->updateRoleInfoWithAction(true);
        user().requestGameData();
    }
    endWait();
}

// The prop bag is told at once, while kPlayerEntered is posted later, through a delay of 1.5 hung
// on the scene that is running now. Code that needs the event must not expect it before this
// method returns.
void PlayerProcessor::onPlayerLogin()
{
    propBag().onPlayerLogin();
    HelperUtils::performFuntionDelay(
        engine::Director::getInstance()->getRunningScene(), [] { post(kPlayerEntered); }, 1.5F, 0);
}

// Identifies the player by role.playerId, so it makes sense only after a login or a creation has
// filled role.
void PlayerProcessor::requestReconnect() { sendWords(174, role.playerId, user().getServerID()); }

void PlayerProcessor::processPlayerReconnectResponse(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CPlayerValue>(record, length);
    if (!answer)
        return;
    if (answer->value == 0) { // accepted; what the server told meanwhile is lost
        // The connection is marked as back before the game data is requested over it.
        GameManager::getInstance()->setNetLosed(false);
        user().requestGameData();
        user().isReconnected = true;
    }
    // Posted for a refusal as well, so listeners must look at the value: only 0 means the
    // reconnect was accepted.
    post(kReconnected, answer);
}

// --- Attributes ---

void PlayerProcessor::processSyncPlayerAttribute(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CPlayerAttribute>(record, length);
    if (!arrived)
        return;
    // Replaces the whole block, counters and camp included, so values patched in by the smaller
    // change messages are overwritten too. The checks below read the new values and must stay
    // after this copy.
    attributes = *arrived;
    // A contest level of -1 marks one not known yet. Only then is it taken from here; a level the
    // contest already has is kept.
    if (contest().contestLevel == -1)
        contest().contestLevel = attributes.contestLevel;
    // role.camp follows the attributes only on the world map, because the versus map borrows it
    // for its own side. Comparing first keeps kPlayerCampChanged quiet when the camp is the same.
    if (user().getStageType() == kWorldMap && role.camp != attributes.camp) {
        role.camp = attributes.camp;
        post(kPlayerCampChanged);
    }
    // The counter can only switch the entry on; another value leaves the option as it is.
    if (getCounter(kCounterGroupEntry) == 1)
        GameOptions::GetInst()->groupEntryEnabled = true;
    TaskProcessor::sharedTaskProcessor()->initRecomandConfig(); // the peerage decides which tasks are open
    post(kPlayerAttributesChanged);
}

// The buff is stored before the heroes are refreshed. If the record cannot be read, the old buff
// stays and the refresh still runs.
void PlayerProcessor::processRoleFollowerBuffSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CRoleFollowerResponse>(record, length))
        follower = *arrived;
    heroBag().refreshHeroAttribute();
}

void PlayerProcessor::processPlayerLevelUp(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CPlayerValue>(record, length);
    if (!arrived)
        return;
    const int level = arrived->value;
    // Posted before attributes.level changes, so a listener called on the spot still finds the old
    // level in attributes and the new one in the record. Moving it below the assignment would lose
    // that difference.
    post(kPlayerLevelUp, arrived);
    attributes.level = level;
    // Reaching level 2 or higher asks for the effect; a message that sets level 1 does not.
    if (level > 1)
        user().setWillPlayerLevelUpEffect(true);
    post(kPlayerAttributesChanged);
    // The manor is touched only while it is the current stage, and only after the new level has
    // been stored.
    if (GameManager::getInstance()->getcurrStage() == kManorStage)
        Manor::getInstance()->refreshFunctionState();
    QuickSDK::getInstance()->updateRoleInfoWithAction(false);
}

// The value is the new total and not a gain: with 500 stored, a message of 520 leaves 520.
// Fighting strength, consumption, VIP level and chapter below are replaced in the same way.
void PlayerProcessor::processPlayerExpChange(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPlayerValue>(record, length)) {
        attributes.experience = arrived->value;
        post(kPlayerAttributesChanged);
    }
}

void PlayerProcessor::processSyncPlayerFightingChange(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPlayerValue>(record, length)) {
        attributes.fighting = arrived->value;
        post(kPlayerAttributesChanged);
    }
}

void PlayerProcessor::processPlayerConsumeChange(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPlayerValue>(record, length)) {
        attributes.consumption = arrived->value;
        post(kPlayerAttributesChanged);
    }
}

// The level is stored before the SDK is told of the role, as in processPlayerLevelUp.
void PlayerProcessor::processPlayerVipLevelUp(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPlayerValue>(record, length)) {
        attributes.vipLevel = arrived->value;
        QuickSDK::getInstance()->updateRoleInfoWithAction(false);
        post(kPlayerAttributesChanged);
    }
}

void PlayerProcessor::processSyncPlayerCounterChange(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPlayerCounters>(record, length)) {
        // Copies the complete set of counters, not single changes. The size is that of the target,
        // so the array in S2CPlayerCounters must hold at least as many bytes.
        std::memcpy(attributes.counters, arrived->counters, sizeof(attributes.counters));
        post(kPlayerAttributesChanged);
    }
}

void PlayerProcessor::processSyncChapterChange(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPlayerValue>(record, length)) {
        attributes.chapter = arrived->value;
        post(kPlayerAttributesChanged);
    }
}

// Two values arrive together and are both stored before the single event, so a listener does not
// see one new and one old.
void PlayerProcessor::processCountryExploitChange(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CCountryExploit>(record, length)) {
        attributes.exploit = arrived->exploit;
        attributes.dailyActivity = arrived->dailyActivity;
        post(kPlayerAttributesChanged);
    }
}

void PlayerProcessor::requestStateAttribute() { sendWords(246, 0); }

// Keeps the record that getTotalAttribute and getTradeLimit read. Until the first one arrives they
// work on its starting values.
void PlayerProcessor::processStateAttribute(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CStateAttribute>(record, length)) {
        stateAttribute = *arrived;
        post(kStateAttributesArrived);
    }
}

// Indexes from 0 to kPlayerCounters - 1 are read from attributes; -1 or kPlayerCounters itself
// gives 0 instead of reading outside the array.
int PlayerProcessor::getCounter(int index) const
{
    return index >= 0 && index < kPlayerCounters ? attributes.counters[index] : 0;
}

// --- The country, and what the player may do ---

void PlayerProcessor::processSyncServerTime(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CServerTime>(record, length)) {
        // One that has waited while the game was in the background is old: it never sets the clock back.
        if (!std::exchange(isClockTold, true) || arrived->time > serverNow())
            user().setServerTime(arrived->time);
        // The day and the cup are taken from any readable record, even when its time was passed
        // over.
        user().setServerDay(arrived->day);
        user().setCountryCup(arrived->countryCup);
    }
}

void PlayerProcessor::processCountryWarState(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CCountryWarState>(record, length)) {
        // Stored before the three events, so listeners that call getCountryWarState or
        // isInCountryWar get the new state. kContentTipsChanged is posted too, although
        // contentTips itself is not altered here.
        countryWarState = *arrived;
        post(kCountryWarStateArrived);
        post(kCountryWarStateChanged);
        post(kContentTipsChanged);
    }
}

void PlayerProcessor::requestRecomentCamp() { sendWords(170); }

void PlayerProcessor::processCampRecommendResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CCampRecommend>(record, length)) {
        // Kept beyond the event because requestCreatePlayer later compares the chosen camp with
        // it.
        campRecommend = *arrived;
        post(kCampRecommended);
    }
}

void PlayerProcessor::requestSelectCampFee() { sendWords(341, 0); }

// The fees are not kept in this class. A listener that needs them after the event has to copy
// them.
void PlayerProcessor::processCampChangFeeResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CCampChangeFees>(record, length))
        post(kCampChangeFees, arrived);
}

void PlayerProcessor::requestSelectCamp(int camp) { sendWords(342, camp); }

// A successful change is result 0, which posts kPlayerCampChanged for those who care about the
// camp. kCampChanged follows for every result, so the asking panel also learns of a refusal.
void PlayerProcessor::processCampChangeResult(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CCampChanged>(record, length);
    if (!answer)
        return;
    if (answer->result == 0) {
        // Both copies of the camp change together. If role.camp stayed behind, the next attribute
        // sync on the world map would find a difference and post kPlayerCampChanged a second time.
        role.camp = attributes.camp = answer->camp;
        post(kPlayerCampChanged);
    }
    post(kCampChanged, answer);
}

// The camp goes into attributes only; role.camp is left as it is and kPlayerCampChanged is not
// posted.
void PlayerProcessor::processPlayerGuildInfoChange(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CPlayerGuildInfo>(record, length)) {
        attributes.guildId = arrived->guildId;
        attributes.guildPosition = arrived->guildPosition;
        attributes.camp = arrived->camp;
        post(kPlayerGuildChanged);
    }
}

int PlayerProcessor::getCountryWarState() const { return countryWarState.state; }

// Both ends count as war. The test relies on the battle states lying between kWarFirstBattle and
// kWarLastBattle in number, so a new state that is no battle must get a number outside that range.
bool PlayerProcessor::isInCountryWar() const
{
    return countryWarState.state >= kWarFirstBattle && countryWarState.state <= kWarLastBattle;
}

// There is no range check as in getCounter: row must be a valid index of total.
float PlayerProcessor::getTotalAttribute(int row) const { return stateAttribute.total[row]; }

float PlayerProcessor::getTradeLimit() const { return getTotalAttribute(kTotalTradeLimit); }

int PlayerProcessor::getTradedAmount() const { return getCounter(kCounterTraded); }

// On the versus map the side belongs to the match and is asked of versus(); elsewhere it is the
// player's own camp. getCapitalCityId makes the same choice for the city.
int PlayerProcessor::getStageCampSide() const { return isOnVersusMap() ? versus().getSelfCamp() : role.camp; }

int PlayerProcessor::getCapitalCityId() const
{
    return isOnVersusMap() ? versus().getSelfMainCityId() : attributes.capitalCityId;
}

// Covers mission 0 only. The two pointers form a range of the first count ids: with 3 heroes
// deployed, heroIds[0] to heroIds[2] are passed on and the later slots are left out.
int PlayerProcessor::calculateTotalDeployHeroFighting()
{
    const DTOHeroMission& team = user().getMission(0);
    const int count = user().getDeployCountByMission(0);
    return HelperUtils::calulateHeroDeployFighting({ team.heroIds, team.heroIds + count });
}

void PlayerProcessor::requestMissionData() { sendWords(106); }

void PlayerProcessor::processMissionData(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CMissionData>(record, length)) {
        // The position in the record is the mission number. The event waits until the three
        // missions are written, so listeners do not meet a mixture of old and new teams.
        for (int mission = 0; mission < 3; ++mission)
            user().flushMission(mission, arrived->missions[mission]);
        post(kMissionsArrived);
    }
}

// --- Names and identities ---

static void sendText(int id, const char* text)
{
    // Rename, phone binding and redeem code share this layout and differ only in the id: 370, 165
    // and 377.
    RequestPlayerText request { .id = id };
    setFieldTerminated(request.text, text);
    sendRecord(request);
}

// Changes nothing locally; role.name stays until processChangeName brings the accepted name.
void PlayerProcessor::requestRenamePlayer(const char* name) { sendText(370, name); }

// Results 1 and 2 are refusals with a warning, and any other value counts as success. The name is
// then taken from the answer and not from what the player typed. The wait ends in each case.
void PlayerProcessor::processChangeName(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CChangeName>(record, length);
    if (!answer)
        return;
    endWait();
    if (answer->result == 2)
        showMessageWarn(1373);
    else if (answer->result == 1)
        showMessageWarn(1371);
    else {
        setField(role.name, fieldText(answer->name));
        post(kPlayerRenamed);
    }
}

void PlayerProcessor::requestBindPhone(const char* phone) { sendText(165, phone); }

void PlayerProcessor::requestCheckUserBindPhone() { sendWords(166); }

void PlayerProcessor::requestBindAutoNym(const char* legalName, const char* identityNumber)
{
    RequestBindAutoNym request;
    setField(request.legalName, legalName);
    setField(request.identityNumber, identityNumber);
    sendRecord(request);
}

// Only the size is checked, one 32-bit word. The word itself is not read, and the event carries no
// data.
void PlayerProcessor::processAutoNymTips(unsigned, const void* record, unsigned length)
{
    if (record && length == sizeof(int32_t))
        post(kIdentityWanted);
}

void PlayerProcessor::processIdCardBindResult(unsigned, const void* record, unsigned length)
{
    // The record must be exactly 40 bytes, ten 32-bit words. Listeners get a pointer past the
    // first word, so they may read nine words, or 36 bytes, and no more.
    if (record && length == 40)
        post(kIdentityAnswered, static_cast<const int32_t*>(record) + 1);
}

void PlayerProcessor::requestTargetPlayerGroup(int playerId) { sendWords(369, playerId); }

// The group is handed on with the event and not kept. The wait ends only for a record that could
// be read.
void PlayerProcessor::processTargetPlayerGroup(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CTargetPlayer>(record, length)) {
        endWait();
        post(kTargetPlayerArrived, arrived);
    }
}

void PlayerProcessor::requestRedeemCode(const char* code) { sendText(377, code); }

// The id comes with the record type here, unlike sendText, where the caller supplies it.
void PlayerProcessor::requestGMCommand(const char* command)
{
    RequestGMCommand request;
    setField(request.command, command);
    sendRecord(request);
}

void PlayerProcessor::requestGMFrozenPlayer(int playerId) { sendWords(204, playerId); }
