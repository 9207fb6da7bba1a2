#pragma once

#include "Game/Framework/UiTemplate.h"

class RichTextEx;

/// The gateway's announcements: their titles, and the one that is being read.
class UiLoginNoticePanel : public UiTemplate {
public:
    void onClickNoticeItem(int index);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void refresh() override;
    void onClose() override;
    void onClickClose() { closeWithAniamtionIfPosssible(); }

private:
    engine::ListView* titles = nullptr;
    engine::ScrollView* view = nullptr;
    RichTextEx* content = nullptr;
};
