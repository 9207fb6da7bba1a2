// How the guides find what they point at.

#include "Game/Assistance/GuideWords.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/PropTables.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/SortBy.h"
#include "Game/Ui/Common/Drag/UiDragManager.h"
#include "Game/Ui/Common/Overlays/UiNewBibleLayout.h"
#include "Game/Ui/HeroListPanel/UiHeroListItem.h"
#include "Game/Ui/NationPanel/UiNationPeerageTaskListItem.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMap.h"
#include "engine/widget/Button.h"
#include "engine/widget/ListView.h"

bool guide::isLayerVisible() { return layer() && layer()->isVisible(); }
const GuideConfig* guide::shownStep() { return layer() ? layer()->getNewGuideConfig() : nullptr; }

static constexpr engine::Vec2 kTopLeft { 0, 1 };
static constexpr std::string_view kNumberMark = "%d";

static std::vector<std::string> split(const std::string& text, const char* separator)
{
    std::vector<std::string> pieces;
    HelperUtils::utils_splitString(text, separator, pieces);
    return pieces;
}

// Fills in the first "%d" only: "list,List%d" with 3 becomes "list,List3". It is a plain
// replacement, so a text without the mark comes back unchanged and other percent signs stay as
// they are.
static std::string withNumber(std::string text, int number)
{
    if (const size_t place = text.find(kNumberMark); place != std::string::npos)
        text.replace(place, kNumberMark.size(), std::to_string(number));
    return text;
}

// Null while the panel is not there; parseNode and parseParts accept that as a root and return
// null in turn.
static engine::Node* rootOf(int kind)
{
    const UiTemplate* panel = UiManager::getInstance()->getUi(kind);
    return panel ? panel->getRootNode() : nullptr;
}

// --- Rows of lists

/// The row of a recycled list lies in its item.
template <class Row> static Row* rowAt(const engine::ListView* list, int index)
{
    engine::Widget* item = list->getItem(index);
    // Some lists hold the row itself as the item, others hold it as the item's first child.
    // Anything else gives null, which callers must expect.
    if (auto* row = dynamic_cast<Row*>(item))
        return row;
    return item && !item->getChildren().empty() ? dynamic_cast<Row*>(item->getChildren().front().get()) : nullptr;
}

// Searches card by card with the two results as loop counters, so returning in the middle leaves
// them on the card that fits.
void NewGuideManager::getNoEquipHeroListIndex(engine::ListView* list, int& row, int& column)
{
    for (row = 0; row < list->getItemCount(); ++row) {
        const auto* cards = rowAt<UiHeroListItem>(list, row);
        for (column = 0; cards && column < UiHeroListItem::kCards; ++column) {
            const int heroId = cards->getItem(column)->getHeroID();
            // Cards with a hero id of 0 or less are passed over before the bag is asked.
            if (heroId > 0 && heroBag().checkHeroIsDeployed(0, heroId)
                && RedDotManager::getInstance()->isHeroEquipTips(heroId))
                return;
        }
    }
    // The counters have run past the end here; the caller recognises "none" by the negative row.
    row = column = -1;
}

// Leaves row and side untouched if the task is not in the list, so the caller must set them to -1
// beforehand, as findPeerageTask does.
void NewGuideManager::getPeerageItemIndex(engine::ListView* list, int taskId, int& row, int& side)
{
    for (int index = 0; index < list->getItemCount(); ++index) {
        const auto* tasks = rowAt<UiNationPeerageTaskListItem>(list, index);
        for (int half = 0; tasks && half < std::ssize(tasks->cells); ++half)
            if (tasks->getSingleItem(half)->getTaskId() == taskId) {
                row = index;
                side = half;
                return;
            }
    }
}

// Counts whole rows and takes the first as the size of all: a view of 500 with rows of 120 gives
// 4. The list must not be empty, which findListRow makes sure of before it calls. A row smaller
// than 1 gives 0 instead of a division by zero.
static int countRowsInView(const engine::ListView* list)
{
    const engine::Size view = list->getContentSize(), row = list->getItem(0)->getContentSize();
    const auto times
        = [](float whole, float part) { return part >= 1 ? static_cast<int>(whole) / static_cast<int>(part) : 0; };
    if (list->getDirection() == engine::ScrollView::Direction::Horizontal)
        return times(view.width, row.width);
    return list->getDirection() == engine::ScrollView::Direction::Vertical ? times(view.height, row.height) : 0;
}

static engine::Node* findListRow(engine::ListView* list, int number)
{
    // Numbers count from 1, items from 0. This also turns away a token without a number, which
    // reads as 0.
    if (number <= 0 || number > list->getItemCount())
        return nullptr;
    // With 10 rows and 4 in view, numbers 1 to 3 cause no jump, and 4 to 10 bring their row to the
    // start of the view.
    if (const int inView = countRowsInView(list); list->getItemCount() - 1 > inView && number >= inView)
        list->jumpToItem(number - 1, kTopLeft, kTopLeft);
    engine::Widget* row = list->getItem(number - 1);
    row->setSwallowTouches(true);
    if (auto* area = row->find<engine::Layout>("layoutTouch"))
        area->setSwallowTouches(true);
    return row;
}

static engine::Node* findPeerageTask(engine::ListView* list, int taskId)
{
    int row = -1, side = -1;
    if (taskId > 0)
        NewGuideManager::getPeerageItemIndex(list, taskId, row, side);
    if (row < 0)
        return nullptr;
    list->jumpToItem(row, kTopLeft, kTopLeft);
    // The search hands back only numbers, so the row is fetched here, after the jump, and may be
    // null.
    const auto* tasks = rowAt<UiNationPeerageTaskListItem>(list, row);
    return tasks ? tasks->getSingleItem(side)->getBoundNode() : nullptr;
}

static engine::Node* findHeroWithoutItems(engine::ListView* list)
{
    int row = -1, column = -1;
    NewGuideManager::getNoEquipHeroListIndex(list, row, column);
    if (row < 0)
        return nullptr;
    list->jumpToItem(row, kTopLeft, kTopLeft);
    const auto* cards = rowAt<UiHeroListItem>(list, row);
    return cards ? cards->getItem(column)->getRootNode() : nullptr;
}

// --- References

static engine::Node* resolveToken(const std::string& token, engine::Node* node)
{
    // "List12" gives 12 and a bare "List" gives 0, because numbersOf fills what is lacking with 0.
    const auto numberAfter = [&token](std::string_view word) { return guide::numbersOf(token.substr(word.size()))[0]; };
    if (token == "End")
        return node;
    // A token counts only on a node of its own kind; "List3" on something that is not a list falls
    // through to null.
    if (auto* pages = dynamic_cast<engine::PageView*>(node); pages && token.starts_with("Page"))
        return pages->getPage(pages->getCurrentPageIndex());
    // The number is the child's tag, not its position; 0 or less finds nothing.
    if (auto* scroll = dynamic_cast<engine::ScrollView*>(node); scroll && token.starts_with("Scroll"))
        return numberAfter("Scroll") > 0 ? scroll->getInnerContainer()->getChildByTag(numberAfter("Scroll")) : nullptr;
    auto* list = dynamic_cast<engine::ListView*>(node);
    if (list && token.starts_with("List"))
        return findListRow(list, numberAfter("List"));
    if (list && token.starts_with("PeerageTask"))
        return findPeerageTask(list, numberAfter("PeerageTask"));
    return list && token.starts_with("NoEquipHero") ? findHeroWithoutItems(list) : nullptr;
}

/// Of "a|b" the first that is visible, else whatever the last is.
static engine::Node* findElement(const std::string& element, engine::Node* below)
{
    engine::Node* found = nullptr;
    for (const std::string& name : split(element, "|")) {
        // Each name overwrites the result of the one before: if a is hidden and b doesn't exist,
        // the result is null and not a.
        found = below->findByName(name);
        if (found && found->isVisible())
            break;
    }
    return found;
}

// Walks down from the root by name and lets the last element say what to take there.
// "panelA|panelB,list,List3" goes to the visible one of the two panels, then to the list in it,
// then to the third row.
engine::Node* NewGuideManager::parseNode(const std::string& part, engine::Node* root)
{
    const std::vector<std::string> elements = split(part, ",");
    // A single element has no name to walk by, so only "End" is accepted alone, and it stands for
    // the root itself.
    if (elements.empty() || (elements.size() == 1 && elements[0] != "End"))
        return nullptr;
    engine::Node* node = root;
    for (size_t i = 0; node && i + 1 < elements.size(); ++i)
        node = findElement(elements[i], node);
    return node ? resolveToken(elements.back(), node) : nullptr;
}

// Each part starts at the node that the part before it found. Empty parts are skipped, and one
// that fails leaves null for the rest. No parts at all give null, but parts that are all empty
// give the root, if it is a widget.
engine::Widget* NewGuideManager::parseParts(std::span<const std::string> parts, engine::Node* root)
{
    engine::Node* node = parts.empty() ? nullptr : root;
    for (const std::string& part : parts)
        if (node && !part.empty())
            node = parseNode(part, node);
    return dynamic_cast<engine::Widget*>(node);
}

// --- The targets of a step

bool NewGuideManager::isUnusableButton(const engine::Widget* widget)
{
    // True for buttons only: another kind of widget, or null, is never reported as unusable, even
    // when hidden.
    return dynamic_cast<const engine::Button*>(widget) && (!widget->isEnabled() || !widget->isVisible());
}

int NewGuideManager::getFocusCity(const GuideConfig& row)
{
    enum { kOwnCapital = 4, kNamedCity = 5 };
    if (row.focusSubKind == kOwnCapital)
        return CountryManager::getInstance()->getMyCapitalCityID();
    // For the other sub kinds -1 goes on to the map in place of a city id.
    return row.focusSubKind == kNamedCity ? row.focusValue : -1;
}

/// The row, from 1, of the first prop that ends the work; else the last.
static int findSpeedupRow(int work)
{
    // The result becomes a row number in a "List%d" reference, so the order built here has to
    // agree with the rows of the list it names.
    std::vector<const PropAccelConfig*> props;
    for (const PropAccelConfig* prop : allConfigs<PropAccelConfig>())
        if (prop->style == work || prop->style == 0)
            props.push_back(prop);
    // Owned props come first, then the higher style. For work 2 that means: owned of style 2,
    // owned of style 0, not owned of style 2, not owned of style 0.
    sortBy(props, [](const PropAccelConfig* prop) {
        return descending(std::tuple(propBag().getItemCount(prop->id) > 0, prop->style));
    });
    const int left = NewGuideManager::getWorkTimeLeft(work);
    // Takes the first in this order that covers the time alone, not the closest fit: with 500 left
    // and times of 300, 900 and 600, it is the second.
    const auto enough
        = std::ranges::find_if(props, [left](const PropAccelConfig* prop) { return prop->accelerateTime >= left; });
    // If none is enough the search stands at the end: with 3 props, min(4, 3) gives row 3. With no
    // props, min(1, 0) gives 0, for which findListRow finds nothing.
    return static_cast<int>(std::min(enough - props.begin() + 1, std::ssize(props)));
}

static engine::Widget* findSpeedupFocus(const GuideConfig& row)
{
    static constexpr size_t kLongestReference = 127;
    // A copy, because the row belongs to the config table and must keep its "%d" for the next
    // call, when another prop may fit.
    GuideConfig numbered = row;
    // The comma put in front lets "List%d" match only as a whole element: "list,List%d" passes,
    // "list,MyList%d" doesn't. accelerateKind is one less than the work, so 1 asks for work 2.
    if (!row.focusParts.empty() && ("," + row.focusParts[0]).ends_with(",List%d"))
        numbered.updateVecFocusPart(
            withNumber(row.focusNode, findSpeedupRow(row.accelerateKind + 1)).substr(0, kLongestReference));
    return NewGuideManager::parseParts(numbered.focusParts, rootOf(row.focusValue));
}

// Looks the target up anew at each call. focusValue changes its meaning with the kind: the panel
// for widgets and speedups, a value for the building, the city's id for a named city. Null means
// that the step doesn't exist or its target can't be found now.
engine::Widget* NewGuideManager::getFocusNode(int group, int frame) const
{
    const GuideConfig* row = guide::findStep(group, frame);
    switch (row ? row->focusKind : 0) {
    case kFocusOnWidget:
        return parseParts(row->focusParts, rootOf(row->focusValue));
    // The home city and the map are asked only while their own stage is running.
    case kFocusOnBuilding:
        return guide::isAtHome() ? Manor::getInstance()->getBuildingBtn(
                                       static_cast<guide_ui_focus_building_type>(row->focusSubKind), row->focusValue)
                                 : nullptr;
    case kFocusOnCity:
        return guide::isOnWorldMap() ? CountryWarMap::getInstance()->getCountryWarCityButton(getFocusCity(*row))
                                     : nullptr;
    case kFocusOnSpeedup:
        return findSpeedupFocus(*row);
    default:
        return nullptr;
    }
}

// Finds the first empty place to drop on. "team,slot%d,End|1,2,3" tries slot1, slot2 and slot3 in
// this order, and gives null if all are taken.
engine::Node* NewGuideManager::getDropNode(int group, int frame) const
{
    const GuideConfig* row = guide::findStep(group, frame);
    const std::vector<std::string> pieces = split(row ? row->drop : "", "|");
    // A missing step has an empty text and ends here, so row is not null below. The bar separates
    // the numbers, so the reference before it can't use "a|b" choices.
    if (pieces.size() != 2)
        return nullptr;
    for (const std::string& number : split(pieces[1], ",")) {
        engine::Node* node = parseNode(withNumber(pieces[0], guide::numbersOf(number)[0]), rootOf(row->focusValue));
        if (node && UiDragManager::getInstance()->isNodeEmpty(node))
            return node;
    }
    return nullptr;
}
