#include "Game/Ui/LoseConnectPanel/UiLoseConnectPanel.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Runtime/Net.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Overlays/UiCircularLoading.h"
#include "Game/Ui/Common/Overlays/UiNewBibleLayout.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiLoseConnectPanel> kRegistration(kUiLoseConnectPanel);

static constexpr float kBeforeSwitch = 0.2f;
static constexpr float kBeforeConnecting = 0.1f; // the picture stands still meanwhile: first it shows the wait
static constexpr float kAnswerSeconds = 7; // as long as the wait indicator shows

void UiLoseConnectPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgTransparent, .stack = false }); }

void UiLoseConnectPanel::bindMembers()
{
    bindClick(btnSure, "btn_sure", [this] { onClickSure(); });
}

void UiLoseConnectPanel::onShow()
{
    for (const int kind : { kUiMessageBoxPanel, kUiMessageBoxConsumeGoldPanel, kUiMessageConsumeEconomyBoxPanel,
             kUiFriendChallengePanel })
        closePanel(kind); // they ask about what was there: a team, a price, a rival's challenge
    endWait();
    observe(kReconnected, &UiLoseConnectPanel::onRevPlayerReconnectRequest);
}

void UiLoseConnectPanel::jumpToStage(int stage)
{
    NewGuideManager::sharedNewGuideManager()->hideNewGuide();
    HelperUtils::performFuntionDelay(
        GameManager::getInstance()->getRootScene(), [stage] { GameManager::getInstance()->loadStage(stage); },
        kBeforeSwitch);
}

// --- Reconnecting

void UiLoseConnectPanel::onClickSure()
{
    btnSure->setTouchEnabled(false);
    const UiNewBibleLayout* guide = UiManager::getInstance()->getNewbieGuidePanel();
    if ((guide && guide->isVisible()) || NewGuideManager::sharedNewGuideManager()->isInGuide())
        return jumpToStage(kLoginStage);
    UiCircularLoading::beginWithSpinner();
    performDelay(kBeforeConnecting, [this] { reconnect(); });
}

void UiLoseConnectPanel::reconnect()
{
    const std::string host = user().getGameServerIP();
    Net::sharedNet()->close(); // the last try may have opened a connection on which no answer came
    if (!Net::sharedNet()->open(host.c_str(), static_cast<unsigned short>(user().getGameServerPort()), true))
        return jumpToStage(kLoginStage);
    player().requestReconnect();
    // No answer, or the connection was lost again: the player may try once more.
    performDelay(kAnswerSeconds, [this] { btnSure->setTouchEnabled(true); });
}

void UiLoseConnectPanel::onRevPlayerReconnectRequest(const S2CPlayerValue* answer)
{
    endWait();
    if (!answer)
        return;
    if (answer->value != 0)
        return jumpToStage(kLoginStage);
    closeWithAniamtionIfPosssible();
    resumeStage();
}

/// What the server told meanwhile is lost: the stage begins with fresh data.
void UiLoseConnectPanel::resumeStage()
{
    switch (GameManager::getInstance()->getcurrStage()) {
    case kBattleStage:
        resumeBattle();
        break;
    case kCountryWarStage:
        resumeCountryWar();
        break;
    case kVersusStage:
        resumeVersus();
        break;
    default:
        break;
    }
}

/// A formation goes with all that leads to it. The city that stays open may have changed unheard.
static void renewWindows()
{
    if (isPanelOpen(kUiHeroDeployPanel))
        UiManager::getInstance()->closeNormalPanels();
    else if (const auto* city = findOpenPanel<UiCountryWarCityPanel>())
        countryWar().requestCityInfo(city->getCityID());
}

void UiLoseConnectPanel::resumeCountryWar()
{
    countryWar().requestCityList();
    renewWindows();
    guild().requestStrategyUnits();
}

void UiLoseConnectPanel::resumeVersus()
{
    versus().requestVersusInfo();
    countryWar().requestVersusEnter();
    renewWindows();
}

// --- A battle can't go on: it is left for the place where it began

void UiLoseConnectPanel::resumeBattle()
{
    const int type = user().getCurrentBattleType();
    const int previous = GameManager::getInstance()->getPrevStage();
    tryRetreatBattle();
    if (type <= kSpecialStageBattle || type == kNationBattle) {
        // A campaign's windows are the city's, wherever they were opened; a duel's may be those of a map.
        restoreManor(previous == kManorStage || type == kStageBattle || type == kSpecialStageBattle);
        jumpToStage(kManorStage);
    } else if (type == kContendBattle || (type == kWatchedBattle && previous == kManorStage)) {
        if (previous == kManorStage)
            restoreManor(true);
        else if (previous == kCountryWarStage)
            restoreMap(previous, true, true);
        leaveBattleFor(previous);
    } else {
        leaveBattleForMap(MapPanels::Closed);
    }
}

void UiLoseConnectPanel::tryRetreatBattle()
{
    switch (user().getCurrentBattleType()) {
    case kStageBattle:
        return campaign().requestLeaveDuplicate();
    case kFriendBattle:
        return friends().requestBattleRetreat();
    case kArenaBattle:
        return arena().requestPvPBattleRetreat();
    case 4: // a city's capture
    case 12:
        return battle().requestCaptureBattleRetreat();
    case 5:
        return battle().requestConvoyBattleRetreat();
    case 6:
        return battle().requestBarbarianBattleRetreat();
    case 7:
        return battle().requestTransferBattleRetreat();
    case 8:
        return battle().requestResourceGatherRobRetreat();
    case 10:
        return battle().requestBanditBattleRetreat();
    case kContendBattle:
        return contest().requestContendBattleRetreat();
    case 13:
        return battle().requestEncampBattleRetreat();
    case kNationBattle:
        return nations().requestPvPBattleRetreat();
    default:
        return;
    }
}
