#pragma once

#include "Game/Runtime/Singleton.h"
#include "engine/Forward.h"
#include "engine/base/Ref.h"

#include <array>
#include <vector>

class AnimationNode;
struct AnimationTemplate;

/// Hands out animation nodes by template number, and takes them back to use them again.
class AnimationManager : public engine::Ref, public Singleton<AnimationManager> {
public:
    static constexpr int kTemplates = 1024;

    static void purgeInstance();

    AnimationNode* getFreeNode(int templateId, bool autoCollect); // null for an unknown one
    void addFreeNode(AnimationNode* node);
    void removeNode(AnimationNode* node); // out of the pool for good
    void clearAllFreeNode();
    void destroy();

    AnimationTemplate* getTemplate(int templateId) const;
    engine::SkeletonData* getSpineData(int templateId) const;

    void updateAllUsed(float dt);
    void pauseAll();
    void resumeAll();
    void resume(int templateId);
    void slowDown(int templateId, float speed);
    void slowDownAll(float speed);

    void preLoadAnimationImage(int templateId);
    void removeAnimationResource(int templateId);
    void removeAllResourceData();
    void loadConfigInfo() { }

private:
    using Nodes = std::vector<engine::RefPtr<AnimationNode>>;
    struct Pool {
        Nodes free; // the one given back first is used first
        Nodes used;
    };

    friend Singleton;
    AnimationManager();
    static AnimationNode* createNode(int templateId, int type);
    void releaseSheet(int templateId);
    template <class Call> void forUsed(Call call);

    std::array<Pool, kTemplates> pools;
    Nodes walked; // empty between two walks
};
