/*
 * Holds the picture tables for hero states and city types, and picks the picture of a city. The
 * tables are read by plain number, so the order of their entries carries the meaning.
 */
#include "Game/Ui/CountryWarPanel/WarPictures.h"

#include "Game/Data/WorldMapTables.h"

static constexpr const char* kHeroStates[] = { "common/TY_Icon_Hero_State_ZhaYing.png",
    "common/TY_Icon_Hero_State_ZhaYing.png", "common/TY_Icon_Hero_State_YiDong.png",
    "common/TY_Icon_Hero_State_JuShou.png", "common/TY_Icon_Hero_State_JuShou.png",
    "common/TY_Icon_Hero_State_TunBing.png", "common/TY_Icon_Hero_State_YunShu.png",
    "common/TY_Icon_Hero_State_CaiJi.png", "common/TY_Icon_Hero_State_JianShe.png",
    "common/TY_Icon_Hero_State_CheTao.png", "common/TY_Icon_Hero_State_ZhenWang.png" };
const PictureTable g_CountryHeroState = kHeroStates;

static constexpr const char* kCities[]
    = { "countryWar/CountryWar_Btn_Build1_Normal.png", "countryWar/CountryWar_Btn_Build4_Normal.png",
          "countryWar/CountryWar_Btn_Build2_Normal.png", "countryWar/CountryWar_Btn_Build1_Normal.png" };
const PictureTable g_CountryWarCityImageNames = kCities;

std::string_view cityPicture(const CityConfig& city)
{
    // A city with isslip of 1 or more gets the Build3 picture whatever its type. Otherwise the
    // type is the index: type 1 gives Build4, type 2 gives Build2.
    return city.isslip >= 1 ? "countryWar/CountryWar_Btn_Build3_Normal.png"
                            : pictureOfType(g_CountryWarCityImageNames, city.cityType);
}
