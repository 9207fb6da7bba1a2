/*
 * Declares a list row whose refresh() can be overridden, with the title open to subclasses and the
 * selection marker kept private.
 */
#pragma once

#include "Game/Framework/UiComponent.h"

/// The title of an announcement.
class UiLoginNoticeItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/loginAccount/loginUserNoticeItem.csb";

    void onInit() override;
    virtual void refresh();
    void setSelected(bool selected);

protected:
    engine::Text* title = nullptr;

private:
    engine::Node* marker = nullptr;
};
