/*
 * Offers the requests for the stall and holds what last arrived for it: the counts, the goods for
 * sale and the player's own goods. The two lists are stored apart, so loading one does not replace
 * the other.
 */
#pragma once

#include "Game/Protocol/StallRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// Goods that players put up for sale.
class StallProcessor : public SharedProcessor<StallProcessor> {
public:
    struct Goods {
        // Only the first `count` entries belong to the list; the array itself has a fixed length.
        int count = 0;
        StallGoods entries[kMaxStallGoods] {};
    };

    static StallProcessor* sharedStallProcessor();

    virtual int init();
    void clear();

    void requestStallGoodsCount();
    void requestStallGoodsEntry(int kind);
    void requestStallGoodsBuy(int goodsId);
    void requestStallGoodsOwner();
    void requestStallGoodsPutPublish(int goodsId, int price);
    void requestStallGoodsDown(int goodsId);
    void requestStallGoodsRetrieve(int goodsId);

    S2CStallCounts counts {};
    Goods goods;
    Goods ownGoods;

private:
    void processStallGoodsCountData(unsigned, const void*, unsigned);
    void processStallGoodsEntryData(unsigned, const void*, unsigned);
    void processStallGoodsOwnerData(unsigned, const void*, unsigned);

    static const Incoming<StallProcessor> kIncoming[];
};
