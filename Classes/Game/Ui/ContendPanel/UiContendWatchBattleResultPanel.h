#pragma once

#include "Game/Ui/ContendPanel/ContendFighter.h"
#include "Game/Ui/DuplicateResultPanel/BattleReportPanel.h"

/// After a watched fight of the contest: who fought, what watching has brought, and how the queue stands.
class UiContendWatchBattleResultPanel : public BattleReportPanel {
public:
    void refresh() override;
    /// The auto-play waits for its end.
    bool isPlayingAnimation() const;

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

    std::array<ContendFighter, 2> fighters {};
};
