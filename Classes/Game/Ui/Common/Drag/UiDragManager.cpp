/*
 * Carries a drag from touch to drop. The source's touch events start, move and end it, while a
 * timer tick waits out the hold time, then creates the picture, moves it and looks for the target
 * below. The state of the running drag lies in one Drag value, which is swapped for an empty one
 * before it is wound up. Callbacks may end the drag or start another, so the code compares drag
 * numbers and reads the weak links again after calling out.
 */
#include "Game/Ui/Common/Drag/UiDragManager.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/UiManager.h"
#include "Game/Runtime/Post.h"
#include "engine/loop/Director.h"
#include "engine/widget/Widget.h"

#include <algorithm>
#include <cmath>

static constexpr const char* kTickKey = "UiDragManagerSchedule";
static constexpr float kTickSeconds = 0.03f;
static constexpr engine::Vec2 kImageAnchor { 0.5f, 0.36f };
static constexpr int kImageZ = 3; // above the panels, below guide and tips

static engine::Scheduler* scheduler() { return engine::Director::getInstance()->getScheduler(); }

// A move only records the position, which the next tick applies. Every phase other than Began and
// Moved ends the drag as a release.
void UiDragCreater::followTouch(const engine::Widget* touchArea, engine::TouchPhase phase)
{
    UiDragManager* drags = UiDragManager::getInstance();
    if (phase == engine::TouchPhase::Began)
        drags->startDrag(this, touchArea->getTouchBeganPosition());
    else if (phase == engine::TouchPhase::Moved)
        drags->setMovePos(touchArea->getTouchMovePosition());
    else
        drags->endDrag(kDragReleased);
}

// Starts at the node's own origin, because findTarget converts the finger's position into that
// node's space before testing it.
engine::Rect UiDragAccepter::getTouchArea()
{
    const engine::Node* node = getRenderNode();
    return node ? engine::Rect { {}, node->getContentSize() } : engine::Rect {};
}

// The role is no engine::Ref by itself, so the cast crosses over to the object that it is mixed
// into. The weak link to that object makes get return null after its death.
template <class Role>
UiDragManager::Borrowed<Role>::Borrowed(Role* borrowed)
    : role(borrowed)
    , object(dynamic_cast<engine::Ref*>(borrowed))
{
    assert(object);
}

UiDragManager::UiDragManager() = default;
UiDragManager::~UiDragManager() { reset(); }

// --- The targets ---

void UiDragManager::addAccepter(UiDragAccepter* target)
{
    // Compared through get and not by stored address, so a new cell can register even where a dead
    // one used to lie. Dead entries stay in the list as nulls until clear, and loops have to
    // expect them.
    if (target && std::ranges::count(accepters, target, &Borrowed<UiDragAccepter>::get) == 0)
        accepters.emplace_back(target);
}

void UiDragManager::clear()
{
    reset();
    accepters.clear();
}

void UiDragManager::setFocusAccepter(engine::Node* node) { focus = node; }
engine::Node* UiDragManager::getFocusAccepter() const { return focus; }

// The focus is a weak link: when its node dies, all targets are allowed again.
bool UiDragManager::isAllowed(UiDragAccepter* target) const { return !focus || target->getRenderNode() == focus; }

bool UiDragManager::isNodeEmpty(const engine::Node* node) const
{
    return std::ranges::any_of(
        accepters,
        [node](UiDragAccepter* target) { return target && target->getRenderNode() == node && target->isEmpty(); },
        &Borrowed<UiDragAccepter>::get);
}

// --- A drag ---

void UiDragManager::startDrag(UiDragCreater* source, engine::Vec2 position)
{
    // Asks for the source and not for the number: a drag whose source has died may be replaced
    // before a tick ends it, and reset then removes its picture.
    if (!source || drag.source.get())
        return;
    reset();
    // Counted up before use, so the first drag is 1 and 0 stays free for "none".
    drag.number = ++dragCount;
    drag.source = Borrowed(source);
    drag.start = position;
    // Also marks the position as changed, so that the picture is placed even when the finger
    // rests.
    setMovePos(position);
    scheduler()->schedule([this](float dt) { breathe(dt); }, this, kTickSeconds, kTickKey);
    post(kDragStarted);
}

void UiDragManager::setMovePos(engine::Vec2 position)
{
    drag.position = position;
    drag.hasMoved = true;
}

void UiDragManager::breathe(float dt)
{
    // reset leaves the timer running, so a tick can arrive without a drag.
    if (drag.number == 0)
        return;
    if (!drag.source.get())
        return endDrag(kDragForced); // nobody is left to tell of the finger's release
    drag.elapsed += dt;
    if (drag.elapsed < GameOptions::GetInst()->HolerTime) {
        if (isSwipe()) {
            endDrag(kDragForced);
            // endDrag posts this only when there is a picture, and during the hold time there is
            // none.
            post(kDragEnded);
        }
        return;
    }
    if (!drag.image)
        showImage();
    // Tested again, because showImage may have ended the drag instead of setting a picture.
    if (drag.image) {
        placeImage();
        findTarget();
    }
}

/// Sideways, or down: a finger that rises takes the hero out of the list.
bool UiDragManager::isSwipe() const
{
    // With thresholds of, say, 20 and 10, a way of (-25, 4) is a swipe, while (25, 15) is not,
    // since it rises too far.
    const GameOptions* options = GameOptions::GetInst();
    const engine::Vec2 way = drag.position - drag.start;
    return drag.source.get()->m_bCancelOnSwipe && std::abs(way.x) >= static_cast<float>(options->DragEventMoveThreholdX)
        && way.y <= static_cast<float>(options->DragEventMoveThreholdY);
}

void UiDragManager::showImage()
{
    const int number = drag.number;
    drag.source.get()->onStartDrag();
    UiDragCreater* source = drag.number == number ? drag.source.get() : nullptr;
    engine::Node* image = source ? source->createDragObject() : nullptr;
    // The callbacks above may have ended this drag; a picture made for it is then not attached,
    // and a newer drag is left alone.
    if (drag.number != number)
        return;
    if (!image)
        return endDrag(kDragForced);
    drag.image = image;
    image->setAnchorPoint(kImageAnchor);
    UiManager::getInstance()->getUiLayer()->addChild(image, kImageZ);
}

void UiDragManager::placeImage()
{
    if (std::exchange(drag.hasMoved, false))
        drag.image->setPosition(UiManager::getInstance()->getUiLayer()->toNodeSpace(drag.position));
}

void UiDragManager::findTarget()
{
    const int number = drag.number;
    // An index with the size read anew, and a copy of the entry below, because callbacks may clear
    // or extend the list.
    for (size_t i = 0; i < accepters.size() && drag.number == number; ++i) {
        const Borrowed<UiDragAccepter> candidate = accepters[i];
        UiDragAccepter* target = candidate.get();
        const engine::Node* node = target && isAllowed(target) ? target->getRenderNode() : nullptr;
        if (!node)
            continue;
        const bool isInside = target->getTouchArea().containsPoint(node->toNodeSpace(drag.position));
        const bool isCurrent = target == drag.target.get();
        // Inside the current target or outside another one: nothing has changed here.
        if (isInside == isCurrent)
            continue;
        // Either the finger has left the current target, and the search goes on, or another target
        // takes over, and the search ends.
        leaveTarget();
        if (!isInside)
            continue;
        // The exit callback may have ended the drag or destroyed either side; then nobody is
        // entered.
        if (drag.number == number && drag.source.get() && candidate.get()) {
            drag.target = candidate;
            target->onObjectEnter(drag.source.get());
        }
        return;
    }
}

void UiDragManager::leaveTarget()
{
    // The link is emptied before the call, so that a callback which ends the drag does not cause a
    // second exit.
    if (UiDragAccepter* target = std::exchange(drag.target, {}).get())
        target->onObjectExit(drag.source.get());
}

// When idle it finds an empty Drag and calls nobody, as for the release that follows a cancelled
// swipe.
void UiDragManager::endDrag(int reason)
{
    // From here on the manager is idle, so that a drop which rebuilds its panel is not delivered a second time.
    const Drag ended = std::exchange(drag, {});
    // Before the callbacks, since one of them may start a new drag, whose timer has the same key.
    scheduler()->unschedule(this, kTickKey);
    if (ended.image)
        post(kDragEnded);
    if (UiDragAccepter* target = ended.target.get())
        target->onObjectExit(ended.source.get());
    // Read after the exit call, which may have destroyed either side or moved the focus.
    const bool isAccepted = ended.source.get() && ended.target.get() && isAllowed(ended.target.get());
    if (isAccepted)
        ended.target.get()->onAcceptObject(ended.source.get(), reason);
    if (ended.image && ended.source.get())
        ended.source.get()->onEndDrag(isAccepted ? 1 : 0);
    if (isAccepted && ended.target.get())
        post(kDropAccepted, ended.target.get());
    // The picture is kept alive by the Drag value, so it can still be removed after all the
    // callbacks.
    if (ended.image)
        ended.image->removeFromParent();
}

void UiDragManager::reset()
{
    if (const Drag abandoned = std::exchange(drag, {}); abandoned.image)
        abandoned.image->removeFromParent();
}
