/*
 * Shows a ranking award: the camp's rank, the player's rank within it, what was won, and the eight
 * camps by score. showEntry and isEarned override the base class and read both ranks from the
 * entry's values. The flags and the chart use the same campScores, sorted for the flags and in the
 * record's own order for the chart.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardProcessPage.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardRankingPanel.h"
#include "Game/Ui/CountryWarSeasonPanel/UiCampRadar.h"
#include "Game/Ui/Screen.h"

static int campRankOf(const CountryAwardEntry& entry) { return entry.values[0]; }
static int ownRankOf(const CountryAwardEntry& entry) { return entry.values[1]; } // within the camp; 0 for none

void UiCountrywarAwardProcessPage::onInit()
{
    bindReceiveButton(kClickSound);
    // The entry is looked up at the touch, so the panel gets the award shown then; setAwardStyle
    // ignores a null one.
    bindClick("btn_detail", [this] { openPanel(&UiCountrywarAwardRankingPanel::setAwardStyle, findEntry()); });
    bind(txtCampRank, "txt_country_rank");
    bind(txtOwnRank, "txt_rank_incountry");
    bind(imgOwnCamp, "img_self_country");
    bindAll(campFlags, "img_country_%d");
    bindParts(awards, "item_%d");
    chart = keep(UiCampRadar::create(getRootNode(), "node_start", "node_end_%d", "img_bg_country_info"));
}

bool UiCountrywarAwardProcessPage::isEarned(const CountryAwardEntry& entry) const { return ownRankOf(entry) >= 1; }

void UiCountrywarAwardProcessPage::showEntry(CountryAwardEntry& entry)
{
    setText(txtCampRank, campRankOf(entry));
    setText(txtOwnRank, isEarned(entry) ? std::to_string(ownRankOf(entry)) : gameText(kNoneText));
    showFrame(imgOwnCamp, entry.camp != 0 ? g_CommonCampFlagsSmall[entry.camp] : "");
    showFirstAwards(awards, entry);
    showCampOrder(entry);
    // The chart is kept from one award to the next, so it is cleared before the new scores are
    // drawn.
    chart->clear();
    chart->draw(entry.campScores);
}

void UiCountrywarAwardProcessPage::showCampOrder(const CountryAwardEntry& entry)
{
    std::array camps { 1, 2, 3, 4, 5, 6, 7, 8 };
    // Camps count from 1 and scores from 0: if campScores[2] is the highest, camp 3 comes first
    // and campFlags[0] gets its flag.
    const auto scoreOf = [&entry](int camp) { return entry.campScores[camp - 1]; };
    sortBy(camps, [&](int camp) { return descending(scoreOf(camp)); });
    for (size_t place = 0; place < camps.size(); ++place) {
        showFrame(campFlags[place], g_CommonCampFlagsSmall[camps[place]]);
        if (auto* score = campFlags[place]->find<engine::Text>("txt_score"))
            setText(score, scoreOf(camps[place]));
    }
}
