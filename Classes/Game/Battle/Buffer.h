#pragma once

#include "Game/Framework/AnimationNode.h"

#include <map>

/// A node out of the pool, blended as its template says. Null when the template has no animation of this name.
AnimationNode* takeEffect(int animationId, const std::string& name, bool autoCollect);

/// The looping animations of a troop's buffs. A troop has one of these over the units and one under them.
class Buffer : public engine::Node {
public:
    enum Type { kUp = 1, kDown = 2 };

    static Buffer* create() { return engine::make<Buffer>(); }
    ~Buffer() override { clear(); }

    void addBuff(int buffId, int type); // one that shows already begins anew
    void removeBuff(int buffId);
    void stopBuff();
    void clear();

private:
    std::map<int, engine::RefPtr<AnimationNode>> buffs; // by id
};
