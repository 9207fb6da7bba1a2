/*
 * Keeps one shared copy of what the server last said about the player, together with the requests
 * that ask for changes. Public request methods send and return; the answers come back later
 * through private process methods, which update the copy. The role and the attributes lie in the
 * object itself, while the records of the small features are held through references set up during
 * construction. Getters read the copy, so they are only as fresh as the last message. init has to
 * run before messages can reach this class, and player() is the short way to the shared object.
 */
#pragma once

#include "Game/Protocol/PlayerAttributes.h"
#include "Game/Runtime/ProtocolProcessor.h"

#include <memory>
#include <vector>

// Names alone are enough for the references in the class. Code that reads a field of such a record
// must include the header that defines it.
struct InvitedRole;
struct S2CCampRecommend;
struct S2CCelebrityListResponse;
struct S2CContentTips;
struct S2CCountrySituationResponse;
struct S2CCountryWarState;
struct S2CDrawCardState;
struct S2CInvitation;
struct S2CMainTask;
struct S2CQuestion;
struct S2CRoleFollowerResponse;
struct S2CRoleGuide;
struct S2CStateAttribute;
struct S2CTopList;

/// The logged-in player: role, currencies, counters and what the small features keep.
/// It starts all other handlers of the game connection.
class PlayerProcessor : public SharedProcessor<PlayerProcessor> {
public:
    static PlayerProcessor* sharedPlayerProcessor();
    PlayerProcessor();

    virtual int init();
    // Only takes this class's message ids off. The stored data stays, and so do the other handlers
    // that init started.
    void clear();
    void onPlayerLogin();

    // Role
    void requestEnterGame(int serverId);
    void requestCreatePlayer(const char* name, int portraitId, int camp);
    void requestRenamePlayer(const char* name);
    // Asking for the fee and asking for the change are separate requests. The camp held here
    // changes only when the answer to the second one reports success.
    void requestSelectCampFee();
    void requestSelectCamp(int camp);
    void requestRecomentCamp();
    void requestReconnect();
    void requestStateAttribute();
    void requestTargetPlayerGroup(int playerId);
    void requestBindAutoNym(const char* legalName, const char* identityNumber);
    void requestBindPhone(const char* phone);
    void requestCheckUserBindPhone();
    void requestGMCommand(const char* command);
    void requestGMFrozenPlayer(int playerId);

    // Small features
    void requestInviteCodeBind(int inviterId, const char* deviceId);
    void requestInviteList();
    void requestInviteAward(int invitationId);
    void requestInviteRoles();
    void requestNpcAward(int npc);
    void requestSurpriseGiftReceive(int kind);
    void requestClearNewFlag(int kind); // 0 heroes, 1 items, 4 props
    void requestSigninStep();
    void requestSigninAward();
    void requestOldSigninAward();
    void requestMissionData();
    void requestQuestion();
    void requestQuestionAnswerHelp(int problemId);
    void requestQuestionAnswerSubmit(int problemId, int option);
    void requestQuestionAnswerStepNext();
    void requestRankingTopList(int listType);
    void requestRoleGuideSync();
    void requestSetGuideValue(int group, int value);
    void requestGetMainTaskAward(int taskId);
    void requestCountrySituationRequest();
    void requestCelebrityList();
    void requestCelebrityReward();
    void requestRecvRechargeBill();
    void requestRedeemCode(const char* code);

    /// Type 1 currencies, type 2 resources.
    int getEconomyByType(int type, int subType);
    int getMaxEconomyByType(int type, int subType);
    int getResourceByType(int type) const; // 0 forage, 1 soldiers
    int getSoldierCount() const { return attributes.soldiers; }
    int getInjureSoldierCount() const { return attributes.injuredSoldiers; }
    int getCounter(int index) const; // 0 for a counter that does not exist
    // Gives the role's camp on any map, whereas getStageCampSide asks the match for the side on
    // the versus map.
    int getCountryWarSide() const { return role.camp; }
    int getCountryWarState() const;
    bool isInCountryWar() const;
    int getStageCampSide() const;
    int getCapitalCityId() const;
    // True means the peerage is high enough, not that a limit stands in the way: with peerage 3,
    // asking for 3 gives true and asking for 4 gives false.
    bool isPeerageLimit(int peerage) const { return attributes.peerage >= peerage; }
    /// Whether the player's peerage is high enough for a feature.
    bool isGuideOpen(int feature, bool warn);
    bool isDynamicGuideFinish(int group) const;
    int calculateTotalDeployHeroFighting();
    // Sets only the field of this object. The attribute sync does not look at it but asks
    // user().getStageType().
    void setStageType(int type) { stageType = type; }
    float getTotalAttribute(int row) const;
    float getTradeLimit() const;
    int getTradedAmount() const;

    // Filled by a login or a role creation, and needed for reconnecting. Its camp is a second copy
    // beside attributes.camp, and the two can differ for a while, since some messages change only
    // one of them.
    RoleBlock role {};
    // Replaced as a whole by the attribute sync and patched field by field by the smaller change
    // messages between two syncs.
    S2CPlayerAttribute attributes {};
    int ownRank = 0; // in the ranking by strength
    int invitedRoleCount = 0;
    int stageType = 0;
    int savedCamp = 0; // while the versus map uses the role's camp

private:
    // Set by the first server time, which is accepted whatever the clock shows. After that only a
    // later time counts: with the clock at 1000, 990 is dropped and 1010 is taken.
    bool isClockTold = false;
    // Owns the records behind the references below. It must stay declared above them, because
    // members are initialised in the order of declaration and keep already appends to this list.
    std::vector<std::shared_ptr<void>> kept;
    template <class Record> Record& keep(); // in the source, which alone knows the records

public:
    // Of the small features. Held apart, so that a new field rebuilds only those who include its record's header.
    S2CDrawCardState& drawCard = keep<S2CDrawCardState>();
    // A reference cannot be pointed at another record, so a reset assigns an empty value to the
    // record itself. The reference members also mean that the class has no default copy
    // assignment.
    S2CInvitation& invitation = keep<S2CInvitation>();
    S2CCountryWarState& countryWarState = keep<S2CCountryWarState>();
    S2CTopList& topList = keep<S2CTopList>();
    S2CRoleFollowerResponse& follower = keep<S2CRoleFollowerResponse>();
    S2CContentTips& contentTips = keep<S2CContentTips>();
    S2CQuestion& question = keep<S2CQuestion>();
    S2CRoleGuide& roleGuide = keep<S2CRoleGuide>();
    S2CMainTask& mainTask = keep<S2CMainTask>();
    S2CCampRecommend& campRecommend = keep<S2CCampRecommend>();
    S2CCelebrityListResponse& celebrities = keep<S2CCelebrityListResponse>();
    S2CCountrySituationResponse& countrySituation = keep<S2CCountrySituationResponse>();
    S2CStateAttribute& stateAttribute = keep<S2CStateAttribute>();
    // Has a fixed 200 places. init sets invitedRoleCount back to 0 but does not clear the entries.
    std::array<InvitedRole, 200>& invitedRoles = keep<std::array<InvitedRole, 200>>();

private:
    // Role
    void processPlayerLoginResult(unsigned, const void*, unsigned);
    void processCreatePlayerResult(unsigned, const void*, unsigned);
    // Listed in the table under id 4, but the message has no effect on the stored camp;
    // processCampChangeResult handles the result of a change.
    void processSelectCampResult(unsigned, const void*, unsigned) { }
    void processSyncPlayerAttribute(unsigned, const void*, unsigned);
    void processRoleFollowerBuffSync(unsigned, const void*, unsigned);
    void processPlayerLevelUp(unsigned, const void*, unsigned);
    void processPlayerExpChange(unsigned, const void*, unsigned);
    void processSyncPlayerFightingChange(unsigned, const void*, unsigned);
    void processPlayerConsumeChange(unsigned, const void*, unsigned);
    void processPlayerVipLevelUp(unsigned, const void*, unsigned);
    void processSyncPlayerCounterChange(unsigned, const void*, unsigned);
    void processSyncChapterChange(unsigned, const void*, unsigned);
    void processSyncEconomyChange(unsigned, const void*, unsigned);
    void processMissionData(unsigned, const void*, unsigned);
    void processSyncServerTime(unsigned, const void*, unsigned);
    void processCountryWarState(unsigned, const void*, unsigned);
    void processCountryExploitChange(unsigned, const void*, unsigned);
    void processCampRecommendResult(unsigned, const void*, unsigned);
    void processPlayerReconnectResponse(unsigned, const void*, unsigned);
    void processAutoNymTips(unsigned, const void*, unsigned);
    void processStateAttribute(unsigned, const void*, unsigned);
    void processIdCardBindResult(unsigned, const void*, unsigned);
    void processCampChangFeeResult(unsigned, const void*, unsigned);
    void processCampChangeResult(unsigned, const void*, unsigned);
    void processTargetPlayerGroup(unsigned, const void*, unsigned);
    void processChangeName(unsigned, const void*, unsigned);
    void processPlayerGuildInfoChange(unsigned, const void*, unsigned);

    // Answers that many features share
    void processCommonResult(unsigned, const void*, unsigned);
    void processCommonAwardResult(unsigned, const void*, unsigned);
    void processCommonAwardAllResult(unsigned, const void*, unsigned);
    void processCommonAwardExtAllResult(unsigned, const void*, unsigned);
    void processCommonNotification(unsigned, const void*, unsigned);
    void processCommonNotice(unsigned, const void*, unsigned);
    void processCommonAwardTips(unsigned, const void*, unsigned);

    // Small features
    void processNpcAwardResult(unsigned, const void*, unsigned);
    void processSigninStep(unsigned, const void*, unsigned);
    void processQuestionResponse(unsigned, const void*, unsigned);
    void processQuestionAnswerResult(unsigned, const void*, unsigned);
    // Also in the table, under id 153, and also without effect: no state changes and no event is
    // posted.
    void processQuestionFinishSummary(unsigned, const void*, unsigned) { }
    void processPlayerTopList(unsigned, const void*, unsigned);
    void processContentTipsNotice(unsigned, const void*, unsigned);
    void processRoleGuideSync(unsigned, const void*, unsigned);
    void processMainTaskInfoSync(unsigned, const void*, unsigned);
    void processMainTaskRecieveResponse(unsigned, const void*, unsigned);
    void processCountrySituationResponse(unsigned, const void*, unsigned);
    void processInviteCodeBindResult(unsigned, const void*, unsigned);
    void processInviteList(unsigned, const void*, unsigned);
    void processInviteAwardResult(unsigned, const void*, unsigned);
    void processInviteRoleListResult(unsigned, const void*, unsigned);
    void processCelebrityList(unsigned, const void*, unsigned);

    // Declared without a length, which is known only after the definition in the source. Code that
    // needs the size of the table therefore belongs there, below that definition.
    static const Incoming<PlayerProcessor> kIncoming[];
};

inline PlayerProcessor& player() { return *PlayerProcessor::sharedPlayerProcessor(); }
