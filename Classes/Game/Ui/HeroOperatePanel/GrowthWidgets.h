#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/HeroOperatePanel/GrowthRules.h"

#include <optional>

// What the level-up and advance pages of heroes and of items show alike.

class UiResourceItemNode;
struct TextValue;

inline constexpr int kLevelUpSound = 1125;
inline constexpr int kAdvanceSound = 1126;
inline constexpr int kHighestFrame = 5; // of a page's layout, for what cannot grow further
inline constexpr const char* kSlotEffectLayout = "ui/common/levelUpAndAdavnceEffectitem.csb";

/// The sign over an empty slot for which the list has something.
void blinkHint(engine::Node* hint, bool isOn);
/// Colours the needed follower level, too.
void showFollowerNeed(engine::Text* label, int neededLevel);
void showCopperAndGold(UiResourceItemNode* strip);
/// Fills a label of a group whose names repeat from group to group; one that it lacks is left out.
void setTextBelow(engine::Node* group, std::string_view name, const TextValue& value);
/// The id that lies a step from another in a list; the arrows then show where one can go from there. Nothing, and the
/// arrows stay as they are, when either is outside of the list.
std::optional<int> walkWithArrows(
    std::span<const int> ids, int fromId, int step, engine::Node* previous, engine::Node* next);

// Each tells the player what lacks.
bool requireCopper(int cost);
bool requireFollowerLevel(int neededLevel);

/// The experience and the cost of the chosen materials, with the effects of a level-up. It is bound to a page's root.
class UiExperienceGauge : public UiBindComponent {
public:
    void onInit() override;
    void showForecast(const LevelForecast& forecast);
    void empty();
    /// On the bar and on the filled slots. While they glow, `afterwards` runs.
    void playEffects(const std::array<int, kMaterialSlots>& slotIds, std::function<void()> afterwards);

private:
    engine::Text* txtExperience = nullptr;
    engine::Text* txtCost = nullptr;
    engine::LoadingBar* bar = nullptr;
    UiBindComponent* barEffect = nullptr;
    std::array<UiBindComponent*, kMaterialSlots> slotEffects {};
};
