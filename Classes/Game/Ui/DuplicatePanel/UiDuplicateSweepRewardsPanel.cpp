/*
 * Two screens that sum up a sweep; callers fill them award by award, in cells that bindMembers has
 * bound and hidden. The first writes to the cell that the caller names, while the second counts
 * its own cells in filled. On leaving, both make the preview visible again through revealPreview.
 */
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepRewardsPanel.h"

#include "Game/Framework/User.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiDuplicateSweepRewardsPanel> kRegistration(kUiDuplicateSweepRewardsPanel);

static void revealPreview()
{
    if (UiTemplate* preview = UiManager::getInstance()->getUi(kUiDuplicatePreviewPanel))
        preview->setVisible(true);
}

void UiDuplicateSweepRewardsPanel::loadUiTypeConfiguration() { setStyle({ .stack = false }); }

void UiDuplicateSweepRewardsPanel::bindMembers()
{
    bindParts(awards, "award_%d");
    setAllVisible(awards, false);
    bindParts(heroes, "node_hero_%d");
    setAllVisible(heroes, false);
    const auto leave = [this] {
        close();
        revealPreview();
    };
    bindClick("layout_touch_sweep_rewards", leave, kNoSound);
}

void UiDuplicateSweepRewardsPanel::onShow()
{
    const DTOHeroMission& team = user().getMission(0);
    // A team larger than the five cells is cut off there; cells beyond the team stay hidden.
    for (int i = 0; i < std::min<int>(team.count, std::ssize(heroes)); ++i) {
        heroes[i]->setHeroID(team.heroIds[i]);
        heroes[i]->show();
    }
}

void UiDuplicateSweepRewardsPanel::setSweepTimes(int times)
{
    if (getRootNode())
        setText(getWidget<engine::Text>("txt_sweep_times"), times);
}

void UiDuplicateSweepRewardsPanel::setAward(int index, int type, int id, int count)
{
    // Without a root node, with a type of 0 or less, or with an index outside the ten cells, the
    // award is dropped.
    if (getRootNode() && type > 0 && index >= 0 && index < std::ssize(awards))
        showAward(awards[index], { type, id, count });
}

// --- For the automatic sweep

void UiDuplicateAutoSweepFinishPanel::loadUiTypeConfiguration() { setStyle({ .stack = false }); }

void UiDuplicateAutoSweepFinishPanel::bindMembers()
{
    filled = 0;
    bindClose();
    bindParts(awards, "node_goods_%d", 1);
    setAllVisible(awards, false);
}

void UiDuplicateAutoSweepFinishPanel::onClose() { revealPreview(); }

void UiDuplicateAutoSweepFinishPanel::setSweepTimes(int times)
{
    if (getRootNode())
        setText(getWidget<engine::Text>("txt_sweep_times"), times);
}

void UiDuplicateAutoSweepFinishPanel::updateAwardItem(int, int type, int id, int count)
{
    // filled advances only with an award that is shown, so a skipped type leaves no gap; after
    // fifteen the rest are dropped.
    if (getRootNode() && type > 0 && filled < awards.size())
        showAward(awards[filled++], { type, id, count });
}
