/*
 * Draws one tab of the task window from a table of texts and icon pairs. The category given to
 * setTaskType picks the table row, and setSelected then switches background, icon and label
 * together.
 */
#include "Game/Ui/TaskPanel/UiTaskCategoryItem.h"

#include "Game/Ui/Screen.h"

// The row number is the category, so the order must match UiTaskPanel::Category: row 2, for
// example, is kDailyTasks.
static constexpr struct {
    int text;
    const char* icons[2];
} kCategories[] = {
    { 1323, { "task/Task_Icon_award_normal.png", "task/Task_Icon_award_click.png" } },
    { 1022, { "task/Task_Icon_peerage_normal.png", "task/Task_Icon_peerage_click.png" } },
    { 1020, { "task/Task_Icon_richang_normal.png", "task/Task_Icon_richang_click.png" } },
    { 1124, { "task/task_icon_score_info_normal.png", "task/task_icon_score_info_click.png" } },
    { 1442, { "task/Task_Icon_country_award_normal.png", "task/Task_Icon_country_award_click.png" } },
};

void UiTaskCategoryItem::onInit()
{
    bindAll(backgrounds, { "img_normal", "img_selected" });
    bindAll(icons, { "img_icon_normal", "img_icon_selected" });
    bindAll(labels, { "txt_normal", "txt_select" });
    bind(imgTip, "img_tip");
    imgTip->setVisible(false);
    autoToRootSize();
}

void UiTaskCategoryItem::setTaskType(int category)
{
    // Stored and named before the range check, so a tab with an unknown category still answers
    // getTaskType.
    taskType = category;
    setName(formatted("task_category_%d", category));
    if (category < 0 || category >= std::ssize(kCategories))
        return;
    for (size_t look = 0; look < icons.size(); ++look) {
        setText(labels[look], gameText(kCategories[category].text));
        icons[look]->ignoreContentAdaptWithSize(true);
        showFrame(icons[look], kCategories[category].icons[look]);
    }
    setSelected(false);
}

void UiTaskCategoryItem::setSelected(bool isSelected)
{
    // The flag serves as an index: false shows element 0, true element 1.
    showOneOf(backgrounds, isSelected);
    showOneOf(icons, isSelected);
    showOneOf(labels, isSelected);
}
