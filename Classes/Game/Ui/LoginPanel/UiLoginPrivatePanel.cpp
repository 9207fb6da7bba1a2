/*
 * Shows a fixed text from the layout in a scroll view; the code only adds the scroll bar and the
 * ways to close. The class lives entirely here and is reached through its registration under
 * kUiLoginPrivatePanel.
 */
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/ScrollView.h"

/// The privacy policy.
class UiLoginPrivatePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onClickClose() { closeWithAniamtionIfPosssible(); }
};

static const RegisterUi<UiLoginPrivatePanel> kRegistration(kUiLoginPrivatePanel);

void UiLoginPrivatePanel::loadUiTypeConfiguration()
{
    setStyle({ .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiLoginPrivatePanel::bindMembers()
{
    auto* text = getWidget<engine::ScrollView>("scroll_notice");
    HelperUtils::enableListViewScrollBar(text);
    // The button and the touch layer share one handler, so both close the panel alike.
    for (const char* name : { "btn_close", "layout_touch" })
        bindClick(name, [this] { onClickClose(); });
}
