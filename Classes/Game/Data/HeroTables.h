#pragma once

#include "Game/Data/ConfigData.h"
#include "Game/Data/DropStages.h"

#include <vector>

inline constexpr int kSilverStar = 2, kGoldStar = 3; // of heroes and of items
inline constexpr int kBestDegree = 5;
inline constexpr int kHighestLevel = 100; // of heroes and of items
inline constexpr int kExperienceBreed = 1, kMaterialBreed = 2; // of those that are only fed to others
inline constexpr int kFullTeam = 5; // heroes

/// A kind of hero.
struct HeroConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 7 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name; // the table is searched by it too
    std::string clientDesc;
    std::string clientIcon; // the base name of the six files below
    std::string circleHead;
    std::string rectangleHead;
    std::string portrait;
    std::string storyPortrait;
    std::string skeleton;
    std::string skeletonAtlas;
    std::string proclamation;
    int camp = 0;
    int genre = 0; // from 0
    int kind = 0; // from 0
    int star = 0; // from 0
    int degree = 0; // from 0; the degree tables count from 1
    int power = 0;
    int intel = 0;
    int milit = 0;
    int passive[4] = {};
    int gender = 0;
    int breed = 0;
    int outExp = 0; // what the hero gives as level-up material, besides what was spent on it
    float consumeRate = 0; // times the experience that a level needs
    int soul = 0; // pieces needed for the whole hero
    int tag = 0;
    int origin = 0;
    int clientDeploy = 0; // sounds
    int clientCast = 0;
    int clientDeath = 0;
    int composeCoin = 0;
    int dropStation[4] = {};
    std::vector<DropSoulDuplicateInfo> dropStageId;
    int appear = 0;
    int change = 0;
    int drawCost = 0;
    int drawRate = 0;
    int vip = 0;
};

struct HeroGradeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 31 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int rank = 0;
    float addition = 0;
    int consume = 0;
    int level = 0;
    int peerage = 0;
    int degrade = 0;
    int army = 0;
};

struct HeroLevelConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 34 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int consumeExp = 0; // experience needed for the next level
    int consumeTotal = 0; // total experience up to this level
    int attribute = 0;
    int army = 0;
};

struct HeroDegreeConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 38 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int saleCoin = 0; // coins paid for selling a hero card of this degree
    int saleMerit = 0;
    float initAddition = 0;
    float armyRate = 0;
    int materialType = 0; // the hero kind that stands for any material of this degree
};

/// What a hero of a genre starts with.
struct HeroInitConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 39 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int powerPoint = 0;
    int intelPoint = 0;
    int militPoint = 0;
};

/// What a hero of a genre gains by a level.
struct HeroGrowConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 41 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int powerPoint = 0;
    int intelPoint = 0;
    int militPoint = 0;
};

struct HeroTalentConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 40 };
    void parseFromCSV(CSVParser* csv, int row) override;

    float powerRate = 0;
    float intelRate = 0;
    float militRate = 0;
};

/// What a hero consumes to reach a degree; looked up with the hero's current degree + 1.
struct HeroMaterialConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 35 };
    void parseFromCSV(CSVParser* csv, int row) override;
    /// A cell of the form degree*grade*count.
    void parseMaterial(int slot, const std::string& text);

    struct Material {
        int degree = 0; // from 0
        int grade = 0; // from 0
        int count = 0;
    };
    Material base[13]; // by the hero's grade
    int self[13] = {}; // 1 when the material must be copies of the hero itself
};

/// A hero who is stronger beside two partners.
struct RelationConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 37 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string heroName;
    std::string memberName1;
    std::string memberName2;
    int heroType = 0;
    int memberType1 = 0;
    int memberType2 = 0;
    int attribute = 0; // from 0
    float addition = 0;
};

struct HeroSkillConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 15 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string belong;
    std::string name;
    std::string typeName;
    std::string typeIcon; // a frame of a sheet
    std::string typePicture; // the same as a file
    std::string desc;
    std::string icon;
    std::string icon2;
    bool hasTargetEffect() const { return targetEffectUp > 0 || targetEffectDown > 0; }
    bool hasLauncherEffect() const { return launcherEffectUp > 0 || launcherEffectDown > 0; }
    bool hasTargetEffect2() const { return targetEffectUp2 > 0 || targetEffectDown2 > 0; }
    int targetEffectPos[2] = {};
    int launcherEffectPos[2] = {};
    int targetEffectPos2[2] = {};
    int targetEffectUp = 0;
    int targetEffectDown = 0;
    int launcherEffectUp = 0;
    int launcherEffectDown = 0;
    int targetEffectUp2 = 0;
    int targetEffectDown2 = 0;
    int buffType = 0;
    int style = 0;
    int targetSide = 0;
    int targetStyle = 0;
    int targetGrade = 0;
    int targetRange = 0;
    int buffType2 = 0;
    int style2 = 0;
    int targetSide2 = 0;
    int targetStyle2 = 0;
    int targetRange2 = 0;
    int morale = 0;
    int sound = 0;
};

struct PassiveConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 32 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    std::string effect;
    std::string icon;
    int additive = 0;
};

/// What selling a hero of a degree pays.
struct HeroSellConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 66 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int coin[14] = {}; // by the card's step, from 1
    int merit[14] = {};
};
