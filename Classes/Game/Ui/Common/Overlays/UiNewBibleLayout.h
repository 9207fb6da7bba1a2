#pragma once

#include "engine/widget/Layout.h"

class NewGuideBibleFog;
class TapCounter;
class UiComponent;
struct GuideConfig;

/// The layer over all panels on which the new-player guide shows a step: its talk and its hand. It lets touches through
/// to the step's target only, and reports when the step is done.
class UiNewBibleLayout : public engine::Layout, public engine::WidgetObserver {
public:
    static UiNewBibleLayout* create();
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

protected:
    template <class T, class... Arguments> friend T* engine::make(Arguments&&...);
    UiNewBibleLayout();

private:
    int getShowStyle() const;
    template <class T> T* findInStep(std::string_view name) const;
    void listenFor(int showStyle);
    void dress(const GuideConfig& row);
    void startAfterDelay();
    void start();
    engine::Vec2 middleOf(const engine::Node* node) const;
    void showDragging(engine::Node* hand, const engine::Node* from, const engine::Node* to) const;

    void onShadeTapped();
    void onDropItem();
    void onPrevCastSkill(int heroType) { onSkillCard(heroType, 1); }
    void onCastSkill(int heroType) { onSkillCard(heroType, 2); }
    void onSkillCard(int heroType, int phase);

    engine::WeakPtr<engine::Widget> focus; // it may die with its panel
    engine::RefPtr<UiComponent> stepLayout;
    engine::RefPtr<TapCounter> tapCounter;
    engine::RefPtr<NewGuideBibleFog> fog;
    std::function<void()> onDone;
    int groupId = -1;
    int frameId = -1;
    bool ready = false;
};
