/*
 * Lists the guild's technologies under a summary of their combined level. Showing the panel sends
 * a request, and the answer redraws the summary and sets the row count, whereupon cells read their
 * entries from the guild by index. One flag links request and answer so that they do not overlap.
 */
#include "Game/Ui/NationPanel/UiNationTechDonateMainPanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationTechDonateListItem.h"

static const RegisterUi<UiNationTechDonateMainPanel> kRegistration(kUiNationTechDonateMainPanel);

void UiNationTechDonateMainPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce, .hideWhenCovered = false });
}

void UiNationTechDonateMainPanel::bindMembers()
{
    // A request that was never answered would leave this set and block the next one.
    isRequestPending = false;
    bindClose();
    bind(txtLevel, "txt_tech_level");
    bind(txtProgress, "txt_tech_value_progress");
    bind(txtRecommended, "txt_recommend_tech_value");
    bind(txtPrestige, "txt_honor_value");
    bind(barProgress, "bar_tech_value_progress");
    const auto fill = [](UiNationTechDonateListSingleItem* cell, int index) {
        if (const GuildTechEntry* tech = guild().techs.getByIndex(index))
            cell->bindData(*tech);
    };
    bindGrid(rows, "list_view", fill, { .gradual = true });
}

void UiNationTechDonateMainPanel::onShow()
{
    observeAnswer(kGuildTechsArrived, &UiNationTechDonateMainPanel::onGuildTechListResponse);
    requestGuildTechList();
}

void UiNationTechDonateMainPanel::requestGuildTechList()
{
    // The exchange tests and sets the flag in one step: the first call goes on, and further calls
    // return until the answer clears it.
    if (std::exchange(isRequestPending, true))
        return;
    beginWait();
    guild().requestGuildTechList();
}

void UiNationTechDonateMainPanel::onGuildTechListResponse()
{
    isRequestPending = false;
    refreshUi();
}

void UiNationTechDonateMainPanel::refreshUi()
{
    refreshBaseInfo();
    rows->setCount(guild().techs.getCount());
}

void UiNationTechDonateMainPanel::refreshBaseInfo()
{
    int64_t sum = 0;
    for (const GuildTechEntry& tech : guild().techs)
        sum += tech.level;
    // The sum is built in 64 bits and limited before the cast, so large levels cannot overflow the
    // int.
    const TechStanding standing = techStandingOf(static_cast<int>(std::clamp<int64_t>(sum, 0, INT32_MAX)));
    // Nothing more needed marks the top level. The text and the bar both test this, which also
    // keeps the division below from a zero: 30 of 120 shows 25 percent, while the top level shows
    // its own text and an empty bar.
    const bool isTop = standing.needed == 0;
    setText(txtPrestige, nation::own().prestige);
    setText(txtLevel, standing.level);
    setText(
        txtProgress, isTop ? gameText(nation::kTopLevelText) : formatted("%d/%d", standing.reached, standing.needed));
    barProgress->setPercent(
        isTop ? 0 : static_cast<float>(standing.reached) * 100 / static_cast<float>(standing.needed));
    setText(txtRecommended, formatted("%d/%d", guild().getGuildTechRecommendCount(), nation::kMostRecommended));
}
