/*
 * Shows what the advances of one hero type take, with a row for each step below the highest grade.
 * The panel's setHeroType stores the type and sets the row count, and the list then fills its rows
 * through the callback from bindMembers, which reads the stored type. A row derives its grade from
 * its own index and asks advanceNeeds for the materials. The type has to be set after bindMembers,
 * which puts it back to -1.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroAdvanceDescPanel.h"

#include "Game/Data/HeroNames.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiHeroOperateHeroAdvanceDescPanel> kRegistration(kUiHeroOperateHeroAdvanceDescPanel);

// Degrees 3 to 5 share one text.
static constexpr int kStarTexts[] = { 100, 101, 102, 103, 103, 103 }; // by degree

void UiHeroOperateHeroAdvanceDescListItem::onInit()
{
    bindPart(result, "final");
    bind(txtResult, "txt_final");
    bindParts(materials, "hero_%d");
    bindAll(txtMaterials, "txt_hero_%d");
    bindAll(txtGrades, "txt_requred_grade_%d");
    autoToRootSize();
}

void UiHeroOperateHeroAdvanceDescListItem::clear()
{
    for (UiHeroRectangeItem* cell : { result, materials[0], materials[1] })
        cell->clear();
    for (engine::Text* label : { txtResult, txtMaterials[0], txtMaterials[1] })
        setText(label, "");
    setAllVisible(materials, false);
    setAllVisible(txtGrades, false);
}

void UiHeroOperateHeroAdvanceDescListItem::setHeroType(int heroType)
{
    // Blanked first, so that a row filled earlier keeps nothing stale when a config is not found
    // or a material is not needed.
    clear();
    const int grade = getItemIndex() + 1;
    const auto* config = findConfig<HeroConfig>(heroType);
    if (!config || !findConfig<HeroGradeConfig>(grade))
        return;
    result->setCommonHero(heroType, grade + 1, 0, 0);
    setText(txtResult, formatted("%s(%s)", config->name, nameOfGrade(grade + 1)));

    const AdvanceNeeds needs = advanceNeeds(*config, grade);
    if (needs.qualitySlots > 0) {
        materials[0]->show();
        materials[0]->setStarAndGradeLevel(needs.degree, needs.grade, -1);
        txtGrades[0]->setVisible(true);
        setText(txtGrades[0], nameOfGrade(needs.grade));
        setText(txtMaterials[0], formatted("%s x%d", nameIn(kStarTexts, needs.degree), needs.qualitySlots));
    }
    if (needs.ownType > 0) {
        materials[1]->show();
        // The second number is the grade, as in the call for the result: his own kind is shown at
        // grade 1, whatever grade the row is about.
        materials[1]->setCommonHero(heroType, 1, 1, 0);
        setText(txtMaterials[1], config->name);
    }
}

// --- The panel ---

void UiHeroOperateHeroAdvanceDescPanel::bindMembers()
{
    bindClick("btn_close", [this] { onClickedBtn(0); }, kNoSound);
    bindClick("touch", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    bindList(rows, "listItems", [this](UiHeroOperateHeroAdvanceDescListItem* row, int) { row->setHeroType(heroType); });
    heroType = -1;
}

void UiHeroOperateHeroAdvanceDescPanel::refresh()
{
    // Without a root node the rows are left alone. The highest grade has no advance of its own, so
    // a highest grade of 10 would give 9 rows.
    if (getRootNode())
        rows->setCount(kHighestHeroGrade - 1);
}

void UiHeroOperateHeroAdvanceDescPanel::setHeroType(int type)
{
    heroType = type;
    refresh();
}

void UiHeroOperateHeroAdvanceDescPanel::onClickedBtn(int button)
{
    playSound(kClickSound);
    if (button == 0)
        closeWithAniamtionIfPosssible();
}
