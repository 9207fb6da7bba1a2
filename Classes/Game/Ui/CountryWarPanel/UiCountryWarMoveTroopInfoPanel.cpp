/*
 * Shows one march and offers what can be done about it: call it back, speed it up, attack it from
 * a city on its way, or watch or join its battle. The march is looked up afresh by its movement id
 * and not kept, since it can end while the panel is open. actionsOn decides which buttons appear,
 * and the handlers check again before they send a request. The timer closes the panel once the
 * march is gone or its time has run out.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarMoveTroopInfoPanel.h"

#include "Game/Data/Figure.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/CountryWarPanel/DispatchRules.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/MarchTexts.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/World/CountryWarMapTroopManager.h"

static const RegisterUi<UiCountryWarMoveTroopInfoPanel> kRegistration(kUiCountryWarMoveTroopInfoPanel);

static constexpr int kNoForageText = 1006, kNoSpeedUpLeftText = 1008, kReturnQuestion = 1027, kNoCityText = 1044,
                     kSpedUpText = 1176;

static int returnPrice() { return Figure::getInstance()->getInitValue(88); }
static int speedUpLimit() { return Figure::getInstance()->getInitValue(89); }
static int speedUpPrice() { return Figure::getInstance()->getInitValue(90); }
static int forage() { return player().getResourceByType(kForage); }
static int coins() { return player().getEconomyByType(kAwardMoney, kCoins); }

static std::string marked(const std::string& text, bool isShort)
{
    return formatted(isShort ? "<color=255,0,0>%s</>" : "<color=224,229,244>%s</>", text);
}

static std::string priceLine(int price, int held)
{
    // A price of 50 with 30 held gives 50/30 with the 30 in red. Holding exactly 50 is enough and
    // keeps the plain colour.
    return formatted("%d/%s", price, marked(shortNumber(held), held < price));
}

void UiCountryWarMoveTroopInfoPanel::bindMembers()
{
    MarchPanel::bindMembers();
    bindPart(portrait, "player_info_item");
    portrait->setLevel(-1); // a march does not tell it
    bindAll(cityNames, "fnt_move_city_%d");
    bindRichText(txtReturnPrice, "txt_prop_return");
    bindRichText(txtSpeedUpPrice, "txt_prop_speedup_gold");
    bindRichText(txtSpeedUpsLeft, "txt_right_accel_count");
    bindClick("btn_return", [this] { askToReturn(); });
    bindClick("btn_speedup", [this] { speedUp(); });
    // This button and the next share one handler and differ only in which of the troop's cities
    // the attack starts from.
    bindClick("btn_zhui", [this] { attackFrom(&CountryWarMapTroop::getTroopCurCity); });
    bindClick("btn_ying", [this] { attackFrom(&CountryWarMapTroop::getTroopNextCity); });
    bindClick("btn_watchBattle", [this] { enterBattle(true); });
    bindClick("btn_enterBattle", [this] { enterBattle(false); });
    // A limit below 1 turns speeding up off, so its button and price are hidden.
    setAllVisible({ getWidget("btn_speedup"), getWidget("node_prop_speed") }, speedUpLimit() >= 1);
}

void UiCountryWarMoveTroopInfoPanel::onShow()
{
    MarchPanel::onShow();
    // Both kinds of message end in the same answer: the new numbers and a notice.
    observe({ kMarchSpedUp, kTransferSpedUp }, &UiCountryWarMoveTroopInfoPanel::onTroopAccelFinished);
    observe(kEconomyChanged, &UiCountryWarMoveTroopInfoPanel::refreshProps);
}

void UiCountryWarMoveTroopInfoPanel::refreshBaseInfo()
{
    const MovementGroup* march = findMarch();
    // Without a march no action applies, so the three groups of buttons are hidden before the
    // method leaves.
    const MarchActions actions = march ? actionsOn(*march) : MarchActions::None;
    getWidget("node_btns_self")->setVisible(actions == MarchActions::Own);
    getWidget("node_btns_enemy")->setVisible(actions == MarchActions::Attack);
    getWidget("node_btns_battle")->setVisible(actions == MarchActions::Watch || actions == MarchActions::Join);
    getWidget("btn_watchBattle")->setVisible(actions == MarchActions::Watch);
    getWidget("btn_enterBattle")->setVisible(actions == MarchActions::Join);
    if (!march)
        return;
    if (march->kind == kEscapeMarch)
        setAllVisible({ getWidget("img_prop_icon"), getWidget("node_prop_speed") }, false);
    refreshProps();
    showTime(*march);
    const auto *from = findConfig<CityConfig>(march->startCity), *to = findConfig<CityConfig>(march->targetCity);
    // The names are set as a pair; if either city has no config row, both texts stay as they were.
    if (from && to) {
        setText(cityNames[0], from->name);
        setText(cityNames[1], to->name);
    }
    portrait->setName(TextValue(march->ownerName).toString(), kPaleBlue);
    portrait->setPortrait(march->ownerPortrait);
}

void UiCountryWarMoveTroopInfoPanel::refreshProps()
{
    txtReturnPrice->setText(priceLine(returnPrice(), forage()));
    txtSpeedUpPrice->setText(priceLine(speedUpPrice(), coins()));
    if (const MovementGroup* march = findMarch()) {
        // With a limit of 3 and one used, the text reads 2/3. At 0 or below the first number turns
        // red.
        const int64_t left = int64_t { speedUpLimit() } - march->speedUps;
        txtSpeedUpsLeft->setText(formatted("%s/%d", marked(std::to_string(left), left <= 0), speedUpLimit()));
    }
}

void UiCountryWarMoveTroopInfoPanel::onTimerRefresh()
{
    const MovementGroup* march = findMarch();
    // During a fight the time shown stands still, and the panel stays open even if the arrival
    // time passes.
    if (march && march->isFighting) // it stands meanwhile
        return;
    // 0 seconds are still shown; the panel closes only below that, or when the march is gone.
    if (march && secondsLeft(*march) >= 0)
        showTime(*march);
    else
        popPanel();
}

void UiCountryWarMoveTroopInfoPanel::onTroopAccelFinished()
{
    refreshProps();
    showMessageWarn(kSpedUpText);
}

void UiCountryWarMoveTroopInfoPanel::askToReturn()
{
    if (forage() < returnPrice())
        return showMessageWarn(kNoForageText);
    // The answer may come after this panel has closed or moved on to another march. The callback
    // therefore holds only the id and looks the panel up again, and callBack compares the two.
    if (findMarch())
        confirm(kReturnQuestion, [askedId = getMovementId()] {
            if (auto* panel = findOpenPanel<UiCountryWarMoveTroopInfoPanel>())
                panel->callBack(askedId);
        });
}

void UiCountryWarMoveTroopInfoPanel::callBack(int askedId)
{
    if (askedId != getMovementId() || !findMarch()) // it has arrived while the question stood
        return;
    beginWait();
    countryWar().requestMoveToCityBack(askedId);
    popPanel();
}

void UiCountryWarMoveTroopInfoPanel::speedUp()
{
    if (coins() < speedUpPrice())
        return showMessageWarn(kTooFewCoinsText);
    const MovementGroup* march = findMarch();
    if (!march)
        return;
    // Tested against the march's own count, so the limit applies to each march separately.
    if (march->speedUps >= speedUpLimit())
        return showMessageWarn(kNoSpeedUpLeftText);
    beginWait();
    // The panel stays open. The result comes back through onTroopAccelFinished, which renews the
    // numbers.
    countryWar().requestMoveToCityAccel(getMovementId());
}

void UiCountryWarMoveTroopInfoPanel::attackFrom(int (CountryWarMapTroop::*cityOf)() const)
{
    const int targetId = getMovementId();
    // This needs the troop on the map and not just the march's record, since the troop is what
    // knows its current and next city.
    const CountryWarMapTroop* troop = CountryWarMapTroopManager::getInstance()->getTroop(targetId);
    if (!troop)
        return showMessageWarn(kArrivedText);
    const int cityId = (troop->*cityOf)();
    // -1 means that the troop has no such city at the moment.
    if (cityId == -1)
        return showMessageWarn(kNoCityText);
    // A group counts only if it stands in that very city, is encamped and is not fighting. One
    // such group is enough to open the formation.
    const auto isReady = [cityId](const CountryEncampInfo& group) {
        return group.cityId == cityId && group.encampState == war::kEncamped && !group.fightFlag;
    };
    if (std::ranges::none_of(countryWar().ownTroopGroups, isReady))
        return showMessageWarn(kEncampFirstText);
    if (auto* formation = openPanel(&UiHeroDeployPanel::setActionButtonMode, UiHeroDeployPanel::kFightMode)) {
        // The attack starts from cityId and is aimed at the march targetId. The data is bound
        // before the refresh, so that the panel draws this attack.
        formation->bindData(kAttackMission, kTransferBattle, cityId, 0, targetId, -1, -1);
        formation->refresh();
    }
}

void UiCountryWarMoveTroopInfoPanel::enterBattle(bool isWatching)
{
    // The battle may have ended with the march while the button was still on show. Otherwise
    // watching and joining go to different services with the same id.
    if (!findMarch())
        showMessageWarn(kArrivedText);
    else if (isWatching)
        countryWar().requestWatcherEnterTransferBattle(getMovementId());
    else
        battle().requestTransferRobProtect(getMovementId());
}
