#include "engine/action/ActionManager.h"

#include "engine/action/Action.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <vector>

namespace engine {

/// The actions of one node. The node points here, so that nothing has to be looked up.
struct NodeActions {
    struct Running {
        RefPtr<Action> action;
        unsigned since; // the frame from whose successor on time counts
        bool removed = false; // taken off in the middle of a walk: forgotten after it
        bool begun = false;
    };
    Node* node = nullptr; // null once it died
    std::vector<Running> list;
    bool paused = false;
    bool resting = false; // all of them
    bool untidy = false; // holds removed ones

    Running* find(const Action* action)
    {
        const auto found
            = std::ranges::find_if(list, [action](const Running& it) { return it.action == action && !it.removed; });
        return found == list.end() ? nullptr : &*found;
    }
};

struct ActionManager::Data {
    std::vector<NodeActions*> entries; // in the order in which their nodes began to act
    std::vector<std::unique_ptr<NodeActions>> all;
    std::vector<NodeActions*> unused;
    std::vector<NodeActions*> untidy;
    std::vector<RefPtr<Action>> dropped; // while tidying
    size_t emptied = 0; // entries that have no node any more, but still their place in the order
    const Action* stepping = nullptr;
    int walks = 0;

    NodeActions* entryOf(Node* node)
    {
        if (node->actions)
            return node->actions;
        if (unused.empty()) {
            all.push_back(std::make_unique<NodeActions>());
            unused.push_back(all.back().get());
        }
        NodeActions* const entry = unused.back();
        unused.pop_back();
        entry->node = node;
        node->actions = entry;
        entries.push_back(entry);
        return entry;
    }

    void markUntidy(NodeActions& entry)
    {
        if (!std::exchange(entry.untidy, true))
            untidy.push_back(&entry);
    }

    void take(NodeActions& entry, NodeActions::Running& running)
    {
        running.removed = true;
        markUntidy(entry);
        const RefPtr<Action> action = running.action;
        action->stop();
    }
};

ActionManager::ActionManager()
    : data(std::make_unique<Data>())
{
}

ActionManager::~ActionManager() { clear(); }

static unsigned currentFrame() { return Director::getInstance()->getTotalFrames(); }

void ActionManager::add(Action* action, Node* target)
{
    const RefPtr<Action> keptAlive = action;
    if (Node* before = action->getTarget(); before && before->actions) {
        const NodeActions::Running* running = before->actions->find(action);
        // A call inside a sequence may start that sequence anew. Otherwise what runs goes on as it is; so does a
        // timeline, which its own events may run again.
        const bool startsAnew = data->stepping == action && action->getTag() >= kNoTag;
        if (running && before == target && !startsAnew)
            return;
        remove(action);
    }
    NodeActions* entry = data->entryOf(target);
    entry->paused = !target->running || target->paused;
    entry->resting = false;
    entry->list.push_back({ action, currentFrame() });
    action->start(target);
}

void ActionManager::remove(Action* action)
{
    Node* target = action ? action->getTarget() : nullptr;
    if (!target || !target->actions)
        return;
    if (NodeActions::Running* running = target->actions->find(action))
        data->take(*target->actions, *running);
    tidy();
}

void ActionManager::removeAll(Node* target)
{
    NodeActions* const entry = target->actions;
    if (!entry)
        return;
    for (size_t i = 0; i < entry->list.size(); ++i)
        if (!entry->list[i].removed)
            data->take(*entry, entry->list[i]);
    tidy();
}

void ActionManager::removeByTag(Node* target, int tag)
{
    NodeActions* const entry = target->actions;
    if (!entry)
        return;
    for (size_t i = 0; i < entry->list.size(); ++i)
        if (!entry->list[i].removed && entry->list[i].action->getTag() == tag)
            data->take(*entry, entry->list[i]);
    tidy();
}

Action* ActionManager::getByTag(const Node* target, int tag) const
{
    if (target->actions)
        for (const NodeActions::Running& running : target->actions->list)
            if (!running.removed && running.action->getTag() == tag)
                return running.action;
    return nullptr;
}

int ActionManager::count(const Node* target) const
{
    return !target->actions
        ? 0
        : static_cast<int>(std::ranges::count(target->actions->list, false, &NodeActions::Running::removed));
}

void ActionManager::setPaused(Node* target, bool paused)
{
    NodeActions* const entry = target->actions;
    if (!entry || entry->paused == paused)
        return;
    entry->paused = paused;
    // What waited for its node begins now.
    for (NodeActions::Running& running : entry->list)
        if (!running.begun)
            running.since = currentFrame();
}

void ActionManager::wake(Node* target)
{
    if (target && target->actions)
        target->actions->resting = false;
}

void ActionManager::update(float dt)
{
    ++data->walks;
    const unsigned frame = currentFrame();
    const size_t count = data->entries.size(); // later ones wait for the next walk
    for (size_t i = 0; i < count; ++i) {
        NodeActions* const entry = data->entries[i];
        if (entry->paused || entry->resting || !entry->node)
            continue;
        const RefPtr<Node> keptAlive = entry->node;
        bool allRest = true;
        const size_t length = entry->list.size();
        for (size_t j = 0; j < length && !entry->paused; ++j) {
            NodeActions::Running& running = entry->list[j];
            if (running.removed)
                continue;
            const bool counts = frame - running.since > 1;
            running.begun |= counts;
            Action* const action = running.action;
            const Action* const outer = std::exchange(data->stepping, action);
            const float left = action->step(counts ? dt : 0);
            data->stepping = outer;
            allRest &= counts && left == kRests;
            if (left >= 0 && !entry->list[j].removed)
                data->take(*entry, entry->list[j]);
        }
        entry->resting = allRest;
    }
    --data->walks;
    tidy();
}

/// Forgets what was removed, unless a walk still stands on it.
void ActionManager::tidy()
{
    if (data->walks > 0)
        return;
    ++data->walks;
    while (!data->untidy.empty()) {
        NodeActions* const entry = data->untidy.back();
        data->untidy.pop_back();
        entry->untidy = false;
        std::erase_if(entry->list, [this](NodeActions::Running& running) {
            if (running.removed)
                data->dropped.push_back(std::move(running.action));
            return running.removed;
        });
        if (entry->list.empty()) {
            if (entry->node)
                entry->node->actions = nullptr;
            entry->node = nullptr;
            ++data->emptied;
        }
        data->dropped.clear(); // may free nodes, which come back here
    }
    --data->walks;
    // Closing the gaps takes a walk over all entries, so it waits until there are some.
    if (data->emptied * 8 <= data->entries.size())
        return;
    data->emptied = 0;
    std::erase_if(data->entries, [this](NodeActions* entry) {
        if (!entry->node)
            data->unused.push_back(entry);
        return !entry->node;
    });
}

void ActionManager::nodeDied(Node* target)
{
    NodeActions* const entry = std::exchange(target->actions, nullptr);
    if (!entry)
        return;
    entry->node = nullptr;
    data->markUntidy(*entry);
    ++data->walks; // an action that stops may stop others
    for (size_t i = 0; i < entry->list.size(); ++i)
        if (!entry->list[i].removed)
            data->take(*entry, entry->list[i]);
    --data->walks;
    tidy();
}

void ActionManager::clear()
{
    ++data->walks;
    for (size_t i = 0; i < data->entries.size(); ++i)
        if (data->entries[i]->node)
            removeAll(data->entries[i]->node);
    --data->walks;
    tidy();
}

} // namespace engine
