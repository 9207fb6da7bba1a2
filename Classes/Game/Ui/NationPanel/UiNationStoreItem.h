#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiAwardItem;
struct NationGoods;

/// One of the nation store's goods, with its price or its buyer.
class UiNationStoreItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationStoreItem.csb";

    void onInit() override;
    /// Its place in the handler's list.
    void setItemIndex(int index);
    void clear();

private:
    void showPrice(const NationGoods& goods);
    void buy() const;

    engine::Button* btnBuy = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtBuyer = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::Text* txtFullPrice = nullptr;
    engine::Node* imgSold = nullptr;
    engine::Node* imgLowest = nullptr;
    engine::Node* imgCurrency = nullptr; // beside a price that stands alone
    UiAwardItem* award = nullptr;
    float priceX = 0; // in the layout
    int goodsId = 0;
    int price = -1;
};

/// Five of them. For bindGrid(), here and on the shop's nation page.
class UiNationStoreListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationStoreListItem.csb";
    void onInit() override { bindParts(cells, "item_%d"); }
    void onClose() override;

    std::array<UiNationStoreItem*, 5> cells {};
};
