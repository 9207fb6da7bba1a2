/*
 * Divides the world into quarters down to leaves of fixed bounds and files each node under the
 * leaf that holds its position. A change of view walks the whole tree and sets the visibility of
 * every filed node, so a node must not die while it is still filed here. After clear() adding and
 * updating do nothing until the tree is initialised again.
 */
#include "Game/World/CountryWarSquarreTree.h"

#include "engine/scene/Node.h"

#include <algorithm>
#include <span>

static constexpr engine::Size kLeafSize { 256, 256 };
static constexpr size_t kQuarters = 4;

static std::span<CountryWarSquarreTreeNode> childrenOf(const CountryWarSquarreTreeNode& branch)
{
    // A leaf yields an empty span, so loops over the children need no test of their own.
    return { branch.children.get(), branch.children ? kQuarters : 0 };
}

CountryWarSquarreTree* CountryWarSquarreTree::create(int width, int height)
{
    auto* tree = new CountryWarSquarreTree;
    tree->initWithWidthAndHeight(width, height);
    tree->autorelease();
    return tree;
}

void CountryWarSquarreTree::initWithWidthAndHeight(int width, int height)
{
    root = std::make_unique<Branch>();
    root->rect = { 0, 0, static_cast<float>(width), static_cast<float>(height) };
    split(*root, kLeafSize);
}

void CountryWarSquarreTree::split(Branch& branch, engine::Size leafSize)
{
    const engine::Size half { branch.rect.size.width / 2, branch.rect.size.height / 2 };
    branch.children = std::make_unique<Branch[]>(kQuarters);
    for (size_t i = 0; i < kQuarters; ++i) {
        Branch& child = branch.children[i];
        child.parent = &branch;
        // Bit 0 of the index picks the right half and bit 1 the upper one, so child 2 is the upper
        // left.
        child.rect = { branch.rect.origin + engine::Vec2 { i & 1 ? half.width : 0, i & 2 ? half.height : 0 }, half };
        // Both sides must still exceed the leaf size. A world of 2048 by 2048 ends in leaves of
        // 256 by 256, but one of 4096 by 512 stops after the first split, at 2048 by 256.
        if (half.width > leafSize.width && half.height > leafSize.height)
            split(child, leafSize);
    }
}

void CountryWarSquarreTree::addNode(engine::Vec2 position, engine::Node* node)
{
    // One outside the world is left out: kept at the root, it would stand in the way of all others.
    if (!root || !root->rect.containsPoint(position))
        return;
    Branch* branch = root.get();
    while (branch->children) {
        const auto quarters = childrenOf(*branch);
        // The first match wins, so a point on an edge between quarters still goes to a single
        // leaf.
        branch = &*std::find_if(quarters.begin(), quarters.end() - 1, // what three don't hold lies in the fourth
            [position](const Branch& quarter) { return quarter.rect.containsPoint(position); });
    }
    // Adding a node again at the same place changes nothing; the check covers this leaf only.
    if (std::ranges::find(branch->nodes, node) == branch->nodes.end())
        branch->nodes.push_back(node);
}

void CountryWarSquarreTree::updateByView(const engine::Rect& view)
{
    if (root)
        updateNode(*root, true, view);
}

void CountryWarSquarreTree::updateNode(const Branch& branch, bool visible, const engine::Rect& view)
{
    for (engine::Node* node : branch.nodes)
        node->setVisible(visible);
    // Below a quarter out of view everything is hidden without further tests, but the walk goes
    // on, since the nodes there must still be told.
    for (const Branch& child : childrenOf(branch))
        updateNode(child, visible && view.intersectsRect(child.rect), view);
}

void CountryWarSquarreTree::clear() { root.reset(); }
