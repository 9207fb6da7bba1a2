#include "Game/Data/HeroTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<HeroConfig, HeroGradeConfig, HeroLevelConfig, HeroDegreeConfig, HeroInitConfig,
    HeroGrowConfig, HeroTalentConfig, HeroMaterialConfig, RelationConfig, HeroSkillConfig, PassiveConfig,
    HeroSellConfig>
    kRegistered;

static constexpr Column<HeroConfig> kHeroColumns[] = {
    { "Type", &HeroConfig::id },
    { "Name", &HeroConfig::name },
    { "ClientDesc", &HeroConfig::clientDesc },
    { "ClientIcon", &HeroConfig::clientIcon },
    { "ClientIcon", &HeroConfig::circleHead, "image/heroCircleHead/%s_Y.png" },
    { "ClientIcon", &HeroConfig::rectangleHead, "image/heroRectangeHead/%s_F.png" },
    { "ClientIcon", &HeroConfig::portrait, "image/hero/%s.png" },
    { "ClientIcon", &HeroConfig::storyPortrait, "image/heroStory/%s_J.png" },
    { "ClientIcon", &HeroConfig::skeleton, "dragonbones/hero/%s_ske.json" },
    { "ClientIcon", &HeroConfig::skeletonAtlas, "dragonbones/hero/%s_tex.json" },
    { "Proclamation", &HeroConfig::proclamation },
    { "Camp", &HeroConfig::camp },
    { "Genre", &HeroConfig::genre, -1 },
    { "Kind", &HeroConfig::kind, -1 },
    { "Star", &HeroConfig::star, -1 },
    { "Degree", &HeroConfig::degree, -1 },
    { "Power", &HeroConfig::power },
    { "Intel", &HeroConfig::intel },
    { "Milit", &HeroConfig::milit },
    bracketList<&HeroConfig::passive>("Passive"),
    { "Gender", &HeroConfig::gender },
    { "Breed", &HeroConfig::breed },
    { "OutExp", &HeroConfig::outExp },
    { "ConsumeRate", &HeroConfig::consumeRate },
    { "Soul", &HeroConfig::soul },
    { "Tag", &HeroConfig::tag },
    { "Origin", &HeroConfig::origin },
    { "ClientDeploy", &HeroConfig::clientDeploy },
    { "ClientCast", &HeroConfig::clientCast },
    { "ClientDeath", &HeroConfig::clientDeath },
    { "ComposeCoin", &HeroConfig::composeCoin },
    barList<&HeroConfig::dropStation>("DropStation"),
    { "Appear", &HeroConfig::appear },
    { "Change", &HeroConfig::change },
    { "DrawCost", &HeroConfig::drawCost },
    { "DrawRate", &HeroConfig::drawRate },
    { "Vip", &HeroConfig::vip },
};

void HeroConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kHeroColumns, *csv, row);
    dropStageId = readDropStages(csv->getData(row, "DropStageId"));
    charId = &name;
}

static constexpr Column<HeroGradeConfig> kHeroGradeColumns[] = {
    { "Grade", &HeroGradeConfig::id },
    { "Name", &HeroGradeConfig::name },
    { "Rank", &HeroGradeConfig::rank },
    { "Addition", &HeroGradeConfig::addition },
    { "Consume", &HeroGradeConfig::consume },
    { "Level", &HeroGradeConfig::level },
    { "Peerage", &HeroGradeConfig::peerage },
    { "Degrade", &HeroGradeConfig::degrade },
    { "Army", &HeroGradeConfig::army },
};

void HeroGradeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroGradeColumns, *csv, row); }

static constexpr Column<HeroLevelConfig> kHeroLevelColumns[] = {
    { "Level", &HeroLevelConfig::id },
    { "ConsumeExp", &HeroLevelConfig::consumeExp },
    { "ConsumeTotal", &HeroLevelConfig::consumeTotal },
    { "Attribute", &HeroLevelConfig::attribute },
    { "Army", &HeroLevelConfig::army },
};

void HeroLevelConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroLevelColumns, *csv, row); }

static constexpr Column<HeroDegreeConfig> kHeroDegreeColumns[] = {
    { "HeroDegree", &HeroDegreeConfig::id },
    { "SaleCoin", &HeroDegreeConfig::saleCoin },
    { "SaleMerit", &HeroDegreeConfig::saleMerit },
    { "InitAddition", &HeroDegreeConfig::initAddition },
    { "ArmyRate", &HeroDegreeConfig::armyRate },
    { "MaterialType", &HeroDegreeConfig::materialType },
};

void HeroDegreeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroDegreeColumns, *csv, row); }

static constexpr Column<HeroInitConfig> kHeroInitColumns[] = {
    { "HeroGenre", &HeroInitConfig::id, -1 },
    { "PowerPoint", &HeroInitConfig::powerPoint },
    { "IntelPoint", &HeroInitConfig::intelPoint },
    { "MilitPoint", &HeroInitConfig::militPoint },
};

void HeroInitConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroInitColumns, *csv, row); }

static constexpr Column<HeroGrowConfig> kHeroGrowColumns[] = {
    { "HeroGenre", &HeroGrowConfig::id },
    { "PowerPoint", &HeroGrowConfig::powerPoint },
    { "IntelPoint", &HeroGrowConfig::intelPoint },
    { "MilitPoint", &HeroGrowConfig::militPoint },
};

void HeroGrowConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroGrowColumns, *csv, row); }

static constexpr Column<HeroTalentConfig> kHeroTalentColumns[] = {
    { "Talent", &HeroTalentConfig::id },
    { "PowerRate", &HeroTalentConfig::powerRate },
    { "IntelRate", &HeroTalentConfig::intelRate },
    { "MilitRate", &HeroTalentConfig::militRate },
};

void HeroTalentConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroTalentColumns, *csv, row); }

static constexpr Column<HeroMaterialConfig> kHeroMaterialColumns[] = {
    { "Degree", &HeroMaterialConfig::id },
    series<&HeroMaterialConfig::self>("Self%d"),
};

void HeroMaterialConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kHeroMaterialColumns, *csv, row);
    for (int slot = 0; slot < std::ssize(base); ++slot)
        parseMaterial(slot, csv->getData(row, ("Base" + std::to_string(slot + 1)).c_str()));
}

void HeroMaterialConfig::parseMaterial(int slot, const std::string& text)
{
    const std::vector<std::string> pieces = splitCell(text, '*');
    for (size_t i = 0; i < pieces.size(); ++i) {
        const int value = toInt(pieces[i].c_str());
        if (i == 0)
            base[slot].degree = value - 1;
        else if (i == 1)
            base[slot].grade = value - 1;
        else
            base[slot].count = value;
    }
}

static constexpr Column<RelationConfig> kRelationColumns[] = {
    { "RID", &RelationConfig::id },
    { "Name", &RelationConfig::name },
    { "HeroName", &RelationConfig::heroName },
    { "MemberName1", &RelationConfig::memberName1 },
    { "MemberName2", &RelationConfig::memberName2 },
    { "HeroType", &RelationConfig::heroType },
    { "MemberType1", &RelationConfig::memberType1 },
    { "MemberType2", &RelationConfig::memberType2 },
    { "Attribute", &RelationConfig::attribute, -1 },
    { "Addition", &RelationConfig::addition },
};

void RelationConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kRelationColumns, *csv, row); }

static constexpr Column<HeroSkillConfig> kHeroSkillColumns[] = {
    { "Type", &HeroSkillConfig::id },
    { "Belong", &HeroSkillConfig::belong },
    { "Name", &HeroSkillConfig::name },
    { "TypeName", &HeroSkillConfig::typeName },
    { "TypeIcon", &HeroSkillConfig::typeIcon, "ZD_Icon_%s.png" },
    { "TypeIcon", &HeroSkillConfig::typePicture, "image/skill/icon_skill_zhudong_%s.png" },
    { "Desc", &HeroSkillConfig::desc },
    { "Icon", &HeroSkillConfig::icon },
    { "Icon2", &HeroSkillConfig::icon2 },
    bracketList<&HeroSkillConfig::targetEffectPos>("TargetEffectPos"),
    bracketList<&HeroSkillConfig::launcherEffectPos>("LauncherEffectPos"),
    bracketList<&HeroSkillConfig::targetEffectPos2>("TargetEffectPos2"),
    { "TargetEffectUp", &HeroSkillConfig::targetEffectUp },
    { "TargetEffectDown", &HeroSkillConfig::targetEffectDown },
    { "LauncherEffectUp", &HeroSkillConfig::launcherEffectUp },
    { "LauncherEffectDown", &HeroSkillConfig::launcherEffectDown },
    { "TargetEffectUp2", &HeroSkillConfig::targetEffectUp2 },
    { "TargetEffectDown2", &HeroSkillConfig::targetEffectDown2 },
    { "BuffType", &HeroSkillConfig::buffType },
    { "Style", &HeroSkillConfig::style },
    { "TargetSide", &HeroSkillConfig::targetSide },
    { "TargetStyle", &HeroSkillConfig::targetStyle },
    { "TargetGrade", &HeroSkillConfig::targetGrade },
    { "TargetRange", &HeroSkillConfig::targetRange },
    { "BuffType2", &HeroSkillConfig::buffType2 },
    { "Style2", &HeroSkillConfig::style2 },
    { "TargetSide2", &HeroSkillConfig::targetSide2 },
    { "TargetStyle2", &HeroSkillConfig::targetStyle2 },
    { "TargetRange2", &HeroSkillConfig::targetRange2 },
    { "Morale", &HeroSkillConfig::morale },
    { "Sound", &HeroSkillConfig::sound },
};

void HeroSkillConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroSkillColumns, *csv, row); }

static constexpr Column<PassiveConfig> kPassiveColumns[] = {
    { "Type", &PassiveConfig::id },
    { "Name", &PassiveConfig::name },
    { "Desc", &PassiveConfig::desc },
    { "Effect", &PassiveConfig::effect },
    { "Icon", &PassiveConfig::icon, "image/skill/%s" },
    { "Additive", &PassiveConfig::additive },
};

void PassiveConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kPassiveColumns, *csv, row); }

static constexpr Column<HeroSellConfig> kHeroSellColumns[] = {
    { "Degree", &HeroSellConfig::id },
    series<&HeroSellConfig::coin>("Coin%d"),
    series<&HeroSellConfig::merit>("Merit%d"),
};

void HeroSellConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroSellColumns, *csv, row); }
