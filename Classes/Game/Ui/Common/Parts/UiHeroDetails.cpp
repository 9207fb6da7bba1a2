/*
 * Fills a hero page from the tables. create() binds the card and the list sections once, and
 * showHero() can then be called for one hero after another, replacing what the last one left. The
 * sections for relations, passives and story each get a height that fits their content, and the
 * list is laid out last, when all heights are known. showAttributes() has to come after
 * showHero(), which puts the table's values back.
 */
#include "Game/Ui/Common/Parts/UiHeroDetails.h"

#include "Game/Data/Figure.h"
#include "Game/Data/HeroNames.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Ui/HeroOperatePanel/UiHeroGenreHint.h"
#include "Game/Ui/Screen.h"

#include <cmath>
#include <numeric>

// Indexed from 0 to 4, as there are four passive labels. None needs as much room as one, since a
// notice takes the place of the line.
static constexpr float kPassiveHeights[] = { 62, 62, 92, 122, 152 }; // by the number of lines
static constexpr float kTitleDrop = 12;
static constexpr const char* kQualityFrames[]
    = { "commonHero/KPLB_Ka_Frame_LvBian1.png", "commonHero/KPLB_Ka_Frame_LanBian1.png",
          "commonHero/KPLB_Ka_Frame_ZiBian1.png", "commonHero/KPLB_Ka_Frame_JinBian1.png" }; // by star
static constexpr const char* g_HeroRarityResMiddle[]
    = { "commonHero/TY_Ka_Quality_C_Zhong.png", "commonHero/TY_Ka_Quality_B_Zhong.png",
          "commonHero/TY_Ka_Quality_A_Zhong.png", "commonHero/TY_Ka_Quality_A+_Zhong.png",
          "commonHero/TY_Ka_Quality_S_Zhong.png", "commonHero/TY_Ka_Quality_S+_Zhong.png" };

// Positions count from the bottom edge, so a title has to move with the height to stay at the top:
// a height of 122 puts it at 110.
static void fitSection(engine::Node* section, float height)
{
    section->setContentSize({ section->getContentSize().width, height });
    if (engine::Node* title = section->findByName("node_title"))
        title->setPositionY(height - kTitleDrop);
}

// The style has to be set before the two bind methods, which take names and sizes from it. Its
// relationHeights is a span that is read again for each hero, so the array behind it must outlive
// the component.
UiHeroDetails* UiHeroDetails::create(engine::Node* page, const Style& style)
{
    auto* details = make<UiHeroDetails>(page, "");
    details->style = style;
    details->bindCard();
    details->bindSections();
    return details;
}

void UiHeroDetails::bindCard()
{
    genreHint = keep(UiHeroGenreHint::create(getBoundNode(), style.helpButton, "layout_main"));
    bindClick(style.helpButton, [this] { genreHint->toggle(); });
    bind(imgPortrait, "img_hero_head");
    bind(imgFrame, "img_hero_frame");
    bindOptional(imgQuality, "img_quality_0");
    bind(imgRarity, "img_type");
    bind(imgCamp, "img_country");
    bind(imgSoldierKind, "img_soldier_kind");
    bind(txtName, "txt_name");
    bind(txtGenre, "txt_kind");
    bind(txtCamp, "txt_camp");
    bindAll(attributes, { "txt_strength", "txt_wise", "txt_army" });
    bindAll(strengths, { "txt_fight", "txt_fight_in" });
    bind(fntSkill, "fnt_skill");
    bind(txtSkillCost, "txt_skill_cost");
    bind(txtSkillKind, "txt_skill_kind");
    bind(txtSkillDesc, "txt_skill_desc");
}

void UiHeroDetails::bindSections()
{
    bind(listSections, "scroll");
    listSections->setScrollBarEnabled(false);
    bind(relationSection, style.relationSection);
    bind(passiveSection, style.passiveSection);
    bind(storySection, "heroDetailPanel");
    // The first height is for no relation at all, so five heights mean four labels. The span must
    // hold at least one entry, or the subtraction would wrap around.
    relations.resize(style.relationHeights.size() - 1);
    for (int i = 0; i < std::ssize(relations); ++i)
        bindRichText(relations[i], formatted("txt_hero_union_%d", i));
    for (int i = 0; i < std::ssize(passives); ++i)
        bindRichText(passives[i], formatted("txt_passtive_desc_%d", i));
    bind(txtNoRelation, "txt_none_union");
    bind(txtNoPassive, "txt_none_passive");
    bind(txtStory, "txt_hero_detail");
    // With the width held, a long story wraps and grows in height, which showHero() measures.
    txtStory->setMaxLineWidth(txtStory->getContentSize().width);
}

void UiHeroDetails::showHero(const HeroConfig& hero)
{
    showValues(hero);
    showHeroSkill(hero.id, fntSkill, txtSkillDesc, txtSkillKind, txtSkillCost);
    showPictures(hero);
    showRelations(hero.id);
    showPassives(hero);
    setText(txtStory, hero.clientDesc);
    // Measured only after the new text is set. A text 203.6 high with a margin of 20 gives a
    // section of 223.
    fitSection(storySection, std::trunc(txtStory->getContentSize().height + style.storyMargin));
    listSections->doLayout();
}

// Writes only the current sum, so 80, 70 and 60 show 210 there, while the strength at first stays
// as showValues() set it.
void UiHeroDetails::showAttributes(const std::array<int, 3>& values)
{
    for (size_t i = 0; i < values.size(); ++i)
        setText(attributes[i], values[i]);
    setText(strengths[0], std::accumulate(values.begin(), values.end(), 0));
}

void UiHeroDetails::showValues(const HeroConfig& hero)
{
    setText(txtName, hero.name);
    setText(txtCamp, nameIn(g_HeroCountryNames, hero.camp));
    setText(txtGenre, nameIn(g_HeroGenreName, hero.genre));
    genreHint->bindData(hero.id);
    showAttributes({ hero.power, hero.intel, hero.milit });
    // Follows showAttributes() because it replaces the sum written there: both strengths start out
    // as the hero's initial one.
    const auto atFirst = Figure::getInstance()->calculateHeroInitAttribute(hero.id);
    for (engine::Text* label : strengths)
        setText(label, std::accumulate(atFirst.begin(), atFirst.end(), 0));
}

void UiHeroDetails::showPictures(const HeroConfig& hero)
{
    showFile(imgPortrait, hero.portrait);
    showFrame(imgFrame, g_HeroListStarFrameRes[hero.star]);
    if (imgQuality)
        showFrame(imgQuality, PictureTable(kQualityFrames)[hero.star]);
    showFrame(imgRarity, PictureTable(g_HeroRarityResMiddle)[hero.degree]);
    showFrame(imgCamp, g_HeroCountryFlagRes[hero.camp]);
    showFrame(imgSoldierKind, g_SoldierKindCardRes[hero.kind]);
    // The old portrait is released only after the image view has taken the new one. When both
    // heroes share a picture it has to stay loaded, and before the first hero there is none to
    // release.
    if (!shownPortrait.empty() && shownPortrait != hero.portrait)
        ResourceManager::getInstance()->unLoadImage(shownPortrait);
    shownPortrait = hero.portrait;
}

// The number of lines filled is also the index of the height, so with four labels it may run from
// 0 to 4.
void UiHeroDetails::showRelations(int heroType)
{
    const int count = HelperUtils::setRelationString(heroType, relations.data(), static_cast<int>(relations.size()));
    txtNoRelation->setVisible(count == 0);
    fitSection(relationSection, style.relationHeights[count]);
}

void UiHeroDetails::showPassives(const HeroConfig& hero)
{
    // The hero before may have had more passives, whose labels would otherwise remain.
    setAllVisible(passives, false);
    size_t count = 0;
    for (const int id : hero.passive) {
        // An id that is not positive or has no row uses up no label, so 0, 12, 15 with two known
        // rows fills the labels 0 and 1 and gives the height for two.
        if (const auto* passive = id > 0 ? findConfig<PassiveConfig>(id) : nullptr) {
            passives[count]->setText(formatText(kPassiveFormat, passive->name, passive->desc));
            passives[count++]->setVisible(true);
        }
    }
    txtNoPassive->setVisible(count == 0);
    fitSection(passiveSection, kPassiveHeights[count]);
}

void showHeroSkill(
    int heroType, engine::BitmapText* name, engine::Text* description, engine::Text* kind, engine::Text* cost)
{
    const auto* skill = findConfig<HeroSkillConfig>(heroType);
    setText(name, skill ? skill->name : "");
    setText(description, skill ? skill->desc : "");
    setText(kind, skill ? skill->typeName : "");
    setText(cost, skill ? formatText(kMoraleFormat, skill->morale) : "");
}
