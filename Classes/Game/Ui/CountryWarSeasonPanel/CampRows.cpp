/*
 * Fills the rows for camps and for the best players in the tables of standings. Rows start hidden,
 * as StandingRow::onInit hides them; showCounts reveals a camp's row along with the numbers that
 * both kinds of camp row share. Camp rows are handed their data, while a player's row looks up its
 * own entry by its index, so setItemIndex has to come before refreshUi.
 */
#include "Game/Ui/CountryWarSeasonPanel/CampRows.h"

#include "Game/Data/NationTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/Screen.h"

// Ordered by camp - 1, unlike the shared flag tables, which are read by the camp's own number.
static constexpr const char* kCampIcons[] = { "guildPanel/RP_Icon_Qi.png", "guildPanel/RP_Icon_Chu.png",
    "guildPanel/RP_Icon_Qin.png", "guildPanel/RP_Icon_Yan.png", "guildPanel/RP_Icon_Zhao.png",
    "guildPanel/RP_Icon_Wei.png", "guildPanel/RP_Icon_Han.png", "guildPanel/RP_Icon_Yue.png" };

void UiCountryWarSituationCountryItem::onInit()
{
    StandingRow::onInit();
    bind(txtCaptures, "txt_capture");
    bind(txtCantons, "txt_canton");
    bind(txtLevel, "txt_level");
    bind(txtEvolution, "txt_evolution");
    bind(imgCountry, "img_country");
}

void UiCountryWarSituationCountryItem::showCounts(const CampSituationInfo& camp)
{
    show();
    setText(txtCaptures, camp.captures);
    setText(txtCantons, camp.cantons);
    setText(txtEvolution, camp.evolution);
}

void UiCountryWarSituationCountryItem::refreshUi(const CampSituationInfo& camp)
{
    showCounts(camp);
    setText(txtLevel, camp.nationLevel);
    // The index is the camp - 1, so index 0 shows the flag of camp 1.
    showFrame(imgCountry, g_CommonCampFlagsSmall[camp.index + 1]);
}

void UiCountryWarSeasonCountryItem::onInit()
{
    // The base binds the labels that showCounts writes to, so it must run here too.
    UiCountryWarSituationCountryItem::onInit();
    bind(txtRank, "txt_ranking");
}

void UiCountryWarSeasonCountryItem::refreshUi(int rank, const CampSituationInfo& camp)
{
    showCounts(camp);
    setText(txtRank, rank);
    setText(txtLevel, nameOfRow<NationLevelConfig>(camp.nationLevel));
    showFrame(imgCountry, PictureTable(kCampIcons)[camp.index]);
}

void UiCountryWarSituationPlayerItem::onInit()
{
    StandingRow::onInit();
    bind(txtName, "txt_player");
    bind(txtPost, "txt_official");
    bind(txtPeerage, "txt_peerage");
    bind(txtScore, "txt_zg");
}

void UiCountryWarSituationPlayerItem::refreshUi()
{
    const auto& best = player().countrySituation.topPlayers;
    const int place = getItemIndex();
    // A row that was never given an index still has -1 and stays hidden, as does one beyond the
    // end of the list.
    if (place < 0 || place >= std::ssize(best))
        return;
    const TopPlayerEntry& entry = best[place];
    // The first row, place 0, shows only an entry with a player and rank 1. An unfilled or
    // misplaced entry hides the row.
    setVisible(entry.playerId >= 1 && entry.rank == place + 1);
    setText(txtName, entry.name);
    setText(txtScore, entry.valueC);
    setText(txtPeerage, nameOfRow<PeerageConfig>(entry.peerage));
    setText(txtPost, nameOfRow<OfficialTypeConfig>(entry.officialType));
}
