/*
 * Turns the figures of a level-up or an advance into what a page displays, and compares needs with
 * what the player owns. The free functions keep no state: they write to the widgets handed in, or
 * warn the player and answer false. The gauge binds its widgets in onInit(), which has to run
 * before it is given a forecast or told to play its effects. A need that equals what the player
 * owns counts as met, both for the marked labels and for the two checks.
 */
#include "Game/Ui/HeroOperatePanel/GrowthWidgets.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static constexpr int kFollowersTooLowFormat = 584;
static constexpr float kBarSeconds = 0.2f;
static constexpr float kGlowSeconds = 0.2f;

void blinkHint(engine::Node* hint, bool isOn)
{
    hint->setVisible(isOn);
    // Without this, a second call would add another endless action that fights the first over the
    // opacity. When turned off, it ends the blinking.
    hint->stopAllActions();
    if (!isOn)
        return;
    // The sequence begins with a fade-in, so it starts from transparent. One round takes 0.2 + 2 +
    // 0.2 + 0.1 = 2.5 seconds.
    hint->setOpacity(0);
    hint->runAction(engine::repeatForever(
        engine::sequence(engine::fadeIn(0.2f), engine::delay(2), engine::fadeOut(0.2f), engine::delay(0.1f))));
}

void showFollowerNeed(engine::Text* label, int neededLevel)
{
    setText(label, formatText(kNeedsLevelFormat, neededLevel));
    markShortage(label, ownFollowerLevel() < neededLevel);
}

void showCopperAndGold(UiResourceItemNode* strip)
{
    strip->setResType(0, kAwardMoney, kCoins, true);
    strip->setResType(1, kAwardMoney, kGold, true);
}

void setTextBelow(engine::Node* group, std::string_view name, const TextValue& value)
{
    engine::Node* label = group->findByName(name);
    // A name that the group lacks gives null, which fails both casts, so nothing is written.
    if (auto* text = dynamic_cast<engine::Text*>(label))
        setText(text, value);
    else if (auto* bitmapText = dynamic_cast<engine::BitmapText*>(label))
        setText(bitmapText, value);
}

std::optional<int> walkWithArrows(
    std::span<const int> ids, int fromId, int step, engine::Node* previous, engine::Node* next)
{
    const auto from = std::ranges::find(ids, fromId);
    const auto target = from - ids.begin() + step;
    // An unknown id has to be tested by itself: with a step of -1 its target would be the last
    // index, which is in range. With ids 7, 8, 9, going from 8 by 1 gives target 2: the next arrow
    // hides and 9 is returned.
    if (from == ids.end() || target < 0 || target >= std::ssize(ids))
        return std::nullopt;
    previous->setVisible(target > 0);
    next->setVisible(target < std::ssize(ids) - 1);
    return ids[static_cast<size_t>(target)];
}

bool requireCopper(int cost)
{
    if (ownCopper() >= cost)
        return true;
    showMessageWarn(kNoCoinsText);
    return false;
}

bool requireFollowerLevel(int neededLevel)
{
    if (ownFollowerLevel() >= neededLevel)
        return true;
    showMessageWarnFormat(kFollowersTooLowFormat, neededLevel);
    return false;
}

void UiExperienceGauge::onInit()
{
    bind(txtExperience, "txt_exp_bar");
    bind(txtCost, "txt_coin");
    bind(bar, "exp_progress");
    bindPart(barEffect, "lvlup_effect_bar", "ui/common/levelUpAndAdavnceEffectbar.csb");
    bindParts(slotEffects, "item_effect_%d", 0, kSlotEffectLayout);
}

void UiExperienceGauge::showForecast(const LevelForecast& forecast)
{
    setText(txtExperience, formatted("%d/%d", forecast.experience, forecast.need));
    HelperUtils::doLoadingBarAction(
        bar, static_cast<float>(percentOf(forecast.experience, forecast.need)), kBarSeconds);
    setText(txtCost, forecast.cost);
    markShortage(txtCost, ownCopper() < forecast.cost);
}

void UiExperienceGauge::empty() { bar->setPercent(0); }

void UiExperienceGauge::playEffects(const std::array<int, kMaterialSlots>& slotIds, std::function<void()> afterwards)
{
    barEffect->playUiAnimation("animation_hero_lvlup", false);
    // Slots and ids run side by side; an empty slot has no id above 0 and does not glow.
    for (size_t slot = 0; slot < slotEffects.size(); ++slot)
        if (slotIds[slot] > 0)
            slotEffects[slot]->playUiAnimation("animation_hero_lvlup", false);
    HelperUtils::performFuntionDelay(getBoundNode(), std::move(afterwards), kGlowSeconds, 0);
}
