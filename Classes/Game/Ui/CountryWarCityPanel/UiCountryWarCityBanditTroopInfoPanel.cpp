/*
 * Shows one bandit troop with its remaining soldiers, award, heroes, price and time left, and
 * leads to an attack on it. The troop is not copied: the helpers at the top read the shared
 * country war state at each call, so a tick sees what has changed since the last one. onShow draws
 * everything once, and afterwards the timer updates the time and the badge and closes the panel
 * when the time is over. What is shown and what is allowed depend on the map's stage and on
 * whether this is the first attack.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityBanditTroopInfoPanel.h"

#include "Game/Data/Features.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Data/PropTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityHeroItem.h"

static const RegisterUi<UiCountryWarCityBanditTroopInfoPanel> kRegistration(kUiCountryWarCityBanditTroopInfoPanel);

static const BanditInfo& bandits() { return countryWar().banditInfo; }
// Negative once the stay is over. A start at 1000 with a duration of 600 leaves 50 at 1550 and -10
// at 1610.
static int secondsLeft() { return bandits().startTime + bandits().duration - serverNow(); }
static int countTokens() { return propBag().getItemCount(kRaidToken); }

void UiCountryWarCityBanditTroopInfoPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiCountryWarCityBanditTroopInfoPanel::bindMembers()
{
    bind(txtTime, "txt_left_time");
    bindPart(badge, "player_info_item");
    bindParts(heroes, "node_formation_hero_%d", 1);
    bindClick("btn_close", &popPanel);
    // Both attack buttons do the same. showPrice lets one of them be seen at a time, by whether
    // this is the first attack.
    bindClick("btn_attack", &handleBtnAttackClick);
    bindClick("btn_attack_zaizhan", &handleBtnAttackClick);
    bindClick("btn_dispatch", &dispatchToCity);
}

void UiCountryWarCityBanditTroopInfoPanel::onShow()
{
    observe(kSecondTick, &UiCountryWarCityBanditTroopInfoPanel::onRefreshTimer);
    refreshUi();
    if (war::isGuidedTo(bandits().pointId))
        UiTemplate::onTriggerTaskGuide();
}

void UiCountryWarCityBanditTroopInfoPanel::refreshUi()
{
    const BanditInfo& info = bandits();
    setText(getWidget<engine::BitmapText>("fnt_city_name"), war::cityName(info.cityId));
    setText(getWidget<engine::Text>("txt_left_soldiers"), formatted("%d/%d", info.life, info.maxLife));
    getWidget<engine::LoadingBar>("bar_left_soldiers")->setPercent(troopPercent(info.life, info.maxLife));
    // Without a config for this type the title and the award keep what they showed before.
    if (const auto* type = findConfig<BanditTypeConfig>(info.banditType)) {
        setText(getWidget<engine::BitmapText>("fnt_title"), type->name);
        HelperUtils::setImageIconByRes(
            type->awardType, type->awardParam, getWidget<engine::ImageView>("img_award_icon"), 0);
        setText(getWidget<engine::Text>("txt_award_count"), type->awardCount);
    }
    setText(getWidget<engine::Text>("txt_fighting"), info.fighting);
    war::showHeroes(heroes, info.heroes, info.heroCount, war::kHideSpareCells);
    // The first draw may come after the end, before a tick has closed the panel, so the time is
    // held at 0.
    setText(txtTime, TimeUtils::formatTime(std::max(secondsLeft(), 0)));
    badge->bindWithBanditInfoData(info);
    showPrice();
}

void UiCountryWarCityBanditTroopInfoPanel::showPrice()
{
    // These two flags give three cases: a first attack off the versus map shows the cost, a later
    // one there shows the text for no cost, and the versus map shows neither.
    const bool isFirst = bandits().isFirstAttack == 1, isVersus = countryWar().stageType == kVersusMap;
    auto* txtCost = getWidget<engine::Text>("txt_prop_cost");
    auto* txtHeld = getWidget<engine::Text>("txt_prop_total");
    setText(txtCost, 1);
    setText(txtHeld, countTokens());
    // An attack costs one token, so the number held turns red at 0.
    txtHeld->setTextColor(countTokens() < 1 ? kSoftRed : kPaleBlue);
    txtCost->setVisible(isFirst && !isVersus);
    getWidget("txt_prop_none")->setVisible(!isFirst && !isVersus);
    getWidget("btn_attack")->setVisible(isFirst);
    getWidget("btn_attack_zaizhan")->setVisible(!isFirst);
    // The widgets below are touched on the versus map alone; elsewhere they stay as the layout has
    // them.
    if (!isVersus)
        return;
    setAllVisible({ getWidget("txt_tip_zhenrong"), getWidget("btn_dispatch"), getWidget("txt_title_xiaohao") }, true);
    getWidget("txt_title_award")->setVisible(false);
}

void UiCountryWarCityBanditTroopInfoPanel::onRefreshTimer()
{
    // Exactly 0 still counts as time left, so the panel shows zero before a later tick closes it.
    if (secondsLeft() < 0)
        return popPanel();
    setText(txtTime, TimeUtils::formatTime(secondsLeft()));
    // Bound again at each tick so that the badge follows a fight that starts or ends while the
    // panel is open.
    badge->bindWithBanditInfoData(bandits());
}

void UiCountryWarCityBanditTroopInfoPanel::handleBtnAttackClick()
{
    static constexpr int kNoTokenFormat = 576;
    if (!requireFeature(kBanditFeature) || !war::world().isCountryWarStateBanditAttackable())
        return;
    const int stageType = countryWar().stageType;
    // A token is asked for only on the world map and for the first attack. Without one the way
    // ends here, even if the token has no config to name it in the message.
    if (stageType == kWorldMap && bandits().isFirstAttack == 1 && countTokens() < 1) {
        if (const auto* token = findConfig<PropMainConfig>(kRaidToken))
            showMessageWarnFormat(kNoTokenFormat, token->name);
        return;
    }
    // On the versus map the idle group must be in the bandits' city; on other maps the question is
    // asked without a city.
    const bool hasHunters = stageType == kVersusMap ? war::hasIdleGroup(bandits().cityId) : war::hasIdleGroup();
    if (require(hasHunters, stageType == kWorldMap ? kNobodyEncampedText : kNobodyInCampText))
        war::openGroupPicker(war::kPickBanditHunters);
}

/// The map's screen opens the city, and the city its choice of groups.
void UiCountryWarCityBanditTroopInfoPanel::dispatchToCity()
{
    // The flag is set before the request goes out, so that it already stands when the answer comes
    // in.
    countryWar().isDispatchingFromCity = true;
    beginWait();
    countryWar().requestCityInfo(bandits().cityId);
}
