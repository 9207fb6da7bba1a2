#pragma once

#include "Game/Framework/UiComponent.h"

/// The title of an announcement.
class UiLoginNoticeItem : public UiComponent {
public:
    static UiLoginNoticeItem* create() { return make<UiLoginNoticeItem>("ui/loginAccount/loginUserNoticeItem.csb"); }
    void onInit() override;
    void refresh();
    void setSelected(bool selected);

private:
    engine::Text* title = nullptr;
    engine::Node* marker = nullptr;
};
