/*
 * Shows the strategy slots and lets holders of a post set or cancel their targets. The slots keep
 * no target of their own: each looks it up by index in the guild's shared strategy data whenever
 * it draws, ticks or cancels. The page requests that data when it is bound and stays hidden until
 * an answer calls refresh. Publishing happens in the city picker, but its answer is handled here,
 * where the slots and the open picker are refreshed together.
 */
#include "Game/Ui/NationPanel/UiStrategyTargetSetPage.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationStrategyTargetSelectCityPanel.h"

// The strategy type indexes this table, so the order of the names matters.
static constexpr const char* kTypePictureNames[] = { "guildPanel/JT_Strategy_Type_Tcon_Attack.png",
    "guildPanel/JT_Strategy_Type_Tcon_Defence.png", "guildPanel/JT_Strategy_Type_Tcon_Sneak.png" };
static constexpr PictureTable kTypePictures = kTypePictureNames;

static std::string publisherPostOf(const StrategyUnit& unit)
{
    static constexpr int kPostFormat = 258, kCityPostFormat = 259;
    const auto* post = findConfig<OfficialTypeConfig>(unit.officialType);
    if (!post)
        return {};
    // Posts from 1 up to kGovernor are named with their city if a valid one is given; other posts
    // go by their name alone. A post without a table row gives an empty string above.
    const bool isOfCity = unit.officialType >= 1 && unit.officialType <= kGovernor && unit.officialCityId >= 1;
    return isOfCity ? formatText(kCityPostFormat, war::cityName(unit.officialCityId), post->name)
                    : formatText(kPostFormat, post->name);
}

// Tests for a post and, without one, shows the caller's own text, so callers just return on false.
static bool requirePost(int textId)
{
    const bool hasPost = nation::own().officialType != kNoPost;
    if (!hasPost)
        showMessageWarn(textId);
    return hasPost;
}

// --- One slot

void UiNationStrategyTargetSetItem::onInit()
{
    bind(txtType, "txt_action");
    bind(txtCity, "txt_dest");
    bind(txtTime, "txt_time");
    bind(txtPublisher, "Text_publishername");
    bind(txtPost, "Text_officialname");
    bind(txtEffect, "txt_strategy_effect");
    bind(imgType, "img_strategy_type");
    bindClick("btn_set", [this] { chooseTarget(); });
    bindClick("btn_cancel", [this] { cancelTarget(); });
    observe(kSecondTick, &UiNationStrategyTargetSetItem::refreshTimer);
}

const StrategyUnit* UiNationStrategyTargetSetItem::findTarget() const
{
    const auto& units = guild().strategy.units;
    // A slot is empty if its index is unset or beyond the list, or if its city id is below 1. The
    // result points into the shared list, so look it up again instead of keeping it.
    return slot >= 0 && slot < std::ssize(units) && units[slot].cityId >= 1 ? &units[slot] : nullptr;
}

void UiNationStrategyTargetSetItem::refresh()
{
    static constexpr int kTargetFrame = 0, kEmptyFrame = 5, kHintText = 1398;
    const StrategyUnit* unit = findTarget();
    gotoFrameAndPause(unit ? kTargetFrame : kEmptyFrame);
    setText(txtEffect, unit ? strategyBonusText(unit->strategyType) : gameText(kHintText));
    // Resets the clock, since refreshTimer writes it only once more than 0 seconds have passed. A
    // target set this very second would otherwise show the previous one's time.
    setText(txtTime, "00:00:00");
    if (!unit)
        return;
    setText(txtCity, war::cityName(unit->cityId));
    setText(txtType, nameOfRow<StrategyTypeConfig>(unit->strategyType));
    showFrame(imgType, kTypePictures[unit->strategyType]);
    setText(txtPublisher, unit->publisherName);
    setText(txtPost, publisherPostOf(*unit));
    refreshTimer();
}

void UiNationStrategyTargetSetItem::refreshTimer()
{
    const StrategyUnit* unit = findTarget();
    if (!unit)
        return;
    const int elapsed = nation::secondsSince(unit->time);
    if (char clock[32]; elapsed > 0 && TimeUtils::formatTime(elapsed, clock, sizeof(clock)))
        setText(txtTime, clock);
    // Red means that the target can't be cancelled yet; cancelTarget applies the same lock.
    txtTime->setTextColor(cancelLockLeft(slot) > 0 ? kSoftRed : kPaleBlue);
}

void UiNationStrategyTargetSetItem::chooseTarget() const
{
    static constexpr int kNoPostText = 1396;
    if (requirePost(kNoPostText))
        openPanel(&UiNationStrategyTargetSelectCityPanel::setUnitType, slot);
}

void UiNationStrategyTargetSetItem::cancelTarget() const
{
    static constexpr int kNoPostText = 1397, kLockedFormat = 148;
    if (findTarget()) {
        // The post is checked before the lock, so a player without one isn't told how long to
        // wait.
        if (!requirePost(kNoPostText))
            return;
        if (const int left = cancelLockLeft(slot); left > 0)
            return showMessageWarnFormat(kLockedFormat, TimeUtils::formatTime(left));
    }
    guild().requestStrategyCancel(slot);
    beginWait();
}

// --- The page

void UiStrategyTargetSetPage::onInit()
{
    bindParts(slots, "target_%d");
    // Needed before the first refresh: with the initial index of -1 a slot never finds a target.
    for (int index = 0; index < std::ssize(slots); ++index)
        slots[index]->setItemIndex(index);
    observeAnswer(kStrategyArrived, &UiStrategyTargetSetPage::onRecvUnits);
    observeAnswer(kStrategyCancelAnswered, &UiStrategyTargetSetPage::onRecvCancel);
    observeAnswer(kStrategyPublishAnswered, &UiStrategyTargetSetPage::onRecvPublish);
    // refresh shows the page again, so it appears only when there is data to draw.
    boundNode->setVisible(false);
    guild().requestStrategyUnits();
    beginWait();
}

void UiStrategyTargetSetPage::onHide()
{
    UiBindComponent::onHide();
    // An answer that came after hiding would otherwise run refresh, which makes the page visible
    // again.
    stopObserving();
}

void UiStrategyTargetSetPage::refresh()
{
    show();
    for (UiNationStrategyTargetSetItem* slot : slots)
        slot->refresh();
    if (auto* picker = findOpenPanel<UiNationStrategyTargetSelectCityPanel>()) {
        const auto* city = findOpenPanel<UiCountryWarCityPanel>();
        // Passes 0 when no city panel is open.
        picker->refreshPanel(city ? city->getCityID() : 0);
    }
}

void UiStrategyTargetSetPage::onRecvCancel(const S2CCommonResult& answer)
{
    static constexpr int kCancelledText = 318, kTooSoonText = 320;
    refresh();
    // 0 means cancelled and 1 too soon. Other results redraw the page without a message.
    if (answer.result == 0 || answer.result == 1)
        showMessageWarn(answer.result == 0 ? kCancelledText : kTooSoonText);
}

void UiStrategyTargetSetPage::onRecvPublish(const S2CCommonResult& answer)
{
    static constexpr int kPublishedText = 317, kFailedText = 322;
    refresh();
    showMessageWarn(answer.result == 0 ? kPublishedText : kFailedText);
    // Success closes the picker. After a failure it stays open for another choice, and the city
    // list is fetched anew.
    if (answer.result == 0)
        closePanel(kUiNationStrategyTargetSelectCityPanel);
    else
        countryWar().requestCityList(); // the city may have changed hands
}
