/*
 * Declares the two purchase panels, one for a single unit with a full description and one for a
 * chosen number of units. They share no state, and each must have its members bound before
 * bindData can show a good. The first keeps only ids and finds the good again when needed; the
 * second holds a copy and a unit price until the next bindData or clear.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/ShopPanel/ShopGoods.h"

class UiAwardItem;

/// Describes a good of a shop's list, and buys it.
class UiShopBuyPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override { playUiAnimation("animation0", false); }

    /// It closes again for a good that the table lacks.
    void bindData(int kindOfList, int id);

private:
    // Looked up at each call and not cached, so buy notices when the good can no longer be found.
    std::optional<ShopGoods> getGoodsData() const { return findShopGoods(listKind, goodsId); }
    int priceOf(const ShopGoods& goods) const;
    bool isCanBuy(const ShopGoods& goods) const;
    void describe(const AwardTriple& award);
    void describeHero(const AwardTriple& award);
    void describeItem(const AwardTriple& award);
    void setWords(const std::string& title, const std::string& description);
    void setProperty(int slot, int attributeId, int value);
    void showPieces(int held, int needed);
    void buy();

    UiAwardItem* icon = nullptr;
    engine::Text* txtTitle = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtPieces = nullptr;
    engine::Text* txtPrice = nullptr;
    RichTextEx* txtMasters = nullptr;
    std::array<engine::Text*, 3> propertyNames {};
    std::array<engine::Text*, 3> propertyValues {};
    engine::ImageView* imgCurrency = nullptr;
    engine::Node* backdrop = nullptr; // of the description
    float backdropHeight = 0; // in the layout
    int listKind = -1;
    int goodsId = -1;
};

/// Buys several units of a good.
class UiShopBuyMultiPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;

    // The second argument is ignored. mostUnits is the upper end of the stepper, and 0 leaves
    // nothing to buy.
    void bindData(int refreshKind, int /*slot*/, int id, int mostUnits);
    void clear();
    void refreshUi();

private:
    int totalPrice() const;
    void buy();

    UiAwardItem* icon = nullptr;
    UiStepper* count = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::Text* txtTotal = nullptr;
    engine::Text* txtCount = nullptr;
    std::array<engine::ImageView*, 2> currencies {};
    // Goes with unitPrice and is meaningful only while goodsId isn't -1; clear resets the id and
    // leaves these two as they are.
    ShopGoods goods;
    int unitPrice = 0;
    int listKind = -1;
    int goodsId = -1;
};
