#pragma once

#include "Game/Protocol/TradeRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

struct TradeConfig;

/// The trade hall, where players buy and sell wood, stone and iron.
class TradeProcessor : public SharedProcessor<TradeProcessor> {
public:
    struct Records {
        int count = 0;
        TradeRecordItem entries[100] {};
    };

    static TradeProcessor* sharedTradeProcessor();

    virtual int init();
    void clear();

    void requestTradeInfo(int itemType);
    /// Operation 0 buys, 1 sells, 2 revokes. The price is in thousandths.
    void requestTradeOperate(int operation, int orderId, int itemType, int price, int count);
    void requestTradingRecordList();
    void requestTradedRecordList();

    int getRemainAmount() const;
    const TradeConfig* getTradeConfigByItemType(trade_item_type type) const;
    bool isInTradeCountryState() const;

    S2CTradeGenreList market {};
    Records openOrders;
    Records finishedTrades;
    std::vector<TradeCityEntry> cities; // of the record selection, which fills and empties it

private:
    void processTradeInfo(unsigned, const void*, unsigned);
    void processTradingList(unsigned, const void*, unsigned);
    void processTradeRecordList(unsigned, const void*, unsigned);

    static const Incoming<TradeProcessor> kIncoming[];
};
