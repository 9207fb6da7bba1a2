#pragma once

#include "Game/Protocol/MallRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

#include <map>

/// The shops and the recharge.
class MallProcessor : public SharedProcessor<MallProcessor> {
public:
    enum ShopKind { kVipShop, kCommonShop, kGuildShop, kHonourShop, kShopKinds };
    struct Shop {
        int count = 0;
        MallGoods goods[10] {};
    };

    static MallProcessor* sharedMallProcessor();

    virtual int init();
    void clear();

    void requestMallVipList();
    void requestRefreshMallVipList();
    void requestMallGoodsList();
    void requestRefreshMallGoodsList();
    void requestMallGuildList();
    void requestRefreshMallGuildList();
    void requestMallHornorList();
    void requestRefreshMallHornorList();
    void requestBuyGoods(int shopKind, int goodsId, int count);
    void requestPackGoods();
    void requestBuyPackGoods(int kind, int goodsId, int count);
    void requestMallBuyLink();
    void requestMallVipPack(int goodsId);
    void requestMallVipFree(int goodsId);
    void requestBuyDayFree(int goodsId);
    void requestMonthCardAward(int card);
    void requestMallRechargeSkipApple(int treasureId);
    /// Asks for payments that an outside service has taken and the server has not given yet.
    void requestThirdPartyManualReceive();
    void requestBuyToken();
    void requestWarcoinHeroList();
    void requestWarcoinHeroBuy(int heroType);
    void requestWarcoinHeroLevelup(int heroType);
    void requestWarcoinHeroGradeUp(int heroType);
    void requestWarcoinHeroSell(int heroType);
    void requestRechargeList() { }
    void requestManualReceive();
    /// Opens the payment of the channel for a recharge offer.
    void requestThirdPartyRecharge(int treasureId);
    /// The channel has taken the money of the last order. Until the server delivers, the offer still looks unsold.
    void onOrderPaid();
    /// Whether a minor may still spend this much.
    bool avoidIndulgeRechargeVerify(int amount);

    /// -1 when the shop does not offer it.
    int getGoodsIdxByGoodsId(int shopKind, int goodsId) const;
    int getMallCommonCountByCategory(int category) const;
    int getMallGuildCountByCategory(int category) const;
    int getMallHornorCountByCategory(int category) const;
    int getMallVipGoodsBuyCount(int) const { return shops[kVipShop].count; }
    bool getDiscountShopTips() const;
    bool getAmazingShopTips() const;

    int packCount = 0;
    PackGoods packGoods[60] {};
    Shop shops[kShopKinds];
    int64_t buyLink = 0;

private:
    void processPackGoodsList(unsigned, const void*, unsigned);
    void processMallVipGoodsList(unsigned, const void*, unsigned);
    void processMallCommonGoodsList(unsigned, const void*, unsigned);
    void processMallGuildGoodsList(unsigned, const void*, unsigned);
    void processMallHornorGoodsList(unsigned, const void*, unsigned);
    void processMallBuyEntryResult(unsigned, const void*, unsigned);
    void processMallBuyLinkResult(unsigned, const void*, unsigned);
    void processMallVerifyResult(unsigned, const void*, unsigned);
    void processManualReceiveResult(unsigned, const void*, unsigned);
    void processThirdPartyRechargeResult(unsigned, const void*, unsigned);
    void processTTRechargeResult(unsigned, const void*, unsigned);
    void storeShop(ShopKind kind, const void* record, unsigned length, Message<> message);

    int orderedTreasure = 0;
    int orderTime = 0; // a part of its number, which no other may have
    std::map<int, int> paidTimes; // by treasure

    static const Incoming<MallProcessor> kIncoming[];
};

inline MallProcessor& mall() { return *MallProcessor::sharedMallProcessor(); }
