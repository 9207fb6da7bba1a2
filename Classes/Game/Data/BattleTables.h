#pragma once

#include "Game/Data/ConfigData.h"

/// A soldier kind at a rank: findConfig<SoldierConfig>(kind, rank), both from 0.
struct SoldierConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 8 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int type = 0;
    std::string name;
    std::string portrait;
    std::string wuQi; // weapon
    std::string wuQiIcon;
    std::string touKui; // helmet
    std::string touKuiIcon;
    std::string kuiJia; // armour
    std::string kuiJiaIcon;
    int kind = 0; // from 0
    int skillType = 0;
    int rank = 0; // from 0
    int hp = 0;
    int count = 0; // soldiers shown in a troop
    int speed = 0;
    int range = 0;
    int ap1 = 0;
    int ap2 = 0;
    int apClass = 0;
    int ar0 = 0;
    int ar1 = 0;
    int ar2 = 0;
    int ar3 = 0;
    int animationID = 0;
};

struct SoldierSkillConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 9 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string desc;
    int style = 0;
    int missileType = 0;
    float prepareTime = 0;
    float cooldown = 0;
};

/// How large a troop of this level is drawn.
struct SoldierLevelScaleConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 10 };
    void parseFromCSV(CSVParser* csv, int row) override;

    float flagScale = 0;
    float soldierScale = 0;
};

/// The animations of a buff on a troop.
struct TroopBufferConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 14 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int nature = 0;
    int animationUp = 0;
    int animationDown = 0;
    int effectPos[2] = {};
};

struct MissileConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 16 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    int flyStyle = 0;
    int speed = 0;
    int gravity = 0;
    int offsetX = 0;
    int offsetY = 0;
    int animationID = 0;
    int bombAnimationID = 0;
    std::string animationName;
};

/// What an animation node is made from.
struct AnimationTemplate : ConfigData {
    static constexpr EnumConfigGenre kGenre { 1 };
    void parseFromCSV(CSVParser* csv, int row) override;

    int type = 0;
    std::string file;
    std::string imageFile;
    int soundID = 0;
    float scale = 0;
    bool isUsed = false; // a node of it has been handed out
    int clips[40] = {};
    std::string animationName;
    int specialEffect = 0;
    int additive = 0;
};

/// A clip of a frame animation.
struct AnimationClipConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 42 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string aliasName;
    std::string prefix;
    int frame = 0;
    float delay = 0;
    int shakeDelay = 0;
};

/// The face shown for an enemy hero.
struct EnemyMaskConfig : ConfigData {
    static constexpr EnumConfigGenre kGenre { 71 };
    void parseFromCSV(CSVParser* csv, int row) override;

    std::string name;
    std::string portrait; // the base name of the four files below
    std::string rectangleHead;
    std::string fullPortrait;
    std::string storyPortrait;
    std::string circleHead;
    std::string desc;
};
