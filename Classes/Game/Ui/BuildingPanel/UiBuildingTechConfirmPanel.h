#pragma once

#include "Game/Framework/UiTemplate.h"

class UiBuildingTechTreeBindItem;

/// A subject in detail, over its tree: what it gives now and what the next level adds.
class UiBuildingTechConfirmPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

    void setSubjectId(int id, bool locked);
    void refreshUi();

private:
    void openResearch();

    UiBuildingTechTreeBindItem* item = nullptr;
    engine::Widget* btnResearch = nullptr;
    engine::Node* nodeLevelMax = nullptr;
    int subjectId = -1;
};
