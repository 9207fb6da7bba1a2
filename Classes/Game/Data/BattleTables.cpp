/*
 * Loads the tables behind a battle: soldiers, their skills, missiles, buffers, animations and
 * enemy portraits. Each column list maps CSV names to members and readColumns fills the record
 * from it. Two types do more after reading: SoldierConfig builds its id from kind and rank, and
 * AnimationTemplate replaces an unusable scale.
 */
#include "Game/Data/BattleTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

// Nothing below reads this object; its type list names the record types of these tables.
static const ConfigClasses<SoldierConfig, SoldierSkillConfig, SoldierLevelScaleConfig, TroopBufferConfig, MissileConfig,
    AnimationTemplate, AnimationClipConfig, EnemyMaskConfig>
    kRegistered;

// Type goes into a member of its own and not into the id, unlike in most lists below. Kind and
// Rank carry a -1, so they are stored one below their cells.
static constexpr Column<SoldierConfig> kSoldierColumns[] = {
    { "Type", &SoldierConfig::type },
    { "Name", &SoldierConfig::name },
    { "Portrait", &SoldierConfig::portrait },
    { "WuQi", &SoldierConfig::wuQi },
    { "WuQiIcon", &SoldierConfig::wuQiIcon },
    { "TouKui", &SoldierConfig::touKui },
    { "TouKuiIcon", &SoldierConfig::touKuiIcon },
    { "KuiJia", &SoldierConfig::kuiJia },
    { "KuiJiaIcon", &SoldierConfig::kuiJiaIcon },
    { "Kind", &SoldierConfig::kind, -1 },
    { "SkillType", &SoldierConfig::skillType },
    { "Rank", &SoldierConfig::rank, -1 },
    { "HP", &SoldierConfig::hp },
    { "Count", &SoldierConfig::count },
    { "Speed", &SoldierConfig::speed },
    { "Range", &SoldierConfig::range },
    { "AP1", &SoldierConfig::ap1 },
    { "AP2", &SoldierConfig::ap2 },
    { "APClass", &SoldierConfig::apClass },
    { "AR0", &SoldierConfig::ar0 },
    { "AR1", &SoldierConfig::ar1 },
    { "AR2", &SoldierConfig::ar2 },
    { "AR3", &SoldierConfig::ar3 },
    { "AnimationID", &SoldierConfig::animationID },
};

void SoldierConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kSoldierColumns, *csv, row);
    // Uses the stored values, after the shift: cells of 3 for Kind and 2 for Rank are stored as 2
    // and 1 and give 2 + 10'000 = 10'002. TroopContainer finds its soldiers by this pair with rank
    // 1. It has to follow readColumns, and kind must stay below 10'000 or ids of different ranks
    // would collide.
    id = kind + rank * 10'000;
}

// Type is the id here, and it is what a soldier's skillType is looked up by when a troop is
// obtained. A soldier whose skill has no row therefore yields no troop.
static constexpr Column<SoldierSkillConfig> kSoldierSkillColumns[] = {
    { "Type", &SoldierSkillConfig::id },
    { "Name", &SoldierSkillConfig::name },
    { "Desc", &SoldierSkillConfig::desc },
    { "Style", &SoldierSkillConfig::style },
    { "MissileType", &SoldierSkillConfig::missileType },
    { "PrepareTime", &SoldierSkillConfig::prepareTime },
    { "Cooldown", &SoldierSkillConfig::cooldown },
};

void SoldierSkillConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kSoldierSkillColumns, *csv, row); }

// The level itself is the id, so the scales of a level are found without a search.
static constexpr Column<SoldierLevelScaleConfig> kSoldierLevelScaleColumns[] = {
    { "Level", &SoldierLevelScaleConfig::id },
    { "FlagScale", &SoldierLevelScaleConfig::flagScale },
    { "SoldierScale", &SoldierLevelScaleConfig::soldierScale },
};

void SoldierLevelScaleConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kSoldierLevelScaleColumns, *csv, row);
}

// EffectPos is a single cell that holds a whole list; bracketList takes it apart into effectPos,
// where the entries around it read one value each.
static constexpr Column<TroopBufferConfig> kTroopBufferColumns[] = {
    { "Type", &TroopBufferConfig::id },
    { "Nature", &TroopBufferConfig::nature },
    { "AnimationUp", &TroopBufferConfig::animationUp },
    { "AnimationDown", &TroopBufferConfig::animationDown },
    bracketList<&TroopBufferConfig::effectPos>("EffectPos"),
};

void TroopBufferConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kTroopBufferColumns, *csv, row); }

// Speed, gravity and offsets are kept as read; nothing is corrected or checked after loading,
// unlike the scale of AnimationTemplate.
static constexpr Column<MissileConfig> kMissileColumns[] = {
    { "Type", &MissileConfig::id },
    { "Name", &MissileConfig::name },
    { "FlyStyle", &MissileConfig::flyStyle },
    { "Speed", &MissileConfig::speed },
    { "Gravity", &MissileConfig::gravity },
    { "OffsetX", &MissileConfig::offsetX },
    { "OffsetY", &MissileConfig::offsetY },
    { "AnimationID", &MissileConfig::animationID },
    { "BombAnimationID", &MissileConfig::bombAnimationID },
    { "AnimationName", &MissileConfig::animationName },
};

void MissileConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kMissileColumns, *csv, row); }

// Clips is one cell with several entries, split by barList and not spread over numbered columns as
// a series would be.
static constexpr Column<AnimationTemplate> kAnimationTemplateColumns[] = {
    { "TypeID", &AnimationTemplate::id },
    { "Type", &AnimationTemplate::type },
    { "File", &AnimationTemplate::file },
    { "ImageFile", &AnimationTemplate::imageFile },
    { "SoundID", &AnimationTemplate::soundID },
    { "Scale", &AnimationTemplate::scale },
    barList<&AnimationTemplate::clips>("Clips"),
    { "AnimationName", &AnimationTemplate::animationName },
    { "SpecialEffect", &AnimationTemplate::specialEffect },
    { "Additive", &AnimationTemplate::additive },
};

void AnimationTemplate::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kAnimationTemplateColumns, *csv, row);
    // Zero and negative scales become 1, so the animation is shown at its plain size and not
    // vanished or mirrored; 0.5 stays 0.5. Written as a negation, the test also catches NaN, which
    // `scale <= 0` would let through.
    if (!(scale > 0))
        scale = 1;
}

static constexpr Column<AnimationClipConfig> kAnimationClipColumns[] = {
    { "Type", &AnimationClipConfig::id },
    { "AliasName", &AnimationClipConfig::aliasName },
    { "Prefix", &AnimationClipConfig::prefix },
    { "Frame", &AnimationClipConfig::frame },
    { "Delay", &AnimationClipConfig::delay },
    { "ShakeDelay", &AnimationClipConfig::shakeDelay },
};

void AnimationClipConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kAnimationClipColumns, *csv, row);
}

// The Portrait column is read five times: once as it stands and four times through a path pattern.
// A cell of "abc" gives the portrait "abc" and the circleHead "image/heroCircleHead/abc_Y.png". A
// new portrait therefore needs one cell but an image in each of the four folders.
static constexpr Column<EnemyMaskConfig> kEnemyMaskColumns[] = {
    { "Type", &EnemyMaskConfig::id },
    { "Name", &EnemyMaskConfig::name },
    { "Portrait", &EnemyMaskConfig::portrait },
    { "Portrait", &EnemyMaskConfig::rectangleHead, "image/heroRectangeHead/%s_F.png" },
    { "Portrait", &EnemyMaskConfig::fullPortrait, "image/hero/%s.png" },
    { "Portrait", &EnemyMaskConfig::storyPortrait, "image/heroStory/%s_J.png" },
    { "Portrait", &EnemyMaskConfig::circleHead, "image/heroCircleHead/%s_Y.png" },
    { "Desc", &EnemyMaskConfig::desc },
};

void EnemyMaskConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kEnemyMaskColumns, *csv, row); }
