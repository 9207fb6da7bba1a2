/*
 * Decides what happens when a prop of the bag is used, and answers questions about what a prop may
 * hold. useProp splits by genre: general props lead to another screen, gifts, heroes, items and
 * resources open the panel for using several, and the rest pass a chain of checks before they open
 * a bag panel or are requested one at a time. The checks use the same predicates that the header
 * offers to other callers. No state is kept between calls; the player, the bag and the config
 * tables are read afresh.
 */
#include "Game/Ui/PropOperatePanel/PropUse.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/MallTables.h"
#include "Game/Data/PlayerTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Data/PropTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/UiMilitaryPanel.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/Common/Resources/UiPropMultiUsePanel.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/DrawRules.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/BagOpening.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiTaskPanel.h"

static constexpr int kHeroExchangeClosedText = 1318;
static constexpr int kItemExchangeClosedText = 1319;
static constexpr int kTicketLimitFormat = 611;
static constexpr int kTicketsADay = 80; // among the init values
static constexpr int kRechargeOffer = 0; // a treasure's type
static constexpr int kExchangePage = 14; // of the activities
static constexpr int kChangesHeroes = 3; // a genre of the prop change table

// Rows of the military table
static constexpr int kHeroExchange = 1, kHeroRebirth = 2, kItemExchange = 9;

// Types of general props
static constexpr int kItemExchangeOrder = 1005;
static constexpr int kHeroExchangeOrder = 1006;
// Matched against the prop's id, not its genre. For general props the id also serves as the type,
// because useProp hands prop.id to useGeneralProp.
static constexpr int kUsedElsewhere[]
    = { 1001, 1002, 1003, 1007, 1008, 1009, 1010, 1011, 1012, 1013, 1014, 1033, 1034, 1055, 1056 };

static bool isDrawToken(int type) { return (type >= 1016 && type <= 1018) || isDrawTicket(type); }
// 1041 is cut out of the range: 1040 and 1042 lead to the activities, while 1041 goes on to the
// next test in followOwnRoute.
static bool isActivityToken(int type) { return type >= 1035 && type <= 1046 && type != 1041; }
static bool isAwardVoucher(int type) { return type >= 1057 && type <= 1082; }

// Each of the three genres has its own table, with the prop's id as the key. The result may be
// null, so callers have to test it.
const PropBagConfig* contentsOf(const PropMainConfig& prop)
{
    switch (prop.genre) {
    case kPropGift:
        return findConfig<PropGiftConfig>(prop.id);
    case kPropRandom:
        return findConfig<PropRandomConfig>(prop.id);
    case kPropSelect:
        return findConfig<PropSelectConfig>(prop.id);
    default:
        return nullptr;
    }
}

// One match among the listed award types is enough, however many others the bag lists. A prop
// without contents holds nothing.
static bool mayHold(const PropMainConfig& prop, int awardType)
{
    const PropBagConfig* contents = contentsOf(prop);
    return contents && std::ranges::count(contents->resType, awardType) > 0;
}

bool isPropHitUseLevel(const PropMainConfig* prop) { return isPropConditionMet(*prop); }

// For a bag this means "may give a hero", not "will give one".
bool isPropContainsCard(const PropMainConfig* prop) { return prop->genre == kPropHero || mayHold(*prop, kAwardHero); }

bool isPropContainsItem(const PropMainConfig* prop) { return prop->genre == kPropItem || mayHold(*prop, kAwardItem); }

// Takes two lookups: the prop's id finds the ticket row, and the treasureID of that row finds the
// treasure whose type decides. If any link is missing the answer is false.
bool isPropRechargeTicket(const PropMainConfig* prop)
{
    const auto* ticket = prop->genre == kPropTicket ? findConfig<PropRechargeConfig>(prop->id) : nullptr;
    const auto* treasure = ticket ? findConfig<TreasureConfig>(ticket->treasureID) : nullptr;
    return treasure && treasure->treasureType == kRechargeOffer;
}

bool isUsedElsewhere(const PropMainConfig& prop) { return std::ranges::count(kUsedElsewhere, prop.id) > 0; }

// --- General props lead somewhere

/// In the place of the bag. Null while the panel is of another class.
template <class Panel = UiTemplate> static Panel* leaveFor(int kind)
{
    // Popped before the next panel opens, so that the new one replaces the bag instead of lying
    // over it.
    popPanel();
    return dynamic_cast<Panel*>(openPanel(kind));
}

static void leaveForExchange(UiMilitaryPanel::Category category)
{
    if (auto* exchange = leaveFor<UiMilitaryPanel>(kUiMilitaryPanel))
        exchange->onSelectMilitaryType(category);
}

/// False, and nothing happens, while that row of the exchange is closed.
static bool tryExchange(int row, UiMilitaryPanel::Category category)
{
    // The row is checked before anything is popped, so a closed exchange leaves the bag open and
    // the caller can still show its tip there.
    const auto* tab = findConfig<MilitaryConfig>(row);
    if (!tab || tab->isOpen < 1)
        return false;
    leaveForExchange(category);
    return true;
}

// The first test that fits wins, and a type that fits none does nothing here. The two exchange
// orders explain a closed exchange with a tip.
static void followOwnRoute(int type)
{
    if (type == kContestTicket) {
        leaveFor(kUiContendPanel);
    } else if (type == kItemExchangeOrder) {
        if (!tryExchange(kItemExchange, UiMilitaryPanel::kItemCards))
            showMessageWarn(kItemExchangeClosedText);
    } else if (type == kHeroExchangeOrder) {
        if (!tryExchange(kHeroExchange, UiMilitaryPanel::kHeroCards))
            showMessageWarn(kHeroExchangeClosedText);
    } else if (isDrawToken(type)) {
        leaveFor(kUiDrawCardMainPanel);
    } else if (isActivityToken(type)) {
        // Opened without leaveFor, so the bag is not popped first as it is on the other routes.
        if (auto* activities = openPanel<UiActivityPanel>(kUiActivityPanel)) {
            activities->setChannel(UiActivityPanel::kActivities);
            activities->showCategoryPage(kExchangePage);
        }
    } else if (isAwardVoucher(type)) {
        if (auto* tasks = leaveFor<UiTaskPanel>(kUiTaskPanel))
            tasks->refreshPanelByTaskType(UiTaskPanel::kAwardCheck, type);
    }
}

// An exchange ticket is finished once its exchange has opened. If the row is closed, or the type
// is another one, the fixed routes are tried and then the change table is searched for rows with
// this id.
static void useGeneralProp(int type)
{
    // The ticket depends on the rebirth row (2), while the hero exchange order depends on row 1,
    // though both end on the hero cards. For items, ticket and order share row 9.
    if (type == kHeroExchangeTicket && tryExchange(kHeroRebirth, UiMilitaryPanel::kHeroCards))
        return;
    if (type == kItemExchangeTicket && tryExchange(kItemExchange, UiMilitaryPanel::kItemCards))
        return;
    followOwnRoute(type);
    for (const PropChangeConfig* change : allConfigs<PropChangeConfig>())
        if (change->id == type)
            leaveForExchange(
                change->genre == kChangesHeroes ? UiMilitaryPanel::kHeroCards : UiMilitaryPanel::kItemCards);
}

// --- Bags and tickets

/// Without a month card only so many tickets count in a day; a box then leads to the cards.
static bool requireTicketAllowance()
{
    // With a limit of 3, tickets pass while 0, 1 or 2 are used; at 3 the box appears, unless the
    // month card counter is above 0.
    const int used = player().getCounter(kCounterRechargeTickets);
    const int limit = Figure::getInstance()->getInitValue(kTicketsADay);
    if (used < limit || player().getCounter(kCounterMonthCardDays + 1) > 0)
        return true;
    // The box is answered later, while this call returns false at once. The ticket therefore stays
    // unused even if the player goes on to the shop.
    confirm(formatText(kTicketLimitFormat, used, limit), [] {
        if (auto* shop = openPanel<UiShopPanel>(kUiShopPanel))
            shop->showShopByType(UiShopPanel::kMonthCardTab, true);
    });
    return false;
}

// The first check that fails ends the use before anything is requested or opened.
static void useAfterChecks(const PropMainConfig& prop, int uid)
{
    if (!requirePropCondition(prop))
        return;
    // useProp sends gifts, heroes and items elsewhere, so this test and the next one matter for
    // what a random bag or a bag to choose from may hold. One possible item is enough to refuse
    // while the item bag is full.
    if (isPropContainsItem(&prop) && itemBag().isItemFull())
        return showMessageWarn(kItemsFullText);
    if (isPropContainsCard(&prop) && heroBag().isHeroFull())
        return showMessageWarn(kHeroesFullText);
    if (isPropRechargeTicket(&prop) && !requireTicketAllowance())
        return;
    // Nothing is requested yet for these two genres; the panel gets the stack's uid and takes over
    // from here.
    if (prop.genre == kPropRandom || prop.genre == kPropSelect) {
        openPanel(&UiMagicItemSelectBagPanel::setPropID, uid);
    } else {
        // The wait starts before the request goes out. The request names the stack by its uid and
        // uses one of it.
        beginWait();
        propBag().requestUseMagicItem(uid, 1, 0);
    }
}

void useProp(const PropMainConfig& prop, int uid)
{
    switch (prop.genre) {
    case kPropGeneral:
        return useGeneralProp(prop.id);
    case kPropGift:
    case kPropHero:
    case kPropItem:
    case kPropResource:
        // Both numbers are needed: prop.id tells the kind of prop, uid the stack in the bag.
        openPanel(&UiPropMultiUsePanel::bindMultiUseResProp, prop.id, kNothingMissing, uid);
        return;
    default:
        return useAfterChecks(prop, uid);
    }
}
