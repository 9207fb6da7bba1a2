/*
 * Exchanges props that the player holds for goods, with the offers split over tabs by style.
 * refreshPage collects the ids of one style's offers and sets the row count, and the grid's
 * callback then looks each offer up by its id to fill a cell. Buying only sends a request; when
 * the props change, the cells redraw what is held and the tabs' dots are worked out again.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardCheckPage.h"

#include "Game/Data/MallTables.h"
#include "Game/Data/PropTables.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"

static constexpr int kExchangeList = 4; // among the kinds of goods lists

// The offer's consumeParam is the id of the prop that pays for it.
static int countHeld(const MallAwardConfig& offer) { return propBag().getItemCount(offer.consumeParam); }

/// One offer, with its price against what the player holds.
class UiCountrywarAwardCheckItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = ""; // it plays no animation

    void onInit() override;
    void setItemInfo(const MallAwardConfig* offer);

private:
    void refreshPrice();

    engine::BitmapText* fntTitle = nullptr;
    engine::Text* txtNeed = nullptr;
    engine::Text* txtHave = nullptr;
    engine::ImageView* imgProp = nullptr;
    engine::Widget* btnBuy = nullptr;
    UiAwardItem* award = nullptr;
    int goodsId = -1;
};

class UiCountrywarAwardCheckListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardCheckListItem.csb";

    void onInit() override { bindParts(cells, "item_%d"); }

    std::array<UiCountrywarAwardCheckItem*, 4> cells {};
};

void UiCountrywarAwardCheckItem::onInit()
{
    bind(fntTitle, "fnt_title");
    bind(txtNeed, "txt_need");
    bind(txtHave, "txt_have");
    bind(imgProp, "img_icon");
    bindPart(award, "nod_award");
    // goodsId is read at the touch, not when the button is bound, so a cell that has been given
    // another offer buys the one it shows now.
    const auto buy = [this] {
        beginWait();
        mall().requestBuyGoods(kExchangeList, goodsId, 1);
    };
    bindTouchArea(btnBuy, "btn_buy", buy, kClickSound);
    observe(kPropsChanged, &UiCountrywarAwardCheckItem::refreshPrice);
}

void UiCountrywarAwardCheckItem::setItemInfo(const MallAwardConfig* offer)
{
    if (!offer)
        return hide();
    // Must be set before refreshPrice runs, which finds the offer by this id.
    goodsId = offer->id;
    showAward(award, { offer->goodsType, offer->goodsParam, offer->goodsCount });
    setText(fntTitle, offer->name);
    setText(txtNeed, offer->consumeCount);
    const auto* prop = findConfig<PropMainConfig>(offer->consumeParam);
    showFile(imgProp, prop ? prop->smallIcon : "");
    refreshPrice();
}

void UiCountrywarAwardCheckItem::refreshPrice()
{
    // A change of props can come before the cell has been given an offer, while goodsId is still
    // -1.
    const auto* offer = findConfig<MallAwardConfig>(goodsId);
    if (!offer)
        return;
    const int held = countHeld(*offer);
    setText(txtHave, formatted("/%d", held));
    // With 3 held against a price of 5, the text is marked as short and the button is disabled;
    // holding exactly 5 is enough to buy.
    markShortage(txtHave, held < offer->consumeCount, kPureWhite);
    btnBuy->setEnabled(held >= offer->consumeCount);
}

void UiCountrywarAwardCheckPage::onInit()
{
    for (int tab = 0; tab < kStyles; ++tab)
        bindClick(tabs[tab], formatted("Button_%d", tab), [this, tab] { refreshPage(tab + 1); }, kNoSound);
    bindAll(dots, "img_rp_%d");
    bindGrid(rows, "list_items", [this](UiCountrywarAwardCheckItem* cell, int index) {
        cell->setItemInfo(findConfig<MallAwardConfig>(goodsIds[index]));
    });
    HelperUtils::enableListViewScrollBar(rows->getListView());
    refreshPage(1);
    refreshBtnRP();
    observe(kPropsChanged, &UiCountrywarAwardCheckPage::refreshBtnRP);
}

void UiCountrywarAwardCheckPage::refreshPage(int style)
{
    // The exchange stores the new style and returns the old one, so choosing the current tab again
    // does nothing. currentStyle starts at 0, which no tab uses, so the first call from onInit
    // gets through.
    if (std::exchange(currentStyle, style) == style)
        return;
    for (int tab = 0; tab < kStyles; ++tab) {
        if (engine::Node* chosen = tabs[tab]->findByName("img_sel"))
            chosen->setVisible(tab + 1 == style);
        if (engine::Node* plain = tabs[tab]->findByName("img_unsel"))
            plain->setVisible(tab + 1 != style);
    }
    // The ids must be complete before the row count is set, because the grid's callback indexes
    // goodsIds directly.
    goodsIds.clear();
    for (const MallAwardConfig* offer : allConfigs<MallAwardConfig>())
        if (offer->style == style)
            goodsIds.push_back(offer->id);
    rows->setCountFromTop(static_cast<int>(goodsIds.size()));
}

void UiCountrywarAwardCheckPage::refreshBtnRP()
{
    // Cleared first, since the loop only turns dots on. One affordable offer is enough to light
    // its style's dot, and offers with a style outside 1 to 5 are skipped because they have no dot
    // to index.
    setAllVisible(dots, false);
    for (const MallAwardConfig* offer : allConfigs<MallAwardConfig>())
        if (offer->style >= 1 && offer->style <= kStyles && countHeld(*offer) >= offer->consumeCount)
            dots[offer->style - 1]->setVisible(true);
}
