#pragma once

#include "Game/Framework/UiTemplate.h"

class UiNationStoreListItem;

/// The nation's store, with the rate that the player's purchases have reached.
class UiNationStorePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onHide() override;

private:
    void refreshList();
    void onRecvStoreList() { refreshList(); }
    void onRefreshTimer();

    UiList<UiNationStoreListItem>* rows = nullptr;
    engine::Text* txtPoints = nullptr;
    engine::Text* txtRate = nullptr;
};
