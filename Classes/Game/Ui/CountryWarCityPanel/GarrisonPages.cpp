/*
 * Runs two lists of a slot's defence queue: the whole of it, and the player's own part with the
 * button that sends a guard. Each page asks for its list in bindData(). The answer lies in the
 * shared country war state and sets the number of rows, which then read that state by index. After
 * troops have come or gone, the page asks again rather than editing the records.
 */
#include "Game/Ui/CountryWarCityPanel/GarrisonPages.h"

#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/GarrisonRows.h"

// --- The whole queue

void UiCountryWarCitySlotGarrasionListPage::onInit()
{
    // The city and slot are read when a row is filled, so bindData() must have set them before the
    // answer sets the count.
    bindList(rows, "list_items",
        [this](UiCountryWarCityGarrasionListItem* row, int index) { row->updateItemInfo(index, cityId, slotId); },
        { .gradual = true, .touchScale = 0.99f, .emptyNote = "node_blank_page" });
    HelperUtils::enableListViewScrollBar(rows->getListView());
    observeAnswer(kWholeDefenseArrived, &UiCountryWarCitySlotGarrasionListPage::onRecieveGuardListAll);
    observe(kWholeDefenseOutdated, &UiCountryWarCitySlotGarrasionListPage::onRequestPanel);
}

void UiCountryWarCitySlotGarrasionListPage::bindData(const S2CCountrySlotInfo& slot)
{
    cityId = slot.cityId;
    slotId = slot.slotId;
    beginWait();
    onRequestPanel();
}

void UiCountryWarCitySlotGarrasionListPage::onRecieveGuardListAll()
{
    rows->setCount(war::countRows(countryWar().wholeDefense));
}
void UiCountryWarCitySlotGarrasionListPage::onRequestPanel() const
{
    countryWar().requestSlotDefenseAllList(cityId, slotId);
}

// --- The player's own

void UiCountryWarCitySlotGarrasionOperatePage::onInit()
{
    using Page = UiCountryWarCitySlotGarrasionOperatePage;
    bindList(rows, "list_view_guard",
        [this](UiCountryWarCityGarrasionOperateListItem* row, int index) { fillRow(row, index); },
        { .gradual = true, .emptyNote = "node_blank_page" });
    HelperUtils::enableListViewScrollBar(rows->getListView());
    bindClick(btnGuard, "btn_guard", [this] { tryToGuard(); });
    bind(txtReady, "txt_guard");
    bind(txtCooldownTitle, "txt_title_garrasion_time");
    bind(txtCooldown, "txt_garrasion_time");
    observeAnswer(kSlotDefenseArrived, &Page::refreshPage);
    observe({ kDefenseDispatchAnswered, kDefenseWithdrawAnswered, kSlotWithdrawAnswered }, &Page::requestList);
    observe({ kSlotInfoArrived, kSlotChanged }, &Page::takeCurrentSlot);
    everySecond(&Page::showCooldown);
}

void UiCountryWarCitySlotGarrasionOperatePage::bindData(const S2CCountrySlotInfo& shown)
{
    slot = shown;
    // The shared record may still hold another slot's troops. It is emptied so that a refresh
    // before the answer cannot show them here.
    countryWar().slotDefense.garrison = {};
    countryWar().slotDefense.count = 0;
    rows->resize(0);
    showCooldown();
    beginWait();
    requestList();
}

void UiCountryWarCitySlotGarrasionOperatePage::requestList() const
{
    countryWar().requestSlotDefenseList(slot.cityId, slot.slotId);
}
void UiCountryWarCitySlotGarrasionOperatePage::refreshPage()
{
    rows->setCount(war::countRows(countryWar().slotDefense));
}

void UiCountryWarCitySlotGarrasionOperatePage::fillRow(UiCountryWarCityGarrasionOperateListItem* row, int index) const
{
    const SlotDefense& queue = countryWar().slotDefense;
    // A negative guard index means the garrison's row. A row past the end of the queue is left as
    // it is, since there is no record to read.
    if (const int guard = war::guardOfRow(queue, index); guard < 0)
        row->bindData(slot.cityId, slot.slotId, queue.garrison);
    else if (guard < queue.count)
        row->bindData(slot.cityId, slot.slotId, queue.guards[guard], guard);
}

void UiCountryWarCitySlotGarrasionOperatePage::takeCurrentSlot()
{
    // The copy has to be renewed before the two refreshes: the rows take their city and slot from
    // it, and the cooldown is worked out from it.
    slot = countryWar().slotInfo;
    refreshPage();
    showCooldown();
}

void UiCountryWarCitySlotGarrasionOperatePage::showCooldown()
{
    const int left = war::guardCooldown(slot);
    txtCooldownTitle->setVisible(left > 0);
    txtReady->setVisible(left <= 0);
    // This changes the button's look; a tap during the cooldown is answered by tryToGuard() with
    // the seconds left.
    btnGuard->setBright(left <= 0);
    setText(txtCooldown, left > 0 ? formatted("(%ds)", left) : "");
}

void UiCountryWarCitySlotGarrasionOperatePage::tryToGuard() const
{
    static constexpr int kCooldownFormat = 579;
    if (!war::world().isCountryWarStateDefenseable(slot.cityId))
        return;
    if (const int left = war::guardCooldown(slot); left > 0)
        showMessageWarnFormat(kCooldownFormat, left);
    else
        onBtnGuardClick();
}

// Without the city's info this ends silently, while a missing foothold is explained to the player.
// A guard can be formed from heroes encamped in this city; without them he is offered a move there
// first.
void UiCountryWarCitySlotGarrasionOperatePage::onBtnGuardClick() const
{
    if (!countryWar().getCountryCityInfoByCityId(slot.cityId) || !war::requireFoothold(slot.cityId, slot.slotId))
        return;
    if (war::hasEncampedHeroes(slot.cityId))
        war::openGuardFormation(slot);
    else
        war::offerMove(slot.cityId, 2, &war::canMoveInWar); // the queue and the slot
}
