/*
 * Lists the groups that can reach a city and sends the picked ones there. refresh builds one
 * sorted list, from which the rows, slot names and tick boxes are filled. A pick is a position in
 * that list and not an id, so it holds only while the order of the list does. Picks made by a row,
 * a slot or the buttons for all groups go through onGroupSelected, which ends in showPicks; send
 * finally turns the positions into group ids.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarMovePanel.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/CountryManager.h"
#include "Game/World/RoadFounder.h"
#include "engine/store/Settings.h"

static const RegisterUi<UiCountryWarMovePanel> kRegistration(kUiCountryWarMovePanel);

static constexpr const char* kShowsSlotsKey = "CountryWarMove_Bg_Enabled";
static constexpr const char* kOrderBoxes[]
    = { "check_box_fight_order", "check_box_coin_order", "check_box_strength_order" };

// The slots are shown until the player has chosen otherwise.
static bool showsSlots() { return engine::settings::getBool(kShowsSlotsKey, true); }

void UiCountryWarMovePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiCountryWarMovePanel::bindMembers()
{
    order = kCoinOrder;
    bindClose();
    bindClick(btnAll, "btn_all", [this] { pickAll(true); });
    bindClick(btnNone, "btn_all_not", [this] { pickAll(false); });
    bindClick("btn_team", [this] { toggleSlots(); });
    bindClick("btn_ok", [this] { send(0); });
    bindClick("btn_ok_0", [this] { send(1); });
    bind(txtCount, "txt_selected_hero_count");
    bind(txtTotal, "txt_xhnum");
    bind(txtCity, "txt_tishi_city");
    bindAll(orderBoxes, kOrderBoxes);
    for (const sort_type type : { kFightOrder, kCoinOrder, kStrengthOrder }) {
        // Choosing the order already in force does nothing, as setSortType would drop the picks.
        // The order's value is also the index into kOrderBoxes, so the two must stay in step.
        const auto choose = [this, type] {
            if (order != type)
                setSortType(type);
        };
        bindClick(std::string("layout_") + kOrderBoxes[type], choose, kNoSound);
    }
    bindSlots();
    bindList(rows, "list_heros", [this](UiCountryWarMoveHeroListItem* row, int position) { fillRow(row, position); },
        { .gradual = true, .emptyNote = "node_none_page" });
}

void UiCountryWarMovePanel::bindSlots()
{
    bind(imgSlots, "img_bg_teams");
    imgSlots->setVisible(showsSlots());
    for (int slot = 0; slot < kMaxSentGroups; ++slot) {
        const auto toggle = [this, slot] { onGroupSelected(slot, !isPicked(slot)); };
        bindClick(slotNames[slot], formatted("txt_team_%d", slot), toggle, kNoSound);
        bindCheckBox(slotBoxes[slot], formatted("check_box_%d", slot),
            [this, slot](bool isTicked) { isTicked ? onCheckBoxSelected(slot) : onCheckBoxUnSelected(slot); });
    }
}

void UiCountryWarMovePanel::onHide()
{
    order = kCoinOrder; // each showing begins with it
    if (rows)
        rows->getListView()->stopAutoScroll();
}

void UiCountryWarMovePanel::onClose()
{
    groups.clear();
    distances.clear();
    picked.clear();
}

void UiCountryWarMovePanel::setCityData(int targetCityId, int dispatchMode)
{
    cityId = targetCityId;
    mode = dispatchMode;
    // listGroups keeps the picks if the same groups come back in the same order, so those made for
    // an earlier city have to be dropped here.
    picked.clear();
    refresh();
}

void UiCountryWarMovePanel::setSortType(sort_type type)
{
    order = type;
    picked.clear();
    refresh();
}

void UiCountryWarMovePanel::refresh()
{
    // City, mode and order can be set before the panel has its nodes. They stay in the fields for
    // a later refresh.
    if (!getRootNode())
        return;
    for (int type = 0; type < std::ssize(orderBoxes); ++type)
        orderBoxes[type]->setSelected(type == order);
    if (cityId >= 0) {
        setText(txtCity, war::cityName(cityId));
        listGroups();
        rows->setCountFromTop(static_cast<int>(groups.size()));
    }
    imgSlots->setVisible(!groups.empty() && showsSlots());
    for (size_t slot = 0; slot < slotNames.size(); ++slot) {
        setAllVisible({ slotNames[slot], slotBoxes[slot] }, slot < groups.size());
        setText(slotNames[slot], slot < groups.size() ? war::groupName(groups[slot].record.groupId) : "");
    }
    showPicks();
}

/// The ticks stay as long as the list does.
void UiCountryWarMovePanel::listGroups()
{
    const auto listIds = [this] {
        std::vector<int> ids(groups.size());
        std::ranges::transform(groups, ids.begin(), [](const auto& group) { return group.record.groupId; });
        return ids;
    };
    const std::vector<int> before = listIds();
    groups = groupsThatReach(cityId);
    // Paths are searched for the coin order only, once per city and not once per group. The way
    // itself is not used, just the distance.
    if (order == kCoinOrder) {
        distances.clear();
        std::string way;
        for (const int city : encampedCitiesAround(cityId))
            distances.push_back({ city, RoadFounder::findShortPathByCitys(city, cityId, way) });
    }
    sortGroups(groups, order, distances);
    // Cut after sorting, so the groups that stay are the first ones in the chosen order. The slot
    // arrays have room for no more than this.
    groups.resize(std::min<size_t>(groups.size(), kMaxSentGroups));
    // The order counts too: with groups 7 and 9 listed and position 0 picked, a new list of 9 and
    // 7 would turn the pick of 7 into one of 9.
    if (listIds() != before)
        picked.clear();
}

void UiCountryWarMovePanel::fillRow(UiCountryWarMoveHeroListItem* row, int position) const
{
    if (position >= std::ssize(groups))
        return;
    row->setTarget(cityId, groups[position].cost);
    row->setInfo(groups[position].record, isPicked(position));
    row->showHeroes(groups[position].record, mode);
}

void UiCountryWarMovePanel::onGroupSelected(int position, bool on)
{
    if (position < 0 || position >= std::ssize(groups))
        return;
    // A position is held at most once; the count and the total cost in showPicks rely on that.
    if (!on)
        std::erase(picked, position);
    else if (!isPicked(position))
        picked.push_back(position);
    showPicks();
}

void UiCountryWarMovePanel::pickAll(bool on)
{
    for (int position = 0; position < std::ssize(groups); ++position)
        onGroupSelected(position, on);
}

void UiCountryWarMovePanel::showPicks()
{
    for (int slot = 0; slot < kMaxSentGroups; ++slot)
        slotBoxes[slot]->setSelected(isPicked(slot));
    // Only rows in view have an object; the others get their tick from fillRow. The call changes
    // just the look, so it does not lead back into onGroupSelected.
    for (UiCountryWarMoveHeroListItem* row : rows->getVisibleRows())
        row->handleCheckBoxWholeRowChange(isPicked(row->getItemIndex()) ? 1 : -1);
    int total = 0;
    for (const int position : picked)
        total += groups[position].cost;
    setText(txtCount, static_cast<int>(picked.size()));
    setText(txtTotal, total);
    // An empty list has as many picks as groups, namely none, and must not count as fully picked.
    const bool isAllPicked = !groups.empty() && picked.size() == groups.size();
    btnAll->setVisible(!isAllPicked);
    btnNone->setVisible(isAllPicked);
}

void UiCountryWarMovePanel::toggleSlots()
{
    imgSlots->setVisible(!imgSlots->isVisible());
    // Saved at once, so the choice holds for later showings as well.
    engine::settings::setBool(kShowsSlotsKey, imgSlots->isVisible());
    engine::settings::flush();
}

void UiCountryWarMovePanel::send(int modeWord)
{
    if ((mode != 1 && mode != 3) || !CountryManager::getInstance()->isCountryWarStateHeroMoveable(cityId))
        return;
    if (picked.empty())
        return showMessageWarn(kNothingPickedText);
    std::vector<int> groupIds;
    // Empties the picks while the loop runs over the old ones. The positions still fit, as groups
    // is not changed here, and the ids go out in the order of picking.
    for (const int position : std::exchange(picked, {}))
        groupIds.push_back(groups[position].record.groupId);
    beginWait();
    countryWar().requestMoveToCity(cityId, groupIds, modeWord);
    closeWithAniamtionIfPosssible();
}
