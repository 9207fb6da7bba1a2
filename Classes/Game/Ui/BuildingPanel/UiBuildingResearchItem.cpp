/*
 * Shows the specialties of the college as cells, each opening the tech tree of its own specialty.
 * updateItem fills a cell and makes it visible, and the second tick then keeps the research mark
 * in step with the running subject.
 */
#include "Game/Ui/BuildingPanel/UiBuildingResearchItem.h"

#include "Game/Data/CollegeTables.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/UiBuildingTechTreePanel.h"
#include "Game/Ui/BuildingPanel/UiResearchingMark.h"
#include "Game/Ui/Screen.h"

void UiBuildingResearchItem::onInit()
{
    bindPart(mark, "anim_researching");
    bindTouchArea(
        "layoutTouch", [this] { openPanel(&UiBuildingTechTreePanel::setSpecialtyType, specialtyType); }, kClickSound);
    observe(kSecondTick, &UiBuildingResearchItem::refreshTimer);
    hide();
}

void UiBuildingResearchItem::updateItem(int specialty)
{
    const auto* config = findConfig<SpecialtyConfig>(specialty);
    if (!config)
        return;
    // Set before refreshTimer below, which compares it with the specialty under research.
    specialtyType = config->id;
    setText(getWidget<engine::BitmapText>("txt_tech_name"), config->name);
    auto* icon = getWidget<engine::ImageView>("img_icon");
    showFile(icon, config->icon);
    HelperUtils::setAliasTexParameters(icon);
    show();
    refreshTimer();
}

void UiBuildingResearchItem::refreshTimer()
{
    // The running subject leads to its specialty through the tree table; when no row is found the
    // mark is hidden.
    const auto* subject = findConfig<CollegeTreeConfig>(homeCollege().getColleageStudyinEntry().subjectId);
    mark->setVisible(subject && subject->specialty == specialtyType);
}

void UiBuildingResearchListItem::updateItem(int index, int specialty)
{
    // An index outside 0 to 3 is ignored.
    if (index >= 0 && index < kCells)
        cells[index]->updateItem(specialty);
}
