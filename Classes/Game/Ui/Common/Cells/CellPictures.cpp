/*
 * Chooses pictures for cells by number and puts them on images. Each private array lists names in
 * the order of a game number, and a PictureTable opens it to other files, sometimes one array
 * under two names. For a hero's frame, rankOfGrade() turns the grade into a rank, heroFrame()
 * turns star and rank into a name, and showFrame() loads it. An empty name stands for no picture
 * and hides the image.
 */
#include "Game/Ui/Common/Cells/CellPictures.h"

#include "Game/Runtime/HelperUtils.h"
#include "engine/widget/ImageView.h"

#include <algorithm>

// Ranks within one star, and so the step between stars in kHeroIconFrame.
static constexpr int kRanks = 4;

namespace {

const char* const kStarFrameEmpty[] = {
    "commonHero/TY_Frame_Head_Tie.png",
    "commonHero/TY_Frame_Head_Lan.png",
    "commonHero/TY_Frame_Head_Yin.png",
    "commonHero/TY_Frame_Head_Jin.png",
};

// The first three share a picture but must all stay, as the entry's position is its number: only 3
// gives the Jin one.
const char* const kPieceFrame[] = {
    "commonHero/TY_Frame_Head_Yin_6.png",
    "commonHero/TY_Frame_Head_Yin_6.png",
    "commonHero/TY_Frame_Head_Yin_6.png",
    "commonHero/TY_Frame_Head_Jin_6.png",
};

const char* const kItemStarFrameEmpty[] = {
    "commonHero/TY_Frame_Head_Tie_0.png",
    "commonHero/TY_Frame_Head_Tong_0.png",
    "commonHero/TY_Frame_Head_Yin_0.png",
    "commonHero/TY_Frame_Head_Jin_0.png",
};

// From C up to S+. Heroes and items both use this array, so a change here shows on both.
const char* const kRaritySmall[] = {
    "commonHero/TY_Ka_Quality_C_Small.png",
    "commonHero/TY_Ka_Quality_B_Small.png",
    "commonHero/TY_Ka_Quality_A_Small.png",
    "commonHero/TY_Ka_Quality_A+_Small.png",
    "commonHero/TY_Ka_Quality_S_Small.png",
    "commonHero/TY_Ka_Quality_S+_Small.png",
};

// The same order as kRaritySmall, so one rarity number gives the matching large and small picture.
const char* const kRarity[] = {
    "commonHero/TY_Ka_Quality_C.png",
    "commonHero/TY_Ka_Quality_B.png",
    "commonHero/TY_Ka_Quality_A.png",
    "commonHero/TY_Ka_Quality_A+.png",
    "commonHero/TY_Ka_Quality_S.png",
    "commonHero/TY_Ka_Quality_S+.png",
};

// Four groups of kRanks names, one group for each star: star 2 and rank 1 give 2 * 4 + 1 = 9, the
// Yin_2 frame. A name added inside a group would shift all later stars.
const char* const kHeroIconFrame[] = {
    "commonHero/TY_Frame_Head_Tie_1.png",
    "commonHero/TY_Frame_Head_Tie_2.png",
    "commonHero/TY_Frame_Head_Tie_3.png",
    "commonHero/TY_Frame_Head_Tie_4.png",
    "commonHero/TY_Frame_Head_Tong_1.png",
    "commonHero/TY_Frame_Head_Tong_2.png",
    "commonHero/TY_Frame_Head_Tong_3.png",
    "commonHero/TY_Frame_Head_Tong_4.png",
    "commonHero/TY_Frame_Head_Yin_1.png",
    "commonHero/TY_Frame_Head_Yin_2.png",
    "commonHero/TY_Frame_Head_Yin_3.png",
    "commonHero/TY_Frame_Head_Yin_4.png",
    "commonHero/TY_Frame_Head_Jin_1.png",
    "commonHero/TY_Frame_Head_Jin_2.png",
    "commonHero/TY_Frame_Head_Jin_3.png",
    "commonHero/TY_Frame_Head_Jin_4.png",
};

const char* const kHeroSoldierBg[] = {
    "commonHero/TY_Frame_Head_Tie_Soldier.png",
    "commonHero/TY_Frame_Head_Tong_Soldier.png",
    "commonHero/TY_Frame_Head_Yin_Soldier.png",
    "commonHero/TY_Frame_Head_Jin_Soldier.png",
};

// The order Dun, Ge, Qi, Gong holds for this array and the enemy one below, so a soldier kind
// keeps its number in both.
const char* const kSoldierKind[] = {
    "commonHero/TY_Ka_Picture_Dun.png",
    "commonHero/TY_Ka_Picture_Ge.png",
    "commonHero/TY_Ka_Picture_Qi.png",
    "commonHero/TY_Ka_Picture_Gong.png",
};

const char* const kEnemySoldierKind[] = {
    "commonHero/TY_Ka_Picture_Dun_Di.png",
    "commonHero/TY_Ka_Picture_Ge_Hong.png",
    "commonHero/TY_Ka_Picture_Qi_Hong.png",
    "commonHero/TY_Ka_Picture_Gong_Hong.png",
};

// Entry 1 is named Ji here and Ge in the two arrays above, at the same number.
const char* const kSoldierKindIcon[] = {
    "commonHero/TY_Ka_Icon_Dun.png",
    "commonHero/TY_Ka_Icon_Ji.png",
    "commonHero/TY_Ka_Icon_Qi.png",
    "commonHero/TY_Ka_Icon_Gong.png",
};

const char* const kHeroCardFrame[] = {
    "commonHero/TY_Ka_Frame_Lv.png",
    "commonHero/TY_Ka_Frame_Lan.png",
    "commonHero/TY_Ka_Frame_Zi.png",
    "commonHero/TY_Ka_Frame_Jin.png",
};

const char* const kHeroListStarFrame[] = {
    "commonHero/KPLB_Ka_SFrame_Lv.png",
    "commonHero/KPLB_Ka_SFrame_Lan.png",
    "commonHero/KPLB_Ka_SFrame_Zi.png",
    "commonHero/KPLB_Ka_SFrame_Jin.png",
};

const char* const kHeroGrade[] = {
    "commonHero/TY_Ka_Frame_Ren.png",
    "commonHero/TY_Ka_Frame_Zhen.png",
    "commonHero/TY_Ka_Frame_Gui.png",
    "commonHero/TY_Ka_Frame_Shen.png",
};

// Numbered otherwise than the camps: from 8 on come Wu, Yue and Zhou, while kCampFlagsSmall has
// Yue at 8 and Zhou at 9. Both agree from 1 to 7, and 0 shows Qi here but None there.
const char* const kHeroCountryFlag[] = {
    "commonHero/TY_Ka_Flag_Qi.png",
    "commonHero/TY_Ka_Flag_Qi.png",
    "commonHero/TY_Ka_Flag_Chu.png",
    "commonHero/TY_Ka_Flag_Qin.png",
    "commonHero/TY_Ka_Flag_Yan.png",
    "commonHero/TY_Ka_Flag_Zhao.png",
    "commonHero/TY_Ka_Flag_Wei.png",
    "commonHero/TY_Ka_Flag_Han.png",
    "commonHero/TY_Ka_Flag_Wu.png",
    "commonHero/TY_Ka_Flag_Yue.png",
    "commonHero/TY_Ka_Flag_Zhou.png",
};

// Must keep the order of kHeroCountryFlag, entry by entry, so that both sizes show the same flag.
const char* const kHeroCountryFlagSmall[] = {
    "commonHero/TY_Ka_Flag_Qi_Xiao.png",
    "commonHero/TY_Ka_Flag_Qi_Xiao.png",
    "commonHero/TY_Ka_Flag_Chu_Xiao.png",
    "commonHero/TY_Ka_Flag_Qin_Xiao.png",
    "commonHero/TY_Ka_Flag_Yan_Xiao.png",
    "commonHero/TY_Ka_Flag_Zhao_Xiao.png",
    "commonHero/TY_Ka_Flag_Wei_Xiao.png",
    "commonHero/TY_Ka_Flag_Han_Xiao.png",
    "commonHero/TY_Ka_Flag_Wu_Xiao.png",
    "commonHero/TY_Ka_Flag_Yue_Xiao.png",
    "commonHero/TY_Ka_Flag_Zhou_Xiao.png",
};

// One picture serves all eleven numbers; the array lets it be looked up like the flags above, by
// the same range of 0 to 10.
constexpr const char* kFollower = "common_ext/TY_Img_Wei.png";
const char* const kFollowerByCamp[] = { kFollower, kFollower, kFollower, kFollower, kFollower, kFollower, kFollower,
    kFollower, kFollower, kFollower, kFollower };

// These names have no .png at the end, unlike those in the other arrays.
const char* const kHeroListRankPlate[] = {
    "commonHero/KPLB_Ka_Frame_LvBian",
    "commonHero/KPLB_Ka_Frame_LanBian",
    "commonHero/KPLB_Ka_Frame_ZiBian",
    "commonHero/KPLB_Ka_Frame_JinBian",
};

const char* const kHeroFocus[] = {
    "common_ext/Icon_Hero_Tag_Shuai.png",
    "common_ext/Icon_Hero_Tag_Gong.png",
    "common_ext/Icon_Hero_Tag_Shu.png",
    "common_ext/Icon_Hero_Tag_Jia.png",
    "common_ext/Icon_Hero_Tag_Kang.png",
    "common_ext/Icon_Hero_Tag_Po.png",
    "common_ext/Icon_Hero_Tag_Tou.png",
    "common_ext/Icon_Hero_Tag_Tou.png",
};

// The number in the file name is one more than the position: position 0 is picture 1, and 6 is
// picture 7.
const char* const kHeroMorale[] = {
    "commonHero/TY_Shiqi_1.png",
    "commonHero/TY_Shiqi_2.png",
    "commonHero/TY_Shiqi_3.png",
    "commonHero/TY_Shiqi_4.png",
    "commonHero/TY_Shiqi_5.png",
    "commonHero/TY_Shiqi_6.png",
    "commonHero/TY_Shiqi_7.png",
};

const char* const kDeployBackground[] = {
    "commonHero/TY_Bg_Head_1.png",
    "commonHero/TY_Bg_Head_2.png",
    "commonHero/TY_Bg_Head_3.png",
    "commonHero/TY_Bg_Head_4.png",
};

const char* const kItemQualityText[] = {
    "commonHero/TY_ZhuangBei_Advance_1.png",
    "commonHero/TY_ZhuangBei_Advance_2.png",
    "commonHero/TY_ZhuangBei_Advance_3.png",
    "commonHero/TY_ZhuangBei_Advance_4.png",
    "commonHero/TY_ZhuangBei_Advance_5.png",
    "commonHero/TY_ZhuangBei_Advance_6.png",
    "commonHero/TY_ZhuangBei_Advance_7.png",
    "commonHero/TY_ZhuangBei_Advance_8.png",
    "commonHero/TY_ZhuangBei_Advance_9.png",
    "commonHero/TY_ZhuangBei_Advance_10.png",
};

// The numbers in these names don't follow the position: 2 gives Tip4, 3 gives Tip and 4 gives
// Tip3, while 0 and 1 look alike.
const char* const kDotTips[] = {
    "common/TY_icon_Tip2.png",
    "common/TY_icon_Tip2.png",
    "common/TY_icon_Tip4.png",
    "common/TY_icon_Tip.png",
    "common/TY_icon_Tip3.png",
};

const char* const kPropBackground[] = {
    "common/TY_bg_prop_green.png",
    "common/TY_bg_prop_blue.png",
    "common/TY_bg_prop_purple.png",
    "common/TY_bg_prop_gray.png",
};

// By camp number, 0 to 13. The size isn't tied to kCampCount as in Camps.cpp, so a new camp needs
// its entry added here by hand.
const char* const kCampFlagsSmall[] = {
    "common/TY_Flag_None.png",
    "common/TY_Flag_Qi.png",
    "common/TY_Flag_Chu.png",
    "common/TY_Flag_Qin.png",
    "common/TY_Flag_Yan.png",
    "common/TY_Flag_Zhao.png",
    "common/TY_Flag_Wei.png",
    "common/TY_Flag_Han.png",
    "common/TY_Flag_Yue.png",
    "common/TY_Flag_Zhou.png",
    "common/TY_Flag_Man.png",
    "common/TY_Flag_Blue.png",
    "common/TY_Flag_Red.png",
    "common/TY_Flag_Zhong.png",
};

const char* const kMapCampFlagsSmall[] = {
    "countryWar/Countrywar_Flag_None.png",
    "countryWar/Countrywar_Flag_Qi.png",
    "countryWar/Countrywar_Flag_Chu.png",
    "countryWar/Countrywar_Flag_Qin.png",
    "countryWar/Countrywar_Flag_Yan.png",
    "countryWar/Countrywar_Flag_Zhao.png",
    "countryWar/Countrywar_Flag_Wei.png",
    "countryWar/Countrywar_Flag_Han.png",
    "countryWar/Countrywar_Flag_Yue.png",
    "countryWar/Countrywar_Flag_Zhou.png",
    "countryWar/Countrywar_Flag_Man.png",
    "countryWar/Countrywar_Flag_Blue.png",
    "countryWar/Countrywar_Flag_Red.png",
    "countryWar/Countrywar_Flag_Zhong.png",
};

} // namespace

// Constant initialisation makes the tables usable from static objects in other files, whatever the
// order in which those are set up.
constinit const PictureTable g_StarFrameEmptyRes = kStarFrameEmpty;
constinit const PictureTable g_PieceFrameRes = kPieceFrame;
constinit const PictureTable g_ItemStarFrameEmptyRes = kItemStarFrameEmpty;
constinit const PictureTable g_HeroRarityResSmall = kRaritySmall;
constinit const PictureTable g_ItemRarityRes = kRaritySmall;
constinit const PictureTable g_HeroRarityRes = kRarity;
constinit const PictureTable g_HeroIconFrameRes = kHeroIconFrame;
constinit const PictureTable g_HeroSoldierBgRes = kHeroSoldierBg;
constinit const PictureTable g_SoldierKindSelfRes = kSoldierKind;
constinit const PictureTable g_SoldierKindEnemyRes = kEnemySoldierKind;
constinit const PictureTable g_SoldierKindCardRes = kSoldierKind;
constinit const PictureTable g_soldierKindRes = kSoldierKindIcon;
constinit const PictureTable g_HeroCardFrameRes = kHeroCardFrame;
constinit const PictureTable g_HeroListStarFrameRes = kHeroListStarFrame;
constinit const PictureTable g_HeroGradeRes = kHeroGrade;
constinit const PictureTable g_HeroCountryFlagRes = kHeroCountryFlag;
constinit const PictureTable g_HeroCountryFlagResSmall = kHeroCountryFlagSmall;
constinit const PictureTable g_FollowerImgName = kFollowerByCamp;
constinit const PictureTable g_HeroListRankPlates = kHeroListRankPlate;
constinit const PictureTable g_HeroFocusImgRes = kHeroFocus;
constinit const PictureTable g_HeroMoraleNames = kHeroMorale;
constinit const PictureTable g_DeployItemBG = kDeployBackground;
constinit const PictureTable g_ItemQualityTextRes = kItemQualityText;
constinit const PictureTable g_DotTipsStatus = kDotTips;
constinit const PictureTable g_PropBackgroundRes = kPropBackground;
constinit const PictureTable g_CommonCampFlagsSmall = kCampFlagsSmall;
constinit const PictureTable g_CountryWarCampFlagsSmall = kMapCampFlagsSmall;

HeroRank rankOfGrade(int grade)
{
    HeroRank place;
    HelperUtils::calcRankByGrade(grade, place.rank, place.marks);
    // A grade outside the known range still gives a rank from 0 to 3, which heroFrame() needs to
    // stay within one star's group. marks is left as calculated.
    place.rank = std::clamp(place.rank, 0, kRanks - 1);
    return place;
}

// A negative star means no frame, and the empty name then hides the image in showFrame(). The rank
// isn't checked here: star 0 with rank 4 would give entry 4, the first frame of star 1.
std::string_view heroFrame(int star, int rank) { return star < 0 ? "" : g_HeroIconFrameRes[star * kRanks + rank]; }

static void showPicture(engine::ImageView* image, std::string_view name, engine::PictureKind kind)
{
    image->setVisible(!name.empty());
    // Hiding doesn't unload the texture, so showing the same name again costs no load.
    if (!name.empty() && image->getPictureName() != name)
        image->loadTexture(name, kind);
}

void showFrame(engine::ImageView* image, std::string_view name)
{
    showPicture(image, name, engine::PictureKind::Frame);
}
void showFile(engine::ImageView* image, std::string_view name) { showPicture(image, name, engine::PictureKind::File); }
