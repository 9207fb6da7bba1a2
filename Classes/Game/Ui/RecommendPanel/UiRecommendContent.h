#pragma once

#include "Game/Framework/UiBindComponent.h"

/// A hero of a line-up; a tap explains him.
class UiRecommendHeadItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/recommendPanel/recommendHead.csb";

    void onInit() override;
    virtual int getHeroType() const { return heroType; }
    virtual void setHeroType(int type);
    void clear();
    void setGray(bool gray);
    void markImportant() { imgImportant->setVisible(true); }

private:
    void explain();

    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgFrame = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
    engine::Node* imgImportant = nullptr;
    engine::Text* txtName = nullptr;
    int heroType = -1;
    bool isGray = false;
};

/// One line-up: its five heroes, the two on whom it rests, and why.
class UiRecommendContent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/recommendPanel/recommendContent.csb";

    void onInit() override;
    void selectTeam(int index); // from 0

private:
    std::array<UiRecommendHeadItem*, 5> heads {};
    std::array<UiRecommendHeadItem*, 2> importantHeads {};
    std::array<engine::Text*, 3> texts {};
};
