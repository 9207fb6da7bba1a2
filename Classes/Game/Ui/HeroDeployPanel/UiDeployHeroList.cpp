/*
 * Shows the heroes to choose from as recycled rows, ten to a page. refreshHeroList fetches the ids
 * for the formation and the filter, and showIds passes their number to the recycler, which calls
 * back with an index for a row that it has to fill. The pop-ups change the filter, which fetches
 * the ids again, while the page buttons just move the container. A touch on a row goes to the
 * panel as a message and may start a drag.
 */
#include "Game/Ui/HeroDeployPanel/UiDeployHeroList.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Ui/Common/Parts/UiPageIndicator.h"
#include "Game/Ui/HeroDeployPanel/DeployMessages.h"
#include "Game/Ui/HeroDeployPanel/UiDeployDetail.h"
#include "Game/Ui/HeroDeployPanel/UiDeployGrid.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static constexpr int kCountryText = 1064;
static constexpr int kGradeText = 1065;
// Ten rows have to fill one page width, because a page is reached by moving the container in
// multiples of kPageWidth: page 2 lies at -2320.
static constexpr int kRowsOnPage = 10;
static constexpr int kPageWidth = 1160;
static constexpr int kDotDistance = 25;
// Marks the turning animation, so that freeRows can stop it and jumpToListPage can tell that one
// is running.
static constexpr int kTurnTag = 1000;
static constexpr float kTurnSeconds = 0.6f;

// --- A row

void UiHeroDeloyPanelListItem::onInit()
{
    bindPart(slot, "hero");
    slot->getTouchNode()->setTouchEnabled(false);
    // The click handler stays empty: onTouched takes the raw phases instead, since it has to
    // decide at the first one whether a drag may begin.
    engine::Widget* area = bindTouchArea("layout_touch", [] { });
    area->setTouchCallback([this](engine::Widget* sender, engine::TouchPhase phase) { onTouched(sender, phase); });
}

void UiHeroDeloyPanelListItem::reset()
{
    slot->clear();
    setSelected(false);
}

// What the id means depends on the mission: a hero type in the contest, shown with its common
// level and grade, a mercenary's key, or else a hero's id. The formation is kept by pointer for
// later touches and drags.
void UiHeroDeloyPanelListItem::showCandidate(const Formation& team, int id)
{
    formation = &team;
    slot->clear();
    slot->showHeroGroupInfo(team.mission != kContestMission);
    if (team.mission == kContestMission)
        setHeroWithParams(id, contest().commonLevel, contest().commonGrade, 0);
    else if (team.mission == kMercenaryMission)
        setMercenaryHeroKeyID(id);
    else
        setHeroID(id);
    showMarks(slot, marksInList(team, id));
}

void UiHeroDeloyPanelListItem::setHeroID(int id) { slot->setHeroID(id); }
void UiHeroDeloyPanelListItem::setMercenaryHeroKeyID(int key) { slot->setMercenarykeyID(key); }

void UiHeroDeloyPanelListItem::setHeroWithParams(int type, int level, int grade, int tactic)
{
    slot->setHeroWithParams(type, level, grade, tactic);
}

int UiHeroDeloyPanelListItem::getHeroID() const { return slot->getHeroID(); }
int UiHeroDeloyPanelListItem::getMercenaryHeroKeyID() const { return slot->getMercenarykeyID(); }
int UiHeroDeloyPanelListItem::getHeroType() const { return slot->getHeroType(); }
int UiHeroDeloyPanelListItem::getShownId() const { return shownId(slot); }

engine::Node* UiHeroDeloyPanelListItem::createDragObject()
{
    return createDragImage(slot, marksWhileDragged(*formation, getShownId()));
}

// Decides at the first phase whether the hero may be dragged; later phases go straight to
// followTouch. A hero who can't leave the list still gets his details shown, but followTouch isn't
// told of the beginning and a warning appears.
void UiHeroDeloyPanelListItem::onTouched(engine::Widget* area, engine::TouchPhase phase)
{
    if (phase != engine::TouchPhase::Began)
        return followTouch(area, phase);
    const int id = getShownId();
    if (id < 1)
        return;
    const bool mayGo = canLeaveList(*formation, id);
    if (mayGo)
        followTouch(area, phase);
    post(kShowHeroDetail, &id);
    if (!mayGo)
        showMessageWarn(kExhaustedText);
}

// --- The list

void UiDeployHeroList::onInit()
{
    // An index past the ids leaves the row as it was.
    bindList(rows, "list_heros", [this](UiHeroDeloyPanelListItem* row, int index) {
        if (index < std::ssize(ids))
            row->showCandidate(formation, ids[index]);
    });
    rows->getListView()->setTouchEnabled(false); // the buttons turn the pages
    bindPart(indicator, "indicator");
    indicator->setCap(kDotDistance);
    bindClick(btnLeft, "btn_left", [this] { jumpToListPage(std::max(page - 1, 0)); });
    // On the last page the target is the current page, so the jump just checks the buttons again.
    bindClick(btnRight, "btn_right", [this] { jumpToListPage(page + 1 < getPageCount() ? page + 1 : page); });
    bind(fntCountry, "fnt_selected_country");
    bind(fntGrade, "fnt_selected_grade");
    panel.popUps->bindFilter(UiHeroFilterPopUps::kCountry, [this](int country) { setSelHeroCountry(country); });
    panel.popUps->bindFilter(UiHeroFilterPopUps::kGrade, [this](int grade) { setSelHeroGrade(grade); });
}

// Without ids there are 0 pages; showIds turns that into page 0, and both buttons are hidden.
void UiDeployHeroList::reset()
{
    filter = {};
    ids.clear();
    showFilters();
    showIds();
}

// The motion stops before the rows go, since the recycler answers the container's moves and would
// fill rows again.
void UiDeployHeroList::freeRows()
{
    rows->getListView()->stopAutoScroll();
    rows->getListView()->getInnerContainer()->stopActionByTag(kTurnTag);
    rows->freeAllItem();
}

void UiDeployHeroList::setFrozen(bool isFrozen) { rows->getListView()->setScrollEnabled(!isFrozen); }

// The details stay with a selected hero. Without one they go to the first candidate, or are
// emptied when there is none.
void UiDeployHeroList::refreshHeroList()
{
    if (!formation.isInUse())
        return;
    freeRows();
    ids = listCandidates(formation, filter);
    showIds();
    if (panel.detail->getSelected() > 0)
        return;
    if (ids.empty())
        panel.detail->reset();
    else
        panel.refreshHeroInfo(ids.front());
}

void UiDeployHeroList::showIds()
{
    engine::ListView* view = rows->getListView();
    rows->setCount(static_cast<int>(ids.size()));
    view->setScrollBarEnabled(false);
    // The list may have shrunk since the page was chosen: when 20 of 21 ids are left there are (20
    // + 9) / 10 = 2 pages, so page 2 becomes page 1. The outer max catches the empty list, whose
    // last page would be -1.
    page = std::max(std::min(page, getPageCount() - 1), 0);
    indicator->setNumPages(getPageCount());
    indicator->setSelectedPage(page);
    // Moves at once, without the animation, and before updateView, so that the rows are filled for
    // the right page.
    view->setInnerContainerPosition({ static_cast<float>(-page * kPageWidth), view->getInnerContainerPosition().y });
    rows->updateView();
    checkPageButtonEnable();
}

// --- Filters

void UiDeployHeroList::setSelHeroCountry(int country)
{
    // exchange stores the new value and returns the old one; choosing the same entry again keeps
    // the page and the rows.
    if (std::exchange(filter.country, country) == country)
        return;
    showFilters();
    refreshHeroList();
}

void UiDeployHeroList::setSelHeroGrade(int grade)
{
    if (std::exchange(filter.grade, grade) == grade)
        return;
    showFilters();
    refreshHeroList();
}

// A label shows a general text while its filter lets everyone through. This also goes back to the
// first page, so it has to run before refreshHeroList places the container.
void UiDeployHeroList::showFilters()
{
    const auto show = [this](UiHeroFilterPopUps::Kind kind, int value, bool isAll, engine::BitmapText* label, int all) {
        setText(label, isAll ? gameText(all) : panel.popUps->getEntryText(kind, value));
        panel.popUps->markEntry(kind, value);
    };
    show(UiHeroFilterPopUps::kCountry, filter.country, filter.country == HeroFilter::kAllCountries, fntCountry,
        kCountryText);
    show(UiHeroFilterPopUps::kGrade, filter.grade, filter.grade == HeroFilter::kAllGrades, fntGrade, kGradeText);
    rewind();
}

// --- Pages

int UiDeployHeroList::getPageCount() const { return (static_cast<int>(ids.size()) + kRowsOnPage - 1) / kRowsOnPage; }

// The rows follow by themselves: the recycler hears every move of the container.
void UiDeployHeroList::jumpToListPage(int target)
{
    engine::Node* container = rows->getListView()->getInnerContainer();
    // A press during a running turn is ignored. The page changes as soon as the turn starts, so
    // the dots and buttons already show the target while the container still moves.
    if (target != page && !container->getActionByTag(kTurnTag)) {
        page = target;
        const engine::Vec2 place { static_cast<float>(-page * kPageWidth), container->getPositionY() };
        engine::Action* turn = engine::ease(engine::Ease::Out, engine::moveTo(kTurnSeconds, place), 2);
        turn->setTag(kTurnTag);
        container->runAction(turn);
        indicator->setSelectedPage(page);
    }
    checkPageButtonEnable();
}

void UiDeployHeroList::checkPageButtonEnable()
{
    btnLeft->setVisible(page > 0);
    btnRight->setVisible(page < getPageCount() - 1);
}
