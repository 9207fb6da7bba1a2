#pragma once

#include "Game/Framework/HeroMission.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Runtime/Message.h"

struct S2CAwardTips;
struct S2CCampChangeFees;
struct S2CCampChanged;
struct S2CInviteCodeBind;
struct S2CPlayerLogin;
struct S2CPlayerValue;
struct S2CProblemAnswerResult;
struct S2CTargetPlayer;

inline constexpr Message<> kPlayerAttributesChanged { 32 };
inline constexpr Message<> kEconomyChanged { 33 };
inline constexpr Message<S2CPlayerValue> kPlayerLevelUp { 34 }; // before the level is stored
inline constexpr Message<> kCampRecommended { 35 };
inline constexpr Message<> kStateAttributesArrived { 36 };
inline constexpr Message<S2CCampChanged> kCampChanged { 38 };
inline constexpr Message<S2CCampChangeFees> kCampChangeFees { 39 };
inline constexpr Message<> kStageSweepFinished { 134 };
inline constexpr Message<> kSpecialStageSweepFinished { 136 };
inline constexpr Message<> kMailCountersChanged { 179 };
inline constexpr Message<> kInvitationsArrived { 194 };
inline constexpr Message<S2CCommonAwardResult> kInvitationAwarded { 195 };
inline constexpr Message<S2CInviteCodeBind> kInviteCodeBound { 197 };
inline constexpr Message<> kInvitedRolesArrived { 198 };
inline constexpr Message<S2CAwardTips> kNpcAwarded { 201 };
inline constexpr Message<> kSigninArrived { 221 };
inline constexpr Message<> kPlayerGuildChanged { 249 };
inline constexpr Message<> kKickedFromGuild { 280 };
inline constexpr Message<> kGuildApplicationApproved { 313 };
inline constexpr Message<> kCountryWarStateChanged { 328 };
inline constexpr Message<> kCountryWarStateArrived { 338 };
inline constexpr Message<S2CPlayerLogin> kPlayerRefused { 423 };
inline constexpr Message<> kPlayerHasNoRole { 424 };
inline constexpr Message<> kTopListArrived { 425 };
inline constexpr Message<> kNextQuestion { 433 };
inline constexpr Message<S2CProblemAnswerResult> kQuestionAnswered { 434 };
inline constexpr Message<> kContentTipsChanged { 438 };
inline constexpr Message<> kMainTaskChanged { 444 };
inline constexpr Message<> kCountrySituationArrived { 452 };
inline constexpr Message<S2CPlayerValue> kReconnected { 453 }; // 0 accepted
inline constexpr Message<int> kTokensChanged { 476 }; // the change
inline constexpr Message<> kMissionsArrived { 483 };
inline constexpr Message<> kIdentityWanted { 487 };
inline constexpr Message<> kTrainingFinished { 512 };
inline constexpr Message<> kPlayerCampChanged { 564 };
inline constexpr Message<> kCelebritiesArrived { 569 };
inline constexpr Message<> kPlayerEntered { 581 };
inline constexpr Message<S2CTargetPlayer> kTargetPlayerArrived { 584 };
inline constexpr Message<> kPlayerRenamed { 585 };
inline constexpr Message<S2CCommonResult> kNewMarksCleared { 53 }; // its value tells the kind
inline constexpr Message<> kSigninAwarded { 222 };
inline constexpr Message<S2CCommonResult> kPhoneCheckAnswered { 439 };
inline constexpr Message<S2CCommonResult> kPhoneBindAnswered { 440 };
inline constexpr Message<S2CCommonAwardResult> kCelebrityAwarded { 570 };

#pragma pack(push, 4)

/// Records with one word after their id.
struct S2CPlayerValue {
    int32_t id;
    int32_t value;
};
static_assert(sizeof(S2CPlayerValue) == 8);

struct S2CPlayerLogin {
    int32_t id = 0;
    int32_t result; // 0 no role yet, 1 entered, else refused
    int32_t playerId;
    char name[32];
    int32_t camp;
    int32_t portraitId;
};
static_assert(sizeof(S2CPlayerLogin) == 52 && offsetof(S2CPlayerLogin, camp) == 44);

/// Like the login's answer, but with portrait and camp the other way round.
struct S2CCreatePlayer {
    int32_t id = 1;
    int32_t result; // 0 created
    int32_t playerId;
    char name[32];
    int32_t portraitId;
    int32_t camp;
};
static_assert(sizeof(S2CCreatePlayer) == 52);

struct RoleBlock {
    int32_t playerId;
    char name[32];
    int32_t camp; // the player's country
    int32_t portraitId;
};
static_assert(sizeof(RoleBlock) == 44);

struct SigninState {
    int32_t year;
    int32_t month;
    int32_t step;
    int32_t signedToday;
};

/// Everything that the server tells about the player at once; later records change single fields.
struct S2CPlayerAttribute {
    int32_t id = 5;
    int32_t experience;
    int32_t level;
    int32_t gold;
    int32_t coin;
    int32_t wood;
    int32_t stone;
    int32_t iron;
    int32_t honor;
    int32_t merit;
    int32_t guildCoin;
    int32_t token;
    int32_t symbol;
    int32_t prestige;
    int32_t exploit;
    int32_t dailyActivity;
    int32_t fighting;
    int32_t consumption;
    int32_t vipLevel;
    int32_t fortunePoints;
    int32_t vipPoints;
    int32_t freeSpeedUpSeconds; // a work with less time left finishes free
    int32_t injuredSoldiers;
    int32_t forage;
    int32_t soldiers;
    int32_t warCoin;
    int32_t jade;
    int32_t counters[kPlayerCounters];
    int32_t chapter; // the furthest campaign chapter
    SigninState signin;
    int32_t unused1016;
    int32_t camp;
    int32_t capitalCityId;
    int32_t peerage;
    int32_t officialType; // 0 no post
    int32_t officialCityId;
    int32_t guildId; // 0 no guild
    int32_t guildPosition; // 0 member, 1 vice master, 2 master
    int32_t contestLevel;
    int32_t contestScore;
    int32_t contestRanking;
    int32_t dungeonLevel; // the versus map's rank
    int32_t versusScore;
    int32_t dungeonRanking;
    int32_t countryWarGate; // below 1: the country war may be entered
    int32_t countryWarBan; // above 0: no action in the country war
    int32_t unused1080;
};
static_assert(sizeof(S2CPlayerAttribute) == 1084 && offsetof(S2CPlayerAttribute, consumption) == 68
    && offsetof(S2CPlayerAttribute, freeSpeedUpSeconds) == 84 && offsetof(S2CPlayerAttribute, jade) == 104
    && offsetof(S2CPlayerAttribute, counters) == 108 && offsetof(S2CPlayerAttribute, chapter) == 996
    && offsetof(S2CPlayerAttribute, camp) == 1020 && offsetof(S2CPlayerAttribute, guildId) == 1040
    && offsetof(S2CPlayerAttribute, contestScore) == 1052 && offsetof(S2CPlayerAttribute, countryWarBan) == 1076);

struct S2CRoleFollowerResponse {
    int32_t id = 6;
    int32_t serverLevel; // the best follower level of the server, and who has it
    char serverPlayerName[32];
    int32_t secondLevel;
    int32_t ownLevel;
    int32_t score;
    int32_t unused[14];
};
static_assert(sizeof(S2CRoleFollowerResponse) == 108 && offsetof(S2CRoleFollowerResponse, secondLevel) == 40);

struct S2CPlayerCounters {
    int32_t id = 15;
    int32_t counters[kPlayerCounters];
};
static_assert(sizeof(S2CPlayerCounters) == 892);

struct S2CEconomyChange {
    int32_t id = 70;
    int32_t economyType;
    int32_t change;
    int32_t value; // the new amount
};
static_assert(sizeof(S2CEconomyChange) == 16);

struct S2CMissionData {
    int32_t id = 102;
    DTOHeroMission missions[3];
};
static_assert(sizeof(S2CMissionData) == 196);

struct S2CDrawCardState {
    int32_t id = 103;
    int32_t nextFreeCoinDraw; // server time
    int32_t freeCoinDraws; // left today
    int32_t coinDraws; // made today
    int32_t coinTenDraws; // made today
    int32_t nextGoldDiscount; // server time
    int32_t rareCardCount;
    int32_t savedCamp; // the camp that draws are limited to
};
static_assert(sizeof(S2CDrawCardState) == 32 && offsetof(S2CDrawCardState, nextGoldDiscount) == 20);

struct S2CServerTime {
    int32_t id = 106;
    int32_t time;
    int32_t day;
    int32_t countryCup;
};
static_assert(sizeof(S2CServerTime) == 16);

struct S2CCountryWarState {
    int32_t id = 116;
    int32_t state; // 0 closed, 1 truce, 2 to 4 war, 5 balance
    int32_t campScores[9]; // by camp; a guess, not confirmed against a real server
    int32_t unused[7];
};
static_assert(sizeof(S2CCountryWarState) == 72);

struct S2CCountryExploit {
    int32_t id = 147;
    int32_t exploit;
    int32_t dailyActivity;
};
static_assert(sizeof(S2CCountryExploit) == 12);

struct S2CCampRecommend {
    int32_t id = 167;
    int32_t camp; // 0 none
    int32_t awardEconomyType;
    int32_t awardCount;
};
static_assert(sizeof(S2CCampRecommend) == 16);

/// The bonuses behind the player's strength, one value per row of the table that names them.
struct S2CStateAttribute {
    int32_t id = 211;
    float strength[6];
    float fortune[12]; // force, ruse, lead, each for hero kinds 0 to 3
    float fortunePlus[12]; // the same, in hundredths
    float otherFortune[12];
    float college[12]; // hero kinds 0 to 3, each with force, ruse, lead, in hundredths
    float otherCollege[25];
    float building[16];
    float total[50];
};
static_assert(sizeof(S2CStateAttribute) == 584 && offsetof(S2CStateAttribute, college) == 172
    && offsetof(S2CStateAttribute, building) == 320 && offsetof(S2CStateAttribute, total) == 384);

/// Rows of the total attributes, from 0.
inline constexpr int kTotalBarracksCount = 6;
inline constexpr int kTotalForageProduction = 7;
inline constexpr int kTotalMaterialProduction = 8; // 8 to 10: wood, stone, iron
inline constexpr int kTotalMaterialCapacity = 12; // 12 to 14: wood, stone, iron
inline constexpr int kTotalTradeLimit = 15;
inline constexpr int kTotalTradeTax = 16; // per cent
inline constexpr int kTotalBuildSpeed = 19;
inline constexpr int kTotalResearchSpeed = 20;
inline constexpr int kTotalTrainingCount = 21;
inline constexpr int kTotalTrainingSpeed = 22;
inline constexpr int kTotalHealingSpeed = 23;
inline constexpr int kTotalHospitalCapacity = 25;
inline constexpr int kTotalGatherLimit = 26;
inline constexpr int kTotalDefendLimit = 27;
inline constexpr int kTotalEncampLimit = 28;
inline constexpr int kTotalHeroGroups = 29; // saved hero groups open to the player

struct S2CCampChangeFees {
    int32_t id = 287;
    int32_t unused[8];
    int32_t isFull[8]; // camps 1 to 8
    int32_t economyTypes[8];
    int32_t prices[8];
};
static_assert(sizeof(S2CCampChangeFees) == 132);

struct S2CCampChanged {
    int32_t id = 288;
    int32_t result;
    int32_t camp;
};
static_assert(sizeof(S2CCampChanged) == 12);

struct S2CTargetPlayer {
    int32_t id = 312;
    int32_t playerId;
    char name[32];
    int32_t camp;
    int32_t portraitId;
    int32_t peerage;
    int32_t level;
    int32_t fighting;
    int32_t vipLevel;
    int32_t officialType;
    int32_t unused;
    int32_t heroTypes[5];
    int32_t heroLevels[5];
    int32_t heroGrades[5];
    int32_t heroCount;
};
static_assert(sizeof(S2CTargetPlayer) == 136 && offsetof(S2CTargetPlayer, heroTypes) == 72
    && offsetof(S2CTargetPlayer, heroCount) == 132);

struct S2CChangeName {
    int32_t id = 314;
    char name[32];
    int32_t result;
};
static_assert(sizeof(S2CChangeName) == 40);

struct S2CPlayerGuildInfo {
    int32_t id = 327;
    int32_t guildId;
    int32_t guildPosition;
    int32_t unused12;
    int32_t camp;
    int32_t unused20;
};
static_assert(sizeof(S2CPlayerGuildInfo) == 24 && offsetof(S2CPlayerGuildInfo, camp) == 16);

// Awards, notices, rankings and small features

struct S2CCommonNotification {
    int32_t id = 21;
    int32_t result;
    int32_t value;
    int32_t unused[2];
};
static_assert(sizeof(S2CCommonNotification) == 20);

/// Incoming 88 and 163.
struct S2CAwardTips {
    int32_t id = 163;
    AwardTriple award;
};
static_assert(sizeof(S2CAwardTips) == 16);

struct S2CSigninStep {
    int32_t id = 97;
    SigninState signin;
};
static_assert(sizeof(S2CSigninStep) == 20);

struct S2CQuestion {
    int32_t id = 151;
    int32_t unused;
    int32_t number; // within the quiz, from 1
    int32_t problemId;
};
static_assert(sizeof(S2CQuestion) == 16);

struct S2CProblemAnswerResult {
    int32_t id = 152;
    int32_t isClosing;
    int32_t canContinue;
    AwardSlots awards;
};
static_assert(sizeof(S2CProblemAnswerResult) == 72);

/// One row of a player ranking. Which values a ranking shows depends on its kind.
struct TopPlayerEntry {
    int32_t playerId;
    char name[32];
    int32_t portraitId;
    int32_t camp;
    int32_t valueA;
    int32_t valueB;
    int32_t unused52;
    int32_t peerage;
    int32_t vipLevel;
    int32_t valueC;
    int32_t unused68;
    int32_t officialType;
    int32_t contestLevel;
    int32_t valueD;
    int32_t rank;
};
static_assert(sizeof(TopPlayerEntry) == 88 && offsetof(TopPlayerEntry, peerage) == 56
    && offsetof(TopPlayerEntry, officialType) == 72 && offsetof(TopPlayerEntry, rank) == 84);

struct S2CTopList {
    int32_t id = 160;
    int32_t listType;
    int32_t ownRank;
    int32_t count;
    TopPlayerEntry players[20];
};
static_assert(sizeof(S2CTopList) == 1776);

/// What waits for the player somewhere; the red dots read it.
struct S2CContentTips {
    int32_t id = 162;
    int32_t friendRequests;
    int32_t guildPackets;
    int32_t signinAwards;
    int32_t unused16[7];
    int32_t wishGifts;
    int32_t unreadMails[4]; // system, country, battle, resource
    int32_t countryWarTasks;
    int32_t convoyAwards; // its place is a guess, not confirmed against a real server
    int32_t unused72;
    int32_t nationStore;
};
static_assert(sizeof(S2CContentTips) == 80 && offsetof(S2CContentTips, wishGifts) == 44
    && offsetof(S2CContentTips, unreadMails) == 48 && offsetof(S2CContentTips, nationStore) == 76);

struct S2CRoleGuide {
    int32_t id = 164;
    int32_t finishedGroup; // the last finished group of the ordinary guide
    int32_t dynamicGuides[100]; // guide groups 10000 to 10099; above 0: done
};
static_assert(sizeof(S2CRoleGuide) == 408);

struct S2CMainTask {
    int32_t id = 165;
    int32_t taskId;
    int32_t progress;
    int32_t state; // 1 finished
};
static_assert(sizeof(S2CMainTask) == 16);

struct S2CMainTaskAward {
    int32_t id = 166;
    int32_t taskId;
    int32_t result;
    AwardTriple award;
};
static_assert(sizeof(S2CMainTaskAward) == 24);

struct S2CCountrySituationResponse {
    int32_t id = 169;
    int32_t nationLevels[8]; // camps 1 to 8
    int32_t evolutions[8];
    int32_t captures[8];
    int32_t unused100[8];
    TopPlayerEntry topPlayers[3];
    int32_t totalScore;
    int32_t scoreToday;
};
static_assert(sizeof(S2CCountrySituationResponse) == 404 && offsetof(S2CCountrySituationResponse, topPlayers) == 132
    && offsetof(S2CCountrySituationResponse, totalScore) == 396);

struct S2CInviteCodeBind {
    int32_t id = 186;
    int32_t result; // 0 bound
    int32_t inviterId;
    char inviterName[32];
};
static_assert(sizeof(S2CInviteCodeBind) == 44);

struct S2CInvitation {
    int32_t id = 187;
    int32_t inviterId; // 0: no code bound
    char inviterName[32];
    int32_t invitedCount;
    int32_t awardStates[11]; // by invitation id; 0 not received
};
static_assert(sizeof(S2CInvitation) == 88);

struct InvitedRole {
    int32_t playerId; // above 0 for a valid entry
    char name[32];
    int32_t portraitId;
    int32_t level;
    int32_t peerage;
    int32_t fighting;
};
static_assert(sizeof(InvitedRole) == 52);

struct CelebrityEntry {
    int32_t slot; // 0 to 9
    int32_t playerId; // below 1: vacant
    char name[32];
    int32_t portraitId;
    int32_t value;
    int32_t ownRank;
};
static_assert(sizeof(CelebrityEntry) == 52 && offsetof(CelebrityEntry, portraitId) == 40);

struct S2CCelebrityListResponse {
    int32_t id = 278;
    CelebrityEntry celebrities[10];
};
static_assert(sizeof(S2CCelebrityListResponse) == 524);

// Requests that carry texts; the others are an id and its words.

struct RequestEnterGame {
    int32_t id = 0;
    int32_t accountId;
    int32_t serverId;
    char ipAddress[32];
    char gameVersion[32];
    char advertisingId[64];
    char pushClientId[64];
    char age[32];
    char legalName[64];
};
static_assert(sizeof(RequestEnterGame) == 300 && offsetof(RequestEnterGame, age) == 204);

struct RequestCreatePlayer {
    int32_t id = 1;
    int32_t accountId;
    char name[32];
    int32_t portraitId;
    int32_t camp;
    int32_t followsRecommendation;
    int32_t channel;
    char advertisingId[64];
    char identityNumber[32];
    char legalName[64];
    char pushClientId[64];
};
static_assert(sizeof(RequestCreatePlayer) == 280 && offsetof(RequestCreatePlayer, identityNumber) == 120);

struct RequestGMCommand {
    int32_t id = 61;
    char command[128];
};
static_assert(sizeof(RequestGMCommand) == 132);

/// Outgoing 165 (phone), 370 (new name) and 377 (gift code).
struct RequestPlayerText {
    int32_t id;
    char text[32];
};
static_assert(sizeof(RequestPlayerText) == 36);

struct RequestInviteCodeBind {
    int32_t id = 200;
    int32_t inviterId;
    char deviceId[64];
};
static_assert(sizeof(RequestInviteCodeBind) == 72);

struct RequestBindAutoNym {
    int32_t id = 216;
    char legalName[32];
    char identityNumber[32];
};
static_assert(sizeof(RequestBindAutoNym) == 68);

#pragma pack(pop)
