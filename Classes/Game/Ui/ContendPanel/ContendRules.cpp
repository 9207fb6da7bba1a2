/*
 * Turns contest states and places into texts, pictures and award bands.
 */
#include "Game/Ui/ContendPanel/ContendRules.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/VersusTables.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/Common/Cells/CellPictures.h"

std::string contendStateText(int state)
{
    static constexpr int kIdleText = 1203; // the others follow it
    // The text numbers follow the order of the enum: state 2 reads 1205. A new state needs its
    // text at the matching number.
    return state >= kContendIdle && state <= kContendScheduled ? gameText(kIdleText + state) : "";
}

std::string_view contenderStatePicture(int state)
{
    // In the order of ContenderState; the empty entries keep the later pictures at their index.
    static constexpr const char* kPictures[] = {
        "img_contend_player_state_none.png",
        "img_contend_player_state_wait.png",
        "img_contend_player_state_dispatch.png",
        "img_contend_player_state_deployed.png",
        "img_contend_player_state_fighting.png",
        "", // won
        "", // lost
        "img_contend_player_state_cancel.png",
        "img_contend_player_state_leave.png",
    };
    return PictureTable(kPictures)[state];
}

/// A row's ranking is the worst place of its band.
const ContendRankingConfig* findRankingBand(int ranking)
{
    // Goes from the last row to the first, so rankings must rise with the rows. With rows for 1, 3
    // and 10, place 5 passes 10, is beyond 3 and gets the row for 10. Place 12 gets it too, as
    // next is still null at the last row. Place 0 matches nothing.
    const ContendRankingConfig* next = nullptr; // the band behind the row
    for (int row = ConfigManager::sharedConfigManager()->getConfigSizeByGenre(ContendRankingConfig::kGenre); row > 0;
        --row) {
        const auto* band = findConfigByRow<ContendRankingConfig>(row);
        if (band && ranking == band->ranking)
            return band;
        if (band && ranking > band->ranking && next)
            return next;
        next = band;
    }
    return nullptr;
}

std::string rankingRangeText(const ContendRankingConfig& band)
{
    const auto* before = findConfig<ContendRankingConfig>(band.id - 1);
    // A band starts one place after the row before it: after 10, a row for 20 gives "11 - 20".
    // After 3, a row for 4 holds one place and gives "4".
    if (before && band.ranking > before->ranking + 1)
        return formatted("%d - %d", before->ranking + 1, band.ranking);
    return std::to_string(band.ranking);
}
