/*
 * Drives the auto-play from a node over the stages: ten times a second it advances HostingManager
 * and sets what is visible, and on the second tick it renews the status text. It stops the
 * auto-play when the player touches the screen or a one-off guide starts. init loads the layout
 * and binds its widgets before the tick begins, and most methods use those pointers unchecked.
 * Whether the root shows depends on both isFunctionOpen and the stage, which tick evaluates anew
 * each time.
 */
#include "Game/Ui/Common/Overlays/UiOnHostingPanel.h"

#include "Game/Assistance/Hosting/CommonHosting.h"
#include "Game/Assistance/HostingManager.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/SimulatedTouch.h"
#include "Game/Data/Features.h"
#include "Game/Data/GuideTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Overlays/UiHostingNode.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"

static constexpr float kTickSeconds = 0.1f;
static constexpr int kTitleTag = 2049;
static constexpr int kMostDocks = 100;
// Indexed by hosting type, so the order must follow the types: type 1 shows text 1502. An entry
// left out at the end would silently become 0.
static constexpr int kStatusTexts[kHostingTypes] = { 1497, 1502, 1498, 1503, 1499, 1501, 1500, 1504, 1505, 1506, 1507,
    1508, 1509, 1511, 1510, 1514, 1512, 1513, 1515, 1516 };

static HostingManager& hosting() { return *HostingManager::getInstance(); }

UiOnHostingPanel::~UiOnHostingPanel()
{
    // init overwrites the pointer, so a newer panel may hold it by now and must keep it.
    if (instance == this)
        instance = nullptr;
}

bool UiOnHostingPanel::init()
{
    if (!Node::init() || !load("ui/common/hostingPanel.csb"))
        return false;
    instance = this;
    observe(kSecondTick, &UiOnHostingPanel::refreshTimer);
    observe(kTouchBegan, &UiOnHostingPanel::onTopTouchEvent);
    observe(kOneOffGuideStarts, &UiOnHostingPanel::onNewGuideTriggerOpenDynamicUi);
    return true;
}

bool UiOnHostingPanel::load(const std::string& layout)
{
    layoutFile = layout;
    root = engine::loadLayout(layout);
    if (!root)
        return false;
    root->runAction(engine::loadTimeline(layout));
    root->setContentSize(engine::Director::getInstance()->getWindowSize());
    addChild(root);
    engine::layOut(root);
    // Has to precede the repeating action, since tick uses the bound nodes without a check.
    bindMembers();
    root->runAction(
        engine::repeatForever(engine::sequence(engine::delay(kTickSeconds), engine::call([this] { tick(); }))));
    return true;
}

void UiOnHostingPanel::bindMembers()
{
    bind(layoutUi, "layout_bg_ui");
    bind(layoutWindow, "layout_bg");
    bind(statusLine, "img_bg_hosting_panel_status");
    bind(txtStatus, "txt_on_hosting_panel_status");
    bind(txtUseCount, "txt_hosting_use_count");
    // Stops at the first gap in the numbering: if dock_node_3 is missing, three docks are held
    // when i reaches 4, and the loop ends.
    for (int i = 0; i < kMostDocks && std::ssize(docks) == i; ++i)
        if (engine::Node* dock = findWidget(formatted("dock_node_%d", i)))
            docks.push_back(dock);
    bindPart(button, "node_ai_assist");
    button->getBoundNode()->setVisible(false);
    layoutUi->setVisible(true);
    statusLine->setVisible(false);
    setHostingPanelVisible(false);
    isFunctionOpen = true;
}

void UiOnHostingPanel::unload()
{
    // onTopTouchEvent and tryAutoDock test this pointer before they use the button.
    button = nullptr;
    takeKept();
}

void UiOnHostingPanel::tick()
{
    hosting().update(kTickSeconds);
    statusLine->setVisible(hosting().isRunning() && !isHostingPanelVisible());
    // Follows its two children, so the holder is hidden when neither of them shows.
    layoutUi->setVisible(layoutWindow->isVisible() || statusLine->isVisible());

    const auto* feature = findConfig<GuideOpenConfig>(kAutoPlayFeature);
    // Without a config row the required peerage is 0. This call must come before setHideAll, which
    // reads the flag it sets.
    setFunctionOpen(player().attributes.peerage >= (feature ? feature->peerage : 0));
    const int stage = GameManager::getInstance()->getcurrStage();
    setHideAll(stage != kManorStage && stage != kCountryWarStage);
}

void UiOnHostingPanel::refreshTimer()
{
    if (!hosting().isRunning())
        return;
    // Runs through 0 to 3, so the text gains a dot each time up to three and then starts again
    // with none. This also overwrites what setHostingStatus wrote.
    _nHostingDotCout = (_nHostingDotCout + 1) % 4;
    setText(txtStatus, gameText(kStatusTexts[hosting().getHostingType()]) + std::string(_nHostingDotCout, '.'));
    setText(txtUseCount, player().getCounter(kCounterHostingUses));
}

void UiOnHostingPanel::onTopTouchEvent(const engine::Touch& touch)
{
    // The two ids mark simulated touches; without this check the auto-play would be stopped by its
    // own taps.
    if (!hosting().isRunning() || touch.getId() == kFocusTouchId || touch.getId() == kClickTouchId)
        return;
    // The main screen's button keeps away from a notch, the overlay's hidden one does not.
    const auto* shown = dynamic_cast<engine::Widget*>(CommonHosting::findMainUiNode("btn_hosting"));
    const bool isOnButton = (button && button->getWorldBoundingBox().containsPoint(touch.getLocation()))
        || (shown && shown->hitTest(touch.getLocation()));
    // A touch on the button is left to the button, and while a hosting window is open the player
    // may touch without stopping anything.
    if (!isOnButton && !isHostingPanelVisible())
        hosting().stopHosting();
}

void UiOnHostingPanel::onNewGuideTriggerOpenDynamicUi()
{
    if (isRunning())
        hosting().stopHosting();
}

void UiOnHostingPanel::setHostingStatus(const char* text) { txtStatus->setString(text ? text : ""); }

// True for the window within this layout as well as for the separate hosting panel.
bool UiOnHostingPanel::isHostingPanelVisible() const
{
    return layoutWindow->isVisible() || isPanelOpen(kUiHostingPanel);
}

void UiOnHostingPanel::setHostingPanelVisible(bool show)
{
    layoutWindow->setVisible(show);
    // Only the tagged copy is removed. The layout's own title stays, hidden, as the source of
    // text, position and scale for the next copy.
    if (engine::Node* old = layoutWindow->getChildByTag(kTitleTag))
        old->removeFromParent();
    auto* title = show ? findWidget<engine::BitmapText>("fnt_title") : nullptr;
    if (!title)
        return;
    // Made anew, since a change of stage may have unloaded its font.
    title->setVisible(false);
    auto* fresh = engine::BitmapText::create(title->getString(), "image/font/fnt_Ui_TitleNames.fnt");
    fresh->setPosition(title->getPosition());
    fresh->setScale(title->getScale());
    layoutWindow->addChild(fresh, 0, kTitleTag);
}

// Closing hides the root at once; opening only sets the flag and leaves it to setHideAll to show
// the root.
void UiOnHostingPanel::setFunctionOpen(bool open)
{
    isFunctionOpen = open;
    if (!open)
        root->setVisible(false);
}

void UiOnHostingPanel::setHideAll(bool hide) { root->setVisible(isFunctionOpen && !hide); }

// Positions are relative to the parent, so the docks and the button must share one coordinate
// space for the distances to mean anything. The check for empty docks is needed because the
// minimum of an empty range is undefined.
void UiOnHostingPanel::tryAutoDock()
{
    if (!button || docks.empty())
        return;
    engine::Node* node = button->getBoundNode();
    const auto distance
        = [node](const engine::Node* dock) { return (dock->getPosition() - node->getPosition()).length(); };
    node->runAction(engine::moveTo(0.15f, std::ranges::min(docks, {}, distance)->getPosition()));
}
