#pragma once

#include "Game/Framework/UiBinding.h"

class UiHostingNode;

/// Lies over all stages from the first home city on. It drives the auto-play, names its task, and stops it at the
/// player's touch. Its layout is that of the window, of which it shows only the status line.
class UiOnHostingPanel : public engine::Node, protected UiBinding {
public:
    static UiOnHostingPanel* create() { return engine::make<UiOnHostingPanel>(); }
    static UiOnHostingPanel* getInstance() { return instance; } // null before the first home city
    ~UiOnHostingPanel() override;

    bool init() override;
    bool load(const std::string& layout);
    void unload();
    engine::Node* getRootNode() const { return root; }

    /// Until the next second, while auto-play runs.
    void setHostingStatus(const char* text);
    void stopHosting() { refreshTimer(); }
    void setHostingPanelVisible(bool show);
    bool isHostingPanelVisible() const;
    void setFunctionOpen(bool open);
    void setHideAll(bool hide);
    /// Moves the button to the nearest dock.
    void tryAutoDock();
    void realUserClicked() { }

private:
    engine::Node* getBindingRoot() const override { return root; }
    const std::string& getBindingFile() const override { return layoutFile; }
    engine::Ref* getBindingOwner() override { return this; }

    void bindMembers();
    void tick();
    void refreshTimer();
    void onTopTouchEvent(const engine::Touch& touch);
    void onNewGuideTriggerOpenDynamicUi();

    static inline UiOnHostingPanel* instance = nullptr;
    static inline int _nHostingDotCout = 0;

    std::string layoutFile;
    engine::Node* root = nullptr;
    engine::Node* layoutUi = nullptr; // holds the next two
    engine::Node* layoutWindow = nullptr;
    engine::Node* statusLine = nullptr;
    engine::Text* txtStatus = nullptr;
    engine::Text* txtUseCount = nullptr;
    UiHostingNode* button = nullptr;
    std::vector<engine::Node*> docks;
    bool isFunctionOpen = true;
};
