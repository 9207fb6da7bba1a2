/*
 * Lists the bands of the contest ranking with their awards, one row for each configured band. The
 * panel takes its row count from the table, and each row looks up its band by index;
 * showBandAwards() also serves the hall.
 */
#include "Game/Ui/ContendPanel/UiContendRankingAwardPanel.h"

#include "Game/Data/VersusTables.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/ContendPanel/ContendRules.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiContendRankingAwardPanel> kRegistration(kUiContendRankingAwardPanel);

// A null band still passes through the three cells with empty triples, so that a reused cell does
// not keep old awards.
void showBandAwards(const std::array<UiAwardItem*, 3>& cells, const ContendRankingConfig* band)
{
    for (size_t i = 0; i < cells.size(); ++i)
        showAward(cells[i],
            band ? AwardTriple { band->awardType[i], band->awardParam[i], band->awardCount[i] } : AwardTriple {});
}

void UiContendRankingAwardListItem::onInit()
{
    bindParts(awards, "award_item_%d");
    autoToRootSize();
}

void UiContendRankingAwardListItem::refreshUi(int index)
{
    static constexpr int kLastMedal = 3, kFramesOfMedal = 5;
    // Rows count from 0 and table ids from 1, so the ids must run without gaps.
    const auto* band = findConfig<ContendRankingConfig>(index + 1);
    const bool hasMedal = band && band->ranking <= kLastMedal;
    auto* txtRange = getWidget<engine::Text>("txt_ranking_range");
    // Places 1, 2 and 3 stand at frames 5, 10 and 15; others use frame 0 and the written range.
    gotoFrameAndPause(hasMedal ? band->ranking * kFramesOfMedal : 0);
    getWidget("img_bg")->setVisible(index % 2 == 1);
    txtRange->setVisible(!hasMedal);
    setText(txtRange, band ? rankingRangeText(*band) : "");
    showBandAwards(awards, band);
}

void UiContendRankingAwardPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .stack = false, .adaptIPhoneX = true });
}

void UiContendRankingAwardPanel::bindMembers()
{
    bindClose();
    bindList(rows, "list_items", [](UiContendRankingAwardListItem* row, int index) { row->refreshUi(index); },
        { .gradual = true, .touchScale = 0.95f });
    rows->setCount(ConfigManager::sharedConfigManager()->getConfigSizeByGenre(ContendRankingConfig::kGenre));
}
