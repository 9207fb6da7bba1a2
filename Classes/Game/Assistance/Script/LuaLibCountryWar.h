#pragma once

#include "Game/Assistance/Script/KLuaLib.h"
#include "Game/Assistance/Script/LuaValues.h"

/// What a script may ask about the war, and its ways across the world map. The searches are those of auto-play.
class LuaLibCountryWar : public KLuaLib {
public:
    void registerLib(KLuaScript* script) override;

private:
    static lua::Integer getCountryWarState();
    static std::variant<lua::Integer, int> getGatherablePointId();
    static bool isDefendAble();
    static int findDefendCityId();

    /// Moves the camera; with `select` the place is tapped after the delay.
    static void fastMoveAndSelectResPoint(int pointId, bool showMarker, bool select, float delay);
    static void fastMoveAndSelectCity(int cityId, bool showMarker, bool select, float delay);
    /// Whether it is further than the margin from every edge of the screen.
    static bool isResPointInCameraCenter(int pointId, int margin);
    static bool isCityInCameraCenter(int cityId, int margin);

    // A pair of numbers is a city and a slot.
    static int getCityIdOfCityBuildPanel() { return -1; } // there is no such panel
    static std::pair<int, int> getCityIdOfCaptureBattle();
    static std::pair<int, int> findInspirableCountryWarBattle() { return { -1, -1 }; }
    static int findBattleSlotInCityPanel(); // counts from 0
    static std::string getBattleSlotNameInCityPanel(int slot); // counts from 1
    static std::pair<int, int> getCitySlotPanelSlotId();
    /// Whether it is fought over, and whether it is the own country's or nobody's.
    static std::pair<bool, bool> isCitySlotPanelBattling();
    static bool isWatchBattleInspirable();
    static bool isWatchBattleSupportable();
};
