/*
 * Shows a looping animation with a mask picture that can be exchanged to mark different kinds of
 * ground.
 */
#include "Game/Battle/SkillRange.h"

#include "engine/widget/ImageView.h"

static constexpr int kRangeAnimation = 2;
// Indexed by MaskType, so the order must follow that enum.
static constexpr const char* kMaskFrames[] = { "TYZD_Mask_Skill_Self.png", "TYZD_Mask_Skill_Ally.png",
    "TYZD_Mask_Skill_Enemy.png", "TYZD_Mask_Skill_Range.png" };

bool SkillRange::init()
{
    initAniamtion(kRangeAnimation);
    maskImage = find<engine::ImageView>("img_skillrange");
    // Lets the image take the size of whichever picture is loaded.
    if (maskImage)
        maskImage->ignoreContentAdaptWithSize(true);
    pulse();
    return true;
}

void SkillRange::pulse()
{
    if (animation)
        animation->playWithName("animation0", true, true, 1);
}

void SkillRange::setMaskType(int type)
{
    if (maskImage && type >= 0 && type < std::ssize(kMaskFrames))
        maskImage->loadTexture(kMaskFrames[type], engine::PictureKind::Frame);
}
