/*
 * Describes a hero, or the souls held for one, in a box that grows with its content. setHeroType
 * clears what an earlier hero left, and refreshHeroInfo then fills in the portrait or the souls,
 * the attributes, the skill and the passives. fitBox comes last, since it measures the finished
 * text. renameHero and setTipsPosition belong after setHeroType: the first replaces the name set
 * there, the second needs the final size of the box.
 */
#include "Game/Ui/Common/Tips/UiHeroTipsPanel.h"

#include "Game/Data/Figure.h"
#include "Game/Data/HeroNames.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Parts/UiHeroDetails.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/Layout.h"

#include <cmath>
#include <numeric>

static const RegisterUi<UiHeroTipsPanel> kRegistration(kUiHeroTipsPanel);

// The box is as high as its parts.
static constexpr float kSkillMargin = 40;
// The index is the number of passives shown, from 0 to 4. Each one after the first adds 21.
static constexpr float kPassiveHeights[] = { 0, 65, 86, 107, 128 };
static constexpr float kBoxMargin = 142;
static constexpr float kLeastHeight = 201;
static constexpr float kPlainHeight = 210;
static constexpr float kPassivesBottom = 20;

void UiHeroTipsPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgTransparent, .stack = false }); }

void UiHeroTipsPanel::bindMembers()
{
    bind(txtName, "txt_hero_name");
    bind(txtGenre, "txt_hero_type");
    bind(txtCamp, "txt_hero_camp");
    bind(txtStrength, "txt_strength");
    bind(txtWise, "txt_wise");
    bind(txtArmy, "txt_army");
    bind(txtFight, "txt_fight");
    bind(txtSkillKind, "txt_skill_kind");
    bind(txtSkillCost, "txt_skill_cost");
    bind(txtSkillDesc, "txt_skill_desc");
    bind(txtSoulCount, "txt_soul_count");
    bind(fntSkill, "fnt_skill");
    bind(imgBox, "img_tips_bg");
    bind(skillPanel, "skillPanel");
    bind(passivePanel, "passivePanel");
    txtSkillDesc->setLineSpacing(4);
    // Keeps the layout's width, so that a long description wraps and grows in height, which fitBox
    // reads.
    txtSkillDesc->setMaxLineWidth(txtSkillDesc->getContentSize().width);
    for (int i = 0; i < std::ssize(txtPassives); ++i) {
        bindRichText(txtPassives[i], "txt_passtive_desc_" + std::to_string(i));
        txtPassives[i]->setVisible(false);
    }
    bindPart(heroItem, "hero_item");
    bindPart(soulItem, "soul_item");
    bindTouchBegan("layout_tips", [this] { close(); });
    // Stands last because it hides parts that are bound just above.
    clear();
}

void UiHeroTipsPanel::clear()
{
    heroItem->getBoundNode()->setVisible(false);
    soulItem->getBoundNode()->setVisible(false);
    txtSoulCount->setVisible(false);
    heroType = -1;
}

void UiHeroTipsPanel::setHeroType(int type, bool asSoul)
{
    clear();
    heroType = type;
    refreshHeroInfo(asSoul);
}

void UiHeroTipsPanel::refreshHeroInfo(bool asSoul)
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    // For an unknown type, portrait and souls stay hidden after clear(), and the other texts keep
    // what they had.
    if (!hero)
        return;
    if (asSoul) {
        showSouls(*hero);
    } else {
        heroItem->getBoundNode()->setVisible(true);
        heroItem->setHeroType(heroType);
    }
    showAttributes(*hero);
    showHeroSkill(heroType, fntSkill, txtSkillDesc, txtSkillKind, txtSkillCost);
    // showHeroSkill must have run by now, as the height of its description goes into the box.
    // showPassives fills its texts and returns how many it used.
    fitBox(showPassives(*hero));
}

void UiHeroTipsPanel::showSouls(const HeroConfig& hero)
{
    soulItem->getBoundNode()->setVisible(true);
    soulItem->setSoulType(heroType);
    // No entry means none held: a hero that needs 30 souls shows 0/30.
    const SoulEntry* held = heroBag().getSoulEntryByHeroType(heroType);
    txtSoulCount->setVisible(true);
    txtSoulCount->setString(std::to_string(held ? held->count : 0) + "/" + std::to_string(hero.soul));
}

void UiHeroTipsPanel::showAttributes(const HeroConfig& hero)
{
    txtName->setString(hero.name);
    txtGenre->setString(nameIn(g_HeroGenreName, hero.genre));
    txtCamp->setString(nameIn(g_HeroCountryNames, hero.camp));
    setText(txtStrength, hero.power);
    setText(txtWise, hero.intel);
    setText(txtArmy, hero.milit);
    const auto attributes = Figure::getInstance()->calculateHeroInitAttribute(heroType);
    // The fight value is the sum of the hero's initial attributes: 100, 80 and 60 would give 240.
    setText(txtFight, std::accumulate(attributes.begin(), attributes.end(), 0));
}

int UiHeroTipsPanel::showPassives(const HeroConfig& hero)
{
    int shown = 0;
    // Ids that are 0 or less, or have no config, leave no gap: 5, 0, 7 fill the first two texts
    // and give 2. The number of valid ids must not exceed the texts, nor the last index of
    // kPassiveHeights.
    for (const int id : hero.passive)
        if (const auto* passive = id > 0 ? findConfig<PassiveConfig>(id) : nullptr) {
            txtPassives[shown]->setVisible(true);
            txtPassives[shown]->setText(formatText(kPassiveFormat, passive->name, passive->desc));
            ++shown;
        }
    for (int i = shown; i < std::ssize(txtPassives); ++i)
        txtPassives[i]->setVisible(false);
    return shown;
}

void UiHeroTipsPanel::fitBox(int passives)
{
    const auto setHeight
        = [](engine::Node* node, float height) { node->setContentSize({ node->getContentSize().width, height }); };
    // Rounded down to a whole number: a text 61.5 high gives 101.
    const float skillHeight = std::floor(txtSkillDesc->getContentSize().height + kSkillMargin);
    setHeight(skillPanel, skillHeight);
    passivePanel->setVisible(passives > 0);
    if (passives > 0)
        setHeight(passivePanel, kPassiveHeights[passives]);
    // A skill panel of 101 with two passives gives 101 + 86 + 142 = 329.
    const float height = skillHeight + kPassiveHeights[passives] + kBoxMargin;
    // A text 15 high without passives gives 55 + 0 + 142 = 197, which is under kLeastHeight, so
    // the box becomes 210 high.
    setHeight(imgBox, height < kLeastHeight ? kPlainHeight : height);
    engine::layOut(getRootNode());
    // Set after layOut, so that this place holds whatever the layout made of the new heights.
    passivePanel->setPositionY(kPassivesBottom);
}

void UiHeroTipsPanel::renameHero(const char* name) { txtName->setString(name); }
// placeTips reads the size of imgBox, so a call before fitBox would place it by the old height.
void UiHeroTipsPanel::setTipsPosition(const engine::Node* touched) { placeTips(imgBox, touched); }
