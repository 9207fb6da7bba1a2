// How the player gives up a battle: each kind has its question, its request and its way back.

#include "Game/Data/SharedTexts.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BattlePanel/BattleRules.h"
#include "Game/Ui/BattlePanel/UiBattlePanel.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/Screen.h"

namespace {

constexpr int kLeastPeerage = 1, kPeerageTooLowText = 1068;
constexpr int kNoQuestion = 0, kLeaveText = 583;

// Each row of kRetreats names one of these, and carryOut() turns it into the change of stage that
// follows the request.
enum class WayBack {
    None, // the server ends the battle
    Manor,
    LastMap,
    LastMapPanels, // with the panels of the city that was fought for
    PreviousStage,
};

// One row per kind of battle. The request is a plain function pointer, so a lambda in the table
// must capture nothing.
struct Retreat {
    int battleType;
    int question;
    int robberQuestion; // of him who attacks
    void (*request)();
    WayBack way;
};

void leaveCapture() { battle().requestCaptureBattleRetreat(); }

// A battle type without a row cannot be given up: canRetreatFrom() answers false and a click does
// nothing. The table has static storage, so a pointer to a row stays valid while a question waits
// for its answer.
constexpr Retreat kRetreats[] = {
    { kStageBattle, kLeaveText, kLeaveText, [] { campaign().requestLeaveDuplicate(); }, WayBack::Manor },
    { kSpecialStageBattle, kLeaveText, kLeaveText, [] { campaign().requestSpecialRetreat(); }, WayBack::Manor },
    { kCaptureBattle, kLeaveText, kLeaveText, leaveCapture, WayBack::LastMapPanels },
    { kMercenaryBattle, kLeaveText, kLeaveText, leaveCapture, WayBack::LastMapPanels },
    { kVersusBattle, kLeaveText, kLeaveText, leaveCapture, WayBack::LastMapPanels },
    { kBarbarianBattle, kLeaveText, kLeaveText, [] { battle().requestBarbarianBattleRetreat(); }, WayBack::LastMap },
    { kConvoyBattle, 776, 775, [] { battle().requestConvoyBattleRetreat(); }, WayBack::LastMap },
    { kTransferBattle, 363, 364, [] { battle().requestTransferBattleRetreat(); }, WayBack::LastMap },
    { kGatherBattle, 367, 368, [] { battle().requestResourceGatherRobRetreat(); }, WayBack::LastMap },
    { kEncampBattle, 1562, 1563, [] { battle().requestEncampBattleRetreat(); }, WayBack::LastMap },
    { kBanditBattle, kNoQuestion, kNoQuestion, [] { battle().requestBanditBattleRetreat(); }, WayBack::None },
    { kFriendBattle, kLeaveBattleText, kLeaveBattleText, [] { friends().requestBattleRetreat(); }, WayBack::None },
    { kContendBattle, kLeaveBattleText, kLeaveBattleText, [] { contest().requestContendBattleRetreat(); },
        WayBack::None },
    { kArenaBattle, kLeaveBattleText, kLeaveBattleText, [] { arena().requestPvPBattleRetreat(); },
        WayBack::PreviousStage },
    { kNationBattle, kLeaveBattleText, kLeaveBattleText, [] { nations().requestPvPBattleRetreat(); },
        WayBack::PreviousStage },
};

const Retreat* findRetreat(int battleType)
{
    const auto* found = std::ranges::find(kRetreats, battleType, &Retreat::battleType);
    return found == std::end(kRetreats) ? nullptr : found;
}

// The stage to return to is restored before the battle is left for it. Any stage other than the
// manor or the country war is entered without such a step.
void goToPreviousStage()
{
    const int stage = getStageBeforeBattle();
    if (stage == kManorStage)
        restoreManor(false);
    else if (stage == kCountryWarStage)
        restoreMap(stage, true, true);
    leaveBattleFor(stage);
}

// The request goes out first, whatever the way back. With None the stage stays as it is;
// PreviousStage leaves without beginWait(), while the remaining three ways begin the wait before
// they leave.
void carryOut(const Retreat& retreat)
{
    retreat.request();
    if (retreat.way == WayBack::None)
        return;
    if (retreat.way == WayBack::PreviousStage)
        return goToPreviousStage();
    beginWait();
    if (retreat.way == WayBack::Manor)
        leaveBattleFor(kManorStage);
    else if (retreat.way == WayBack::LastMap)
        UiBattlePanel::gotoMainCity();
    else
        leaveBattleForMap(MapPanels::Restored);
}

} // namespace

bool UiBattlePanel::canRetreatFrom(int battleType) { return findRetreat(battleType); }

void UiBattlePanel::gotoMainCity() { leaveBattleForMap(MapPanels::Closed); }

// A click passes the peerage check, then needs a row for the current battle and a root node, and
// after that either acts at once or asks first.
void UiBattlePanel::handleBtnRetreatClick()
{
    if (!player().isPeerageLimit(kLeastPeerage))
        return showMessageWarn(kPeerageTooLowText);
    const Retreat* retreat = findRetreat(currentBattleType());
    if (!retreat || !getRootNode())
        return;
    // Only the ordinary question is tested here, so a row that is to skip the dialog needs
    // kNoQuestion in that column; robberQuestion alone would not do it.
    if (retreat->question == kNoQuestion)
        return carryOut(*retreat);
    if (retreat->way == WayBack::Manor)
        getRootNode()->setVisible(false); // breathe() brings it back
    // In a convoy battle a robber is asked text 775 and anyone else 776.
    confirm(user().getIsRobber() ? retreat->robberQuestion : retreat->question, [this, retreat] {
        // The battle can end while the question is open. For the rows with LastMapPanels, a yes
        // after isFinished is set therefore sends no request and changes no stage; the other rows
        // carry on regardless.
        if (retreat->way != WayBack::LastMapPanels || !isFinished)
            carryOut(*retreat);
    });
}
