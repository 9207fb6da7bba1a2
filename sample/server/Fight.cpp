// Who walks where and who strikes whom. The heroes' skills are in FightSkills.cpp.

#include "sample/server/Fight.h"

#include "Game/Battle/SoldierKinds.h"

#include <cmath>

namespace sample {

static constexpr int kRows = 3, kColumns = 11;
static constexpr float kCellWidth = 110, kCellHeight = 130; // as in the sample's options
static constexpr float kHaste = 1.1f; // the client's soldiers walk up to a tenth faster than their speed

// In seconds.
static constexpr int kFirstOrders = 2, kRevival = 2, kCorpse = 4, kCheering = 3;
static constexpr float kSlaughter = 19; // what the stronger team's blows alone would take for all of the other
static constexpr int kWeariness = 16; // from then on every blow hurts more, so that even equals come to an end

static float span(int columns, int rows)
{
    // The signs of the distances do not matter. A step along a row is 110 long, a diagonal one
    // about 170.
    return std::hypot(static_cast<float>(columns) * kCellWidth, static_cast<float>(rows) * kCellHeight);
}

const SoldierConfig* FightRules::soldiersOf(int heroType) const
{
    const HeroConfig* hero = findRow(heroes, heroType);
    return hero ? findRow(soldiers, hero->kind) : nullptr; // of the first rank
}

// A troop whose type has no row keeps the values it came with.
void FightRules::equip(DeployHeroItem& troop) const
{
    if (const SoldierConfig* row = soldiersOf(troop.heroType))
        troop.speed = row->speed;
    if (const HeroConfig* hero = findRow(heroes, troop.heroType)) {
        troop.attributes[0] = hero->power;
        troop.attributes[1] = hero->intel;
        troop.attributes[2] = hero->milit;
    }
}

Fight::Fight(Sender& listener, const FightRules& tables, const Team& first, const Team& second)
    : client(listener)
    , rules(tables)
{
    for (int side = 0; side < 2; ++side)
        for (const DeployHeroItem& item : side == 0 ? first : second) {
            // Full life and strength are summed up here alone. Troops summoned later do not add to
            // them, so the measure for blows stays that of the teams at the start.
            enlist(side, item);
            fullLife[side] += static_cast<float>(item.maxLife);
            strength[side] += static_cast<float>(item.fighting);
        }
}

Fight::Troop& Fight::enlist(int side, const DeployHeroItem& item)
{
    const SoldierConfig* soldiers = rules.soldiersOf(item.heroType);
    // Only archers get a reach; 0 stands for a troop that strikes just the cells beside it.
    return troops.emplace_back(Troop { item, side, findRow(rules.heroes, item.heroType),
        findRow(rules.skills, item.heroType), soldiers && soldiers->kind == kArcherKind ? soldiers->range : 0 });
}

void Fight::playSecond()
{
    ++now;
    // endsAt is 0 while the fight is open. Blows fall before new orders are given, so an order
    // takes effect in a later second. A side beaten in second 40 sets it to 43, and from then on
    // the troops only cheer.
    if (endsAt == 0) {
        if (now == 1)
            showTraits();
        playCasts();
        strike();
        reviveTheFallen();
        if (!isAlive(0) || !isAlive(1))
            endsAt = now + kCheering;
    }
    endBuffs();
    if (endsAt > 0)
        return cheer();
    // A troop in the middle of a step is left alone until the second in which it arrives.
    for (Troop& troop : troops)
        if (now >= kFirstOrders && troop.life > 0 && troop.arrival < static_cast<float>(now + 1))
            think(troop);
    for (int side = 0; side < 2; ++side) {
        changeMorale(side, 3);
        castAutomatically(side);
    }
}

// --- Who is there ---

Team Fight::teamOf(int side) const
{
    Team team;
    // The fallen are included, with a life of 0.
    for (const Troop& troop : troops)
        if (troop.side == side)
            team.push_back(troop);
    return team;
}

bool Fight::isAlive(int side) const
{
    // A side whose troops have all fallen is still in the fight while one of them has a revival
    // left. One that has left is out, whoever still stands.
    return !sides[side].hasLeft && std::ranges::any_of(troops, [side](const Troop& troop) {
        return troop.side == side && (troop.life > 0 || troop.reviveValue < troop.reviveCount);
    });
}

Fight::Troop* Fight::findTroop(int troopId)
{
    const auto found = std::ranges::find_if(troops, [troopId](const Troop& one) { return one.troopId == troopId; });
    // The fallen count as not found, so a troop lets go of a target that has died.
    return found != troops.end() && found->life > 0 ? &*found : nullptr;
}

std::vector<Fight::Troop*> Fight::living(int side)
{
    std::vector<Troop*> found;
    for (Troop& troop : troops)
        if (troop.side == side && troop.life > 0)
            found.push_back(&troop);
    return found;
}

float Fight::distance(const Troop& from, const Troop& to) { return span(to.column - from.column, to.row - from.row); }

std::vector<Fight::Troop*> Fight::enemiesByDistance(const Troop& troop)
{
    std::vector<Troop*> enemies = living(1 - troop.side);
    // The stable sort keeps equally distant enemies in the order of the troops, so the same fight
    // runs the same way again.
    std::ranges::stable_sort(enemies, {}, [&troop](const Troop* enemy) { return distance(troop, *enemy); });
    return enemies;
}

bool Fight::isFree(BoardCell cell) const
{
    // A corpse holds its cell: after a death in second 20 it is free again in second 24. kCorpse
    // must stay above kRevival, or somebody could stand in the cell where a fallen troop gets up.
    return cell.row >= 0 && cell.row < kRows && cell.column >= 0 && cell.column < kColumns
        && std::ranges::none_of(
            troops,
            [&](const Troop& troop) {
                return troop.row == cell.row && troop.column == cell.column
                    && (troop.life > 0 || now < troop.diedAt + kCorpse);
            });
}

void Fight::summon(int side, DeployHeroItem troop)
{
    // The search fills up from the side's own edge, column by column: the fifth try is row 1 of
    // column 1 for side 0 and of column 9 for side 1. On a full board, or once the fight is
    // decided, nobody comes.
    for (int i = 0; i < kRows * kColumns && endsAt == 0; ++i) {
        troop.row = i % kRows;
        troop.column = side == 0 ? i / kRows : kColumns - 1 - i / kRows;
        if (isFree({ troop.column, troop.row })) {
            rules.equip(troop);
            // The arrival lies ahead, so the troop stands still at first: summoned in second 10,
            // it gets orders in second 12.
            enlist(side, troop).arrival = static_cast<float>(now + kFirstOrders);
            return client.send(S2CBattleHero { .side = side, .hero = troop });
        }
    }
}

// --- Orders ---

bool Fight::reaches(const Troop& troop, BoardCell from, const Troop& enemy)
{
    const int columns = std::abs(enemy.column - from.column), rows = std::abs(enemy.row - from.row);
    // Neighbours in a row or column are always reached. For others the range decides: 250 covers
    // two columns (220) and a diagonal (about 170), but not three columns (330).
    return columns + rows == 1 || span(columns, rows) <= static_cast<float>(troop.reach);
}

/// The first cell of the shortest free way to where the troop reaches the enemy; straight on where that is as short.
std::optional<BoardCell> Fight::findStep(const Troop& troop, const Troop& enemy) const
{
    // Straight steps stand in front, and the first way found wins; that is what prefers them among
    // equally short ways.
    static constexpr BoardCell kSteps[]
        = { { 1, 0 }, { -1, 0 }, { 0, 1 }, { 0, -1 }, { 1, 1 }, { 1, -1 }, { -1, 1 }, { -1, -1 } };
    struct Way {
        BoardCell first, last;
    };
    // A search in widening rings, where the list is also the queue. It grows inside the loop, so
    // its entries are read by index; a reference would dangle after a push.
    std::vector<Way> ways { { .last = { troop.column, troop.row } } };
    bool isSeen[kRows][kColumns] {};
    for (size_t i = 0; i < ways.size(); ++i)
        for (const BoardCell step : kSteps) {
            const BoardCell cell { ways[i].last.column + step.column, ways[i].last.row + step.row };
            // isFree() must come first, because it rejects cells off the board before they index
            // isSeen. The exchange marks the cell, so that each one is queued once.
            if (!isFree(cell) || std::exchange(isSeen[cell.row][cell.column], true))
                continue;
            // Each way carries its first cell along, as that is all the caller needs.
            ways.push_back({ i == 0 ? cell : ways[i].first, cell });
            if (reaches(troop, cell, enemy))
                return ways.back().first;
        }
    return std::nullopt;
}

/// For a troop that stands, or whose step ends within this second.
void Fight::think(Troop& troop)
{
    const BoardCell here { troop.column, troop.row };
    std::vector<Troop*> enemies = enemiesByDistance(troop);
    if (enemies.empty()) // the last one is about to be revived
        return command(troop, kTroopIdle, troop.targetId);
    // A troop stays with the enemy it is striking, even if another has come nearer.
    if (Troop* former = findTroop(troop.targetId);
        former && troop.order == kTroopAttack && reaches(troop, here, *former))
        return;
    const auto since = static_cast<float>(now);
    for (const Troop* enemy : enemies) {
        if (reaches(troop, here, *enemy)) {
            // The first blow falls at least half a second after the arrival, and not before the
            // next second: arriving at 7.3 it strikes in 8, at 7.6 in 9.
            troop.firstBlow = static_cast<int>(std::max(troop.arrival + 0.5f, since)) + 1;
            // A troop without a range waits in place for an enemy who is still walking, and thinks
            // again in the next second.
            const bool isThere = troop.reach > 0 || enemy->arrival < since + 1; // nobody strikes the air
            return command(troop, isThere ? kTroopAttack : kTroopEmbattle, enemy->troopId);
        }
        // An enemy to whom no way leads is passed over for the next nearest.
        if (const std::optional<BoardCell> next = findStep(troop, *enemy))
            return walk(troop, *next, *enemy);
    }
    // No way leads to anybody: it closes up behind the others.
    const Troop& nearest = *enemies.front();
    const BoardCell ahead { here.column + (nearest.column > here.column ? 1 : -1), here.row };
    if (nearest.column != here.column && isFree(ahead))
        return walk(troop, ahead, nearest);
    command(troop, kTroopIdle, nearest.troopId);
}

void Fight::walk(Troop& troop, BoardCell next, const Troop& enemy)
{
    const float way = span(next.column - troop.column, next.row - troop.row);
    // A step begins where the last one ended, so walking has no pauses. With a speed of 100, a
    // column of 110 takes about one second: from 7.4 to 8.4.
    troop.arrival = std::max(troop.arrival, static_cast<float>(now)) + way / (static_cast<float>(troop.speed) * kHaste);
    // The new cell is taken at the start of the step, so that nobody else chooses it meanwhile.
    troop.column = next.column;
    troop.row = next.row;
    command(troop, kTroopWalk, enemy.troopId);
}

void Fight::command(Troop& troop, TroopOrder order, int targetId)
{
    // Repeated orders are not sent, so callers may give them every second. A walk always goes out,
    // since its cell is new.
    if (order != kTroopWalk && order == troop.order && targetId == troop.targetId)
        return;
    troop.order = order;
    troop.targetId = targetId;
    const BoardCell cell { troop.column, troop.row };
    client.send(S2CTroopCommand { .troopId = troop.troopId,
        .command = order,
        .current = cell,
        .next = cell,
        .goal = { -1, -1 },
        .targetId = targetId });
}

// --- Blows ---

/// What a troop takes from an enemy in a second. The weaker team's blows count for less than their share.
int Fight::blowOf(const Troop& troop) const
{
    // The least value of 1 keeps two teams without strength from dividing by zero.
    const float most = std::max({ strength[0], strength[1], 1.f });
    // With strengths of 1000 and 800, the weaker side's blows count 0.45 * 0.8 = 0.36; equal teams
    // both keep 1.
    const float handicap = strength[troop.side] < most ? 0.45f * strength[troop.side] / most : 1;
    // Up to second 16 this is 1, and by second 21 it has grown to 3.
    const float weariness = 1 + static_cast<float>(std::max(now - kWeariness, 0)) / 2.5f;
    const float share = std::min(static_cast<float>(troop.fighting) / most, 0.7f); // a duel takes its time too
    return static_cast<int>(fullLife[1 - troop.side] * share * handicap * weariness / kSlaughter) + 1;
}

void Fight::strike()
{
    for (const Troop& troop : troops) {
        Troop* target = findTroop(troop.targetId);
        // Troops strike in list order, and one that falls in this loop gets its death order at
        // once and no longer strikes back. The spread comes from the time and the id instead of
        // dice: troop 3 in second 10 deals 91 percent.
        if (troop.order == kTroopAttack && now >= troop.firstBlow && target
            && reaches(troop, { troop.column, troop.row }, *target))
            hurt(*target, blowOf(troop) * (90 + (now * 7 + troop.troopId * 5) % 21) / 100, false); // not all alike
    }
}

void Fight::hurt(Troop& troop, int damage, bool isSkill)
{
    // Needs a living troop, as the upper bound must not be below 1. Life thus ends at exactly 0,
    // and the other side is credited only with what was really taken.
    damage = std::clamp(static_cast<int>(static_cast<float>(damage) * exposureOf(troop)), 1, troop.life);
    troop.life -= damage;
    sides[1 - troop.side].damage += damage;
    client.send(
        S2CTroopDamage { .troopId = troop.troopId, .damage = damage, .life = troop.life, .isCritical = isSkill });
    if (troop.life > 0)
        return;
    ++sides[1 - troop.side].kills;
    troop.diedAt = now;
    command(troop, kTroopDeath, troop.targetId);
}

void Fight::reviveTheFallen()
{
    for (Troop& troop : troops) {
        // reviveValue counts the revivals already used. The troop gets up in its old cell, which
        // its corpse has held until now.
        if (troop.life > 0 || troop.reviveValue >= troop.reviveCount || now < troop.diedAt + kRevival)
            continue;
        ++troop.reviveValue;
        troop.life = troop.maxLife / 2 + 1;
        troop.order = kTroopIdle;
        client.send(S2CBattleHero { .id = 358, .side = troop.side, .hero = troop });
    }
}

/// Who is on his way arrives first.
void Fight::cheer()
{
    // In the last second those still walking cheer as well, or they would not get to it at all.
    for (Troop& troop : troops)
        if (troop.life > 0 && (troop.arrival <= static_cast<float>(now) || now + 1 >= endsAt))
            command(troop, kTroopWin, troop.targetId);
}

} // namespace sample
