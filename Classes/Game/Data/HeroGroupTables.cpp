#include "Game/Data/HeroGroupTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

static const ConfigClasses<RecomendFormationConfig, HeroDrawCampConfig, HeroLinkConfig, HeroGroupConfig, HeroTagConfig,
    HeroTacticConfig, FollowerScoreConfig, FollowerLevelConfig>
    kRegistered;

static constexpr Column<RecomendFormationConfig> kRecomendFormationColumns[] = {
    { "Type", &RecomendFormationConfig::id },
    { "Title", &RecomendFormationConfig::title },
    { "Camp", &RecomendFormationConfig::camp },
    series<&RecomendFormationConfig::heroType>("HeroType%d"),
    { "IntroduceHero1", &RecomendFormationConfig::introduceHero1 },
    { "IntroduceHero2", &RecomendFormationConfig::introduceHero2 },
    { "Introduce1", &RecomendFormationConfig::introduce1 },
    { "Introduce2", &RecomendFormationConfig::introduce2 },
    { "Desc", &RecomendFormationConfig::desc },
};

void RecomendFormationConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kRecomendFormationColumns, *csv, row);
}

static constexpr Column<HeroDrawCampConfig> kHeroDrawCampColumns[] = {
    { "Camp", &HeroDrawCampConfig::id },
    { "Name", &HeroDrawCampConfig::name },
    { "MainHero", &HeroDrawCampConfig::mainHero },
    { "OpenRate", &HeroDrawCampConfig::openRate },
};

void HeroDrawCampConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroDrawCampColumns, *csv, row); }

static constexpr Column<HeroLinkConfig> kHeroLinkColumns[] = {
    { "LinkId", &HeroLinkConfig::id },
    { "HeroType1", &HeroLinkConfig::heroType1 },
    { "HeroType2", &HeroLinkConfig::heroType2 },
    { "HeroName1", &HeroLinkConfig::heroName1 },
    { "HeroName2", &HeroLinkConfig::heroName2 },
};

void HeroLinkConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroLinkColumns, *csv, row); }

static constexpr Column<HeroGroupConfig> kHeroGroupColumns[] = {
    { "Group", &HeroGroupConfig::id },
    { "Name", &HeroGroupConfig::name },
    { "Desc", &HeroGroupConfig::desc },
    { "Peerage", &HeroGroupConfig::peerage },
};

void HeroGroupConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroGroupColumns, *csv, row); }

static constexpr Column<HeroTagConfig> kHeroTagColumns[] = {
    { "TagID", &HeroTagConfig::id },
    { "TagDesc", &HeroTagConfig::tagDesc },
    { "TagName", &HeroTagConfig::tagName },
    { "Style", &HeroTagConfig::style, -1 },
    { "Target", &HeroTagConfig::target, -1 },
    { "Attribute1", &HeroTagConfig::attribute1, -1 },
    { "Addition1", &HeroTagConfig::addition1 },
    { "Attribute2", &HeroTagConfig::attribute2, -1 },
    { "Addition2", &HeroTagConfig::addition2 },
    { "ExtHero1", &HeroTagConfig::extHero1 },
    series<&HeroTagConfig::extAdditionA1>("ExtAdditionA1%d"),
    series<&HeroTagConfig::extAdditionA2>("ExtAdditionA2%d"),
    series<&HeroTagConfig::member>("Member%d"),
    { "ExtHero2", &HeroTagConfig::extHero2 },
    series<&HeroTagConfig::extAdditionB1>("ExtAdditionB1%d"),
    series<&HeroTagConfig::extAdditionB2>("ExtAdditionB2%d"),
};

void HeroTagConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroTagColumns, *csv, row); }

static constexpr Column<HeroTacticConfig> kHeroTacticColumns[] = {
    { "Type", &HeroTacticConfig::id },
    { "Attribute", &HeroTacticConfig::attribute },
    { "Desc", &HeroTacticConfig::desc },
    { "Effect", &HeroTacticConfig::effect },
};

void HeroTacticConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kHeroTacticColumns, *csv, row); }

static constexpr Column<FollowerScoreConfig> kFollowerScoreColumns[] = {
    { "Grade", &FollowerScoreConfig::id },
    { "Name", &FollowerScoreConfig::name },
    { "DegreeScore4", &FollowerScoreConfig::degreeScore4 },
    { "DegreeScore5", &FollowerScoreConfig::degreeScore5 },
    { "DegreeScore6", &FollowerScoreConfig::degreeScore6 },
    { "DegreeAdd4", &FollowerScoreConfig::degreeAdd4 },
    { "DegreeAdd5", &FollowerScoreConfig::degreeAdd5 },
    { "DegreeAdd6", &FollowerScoreConfig::degreeAdd6 },
};

void FollowerScoreConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kFollowerScoreColumns, *csv, row);
}

static constexpr Column<FollowerLevelConfig> kFollowerLevelColumns[] = {
    { "Level", &FollowerLevelConfig::id },
    { "Name", &FollowerLevelConfig::name },
    { "Score", &FollowerLevelConfig::score },
    { "HeroGrade", &FollowerLevelConfig::heroGrade },
    { "ItemGrade", &FollowerLevelConfig::itemGrade },
};

void FollowerLevelConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kFollowerLevelColumns, *csv, row);
}
