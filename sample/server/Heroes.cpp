/*
 * Keeps one player's heroes, souls and groups, and answers the requests that raise, equip, sell,
 * lock and line up the heroes. A hero's values come in two steps: compute works from level, grade,
 * bonuses and tags, then dress adds the worn items. The bonuses and active tags are shared by all
 * heroes and renewed in dressAll, so a change in who is owned, or in a grade, has to end in
 * followTags. tell sends a changed hero and passes him on to the marches. Requests that cost
 * something check first, pay next and change last.
 */
#include "sample/server/Heroes.h"

#include "Game/Data/PropNumbers.h"
#include "engine/base/Utf8.h"
#include "sample/server/Deeds.h"
#include "sample/server/Growth.h"
#include "sample/server/Items.h"
#include "sample/server/Letters.h"
#include "sample/server/Marches.h"
#include "sample/server/Power.h"
#include "sample/server/Tables.h"

namespace sample {

static constexpr int kFirstHeroes = 20;
static constexpr int kFullActionForce = 10;
// Grades run from 1 to this one. Tables by grade are therefore read at grade - 1.
static constexpr int kTopGrade = 14;

/// What the sample's own account has besides, in no team or group.
static constexpr struct {
    int type;
    // A row that names only a type stands for one unlocked hero of level 1 and grade 1.
    int count = 1;
    int level = 1;
    int grade = 1;
    bool isLocked = false;
} kSpareHeroes[] = {
    { .type = 502, .level = 33, .grade = 5 }, // ready to advance, with the next two
    { .type = 923, .count = 2, .grade = 2 },
    { .type = 502 },
    { .type = 504 },
    { .type = 505 },
    { .type = 604 },
    { .type = 603 },
    { .type = 921, .count = 2 },
    { .type = 704, .isLocked = true },
    { .type = 931, .count = 4 },
    { .type = 932, .count = 3 },
    { .type = 933, .count = 2 },
    { .type = 701, .level = 36, .grade = 6 }, // for the card exchange, with the rest
    { .type = 501, .level = 33, .grade = 6, .isLocked = true },
    { .type = 802, .isLocked = true },
    { .type = 803 },
    { .type = 924, .count = 3 },
    { .type = 925, .count = 5 },
};

static constexpr Answer<Heroes> kAnswers[] = {
    { 11, &Heroes::sendHeroes },
    { 12, &Heroes::useUp },
    { 13, &Heroes::advance },
    { 14, &Heroes::equip },
    { 15, &Heroes::sell },
    { 16, &Heroes::lock },
    { 74, &Heroes::sendSouls },
    { 75, &Heroes::composeSoul },
    { 317, &Heroes::saveGroup },
    { 318, &Heroes::renameGroup },
    { 324, &Heroes::pursue },
    { 400, &Heroes::learnTactic },
    { 401, &Heroes::learnTactic },
    { 402, &Heroes::forgetTactic },
};
static const RegisterFeature<Heroes> kRegistration(kAnswers);

Heroes::Heroes(Player& owner)
    : Feature(owner)
    , types(readTable<HeroConfig>())
    , heroes(owner, { 36, 37, 38, 39 })
    , souls(owner, { 79, 80, 81, 82 })
{
    // Levels and grades fall along the table: the first hero gets level 30 and grade 1 + 20 / 3 =
    // 7, the twentieth level 11 and grade 1 + 1 / 3 = 1.
    for (int i = 0; i < kFirstHeroes && i < static_cast<int>(types.size()); ++i)
        add(types[static_cast<size_t>(i)].id, 30 - i, 1 + (kFirstHeroes - i) / 3)->isNew = !player.isVeteran;
    if (player.isVeteran) {
        addSpares();
        pursued = { .heroTypes = { 102, 202, 302 } };
    }
    // The amounts vary so that some souls can be composed at once and others not. For a type that
    // needs 20, the factor (size % 8 + 2) / 4 gives 10 in the first place, 20 in the third and 45
    // in the eighth.
    for (const HeroConfig& type : types)
        if (type.soul > 0 && type.appear > 0 && souls.size() < 22)
            souls.add({ .heroType = type.id, .count = type.soul * (static_cast<int>(souls.size()) % 8 + 2) / 4 });
    formGroups();
}

void Heroes::addSpares()
{
    // add returns null for an unknown type or a full list, and such a spare is left out. The flags
    // are set afterwards because add marks each hero as new.
    for (const auto& spare : kSpareHeroes)
        for (int i = 0; i < spare.count; ++i)
            if (HeroEntry* hero = add(spare.type, spare.level, spare.grade)) {
                hero->isNew = 0;
                hero->isLocked = spare.isLocked;
            }
}

void Heroes::enter()
{
    player.send(groups);
    player.send(pursued);
}

/// Soldiers leave the barracks for the heroes who have lost some, and have not fallen themselves.
void Heroes::tick()
{
    // The smaller of the gap and the barracks decides: a hero who lacks 300 gets 200 if only 200
    // are left. With a full troop or empty barracks the count is not positive, and nothing is
    // sent.
    for (HeroEntry& hero : heroes)
        if (const int count = std::min(hero.armyCapacity - hero.soldiers, player.attributes.soldiers);
            count > 0 && hero.state != kHeroFallen) {
            player.earn(kSoldierCurrency, -count);
            hero.soldiers += count;
            tell(hero);
        }
}

// An unknown id is ignored, and losses above what he has leave 0 rather than a negative troop.
void Heroes::loseSoldiers(int heroId, int count)
{
    if (HeroEntry* hero = heroes.find(heroId)) {
        hero->soldiers = std::max(hero->soldiers - count, 0);
        tell(*hero);
    }
}

// Sums the four sources of each attribute and derives the fighting values in whole numbers. Force
// 80, ruse 60 and lead 70 give attack 80, defences 150 / 4 = 37 and 130 / 4 = 32, and powers 40
// and 30. It has to run again whenever one of the sources changes, as compute and dress both do.
static void deriveCombatValues(HeroEntry& hero)
{
    const int force = hero.base.force + hero.items.force + hero.fortune.force + hero.visitors.force;
    const int ruse = hero.base.ruse + hero.items.ruse + hero.fortune.ruse + hero.visitors.ruse;
    const int lead = hero.base.lead + hero.items.lead + hero.fortune.lead + hero.visitors.lead;
    hero.attackPower = std::max(force, ruse);
    hero.forceDefence = (lead + force) / 4;
    hero.ruseDefence = (lead + ruse) / 4;
    hero.forcePower = force / 2;
    hero.rusePower = ruse / 2;
    hero.soldierHealth = 100 + hero.level;
}

/// As the client foretells it.
static HeroAttributes gainOf(const HeroEntry& hero, int genre, const S2CStateAttribute& bonuses)
{
    // The two tables are laid out differently: fortune goes by attribute with four genres each,
    // college by genre with three attributes each. For genre 2 and attribute 1 the places are 1 *
    // 4 + 2 = 6 and 2 * 3 + 1 = 7. The fortune part is a flat sum and the college part a
    // percentage of the base, each cut to a whole number before they are added.
    const auto gain = [&](int attribute, int base) {
        const int place = attribute * 4 + genre;
        return static_cast<int>(bonuses.fortune[place] + bonuses.fortunePlus[place] / 100)
            + static_cast<int>(bonuses.college[genre * 3 + attribute] / 100 * static_cast<float>(base));
    };
    return { gain(0, hero.base.force), gain(1, hero.base.ruse), gain(2, hero.base.lead) };
}

// Only the college bonuses are copied into an otherwise empty record, so gainOf returns the share
// of research alone, without fortune.
int Heroes::researchedFor(const HeroEntry& hero) const
{
    S2CStateAttribute researched {};
    std::ranges::copy(bonuses.college, researched.college);
    return sumOf(gainOf(hero, findRow(types, hero.heroType)->genre, researched));
}

// --- Hero tags ---

/// Those whose heroes he has, as the client finds them.
std::vector<Heroes::ActiveTag> Heroes::findActiveTags()
{
    static constexpr int kStageGrades[] = { 3, 6, 10, 14 };
    // Static, because the active tags keep pointers to these rows between calls, and followTags
    // compares them with a later result.
    static const std::vector<HeroTagConfig> tags = readTable<HeroTagConfig>();
    std::map<int, int> bestGrades; // by the first type of a family
    // Heroes with a supportId above 0 do not count towards a tag. The others count for their
    // family, under its origin or, where there is none, under their own type, and the best grade
    // wins.
    for (const HeroEntry& hero : heroes)
        if (hero.supportId <= 0) {
            const int origin = findRow(types, hero.heroType)->origin;
            int& best = bestGrades[origin > 0 ? origin : hero.heroType];
            best = std::max(best, hero.grade);
        }
    // The stage is the number of thresholds reached: a best grade of 7 passes 3 and 6 and gives
    // stage 2. Without a hero of that type it is 0, which followersFor reads as no extra gain.
    const auto stageOf = [&](int type) {
        const auto best = bestGrades.find(type);
        return best == bestGrades.end()
            ? 0
            : static_cast<int>(std::ranges::count_if(kStageGrades, [&](int grade) { return grade <= best->second; }));
    };
    std::vector<ActiveTag> active;
    // A member of 0 or less is an empty place and does not hinder the tag.
    for (const HeroTagConfig& tag : tags)
        if (std::ranges::all_of(tag.member, [&](int type) { return type <= 0 || bestGrades.contains(type); }))
            active.push_back({ &tag, { stageOf(tag.extHero1), stageOf(tag.extHero2) } });
    return active;
}

// Adds up what the active tags give to heroes of one genre. It reads activeTags as dressAll left
// them, so they must be renewed before compute is called.
HeroAttributes Heroes::followersFor(const HeroAttributes& base, int genre) const
{
    static constexpr int32_t HeroAttributes::* kAttributes[]
        = { &HeroAttributes::force, &HeroAttributes::ruse, &HeroAttributes::lead };
    HeroAttributes gain {};
    const auto add
        = [&](const ActiveTag& active, int attribute, int percent, const int(&first)[4], const int(&second)[4]) {
              if (attribute < 0)
                  return;
              // The percentage is taken from the base and rounded down: 5 percent of 90 gives 450
              // / 100 = 4. Stages count from 1, so stage 2 adds the second value of its row.
              int32_t& sum = gain.*kAttributes[attribute];
              sum += base.*kAttributes[attribute] * percent / 100;
              if (active.stages[0] > 0)
                  sum += first[active.stages[0] - 1];
              if (active.stages[1] > 0)
                  sum += second[active.stages[1] - 1];
          };
    for (const ActiveTag& active : activeTags)
        if (const HeroTagConfig& tag = *active.tag; tag.target == genre) {
            add(active, tag.attribute1, tag.addition1, tag.extAdditionA1, tag.extAdditionB1);
            add(active, tag.attribute2, tag.addition2, tag.extAdditionA2, tag.extAdditionB2);
        }
    return gain;
}

/// After a change of whom he has, or of their grades.
void Heroes::followTags()
{
    if (findActiveTags() != activeTags)
        dressAll();
}

// Recalculates everything but the items, whose last values stay in the hero and still enter the
// sums. The base comes first, since both the fortune and the visitors are worked out from it.
void Heroes::compute(HeroEntry& hero) const
{
    const HeroConfig& type = *findRow(types, hero.heroType);
    hero.base = Growth::get().baseOf(type, hero.level, hero.grade);
    hero.fortune = gainOf(hero, type.genre, bonuses);
    hero.visitors = followersFor(hero.base, type.genre);
    deriveCombatValues(hero);
    // The gap is kept, not the number of soldiers: 900 of 1000 become 1100 when the capacity rises
    // to 1200. A hero just created has 0 of 0 and so starts with a full troop.
    const int lacking = hero.armyCapacity - hero.soldiers;
    hero.armyCapacity = Growth::get().armyOf(type, hero.level, hero.grade);
    hero.soldiers = std::max(hero.armyCapacity - lacking, 0);
}

// Fetches the sums of his worn items anew and derives the fighting values again. The other sources
// are used as compute left them.
void Heroes::dress(HeroEntry& hero) const
{
    hero.items = player.find<Items>()->wornBy(hero);
    deriveCombatValues(hero);
}

// Renews the shared tags and bonuses before it touches a hero, because compute reads both. The
// bonuses are emptied first so that the last round is not counted again. Only heroes whose power
// has changed are sent.
void Heroes::dressAll()
{
    isDressed = true;
    activeTags = findActiveTags();
    bonuses = {};
    addFortune(player, bonuses);
    addResearch(player, bonuses);
    for (HeroEntry& hero : heroes) {
        const int before = powerOf(hero);
        compute(hero);
        dress(hero);
        if (powerOf(hero) != before)
            tell(hero);
    }
}

void Heroes::tell(const HeroEntry& hero)
{
    heroes.tell(hero);
    player.find<Marches>()->follow(hero);
}

// For a hero whose items alone have changed: base, fortune and visitors need no new calculation.
void Heroes::tellWearer(int heroId)
{
    if (HeroEntry* hero = heroes.find(heroId)) {
        dress(*hero);
        tell(*hero);
    }
}

// Returns null for an unknown type or a full list. The supportId is set before the hero is stored,
// since findActiveTags leaves out heroes who have one.
HeroEntry* Heroes::add(int heroType, int level, int grade, int supportId)
{
    if (!findRow(types, heroType) || heroes.size() >= kMaxHeroes)
        return nullptr;
    HeroEntry hero {
        .heroType = heroType, .grade = grade, .level = level, .actionForce = kFullActionForce, .isNew = 1
    };
    hero.supportId = supportId;
    compute(hero);
    HeroEntry& added = heroes.add(hero);
    // Before the first dressAll there are no tags worth comparing, and that call finds them for
    // all heroes together.
    if (isDressed)
        followTags();
    return &added;
}

// Takes awards of type 3 as heroes and of type 4 as souls; false tells the caller that the award
// is of another type.
bool Heroes::take(AwardTriple& award)
{
    if (award.type == 3 && findRow(types, award.awardId)) {
        int left = award.count;
        // The type is known here, so add fails only when the list is full. Of 5 heroes with room
        // for 3, the other 2 go to sendLeftover and the award's count drops to 3.
        while (left > 0 && add(award.awardId, 1, 1))
            --left;
        if (left > 0)
            sendLeftover(player, { award.type, award.awardId, left });
        award.count -= left;
    }
    if (award.type == 4) {
        // Souls of one type share one entry, so a further award raises its count instead of adding
        // a second.
        SoulEntry* held = souls.findIf([&award](const SoulEntry& soul) { return soul.heroType == award.awardId; });
        if (held) {
            held->count += award.count;
            souls.tell(*held);
        } else
            souls.add({ .heroType = award.awardId, .count = award.count, .isNew = 1 });
    }
    return award.type == 3 || award.type == 4;
}

void Heroes::markSeen(int kind)
{
    if (kind != 0)
        return;
    for (HeroEntry& hero : heroes)
        hero.isNew = 0;
}

// --- Raising ---

void Heroes::remove(int heroId)
{
    if (!heroes.find(heroId))
        return;
    // Asking to wear nothing frees his items. This comes before he is forgotten, while his id
    // still stands for a hero.
    player.find<Items>()->wear({ .heroId = heroId });
    heroes.forget(heroId);
    player.sendWords(39, heroId);
    followTags();
}

// Level and grade stop at their tops. With 0 and 0 it still recalculates and sends the hero, which
// useUp relies on after settling his experience.
void Heroes::raise(HeroEntry& hero, int levels, int grades)
{
    hero.level = std::min(Growth::kTopLevel, hero.level + levels);
    hero.grade = std::min(kTopGrade, hero.grade + grades);
    compute(hero);
    tell(hero);
    followTags();
}

// Skips missing and locked heroes and counts those really removed. Each id is looked up afresh, so
// one that is named twice counts once.
int Heroes::countRemoved(std::span<const int32_t> heroIds)
{
    int count = 0;
    for (const int id : heroIds)
        if (const HeroEntry* hero = heroes.find(id); hero && !hero->isLocked) {
            remove(id);
            ++count;
        }
    return count;
}

/// None when one of them is missing, locked, busy, named twice, or the hero himself.
std::vector<HeroEntry> Heroes::materialsOf(const RequestWithMaterials& asked)
{
    std::vector<HeroEntry> materials;
    for (const int id : asked.materials) {
        // Places left empty in the request hold 0 and are passed over.
        if (id < 1)
            continue;
        const HeroEntry* hero = heroes.find(id);
        if (!hero || hero->isLocked || hero->state != kHeroFree || id == asked.targetId
            || std::ranges::count(asked.materials, id) > 1)
            return {};
        // The result holds copies, so it does not depend on the heroes staying in the list.
        materials.push_back(*hero);
    }
    return materials;
}

void Heroes::useUp(const Request& request)
{
    const auto asked = request.as<RequestWithMaterials>();
    const HeroEntry* before = heroes.find(asked.targetId);
    int gain = 0;
    // The running gain goes back into addMaterial with each hero. A rejected choice of materials
    // comes back empty, leaves the gain at 0 and is refused below.
    for (const HeroEntry& material : materialsOf(asked))
        gain = Growth::get().addMaterial(gain, *findRow(types, material.heroType), material.level);
    // Payment stands last in the condition, so a request that fails an earlier test costs nothing.
    if (!before || before->level >= Growth::kTopLevel || gain == 0 || !player.pay({ coin(gain) }))
        return refuse(request);
    countRemoved(asked.materials);
    // Looked up again after the removals instead of using the earlier pointer into the list.
    HeroEntry& hero = *heroes.find(asked.targetId);
    hero.experience += gain;
    Growth::get().settle(hero, *findRow(types, hero.heroType));
    raise(hero, 0, 0);
    countDeed(player, Deed::RaiseHero);
    accept(request);
}

/// Those of a quality come first, then one of his own type where the step asks for that.
bool Heroes::areFitToAdvance(const HeroEntry& hero, const std::vector<HeroEntry>& materials) const
{
    // The rows count from 1 and degrees from 0, hence the + 1.
    const auto* row = findRow(Growth::get().heroMaterials, findRow(types, hero.heroType)->degree + 1);
    if (!row)
        return false;
    const HeroMaterialConfig::Material& need = row->base[hero.grade - 1];
    const bool needsOwnType = row->self[hero.grade - 1] > 0;
    // The order matters: with a count of 2 and his own type asked for, there must be three
    // materials, and the third has to be of his type. Only the first two are then tested for
    // degree and grade.
    if (std::ssize(materials) != need.count + needsOwnType
        || (needsOwnType && materials.back().heroType != hero.heroType))
        return false;
    return std::all_of(materials.begin(), materials.begin() + need.count, [&](const HeroEntry& material) {
        return findRow(types, material.heroType)->degree == need.degree && material.grade > need.grade;
    });
}

void Heroes::advance(const Request& request)
{
    const auto asked = request.as<RequestWithMaterials>();
    const HeroEntry* hero = heroes.find(asked.targetId);
    // At the top grade there is no next step, so the lookup is skipped and the request refused.
    const auto* step = hero && hero->grade < kTopGrade ? findRow(Growth::get().heroGrades, hero->grade) : nullptr;
    if (!step || hero->level < step->level || hero->grade >= Growth::get().highestGrades.heroGrade
        || !areFitToAdvance(*hero, materialsOf(asked)))
        return refuse(request);
    // The product of rate and price is cut to whole coins.
    const float cost = findRow(types, hero->heroType)->consumeRate * static_cast<float>(step->consume);
    if (!player.pay({ coin(static_cast<int>(cost)) }))
        return refuse(request);
    countRemoved(asked.materials);
    raise(*heroes.find(asked.targetId), 0, 1);
    accept(request);
}

void Heroes::equip(const Request& request)
{
    const HeroItems asked = request.as<RequestEquipItems>().items;
    if (!heroes.find(asked.heroId))
        return refuse(request);
    // Items may come from other heroes. wear returns those who lost some, and each has to be
    // dressed and sent again, or his values would still include them.
    for (const int formerWearer : player.find<Items>()->wear(asked))
        tellWearer(formerWearer);
    tellWearer(asked.heroId);
    accept(request);
}

void Heroes::sell(const Request& request)
{
    static const std::vector<HeroSellConfig> prices = readTable<HeroSellConfig>();
    const auto asked = request.as<RequestBatch>();
    // An id above 0 that matches no hero also counts as bound. One such id refuses the whole sale
    // before anything has been sold.
    const auto isBound = [this](int id) {
        const HeroEntry* hero = heroes.find(id);
        return id > 0 && (!hero || hero->isLocked || hero->state != kHeroFree);
    };
    if (std::ranges::any_of(asked.selected, isBound))
        return refuse(request);
    int coins = 0, merit = 0;
    // A hero named twice is paid for once, because the second lookup no longer finds him. The
    // price must be read before remove, while his type and grade are still there.
    for (const int id : asked.selected) {
        const HeroEntry* hero = heroes.find(id);
        if (const auto* price = hero ? findRow(prices, findRow(types, hero->heroType)->degree + 1) : nullptr) {
            coins += price->coin[hero->grade - 1];
            merit += price->merit[hero->grade - 1];
        }
        remove(id);
    }
    player.give({ coin(coins), money(kMerit, merit) });
    accept(request);
}

/// The request names all who are to be locked.
void Heroes::lock(const Request& request)
{
    const auto asked = request.as<RequestBatch>();
    std::vector<HeroFlags> changed;
    for (HeroEntry& hero : heroes) {
        // A hero who is not named gets unlocked. exchange stores the new state and returns the old
        // one, so only heroes whose lock has changed enter the list that is sent.
        const int isLocked = std::ranges::count(asked.selected, hero.heroId) > 0;
        if (std::exchange(hero.isLocked, isLocked) != isLocked)
            changed.push_back({ .heroId = hero.heroId, .isNew = hero.isNew, .isLocked = isLocked });
    }
    player.sendList(155, changed);
    accept(request);
}

/// The constants of rows 86 to 88 are the prices of the three requests.
bool Heroes::payTokens(const Request& request)
{
    // Request 400 reads row 86, 401 row 87 and 402 row 88.
    return player.pay({ prop(kTacticToken, constant(86 + request.id() - 400)) });
}

void Heroes::learnTactic(const Request& request)
{
    HeroEntry* hero = heroes.find(request.word(1));
    // Request 400 wants a hero without a tactic, 401 one who already has one. The tokens are paid
    // only after that test.
    if (!hero || (hero->tactic > 0) != (request.id() == 401) || !payTokens(request))
        return refuse(request);
    // Steps through all seven tactics before one returns: from none to 3, then 6, 2, 5, 1, 4, 7
    // and back to 3.
    hero->tactic = (hero->tactic + 2) % 7 + 1;
    hero->tacticValue = 10;
    tell(*hero);
}

void Heroes::forgetTactic(const Request& request)
{
    HeroEntry* hero = heroes.find(request.word(1));
    if (!hero || hero->tactic < 1 || !payTokens(request))
        return refuse(request);
    hero->tactic = hero->tacticValue = 0;
    tell(*hero);
}

// --- Souls ---

void Heroes::composeSoul(const Request& request)
{
    SoulEntry* soul = souls.find(request.word(1));
    const HeroConfig* type = soul ? findRow(types, soul->heroType) : nullptr;
    // The type points into the table of heroes, not into the soul entry, so it can still be used
    // after the entry is removed below.
    if (!type || soul->count < type->soul || !player.pay({ coin(type->composeCoin) }))
        return refuse(request);
    soul->count -= type->soul;
    // An entry that has run out is removed, so no soul stays listed with a count of 0.
    if (soul->count > 0)
        souls.tell(*soul);
    else
        souls.remove(soul->soulId);
    const HeroEntry* hero = add(type->id, 1, 1);
    succeed(request, hero ? hero->heroId : 0);
}

void Heroes::pursue(const Request& request)
{
    // Words 1 to 5 of the request fill places 0 to 4, and the whole record is sent back.
    for (int i = 0; i < 5; ++i)
        pursued.heroTypes[i] = request.word(i + 1);
    player.send(pursued);
}

// --- Groups ---

void Heroes::formGroups()
{
    static constexpr struct {
        const char* name;
        int count;
    } kFirstGroups[] = { { "Van", 3 }, { "Wolf", 2 }, { "Hawk", 1 }, { "Oak", 1 }, { "Reed", 1 }, { "Ash", 1 } };

    // A new player has one team, and a whole one.
    const std::span used = player.isVeteran ? std::span(kFirstGroups) : std::span(kFirstGroups).first(1);
    // Each group starts where the last one ended: a veteran's first takes its three from hero 1,
    // the second its two from hero 4, the third its one from hero 6. The step is the count in the
    // group itself, which lineUp is given to fill.
    int nextHero = 1;
    for (int i = 0; i < std::ssize(groups.groups); ++i) {
        HeroGroupRecord& group = groups.groups[i];
        const bool isUsed = i < std::ssize(used);
        group.groupId = i + 1;
        setField(group.name, isUsed ? kFirstGroups[i].name : "Team " + std::to_string(group.groupId));
        lineUp(group, nextHero, !isUsed ? 0 : player.isVeteran ? kFirstGroups[i].count : 5);
        nextHero += group.count;
    }
}

// Ids, rows and columns are parallel arrays, written at the same place before the count moves on.
// There is no check for room, so callers must not go beyond the size of a group.
static void append(HeroGroupRecord& group, const DeployedHero& hero)
{
    group.heroIds[group.count] = hero.heroId;
    group.rows[group.count] = hero.row;
    group.columns[group.count++] = hero.column;
}

// Keeps the id and the name. Every other field starts empty, so append can fill the group from the
// first place.
static HeroGroupRecord withoutHeroes(const HeroGroupRecord& group)
{
    HeroGroupRecord empty { .groupId = group.groupId };
    setField(empty.name, engine::fieldText(group.name));
    return empty;
}

// Keeps a hero from standing in two groups. Each other group is rebuilt without the heroes of the
// given one, which also closes the gaps: 4, 5, 6 without 5 becomes 4, 6. Groups that lose nobody
// are neither sent nor passed to the marches.
void Heroes::takeFromOtherGroups(const HeroGroupRecord& group)
{
    for (HeroGroupRecord& other : groups.groups) {
        HeroGroupRecord rest = withoutHeroes(other);
        for (int i = 0; i < other.count; ++i)
            if (std::ranges::count(group.heroIds, other.heroIds[i]) == 0)
                append(rest, { other.heroIds[i], other.rows[i], other.columns[i] });
        if (other.groupId == group.groupId || rest.count == other.count)
            continue;
        player.sendEntry(271, other = rest);
        player.find<Marches>()->regroup(other);
    }
}

/// Only at home: neither the group nor one of its new heroes may be out in the war.
void Heroes::saveGroup(const Request& request)
{
    const auto asked = request.as<RequestSaveTeam>();
    // The id is checked before it is used as an index, and the upper limit is the number of groups
    // the player's bonuses allow.
    if (asked.groupId < 1 || static_cast<float>(asked.groupId) > bonusOf(player, kTotalHeroGroups))
        return refuse(request);
    const HeroGroupRecord& saved = groups.groups[asked.groupId - 1];
    HeroGroupRecord group = withoutHeroes(saved);
    // The count comes from the request, so it is held between 0 and 5 before the heroes are read.
    for (int i = 0; i < std::clamp(asked.count, 0, 5); ++i)
        append(group, asked.heroes[i]);
    // A hero is at home when he is free or encamped in the capital of his camp. Id 0 is an empty
    // place, while an unknown id counts as away.
    const auto isAway = [this, capital = Land::get().getCapital(player.role.camp)](int id) {
        const HeroEntry* hero = heroes.find(id);
        return id != 0
            && (!hero || (hero->state != kHeroFree && (hero->state != kHeroEncamped || hero->cityId != capital)));
    };
    if (std::ranges::any_of(saved.heroIds, isAway) || std::ranges::any_of(group.heroIds, isAway))
        return refuse(request);
    storeGroup(group);
    accept(request);
}

// The other groups give up their heroes first, so by the time the marches hear of this group no
// hero is listed twice.
void Heroes::storeGroup(const HeroGroupRecord& group)
{
    takeFromOtherGroups(group);
    player.find<Marches>()->regroup(groups.groups[group.groupId - 1] = group);
}

void Heroes::renameGroup(const Request& request)
{
    const auto asked = request.as<RequestHeroGroupName>();
    // The id counts from 1 and is checked against the array, since it is used as an index below.
    if (asked.groupId < 1 || asked.groupId > static_cast<int>(std::size(groups.groups)))
        return refuse(request);
    HeroGroupRecord& group = groups.groups[asked.groupId - 1];
    setField(group.name, engine::fieldText(asked.name));
    player.sendEntry(271, group);
    accept(request);
}

} // namespace sample
