#pragma once

#include "Game/Framework/AnimationNode.h"

/// A unit on the battle board or on the world map that shows one animation out of the animation manager's pool.
/// Without an animation, playing does nothing.
class EntityNode : public engine::Node {
public:
    ~EntityNode() override;

    void initAniamtion(int animationId); // in exchange for the one it has
    void playAnimationLoop(const std::string& name); // a clip that runs already goes on
    void playAnimationOnce(const std::string& name, std::function<void()> callback = nullptr);
    void stopAtAnimationFrame(const std::string& name, int frame); // timelines only; counted from the clip's start
    void clear(); // gives the animation back

    engine::RefPtr<AnimationNode> animation;
};
