/*
 * Sends the trade hall's requests as plain words and keeps the latest answers in public fields.
 * Once init has registered the handlers, each of them copies a readable record and then posts its
 * message, so a listener finds the new data in place. A record that cannot be read posts nothing.
 * The remaining queries draw on the player and the config tables.
 */
#include "Game/Protocol/TradeProcessor.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/Post.h"

const Incoming<TradeProcessor> TradeProcessor::kIncoming[] = {
    { 212, &TradeProcessor::processTradeInfo },
    { 213, &TradeProcessor::processTradingList },
    { 214, &TradeProcessor::processTradeRecordList },
};

TradeProcessor* TradeProcessor::sharedTradeProcessor() { return shared(true); }

int TradeProcessor::init()
{
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void TradeProcessor::clear() { unregisterIncoming(kIncoming); }

void TradeProcessor::requestTradeInfo(int itemType) { sendWords(249, itemType); }

void TradeProcessor::requestTradeOperate(int operation, int orderId, int itemType, int price, int count)
{
    // The item type goes out ahead of the order id, the reverse of the parameters.
    sendWords(250, operation, itemType, orderId, price, count);
}

void TradeProcessor::requestTradingRecordList() { sendWords(251, 0); }

void TradeProcessor::requestTradedRecordList() { sendWords(252, 0); }

// The limit is truncated before the subtraction: 100.7 with 30 traded leaves 70.
int TradeProcessor::getRemainAmount() const { return truncate(player().getTradeLimit()) - player().getTradedAmount(); }

const TradeConfig* TradeProcessor::getTradeConfigByItemType(trade_item_type type) const
{
    if (type < kTradeWood || type > kTradeIron)
        return nullptr;
    // Iron, type 2, is found as the row with resType 1 and resParam kFirstMaterial + 2. The first
    // match wins.
    for (const TradeConfig* good : allConfigs<TradeConfig>())
        if (good->resType == 1 && good->resParam == kFirstMaterial + type)
            return good;
    return nullptr;
}

bool TradeProcessor::isInTradeCountryState() const { return player().isInCountryWar(); }

void TradeProcessor::processTradeInfo(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CTradeGenreList>(record, length)) {
        market = *arrived;
        post(kTradeInfoArrived);
    }
}

static void storeRecords(TradeProcessor::Records& records, const void* record, unsigned length, Message<> message)
{
    // The count changes only when the entries were copied, so a refused record keeps the earlier
    // one.
    if (const std::optional<int> count = copyEntries<TradeRecordItem>(record, length, records.entries)) {
        records.count = *count;
        post(message);
    }
}

void TradeProcessor::processTradingList(unsigned, const void* record, unsigned length)
{
    storeRecords(openOrders, record, length, kTradeOrdersArrived);
}

void TradeProcessor::processTradeRecordList(unsigned, const void* record, unsigned length)
{
    storeRecords(finishedTrades, record, length, kTradesArrived);
}
