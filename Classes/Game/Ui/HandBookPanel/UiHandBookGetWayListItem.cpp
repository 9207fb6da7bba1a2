/*
 * Shows one source of souls or pieces, either a stage or a station such as a shop or the card
 * draw, and leads there on a tap. Each setter picks one of two nodes to show and stores the way
 * there in lead, which the button runs. For stages a status is kept too, by which the panel sorts
 * its rows. Every lead that goes anywhere first closes the windows in its way, then opens the
 * target.
 */
#include "Game/Ui/HandBookPanel/UiHandBookGetWayListItem.h"

#include "Game/Data/StageTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"

static constexpr int kLockedStageFormat = 62;
static constexpr int kDrawText = 1059;
static constexpr int kStageFrame = 0, kNoStageFrame = 10;
static constexpr float kZoom = 0.02f;

// The position is the station's number less one, so entries can't be reordered without changing
// where the tables' numbers lead.
static constexpr struct Station {
    int text;
    int shopTab;
} kStations[] = {
    { 677, UiShopPanel::kCrazyTab },
    { 678, UiShopPanel::kHonorTab },
    { 679, UiShopPanel::kGuildTab },
    { 680, UiShopPanel::kNationTab },
    { 681, UiShopPanel::kDiscountTab },
};

/// The ways to an item are not on the stack: left open, they would come back behind the window that opened them. Nor
/// does a window come up that lies open below.
static void leaveFor(int kind)
{
    closePanel(kUiHandBookItemGetWayPanel);
    // Pops whatever lies above the window as well, until that kind is no longer on the stack.
    while (UiManager::getInstance()->isUiInStack(kind))
        popPanel();
}

static void leadToStage(int chapter, int stage)
{
    // Checked before leaveFor, so that a stage that is unknown or locked leaves the present
    // windows open.
    if (!findConfig<DuplicateConfig>(chapter, stage) || campaign().getStageStatus(chapter, stage) == kStageLocked)
        return;
    leaveFor(kUiDuplicateMainPanel); // closing it forgets its target
    campaign().currentChapter = campaign().targetChapter = chapter;
    campaign().targetStage = stage;
    openPanel(kUiDuplicateMainPanel);
}

void UiHandBookGetWayListItem::onInit()
{
    bindRichText(txtStage, "Text_1");
    bind(txtStation, "Text_drop_station");
    bind(nodeStage, "node_drop_chapter");
    bind(nodeStation, "node_drop_station");
    // Running lead can close the panel that holds this row, and with it lead itself; hence a copy
    // is called.
    bindTouchArea(button, "btn_bg", [this] { callCopy(lead); }, kClickSound);
    button->setZoomScale(kZoom);
    button->setTouchCallback([](engine::Widget* pressed, engine::TouchPhase phase) {
        const bool isDown = phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved;
        // While pressed, the button shrinks to 1 - 0.02 = 0.98 of its size; any other phase, such
        // as the end or a cancel, restores it.
        pressed->setScale(isDown ? 1 - kZoom : 1);
    });
    autoToRootSize();
}

void UiHandBookGetWayListItem::setInfo(const DropPieceDuplicateInfo& drop, const std::string& text)
{
    nodeStation->setVisible(false);
    nodeStage->setVisible(true);
    // Kind 0 names no stage, so the caller's text stands in for it.
    if (drop.kind == 0) {
        txtStage->setText(text);
        gotoFrameAndPause(kNoStageFrame);
        status = kNoStage;
    } else {
        showStage(drop.chapter, drop.stage);
    }
    lead = [drop] { leadToStage(drop.chapter, drop.stage); };
}

void UiHandBookGetWayListItem::showStage(int chapter, int stage)
{
    const auto* config = findConfig<DuplicateConfig>(chapter, stage);
    if (!config)
        return;
    const bool isOpen = campaign().getStageStatus(chapter, stage) != kStageLocked;
    // The tries left today: with 3 allowed and 2 used, an open stage ends in (1/3).
    const int left = config->mainTimes - campaign().getStagePassTime(chapter, stage);
    txtStage->setText(isOpen ? formatted("%s:%s (%d/%d)", config->chapter, config->stageName, left, config->mainTimes)
                             : formatText(kLockedStageFormat, config->chapter, config->stageName));
    button->setEnabled(isOpen);
    // An open stage with tries left writes no status and relies on the kOpenStage that a new row
    // starts with.
    if (!isOpen)
        status = kLockedStage;
    else if (left == 0)
        status = kExhaustedStage;
    gotoFrameAndPause(kStageFrame);
}

void UiHandBookGetWayListItem::setDropStation(int station)
{
    // Stations run from 1 to 5: station 3 is entry 2, the guild tab. Anything outside, such as 0
    // or 6, gives a row with a blank name.
    if (station < 1 || station > std::ssize(kStations))
        return showStation({});
    showStation(gameText(kStations[station - 1].text));
    // The tab is captured by value, so the way there needs nothing from the row.
    lead = [tab = kStations[station - 1].shopTab] {
        leaveFor(kUiShopPanel);
        openPanel(&UiShopPanel::showShopByType, tab, false);
    };
}

void UiHandBookGetWayListItem::setDrawCardStation()
{
    showStation(gameText(kDrawText));
    lead = [] {
        leaveFor(kUiDrawCardMainPanel);
        openPanel(kUiDrawCardMainPanel);
    };
}

void UiHandBookGetWayListItem::showStation(const std::string& name)
{
    nodeStation->setVisible(true);
    nodeStage->setVisible(false);
    button->setTouchEnabled(true);
    setText(txtStation, name);
}
