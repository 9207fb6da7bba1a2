/*
 * Reacts to the server's common result by looking up what the player should see and what the game
 * should be told. processCommonResult searches kRows for the request id, takes the first row whose
 * result fits, and runs its steps from left to right. A step posts a message, shows a text or
 * calls one of the small functions above the table. These functions read the answer's value and
 * extra words, whose meaning depends on the request, and set flags of the new-player guide. A
 * request or result without a row has no effect beyond ending the wait.
 */
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/CountryWarStage.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Protocol/ArenaRecords.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/CommonResultNames.h"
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

// What a posted message carries. The values index the payloads array in Step::run, so both must
// keep the same order. The ones behind kRecord each point at a single int, which the post overload
// for Message<int> relies on.
enum Payload { kNothing, kRecord, kValue, kRequest, kOne, kZero };

/// One thing that happens: a message on the bus, a floating tip, or a function for what needs more.
struct Step {
    // kNone has to stay the default: a row that names one step fills its other three places with
    // it.
    enum Kind { kNone, kPost, kTip, kRun } kind = kNone;
    // A message id for kPost and a text id for kTip; not read for kRun.
    int number = 0;
    // Read for kPost only.
    Payload payload = kNothing;
    // Set for kRun and null for the other kinds. It is a plain pointer, so it can point to a
    // function or a lambda without captures, but carries no data of its own.
    void (*function)(const Result&) = nullptr;

    void run(const Result& result) const;
};

// The message's type picks the overload, which keeps a row from pairing a message with the wrong
// payload. A Message<> carries nothing, and its listeners get a null pointer.
static constexpr Step post(Message<> message) { return { Step::kPost, message }; }
// A message typed for the record may also go out without it: kContinueCapture posts
// kCaptureDispatchAnswered with kNothing. Listeners of that message must therefore cope with a
// null pointer as well as with the full record that kAttackSlot sends.
static constexpr Step post(Message<Result> message, Payload record)
{
    // The table is constexpr, so with asserts enabled a wrong payload in a row stops the build: a
    // failing assert is not a constant expression.
    assert(record == kRecord || record == kNothing);
    return { Step::kPost, message, record };
}
static constexpr Step post(Message<int> message, Payload number)
{
    // Accepts kValue, kRequest, kOne and kZero. With kRecord a listener that expects an int would
    // read the first word of the record, its id, instead of a value.
    assert(number > kRecord);
    return { Step::kPost, message, number };
}
static constexpr Step tip(int textId) { return { Step::kTip, textId }; }
// The function gets the whole answer when the step runs, so number and payload stay empty.
static constexpr Step call(void (*function)(const Result&)) { return { Step::kRun, 0, kNothing, function }; }

void Step::run(const Result& result) const
{
    // Payloads travel as addresses, so even the fixed numbers need an object to point at; static
    // keeps them alive after the call.
    static constexpr int kOneValue = 1, kZeroValue = 0;
    switch (kind) {
    case kNone:
        break;
    case kPost: {
        // One entry per Payload, in its order: kValue is 2 and picks &result.value. A new Payload
        // needs its entry at the same position.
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
    // A value of 1 or more is the prop that was used; 0 shows the given text. The text is a
    // template argument because a step's function receives nothing but the answer.
    if (result.value < 1)
        showMessageWarn(TextId);
    else
        showPropUsedMessage(result.value);
}

// Used for building (1), research (2) and healing (4), with the flag that belongs to each. Both
// are template arguments, so a wrong flag name fails to compile. trainingStarted does the same by
// hand, as it posts a message in between.
template <bool NewGuideManager::* WorkFlag, int Kind> static void startWork()
{
    NewGuideManager& guide = *NewGuideManager::sharedNewGuideManager();
    // Set before the guide is triggered, so that the guide finds the work already running.
    guide.*WorkFlag = true;
    guide.triggerNewGuide(kGuideOnWorkStart, Kind);
}

/// After a battle its result stays: nothing else leads home.
static void closePanels(const Result&)
{
    UiManager& panels = *UiManager::getInstance();
    // Outside a battle the normal panels are closed in one go. In the battle stage they are popped
    // one by one below, and the loop ends as soon as getStackUi(1) finds nothing.
    if (!GameManager::getInstance()->isInStage(kBattleStage))
        return panels.closeNormalPanels();
    while (panels.getStackUi(1))
        panels.popUi();
}

static void packetPublished(const Result& result)
{
    // The value is the id of the player who published the packet. The row has already posted
    // kGuildPacketPublished by then; this second message is for packets of others and is left out
    // for the player's own.
    if (result.value != player().role.playerId)
        MessageCenter::sharedMessageCenter()->postMessage(kGuildPacketOfAnother);
}

static void refreshSlotDefense(const Result&)
{
    // Asks again for the city and slot that countryWar() holds as current, not for numbers from
    // the answer. The list is requested whether or not the troops could be withdrawn, since both
    // kRevokeSlot rows end with this call.
    countryWar().requestSlotDefenseAllList(countryWar().currentCityId, countryWar().currentSlot);
}

static void leaveConvoyBattle(const Result&)
{
    // Static because its address is handed to startStage and must stay valid after this function
    // has returned.
    static constexpr int kNextStage = kCountryWarStage;
    GameManager& game = *GameManager::getInstance();
    // Does nothing if the player is no longer in the battle, so a late answer does not pull them
    // out of another stage.
    if (game.getcurrStage() != kBattleStage)
        return;
    // Set before the change of stage begins. The cast gives null if there is no such stage, and
    // the way back is then taken without this setting.
    if (auto* stage = dynamic_cast<CountryWarStage*>(game.getStage(kCountryWarStage)))
        stage->setRevertStack(true, true);
    // The load stage comes first and receives the country war as the stage to go to next.
    game.startStage(kLoadStage, &kNextStage, 0, -1);
}

static void buildingLevelUp(const Result& result)
{
    // Extra 1 means finished at once. With extra 0 the value decides: below 1 the raising was
    // free, from 1 on it has begun and takes time. Only that last case marks a building as being
    // upgraded and triggers the guide; any other extra shows nothing. The row posts
    // kBuildingOrdered afterwards in each case.
    if (result.extra == 1)
        showMessageWarn(kRaisedAtOnceText);
    else if (result.extra == 0 && result.value < 1)
        showMessageWarn(kRaisedForFreeText);
    else if (result.extra == 0) {
        showMessageWarn(kRaisingBegunText);
        startWork<&NewGuideManager::isBuildingUpgrading, 1>();
    }
}

static void trainingStarted(const Result& result)
{
    // Extra 1 is training completed for gold, extra 0 training that now runs. Other values neither
    // post nor show anything. The message depends on the case, so it is posted here and not by the
    // row.
    if (result.extra == 1) {
        // Builds a step on the spot and runs it, which posts the message with a null payload just
        // as a row would.
        post(kTrainedForGold).run(result);
        showMessageWarn(kTrainedAtOnceText);
    } else if (result.extra == 0) {
        // The flag is set before the message goes out, so listeners already see a training in
        // progress. The guide is triggered last, after message and text.
        NewGuideManager::sharedNewGuideManager()->isTraining = true;
        post(kTrainingStarted).run(result);
        showMessageWarn(kTrainingBegunText);
        NewGuideManager::sharedNewGuideManager()->triggerNewGuide(kGuideOnWorkStart, kGuideTraining);
    }
}

static void trainingCancelled(const Result& result)
{
    static constexpr int kSoldierNames[] = { 117, 118, 119, 120 };
    static constexpr int kLeftTrainingFormat = 411;
    // The value is the soldier type, 1 to 4, and extra fills the number in the format. The range
    // is checked because the type indexes the names: type 2 reads entry 1, text 118. The row takes
    // any result, so an answer without a valid type ends here silently.
    if (result.value >= 1 && result.value <= 4)
        showMessageWarnFormat(kLeftTrainingFormat, result.extra, gameText(kSoldierNames[result.value - 1]).c_str());
}

static void healingStarted(const Result& result)
{
    // Here value, not extra as for training and research, tells whether the healing is complete.
    // Only healing that takes time sets the flag and triggers the guide.
    if (result.value != 0)
        showMessageWarn(kHealedAtOnceText);
    else {
        showMessageWarn(kHealingBegunText);
        startWork<&NewGuideManager::isHealing, 4>();
    }
}

static void researchStarted(const Result& result)
{
    // Extra 1 is complete at once and needs no guide; extra 0 is a research that now runs. Other
    // values show nothing, though the row still posts kResearchStarted.
    if (result.extra == 1)
        showMessageWarn(kResearchedAtOnceText);
    else if (result.extra == 0) {
        showMessageWarn(kResearchBegunText);
        // During a battle the panels are left alone. closePanels would otherwise pop those on top
        // of the battle.
        if (GameManager::getInstance()->getcurrStage() != kBattleStage)
            closePanels(result);
        // Comes after the panels are closed, so that the guide is not triggered while they still
        // cover the screen.
        startWork<&NewGuideManager::isResearching, 2>();
    }
}

static void tradeDone(const Result& result)
{
    // Extra selects one of two neighbouring texts, 967 or 968. The check keeps any other number
    // from showing an unrelated text.
    if (result.extra == 0 || result.extra == 1)
        showMessageWarn(kOrderPlacedText + result.extra);
}

// Passes the answer on as if it had arrived for the battle handler itself, with record id 17 and
// the full length. Each handler becomes a function of its own through the template argument, which
// is what a step can point to.
template <void (BattleProcessor::*Handler)(unsigned, const void*, unsigned)> static void toBattle(const Result& result)
{
    (BattleProcessor::sharedBattleProcessor()->*Handler)(17, &result, sizeof(result));
}
// The four steps are named here because the rows only have room for a finished step, and most of
// them serve two requests. This one serves kBeginConvoyProtection alone.
static constexpr Step kConvoyProtect = call(toBattle<&BattleProcessor::processConvoyProtectReady>);
// Shared by the protection of transports (256) and of camps (429).
static constexpr Step kTransferRobProtect = call(toBattle<&BattleProcessor::processTransferRobProtectReady>);
// Shared by the protection of slots (259) and of versus battles (419).
static constexpr Step kCaptureRobProtect = call(toBattle<&BattleProcessor::processCaptureRobProtectReady>);
// Takes the answers to both sides of a fight over gatherers: the robbery (265) and the protection
// (267).
static constexpr Step kGatherRobProtect = call(toBattle<&BattleProcessor::processGatherRobProtectReady>);

// --- The table ---

static constexpr int kAny = -1; // every result that no row above names

// One reaction to one outcome of a request. A request may have several rows, which must stand next
// to each other, with the rows for certain results above the one for kAny.
struct Row {
    int requestId;
    // Compared exactly, unless it is kAny. Without a kAny row the results not listed are passed
    // over in silence: kUpgradeHero reacts to 0 and to nothing else.
    int result; // 0 success
    // Run in order, four at most. A row without steps is useful too: kWatchConvoy has one for 0,
    // which keeps a success from reaching the kAny row below it and showing kNoRobberyText.
    Step steps[4] {};
};

/// By request; within one request the first row that fits.
static constexpr Row kRows[] = {
    // Heroes
    { kSaveTeam, 0, { post(kTeamSaved) } },
    { kUpgradeHero, 0, { post(kHeroUpgraded, kValue), tip(kHeroUpgradedText) } },
    { kAdvanceHero, 0, { post(kHeroAdvanced, kValue), tip(kHeroAdvancedText) } },
    { kEquipHero, kAny, { post(kHeroEquipped) } },
    { kSellHeroes, kAny, { post(kHeroesSold, kRecord) } },
    { kLockHeroes, kAny, { post(kHeroesLocked, kRecord) } },
    { kChangeHero, kAny, { post(kHeroChangeAnswered, kRecord) } },
    { kRebornHero, kAny, { post(kHeroRebornAnswered, kRecord) } },
    { kCombineHeroes, 0, { post(kHeroCompositeDone, kRecord) } },
    { kCombineHeroes, 1, { tip(kNotCombinedText) } },
    // Campaign and arena
    { kResetStage, 0, { post(kStageAttemptsReset) } },
    { kResetStage, kAny, { tip(kUnknownErrorText) } },
    { kResetArenaCoolDown, 0, { post(kArenaCoolDownReset) } },
    { kResetArenaCoolDown, kAny, { tip(kUnknownErrorText) } },
    { kEnterSpecialStage, kAny, { post(kSpecialStageEnterAnswered, kRecord) } },
    // Mail to the camp
    { kMailCamp, 1, { tip(kMailFailedText), post(kGroupMailSent, kZero) } },
    { kMailCamp, kAny, { tip(kMailSentText), post(kGroupMailSent, kOne) } },
    // Items
    { kUpgradeItem, 0, { post(kItemUpgraded, kValue) } },
    { kAdvanceItem, 0, { post(kItemAdvanced, kValue), tip(kItemAdvancedText) } },
    { kSellItems, kAny, { post(kItemsSold, kRecord), post(kItemsChanged) } },
    { kLockItems, kAny, { post(kItemsLocked, kRecord) } },
    { kCombineItems, 0, { post(kItemCompositeDone, kRecord) } },
    { kCombineItems, 1, { tip(kNotCombinedText) } },
    { kComposePiece, 0, { post(kPieceComposed, kValue) } },
    { kComposeSoul, 0, { post(kSoulComposed, kValue) } },
    // Small features of the player
    { kClearNewMarks, 0, { post(kNewMarksCleared, kRecord) } },
    { kTakeSigninAward, 0, { post(kSigninAwarded) } },
    { kTakeOldSigninAward, 0, { post(kSigninAwarded) } },
    { kSendChatMessage, 0, { tip(kNotOnlineText) } },
    // Guild packets and strategy
    { kOpenPacket, 1, { tip(kNoPacketsNowText) } },
    { kPublishPacket, kAny, { post(kGuildPacketPublished, kRecord), call(packetPublished) } },
    { kPublishStrategy, kAny, { post(kStrategyPublishAnswered, kRecord) } },
    { kCancelStrategy, kAny, { post(kStrategyCancelAnswered, kRecord) } },
    // Garrisons and marches
    { kWithdrawFromSlot, 1, { tip(kCannotWithdrawText), post(kSlotWithdrawAnswered, kRecord) } },
    { kWithdrawFromSlot, kAny, { post(kSlotWithdrawAnswered, kRecord) } },
    { kRevokeSlot, 1, { tip(kCannotWithdrawText), post(kSlotWithdrawAnswered, kRecord), call(refreshSlotDefense) } },
    { kRevokeSlot, kAny, { post(kSlotWithdrawAnswered, kRecord), call(refreshSlotDefense) } },
    { kDefendSlot, kAny, { post(kDefenseDispatchAnswered, kRecord) } },
    { kWithdrawDefence, 0, { tip(kGuardsReturnText), post(kDefenseWithdrawAnswered, kRecord) } },
    { kWithdrawDefence, kAny, { tip(kGuardsChangedText), post(kDefenseWithdrawAnswered, kRecord) } },
    { kRevokeGuard, 0, { tip(kGuardsReturnText) } },
    { kRevokeGuard, kAny, { tip(kGuardsChangedText) } },
    { kRevokeQuarter, 0, { tip(kGuardsReturnText) } },
    { kRevokeQuarter, kAny, { tip(kGuardsChangedText) } },
    { kSendTransport, 0, { post(kTransferAccepted, kRecord) } },
    { kSendTransport, kAny, { tip(kTransportFailedText) } },
    { kCallTransportBack, 0, { post(kTransferCalledBack, kRecord) } },
    { kSpeedTransportUp, 0, { post(kTransferSpedUp, kRecord) } },
    { kAttackSlot, 1, { post(kCaptureDispatchAnswered, kRecord), tip(kNobodySentText) } },
    { kAttackSlot, 2, { post(kCaptureDispatchAnswered, kRecord), tip(kNoWarText) } },
    { kAttackSlot, 3, { post(kCaptureDispatchAnswered, kRecord), tip(kEmptyTeamText) } },
    { kAttackSlot, 4, { post(kCaptureDispatchAnswered, kRecord), tip(kSlotFightingText) } },
    { kAttackSlot, 5, { post(kCaptureDispatchAnswered, kRecord), tip(kOwnCityText) } },
    { kAttackSlot, 6, { post(kCaptureDispatchAnswered, kRecord), tip(kNoForageText) } },
    { kAttackSlot, 7, { post(kCaptureDispatchAnswered, kRecord), tip(kNoSymbolsText) } },
    { kAttackSlot, 8, { post(kCaptureDispatchAnswered, kRecord), tip(kSlotSafeText) } },
    { kAttackSlot, 11, { post(kCaptureDispatchAnswered, kRecord), tip(kNotConnectedText) } },
    { kAttackSlot, 12, { post(kCaptureDispatchAnswered, kRecord), tip(kHelperRunsText) } },
    { kAttackSlot, kAny, { post(kCaptureDispatchAnswered, kRecord) } },
    { kContinueCapture, kAny, { post(kCaptureDispatchAnswered, kNothing) } },
    { kMarchToCity, kAny, { post(kMoveToCityAnswered, kRecord) } },
    { kCallMarchBack, 0, { post(kMarchCalledBack, kRecord) } },
    { kSpeedMarchUp, 0, { post(kMarchSpedUp, kRecord) } },
    { kEscapeHome, 0, { tip(kEscapedText) } },
    { kEscapeHome, kAny, { tip(kNotDispatchedText) } },
    // Watching battles
    { kWatchCapture, 1, { tip(kNotWatchedNowText) } },
    { kWatchCapture, 2, { tip(kNotOpenNowText) } },
    { kWatchCapture, kAny, { tip(kWatchClosedText) } },
    { kWatchConvoy, 0 },
    { kWatchConvoy, kAny, { tip(kNoRobberyText) } },
    { kBeginWatching, kAny,
        { call([](const Result& result) { countryWar().processCountryWatchReady(17, &result, sizeof(result)); }) } },
    { kInspireWatched, kAny, { post(kInspireAnswered, kRecord) } },
    { kBindPhone, kAny, { post(kPhoneBindAnswered, kRecord) } },
    { kCheckPhone, kAny, { post(kPhoneCheckAnswered, kRecord) } },
    // Convoys
    { kSendConvoy, 0, { post(kConvoyDispatched, kRecord) } },
    { kSendConvoy, 1, { tip(kConvoyFailedText) } },
    { kSendConvoy, 2, { tip(kWrongHourText) } },
    { kSendConvoy, 3, { tip(kNoRoadTokenText) } },
    { kRobConvoy, 1, { call(leaveConvoyBattle) } },
    { kProtectConvoy, 0 },
    { kProtectConvoy, kAny, { tip(kNoRobberyText) } },
    { kBeginConvoyProtection, kAny, { kConvoyProtect } },
    { kFightBarbarians, 0 },
    { kFightBarbarians, kAny, { tip(kBarbariansFightText) } },
    { kLureBarbarians, 0, { post(kBarbarianLured) } },
    { kLureBarbarians, 2, { tip(kRaidOverText) } },
    { kLureBarbarians, 3, { tip(kNoGoldText) } },
    { kCheckReceipt, kAny, { post(kReceiptAnswered, kRecord) } },
    // Wishes, the stall and the fortune tree
    { kTakeWishGift, 1, { tip(kGiftFailedText) } },
    { kTakeWishGift, kAny, { tip(kGiftReceivedText) } },
    { kBuyFromStall, 0, { post(kStallGoodsBought, kRecord) } },
    { kBuyFromStall, kAny, { tip(kBuyFailedText) } },
    { kPutOnStall, 0, { post(kStallGoodsPublished, kRecord) } },
    { kPutOnStall, kAny, { tip(kPublishFailedText) } },
    { kTakeOffStall, 0, { post(kStallGoodsTakenDown, kRecord) } },
    { kTakeOffStall, kAny, { tip(kTakeDownFailedText) } },
    { kTakeBackFromStall, 0, { post(kStallGoodsRetrieved, kRecord) } },
    { kTakeBackFromStall, kAny, { tip(kTakeBackFailedText) } },
    { kRaiseFortune, 0, { post(kFortuneEntryActivated, kRecord), tip(kFortuneRaisedText) } },
    { kRaiseFortune, 1, { tip(kNoFortunePointsText) } },
    { kRaiseFortune, 2, { tip(kFortuneBeforeText) } },
    { kRaiseFortune, 3, { tip(kFortuneFullText) } },
    { kRaiseFortune, kAny, { tip(kFortuneFailedText) } },
    { kResetFortuneTree, 0, { post(kFortuneTreeReset, kRecord) } },
    { kResetFortuneTree, kAny, { tip(kTreeNotResetText) } },
    // Buildings
    { kBuild, 0, { tip(kBuildingOrderedText), post(kBuildingOrdered, kRecord) } },
    { kBuild, 1, { tip(kBuildingBarredText) } },
    { kBuild, 2, { tip(kBuiltAlreadyText) } },
    { kBuild, kAny, { tip(kBuildFailedText) } },
    { kRaiseBuilding, 0, { call(buildingLevelUp), post(kBuildingOrdered, kRecord) } },
    { kRaiseBuilding, 1, { tip(kRaisingAnotherText) } },
    { kRaiseBuilding, 2, { tip(kTopLevelText) } },
    { kRaiseBuilding, 3, { tip(kOthersFirstText) } },
    { kRaiseBuilding, 4, { tip(kNoResourcesText) } },
    { kRaiseBuilding, 5, { tip(kNoGoldToRaiseText) } },
    { kRaiseBuilding, kAny, { tip(kRaisingFailedText) } },
    { kCancelRaising, 0, { post(kBuildingLevelUpCancelled) } },
    { kCancelRaising, kAny, { call([](const Result&) { showMessageWarn("cancel error"); }) } },
    { kRemoveBuilding, 0, { tip(kBuildingRemovedText) } },
    { kRemoveBuilding, kAny, { tip(kRemovalFailedText) } },
    { kSpeedRaisingUp, 0, { call(tipPropUsed<kRaisingFasterText>), post(kBuildingSpedUp, kValue) } },
    { kSpeedRaisingUp, kAny, { tip(kRaisingNotFasterText) } },
    { kBuyRaisingSpeedUp, 0, { call(tipPropUsed<kRaisingFasterText>), post(kBuildingSpedUp, kValue) } },
    { kBuyRaisingSpeedUp, kAny, { tip(kRaisingNotFasterText) } },
    { kTrainSoldiers, 0, { call(trainingStarted) } },
    { kTrainSoldiers, 1, { tip(kTrainingBarredText) } },
    { kTrainSoldiers, 2, { tip(kNoGoldToTrainText) } },
    { kTrainSoldiers, 3, { tip(kBarracksFullText) } },
    { kTrainSoldiers, kAny, { tip(kTrainingFailedText) } },
    { kSpeedTrainingUp, 0,
        { call(tipPropUsed<kTrainingFasterText>), post(kTrainingSpedUp), post(kTrainingSpeedUpAnswered) } },
    { kSpeedTrainingUp, kAny, { tip(kTrainingNotFasterText) } },
    { kBuyTrainingSpeedUp, 0,
        { call(tipPropUsed<kTrainingFasterText>), post(kTrainingSpedUp), post(kTrainingSpeedUpAnswered) } },
    { kBuyTrainingSpeedUp, kAny, { tip(kTrainingNotFasterText) } },
    { kCancelTraining, kAny, { call(trainingCancelled) } },
    { kHealSoldiers, 0, { call(healingStarted), post(kHealingStarted) } },
    { kHealSoldiers, kAny, { tip(kHealingFailedText) } },
    { kSpeedHealingUp, 0, { call(tipPropUsed<kHealingFasterText>), post(kHealingSpedUp) } },
    { kSpeedHealingUp, kAny, { tip(kHealingNotFasterText) } },
    { kBuyHealingSpeedUp, 0, { call(tipPropUsed<kHealingFasterText>), post(kHealingSpedUp) } },
    { kBuyHealingSpeedUp, kAny, { tip(kHealingNotFasterText) } },
    { kCancelHealing, 0, { post(kHealingCancelled) } },
    { kResearch, 0, { call(researchStarted), post(kResearchStarted) } },
    { kResearch, kAny, { tip(kResearchFailedText) } },
    { kSpeedResearchUp, 0, { call(tipPropUsed<kResearchFasterText>), post(kResearchSpedUp, kValue) } },
    { kSpeedResearchUp, kAny, { tip(kResearchNotFasterText) } },
    { kBuyResearchSpeedUp, 0, { call(tipPropUsed<kResearchFasterText>), post(kResearchSpedUp, kValue) } },
    { kBuyResearchSpeedUp, kAny, { tip(kResearchNotFasterText) } },
    { kCancelResearch, 0, { tip(kResearchCancelledText), post(kResearchCancelled) } },
    { kCancelResearch, kAny, { tip(kResearchNotCancelledText) } },
    // Trade, and robberies on the world map
    { kPlaceTradeOrder, 1, { tip(kOrderRefusedText) } },
    { kPlaceTradeOrder, kAny, { call(tradeDone) } },
    { kRobTransport, 1, { tip(kNotDispatchedText) } },
    { kRobTransport, 3, { tip(kUnreachableText) } },
    { kRobTransport, 4, { tip(kFightingThereText) } },
    { kRobTransport, 10, { tip(kHeroRefusedText) } },
    { kProtectTransport, 3, { tip(kBattleOverText), call(closePanels) } },
    { kProtectTransport, 4, { tip(kBattleGoesOnText), call(closePanels) } },
    { kBeginTransportProtection, kAny, { kTransferRobProtect } },
    { kBeginSlotProtection, kAny, { kCaptureRobProtect } },
    { kGather, 0, { post(kGatherAccepted, kValue) } },
    { kCallGatherersBack, kAny, { post(kGatherRetreatAnswered, kRecord) } },
    { kBeginGatherRobbery, kAny, { kGatherRobProtect } },
    { kBeginGatherProtection, kAny, { kGatherRobProtect } },
    { kFightBandits, 3, { tip(kBanditsBeatenText), call(closePanels) } },
    // Guild help, technologies, supply and letters
    { kAskForHelp, 0, { tip(kHelpAskedText) } },
    { kHelpEverybody, 0, { tip(kEverybodyHelpedText) } },
    { kDonateToTech, 0, { post(kTechDonated, kRecord) } },
    { kDonateToTech, 2, { tip(kGaveAllTodayText) } },
    { kDonateToTech, 4, { tip(kTooNewToGiveText) } },
    { kRecommendTech, kAny, { post(kTechRecommended) } },
    { kSupplyMember, kAny, { post(kGuildSupplySupplied) } },
    { kCancelSupply, kAny,
        { call([](const Result& result) { guild().cancelGuildSupplySupplyItem(result.value); }),
            post(kGuildSupplyCancelled, kRecord) } },
    { kReceiveSupply, kAny, { post(kGuildSupplyReceived, kRecord) } },
    { kRejectSupply, kAny, { post(kGuildSupplyRejected, kRecord) } },
    { kRemoveSupply, kAny, { post(kGuildSupplyRemoved, kRecord) } },
    { kWriteGuildLetter, 0, { post(kGuildLetterSubmitted) } },
    { kRemoveGuildLetter, 0, { post(kGuildLetterRemoved) } },
    // The nation
    { kWriteNationLetter, 0, { post(kGuildLetterSubmitted) } },
    { kRemoveNationLetter, 0, { post(kGuildLetterRemoved) } },
    // The letter's row has faded already, and has to come back.
    { kRemoveNationLetter, kAny, { call([](const Result&) { guild().requestNationLetterList(); }) } },
    { kRaiseNation, 0, { post(kNationLevelRaised) } },
    { kOpenCanton, 0, { post(kCantonOpened, kValue) } },
    { kOpenCanton, kAny, { post(kCantonOpenRefused, kValue) } },
    { kCancelCanton, 0, { post(kCantonCancelled, kValue) } },
    { kCancelCanton, kAny, { post(kCantonCancelRefused, kValue) } },
    { kApplyForPost, 0,
        { call([](const Result&) { countryWar().calculateSupportLimit(); }), post(kOfficialApplied, kRecord) } },
    { kApplyForPost, 1, { tip(kPeerageTooLowText) } },
    { kApplyForPost, 2, { tip(kPeerageTooLowText) } },
    { kApplyForPost, 3, { tip(kNeedsPostText) } },
    { kResignPost, kAny, { post(kOfficialResignAnswered, kRecord) } },
    { kAppointOfficial, 0, { post(kOfficialAppointed, kRecord) } },
    { kAppointOfficial, 1, { tip(kPostTakenText) } },
    { kAppointOfficial, 2, { tip(kHoldsHigherPostText) } },
    { kDismissOfficial, 0, { post(kOfficialDismissed, kRecord) } },
    { kChallengeOfficial, 0, { tip(kPostWonText) } },
    { kChallengeOfficial, 3, { tip(kNeedsPostText) } },
    { kChallengeOfficial, kAny, { tip(kPostLostText) } },
    { kChangePortrait, kAny, { post(kPlayerPortraitChanged, kRecord) } },
    { kFinishPeerageTask, kAny, { post(kPeerageTaskAnswered, kRecord) } },
    { kRaisePeerage, kAny,
        { call([](const Result&) { MessageCenter::sharedMessageCenter()->postMessage(kPeerageRaised); }) } },
    // Hero groups, and what else
    { kSaveHeroGroup, 0, { call([](const Result&) { heroBag().storeEditGroup(); }), post(kHeroGroupSaved) } },
    { kRenameHeroGroup, 0, { tip(kTeamRenamedText), post(kHeroGroupRenamed) } },
    { kFightWithMercenaries, 0, { call([](const Result&) { user().clearMission(kMercenaryMission); }) } },
    { kFightWithMercenaries, 3, { tip(kSlotFightingText) } },
    { kFightWithMercenaries, 4, { tip(kSlotFightingText) } },
    { kFightWithMercenaries, 8, { tip(kSlotSafeText) } },
    { kBuyToken, 0,
        { call([](const Result&) { SoundManager::getInstance()->playSoundInGame(1150, false, 1); }),
            post(kTokenBuyAnswered, kRequest) } },
    { kBuyToken, 1, { tip(kTokenFailedText), post(kTokenBuyAnswered, kRequest) } },
    { kBuyToken, kAny, { post(kTokenBuyAnswered, kRequest) } },
    { kCreateConvoyGroup, kAny, { post(kConvoyGroupOperated, kRecord) } },
    { kDismissConvoyGroup, 0, { post(kConvoyGroupOperated, kRecord), post(kConvoyGroupOpAnswered, kRecord) } },
    { kJoinConvoyGroup, kAny, { post(kConvoyGroupOperated, kRecord), post(kConvoyGroupOpAnswered, kRecord) } },
    { kLeaveConvoyGroup, kAny, { post(kConvoyGroupOperated, kRecord), post(kConvoyGroupOpAnswered, kRecord) } },
    { kKickFromConvoyGroup, kAny, { post(kConvoyGroupOpAnswered, kRecord) } },
    { kLockMember, kAny, { post(kNationMemberLocked, kRecord) } },
    { kOpenMember, kAny, { post(kNationMemberOpened, kRecord) } },
    { kChangeNewHero, kAny, { post(kNewHeroChangeAnswered, kRecord) } },
    // Guild members
    { kCreateGuild, kAny, { post(kGuildCreateAnswered, kRecord) } },
    { kConfigureGuild, 0, { post(kGuildConfigSaved) } },
    { kConfigureGuild, kAny, { tip(kNotDoneText) } },
    { kEditGuild, 0, { post(kGuildEdited) } },
    { kEditGuild, kAny, { tip(kNotDoneText) } },
    { kListApplicants, kAny, { post(kPlayerPortraitChanged, kRecord) } },
    { kRefuseApplicant, kAny, { post(kGuildApplyRefused, kRecord) } },
    { kApproveApplicant, kAny, { post(kGuildApplyApproved, kRecord) } },
    { kJoinGuild, kAny, { post(kGuildJoinAnswered, kRecord) } },
    { kOperateMember, 0, { post(kGuildMemberOperated, kValue) } },
    { kOperateMember, 1, { tip(kGuildNotFoundText) } },
    { kOperateMember, 5, { tip(kDeputiesFullText) } },
    { kOperateMember, 8, { tip(kNoGoldText) } },
    { kOperateMember, 9, { tip(kMasterNotAwayText) } },
    { kOperateMember, 10, { tip(kMemberTooNewText) } },
    { kOperateMember, 11, { tip(kMemberOfTodayText) } },
    { kOperateMember, kAny, { tip(kNotDoneText) } },
    { kLeaveGuild, 0, { post(kGuildLeft) } },
    { kLeaveGuild, 1, { tip(kMasterStaysText) } },
    { kLeaveGuild, 2, { tip(kHoldsPostText) } },
    { kDismissGuild, 0, { post(kGuildDismissed) } },
    { kDismissGuild, 1, { tip(kNotMasterText) } },
    { kDismissGuild, 2, { tip(kGuildHasMembersText) } },
    { kMailGuild, 1, { tip(kMailFailedText), post(kGroupMailSent, kZero) } },
    { kMailGuild, kAny, { tip(kMailSentText), post(kGroupMailSent, kOne) } },
    // Robberies of captures and encampments
    { kBeginVersusProtection, kAny, { kCaptureRobProtect } },
    { kRobCamp, 1, { tip(kNotDispatchedText) } },
    { kRobCamp, 3, { tip(kUnreachableText) } },
    { kRobCamp, 4, { tip(kFightingThereText) } },
    { kRobCamp, 10, { tip(kHeroRefusedText) } },
    { kProtectCamp, 3, { tip(kBattleOverText), call(closePanels) } },
    { kProtectCamp, 4, { tip(kBattleGoesOnText), call(closePanels) } },
    { kBeginCampProtection, kAny, { kTransferRobProtect } },
};
// The binary search below needs this order, and a misplaced request stops the build. Rows of the
// same request count as equal, so their order is not checked: with the two kMailCamp rows swapped
// it would still compile, but result 1 would show that the mail was sent.
static_assert(std::is_sorted(
    std::begin(kRows), std::end(kRows), [](const Row& a, const Row& b) { return a.requestId < b.requestId; }));

void PlayerProcessor::processCommonResult(unsigned, const void* record, unsigned length)
{
    // Done before the record is read, so that an unreadable answer also ends the wait.
    endWait();
    const auto* result = readRecord<Result>(record, length);
    if (!result)
        return;
    // Finds the first row whose id is not below the requested one. For an id without rows that is
    // the next higher one or the end: 11 lands on kUpgradeHero, 12, and the loop's condition then
    // fails at once.
    const Row* row = std::lower_bound(std::begin(kRows), std::end(kRows), result->requestId,
        [](const Row& row, int requestId) { return row.requestId < requestId; });
    for (; row != std::end(kRows) && row->requestId == result->requestId; ++row) {
        // Moves on to the next row of the same request. For kBuild with result 2 the rows for 0
        // and 1 are passed over and the third shows kBuiltAlreadyText; result 7 gets as far as
        // kAny.
        if (row->result != result->result && row->result != kAny)
            continue;
        // Goes through all four places; the unused ones are kNone and do nothing.
        for (const Step& step : row->steps)
            step.run(*result);
        // One row per answer. Without this return, kAttackSlot with result 4 would go on to its
        // kAny row and post kCaptureDispatchAnswered a second time.
        return;
    }
}
