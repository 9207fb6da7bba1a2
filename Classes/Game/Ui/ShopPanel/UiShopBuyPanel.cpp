/*
 * Runs the two purchase panels of the shop. Both are filled by bindData, which finds the good by
 * list and id, and both buy by sending a request to the mall, beginning a wait and leaving the
 * screen. The panel for one unit describes the good in full, looks it up again when buying and
 * sends 0 as the count. The panel for several works on the copy it took in bindData and sends the
 * number chosen on the stepper. Checks of room, money or level come before the request, and a
 * failed one leaves the panel open.
 */
#include "Game/Ui/ShopPanel/UiShopBuyPanel.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/PropTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"

#include <climits>

static const RegisterUi<UiShopBuyPanel> kRegistration(kUiShopBuyPanel);
static const RegisterUi<UiShopBuyMultiPanel> kMultiRegistration(kUiShopBuyMultiPanel);

static constexpr float kPlainDescHeight = 40; // what the layout's backdrop holds
static constexpr engine::Color kAffordableColor { 251, 253, 255, 255 };

static constexpr struct Currency {
    int type;
    const char* icon;
    bool isChecked; // before the server is asked
} kCurrencies[] = {
    { 1, "common/TY_Res_JinDing_Small.png", true },
    { 2, "common/TY_Res_TongQian_Small.png", false },
    { 7, "common/TY_Res_RongYu_Small.png", true },
    { 8, "common/TY_Res_Juntuanbi_Small.png", true },
    { 13, "common/TY_Res_JunGong_Small.png", false },
};

// Gives null for a type outside the table; bindData then leaves the currency picture alone, and
// isCanBuy lets the purchase go on to the server.
static const Currency* findCurrency(int priceType)
{
    const auto* found = std::ranges::find(kCurrencies, priceType, &Currency::type);
    return found == std::end(kCurrencies) ? nullptr : found;
}

// Only items and heroes are held against a full bag; awards of other types, souls and pieces among
// them, pass.
static bool hasRoomFor(const AwardTriple& award)
{
    return !(award.type == kAwardItem && itemBag().isItemFull())
        && !(award.type == kAwardHero && heroBag().isHeroFull());
}

// --- One unit

void UiShopBuyPanel::bindMembers()
{
    listKind = goodsId = -1;
    bindClose();
    bindClick("bg", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    bindClick("btn_buy", [this] { buy(); });
    bindPart(icon, "awardItem");
    icon->clear();
    bind(txtTitle, "txt_title");
    bind(txtDesc, "txt_desc");
    // Fixes the line width at the layout's, so that a long description grows in height, which
    // bindData measures to size the backdrop.
    txtDesc->setMaxLineWidth(txtDesc->getContentSize().width);
    bind(txtPieces, "txt_piece_count");
    bind(txtPrice, "txt_consume");
    // The style is read, changed in one point and set back, so the layout's other text settings
    // stay.
    engine::TextStyle priceStyle = txtPrice->getStyle();
    priceStyle.shrinkToArea = true;
    txtPrice->setStyle(priceStyle);
    bindRichText(txtMasters, "txt_special");
    bindAll(propertyNames, "txt_tips%d", 1);
    bindAll(propertyValues, "txt_property%d", 1);
    bind(imgCurrency, "img_currency");
    bind(backdrop, "bg_0");
    // Kept once as the base for bindData, which adds to this and not to the present height;
    // otherwise each good shown would stretch the backdrop further.
    backdropHeight = backdrop->getContentSize().height;
    getWidget("sp_line")->setVisible(true);
    getWidget("txt_guild_level_tips")->setVisible(false);
}

// Both the price shown and the amount checked in isCanBuy come from here, so they agree. Only the
// common shop sells at the reduced price in this panel.
int UiShopBuyPanel::priceOf(const ShopGoods& goods) const
{
    return listKind == MallProcessor::kCommonShop ? goods.reducedPrice : goods.listPrice;
}

// Needs the layout loaded and does nothing without it. The ids are stored before the lookup
// because getGoodsData reads them.
void UiShopBuyPanel::bindData(int kindOfList, int id)
{
    if (!getRootNode())
        return;
    listKind = kindOfList;
    goodsId = id;
    const std::optional<ShopGoods> goods = getGoodsData();
    if (!goods)
        return close();
    setText(txtPrice, priceOf(*goods));
    if (const Currency* currency = findCurrency(goods->priceType))
        showFrame(imgCurrency, currency->icon);
    showAward(icon, goods->award);
    // All optional lines are hidden before describe, which reveals only those that the award
    // fills; a good shown earlier would otherwise leave its lines behind.
    setAllVisible({ txtPieces, txtMasters }, false);
    setAllVisible(propertyNames, false);
    setAllVisible(propertyValues, false);
    describe(goods->award);

    const bool isPiece = goods->award.type == kAwardSoul || goods->award.type == kAwardPiece;
    // The backdrop follows the text's height: a description 64 high gives a growth of 24, one 30
    // high gives -10 and a lower backdrop. Souls and pieces keep the layout's height. This has to
    // come after describe, which sets the text.
    const float growth = isPiece ? 0 : txtDesc->getContentSize().height - kPlainDescHeight;
    backdrop->setContentSize({ backdrop->getContentSize().width, backdropHeight + growth });
    engine::layOut(getRootNode());
}

// Chooses the table by award type: souls are described through their hero, pieces through their
// item, and types not named here through the money table. For an item the number on the icon stays
// as showAward left it. If no row is found, title and description keep their former text.
void UiShopBuyPanel::describe(const AwardTriple& award)
{
    if (award.type != kAwardItem) {
        icon->setNumberVisible(true);
        icon->setNumber(award.count);
    }
    if (award.type == kAwardHero || award.type == kAwardSoul) {
        describeHero(award);
    } else if (award.type == kAwardItem || award.type == kAwardPiece) {
        describeItem(award);
    } else if (award.type == kAwardProp) {
        if (const auto* prop = findConfig<PropMainConfig>(award.awardId))
            setWords(prop->name, prop->desc);
    } else if (const MoneyConfig* money = HelperUtils::getMoneyConfigByEconomyType(award.type, award.awardId)) {
        setWords(money->moneyname, money->moneydesc);
    }
}

void UiShopBuyPanel::describeHero(const AwardTriple& award)
{
    const auto* hero = findConfig<HeroConfig>(award.awardId);
    if (!hero)
        return;
    setWords(hero->name, hero->clientDesc);
    // Slots count from 0 and attribute ids from 1: power goes to slot 0 as attribute 1, intel to
    // slot 1 as 2, milit to slot 2 as 3.
    for (int slot = 0; const int value : { hero->power, hero->intel, hero->milit }) {
        setProperty(slot, slot + 1, value);
        ++slot;
    }
    if (award.type == kAwardSoul) {
        // The held entry may be missing; the player then sees 0 against the number the hero needs.
        const SoulEntry* held = heroBag().getSoulEntryByHeroType(hero->id);
        showPieces(held ? held->count : 0, hero->soul);
    }
}

void UiShopBuyPanel::describeItem(const AwardTriple& award)
{
    const auto* item = findConfig<ItemConfig>(award.awardId);
    if (!item)
        return;
    setWords(item->name, item->desc);
    // The first property is shown whatever its type, the second only when its type isn't 0.
    setProperty(0, item->propType1, item->propValue1);
    if (item->propType2 != 0)
        setProperty(1, item->propType2, item->propValue2);
    // The line about the master stays hidden, as bindData left it, when master1 names no hero in
    // the table.
    if (const auto* master = findConfig<HeroConfig>(item->master1)) {
        txtMasters->setText(formatText(kMasterFormat, master->name, item->extra));
        txtMasters->setVisible(true);
    }
    if (award.type == kAwardPiece) {
        const PieceEntry* held = itemBag().getPieceEntryByPieceType(item->id);
        showPieces(held ? held->count : 0, item->needs);
    }
}

void UiShopBuyPanel::setWords(const std::string& title, const std::string& description)
{
    setText(txtTitle, title);
    setText(txtDesc, description);
}

// The slot must be 0 to 2, the size of both arrays. It also makes the pair visible again, since
// bindData hides them all.
void UiShopBuyPanel::setProperty(int slot, int attributeId, int value)
{
    setText(propertyNames[slot], nameOfProperty(attributeId));
    setText(propertyValues[slot], value);
    setAllVisible({ propertyNames[slot], propertyValues[slot] }, true);
    playUiAnimation("animation0", false);
}

void UiShopBuyPanel::showPieces(int held, int needed)
{
    setText(txtPieces, formatted("%d / %d", held, needed));
    txtPieces->setVisible(true);
}

// Money is checked here only for currencies marked in the table. A good priced in type 1 must pass
// requireMoney, while one in type 2 goes to the server unchecked.
bool UiShopBuyPanel::isCanBuy(const ShopGoods& goods) const
{
    const Currency* currency = findCurrency(goods.priceType);
    return !currency || !currency->isChecked || shop::requireMoney(goods.priceType, priceOf(goods));
}

void UiShopBuyPanel::buy()
{
    const std::optional<ShopGoods> goods = getGoodsData();
    if (!goods || mall().getGoodsIdxByGoodsId(listKind, goodsId) < 0) // a new list came meanwhile
        return closeWithAniamtionIfPosssible();
    if (!hasRoomFor(goods->award))
        return showMessageWarn(kHeroesFullText);
    if (!isCanBuy(*goods))
        return;
    mall().requestBuyGoods(listKind, goodsId, 0);
    beginWait();
    closeWithAniamtionIfPosssible();
}

// --- Several units

void UiShopBuyMultiPanel::bindMembers()
{
    bindClose();
    bindClose("btn_cancel");
    bindClick("btn_ok", [this] { buy(); });
    bindStepper(count, "slider_prop_use_count", "btn_decrease", "btn_increase", [this](int) { refreshUi(); });
    bindPart(icon, "award_item");
    icon->clear();
    bind(txtName, "txt_name");
    bind(txtPrice, "txt_price");
    bind(txtTotal, "txt_price_total");
    bind(txtCount, "txt_buy_count");
    bindAll(currencies, { "img_price", "img_price_total" });
    // Stands last because clear sets the stepper's range and so needs it bound.
    clear();
}

// May be called before the layout is loaded, when count is still null. A goodsId of -1 is what
// makes refreshUi and buy do nothing.
void UiShopBuyMultiPanel::clear()
{
    goodsId = -1;
    if (getRootNode())
        count->setRange(0, 0);
}

void UiShopBuyMultiPanel::bindData(int refreshKind, int, int id, int mostUnits)
{
    // Cleared first, so that a failed lookup leaves no earlier good that could still be bought.
    clear();
    listKind = listKindOf(refreshKind);
    const std::optional<ShopGoods> found = findShopGoods(listKind, id);
    if (!found || !getRootNode())
        return;
    goodsId = id;
    goods = *found;
    // In this panel the VIP list sells at the reduced price and the others at the list price.
    unitPrice = refreshKind == kRefreshVip ? goods.reducedPrice : goods.listPrice;
    // With 5 units to be had the stepper runs from 1 to 5; with none it stays at 0, which buy
    // refuses.
    count->setRange(mostUnits > 0 ? 1 : 0, mostUnits);
    refreshUi();
}

int UiShopBuyMultiPanel::totalPrice() const
{
    // Multiplied in 64 bits and capped: 3 units at 1,000,000,000 make 3,000,000,000, which becomes
    // INT_MAX instead of wrapping to a wrong sum that the money check would accept.
    return static_cast<int>(std::min<int64_t>(int64_t { count->getValue() } * unitPrice, INT_MAX));
}

void UiShopBuyMultiPanel::refreshUi()
{
    if (!getRootNode() || goodsId < 0)
        return;
    showAward(icon, goods.award);
    // The name is read from the icon, so showAward has to come first.
    setText(txtName, icon->getAwardName());
    setText(txtPrice, unitPrice);
    for (engine::ImageView* currency : currencies)
        shop::showCurrency(currency, goods.priceType);
    setText(txtCount, formatted("%d/%d", count->getValue(), count->getMost()));
    setText(txtTotal, totalPrice());
    txtTotal->setTextColor(shop::held(goods.priceType) >= totalPrice() ? kAffordableColor : kSoftRed);
}

void UiShopBuyMultiPanel::buy()
{
    // The request carries no count: with none chosen it would still buy one.
    if (goodsId < 0 || count->getValue() < 1 || !shop::requireMoney(goods.priceType, totalPrice()))
        return;
    // Applies to the VIP list alone, and after the money check. Too low a level shows the one
    // needed and leaves the panel open.
    if (listKind == MallProcessor::kVipShop && shop::vipLevel() < goods.vipLevel)
        return showMessageWarnFormat(shop::kNeedsVipFormat, goods.vipLevel);
    mall().requestBuyGoods(listKind, goodsId, count->getValue());
    beginWait();
    popPanel();
}
