#pragma once

#include "Game/Framework/UiBinding.h"
#include "engine/Forward.h"

#include <string>

namespace engine {
enum class TouchPhase;
}

/// Base of a panel's parts (pages, sections, fixed cells): bound to a node that the panel's layout already holds,
/// with the timeline of that node's own layout file. A class names that file as its kLayout.
class UiBindComponent : public engine::Ref, protected UiBinding {
public:
    static UiBindComponent* create(engine::Node* node, const std::string& csbFile);
    template <class Part> static Part* make(engine::Node* node, const std::string& csbFile)
    {
        auto* part = new Part;
        static_cast<UiBindComponent*>(part)->init(node, csbFile);
        part->autorelease();
        return part;
    }
    ~UiBindComponent() override;

    virtual bool init(engine::Node* node, const std::string& csbFile);
    virtual void onInit() { }
    virtual void onShow() { isShow = true; }
    virtual void onHide() { isShow = false; }
    virtual std::string getCSBFile() const { return csbFile; }
    virtual int getTag() const { return tag; }
    virtual void setTag(int number) { tag = number; }
    virtual bool getShow() const { return isShow; }
    virtual void setShow(bool shown) { isShow = shown; }
    void show();
    void hide();
    void setVisible(bool visible) { visible ? show() : hide(); }
    engine::Node* getBoundNode() const { return boundNode; }

    void playUiAnimation(const std::string& name, bool loop);
    /// Many copies of one animation run out of step.
    void playLoopAnimationWithRandStart(const std::string& name);
    void playUiAnimationOnceThenLoop(const std::string& first, const std::string& second);
    void playUiAnimationOnceThenHide(const std::string& name, std::function<void()> callback = nullptr);
    /// "animation_touch_down" when a finger comes, "animation_touch_up" when it goes.
    void playPressAnimation(engine::TouchPhase phase);
    bool isPlayingAnimation() const;
    float getAnimationTime(const std::string& name) const;
    void gotoFrameAndPause(int frame);

protected:
    UiBindComponent();
    engine::Node* getBindingRoot() const override { return boundNode; }
    const std::string& getBindingFile() const override { return csbFile; }
    engine::Ref* getBindingOwner() override { return this; }
    void createAnimation();

    engine::WeakPtr<engine::Node> boundNode; // the panel's layout owns it
    engine::RefPtr<engine::Timeline> timeline;

private:
    void restartTimeline();

    std::string csbFile;
    int tag = -1;
    bool isShow = false;
};
