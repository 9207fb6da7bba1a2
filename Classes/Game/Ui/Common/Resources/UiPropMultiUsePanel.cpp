/*
 * Lets the player choose how many of one prop to use and shows what that number brings. A bind
 * fills the use record and calls begin, which sets the range, picks a first count and draws. After
 * that a change of the stepper redraws the panel, and for a speed-up so does the second tick,
 * which also lowers the range as the work nears its end. The OK button sends a speed-up or a use
 * of the contents, depending on the record, and then closes the panel.
 */
#include "Game/Ui/Common/Resources/UiPropMultiUsePanel.h"

#include "Game/Data/PropTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/Common/Resources/UiDynamicResourceItem.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/Screen.h"

#include <climits>

static const RegisterUi<UiPropMultiUsePanel> kRegistration(kUiPropMultiUsePanel);

static constexpr int kOverNeedText = 133;
static constexpr int kGainOverNeedFormat = 263;
static constexpr int kTimeOverNeedFormat = 264;
static constexpr const char* kShortProgress = "<color=229,21,21>%d</><color=181,188,207>/%d</>";
static constexpr const char* kEnoughProgress = "<color=42,198,74>%d</><color=181,188,207>/%d</>";
static constexpr int kMostCardsAtOnce = 5; // props of heroes and items
static constexpr int kSmallIcon = 0;

static int genreOf(int propId)
{
    const auto* prop = findConfig<PropMainConfig>(propId);
    return prop ? prop->genre : -1;
}

template <class Record> static std::string nameIn(int propId) { return nameOfRow<Record>(propId); }

static int secondsSavedBy(int propId)
{
    const auto* prop = findConfig<PropAccelConfig>(propId);
    return prop ? prop->accelerateTime : 0;
}

// Multiplies in 64 bits and caps the result: 100,000 props of 86,400 seconds would give
// 8,640,000,000, which becomes INT_MAX.
static int times(int count, int each) { return static_cast<int>(std::min<long long>(1LL * count * each, INT_MAX)); }

static void showAmount(engine::Text* label, const TextValue& amount, bool isOverNeed)
{
    setText(label, amount);
    label->setTextColor(isOverNeed ? UiDynamicResourceItem::GOLDEN : UiDynamicResourceItem::DEFAULT);
}

void UiPropMultiUsePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiPropMultiUsePanel::bindMembers()
{
    bindClose();
    bindClose("btn_cancel");
    bindClick("btn_ok", [this] { use.isSpeedup ? speedUp() : useContent(); });
    bindStepper(count, "slider_prop_use_count", "btn_decrease", "btn_increase", [this](int) { refreshUi(); });
    bind(btnIncrease, "btn_increase");
    bind(btnDecrease, "btn_decrease");
    bindPart(cell, "award_item");
    bind(txtName, "txt_prop_name");
    bind(txtHeld, "txt_prop_yongyou");
    bind(txtLimit, "txt_max_use_per_time");
    bindRichText(txtCount, "txt_prop_use_count");

    bind(missingGroup, "img_bg_top_res_left_count");
    bind(imgMissing, "img_res_icon_left_count");
    bindRichText(txtProgress, "txt_res_left_count_progress");
    bind(imgGain, "img_icon_res_get");
    bind(txtGain, "txt_res_get");

    bind(timeGroup, "img_bg_top_accel_left_time");
    bind(txtTimeLeft, "txt_left_time_accel");
    bind(txtSavedLabel, "txt_accel_time_label");
    bind(txtSaved, "txt_accel_time");

    cell->clear();
    txtLimit->setVisible(false);
    resetData();
}

void UiPropMultiUsePanel::onShow() { observe(kSecondTick, &UiPropMultiUsePanel::refreshUiTimer); }

/// The answer to an earlier use may have been lost with the line.
void UiPropMultiUsePanel::refresh()
{
    if (use.propId == 0) // the opener binds it next
        return;
    // With none left there is nothing to choose, so the panel closes itself.
    if (heldProps(use.propId) == 0)
        return close();
    // Passing the present most keeps the limit set by the bind. With a most of 20 and 12 still
    // held it drops to 12; with 30 held it stays at 20.
    showHeld(count->getMost());
    refreshUi();
}

// --- Choosing the count

void UiPropMultiUsePanel::bindMultiUseResProp(int propId, int missing, int itemId)
{
    if (!getRootNode())
        return;
    use = { .propId = propId, .missing = missing, .itemId = itemId };
    const bool holdsCards = genreOf(propId) == kPropHero || genreOf(propId) == kPropItem;
    txtLimit->setVisible(holdsCards);
    begin(holdsCards ? kMostCardsAtOnce : INT_MAX);
}

void UiPropMultiUsePanel::bindMultiUseAccelProp(
    buildingSpeedupType kind, int targetId, int propId, int seconds, int extraId)
{
    if (!getRootNode())
        return;
    // The seconds become an end time on the server's clock, so the time left can be worked out
    // afresh at each tick, however long the panel stays open.
    use = { .propId = propId,
        .isSpeedup = true,
        .work = kind,
        .targetId = targetId,
        .extraId = extraId,
        .endTime = int64_t { serverNow() } + seconds };
    txtLimit->setVisible(false);
    begin(countUseful());
}

int UiPropMultiUsePanel::getSecondsLeft() const
{
    // Stays at 0 once the end has passed.
    return static_cast<int>(std::clamp<int64_t>(use.endTime - serverNow(), 0, INT_MAX));
}

/// As many as finish the work.
int UiPropMultiUsePanel::countUseful() const
{
    // Rounds up: with 1800 seconds each, 3600 left need 2 props and 3601 need 3. Time that has run
    // out counts as one second, so the result is still 1. A prop that saves nothing gives 0.
    const int each = secondsSavedBy(use.propId);
    return each > 0 ? (std::max(getSecondsLeft(), 1) - 1) / each + 1 : 0;
}

void UiPropMultiUsePanel::begin(int most)
{
    // The range must be set before the first count, which for a resource is read from it.
    showHeld(most);
    tryAutoConfigUsePropCount();
    refreshUi();
}

void UiPropMultiUsePanel::showHeld(int most)
{
    const int held = heldProps(use.propId);
    setText(txtHeld, held);
    cell->setAward(kAwardProp, use.propId, held);
    setMost(std::min(most, held));
}

void UiPropMultiUsePanel::setMost(int most)
{
    // With a most of 0 the range is 0 to 0; otherwise it starts at 1.
    count->setRange(std::min(1, most), most);
    for (engine::Widget* button : { btnIncrease, btnDecrease })
        button->setEnabled(most != 1);
}

/// All of a resource; of speed-ups as many as waste nothing; otherwise one.
void UiPropMultiUsePanel::tryAutoConfigUsePropCount()
{
    // Rounds down, unlike countUseful: 5000 seconds left at 1800 each start at 2, though the range
    // allows 3 if that many are held. The lower bound of 1 avoids dividing by zero for a prop that
    // saves no time.
    if (use.isSpeedup)
        count->setValue(getSecondsLeft() / std::max(1, secondsSavedBy(use.propId)));
    else
        count->setValue(findConfig<PropResourceConfig>(use.propId) ? count->getMost() : 1);
}

// --- Showing what it brings

void UiPropMultiUsePanel::refreshUi()
{
    setAllVisible({ timeGroup, txtSavedLabel, txtSaved }, use.isSpeedup);
    missingGroup->setVisible(use.missing != kNothingMissing);
    // Hidden first, because only showGain turns them on again, for a prop with a resource row.
    setAllVisible({ imgGain, txtGain }, false);
    use.isSpeedup ? showSpeedup() : showContent();
    txtCount->setText(formatted("%d/%d", count->getValue(), count->getMost()));
}

void UiPropMultiUsePanel::refreshUiTimer()
{
    if (!use.isSpeedup)
        return;
    // The most can only shrink here: as time runs out fewer props are useful, and the old most
    // caps the new one.
    setMost(std::min(countUseful(), count->getMost()));
    refreshUi();
}

void UiPropMultiUsePanel::showSpeedup()
{
    const int saved = times(count->getValue(), secondsSavedBy(use.propId));
    const int secondsLeft = getSecondsLeft();
    // Finishing exactly is not over the need. Two props of 1800 seconds against 3000 left are over
    // it, so a golden text replaces the time left; against 3600 the time left shows as zero.
    const bool isOverNeed = saved > secondsLeft;
    const std::string savedTime = TimeUtils::formatTime(saved);
    setText(txtName, nameIn<PropAccelConfig>(use.propId));
    showAmount(
        txtTimeLeft, isOverNeed ? gameText(kOverNeedText) : TimeUtils::formatTime(secondsLeft - saved), isOverNeed);
    showAmount(txtSaved, isOverNeed ? formatText(kTimeOverNeedFormat, savedTime) : savedTime, isOverNeed);
}

void UiPropMultiUsePanel::showContent()
{
    switch (genreOf(use.propId)) {
    case kPropGift:
        return setText(txtName, nameIn<PropMainConfig>(use.propId));
    case kPropHero:
        return setText(txtName, nameIn<PropHeroConfig>(use.propId));
    case kPropItem:
        return setText(txtName, nameIn<PropItemConfig>(use.propId));
    case kPropResource:
        if (const auto* resource = findConfig<PropResourceConfig>(use.propId))
            showGain(*resource);
        return;
    default:
        return;
    }
}

void UiPropMultiUsePanel::showGain(const PropResourceConfig& resource)
{
    const int gain = times(count->getValue(), resource.resCount);
    // Without a missing amount nothing counts as too much. If 2500 are missing, a gain of 3000 is
    // over the need and turns golden, while exactly 2500 is enough but not over.
    const bool isOverNeed = use.missing != kNothingMissing && gain > use.missing;
    setText(txtName, resource.name);
    setAllVisible({ imgGain, txtGain }, true);
    for (engine::ImageView* icon : { imgMissing, imgGain })
        HelperUtils::setImageIconByRes(resource.resType, resource.resParam, icon, kSmallIcon);
    txtProgress->setText(formatted(gain < use.missing ? kShortProgress : kEnoughProgress, gain, use.missing));
    showAmount(txtGain, isOverNeed ? formatText(kGainOverNeedFormat, gain) : std::to_string(gain), isOverNeed);
}

// --- Using them

static void popIfStacked(int kind)
{
    // popPanel is given no kind, so this only checks that the panel is somewhere in the stack; the
    // order of the calls must match the order of the stack.
    if (UiManager::getInstance()->isUiInStack(kind))
        popPanel();
}

void UiPropMultiUsePanel::speedUp()
{
    // Copied before the panel closes, so the steps after closing do not depend on the use record.
    const buildingSpeedupType work = use.work;
    if (work < kSpeedupTraining || work > kSpeedupTransfer)
        return;
    // A healing whose extra id is -1 sends no request, yet the panel closes all the same.
    if (work != kSpeedupHealing || use.extraId != -1)
        requestSpeedupWithProps(work, use.targetId, use.propId, count->getValue());
    closeWithAniamtionIfPosssible();
    if (work == kSpeedupMarch || work == kSpeedupTransfer)
        popIfStacked(kUiBuildingSpeedupPanel);
    // Comes after the speed-up panel has been popped; a transfer stops at that one.
    if (work == kSpeedupMarch)
        popIfStacked(kUiCountryWarMoveTroopInfoPanel);
}

void UiPropMultiUsePanel::useContent()
{
    const auto* prop = findConfig<PropMainConfig>(use.propId);
    if (!prop)
        return;
    const bool isResource = prop->genre == kPropResource && findConfig<PropResourceConfig>(use.propId);
    const bool isBag = prop->genre == kPropGift || prop->genre == kPropHero || prop->genre == kPropItem;
    // A resource needs only its row. For gifts, heroes and items requirePropCondition must also
    // agree, and it is asked for these alone. A refusal leaves the panel open.
    if (!isResource && !(isBag && requirePropCondition(*prop)))
        return;
    // Begins only after the checks above, so a refused use starts no wait.
    beginWait();
    // Resources are used by prop id, the others by their entry in the bag.
    if (isResource)
        propBag().requestPropFastUse(use.propId, count->getValue());
    else
        propBag().requestUseMagicItem(use.itemId, count->getValue(), 0);
    closeWithAniamtionIfPosssible();
}
