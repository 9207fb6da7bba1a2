/*
 * Prices one exchange: it looks up the cost row of the source card, sets it against what the
 * player holds, and works out which VIP ticket the step from source to target takes or gives back.
 * refreshInfo() keeps its arguments in `shown`, so that a change in the economy or the props can
 * draw the same exchange anew. refreshGoldConsume() leaves its result in costParam and costCount,
 * from which showCost() draws and checkErr() judges, so a page must refresh before it asks
 * checkErr().
 */
#include "Game/Ui/ChangeCardPanel/UiChangeVipPropComponent.h"

#include "Game/Data/Figure.h"
#include "Game/Data/MallTables.h"
#include "Game/Data/PropTables.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/Screen.h"

static constexpr int kCannotPayText = 1529;

// Styles of the table of costs
static constexpr int kHeroStyle = 1;
static constexpr int kItemStyle = 2;

namespace {
/// What decides the cost of a card.
struct CardClass {
    int style;
    int degree; // as in the files
    int vip;
};
}

// A hero's config counts degrees one lower than the table of costs, so his degree 3 is looked up
// as 4; an item's degree goes in as it is. Any kind but kAwardHero is read as an item.
static std::optional<CardClass> classOf(int kind, int type)
{
    if (kind == kAwardHero) {
        const auto* hero = findConfig<HeroConfig>(type);
        return hero ? std::optional(CardClass { kHeroStyle, hero->degree + 1, hero->vip }) : std::nullopt;
    }
    const auto* item = findConfig<ItemConfig>(type);
    return item ? std::optional(CardClass { kItemStyle, item->degree, item->vip }) : std::nullopt;
}

static const ConsumeChangeConfig* findCost(const CardClass& card)
{
    for (const ConsumeChangeConfig* row : allConfigs<ConsumeChangeConfig>())
        if (row->style == card.style && row->degree == card.degree && row->vip == card.vip)
            return row;
    return nullptr;
}

static std::string smallIconOf(int propId)
{
    const auto* prop = findConfig<PropMainConfig>(propId);
    return prop ? prop->smallIcon : "";
}

static void showAmount(engine::Text* label, const TextValue& amount, bool isShort)
{
    setText(label, amount);
    label->setTextColor(isShort ? kSoftRed : kSoftGold);
    label->setVisible(true);
}

void UiChangeVipPropComponent::onInit()
{
    bind(txtCost, "txt_prop_cost");
    bind(txtSeparator, "txt_prop_sep");
    bind(txtHolding, "txt_prop_total");
    bind(imgCost, "img_icon_prop");
    bind(txtTicket, "txt_vip_prop");
    bind(imgTicket, "img_change_vip_prop");
    hideTicket();
    const auto refresh = [this] { refreshInfo(shown.kind, shown.sourceType, shown.targetType, usesSecondCost); };
    observe({ kEconomyChanged, kPropsChanged }, refresh);
}

void UiChangeVipPropComponent::onShow() { gotoFrameAndPause(0); }

void UiChangeVipPropComponent::refreshInfo(int kind, int sourceType, int targetType, int useSecond)
{
    // Stored ahead of the early return, so that a redraw from the bus repeats the latest call. An
    // unknown source leaves the former ticket and cost on show.
    shown = { kind, sourceType, targetType };
    usesSecondCost = useSecond != 0;
    const std::optional<CardClass> source = classOf(kind, sourceType);
    if (!source)
        return;
    hideTicket();
    if (const std::optional<CardClass> target = classOf(kind, targetType))
        showTicket(kind, source->vip, target->vip);
    refreshGoldConsume(kind, sourceType);
}

void UiChangeVipPropComponent::hideTicket() { setAllVisible({ txtTicket, imgTicket }, false); }

// The ticket that is taken goes first. One without an icon in the prop table counts as none, and
// then the tickets that come back are looked up, with the two classes swapped. One ticket is
// needed, so 1/0 is red and 1/3 gold. Of several returned tickets the first lends its icon and the
// dots stand for the rest.
void UiChangeVipPropComponent::showTicket(int kind, int sourceVip, int targetVip)
{
    const int taken = HelperUtils::calculateConsumeVipChangeProp(kind, sourceVip, targetVip);
    if (const std::string icon = smallIconOf(taken); !icon.empty()) {
        showFile(imgTicket, icon);
        showAmount(txtTicket, formatted("1/%d", heldProps(taken)), heldProps(taken) < 1);
        return;
    }
    // The helper writes into a plain buffer without being told its size, so there is a slot for
    // each row of PropChangeConfig.
    std::vector<int> returned(static_cast<size_t>(allConfigs<PropChangeConfig>().size()));
    const int count = HelperUtils::calculateReturnVipChangeProp(kind, targetVip, sourceVip, returned.data());
    if (const std::string icon = count > 0 ? smallIconOf(returned.front()) : ""; !icon.empty()) {
        showFile(imgTicket, icon);
        if (count > 1)
            showAmount(txtTicket, "...", false);
    }
}

void UiChangeVipPropComponent::refreshGoldConsume(int kind, int sourceType)
{
    const std::optional<CardClass> source = classOf(kind, sourceType);
    if (!source || (kind != kAwardHero && kind != kAwardItem))
        return;
    // Reset first, so that a card without a row costs nothing: showCost() hides the line and
    // checkErr() lets it pass.
    costParam = costCount = 0;
    if (const ConsumeChangeConfig* row = findCost(*source)) {
        costParam = usesSecondCost ? row->consumeParam2 : row->consumeParam;
        costCount = usesSecondCost ? row->consumeCount2 : row->consumeCount;
    }
    showCost();
}

void UiChangeVipPropComponent::showCost()
{
    setAllVisible({ imgCost, txtCost, txtSeparator, txtHolding }, costParam > 0);
    if (costParam <= 0)
        return;
    if (costParam == kGold)
        showFrame(imgCost, "common/TY_Res_JinDing_Small.png");
    else if (costParam == kCoins)
        showFrame(imgCost, "common/TY_Res_TongQian_Small.png");
    else
        showFile(imgCost, smallIconOf(costParam));
    setText(txtCost, costCount);
    // Holding just the price is enough: of 100 needed, 100 is gold and 99 is red.
    showAmount(txtHolding, getHolding(), getHolding() < costCount);
    engine::layOut(getBoundNode());
}

void UiChangeVipPropComponent::refreshGoldConsumeNew(int heroType)
{
    static constexpr int kFirstDegree = 3, kLastDegree = 5, kFirstPrice = 48; // A+ to S+; a constant of the table
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return;
    // Degrees outside 3 to 5 are priced as 5. Degree 4 reads constant 48 + 4 - 3 = 49, degree 1
    // reads 50.
    const int degree = hero->degree >= kFirstDegree && hero->degree <= kLastDegree ? hero->degree : kLastDegree;
    showFrame(imgCost, "common/TY_Res_JinDing_Middle.png");
    setText(txtCost, Figure::getInstance()->getInitValue(kFirstPrice + degree - kFirstDegree));
    txtCost->setVisible(true);
    txtSeparator->setVisible(false);
}

int UiChangeVipPropComponent::getHolding() const
{
    return costParam == kGold ? ownGold() : costParam == kCoins ? ownCopper() : heldProps(costParam);
}

bool UiChangeVipPropComponent::checkErr() const
{
    const bool isShort = costParam > 0 && getHolding() < costCount;
    if (isShort)
        showMessageWarn(kCannotPayText);
    return isShort;
}
