#include "Game/Ui/LoginPanel/UiLoginAgreementPanel.h"

#include "Game/Runtime/HelperUtils.h"
#include "engine/widget/ScrollView.h"

static const RegisterUi<UiLoginAgreementPanel> kRegistration(kUiLoginAgreementPanel);

void UiLoginAgreementPanel::loadUiTypeConfiguration()
{
    stackUi = false;
    openAniType = kOpenPop;
    closeAniType = kCloseAtOnce;
}

void UiLoginAgreementPanel::bindMembers()
{
    bind(views[0][0], "fnt_title_agreement");
    bind(views[1][0], "fnt_title_cadpa");
    static constexpr const char* kTexts[] = { "scroll_notice", "scroll_cadpa" };
    for (int i = 0; i < 2; ++i) {
        engine::ScrollView* text = nullptr;
        bind(text, kTexts[i]);
        HelperUtils::enableListViewScrollBar(text);
        views[i][1] = text;
    }
    for (const char* name : { "btn_close", "layout_touch" })
        bindClick(name, [this] { onClickClose(); });
}

void UiLoginAgreementPanel::showType(int type)
{
    for (int i = 0; i < 2; ++i)
        for (engine::Node* view : views[i])
            view->setVisible(i == (type == kAgeRating));
}
