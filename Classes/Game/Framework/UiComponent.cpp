/*
 * Gives a row or cell its own layout. init() loads the file once, and createRootNode() hangs the
 * root under this widget and then calls onInit(), so bindings made there find their names. After
 * that, open() and close() show and hide the same object again and again. A layout may have no
 * timeline, which is why the animation methods test for one.
 */
#include "Game/Framework/UiComponent.h"

#include "Game/Data/GameOptions.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"

static constexpr int kRootTag = 1024;

UiComponent::UiComponent() = default;

// Handlers are registered with this object as their owner, and the bus must not call them once it
// is gone.
UiComponent::~UiComponent() { MessageCenter::sharedMessageCenter()->removeAllObservers(this); }

UiComponent* UiComponent::create(const std::string& csbFile) { return make<UiComponent>(csbFile); }

bool UiComponent::init(const std::string& file)
{
    // A row that has its layout keeps it: a second init(), or copy(), changes neither the file nor
    // the widgets.
    if (rootNode || !engine::Widget::init())
        return true;
    csbFile = file;
    createRootNode();
    return true;
}

void UiComponent::createRootNode()
{
    if (rootNode)
        return;
    rootNode = engine::loadLayout(csbFile);
    if (rootNode)
        timeline = engine::loadTimeline(csbFile);
    else
        rootNode = engine::Node::create(); // logged by the loader; the row stays empty
    if (timeline) {
        rootNode->runAction(timeline);
        timeline->gotoFrameAndPause(0);
    }
    rootNode->setTag(kRootTag);
    addChild(rootNode);
    // Both levels must pass opacity down, or fading the row would not reach the widgets under the
    // root.
    setCascadeOpacityEnabled(true);
    rootNode->setCascadeOpacityEnabled(true);
    onInit();
}

void UiComponent::open()
{
    setVisible(true);
    onShow();
}

void UiComponent::close()
{
    // Rewound here so that the next open() does not start in the middle of an old animation.
    if (timeline)
        timeline->gotoFrameAndPause(0);
    onClose();
    setVisible(false);
}

// A root of 200 by 100 drawn around its middle at (0, 0) has its box at (-100, -50), so it moves
// to (100, 50) and fills the touch area exactly.
void UiComponent::autoToRootSize()
{
    if (!rootNode)
        return;
    setContentSize(rootNode->getContentSize());
    // A root that is drawn around its middle would lie half outside of what takes the touch.
    if (rootNode->getPosition() == engine::Vec2 {})
        rootNode->setPosition(engine::Vec2 {} - rootNode->getBoundingBox().origin);
    setTouchEnabled(true);
    engine::layOut(this);
}

void UiComponent::setTapAction(std::function<void()> action, int sound)
{
    autoToRootSize();
    bindClick(this, std::move(action), sound);
    setSwallowTouches(false);
    setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
}

void UiComponent::gotoFrameAndPause(int frame)
{
    if (timeline)
        timeline->gotoFrameAndPause(frame);
}

void UiComponent::playUiAnimation(const std::string& name, bool loop)
{
    if (!timeline)
        return;
    // The timeline has been running since createRootNode(); it is stopped first so that it is not
    // added a second time.
    rootNode->stopAction(timeline);
    rootNode->runAction(timeline);
    timeline->play(name, loop);
}

void UiComponent::playUiAnimationOnceThenLoop(const std::string& first, const std::string& second)
{
    if (!timeline)
        return;
    playUiAnimation(first, false);
    // The wait is an action of this widget, so stopAllActions() on the row, as when a list reuses
    // it, also cancels the second animation.
    runAction(engine::sequence(engine::delay(HelperUtils::getTimelineAnimationDuration(first, timeline)),
        engine::call([this, second] { timeline->play(second, true); })));
}
