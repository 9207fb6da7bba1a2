#pragma once

#include "Game/Data/UiConfigPramas.h"
#include "Game/Runtime/Message.h"
#include "engine/base/Ref.h"

#include <array>
#include <vector>

inline constexpr Message<> kPanelOpenedOrClosed { 575 };

class UiNewBibleLayout;
class UiTemplate;

namespace engine {
class Node;
}

/// Opens and closes every panel by its kind, keeps the stack of panels that cover each other, and draws what lies
/// behind the topmost one.
class UiManager : public engine::Ref {
public:
    static UiManager* getInstance();
    static void purgeInstance();

    void init();
    void destroy();
    void registerUi(int kind, UiTemplate* panel);

    UiTemplate* openUi(int kind); // null when there is nothing to open
    /// The same, as the panel's own class.
    template <class Panel> Panel* openUi(int kind) { return dynamic_cast<Panel*>(openUi(kind)); }
    void closeUi(int kind);
    UiTemplate* getUi(int kind) const; // does not open it
    template <class Panel> Panel* getUi(int kind) const { return dynamic_cast<Panel*>(getUi(kind)); }
    bool isUiOpen(int kind) const;

    UiTemplate* popUi(); // the new top of the stack, or null
    void onUiStackEmpty();
    bool isUiStackEmpty() const { return stack.empty(); }
    UiTemplate* getTopUiInStack() const;
    int getTopUiKindInStack() const; // -1 for none
    UiTemplate* getStackUi(int index) const; // from the bottom; negative: from the top
    bool isUiInStack(int kind) const;
    UiTemplate* getLastOpenedUi() const;
    const std::vector<engine::RefPtr<UiTemplate>>& getOpenedUis() const { return openedUis; } // the last on top
    void removeLastOpenedUi();
    void removeOpenedUi(UiTemplate* panel);

    void clearStack(bool save);
    void revertStack();
    /// Those that panels keep from stage to stage.
    void dropKeptLayouts();
    void closeNormalPanels();
    bool handleBackPressed();
    void setUiVisible(bool visible);
    void hideTipsLabel() { }

    engine::Node* getUiLayer() const { return uiLayer; }
    UiNewBibleLayout* getNewbieGuidePanel() const;
    void setNewbieGuidePanelVisible(bool visible);

private:
    using Panels = std::vector<engine::RefPtr<UiTemplate>>;

    UiManager();
    ~UiManager() override;
    void attach(UiTemplate* panel);
    void buildBg();
    void blurScene(const Panels& opened, UiTemplate* owner);

    Panels registry; // by kind
    Panels stack; // the last is the top
    Panels savedStack; // top first: what a stage switch took away
    Panels openedUis; // in opening order, without repeats
    engine::RefPtr<engine::Node> uiLayer;
    engine::RefPtr<engine::Node> guideLayout;
};
