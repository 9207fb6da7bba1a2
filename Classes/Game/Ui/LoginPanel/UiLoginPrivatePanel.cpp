#include "Game/Framework/UiTemplate.h"
#include "Game/Runtime/HelperUtils.h"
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
    stackUi = false;
    openAniType = kOpenPop;
    closeAniType = kCloseAtOnce;
}

void UiLoginPrivatePanel::bindMembers()
{
    engine::ScrollView* text = nullptr;
    bind(text, "scroll_notice");
    HelperUtils::enableListViewScrollBar(text);
    for (const char* name : { "btn_close", "layout_touch" })
        bindClick(name, [this] { onClickClose(); });
}
