/*
 * Shows the catalogue panel, with one page for heroes and one for items, of which one is visible
 * at a time. Tab clicks and calls from outside through onClickedBtn() both end in onSelTabBtn(),
 * which sets the tab and the visibility together.
 */
#include "Game/Ui/ShowBookPanel/UiShowBookPanel.h"

#include "Game/Ui/Screen.h"
#include "Game/Ui/ShowBookPanel/Kinds.h"
#include "Game/Ui/ShowBookPanel/UiShowBookHeroPage.h"
#include "Game/Ui/ShowBookPanel/UiShowBookItemPage.h"

static const RegisterUi<UiShowBookPanel> kRegistration(kUiShowBookPanel);

enum { kHeroTab, kItemTab };

void UiShowBookPanel::loadUiTypeConfiguration() { setStyle({ .hideWhenCovered = false, .adaptIPhoneX = true }); }

void UiShowBookPanel::bindMembers()
{
    bindClose();
    bindPart(heroPage, "page_hero");
    bindPart(itemPage, "page_item");
    bindTabs(tabs, { "btn_hero", "btn_item" }, [this](int tab) { onSelTabBtn(tab); });
    // Comes last because it uses the tabs and both pages.
    onSelTabBtn(kHeroTab);
}

void UiShowBookPanel::onClickedBtn(int button)
{
    // Without a root node the pages are not there to be switched.
    if (!getRootNode())
        return;
    if (button == kCloseButton)
        popPanel();
    else if (button == kHeroButton || button == kItemButton)
        onSelTabBtn(button == kHeroButton ? kHeroTab : kItemTab);
}

void UiShowBookPanel::onSelTabBtn(int tab)
{
    tabs->select(tab);
    heroPage->setVisible(tab == kHeroTab);
    itemPage->setVisible(tab == kItemTab);
}
