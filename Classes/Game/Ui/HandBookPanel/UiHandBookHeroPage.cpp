#include "Game/Ui/HandBookPanel/UiHandBookHeroPage.h"

#include "Game/Data/Figure.h"
#include "Game/Data/HeroNames.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/DrawCardPanel/UiChangeCardSingleResultPanel.h"
#include "Game/Ui/HandBookPanel/HandBookCells.h"
#include "Game/Ui/HandBookPanel/UiHandBookHeroGetWayPanel.h"
#include "Game/Ui/HeroOperatePanel/UiHeroGenreHint.h"
#include "Game/Ui/Screen.h"

#include <cmath>
#include <numeric>

static constexpr int kTooFewSoulsText = 26;
static constexpr int kHeroesFullText = 97;
static constexpr int kSkillCostFormat = 22;
static constexpr int kPassiveFormat = 94;

// The sections are as high as their lines.
static constexpr float kRelationHeights[] = { 58, 58, 86, 114, 142, 170 };
static constexpr float kPassiveHeights[] = { 62, 62, 92, 122, 152 };
static constexpr float kStoryMargin = 69;
static constexpr float kTitleDrop = 12;

static constexpr const char* kQualityFrames[]
    = { "commonHero/KPLB_Ka_Frame_LvBian1.png", "commonHero/KPLB_Ka_Frame_LanBian1.png",
          "commonHero/KPLB_Ka_Frame_ZiBian1.png", "commonHero/KPLB_Ka_Frame_JinBian1.png" }; // by star
static constexpr const char* g_HeroRarityResMiddle[]
    = { "commonHero/TY_Ka_Quality_C_Zhong.png", "commonHero/TY_Ka_Quality_B_Zhong.png",
          "commonHero/TY_Ka_Quality_A_Zhong.png", "commonHero/TY_Ka_Quality_A+_Zhong.png",
          "commonHero/TY_Ka_Quality_S_Zhong.png", "commonHero/TY_Ka_Quality_S+_Zhong.png" };

static HeroProcessor& roster() { return *HeroProcessor::sharedHeroProcessor(); }

/// A server may name the new hero by his id or by his type.
static int composedHeroId(int idOrType)
{
    if (roster().getHeroEntryById(idOrType))
        return idOrType;
    int newest = 0;
    for (const HeroEntry& hero : roster().heroes)
        if (hero.heroType == idOrType)
            newest = std::max(newest, hero.heroId);
    return newest > 0 ? newest : idOrType;
}

static void fitSection(engine::Node* section, float height)
{
    section->setContentSize({ section->getContentSize().width, height });
    if (engine::Node* title = section->findByName("node_title"))
        title->setPositionY(height - kTitleDrop);
}

void UiHandBookHeroPage::onInit()
{
    const auto fill = [this](UiHandBookHeroSingleItem* cell, int index) {
        cell->setHeroPieceId(shownTypes[index]);
        cell->setSelected(shownTypes[index] == selectedType);
    };
    bindGrid(grid, "list_items", fill, { .gradual = true });
    bindPage({ .filters = { "btn_all", "btn_jia", "btn_ge", "btn_qi", "btn_gong" },
                 .noneAtAll = "txt_no_soul",
                 .noneOfFilter = "txt_no_soul_special",
                 .effect = "animation_hero_hc",
                 .changedMessage = kSoulsChanged,
                 .fullText = kHeroesFullText,
                 .tooFewText = kTooFewSoulsText },
        grid);
    genreHint = keep(UiHeroGenreHint::create(getBoundNode(), "btn_help_1", "layout_main"));
    bindClick("btn_help_1", [this] { genreHint->toggle(); });
    bindDetails();
}

void UiHandBookHeroPage::bindDetails()
{
    bind(imgPortrait, "img_hero_head");
    bind(imgFrame, "img_hero_frame");
    bind(imgQuality, "img_quality_0");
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

    bind(listSections, "scroll");
    listSections->setScrollBarEnabled(false);
    bind(relationSection, "unionPanel");
    bind(passiveSection, "passtivePanel");
    bind(storySection, "heroDetailPanel");
    for (int i = 0; i < std::ssize(relations); ++i)
        bindRichText(relations[i], formatted("txt_hero_union_%d", i));
    for (int i = 0; i < std::ssize(passives); ++i)
        bindRichText(passives[i], formatted("txt_passtive_desc_%d", i));
    bind(txtNoRelation, "txt_none_union");
    bind(txtNoPassive, "txt_none_passive");
    bind(txtStory, "txt_hero_detail");
    txtStory->setMaxLineWidth(txtStory->getContentSize().width);
}

void UiHandBookHeroPage::onShow()
{
    observeAnswer(kSoulComposed, &UiHandBookHeroPage::onSoulComposed);
    UiHandBookPage::onShow();
}

// --- Souls

std::vector<int> UiHandBookHeroPage::listTypes(int filter) const
{
    std::vector<int> listed; // indexes of the bag, then their types
    for (int index = 0; index < roster().getSoulCount(); ++index) {
        const auto* hero = findConfig<HeroConfig>(roster().getSoulEntryByIndex(index)->heroType);
        if (filter <= 0 || !hero || hero->kind == filter - 1)
            listed.push_back(index);
    }
    roster().sortSoulBag(listed);
    for (int& entry : listed)
        entry = roster().getSoulEntryByIndex(entry)->heroType;
    return listed;
}

std::optional<UiHandBookPage::Recipe> UiHandBookHeroPage::recipeOf(int type) const
{
    const auto* hero = findConfig<HeroConfig>(type);
    if (!hero)
        return std::nullopt;
    const SoulEntry* held = roster().getSoulEntryByHeroType(type);
    return Recipe { held ? held->soulId : -1, held ? held->count : 0, hero->soul, hero->composeCoin };
}

bool UiHandBookHeroPage::isStoreFull() const { return roster().isHeroFull(); }

void UiHandBookHeroPage::requestCompose(int entryId) { roster().requestComposeSoul(entryId); }

void UiHandBookHeroPage::openWaysToGet(int type)
{
    if (auto* ways = openPanel<UiHandBookHeroGetWayPanel>(kUiHandBookHeroGetWayPanel))
        ways->setSoulType(type);
}

void UiHandBookHeroPage::onSoulComposed(const int& hero)
{
    if (auto* card = openPanel<UiChangeCardSingleResultPanel>(kUiChangeCardSingleResultPanel))
        card->showSingleCard(composedHeroId(hero), 0);
    onComposed();
}

// --- The hero

void UiHandBookHeroPage::showDetails(int type)
{
    const HeroConfig& hero = *findConfig<HeroConfig>(type);
    showValues(hero);
    showSkill(type);
    showPictures(hero);
    showRelations(type);
    showPassives(hero);
    setText(txtStory, hero.clientDesc);
    fitSection(storySection, std::trunc(txtStory->getContentSize().height + kStoryMargin));
    listSections->doLayout();
}

void UiHandBookHeroPage::showValues(const HeroConfig& hero)
{
    setText(txtName, hero.name);
    setText(txtCamp, nameIn(g_HeroCountryNames, hero.camp));
    setText(txtGenre, nameIn(g_HeroGenreName, hero.genre));
    genreHint->bindData(hero.id);
    setText(attributes[0], hero.power);
    setText(attributes[1], hero.intel);
    setText(attributes[2], hero.milit);
    const auto atFirst = Figure::getInstance()->calculateHeroInitAttribute(hero.id);
    for (engine::Text* label : strengths)
        setText(label, std::accumulate(atFirst.begin(), atFirst.end(), 0));
}

void UiHandBookHeroPage::showSkill(int heroType)
{
    const auto* skill = findConfig<HeroSkillConfig>(heroType);
    if (!skill)
        return;
    setText(fntSkill, skill->name);
    setText(txtSkillDesc, skill->desc);
    setText(txtSkillKind, skill->typeName);
    setText(txtSkillCost, formatText(kSkillCostFormat, skill->morale));
}

void UiHandBookHeroPage::showPictures(const HeroConfig& hero)
{
    showFile(imgPortrait, hero.portrait);
    showFrame(imgFrame, g_HeroListStarFrameRes[hero.star]);
    showFrame(imgQuality, PictureTable(kQualityFrames)[hero.star]);
    showFrame(imgRarity, PictureTable(g_HeroRarityResMiddle)[hero.degree]);
    showFrame(imgCamp, g_HeroCountryFlagRes[hero.camp]);
    showFrame(imgSoldierKind, g_SoldierKindCardRes[hero.kind]);
    if (!shownPortrait.empty() && shownPortrait != hero.portrait)
        ResourceManager::getInstance()->unLoadImage(shownPortrait);
    shownPortrait = hero.portrait;
}

void UiHandBookHeroPage::showRelations(int heroType)
{
    const int count = HelperUtils::setRelationString(heroType, relations.data(), static_cast<int>(relations.size()));
    txtNoRelation->setVisible(count == 0);
    fitSection(relationSection, kRelationHeights[count]);
}

void UiHandBookHeroPage::showPassives(const HeroConfig& hero)
{
    setAllVisible(passives, false);
    size_t count = 0;
    for (const int id : hero.passive) {
        if (const auto* passive = id > 0 ? findConfig<PassiveConfig>(id) : nullptr) {
            passives[count]->setText(formatText(kPassiveFormat, passive->name, passive->desc));
            passives[count++]->setVisible(true);
        }
    }
    txtNoPassive->setVisible(count == 0);
    fitSection(passiveSection, kPassiveHeights[count]);
}
