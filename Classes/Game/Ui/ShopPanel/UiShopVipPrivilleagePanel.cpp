/*
 * Presents the VIP levels one page at a time, each with its privileges, free gift and paid pack,
 * and adds a smaller window for the progress alone. The level shown is the central state: opening,
 * turning a page and the answers to a purchase all lead to showVipInfoAtLevel, which redraws
 * everything from config and counters. Taking an offer checks the counter and the player's level
 * and then sends a request. The buttons change when the answer arrives, not at the tap.
 */
#include "Game/Ui/ShopPanel/UiShopVipPrivilleagePanel.h"

#include "Game/Data/PlayerTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"
#include "Game/Ui/ShopPanel/UiShopVipProgressItem.h"

static const RegisterUi<UiShopVipPrivilleagePanel> kPrivilegesRegistration(kUiShopVipPrivilleagePanel);
static const RegisterUi<UiShopVipPanel> kProgressRegistration(kUiShopVipPanel);

static constexpr int kLevelFormat = 474;
static constexpr int kNotTaken = 0, kTaken = 1; // the counter of a gift or a pack

static std::vector<std::string> privilegesOf(const VipLevelConfig& level)
{
    static constexpr int kPointsFormat = 71, kArenaFormat = 74, kStagesFormat = 75, kDoubleCoinText = 581,
                         kFreeTimeFormat = 288, kGroupsFormat = 289, kGuardsFormat = 290, kGatherersFormat = 292;
    // The order here is the order on screen. Without double coins the later lines move up, which
    // gives seven lines instead of eight.
    std::vector lines { formatText(kPointsFormat, level.consume), formatText(kArenaFormat, level.resetArenaTime),
        formatText(kStagesFormat, level.resetDuplicateTime) };
    if (level.doubleCoin >= 1)
        lines.push_back(gameText(kDoubleCoinText));
    lines.push_back(formatText(kFreeTimeFormat, TimeUtils::formatTime(level.freeTime)));
    lines.push_back(formatText(kGroupsFormat, level.groupCount));
    lines.push_back(formatText(kGuardsFormat, level.troopCount[0]));
    lines.push_back(formatText(kGatherersFormat, level.troopCount[1]));
    return lines;
}

// Levels begin at 0 but the goods' ids at 1: level 0 has row 1, and level 15 has row 16.
static int goodsIdOf(int level) { return level + 1; }

static bool canTake(int level, int firstCounter)
{
    // The counters lie one per level from the first: the gift of level 3 is counted at
    // kCounterVipFree + 3.
    return shop::counter(firstCounter + level) == kNotTaken && shop::vipLevel() >= level;
}

static void showMoney(UiResourceItemNode* strip)
{
    strip->setResType(0, kAwardMoney, kCoins, false);
    strip->setResType(1, kAwardMoney, kGold, false);
    strip->show();
}

// --- The privileges

void UiShopVipPrivilleagePanel::loadUiTypeConfiguration()
{
    setStyle({ .stack = false, .adaptIPhoneX = true, .sheets = { shop::kFurtherSheet } });
}

void UiShopVipPrivilleagePanel::onInit() { mall().requestMallBuyLink(); }

void UiShopVipPrivilleagePanel::bindMembers()
{
    // Marks that no level has been chosen yet, so that onShow starts with the player's own.
    shownLevel = -1;
    bindClose();
    showMoney(bindPart<UiResourceItemNode>("res_bar"));
    bindPart(progress, "shop_vip_progress_item");
    bindAll(titles, "fnt_title_cur_vip_%d");
    bind(txtOwnLevel, "txt_bag_reset");
    bindAll(privileges, "txt_vip_desc_%d");
    bindAll(markers, "img_privilleage_arrow_%d");
    bind(scroll, "scroll_privileages");
    scroll->setScrollBarEnabled(false);
    bindOffers();
    bindWays();
    auto* ornament = bindPart<UiBindComponent>("vip_shop_anim_component", "ui/shopPanel/vipShopAnimComponent.csb");
    ornament->playUiAnimation("animation0", true);
    ornament->show();
}

void UiShopVipPrivilleagePanel::bindOffers()
{
    bindParts(gift.awards, "day_award_%d");
    bindClick(gift.btnTake, "btn_mall_free_receive", [this] { takeGift(); });
    // The handler is empty, but the binding also fills the pointer through which Offer::show
    // switches the button.
    bindClick(gift.btnTaken, "btn_mall_free_received", [] { });
    bind(gift.txtListPrice, "txt_mall_free_price_origin");

    bindParts(pack.awards, "vip_award_%d");
    bindClick(pack.btnTake, "btn_mall_vip_receive", [this] { buyPack(); });
    bindClick(pack.btnTaken, "btn_mall_vip_received", [] { });
    bind(pack.txtListPrice, "txt_mall_vip_price_origin");
    bind(txtPackPrice, "txt_mall_vip_price_discount");
}

void UiShopVipPrivilleagePanel::bindWays()
{
    // The arrows only sound: the wider areas over them turn the page.
    bindClick(btnPrevious, "btn_previous", [] { });
    bindClick(btnNext, "btn_next", [] { });
    bindTouchArea("layout_click_previous", [this] { turnPage(-1); });
    bindTouchArea("layout_click_next", [this] { turnPage(1); });
    bindClick("btn_toRecharge", [this] {
        closeWithAniamtionIfPosssible();
        openPanel(kUiShopPanel);
    });
    bindClick("layout_to_shop_vip", [this] {
        close();
        // Opens the common goods instead of the shop's first tab. The second argument is ignored
        // by showShopByType.
        openPanel(&UiShopPanel::showShopByType, UiShopPanel::kCrazyTab, true);
    });
}

void UiShopVipPrivilleagePanel::onShow()
{
    // The level is read when the answer arrives, so a page turned in the meantime is redrawn and
    // not left.
    observe({ kVipFreeTaken, kVipPackBought }, [this] { showVipInfoAtLevel(shownLevel); });
    // A level set between binding and showing is kept; the player's own is used just when there is
    // none.
    updateSelfVipInfo(shownLevel < 0 ? shop::vipLevel() : shownLevel);
}

void UiShopVipPrivilleagePanel::updateSelfVipInfo(int level)
{
    if (!getRootNode())
        return;
    showVipInfoAtLevel(level);
    progress->updateInfo();
}

void UiShopVipPrivilleagePanel::showVipInfoAtLevel(int level)
{
    if (!getRootNode())
        return;
    // Out-of-range levels are moved to the nearest end and not refused: -3 shows level 0, and 20
    // shows level 15.
    shownLevel = std::clamp(level, 0, kTopVipLevel);
    btnPrevious->setVisible(shownLevel > 0);
    btnNext->setVisible(shownLevel < kTopVipLevel);
    for (engine::BitmapText* title : titles)
        setText(title, formatText(kLevelFormat, shownLevel));
    txtOwnLevel->setVisible(shownLevel == shop::vipLevel());

    const auto* packRow = findConfig<MallVipPackConfig>(goodsIdOf(shownLevel));
    // Both offers go through the same method, which works as long as a pack row can be passed as a
    // MallVipFreeConfig.
    gift.show(
        findConfig<MallVipFreeConfig>(goodsIdOf(shownLevel)), shownLevel, shop::counter(kCounterVipFree + shownLevel));
    pack.show(packRow, shownLevel, shop::counter(kCounterVipPack + shownLevel));
    if (packRow)
        setText(txtPackPrice, discountedPrice(*packRow));
    // Has to follow pack.show, which sets the text that is laid out here.
    engine::layOut(pack.txtListPrice); // the stroke through it
    showPrivileges();
}

void UiShopVipPrivilleagePanel::Offer::show(const MallVipFreeConfig* row, int level, int state) const
{
    // Hidden first, so that the awards of the level shown before don't remain when this one has no
    // row or fewer awards.
    setAllVisible(awards, false);
    if (!row)
        return;
    if (state == kNotTaken || state == kTaken) {
        btnTaken->setVisible(state == kTaken);
        // While the player is below the level and the offer isn't taken, neither button shows.
        btnTake->setVisible(state == kNotTaken && shop::vipLevel() >= level);
    }
    showAwardsInPlace(awards, *row);
    setText(txtListPrice, row->price);
}

void UiShopVipPrivilleagePanel::showPrivileges()
{
    const auto* level = findConfig<VipLevelConfig>(shownLevel);
    const auto lines = level ? privilegesOf(*level) : std::vector<std::string>();
    // Runs over the text slots, not over the lines: unused slots are emptied and hidden with their
    // markers. There are eleven slots, and lines beyond them would not be shown.
    for (size_t i = 0; i < privileges.size(); ++i) {
        setText(privileges[i], i < lines.size() ? lines[i] : "");
        setAllVisible({ privileges[i], markers[i] }, i < lines.size());
    }
    // Otherwise the next level would open at the scroll position left by the last one.
    scroll->jumpToTop();
}

void UiShopVipPrivilleagePanel::turnPage(int direction)
{
    // The touch areas stay active when an arrow is hidden. Without this check a step below 0 would
    // be clamped back to 0, and the turning animation would play over an unchanged page.
    if (shownLevel + direction < 0 || shownLevel + direction > kTopVipLevel)
        return;
    showVipInfoAtLevel(shownLevel + direction);
    playUiAnimation(direction < 0 ? "animation_l2r" : "animation_r2l", false);
}

void UiShopVipPrivilleagePanel::takeGift()
{
    // Tests the same things that decide whether the button shows, but with the counter and level
    // as they are at the tap.
    if (!findConfig<MallVipFreeConfig>(goodsIdOf(shownLevel)) || !canTake(shownLevel, kCounterVipFree))
        return;
    mall().requestMallVipFree(goodsIdOf(shownLevel));
    beginWait();
}

void UiShopVipPrivilleagePanel::buyPack()
{
    const auto* row = findConfig<MallVipPackConfig>(goodsIdOf(shownLevel));
    if (!row || !canTake(shownLevel, kCounterVipPack))
        return;
    const int price = discountedPrice(*row);
    // The price and the id are copied because the confirmation runs later, when another level may
    // be shown. What is paid for is thus what the dialog named.
    confirmGold(formatText(shop::kConfirmPriceFormat, shop::currencyName(kGold), price), [price, id = row->id] {
        // Asked after the confirmation, since the gold can change while the dialog is open. The
        // wait begins once neither check has refused.
        if (!shop::requireMoney(kGold, price))
            return;
        if (heroBag().isHeroFull())
            return showMessageWarn(kHeroesFullText);
        mall().requestMallVipPack(id);
        beginWait();
    });
}

// --- The progress alone

void UiShopVipPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .adaptIPhoneX = true, .sheets = { shop::kFurtherSheet } });
}

void UiShopVipPanel::bindMembers()
{
    bindClose();
    bindClick("btn_recharge", [] {
        popPanel();
        popPanel(); // the one that led here
        // After both windows are gone the shop may already lie underneath; opening it again would
        // put a second one on the stack.
        if (!UiManager::getInstance()->isUiInStack(kUiShopPanel))
            openPanel(kUiShopPanel);
    });
    showMoney(bindPart<UiResourceItemNode>("res_bar"));
    bindPart<UiShopVipProgressItem>("shop_vip_progress_item")->updateInfo();
    bind(list, "listview");
    list->removeAllItems();
}

void UiShopVipPanel::onShow()
{
    static constexpr float kEnterSeconds = 0.4f, kRowInterval = 0.12f;
    HelperUtils::playListEnterAnimation(list, kEnterSeconds, kRowInterval);
}
