#pragma once

#include "engine/widget/Layout.h"

#include <array>

class NewGuideBibleFog;
class TapCounter;
class UiComponent;
struct GuideConfig;

/// The layer over all panels on which the new-player guide shows a step: its talk and its hand. It lets touches through
/// to the step's target only, and reports when the step is done.
class UiNewBibleLayout : public engine::Layout, public engine::WidgetObserver {
public:
    static UiNewBibleLayout* create();
    UiNewBibleLayout();
    ~UiNewBibleLayout() override;
    bool init() override;

    void setNewGuideID(int group, int frame); // -1, -1 for none
    const GuideConfig* getNewGuideConfig() const;
    void setFocusNode(engine::Widget* widget);
    engine::Widget* getFocusNode() const { return focus; }
    void setCallBack(std::function<void()> callback) { onDone = std::move(callback); }
    bool isReady() const { return ready; } // the step's delay is over

    void loadCSB(const std::string& path);
    void freeCSB();
    UiComponent* getCSBComponent() const { return stepLayout; }
    void setClickPosition();
    void refreshFog();

    bool hitTest(engine::Vec2 worldPoint) const override;
    void onWidgetClicked(engine::Widget* widget) override;
    void update(float dt) override;

private:
    int getShowStyle() const;
    template <class T> T* findInStep(std::string_view name) const;
    void listenFor(int showStyle);
    void dress(const GuideConfig& row);
    void startAfterDelay();
    void start();
    void placeHand();
    void followTargets();

    void onShadeTapped();
    void onDropItem();
    void onPrevCastSkill(int heroType) { onSkillCard(heroType, 1); }
    void onCastSkill(int heroType) { onSkillCard(heroType, 2); }
    void onSkillCard(int heroType, int phase);

    /// Where the hand points, or from where to where it drags.
    struct Pointing {
        engine::WeakPtr<engine::Node> target, drop;
        float skew = 0;
        std::array<engine::Vec2, 2> places {}; // in the window, when the hand was placed
    };
    std::array<engine::Vec2, 2> findPlaces() const;

    engine::WeakPtr<engine::Widget> focus; // it may die with its panel
    Pointing pointing;
    engine::Vec2 litPlace; // the middle of the fog's hole
    engine::RefPtr<UiComponent> stepLayout;
    engine::RefPtr<TapCounter> tapCounter;
    engine::RefPtr<NewGuideBibleFog> fog;
    std::function<void()> onDone;
    int groupId = -1;
    int frameId = -1;
    bool ready = false;
};
