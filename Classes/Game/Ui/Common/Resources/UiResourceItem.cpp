/*
 * Shows the player's amount of one resource and keeps it current. A table gives the icon and the
 * place where the amount is kept, and both static lookups read it. refreshInfo chooses the
 * resource, resets the label and arms the roller. From then on the events observed between onShow
 * and onHide lead to updateResourceCount, which rolls the number or, where there is a limit,
 * writes it at once.
 */
#include "Game/Ui/Common/Resources/UiResourceItem.h"

#include "Game/Data/Features.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Boxes/UiMessageVipBuyBoxPanel.h"
#include "Game/Ui/Common/Resources/UiResourceMultiGainPanel.h"
#include "Game/Ui/Common/Tips/UiItemTipsPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"

namespace {

// None is for resources that have an icon but no amount to show here; their value reads as -1.
enum class Source { None, Economy, ContestScore, WarCoins, Bag };

// A row that names no source reads its amount from the player's economy.
struct Resource {
    int type;
    int param;
    const char* icon;
    Source source = Source::Economy;
};

constexpr Resource kResources[] = {
    { kAwardMoney, kGold, "common/TY_Res_JinDing_Middle.png" },
    { kAwardMoney, kCoins, "common/TY_Res_TongQian_Middle.png" },
    { kAwardMoney, kWood, "common/TY_Res_MuChai_Middle.png", Source::None },
    { kAwardMoney, kStone, "common/TY_Res_ShiChai_Middle.png", Source::None },
    { kAwardMoney, kIron, "common/TY_Res_TieKuang_Middle.png", Source::None },
    { kAwardMoney, kMerit, "common/TY_Res_WuXun_Middle.png" },
    { kAwardMoney, kHonor, "common/TY_Res_RongYu_Middle.png" },
    { kAwardMoney, kGuildCoins, "common/TY_Res_Juntuanbi_Middle.png" },
    { kAwardMoney, kTokens, "common/TY_Res_JunLing_Middle.png" },
    { kAwardMoney, kContestPoints, "common/TY_Res_JiFen_Middle.png", Source::ContestScore },
    { kAwardMoney, kSymbols, "common/TY_Res_JHuFu_Middle.png" },
    { kAwardMoney, kPrestige, "common/TY_Res_ShengWang_Middle.png" },
    { kAwardMoney, kExploit, "common/TY_Res_JunGong_Middle.png" },
    { kAwardMoney, kJade, "common/TY_Res_JadeBi_Middle.png" },
    { kAwardMoney, kWarCoins, "common/TY_Res_ZhanGongBi_Middle.png", Source::WarCoins },
    { kAwardTroops, kForage, "common/TY_Res_JunLiang_Middle.png" },
    { kAwardProp, kContestTicket, "common/TY_Res_ZhengBa_Middle.png", Source::Bag },
};

Resource findResource(int type, int param)
{
    for (const Resource& resource : kResources)
        if (resource.type == type && resource.param == param)
            return resource;
    // An unlisted pair still gets a usable result, so callers need no null check; its value reads
    // as -1.
    return { type, param, "", Source::None };
}

int tokenLimit() { return player().getMaxEconomyByType(kAwardMoney, kTokens); }

} // namespace

// The view outlives the returned copy, because the icons are string literals.
std::string_view UiResourceItem::getResIconByType(int type, int param) { return findResource(type, param).icon; }

int UiResourceItem::getPlayerResValueByType(int type, int param)
{
    switch (findResource(type, param).source) {
    case Source::Economy:
        return player().getEconomyByType(type, param);
    case Source::ContestScore:
        return player().attributes.contestScore;
    case Source::WarCoins:
        return player().attributes.warCoin;
    case Source::Bag:
        // For a prop the param is the prop's id, by which the bag counts it.
        return propBag().getItemCount(param);
    case Source::None:
        break;
    }
    return -1;
}

void UiResourceItem::onInit()
{
    bind(imgIcon, "img_icon");
    bind(txtValue, "txt_value");
    bindClick(btnAdd, "btn_add", [this] { onClicked(); }, kNoSound);
    bindClick(layoutTouch, "layout_touch", [this] { onClicked(); }, kNoSound);
    btnAdd->setSwallowTouches(true);
    layoutTouch->setSwallowTouches(true);
    // Recorded before any roll can swell, tint or move the label, so refreshInfo can always return
    // to this look.
    valueColor = txtValue->getColor();
    valuePosition = txtValue->getPosition();
    valueAnchor = txtValue->getAnchorPoint();
}

void UiResourceItem::onShow()
{
    UiBindComponent::onShow();
    observe({ kEconomyChanged, kPlayerAttributesChanged }, &UiResourceItem::syncPlayerAttribute);
    observe(kCityResourcesChanged, &UiResourceItem::onRecvCityResourceUpdated);
}

void UiResourceItem::onHide()
{
    UiBindComponent::onHide();
    stopObserving();
}

bool UiResourceItem::hasLimit() const { return type == kAwardMoney && param == kTokens; }

// Money rolls even when the table has no icon for it; other types need one.
bool UiResourceItem::rolls() const { return type == kAwardMoney || !getResIconByType(type, param).empty(); }

void UiResourceItem::refreshInfo(int resourceType, int resourceParam, bool showAdd)
{
    type = resourceType;
    param = resourceParam;
    showsAdd = showAdd;
    btnAdd->setVisible(showAdd);
    showFrame(imgIcon, getResIconByType(type, param));

    // A roll may be under way, with the label swollen, red and anchored at its middle. Its actions
    // must stop before the look is restored, and both must happen before arm, which records the
    // label's present look as the one to return to.
    txtValue->stopAllActions();
    txtValue->setAnchorPoint(valueAnchor);
    txtValue->setPosition(valuePosition);
    txtValue->setColor(valueColor);
    txtValue->setScale(1);
    if (!rolls())
        return;
    // The roller starts from this amount, so the next change rolls from what the label shows.
    roller.arm(txtValue, &engine::Text::setString, getPlayerResValueByType(type, param),
        hasLimit() ? formatted("/%d", tokenLimit()) : "");
    showAmount();
}

void UiResourceItem::showAmount()
{
    const int amount = getPlayerResValueByType(type, param);
    setText(txtValue, hasLimit() ? formatText(kCountOfLimitFormat, amount, tokenLimit()) : shortNumber(amount));
}

void UiResourceItem::updateResourceCount()
{
    // An unchanged amount starts no roll, so an event about some other resource does not make the
    // label flash. From 100 to 900 the step is 800 / 8 = 100: six ticks reach 700 and the seventh
    // lands on 900.
    if (rolls() && !hasLimit())
        roller.rollTo(getPlayerResValueByType(type, param));
    else if (type != 0)
        showAmount();
}

void UiResourceItem::onClicked()
{
    // The button and the touch area share this handler, so with the add button shown a tap on
    // either leads to more of the resource.
    if (showsAdd)
        return onClickedAddValue(type, param);
    // Troop resources have no tips, so without the add button a tap on them does nothing.
    if (type != kAwardMoney && type != kAwardProp)
        return;
    if (auto* tips = openPanel(&UiItemTipsPanel::setAward, type, param, 0))
        tips->setTipsPosition(layoutTouch);
}

void UiResourceItem::onClickedAddValue(int type, int param)
{
    const bool isMoney = type == kAwardMoney;
    if (isMoney && param == kGold) {
        closePanelsAbove(kUiShopPanel);
        openPanel(kUiShopPanel);
    } else if (isMoney && param == kTokens) {
        if (requireFeature(kBuyTokensFeature))
            openPanel(&UiMessageVipBuyBoxPanel::showBuyTokenBox);
    } else if (isMoney ? param >= kCoins && param <= kIron : type == kAwardTroops && param == kForage) {
        // For money this is reached by a range test from kCoins to kIron, so it relies on the
        // order of those constants: a currency numbered between them would open this panel too.
        // Pairs that match no branch do nothing.
        openPanel(&UiResourceMultiGainPanel::setSelectedTab, type, param);
    }
}
