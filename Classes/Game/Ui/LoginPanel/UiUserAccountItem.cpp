/*
 * Shows one remembered login as a row that keeps its own copy of it. The delete button posts a
 * pointer to that copy, so updateUI has to fill it first.
 */
#include "Game/Ui/LoginPanel/UiUserAccountItem.h"

#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/Screen.h"

void UiUserAccountItem::onInit()
{
    bind(txtAccount, "txt_account");
    bindClick(btnDelete, "btn_delete", [this] { post(kDeleteLogin, &login); });
    auto* background = getWidget<engine::ImageView>("bg");
    setContentSize(background->getContentSize());
    setTouchEnabled(true);
}

void UiUserAccountItem::updateUI(const UserLoginItem& item)
{
    login = item;
    setText(txtAccount, login.account);
}

void UiUserAccountItem::setGoToOtherItem(bool isOther) { btnDelete->setVisible(!isOther); }
// The button's visibility is the only record of this state.
bool UiUserAccountItem::isGoToOtherItem() const { return !btnDelete->isVisible(); }
