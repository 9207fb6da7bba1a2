/*
 * Answers what screens ask about currencies, resources and awards, and builds the paths of
 * pictures. A pair of economy type and kind is the key to the first part: it selects a config row,
 * an icon or a warning, and checkPlayerRes compares the player's amount for it with a need. The
 * picture methods wrap a base name in folder and suffix, or take a portrait's name from a config
 * row. They only put names together and don't look whether such a file exists.
 */
#include "Game/Runtime/HelperUtils.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "engine/widget/ImageView.h"

#include <algorithm>

static constexpr int kGoods = 1; // economy types
static constexpr int kArmy = 2;

// --- Currencies and resources ---

const MoneyConfig* HelperUtils::getMoneyConfigByEconomyType(int type, int kind)
{
    return findConfig<MoneyConfig>(type, kind);
}

std::string HelperUtils::getEconomyTypeName(int type, int kind)
{
    const MoneyConfig* money = getMoneyConfigByEconomyType(type, kind);
    return money ? money->moneyname : "";
}

std::string HelperUtils::getEconomyTypeBriefIconName(int type, int kind)
{
    static constexpr const char* kIcons[] = { "TongQian", "wood", "stone", "mine" }; // from kind 2 on
    if (type == kArmy && kind == 0)
        return "common/TY_icon_forge.png";
    // The bounds must match the array: kind 4 reads entry 2 and gives "common/TY_icon_stone.png".
    // A further name needs a wider range here.
    if (type == kGoods && kind >= 2 && kind <= 5)
        return std::string("common/TY_icon_") + kIcons[kind - 2] + ".png";
    return {};
}

enum IconSize { kSmall, kMiddle, kBig };

// A picture name for one type and kind, valid for the sizes from `smallest` to `biggest`, both
// included. The range serves kinds that have pictures in some sizes only, or under another name in
// each size.
struct EconomyIcon {
    int type;
    int kind;
    const char* name;
    IconSize smallest = kSmall;
    IconSize biggest = kBig;
};

// The first fitting row wins, so rows of the same pair must not overlap in size. Goods of kind 20
// have two: size 0 finds "LiangCao", size 1 "JunLiang", and size 2 nothing.
static constexpr EconomyIcon kIcons[] = {
    { kGoods, 1, "JinDing" },
    { kGoods, 2, "TongQian" },
    { kGoods, 3, "MuChai" },
    { kGoods, 4, "ShiChai" },
    { kGoods, 5, "TieKuang" },
    { kGoods, 6, "WuXun" },
    { kGoods, 7, "RongYu" },
    { kGoods, 8, "Juntuanbi" },
    { kGoods, 9, "JunLing" },
    { kGoods, 11, "JHuFu" },
    { kGoods, 12, "ShengWang" },
    { kGoods, 13, "JunGong" },
    { kGoods, 14, "VIP" },
    { kGoods, 15, "TianFu" },
    { kGoods, 17, "JadeBi", kSmall, kSmall },
    { kGoods, 19, "Jia", kSmall, kMiddle },
    { kGoods, 20, "LiangCao", kSmall, kSmall },
    { kGoods, 20, "JunLiang", kMiddle, kMiddle },
    { kGoods, 23, "ZiJin" },
    { kArmy, 0, "JunLiang" },
    { kArmy, 1, "Jia" },
};

void HelperUtils::setImageIconByRes(int type, int kind, engine::ImageView* image, int size)
{
    static constexpr const char* kSizes[] = { "Small", "Middle", "Big" };
    // This takes effect even when no icon is found below and the picture stays.
    image->ignoreContentAdaptWithSize(true);
    const auto* icon = std::ranges::find_if(kIcons, [=](const EconomyIcon& candidate) {
        return candidate.type == type && candidate.kind == kind && size >= candidate.smallest
            && size <= candidate.biggest;
    });
    // A size outside 0 to 2 fits no row, so it can't reach `kSizes` as an index. Goods of kind 19
    // in size 1 load "common/TY_Res_Jia_Middle.png".
    if (icon != std::end(kIcons))
        image->loadTexture(
            std::string("common/TY_Res_") + icon->name + "_" + kSizes[size] + ".png", engine::PictureKind::Frame);
}

bool HelperUtils::checkPlayerRes(int type, int kind, int need, bool warn)
{
    // Each kind with the id of the text that says it is lacking. A kind must be listed here to be
    // checked against the player at all.
    static constexpr struct {
        int kind, text;
    } kNotEnough[] = { { 0, 113 }, { 1, 19 }, { 2, 18 }, { 3, 128 }, { 4, 129 }, { 5, 130 }, { 6, 22 }, { 7, 23 },
        { 8, 25 }, { 9, 96 }, { 11, 21 }, { 13, 24 }, { 17, 1379 } };
    const auto* known = std::ranges::find(kNotEnough, kind, [](const auto& entry) { return entry.kind; });
    // Kind 0 means the same store under both types; the other kinds count for goods only.
    const bool isForage = kind == 0 && (type == kGoods || type == kArmy);
    // For a pair that isn't handled, any need from 0 up counts as not met, and no tip appears even
    // when `warn` is set.
    if (known == std::end(kNotEnough) || (type != kGoods && !isForage))
        return need < 0;
    // Forage is kept among the resources, the rest among the economy values, hence the two
    // getters.
    const int amount = isForage ? player().getResourceByType(kForage) : player().getEconomyByType(type, kind);
    if (amount < need && warn)
        showMessageWarn(known->text);
    return amount >= need;
}

bool HelperUtils::mergeReward(AwardExtEntry& into, const AwardExtEntry& other)
{
    // The types are equal by the time the range is tested, so testing one side is enough. On
    // false, `into` is unchanged.
    if (into.type != other.type || into.type < 1 || into.type > 22 || into.awardId != other.awardId)
        return false;
    into.count += other.count;
    return true;
}

std::string HelperUtils::getNationDevelopImgName(int value)
{
    // The steps are 0 and below, 1 to 49, 50 to 99, and 100 and above: 49 shows picture "50", and
    // 50 already shows "60".
    const char* step = value <= 0 ? "0" : value < 50 ? "50" : value < 100 ? "60" : "100";
    return std::string("nation/Nation_img_develop_") + step + ".png";
}

// --- Pictures ---

std::string HelperUtils::getCircleHead(const std::string& name) { return "image/heroCircleHead/" + name + "_Y.png"; }
std::string HelperUtils::getRectHead(const std::string& name) { return "image/heroRectangeHead/" + name + "_F.png"; }
std::string HelperUtils::getRectPortrait(const std::string& name) { return "image/hero/" + name + ".png"; }
std::string HelperUtils::getStoryPortrait(const std::string& name) { return "image/heroStory/" + name + "_J.png"; }
std::string HelperUtils::getDragonbonesSkel(const std::string& name)
{
    return "dragonbones/hero/" + name + "_ske.json";
}
std::string HelperUtils::getDragonbonesAtalas(const std::string& name)
{
    return "dragonbones/hero/" + name + "_tex.json";
}
// Unlike the pictures above, this name and the one of getPNGResName get no folder.
std::string HelperUtils::getHeroName(const std::string& name) { return name + "_N.png"; }
std::string HelperUtils::getRectItemIcon(const std::string& name) { return "image/item/" + name + "_F.png"; }
std::string HelperUtils::getPNGResName(const std::string& name) { return name + ".png"; }

// The member pointer picks the column, so the four getters below share one lookup and its empty
// answer for an unknown id.
static std::string portrait(int id, std::string PeeragePortraitConfig::* picture)
{
    const auto* config = findConfig<PeeragePortraitConfig>(id);
    return config ? config->*picture : "";
}

std::string HelperUtils::getPlayerPortraitF(int id) { return portrait(id, &PeeragePortraitConfig::iconF); }
std::string HelperUtils::getPlayerPortraitY(int id) { return portrait(id, &PeeragePortraitConfig::iconY); }
std::string HelperUtils::getPlayerPortraitH(int id) { return portrait(id, &PeeragePortraitConfig::iconH); }
std::string HelperUtils::getPlayerPortraitR(int id)
{
    // From id 6 on this reads the same column as getPlayerPortraitH, so both give the same picture
    // there.
    return portrait(id, id < 6 ? &PeeragePortraitConfig::iconR : &PeeragePortraitConfig::iconH);
}
