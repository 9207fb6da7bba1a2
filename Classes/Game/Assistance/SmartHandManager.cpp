/*
 * Decides whether an action of the country war can be done now and where, and keeps a stored count
 * of suggestions for each player and action type. The city tests rest on who holds a city and
 * which heroes camp there, read anew from the war handler and the hero bag at each call. The check
 * methods build on these tests or on the handler's own searches, fill in the caller's action and
 * return true when it applies. The object holds no state of its own, and -1 stands for no place.
 */
#include "Game/Assistance/SmartHandManager.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/World/City.h"
#include "Game/World/CountryManager.h"
#include "Game/World/RoadFounder.h"
#include "engine/store/Settings.h"

#include <unordered_set>

static constexpr int kMostSuggestions = 6; // among the client's init values

static int practiceCity() { return CountryManager::getInstance()->getMyPracticeCityID(); }
static int capitalOf(int camp) { return CountryManager::getInstance()->getCapitalCityID(camp); }

// --- How often

static std::string keyOf(int type) { return formatted("%d_%s_%d", player().role.playerId, "KEY_SMART_AI_TYPE", type); }

// The count lives in the settings under a key made of player and type: player 17 and type 2 read
// "17_KEY_SMART_AI_TYPE_2", so players on one device don't share counts.
int SmartHandManager::getTriggerTimes(int type) const { return engine::settings::getInt(keyOf(type)); }

void SmartHandManager::increaseTriggerTimes(int type)
{
    engine::settings::setInt(keyOf(type), getTriggerTimes(type) + 1);
    engine::settings::flush();
}

bool SmartHandManager::reachMaxTriggerTimes(int type) const
{
    // One limit serves all types, but it is compared with each type's own count. With a limit of
    // 3, the third increase makes this true.
    return getTriggerTimes(type) >= Figure::getInstance()->getClientInitValue(kMostSuggestions);
}

// --- Cities

/// A full team camps there, and so many of it have troops.
static bool hasHeroes(int cityId, int withTroops = kFullTeam)
{
    // Soldiers are counted only among the heroes encamped here, so ready never exceeds encamped.
    int encamped = 0, ready = 0;
    for (const HeroEntry& hero : heroBag().heroList)
        if (hero.state == kHeroEncamped && hero.cityId == cityId) {
            ++encamped;
            ready += hero.soldiers > 0 ? 1 : 0;
        }
    // The lookup makes unknown cities fail. isCityAttackable relies on that, as isOwn is false for
    // them too.
    return countryWar().getCountryCityByCityId(cityId) && encamped >= kFullTeam && ready >= withTroops;
}

static bool isOwn(int cityId)
{
    const CountryCity* city = countryWar().getCountryCityByCityId(cityId);
    return city && city->holderCamp == player().getCountryWarSide();
}

bool SmartHandManager::isCityDevelopable(int cityId) { return isOwn(cityId) && hasHeroes(cityId); }
// A full team must camp here as well, but a single hero with soldiers is enough; the same team
// fails isCityDevelopable.
bool SmartHandManager::isCityGarrasionable(int cityId) { return isOwn(cityId) && hasHeroes(cityId, 1); }
bool SmartHandManager::isCityAttackable(int cityId) { return !isOwn(cityId) && hasHeroes(cityId); }
bool SmartHandManager::isPrcaticeCityAttackable() { return hasHeroes(practiceCity()); }

bool SmartHandManager::isCityDispatchable(int cityId)
{
    std::unordered_set<int> camps;
    for (const HeroEntry& hero : heroBag().heroList)
        if (hero.state == kHeroEncamped && hero.cityId > 0)
            camps.insert(hero.cityId);
    if (camps.empty() || !countryWar().getCountryCityByCityId(cityId))
        return false;
    std::vector<City*> connected;
    RoadFounder::findAllConnectCitys(cityId, player().getCountryWarSide(), connected);
    // One camped hero in one connected city is enough; unlike in hasHeroes, neither his soldiers
    // nor a full team matter.
    return std::ranges::any_of(connected, [&camps](const City* city) { return camps.contains(city->id); });
}

int SmartHandManager::findFreeResourcePoint(int cityId, bool skipsOwnGatherings)
{
    // Free means state 0. With skipsOwnGatherings, a point listed in ownGatherings is passed over
    // even while its state is 0.
    for (const ResourcePoint& point : countryWar().resourcePoints)
        if (point.pointState == 0 && HelperUtils::convertResPointToCityId(point.pointId) == cityId
            && !(skipsOwnGatherings
                && std::ranges::count(countryWar().ownGatherings, point.pointId, &GatherInfo::pointId) > 0))
            return point.pointId;
    return -1;
}

int SmartHandManager::findFreeBanditPoint(int cityId)
{
    // The city of a bandit point comes from its config row, so a point without a row is passed
    // over.
    for (const BanditPoint& point : countryWar().banditPoints)
        if (const auto* place = findConfig<BanditPosConfig>(point.pointId);
            place && place->cityID == cityId && point.banditState == 0)
            return point.pointId;
    return -1;
}

/// Takes a point that was found.
static bool take(int found, int& pointId)
{
    // On failure the caller's value stays as it was and isn't set to -1, so the result must be
    // checked before pointId is used.
    if (found != -1)
        pointId = found;
    return found != -1;
}

bool SmartHandManager::isCityGatherable(int cityId, int& pointId)
{
    return hasHeroes(cityId) && take(findFreeResourcePoint(cityId, true), pointId);
}

bool SmartHandManager::isCityBanditAttackable(int cityId, int& pointId)
{
    return hasHeroes(cityId) && take(findFreeBanditPoint(cityId), pointId);
}

bool SmartHandManager::isBarbarianAttackable(int cityId)
{
    return hasHeroes(cityId) && findFreeBanditPoint(cityId) != -1;
}

/// These first, then all in the handler's order; -1 for none.
static int findDispatchableCity(int first, int second)
{
    for (const int cityId : { first, second })
        if (SmartHandManager::isCityDispatchable(cityId))
            return cityId;
    // Meets the two preferred cities again if the handler lists them, which can't change the
    // result.
    for (const CountryCity& city : countryWar().cities)
        if (SmartHandManager::isCityDispatchable(city.cityId))
            return city.cityId;
    return -1;
}

// --- Actions

static void setType(SmartHandAction& action, int type)
{
    action.type = type;
    // targetId is left alone here; each check sets it or leaves the caller's value.
    action.secondId = -1;
}

bool SmartHandManager::checkGarrasion(SmartHandAction& action)
{
    setType(action, kSmartGarrison);
    action.targetId = capitalOf(player().role.camp);
    return true;
}

bool SmartHandManager::checkDevelop(SmartHandAction& action)
{
    setType(action, kSmartDevelop);
    const int capital = capitalOf(player().role.camp);
    // The practice city is chosen only if it can be developed and the capital can't. If neither
    // can, the capital is still the target and the check holds.
    action.targetId = !isCityDevelopable(capital) && isCityDevelopable(practiceCity()) ? practiceCity() : capital;
    return true;
}

bool SmartHandManager::checkGather(SmartHandAction& action)
{
    setType(action, kSmartGather);
    return countryWar().cities.getCount() > 0 && take(countryWar().getGatherablePointIdNearCapital(), action.targetId);
}

bool SmartHandManager::checkBandit(SmartHandAction& action)
{
    setType(action, kSmartBandit);
    return take(countryWar().getAttackableBanditPointIdNearCapital(), action.targetId);
}

bool SmartHandManager::checkConvoy(SmartHandAction& action)
{
    setType(action, kSmartConvoy);
    // No target is chosen, so targetId keeps what the caller passed in.
    return true;
}

bool SmartHandManager::checkCapture(SmartHandAction& action)
{
    setType(action, kSmartCapture);
    return isPrcaticeCityAttackable() && take(practiceCity(), action.targetId);
}

bool SmartHandManager::checkDispatchHeros(SmartHandAction& action)
{
    // Runs before setType, so a failed check leaves the whole action unchanged, whereas a failed
    // checkTransfer has already set the type.
    if (!take(findDispatchableCity(practiceCity(), capitalOf(player().getCountryWarSide())), action.targetId))
        return false;
    setType(action, kSmartDispatch);
    return true;
}

bool SmartHandManager::checkTransfer(SmartHandAction& action)
{
    setType(action, kSmartTransfer);
    // The preferred cities are derived from the camp: camp 2 tries 200, then 201, then the
    // handler's list.
    const int firstOfCamp = player().role.camp * 100;
    return take(findDispatchableCity(firstOfCamp, firstOfCamp + 1), action.targetId);
}
