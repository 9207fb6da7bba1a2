#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/TradeRecords.h"
#include "Game/Runtime/Message.h"

struct S2CCommonAwardResult;

inline constexpr Message<> kTradeOrdersLeft { 474 }; // the player has closed the list of his open orders

/// What an open order and a finished trade both show.
class UiTradeListItem : public UiComponent {
public:
    void onInit() override;
    virtual void refreshUi(int index, const TradeRecordItem& entry);

private:
    engine::BitmapText* fntNumber = nullptr;
    engine::ImageView* imgBuy = nullptr;
    engine::ImageView* imgSell = nullptr;
    engine::ImageView* imgGood = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Text* txtPrice = nullptr;
};

class UiTradeRevokeListItem : public UiTradeListItem {
public:
    static constexpr const char* kLayout = "ui/tradePanel/tradeRevokeListItem.csb";
    void onInit() override;
    void refreshUi(int index, const TradeRecordItem& entry) override;

private:
    int orderId = 0;
    int itemType = 0;
};

class UiTradeRecordListItem : public UiTradeListItem {
public:
    static constexpr const char* kLayout = "ui/tradePanel/tradeRecordListItem.csb";
    void onInit() override;
    void refreshUi(int index, const TradeRecordItem& entry) override;

private:
    engine::Text* txtSum = nullptr;
    engine::Text* txtTax = nullptr;
    engine::Text* txtTime = nullptr;
};

/// A copy of one of the handler's lists.
class UiTradeListPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }

protected:
    template <class Row> void bindEntries();
    void refreshList(std::span<const TradeRecordItem> list);

private:
    std::vector<TradeRecordItem> entries;
    UiListViewAutoCache* rows = nullptr;
    engine::Text* txtCount = nullptr;
};

/// The player's open orders.
class UiTradeRevokePanel : public UiTradeListPanel {
public:
    void bindMembers() override;
    void onShow() override;
    /// Asks for the orders of all goods. Without it the panel shows those that the server told last.
    void setTradeInfo(int);

private:
    static void onRecvRevokeSuccess(const S2CCommonAwardResult& result);
    void onRecvRecordList();
};

/// The player's finished trades.
class UiTradeRecordPanel : public UiTradeListPanel {
public:
    void bindMembers() override;
    void onShow() override;

private:
    void onRecvRecordList();
};
