/*
 * Runs the card exchange as two categories, a list of tabs read from a table, and pages that are
 * fetched when their tab opens. Control runs in one direction: choosing a category refills the tab
 * list, the refill opens the first tab, and opening a tab hides the pages before it shows the one
 * for its id. The page pointers record which tabs have been opened, so that results and outside
 * calls can pass over the others. A reconnection only sets a flag, and the next onShow sets up the
 * current page again.
 */
#include "Game/Ui/ChangeCardPanel/UiMilitaryPanel.h"

#include "Game/Data/AdaptOptions.h"
#include "Game/Data/PlayerTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ChangeCardPanel/CompositePages.h"
#include "Game/Ui/ChangeCardPanel/DeLevelPages.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardPage.h"
#include "Game/Ui/ChangeCardPanel/UiHeroDeGradeCardPage.h"
#include "Game/Ui/ChangeCardPanel/UiItemChangeCardPage.h"
#include "Game/Ui/ChangeCardPanel/UiItemDegreeCardPage.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/HeroOperatePanel/GrowthWidgets.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiMilitaryPanel> kRegistration(kUiMilitaryPanel);

UiMilitaryPanel* findMilitaryPanel() { return UiManager::getInstance()->getUi<UiMilitaryPanel>(kUiMilitaryPanel); }

void UiMilitaryCategoryItem::onInit()
{
    bind(txtCaption, "txt_select");
    bindTouchArea(btnTab, "btn_tab", [this] { callCopy(onClick, this); });
}

void UiMilitaryCategoryItem::setMilitaryInfo(int id, const std::string& caption)
{
    tabId = id;
    setText(txtCaption, caption);
}

// Disabling the button marks the open tab and also keeps it from being tapped a second time.
void UiMilitaryCategoryItem::setSelected(bool isSelected) { btnTab->setEnabled(!isSelected); }

// --- The panel ---

void UiMilitaryPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlurScene, .adaptIPhoneX = true }); }

void UiMilitaryPanel::bindMembers()
{
    bindClick("btn_close", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    const auto bindCategory = [this](const char* name, Category category) { // silent: its first tab sounds
        return bindClick(name, [this, category] { onSelectMilitaryType(category); }, kNoSound);
    };
    // The order must follow Category, because onSelectMilitaryType looks a button up by the
    // category's value: heroes at 0, items at 1.
    const std::vector buttons { bindCategory("btn_hero", kHeroCards), bindCategory("btn_equip", kItemCards) };
    hold(categories, keep(engine::make<UiTabs>(buttons)));
    bindPages(pages, "layout_pages");
    bind(tabList, "listview");
    tabList->setScrollBarEnabled(false);
    showCopperAndGold(bindPart<UiResourceItemNode>("res_bar"));
    // This comes last, since it selects a category button, fills the list and opens a page, and so
    // needs everything bound above.
    onSelectMilitaryType(kHeroCards);
}

void UiMilitaryPanel::adaptExtUiForIPhoneX()
{
    const AdaptOptions& options = *AdaptOptions::GetInst();
    if (!options.isIphoneXAdapt())
        return;
    engine::Node* corner = getWidget("node_RC");
    // The shift starts from the present position, so a second call would move the corner by the
    // same width again.
    corner->setPositionX(corner->getPositionX() - static_cast<float>(options.getIphoneXBoundWidth()));
}

void UiMilitaryPanel::onShow()
{
    observe(kChangeCardResultClosed, &UiMilitaryPanel::onChangeCardResult);
    observe(kReconnected, [this] { isOutdated = true; }); // an answer may have gone with the line
    // Reading the flag also clears it, so one reconnection causes one refresh. showPage is called
    // directly because the tab stays the same: there is no click sound and no row to mark anew.
    if (std::exchange(isOutdated, false))
        showPage(shownTab);
}

void UiMilitaryPanel::onClose()
{
    // Once the slots are null, clearDegradePage and onChangeCardResult do nothing. reveal fills a
    // slot again when its tab is next opened.
    m_pHeroChangePage = m_pHeroRebornPage = nullptr;
    m_pHeroCompositePage = nullptr;
    m_pHeroDeLevelPage = nullptr;
    m_pHeroDegradePage = nullptr;
    m_pItemLowChangePage = m_pItemHighChangePage = nullptr;
    m_pItemCompositePage = nullptr;
    m_pItemDeLevelPage = nullptr;
    m_pItemDegradePage = nullptr;
}

void UiMilitaryPanel::onSelectMilitaryType(int category)
{
    // Without a root node there are no widgets to work on, so the call is dropped and the category
    // is not stored either.
    if (!getRootNode())
        return;
    militaryType = category;
    if (categories->getButton(category))
        categories->select(category);
    refreshTabList();
}

void UiMilitaryPanel::refreshTabList()
{
    if (!getRootNode())
        return;
    // Open tabs of the current category, in the order in which the table yields them.
    std::vector<const MilitaryConfig*> tabs;
    for (const MilitaryConfig* tab : allConfigs<MilitaryConfig>())
        if (tab->militaryType == militaryType && tab->isOpen != 0)
            tabs.push_back(tab);
    fillList<UiMilitaryCategoryItem>(
        tabList, static_cast<int>(tabs.size()), [&](UiMilitaryCategoryItem* row, int index) {
            row->setMilitaryInfo(tabs[index]->id, tabs[index]->militaryName);
            // The id is read from the row at the moment of the tap, so the callback needs nothing
            // from tabs, a local that is gone by then.
            row->setClickedEvent([this](const UiMilitaryCategoryItem* tapped) { onClickedTab(tapped->getTabId()); });
        });
    // Without an open tab, -1 is passed on: showPage takes its default branch and all pages stay
    // hidden.
    onClickedTab(tabs.empty() ? -1 : tabs.front()->id);
}

void UiMilitaryPanel::onClickedTab(int tabId)
{
    if (!getRootNode())
        return;
    playSound(kClickSound);
    hideAllPages();
    shownTab = tabId;
    for (int index = 0; auto* row = rowAt<UiMilitaryCategoryItem>(tabList, index); ++index)
        row->setSelected(row->getTabId() == tabId);
    showPage(tabId);
}

void UiMilitaryPanel::hideAllPages()
{
    if (getRootNode())
        pages->hideAll();
}

// Fetches a page by its class and number and stores it in the slot, which from then on counts as
// opened. The number tells pages of one class apart; classes with a single page use the default 0.
template <class Page> Page* UiMilitaryPanel::reveal(Page*& slot, int number)
{
    slot = pages->get<Page>(number);
    slot->setVisible(true);
    return slot;
}

// Shows the page of a tab without hiding others, so a change of tab must go through hideAllPages
// first. An unknown id shows nothing.
void UiMilitaryPanel::showPage(int tabId)
{
    switch (tabId) {
    case kHeroChangeTab:
        return showHeroChange(m_pHeroChangePage, UiHeroChangeCardPage::kChange);
    case kHeroRebirthTab:
        return showHeroChange(m_pHeroRebornPage, UiHeroChangeCardPage::kRebirth);
    // Three tabs share one page and differ only in the type they pass: tab 5 gives 5 - 3 = 2.
    case kHeroCompositeTab:
    case kHeroCompositeTab + 1:
    case kHeroCompositeTab + 2:
        return reveal(m_pHeroCompositePage)->setCompositeType(tabId - kHeroCompositeTab);
    case kHeroDeLevelTab:
        return reveal(m_pHeroDeLevelPage)->clearPage();
    case kHeroDegradeTab:
        return reveal(m_pHeroDegradePage)->clearPage();
    case kItemLowChangeTab:
        return showItemChange(m_pItemLowChangePage, kLowChange);
    case kItemHighChangeTab:
        return showItemChange(m_pItemHighChangePage, kHighChange);
    case kItemCompositeTab:
    case kItemCompositeTab + 1:
    case kItemCompositeTab + 2:
        return reveal(m_pItemCompositePage)->setCompositeType(tabId - kItemCompositeTab);
    case kItemDeLevelTab:
        return reveal(m_pItemDeLevelPage)->clearPage();
    case kItemDegradeTab:
        return reveal(m_pItemDegradePage)->clearPage();
    default:
        return;
    }
}

// The page type also serves as the page number, so change and rebirth each ask for their own page
// of the same class. Unlike the item pages, these lose their choice whenever the tab is opened.
void UiMilitaryPanel::showHeroChange(UiHeroChangeCardPage*& slot, int pageType)
{
    reveal(slot, pageType)->clearPage();
    slot->setPanelType(pageType);
}

/// These pages keep their choice while another tab is open.
void UiMilitaryPanel::showItemChange(UiItemChangeCardPage*& slot, int pageType)
{
    reveal(slot, pageType)->setPageType(pageType);
}

void UiMilitaryPanel::clearDegradePage()
{
    if (m_pHeroDegradePage)
        m_pHeroDegradePage->clearPage();
}

// Empties the hero pages that have been opened for changing, rebirth and combining once the result
// window is closed. The other pages are left as they are.
void UiMilitaryPanel::onChangeCardResult()
{
    for (UiHeroChangeCardPage* page : { m_pHeroChangePage, m_pHeroRebornPage })
        if (page)
            page->clearPage();
    if (m_pHeroCompositePage)
        m_pHeroCompositePage->clearPage();
}
