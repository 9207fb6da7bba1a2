/*
 * Shows two sources of news: the page displays the announcement kept by LoginProcessor, while the
 * panel fills the login's notice board from ActivityNoticeConfig. The panel overrides only the
 * count, the kind of title and the lookup of a text.
 */
#include "Game/Ui/ActivityPanel/ActivityNotices.h"

#include "Game/Data/ActivityTables.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiActivityNoticePanel> kRegistration(kUiActivityNoticePanel);

static constexpr int kAnnouncementKind = 2;

void UiActivityAnouncePage::onInit()
{
    bindRichText(content, "txt_desc_desc", true);
    bind(view, "scroll_notice");
    prepareNoticeView(view, content);
}

void UiActivityAnouncePage::refreshUi(bool)
{
    const LoginNotice& announcement = LoginProcessor::sharedLoginProcessor()->announcement;
    // An announcement of another kind leaves the page's content untouched.
    if (announcement.kind == kAnnouncementKind)
        showNotice(view, content, std::string(engine::fieldText(announcement.content)), 0);
}

void UiActivityNoticeItem::refresh()
{
    // Items count from 0 and table rows from 1, so item 0 shows row 1. findNotice shifts its index
    // likewise, which keeps title and text together.
    if (const auto* notice = findConfigByRow<ActivityNoticeConfig>(getItemIndex() + 1))
        setText(title, notice->activityName);
}

int UiActivityNoticePanel::countNotices() const { return allConfigs<ActivityNoticeConfig>().size(); }

UiLoginNoticeItem* UiActivityNoticePanel::makeTitle() const { return makeComponent<UiActivityNoticeItem>(); }

std::optional<std::string> UiActivityNoticePanel::findNotice(int index) const
{
    const auto* notice = findConfigByRow<ActivityNoticeConfig>(index + 1);
    return notice ? std::optional(notice->activityCon) : std::nullopt;
}
