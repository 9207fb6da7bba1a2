/*
 * Fills skill rows and stacks them in two areas, one for the active skill and one for the
 * passives. showSkills removes the old rows, adds new ones through addRow, sets the height of an
 * area that it fills and then asks the list for a new layout. Rows are placed by their y within
 * the area, counted from its lower edge, so the passive area's height must be known before its
 * first row is placed.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroSkillItem.h"

#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"

void UiHeroOperateHeroSkillItem::onInit()
{
    bind(imgIcon, "img_skill_icon");
    bind(txtName, "txt_skill_name");
    bind(txtDesc, "txt_skill_desc");
    bind(txtType, "txt_skill_type");
    bind(txtMorale, "txt_skill_consume");
}

void UiHeroOperateHeroSkillItem::refreshItemBySkill(const HeroSkillConfig* skill)
{
    if (!skill)
        return;
    showFile(imgIcon, skill->typePicture);
    HelperUtils::setAliasTexParameters(imgIcon);
    setText(txtName, skill->name);
    setText(txtDesc, skill->desc);
    setText(txtType, skill->typeName);
    setText(txtMorale, skill->morale);
    // Undoes what refreshItemByPassive hides, so the same row can go from a passive to an active
    // skill.
    setAllVisible({ txtType, txtMorale }, true);
}

void UiHeroOperateHeroSkillItem::refreshItemByPassive(const PassiveConfig* passive)
{
    if (!passive)
        return;
    setAllVisible({ txtType, txtMorale }, false);
    showFile(imgIcon, passive->icon);
    setText(txtName, passive->name);
    setText(txtDesc, passive->desc);
}

// --- Areas of rows ---

void UiHeroSkillRows::bindSkillAreas(const UiNames& areaNames, const UiNames& headingNames)
{
    bindAll(areas, areaNames);
    bindAll(headings, headingNames);
    bind(scroll, "scroll");
}

void UiHeroSkillRows::setHeight(Area area, float height)
{
    areas[area]->setContentSize({ areas[area]->getContentSize().width, height });
    headings[area]->setPositionY(height);
}

UiHeroOperateHeroSkillItem* UiHeroSkillRows::addRow(Area area, float y)
{
    auto* row = makeComponent<UiHeroOperateHeroSkillItem>();
    row->setPositionY(y);
    areas[area]->addChild(row);
    rows.push_back(row);
    return row;
}

void UiHeroSkillRows::showSkills(const HeroConfig* hero, const Spacing& spacing)
{
    // The vector is emptied as the nodes are detached, so no pointer to a removed row stays in it,
    // even when a null hero ends the method below.
    for (engine::Node* row : std::exchange(rows, {}))
        row->removeFromParent();
    if (!hero)
        return;
    if (const auto* skill = findConfig<HeroSkillConfig>(hero->id)) {
        addRow(kActive, spacing.activeY)->refreshItemBySkill(skill);
        setHeight(kActive, spacing.rowHeight);
    }
    // Ids without a config are dropped before the height is computed, so they leave no gap.
    std::vector<const PassiveConfig*> passives;
    for (const int id : hero->passive)
        if (const auto* passive = findConfig<PassiveConfig>(id))
            passives.push_back(passive);
    // Without passives the area keeps the height of one row. With three of them and kSpacing it is
    // 420 high, and the rows lie at 280, 140 and 0.
    const float height = static_cast<float>(std::max<size_t>(passives.size(), 1)) * spacing.rowHeight;
    setHeight(kPassive, height);
    float y = height - spacing.passiveTopGap;
    for (const PassiveConfig* passive : passives) {
        y -= spacing.passiveStep;
        addRow(kPassive, y)->refreshItemByPassive(passive);
    }
    scroll->doLayoutLater();
}

// --- The skill view ---

void UiHeroOperateHeroSkillIntroduce::onInit() { bindSkillAreas("skillPanel_%d", "node_title%d"); }

void UiHeroOperateHeroSkillIntroduce::setHeroID(int id)
{
    static constexpr Spacing kSpacing { .rowHeight = 140, .activeY = 0, .passiveTopGap = 0, .passiveStep = 140 };
    if (std::exchange(heroId, id) != id)
        showSkills(findHeldHero(id).config, kSpacing);
}
