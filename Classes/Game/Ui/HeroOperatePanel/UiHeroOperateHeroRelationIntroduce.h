#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiHeroRectangeItem;
struct RelationConfig;

/// Two or three heroes, and what the first gains beside the others.
class UiHeroOperateHeroRelationItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateRelationItem.csb";

    void onInit() override;
    void updateRelation(const RelationConfig* relation);

private:
    std::array<UiHeroRectangeItem*, 3> cells {};
    std::array<engine::Text*, 3> txtHeroNames {};
    engine::Text* txtName = nullptr;
    RichTextEx* txtDesc = nullptr;
};

/// The relations that a hero leads; first those whose partner the player has.
class UiHeroOperateHeroRelationIntroduce : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateRelationIntroduce.csb";

    void onInit() override;
    /// Nothing for the hero whom it shows.
    void setHeroID(int id);

private:
    UiList<UiHeroOperateHeroRelationItem>* rows = nullptr;
    std::vector<int> relationIds;
    int heroId = -1;
};
