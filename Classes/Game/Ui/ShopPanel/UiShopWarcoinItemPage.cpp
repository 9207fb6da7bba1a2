#include "Game/Ui/ShopPanel/UiShopWarcoinItemPage.h"

#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/HandBookPanel/UiHandBookItemGetWayPanel.h"
#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/UiShopWarcoinPanel.h"
#include "Game/Ui/ShopPanel/WarcoinRules.h"

static constexpr int kAllTab = 0;
static constexpr int kTabGenres[] = { -1, 0, 1, 3, 2 }; // the books' button stands before the horses'

// --- A cell

void UiShopWarcoinItemSingleItem::onInit()
{
    bind(imgIcon, "head");
    bind(imgRarity, "img_degree");
    bind(imgVip, "img_viplevel");
    bind(txtName, "txt_name");
    getWidget("img_viplevel_bg")->setVisible(false);
    selectEffect.init(getWidget("effect_selected"), kSelectEffectLayout);
    engine::Widget* area = bindTouchArea("touch", [this] {
        if (const auto* panel = findOpenPanel<UiShopWarcoinPanel>()) {
            playSound(kClickSound);
            panel->getItemPage()->setItemType(itemType);
        }
    });
    area->addTouchEventListener([this](engine::Widget*, engine::TouchPhase phase) { playPressAnimation(phase); });
}

void UiShopWarcoinItemSingleItem::onHide()
{
    UiBindComponent::onHide();
    setSelected(false);
}

void UiShopWarcoinItemSingleItem::setItemType(int type)
{
    itemType = type;
    const auto* item = findConfig<ItemConfig>(type);
    if (!item)
        return hide();
    showFile(imgIcon, item->icon);
    showFrame(imgRarity, g_ItemRarityRes[item->degree - 1]);
    showFrame(imgVip, item->vip > 0 ? formatted("common/TY_PIC_Item_v%d.png", item->vip) : "");
    setText(txtName, item->name);
}

void UiShopWarcoinItemSingleItem::setSelected(bool selected)
{
    if (selected)
        selectEffect.play(true);
    else
        selectEffect.stop();
}

void UiShopWarcoinItemListItem::onClose()
{
    for (UiShopWarcoinItemSingleItem* cell : cells)
        cell->setSelected(false);
}

// --- The page

void UiShopWarcoinItemPage::onInit()
{
    bindGrid(grid, "list_items", [this](UiShopWarcoinItemSingleItem* cell, int index) {
        cell->setItemType(listed[index]);
        cell->setSelected(listed[index] == currentType);
    });
    HelperUtils::enableListViewScrollBar(grid->getListView());
    bindTabs(tabs, { "btn_all", "btn_wu", "btn_kai", "btn_shu", "btn_ma" }, [this](int tab) { onClickedTab(tab); });
    details = keep(make<UiItemDetails>(getBoundNode(), ""));
    bindClick("btn_getway", [this] {
        if (currentType >= 0)
            openPanel(&UiHandBookItemGetWayPanel::setPieceType, currentType);
    });

    bind(dropDown, "img_property_select");
    dropDown->setVisible(false);
    bind(imgChosenKind, "img_property_select_flag");
    bind(fntChosenKind, "txt_proper_tips");
    bindClick("btn_property", [this] { dropDown->setVisible(!std::exchange(wasDropDownOpen, !wasDropDownOpen)); });
    bindClicks(kinds, kPropertyKindEntries, [this](int kind) { setItemPropertyKind(kind, true); });
    imgChosenKind->setPosition(kinds.back()->getPosition());
}

void UiShopWarcoinItemPage::onShow()
{
    UiBindComponent::onShow();
    observe(kScreenTouched, &UiShopWarcoinItemPage::onTopTouchEvent);
    onClickedTab(kAllTab);
}

void UiShopWarcoinItemPage::onHide()
{
    UiBindComponent::onHide();
    stopObserving();
}

void UiShopWarcoinItemPage::onClickedTab(int tab)
{
    if (tab == tabs->getSelected())
        return;
    tabs->select(tab);
    currentType = -1;
    refreshPage();
    grid->getListView()->jumpToTop();
}

void UiShopWarcoinItemPage::setItemPropertyKind(int kind, bool showsTitle)
{
    if (kind < 0 || kind >= std::ssize(kinds))
        return;
    if (showsTitle)
        setText(fntChosenKind, kinds[kind]->getString());
    dropDown->setVisible(false);
    wasDropDownOpen = false;
    if (std::exchange(propertyKind, kind) == kind)
        return;
    imgChosenKind->setPosition(kinds[kind]->getPosition());
    refreshPage();
}

void UiShopWarcoinItemPage::onTopTouchEvent(const engine::Vec2& point)
{
    wasDropDownOpen = dropDown->isVisible();
    if (!HelperUtils::getNodeWorldRect(dropDown).containsPoint(point))
        dropDown->setVisible(false);
}

void UiShopWarcoinItemPage::refreshPage()
{
    const int tab = tabs->getSelected();
    listed = listItemCatalogue(tab >= 0 && tab < std::ssize(kTabGenres) ? kTabGenres[tab] : -1, propertyKind);
    grid->setCount(static_cast<int>(listed.size()));
    if (std::ranges::count(listed, currentType) == 0)
        setItemType(listed.empty() ? -1 : listed.front());
}

void UiShopWarcoinItemPage::setItemType(int type)
{
    if (std::exchange(currentType, type) == type)
        return;
    if (const auto* item = findConfig<ItemConfig>(type))
        details->showItem(*item);
    for (const UiShopWarcoinItemListItem* row : grid->getVisibleRows())
        for (UiShopWarcoinItemSingleItem* cell : row->cells)
            cell->setSelected(cell->getShow() && cell->getItemType() == type);
}
