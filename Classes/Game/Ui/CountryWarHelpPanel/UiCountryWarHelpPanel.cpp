/*
 * Shows eight help pages behind tabs, one at a time, and leads the player to a place on the map
 * that suits the chosen one. selectedTab is the shared state: onClickedTab sets it, and goToAction
 * uses it to pick a row of kTopics. Until setHelpType or a tap chooses a tab, no page is visible
 * and the go buttons do nothing.
 */
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"

#include "Game/Assistance/SmartHandManager.h"
#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/loop/Director.h"

static const RegisterUi<UiCountryWarHelpPanel> kRegistration(kUiCountryWarHelpPanel);

namespace {

struct Topic {
    const char* page;
    const char* layout;
    bool (SmartHandManager::*findTarget)(SmartHandAction&);
    int guideId;
    int noTargetText;
};

// The rows follow the order of the Tab enum, because a tab number indexes this table as well as
// tabs and pages. A missing row would still compile and leave null pointers in the last one.
// Defending and quartering share a search and differ in guide and text.
constexpr Topic kTopics[UiCountryWarHelpPanel::kTabCount] = {
    { "page_dispatch_hero_help", "ui/countryWarHelpPanel/countryWarHelpDispatchHeroPage.csb",
        &SmartHandManager::checkDispatchHeros, 3010, 1434 },
    { "page_transfer_help", "ui/countryWarHelpPanel/countryWarHelpTransferPage.csb", &SmartHandManager::checkTransfer,
        3008, 1435 },
    { "page_attack_help", "ui/countryWarHelpPanel/countryWarHelpAttackPage.csb", &SmartHandManager::checkCapture, 3011,
        1437 },
    { "page_defend_help", "ui/countryWarHelpPanel/countryWarHelpDefendPage.csb", &SmartHandManager::checkGarrasion,
        3002, 1438 },
    { "page_quarter_help", "ui/countryWarHelpPanel/countryWarHelpQuarterPage.csb", &SmartHandManager::checkGarrasion,
        3003, 1473 },
    { "page_gather_help", "ui/countryWarHelpPanel/countryWarHelpGatherPage.csb", &SmartHandManager::checkGather, 3004,
        1431 },
    { "page_develop_help", "ui/countryWarHelpPanel/countryWarHelpDevelopPage.csb", &SmartHandManager::checkDevelop,
        3000, 1432 },
    { "page_bandit_help", "ui/countryWarHelpPanel/countryWarHelpBanditPage.csb", &SmartHandManager::checkBandit, 3005,
        1433 },
};

/// Each of them acts for the chosen tab.
constexpr const char* kGoButtons[]
    = { "btn_defense_guide", "btn_quarter_guide", "btn_develop_guide", "btn_dispatch_guide", "btn_transfer_guide",
          "btn_gather_guide", "btn_bandit_guide", "btn_turn_guide", "btn_capture_guide" };

/// False when the map has no place for it.
bool startGuide(const Topic& topic)
{
    SmartHandAction action;
    if (!std::invoke(topic.findTarget, SmartHandManager::getInstance(), action))
        return false;
    UiManager::getInstance()->closeNormalPanels();
    // The delay runs on the scene, since the panels have just been told to close, and the lambda
    // holds copies of both ids, so it needs neither action nor topic later.
    HelperUtils::performFuntionDelay( // the tap that asked for it ends first
        engine::Director::getInstance()->getRunningScene(),
        [targetId = action.targetId, guideId = topic.guideId] {
            TaskGuideManager::getInstance()->tryTriggerGuide(targetId, guideId);
        },
        0.01F, 0);
    return true;
}

} // namespace

void UiCountryWarHelpPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgDim,
        .open = kOpenPop,
        .close = kCloseAtOnce,
        .stack = false,
        .sheets = { "ui/countryWarHelpPanel/countryWarHelpPanel_2.plist" } });
}

void UiCountryWarHelpPanel::bindMembers()
{
    // onClickedTab ignores the tab that is already selected; without this reset, choosing the old
    // tab in a newly bound view would leave its page hidden.
    selectedTab = -1;
    bindClose();
    bindClick("layout_touch", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    for (const char* name : kGoButtons)
        bindClick(name, [this] { goToAction(); });
    bind(txtTitle, "txt_title");
    bind(listTabs, "list_guides");
    HelperUtils::enableListViewScrollBar(listTabs);
    HelperUtils::enableListViewScrollBar(getWidget<engine::ListView>("listview"));
    for (int tab = 0; tab < kTabCount; ++tab) {
        bindClick(tabs[tab], formatted("layout_tab_%d", tab), [this, tab] { onClickedTab(tab); }, kNoSound);
        bindPart(pages[tab], kTopics[tab].page, kTopics[tab].layout);
        pages[tab]->hide();
    }
}

void UiCountryWarHelpPanel::setHelpType(int type)
{
    if (!getRootNode() || type < 0 || type >= kTabCount)
        return;
    // If this tab is already chosen, onClickedTab returns early, but the list still jumps to it.
    onClickedTab(type);
    listTabs->jumpToItem(type, { 0, 0.5f }, { 0, 0.5f });
}

void UiCountryWarHelpPanel::onClickedTab(int tab)
{
    if (!getRootNode() || tab == selectedTab || tab < 0 || tab >= kTabCount)
        return;
    selectedTab = tab;
    // All pages are hidden and put back to frame 0 before one is shown, so the chosen page starts
    // from its beginning and the others do not play on unseen.
    for (int i = 0; i < kTabCount; ++i) {
        if (engine::Node* mark = tabs[i]->findByName("img_tab_selected"))
            mark->setVisible(i == tab);
        pages[i]->hide();
        pages[i]->gotoFrameAndPause(0);
    }
    const auto* name = tabs[tab]->find<engine::Text>("txt_tab_name");
    txtTitle->setString(name ? name->getString() : "");
    pages[tab]->show();
    pages[tab]->playUiAnimation("animation0", true);
}

void UiCountryWarHelpPanel::goToAction() const
{
    // A successful start has closed the panels, so the method returns without touching a member
    // again.
    if (selectedTab < 0 || startGuide(kTopics[selectedTab]))
        return;
    showMessageWarn(kTopics[selectedTab].noTargetText);
    if (selectedTab == kAttack) // he has no team there yet
        startGuide(kTopics[kDispatch]);
}
