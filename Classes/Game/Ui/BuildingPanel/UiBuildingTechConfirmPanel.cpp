/*
 * Shows one subject with its present effect and the gain of its next level, and leads on to the
 * panel that researches it. The caller opens the panel and then sets the subject; until then the
 * id is -1, and neither onShow nor the help and research buttons do anything with it. The texts
 * are filled by refreshUi, which reads the level afresh from the college, so a change of works
 * only has to call it again.
 */
#include "Game/Ui/BuildingPanel/UiBuildingTechConfirmPanel.h"

#include "Game/Data/CollegeTables.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/LevelTables.h"
#include "Game/Ui/BuildingPanel/Subjects.h"
#include "Game/Ui/BuildingPanel/TechTreeItems.h"
#include "Game/Ui/BuildingPanel/UiBuildingTechResearchPanel.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBuildingTechConfirmPanel> kRegistration(kUiBuildingTechConfirmPanel);

void UiBuildingTechConfirmPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiBuildingTechConfirmPanel::bindMembers()
{
    bindClose();
    bindClick("layout_touch", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    bindClick(btnResearch, "btn_research", [this] { openResearch(); });
    bindClick("btn_tech_help", [this] {
        if (subjectId != -1)
            openPanel(&UiBuildingTechUpgradeHelpPanel::setSubjectId, subjectId);
    });
    bindPart(item, "techItem");
    bind(nodeLevelMax, "node_level_max");
    subjectId = -1;
}

void UiBuildingTechConfirmPanel::onShow()
{
    // Both stay hidden until refreshUi knows whether there is a next level.
    setAllVisible({ nodeLevelMax, btnResearch }, false);
    observe(kWorksChanged, &UiBuildingTechConfirmPanel::refreshUi);
    if (subjectId >= 0)
        refreshUi();
}

void UiBuildingTechConfirmPanel::setSubjectId(int id, bool locked)
{
    if (!getRootNode())
        return;
    subjectId = id;
    refreshUi();
    // Comes after refreshUi, which hands the item its subject. False adds nothing, so the item
    // then keeps the state that refreshUi left it in.
    if (locked)
        item->setLock(true);
}

void UiBuildingTechConfirmPanel::refreshUi()
{
    if (!getRootNode())
        return;
    item->setSubjectId(subjectId);
    const CollegeSubject subject = homeCollege().getSubjectById(subjectId);
    const CollegeSubjectConfig* effect = findSubjectEffect(subjectId);
    if (!exists(subject) || !effect)
        return;
    setText(getWidget<engine::Text>("txt_subject_desc"), effect->desc);
    const auto* current = findConfig<CollegeLevelConfig>(subjectId, subject.level); // none before it is learnt
    const auto* next = findConfig<CollegeLevelConfig>(subjectId, subject.level + 1);
    if (!current && !next)
        return;
    // With 5 now and 8 at the next level, the added text gets 3. Before the first level there is
    // no current row, so it counts from 0 and gets the full 8.
    const int value = current ? current->value : 0;
    auto* txtAdded = getWidget<engine::Text>("txt_effect_add");
    showSubjectEffect(getWidget<engine::Text>("txt_effect_current_level"), *effect, value);
    if (next)
        showSubjectEffect(txtAdded, *effect, next->value - value);
    setAllVisible({ txtAdded, btnResearch }, next);
    nodeLevelMax->setVisible(!next);
}

void UiBuildingTechConfirmPanel::openResearch()
{
    if (subjectId == -1)
        return;
    close();
    openPanel(&UiBuildingTechResearchPanel::setSubjectId, subjectId);
}
