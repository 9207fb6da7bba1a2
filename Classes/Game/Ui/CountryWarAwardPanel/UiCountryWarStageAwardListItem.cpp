/*
 * Shows one row of a reward table, whose index stands for a stage, a post or a range of places,
 * depending on the type passed in. updateItemIndex must store the index before the refresh, which
 * reads it back to find the config row, decide whether the row applies to the player and pass the
 * row on to showAwardsOf. When a top list arrives, the refresh is repeated with the stored type,
 * because ranking rows are marked by the player's rank in that list.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarStageAwardListItem.h"

#include "Game/Data/NationScoreTables.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"

static constexpr const char* kStageTitles[] = { "countryWarAward/countryWarAward_title_stage0.png",
    "countryWarAward/countryWarAward_title_stage1.png", "countryWarAward/countryWarAward_title_stage2.png",
    "countryWarAward/countryWarAward_title_stage3.png", "countryWarAward/countryWarAward_title_stage4.png" };

void UiCountryWarStageAwardListItem::onInit()
{
    bind(imgOwn, "img_bg_own");
    bind(imgStage, "img_stage");
    bind(txtStage, "text_stage");
    bindParts(awards, "item_%d");
    showAwardsOf(nullptr);
    autoToRootSize();
    observeAnswer(kTopListArrived, [this] { refreshItemInfo(awardType); });
}

void UiCountryWarStageAwardListItem::updateItemIndex(int index, int type)
{
    setItemIndex(index);
    refreshItemInfo(type);
}

void UiCountryWarStageAwardListItem::refreshItemInfo(int type)
{
    awardType = type;
    const int index = getItemIndex();
    // Hidden first, since a type without a branch below, or a ranking index without a range, would
    // otherwise keep the mark of an earlier refresh.
    imgOwn->setVisible(false);
    showFrame(imgStage, type == kCampStageAwards ? PictureTable(kStageTitles)[index] : "");
    txtStage->setVisible(type != kCampStageAwards);

    if (type == kCampStageAwards) {
        const NationEntry* own = nations().getNationEntryByCamp(player().getCountryWarSide());
        imgOwn->setVisible(own && own->level == index);
        // The stage index counts from 0 but the award lookup from 1, so the row for stage 4 asks
        // for award 5.
        showAwardsOf(findStageAward(type, index + 1));
    } else if (type == kOfficialAwards) {
        const NationScoreAwardConfig* row = findStageAward(type, index);
        imgOwn->setVisible(player().attributes.officialType == index);
        setText(txtStage, row ? row->name : "");
        showAwardsOf(row);
    } else if (const std::optional<RankRange> range = type == kRankingAwards ? findRankRange(index) : std::nullopt) {
        showRange(*range);
    }
}

void UiCountryWarStageAwardListItem::showRange(const RankRange& range)
{
    imgOwn->setVisible(range.holds(player().topList.ownRank));
    setText(txtStage, range.label());
    showAwardsOf(range.row);
}

void UiCountryWarStageAwardListItem::showAwardsOf(const NationScoreAwardConfig* row)
{
    for (size_t slot = 0; slot < awards.size(); ++slot) {
        showAward(awards[slot],
            row ? AwardTriple { row->awardType[slot], row->awardParam[slot], row->awardCount[slot] } : AwardTriple {});
        if (row && awardType == kCampStageAwards) // a stage keeps its empty cells
            awards[slot]->show();
    }
}
