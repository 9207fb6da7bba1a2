/*
 * Offers the props for a group of needed resources, tab by tab. attachDynamicResGroup fills the
 * groups, by which tabOf finds the tab of a resource and onClickedTab the resource of a tab.
 * refreshSelectTab then selects the tab and builds the rows. The answer to a used prop redraws the
 * rows where they stand, and closing empties the groups, so the next opening needs a group again.
 */
#include "Game/Ui/Common/Resources/UiResourcePropPanel.h"

#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/Common/Resources/UiDynamicResourceItem.h"
#include "Game/Ui/Common/Resources/UiResourcePropListItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiResourcePropPanel> kRegistration(kUiResourcePropPanel);

static constexpr DynamicResourceEntry kForageWithoutNeed { 2, 0, -1 };
static constexpr int kMiddleIcon = 1;

void UiResourcePropPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiResourcePropPanel::bindMembers()
{
    bindClick("btn_close", [this] {
        close();
        post(kResourcePropsClosed);
    });
    bindTabs(tabs, { "tab_btn_0", "tab_btn_1", "tab_btn_2", "tab_btn_3", "tab_btn_4" },
        [this](int tab) { onClickedTab(tab); });
    bindAll(icons, "img_res_icon_%d");
    bindParts(needLines, "res_item_%d");
    bind(list, "listView");
    list->removeAllItems();
    for (int tab = 0; tab < kTabs; ++tab) {
        tabs->getButton(tab)->setVisible(false);
        needLines[tab]->setDisableAddBtn(true); // it would lead here
    }
}

void UiResourcePropPanel::onShow() { observeAnswer(kPropUsedAtOnce, &UiResourcePropPanel::refreshItems); }

void UiResourcePropPanel::attachDynamicResGroup(std::vector<DynamicResourceEntry> group)
{
    if (!getRootNode())
        return;
    groups = std::move(group);
    groups.push_back(kForageWithoutNeed);
    // The cut keeps tab numbers within the arrays of kTabs. Two needs and forage make three
    // groups, so the last two buttons stay hidden.
    groups.resize(std::min<size_t>(groups.size(), kTabs));
    for (int tab = 0; tab < kTabs; ++tab)
        tabs->getButton(tab)->setVisible(tab < std::ssize(groups));
    for (int tab = 0; const DynamicResourceEntry& entry : groups) {
        needLines[tab]->setEconomy(entry.type, entry.param, entry.need, false);
        HelperUtils::setImageIconByRes(entry.type, entry.param, icons[tab++], kMiddleIcon);
    }
}

/// -1 for none. Where forage is needed it has two tabs, which only the need tells apart.
int UiResourcePropPanel::tabOf(int type, int param, int need) const
{
    int found = -1;
    for (int tab = 0; tab < std::ssize(groups); ++tab)
        if (groups[tab].type == type && groups[tab].param == param && (found < 0 || groups[tab].need == need))
            found = tab;
    return found;
}

void UiResourcePropPanel::refreshSelectTab(int type, int param, int need)
{
    if (!getRootNode())
        return;
    // A resource outside the group leaves the tabs alone and still gets its props listed.
    if (const int tab = tabOf(type, param, need); tab >= 0)
        tabs->select(tab);
    std::vector<int> propIds = propsGiving(type, param);
    // The id settles ties: if 5 and 7 are held three times and 8 not at all, the order is 5, 7, 8.
    sortBy(propIds, [](int propId) { return std::tuple(descending(heldProps(propId)), propId); });
    fillPropList(list, propIds, need);
}

void UiResourcePropPanel::onClickedTab(int tab)
{
    if (tab >= 0 && tab < std::ssize(groups))
        refreshSelectTab(groups[tab].type, groups[tab].param, groups[tab].need);
}

void UiResourcePropPanel::refreshItems()
{
    // Rows keep prop, need and place even when a prop has run out, so nothing moves under the
    // finger.
    for (int index = 0; auto* row = rowAt<UiResourcePropListItem>(list, index); ++index)
        row->doRefresh();
}
