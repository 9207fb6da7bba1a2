#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/UserLoginItems.h"

/// A remembered login in the list that drops down.
class UiUserAccountItem : public UiComponent {
public:
    static UiUserAccountItem* create() { return make<UiUserAccountItem>("ui/loginAccount/loginUserAccountItem.csb"); }
    void onInit() override;
    void updateUI(const UserLoginItem& item);
    /// A row that leads to another account instead.
    void setGoToOtherItem(bool isOther);
    bool isGoToOtherItem() const;

private:
    engine::Text* txtAccount = nullptr;
    engine::Widget* btnDelete = nullptr;
    UserLoginItem login {};
};
