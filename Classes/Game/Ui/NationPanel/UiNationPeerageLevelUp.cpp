/*
 * Celebrates a rise in rank with the two ranks, the functions it opens and the awards. The award
 * cells stay empty until refreshPanel gets a result, either from an opener or through the
 * kPeerageRaised message. A tap closes the normal panels and opens the chapter of the new rank.
 */
#include "Game/Ui/NationPanel/UiNationPeerageLevelUp.h"

#include "Game/Data/GuideTables.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationPeerageChapter.h"

static const RegisterUi<UiNationPeerageLevelUp> kRegistration(kUiNationPeerageLevelUp);

static void goToNewChapter()
{
    // Closing comes first, so that the chapter opened next is not among the panels closed.
    UiManager::getInstance()->closeNormalPanels();
    openPanel(&UiNationPeerageChapter::refreshPanelByPeerage, UiNationPeerageChapter::kOwnRank);
}

void UiNationPeerageLevelUp::bindMembers()
{
    bind(txtOpens, "txt_task_open");
    bindAll(fntRanks, "fnt_peerage_%d");
    bindParts(awards, "up_award_%d");
    showAwards(awards, {});
    bindTouchArea("layout_bg", goToNewChapter, kClickSound);
}

void UiNationPeerageLevelUp::onShow()
{
    static constexpr int kFanfare = 1161;
    playSound(kFanfare);
    playUiAnimation("animation0", false);
    observe(kPeerageRaised, &UiNationPeerageLevelUp::onRefreshPanel);
}

void UiNationPeerageLevelUp::onRefreshPanel(const S2CCommonAwardResult& rise)
{
    // A result other than 0 leaves the panel as it is.
    if (rise.result == 0)
        refreshPanel(&rise);
}

void UiNationPeerageLevelUp::refreshPanel(const S2CCommonAwardResult* rise)
{
    static constexpr int kRankFormat = 420;
    if (!getRootNode() || !rise)
        return;
    const int level = nation::own().peerage;
    // The player's rank already counts as the new one: at 5 the labels show 4 and 5. If either row
    // is missing, as below rank 0, both labels keep their text.
    const auto *before = findConfig<PeerageConfig>(level - 1), *now = findConfig<PeerageConfig>(level);
    if (before && now) {
        setText(fntRanks[0], formatText(kRankFormat, level - 1, before->name));
        setText(fntRanks[1], formatText(kRankFormat, level, now->name));
    }
    if (const auto* chapter = findConfig<GuideChapterConfig>(level)) {
        setText(txtOpens, chapter->openSystemLines);
        txtOpens->setLineSpacing(5);
    }
    showAwards(awards, awardsOf(rise->awards));
}
