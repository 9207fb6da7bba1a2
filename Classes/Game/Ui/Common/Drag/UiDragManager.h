#pragma once

#include "Game/Runtime/Message.h"
#include "Game/Runtime/Singleton.h"
#include "engine/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <vector>

namespace engine {
enum class TouchPhase;
}

// Bus messages
class UiDragAccepter;

inline constexpr Message<> kDragStarted { 5 };
inline constexpr Message<> kDragEnded { 6 };
inline constexpr Message<UiDragAccepter> kDropAccepted { 441 };

/// Why a drag ends.
enum DragEnd { kDragReleased = 0, kDragForced = 1 };

/// Where something can be dragged from. Mixed into a cell or a row, which must be an engine::Ref.
class UiDragCreater {
public:
    /// A new node that follows the finger; null when there is nothing to drag.
    virtual engine::Node* createDragObject() = 0;
    virtual void onStartDrag() = 0; // the node is about to appear
    virtual void onEndDrag(int isAccepted) = 0; // only when there was a node

    /// For the callback of the source's touch area, which must not swallow touches.
    void followTouch(const engine::Widget* touchArea, engine::TouchPhase phase);

    bool m_bCancelOnSwipe = false; // in a list that scrolls sideways

protected:
    ~UiDragCreater() = default;
};

/// Where something can be dropped. Mixed into a cell, which must be an engine::Ref.
class UiDragAccepter {
public:
    virtual void onAcceptObject(UiDragCreater* source, int reason) = 0; // a DragEnd
    virtual void onObjectEnter(UiDragCreater* source) = 0;
    virtual void onObjectExit(UiDragCreater* source) = 0; // also before a drop
    virtual engine::Node* getRenderNode() = 0; // null: takes no drop
    virtual engine::Rect getTouchArea(); // in the render node; all of it by default
    virtual bool isEmpty() = 0;

protected:
    ~UiDragAccepter() = default;
};

/// Runs one drag at a time: shows its picture under the finger, knows the target below, and delivers the drop.
/// It owns neither sources nor targets. Every callback may end the drag, clear the manager or destroy either of them.
class UiDragManager : public engine::Ref, public Singleton<UiDragManager> {
public:
    /// Ignored while a drag runs. Positions are those of the world.
    void startDrag(UiDragCreater* source, engine::Vec2 position);
    void setMovePos(engine::Vec2 position);
    /// Over a target this is a drop, whatever the reason.
    void endDrag(int reason);
    void breathe(float dt);

    void addAccepter(UiDragAccepter* target);
    /// Abandons the drag without telling anybody, and forgets the targets.
    void clear();
    /// The same, but the targets stay.
    void reset();

    /// Only the target that renders this node takes drops; null: all do.
    void setFocusAccepter(engine::Node* node);
    engine::Node* getFocusAccepter() const;
    /// Whether a target renders this node, and holds nothing.
    bool isNodeEmpty(const engine::Node* node) const;

private:
    /// A source or a target; null once the object that it is mixed into has died.
    template <class Role> class Borrowed {
    public:
        Borrowed() = default;
        explicit Borrowed(Role* role);
        Role* get() const { return object ? role : nullptr; }

    private:
        Role* role = nullptr;
        engine::WeakPtr<engine::Ref> object;
    };
    struct Drag {
        int number = 0; // 0: none runs
        Borrowed<UiDragCreater> source;
        engine::RefPtr<engine::Node> image; // from the end of the hold time on
        Borrowed<UiDragAccepter> target; // under the finger
        float elapsed = 0;
        engine::Vec2 start;
        engine::Vec2 position;
        bool hasMoved = false; // since the image was placed
    };

    friend Singleton;
    UiDragManager();
    ~UiDragManager() override;
    bool isSwipe() const;
    bool isAllowed(UiDragAccepter* target) const;
    void showImage();
    void placeImage();
    void findTarget();
    void leaveTarget();

    std::vector<Borrowed<UiDragAccepter>> accepters;
    Drag drag;
    int dragCount = 0; // numbers the drags: after a callback it tells whether the same one still runs
    engine::WeakPtr<engine::Node> focus;
};
