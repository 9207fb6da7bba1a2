/*
 * Shows the season number, the leading camp and the days left of the cup. onShow reads the cup's
 * end time once and then starts a timer, which works out the remaining days from that stored
 * value.
 */
#include "Game/Ui/CountryWarSeasonPanel/UiCountryWarCupLoginPanel.h"

#include "Game/Data/CampNames.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/CountryWarSeasonPanel/CampStandings.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiCountryWarCupLoginPanel> kRegistration(kUiCountryWarCupLoginPanel);

static constexpr int kCampWithoutTitle = 7;

void UiCountryWarCupLoginPanel::bindMembers()
{
    bind(txtCamp, "txt_camp");
    bind(fntSeason, "fnt_session");
    bind(fntDays, "fnt_remain");
    bindClick("layout_touch", popPanel, kNoSound);
}

void UiCountryWarCupLoginPanel::onShow()
{
    playUiAnimation("animation0", false);
    setText(fntSeason, formatText(kSeasonFormat, countryWar().getCountryWarSeasonNo()));
    endTime = findCupTimes().end;
    everySecond(&UiCountryWarCupLoginPanel::refreshTimer);
    // The index counts from 0 and camp numbers from 1: index 6 is camp 7, whose name is shown
    // bare.
    const int leader = inCupOrder(listCampStandings()).front().index + 1;
    setText(txtCamp, leader == kCampWithoutTitle ? campName(leader) : formatText(kRealmFormat, campName(leader)));
}

void UiCountryWarCupLoginPanel::refreshTimer() { setText(fntDays, TimeUtils::formatTimeToDay(secondsUntil(endTime))); }
