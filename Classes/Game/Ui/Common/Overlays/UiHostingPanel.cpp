/*
 * Lets the player tick the tasks for auto-play and starts or stops it. Clicks on the boxes go
 * through tick(), which keeps each box and its remembered choice equal; start() gathers the ticked
 * types and hands them to the hosting manager. A tick every second brings the buttons and the use
 * count up to date with the manager and the player's counters.
 */
#include "Game/Ui/Common/Overlays/UiHostingPanel.h"

#include "Game/Assistance/HostingManager.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/Features.h"
#include "Game/Data/GuideTables.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Overlays/UiOnHostingPanel.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiHostingPanel> kRegistration(kUiHostingPanel);

// The position in this table is the box's index, on which the constants below rely. The names
// complete the widget names in the layout. The last two entries tick whole groups and have no task
// of their own.
static constexpr struct {
    const char* name;
    HostingType type;
} kChoices[] = {
    { "duplicate", kHostingSweep },
    { "contend", kHostingContend },
    { "award_help", kHostingHelp },
    { "award_celebrity", kHostingCelebrity },
    { "award_sign", kHostingSign },
    { "award_wish", kHostingWish },
    { "award_online", kHostingOnline },
    { "award_shopvip", kHostingShop },
    { "award_shopdiscount", kHostingDiscount },
    { "award_nationsalary", kHostingSalary },
    { "award_nationgift", kHostingNationGift },
    { "inspire", kHostingWatcher },
    { "convoy", kHostingConvoy },
    { "develop_award", kHostingDevelopAward },
    { "develop", kHostingDevelop },
    { "destroy", kHostingDestroy },
    { "collect", kHostingCollect },
    { "bandit", kHostingBandit },
    { "normal_all", kHostingNone },
    { "country_all", kHostingNone },
};
// Boxes 0 to 10 are ordinary, 11 to 17 belong to the war, and 18 and 19 tick these groups.
static constexpr int kFirstWarBox = 11, kConvoyBox = 12, kAllOrdinaryBox = 18, kAllWarBox = 19;

static constexpr int kConvoyClosedText = 1233, kNothingChosenText = 1238, kUsedUpText = 1517;
static constexpr int kFreeUses = 3;

static HostingManager& hosting() { return *HostingManager::getInstance(); }

static bool mayHost()
{
    const auto hasCard = [](int card) { return player().getCounter(kCounterMonthCardDays + card) > 0; };
    // After two uses a third is still allowed; from three on, one of the three cards must have
    // days left.
    return player().getCounter(kCounterHostingUses) < kFreeUses || hasCard(1) || hasCard(2) || hasCard(3);
}

void UiHostingPanel::bindMembers()
{
    static_assert(std::size(kChoices) == kBoxes);
    bindClose("btn_close_ui");
    bindClick(btnStart, "btn_start_hosting", [this] { start(); });
    bindClick(btnStop, "btn_stop_hosting", [] { hosting().stopHosting(); });
    bind(txtUseCount, "txt_hosting_use_count");
    for (int i = 0; i < kBoxes; ++i) {
        bind(boxes[i], formatted("checkbox_%s", kChoices[i].name));
        // A choice made earlier wins; a box not yet touched keeps the state given by the layout.
        boxes[i]->setSelected(choices[i].value_or(boxes[i]->isSelected()));
        bindClick(formatted("layout_checkbox_%s", kChoices[i].name), [this, i] { onClickedCheckBox(i); }, kNoSound);
    }
    getWidget("layout_bg_ui")->setVisible(true);
    getWidget("img_bg_hosting_panel_status")->setVisible(false);
}

void UiHostingPanel::onShow()
{
    showUseCount();
    observe(kSecondTick, &UiHostingPanel::refreshTimer);
    observe(kOneOffGuideStarts, &UiHostingPanel::onNewGuideTriggerOpenDynamicUi);
}

void UiHostingPanel::tick(int index, bool isTicked)
{
    boxes[index]->setSelected(isTicked);
    choices[index] = isTicked;
}

void UiHostingPanel::tickConvoy(bool isTicked)
{
    const auto* feature = findConfig<GuideOpenConfig>(kConvoyFeature);
    // Without a row for the feature there is no limit. Below the required peerage the box ends up
    // unticked, whatever was asked.
    const bool isRefused = feature && player().attributes.peerage < feature->peerage;
    if (isRefused)
        showMessageWarn(kConvoyClosedText);
    tick(kConvoyBox, isTicked && !isRefused);
}

void UiHostingPanel::onClickedCheckBox(int index)
{
    // The box still shows its old state here, so the wanted one is the opposite.
    const bool isTicked = !boxes[index]->isSelected();
    if (index == kConvoyBox)
        return tickConvoy(isTicked);
    if (index == kAllOrdinaryBox)
        for (int box = 0; box < kFirstWarBox; ++box)
            tick(box, isTicked);
    if (index == kAllWarBox) {
        // The convoy is left out of the loop because its box has a condition of its own.
        for (int box = kFirstWarBox; box < kAllOrdinaryBox; ++box)
            if (box != kConvoyBox)
                tick(box, isTicked);
        // Unticking goes past tickConvoy(), which would warn a player of too low a peerage even
        // then.
        if (findConfig<GuideOpenConfig>(kConvoyFeature))
            isTicked ? tickConvoy(true) : tick(kConvoyBox, false);
    }
    tick(index, isTicked);
}

void UiHostingPanel::start()
{
    std::vector<int> types;
    // Ends before the two group boxes, whose type is no task. They count only through the boxes
    // they have ticked.
    for (int i = 0; i < kAllOrdinaryBox; ++i)
        if (boxes[i]->isSelected())
            types.push_back(kChoices[i].type);
    if (types.empty())
        return showMessageWarn(kNothingChosenText);
    // Checked after the choice, so an empty selection is reported first, and neither refusal
    // requests a use.
    if (!mayHost())
        return showMessageWarn(kUsedUpText);
    guild().requestHostingUse();
    closeWithAniamtionIfPosssible();
    // The types were gathered beforehand, so closing the panel first doesn't affect them.
    hosting().startHosting(types);
}

void UiHostingPanel::showUseCount() { setText(txtUseCount, player().getCounter(kCounterHostingUses)); }

void UiHostingPanel::refreshTimer()
{
    btnStart->setVisible(!hosting().isRunning());
    btnStop->setVisible(hosting().isRunning());
    showUseCount();
}

void UiHostingPanel::onNewGuideTriggerOpenDynamicUi()
{
    if (isRunning())
        hosting().stopHosting();
}
