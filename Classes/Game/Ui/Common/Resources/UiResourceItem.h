#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Resources/TimerActionHelper.h"
#include "engine/widget/Text.h"

/// How much of a currency the player has. The number rolls when it changes, as long as the counter is shown: its host
/// must call show(). In a layout of the host's own, "txt_value" needs its anchor on the left.
class UiResourceItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/ResourceItem.csb";

    void onInit() override;
    void onShow() override;
    void onHide() override;

    /// With the add button a tap leads to more of it; without, it explains the resource.
    void refreshInfo(int resourceType, int resourceParam, bool showAdd);
    void updateResourceCount();
    void syncPlayerAttribute() { updateResourceCount(); }
    void onRecvCityResourceUpdated() { updateResourceCount(); }
    engine::ImageView* getImageIcon() const { return imgIcon; }

    static int getPlayerResValueByType(int type, int param); // -1 for what no counter shows
    static std::string_view getResIconByType(int type, int param); // empty likewise
    static void onClickedAddValue(int type, int param);

private:
    bool hasLimit() const;
    bool rolls() const;
    void showAmount();
    void onClicked();

    engine::ImageView* imgIcon = nullptr;
    engine::Text* txtValue = nullptr;
    engine::Widget* btnAdd = nullptr;
    engine::Widget* layoutTouch = nullptr;
    engine::Color valueColor; // the three as the layout gave them
    engine::Vec2 valuePosition;
    engine::Vec2 valueAnchor;
    bool showsAdd = false;
    int type = -1;
    int param = -1;
    TimerActionHelper<engine::Text, std::string_view> roller;
};
