#pragma once

#include "engine/Forward.h"
#include "engine/scene/Node.h"

enum gather_dash_line_type { kOwnGatherLine = 0, kEnemyGatherLine = 1 };

/// Dashed lines; each dash is a child.
class DashLineNode : public engine::Node {
public:
    static DashLineNode* create() { return engine::make<DashLineNode>(); }

    void drawLine(engine::Vec2 from, engine::Vec2 to, gather_dash_line_type type); // one more
    /// The only line from now on, made of the dashes that are there: cheap enough for every frame.
    void redrawLine(engine::Vec2 from, engine::Vec2 to, gather_dash_line_type type);
    void clear() { keepDashes(0); }

private:
    /// Returns the index behind the line's last dash.
    int placeDashes(int index, engine::Vec2 from, engine::Vec2 to, gather_dash_line_type type);
    void keepDashes(int count);
    engine::SpriteFrame* pictureOf(gather_dash_line_type type);

    engine::RefPtr<engine::Ref> pictures[2]; // by type, from its first use
};
