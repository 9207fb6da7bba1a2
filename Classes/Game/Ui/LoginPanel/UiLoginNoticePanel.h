#pragma once

#include "Game/Framework/UiTemplate.h"

#include <optional>

class RichTextEx;
class UiLoginNoticeItem;

/// A long text in a view that scrolls: it is as high as it needs, and begins at the top, `x` from the left.
void prepareNoticeView(engine::ScrollView* view, RichTextEx* label);
void showNotice(engine::ScrollView* view, RichTextEx* label, const std::string& text, float x);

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

    // Where the notices come from.
    virtual int countNotices() const;
    virtual UiLoginNoticeItem* makeTitle() const;
    virtual std::optional<std::string> findNotice(int index) const;

private:
    engine::ListView* titles = nullptr;
    engine::ScrollView* view = nullptr;
    RichTextEx* content = nullptr;
};
