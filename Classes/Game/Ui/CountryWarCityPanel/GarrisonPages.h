/*
 * Two views of a slot's defence queue, one of every troop in it and one of the player's own
 * troops. Both are given their slot in bindData() and fill their rows when the requested list has
 * arrived.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryCityRecords.h"

class UiCountryWarCityGarrasionListItem;
class UiCountryWarCityGarrasionOperateListItem;

/// A slot's whole queue: its garrison, its guards and its stations.
class UiCountryWarCitySlotGarrasionListPage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarCitySlotGarrasionListPage.csb";

    void onInit() override;
    void bindData(const S2CCountrySlotInfo& slot);

private:
    void onRecieveGuardListAll();
    void onRequestPanel() const;

    UiList<UiCountryWarCityGarrasionListItem>* rows = nullptr;
    int cityId = 0;
    int slotId = 0;
};

/// The player's own troops in a slot's queue, and the button that sends one more.
class UiCountryWarCitySlotGarrasionOperatePage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarCitySlotGarrasionOperatePage.csb";

    void onInit() override;
    // Brings the cooldown up to date at once instead of at the next second's tick.
    void onShow() override { showCooldown(); }
    void bindData(const S2CCountrySlotInfo& shown);
    void refreshPage();
    // Checks neither the war's state nor the cooldown; tryToGuard() does that before it calls
    // this.
    void onBtnGuardClick() const;

private:
    void fillRow(UiCountryWarCityGarrasionOperateListItem* row, int index) const;
    void requestList() const;
    void takeCurrentSlot();
    void showCooldown();
    void tryToGuard() const;

    UiList<UiCountryWarCityGarrasionOperateListItem>* rows = nullptr;
    engine::Widget* btnGuard = nullptr;
    engine::Node* txtReady = nullptr;
    engine::Node* txtCooldownTitle = nullptr;
    engine::Text* txtCooldown = nullptr;
    // A copy, which goes stale when the slot changes; takeCurrentSlot() replaces it.
    S2CCountrySlotInfo slot {};
};
