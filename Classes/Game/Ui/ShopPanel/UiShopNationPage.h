#pragma once

#include "Game/Framework/UiComponent.h"

class UiNationStoreListItem;

/// The nation's store, as a page of the shop.
class UiShopNationPage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationStorePage.csb";

    void onInit() override;
    void refreshList();

private:
    void onRefreshTimer();

    UiList<UiNationStoreListItem>* grid = nullptr;
    engine::Text* txtPoints = nullptr;
    engine::Text* txtRate = nullptr;
};
