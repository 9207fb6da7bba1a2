/*
 * Plays the hit numbers and skill banners that rise over the board for one clip. A label goes
 * through build, which takes an animation and fills it in, then activate, which plays it, and ends
 * in displayDidFinish. The order matters, since activate without an animation ends the label at
 * once.
 */
#include "Game/Battle/FloatingLabels.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/TimelineAnimationNode.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

static constexpr int kNumberAnimation = 3, kBannerAnimation = 4;

static constexpr struct {
    engine::Color color;
    int leastPercent; // of its size; up to ten more by chance
} kNumberStyles[] = { { { 255, 84, 100 }, 50 }, { { 238, 232, 73 }, 100 }, { { 47, 243, 72 }, 100 } }; // by type

static bool isNumberType(int type) { return type >= 0 && type < std::ssize(kNumberStyles); }

// A label that still has its animation keeps it; only a cleared one draws from the pool.
void FloatingLabel::begin(engine::Vec2 point, int animationId)
{
    status = kShowing;
    setPosition(point);
    if (!animation)
        initAniamtion(animationId);
}

void FloatingLabel::displayDidFinish()
{
    status = kFree;
    clear();
    // Comes last, because leaving the parent may release the last reference to this label.
    removeFromParent();
}

void BloodTips::build(engine::Vec2 point, int value, int, int tipType)
{
    begin(point, kNumberAnimation);
    type = tipType;
    auto* text = find<engine::BitmapText>("txt_hurt");
    if (!text)
        return;
    // Negative values bring their own sign, so -35 stays "-35", while 35 becomes "+35" and 0
    // becomes "+0".
    text->setString(value < 0 ? std::to_string(value) : "+" + std::to_string(value));
    if (!isNumberType(type))
        return;
    const auto& style = kNumberStyles[type];
    // For type 0 a draw of 54 gives a scale of 0.54.
    animation->setScale(static_cast<float>(HelperUtils::Random(style.leastPercent, style.leastPercent + 10)) / 100);
    text->setColor(style.color);
}

void BloodTips::activate()
{
    const auto* timeline = dynamic_cast<TimelineAnimationNode*>(animation.get());
    // With no clip to play, no callback would ever end the label, so it ends here.
    if (!timeline || timeline->getAnimationCount() == 0)
        return displayDidFinish();
    const int choice = HelperUtils::Random(0, timeline->getAnimationCount() - 1);
    if (isNumberType(type))
        playAnimationOnce("animation" + std::to_string(choice), [this] { displayDidFinish(); });
}

void SkillName::build(engine::Vec2 point, int skillId, int kind)
{
    begin(point, kBannerAnimation);
    const auto* skill = findConfig<HeroSkillConfig>(skillId);
    auto* icon = find<engine::ImageView>("icon");
    if (!icon)
        return;
    icon->setVisible(skill && (kind == 1 || kind == 2)); // or it would show the banner of its last use
    if (!icon->isVisible())
        return;
    icon->ignoreContentAdaptWithSize(true);
    icon->loadTexture(kind == 1 ? skill->icon : skill->icon2, engine::PictureKind::Frame);
}

void SkillName::activate()
{
    if (!animation)
        return displayDidFinish();
    animation->play(false, 0);
    animation->setAnimationCallBackFunc([this] { displayDidFinish(); });
}
