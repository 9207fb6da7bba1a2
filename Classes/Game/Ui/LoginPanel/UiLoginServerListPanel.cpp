/*
 * Keeps two list views in step: tabs holds the groups, and choosing one of them rebuilds rows with
 * the zones of that group. Position 0 in tabs stands for the player's own zones, and the positions
 * after it stand for tens cut out of the login's zone list, the highest ten first. refresh()
 * rebuilds both lists from the LoginProcessor and shows the default zone in view. The choice of a
 * zone arrives as the message kZoneChosen, and here it does no more than close the panel.
 */
#include "Game/Ui/LoginPanel/UiLoginServerListPanel.h"

#include "Game/Framework/BlurNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/LoginPanel/ZoneItems.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiLoginServerListPanel> kRegistration(kUiLoginServerListPanel);

static constexpr int kGroup = 10; // zones a tab
static constexpr float kTouchScale = 0.95f;

static const LoginProcessor& login() { return *LoginProcessor::sharedLoginProcessor(); }

void UiLoginServerListPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiLoginServerListPanel::bindMembers()
{
    bind(view.name, "txt_zoneName");
    bind(view.number, "txt_zoneno");
    bindAll(view.states, "img_zoneState_%d");
    bindClick("btn_close", [this] { close(); });
    bind(tabs, "list_zoneList");
    bind(rows, "list_zoneInfoList");
    tabs->setItemTouchScale(kTouchScale);
    tabs->setScrollBarEnabled(false);
    rows->setScrollBarEnabled(false);
    // Other events of the list are dropped, so the sound and the rebuilding of the rows wait until
    // the selection has ended.
    tabs->setItemCallback([this](engine::ListView* list, engine::ListView::ItemEvent event) {
        if (event != engine::ListView::kSelectionEnded)
            return;
        playSound(kClickSound);
        onClickZoneItem(list->getSelectedIndex());
    });
}

void UiLoginServerListPanel::onShow()
{
    observe(kZoneChosen, &UiLoginServerListPanel::onClickZoneInfoItem);
    if (BlurNode* blur = GameManager::getInstance()->getBlurNode())
        blur->addBlurNode(UiManager::getInstance()->getUi(kUiLoginPanel), false);
}

void UiLoginServerListPanel::refresh()
{
    updateZoneItem();
    initOwnZoneList();
}

// refresh() builds the tabs anew, so none of them has to outlive the hiding.
void UiLoginServerListPanel::onHide() { tabs->removeAllItems(); }

void UiLoginServerListPanel::onClose()
{
    if (BlurNode* blur = GameManager::getInstance()->getBlurNode())
        blur->removeBlurNode(UiManager::getInstance()->getUi(kUiLoginPanel));
}

void UiLoginServerListPanel::initOwnZoneList()
{
    if (const ZoneItem* zone = findDefaultZone())
        view.show(*zone);
    else
        view.clear();
}

// --- Tabs

int UiLoginServerListPanel::getZoneItemCount() const { return (login().zoneCount + kGroup - 1) / kGroup; }
// With 23 zones this is 3; with 20 it is 0, although the last group is then full.
int UiLoginServerListPanel::getZoneItemCol() const { return login().zoneCount % kGroup; }

void UiLoginServerListPanel::updateZoneItem()
{
    tabs->removeAllItems();
    updateOwnZoneItem();
    // With 23 zones the tabs are 21 to 23, 11 to 20 and 1 to 10, in this order. The numbers are
    // counted from 1 and are meant for the label; the zone list itself counts from 0.
    for (int group = getZoneItemCount(); group > 0; --group)
        addTab(group, (group - 1) * kGroup + 1, std::min(group * kGroup, login().zoneCount));
    tabs->doLayout();
    tabs->jumpToTop();
    // Without own zones tab 0 would open empty, so the first group is chosen instead. If there are
    // no zones at all, position 1 does not exist: no tab is marked and the rows stay empty.
    onClickZoneItem(login().ownZoneCount > 0 ? 0 : 1);
}

void UiLoginServerListPanel::updateOwnZoneItem() { addTab(0, 0, 0); }

void UiLoginServerListPanel::addTab(int index, int from, int to)
{
    UiLoginServerZoneItem* tab = UiLoginServerZoneItem::create();
    tab->setZoneItemInfo(index, from, to);
    tab->setNewFlagVisible(index == 1); // the group that the list ends with
    tabs->appendItem(tab);
}

// The argument is a position in tabs, not the group number given to addTab(): with 23 zones,
// position 1 is group 3.
void UiLoginServerListPanel::onClickZoneItem(int chosen)
{
    for (int i = 0; i < tabs->getItemCount(); ++i)
        static_cast<UiLoginServerZoneItem*>(tabs->getItem(i))->setSelected(i == chosen);
    updateZoneInfoItem(chosen);
}

// --- Zones of a tab

/// The zones of a group of ten, from its end: their indices in the zone list.
static std::vector<int> zonesOfGroup(int groups, int tab)
{
    // Turns the position of the tab back into a range. With 23 zones in 3 groups, tab 1 begins at
    // 20 and yields 22, 21, 20; tab 3 begins at 0 and yields 9 down to 0. The lower bound keeps a
    // tab beyond the groups from giving a negative index.
    const int begin = std::max(groups - tab, 0) * kGroup;
    std::vector<int> zones;
    for (int index = std::min(begin + kGroup, login().zoneCount) - 1; index >= begin; --index)
        zones.push_back(index);
    return zones;
}

// Own zones are stored by id, while the rows take indices in the zone list, so each id is
// translated. The order of ownZones is kept.
static std::vector<int> ownZones()
{
    std::vector<int> zones;
    for (int i = 0; i < login().ownZoneCount; ++i)
        zones.push_back(login().getZoneIdxbyId(login().ownZones[i].iid));
    return zones;
}

void UiLoginServerListPanel::updateZoneInfoItem(int tab)
{
    rows->removeAllItems();
    const std::vector<int> zones = tab == 0 ? ownZones() : zonesOfGroup(getZoneItemCount(), tab);
    // Two zones share a row: three zones make one full row and one whose second item is never
    // given an index.
    for (size_t i = 0; i < zones.size(); i += 2) {
        UiLoginServerZoneInfoItemSet* row = UiLoginServerZoneInfoItemSet::create();
        row->getItem(0)->setAreaInfoItemIndex(zones[i]);
        if (i + 1 < zones.size())
            row->getItem(1)->setAreaInfoItemIndex(zones[i + 1]);
        rows->appendItem(row);
    }
    rows->doLayout();
    rows->jumpToTop();
}

void UiLoginServerListPanel::onClickZoneInfoItem() { close(); }
