#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/CountryWarStage.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Protocol/ArenaRecords.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/ConvoyRecords.h"
#include "Game/Protocol/CountryGuardRecords.h"
#include "Game/Protocol/CountryPointRecords.h"
#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/CountryWatchRecords.h"
#include "Game/Protocol/DuplicateRecords.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/GuildRecords.h"
#include "Game/Protocol/GuildSupplyRecords.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/ItemRecords.h"
#include "Game/Protocol/MailRecords.h"
#include "Game/Protocol/MallRecords.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/NationRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/SigninRecords.h"
#include "Game/Protocol/StallRecords.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/MessageCenter.h"

// Most requests have no answer of their own: the server says how they went, and this table says what the player sees.

using Result = S2CCommonResult;

enum Payload { kNothing, kRecord, kValue, kRequest, kOne, kZero };

/// One thing that happens: a message on the bus, a floating tip, or a function for what needs more.
struct Step {
    enum Kind { kNone, kPost, kTip, kRun } kind = kNone;
    int number = 0;
    Payload payload = kNothing;
    void (*function)(const Result&) = nullptr;

    void run(const Result& result) const;
};

static constexpr Step post(Message<> message) { return { Step::kPost, message }; }
static constexpr Step post(Message<Result> message, Payload record)
{
    assert(record == kRecord || record == kNothing);
    return { Step::kPost, message, record };
}
static constexpr Step post(Message<int> message, Payload number)
{
    assert(number > kRecord);
    return { Step::kPost, message, number };
}
static constexpr Step tip(int textId) { return { Step::kTip, textId }; }
static constexpr Step call(void (*function)(const Result&)) { return { Step::kRun, 0, kNothing, function }; }

void Step::run(const Result& result) const
{
    static constexpr int kOneValue = 1, kZeroValue = 0;
    switch (kind) {
    case kNone:
        break;
    case kPost: {
        const void* const payloads[] = { nullptr, &result, &result.value, &result.requestId, &kOneValue, &kZeroValue };
        MessageCenter::sharedMessageCenter()->postMessage(number, payloads[payload]);
        break;
    }
    case kTip:
        showMessageWarn(number);
        break;
    case kRun:
        function(result);
        break;
    }
}

// --- What needs more than a message or a tip ---

/// The prop that was used, or a text when gold or the free time did it.
template <int TextId> static void tipPropUsed(const Result& result)
{
    if (result.value < 1)
        showMessageWarn(TextId);
    else
        showPropUsedMessage(result.value);
}

template <bool NewGuideManager::*WorkFlag, int Kind> static void startWork()
{
    NewGuideManager& guide = *NewGuideManager::sharedNewGuideManager();
    guide.*WorkFlag = true;
    guide.triggerNewGuide(kGuideOnWorkStart, Kind);
}

/// After a battle its result stays: nothing else leads home.
static void closePanels(const Result&)
{
    UiManager& panels = *UiManager::getInstance();
    if (!GameManager::getInstance()->isInStage(kBattleStage))
        return panels.closeNormalPanels();
    while (panels.getStackUi(1))
        panels.popUi();
}

static void packetPublished(const Result& result)
{
    if (result.value != player().role.playerId)
        MessageCenter::sharedMessageCenter()->postMessage(kGuildPacketOfAnother);
}

static void refreshSlotDefense(const Result&)
{
    countryWar().requestSlotDefenseAllList(countryWar().currentCityId, countryWar().currentSlot);
}

static void leaveConvoyBattle(const Result&)
{
    static constexpr int kNextStage = kCountryWarStage;
    GameManager& game = *GameManager::getInstance();
    if (game.getcurrStage() != kBattleStage)
        return;
    if (auto* stage = dynamic_cast<CountryWarStage*>(game.getStage(kCountryWarStage)))
        stage->setRevertStack(true, true);
    game.startStage(kLoadStage, &kNextStage, 0, -1);
}

static void buildingLevelUp(const Result& result)
{
    if (result.extra == 1)
        showMessageWarn(829);
    else if (result.extra == 0 && result.value < 1)
        showMessageWarn(1015);
    else if (result.extra == 0) {
        showMessageWarn(803);
        startWork<&NewGuideManager::isBuildingUpgrading, 1>();
    }
}

static void trainingStarted(const Result& result)
{
    if (result.extra == 1) {
        post(kTrainedForGold).run(result);
        showMessageWarn(853);
    } else if (result.extra == 0) {
        NewGuideManager::sharedNewGuideManager()->isTraining = true;
        post(kTrainingStarted).run(result);
        showMessageWarn(835);
        NewGuideManager::sharedNewGuideManager()->triggerNewGuide(kGuideOnWorkStart, kGuideTraining);
    }
}

static void trainingCancelled(const Result& result)
{
    static constexpr int kSoldierNames[] = { 117, 118, 119, 120 };
    if (result.value >= 1 && result.value <= 4)
        showMessageWarnFormat(411, result.extra, gameText(kSoldierNames[result.value - 1]).c_str());
}

static void healingStarted(const Result& result)
{
    if (result.value != 0)
        showMessageWarn(874);
    else {
        showMessageWarn(864);
        startWork<&NewGuideManager::isHealing, 4>();
    }
}

static void researchStarted(const Result& result)
{
    if (result.extra == 1)
        showMessageWarn(863);
    else if (result.extra == 0) {
        showMessageWarn(855);
        if (GameManager::getInstance()->getcurrStage() != kBattleStage)
            closePanels(result);
        startWork<&NewGuideManager::isResearching, 2>();
    }
}

static void tradeDone(const Result& result)
{
    if (result.extra == 0 || result.extra == 1)
        showMessageWarn(967 + result.extra);
}

template <void (BattleProcessor::*Handler)(unsigned, const void*, unsigned)> static void toBattle(const Result& result)
{
    (BattleProcessor::sharedBattleProcessor()->*Handler)(17, &result, sizeof(result));
}
static constexpr Step kConvoyProtect = call(toBattle<&BattleProcessor::processConvoyProtectReady>);
static constexpr Step kTransferRobProtect = call(toBattle<&BattleProcessor::processTransferRobProtectReady>);
static constexpr Step kCaptureRobProtect = call(toBattle<&BattleProcessor::processCaptureRobProtectReady>);
static constexpr Step kGatherRobProtect = call(toBattle<&BattleProcessor::processGatherRobProtectReady>);

// --- The table ---

static constexpr int kAny = -1; // every result that no row above names

struct Row {
    int requestId;
    int result; // 0 success
    Step steps[4] {};
};

/// By request; within one request the first row that fits.
static constexpr Row kRows[] = {
    // Heroes
    { 10, 0, { post(kTeamSaved) } },
    { 12, 0, { post(kHeroUpgraded, kValue), tip(468) } },
    { 13, 0, { post(kHeroAdvanced, kValue), tip(469) } },
    { 14, kAny, { post(kHeroEquipped) } },
    { 15, kAny, { post(kHeroesSold, kRecord) } },
    { 16, kAny, { post(kHeroesLocked, kRecord) } },
    { 19, kAny, { post(kHeroChangeAnswered, kRecord) } },
    { 20, kAny, { post(kHeroRebornAnswered, kRecord) } },
    { 21, 0, { post(kHeroCompositeDone, kRecord) } },
    { 21, 1, { tip(1330) } },
    // Campaign and arena
    { 31, 0, { post(kStageAttemptsReset) } },
    { 31, kAny, { tip(127) } },
    { 38, 0, { post(kArenaCoolDownReset) } },
    { 38, kAny, { tip(127) } },
    { 41, kAny, { post(kSpecialStageEnterAnswered, kRecord) } },
    // Mail to the camp
    { 60, 1, { tip(231), post(kGroupMailSent, kZero) } },
    { 60, kAny, { tip(230), post(kGroupMailSent, kOne) } },
    // Items
    { 63, 0, { post(kItemUpgraded, kValue) } },
    { 64, 0, { post(kItemAdvanced, kValue), tip(495) } },
    { 65, kAny, { post(kItemsSold, kRecord), post(kItemsChanged) } },
    { 66, kAny, { post(kItemsLocked, kRecord) } },
    { 71, 0, { post(kItemCompositeDone, kRecord) } },
    { 71, 1, { tip(1330) } },
    { 73, 0, { post(kPieceComposed, kValue) } },
    { 75, 0, { post(kSoulComposed, kValue) } },
    // Small features of the player
    { 81, 0, { post(kNewMarksCleared, kRecord) } },
    { 101, 0, { post(kSigninAwarded) } },
    { 102, 0, { post(kSigninAwarded) } },
    { 103, 0, { tip(545) } },
    // Guild packets and strategy
    { 110, 1, { tip(229) } },
    { 112, kAny, { post(kGuildPacketPublished, kRecord), call(packetPublished) } },
    { 116, kAny, { post(kStrategyPublishAnswered, kRecord) } },
    { 117, kAny, { post(kStrategyCancelAnswered, kRecord) } },
    // Garrisons and marches
    { 122, 1, { tip(349), post(kSlotWithdrawAnswered, kRecord) } },
    { 122, kAny, { post(kSlotWithdrawAnswered, kRecord) } },
    { 123, 1, { tip(349), post(kSlotWithdrawAnswered, kRecord), call(refreshSlotDefense) } },
    { 123, kAny, { post(kSlotWithdrawAnswered, kRecord), call(refreshSlotDefense) } },
    { 125, kAny, { post(kDefenseDispatchAnswered, kRecord) } },
    { 126, 0, { tip(1196), post(kDefenseWithdrawAnswered, kRecord) } },
    { 126, kAny, { tip(1201), post(kDefenseWithdrawAnswered, kRecord) } },
    { 127, 0, { tip(1196) } },
    { 127, kAny, { tip(1201) } },
    { 128, 0, { tip(1196) } },
    { 128, kAny, { tip(1201) } },
    { 130, 0, { post(kTransferAccepted, kRecord) } },
    { 130, kAny, { tip(399) } },
    { 131, 0, { post(kTransferCalledBack, kRecord) } },
    { 132, 0, { post(kTransferSpedUp, kRecord) } },
    { 133, 1, { post(kCaptureDispatchAnswered, kRecord), tip(306) } },
    { 133, 2, { post(kCaptureDispatchAnswered, kRecord), tip(310) } },
    { 133, 3, { post(kCaptureDispatchAnswered, kRecord), tip(307) } },
    { 133, 4, { post(kCaptureDispatchAnswered, kRecord), tip(321) } },
    { 133, 5, { post(kCaptureDispatchAnswered, kRecord), tip(309) } },
    { 133, 6, { post(kCaptureDispatchAnswered, kRecord), tip(113) } },
    { 133, 7, { post(kCaptureDispatchAnswered, kRecord), tip(21) } },
    { 133, 8, { post(kCaptureDispatchAnswered, kRecord), tip(299) } },
    { 133, 11, { post(kCaptureDispatchAnswered, kRecord), tip(311) } },
    { 133, 12, { post(kCaptureDispatchAnswered, kRecord), tip(1237) } },
    { 133, kAny, { post(kCaptureDispatchAnswered, kRecord) } },
    { 135, kAny, { post(kCaptureDispatchAnswered, kNothing) } },
    { 139, kAny, { post(kMoveToCityAnswered, kRecord) } },
    { 140, 0, { post(kMarchCalledBack, kRecord) } },
    { 141, 0, { post(kMarchSpedUp, kRecord) } },
    { 142, 0, { tip(1184) } },
    { 142, kAny, { tip(1043) } },
    // Watching battles
    { 143, 1, { tip(1421) } },
    { 143, 2, { tip(1422) } },
    { 143, kAny, { tip(1423) } },
    { 144, 0 },
    { 144, kAny, { tip(1275) } },
    { 148, kAny,
        { call([](const Result& result) { countryWar().processCountryWatchReady(17, &result, sizeof(result)); }) } },
    { 150, kAny, { post(kInspireAnswered, kRecord) } },
    { 165, kAny, { post(kPhoneBindAnswered, kRecord) } },
    { 166, kAny, { post(kPhoneCheckAnswered, kRecord) } },
    // Convoys
    { 177, 0, { post(kConvoyDispatched, kRecord) } },
    { 177, 1, { tip(1113) } },
    { 177, 2, { tip(1112) } },
    { 177, 3, { tip(1114) } },
    { 181, 1, { call(leaveConvoyBattle) } },
    { 182, 0 },
    { 182, kAny, { tip(1275) } },
    { 183, kAny, { kConvoyProtect } },
    { 194, 0 },
    { 194, kAny, { tip(742) } },
    { 197, 0, { post(kBarbarianLured) } },
    { 197, 2, { tip(748) } },
    { 197, 3, { tip(19) } },
    { 198, kAny, { post(kReceiptAnswered, kRecord) } },
    // Wishes, the stall and the fortune tree
    { 215, 1, { tip(612) } },
    { 215, kAny, { tip(613) } },
    { 219, 0, { post(kStallGoodsBought, kRecord) } },
    { 219, kAny, { tip(459) } },
    { 221, 0, { post(kStallGoodsPublished, kRecord) } },
    { 221, kAny, { tip(460) } },
    { 222, 0, { post(kStallGoodsTakenDown, kRecord) } },
    { 222, kAny, { tip(461) } },
    { 223, 0, { post(kStallGoodsRetrieved, kRecord) } },
    { 223, kAny, { tip(462) } },
    { 225, 0, { post(kFortuneEntryActivated, kRecord), tip(793) } },
    { 225, 1, { tip(794) } },
    { 225, 2, { tip(795) } },
    { 225, 3, { tip(796) } },
    { 225, kAny, { tip(797) } },
    { 226, 0, { post(kFortuneTreeReset, kRecord) } },
    { 226, kAny, { tip(798) } },
    // Buildings
    { 227, 0, { tip(799), post(kBuildingOrdered, kRecord) } },
    { 227, 1, { tip(800) } },
    { 227, 2, { tip(801) } },
    { 227, kAny, { tip(802) } },
    { 228, 0, { call(buildingLevelUp), post(kBuildingOrdered, kRecord) } },
    { 228, 1, { tip(804) } },
    { 228, 2, { tip(805) } },
    { 228, 3, { tip(806) } },
    { 228, 4, { tip(807) } },
    { 228, 5, { tip(808) } },
    { 228, kAny, { tip(809) } },
    { 229, 0, { post(kBuildingLevelUpCancelled) } },
    { 229, kAny, { call([](const Result&) { showMessageWarn("cancel error"); }) } },
    { 230, 0, { tip(810) } },
    { 230, kAny, { tip(811) } },
    { 231, 0, { call(tipPropUsed<812>), post(kBuildingSpedUp, kValue) } },
    { 231, kAny, { tip(813) } },
    { 232, 0, { call(tipPropUsed<812>), post(kBuildingSpedUp, kValue) } },
    { 232, kAny, { tip(813) } },
    { 234, 0, { call(trainingStarted) } },
    { 234, 1, { tip(836) } },
    { 234, 2, { tip(837) } },
    { 234, 3, { tip(838) } },
    { 234, kAny, { tip(839) } },
    { 235, 0, { call(tipPropUsed<840>), post(kTrainingSpedUp), post(kTrainingSpeedUpAnswered) } },
    { 235, kAny, { tip(841) } },
    { 236, 0, { call(tipPropUsed<840>), post(kTrainingSpedUp), post(kTrainingSpeedUpAnswered) } },
    { 236, kAny, { tip(841) } },
    { 237, kAny, { call(trainingCancelled) } },
    { 238, 0, { call(healingStarted), post(kHealingStarted) } },
    { 238, kAny, { tip(865) } },
    { 239, 0, { call(tipPropUsed<866>), post(kHealingSpedUp) } },
    { 239, kAny, { tip(867) } },
    { 240, 0, { call(tipPropUsed<866>), post(kHealingSpedUp) } },
    { 240, kAny, { tip(867) } },
    { 241, 0, { post(kHealingCancelled) } },
    { 242, 0, { call(researchStarted), post(kResearchStarted) } },
    { 242, kAny, { tip(856) } },
    { 243, 0, { call(tipPropUsed<857>), post(kResearchSpedUp, kValue) } },
    { 243, kAny, { tip(858) } },
    { 244, 0, { call(tipPropUsed<857>), post(kResearchSpedUp, kValue) } },
    { 244, kAny, { tip(858) } },
    { 245, 0, { tip(859), post(kResearchCancelled) } },
    { 245, kAny, { tip(860) } },
    // Trade, and robberies on the world map
    { 250, 1, { tip(1117) } },
    { 250, kAny, { call(tradeDone) } },
    { 253, 1, { tip(1043) } },
    { 253, 3, { tip(1044) } },
    { 253, 4, { tip(1045) } },
    { 253, 10, { tip(1046) } },
    { 255, 3, { tip(379), call(closePanels) } },
    { 255, 4, { tip(380), call(closePanels) } },
    { 256, kAny, { kTransferRobProtect } },
    { 259, kAny, { kCaptureRobProtect } },
    { 262, 0, { post(kGatherAccepted, kValue) } },
    { 263, kAny, { post(kGatherRetreatAnswered, kRecord) } },
    { 265, kAny, { kGatherRobProtect } },
    { 267, kAny, { kGatherRobProtect } },
    { 270, 3, { tip(385), call(closePanels) } },
    // Guild help, technologies, supply and letters
    { 273, 0, { tip(241) } },
    { 276, 0, { tip(242) } },
    { 278, 0, { post(kTechDonated, kRecord) } },
    { 278, 2, { tip(216) } },
    { 278, 4, { tip(217) } },
    { 279, kAny, { post(kTechRecommended) } },
    { 282, kAny, { post(kGuildSupplySupplied) } },
    { 283, kAny,
        { call([](const Result& result) { guild().cancelGuildSupplySupplyItem(result.value); }),
            post(kGuildSupplyCancelled, kRecord) } },
    { 284, kAny, { post(kGuildSupplyReceived, kRecord) } },
    { 285, kAny, { post(kGuildSupplyRejected, kRecord) } },
    { 286, kAny, { post(kGuildSupplyRemoved, kRecord) } },
    { 288, 0, { post(kGuildLetterSubmitted) } },
    { 289, 0, { post(kGuildLetterRemoved) } },
    // The nation
    { 291, 0, { post(kGuildLetterSubmitted) } },
    { 292, 0, { post(kGuildLetterRemoved) } },
    // The letter's row has faded already, and has to come back.
    { 292, kAny, { call([](const Result&) { guild().requestNationLetterList(); }) } },
    { 299, 0, { post(kNationLevelRaised) } },
    { 300, 0, { post(kCantonOpened, kValue) } },
    { 300, kAny, { post(kCantonOpenRefused, kValue) } },
    { 301, 0, { post(kCantonCancelled, kValue) } },
    { 301, kAny, { post(kCantonCancelRefused, kValue) } },
    { 302, 0, { call([](const Result&) { countryWar().calculateSupportLimit(); }), post(kOfficialApplied, kRecord) } },
    { 302, 1, { tip(921) } },
    { 302, 2, { tip(921) } },
    { 302, 3, { tip(1494) } },
    { 303, kAny, { post(kOfficialResignAnswered, kRecord) } },
    { 305, 0, { post(kOfficialAppointed, kRecord) } },
    { 305, 1, { tip(924) } },
    { 305, 2, { tip(925) } },
    { 306, 0, { post(kOfficialDismissed, kRecord) } },
    { 307, 0, { tip(929) } },
    { 307, 3, { tip(1494) } },
    { 307, kAny, { tip(930) } },
    { 312, kAny, { post(kPlayerPortraitChanged, kRecord) } },
    { 313, kAny, { post(kPeerageTaskAnswered, kRecord) } },
    { 314, kAny, { call([](const Result&) { MessageCenter::sharedMessageCenter()->postMessage(kPeerageRaised); }) } },
    // Hero groups, and what else
    { 317, 0, { call([](const Result&) { heroBag().storeEditGroup(); }), post(kHeroGroupSaved) } },
    { 318, 0, { tip(1011), post(kHeroGroupRenamed) } },
    { 336, 0, { call([](const Result&) { user().clearMission(12); }) } },
    { 336, 3, { tip(321) } },
    { 336, 4, { tip(321) } },
    { 336, 8, { tip(299) } },
    { 338, 0,
        { call([](const Result&) { SoundManager::getInstance()->playSoundInGame(1150, false, 1); }),
            post(kTokenBuyAnswered, kRequest) } },
    { 338, 1, { tip(617), post(kTokenBuyAnswered, kRequest) } },
    { 338, kAny, { post(kTokenBuyAnswered, kRequest) } },
    { 343, kAny, { post(kConvoyGroupOperated, kRecord) } },
    { 344, 0, { post(kConvoyGroupOperated, kRecord), post(kConvoyGroupOpAnswered, kRecord) } },
    { 345, kAny, { post(kConvoyGroupOperated, kRecord), post(kConvoyGroupOpAnswered, kRecord) } },
    { 346, kAny, { post(kConvoyGroupOperated, kRecord), post(kConvoyGroupOpAnswered, kRecord) } },
    { 347, kAny, { post(kConvoyGroupOpAnswered, kRecord) } },
    { 367, kAny, { post(kNationMemberLocked, kRecord) } },
    { 368, kAny, { post(kNationMemberOpened, kRecord) } },
    { 378, kAny, { post(kNewHeroChangeAnswered, kRecord) } },
    // Guild members
    { 379, kAny, { post(kGuildCreateAnswered, kRecord) } },
    { 380, 0, { post(kGuildConfigSaved) } },
    { 380, kAny, { tip(181) } },
    { 381, 0, { post(kGuildEdited) } },
    { 381, kAny, { tip(181) } },
    { 385, kAny, { post(kPlayerPortraitChanged, kRecord) } },
    { 386, kAny, { post(kGuildApplyRefused, kRecord) } },
    { 387, kAny, { post(kGuildApplyApproved, kRecord) } },
    { 388, kAny, { post(kGuildJoinAnswered, kRecord) } },
    { 390, 0, { post(kGuildMemberOperated, kValue) } },
    { 390, 1, { tip(177) } },
    { 390, 5, { tip(179) } },
    { 390, 8, { tip(19) } },
    { 390, 9, { tip(180) } },
    { 390, 10, { tip(228) } },
    { 390, 11, { tip(747) } },
    { 390, kAny, { tip(181) } },
    { 391, 0, { post(kGuildLeft) } },
    { 391, 1, { tip(233) } },
    { 391, 2, { tip(234) } },
    { 392, 0, { post(kGuildDismissed) } },
    { 392, 1, { tip(178) } },
    { 392, 2, { tip(209) } },
    { 398, 1, { tip(231), post(kGroupMailSent, kZero) } },
    { 398, kAny, { tip(230), post(kGroupMailSent, kOne) } },
    // Robberies of captures and encampments
    { 419, kAny, { kCaptureRobProtect } },
    { 426, 1, { tip(1043) } },
    { 426, 3, { tip(1044) } },
    { 426, 4, { tip(1045) } },
    { 426, 10, { tip(1046) } },
    { 428, 3, { tip(379), call(closePanels) } },
    { 428, 4, { tip(380), call(closePanels) } },
    { 429, kAny, { kTransferRobProtect } },
};
static_assert(std::is_sorted(
    std::begin(kRows), std::end(kRows), [](const Row& a, const Row& b) { return a.requestId < b.requestId; }));

void PlayerProcessor::processCommonResult(unsigned, const void* record, unsigned length)
{
    endWait();
    const auto* result = readRecord<Result>(record, length);
    if (!result)
        return;
    const Row* row = std::lower_bound(std::begin(kRows), std::end(kRows), result->requestId,
        [](const Row& row, int requestId) { return row.requestId < requestId; });
    for (; row != std::end(kRows) && row->requestId == result->requestId; ++row) {
        if (row->result != result->result && row->result != kAny)
            continue;
        for (const Step& step : row->steps)
            step.run(*result);
        return;
    }
}
