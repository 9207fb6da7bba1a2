#include "sample/server/Marches.h"

#include "sample/server/Heroes.h"

namespace sample {

enum GroupState { kEncamped = 0, kMoving = 1, kFallen = 6 };

static constexpr int kOwnGroups = 3, kHeroesInGroup = 3;

static constexpr Answer<Marches> kAnswers[] = {
    { 139, &Marches::march },
    { 140, &Marches::callBack },
    { 141, &Marches::speedUp },
    { 142, &Marches::march },
    { 422, &Marches::sendEncamps },
    { 424, &Marches::revive },
    { 425, &Marches::setMode },
    { 442, &Marches::speedUpCity },
};
static const RegisterFeature<Marches> kRegistration(kAnswers);

RoleBlock Marches::roleOf(const Person& person)
{
    RoleBlock role { .playerId = person.id, .camp = person.camp, .portraitId = person.portrait };
    setField(role.name, person.name);
    return role;
}

Marches::Marches(Player& owner)
    : Feature(owner)
{
}

/// At the first visit: the player's best heroes camp at the capital, the neighbours at theirs.
void Marches::formGroups()
{
    Bag<HeroEntry>& heroes = player.find<Heroes>()->all();
    const Cities& cities = *player.find<Cities>();
    auto hero = heroes.begin();
    for (int i = 1; i <= kOwnGroups; ++i) {
        CountryEncampInfo group { .encampId = i,
            .groupId = i,
            .ownerId = player.role.playerId,
            .ownerPortrait = player.role.portraitId,
            .camp = player.role.camp,
            .cityId = cities.getCapital(player.role.camp),
            .fighting = 8000,
            .encampState = kEncamped };
        std::memcpy(group.ownerName, player.role.name, sizeof(group.ownerName));
        for (; hero != heroes.end() && group.heroCount < kHeroesInGroup; ++hero)
            group.heroes[group.heroCount++] = { hero->heroId, hero->heroType, hero->grade, hero->level, hero->tactic,
                hero->actionForce, hero->armyCapacity, hero->soldiers };
        group.leaderHeroType = group.heroes[0].heroType;
        groups.push_back(group);
        placeHeroes(group);
    }
    for (const Person& person : kPeople) {
        const int capital = cities.getCapital(person.camp);
        encamps.push_back({ .encampId = person.id,
            .ownerId = person.id,
            .ownerPortrait = person.portrait,
            .camp = person.camp,
            .cityId = capital,
            .fighting = person.fighting,
            .starCount = person.peerage });
        setField(encamps.back().ownerName, person.name);
        if (person.id % 2 == 0)
            start(cities.findWay(capital, capital + 1 + person.id % 7), roleOf(person), person.camp * 100 + 1);
    }
}

void Marches::enter()
{
    if (groups.empty())
        formGroups();
    std::vector<MovementGroup> movements;
    for (const March& march : marches)
        movements.push_back(march.entry);
    player.sendList(342, groups);
    player.sendList(341, encamps);
    player.sendList(144, movements);
}

CountryEncampInfo* Marches::findGroup(int groupId)
{
    for (CountryEncampInfo& group : groups)
        if (group.groupId == groupId)
            return &group;
    return nullptr;
}

/// The heroes of a list that is asked for later must say the same.
void Marches::placeHeroes(const CountryEncampInfo& group)
{
    static constexpr HeroState kStates[]
        = { kHeroEncamped, kHeroMoving, kHeroGarrisoned, kHeroDefending, kHeroGathering, kHeroRetreating, kHeroFallen };
    for (const CountryGuardHero& member : std::span(group.heroes).first(static_cast<size_t>(group.heroCount)))
        if (HeroEntry* hero = player.find<Heroes>()->all().find(member.heroId)) {
            hero->state = kStates[group.encampState];
            hero->cityId = group.cityId;
            hero->march = group.targetCityId;
        }
}

void Marches::tell(const CountryEncampInfo& group)
{
    placeHeroes(group);
    player.sendEntry(345, group);
}

Marches::March& Marches::start(const std::vector<int>& way, const RoleBlock& owner, int heroType)
{
    MovementGroup entry { .movementId = ++lastMovement,
        .ownerId = owner.playerId,
        .ownerPortrait = owner.portraitId,
        .camp = owner.camp,
        .leaderHeroType = heroType,
        .startCity = way.empty() ? 0 : way.front(),
        .targetCity = way.empty() ? 0 : way.back(),
        .startTime = player.now(),
        .duration = player.find<Cities>()->getSeconds(way),
        .heroCount = 1,
        .heroes = { { heroType, 5, 25, 0, 1.F } } };
    std::memcpy(entry.ownerName, owner.name, sizeof(entry.ownerName));
    std::copy_n(way.begin(), std::min(way.size(), std::size(entry.path)), entry.path);
    marches.push_back({ entry });
    return marches.back();
}

void Marches::tick()
{
    for (size_t i = 0; i < marches.size();) {
        March march = marches[i];
        if (march.entry.startTime + march.entry.duration > player.now()) {
            ++i;
            continue;
        }
        marches.erase(marches.begin() + static_cast<std::ptrdiff_t>(i));
        player.sendWords(350, march.entry.movementId);
        arrive(march);
    }
}

void Marches::arrive(March& march)
{
    if (CountryEncampInfo* group = findGroup(march.groupId)) {
        group->cityId = march.entry.targetCity;
        group->encampState = kEncamped;
        group->targetCityId = group->stateTime = group->stateDuration = 0;
        return tell(*group);
    }
    const Person* person = findPerson(march.entry.ownerId);
    const Cities& cities = *player.find<Cities>();
    const March& next = start(
        cities.findWay(march.entry.targetCity, march.entry.startCity), roleOf(*person), march.entry.leaderHeroType);
    player.sendEntry(145, next.entry);
}

void Marches::march(const Request& request)
{
    const auto asked = request.as<RequestMarch>();
    bool isMoving = false;
    for (int i = 0; i < std::clamp(asked.count, 0, 16); ++i) {
        CountryEncampInfo* group = findGroup(asked.groupIds[i]);
        const std::vector<int> way
            = group ? player.find<Cities>()->findWay(group->cityId, asked.cityId) : std::vector<int> {};
        if (!group || group->encampState != kEncamped || way.size() < 2)
            continue;
        March& march = start(way, player.role, group->leaderHeroType);
        march.groupId = march.entry.groupId = group->groupId;
        group->encampState = kMoving;
        group->targetCityId = asked.cityId;
        group->stateTime = march.entry.startTime;
        group->stateDuration = march.entry.duration;
        player.sendEntry(145, march.entry);
        tell(*group);
        isMoving = true;
    }
    if (isMoving)
        accept(request);
    else
        refuse(request);
}

void Marches::callBack(const Request& request)
{
    for (March& march : marches)
        if (march.entry.movementId == request.word(1) && march.groupId > 0) {
            MovementGroup& entry = march.entry;
            const int gone = player.now() - entry.startTime;
            std::swap(entry.startCity, entry.targetCity);
            const auto end = std::find(std::begin(entry.path), std::end(entry.path), 0);
            std::reverse(std::begin(entry.path), end);
            entry.startTime = player.now() - (entry.duration - gone); // as far as it has come
            player.sendEntry(146, entry);
            return accept(request);
        }
    refuse(request);
}

void Marches::speedUp(const Request& request)
{
    for (March& march : marches)
        if (march.entry.movementId == request.word(1) && march.groupId > 0) {
            const int left = march.entry.startTime + march.entry.duration - player.now();
            march.entry.startTime -= left / 2;
            ++march.entry.speedUps;
            player.sendEntry(146, march.entry);
            return accept(request);
        }
    refuse(request);
}

void Marches::speedUpCity(const Request& request)
{
    for (March& march : marches)
        if (march.groupId > 0 && march.entry.startCity == request.word(1)) {
            march.entry.startTime -= 60;
            player.sendEntry(146, march.entry);
        }
}

void Marches::sendEncamps(const Request& request)
{
    std::vector<CountryEncampInfo> here;
    for (const CountryEncampInfo& group : groups)
        if (group.cityId == request.word(1) && group.encampState != kMoving)
            here.push_back(group);
    for (const CountryEncampMain& encamp : encamps)
        if (encamp.cityId == request.word(1)) {
            CountryEncampInfo group { .encampId = encamp.encampId,
                .groupId = 1,
                .ownerId = encamp.ownerId,
                .ownerPortrait = encamp.ownerPortrait,
                .camp = encamp.camp,
                .cityId = encamp.cityId,
                .fighting = encamp.fighting,
                .leaderHeroType = encamp.camp * 100 + 1,
                .heroCount = 1,
                .heroes = { { 1, encamp.camp * 100 + 1, 5, 25, 0, 100, 900, 900 } } };
            std::memcpy(group.ownerName, encamp.ownerName, sizeof(group.ownerName));
            here.push_back(group);
        }
    player.sendList(343, here);
}

void Marches::revive(const Request& request)
{
    if (CountryEncampInfo* group = findGroup(request.word(1)); group && group->encampState == kFallen) {
        group->encampState = kEncamped;
        tell(*group);
    }
}

void Marches::setMode(const Request& request)
{
    if (CountryEncampInfo* group = findGroup(request.word(1))) {
        group->groupMode = std::clamp(request.word(2), 0, 2);
        group->modeTime = player.now();
        tell(*group);
    }
}

} // namespace sample
