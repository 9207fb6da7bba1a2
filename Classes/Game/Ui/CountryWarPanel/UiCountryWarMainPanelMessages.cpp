// What the map's main panel hears: it redraws itself, and passes the server's news on to the map and its troops.

#include "Game/Data/Features.h"
#include "Game/Framework/StageMessages.h"
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/MallRecords.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/VersusRecords.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"
#include "Game/Ui/CountryWarPanel/MapFocus.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMainPanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMiniMap.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/CountryWarTaskPanel/Kinds.h"
#include "Game/Ui/MainPanel/MainMenu.h"
#include "Game/Ui/VersusPanel/Kinds.h"
#include "Game/World/CountryCommandManager.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "Game/World/MapMessages.h"

using Panel = UiCountryWarMainPanel;

static CountryWarTocampTroopManager& encamped() { return *CountryWarTocampTroopManager::getInstance(); }
static CountryWarCollectTroopManager& gatherers() { return *CountryWarCollectTroopManager::getInstance(); }
static CountryWarConvoyTroopManager& convoyTroops() { return *CountryWarConvoyTroopManager::getInstance(); }

void UiCountryWarMainPanel::observePlayer()
{
    // Not hide() and show(): a hidden panel would not hear that it is to come back.
    observe(kPanelPushed, [this] {
        setVisible(false);
        encamped().onUiStackFill();
    });
    observe(kPanelStackEmpty, [this] {
        setVisible(true);
        encamped().onUiStackEmpty();
    });
    observe(kMapOpeningOver, &Panel::onFlyAnimOver);
    observe(kSecondTick, &Panel::refreshTimer);
    observe(kPlayerAttributesChanged, [this] {
        syncPlayerAttribute();
        onRefrechNoticeContent();
    });
    observe({ kPackGoodsArrived, kGuildTasksArrived, kContentTipsChanged, kPeerageTaskAnswered },
        &Panel::onRefrechNoticeContent);
    observeAnswer(kNewMarksCleared, [this](const S2CCommonResult& result) {
        clearNewMarks(result);
        onRefrechNoticeContent();
    });
    observe(kGuildLeft, [this] { btnHelp->setVisible(false); });
    observe(kHelpCountChanged, &Panel::onRecvGuildWorkHelpNotify);
    // A raised peerage may open the guild feature, so the button's brightness is decided again
    // here.
    observe(
        kPeerageRaised, [this] { getWidget<engine::Widget>("btn_guild")->setBright(isFeatureOpen(kGuildFeature)); });
    observe(kPlayerCampChanged, [this] {
        showCampFlag();
        renewMap();
    });
    observe(kNationScoreChanged, &Panel::onRecieveNationScoreInfo);
    observe(kVersusSelfArrived, &Panel::onRefVersusInfo);
    observeAnswer(kVersusSituationArrived, [] { openPanel(kUiVersusCombatPanel); });
}

// --- Cities

void UiCountryWarMainPanel::observeCities()
{
    // A whole list renews the map; news of one city goes to onCityChanged, which queues a refresh
    // for that city alone.
    observe(kCityListArrived, &Panel::renewMap);
    observeAnswer(kCityInfoArrived, &Panel::onCityInfo);
    observe(kCityChanged, &Panel::onCityChanged);
    observe(kCountryWarStateChanged, [this] {
        syncPlayerAttribute();
        updateCityCount();
    });
    observe(kStrategyArrived, &Panel::onRefreshTarget);
    observe(kBarbariansChanged, &Panel::onRefreshBarbarian);
    observe(kCountrySurpriseChanged, &Panel::onUpdateCountrySurprise);
    observe(kHeroChanged, [](const HeroEntry& changed) {
        if (const HeroEntry* hero = heroBag().getHeroEntryById(changed.heroId))
            queueMapCommand(CountryWarCommand::kRefreshHeroCount, hero->cityId);
        queueMapCommand(CountryWarCommand::kRefreshAllHeroCounts);
    });
    // These handlers do not look at which hero is meant, so the counts of all cities are
    // refreshed.
    observe({ kHeroStatesChanged, kHeroSetOut }, [] { queueMapCommand(CountryWarCommand::kRefreshAllHeroCounts); });
}

// Stores the news in CountryManager first and opens the city's panel second, so a city whose kind
// has no panel still gets its new holder and war state.
void UiCountryWarMainPanel::onCityInfo(const S2CCountryCityInfo& city)
{
    static constexpr int kLastKind = 3;
    // While one of these panels is open the answer is dropped whole: the city is not updated and
    // no panel opens.
    if (isPanelOpen(kUiCountryWarMainTaskPanel) || isPanelOpen(kUiConvoyGroupPanel)
        || isPanelOpen(kUiConvoyGroupTroopInfoPanel)) // its cart was passing the city
        return;
    CountryManager::getInstance()->updateCityInfo(city.cityId, city.holderCamp, city.warState);
    // Kinds 0 to 3 have the city panel; for kind 4 or -1 the work ends with the update above.
    if (city.cityKind < 0 || city.cityKind > kLastKind)
        return;
    auto* panel = openPanel<UiCountryWarCityPanel>(kUiCountryWarCityPanel);
    if (!panel)
        return;
    panel->playUiAnimation("animation_city", false);
    // The panel must know its city before the dispatch button is pressed on the player's behalf
    // below.
    panel->setCityID(city.cityId);
    // The request holds for one opening only: the exchange clears the flag, so the next city
    // opened does not go straight to dispatching.
    if (std::exchange(countryWar().isDispatchingFromCity, false))
        panel->handleBtnDispatchHeroClick();
}

// The new holder is stored before anything is redrawn, so that the city count, the score and the
// mini map are not refreshed from the old one.
void UiCountryWarMainPanel::onCityChanged(const S2CCountryBroadCityInfo& city)
{
    CountryManager::getInstance()->updateCityInfo(city.cityId, city.holderCamp, city.warState);
    queueMapCommand(CountryWarCommand::kRefreshCity, city.cityId);
    updateCityCount();
    onRecieveNationScoreInfo();
    miniMap->loadCity();
}

// --- Resource points and bandits

void UiCountryWarMainPanel::observePoints()
{
    // Makes a message handler out of a map method that takes a point id. An id of -1 names no
    // point and is not passed on.
    const auto tellMap = [](void (CountryWarMap::*receive)(int)) {
        return [receive](const int& pointId) {
            if (pointId != -1)
                (war::map().*receive)(pointId);
        };
    };
    observeAnswer(kResourceInfoArrived, [] { openPanel(kUiCountryWarResourceCollectionPanel); });
    observe(kResourcePointAdded, tellMap(&CountryWarMap::recvAddResourcePoint));
    // This news carries the whole point and not just an id, so it does not go through tellMap.
    observe(
        kResourcePointChanged, [](const S2CResourcePoint& news) { war::map().recvUpdateResourcePoint(news.point); });
    observe(kResourcePointRemoved, tellMap(&CountryWarMap::recvRemoveResourcePoint));
    observe(kResourcePointsCleared, [] { war::map().recvRemoveAllResourcePoint(); });

    // The report is null when the message is the answer about bandits. A battle line must neither
    // end the wait nor open the panel, so the check comes before both.
    observe(kBanditInfoArrived, [](const S2CCountryBattleReport* report) {
        if (report) // a line about a battle comes by the same message
            return;
        endWait();
        openPanel(kUiCountryWarCityBanditTroopInfoPanel);
    });
    observe(kBanditPointAdded, [](const S2CBanditPoint& news) { war::map().recvAddBanditPoint(news.point); });
    observe(kBanditPointChanged, [](const S2CBanditPoint& news) { war::map().recvUpdateBanditPoint(news.point); });
    observe(kBanditPointRemoved, tellMap(&CountryWarMap::recvRemoveBanditPoint));
    observe(kBanditPointsCleared, [] { war::map().recvRemoveAllBanditPoint(); });
}

// --- Troops

static void onMarchAdded(const S2CMarch& news)
{
    // A march on another stage is ignored; only those of the stage the player is on get a troop.
    if (news.march.stageType == user().getStageType())
        CountryWarMapTroopManager::getInstance()->createTroop(news.march.movementId, news.march);
}

// Also reached from onGatherersChanged, so a change for an unknown troop ends the wait and redraws
// the point as well.
static void onGatherersAdded(const S2CGatherMarch& news)
{
    endWait();
    gatherers().createTroop(news.march.movementId, news.march);
    // The point id is first turned into a list index. The null check covers a point that is not in
    // the list; then only the troop is made.
    const int point = countryWar().getResourcePointIndexByPointId(news.march.pointId);
    if (const ResourcePoint* taken = countryWar().resourcePoints.getByIndex(point)) // its plate lacks their head
        war::map().recvUpdateResourcePoint(*taken);
}

// A change can be the first news of a troop; it is then treated as an addition instead of being
// lost.
static void onGatherersChanged(const S2CGatherMarch& news)
{
    if (CountryWarCollectTroop* troop = gatherers().getTroop(news.march.movementId))
        troop->updateMovementData(news.march);
    else
        onGatherersAdded(news);
}

// The troop is only marked here and not destroyed; an unknown id is ignored.
static void onGatherersRemoved(const int& movementId)
{
    if (CountryWarCollectTroop* troop = gatherers().getTroop(movementId))
        troop->setNeedRemove(true);
}

static void onEncampChanged(const S2CEncamp& news)
{
    CountryWarTocampTroop* troop = encamped().getTroop(news.encamp.encampId);
    // Unlike with gatherers, a change does not create a troop that is not there yet.
    if (!troop)
        return;
    // The data goes in first, since the refresh and the battle check are to work from the new
    // state.
    troop->setMovementData(news.encamp);
    troop->refresh();
    encamped().checkDevelopBattle(troop);
}

static void onEncampRemoved(const int& encampId)
{
    if (CountryWarTocampTroop* troop = encamped().getTroop(encampId))
        troop->setNeedRemove(true);
    // Runs even when no troop was found for the id.
    encamped().checkCreateTroops(0.1f);
}

static void onConvoyChanged(const S2CConvoyMovement& news)
{
    const int id = news.convoy.movementId;
    // A shielded convoy gets a new troop in place of the old one, even if none was known. With any
    // other value an existing troop is updated, and an unknown convoy is ignored.
    if (news.convoy.isShielded == 1) {
        convoyTroops().freeTroop(id);
        convoyTroops().createTroop(id, news.convoy);
    } else if (CountryWarConvoyTroop* troop = convoyTroops().getTroop(id)) {
        troop->setMovementData(news.convoy);
        troop->refresh();
    }
}

// The handlers need nothing from the panel, because the troops live in their managers; the panel
// only lends its subscriptions.
void UiCountryWarMainPanel::observeTroops()
{
    observe(kMarchAdded, &onMarchAdded);
    observe(kGatherMarchAdded, &onGatherersAdded);
    observe(kGatherMarchChanged, &onGatherersChanged);
    observe(kGatherMarchRemoved, &onGatherersRemoved);
    observeAnswer(
        kEncampAdded, [](const S2CEncamp& news) { encamped().createTroop(news.encamp.encampId, news.encamp); });
    observe(kEncampChanged, &onEncampChanged);
    observe(kEncampRemoved, &onEncampRemoved);
    // The counterpart of refreshCityTroops, for a city whose widget is placed later.
    observe(kCityWidgetPlaced, [](const int& cityId) { encamped().onRecvNewCityInCamera(cityId); });
    observe(kConvoyAdded,
        [](const S2CConvoyMovement& news) { convoyTroops().createTroop(news.convoy.movementId, news.convoy); });
    observe(kConvoyChanged, &onConvoyChanged);
}
