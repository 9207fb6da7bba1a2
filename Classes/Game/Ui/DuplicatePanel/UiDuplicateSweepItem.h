#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiAwardItem;
class UiHeroRectangeItem;

/// One battle of a sweep.
class UiDuplicateSweepItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/duplicate/duplicateSweepItem.csb";

    void onInit() override;
    void setTimes(int battle); // from 1
    void showRoleExperience(int experience); // the bare number
    void setExp(int experience);
    void updateAwardItem(int index, int type, int id, int count);
    UiAwardItem* getAwardItem(int index) const; // null beyond the cells

private:
    std::array<UiAwardItem*, 5> awards {};
    engine::Text* txtTitle = nullptr;
    engine::Text* txtExp = nullptr;
};

/// A hero with the experience that a sweep has brought him.
class UiDuplicateSweepHeroExpItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/duplicate/duplicateSweepHeroExpItem.csb";

    void onInit() override;
    void setHeroID(int heroId);
    int getHeroID() const;
    void setExpProgress(float percent);
    float getExp() const;
    /// The hero has this experience already.
    void setTotalExpValue(int experience);
    void playLevelupEffect();
    UiHeroRectangeItem* getHeroCell() const { return hero; }

private:
    UiHeroRectangeItem* hero = nullptr;
    engine::LoadingBar* bar = nullptr;
    engine::Text* txtExp = nullptr;
};

/// The last row of a sweep: all that it has brought.
class UiDuplicateSweepFinishItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/duplicate/duplicateSweepFinishItem.csb";

    void onInit() override;
    void setAward(int index, int type, int id, int count);
    void setTotalRoleExp(int experience);
    void setTotalHeroExp(int experience);

private:
    static constexpr int kCells = 35;

    std::array<UiAwardItem*, kCells> awards {};
    std::array<engine::Text*, kCells> txtNames {};
    std::array<UiDuplicateSweepHeroExpItem*, 5> heroes {};
    engine::Text* txtExp = nullptr;
};
