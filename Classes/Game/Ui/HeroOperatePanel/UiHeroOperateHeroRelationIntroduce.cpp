/*
 * Lists the relations that a hero leads. setHeroID collects the ids of the relation configs for
 * his origin type and sets the row count; the list's fill then hands each row its config by index.
 * A row shows the leader, his one or two partners, and the attribute that the relation raises.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroRelationIntroduce.h"

#include "Game/Data/Columns.h"
#include "Game/Data/HeroNames.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"

static constexpr int kOnePartnerFormat = 459;
static constexpr int kTwoPartnersFormat = 615;
static constexpr int kRowsWithScrollBar = 4;

void UiHeroOperateHeroRelationItem::onInit()
{
    bindParts(cells, "hero_item_%d");
    bindAll(txtHeroNames, "txt_hero_name_%d");
    bind(txtName, "txt_relation_name");
    bindRichText(txtDesc, "txt_relation_desc");
    getWidget("btn_advance")->setVisible(false);
    autoToRootSize();
}

void UiHeroOperateHeroRelationItem::updateRelation(const RelationConfig* relation)
{
    if (!relation)
        return;
    setText(txtName, relation->name);
    // Leader first, then the partners; both arrays, the cells and the name texts share this index.
    const int types[] = { relation->heroType, relation->memberType1, relation->memberType2 };
    const std::string_view names[] = { relation->heroName, relation->memberName1, relation->memberName2 };
    for (size_t i = 0; i < cells.size(); ++i) {
        cells[i]->reset();
        cells[i]->setCommonHero(types[i], 1, 1, 0);
        setText(txtHeroNames[i], names[i]);
    }
    // A second partner of type 0 means a relation of two: the third cell is hidden after the loop
    // has filled it, and the text names one partner.
    const bool hasThird = relation->memberType2 != 0;
    cells[2]->setVisible(hasThird);
    const std::string attribute = nameIn(g_HeroAttributeNames, relation->attribute);
    // The addition is a fraction: 0.25 shows as 25.
    const int percent = truncate(relation->addition * 100);
    txtDesc->setText(hasThird ? formatText(kTwoPartnersFormat, names[1], names[2], attribute, percent)
                              : formatText(kOnePartnerFormat, names[1], attribute, percent));
}

// --- The list ---

static std::vector<int> listRelations(int leaderType)
{
    const auto isHeld = [](int heroType) { return heroBag().getHeroCountByType(heroType, 0) > 0; };
    std::vector<int> complete;
    std::vector<int> incomplete;
    for (const RelationConfig* relation : allConfigs<RelationConfig>())
        if (relation->heroType == leaderType)
            (isHeld(leaderType) && isHeld(relation->memberType1) ? complete : incomplete).push_back(relation->id);
    // Each group keeps the order of the config table: ids 4, 7 and 9 with only 7 in complete give
    // 7, 4, 9.
    complete.insert(complete.end(), incomplete.begin(), incomplete.end());
    return complete;
}

void UiHeroOperateHeroRelationIntroduce::onInit()
{
    const auto fill = [this](UiHeroOperateHeroRelationItem* row, int index) {
        row->updateRelation(findConfig<RelationConfig>(relationIds[index]));
    };
    bindList(rows, "listView", fill, { .gradual = true, .emptyNote = "node_blank_page" });
}

void UiHeroOperateHeroRelationIntroduce::setHeroID(int id)
{
    // The same id again leaves the rows as they are, as when the page is shown anew with its old
    // hero.
    if (std::exchange(heroId, id) == id)
        return;
    const HeldHero hero = findHeldHero(id);
    // Filled before the count is set, since fill reads it by row. A hero who is not held gives an
    // empty list.
    relationIds = hero ? listRelations(heroBag().getOriginType(hero.entry->heroType)) : std::vector<int>();
    rows->setCountFromTop(static_cast<int>(relationIds.size()));
    // Three rows show no scroll bar, four do.
    rows->getListView()->setScrollBarEnabled(rows->getCount() >= kRowsWithScrollBar);
}
