#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

struct HeroConfig;
struct HeroSkillConfig;
struct PassiveConfig;

/// A hero's active skill, or one of his passive ones.
class UiHeroOperateHeroSkillItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateSkillItem.csb";

    void onInit() override;
    void refreshItemBySkill(const HeroSkillConfig* skill);
    void refreshItemByPassive(const PassiveConfig* passive);

private:
    engine::ImageView* imgIcon = nullptr;
    engine::BitmapText* txtName = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtType = nullptr;
    engine::Text* txtMorale = nullptr;
};

/// A view with two areas of such rows in a list "scroll". Each area is as high as its rows, with a heading at its top.
class UiHeroSkillRows : public UiBindComponent {
protected:
    struct Spacing {
        float rowHeight;
        float activeY;
        float passiveTopGap; // the first passive row lies this and one step below its area's top
        float passiveStep;
    };
    /// The active skill's first.
    void bindSkillAreas(const UiNames& areaNames, const UiNames& headingNames);
    /// Null only removes the rows.
    void showSkills(const HeroConfig* hero, const Spacing& spacing);

    engine::ListView* scroll = nullptr;

private:
    enum Area { kActive, kPassive };
    void setHeight(Area area, float height);
    UiHeroOperateHeroSkillItem* addRow(Area area, float y);

    std::array<engine::Node*, 2> areas {};
    std::array<engine::Node*, 2> headings {};
    std::vector<engine::Node*> rows;
};

/// The skills by themselves.
class UiHeroOperateHeroSkillIntroduce : public UiHeroSkillRows {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateSkillIntroduce.csb";

    void onInit() override;
    /// Nothing for the hero whom it shows.
    void setHeroID(int id);

private:
    int heroId = -1;
};
