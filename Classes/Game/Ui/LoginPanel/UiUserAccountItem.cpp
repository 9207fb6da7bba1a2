#include "Game/Ui/LoginPanel/UiUserAccountItem.h"

#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "engine/base/Utf8.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

void UiUserAccountItem::onInit()
{
    bind(txtAccount, "txt_account");
    btnDelete
        = bindClick("btn_delete", [this] { MessageCenter::sharedMessageCenter()->postMessage(kDeleteLogin, &login); });
    engine::ImageView* background = nullptr;
    bind(background, "bg");
    setContentSize(background->getContentSize());
    setTouchEnabled(true);
}

void UiUserAccountItem::updateUI(const UserLoginItem& item)
{
    login = item;
    txtAccount->setString(engine::fieldText(login.account));
}

void UiUserAccountItem::setGoToOtherItem(bool isOther) { btnDelete->setVisible(!isOther); }
bool UiUserAccountItem::isGoToOtherItem() const { return !btnDelete->isVisible(); }
