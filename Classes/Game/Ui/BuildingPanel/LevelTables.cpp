/*
 * Fills the two help windows that list what each level gives, one for a building and one for a
 * subject. The window must be open before it is told its type or id; listLevels then picks the
 * matching config records and makes one row for each, and the row writes the level and its
 * effects.
 */
#include "Game/Ui/BuildingPanel/LevelTables.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/Subjects.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBuildingsUpgradeHelpPanel> kBuildingRegistration(kUiBuildingsUpgradeHelpPanel);
static const RegisterUi<UiBuildingTechUpgradeHelpPanel> kSubjectRegistration(kUiBuildingTechUpgradeHelpPanel);

void UiLevelTableRow::onInit()
{
    bind(txtLevel, "txt_level");
    bindAll(additions, { "txt_level_addition_1", "txt_level_addition_2" });
}

void UiBuildingsUpgradeHelpListItem::refreshUi(const BuildingLevelConfig* level)
{
    setText(txtLevel, level->level);
    for (size_t i = 0; i < additions.size(); ++i) {
        // A level has up to two effects, one for each text. A type without a config row hides its
        // text, so a level with one effect shows one.
        const auto* effect = findConfig<BuildingEffectConfig>(level->effectType[i]);
        additions[i]->setVisible(effect);
        if (effect)
            BuildingUtils::setStateAttr(additions[i], static_cast<state_attribute_value_type>(effect->datatype),
                effect->name, level->effectValue[i], state_attribute_symbol_plus);
    }
}

void UiBuildingTechUpgradeHelpListItem::refreshUi(const CollegeLevelConfig* level)
{
    setText(txtLevel, level->level);
    if (const CollegeSubjectConfig* effect = findSubjectEffect(level->subjectID)) {
        // A subject has a single effect, always written as a percentage: a value of 5 ends in
        // "+5%". The second text is hidden.
        setText(additions[0], formatted("%s +%d%%", effect->name, level->value));
        showOneOf(additions, 0);
    }
}

void UiLevelTablePanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiLevelTablePanel::bindMembers()
{
    bindClose();
    bind(list, "list_view");
    // Empties the list of any items that came with the layout.
    list->removeAllItems();
    HelperUtils::enableListViewScrollBar(list);
}

/// A row for each record that belongs to this building or subject, in the order of the table.
template <class Row, class Level> static void listLevels(engine::ListView* list, int Level::* owner, int id)
{
    std::vector<const Level*> levels;
    // The owner column is passed as a pointer to member, so one function serves both tables. An id
    // without records gives an empty list.
    for (const Level* level : allConfigs<Level>())
        if (level->*owner == id)
            levels.push_back(level);
    // The callback refers to the local vector, so the rows must be filled before this function
    // returns.
    fillList<Row>(list, static_cast<int>(levels.size()), [&](Row* row, int index) { row->refreshUi(levels[index]); });
}

void UiBuildingsUpgradeHelpPanel::setBuildingType(int type)
{
    // Without a root node the list has not been bound, and the call is dropped rather than kept
    // for later.
    if (!getRootNode())
        return;
    listLevels<UiBuildingsUpgradeHelpListItem>(list, &BuildingLevelConfig::type, type);
    if (const auto* config = findConfig<BuildingTypeConfig>(type))
        setText(getWidget<engine::BitmapText>("fnt_title"), config->name);
}

void UiBuildingTechUpgradeHelpPanel::setSubjectId(int id)
{
    if (getRootNode())
        listLevels<UiBuildingTechUpgradeHelpListItem>(list, &CollegeLevelConfig::subjectID, id);
}
