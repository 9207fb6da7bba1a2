#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Action;
class Renderer;
struct Drawn;
struct NodeActions;

/// What a check of the look needs to know of a node. Nothing in the game depends on it.
enum Mark : uint8_t {
    kShowsLayoutText = 1 << 0, // no code has set its text yet
    kLookedUp = 1 << 1, // code has found it by its name
    // What its layout says is meant, for all below it too
    kMeantText = 1 << 2,
    kMeantOverlap = 1 << 3,
    kMeantCut = 1 << 4,
    kMeantOutside = 1 << 5,
    kMeantDeaf = 1 << 6,
};

/// One thing in the tree: where it stands, what hangs below it, and in which order that is drawn.
/// y points up; children stand relative to the lower left corner of the content rectangle.
class Node : public Ref {
public:
    static Node* create();
    Node();
    ~Node() override;
    virtual bool init();

    // --- the tree
    void addChild(Node* child);
    void addChild(Node* child, int z);
    void addChild(Node* child, int z, int tag);
    void addChild(Node* child, int z, std::string_view name);
    virtual void removeChild(Node* child, bool cleanup = true);
    virtual void removeAllChildren(bool cleanup = true);
    void removeFromParent(bool cleanup = true);
    Node* getParent() const { return parent; }
    bool isInside(const Node* ancestor) const; // or the same
    virtual const std::vector<RefPtr<Node>>& getChildren() const; // in draw order
    int countChildren() const { return static_cast<int>(getChildren().size()); }
    Node* getChildByName(std::string_view name) const; // direct children only
    Node* getChildByTag(int tag) const; // the first match
    /// This node, then its children depth first: the first whose name is exactly this one.
    Node* findByName(std::string_view name);
    /// Null also when the node is of another class.
    template <class T> T* find(std::string_view name) { return dynamic_cast<T*>(findByName(name)); }

    const std::string& getName() const { return name; }
    void setName(std::string_view text) { name = text; }
    int getTag() const { return tag; }
    void setTag(int number) { tag = number; }
    Ref* getUserObject() const { return userObject; }
    void setUserObject(Ref* object) { userObject = object; }
    int getLayoutId() const { return layoutId; } // stable inside one layout file
    void setLayoutId(int id) { layoutId = id; }
    uint8_t getMarks() const { return marks; }
    void setMark(Mark mark, bool on = true) { marks = static_cast<uint8_t>(on ? marks | mark : marks & ~mark); }

    /// Every assignment, even of the same value, puts the node in front of its equals.
    virtual void setLocalZOrder(int z);
    int getLocalZOrder() const { return localZ; }

    // --- place and look
    /// Every mover goes through this one, actions too.
    virtual void setPosition(Vec2 position);
    void setPosition(float x, float y) { setPosition(Vec2 { x, y }); }
    void setPositionX(float x) { setPosition(Vec2 { x, position.y }); }
    void setPositionY(float y) { setPosition(Vec2 { position.x, y }); }
    Vec2 getPosition() const { return position; }
    float getPositionX() const { return position.x; }
    float getPositionY() const { return position.y; }
    virtual void setAnchorPoint(Vec2 ratio);
    Vec2 getAnchorPoint() const { return anchor; }
    virtual void setContentSize(Size size);
    Size getContentSize() const { return contentSize; }
    virtual void setScale(float x, float y);
    void setScale(float factor) { setScale(factor, factor); }
    void setScaleX(float x) { setScale(x, scaleY); }
    void setScaleY(float y) { setScale(scaleX, y); }
    float getScale() const { return scaleX; }
    float getScaleX() const { return scaleX; }
    float getScaleY() const { return scaleY; }
    virtual void setRotation(float degrees); // clockwise, kept as given
    float getRotation() const { return rotation; }
    virtual void setVisible(bool visible);
    bool isVisible() const { return visible; } // the own flag only
    bool isVisibleInTree() const; // with all ancestors

    virtual void setOpacity(int opacity); // 0 to 255, clamped
    int getOpacity() const { return opacity; }
    virtual void setColor(Color color); // its alpha is not used
    Color getColor() const { return color; }
    Color getShownColor() const { return shownColor; } // with the cascade; alpha = shown opacity
    int getShownOpacity() const { return shownColor.a; }
    virtual void setCascadeOpacityEnabled(bool cascade);
    bool isCascadeOpacityEnabled() const { return cascadeOpacity; }
    virtual void setCascadeColorEnabled(bool cascade);

    // --- conversions
    const Transform& getTransformToParent() const;
    Transform getTransformToWorld() const;
    Vec2 toWorldSpace(Vec2 nodePoint) const;
    Vec2 toNodeSpace(Vec2 worldPoint) const;
    Rect getBoundingBox() const; // in the parent's space

    // --- time: everything below runs only while the node is in the running scene
    Action* runAction(Action* action); // null does nothing
    void stopAction(Action* action);
    void stopActionByTag(int tag); // all of that tag
    /// Timelines too; keyed timers go on. Concerns this node only.
    virtual void stopAllActions();
    Action* getActionByTag(int tag) const;
    int countActions() const;

    virtual void update(float) { }
    void scheduleUpdate(int priority = 0);
    void unscheduleUpdate();
    void schedule(std::function<void(float)> callback, float interval, std::string_view key);
    void scheduleOnce(std::function<void(float)> callback, float delay, std::string_view key);
    void unschedule(std::string_view key);

    /// This node only, and only until it leaves the scene. Entering and leaving never call these.
    virtual void pause();
    virtual void resume();
    bool isPaused() const { return paused; }
    bool isRunning() const { return running; } // in the running scene
    virtual void onEnter(); // the subtree follows; also to be called by hand on a node without parent
    virtual void onExit();
    /// Stops the actions and timers of the whole subtree.
    virtual void cleanup();

    // --- drawing
    /// This node, or something that it draws, looks different from now on. Every setter that drawing depends on calls
    /// this; without it, the frame shows what the last one did.
    void markChanged();
    /// Draws the subtree if it is visible: children below z 0, itself, the others.
    virtual void visit(Renderer& renderer, const Transform& parentToWorld);
    virtual void draw(Renderer&, const Transform&) { }
    /// Draws the subtree under this parent transform although it may be hidden itself.
    void visitUnder(Renderer& renderer, const Transform& parentToWorld);
    /// Draws the subtree as if it had no parent: its own position, opacity and colour count, its own visibility
    /// doesn't.
    void visitAlone(Renderer& renderer, const Transform& toTarget);

protected:
    /// Where children really go: a scrolling view sends them on to its inner container.
    virtual void insertChild(Node* child, int z);

    /// Nodes that a widget is made of: drawn and moved with it, but no children to the game.
    void addInner(Node* child, int z);
    void removeInner(Node* child);

    /// For setters of what drawing depends on.
    template <class T> void change(T& property, const std::type_identity_t<T>& value)
    {
        if (property == value)
            return;
        property = value;
        markChanged();
    }

private:
    friend class ActionManager;
    friend class ClippingNode;
    friend class EventDispatcher;
    friend class Renderer;
    friend class Scheduler;
    friend class Timeline;

    using Nodes = std::vector<RefPtr<Node>>;
    void attach(Nodes& list, Node* child, int z);
    void detach(Node* child, bool cleanup);
    void moveInOrder(int z);
    void sortChildren() const;
    void markMoved();
    void startOrStopClocks();
    void updateShownColor();
    void updateShownColorBelow();
    template <class Function> void forEachBelow(Function function);
    void visitInOrder(Renderer& renderer, const Transform& toWorld);

    // What a walk over the tree reads stands together.
    int localZ = 0;
    bool visible = true;
    bool running = false;
    bool paused = false;
    bool isInner = false; // a part of its parent
    bool cascadeOpacity = false;
    bool cascadeColor = false;
    bool hasTimers = false; // the scheduler knows this node
    bool hasListeners = false; // the event dispatcher does
    mutable bool orderDirty = false;
    mutable bool transformDirty = true;
    uint8_t marks = 0;
    Color shownColor;
    uint32_t changedAt = 0; // the number of the frame before that; see Drawn
    uint64_t arrival = 0;
    mutable Transform toParent;
    mutable Nodes children;
    mutable Nodes inner;

    Node* parent = nullptr;
    Node* masked = nullptr; // the clipping node whose stencil this is
    std::unique_ptr<Drawn> drawn; // what this subtree has added to a frame, once it stood still
    Vec2 position;
    Vec2 anchor;
    Size contentSize;
    float scaleX = 1;
    float scaleY = 1;
    float rotation = 0;
    Color color;
    int opacity = 255;
    int tag = -1;
    int layoutId = 0;
    NodeActions* actions = nullptr; // kept by the action manager
    std::string name;
    RefPtr<Ref> userObject;
    RefPtr<Ref> timelines; // keeps those that ran on this node
};

/// The root of a tree: as large as the window.
class Scene : public Node {
public:
    static Scene* create();
    bool init() override;
};

/// A text as user object.
class TextObject : public Ref {
public:
    static TextObject* create(std::string text);
    std::string value;
};

} // namespace engine
