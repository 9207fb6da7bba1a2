/*
 * Shows the VIP level with the points on the way to the next, and lists the props that give such
 * points. onShow draws the level and builds the rows. The answer to a used prop goes to
 * handleRefresh, which draws the level again but only refills the rows that stand.
 */
#include "Game/Ui/Common/Resources/UiVipPointPropPanel.h"

#include "Game/Data/PlayerTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/Common/Resources/UiResourcePropListItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiVipPointPropPanel> kRegistration(kUiVipPointPropPanel);

static constexpr int kProgressFormat = 321;

static std::vector<int> vipProps() { return heldFirst(propsGiving(kVipPoints, std::nullopt)); }

void UiVipPointPropPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlurScene }); }

void UiVipPointPropPanel::bindMembers()
{
    bindClose();
    bind(txtLevel, "txt_vip_level");
    bind(txtProgress, "txt_vip_progress");
    bind(barProgress, "loading_bar_vip_progress");
    bind(list, "list_view");
}

void UiVipPointPropPanel::onShow()
{
    observeAnswer(kPropUsedAtOnce, &UiVipPointPropPanel::handleRefresh);
    refreshVipInfo();
    rebuildListItems();
}

void UiVipPointPropPanel::refreshVipInfo()
{
    const S2CPlayerAttribute& own = player().attributes;
    const auto* next = findConfig<VipLevelConfig>(own.vipLevel + 1);
    // At the highest level the lookup of the next one finds nothing, so the table's last row lends
    // its points to the text. Without that row too, the text gets 0.
    const auto* goal = next ? next : findConfigByRow<VipLevelConfig>(allConfigs<VipLevelConfig>().size());
    const int points = goal ? goal->consume : 0;
    setText(txtLevel, formatted("VIP %d", own.vipLevel));
    setText(txtProgress, formatText(kProgressFormat, own.vipPoints, points));
    // This asks for next, not goal: at the highest level the bar is full whatever the points are.
    barProgress->setPercent(static_cast<float>(next ? percentOf(own.vipPoints, points) : 100));
}

void UiVipPointPropPanel::rebuildListItems() { fillPropList(list, vipProps(), 0); }

void UiVipPointPropPanel::handleRefresh()
{
    refreshVipInfo();
    reorderPropList(list, vipProps());
}
