#include "Game/Ui/Common/Cells/UiHeroCardItem.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/CellPictures.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

#include <numeric>

static constexpr int kMostMarks = 10;
static constexpr const char* kRankFrames[] // by star; the rank follows
    = { "commonHero/TY_Ka_Frame_LvBian", "commonHero/TY_Ka_Frame_LanBian", "commonHero/TY_Ka_Frame_ZiBian",
          "commonHero/TY_Ka_Frame_JinBian" };

UiHeroCardItem::~UiHeroCardItem() { keepPortrait({}); }

void UiHeroCardItem::onInit()
{
    bind(imgPortrait, "hero_portrait");
    bind(imgFrame, "img_frame");
    bind(imgInDeploy, "img_inDeploy");
    bind(imgSoldierKind, "img_soldier_kind");
    bind(imgLock, "img_lock");
    bind(imgCountry, "img_country");
    bind(imgRarity, "img_type");
    bind(imgGrade, "img_grade");
    bind(imgTactic, "img_tactic");
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bind(txtFight, "txt_fight");
    bind(txtStrength, "txt_strength");
    bind(txtWise, "txt_wise");
    bind(txtArmy, "txt_army");
    for (int i = 0; i < std::ssize(imgRanks); ++i) {
        const std::string number = std::to_string(i);
        bind(imgRanks[i], "img_quality_" + number);
        bind(txtPassives[i], "txt_passive_name_" + number);
        bind(sprPassives[i], "spr_label_" + number);
    }
}

void UiHeroCardItem::setHeroID(int id)
{
    heroId = id;
    const HeroEntry* entry = HeroProcessor::sharedHeroProcessor()->getHeroEntryById(id);
    const auto* hero = entry ? findConfig<HeroConfig>(entry->heroType) : nullptr;
    if (!hero)
        return;
    drawHero(*hero, entry->level, entry->totalFighting);
    if (isSmallCard)
        showFrame(imgFrame, g_HeroListStarFrameRes[hero->star]);
    imgLock->setVisible(entry->isLocked == 1);
    showFrame(imgTactic, g_HeroFocusImgRes[entry->tactic - 1]);

    int slot = 0; // an owned hero's passives fill the labels from the last one on
    for (int i = static_cast<int>(std::ssize(hero->passive)) - 1; i >= 0; --i)
        if (hero->passive[i] > 0)
            showPassive(slot++, hero->passive[i]);
    while (slot < std::ssize(sprPassives))
        showPassive(slot++, 0);
    drawGrade(*hero, entry->grade);
}

void UiHeroCardItem::refreshWithType(int heroType, int level, int grade)
{
    const auto* hero = heroType > 0 ? findConfig<HeroConfig>(heroType) : nullptr;
    if (!hero)
        return;
    const auto attributes = Figure::getInstance()->calculateHeroBaseAttribute(heroType, level, grade);
    drawHero(*hero, level, std::accumulate(attributes.begin(), attributes.end(), 0));
    imgLock->setVisible(false);
    imgTactic->setVisible(false);
    for (int i = 0; i < std::ssize(sprPassives); ++i)
        showPassive(i, hero->passive[i]);
    drawGrade(*hero, grade);
}

void UiHeroCardItem::drawHero(const HeroConfig& hero, int level, int fighting)
{
    txtName->setString(hero.name);
    txtLevel->setString(std::to_string(level));
    txtFight->setString(std::to_string(fighting));
    txtStrength->setString(std::to_string(hero.power));
    txtWise->setString(std::to_string(hero.intel));
    txtArmy->setString(std::to_string(hero.milit));
    showFile(imgPortrait, hero.portrait);
    keepPortrait(hero.portrait);
    imgInDeploy->setVisible(HeroProcessor::sharedHeroProcessor()->checkHeroIsDeployed(0, heroId));
    showFrame(imgSoldierKind, g_SoldierKindCardRes[hero.kind]);
    showFrame(imgFrame, g_HeroCardFrameRes[hero.star]);
    showFrame(imgRarity, g_HeroRarityRes[hero.degree]);
    showFrame(imgCountry, g_HeroCountryFlagRes[hero.camp]);
}

void UiHeroCardItem::drawGrade(const HeroConfig& hero, int grade)
{
    const HeroRank place = rankOfGrade(grade);
    showFrame(imgGrade, g_HeroGradeRes[place.rank]);
    for (engine::ImageView* frame : imgRanks)
        frame->setVisible(false);
    engine::ImageView* shown = imgRanks[place.rank];
    if (const std::string_view frame = PictureTable(kRankFrames)[hero.star]; !frame.empty())
        showFrame(shown, std::string(frame) + std::to_string(place.rank + 1) + ".png");
    for (int i = 0; i < kMostMarks; ++i) {
        engine::Node* mark = shown->findByName("spr_grade_" + std::to_string(i));
        if (!mark)
            break;
        mark->setVisible(i < place.marks);
    }
}

void UiHeroCardItem::showPassive(int slot, int passiveId)
{
    const auto* passive = passiveId > 0 ? findConfig<PassiveConfig>(passiveId) : nullptr;
    sprPassives[slot]->setVisible(passive);
    if (passive)
        txtPassives[slot]->setString(passive->name);
}

void UiHeroCardItem::keepPortrait(const std::string& path)
{
    if (!portraitPath.empty() && portraitPath != path)
        ResourceManager::getInstance()->unLoadImage(portraitPath, false);
    portraitPath = path;
}
