/*
 * Binds six kinds of tasks to pairs of idle and busy buttons and redraws them from the processors'
 * current data. onInit has to run first, because refreshTimer and its helpers use the bound
 * widgets without checking them. A tap reads the counts anew, so it opens the task page, a help
 * page or a warning by the state at that moment. The convoy and the battles have drawing methods
 * of their own, while the other four kinds share showTasks.
 */
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskNode.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/Columns.h"
#include "Game/Data/Features.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskPanel.h"
#include "Game/World/CountryManager.h"

// Indexed by the result of getTaskStatus, so the order must stay: 0 for no tasks, 1 for others'
// only, 2 for the player's side.
static constexpr const char* _countryMainTaskStatusBgName[]
    = { "common/TY_Bg_Number_Hui.png", "common/TY_Bg_Number_Green.png", "common/TY_Bg_Number.png" };

static int countGroups(int state) { return static_cast<int>(countryWar().getGroupIndexsByType(state).size()); }

// --- Taps

static void openTasks(countrywar_main_task_type page) { openPanel(&UiCountryWarMainTaskPanel::refreshUi, page); }

// With no tasks the page would be blank, so the help on how to start one opens instead; its type
// can be set only once the panel exists.
static void openTasksOrHelp(countrywar_main_task_type page, int count, int helpType)
{
    if (count > 0)
        openTasks(page);
    else if (auto* help = openPanel<UiCountryWarHelpPanel>(kUiCountryWarHelpPanel))
        help->setHelpType(helpType);
}

static void openGroupsOrWarn(countrywar_main_task_type page, int state, int noneText)
{
    if (countGroups(state) > 0)
        openTasks(page);
    else
        showMessageWarn(noneText);
}

static void openConvoys()
{
    if (requireFeature(kConvoyFeature))
        openPanel(kUiConvoyGroupPanel);
}

// --- Binding

void UiCountryWarMainTaskNode::onInit()
{
    static constexpr int kDefendHelp = 3, kGatherHelp = 5;
    static constexpr int kNoneFallenText = 1568;
    // The limits and counts shown by refreshTimer come from the same sources as the counts tested
    // here, so button and tap agree.
    gather = bindCategory("gather", "btn_gathering", "effect_gather_gathering",
        [] { openTasksOrHelp(kGatherTasks, countryWar().ownGatherings.getCount(), kGatherHelp); });
    defend = bindCategory("defend", "btn_defending", "effect_defend_defending",
        [] { openTasksOrHelp(kDefendTasks, countryWar().ownDefences.getCount(), kDefendHelp); });
    convoy = bindCategory("convoy", "btn_convoying", "effect_convoy_convoying", openConvoys);
    battle = bindCategory("battle", "btn_battleing", "effect_battle_battleing", [] { openTasks(kBattleTasks); });
    tocamp = bindCategory("tocamp", "btn_tocamping", "effect_tocamp_tocamping",
        [] { openGroupsOrWarn(kTocampTasks, war::kEncamped, kNobodyEncampedText); });
    resurrect = bindCategory("resurrect", "btn_resurrecting", "effect_gather_resurrect",
        [] { openGroupsOrWarn(kReviveTasks, war::kFallen, kNoneFallenText); });
    bindPeerageTip(gather, "node_tips_gathter", "img_gather_peerage_tips");
    bindPeerageTip(defend, "node_tips_defend", "img_defend_peerage_tips");
    bindPeerageTip(tocamp, "node_tips_tocamp", "img_tocamp_peerage_tips");
    bindPeerageTip(resurrect, "node_tips_resurrect", "img_resurrect_peerage_tips");
    bind(imgLeader, "img_self_grouping");
    bind(imgMember, "img_self_member");
    bind(imgConvoyAward, "img_convoy_award_tips");
    bind(nodeBattle, "node_btn_battle");

    // The server knows no tasks of developing and quartering.
    Category develop = bindCategory("develop", "btn_developing", "effect_develop_developing", [] { });
    bindPeerageTip(develop, "node_tips_develop", "img_developer_peerage_tips");
    // These parts are bound only to be hidden; refreshTimer has no category for developing, so
    // nothing shows them again.
    setAllVisible({ develop.btnIdle, develop.btnBusy, develop.nodeTip, develop.imgPeerage }, false);
    bindEffect("effect_quarter_quarting");
    // Fitted once, as refreshTimer does not touch this tip.
    adaptTaskTipBg(getWidget("img_quarter_bg_tip"), getWidget("txt_quarter_tips"));

    if (countryWar().stageType == kVersusMap)
        arrangeForVersus();
}

auto UiCountryWarMainTaskNode::bindCategory(
    const char* word, const char* busyButton, const char* effect, const std::function<void()>& action) -> Category
{
    // Both buttons get the same action, since showBusy swaps one for the other and a tap must work
    // on either.
    return { .btnIdle = bindClick(formatted("btn_%s", word), action),
        .btnBusy = bindClick(busyButton, action),
        .effect = bindEffect(effect),
        .txtTip = getWidget<engine::Text>(formatted("txt_%s_tips", word)),
        .imgTip = getWidget<engine::ImageView>(formatted("img_%s_bg_tip", word)) };
}

void UiCountryWarMainTaskNode::bindPeerageTip(Category& category, const char* tipNode, const char* image)
{
    bind(category.nodeTip, tipNode);
    bind(category.imgPeerage, image);
}

UiBindComponent* UiCountryWarMainTaskNode::bindEffect(const char* name)
{
    auto* effect = bindPart<UiBindComponent>(name, "ui/commomEffect/btnGreenlight.csb");
    // The animation starts once here; afterwards showBusy only shows or hides the effect and need
    // not start it again.
    effect->playUiAnimation("animation0", true);
    effect->hide();
    return effect;
}

// Closes the gaps left by the two hidden nodes. With gathering at A and resurrection at B, the
// battles move to B and resurrection to A.
void UiCountryWarMainTaskNode::arrangeForVersus()
{
    engine::Node* nodeGather = getWidget("node_btn_gather");
    engine::Node* nodeResurrect = getWidget("node_btn_resurrect");
    setAllVisible({ nodeGather, getWidget("node_btn_convoy") }, false);
    // This must precede the next line: once resurrection has moved, its old place is lost and both
    // nodes would end up where gathering was.
    nodeBattle->setPosition(nodeResurrect->getPosition());
    nodeResurrect->setPosition(nodeGather->getPosition());
}

// --- Every second

void UiCountryWarMainTaskNode::refreshTimer()
{
    // Attributes are cut to whole numbers, as showCount prints its limit with %d.
    const auto limit = [](int row) { return truncate(player().getTotalAttribute(row)); };
    const CountryWarProcessor& tasks = countryWar();
    showTasks(gather, tasks.ownGatherings.getCount(), limit(kTotalGatherLimit), kGatherTip);
    showTasks(defend, tasks.ownDefences.getCount(), limit(kTotalDefendLimit), kDefendTip);
    showConvoy();
    showBattles();
    showTasks(tocamp, countGroups(war::kEncamped), limit(kTotalEncampLimit), kTocampTip);
    // The limit here is the number of the player's troop groups and not an attribute: 2 fallen
    // groups out of 5 read "2/5".
    showTasks(resurrect, countGroups(war::kFallen), tasks.ownTroopGroups.getCount(), kResurrectTip);
}

void UiCountryWarMainTaskNode::showBusy(const Category& category, bool isBusy)
{
    category.btnIdle->setVisible(!isBusy);
    category.btnBusy->setVisible(isBusy);
    category.effect->setVisible(isBusy);
}

// The status must lie between 0 and 2, because it indexes the background names unchecked.
void UiCountryWarMainTaskNode::showCount(const Category& category, int count, int limit, int status)
{
    showBusy(category, count > 0);
    setText(category.txtTip, formatted("%d/%d", count, limit));
    showFrame(category.imgTip, _countryMainTaskStatusBgName[status]);
    // Comes last, because it measures the text and the background set just above.
    adaptTaskTipBg(category.imgTip, category.txtTip);
}

void UiCountryWarMainTaskNode::showTasks(const Category& category, int count, int limit, PeerageTipType tip)
{
    // The peerage hint takes the place of the count, and only while the player has no such task;
    // one running task is enough to bring the count back.
    const bool showsHint = count < 1 && isShowPeerageTip(tip);
    category.imgPeerage->setVisible(showsHint);
    category.nodeTip->setVisible(!showsHint);
    // With 0 as the first argument the status is 1 for a positive count and 0 otherwise; the value
    // 2 is left to the battles.
    showCount(category, count, limit, getTaskStatus(0, count));
}

void UiCountryWarMainTaskNode::showConvoy()
{
    const bool isInGroup = convoys().ownGroup.groupId >= 1;
    // The first member counts as the leader. The result matters only together with isInGroup,
    // which both images test.
    const bool leads = war::isPlayer(convoys().ownGroup.members[0].playerId);
    imgLeader->setVisible(isInGroup && leads);
    imgMember->setVisible(isInGroup && !leads);

    const bool isUnderWay = convoys().ownConvoy.convoyId >= 1;
    const bool hasAward = RedDotManager::getInstance()->isConvoyAwardEnable();
    // The processor holds a single own convoy, so the number is fixed and only its visibility
    // changes.
    setText(convoy.txtTip, 1);
    convoy.txtTip->setVisible(isUnderWay);
    // A waiting award hides the number's background, and the award image shows whether or not a
    // convoy is under way.
    convoy.imgTip->setVisible(isUnderWay && !hasAward);
    imgConvoyAward->setVisible(hasAward);
    // Busy follows the convoy time and not the own convoy, so the button can light up with no
    // number beside it.
    showBusy(convoy, CountryManager::getInstance()->isInConvoyTime());
}

void UiCountryWarMainTaskNode::showBattles()
{
    const auto& battles = countryWar().battles;
    const int camp = player().role.camp;
    // A battle is the player's when his camp is on either side. If 2 of 5 battles are, the text is
    // "2/5" and the status 2; with none of 5 it is "0/5", status 1 and the idle button.
    const auto mine = static_cast<int>(std::ranges::count_if(
        battles, [camp](const CountryBattleEntry& each) { return each.camps[0] == camp || each.camps[1] == camp; }));
    showCount(battle, mine, battles.getCount(), getTaskStatus(mine, battles.getCount()));
    nodeBattle->setVisible(battles.getCount() > 0);
}

void UiCountryWarMainTaskNode::adaptTaskTipBg(engine::Node* background, const engine::Node* text)
{
    const float width = std::trunc(background->getContentSize().width);
    const float needed = std::trunc(text->getContentSize().width) + 4;
    // Only stretches, never shrinks below full size: a text of 50 needs 54, so a background of 40
    // is scaled by 1.35, while one of 60 stays at 1. A width of 0 gets scale 0 to avoid dividing
    // by it.
    background->setScaleX(width >= needed ? 1 : width == 0 ? 0 : needed / width);
}

bool UiCountryWarMainTaskNode::isShowPeerageTip(PeerageTipType tip)
{
    static constexpr int kLastHintedPeerage = 5;
    // Pairs a tip with the taskType of the peerage table. Encamping and resurrection have no pair,
    // so they end at the check below and show no hint.
    static constexpr std::pair<PeerageTipType, int> kTaskTypes[]
        = { { kGatherTip, 16 }, { kDevelopTip, 18 }, { kDefendTip, 20 } };
    const auto* wanted = std::ranges::find(kTaskTypes, tip, &std::pair<PeerageTipType, int>::first);
    if (player().attributes.peerage > kLastHintedPeerage || wanted == std::end(kTaskTypes))
        return false;
    return std::ranges::any_of(nations().peerageTasks, [&](const PeerageTaskEntry& task) {
        const auto* row = findConfig<PeerageTaskConfig>(task.taskId);
        if (!row || row->taskType != wanted->second)
            return false;
        // Despite its name the call yields a state, which must be compared with kPeerageTaskOpen
        // and not be read as true or false.
        return nations().isPeerageTaskFinished(row->id) == kPeerageTaskOpen;
    });
}
