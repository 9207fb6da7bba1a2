/*
 * Picks the panel of tips that suits an award's type, fills it and puts it beside the touched
 * node. explainAward hands the award to one of the static explain functions, which look up its
 * config first, so an award without one opens nothing. openTips then gives them the panel or null.
 * explainChoice runs explainAward and afterwards changes how the open tips take touches.
 */
#include "Game/Ui/Common/Tips/AwardTips.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/PropTables.h"
#include "Game/Data/TaskTables.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Common/Tips/UiHeroTipsPanel.h"
#include "Game/Ui/Common/Tips/UiItemTipsPanel.h"
#include "Game/Ui/Common/Tips/UiPropTipsPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/loop/Director.h"

static constexpr int kPiecesHeldFormat = 185;

void placeTips(engine::Node* box, const engine::Node* touched)
{
    // Without a node the box stays where it is.
    if (!touched)
        return;
    // The result is set on the box unconverted, so the box's parent has to share the world's
    // coordinates.
    const engine::Vec2 origin = touched->toWorldSpace({});
    const engine::Size size = touched->getContentSize();
    const engine::Size own = box->getContentSize();
    const float window = engine::Director::getInstance()->getWindowSize().height;

    const float left = origin.x - own.width;
    // In a window 640 high, a box of 200 beside a node at y 300 gets 200 as its bottom.
    float bottom = origin.y - own.height / 2; // centred on the node's lower edge
    if (bottom > 0) {
        if (bottom + own.height >= window)
            bottom = std::max(0.0f, origin.y - own.height + size.height);
    } else {
        // Too low: the lower edges are lined up, so a node at y 50 gives 50. If the box would then
        // pass the window's top, it is pushed down to end there.
        bottom = origin.y + own.height < window ? origin.y : window - own.height;
    }
    // Left of the node if there is room, otherwise right of it. A box 250 wide fits beside a node
    // at x 300, starting at 50, but not beside one at x 200.
    box->setPosition(left > 0 ? left : origin.x + size.width, bottom);
}

template <class Panel> static Panel* openTips(int kind)
{
    auto* panel = openPanel<Panel>(kind);
    // A panel that is handed back without being open counts as none, so callers need only test for
    // null.
    return panel && panel->isOpen() ? panel : nullptr;
}

static void explainHero(int heroType, bool asSoul, engine::Node* touched)
{
    if (!findConfig<HeroConfig>(heroType))
        return;
    if (auto* tips = openTips<UiHeroTipsPanel>(kUiHeroTipsPanel)) {
        tips->setHeroType(heroType, asSoul);
        tips->setTipsPosition(touched);
    }
}

static void explainItem(const AwardTriple& award, engine::Node* touched)
{
    const auto* item = findConfig<ItemConfig>(award.awardId);
    auto* tips = item ? openTips<UiItemTipsPanel>(kUiItemTipsPanel) : nullptr;
    if (!tips)
        return;
    tips->setAward(award.type, award.awardId, award.count);
    if (award.type == kAwardPiece) {
        // A piece's id is also that of its item, so one id serves both lookups. No entry means
        // none held: an item that needs 20 then shows 0 and 20.
        const PieceEntry* held = itemBag().getPieceEntryByPieceType(award.awardId);
        tips->setTitle(formatText(kPiecesHeldFormat, item->name, held ? held->count : 0, item->needs));
    } else {
        tips->setTitle(item->name);
    }
    tips->setDesc(item->desc);
    tips->setProperty(0, item->propType1, item->propValue1);
    if (item->propType2 != 0)
        tips->setProperty(1, item->propType2, item->propValue2);
    tips->setTipsPosition(touched);
}

static void explainProp(const AwardTriple& award, engine::Node* touched)
{
    const auto* prop = findConfig<PropMainConfig>(award.awardId);
    if (!prop)
        return;
    // These two genres have a panel of their own, which takes the id alone. The others share the
    // item panel and pass the count as well.
    if (prop->genre == kPropRandom || prop->genre == kPropSelect) {
        if (auto* tips = openTips<UiPropTipsPanel>(kUiPropTipsPanel)) {
            tips->setProp(award.awardId);
            tips->setTipsPosition(touched);
        }
    } else if (auto* tips = openTips<UiItemTipsPanel>(kUiItemTipsPanel)) {
        tips->setAward(award.type, award.awardId, award.count);
        tips->setTipsPosition(touched);
    }
}

static void explainMoney(const AwardTriple& award, engine::Node* touched)
{
    const int kind = award.awardId;
    // Only kAwardMoney and kAwardTroops are sent here, so the second branch means troops. Of
    // money, kind 9 passes and 10 doesn't. A kind that passes still needs its config below.
    const bool hasTips
        = award.type == kAwardMoney ? (kind >= 1 && kind <= 17 && kind != 10 && kind != 16) : (kind == 0 || kind == 1);
    if (!hasTips || !HelperUtils::getMoneyConfigByEconomyType(award.type, kind))
        return;
    if (auto* tips = openTips<UiItemTipsPanel>(kUiItemTipsPanel)) {
        tips->setAward(award.type, kind, award.count);
        tips->setTipsPosition(touched);
    }
}

static void explainBox(const AwardTriple& award, engine::Node* touched)
{
    const auto* box = findConfig<BoxConfig>(award.awardId);
    auto* tips = box ? openTips<UiItemTipsPanel>(kUiItemTipsPanel) : nullptr;
    if (!tips)
        return;
    tips->setAward(award.type, award.awardId, award.count);
    tips->setTitle(box->name);
    tips->setDesc(box->desc);
    tips->setTipsPosition(touched);
}

void explainAward(const AwardTriple& award, engine::Node* touched)
{
    // A type without a case falls through and opens nothing.
    switch (award.type) {
    case kAwardMoney:
    case kAwardTroops:
        return explainMoney(award, touched);
    case kAwardHero:
    case kAwardSoul:
        return explainHero(award.awardId, award.type == kAwardSoul, touched);
    case kAwardItem:
    case kAwardPiece:
        return explainItem(award, touched);
    case kAwardProp:
        return explainProp(award, touched);
    case kAwardBox:
        return explainBox(award, touched);
    }
}

void explainChoice(const AwardTriple& award, engine::Node* touched)
{
    // The shield is the area whose touch closes the tips, as UiHeroTipsPanel binds layout_tips,
    // and the box is the visible part.
    static constexpr struct {
        int kind;
        const char *shield, *box;
    } kTips[] = { { kUiHeroTipsPanel, "layout_tips", "img_tips_bg" }, { kUiItemTipsPanel, "tips_layout", "imgBg" } };
    // Has to come first, as the loop looks for the panels among those already open.
    explainAward(award, touched);
    for (const auto& [kind, shield, box] : kTips) {
        auto* tips = findOpenPanel<UiTemplate>(kind);
        if (!tips)
            continue;
        tips->setTouchEnabled(false);
        // The shield still gets the touch, but no longer keeps it from what lies beneath.
        if (auto* area = tips->getRootNode()->find<engine::Widget>(shield))
            area->setSwallowTouches(false);
        if (auto* area = tips->getRootNode()->find<engine::Widget>(box)) // nobody means what it hides
            area->setTouchCallback([tips](engine::Widget*, engine::TouchPhase) { tips->close(); });
    }
}
