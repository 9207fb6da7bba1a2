/*
 * Turns a formation into the request that its mission calls for. dispatchFormation is the entry
 * and picks a handler; most handlers first check the state of the world, the slots or the heroes,
 * and give up with a warning or close the panel if the order cannot stand. Requests that lead into
 * a battle go through unlessInContest, mostly by way of beginBattle. The formation comes in as a
 * reference, so callbacks copy the values that they need from it.
 */
#include "Game/Ui/HeroDeployPanel/DeployDispatch.h"

#include "Game/Data/Columns.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/ContendPanel/LeaveContest.h"
#include "Game/Ui/CountryWarPanel/MarchTexts.h"
#include "Game/Ui/HeroDeployPanel/DeployRules.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMapTroopManager.h"

static constexpr int kRobbersGoneText = 1048;
static constexpr int kTakeViceSlotText = 1116;
static constexpr int kFewSoldiersText = 1350;
static constexpr int kNobodyText = 1455;

static CountryManager& world() { return *CountryManager::getInstance(); }

static void beginBattle(std::function<void()> request)
{
    // The wait begins inside the callback, so that none is left hanging if unlessInContest does
    // not run it.
    unlessInContest([request = std::move(request)] {
        beginWait();
        request();
    });
}

static bool checkAnybodyGoes(int mission)
{
    // Counts the heroes whom user() holds for the mission, not those in a Formation.
    if (user().getDeployCountByMission(mission) > 0)
        return true;
    showMessageWarn(kNobodyText);
    return false;
}

void saveFormation(const Formation& formation)
{
    // The contest has its own store, which needs only the group; elsewhere the mission says which
    // formation is replaced.
    if (formation.mission == kContestMission)
        contest().requestContendSaveDeploy(formation.requestGroup);
    else
        heroBag().requestSaveDeployResult(formation.mission, formation.requestGroup);
}

// --- Attacks

static void captureDispatchFinish(int group)
{
    // The versus map comes first. Away from it only the world map sends a request, and on other
    // stages nothing happens.
    if (isOnVersusMap())
        battle().requestVersusDispatchFinish(group);
    else if (user().getStageType() == kWorldMap)
        battle().requestCaptureDispatchFinish(group);
}

static void robConvoy(int convoyId)
{
    if (!countryWar().getConvoyMovementById(convoyId))
        return showMessageWarn(kArrivedText);
    beginBattle([convoyId] {
        // Set in the callback, so the stored id changes only when the battle goes ahead.
        user().setConvoyIDParam(convoyId);
        battle().requestConvoyChallengeRequest(convoyId);
    });
}

static void robTroop(const Formation& formation)
{
    const bool isTransfer = formation.battleType == kTransferBattle;
    const int troopId = formation.param;
    // The id belongs to a moving troop in a transfer battle and to an encampment otherwise, so
    // each is looked up in its own store. A target that is no longer there ends the order.
    if (isTransfer ? !CountryWarMapTroopManager::getInstance()->getTroop(troopId)
                   : !countryWar().encamps.getById(troopId))
        return showMessageWarn(kArrivedText);
    // The leader is read from the attack mission that user() holds, not from the formation passed
    // in. Without an entry in the hero bag, or with city 0, the robbery is refused.
    const HeroEntry* leader = heroBag().getHeroEntryById(user().getMission(kAttackMission).heroIds[0]);
    if (!leader || leader->cityId == 0)
        return showMessageWarn(kRobbersGoneText);
    // Captured by value, because the callback may run after the formation is gone.
    beginBattle([isTransfer, troopId, group = formation.requestGroup] {
        user().setRobIDParam(troopId);
        if (isTransfer)
            battle().requestTransferRobDispatchFinish(troopId, group);
        else
            battle().requestEncampRobDispatchFinish(troopId, group);
    });
}

static void handleDispatchHerosToCaptureBattle(const Formation& formation)
{
    const int group = formation.requestGroup;
    // Depends on the order of the mission numbers: those up to kAttackMission are saved before the
    // battle is requested, and later ones are not.
    if (formation.mission <= kAttackMission)
        saveFormation(formation);
    // From here on the battle type decides, not the mission, so several missions can share a
    // request.
    switch (formation.battleType) {
    case kConvoyBattle:
        return robConvoy(formation.param);
    case kBarbarianBattle:
        return beginBattle([group] { battle().requestBarbarianDispatchFinish(group); });
    case kTransferBattle:
    case kEncampBattle:
        return robTroop(formation);
    default:
        // An ordinary attack needs both an attackable city and an attackable current slot.
        // Otherwise the panel closes and no battle is requested.
        if (world().isCountryWarStateCityAttackable(formation.cityId) && countryWar().canAttackCurrentCitySlot())
            return beginBattle([group] { captureDispatchFinish(group); });
        popPanel();
    }
}

// Called from within unlessInContest, so it sends its request directly and not through
// beginBattle, which would ask a second time.
static void handleMercenaryBorrowAttackClick(int group, float blood)
{
    if (!countryWar().canAttackCurrentCitySlot())
        return popPanel();
    const auto attack = [group] {
        battle().requestMercenaryBorrowDispathFinish(group);
        beginWait();
    };
    // Blood is a share of 1, and anything short of full asks first: 0.995 gives 99.5, cut to 99,
    // and needs a confirmation, while 1.0 gives 100 and attacks at once. Missions without soldiers
    // skip the question.
    if (!user().isMissionNeedSoldiers() || truncate(blood * 100) > 99)
        attack();
    else
        confirm(kFewSoldiersText, attack);
}

// --- Garrisons

/// The slot of the order, if it is the city's main one.
static const CountrySlot* findMainSlot(const S2CCountryCityInfo& city, int slotId)
{
    const auto* slot = std::ranges::find_if(city.slots, [slotId](const CountrySlot& s) { return s.slotId == slotId; });
    return slot != std::end(city.slots) && !slot->isVice ? slot : nullptr;
}

static bool checkHerosDefenseable(const Formation& formation, const S2CCountryCityInfo& city)
{
    // Counts the heroes with enough stars; one without an entry or a table row does not count. If
    // the city needs 2 defenders of 3 stars, heroes with 4, 3 and 2 stars give a count of 2 and
    // pass.
    const auto worthy = std::ranges::count_if(getDeployedHeroIds(formation), [&city](int heroId) {
        const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
        const auto* config = hero ? findConfig<HeroConfig>(hero->heroType) : nullptr;
        return config && config->star >= city.neededStar;
    });
    if (worthy >= city.neededDefenders)
        return true;
    warnOfDefenders(formation.cityId);
    return false;
}

static void handleDispatchHerosToDefenseSlot(const Formation& formation)
{
    const int cityId = formation.cityId;
    const S2CCountryCityInfo* city = countryWar().getCountryCityInfoByCityId(cityId);
    if (!world().isCountryWarStateDefenseable(cityId) || !city || !checkHerosDefenseable(formation, *city))
        return;
    // The main slot has extra conditions while the count of occupied vice slots is 0. A holderCamp
    // other than 0 then refuses the order; with holderCamp 0, an enemy in a vice slot does. An
    // order for a vice slot, or a count of at least 1, skips both tests.
    if (const CountrySlot* main = findMainSlot(*city, formation.slotId);
        main && countryWar().hasOccupiedCityViceSlotCount(cityId) == 0) {
        if (main->holderCamp != 0)
            return showMessageWarn(kNoFootholdText);
        if (countryWar().hasOccupiedCityViceSlotEnmyCount(cityId) > 0)
            return showMessageWarn(kTakeViceSlotText);
    }
    beginWait();
    countryWar().requestDispatchHeroToSlotDefense(cityId, formation.slotId, formation.requestGroup);
}

static void handleDispatchHerosToStationSlot(const Formation& formation)
{
    struct Need {
        int viceSlots;
        int text;
    };
    // A city of kind 1, for example, asks for 3 vice slots and warns with text 1467 when fewer are
    // occupied.
    static constexpr Need kNeeds[] = { { 1, 1469 }, { 3, 1467 }, { 2, 1468 }, { 1, 1469 } }; // by the city's kind

    const int cityId = formation.cityId;
    if (!world().isCountryWarStateQuarterable(true, cityId) || !checkAnybodyGoes(kQuarterMission))
        return;
    const S2CCountryCityInfo* city = countryWar().getCountryCityInfoByCityId(cityId);
    // The need for vice slots applies only to the main slot, and only while the enemy has a vice
    // slot in the city. A slotId of 0 or less, or a city without information, passes unchecked.
    if (city && formation.slotId > 0 && findMainSlot(*city, formation.slotId)
        && countryWar().hasOccupiedCityViceSlotEnmyCount(cityId) > 0) {
        // Checked before the kind serves as an index into kNeeds.
        if (city->cityKind < 0 || city->cityKind >= std::ssize(kNeeds))
            return showMessageWarn(0);
        if (const Need need = kNeeds[city->cityKind];
            countryWar().hasOccupiedCityViceSlotCount(cityId) < need.viceSlots)
            return showMessageWarn(need.text);
    }
    beginWait(); // the protocol has no request for it
}

// --- Work

static void gather(const Formation& formation)
{
    if (!checkAnybodyGoes(kGatherMission))
        return;
    beginWait();
    countryWar().requestCountryResourceGather(formation.requestGroup);
    UiManager::getInstance()->closeNormalPanels();
}

static void developOrDamage(const Formation& formation, bool isRobbing)
{
    // Developing and damaging share their requests and differ only in which state of the country
    // allows them.
    const bool isDeveloping = formation.mission == kDevelopMission;
    if (isRobbing) {
        // The request to rob takes no arguments, so neither the city nor the group of the
        // formation goes with it.
        if (isDeveloping ? world().isCountryWarStateDevelopRobable() : world().isCountryWarStateDemageRobable())
            beginBattle([] { battle().requestDevelopRobDispatchFinish(); });
        return;
    }
    const bool isOpen = isDeveloping ? world().isCountryWarStateDevelopable(true, formation.cityId)
                                     : world().isCountryWarStateDemageable();
    if (!isOpen || !checkAnybodyGoes(formation.mission))
        return;
    beginWait();
    countryWar().requestDevelopTaskApply(formation.cityId, formation.param, formation.requestGroup);
    popPanel();
}

// What formation.param means depends on the order: the id of a convoy, a troop or a bandit point,
// or a value passed on with the request to develop. Missions not named in the switch do nothing.
void dispatchFormation(const Formation& formation, bool isRobbing)
{
    const int group = formation.requestGroup;
    switch (formation.mission) {
    case kMainMission:
    case kContestMission:
        // These two missions only save the formation; nobody sets out.
        beginWait();
        return saveFormation(formation);
    case kExpeditionMission:
        // Saved before the request to enter, so that the new formation goes out ahead of it.
        saveFormation(formation);
        campaign().requestEnterSpecialDuplicate();
        return beginWait();
    case kAttackMission:
    case kBarbarianMission:
    case kSecondAttackMission:
        return handleDispatchHerosToCaptureBattle(formation);
    case kDefenseMission:
        return handleDispatchHerosToDefenseSlot(formation);
    case kQuarterMission:
        return handleDispatchHerosToStationSlot(formation);
    case kGatherMission:
        return gather(formation);
    case kDevelopMission:
    case kDamageMission:
        return developOrDamage(formation, isRobbing);
    case kBanditMission:
        if (checkAnybodyGoes(kBanditMission))
            beginBattle([pointId = formation.param, group] { battle().requestBanditDispatchFinish(pointId, group); });
        return;
    case kMercenaryMission:
        // The blood is worked out now, while the formation is at hand, and travels into the
        // callback as a plain number.
        return unlessInContest(
            [group, blood = calculateHeroDeployBlood(formation)] { handleMercenaryBorrowAttackClick(group, blood); });
    default:
        return;
    }
}
