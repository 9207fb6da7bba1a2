/*
 * Offers the remembered logins for a quick login without typing. Rows in the list stand at the
 * same index as their login in the LoginProcessor's store, and selected is the index that the
 * login button will use. Whatever changes the store therefore has to bring selected, the shown
 * account and the rows back into line, as onDeleteLogin() and onClickLogin() do.
 */
#include "Game/Ui/LoginPanel/UiLoginUserAccountListCompontent.h"

#include "Game/Protocol/LoginProcessor.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/LoginPanel/UiLoginPanel.h"
#include "Game/Ui/LoginPanel/UiUserAccountItem.h"
#include "Game/Ui/Screen.h"
#include "engine/store/Settings.h"

static UserLoginItems& savedLogins() { return LoginProcessor::sharedLoginProcessor()->logins; }

static void leave() { post(kAccountFormLeft); }

void UiLoginUserAccountListCompontent::onInit()
{
    observe(kDeleteLogin, &UiLoginUserAccountListCompontent::onDeleteLogin);
    bind(txtAccount, "txt_account");
    bindClick(btnLogin, "btn_login", [this] { onClickLogin(); });
    bindClick(btnOther, "btn_other", [this] { onClickOther(); });
    bindClick(btnArrow, "btn_arrow", [this] { toggleList(); });
    bind(list, "list_account");
    list->setScrollBarEnabled(false);
    list->setVisible(false);
    list->setItemCallback([this](engine::ListView*, engine::ListView::ItemEvent event) {
        if (event == engine::ListView::kSelectionEnded)
            onRowChosen();
    });
}

void UiLoginUserAccountListCompontent::onShow()
{
    UiBindComponent::onShow();
    closeArrow(true);
    btnArrow->setVisible(true);
    updateUI();
    // updateUI() has just written the first login into the text, so the selection must point to it
    // as well.
    selected = 0;
}

// --- The list

void UiLoginUserAccountListCompontent::closeArrow(bool close)
{
    // The list has to flip just when it is visible and should close, or hidden and should open.
    // Asking twice for the same state changes nothing.
    if (list->isVisible() == close)
        toggleList();
}

void UiLoginUserAccountListCompontent::toggleList()
{
    const bool opens = !list->isVisible();
    // Filled at each opening, so that the rows match the store even if it changed while the list
    // was closed.
    if (opens)
        fillList();
    list->setVisible(opens);
    btnLogin->setVisible(!opens);
    btnOther->setVisible(!opens);
    btnArrow->setScaleY(opens ? -1 : 1);
}

void UiLoginUserAccountListCompontent::fillList()
{
    list->removeAllItems();
    UserLoginItem login;
    // The store ends the loop by returning false for the first index behind its last login.
    for (int i = 0; savedLogins().getUserItem(i, &login); ++i) {
        UiUserAccountItem* row = UiUserAccountItem::create();
        list->appendItem(row);
        row->updateUI(login);
    }
    list->doLayout();
}

void UiLoginUserAccountListCompontent::updateUI()
{
    UserLoginItem first;
    if (savedLogins().getUserItem(0, &first))
        setText(txtAccount, first.account);
    btnArrow->setScaleY(list->isVisible() ? -1 : 1);
}

void UiLoginUserAccountListCompontent::onRowChosen()
{
    const int index = list->getSelectedIndex();
    const auto* row = dynamic_cast<UiUserAccountItem*>(list->getItem(index));
    UserLoginItem login;
    // A selection without a proper row, or without a login behind it, leaves the list open and the
    // choice as it was.
    if (!row || !savedLogins().getUserItem(index, &login))
        return;
    if (row->isGoToOtherItem())
        return leave();
    setText(txtAccount, login.account);
    selected = index;
    toggleList();
}

void UiLoginUserAccountListCompontent::onDeleteLogin(const UserLoginItem& login)
{
    const int index = savedLogins().findUserItem(login.accountId);
    if (!savedLogins().removeUserItem(index))
        return;
    if (savedLogins().isUserLoginItemsEmpty()) {
        selected = 0;
        return leave();
    }
    // The logins behind the removed one move up by one. With selected at 2, removing index 0 makes
    // it 1, which is still the same login. Removing the selected one falls back to the first, and
    // removing a later one needs no change.
    if (index < selected) {
        --selected;
    } else if (index == selected) {
        selected = 0;
        updateUI();
    }
    fillList();
}

// --- Buttons

void UiLoginUserAccountListCompontent::onClickLogin()
{
    if (!UiManager::getInstance()->getUi<UiLoginPanel>(kUiLoginPanel)->checkConsent())
        return;
    // The chosen login becomes number 0, and selected is reset in the same step to follow it. From
    // here on index 0 is the login to use, which is why the next lines read that one.
    savedLogins().moveToFront(std::exchange(selected, 0));
    UserLoginItem login;
    if (!savedLogins().getUserItem(0, &login))
        return;
    beginWait();
    // The temporary string ends the password with a null, and it lives until the call has
    // returned.
    LoginProcessor::sharedLoginProcessor()->requestQuickLogin(
        login.accountId, std::string(engine::fieldText(login.password)).c_str());
}

void UiLoginUserAccountListCompontent::onClickOther()
{
    engine::settings::setInt(kConsentSetting, 0); // another player agrees for himself
    leave();
}
