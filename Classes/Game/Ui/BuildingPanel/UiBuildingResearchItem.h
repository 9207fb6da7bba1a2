#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiResearchingMark;

/// A specialty of the college, which leads to its tree. It is hidden until it has one.
class UiBuildingResearchItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/building/buildingResearchItem.csb";

    void onInit() override;
    void updateItem(int specialty);
    void refreshTimer();

private:
    UiResearchingMark* mark = nullptr;
    int specialtyType = -1;
};

class UiBuildingResearchListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/building/buildingTechListItem.csb";
    static constexpr int kCells = 4;

    void onInit() override { bindParts(cells, "tech_item_%d"); }
    void updateItem(int index, int specialty);

private:
    std::array<UiBuildingResearchItem*, kCells> cells {};
};
