/*
 * Shows the cup's dates, the time left, the zone and one row for each of eight camps. onShow
 * subscribes first and then requests the situation; its answer sets hasSituation and runs refresh,
 * which fills the texts and rows and stores the cup's end. The second tick then only recomputes
 * the time left from that stored end.
 */
#include "Game/Ui/CountryWarSeasonPanel/UiCountryWarSeasonPanel.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/CountryWarSeasonPanel/CampRows.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/store/Settings.h"

static const RegisterUi<UiCountryWarSeasonPanel> kRegistration(kUiCountryWarSeasonPanel);

static constexpr int kSeasonZoneFormat = 9;
static constexpr int kDatesFormat = 448;

void UiCountryWarSeasonPanel::loadUiTypeConfiguration()
{
    setStyle({ .stack = false, .adaptIPhoneX = true, .sheets = { "ui/guildPanel/guildPanel.plist" } });
}

void UiCountryWarSeasonPanel::bindMembers()
{
    endTime = -1;
    bindClose();
    bind(txtDates, "txt_season_last");
    bind(txtTimeLeft, "txt_season_left");
    bind(txtZone, "txt_zone");
    bind(fntSeason, "fnt_cur_season");
    bindParts(campRows, "country_list_%d");
    // Each row keeps its place, and refresh later uses it to pick the row's standing.
    for (int place = 0; place < std::ssize(campRows); ++place)
        campRows[place]->setItemIndex(place);
}

void UiCountryWarSeasonPanel::onShow()
{
    observeAnswer(kCountrySituationArrived, &UiCountryWarSeasonPanel::onSituation);
    observe(kSecondTick, &UiCountryWarSeasonPanel::refreshTimer);
    player().requestCountrySituationRequest();
    beginWait();
}

void UiCountryWarSeasonPanel::onSituation()
{
    hasSituation = true;
    refresh();
}

void UiCountryWarSeasonPanel::refresh()
{
    // Without an answer there are no standings to draw, and without a root node there are no
    // widgets to draw them in.
    if (!hasSituation || !getRootNode())
        return;
    const CampStandings camps = inSituationOrder(listCampStandings());
    // The row at place 0 gets rank 1 and camps[0], the one at place 7 gets rank 8 and camps[7].
    for (UiCountryWarSeasonCountryItem* row : campRows)
        row->refreshUi(row->getItemIndex() + 1, camps[row->getItemIndex()]);

    const CupTimes cup = findCupTimes();
    setText(fntSeason, formatText(kSeasonFormat, countryWar().getCountryWarSeasonNo()));
    setText(txtDates, formatText(kDatesFormat, cup.startText, cup.endText));
    setText(txtZone, formatText(kSeasonZoneFormat, engine::settings::getInt("ServerID")));
    endTime = cup.end;
    refreshTimer();
}

void UiCountryWarSeasonPanel::refreshTimer()
{
    if (hasSituation)
        setText(txtTimeLeft, TimeUtils::formatTimeWithDay(secondsUntil(endTime)));
}
