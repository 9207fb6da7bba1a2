/*
 * Plays fights of the server second by second and checks their length, their winner, the timing of
 * skills and how the client's board shows them. A Fight sends its records to the fixture, which is
 * its Sender, and sendBytes hands each to hear, where a test may inspect it or pass it on to the
 * board. Both teams come from one helper, so strength differs only by number, level and camp. The
 * rules object is shared by the helper, which equips the heroes, and by the fight itself.
 */
#include "sample/server/Battles.h"
#include "sample/server/Power.h"
#include "tests/Battle/BoardTest.h"

#include <set>

namespace {

using sample::Fight;
using sample::Team;

/// The server's fight, played on the client's board.
struct FightTest : BoardTest, sample::Sender {
    sample::FightRules rules;
    // Does nothing until a test listens, so a fight can send from its beginning.
    std::function<void(std::string_view)> hear = [](std::string_view) { };

    void sendBytes(std::string_view record) override { hear(record); }

    // Gives the record only if size and id both fit, else null. The size is compared first, so a
    // shorter record is never read. The pointer looks into the given bytes and is good only as
    // long as they are.
    template <class Record> static const Record* as(std::string_view bytes, int id = Record {}.id)
    {
        const auto* record = reinterpret_cast<const Record*>(bytes.data());
        return bytes.size() == sizeof(Record) && record->id == id ? record : nullptr;
    }

    // Heroes get ids from their camp, so the third of camp 2 is 203. Those of side 0 are mirrored
    // to the other half and numbered from 1, which is why the tests cast with hero 1. The two
    // tables have five places, so count may be 5 at most.
    Team team(int side, int camp, int count, int level) const
    {
        static constexpr int kRows[] = { 0, 2, 1, 0, 2 }, kColumns[] = { 8, 8, 9, 10, 10 };
        Team heroes;
        for (int i = 0; i < count; ++i) {
            DeployHeroItem& hero
                = heroes.emplace_back(sample::Battles::makeEnemy(camp * 100 + 1 + i, level, 3, kRows[i], kColumns[i]));
            rules.equip(hero);
            if (side == 0) {
                mirror(hero);
                hero.heroId = hero.troopId = i + 1;
            }
        }
        return heroes;
    }
};

TEST_F(FightTest, IsWonByStrengthInTwentyToFortySeconds)
{
    const struct {
        int count, level;
    } kTeams[] = { { 1, 10 }, { 3, 3 }, { 3, 30 }, { 4, 28 }, { 5, 28 }, { 5, 31 } };
    // Eight camps with six teams on either side make 288 fights.
    for (int camp = 1; camp <= 8; ++camp)
        for (const auto& first : kTeams)
            for (const auto& second : kTeams) {
                const Team teams[]
                    = { team(0, 1, first.count, first.level), team(1, camp, second.count, second.level) };
                Fight fight(*this, rules, teams[0], teams[1]);
                // In odd camps side 0 casts by itself, in even ones it doesn't; the result has to
                // hold both ways.
                fight.sides[0].isAutomatic = camp % 2;
                // The limit ends a fight that would go on for ever, and 99 seconds then fail the
                // check of 20 to 40.
                while (!fight.isOver() && fight.getSecond() < 99)
                    fight.playSecond();
                SCOPED_TRACE(testing::Message() << first.count << " of level " << first.level << " against "
                                                << second.count << " of level " << second.level << ", camp " << camp);
                EXPECT_NEAR(fight.getSecond(), 30, 10);
                EXPECT_NE(fight.isAlive(0), fight.isAlive(1));
                const int lead = sample::powerOf(teams[0]) - sample::powerOf(teams[1]);
                // The stronger side must live: a negative lead gives index 1, a positive one index
                // 0. With equal power either may win.
                EXPECT_TRUE(lead == 0 || fight.isAlive(lead < 0));
            }
}

TEST_F(FightTest, TakesMoraleForACastAndLandsItASecondLater)
{
    Fight fight(*this, rules, team(0, 1, 3, 20), team(1, 2, 3, 20));
    fight.sides[0].isAutomatic = fight.sides[1].isAutomatic = false;
    // Refused, as there is no morale for it yet.
    EXPECT_FALSE(fight.cast(0, 1));
    while (fight.sides[0].morale < 20)
        fight.playSecond();
    // Morale starts at -1, so the 0 expected after the cast must really have been sent.
    int morale = -1, castAt = 0, target = 0, hitAt = 0, weakenedUntil = 0;
    hear = [&](std::string_view bytes) {
        if (const auto* value = as<S2CBattleValue>(bytes))
            morale = value->value;
        if (const auto* cast = as<S2CSkillCast>(bytes))
            std::tie(castAt, target) = std::pair(fight.getSecond(), int { cast->targetId });
        if (const auto* hit = as<S2CTroopDamage>(bytes); hit && hit->isCritical && hit->troopId == target)
            hitAt = fight.getSecond();
        // Operation 1 is taken as the end of the weakening. A cast in second s hits in s + 1 and
        // weakens until s + 7, which the nine seconds played below cover.
        if (const auto* buff = as<S2CTroopBuff>(bytes); buff && buff->operation == 1 && buff->troopId == target)
            weakenedUntil = fight.getSecond();
    };
    EXPECT_TRUE(fight.cast(0, 1));
    EXPECT_EQ(morale, 0) << "five points are twenty quarters";
    for (int i = 0; i < 9; ++i)
        fight.playSecond();
    EXPECT_EQ(hitAt, castAt + 1);
    EXPECT_EQ(weakenedUntil, hitAt + 6);
}

TEST_F(FightTest, ReadsAsAFightOnTheBoard)
{
    Team own = team(0, 1, 5, 28), enemies = team(1, 2, 4, 28);
    // One revival, which must be seen exactly once on the board.
    enemies[0].reviveCount = 1;
    receiveList(24, own);
    receiveList(25, enemies);
    Fight fight(*this, rules, own, enemies);
    std::set<int> deathSeconds;
    hear = [&](std::string_view bytes) {
        const auto* command = as<S2CTroopCommand>(bytes);
        const Troop* troop = command ? troops.searchTroopById(command->troopId) : nullptr;
        if (command && command->command == kTroopWalk) {
            // The board hasn't received this record yet, so it still shows the state before the
            // step: the cell walked to must be empty there.
            EXPECT_TRUE(board().isEmptyAtGridPos({ command->next.row, command->next.column }));
            EXPECT_LE(std::abs(command->next.column - troop->gridPos.column), 1);
            EXPECT_NE(troops.searchTroopById(command->targetId), nullptr);
            // A troop that was already walking must have at least half of its shown soldiers on
            // the move: of 9 it takes 5.
            EXPECT_TRUE(troop->command.type != kTroopWalk
                || BoardTest::count(*troop, [](const Soldier& one) { return one.action.state == SoldierAction::kWalk; })
                        * 2
                    >= troop->shownSoldiers)
                << "troop " << troop->troopId << " stands in second " << fight.getSecond();
        }
        if (command && command->command == kTroopDeath)
            deathSeconds.insert(fight.getSecond());
        // The board acts on a cast only through the hero's skill, so the test fills that in before
        // the record is passed on.
        if (const auto* cast = as<S2CSkillCast>(bytes)) // as the battle's panel does
            board().forEachTroop([cast](Troop& each) {
                if (each.hero->heroId != cast->heroId)
                    return;
                each.hero->skill->castTargetId = cast->targetId;
                each.hero->skill->secondEffect = cast->isFollowUp;
                each.hero->addLauncherEffect();
                each.hero->setCastSkillPrepareTime(1);
            });
        receiveBytes(bytes);
    };
    while (!fight.isOver()) {
        // The board finishes the last second before the server plays the next, as a client running
        // behind it would.
        step(1);
        fight.playSecond();
        if (fight.getSecond() == 10)
            fight.summon(1, sample::Battles::makeEnemy(923, 10, 1, 3, 10));
    }
    step(1);
    EXPECT_GE(deathSeconds.size(), 4u);
    EXPECT_GT(posted(kMissileVanished), 50);
    EXPECT_GT(posted(kSkillNameShown), 4);
    EXPECT_EQ(posted(kHeroRevived), 1);
    EXPECT_EQ(posted(kHeroSummoned), 1);
    for (const DeployHeroItem& hero : fight.teamOf(1))
        EXPECT_EQ(troops.searchTroopById(hero.troopId), nullptr);
    // A fallen hero may have no troop left, so the pointer is used only where life remains.
    for (const DeployHeroItem& hero : fight.teamOf(0))
        if (const Troop* winner = troops.searchTroopById(hero.troopId); hero.life > 0) {
            EXPECT_EQ(winner->life, hero.life);
            // Soldiers cheer facing down or up; together it must be all that are shown.
            EXPECT_EQ(playing(*winner, "win_B_D") + playing(*winner, "win_B_U"), winner->shownSoldiers);
        }
}

} // namespace
