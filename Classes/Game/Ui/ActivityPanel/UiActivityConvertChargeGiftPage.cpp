/*
 * Lists the running exchange recipes and asks for an exchange when a row's button is clicked. The
 * page passes each recipe to a row, which keeps only its id, and a click sends that id after
 * starting the wait.
 */
#include "Game/Ui/ActivityPanel/UiActivityConvertChargeGiftPage.h"

#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/UiActivityItem.h"
#include "Game/Ui/Screen.h"

// Cells 0 to 3 hold what is given up; this last one is told to draw itself as the product.
static constexpr int kProductCell = 4;

void UiActivityConvertItem::onInit()
{
    // Reads activityId at the click, so it uses the recipe of the latest refresh.
    const auto exchange = [this] {
        beginWait();
        activities().requestNewActivityAwardRecieve(activityId);
    };
    bindTouchArea("btn_exchange", exchange, kClickSound);
    bindParts(cells, "awarditem_%d");
    setAllVisible(cells, false);
    autoToRootSize();
}

void UiActivityConvertItem::refreshUi(const NewActivityConfig& recipe)
{
    activityId = recipe.id;
    for (int cell = 0; cell < std::ssize(cells); ++cell)
        cells[cell]->showAward(awardOf(recipe, cell), cell == kProductCell);
}

void UiActivityConvertChargeGiftPage::onInit()
{
    bindRichText(description, "txt_desc_desc");
    bindPlainList("listItems");
}

void UiActivityConvertChargeGiftPage::refreshUi(bool animate)
{
    const std::vector<const NewActivityConfig*> recipes = runningSteps(kActivityExchange);
    fillList<UiActivityConvertItem>(list, static_cast<int>(recipes.size()),
        [&recipes](UiActivityConvertItem* row, int index) { row->refreshUi(*recipes[index]); });
    showDescription(description, kActivityExchange);
    presentList(animate);
}
