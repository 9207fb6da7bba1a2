#pragma once

#include "Game/Framework/UiTemplate.h"

struct VipBuyPriceConfig;
struct VipLevelConfig;

/// Sells for gold what may be bought a few times a day, more often with each VIP level. The opener calls one of the
/// three fills.
class UiMessageVipBuyBoxPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

    void showBuyTokenBox();
    void showBuyDuplicateBox(); // today's attempts in the current chapter
    void showBuyArenaCD();

    void onRefreshBuy(const int& requestId);
    void onTokenValueChanged(const int& change);
    /// The tokens fly to the campaign's counter.
    void playReceiveEffect(int, int, int amount);

private:
    struct Goods {
        std::string title;
        int descText;
        int gainText;
        std::string gain;
        int bought; // today
        int price;
        int VipLevelConfig::* limit;
        void (UiMessageVipBuyBoxPanel::*buy)();
    };
    /// What the button does, as the last fill found it.
    struct Offer {
        void (UiMessageVipBuyBoxPanel::*buy)() = nullptr;
        int price = 0;
        bool isSoldOut = false;
    };

    void fill(const Goods& goods);
    void showGoods(const Goods& goods);
    void showPrice();
    void buyTokens();
    void buyChapterReset();
    void buyArenaReset();
    void buyReset(void (*request)());

    engine::Node* spawnPoint = nullptr;
    engine::BitmapText* fntTitle = nullptr;
    RichTextEx* txtTimes = nullptr;
    RichTextEx* txtSoldOut = nullptr;
    RichTextEx* txtPrice = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtPriceType = nullptr;
    engine::Text* txtGainType = nullptr;
    engine::Text* txtGain = nullptr;
    std::string layoutTitle;
    Offer offer;
};
