#pragma once

#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroSkillItem.h"

struct HeroEntry;

/// All the numbers of a hero, where he is, and his skills.
class UiHeroOperateHeroIntroduce : public UiHeroSkillRows {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateIntroduce.csb";

    void onInit() override;
    /// One who is not held leaves the texts as they were.
    void setHeroID(int id);

private:
    void bindHelp();
    void showValues(const HeroEntry& hero, const HeroConfig& origin);
    void showPlace(); // and what he does there
    void openHeroTag() const;
    void onTopTouchEvent();

    engine::Text* txtName = nullptr;
    engine::Text* txtGenre = nullptr;
    engine::Text* txtPlace = nullptr;
    engine::Text* txtState = nullptr;
    engine::Text* txtFollower = nullptr;
    std::array<engine::Text*, 9> txtValues {};
    std::array<std::array<engine::Text*, 5>, 3> txtAttributes {}; // each by its sources, then their sum
    engine::Widget* btnFollower = nullptr;
    engine::Node* actionForceHint = nullptr;
    Spacing spacing {};
    int heroId = -1;
};
