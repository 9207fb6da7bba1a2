/*
 * Shows three pages about the running event, one at a time, under a strip of tabs. bindMembers()
 * puts tabs and pages in the same order, and showPage() moves both, so a click and a reopening
 * take one path.
 */
#include "Game/Ui/VersusPanel/UiVersusCombatPanel.h"

#include "Game/Ui/Screen.h"
#include "Game/Ui/VersusPanel/Kinds.h"
#include "Game/Ui/VersusPanel/VersusCombatPages.h"

static const RegisterUi<UiVersusCombatPanel> kRegistration(kUiVersusCombatPanel);

void UiVersusCombatPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiVersusCombatPanel::bindMembers()
{
    bindClose();
    bindTabs(tabs, { "btn_tab_overview", "btn_tab_combat", "btn_tab_promote" }, [this](int tab) { showPage(tab); });
    hold(pages[0], bindPart<UiVersusCombatOverviewPage>("layout_overview"));
    hold(pages[1], bindPart<UiVersusCombatPage>("layout_combat"));
    hold(pages[2], bindPart<UiVersusCombatPromotePage>("layout_promote"));
}

// A negative selection is no index into the pages, so it counts as the first.
void UiVersusCombatPanel::onShow() { showPage(std::max(tabs->getSelected(), 0)); }

void UiVersusCombatPanel::onHide()
{
    // tabs is null until bindMembers() has run.
    if (tabs)
        tabs->select(0); // each showing begins with the first
}

void UiVersusCombatPanel::showPage(int tab)
{
    tabs->select(tab);
    showOneOf(pages, tab);
}
