/*
 * Declares the level page, which adds to the shared material page a forecast of what the chosen
 * items would bring.
 */
#pragma once

#include "Game/Ui/ItemOperatePanel/UiItemMaterialPage.h"

class UiExperienceGauge;

/// Up to five items are fed to one, and copper is paid for the experience.
class UiItemOperateLevelUpPage : public UiItemMaterialPage {
public:
    static constexpr const char* kLayout = "ui/itemOperatePanel/itemOperateLevelUpPage.csb";
    enum Action { kLevelUp, kQuickFill };

    void onInit() override;
    void onShow() override;
    void refresh() override;
    void refreshExp();
    void refreshItemList();
    // Asks for the page's own item, so an id must have been set before.
    int getNeedTotalExp(int level) const { return itemExperienceNeed(itemId, level); }
    void onClickedBtn(int action);

private:
    bool requireRoomToGrow() const;
    void quickFill();
    void levelUp();
    void onClickedItem(const int& row);
    void onUpgradeItemResult();
    void onItemUpGradeSuccess(const ItemEntry& changed);
    // A new forecast for the gauge; the slots and the list stay as they are.
    void onEconomyChange() { refreshExp(); }

    engine::BitmapText* fntLevel = nullptr;
    engine::BitmapText* fntNextLevel = nullptr;
    UiExperienceGauge* gauge = nullptr;
    // Written by refreshExp(), then read for the level preview and for the price in levelUp().
    LevelForecast forecast;
};
