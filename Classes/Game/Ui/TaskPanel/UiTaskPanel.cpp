/*
 * Runs the task window: a column of category tabs and the page that belongs to the chosen one.
 * Both a tap on a tab and a call from outside go through refreshPanelByTaskType, which stores the
 * category, marks its tab and lets showPage bring up the page. The tabs are built once in
 * bindMembers, before onShow needs them. Their tips are worked out anew from RedDotManager at each
 * showing and whenever one of the observed messages comes in.
 */
#include "Game/Ui/TaskPanel/UiTaskPanel.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/MallTables.h"
#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/TaskRecords.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardCheckPage.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardPage.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiDailyTaskPage.h"
#include "Game/Ui/TaskPanel/UiNationPeerageTaskPage.h"
#include "Game/Ui/TaskPanel/UiTaskCategoryItem.h"
#include "Game/Ui/TaskPanel/UiTaskIncomePage.h"

static const RegisterUi<UiTaskPanel> kRegistration(kUiTaskPanel);

// Says whether a tab wears its tip. The income category falls to the default, so its tab never
// does.
static bool isDue(int category)
{
    const RedDotManager* dots = RedDotManager::getInstance();
    switch (category) {
    case UiTaskPanel::kPeerageTasks:
        return dots->isPeerageTaskEnable();
    case UiTaskPanel::kDailyTasks:
        return dots->isDailyTaskEnable();
    case UiTaskPanel::kCountryWarAwards:
        return dots->isCountryWarTaskEnable();
    case UiTaskPanel::kAwardCheck:
        return dots->isCountrywarCheckTipsEnable();
    default:
        return false;
    }
}

// The first match in table order wins when several offers cost the same prop; null means that none
// does.
static const MallAwardConfig* findOfferFor(int propId)
{
    for (const MallAwardConfig* offer : allConfigs<MallAwardConfig>())
        if (offer->consumeParam == propId)
            return offer;
    return nullptr;
}

void UiTaskPanel::loadUiTypeConfiguration()
{
    setStyle({ .adaptIPhoneX = true,
        .delayNewGuide = true,
        .sheets = { "ui/task/task.plist", "ui/guildPanel/guildPanel.plist", "ui/nation/nation.plist",
            "ui/guildPanel/guildPanelExt.plist", "ui/countryWarAward/countryWarAward.plist" } });
}

void UiTaskPanel::bindMembers()
{
    // Set before anything is shown, because onShow opens the page of whatever category is stored
    // here.
    selectedCategory = kDailyTasks;
    bindClose();
    bindClick("btn_help", [this] { openHelp(); });
    bindPages(pages, "node_pages");
    bind(listCategory, "list_category");
    listCategory->setScrollBarEnabled(false);
    listCategory->setItemTouchScale(0.95f);
    onRowChosen(listCategory, [this](int index) {
        if (auto* tab = rowAt<UiTaskCategoryItem>(listCategory, index)) {
            // A tap names no prop, so 0 is passed and the exchange page is not told which offer to
            // show.
            refreshPanelByTaskType(tab->getTaskType(), 0);
            // Puts the row back to full size after the touch scale of 0.95 set above.
            tab->setScale(1);
        }
    });
    refreshCategory(); // once: a guide may point at a tab
}

void UiTaskPanel::onShow()
{
    onRefreshCategoryTips();
    refreshPanelByTaskType(selectedCategory, 0);
    observeAnswer(kNationScoreChanged);
    observe({ kPlayerAttributesChanged, kPropsChanged, kSeasonAwardReceived, kGuildTaskAwarded, kGuildSignedIn,
                kBuildingLevelUp, kBuildingOrdered, kPeerageTasksArrived, kPeerageRaised, kRecommendedTaskChanged },
        &UiTaskPanel::onRefreshCategoryTips);
}

void UiTaskPanel::refreshCategory()
{
    if (!getRootNode())
        return;
    // Tabs are added in category order, so a tab's place in the list equals its category.
    // refreshPanelByTaskType and onRefreshCategoryTips both look tabs up that way.
    fillList<UiTaskCategoryItem>(
        listCategory, kCategoryCount, [](UiTaskCategoryItem* tab, int category) { tab->setTaskType(category); });
    onRefreshCategoryTips();
}

void UiTaskPanel::onRefreshCategoryTips()
{
    for (int category = 0; category < kCategoryCount; ++category)
        if (auto* tab = rowAt<UiTaskCategoryItem>(listCategory, category))
            tab->setTipsVisible(isDue(category));
}

void UiTaskPanel::refreshPanelByTaskType(int category, int awardId)
{
    if (!getRootNode())
        return;
    // Stored first, even for a category that has no tab; in that case no tab is marked and the
    // page on view stays.
    selectedCategory = category;
    for (int place = 0; place < kCategoryCount; ++place)
        if (auto* tab = rowAt<UiTaskCategoryItem>(listCategory, place))
            tab->setSelected(place == category);
    if (const auto* tab = rowAt<UiTaskCategoryItem>(listCategory, category))
        showPage(tab->getTaskType(), awardId);
}

/// Steps of the new player's guide point into these pages, and can begin once the page is there.
template <class Page> Page* UiTaskPanel::showGuidedPage()
{
    // Must be asked before show, which leaves the page in place: afterwards find would succeed
    // every time and the guide would not be triggered. A second visit to the same page therefore
    // triggers nothing.
    const bool isNew = !pages->find<Page>();
    Page* page = pages->show<Page>();
    if (isNew)
        triggerNewGuide();
    return page;
}

void UiTaskPanel::showPage(int category, int awardId)
{
    switch (category) {
    case kIncome:
        pages->show<UiTaskIncomePage>();
        break;
    case kPeerageTasks:
        showGuidedPage<UiNationPeerageTaskPage>();
        break;
    case kDailyTasks:
        pages->show<UiDailyTaskPage>();
        break;
    case kCountryWarAwards:
        showGuidedPage<UiCountrywarAwardPage>();
        break;
    // Takes kAwardCheck, the one category without a case of its own.
    default: {
        auto* exchange = showGuidedPage<UiCountrywarAwardCheckPage>();
        // Zero means that no prop was named. It is tested before the search, since an offer whose
        // consumeParam is 0 would otherwise match. Without an offer the page is left as show gave
        // it.
        if (const MallAwardConfig* offer = awardId != 0 ? findOfferFor(awardId) : nullptr)
            exchange->refreshPage(offer->style);
    }
    }
}

std::string UiTaskPanel::getSelectedTaskTypeName() const
{
    // Asks the list for its own selected row, not selectedCategory, so a category opened by code
    // does not change the answer. Without a root node the list is not touched.
    const engine::Widget* tab = getRootNode() ? listCategory->getItem(listCategory->getSelectedIndex()) : nullptr;
    return tab ? tab->getName() : "";
}

void UiTaskPanel::openHelp() const
{
    static constexpr int kTasksPage = 1, kWarAwardsPage = 2;
    openPanel(
        &UiGameBookPanel::setUiKind, kUiTaskPanel, selectedCategory == kCountryWarAwards ? kWarAwardsPage : kTasksPage);
}
