#pragma once

#include "Game/Ui/ActivityPanel/UiActivityPage.h"
#include "Game/Ui/LoginPanel/UiLoginNoticeItem.h"
#include "Game/Ui/LoginPanel/UiLoginNoticePanel.h"

/// What the gateway announced at the login.
class UiActivityAnouncePage : public UiActivityPage {
public:
    static constexpr const char* kLayout = "ui/activity/activityAnouncePage.csb";

    void onInit() override;
    void refreshUi(bool animate) override;

private:
    RichTextEx* content = nullptr;
    engine::ScrollView* view = nullptr;
};

class UiActivityNoticeItem : public UiLoginNoticeItem {
public:
    void refresh() override;
};

/// The board of the login, with the notices of the activities' table.
class UiActivityNoticePanel : public UiLoginNoticePanel {
protected:
    int countNotices() const override;
    UiLoginNoticeItem* makeTitle() const override;
    std::optional<std::string> findNotice(int index) const override;
};
