#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/BuildingPanel/Conditions.h"

struct CollegeLevelConfig;
struct CollegeSubjectConfig;
struct CollegeTreeConfig;

/// Where a subject is researched to its next level, in time or at once for gold, and where that work is watched.
class UiBuildingTechResearchPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

    virtual int getSubjectId() const { return subjectId; }
    virtual void setSubjectId(int id);
    void refreshUi();
    void refreshTimer();
    bool checkEconomy() const;

private:
    void showSubject(const CollegeTreeConfig& subject, const CollegeSubjectConfig& effect, int level);
    void showHighestLevel(bool isHighest);
    void showNextLevel(const CollegeLevelConfig& next);
    void refreshResearchingBtns();
    void research();
    void researchAtOnce();
    void setLabel(std::string_view name, const std::string& text);

    std::array<engine::Text*, 2> currentValues {}; // strength, effect
    std::array<engine::Text*, 2> nextValues {};
    engine::ListView* list = nullptr;
    engine::Node* orderButtons = nullptr;
    engine::Node* countdown = nullptr;
    engine::Text* txtTime = nullptr;
    engine::LoadingBar* bar = nullptr;
    std::array<engine::Widget*, 3> workButtons {}; // by WorkButton

    int subjectId = -1;
    int price = 0; // as last shown
    Conditions conditions;
};
