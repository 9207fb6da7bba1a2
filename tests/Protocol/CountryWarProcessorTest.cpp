/*
 * Country war records are sent in, and the lists, lookups and posts of the war processor are
 * checked against them. A full list replaces what was held, while single records add, change or
 * remove one entry and tell the screens by a post. The city list and the long forms of the cities
 * belong together by index, and records for another stageType are ignored. The rules on attacking
 * and guarding read that state along with the player's camp, slotInfo and the config tables.
 */
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"

#include "Game/Framework/BigEventManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "tests/support/ProtocolTest.h"

namespace {

constexpr int kOwnCamp = 3, kOwnId = 42;

struct CountryWarProcessorTest : ProtocolTest {
    CountryWarProcessor& war = *CountryWarProcessor::sharedCountryWarProcessor();
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();

    // Own cities, marches and battles are told from others by this id and camp, so both must be
    // set before a record arrives.
    CountryWarProcessorTest()
    {
        player.role.playerId = kOwnId;
        player.role.camp = kOwnCamp;
    }
    /// A record whose count comes third.
    template <class Entry> void receiveLateList(int id, int second, const std::vector<Entry>& entries)
    {
        // The entries are appended as raw bytes behind these three words, so Entry must be a plain
        // type laid out as in the record.
        const int32_t head[] = { id, second, static_cast<int32_t>(entries.size()) };
        std::string record(reinterpret_cast<const char*>(head), sizeof(head));
        record.append(reinterpret_cast<const char*>(entries.data()), entries.size() * sizeof(Entry));
        receiveBytes(record);
    }
    // The current stageType goes out as the second word, as a list for the other map is ignored.
    // The posts are forgotten so that a test counts just those of its own records.
    void receiveCities(const std::vector<CountryCity>& cities)
    {
        receiveLateList(117, war.stageType, cities);
        forget();
    }
    /// The long form of a city with its slots.
    void receiveInfo(S2CCountryCityInfo info, const std::vector<CountrySlot>& slots)
    {
        // The count is set from the list and the fixed part is copied just up to slots, so the
        // record ends behind the last slot sent and not at the full size of the struct.
        info.slotCount = static_cast<int>(slots.size());
        std::string record(reinterpret_cast<const char*>(&info), offsetof(S2CCountryCityInfo, slots));
        record.append(reinterpret_cast<const char*>(slots.data()), slots.size() * sizeof(CountrySlot));
        receiveBytes(record);
    }
};

TEST_F(CountryWarProcessorTest, KeepsTheCitiesInStep)
{
    receiveCities({ { .cityId = 10, .cityKind = 1, .holderCamp = 1, .level = 4 }, { .cityId = 11, .holderCamp = 3 } });
    receiveInfo({ .cityId = 10, .level = 5 }, std::vector<CountrySlot>(12, { .slotId = 2, .holderCamp = 1 }));
    EXPECT_EQ(war.getCountryCityInfoByCityId(10)->level, 5);
    EXPECT_EQ(war.getCountryCityInfoByCityId(10)->slotCount, 9) << "there is room for nine";
    receiveInfo({ .cityId = 99 }, {});
    EXPECT_EQ(posted(kCityInfoArrived), 2);
    EXPECT_EQ(war.getCountryCityInfoByCityId(99), nullptr);

    forget();
    // The city passes from camp 1 to the player's camp, so own cities go from one to two and a
    // second post follows. The same holder again, as in the next record, changes no count.
    receive(S2CCountryBroadCityInfo { .cityId = 10, .level = 6, .holderCamp = kOwnCamp });
    EXPECT_EQ(allPosted(), (std::vector<int> { kCityChanged, kOwnCityCountChanged }));
    EXPECT_EQ(war.getCountryCityByCityId(10)->level, 6);
    EXPECT_EQ(war.getHoldCityCountByCamp(kOwnCamp), 2);
    receive(S2CCountryBroadCityInfo { .cityId = 10, .level = 7, .holderCamp = kOwnCamp });
    EXPECT_EQ(posted(kOwnCityCountChanged), 1);
    receive(S2CCountryCityLevel { .cityId = 10, .level = 8 });
    EXPECT_EQ(war.getCountryCityInfoByCityId(10)->level, 8);
    EXPECT_EQ(war.getCountryCityByCityId(10)->level, 8) << "a canton was refused";

    // slotInfo names the same city and slot as the broadcast, so both copies are refreshed; isVice
    // is kept as it was.
    war.slotInfo = { .cityId = 10, .slotId = 2, .isVice = 1 };
    S2CCountryBroadSlotInfo slot { .cityId = 10, .slotId = 2, .slotState = kSlotFighting };
    // No zero is left in the name. The city's slot ends its copy at index 31, while slotInfo still
    // holds a letter there.
    std::fill(std::begin(slot.holderName), std::end(slot.holderName), 'x');
    receive(slot);
    EXPECT_EQ(war.getCountryCityInfoByCityId(10)->slots[0].slotState, kSlotFighting);
    EXPECT_EQ(war.getCountryCityInfoByCityId(10)->slots[0].holderName[31], 0);
    EXPECT_EQ(war.slotInfo.holderName[31], 'x');
    EXPECT_EQ(war.slotInfo.isVice, 1);

    // Another city in the same place has other slots. Those behind the end of a list stay.
    receiveCities({ { .cityId = 20 } });
    EXPECT_EQ(war.getCountryCityInfoByCityId(20)->slotCount, 0);
    // City 20 has taken index 0 and the list now ends there. The long form of city 11 still lies
    // at index 1, but the lookup among the cities stops at the count.
    EXPECT_EQ(war.getCountryCityInfoIdxByCityId(11), 1);
    EXPECT_EQ(war.getCountryCityByCityId(11), nullptr);
    EXPECT_EQ(war.getTodayScoredCitys(2), std::vector { 20 });
}

TEST_F(CountryWarProcessorTest, IgnoresTheCitiesOfTheOtherMap)
{
    receiveCities({ { .cityId = 10 } });
    // A list, a slot and a broadcast for stageType 1 must leave the current map as it is: one
    // city, no slot, level 5 and not 9.
    receiveLateList<CountryCity>(117, 1, {});
    EXPECT_EQ(posted(kCityListArrived), 0);
    receive(S2CCountrySlotInfo { .stageType = 1, .cityId = 10 });
    EXPECT_EQ(war.slotInfo.cityId, 0);
    EXPECT_EQ(war.cities.getCount(), 1);
    receiveInfo({ .cityId = 10, .level = 5 }, {});
    receive(S2CCountryBroadCityInfo { .stageType = 1, .cityId = 10, .level = 9 });
    EXPECT_EQ(war.getCountryCityInfoByCityId(10)->level, 5);
    forget();
    receive(117, { 0, 5 }); // cut off
    EXPECT_EQ(posted(kCityListArrived), 1) << "a stage waits for it";
    EXPECT_EQ(war.cities.getCount(), 1);
}

TEST_F(CountryWarProcessorTest, FollowsTroopsOnTheirWay)
{
    receiveList<MovementGroup>(144,
        { { .movementId = 1, .ownerId = kOwnId, .startTime = 100, .duration = 50 }, { .movementId = 2 },
            { .movementId = 3 } });
    // The march started at 100 and takes 50, so at 120 there are 150 - 120 = 30 left.
    User::sharedUser()->setServerTime(120);
    EXPECT_EQ(war.getMoveMentlLeftTime(1), 30);
    forget();
    receive(S2CMarch { .id = 146, .march = { .movementId = 2, .targetCity = 8 } });
    receive(S2CMarch { .id = 146, .march = { .movementId = 9 } });
    EXPECT_EQ(posted(kMarchChanged), 2) << "also for a march that is not held";
    EXPECT_EQ(war.getMovementGroupById(2)->targetCity, 8);
    forget();
    // March 3 is not the player's, so one post is enough; march 1 belongs to kOwnId and its end is
    // told first by a post of its own.
    receive(S2CRemoved { .id = 350, .removedId = 3 });
    EXPECT_EQ(allPosted(), std::vector<int> { kMarchesChanged });
    forget();
    receive(S2CRemoved { .id = 350, .removedId = 1 });
    EXPECT_EQ(allPosted(), (std::vector<int> { kOwnMarchEnded, kMarchesChanged }));
    EXPECT_EQ(war.getMovementGroupById(3), nullptr) << "though it lies behind the end of the list";

    receiveList<ConvoyMovement>(176, { { .movementId = 5, .convoyId = 50 }, { .movementId = 6, .convoyId = 60 } });
    EXPECT_EQ(war.getConvoyMovementById(5)->convoyId, 50);
    // The entry is found by convoyId, not movementId: convoy 50 gets the new movement 15, and its
    // old id 5 no longer finds anything.
    receive(S2CConvoyMovement { .id = 178, .convoy = { .movementId = 15, .convoyId = 50 } });
    EXPECT_EQ(war.getConvoyMovementById(5), nullptr);
    EXPECT_EQ(war.getConvoyMovementById(15)->convoyId, 50);

    // Twenty ids of four bytes would fill 80 bytes alone, with no room for the request id in
    // front, so the list is cut to what the record holds.
    war.requestMoveToCity(4, std::vector<int>(20, 1), 1);
    EXPECT_EQ(allSent().back().size(), 80U);
    war.requestEscape({ 7 });
    EXPECT_EQ(allSent().back().size(), 20U);
}

TEST_F(CountryWarProcessorTest, FilesCampsByCity)
{
    receiveList<CountryEncampMain>(341, { { .encampId = 1, .cityId = 4 }, { .encampId = 2, .cityId = 4 } });
    // A changed camp is taken out of its city's list and put at the end, so camp 2 moves to index
    // 0.
    receive(S2CEncamp { .id = 348, .encamp = { .encampId = 1, .cityId = 4, .starCount = 3 } });
    ASSERT_EQ(war.encampsByCity[4].troops.size(), 2U);
    EXPECT_EQ(war.encampsByCity[4].troops[1].starCount, 3) << "the changed one comes last";
    // The new cityId moves the camp: it must leave the list of city 4 when it is filed under 5, or
    // it would stand in both.
    receive(S2CEncamp { .id = 348, .encamp = { .encampId = 2, .cityId = 5 } });
    EXPECT_EQ(war.encampsByCity[4].troops.size(), 1U);
    EXPECT_EQ(war.encampsByCity[5].troops.size(), 1U);
    receive(S2CRemoved { .id = 349, .removedId = 1 });
    EXPECT_TRUE(war.encampsByCity[4].troops.empty());
    receive(S2CEncamp { .id = 347, .encamp = { .encampId = 3, .cityId = 4 } });
    EXPECT_EQ(war.encampsByCity[4].troops.size(), 1U);
    EXPECT_EQ(war.encamps.getCount(), 2);
}

TEST_F(CountryWarProcessorTest, TellsHeroesWhatTheirGroupDoes)
{
    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    receiveList<HeroEntry>(36, { { .heroId = 5 } });
    CountryEncampInfo group { .encampId = 1, .cityId = 7, .heroCount = 9, .encampState = 5, .stateTime = 3 };
    group.heroes[0].heroId = 5;
    group.heroes[1].heroId = 77; // not in the bag
    group.stateDuration = 4;
    receive(S2COwnGroup { .group = group });
    const HeroEntry& hero = *heroes.getHeroEntryById(5);
    EXPECT_EQ(hero.state, kHeroRetreating);
    EXPECT_EQ(hero.cityId, 7);
    EXPECT_EQ(hero.groupValue, 7);
    EXPECT_EQ(war.ownTroopGroups.getByIndex(0)->heroCount, 5) << "the array has no more";
    forget();
    // Nineteen more groups come on top of the first. The list takes 16, so 15 get in with a post
    // each and four are dropped without one.
    for (int id = 2; id <= 20; ++id)
        receive(S2COwnGroup { .group = { .encampId = id } });
    EXPECT_EQ(war.ownTroopGroups.getCount(), 16);
    EXPECT_EQ(posted(kOwnGroupsChanged), 15);
    receive(S2CRemoved { .id = 346, .removedId = 1 });
    EXPECT_EQ(hero.state, kHeroFree);
    EXPECT_EQ(hero.cityId, 0);
}

TEST_F(CountryWarProcessorTest, FindsWhereToGatherNext)
{
    table("city.csv", "CityID,CityType,Area,WorldPosX,WorldPosY\n1,1,3,0,0\n2,1,4,50,0\n");
    table("resourcepos.csv", "PointID,CityID,PosX,PosY\n1,1,107,0\n2,1,103,0\n3,1,50,0\n4,1,20,0\n5,1,10,0\n");
    table("resourcetype.csv", "Type,Level\n1,1\n2,3\n");
    table("banditpos.csv", "PointID,CityID,PosX,PosY\n6,1,9,0\n");
    const auto point = [](int resourceId, int pointId, int type, int state = 0) {
        return ResourcePoint {
            .resourceId = resourceId, .pointId = pointId, .resourceType = type, .pointState = state
        };
    };
    // Points 2 to 5 have type 2 at level 3, point 1 just level 1. Point 4 is being worked and the
    // march below makes for point 5, which leaves 2 and 3. Seen from city 1 at 0,0 they lie 103
    // and 50 away, so 3 is the near one.
    receiveList<ResourcePoint>(
        220, { point(11, 1, 1), point(12, 2, 2), point(13, 3, 2), point(14, 4, 2, 1), point(15, 5, 2) });
    EXPECT_EQ(allPosted(), (std::vector<int> { kResourcePointsCleared, kResourcePointsArrived }));
    receive(S2CGatherMarch { .march = { .movementId = 1, .pointId = 5 } });
    EXPECT_EQ(war.getGatherablePointId(), 2) << "the first of the best that nobody works at or goes to";
    EXPECT_EQ(war.getGatherablePointIdNearCapital(), 3);
    EXPECT_EQ(war.getAttackableBanditPointIdNearCapital(), -1);
    receive(S2CBanditPoint { .point = { .banditId = 1, .pointId = 6 } });
    EXPECT_EQ(war.getAttackableBanditPointIdNearCapital(), 6);

    int gone = 0;
    whenPosted(kResourcePointRemoved, [&gone](const int& data) { gone = data; });
    // The record names the resourceId 13, the post carries the pointId 3. For an id no longer held
    // it carries -1.
    receive(S2CRemoved { .id = 223, .removedId = 13 });
    EXPECT_EQ(gone, 3);
    receive(S2CRemoved { .id = 223, .removedId = 13 });
    EXPECT_EQ(gone, -1);
    int left = -1;
    // The post goes out before the list is emptied: its observer still counts 5 - 1 = 4 points.
    whenPosted(kResourcePointsCleared, [&] { left = war.resourcePoints.getCount(); });
    receive(S2CPointsCleared {});
    EXPECT_EQ(left, 4);
    EXPECT_EQ(war.resourcePoints.getCount(), 0);
}

TEST_F(CountryWarProcessorTest, ShowsWhoDefendsASlot)
{
    const auto send = [this](int id, int count, const std::vector<CountryGuardInfo>& guards) {
        const S2CSlotDefense head { .id = id, .count = count };
        std::string record(reinterpret_cast<const char*>(&head), sizeof(head));
        record.append(reinterpret_cast<const char*>(guards.data()), guards.size() * sizeof(CountryGuardInfo));
        receiveBytes(record);
    };
    const std::vector<CountryGuardInfo> guards { { .guardId = 1, .isQuartered = 1 }, { .guardId = 2 },
        { .guardId = 3, .isQuartered = 1 } };
    send(121, 150, guards);
    EXPECT_EQ(war.slotDefense.count, 3) << "as many as the record holds";
    EXPECT_EQ(war.slotDefense.guards[0].guardId, 1);
    // Record 120 puts the guard without isQuartered in front and keeps the others in their order,
    // so 1, 2, 3 becomes 2, 1, 3. Record 121 left guard 1 in front.
    send(120, 3, guards);
    EXPECT_EQ(war.wholeDefense.guards[0].guardId, 2);
    EXPECT_EQ(war.wholeDefense.guards[2].guardId, 3);
}

TEST_F(CountryWarProcessorTest, LetsThePlayerWatch)
{
    receive(S2CWatchLayout { .watchSide = 2 });
    S2CCountryWatcherRoleList watchers { .side = 0, .inspireCount = 4, .roleCount = 7 };
    watchers.roles[4].playerId = 8;
    receive(watchers);
    EXPECT_EQ(war.ownWatchers.roleCount, 5);
    EXPECT_EQ(war.ownWatchers.roles[4].playerId, 8);
    receive(S2CTreasureBox { .boxId = 1, .count = 2 });
    // The same box again adds neither an entry nor a post. Record 133 sets the count to 5 rather
    // than adding 5 to 2.
    receive(S2CTreasureBox { .boxId = 1, .count = 2 });
    receive(S2CTreasureBox { .id = 133, .boxId = 1, .count = 5 });
    EXPECT_EQ(posted(kTreasureBoxDropped), 1);
    ASSERT_EQ(war.treasureBoxes.size(), 1U);
    EXPECT_EQ(war.treasureBoxes[0].count, 5);
    receive(S2CTreasureBox { .id = 134, .boxId = 1 });
    EXPECT_TRUE(war.treasureBoxes.empty());

    ConfirmNoticeEvent notice;
    whenPosted(kConfirmNotice, [&](const void* data) { notice = *static_cast<const ConfirmNoticeEvent*>(data); });
    receive(S2CWatchInvitation { .name = "Ann", .subKind = 4, .cityId = 6, .slotId = 2, .battleId = 9 });
    EXPECT_EQ(notice.kind, 5);
    EXPECT_EQ(notice.targetId, 6);
    EXPECT_EQ(notice.secondValue, 2);
    EXPECT_STREQ(notice.playerName, "Ann");
    receive(S2CRobNotice { .battleKind = kGatherBattle, .secondValue = 1, .targetId = 3 });
    EXPECT_EQ(notice.kind, 4);
    EXPECT_EQ(notice.targetId, 3);
    // Neither of these two records raises a notice: the count stays at 2, one for the invitation
    // and one for the gather battle.
    receive(S2CRobNotice { .battleKind = kBarbarianBattle });
    receive(S2CRobNotice { .id = 219, .battleKind = kTransferBattle });
    EXPECT_EQ(posted(kConfirmNotice), 2);
}

TEST_F(CountryWarProcessorTest, OnlyWhoIsNotCalledToDefendWatchesTheBattle)
{
    User& user = *User::sharedUser();
    for (const bool isDefender : { false, true }) {
        user.setCurrentBattleType(kCaptureBattle);
        user.setIsCaptureProtect(isDefender);
        receive(S2CWatchDeploy {});
        EXPECT_EQ(user.getCurrentBattleType(), isDefender ? kCaptureBattle : kWatchedBattle);
    }
    // The loop ended with the defender's flag set. The request to watch must undo it, or the
    // deploy record would leave kCaptureBattle in place.
    countryWar().requestWatcherEnterCaptureBattle(1, 2); // since his own defence was refused
    user.setCurrentBattleType(kCaptureBattle);
    receive(S2CWatchDeploy {});
    EXPECT_EQ(user.getCurrentBattleType(), kWatchedBattle);
}

TEST_F(CountryWarProcessorTest, KnowsWhatMayBeAttackedAndGuarded)
{
    table("city.csv", "CityID,CityType,Area\n10,3,9\n11,1,3\n12,2,3\n13,2,9\n");
    constants({ { 81, 1 }, { 82, 3 }, { 83, 2 } });
    receiveCities({ { .cityId = 10 }, { .cityId = 11 }, { .cityId = 13 } });
    // One slot for each case: the main slot held by camp 1, a vice slot of the player's camp, one
    // of another camp and an empty one. Own and empty vice slots can be garrisoned, the own one
    // quartered, and those of another camp attacked.
    const CountrySlot main { .slotId = 1, .holderCamp = 1, .slotState = kSlotHeld };
    const CountrySlot own { .slotId = 2, .isVice = 1, .holderCamp = kOwnCamp, .slotState = kSlotHeld, .holderKind = 2 };
    const CountrySlot others { .slotId = 3, .isVice = 1, .holderCamp = 1, .slotState = kSlotHeld };
    const CountrySlot empty { .slotId = 4, .isVice = 1 };
    receiveInfo({ .cityId = 10 }, { main, own, others, empty });
    war.slotInfo = { .cityId = 10, .slotId = 1, .holderCamp = 1, .slotState = kSlotHeld };
    EXPECT_EQ(war.getGarrasionableSlots(10), (std::vector { 2, 4 }));
    EXPECT_EQ(war.getQuarterableSlots(10), std::vector { 2 });
    EXPECT_EQ(war.getAttackableSlots(10), (std::vector { 1, 3 }));

    player.countryWarState.state = 1;
    EXPECT_FALSE(war.canAttackCurrentCitySlot());
    EXPECT_TRUE(shown("tip 424")) << "not in peace";
    player.countryWarState.state = 3;
    EXPECT_FALSE(war.canAttackCurrentCitySlot()) << "one of the two other slots that it takes";
    EXPECT_FALSE(war.canGuardCurrentCitySlot());
    EXPECT_TRUE(shown("tip 1154"));
    receiveInfo({ .cityId = 10 }, { main, own, own, others });
    EXPECT_TRUE(war.canAttackCurrentCitySlot());
    EXPECT_TRUE(war.canGuardCurrentCitySlot());
    war.slotInfo.slotState = kSlotFighting;
    EXPECT_FALSE(war.canAttackCurrentCitySlot());
    // The slot is still kSlotFighting here, yet the tip must name the protection of the city.
    receiveInfo({ .cityId = 10, .safeState = kCityProtected }, {});
    EXPECT_FALSE(war.canAttackCurrentCitySlot());
    EXPECT_TRUE(shown("tip 299"));
    war.slotInfo = { .cityId = 13, .slotId = 2, .isVice = 1, .holderCamp = 1, .slotState = kSlotHeld };
    EXPECT_TRUE(war.canAttackCurrentCitySlot());
}

TEST_F(CountryWarProcessorTest, CountsHowACantonDevelops)
{
    table("city.csv", "CityID,CityType,Area,Belong,Evolution\n1,3,9,0,10\n2,4,9,1,5\n3,4,9,1,7\n");
    // Evolution counts twice: city 1 gives 2 * 10 = 20 for the own camp, city 2 adds 2 * 5 = 10 to
    // the total, and city 3 would add 14 if it were listed.
    receiveCities({ { .cityId = 1, .holderCamp = kOwnCamp, .isCanton = 1 }, { .cityId = 2, .holderCamp = 1 } });
    int own = 0, total = 0;
    war.calculateCantonEvolution(1, own, total);
    EXPECT_EQ(own, 20);
    EXPECT_EQ(total, 30) << "the third city is not on the map";
}

TEST_F(CountryWarProcessorTest, SortsAwardsAndBattles)
{
    receiveList<CountryAwardEntry>(280, { { .awardId = 1, .isReceived = 1 }, { .awardId = 2 }, { .awardId = 3 } });
    war.updateCountrywarAwardReceiveStatus(2);
    EXPECT_EQ(war.seasonAwards.getByIndex(0)->awardId, 3);
    receiveList<CountryBattleEntry>(284,
        { { .battleId = 1, .battleKind = 1 }, { .battleId = 2, .battleKind = 5, .camps = { 0, kOwnCamp } },
            { .battleId = 3, .battleKind = 9, .playerIds = { kOwnId } } });
    // A single battle is sorted in as well. The one with the player himself leads, those of his
    // camp follow, and battle 1, which concerns neither, is last.
    receive(S2CCountryBattleEntry { .battle = { .battleId = 4, .battleKind = 4, .camps = { kOwnCamp } } });
    std::vector<int> order;
    for (const CountryBattleEntry& battle : war.battles)
        order.push_back(battle.battleId);
    EXPECT_EQ(order, (std::vector { 3, 4, 2, 1 }));

    receive(313, { 0, 6 }); // a short notice: the rest is empty
    EXPECT_EQ(BigEventManager::getInstance()->popNotice().type, 6);
}

TEST_F(CountryWarProcessorTest, NoScreenHearsOfMoreHeroesThanARecordHolds)
{
    // Observers must get the count after it was limited to 0 to 5, so the limit has to come before
    // the post: 99 becomes 5, -1 becomes 0 and 6 becomes 5.
    std::vector<int> counts;
    const auto noteMarch
        = [&](const void* data) { counts.push_back(static_cast<const S2CMarch*>(data)->march.heroCount); };
    whenPosted(kMarchAdded, noteMarch);
    whenPosted(kMarchChanged, noteMarch);
    whenPosted(kSlotInfoArrived, [&](const S2CCountrySlotInfo& data) { counts.push_back(data.heroCount); });
    whenPosted(kSlotChanged,
        [&](const void* data) { counts.push_back(static_cast<const S2CCountryBroadSlotInfo*>(data)->heroCount); });
    receive(S2CMarch { .id = 145, .march = { .movementId = 1, .heroCount = 99 } });
    receive(S2CMarch { .id = 146, .march = { .movementId = 1, .heroCount = -1 } });
    receive(S2CCountrySlotInfo { .heroCount = 6 });
    receive(S2CCountryBroadSlotInfo { .heroCount = 6 });
    EXPECT_EQ(counts, (std::vector { 5, 0, 5, 5 }));
}

} // namespace
