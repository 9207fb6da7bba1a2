/*
 * Shows one of two long texts in the same layout. bindMembers() fills a table with a row for each
 * text, holding its title and its scroll view, and showType() makes one row visible and hides the
 * other, so it can only run after the binding.
 */
#include "Game/Ui/LoginPanel/UiLoginAgreementPanel.h"

#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/ScrollView.h"

static const RegisterUi<UiLoginAgreementPanel> kRegistration(kUiLoginAgreementPanel);

void UiLoginAgreementPanel::loadUiTypeConfiguration()
{
    setStyle({ .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiLoginAgreementPanel::bindMembers()
{
    bind(views[0][0], "fnt_title_agreement");
    bind(views[1][0], "fnt_title_cadpa");
    static constexpr const char* kTexts[] = { "scroll_notice", "scroll_cadpa" };
    for (int i = 0; i < 2; ++i) {
        auto* text = getWidget<engine::ScrollView>(kTexts[i]);
        HelperUtils::enableListViewScrollBar(text);
        views[i][1] = text;
    }
    for (const char* name : { "btn_close", "layout_touch" })
        bindClick(name, [this] { onClickClose(); });
}

void UiLoginAgreementPanel::showType(int type)
{
    // The comparison gives 0 or 1 and serves as the row: kAgeRating picks row 1, and every other
    // type falls back to row 0, the agreement.
    for (int i = 0; i < 2; ++i)
        for (engine::Node* view : views[i])
            view->setVisible(i == (type == kAgeRating));
}
