/*
 * Answers a script's questions about the country war and moves the map on its behalf. Some table
 * entries lead straight to CommonHosting; the others read the shared war and player data, the map,
 * or a panel that is open at the time. Nothing is kept between calls, so an answer holds only for
 * the moment of asking. The slot searches start from the city of the city panel or from the open
 * slot panel, and answer -1 when they find nothing.
 */
#include "Game/Assistance/Script/LuaLibCountryWar.h"

#include "Game/Assistance/Hosting/CommonHosting.h"
#include "Game/Assistance/HostingManager.h"
#include "Game/Data/Columns.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/BattlePanel/UiBattleWatchPanel.h"
#include "Game/Ui/CountryWarCityPanel/CityRules.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotPanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarResource.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMap.h"
#include "engine/action/Action.h"
#include "engine/loop/Director.h"

void LuaLibCountryWar::registerLib(KLuaScript* script)
{
    using lua::native;
    // The key isDefindAble differs in spelling from the function behind it. Scripts know only the
    // key, so it cannot be changed here alone.
    static constexpr TLua_Funcs kFunctions[] = {
        { "getCountryWarState", native<getCountryWarState> },
        { "getGatherablePointId", native<getGatherablePointId> },
        { "isPlayerGatherable", native<CommonHosting::isPlayerCityHerosEncamp> },
        { "getGatherCitySetOffItemIndex", native<CommonHosting::getGatherCitySetOffItemIndex> },
        { "fastMoveAndSelectResPoint", native<fastMoveAndSelectResPoint> },
        { "fastMoveAndSelectCity", native<fastMoveAndSelectCity> },
        { "isResPointInCameraCenter", native<isResPointInCameraCenter> },
        { "isCityInCameraCenter", native<isCityInCameraCenter> },
        { "getDevelopableCity", native<CommonHosting::getDevelopableCity> },
        { "getDestroyableCity", native<CommonHosting::getDestroyableCity> },
        { "getDevelopAwardRecvCity", native<CommonHosting::getDevelopAwardRecvCity> },
        { "isCitySelfCamp", native<CommonHosting::isCitySelfCamp> },
        { "getCityIdOfCityPanel", native<CommonHosting::getCityIdOfCityPanel> },
        { "getCityIdOfCityBuildPanel", native<getCityIdOfCityBuildPanel> },
        { "getCityIdOfCaptureBattle", native<getCityIdOfCaptureBattle> },
        { "findInspirableCountryWarBattle", native<findInspirableCountryWarBattle> },
        { "findBattleSlotInCityPanel", native<findBattleSlotInCityPanel> },
        { "getBattleSlotNameInCityPanel", native<getBattleSlotNameInCityPanel> },
        { "getCitySlotPanelSlotId", native<getCitySlotPanelSlotId> },
        { "isCitySlotPanelBattling", native<isCitySlotPanelBattling> },
        { "isDefindAble", native<isDefendAble> },
        { "findDefendCityId", native<findDefendCityId> },
        { "isWatchBattleInspirable", native<isWatchBattleInspirable> },
        { "isWatchBattleSupportable", native<isWatchBattleSupportable> },
    };
    registerAll(script, kFunctions);
}

// Wrapped as lua::Integer so that the script sees 3 and not 3.0, which matters once the number is
// joined into a text.
lua::Integer LuaLibCountryWar::getCountryWarState() { return { player().getCountryWarState() }; }

std::variant<lua::Integer, int> LuaLibCountryWar::getGatherablePointId()
{
    // The refusal leaves as a plain int and so reaches Lua as -1.0, while a point id arrives as an
    // integer. Comparing with -1 works for both, but as texts they differ.
    if (!CountryManager::getInstance()->isCountryWarStateGatherable(false))
        return -1;
    return lua::Integer { countryWar().getGatherablePointId() };
}

bool LuaLibCountryWar::isDefendAble()
{
    // The comparison is strict: with a limit of 2, one defence under way leaves room for another
    // (1 < 2), and two do not.
    return countryWar().ownDefences.getCount() < truncate(player().getTotalAttribute(kTotalDefendLimit));
}

int LuaLibCountryWar::findDefendCityId() { return countryWar().getDefendCityIdByBattle(); }

// --- The map

void LuaLibCountryWar::fastMoveAndSelectResPoint(int pointId, bool showMarker, bool select, float delay)
{
    war::map().fastMoveToResPoint(pointId, showMarker);
    // Captures the id and not the button, which is searched for only when the delay ends. So no
    // pointer to a map node is held during the wait.
    const auto tap = [pointId] {
        HostingManager::getInstance()->simulateWidgetClickEvent(CommonHosting::findResPointButton(pointId));
    };
    if (select)
        engine::Director::getInstance()->getRunningScene()->runAction(
            engine::sequence(engine::delay(delay), engine::call(tap)));
}

void LuaLibCountryWar::fastMoveAndSelectCity(int cityId, bool showMarker, bool select, float delay)
{
    CommonHosting::fastMoveAndSelectCity(cityId, showMarker, select, delay);
}

// Tests only the node's own origin, not its size, so a large node can pass while part of it lies
// nearer to an edge. A missing node counts as not on screen.
static bool isWellOnScreen(const engine::Node* node, int margin)
{
    if (!node)
        return false;
    const engine::Vec2 origin = node->toWorldSpace({ 0, 0 });
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    // The smallest of the four distances to the edges decides. In a window of 1000 by 600, an
    // origin at (300, 250) has the distances 300, 250, 700 and 350, so it passes a margin of 200
    // but not one of 250. Off the screen a distance is negative, which fails for a margin of 0 or
    // more.
    return std::min({ origin.x, origin.y, window.width - origin.x, window.height - origin.y })
        > static_cast<float>(margin);
}

bool LuaLibCountryWar::isResPointInCameraCenter(int pointId, int margin)
{
    // It takes two steps: the point id leads to an index and so to the record, whose resourceId is
    // what the map knows the point by. Passing pointId to the map would look up something else.
    const ResourcePoint* point
        = countryWar().resourcePoints.getByIndex(countryWar().getResourcePointIndexByPointId(pointId));
    return point && isWellOnScreen(war::map().getCoutnryResPointById(point->resourceId), margin);
}

bool LuaLibCountryWar::isCityInCameraCenter(int cityId, int margin)
{
    return isWellOnScreen(war::map().getCountryWarCityButton(cityId), margin);
}

// --- A city and its slots

std::pair<int, int> LuaLibCountryWar::getCityIdOfCaptureBattle()
{
    return { countryWar().currentCityId, countryWar().currentSlot };
}

int LuaLibCountryWar::findBattleSlotInCityPanel()
{
    // An unknown city gives the same -1 as a city without a fight, so a script cannot tell the two
    // apart.
    const S2CCountryCityInfo* city = countryWar().getCountryCityInfoByCityId(CommonHosting::getCityIdOfCityPanel());
    if (!city)
        return -1;
    const auto slots = war::slotsOf(*city);
    // The first fighting slot wins, and its distance from the start is the answer: the third slot
    // gives 2. A script must add 1 before passing it to getBattleSlotNameInCityPanel.
    const auto fought = std::ranges::find(slots, kSlotFighting, &CountrySlot::slotState);
    return fought == slots.end() ? -1 : static_cast<int>(fought - slots.begin());
}

std::string LuaLibCountryWar::getBattleSlotNameInCityPanel(int slot)
{
    return CommonHosting::getSlotButtonPath(CommonHosting::getCityIdOfCityPanel(), slot);
}

// A copy of what the open slot panel shows, or nothing when that panel is not open, so callers can
// tell a closed panel from a slot.
static std::optional<S2CCountrySlotInfo> findShownSlot()
{
    const auto* panel = findOpenPanel<UiCountryWarCitySlotPanel>();
    if (!panel)
        return std::nullopt;
    S2CCountrySlotInfo slot {};
    panel->getBindSlotInfo(slot);
    return slot;
}

std::pair<int, int> LuaLibCountryWar::getCitySlotPanelSlotId()
{
    const auto slot = findShownSlot();
    return { slot ? slot->cityId : -1, slot ? slot->slotId : -1 };
}

std::pair<bool, bool> LuaLibCountryWar::isCitySlotPanelBattling()
{
    const auto slot = findShownSlot();
    if (!slot)
        return { false, false };
    // The second value depends on who holds the slot, whether or not it is fought over. Two false
    // values may also mean a closed panel; getCitySlotPanelSlotId answers -1 in that case.
    return { slot->slotState == kSlotFighting, CountryManager::getInstance()->isMyCountryCamp(slot->holderCamp) };
}

// --- A watched battle

static const UiBattleWatchPanel* watchPanel()
{
    return UiManager::getInstance()->getUi<UiBattleWatchPanel>(kUiBattleWatchPanel);
}

// The panel is fetched anew for each test, and without one the answer is false before anything is
// asked of it.
bool LuaLibCountryWar::isWatchBattleInspirable() { return watchPanel() && watchPanel()->isInspirable(); }
bool LuaLibCountryWar::isWatchBattleSupportable() { return watchPanel() && watchPanel()->isSupportable(); }
