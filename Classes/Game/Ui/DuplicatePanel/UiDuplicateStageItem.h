#pragma once

#include "Game/Framework/UiBindComponent.h"

struct StageEntry;

/// A stage on its chapter's map: a building with its name, its stars and today's passes.
class UiDuplicateStageItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/duplicate/duplicateStageItem.csb";
    using ClickCallback = std::function<void(UiDuplicateStageItem* stage)>;

    void onInit() override;
    void setStageData(int chapter, int stage);
    void refresh();
    void clear() { chapterId = stageId = 0; }
    int getChapterId() const { return chapterId; }
    int getStageId() const { return stageId; }
    /// Open and not yet won, in the furthest chapter.
    bool isNextFight() const;
    void setClickedEvent(ClickCallback callback) { onClick = std::move(callback); }

private:
    void showProgress(const StageEntry& entry);
    void showRarePiece();

    std::array<engine::Node*, 3> stars {};
    std::array<engine::Node*, 10> passDots {};
    engine::Node* imgStarsBg = nullptr;
    engine::Node* nodePasses = nullptr;
    engine::Node* imgNameBg = nullptr;
    engine::Node* nodePiece = nullptr;
    engine::ImageView* imgBuilding = nullptr;
    engine::Text* txtName = nullptr;
    engine::Widget* layoutTouch = nullptr;
    int chapterId = 0;
    int stageId = 0;
    ClickCallback onClick;
};
