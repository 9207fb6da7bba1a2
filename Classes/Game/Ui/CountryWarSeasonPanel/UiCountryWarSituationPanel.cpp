/*
 * Shows the player's total score and today's, a chart of the camps, and rows for eight camps and
 * three players. bindMembers gives each row its place; onShow subscribes and then sends the
 * request, and onSituation fills everything from the record that the player processor holds by
 * then. There is no timer, so the figures stay as they are until another answer arrives.
 */
#include "Game/Ui/CountryWarSeasonPanel/UiCountryWarSituationPanel.h"

#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/CountryWarSeasonPanel/CampRows.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/CountryWarSeasonPanel/UiCampRadar.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiCountryWarSituationPanel> kRegistration(kUiCountryWarSituationPanel);

void UiCountryWarSituationPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene,
        .open = kOpenPop,
        .close = kCloseAtOnce,
        .sheets = { "ui/guildPanel/guildPanelExt.plist", "ui/task/task.plist" } });
}

void UiCountryWarSituationPanel::bindMembers()
{
    bindClose();
    bind(txtTotal, "txt_self_zg");
    bind(txtToday, "txt_self_day_zg");
    hold(chart, keep(UiCampRadar::create(getRootNode(), "node_country_start", "node_country_end_%d", "spr_bg")));
    bindParts(campRows, "country_list_%d");
    bindParts(playerRows, "player_list_item_%d");
    for (int place = 0; place < std::ssize(campRows); ++place)
        campRows[place]->setItemIndex(place);
    for (int place = 0; place < std::ssize(playerRows); ++place)
        playerRows[place]->setItemIndex(place);
}

void UiCountryWarSituationPanel::onShow()
{
    // Subscribed before the request goes out, so the handler is in place however soon the answer
    // comes.
    observeAnswer(kCountrySituationArrived, &UiCountryWarSituationPanel::onSituation);
    player().requestCountrySituationRequest();
    beginWait();
}

void UiCountryWarSituationPanel::onSituation()
{
    const S2CCountrySituationResponse& situation = player().countrySituation;
    setText(txtTotal, situation.totalScore);
    setText(txtToday, situation.scoreToday);
    chart->draw(situation.evolutions);
    const CampStandings camps = inSituationOrder(listCampStandings());
    // The standings are read by place, so there must be one for each of the eight rows: place 2
    // shows camps[2].
    for (UiCountryWarSituationCountryItem* row : campRows)
        row->refreshUi(camps[row->getItemIndex()]);
    for (UiCountryWarSituationPlayerItem* row : playerRows)
        row->refreshUi();
}
