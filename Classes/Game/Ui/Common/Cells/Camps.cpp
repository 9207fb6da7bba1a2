/*
 * Gives each camp number its names, flags and colours as constant tables. The position of an entry
 * is the camp number, except in kCountryNames, so entries must not be moved or left out. The
 * arrays are private to this file; others reach them through the PictureTable and CampColors
 * objects. Those are constinit and thus ready before any dynamic initialisation, so static objects
 * elsewhere can read them.
 */
#include "Game/Ui/Common/Cells/Camps.h"

// The fixed size makes a surplus entry a compile error, while a missing one would be left null.
static constexpr const char* kNames[kCampCount]
    = { "None", "Qi", "Chu", "Qin", "Yan", "Zhao", "Wei", "Han", "Yue", "Zhou", "Man", "Blue", "Red", "Zhong" };

static constexpr const char* kMapFlags[kCampCount] = {
    "countryWar/Countrywar_Flag_None_Mid.png",
    "countryWar/Countrywar_Flag_Qi_Mid.png",
    "countryWar/Countrywar_Flag_Chu_Mid.png",
    "countryWar/Countrywar_Flag_Qin_Mid.png",
    "countryWar/Countrywar_Flag_Yan_Mid.png",
    "countryWar/Countrywar_Flag_Zhao_Mid.png",
    "countryWar/Countrywar_Flag_Wei_Mid.png",
    "countryWar/Countrywar_Flag_Han_Mid.png",
    "countryWar/Countrywar_Flag_Yue_Mid.png",
    "countryWar/Countrywar_Flag_Zhou_Mid.png",
    "countryWar/Countrywar_Flag_Man_Mid.png",
    "countryWar/Countrywar_Flag_Blue_Mid.png",
    "countryWar/Countrywar_Flag_Red_Mid.png",
    "countryWar/Countrywar_Flag_Zhong_Mid.png",
};

// Camp 0 borrows the Qi flag here, where kMapFlags has one of its own, and camp 13 has the Ji
// picture.
static constexpr const char* kCommonFlags[kCampCount] = {
    "common/TY_Flag_Qi_Mid.png",
    "common/TY_Flag_Qi_Mid.png",
    "common/TY_Flag_Chu_Mid.png",
    "common/TY_Flag_Qin_Mid.png",
    "common/TY_Flag_Yan_Mid.png",
    "common/TY_Flag_Zhao_Mid.png",
    "common/TY_Flag_Wei_Mid.png",
    "common/TY_Flag_Han_Mid.png",
    "common/TY_Flag_Yue_Mid.png",
    "common/TY_Flag_Zhou_Mid.png",
    "common/TY_Flag_Man_Mid.png",
    "common/TY_Flag_Blue_Mid.png",
    "common/TY_Flag_Red_Mid.png",
    "common/TY_Flag_Ji_Mid.png",
};

// Starts without a None entry: Qi, camp 1, is at 0 and Yue, camp 8, at 7.
static constexpr const char* kCountryNames[] = { "Qi", "Chu", "Qin", "Yan", "Zhao", "Wei", "Han", "Yue" };

// Eleven entries, for camps 0 to 10; 0, 9 and 10 share the picture of camp 1.
static constexpr const char* kCountryFlags[] = {
    "common/TY_Flag_Qi_Normal.png",
    "common/TY_Flag_Qi_Normal.png",
    "common/TY_Flag_Chu_Normal.png",
    "common/TY_Flag_Qin_Normal.png",
    "common/TY_Flag_Yan_Normal.png",
    "common/TY_Flag_Zhao_Normal.png",
    "common/TY_Flag_Wei_Normal.png",
    "common/TY_Flag_Han_Normal.png",
    "common/TY_Flag_Yue_Normal.png",
    "common/TY_Flag_Qi_Normal.png",
    "common/TY_Flag_Qi_Normal.png",
};

constinit const PictureTable g_CampPictureNames = kNames;
constinit const PictureTable g_SelcteCampNames = kCountryNames;
constinit const PictureTable g_CountryCampFlag = kCountryFlags;
constinit const PictureTable g_CountryWarCampFlagsMid = kMapFlags;
constinit const PictureTable g_CountryCampFlagMidRes = kCommonFlags;

// Qin and Blue have the same colour, and so do Man and Zhong, so colour alone doesn't tell these
// camps apart.
constinit const CampColors g_CountryWarFlagColor { {
    { 255, 255, 255 }, // None
    { 175, 27, 230 }, // Qi
    { 230, 215, 30 }, // Chu
    { 0, 0, 0 }, // Qin
    { 20, 150, 230 }, // Yan
    { 228, 96, 17 }, // Zhao
    { 220, 4, 0 }, // Wei
    { 58, 214, 20 }, // Han
    { 92, 53, 48 }, // Yue
    { 175, 33, 17 }, // Zhou
    { 127, 159, 36 }, // Man
    { 0, 0, 0 }, // Blue
    { 85, 15, 175 }, // Red
    { 127, 159, 36 }, // Zhong
} };

constinit const CampColors g_CountryWarAreaColor { {
    { 255, 255, 255 }, // None
    { 185, 38, 81 }, // Qi
    { 148, 115, 31 }, // Chu
    { 56, 47, 39 }, // Qin
    { 60, 89, 160 }, // Yan
    { 185, 99, 32 }, // Zhao
    { 119, 10, 40 }, // Wei
    { 42, 114, 13 }, // Han
    { 71, 31, 34 }, // Yue
    { 213, 18, 0 }, // Zhou
    { 89, 81, 25 }, // Man
    { 56, 47, 39 }, // Blue
    { 170, 25, 65 }, // Red
    { 89, 81, 25 }, // Zhong
} };
