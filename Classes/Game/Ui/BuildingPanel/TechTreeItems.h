#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiResearchingMark;

inline constexpr const char* kTechItemLayout = "ui/building/buildingTechTreeItem.csb";

/// How a subject looks, in its tree and in its detail: name, picture, level, lock, and the mark of its research.
class UiBuildingTechFace : public UiBindComponent {
public:
    void onInit() override;
    void setSubjectId(int id);
    int getSubjectId() const { return subjectId; }
    /// It leaves the lock and the colours alone.
    void refreshData();
    void refreshTimer();
    bool isMarked() const;

    void setLock(bool locked);
    bool isLock() const;
    void setUpGradeable(bool canBeRaised);
    bool isUpGradeable() const;

private:
    engine::Text* txtTitle = nullptr;
    engine::Text* txtProgress = nullptr;
    engine::LoadingBar* bar = nullptr;
    engine::ImageView* imgIcon = nullptr;
    engine::Node* imgActive = nullptr;
    engine::Node* imgInactive = nullptr;
    engine::Node* imgMask = nullptr;
    UiResearchingMark* mark = nullptr;
    int subjectId = -1;
};

/// The subject in its detail.
class UiBuildingTechTreeBindItem : public UiBuildingTechFace {
public:
    static constexpr const char* kLayout = kTechItemLayout;
    void onInit() override;
};

/// The subject in its tree, with the two ends that its lines hang on. Its position is its lower left corner.
class UiBuildingTechTreeItem : public UiComponent {
public:
    static constexpr const char* kLayout = kTechItemLayout;

    void onInit() override;
    virtual int getRow() const { return row; } // counted from the left
    virtual void setRow(int index) { row = index; }
    virtual int getCol() const { return col; }
    virtual void setCol(int index) { col = index; }

    void setSubjectId(int id);
    int getSubjectId() const { return face->getSubjectId(); }
    bool isLock() const { return face->isLock(); }
    void refreshData();
    void refreshTimer();

    engine::Node* getLeftNode() const { return nodeLeft; }
    engine::Node* getRightNode() const { return nodeRight; }

private:
    void refreshResearchStatus();
    void operate();

    UiBuildingTechFace* face = nullptr;
    engine::Node* nodeLeft = nullptr;
    engine::Node* nodeRight = nullptr;
    engine::Widget* btnOperate = nullptr;
    engine::Node* imgFree = nullptr;
    engine::Node* imgHelp = nullptr;
    int row = -1;
    int col = -1;
};
