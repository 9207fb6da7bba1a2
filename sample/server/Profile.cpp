/*
 * Keeps what a player is, apart from his things, and tells the client when it changes. On enter
 * the client gets the attributes, the clock, the make-up of his power and the follower score; from
 * then on tick compares power and score with what was last told and sends them only when they
 * differ. The teams in missions are shared state: saveTeam and deployTeam write them, and
 * savedTeam and the power of the first team read them. Other features reach all this through the
 * free functions, since the type is known only here.
 */
#include "sample/server/Profile.h"

#include "Game/Data/BuildingUtils.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Framework/HeroMission.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/Battles.h"
#include "sample/server/Buildings.h"
#include "sample/server/Calendar.h"
#include "sample/server/ConvoyGroups.h"
#include "sample/server/Cups.h"
#include "sample/server/Growth.h"
#include "sample/server/Heroes.h"
#include "sample/server/Marches.h"
#include "sample/server/Nation.h"
#include "sample/server/People.h"
#include "sample/server/Power.h"
#include "sample/server/Tables.h"
#include "sample/server/Trade.h"
#include "sample/server/WorkPrices.h"

namespace sample {

using engine::fieldText;

static constexpr int kClockPause = 60; // seconds between two looks at the client's clock
static constexpr int kSecondsOfDay = 86'400;
static constexpr int kCamps = 8;

/// What the player is and owns besides things: the attributes, the clock, names and countries.
struct Profile : Feature {
    explicit Profile(Player& owner);
    void enter() override;
    void tick() override;

    void sendClock();
    void tellFollowers();
    void sendMissions(const Request&);
    void saveTeam(const Request& request);
    void keepTeam(int mission, const std::vector<DeployedHero>& heroes);
    void sendStrength(const Request&);
    void rename(const Request& request);
    void sendCampFees(const Request&);
    void changeCamp(const Request& request);
    void sendRecommendation(const Request&);
    void sendNeighbour(const Request& request);
    void bindName(const Request&);
    void bindPhone(const Request& request);
    void tellPhone(const Request& request);
    void clearNewMarks(const Request& request);

    // One team for each mission, at the mission's number; a count of 0 means that none is saved.
    S2CMissionData missions {};
    int clockTold = 0;
    int lastTick = 0;
    int followerScore = -1; // that the client knows
    bool hasPhone = false;
};

static constexpr Answer<Profile> kAnswers[] = {
    { 10, &Profile::saveTeam },
    { 61, &Profile::ignore }, // commands of game masters
    { 81, &Profile::clearNewMarks },
    { 106, &Profile::sendMissions },
    { 165, &Profile::bindPhone },
    { 166, &Profile::tellPhone },
    { 170, &Profile::sendRecommendation },
    { 176, &Profile::ignore }, // the client's log
    { 204, &Profile::accept },
    { 216, &Profile::bindName },
    { 246, &Profile::sendStrength },
    { 341, &Profile::sendCampFees },
    { 342, &Profile::changeCamp },
    { 369, &Profile::sendNeighbour },
    { 370, &Profile::rename },
};
static const RegisterFeature<Profile> kRegistration(kAnswers);

Profile::Profile(Player& owner)
    : Feature(owner)
{
    // A player who is no veteran starts without a first team, so firstTeamsPower gives 0 until he
    // saves one.
    if (player.isVeteran)
        lineUp(missions.missions[0], 1);
}

void Profile::enter()
{
    player.send(player.attributes);
    sendClock();
    sendStrength(Request({}));
    // No score is below 0, so -1 differs from all of them and makes tellFollowers send even when
    // nothing has changed.
    followerScore = -1;
    tellFollowers();
}

/// The best hero of each type counts, by his grade and his rarity.
static int followerScoreOf(Player& player)
{
    static const std::vector<FollowerScoreConfig> kScores = readTable<FollowerScoreConfig>();
    static const std::vector<HeroConfig> kTypes = readTable<HeroConfig>();
    std::map<int, int> scores;
    for (const HeroEntry& hero : player.find<Heroes>()->all()) {
        const FollowerScoreConfig* worth = findRow(kScores, hero.grade);
        const HeroConfig* type = findRow(kTypes, hero.heroType);
        if (!worth || !type || type->appear < 1 || type->breed != 0)
            continue;
        // Degrees 0 to 2 are worth nothing, and clamp keeps other numbers inside the array: a
        // degree of 7 counts as 5. Two heroes of one type worth 30 and 50 add 50, not 80.
        const int byDegree[] = { 0, 0, 0, worth->degreeScore4, worth->degreeScore5, worth->degreeScore6 };
        int& best = scores[hero.heroType];
        best = std::max(best, byDegree[std::clamp(type->degree, 0, 5)]);
    }
    int sum = 0;
    for (const auto& [type, score] : scores)
        sum += score;
    return sum;
}

void Profile::tellFollowers()
{
    static const std::vector<FollowerLevelConfig> kLevels = readTable<FollowerLevelConfig>();
    const int score = followerScoreOf(player);
    if (std::exchange(followerScore, score) == score)
        return;
    // The first row whose score lies above his is his level, so the rows must rise by score: with
    // 100 and 300 in the first two, 99 gives the first and 100 the second. Past the last row he
    // keeps the last level.
    const auto level
        = std::ranges::find_if(kLevels, [score](const FollowerLevelConfig& row) { return score < row.score; });
    player.send(S2CRoleFollowerResponse { .serverLevel = 5,
        .serverPlayerName = "Wilma Oak",
        .secondLevel = Growth::kFollowerLevel,
        .ownLevel = level == kLevels.end() ? kLevels.back().id : level->id,
        .score = score });
}

void Profile::tick()
{
    if (player.now() >= clockTold + kClockPause)
        sendClock();
    // The stored power is replaced before sendStrength runs, because partsOfPower takes it as the
    // total from which the partners' part is left over.
    if (const int power = firstTeamsPower(player); std::exchange(player.attributes.fighting, power) != power) {
        player.send(S2CPlayerValue { .id = 9, .value = power });
        sendStrength(Request({}));
    }
    if (std::exchange(lastTick, player.now()) != player.now())
        tellFollowers();
}

void Profile::sendClock()
{
    clockTold = player.now();
    // The day counts whole days of the clock: second 172,799 is in day 1 and 172,800 in day 2.
    player.send(
        S2CServerTime { .time = clockTold, .day = clockTold / kSecondsOfDay, .countryCup = cupAt(clockTold).number });
}

void Profile::sendMissions(const Request&) { player.send(missions); }

void Profile::saveTeam(const Request& request)
{
    static constexpr int kCountWord = 3;
    const int mission = request.word(1);
    // keepTeam takes the mission as an index just as it is, so the range is checked here; callers
    // of deployTeam must pass one within it.
    if (mission < 0 || mission >= static_cast<int>(std::size(missions.missions)))
        return refuse(request);
    keepTeam(mission, heroesOf(request, kCountWord));
    accept(request);
}

void Profile::keepTeam(int mission, const std::vector<DeployedHero>& heroes)
{
    // Emptying the entry sets count to 0 and drops the old team. count is then the next free
    // place, and goes up only with the last of the three fields.
    DTOHeroMission& team = missions.missions[mission] = {};
    for (const DeployedHero& hero : heroes) {
        team.heroIds[team.count] = hero.heroId;
        team.rows[team.count] = hero.row;
        team.columns[team.count++] = hero.column;
    }
}

void deployTeam(Player& player, int mission, const Request& request)
{
    // The mission comes from the caller here, so the count of heroes is at word 1, not at word 3
    // as in saveTeam.
    const std::vector<DeployedHero> heroes = heroesOf(request, 1);
    player.find<Profile>()->keepTeam(mission, heroes);
    player.find<Battles>()->begin(heroes);
}

std::vector<DeployedHero> savedTeam(const Player& player, int mission)
{
    const DTOHeroMission& saved = player.find<Profile>()->missions.missions[mission];
    std::vector<DeployedHero> team(static_cast<size_t>(saved.count));
    for (size_t i = 0; i < team.size(); ++i)
        team[i] = { saved.heroIds[i], saved.rows[i], saved.columns[i] };
    return team;
}

int firstTeamsPower(const Player& player)
{
    const std::vector<DeployedHero> team = savedTeam(player, 0);
    return team.empty() ? 0 : powerOf(troopsOf(player, team));
}

/// What the power of his first team is made of, as strength.csv names it.
static std::array<int, 6> partsOfPower(const Player& player)
{
    int levels = 0, grades = 0, equipment = 0, fortune = 0, research = 0;
    for (const DeployedHero& placed : savedTeam(player, 0))
        if (const HeroEntry* hero = player.find<Heroes>()->all().find(placed.heroId)) {
            // Levels count as the bare power at grade 1, and grades as what the base attributes
            // have beyond it. Research is contained in the hero's fortune attributes, so it is
            // taken out there and listed by itself: a fortune of 150 with 50 researched gives 100
            // and 50.
            const int atFirstGrade = barePowerOf(hero->heroType, hero->level, 1);
            const int researched = player.find<Heroes>()->researchedFor(*hero);
            levels += atFirstGrade;
            grades += sumOf(hero->base) - atFirstGrade;
            equipment += sumOf(hero->items);
            research += researched;
            fortune += sumOf(hero->fortune) - researched;
        }
    // What is left over goes to the partners, so the six parts add up to attributes.fighting: 1700
    // with levels 1000, grades 300, equipment 200, fortune 100 and research 50 leaves 50.
    const int partners = player.attributes.fighting - levels - grades - equipment - fortune - research;
    return { levels, grades, equipment, fortune, research, partners };
}

void tellAttributes(Player& player) { player.find<Profile>()->sendStrength(Request({})); }

void Profile::sendStrength(const Request&)
{
    // bonusesOf returns a whole record, so it comes first; the lines below put the parts of the
    // power and the capacities into it.
    S2CStateAttribute state = bonusesOf(player);
    std::ranges::copy(partsOfPower(player), state.strength);
    state.total[kTotalTradeTax] = kTradeTax;
    state.total[kTotalMaterialCapacity - 1] = static_cast<float>(BuildingUtils::getForageCapcity());
    for (int i = 0; i < 3; ++i)
        state.total[kTotalMaterialCapacity + i]
            = static_cast<float>(player.find<Buildings>()->storageOf(kFirstMaterial + i));
    player.send(state);
}

void Profile::rename(const Request& request)
{
    S2CChangeName answer {};
    const auto asked = request.as<RequestPlayerText>();
    const std::string_view name = fieldText(asked.text);
    setField(answer.name, name);
    // An empty name fails before pay is called and costs no letter; 0 means renamed, 1 refused.
    answer.result = !name.empty() && player.pay({ prop(kNameLetter) }) ? 0 : 1;
    player.send(answer);
    if (answer.result != 0)
        return;
    setField(player.role.name, name);
    player.renewOwner();
}

static constexpr int kFullCamp = 4;
static constexpr int kCampChangeGold = 500;

void Profile::sendCampFees(const Request&)
{
    S2CCampChangeFees fees {};
    // Index 0 is camp 1, so the full camp 4 is marked at index 3.
    for (int index = 0; index < kCamps; ++index) {
        fees.isFull[index] = index + 1 == kFullCamp;
        fees.economyTypes[index] = 1;
        fees.prices[index] = kCampChangeGold;
    }
    player.send(fees);
}

/// His troops follow him to the new capital; his guild stays.
void Profile::changeCamp(const Request& request)
{
    static constexpr int kAlreadyThere = 1, kRefused = 2;
    const auto isEncamped = [](const CountryEncampInfo& group) { return group.encampState == war::kEncamped; };
    const int camp = request.word(1);
    Marches& marches = *player.find<Marches>();
    if (camp == player.role.camp)
        return player.send(S2CCampChanged { .result = kAlreadyThere, .camp = camp });
    // pay stands last because it takes the gold and the passage: whoever fails an earlier test
    // keeps both. During a truce the count of passages asked for is 0, otherwise 1.
    if (camp < 1 || camp > kCamps || camp == kFullCamp || player.attributes.officialType > 0
        || !std::ranges::all_of(marches.getGroups(), isEncamped)
        || !player.pay({ gold(kCampChangeGold), prop(kPassage, isTruce(player) ? 0 : 1) }))
        return player.send(S2CCampChanged { .result = kRefused, .camp = player.role.camp });
    // Both copies of the camp must change together: rankedPlayer reads the one in attributes,
    // Seasons and sendNeighbour the one in role.
    player.role.camp = player.attributes.camp = camp;
    player.attributes.capitalCityId = Land::get().getCapital(camp);
    marches.changeCountry();
    player.send(S2CCampChanged { .result = 0, .camp = camp });
    player.send(player.attributes);
    leaveGuild(player);
    player.find<ConvoyGroups>()->renew();
    player.find<ConvoyGroups>()->sendOwn(request);
    tellNation(player);
    tellAttributes(player);
}

void Profile::sendRecommendation(const Request&) { player.send(kRecommendedCamp); }

void Profile::sendNeighbour(const Request& request)
{
    const Person* known = findPerson(request.word(1));
    // An id that belongs to nobody known is answered with a commoner of the player's own camp,
    // under the id that was asked for.
    const Person& person = known ? *known : commonerOf(player.role.camp, 0);
    S2CTargetPlayer answer { .playerId = request.word(1),
        .camp = person.camp,
        .portraitId = person.portrait,
        .peerage = person.peerage,
        .level = person.level,
        .fighting = person.fighting,
        .vipLevel = person.vipLevel,
        .officialType = postTypeOf(player, person.id) };
    setField(answer.name, person.name);
    for (const DeployHeroItem& hero : Battles::teamOf(person)) {
        answer.heroTypes[answer.heroCount] = hero.heroType;
        answer.heroLevels[answer.heroCount] = hero.level;
        answer.heroGrades[answer.heroCount++] = hero.grade;
    }
    player.send(answer);
}

void Profile::bindName(const Request&) { player.sendWords(283, 0, 0, 0, 0, 0, 0, 0, 0, 0); }

void Profile::bindPhone(const Request& request)
{
    // Nothing of the request is kept but the fact that it came, which tellPhone reports.
    hasPhone = true;
    accept(request);
}

void Profile::tellPhone(const Request& request) { succeed(request, hasPhone); }

void Profile::clearNewMarks(const Request& request)
{
    player.markSeen(request.word(1));
    accept(request);
}

} // namespace sample
