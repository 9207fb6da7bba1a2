/*
 * Sends the requests for the stall and keeps the latest counts and lists of goods that arrive.
 * Requests return nothing: an answer comes later through kIncoming, is stored in the public fields
 * and is then announced by a message without payload, so listeners read the fields.
 */
#include "Game/Protocol/StallProcessor.h"

#include "Game/Runtime/Post.h"

// Ties each incoming id to its handler. init registers the table and clear takes it out again.
const Incoming<StallProcessor> StallProcessor::kIncoming[] = {
    { 196, &StallProcessor::processStallGoodsCountData },
    { 197, &StallProcessor::processStallGoodsEntryData },
    { 198, &StallProcessor::processStallGoodsOwnerData },
};

StallProcessor* StallProcessor::sharedStallProcessor() { return shared(); }

int StallProcessor::init()
{
    // Unregisters first, so that a repeated init does not leave the handlers registered twice.
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void StallProcessor::clear() { unregisterIncoming(kIncoming); }

void StallProcessor::requestStallGoodsCount() { sendWords(217, 0); }

void StallProcessor::requestStallGoodsEntry(int kind) { sendWords(218, kind); }

void StallProcessor::requestStallGoodsBuy(int goodsId) { sendWords(219, goodsId); }

void StallProcessor::requestStallGoodsOwner() { sendWords(220, 0); }

void StallProcessor::requestStallGoodsPutPublish(int goodsId, int price) { sendWords(221, goodsId, price); }

void StallProcessor::requestStallGoodsDown(int goodsId) { sendWords(222, goodsId); }

void StallProcessor::requestStallGoodsRetrieve(int goodsId) { sendWords(223, goodsId); }

void StallProcessor::processStallGoodsCountData(unsigned, const void* record, unsigned length)
{
    // A record that cannot be read leaves the old counts in place and posts nothing.
    if (const auto* arrived = readRecord<S2CStallCounts>(record, length)) {
        counts = *arrived;
        post(kStallCountsArrived);
    }
}

// Shared by both lists, which differ only in their target and message. The count is set before the
// message goes out, because listeners read `goods` then.
static void storeGoods(StallProcessor::Goods& goods, const void* record, unsigned length, Message<> message)
{
    if (const std::optional<int> count = copyEntries<StallGoods>(record, length, goods.entries)) {
        goods.count = *count;
        post(message);
    }
}

void StallProcessor::processStallGoodsEntryData(unsigned, const void* record, unsigned length)
{
    storeGoods(goods, record, length, kStallGoodsArrived);
}

void StallProcessor::processStallGoodsOwnerData(unsigned, const void* record, unsigned length)
{
    storeGoods(ownGoods, record, length, kOwnStallArrived);
}
