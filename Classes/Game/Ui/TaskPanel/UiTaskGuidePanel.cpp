/*
 * Shows a pointing hand and decides, at each touch end, whether the player hit what it points at.
 * For the two building guides the touch is tested against the building selected in the manor;
 * otherwise against a box of the remembered target size centred on the hand. A miss clears the
 * task guide.
 */
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"

#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/GuideTables.h"
#include "Game/Manor/Manor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/Kinds.h"

static const RegisterUi<UiTaskGuidePanel> kRegistration(kUiTaskGuidePanel);

// The anchor is the share of the size that lies left of and below the point: (100, 100) with size
// 40 x 20 and anchor (0.5, 0.5) gives a box that starts at (80, 90).
static engine::Rect rectAround(engine::Vec2 point, engine::Size size, engine::Vec2 anchor)
{
    return { point - engine::Vec2 { size.width * anchor.x, size.height * anchor.y }, size };
}

static bool missesSelectedBuilding(engine::Vec2 point)
{
    // With no building selected nothing counts as a miss, so the guide goes on.
    const engine::Widget* building = Manor::getInstance()->getCurSelectedBuildingLayout();
    if (!building)
        return false;
    const engine::Size size = building->getContentSize();
    const engine::Vec2 anchor = building->getAnchorPoint();
    const engine::Vec2 place = building->toWorldSpace({ size.width * anchor.x, size.height * anchor.y });
    return !rectAround(place, size, anchor).containsPoint(point);
}

void UiTaskGuidePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .stack = false });
    swallowTouches = false;
}

void UiTaskGuidePanel::bindMembers()
{
    bind(hand, "node_click");
    hand->setVisible(false);
    targetSize.reset();
    isClickHide = false;

    // It lies in front of all that it can point at, so it hears a touch end before the click shows the next step.
    auto* watcher = getWidget<engine::Widget>("layout_touch");
    watcher->setTouchCallback([this](engine::Widget* sender, engine::TouchPhase phase) {
        if (phase == engine::TouchPhase::Ended)
            onTouchEnd(sender->getTouchEndPosition());
    });
    watcher->setSwallowTouches(false);
}

void UiTaskGuidePanel::showHand(engine::Vec2 position, bool hideOnClick)
{
    // A visible hand must be hidden before it can be shown elsewhere; until then the new position
    // and the new hideOnClick are both dropped.
    if (!getRootNode() || isInGuiding())
        return;
    isClickHide = hideOnClick;
    hand->setVisible(true);
    hand->setPosition(position);
    playUiAnimation("animation0", true);
}

void UiTaskGuidePanel::hideHand()
{
    if (!getRootNode())
        return;
    hand->setVisible(false);
    gotoFrameAndPause(0);
}

bool UiTaskGuidePanel::isInGuiding() const { return getRootNode() && hand->isVisible(); }

void UiTaskGuidePanel::focusNode(const engine::Node* node)
{
    targetSize = node ? std::optional(node->getContentSize()) : std::nullopt;
}

void UiTaskGuidePanel::clearFocus()
{
    targetSize.reset();
    hideHand();
}

void UiTaskGuidePanel::onTouchEnd(engine::Vec2 point)
{
    TaskGuideManager* guide = TaskGuideManager::getInstance();
    if (const int type = guide->getCurrentTaskGuideType();
        type == TaskGuideConfig::kBuiltBuilding || type == TaskGuideConfig::kFixedBuilding) {
        if (missesSelectedBuilding(point))
            guide->clearGuide();
        // Building guides end here on a hit too, so the hand and targetSize stay untouched.
        return;
    }
    if (!targetSize)
        return;
    if (!rectAround(hand->getPosition(), *targetSize, { 0.5f, 0.5f }).containsPoint(point)) {
        guide->clearGuide();
        guide->forgetSavedGuide();
    }
    // Runs after a hit and a miss alike; later touches then find no targetSize and are ignored
    // until focusNode is called again.
    clearFocus();
}
