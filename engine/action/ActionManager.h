#pragma once

#include <memory>

namespace engine {

class Action;
class Node;

/// Steps the actions of every node in the running scene. Nodes talk to it, screens talk to their nodes.
class ActionManager {
public:
    ActionManager();
    ~ActionManager();

    /// Time counts from the start of the next frame: until then the action is stepped with 0 seconds.
    void add(Action* action, Node* target);
    void remove(Action* action);
    void removeAll(Node* target);
    void removeByTag(Node* target, int tag);
    Action* getByTag(const Node* target, int tag) const;
    int count(const Node* target) const;
    void setPaused(Node* target, bool paused);
    /// What the step of an action answers that has nothing to do until somebody wakes its node.
    static constexpr float kRests = -2;
    void wake(Node* target);
    void update(float dt);
    void nodeDied(Node* target);
    /// Stops everything everywhere.
    void clear();

private:
    void tidy();

    struct Data;
    std::unique_ptr<Data> data;
};

} // namespace engine
