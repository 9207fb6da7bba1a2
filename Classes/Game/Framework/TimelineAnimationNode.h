/*
 * Declares the layout-based kind of AnimationNode, which adds access to frames, animation ranges
 * and the nodes inside the layout.
 */
#pragma once

#include "Game/Framework/AnimationNode.h"

/// A layout file with its timeline.
class TimelineAnimationNode : public AnimationNode {
public:
    static TimelineAnimationNode* create(int templateId);
    virtual bool init(int templateId);
    void play(bool loop, float delay) override;
    void stop() override;
    // The name is ignored: the answer holds for whichever animation the timeline is playing.
    bool isPlaying(const std::string&) override;
    void setSpeed(float speed) override;
    float getDuration(const std::string& name) override;
    void setAnimScale(float scale) override;
    bool hasAnimation(const std::string& name) override;
    void pause() override;
    void resume() override;

    void gotoFrameAndPause(int frame);
    int getAnimationStartFrameIdx(const std::string& name) const;
    int getAnimationEndFrameIdx(const std::string& name) const;
    int getAnimationCount() const;
    engine::Node* seekNodeByName(const std::string& name) const;

private:
    using engine::Node::init;
    void startAtOnce(bool loop) override;
    bool isCurrent(const std::string& name, bool loop) const override;
    // Both are needed, since the timeline plays only as an action on rootNode.
    bool isBuilt() const override { return rootNode && timeline; }
    void startNamed(const std::string& name, bool loop) override;
    std::string getAnimationName(int index) const override;
    void runTimeline();

    // Also a child of this node, so it is shown, hidden and moved along with it.
    engine::RefPtr<engine::Node> rootNode;
    // Held here as well as by the running action, so it survives the action's removal and
    // runTimeline can run it again.
    engine::RefPtr<engine::Timeline> timeline;
};
