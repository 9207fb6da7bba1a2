/*
 * Runs the window in which one item is levelled up or advanced, and lets arrows walk to its
 * neighbours in the filtered bag. Both pages are given the item at once, so changing tabs just
 * switches visibility. The item and filters live in shown, from which refresh() feeds the pages
 * and nextItem() builds the list to walk; saved is a copy for a window that is restored.
 */
#include "Game/Ui/ItemOperatePanel/UiItemLevelUpPanel.h"

#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/HeroOperatePanel/GrowthWidgets.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/UiItemOperateAdvancePage.h"
#include "Game/Ui/ItemOperatePanel/UiItemOperateLevelUpPage.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiItemLevelUpPanel> kRegistration(kUiItemLevelUpPanel);

void UiItemLevelUpPanel::loadUiTypeConfiguration() { setStyle({ .hideWhenCovered = false, .adaptIPhoneX = true }); }

void UiItemLevelUpPanel::bindMembers()
{
    bindAll(levelUpCaptions, { "fnt_title_levelup", "txt_btn_lvlup_click", "txt_btn_advance_normal" });
    bindAll(advanceCaptions, { "fnt_title_advance", "txt_btn_advance_click", "txt_btn_lvlup_normal" });
    // Only the titles, first in each list, are hidden here; the button captions wait for
    // showPage() to sort them out.
    setAllVisible({ levelUpCaptions[0], advanceCaptions[0] }, false);
    bindPart(levelUpPage, "page_lvlup");
    bindPart(advancePage, "page_advance");
    // The names stand in the order of the Button enum, because the index given to the click
    // handler is compared with it and buttons[] is read by it.
    bindClicks(buttons, { "btn_close", "btn_ilvlup", "btn_iadvance", "btn_left", "btn_right" },
        [this](int button) { onClickedBtn(button); });
    showCopperAndGold(bindPart<UiResourceItemNode>("res_bar"));
    shown = {};
}

void UiItemLevelUpPanel::refresh()
{
    if (!getRootNode() || shown.itemId <= 0)
        return;
    levelUpPage->setItemID(shown.itemId);
    advancePage->setItemID(shown.itemId);
}

void UiItemLevelUpPanel::revertRunningData()
{
    // The filters go first: setItemID() sets the arrows from the filtered list, and the filter
    // setters do not update them.
    setGeneFilterType(saved.genre);
    setPropertyFilterType(saved.propertyKind);
    showAdvancePage();
    setItemID(saved.itemId);
}

void UiItemLevelUpPanel::setItemID(int itemId)
{
    shown.itemId = itemId;
    refresh();
    nextItem(0);
}

void UiItemLevelUpPanel::showPage(bool isLevelUp)
{
    if (!getRootNode())
        return;
    setAllVisible(levelUpCaptions, isLevelUp);
    setAllVisible(advanceCaptions, !isLevelUp);
    // The tab of the open page is disabled, so it cannot be chosen again.
    buttons[kLevelUpTab]->setEnabled(!isLevelUp);
    buttons[kAdvanceTab]->setEnabled(isLevelUp);
    levelUpPage->setVisible(isLevelUp);
    advancePage->setVisible(!isLevelUp);
}

void UiItemLevelUpPanel::nextItem(int step)
{
    if (!getRootNode())
        return;
    // The list is built anew for each step, so items gained, used up or reordered meanwhile are
    // taken into account. With a step of 0 the walk still sets the arrows, but the item stays and
    // the pages are not filled again.
    const std::vector<int> bag = listBag(shown.genre, shown.propertyKind);
    const std::optional<int> reached = walkWithArrows(bag, shown.itemId, step, buttons[kPrevious], buttons[kNext]);
    if (reached && step != 0) {
        shown.itemId = *reached;
        refresh();
    }
}

void UiItemLevelUpPanel::onClickedBtn(int button)
{
    if (button == kClose)
        popPanel();
    else if (button == kLevelUpTab || button == kAdvanceTab)
        showPage(button == kLevelUpTab);
    else if (button == kPrevious || button == kNext)
        nextItem(button == kNext ? 1 : -1);
}

void openItemLevelUp(int itemId)
{
    // Panels lying over this one are closed first, so that it is not opened beneath them. The item
    // is set after the page, and not at all if the panel could not be opened.
    closePanelsAbove(kUiItemLevelUpPanel);
    if (auto* window = openPanel(&UiItemLevelUpPanel::showLevelUpPage))
        window->setItemID(itemId);
}
