/*
 * Draws a building's two effects at this level and the next, together with the research that is
 * running. setBuildingType() stores the type, redraws and rebuilds the list, which gets rows for
 * the college alone; later news redraws everything but that list. refreshUi() first hides the
 * effect widgets, lets showEffects() reveal those that have data, and ends with refreshTimer(),
 * which can also run by itself to move the countdown on.
 */
#include "Game/Ui/BuildingPanel/ResearchPages.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/UiBuildingInfoComponent.h"
#include "Game/Ui/BuildingPanel/UiBuildingResearchItem.h"
#include "Game/Ui/MainPanel/CityWork.h"
#include "Game/Ui/Screen.h"

// As the limit counts bytes, a name in a script with several bytes to a letter keeps fewer
// letters.
static constexpr size_t kLongestSubjectName = 31; // bytes

void UiBuildingColleagePage::onInit()
{
    UiBuildingWorkPart::onInit();
    bindAll(titles, "txt_building_effect_title_%d");
    bindAll(icons, "img_building_effect_title_%d");
    bindAll(currentValues, "txt_building_current_effect_%d");
    bindAll(nextValues, "txt_building_next_effect_%d");
    bind(research, "layout_research_speedup");
    bind(txtResearch, "txt_research_desc");
    bind(txtResearchTime, "txt_research_left_time");
    bind(barResearch, "bar_research_trainning");
    bindClick("btn_research_speedup", speedUpResearch);
    bindClick("btn_research_cancel", [] {
        // Asked at the click, since the research may have ended after the button was drawn.
        if (homeCollege().isColleageStudying())
            cancelResearch();
    });
    bind(list, "listView");
    list->removeAllItems();
    list->setScrollBarEnabled(false);
}

void UiBuildingColleagePage::onShow()
{
    observe({ kWorksChanged, kBuildingChanged }, &UiBuildingColleagePage::refreshUi);
    followWork();
}

void UiBuildingColleagePage::setBuildingType(int type)
{
    buildingType = type;
    refreshUi();
    // Emptied for each type, so a page that goes from the college to another building keeps no
    // specialties.
    list->removeAllItems();
    if (type == kCollege)
        listSpecialties();
}

void UiBuildingColleagePage::listSpecialties()
{
    using Row = UiBuildingResearchListItem;
    const int count = allConfigs<SpecialtyConfig>().size();
    // The division rounds up, so a last row that is partly filled still counts: with 4 cells to a
    // row, 10 specialties give (10 + 3) / 4 = 3 rows. The last of them starts at 8 and updates two
    // cells.
    fillList<Row>(list, (count + Row::kCells - 1) / Row::kCells, [count](Row* row, int index) {
        const int first = index * Row::kCells;
        row->setName(formatted("list_item_%d", first)); // for the guides
        // Specialty ids are taken to run from 1 without gaps, hence the + 1 on an index that
        // starts at 0. Cells beyond the count are not updated.
        for (int cell = 0; cell < Row::kCells && first + cell < count; ++cell)
            row->updateItem(cell, first + cell + 1);
    });
}

void UiBuildingColleagePage::refreshUi()
{
    // showPercent() only ever reveals a label, so whatever the last building or level showed has
    // to be hidden first.
    for (int i = 0; i < kEffects; ++i)
        setAllVisible({ titles[i], icons[i], currentValues[i], nextValues[i] }, false);
    if (const BuildingEntry building = getBuilding(); findConfig<BuildingTypeConfig>(building.type)) {
        header->setBuildingType(buildingType, 0);
        showEffects(building.level);
    }
    refreshTimer();
}

/// Returns the effect; null, with the label left hidden, when the level has none in this slot.
static const BuildingEffectConfig* showPercent(engine::Text* label, const BuildingLevelConfig* level, int slot)
{
    const auto* effect = level ? findConfig<BuildingEffectConfig>(level->effectType[slot]) : nullptr;
    if (effect) {
        setText(label, formatted("+%d%%", level->effectValue[slot]));
        label->setVisible(true);
    }
    return effect;
}

// Title and icon come from the current level. The next value is looked up by itself, so a slot can
// show one without the other, and where the table has no row for level + 1 its label stays hidden.
void UiBuildingColleagePage::showEffects(int level)
{
    const auto* current = findConfig<BuildingLevelConfig>(buildingType, level);
    for (int slot = 0; current && slot < kEffects; ++slot) {
        if (const BuildingEffectConfig* effect = showPercent(currentValues[slot], current, slot)) {
            setText(titles[slot], effect->name);
            titles[slot]->setVisible(true);
            showFrame(icons[slot], effect->icon);
        }
        showPercent(nextValues[slot], findConfig<BuildingLevelConfig>(buildingType, level + 1), slot);
    }
}

void UiBuildingColleagePage::refreshTimer()
{
    UiBuildingWorkPart::refreshTimer();
    // The node's visibility doubles as the state: it is read back just below, and without running
    // research the texts and the bar are left as they were.
    research->setVisible(exists(getBuilding()) && homeCollege().isColleageStudying());
    if (!research->isVisible())
        return;
    barResearch->setPercent(homeCollege().getLeftReseachPercent());
    setText(txtResearchTime, TimeUtils::formatTime(homeCollege().getLeftResearchTime()));
    const GuildWorkEntry work = homeCollege().getColleageStudyinEntry();
    const auto* subject = findConfig<CollegeTreeConfig>(work.subjectId);
    // A subject without a row still gets its line, with the level but an empty name.
    const std::string_view name = subject ? engine::cutText(subject->name, kLongestSubjectName) : "";
    setText(txtResearch, formatText(kResearchFormat, work.targetLevel, name));
}

void UiBuildingColleagePage::onClickUpgrade()
{
    // At the highest level the click only warns. A building that doesn't exist yet gets neither a
    // warning nor an upgrade.
    const BuildingEntry building = getBuilding();
    const auto* type = findConfig<BuildingTypeConfig>(building.type);
    if (type && building.level >= type->levelMax)
        showMessageWarn("you have reach max level");
    else if (exists(building))
        UiBuildingWorkPart::onClickUpgrade();
}
