/*
 * Draws the VIP level, the points gathered and the way to the next level, each time an owner asks
 * or the player's attributes change. When the config has no next level, the bar is full and the
 * goal comes from the top level's row.
 */
#include "Game/Ui/ShopPanel/UiShopVipProgressItem.h"

#include "Game/Data/PlayerTables.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"

static constexpr int kTopLevelText = 1009;
static constexpr int kRemainFormat = 406;
static constexpr int kPointsFormat = 321;

/// With its fraction: at the high levels a payment brings less than one per cent.
static float progressOf(int points, int needed)
{
    // The double factor keeps the fraction and avoids an integer overflow: 30 points of 4000 give
    // 0.75. A need of zero counts as no progress and is never divided by.
    return needed == 0 ? 0 : static_cast<float>(points * 100.0 / needed);
}

void UiShopVipProgressItem::onInit()
{
    bindRichText(txtRemain, "txt_remain");
    bind(txtPoints, "txt_current_recharge_tips");
    bind(imgLevel, "img_cur_vip");
    bind(imgNextLevel, "img_next_vip");
    bind(imgMedal, "img_vip_icon");
    bind(bar, "bar_vip_progress");
    observe(kPlayerAttributesChanged, &UiShopVipProgressItem::updateInfo);
}

void UiShopVipProgressItem::updateInfo()
{
    const int level = std::clamp(shop::vipLevel(), 0, kTopVipLevel);
    const int points = player().attributes.vipPoints;
    showVipLevel(imgLevel, level);
    showFrame(imgMedal, formatted("shopPanelExt/SD_icon_vip%d.png", level));

    const auto* next = findConfig<VipLevelConfig>(level + 1);
    imgNextLevel->setVisible(false);
    // No picture for a next level appears at the top level, even if the config has a further row.
    if (next && level < kTopVipLevel)
        showVipLevel(imgNextLevel, level + 1);
    bar->setPercent(next ? progressOf(points, next->consume) : 100);
    txtRemain->setText(next ? formatText(kRemainFormat, next->consume - points) : gameText(kTopLevelText));
    const auto* goal = next ? next : findConfig<VipLevelConfig>(kTopVipLevel);
    setText(txtPoints, formatText(kPointsFormat, points, goal ? goal->consume : 0));
}
