/*
 * Tests heroes against a chosen country, grade and soldier kind, and runs the pop-up lists in
 * which these are chosen. bindFilter ties a button, its list and its entries together; a click on
 * an entry closes the lists and passes its value on. onScreenTouched has to run before the click
 * of the same touch, because toggle relies on what was open at that moment.
 */
#include "Game/Ui/Common/Parts/HeroFilter.h"

#include "Game/Data/HeroTables.h"
#include "Game/Framework/User.h"
#include "Game/Ui/Screen.h"

static constexpr const char* kSoldierEntries[] = { "txt_soldiers_JiaShi", "txt_soldiers_JiShi", "txt_soldiers_QiShi",
    "txt_soldiers_GongBing", "txt_soldiers_all" };

// Indexed by Kind, so the rows must keep its order. Entries count up from firstValue: the third
// country has value 3, the third grade value 2.
static constexpr struct {
    const char* button;
    const char* popUp;
    const char* mark;
    std::span<const char* const> entries;
    int firstValue;
} kFilters[] = {
    { "btn_country", "img_country_select", "img_country_select_flag", kCountryEntries, 1 },
    { "btn_grade", "img_grade_select", "img_grade_select_flag", kGradeEntries, 0 },
    { "btn_soldiers", "img_soldiers_select", "img_soldiers_select_flag", kSoldierEntries, 0 },
};

HeroFilter HeroFilter::ofRoster()
{
    return { user().getHeroListCountryTab(), user().getHeroListQualityTab(), user().getHeroListSoldierTab() };
}

// A type without a config row is refused even when all three choices are set to all.
bool HeroFilter::admits(int heroType) const
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    return hero && admits(hero->camp, hero->degree, hero->kind);
}

bool HeroFilter::admits(int camp, int degree, int kind) const
{
    return (country == kAllCountries || country == camp) && (grade == kAllGrades || grade == degree)
        && (soldiers == kAllSoldiers || soldiers == kind);
}

void UiHeroFilterPopUps::onInit()
{
    if (!findWidget("top_layout")) {
        catcher = keep(engine::Widget::create()); // nobody sees it
        return;
    }
    bindTouchArea(catcher, "top_layout", [] { });
    // A drag closes the lists but keeps the catcher until the touch ends or is cancelled.
    catcher->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) {
        if (phase == engine::TouchPhase::Moved)
            setAllVisible(popUps, false);
        else if (phase != engine::TouchPhase::Began)
            hideAll();
    });
    hideCatcher();
}

void UiHeroFilterPopUps::bindFilter(Kind kind, const std::function<void(int)>& onChosen)
{
    // The click handler keeps a reference to this element, so it must not move in memory
    // afterwards.
    Filter& filter = filters[kind];
    bind(filter.popUp, kFilters[kind].popUp);
    bind(filter.mark, kFilters[kind].mark);
    addPopUp(filter.popUp);
    bindClick(kFilters[kind].button, [this, &filter] { toggle(filter.popUp); });
    int value = kFilters[kind].firstValue;
    for (const char* name : kFilters[kind].entries) {
        bindClick(filter.entries.emplace_back(), name, [this, onChosen, value] {
            // Closes first, so onChosen already finds the lists hidden.
            hideAll();
            onChosen(value);
        });
        ++value;
    }
}

engine::Text* UiHeroFilterPopUps::findEntry(Kind kind, int value) const
{
    const auto& entries = filters[kind].entries;
    // For countries, value 1 gives place 0, while value 0 gives -1 and so no entry; markEntry then
    // leaves the mark where it was.
    const int place = value - kFilters[kind].firstValue;
    return place >= 0 && place < std::ssize(entries) ? entries[place] : nullptr;
}

void UiHeroFilterPopUps::markEntry(Kind kind, int value)
{
    if (const engine::Text* entry = findEntry(kind, value))
        filters[kind].mark->setPosition(entry->getPosition());
}

std::string UiHeroFilterPopUps::getEntryText(Kind kind, int value) const
{
    const engine::Text* entry = findEntry(kind, value);
    return entry ? entry->getString() : std::string();
}

void UiHeroFilterPopUps::addPopUp(engine::Node* popUp)
{
    popUps.push_back(popUp);
    popUp->setVisible(false);
}

void UiHeroFilterPopUps::toggle(engine::Node* popUp)
{
    // The touch that leads to this click may already have hidden the list, so visibility alone
    // would reopen it. The remembered list counts as open too, and is forgotten after one use.
    const bool wasOpen = std::exchange(openAtTouch, nullptr) == popUp || popUp->isVisible();
    hideAll();
    setAllVisible({ popUp, catcher }, !wasOpen);
}

void UiHeroFilterPopUps::hide(Kind kind) { filters[kind].popUp->setVisible(false); }
void UiHeroFilterPopUps::hideCatcher() { catcher->setVisible(false); }

void UiHeroFilterPopUps::hideAll()
{
    setAllVisible(popUps, false);
    hideCatcher();
}

void UiHeroFilterPopUps::onScreenTouched()
{
    const auto open = std::ranges::find_if(popUps, &engine::Node::isVisible);
    openAtTouch = open == popUps.end() ? nullptr : *open;
}

// Leaves the catcher as it is, unlike hideAll.
void UiHeroFilterPopUps::hideOutside(engine::Vec2 worldPoint)
{
    for (engine::Node* popUp : popUps)
        if (popUp->isVisible() && !HelperUtils::getNodeWorldRect(popUp).containsPoint(worldPoint))
            popUp->setVisible(false);
}
