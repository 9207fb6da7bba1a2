#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/ShopPanel/ShopCells.h"
#include "Game/Ui/ShopPanel/ShopRules.h"

class UiShopVipProgressItem;

class UiShopVipPrivilleageAwardItem : public UiShopAwardCell {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopVipPrivilleageAwardItem.csb";
};

/// A page for each VIP level: what it allows, its free gift and its pack.
class UiShopVipPrivilleagePanel : public UiTemplate, public StoreListener {
public:
    void loadUiTypeConfiguration() override;
    void onInit() override;
    void bindMembers() override;
    void onShow() override;
    void onHide() override { shownLevel = -1; } // each showing begins with his own

    void showVipInfoAtLevel(int level);
    void updateSelfVipInfo(int level);

private:
    /// The gift, or the pack.
    struct Offer {
        void show(const MallVipFreeConfig* row, int level, int state) const;

        std::array<UiShopVipPrivilleageAwardItem*, 4> awards {};
        engine::Widget* btnTake = nullptr;
        engine::Widget* btnTaken = nullptr;
        engine::Text* txtListPrice = nullptr;
    };
    void bindOffers();
    void bindWays();
    void showPrivileges();
    void turnPage(int direction);
    void takeGift();
    void buyPack();

    Offer gift;
    Offer pack;
    engine::Text* txtPackPrice = nullptr;
    engine::Node* txtOwnLevel = nullptr;
    engine::Widget* btnPrevious = nullptr;
    engine::Widget* btnNext = nullptr;
    std::array<engine::BitmapText*, 3> titles {};
    std::array<engine::Text*, 11> privileges {};
    std::array<engine::Node*, 11> markers {};
    engine::ScrollView* scroll = nullptr;
    UiShopVipProgressItem* progress = nullptr;
    int shownLevel = -1;
};

/// The player's VIP progress alone, and the way to the shop.
class UiShopVipPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    engine::ListView* list = nullptr;
};
