#pragma once

#include "engine/Forward.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <memory>
#include <vector>

struct CountryWarSquarreTreeNode {
    engine::Rect rect;
    CountryWarSquarreTreeNode* parent = nullptr;
    std::unique_ptr<CountryWarSquarreTreeNode[]> children; // four: lower left, lower right, upper left, upper right
    std::vector<engine::Node*> nodes;
};

/// A fixed quadtree over the world, which shows the nodes of the leaves that a view touches and hides the others.
/// Whoever adds a node keeps it alive.
class CountryWarSquarreTree : public engine::Ref {
public:
    static CountryWarSquarreTree* create(int width, int height);
    void initWithWidthAndHeight(int width, int height);

    void addNode(engine::Vec2 position, engine::Node* node);
    void updateByView(const engine::Rect& view);
    void clear();

private:
    using Branch = CountryWarSquarreTreeNode;

    static void split(Branch& branch, engine::Size leafSize);
    static void updateNode(const Branch& branch, bool visible, const engine::Rect& view);

    std::unique_ptr<Branch> root;
};
