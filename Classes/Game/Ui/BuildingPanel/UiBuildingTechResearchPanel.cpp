/*
 * Lets the player research a subject's next level, either over time or at once for gold, and shows
 * the countdown while it runs. Setting the subject leads to refreshUi, which clears the panel and
 * rebuilds it from the college's data and the config tables. This also renews the conditions and
 * the price that research and researchAtOnce later check. refreshTimer is the lighter part for
 * each tick: it chooses between the order buttons and the countdown and moves the bar. Requests go
 * to the college, and the panel redraws when an event tells of the change.
 */
#include "Game/Ui/BuildingPanel/UiBuildingTechResearchPanel.h"

#include "Game/Data/BuildingUtils.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/Subjects.h"
#include "Game/Ui/BuildingPanel/UiBuildingConditionComponent.h"
#include "Game/Ui/BuildingPanel/UiBuildingSpeedupPanel.h"
#include "Game/Ui/Common/Resources/UiResourcePropPanel.h"
#include "Game/Ui/MainPanel/CityWork.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBuildingTechResearchPanel> kRegistration(kUiBuildingTechResearchPanel);

static constexpr int kLevelFormat = 313;
static constexpr int kTooLittleGoldText = 826;
static constexpr int kSpendGoldText = 1017;

void UiBuildingTechResearchPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur }); }

void UiBuildingTechResearchPanel::bindMembers()
{
    bindClose();
    bindAll(currentValues, "txt_item_current_effect_%d");
    bindAll(nextValues, "txt_item_next_effect_%d");
    bind(list, "list_view");
    list->setScrollBarAutoHideEnabled(true);
    bind(orderButtons, "layout_researching");
    bindClick("btn_research", [this] { research(); });
    bindClick("btn_research_immediate", [this] { researchAtOnce(); });

    bind(countdown, "layout_research_speedup");
    bind(txtTime, "txt_research_left_time");
    bind(bar, "bar_research_trainning");
    bindClick("btn_research_cancel", [this] {
        if (subjectId >= 0)
            cancelResearch();
    });
    bindClick(workButtons[kFreeButton], "btn_research_free", finishResearchFree);
    bindClick(workButtons[kSpeedupButton], "btn_research_speedup", [this] {
        if (subjectId >= 0)
            openPanel(&UiBuildingSpeedupPanel::setSpeedupTypeWithIndex, subjectId, kSpeedupResearch);
    });
    bindClick(workButtons[kAssistButton], "btn_research_assist", [] {
        if (const GuildWorkEntry work = homeCollege().getColleageStudyinEntry(); exists(work))
            guild().requestGuildWorkHelpFlag(work.workId); // without a wait
    });
    // Starts with the order buttons and the countdown both hidden; refreshTimer shows one of them
    // once a subject is known.
    showHighestLevel(false);
    subjectId = -1;
    price = 0;
}

void UiBuildingTechResearchPanel::onShow()
{
    // The tick updates the clock and its buttons without rebuilding the conditions list, which the
    // events below do.
    observe({ kSecondTick, kWorkChanged }, &UiBuildingTechResearchPanel::refreshTimer);
    observe({ kResearchStarted, kResearchSpedUp, kWorksChanged, kResourcePropsClosed, kEconomyChanged },
        &UiBuildingTechResearchPanel::refreshUi);
    refreshUi();
}

void UiBuildingTechResearchPanel::setSubjectId(int id)
{
    subjectId = id;
    refreshUi();
}

void UiBuildingTechResearchPanel::setLabel(std::string_view name, const std::string& text)
{
    setText(getWidget<engine::Text>(name), text);
}

void UiBuildingTechResearchPanel::refreshUi()
{
    if (!getRootNode())
        return;
    list->removeAllItems();
    // Emptied before the checks below, so that an unknown subject does not keep the conditions of
    // the one shown before.
    conditions = {};
    for (engine::Text* value : { currentValues[0], currentValues[1], nextValues[0], nextValues[1] })
        setText(value, 0);
    bar->setPercent(0);
    const CollegeSubject subject = homeCollege().getSubjectById(subjectId);
    const CollegeSubjectConfig* effect = findSubjectEffect(subjectId);
    if (!exists(subject) || !effect)
        return;
    showSubject(*findConfig<CollegeTreeConfig>(subjectId), *effect, subject.level);
    refreshTimer();
}

static void showValues(
    const std::array<engine::Text*, 2>& labels, const CollegeLevelConfig& level, const CollegeSubjectConfig& effect)
{
    setText(labels[0], level.strength);
    BuildingUtils::setStateAttr(
        labels[1], static_cast<state_attribute_value_type>(effect.datatype), level.value, state_attribute_symbol_plus);
}

void UiBuildingTechResearchPanel::showSubject(
    const CollegeTreeConfig& subject, const CollegeSubjectConfig& effect, int level)
{
    showFile(getWidget<engine::ImageView>("img_tech_tree_item_icon"), subject.icon);
    setText(getWidget<engine::BitmapText>("txt_tech_tree_item_title"), subject.name);
    setLabel("txt_tech_tree_item_progress", formatted("%d/%d", level, subject.maxLevel));
    getWidget<engine::LoadingBar>("bar_tech_tree_item_progress")
        ->setPercent(static_cast<float>(percentOf(level, subject.maxLevel)));
    setLabel("txt_item_effect_title_1", effect.name);

    const auto* current = findConfig<CollegeLevelConfig>(subjectId, level);
    // No row for the present level means that nothing is learnt yet, and no row for the one after
    // it means that the subject is at its highest.
    const auto* next = findConfig<CollegeLevelConfig>(subjectId, level + 1);
    showHighestLevel(!next);
    if (current)
        showValues(currentValues, *current, effect);
    if (next) {
        showValues(nextValues, *next, effect);
        showNextLevel(*next);
    } else if (current) {
        showSubjectEffect(getWidget<engine::Text>("txt_effect_current_level"), effect, current->value);
    }
}

void UiBuildingTechResearchPanel::showHighestLevel(bool isHighest)
{
    for (const char* name : { "txt_condition_level_max", "node_level_max", "layout_level_max" })
        getWidget(name)->setVisible(isHighest);
    setAllVisible({ getWidget("node_levelup_desc"), getWidget("node_time_consume") }, !isHighest);
    setAllVisible({ orderButtons, countdown }, false); // the clock chooses one, unless this is the highest
}

void UiBuildingTechResearchPanel::showNextLevel(const CollegeLevelConfig& next)
{
    // next.level is the level to be reached: if it is 4, the titles name levels 3 and 4, and the
    // study time below is asked for from level 3.
    setLabel("txt_title_current_level", formatText(kLevelFormat, next.level - 1));
    setLabel("txt_title_next_level", formatText(kLevelFormat, next.level));
    conditions = Conditions::ofResearch(next);
    showConditions(list, conditions);

    int plainSeconds = 0;
    // Fills plainSeconds by reference as well. Both times are shown, but only the returned one
    // counts towards the price.
    const int seconds = BuildingUtils::calculateStudyRealTime(subjectId, next.level - 1, plainSeconds);
    setLabel("txt_item_left_time", TimeUtils::formatTime(plainSeconds));
    setLabel("txt_consume_time", TimeUtils::formatTime(seconds));
    // The free time is taken off before the price is worked out. With 900 seconds to study and 300
    // free, gold is reckoned for 600; with 200 to study the rest is -100 and the label says free.
    const int paidSeconds = seconds - manorwork::freeSeconds();
    price = BuildingUtils::calculateResearchQuickGold(paidSeconds);
    setLabel("txt_consume_quick_gold", paidSeconds > 0 ? std::to_string(price) : gameText(kFreeText));
}

void UiBuildingTechResearchPanel::refreshTimer()
{
    const CollegeSubject subject = homeCollege().getSubjectById(subjectId);
    // At the highest level there is nothing to count, so both groups stay hidden as
    // showHighestLevel left them.
    if (!getRootNode() || !exists(subject) || !findConfig<CollegeLevelConfig>(subjectId, subject.level + 1))
        return;
    const int left = homeCollege().getLeftResearchTime();
    // The college's left time belongs to whichever subject it studies, so it counts here only if
    // that is this one. Once it reaches 0, the order buttons come back.
    const bool isRunning = isBeingResearched(subjectId) && left > 0;
    countdown->setVisible(isRunning);
    orderButtons->setVisible(!isRunning);
    if (isRunning) {
        bar->setPercent(homeCollege().getLeftReseachPercent());
        setText(txtTime, TimeUtils::formatTime(left));
    }
    refreshResearchingBtns();
}

void UiBuildingTechResearchPanel::refreshResearchingBtns()
{
    const bool isFree = BuildingUtils::isWorkFree(homeCollege().getLeftResearchTime());
    // The button depends on the running study's entry and on whether its remaining time is already
    // free.
    showOneOf(workButtons, chooseWorkButton(homeCollege().getColleageStudyinEntry(), isFree));
}

/// The conditions speak for the subjects of the player's list. Any other is held against the cost of its first level.
bool UiBuildingTechResearchPanel::checkEconomy() const
{
    // The kind is matched with the level's consumeType, and type and kind together name the stock
    // to look up. If consumeType is 3 and consumeValue 500, a player with 400 under type 1, kind 3
    // gets that tip, and the answer is false.
    static constexpr struct {
        int type, kind;
        const char* tip;
    } kStock[] = { { 1, 2, "economy_type_coin not enough" }, { 1, 3, "economy_type_wood not enough" },
        { 1, 4, "economy_type_stone not enough" }, { 1, 5, "economy_type_iron not enough" },
        { 2, 0, "economy_type_forage not enough" } };
    const auto* first = findConfig<CollegeLevelConfig>(subjectId, 1);
    if (subjectId < 0 || exists(homeCollege().getSubjectById(subjectId)) || !first)
        return true;
    for (size_t i = 0; i < std::size(first->consumeType); ++i) {
        for (const auto& [type, kind, tip] : kStock) {
            if (kind == first->consumeType[i] && player().getEconomyByType(type, kind) < first->consumeValue[i]) {
                showMessageWarn(std::string(tip));
                return false;
            }
        }
    }
    return true;
}

static void requestResearch(int subjectId, int how)
{
    beginWait();
    homeCollege().requestResearchSubject(subjectId, how);
}

void UiBuildingTechResearchPanel::research()
{
    // The checks run from left to right and stop at the first that fails, so the request leaves
    // only when all three hold.
    if (conditions.requireAll() && subjectId >= 0 && checkEconomy())
        requestResearch(subjectId, kQueued);
}

void UiBuildingTechResearchPanel::researchAtOnce()
{
    refreshUi(); // what made it free may have ended since the window opened
    const bool isUnderWay = homeCollege().isColleageStudying() && isBeingResearched(subjectId); // and paid for
    // A running study of this subject skips the conditions, but the gold check and checkEconomy
    // still apply to it.
    if (!isUnderWay && !conditions.requireAllButQueue())
        return;
    if (!requireGold(price, kTooLittleGoldText) || subjectId < 0 || !checkEconomy())
        return;
    // A price of 0 needs no question. Otherwise the id is copied into the callback, so the request
    // keeps this subject even if the panel shows another by then.
    if (price == 0)
        requestResearch(subjectId, kAtOnce);
    else
        confirmGold(kSpendGoldText, [id = subjectId] { requestResearch(id, kAtOnce); });
}
