/*
 * Runs the main screen of the home city: it opens the other panels, drags the city, and shows
 * badges, event icons and the running works. bindMembers wires the widgets; onShow registers the
 * observers and then calls several of the same handlers by hand, so the first picture does not
 * wait for a message. Badges, icons and works are drawn from the shared processors, not from what
 * a message brings. A touch on the map just records positions, which a timer turns into a speed
 * for Manor.
 */
#include "Game/Ui/MainPanel/UiMainPanel.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/ActivityTables.h"
#include "Game/Data/AdaptOptions.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/Features.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/StageMessages.h"
#include "Game/Manor/Manor.h"
#include "Game/Manor/ProduceCollected.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/IntegrationProcessor.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"
#include "Game/Ui/BattleArrayPanel/Kinds.h"
#include "Game/Ui/ChatRoomPanel/UiChatRoomComp.h"
#include "Game/Ui/Common/Overlays/UiHostingNode.h"
#include "Game/Ui/Common/Resources/UiResourceItemWithProgress.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/HeroListPanel/Kinds.h"
#include "Game/Ui/InteralAwardPanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/MainPanel/CityWork.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/MainPanel/MainMenu.h"
#include "Game/Ui/MainPanel/ProduceFlight.h"
#include "Game/Ui/MainPanel/UiMainQueue.h"
#include "Game/Ui/MainPanel/UiPlayerInfoPanel.h"
#include "Game/Ui/MainPanel/UiTaskGuideComponent.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/RecommendPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "engine/store/Settings.h"

static const RegisterUi<UiMainPanel> kRegistration(kUiMainPanel);

static constexpr const char* kSheet = "ui/mainPanel/mainPanel_ext.plist";
static constexpr const char* kLoop = "animation0";
// schedule and unschedule must use the same name, or the timer would go on after the touch has
// ended.
static constexpr const char* kDragTimer = "updateSpeed";
static constexpr float kDragInterval = 0.1f;

static constexpr Message<> kFunctionStateChanged { 446 }; // nobody posts it

static constexpr int kCountryWarSound = 1144;
static constexpr int kCountryWarClosedText = 1222;
static constexpr int kAskForHelpText = 1019;

// The icon of the first charge stays below kGiftTaken, and its badge shows for kGiftWaits alone.
enum FirstCharge { kGiftWaits = 1, kGiftTaken = 2 };

static int firstChargeState() { return ActivityProcessor::sharedActivityProcessor()->activities.firstRecharge; }

void UiMainPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .stack = false, .delayNewGuide = true });
    destroyOnClose = false;
    swallowTouches = false;
}

void UiMainPanel::onLoadExternRes() { ResourceManager::getInstance()->loadImage(kSheet, true); }
void UiMainPanel::onUnLoadExternRes() { ResourceManager::getInstance()->unLoadImage(kSheet, true); }

// --- Binding

void UiMainPanel::bindMembers()
{
    // showExtend compares with this flag. Starting from true, showExtend(false) plays its
    // animation and showExtend(true) does nothing.
    isExtended = true;
    setVisible(true);
    bind(layoutTouch, "layout_touch");
    // The touch goes on to what lies below, while this panel measures the drag.
    layoutTouch->setSwallowTouches(false);
    layoutTouch->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { onTouchMap(phase); });
    bindButtons();
    bindWorks();
    bindBadges();
    bindComponents();
    bindEffects();
    // Needs the guild and country war buttons, so it comes after bindButtons.
    onFeatureOpened();
    btnSevenDays->setVisible(player().attributes.counters[kCounterSevenDaysClosed] == 0);
}

void UiMainPanel::bindButtons()
{
    // These buttons just open a panel. Those that check a condition or change something first are
    // bound one by one below.
    static constexpr struct {
        const char* name;
        int kind;
    } kPanelButtons[] = {
        { "btn_hero", kUiHeroListPanel },
        { "btn_equip", kUiItemOperatePanel },
        { "btn_deploy", kUiBattleArrayPanel },
        { "btn_prop", kUiMagicItemOperatePanel },
        { "btn_recharge", kUiShopPanel },
        { "btn_season", kUiCountryWarSeasonPanel },
        { "btn_recommend", kUiRecommendPanel },
        { "btn_mail", kUiMailPanel },
        { "btn_country", kUiNationMainPanel },
        { "btn_mission", kUiTaskPanel },
    };
    // The init capture copies the number, because the click comes long after the loop has ended.
    for (const auto& [name, kind] : kPanelButtons)
        bindClick(name, [kind = kind] { openPanel(kind); });
    bindClick("btn_award", [this] { openActivities(UiActivityPanel::kAwards); });
    bindClick("btn_activity", [this] { openActivities(UiActivityPanel::kActivities); });
    bindClick(btnGroupAward, "btn_qqaward", [this] { openGroupAward(); });
    bindClick(btnHelp, "btn_help_info", [this] { helpGuild(); });
    bind(txtHelpCount, "txt_help_num");
    bindClick(btnCountryWar, "btn_countrywar", &goToCountryWar);
    bindClick(btnGuild, "btn_guild", openGuild);
    bindClick(btnPoints, "btn_interal_award", [this] { openPointsAward(); });
    bindClick(btnSevenDays, "btn_7day", [] { openPanel(kUiActivity7DayPanel); });
}

static void askForHelp(const GuildWorkEntry& work)
{
    // The work may have ended by the time of the click; its entry then has the id -1, which must
    // not be sent.
    if (work.workId != -1)
        guild().requestGuildWorkHelpFlag(work.workId);
}

void UiMainPanel::bindWorks()
{
    NewGuideManager* guide = NewGuideManager::sharedNewGuideManager();
    bindClick(
        upgrade.idle, "btn_queue_build", [] { TaskProcessor::sharedTaskProcessor()->goForwardBuildRecommandTask(); });
    bindClick(upgrade.help, "btn_queue_build_assist", [] { askForHelp(homeCity().getUpgradingEntry()); });
    bindClick(upgrade.running, "btn_queue_building", [] { openSpeedup(kSpeedupUpgrade); });
    bindClick(upgrade.free, "btn_queue_builded", [guide] {
        // The guide is told only when there was an upgrade to finish. The research button below
        // follows the same rule.
        if (finishUpgradeFree())
            guide->isBuildingSpeedUpFree = true;
    });
    bind(upgrade.time, "txt_queue_build_time");

    bindClick(
        research.idle, "btn_queue_tech", [] { TaskProcessor::sharedTaskProcessor()->goForwardCollegeRecommandTask(); });
    bindClick(research.help, "btn_queue_tech_assist", [] { askForHelp(homeCollege().getColleageStudyinEntry()); });
    bindClick(research.running, "btn_queue_teching", [] { openSpeedup(kSpeedupResearch); });
    bindClick(research.free, "btn_queue_teched", [guide] {
        if (finishResearchFree())
            guide->isResearchSpeedUpFree = true;
    });
    bind(research.time, "txt_queue_tech_time");

    bindClick(btnQueueIdle, "btn_queue_panel", [this] { toggleQueue(); });
    bindClick(btnQueueBusy, "btn_queueing_panel", [this] { toggleQueue(); });
    // Both stay hidden until refreshQueue has looked at the works.
    upgrade.running->setVisible(false);
    research.running->setVisible(false);
}

void UiMainPanel::bindBadges()
{
    // The place in this list is the number of the badge, so the names must keep the order of the
    // Badge values, and a new badge needs its name at the same place.
    static constexpr const char* kNames[kBadges] = { "img_activity_new_tips", "img_reward_new_tips",
        "img_prop_new_tips", "img_firstcharge_new_tips", "img_recharge_new_tips", "img_qqaward_new_tips",
        "img_mail_new_tips", "img_country_tips", "img_countrywar_tips", "img_mission_new_tips", "img_hero_new_tips",
        "img_equip_new_tips", "img_school_new_tips", "img_guild_new_tips", "img_interal_new_tips", "Image_7DayTips" };
    for (int i = 0; i < kBadges; ++i)
        bind(badges[i], kNames[i]);
}

// Binds a layout to the node and plays it in a loop. The part is returned for callers that need it
// later, as bindComponents does for firstCharge.
UiBindComponent* UiMainPanel::playEffect(std::string_view node, const std::string& layout)
{
    auto* effect = bindPart<UiBindComponent>(node, layout);
    effect->playUiAnimation(kLoop, true);
    return effect;
}

void UiMainPanel::bindComponents()
{
    bindPart(playerInfo, "node_playerinfo");
    hold(firstCharge, playEffect("item_firstcharge", "ui/mainPanel/firstRechargeItem.csb"));
    auto* touchFirstCharge = getWidget<engine::Widget>("layout_firstcharge");
    touchFirstCharge->setTouchCallback(
        [this](engine::Widget*, engine::TouchPhase phase) { onTouchFirstCharge(phase); });
    bindPart(chat, "node_chat_room");
    bindPart(queue, "node_queue");
    queue->hide();
    bindPart(taskGuide, "node_task_guide_items");
    bindPart(hosting, "node_ai_assist");
    bindParts(resources, "res_item_%d");
    bindResources();
}

void UiMainPanel::bindEffects()
{
    playEffect("item_effect_bg", "ui/mainPanel/firstRechargeItemEffectBg.csb");
    playEffect("item_effect_box", "ui/mainPanel/firstRechargeItemEffectBox.csb");
    playEffect("effect_greenlight_building", "ui/commomEffect/btnGreenlight.csb");
    playEffect("effect_greenlight_teching", "ui/commomEffect/btnGreenlight.csb");
    // The sleeper is optional in the layout. As a child of the idle button it is seen only while
    // no work of that kind runs.
    for (engine::Node* idle : { upgrade.idle, research.idle }) {
        if (engine::Node* sleeper = idle->findByName("sleepAnimation"))
            keep(UiBindComponent::create(sleeper, "ui/common/sleepAnimation.csb"))->playUiAnimation(kLoop, true);
    }
    // The badge shows while the stored version differs from the present one: 3 stored and 4 now
    // lights it, 4 and 4 does not.
    const int seen = engine::settings::getInt("QQAWARD_OPENPANEL_VERSION");
    badges[kGroupAwardBadge]->setVisible(seen != GameOptions::GetInst()->QQGropVersion);
    btnGroupAward->setVisible(false);
}

void UiMainPanel::bindResources()
{
    // Each pair is a type and a param, in the order of the bars. onProduceCollected looks for the
    // same pair, so produce of type 1 and param 3 flies to the third bar.
    static constexpr int kEconomy[][2] = { { 2, 1 }, { 2, 0 }, { 1, 3 }, { 1, 4 }, { 1, 5 } };
    for (size_t i = 0; i < resources.size(); ++i)
        resources[i]->setEconomyType(kEconomy[i][0], kEconomy[i][1]);
}

void UiMainPanel::adaptExtUiForIPhoneX()
{
    const AdaptOptions* options = AdaptOptions::GetInst();
    if (!options->isIphoneXAdapt())
        return;
    const auto width = static_cast<float>(options->getIphoneXBoundWidth());
    const auto shift = [this](const char* name, float distance) {
        // The distance is added to the present position, so this may run only once for a layout.
        // With a width of 40, a left node at 100 goes to 140, and a right one at -100 goes to
        // -140. A missing node is passed over.
        if (auto* node = findWidget<engine::Node>(name))
            node->setPositionX(node->getPositionX() + distance);
    };
    for (const char* left : { "node_LT", "node_LB" })
        shift(left, width);
    for (const char* right : { "node_RT", "node_res_RT", "node_RB", "img_bg_bottom" })
        shift(right, -width);
}

void UiMainPanel::onShow()
{
    // The answer is observed below as kPackGoodsArrived and draws the badges again.
    mall().requestPackGoods();
    observe(kPanelPushed, &UiMainPanel::onPanelPushed);
    observe(kPanelStackEmpty, &UiMainPanel::onPanelsClosed);
    // Each of these can change a badge. One handler redraws them together, so no message has to
    // say which badge it concerns.
    observe(
        { kContentTipsChanged, kPackGoodsArrived, kPlayerAttributesChanged, kPeerageTaskAnswered, kGuildTasksArrived },
        &UiMainPanel::onRefrechNoticeContent);
    observe(kFunctionStateChanged, &UiMainPanel::onFunctionState);
    observe(kActivitiesArrived, &UiMainPanel::onActivityResponse);
    observe(kHelpCountChanged, &UiMainPanel::onRecvGuildWorkHelpNotify);
    observe(kGuildLeft, &UiMainPanel::onLeftGuild);
    // The guide points at the button of a work that has just begun.
    observe({ kSecondTick, kWorkAdded, kWorksChanged }, &UiMainPanel::refreshQueue);
    observe(kChatOpened, &UiMainPanel::onChatOpened);
    observe(kNewMarksCleared, &UiMainPanel::onNewMarksCleared);
    observe(kProduceCollected, &UiMainPanel::onProduceCollected);
    observe(kStateAttributesArrived, &UiMainPanel::onStateAttributes);
    observe(kPeerageRaised, &UiMainPanel::onFeatureOpened);
    observe(kIntegrationArrived, &UiMainPanel::onRecvInteralInfo);
    observe(kSevenDaysChanged, &UiMainPanel::onRecv7DayInfo);

    onRecvGuildWorkHelpNotify();
    onRefrechNoticeContent();
    onRecvInteralInfo();
    onRecv7DayInfo();
    refreshQueue();
    // The guide waits for the end of the animation, when the buttons stand where it can point at
    // them.
    playUiAnimationWithCallBack("animation_in", [this] { triggerNewGuide(); });
    // Called by hand, since the message for it is not posted. It shows or hides the icon of the
    // first charge and then places the icons anew.
    onFunctionState();
}

void UiMainPanel::refresh()
{
    setText(getWidget<engine::BitmapText>("fnt_titel_season"), countryWar().getCountryWarSeasonNo());
}

void UiMainPanel::onClose()
{
    // The finger may still be down when the panel closes, so the timer is stopped here too.
    // updateSpeed does nothing while layoutTouch is null.
    unschedule(kDragTimer);
    layoutTouch = nullptr;
}

// --- What others ask for

void UiMainPanel::showChatBig(bool show)
{
    // Other code may call this before the parts are bound. The same holds for setPrivateChat.
    if (chat)
        chat->showBig(show);
}

void UiMainPanel::setPrivateChat(int playerId, int value, const std::string& name)
{
    if (chat)
        chat->setPrivateChat(playerId, value, name);
}

void UiMainPanel::showQQAward(bool show)
{
    if (!isOpen())
        return;
    badges[kGroupAwardBadge]->setVisible(show);
    btnGroupAward->setVisible(show);
}

void UiMainPanel::showExtend(bool extend)
{
    // A second request for the same state must not start the animation over.
    if (extend == isExtended)
        return;
    isExtended = extend;
    playUiAnimation(extend ? "animation_out" : "animation_in", false);
}

void UiMainPanel::onPanelsClosed()
{
    setVisible(true);
    // The player's data may have changed in the panels that were open, so it is drawn again.
    playerInfo->updateInfo();
}

// --- Buttons

void UiMainPanel::openActivities(int channel)
{
    if (auto* panel = openPanel<UiActivityPanel>(kUiActivityPanel))
        panel->setChannel(channel);
}

void UiMainPanel::openGroupAward()
{
    badges[kGroupAwardBadge]->setVisible(false);
    openPanel(kUiActivityQQPanel);
}

void UiMainPanel::openPointsAward()
{
    // A state below 1 leaves the click without effect.
    if (IntegrationProcessor::sharedIntegrationProcessor()->integration.awardState >= 1)
        openPanel(kUiInteralAwardPanel);
}

void UiMainPanel::goToCountryWar()
{
    playSound(kCountryWarSound);
    if (!requireFeature(kCountryWarFeature))
        return;
    // A gate of 1 or more is closed to this player; 0 lets him through. The feature is checked
    // first, so a player without it does not get this message.
    if (player().attributes.countryWarGate >= 1)
        return showMessageWarn(kCountryWarClosedText);
    const int next = kCountryWarStage;
    GameManager::getInstance()->startStage(kLoadStage, &next, kManorStage, kCountryWarStage);
}

void UiMainPanel::helpGuild()
{
    guild().requestGuildWorkHelpAssistAll();
    // Hidden at once, without waiting for the answer. onRecvGuildWorkHelpNotify shows it again
    // when there is still somebody to help.
    btnHelp->setVisible(false);
}

void UiMainPanel::toggleQueue()
{
    if (queue->getBoundNode()->isVisible())
        queue->hide();
    else
        queue->show();
}

void UiMainPanel::onChatOpened()
{
    if (queue->getBoundNode()->isVisible())
        queue->hide();
}

void UiMainPanel::onTouchFirstCharge(engine::TouchPhase phase)
{
    if (phase == engine::TouchPhase::Moved)
        return;
    // The button is disabled while the finger is down and enabled again in any phase other than
    // Began, so a touch that ends elsewhere does not leave it disabled.
    if (auto* button = firstCharge->getBoundNode()->find<engine::Button>("btn_text"))
        button->setEnabled(phase != engine::TouchPhase::Began);
    // Only the end of a touch counts as a click, and no longer once the gift has been taken.
    if (phase == engine::TouchPhase::Ended && firstChargeState() != kGiftTaken)
        openPanel(kUiRechargePanel);
}

// --- Dragging the city

void UiMainPanel::onTouchMap(engine::TouchPhase phase)
{
    switch (phase) {
    case engine::TouchPhase::Began:
        Manor::getInstance()->touchMapBegan();
        // A city that is still moving stops when it is touched.
        Manor::getInstance()->setSpeed({});
        // Both points start at the same place, so the first tick finds no way covered unless the
        // finger has moved by then.
        lastDrag = drag = layoutTouch->getTouchBeganPosition();
        schedule([this](float dt) { updateSpeed(dt); }, kDragInterval, kDragTimer);
        break;
    case engine::TouchPhase::Moved:
        drag = layoutTouch->getTouchMovePosition();
        break;
    default:
        // Only the measuring ends here; the speed that Manor was last given is left to it.
        lastDrag = drag = {};
        unschedule(kDragTimer);
    }
    // Runs in every phase, so any touch on the map makes the chat small.
    showChatBig(false);
}

// Turns a way into a speed and shortens it to the limit without changing its direction. A way of
// (30, 40) in 0.1 seconds is (300, 400), of length 500; a limit of 250 halves it to (150, 200).
// The seconds must not be 0, which updateSpeed makes sure of.
engine::Vec2 UiMainPanel::calculateSpeed(engine::Vec2 way, float seconds, float limit)
{
    const engine::Vec2 speed = way * (1 / seconds);
    const float length = speed.length();
    return length > limit ? speed * (limit / length) : speed;
}

void UiMainPanel::updateSpeed(float dt)
{
    if (!layoutTouch || dt <= 0)
        return;
    // The difference points against the finger: a move from 100 to 120 gives -20. It is divided by
    // the time that has really passed, not by kDragInterval.
    const engine::Vec2 speed = calculateSpeed(lastDrag - drag, dt, GameOptions::GetInst()->ManorSlideMaxSpeed);
    if (speed == engine::Vec2 {})
        return;
    Manor::getInstance()->setSpeed(speed);
    // The next tick measures from here, so each stretch of the way counts once.
    lastDrag = drag;
}

// --- Badges

void UiMainPanel::onRefrechNoticeContent()
{
    // The messages can arrive while the panel is closed.
    if (!isOpen())
        return;
    for (int i = 0; i < kBadges; ++i)
        if (i != kGroupAwardBadge && i != kPointsBadge && i != kSevenDaysBadge) // these have rules of their own
            badges[i]->setVisible(false);
    const RedDotManager* dots = RedDotManager::getInstance();
    // The badges were hidden above, so they stay dark when the red dots are switched off.
    if (!dots->isRedDotEnable())
        return;
    const std::pair<Badge, bool> states[] = {
        { kMissionBadge, dots->isTaskEnable() },
        { kFirstChargeBadge, firstChargeState() == kGiftWaits },
        { kRechargeBadge, dots->isMainPanlShopEnable() },
        { kActivityBadge, dots->isNewActivityTipsActived() },
        { kGuildBadge, dots->isGuildActived() },
        { kMailBadge, dots->isMailTipsActived() },
        { kPropBadge, dots->isMagicItemActived() },
        { kRewardBadge, dots->isWelfareTipsActived() },
        { kCountryWarBadge, dots->isCountrywarTipsEnable() },
        { kHeroBadge, dots->isHeroTipsActived() },
        { kEquipBadge, dots->isEquipTipsActived() },
        { kSchoolBadge, dots->isSchoolTipsActived() },
    };
    for (const auto& [badge, isShown] : states)
        badges[badge]->setVisible(isShown);
    // This badge has several pictures instead of a yes or no, so it stands outside the table
    // above.
    const int nation = nationDot();
    showFrame(badges[kCountryBadge], nation == 0 ? std::string_view() : g_DotTipsStatus[nation]);
    onRecvInteralInfo();
    bindResources();
}

void UiMainPanel::onRecvInteralInfo()
{
    const IntegrationProcessor* points = IntegrationProcessor::sharedIntegrationProcessor();
    btnPoints->setVisible(points->isActivityTime());
    // Must follow the change of visibility, because setIconPos gives places only to icons that are
    // shown. It also runs outside the activity's time, to close the gap.
    setIconPos();
    if (!points->isActivityTime())
        return;
    bool canClaim = false;
    for (const IntegrationAwardConfig* award : allConfigs<IntegrationAwardConfig>()) {
        // The index comes from a table and the array from the player's data, so it is checked
        // before use. In the condition below isKnown stands before the array for the same reason.
        const bool isKnown
            = award->activityIndex >= 0 && award->activityIndex < std::ssize(points->integration.isClaimed);
        // One award is enough. With 120 points, an unclaimed award at 100 lights the badge; if
        // that one is claimed and the next needs 150, it stays dark.
        canClaim |= award->group == 1 && isKnown && points->integration.isClaimed[award->activityIndex] == 0
            && player().attributes.counters[kCounterPoints] >= award->score;
    }
    badges[kPointsBadge]->setVisible(canClaim);
}

void UiMainPanel::onRecv7DayInfo()
{
    const ActivityProcessor* activities = ActivityProcessor::sharedActivityProcessor();
    bool canClaim = false;
    for (const Activity7DayTaskConfig* task : allConfigs<Activity7DayTaskConfig>()) {
        // The task's id is its index in sevenDays; a task outside the array is passed over.
        if (task->id < 0 || task->id >= std::ssize(activities->sevenDays))
            continue;
        const SevenDayEntry& state = activities->sevenDays[task->id];
        // The goal must be reached, the award not yet received, and the day must have come. On day
        // 2 a finished task of day 3 does not light the badge.
        canClaim |= state.progress >= task->param && state.isReceived == 0
            && task->day <= player().attributes.counters[kCounterSevenDays];
    }
    badges[kSevenDaysBadge]->setVisible(canClaim);
}

void UiMainPanel::onNewMarksCleared(const S2CCommonResult* result)
{
    // The wait ends even when the message brings no result, or the screen would go on waiting.
    endWait();
    if (!result)
        return;
    clearNewMarks(*result);
    onRefrechNoticeContent();
}

// --- Icons that are not always there

void UiMainPanel::setIconPos()
{
    // Shown icons take these places in turn, so a hidden one leaves no gap. When btnPoints is
    // hidden, the first charge goes to -168 and the seven days to -250; with all three shown, the
    // last one stands at -330.
    static constexpr float kPlaces[] = { -168, -250, -330 };
    const float* place = kPlaces;
    for (engine::Node* icon :
        std::initializer_list<engine::Node*> { btnPoints, firstCharge->getBoundNode(), btnSevenDays })
        if (icon->isVisible())
            icon->setPositionX(*place++);
}

void UiMainPanel::refreshRecharge()
{
    firstCharge->getBoundNode()->setVisible(firstChargeState() < kGiftTaken);
    setIconPos();
}

void UiMainPanel::onFunctionState()
{
    // Stays hidden until showQQAward brings it up.
    btnGroupAward->setVisible(false);
    refreshRecharge();
}

void UiMainPanel::onFeatureOpened()
{
    // Just the look changes. The buttons still take clicks, and requireFeature decides then.
    btnGuild->setBright(isFeatureOpen(kGuildFeature));
    btnCountryWar->setBright(isFeatureOpen(kCountryWarFeature));
}

void UiMainPanel::onLeftGuild() { btnHelp->setVisible(false); }

void UiMainPanel::onRecvGuildWorkHelpNotify()
{
    const int count = guild().helpCount;
    setText(txtHelpCount, count);
    btnHelp->setVisible(count > 0);
}

// --- The running works

void UiMainPanel::showWork(const WorkButtons& buttons, const GuildWorkEntry* work, int secondsLeft)
{
    // Exactly one of the four buttons is shown: idle without a work, free below the time limit,
    // help while it can still be asked for, and running otherwise. With a limit of 300 seconds,
    // 299 left is free and 300 is not. Help also needs a peerage of at least 1.
    const bool isFree = work && secondsLeft < player().attributes.freeSpeedUpSeconds;
    const bool canAsk = work && !isFree && player().attributes.peerage >= 1 && work->isHelpAsked == 0;
    buttons.idle->setVisible(!work);
    buttons.free->setVisible(isFree);
    buttons.help->setVisible(canAsk);
    buttons.running->setVisible(work && !isFree && !canAsk);
    buttons.time->setVisible(work);
    // While help can be asked for, the label says so in place of the time left.
    if (work)
        buttons.time->setString(canAsk ? gameText(kAskForHelpText) : TimeUtils::formatTimeWithDay(secondsLeft));
}

void UiMainPanel::refreshQueue()
{
    const GuildWorkEntry building = homeCity().getUpgradingEntry();
    const GuildWorkEntry subject = homeCollege().getColleageStudyinEntry();
    const bool isBuilding = building.workId != -1;
    const bool isStudying = homeCollege().isColleageStudying();
    // Null stands for no work, and showWork then ignores the time. The entries are local copies,
    // so their addresses hold only during these calls.
    showWork(upgrade, isBuilding ? &building : nullptr, BuildingUtils::getBuildingUpgradeLeftTime());
    showWork(research, isStudying ? &subject : nullptr, homeCollege().getLeftResearchTime());
    // Healing and training have no buttons of their own here, but they too make the queue count as
    // busy.
    const bool isBusy = isBuilding || isStudying || BuildingUtils::getHospitalHealLeftTime() > 0
        || BuildingUtils::getBarrackTrainLeftTime() > 0;
    btnQueueIdle->setVisible(!isBusy);
    btnQueueBusy->setVisible(isBusy);
}

void UiMainPanel::onProduceCollected(const ProduceCollected& produce)
{
    const auto bar = std::ranges::find_if(resources, [&produce](const auto& resource) {
        return resource->getType() == produce.economyType && resource->getParam() == produce.economyParam;
    });
    // Without a matching bar flyProduce gets null and leaves out the flash.
    flyProduce(getRootNode(), produce, bar == resources.end() ? nullptr : (*bar)->getImageIcon());
}
