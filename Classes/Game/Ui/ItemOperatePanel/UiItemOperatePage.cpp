/*
 * Ties the bag's filters, its grid and the description of one item together. A chosen genre or
 * property kind is written to both the description and the grid, and then the grid makes its list
 * anew. The grid's choice comes back through setItemID(), which swaps grid and note as needed,
 * marks the cell and fills the description.
 */
#include "Game/Ui/ItemOperatePanel/UiItemOperatePage.h"

#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"
#include "Game/Ui/ItemOperatePanel/UiItemOperateInroduce.h"
#include "Game/Ui/ItemOperatePanel/UiItemOperateItemBag.h"
#include "Game/Ui/Screen.h"

// The tab after the genres stands for no genre filter; chooseGenre() turns it into -1.
static constexpr int kAllTab = kItemGenres;
static constexpr engine::Size kKindSize { 145, 35 };

void UiItemOperatePage::onInit()
{
    bindPart(bag, "node_bag");
    bindPart(introduce, "node_introduce");
    bindTabs(
        tabs, { "btn_weapon", "btn_homor", "btn_horse", "btn_book", "btn_all" }, [this](int tab) { chooseGenre(tab); });
    bind(filterBar, "node_select_type");
    bind(dropDown, "img_property_select");
    dropDown->setVisible(false);
    bind(imgChosenKind, "img_property_select_flag");
    bind(txtChosenKind, "txt_proper_tips");
    // Shows the opposite of the state held in the flag and flips the flag: false opens the
    // drop-down, true leaves it closed.
    bindClick("btn_property", [this] { dropDown->setVisible(!std::exchange(wasDropDownOpen, !wasDropDownOpen)); });
    bindClicks(txtKinds, kPropertyKindEntries, [this](int kind) {
        txtKinds[kind]->setContentSize(kKindSize);
        setItemPropertyKind(kind, true);
    });
    bind(imgEmpty, "img_no_equip");
    bindAll(txtEmpty, { "txt_no_equip", "txt_no_equip_special" });
}

/// Only once for a layout: the filters stay while other windows come and go.
void UiItemOperatePage::onShow()
{
    UiBindComponent::onShow();
    observe(kScreenTouched, &UiItemOperatePage::onTopTouchEvent);
    introduce->hide();
    tabs->select(kAllTab);
    bag->show();
}

/// The bag calls it each time that it has made its list.
void UiItemOperatePage::setItemID(int itemId)
{
    showBagOrNote();
    bag->setItemID(itemId);
    // An id of 0 leaves the description shown or hidden as it was. The -1 of an empty list finds
    // no item and hides it.
    if (itemId != 0)
        introduce->setVisible(static_cast<bool>(findHeldItem(itemId)));
    introduce->setItemID(itemId);
}

void UiItemOperatePage::chooseGenre(int tab)
{
    const int genre = tab == kAllTab ? -1 : tab;
    tabs->select(tab);
    introduce->hide();
    introduce->setFilterGeneType(genre);
    // The filter must be set before refreshPage(), which lists by it.
    bag->setItemGeneSelect(genre);
    bag->refreshPage();
}

void UiItemOperatePage::showBagOrNote()
{
    // The first looks at the whole bag, the second at the filtered list.
    const bool hasItems = itemBag().items.getCount() > 0, isListEmpty = bag->getListCount() == 0;
    bag->setVisible(!isListEmpty);
    imgEmpty->setVisible(isListEmpty);
    // Note 0 appears just when the bag holds nothing and the tab for all genres is chosen;
    // otherwise it is note 1.
    showOneOf(txtEmpty, hasItems || tabs->getSelected() != kAllTab ? 1 : 0);
    filterBar->setVisible(hasItems); // one that admits nothing must stay within reach
}

void UiItemOperatePage::setItemPropertyKind(int kind, bool showName)
{
    // A kind outside the entries moves no marker and sets no name, but still goes to the filters
    // below.
    if (kind >= 0 && kind < std::ssize(txtKinds)) {
        if (showName)
            setText(txtChosenKind, txtKinds[kind]->getString());
        imgChosenKind->setPosition(txtKinds[kind]->getPosition());
    }
    dropDown->setVisible(false);
    wasDropDownOpen = false;
    introduce->setFilterPropertyType(kind);
    bag->setItemPropertySelect(kind);
    bag->refreshPage();
}

/// Comes before the click on the drop-down's button, which must not open again what the same finger has closed.
void UiItemOperatePage::onTopTouchEvent(const engine::Vec2& location)
{
    // Read before the drop-down is closed. If it is open and the finger lands on its button, the
    // flag becomes true and the drop-down hides; the click then finds true and keeps it hidden. A
    // touch inside leaves it open, so that its entries can be clicked.
    wasDropDownOpen = dropDown->isVisible();
    if (!HelperUtils::getNodeWorldRect(dropDown).containsPoint(location))
        dropDown->setVisible(false);
}
