/*
 * Fills the detail pane for one touched hero in two passes. showHero() draws card, texts and bare
 * values for a new id; showRelations() then lists his relations and rolls the numbers on to the
 * values with the bonuses, so it has to come second. Both depend on `selected`, which showHero()
 * sets and reset() puts back to -1. checkSelectHero() instead reads the id back from the card, so
 * it too needs showHero() to have filled that.
 */
#include "Game/Ui/HeroDeployPanel/UiDeployDetail.h"

#include "Game/Data/Columns.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/SmallWidgets.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Parts/UiHeroDetails.h"
#include "Game/Ui/HeroDeployPanel/DeployRules.h"
#include "Game/Ui/HeroDeployPanel/DeployStrength.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static constexpr int kFirstGenreText = 35;
static constexpr int kHeroLevelFormat = 21;
static constexpr int kFullActionForce = 10;
static constexpr float kRollSeconds = 0.4f;
static constexpr float kSkillLineSpace = 5;
static constexpr float kTitleMargin = 12;
// Indexed with counts from 0 to 6, hence seven entries for the six rows. A longer relationRows
// needs a further height here.
static constexpr float kRelationHeights[] = { 63, 63, 91, 119, 147, 175, 197 }; // by the number of rows
// Five entries for counts from 0 to 4, so a hero may have at most four positive passive ids.
static constexpr float kPassiveHeights[] = { 77, 97, 127, 157, 187 };

void UiDeployDetail::onInit()
{
    bind(scroll, "scroll");
    bindPart(card, "node_smallCard");
    bind(txtName, "txt_name"); // the layout has it before the card and the cells, which have their own
    bind(txtLevel, "txt_cur_level");
    bind(txtKind, "txt_kind");
    bind(fntSkill, "fnt_skill");
    bind(txtSkillCost, "txt_skill_cost");
    bind(txtSkillKind, "txt_skill_kind");
    bind(txtSkillDesc, "txt_skill_desc");
    txtSkillDesc->setLineSpacing(kSkillLineSpace);
    bind(txtSoldiers, "txt_tongbing");
    bind(txtActionForce, "txt_actionForce");
    bind(imgForceTip, "img_hero_action_force");
    bindClick("layout_touch_hero_action", [this] { imgForceTip->setVisible(true); });

    const auto roller = [this](const char* name) {
        return keep(RollNumberAction::create(getWidget<engine::Text>(name), kRollSeconds, 0));
    };
    fighting = roller("txt_zhanli");
    attributes = { roller("txt_liliang"), roller("txt_moulue"), roller("txt_bingli") };

    bind(relationPanel, "uninPanel");
    bind(txtNoRelation, "txt_none_union");
    for (int row = 0; row < std::ssize(relationRows); ++row)
        bindRichText(relationRows[row], formatted("%s_%d", "txt_hero_union", row));
    bind(passivePanel, "passivePanel");
    bind(txtNoPassive, "txt_none_passive");
    for (int row = 0; row < std::ssize(passiveRows); ++row)
        bindRichText(passiveRows[row], formatted("%s_%d", "txt_passtive_desc", row));
}

void UiDeployDetail::reset()
{
    // Forgetting the id makes the next showHero() draw in full, even for the hero shown last.
    selected = -1;
    scroll->setVisible(false);
    hideForceTip();
}

void UiDeployDetail::hideForceTip() { imgForceTip->setVisible(false); }

// --- The hero

bool UiDeployDetail::showHero(const Formation& formation, int id)
{
    const std::optional<Fighter> fighter = findFighter(formation, id);
    const auto* hero = fighter ? findConfig<HeroConfig>(fighter->heroType) : nullptr;
    // Set before the early return, so a hero who can no longer be found disappears even when the
    // same id is asked for again.
    scroll->setVisible(hero);
    // The exchange stores the new id even when nobody is found for it, so showRelations() works on
    // the id asked for last. The same id twice in a row ends here without redrawing.
    if (std::exchange(selected, id) == id || !hero)
        return false;
    showCard(formation, *fighter);
    setText(txtName, formatText(kNameWithGradeFormat, hero->name, nameOfRow<HeroGradeConfig>(fighter->grade)));
    setText(txtLevel, formatText(kHeroLevelFormat, fighter->level));
    setText(txtKind, gameText(kFirstGenreText + hero->genre));
    showHeroSkill(hero->id, fntSkill, txtSkillDesc, txtSkillKind, txtSkillCost);
    showValues(formation, *fighter, *hero);
    showPassives(*hero);
    // showPassives() has just changed a panel's height, so the layout comes after it, and the jump
    // to the top after the layout.
    scroll->doLayout();
    scroll->jumpToTop();
    return true;
}

void UiDeployDetail::showCard(const Formation& formation, const Fighter& fighter)
{
    // In a contest `selected` is a hero type and not the id of an owned hero, so the card gets the
    // values themselves. The other two branches hand over a key or an id, which checkSelectHero()
    // later reads back.
    if (formation.mission == kContestMission)
        card->refreshByParam(fighter.heroType, fighter.fighting, fighter.level, fighter.grade, 0);
    else if (formation.mission == kMercenaryMission)
        card->setMercenarykeyID(selected);
    else
        card->setHeroID(selected);
}

void UiDeployDetail::showValues(const Formation& formation, const Fighter& fighter, const HeroConfig& hero)
{
    // The bare numbers go in first; showRelations() rolls on from them.
    fighting->setNum(fighter.fighting);
    for (size_t i = 0; i < attributes.size(); ++i)
        attributes[i]->setNum(fighter.values[i]);
    txtActionForce->setVisible(user().isInCountryWarMission());
    setText(txtActionForce, "100/100"); // one of the player's own gets his with the relations
    if (formation.mission == kContestMission) {
        // Contest heroes are shown at full strength: the lead that follows from degree, grade and
        // level stands on both sides of the slash.
        const int lead = Figure::getInstance()->calcHeroArmyLeadWithPlus(hero.degree, fighter.grade, fighter.level);
        setText(txtSoldiers, formatted("%d/%d", lead, lead));
    }
}

/// The rows hang on the title.
static void setPanelHeight(engine::Node* panel, float height)
{
    panel->setContentSize({ panel->getContentSize().width, height });
    if (engine::Node* title = panel->findByName("node_title"))
        title->setPositionY(height - kTitleMargin);
}

void UiDeployDetail::showPassives(const HeroConfig& hero)
{
    setAllVisible(passiveRows, false);
    int count = 0;
    // Counts down without running below zero, as the test comes before the decrement. The last
    // filled slot gets the top row: for ids {11, 0, 12}, all with a config, 12 goes to row 0 and
    // 11 to row 1, and the count of 2 picks the height 127.
    for (size_t slot = std::size(hero.passive); slot-- > 0;) {
        const int id = hero.passive[slot];
        if (id <= 0)
            continue;
        if (const auto* passive = findConfig<PassiveConfig>(id)) {
            passiveRows[count]->setText(formatText(kPassiveFormat, passive->name, passive->desc));
            passiveRows[count]->setVisible(true);
        }
        ++count;
    }
    txtNoPassive->setVisible(count == 0);
    setPanelHeight(passivePanel, kPassiveHeights[count]);
}

// --- Relations

static std::string describe(const RelationConfig& relation, bool isActive)
{
    static constexpr int kOnePartnerFormat = 27, kTwoPartnersFormat = 616; // each followed by its inactive form
    const int inactive = isActive ? 0 : 1;
    // An inactive relation with an unknown attribute still gets a row, so the name is left empty
    // here instead of being looked up.
    const std::string attribute = hasKnownAttribute(relation) ? gameText(kForceText + relation.attribute) : "";
    // A second member type of 0 marks a relation with one partner. An inactive one with two
    // partners takes text 616 + 1 = 617.
    if (relation.memberType2 == 0)
        return formatText(
            kOnePartnerFormat + inactive, relation.name, relation.memberName1, attribute, percentOf(relation));
    return formatText(kTwoPartnersFormat + inactive, relation.name, relation.memberName1, relation.memberName2,
        attribute, percentOf(relation));
}

/// Returns the per cents that those add which have a row.
Attributes UiDeployDetail::listRelations(const Formation& formation, const Fighter* fighter)
{
    const bool isKnown = fighter && findConfig<HeroConfig>(fighter->heroType);
    const int origin = isKnown ? heroBag().getOriginType(fighter->heroType) : -1;
    // Without a known hero the last id is 0 and the loop does not run: the rows stay hidden, the
    // text for no relations appears and the per cents are all 0.
    const int lastId = isKnown ? allConfigs<RelationConfig>().size() : 0;
    setAllVisible(relationRows, false);
    Attributes percents {};
    size_t count = 0;
    for (int id = 1; id <= lastId && count < relationRows.size(); ++id) {
        const auto* relation = findConfig<RelationConfig>(id);
        if (!relation || relation->heroType != origin)
            continue;
        const bool isActive = isRelationActive(formation, selected, *relation);
        // Has to come before the sum below, where the attribute is used as an index into the three
        // per cents.
        if (isActive && !hasKnownAttribute(*relation)) {
            showMessageWarn("relation_config->m_nAttribute > hero_attribute_count");
            continue;
        }
        // Relations on the same attribute add up: 10 and 15 per cent become 25.
        if (isActive)
            percents[relation->attribute] += percentOf(*relation);
        relationRows[count]->setText(describe(*relation, isActive));
        relationRows[count++]->setVisible(true);
    }
    txtNoRelation->setVisible(count == 0);
    setPanelHeight(relationPanel, kRelationHeights[count]);
    // The relation panel gets its height here, after showHero() has done its own layout, so the
    // list is laid out again.
    scroll->doLayout();
    return percents;
}

void UiDeployDetail::showRelations(const Formation& formation)
{
    // With nobody selected, or with a hero who is gone, the list is still called with null to
    // clear the old rows.
    const std::optional<Fighter> fighter = selected > 0 ? findFighter(formation, selected) : std::nullopt;
    const Attributes percents = listRelations(formation, fighter ? &*fighter : nullptr);
    if (!fighter)
        return;
    // The bonus is worked out from the bare values and not from the numbers on screen, so repeated
    // calls do not pile up. A fighting value of 1000 with bonuses of 10, 20 and 0 rolls to 1030.
    const Attributes bonus = bonusOf(*fighter, percents);
    fighting->rollTo(fighter->fighting + sumOf(bonus));
    // For a mercenary only the fighting value rolls; his attributes stay as showValues() set them.
    if (formation.mission == kMercenaryMission)
        return;
    for (size_t i = 0; i < attributes.size(); ++i)
        attributes[i]->rollTo(fighter->values[i] + bonus[i]);
    // A contest id is a hero type, for which the bag has no entry to ask, so the text from
    // showValues() stays.
    if (formation.mission != kContestMission)
        setText(
            txtActionForce, formatted("%d/%d", heroBag().getHeroEntryById(selected)->actionForce, kFullActionForce));
}

void UiDeployDetail::checkSelectHero(const Formation& formation)
{
    const bool needsSoldiers = user().isMissionNeedSoldiers();
    const bool isMercenary = formation.mission == kMercenaryMission;
    const int id = isMercenary ? card->getMercenarykeyID() : card->getHeroID();
    // The soldiers are shown just for a hero who stands in the formation, not for one merely
    // touched in the list.
    if (engine::Node* block = txtSoldiers->getParent())
        block->setVisible(needsSoldiers && formation.holds(id));
    if (!needsSoldiers && !isMercenary)
        return;
    const int lead = calculateDeployLeadSum({ &id, 1 }, isMercenary);
    // The result of calculateHeroDeployBlood() serves as a factor on the lead, and the fraction is
    // dropped: 0.5 of 333 shows 166/333.
    const int filled = truncate(calculateHeroDeployBlood(formation) * static_cast<float>(lead));
    setText(txtSoldiers, formatted("%d/%d", filled, lead));
}
