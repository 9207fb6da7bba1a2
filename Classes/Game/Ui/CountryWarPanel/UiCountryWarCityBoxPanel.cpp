/*
 * Fills the panel from two tables: the city's name comes from its own row, the awards from the row
 * of the award table that has style 2 and the box's level as its number.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarCityBoxPanel.h"

#include "Game/Data/NationScoreTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiCountryWarCityBoxPanel> kRegistration(kUiCountryWarCityBoxPanel);

void UiCountryWarCityBoxPanel::bindMembers()
{
    bind(fntCity, "txt_city_name_info");
    bindClick("btn_close", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    bindParts(awards, "award_comp_%d");
    setAllVisible(awards, false);
}

void UiCountryWarCityBoxPanel::refreshUi(int cityId, int boxLevel)
{
    static constexpr int kTitleFormat = 400;
    static constexpr int kCityBoxStyle = 2;
    if (!getRootNode())
        return;
    // An unknown city leaves the title as it was, and the awards are still looked up.
    if (const auto* city = findConfig<CityConfig>(cityId))
        setText(fntCity, formatText(kTitleFormat, city->name));
    for (const NationScoreAwardConfig* row : allConfigs<NationScoreAwardConfig>()) {
        if (row->awardStyle != kCityBoxStyle || row->awardNumber != boxLevel)
            continue;
        for (size_t i = 0; i < awards.size(); ++i)
            showAward(awards[i], { row->awardType[i], row->awardParam[i], row->awardCount[i] });
        // The first row that matches wins. Without a match the cells stay as they were, hidden
        // after bindMembers().
        return;
    }
}
