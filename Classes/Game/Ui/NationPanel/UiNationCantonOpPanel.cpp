/*
 * Lists the cities of canton kind that the player's camp holds, either those that are cantons or
 * those that are not, with the time since capture on each row. setType chooses the filter and the
 * frame, and refreshPanel copies the matching cities into seats, from which the list callback
 * fills the rows. A changed city or a canton opened with success rebuilds the list.
 */
#include "Game/Ui/NationPanel/UiNationCantonOpPanel.h"

#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/NationPanel/Cantons.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"

static const RegisterUi<UiNationCantonOpPanel> kRegistration(kUiNationCantonOpPanel);

static constexpr int kOpenRefusedFormat = 377;
static constexpr int kSecondsToSettle = 60; // after a capture

static int frameOf(int type) { return type == UiNationCantonOpPanel::kClosedCantons ? 0 : 5; }

static void onCantonOpenFailed(const int& cityId) { showCityTip(kOpenRefusedFormat, cityId); }

void UiNationCantonOpListItem::onInit()
{
    bindCanton("node_central_city_main", "node_central_city_%d", "node_player_capital");
    bind(txtHeldFor, "txt_capture_time");
    bind(barHeldFor, "bar_capture");
    barHeldFor->setPercent(0);
    for (const char* idle : { "btn_new", "btn_revoke" }) // cantons are made and given up in the administration
        bindClick(idle, [] { }, kNoSound);
    everySecond(&UiNationCantonOpListItem::refreshTimer);
}

void UiNationCantonOpListItem::refreshUi(int type, const CountryCity& seat)
{
    gotoFrameAndPause(frameOf(type));
    showCanton(seat);
    showDevelopment();
    refreshTimer();
}

void UiNationCantonOpListItem::showPeerage(UiPlayerItemCircle* portrait, int peerage) { portrait->setPeerage(peerage); }

void UiNationCantonOpListItem::refreshTimer()
{
    // The tick is registered in onInit, before refreshUi gives the row a city, so the id -1 stops
    // it here.
    if (getCityId() == -1)
        return;
    const int heldFor = nation::secondsSince(city.captureTime);
    setText(txtHeldFor, TimeUtils::formatTimeWithDay(heldFor));
    // The bar fills up as time passes: 15 seconds after the capture 45 of 60 remain, which is 75
    // percent, and the bar stands at 25. The subtraction runs in 64 bits so that no value of
    // heldFor overflows it.
    barHeldFor->setPercent(
        static_cast<float>(100 - percentOf(kSecondsToSettle - int64_t { heldFor }, kSecondsToSettle)));
}

void UiNationCantonOpPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .stack = false, .sheets = { nation::kSheet } });
}

void UiNationCantonOpPanel::bindMembers()
{
    bindClose();
    bindList(rows, "list_items",
        [this](UiNationCantonOpListItem* row, int index) {
            // seats may have shrunk, or been emptied by onClose, since the count was set.
            if (index < std::ssize(seats))
                row->refreshUi(listType, seats[index]);
        },
        { .gradual = true, .emptyNote = "node_blank" });
    HelperUtils::enableListViewScrollBar(rows->getListView());
    listType = kNoType;
}

void UiNationCantonOpPanel::onShow()
{
    observeAnswer(kCantonOpened, &UiNationCantonOpPanel::onCantonOpenSuccess);
    observeAnswer(kCantonOpenRefused, onCantonOpenFailed);
    observe(kCityChanged, &UiNationCantonOpPanel::refreshPanel);
}

void UiNationCantonOpPanel::setType(int type)
{
    if (!getRootNode())
        return;
    listType = type;
    gotoFrameAndPause(frameOf(type));
    refreshPanel();
}

void UiNationCantonOpPanel::refreshPanel()
{
    // A city change can arrive before setType has been called; with kNoType there is no filter to
    // apply yet.
    if (listType != kClosedCantons && listType != kOpenCantons)
        return;
    seats.clear();
    // The list type doubles as the wanted value of isCanton, 0 or 1.
    for (const CountryCity& city : countryWar().cities)
        if (city.cityKind == kCantonCity && city.holderCamp == nation::ownCamp() && city.isCanton == listType)
            seats.push_back(city);
    rows->setCount(static_cast<int>(seats.size()));
}

void UiNationCantonOpPanel::onCantonOpenSuccess(const int& cityId)
{
    showCityTip(kCantonOpenedFormat, cityId);
    refreshPanel();
}
