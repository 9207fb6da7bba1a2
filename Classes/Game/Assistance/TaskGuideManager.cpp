/*
 * Walks the player through a guide, a numbered list of table rows, by putting a hand or marker on
 * the next thing to tap. tryTriggerGuide sets the guide and its target, doContinue looks up the
 * row after the last one shown, and tryStep shows it by its type. The outcome decides whether the
 * step moves on, the guide ends or the same row is tried again at the next call. Widgets are found
 * by getFocusNode and shown on the overlay panel, buildings by the manor and places by the map. A
 * guide that needs the manor is saved while the home guide runs.
 */
#include "Game/Assistance/TaskGuideManager.h"

#include "Game/Assistance/GuideWords.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/SmartHandManager.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/UiBuildingTechTreePanel.h"
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/HelpPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiSmartHandHelpPanel.h"
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMap.h"
#include "engine/loop/Director.h"
#include "engine/widget/Widget.h"

namespace {

using enum TaskGuideConfig::Target;

constexpr int kHomeGuide = 2000;
constexpr int kGarrisonGuide = 3002, kQuarterGuide = 3003, kAttackGuide = 3011;

// Where a widget is to be found: the panel that must be open, and the path below its root in the
// form that parseParts takes.
struct Reference {
    int panel = -1;
    std::vector<std::string> parts;
};

} // namespace

static CountryWarMap& map() { return *CountryWarMap::getInstance(); }
static int practiceCity() { return CountryManager::getInstance()->getMyPracticeCityID(); }

// Null without a running guide and for a step past the last row; doContinue takes the latter as
// the end of the guide.
const TaskGuideConfig* TaskGuideManager::findStep(int stepId) const
{
    return group >= 0 ? findConfig<TaskGuideConfig>(group, stepId) : nullptr;
}

int TaskGuideManager::getCurrentTaskGuideType() const
{
    const TaskGuideConfig* row = findStep(step);
    return row ? row->guideType : -1;
}

bool TaskGuideManager::isGuiding() const
{
    // Asked first because the line below uses the manor at home and the world map otherwise, so
    // one of the two must be present.
    if (!guide::isAtHome() && !guide::isOnWorldMap())
        return false;
    const auto* overlay = findOpenPanel<UiTaskGuidePanel>();
    return (guide::isAtHome() ? Manor::getInstance()->isTargetHandVisible() : map().isTargetMarkerVisible())
        || (overlay && overlay->isInGuiding());
}

// --- From step to step

void TaskGuideManager::tryTriggerGuide(int targetId, int guideId)
{
    group = guideId;
    // Steps count from 1 and doContinue looks up step + 1, so 0 makes row 1 the first. If the
    // overlay panel isn't open yet, the guide stays set and starts at a later call.
    step = 0;
    specialId = targetId;
    tryContinueStep(0);
}

void TaskGuideManager::clearGuide()
{
    // The saved guide is left alone on purpose: the home guide ends through here too, and the
    // guide that it interrupted must still be there for tryRestoreGuideFromCoutnryWar.
    group = specialId = -1;
    step = 0;
}

void TaskGuideManager::tryRestoreGuideFromCoutnryWar()
{
    if (savedGroup == -1)
        return;
    tryTriggerGuide(savedTarget, savedGroup);
    forgetSavedGuide();
}

void TaskGuideManager::tryContinueStep(float)
{
    // The hand is drawn on this panel, so without it no step is tried and the guide keeps its
    // place.
    if (isPanelOpen(kUiTaskGuidePanel))
        doContinue();
}

// Tries the row after the last one shown. It may be called at any time and as often as wanted,
// since step changes only when a row was shown or skipped.
void TaskGuideManager::doContinue()
{
    if (guide::isLayerVisible())
        return clearGuide();
    // Neither at home nor on a map, there is nothing to point at yet; the guide is kept for the
    // next call.
    if (!guide::isAtHome() && !guide::isOnAMap())
        return;
    // Tells of the step behind the player before the next one is tried. A row that has to wait
    // therefore makes the same step be posted again at each call.
    const TaskGuideStep done { group, step };
    post(kTaskGuideStepped, &done);
    const TaskGuideConfig* row = findStep(step + 1);
    switch (row ? tryStep(*row) : Outcome::Ends) {
    case Outcome::Shown:
        step = row->stepID;
        return;
    case Outcome::Skips:
        // Counts the row as done and goes straight on to the one after it. If row 1 leads to the
        // world map and the player is there already, step becomes 1 and row 2 is tried at once.
        step = row->stepID;
        return doContinue();
    case Outcome::GoesHome:
        if (group == kHomeGuide) // a table that sends it there again would never end
            return clearGuide();
        // Must be saved before tryTriggerGuide, which overwrites both group and specialId with
        // those of the home guide.
        savedGroup = group;
        savedTarget = specialId;
        return tryTriggerGuide(kHomeGuide);
    case Outcome::Ends:
        return clearGuide();
    case Outcome::Waits:
        // step is unchanged, so the next call tries this very row again.
        return;
    }
}

/// After the tap that asked for it has closed what it closes.
static void openHelpSoon(const TaskGuideConfig& row)
{
    static constexpr int kPrestigeHelp = 13;
    // The two values are copied into the closure, which runs after this function has returned, so
    // it holds no reference to the row.
    const auto open = [isAboutWar = row.guideType == kWarHelp, topic = row.extra] {
        if (isAboutWar)
            openPanel(&UiCountryWarHelpPanel::setHelpType, topic - 1);
        else if (topic == kPrestigeHelp)
            openPanel(kUiPrestigeInfoPanel);
        else
            openPanel(&UiSmartHandHelpPanel::loadData, topic);
    };
    HelperUtils::performFuntionDelay(engine::Director::getInstance()->getRunningScene(), open, 0.1f);
}

// Shows the row if it can, and otherwise chooses by its type what becomes of the guide. It never
// changes step itself; doContinue does that from the outcome.
TaskGuideManager::Outcome TaskGuideManager::tryStep(const TaskGuideConfig& row)
{
    const auto shownOr
        = [](bool isShown, Outcome otherwise = Outcome::Waits) { return isShown ? Outcome::Shown : otherwise; };
    // For rows that need the manor: from a map the player is first led home, from elsewhere the
    // guide waits.
    const Outcome awayFromHome = guide::isOnAMap() ? Outcome::GoesHome : Outcome::Waits;
    const int next = row.stepID;
    switch (row.guideType) {
    case kPanelWidget:
        // A widget missing from its panel ends the guide, whereas one missing from the main panel
        // is waited for.
        return shownOr(triggerGuideNormal(next), Outcome::Ends);
    case kMainWidget:
        return shownOr(triggerGuideMainUi(next));
    case kBuiltBuilding:
        return shownOr(triggerGuideManorDynamicBuilding(next), awayFromHome);
    case kFixedBuilding:
        return shownOr(triggerGuideManorStaticBuilding(next), awayFromHome);
    case kWayToWorldMap:
        // isAtHome is asked first because triggerGuideMainUi would otherwise search the main panel
        // of the war map. A player on another map than the world map is sent home to start from
        // there.
        return guide::isOnWorldMap() ? Outcome::Skips
                                     : shownOr(guide::isAtHome() && triggerGuideMainUi(next), awayFromHome);
    case kWayToHegemony:
        // Being on any map is enough here, while the case above asks for the world map itself.
        return guide::isOnAMap() ? Outcome::Skips : shownOr(triggerGuideManorStaticBuilding(next), awayFromHome);
    case kWayToTasks:
        return isPanelOpen(kUiTaskPanel) ? Outcome::Skips : shownOr(triggerGuideMainUi(next), Outcome::Ends);
    case kCity:
        return shownOr(triggerGuideSelectCountryCity(next));
    case kResourcePoint:
        return shownOr(triggerGuideSelectResPoint(next));
    case kBanditPoint:
        return shownOr(triggerGuideSelectBanditPoint(next));
    case kPracticeCity:
        return shownOr(triggerGuideSelectPracticeCity(next));
    case kPracticeResourcePoint:
        return shownOr(triggerGuideSelectPracticeResPoint(next));
    case kPracticeBanditPoint:
        return shownOr(triggerGuideSelectPracticeBanditPoint(next));
    case kHelpPanel:
    case kWarHelp:
        openHelpSoon(row);
        // Nothing can follow a help row: the guide ends at once, and the panel opens by itself
        // after the delay.
        return Outcome::Ends;
    default:
        return Outcome::Waits;
    }
}

// --- What a step points at

/// One of the city's slots that serve, by chance. An empty one shows its free area in place of the holder's button.
static std::vector<std::string> referToSlot(int guideId, int cityId)
{
    const auto* city = findConfig<CityConfig>(cityId);
    const std::vector<int> slots = guideId == kGarrisonGuide ? countryWar().getGarrasionableSlots(cityId)
        : guideId == kQuarterGuide                           ? countryWar().getQuarterableSlots(cityId)
                                                             : countryWar().getAttackableSlots(cityId);
    // An unknown city or one without a suitable slot gives no path.
    if (!city || slots.empty())
        return {};
    const char* size = city->cityType == kCapitalCity ? "node_big"
        : city->cityType == kCantonCity               ? "node_middle"
                                                      : "node_small";
    // Drawn anew at each call, so two calls of getFocusNode for the same step may give different
    // slots.
    const int slot = slots[HelperUtils::Random(0, static_cast<int>(slots.size()) - 1)];
    // For slot 3 of a capital the path reads
    // "layout_touch,node_big,hero_slot_3,btn_hero|layout_none,End", where the bar parts the two
    // choices for the last node.
    return { formatted("layout_touch,%s,hero_slot_%d,btn_hero|layout_none,End", size, slot) };
}

// A subject is reached in two stages: first its specialty on the college page, then its own place
// in the tree. Specialties count from 1 and list items from 0, so specialty 1 is tech_item_0.
static Reference referToSubject(const CollegeTreeConfig& subject, bool isInTree)
{
    if (!isInTree)
        return { kUiBuildingColleagePanel,
            { formatted("colleagePage,listView,list_item_0,tech_item_%d,layoutTouch,End", subject.specialty - 1) } };
    // Sent before the caller looks up the path, so that the tree can turn to the row first. Asking
    // for the focus of this step thus has an effect on the panel.
    post(kJumpToTreeRow, &subject.posRow);
    return { kUiBuildingTechTreePanel,
        { formatted("layout_ui,scrollView,item_row_%d_col_%d,layoutTouch,End", subject.posRow, subject.posCol) } };
}

static int windowOf(int buildingType)
{
    static constexpr int kWindows[]
        = { kUiBuildingKingHousePanel, kUiBuildingColleagePanel, kUiBuildingLeaguePanel, kUiBuildingEmbassyPanel,
              kUiBuildingTradePanel, kUiBuildingSchoolPanel, kUiBuildingBarrackPanel, kUiBuildingBarrackPanel,
              kUiBuildingResourcePanel, kUiBuildingResourcePanel, kUiBuildingResourcePanel, kUiBuildingResourcePanel };
    // Building types count from 1: type 7 reads index 6 and type 8 index 7, both the barracks.
    // Types outside 1 to 12 give -1.
    return buildingType >= 1 && buildingType <= std::ssize(kWindows) ? kWindows[buildingType - 1] : -1;
}

engine::Widget* TaskGuideManager::findPanelFocus(const TaskGuideConfig& row) const
{
    // Starts from the row's own panel and path, then replaces what depends on the guide's target:
    // both for a subject, only the panel for a building, only the path for a hero slot.
    Reference target { row.focusUi, row.focusNode };
    const auto* subject = row.groupID == kResearchGuide ? findConfig<CollegeTreeConfig>(specialId) : nullptr;
    if (subject && (row.stepID == 2 || row.stepID == 3))
        target = referToSubject(*subject, row.stepID == 3);
    else if (row.stepID == 2 && row.groupID == kBuildingGuide)
        target.panel = windowOf(specialId);
    else if (row.stepID == 2
        && (row.groupID == kGarrisonGuide || row.groupID == kQuarterGuide || row.groupID == kAttackGuide))
        target.parts = referToSlot(row.groupID, specialId);
    const auto* panel = findOpenPanel<UiTemplate>(target.panel);
    return panel ? NewGuideManager::parseParts(target.parts, panel->getRootNode()) : nullptr;
}

int TaskGuideManager::buildingOf(const TaskGuideConfig& row) const
{
    // In the building guide the opener names the building; in other guides the table does.
    return row.groupID == kBuildingGuide ? specialId : row.extra;
}

// Takes any guide and step, but the target is still specialId of the running guide, so rows that
// depend on it are right only for that guide.
engine::Widget* TaskGuideManager::getFocusNode(int guideId, int stepId) const
{
    const auto* row = findConfig<TaskGuideConfig>(guideId, stepId);
    const UiTemplate* main = UiManager::getInstance()->getUi(guide::isAtHome() ? kUiMainPanel : kUiCountryWarMainPanel);
    switch (row ? row->guideType : -1) {
    case kPanelWidget:
        return findPanelFocus(*row);
    case kMainWidget:
    case kWayToWorldMap:
    case kWayToTasks:
        return main && (guide::isAtHome() || guide::isOnAMap())
            ? NewGuideManager::parseParts(row->focusNode, main->getRootNode())
            : nullptr;
    case kBuiltBuilding:
        return guide::isAtHome()
            ? Manor::getInstance()->getBuildingBtn(guide_ui_focus_building_single, buildingOf(*row))
            : nullptr;
    case kFixedBuilding:
    case kWayToHegemony:
        return guide::isAtHome() ? Manor::getInstance()->getBuildingBtn(guide_ui_focus_building_static, row->extra)
                                 : nullptr;
    default:
        // Rows that point at a place on the map have no widget; moveMapTo shows them.
        return nullptr;
    }
}

// --- Showing a step

bool TaskGuideManager::triggerGuideNormal(int stepId)
{
    // While the building in question is being upgraded, its step 2 gets no focus. The method then
    // returns false, and tryStep ends the guide.
    const bool isBeingUpgraded
        = group == kBuildingGuide && stepId == 2 && homeCity().getUpgradingEntry().buildingType == specialId;
    auto* overlay = findOpenPanel<UiTaskGuidePanel>();
    const engine::Widget* focus = overlay && !isBeingUpgraded ? getFocusNode(group, stepId) : nullptr;
    if (!focus || !focus->isVisible())
        return false;
    const engine::Size size = focus->getContentSize();
    overlay->focusNode(focus);
    // The hand goes to the middle of the widget: one of 120 by 60 whose corner lies at (300, 200)
    // gets it at (360, 230).
    overlay->showHand(focus->toWorldSpace({}) + engine::Vec2 { size.width / 2, size.height / 2 }, false);
    return true;
}

static bool pointAtMainUi(const engine::Widget* focus)
{
    auto* overlay = findOpenPanel<UiTaskGuidePanel>();
    if (!overlay || !focus || !focus->getParent())
        return false;
    // The manor has a hand of its own; without this, two could be seen at once.
    if (guide::isAtHome())
        Manor::getInstance()->hideBuildingTargetHand();
    // A position is relative to the parent, so the parent has to convert it; hence the check for a
    // parent above.
    overlay->showHand(focus->getParent()->toWorldSpace(focus->getPosition()), false);
    overlay->focusNode(focus);
    return true;
}

bool TaskGuideManager::triggerGuideMainUi(int stepId) { return pointAtMainUi(getFocusNode(group, stepId)); }

bool TaskGuideManager::triggerGuideManorDynamicBuilding(int stepId)
{
    const TaskGuideConfig* row = guide::isAtHome() ? findStep(stepId) : nullptr;
    if (row)
        Manor::getInstance()->fastMoveToManorDynamicBuilding(buildingOf(*row), true);
    // True means that the row exists and the manor was told to move, not that the building was
    // found.
    return row;
}

bool TaskGuideManager::triggerGuideManorStaticBuilding(int stepId)
{
    const TaskGuideConfig* row = guide::isAtHome() ? findStep(stepId) : nullptr;
    if (row)
        Manor::getInstance()->fastMoveToManorStaticBuilding(row->extra, true);
    return row;
}

bool TaskGuideManager::moveMapTo(int stepId, Place place, int id) const
{
    // From home the map can't be moved, so the hand goes to the button that leads there. The
    // method still returns false, which makes tryStep wait instead of counting the step as shown.
    if (auto* city = guide::isAtHome() ? findOpenPanel<UiTemplate>(kUiMainPanel) : nullptr)
        pointAtMainUi(city->find<engine::Widget>("btn_countrywar")); // the step is tried again on the map
    if (!guide::isOnWorldMap() || !findStep(stepId))
        return false;
    if (place == Place::City)
        map().fastMoveToCity(id, true);
    else if (place == Place::Resource)
        map().fastMoveToResPoint(id, true);
    else
        map().fastMoveToBandit(id);
    return true;
}

bool TaskGuideManager::triggerGuideSelectCountryCity(int stepId) { return moveMapTo(stepId, Place::City, specialId); }
bool TaskGuideManager::triggerGuideSelectResPoint(int stepId) { return moveMapTo(stepId, Place::Resource, specialId); }
bool TaskGuideManager::triggerGuideSelectBanditPoint(int stepId)
{
    return moveMapTo(stepId, Place::Bandits, specialId);
}
bool TaskGuideManager::triggerGuideSelectPracticeCity(int stepId)
{
    return moveMapTo(stepId, Place::City, practiceCity());
}

bool TaskGuideManager::triggerGuideSelectPracticeResPoint(int stepId)
{
    const int point = SmartHandManager::findFreeResourcePoint(practiceCity(), false);
    // Without a free point moveMapTo isn't reached, so at home the hand isn't put on the map
    // button either. Points where the player gathers already are not left out here.
    return point != -1 && moveMapTo(stepId, Place::Resource, point);
}

bool TaskGuideManager::triggerGuideSelectPracticeBanditPoint(int stepId)
{
    const int point = SmartHandManager::findFreeBanditPoint(practiceCity());
    return point != -1 && moveMapTo(stepId, Place::Bandits, point);
}
