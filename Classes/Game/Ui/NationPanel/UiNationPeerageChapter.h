#pragma once

#include "Game/Framework/UiTemplate.h"

/// The chapter of a rank beside the list of all chapters, with a music of its own. A tap ends it.
class UiNationPeerageChapter : public UiTemplate {
public:
    static constexpr int kOwnRank = -1;

    void refreshPanelByPeerage(int level);
    void onRefreshPanel() { refreshPanelByPeerage(kOwnRank); }

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onClose() override;

private:
    void fillChapters();
    void fadeAway();
    void leave();

    engine::Text* txtTask = nullptr;
    engine::BitmapText* fntNumber = nullptr;
    engine::BitmapText* fntTitle = nullptr;
    engine::ListView* chapters = nullptr;
};
