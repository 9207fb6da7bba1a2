#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/LoginPanel/ZoneView.h"

/// All zones: a tab for those where the player has a role, and one for every ten, the newest first.
class UiLoginServerListPanel : public UiTemplate {
public:
    int getZoneItemCount() const; // groups of ten
    int getZoneItemCol() const; // what the newest group has over whole tens

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;
    void onHide() override;
    void onClose() override;

private:
    void updateZoneItem();
    void updateOwnZoneItem();
    void addTab(int index, int from, int to);
    void initOwnZoneList();
    void onClickZoneItem(int tab);
    void updateZoneInfoItem(int tab);
    void onClickZoneInfoItem();

    engine::ListView* tabs = nullptr;
    engine::ListView* rows = nullptr;
    ZoneView view; // of the zone that the player would enter
};
