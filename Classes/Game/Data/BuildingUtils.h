#pragma once

#include "engine/Forward.h"

#include <string>
#include <utility>

/// How setStateAttr writes a value; any other value than 0 is a percentage.
enum state_attribute_value_type : int { state_attribute_value_type_number = 0, state_attribute_value_type_percent = 1 };
enum state_attribute_symbol : int {
    state_attribute_symbol_none = 0,
    state_attribute_symbol_plus = 1,
    state_attribute_symbol_minus = 2,
};

/// What the buildings of the home city take, produce and hold, with the player's bonuses. Times are whole seconds.
class BuildingUtils {
public:
    static bool isMultipleBuildingType(int type);
    static bool isBarrackBuilding(int type) { return type == 8; }
    static int calculateSoldierKind(int type) { return type >= 8 && type <= 11 ? type - 7 : -1; }
    static void clearAllBuildingsUi();

    // How long work really takes.
    static int calculateUpgradeRealTime(int type, int level);
    /// `baseTime` stays as it was when the subject has no next level.
    static int calculateStudyRealTime(int subject, int level, int& baseTime);
    static int calculateHealConsumeTime(int soldiers);
    static int calculateBarrackTrainTime(int soldiers);

    // Gold for finishing work at once.
    static int calculateHealQuickGold(int seconds);
    static int calculateTrainQuickGold(int seconds);
    static int calculateBuildingLeveQuickGold(int seconds);
    static int calculateResearchQuickGold(int seconds);
    static bool isWorkFree(int seconds);

    // Produce and storage. Texts are "base + bonus".
    static std::string calculateResourceProducePerhour(int type, int station);
    static std::string calculateResourceTotalProducePerhour(int type);
    static std::string calculateResourceCapcity(int type, int station);
    static int calculateResourceTotalCapcity(int type);
    static int calculateResourceCapacity(int produceType, int kind);
    static int calculateResourceCapacity(int buildingId);
    static float calculateProducePlus(int produceType, int kind);
    /// What waits in all buildings of this one's type, and the limit of the store; 0 for none.
    static void calculateResourceProducce(int buildingId, int& produce, int& capacity);
    /// Asks first when the store can't hold all of it.
    static void tryCollectBuildingProduce(int buildingId);

    static int getForageCapcity() { return 50'000'000; }
    static int getBarrackCapcity() { return 1'000'000; }
    static int getHospitalCapacity();
    static int getBarrackMaxTrain();

    // Running work: its state (0 none, 1 running, 2 finished) and the seconds left; a percentage is -1 without work.
    static std::pair<int, int> getBarrackTrainInfo();
    static std::pair<int, int> getBarrackHealInfo();
    static int getBarrackTrainLeftTime();
    static int getHospitalHealLeftTime();
    static int getBuildingUpgradeLeftTime();
    static int getBarrackTrainCount();
    static float getBarrackTrainPercent();
    static float getHospitalHealPercent();
    static float getBuildingUpgradePercent();

    // Texts and pictures of effects. Without the records nothing is written.
    static void setStateAttr(engine::Text* text, state_attribute_value_type type, const std::string& name, int value,
        state_attribute_symbol symbol);
    static void setStateAttr(
        engine::Text* text, state_attribute_value_type type, int value, state_attribute_symbol symbol);
    static void setBuildingEffectValue(engine::Text* name, engine::Text* value, int effectType, int amount);
    static void setBuildingEffectIcon(engine::ImageView* image, int effectType);
    /// Slots are 0 and 1.
    static void setBuildingEffectUpgradeValue(engine::Text* name, engine::Text* current, engine::Text* next, int type,
        int level, int effectSlot, int valueSlot);
    static void setBuildingEffectUpgradeStrength(
        engine::Text* label, engine::Text* current, engine::Text* next, int type, int level);
    static void setBuildingEffectUpgradeProduce(
        engine::Text* title, engine::Text* current, engine::Text* next, int type, int level);
    static void setBuildingStrengthValue(engine::Text* label, engine::Text* value, int strength);
    static std::string getBuildingEffectValueTitle(int isPercent, float value, int symbol);
    static std::string getBuildingProduceTitle(int economyType, int kind);
};
