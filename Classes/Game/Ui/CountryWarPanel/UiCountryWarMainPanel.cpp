/*
 * Runs the controls over the map: binds them, fits them to the world map or the versus map, and
 * fills them from the data of the player, the guild, the nations and the war. bindMembers() comes
 * first and reads stageType, on which later methods branch. onShow() then sets up the observers,
 * hides the root, starts the camera's flight and fills the displays. The display methods read the
 * shared handlers and take no arguments, so they can run again whenever the data changes.
 * renewMap() redraws cities, minimap and troops when the old picture no longer holds.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarMainPanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/AdaptOptions.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HospitalProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomComp.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/Common/Overlays/UiHostingNode.h"
#include "Game/Ui/Common/Resources/UiResourceItemWithProgress.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/MapFocus.h"
#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarCity.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMiniMap.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSoldierLinePanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarStateNode.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSurpriseNode.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarTocampPanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarTroopListPanel.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskNode.h"
#include "Game/Ui/MainPanel/MainMenu.h"
#include "Game/Ui/MainPanel/UiTaskGuideComponent.h"
#include "Game/Ui/TaskPanel/UiSmartHandComponent.h"
#include "Game/World/CountryCommandManager.h"
#include "Game/World/CountryWarCollectTroopManager.h"

static const RegisterUi<UiCountryWarMainPanel> kRegistration(kUiCountryWarMainPanel);

// The fingers yield one speed for moving and one for scaling. The map is looked up at each call
// and not kept here.
UiCountryWarMainPanel::UiCountryWarMainPanel()
    : fingers(
          this, "UiCountryWarMainPanelSpeed", [](engine::Vec2 speed) { war::map().setSpeed(speed); },
          [](float speed) { war::map().setScaleSpeed(speed); })
{
}

void UiCountryWarMainPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .stack = false, .delayNewGuide = true });
    destroyOnClose = false;
    swallowTouches = false;
    skipTaskGuide = true;
}

// --- Binding

void UiCountryWarMainPanel::bindMembers()
{
    // Read before the rest, because bindClickAreas() and arrangeForMap() choose by it.
    stageType = user().getStageType();
    // A refresh left waiting from an earlier binding must not count: with the flag still true,
    // onRefrechNoticeContent() would start no new timer and the dots would stop renewing
    // themselves.
    isDotRefreshPending = hudFaded = false;
    bindBars();
    bindIntroduction();
    bindClickAreas();
    bindButtons();
    bindComponents();
    // The order is that of the checks in showDots(); the eighth dot is handled there on its own.
    bindAll(dots,
        { "img_hero_new_tips", "img_equip_new_tips", "img_prop_new_tips", "img_mail_new_tips", "img_school_new_tips",
            "img_mission_new_tips", "img_guild_new_tips", "img_country_tips" });
    // Last, since it shows and hides components that are bound above.
    arrangeForMap();
}

void UiCountryWarMainPanel::bindBars()
{
    // Each pair is an economy type and its parameter, and its place picks the widget: res_item_0
    // takes (2, 1) and res_item_4 takes (2, 0).
    static constexpr std::pair<int, int> kGoods[] = { { 2, 1 }, { 1, 3 }, { 1, 4 }, { 1, 5 }, { 2, 0 } };
    for (int i = 0; const auto& [type, param] : kGoods)
        bindPart<UiResourceItemWithProgress>(formatted("res_item_%d", i++))->setEconomyType(type, param);
    bindAll(bars, { "spr_top", "layout", "layout_res", "node_res_types" });
    bind(txtGold, "txt_gold");
    bind(txtCoin, "txt_coin");
    bind(txtExploit, "txt_exploit");
    bind(txtScore, "txt_score");
    bindAll(txtCityCounts, { "txt_city_count", "txt_city_count_hegemony" });
    for (int i = 0; i < std::ssize(txtTargets); ++i)
        bindRichText(txtTargets[i], formatted("txt_target_%d", i));
}

void UiCountryWarMainPanel::bindComponents()
{
    bindPart(miniMap, "minimap");
    bindPart(chat, "messagePanel");
    bindPart<UiCountryWarTroopListPanel>("listTroops");
    bindPart(encampList, "cityEncampNode");
    bindPart(soldierLines, "soldierLineNode");
    soldierLines->hide();
    bindPart(taskNode, "countrywar_task_item");
    bindPart(stateNode, "country_war_stage_node");
    bindPart(versusStateNode, "country_war_stage_hegemony");
    bindPart(taskGuide, "node_task_guide_items");
    hold(smartHand, bindPart<UiSmartHandComponent>("smart_hand_item"));
    hold(hosting, bindPart<UiHostingNode>("node_ai_assist"));
    bindParts(surprises, "node_surprise_%d");
    setAllVisible(surprises, false);
}

// Shows one of two sets of controls and hides the other. Each widget is set either way, not only
// hidden, so the result does not depend on how the layout or an earlier map left it.
void UiCountryWarMainPanel::arrangeForMap()
{
    const bool isVersus = stageType == kVersusMap;
    stateNode->setVisible(!isVersus);
    smartHand->setVisible(!isVersus);
    hosting->setVisible(!isVersus);
    setAllVisible(
        { getWidget("node_situation_label_country"), getWidget("node_RB"), getWidget("btn_middle_map") }, !isVersus);
    versusStateNode->setVisible(isVersus);
    setAllVisible({ getWidget("node_situation_label_hegemony"), getWidget("node_RB_Versus") }, isVersus);
    if (isVersus)
        onRefVersusInfo();
}

// Moves the controls at both edges inwards by the bound width: with a width of 40, x = 0 on the
// left becomes 40 and x = 1200 on the right becomes 1160. The shift is added to the present
// position, so a second run on the same nodes would move them twice as far.
void UiCountryWarMainPanel::adaptExtUiForIPhoneX()
{
    const AdaptOptions& options = *AdaptOptions::GetInst();
    if (!options.isIphoneXAdapt())
        return;
    const auto width = static_cast<float>(options.getIphoneXBoundWidth());
    for (engine::Node* left : { getWidget("node_LT"), chat->getBoundNode(), taskGuide->getBoundNode(),
             smartHand->getBoundNode(), hosting->getBoundNode() })
        left->setPositionX(left->getPositionX() + width);
    // These two take over the place of node_LT instead of shifting their own, so they must come
    // after the loop that moves it.
    for (engine::Node* state : { stateNode->getBoundNode(), versusStateNode->getBoundNode() })
        state->setPositionX(getWidget("node_LT")->getPositionX());
    for (engine::Node* right :
        { miniMap->getBoundNode(), getWidget("node_RT"), getWidget("node_RB"), getWidget("node_RB_Versus") })
        right->setPositionX(right->getPositionX() - width);
}

// --- Showing

void UiCountryWarMainPanel::onShow()
{
    static constexpr int kLastGuidedPeerage = 5;
    // Has to precede createCityList(), which makes the minimap load its cities.
    miniMap->setStageType(stageType);
    // The observers stand before anything is requested, so that the answer to
    // requestStrategyUnits() finds them.
    observePlayer();
    observeCities();
    observePoints();
    observeTroops();
    onRefrechNoticeContent();
    getRootNode()->setVisible(false); // until the flight is over; after a battle that is within createCityList()
    guild().requestStrategyUnits();
    endWait();
    createCityList();
    initPlayerInfo();
    onRefreshTarget();
    onRefreshBarbarian();
    onRecvGuildWorkHelpNotify();
    onUpdateCountrySurprise();
    taskNode->refreshTimer();
    // Peerage 5 still gets the guide; from 6 on it is hidden.
    const bool isGuided = player().attributes.peerage <= kLastGuidedPeerage;
    taskGuide->setVisible(isGuided);
    if (isGuided)
        taskGuide->showDailyTaskGuide(false);
}

void UiCountryWarMainPanel::createCityList()
{
    updateCityGraph();
    CountryWarMap& map = war::map();
    // The controls wait for its end, so there is a flight also when the table lacks the capital.
    map.playStartAnimation(findPlace<CityConfig>(player().getCapitalCityId()).value_or(map.getCameraPosition()));
    miniMap->loadCity();
    map.setMiniMap(miniMap);
    map.refreshBounds();
    map.refreshFightDirecter();
    map.registerBoundMessages();
    map.buildTroop();
}

/// Draws all figures anew. The view makes the others; gatherers have one only if they set out before the player's eyes.
static void redrawTroops()
{
    CountryWarCollectTroopManager& gatherers = *CountryWarCollectTroopManager::getInstance();
    std::vector<GatherMarching> seen;
    // Noted before the rebuild, while getTroop() still tells which gatherers had a figure. The
    // marches are copied, and only these get their figures back.
    for (const GatherMarching& march : countryWar().gatherMarches)
        if (gatherers.getTroop(march.movementId))
            seen.push_back(march);
    war::map().buildTroop();
    for (const GatherMarching& march : seen)
        gatherers.createTroop(march.movementId, march);
}

/// The line was lost and has come back, the game was in the background, or the player serves another country: nothing
/// on the map is as it was.
void UiCountryWarMainPanel::renewMap()
{
    CountryWarMap& map = war::map();
    updateCityGraph(); // a city that changed hands has its borders, arrows and fog redrawn
    updateCityCount();
    miniMap->loadCity();
    for (UiCountryWarCity* city : map.getCountryWarCities())
        city->refresh();
    redrawTroops();
    // While the opening flight runs, refreshMapData() is left out; the cities and troops above are
    // renewed all the same.
    if (map.isStartAnimationOver())
        map.refreshMapData();
}

void UiCountryWarMainPanel::showChatBig(bool big)
{
    // A caller may come before bindMembers() has set the chat.
    if (chat)
        chat->showBig(big);
}

void UiCountryWarMainPanel::refreshTimer()
{
    homeCity().updateFinishState();
    homeCollege().updateFinishState();
    HospitalProcessor::sharedHospitalProcessor()->updateFinishState();
    taskNode->refreshTimer();
}

// --- The player and his country

void UiCountryWarMainPanel::initPlayerInfo()
{
    updateCityCount();
    showCampFlag();
    syncPlayerAttribute();
}

void UiCountryWarMainPanel::showCampFlag()
{
    // The camp side is used as an index as it stands, so it has to lie within the table of flags.
    showFrame(getWidget<engine::ImageView>("img_camp"), g_CountryWarCampFlagsMid[player().getStageCampSide()]);
}

void UiCountryWarMainPanel::syncPlayerAttribute()
{
    const S2CPlayerAttribute& attributes = player().attributes;
    setText(txtExploit, attributes.exploit);
    setText(txtCoin, shortNumber(attributes.coin));
    setText(txtGold, shortNumber(attributes.gold));
    // The score comes from countryWarState and not from the attributes, but is renewed along with
    // them.
    onRecieveNationScoreInfo();
}

void UiCountryWarMainPanel::updateCityCount()
{
    const int count = countryWar().getHoldCityCountByCamp(player().getStageCampSide());
    // Both labels take the count, whichever map is open, so stageType need not be asked.
    for (engine::Text* label : txtCityCounts)
        setText(label, count);
}

void UiCountryWarMainPanel::onRecieveNationScoreInfo()
{
    const S2CCountryWarState& state = player().countryWarState;
    // The role's own camp is the index here, whereas the flag and the city count go by
    // getStageCampSide(). A camp below 0 or past the last score shows 0.
    const int camp = player().role.camp;
    setText(txtScore, camp >= 0 && camp < std::ssize(state.campScores) ? state.campScores[camp] : 0);
}

void UiCountryWarMainPanel::onRefVersusInfo()
{
    const S2CVersusSelf& own = versus().ownSituation;
    setText(getWidget<engine::Text>("txt_score_hegemony"), own.score);
    setText(getWidget<engine::Text>("txt_score_hegemony_level"), own.level);
}

void UiCountryWarMainPanel::onRecvGuildWorkHelpNotify()
{
    const int count = guild().helpCount;
    if (auto* label = btnHelp->find<engine::Text>("txt_help_num"))
        setText(label, count);
    btnHelp->setVisible(count > 0);
}

// --- What happens in the world

void UiCountryWarMainPanel::onRefreshTarget()
{
    static constexpr int kAttackFormat = 98, kOtherFormat = 99;
    // Comes before the loop, because the slots only add their marks; a target that was withdrawn
    // would otherwise stay on the map.
    queueMapCommand(CountryWarCommand::kClearStrategyTargets);
    bool hasTarget = false;
    for (int slot = 0; slot < std::ssize(targets); ++slot) {
        const StrategyUnit& unit = guild().strategy.units[slot];
        // A city id is enough here, even if the tables lack the city or the strategy. The button
        // for the soldier lines can therefore show while the slot itself is hidden.
        hasTarget |= unit.cityId >= 1;
        const auto* city = unit.cityId >= 1 ? findConfig<CityConfig>(unit.cityId) : nullptr;
        const auto* type = findConfig<StrategyTypeConfig>(unit.strategyType);
        targets[slot]->setVisible(city && type);
        if (!city || !type)
            continue;
        // Strategy type 0 takes text 98, the others 99. The publisher's name goes into a rich
        // label, so its markup is removed lest the label obey it.
        txtTargets[slot]->setText(formatText(unit.strategyType == 0 ? kAttackFormat : kOtherFormat,
            withoutMarkup(engine::fieldText(unit.publisherName)), type->name, city->name));
        queueMapCommand(CountryWarCommand::kShowStrategyTarget, unit.cityId, slot);
    }
    getWidget("btn_soldierLine")->setVisible(hasTarget);
}

void UiCountryWarMainPanel::onRefreshBarbarian()
{
    static constexpr int kInvasionFormat = 211;
    if (stageType == kVersusMap)
        return;
    const S2CBarbarianState& invasion = countryWar().barbarians;
    layoutBarbarian->setVisible(invasion.isInvasion > 0);
    if (invasion.isInvasion > 0)
        setText(getWidget<engine::Text>("txt_barbarian"),
            formatText(kInvasionFormat, invasion.values[0], invasion.values[1], invasion.values[2]));
}

// Resets the cities and both buttons before setting new ones, so that nothing remains of a
// surprise that is over. Valid cities fill the buttons from the front: with city ids 0 and 7 the
// first button takes 7 and the second stays at -1. With an endTime below 1 neither is used.
void UiCountryWarMainPanel::onUpdateCountrySurprise()
{
    if (stageType == kVersusMap)
        return;
    war::map().removeAllCitySurpriseEffect();
    for (UiCountryWarCity* city : war::map().getCountryWarCities())
        city->refresh();
    for (UiCountryWarSurpriseNode* button : surprises)
        button->bindData(-1, -1, -1);
    const S2CCountrySurprise& surprise = nations().countrySurprise;
    size_t used = 0;
    for (const int cityId : { surprise.cityIds[0], surprise.cityIds[1] })
        if (cityId >= 1 && surprise.endTime >= 1)
            surprises[used++]->bindData(cityId, surprise.boxLevel, surprise.endTime);
}

// --- Dots

void UiCountryWarMainPanel::onRefrechNoticeContent()
{
    // Each call shows the dots at once, but one timer at most is running. The first call sets the
    // flag and starts the delay; calls within the next 2 seconds find it true and stop there. The
    // delayed call clears it and begins the next round. If dots are disabled by then the chain
    // ends, until something calls the method again.
    static constexpr float kDotSeconds = 2;
    setAllVisible(dots, false);
    if (!RedDotManager::getInstance()->isRedDotEnable())
        return;
    showDots();
    if (std::exchange(isDotRefreshPending, true))
        return;
    const auto again = [this] {
        isDotRefreshPending = false;
        onRefrechNoticeContent();
    };
    HelperUtils::performFuntionDelay(getRootNode(), again, kDotSeconds);
}

void UiCountryWarMainPanel::showDots()
{
    const RedDotManager& checks = *RedDotManager::getInstance();
    // In the order of the dots bound in bindMembers(): the first check drives dots[0], the seventh
    // dots[6].
    const bool areDue[] = { checks.isHeroTipsActived(), checks.isEquipTipsActived(), checks.isMagicItemActived(),
        checks.isMailTipsActived(), checks.isSchoolTipsActived(), checks.isTaskEnable(), checks.isGuildActived() };
    for (size_t i = 0; i < std::size(areDue); ++i)
        dots[i]->setVisible(areDue[i]);
    // The last dot has several looks, so it is given a frame and not just a visibility. A value
    // other than 0 is an index into g_DotTipsStatus.
    const int nation = nationDot();
    showFrame(dots.back(), nation == 0 ? std::string_view() : g_DotTipsStatus[nation]);
}
