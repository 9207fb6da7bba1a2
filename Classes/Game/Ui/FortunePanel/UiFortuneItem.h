#pragma once

#include "Game/Framework/UiComponent.h"

struct FortuneTreeConfig;

/// While the node before it has not reached the level that it asks for.
bool isFortuneLocked(const FortuneTreeConfig& node);

/// A node of the fortune tree. The links to its neighbours hang on its four sides.
class UiFortuneItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/fortune/fortuneItem.csb";

    void onInit() override;
    void setFortuneId(int id);
    int getFortuneId() const { return fortuneId; }
    void refreshData();

    void addToTopNode(engine::Node* link) { getWidget("node_top")->addChild(link); }
    void addToBottomNode(engine::Node* link) { getWidget("node_bottom")->addChild(link); }
    void addToLeftNode(engine::Node* link) { getWidget("node_left")->addChild(link); }
    void addToRightNode(engine::Node* link) { getWidget("node_right")->addChild(link); }

private:
    void lock();
    void unLock();
    void openUpgrade() const;

    engine::BitmapText* fntName = nullptr;
    engine::ImageView* imgIcon = nullptr;
    engine::Text* txtProgress = nullptr;
    engine::LoadingBar* barProgress = nullptr;
    engine::Node* lockMark = nullptr;
    std::array<engine::Node*, 3> recommendMarks {};
    int fortuneId = -1;
};
