/*
 * Checks whom a hero's skill marks and hits. Six troops stand on fixed cells, and the tests change
 * the one skill row that the caster was given by pointer, so a new side or style takes effect
 * without another init. prepare() shows the masks on the board and cast() plays the skill; both
 * give a short string, so that many styles can be compared in one table.
 */
#include "Game/Battle/SkillRange.h"
#include "Game/Data/HeroTables.h"
#include "Game/Runtime/Post.h"
#include "engine/widget/ImageView.h"
#include "tests/Battle/BoardTest.h"

namespace {

/// Troop 1 casts.
///     row 2      3        6
///     row 1   1     4
///     row 0      2     5
struct SkillTest : BoardTest {
    // The caster keeps the address of this row, so it has to live as long as the test does.
    HeroSkillConfig row;
    Hero* caster;

    SkillTest()
    {
        const struct {
            int heroType, row, column, grade, force, fighting, life;
        } kTroops[] = { { kSwords, 1, 0, 3, 50, 100, 1600 }, { kArchers, 0, 1, 4, 70, 100, 800 },
            { 201, 2, 1, 5, 70, 100, 800 }, { kRiders, 1, 2, 1, 10, 300, 1600 }, { 202, 0, 3, 1, 10, 200, 1600 },
            { 301, 2, 4, 9, 90, 100, 400 } };
        int id = 0;
        for (const auto& each : kTroops) {
            DeployHeroItem hero = item(++id, each.heroType, each.row, each.column);
            hero.grade = each.grade;
            hero.attributes[0] = each.force;
            // The second attribute rises with the id and the third falls, so a choice by either of
            // them does not end in a tie.
            hero.attributes[1] = id;
            hero.attributes[2] = -id;
            hero.fighting = each.fighting;
            hero.life = each.life;
            put(hero, id > 3);
        }
        row.id = kSwords;
        row.icon = row.icon2 = "skill_blow.png";
        row.targetEffectUp = row.targetEffectDown = row.targetEffectUp2 = 20;
        row.targetRange = 360;
        caster = troops.searchTroopById(1)->hero;
        caster->init(caster->config, &row);
        // Both targets are troop 5, who is neither the foremost enemy nor the first by id, so a
        // style that goes by the lock can be told from the others.
        caster->lockTargetId = caster->skill->castTargetId = 5;
    }

    /// The troops on which the cast plays, in its order.
    std::string cast()
    {
        std::string hit;
        // An effect is matched to a troop by its position, which must be exactly the viewPos of
        // that troop.
        whenPosted(kTopEffect, [&](AnimationNode* node) {
            board().forEachTroop([&](const Troop& troop) {
                if (troop.viewPos == node->getPosition())
                    hit += std::to_string(troop.troopId);
            });
        });
        caster->skillAttack();
        // The listener holds hit by reference, so an empty one takes its place before hit goes out
        // of scope.
        whenPosted(kTopEffect, [] { });
        return hit;
    }
    /// A letter for each troop: Self, Ally, Enemy, Range.
    std::string masks()
    {
        std::string letters;
        for (int id = 1; id <= 6; ++id) {
            // The letter is the character at index 16 of the picture's name; a dot stands for a
            // hidden mask.
            const SkillRange& mask = *troops.searchTroopById(id)->skillRange;
            letters += mask.isVisible() ? mask.maskImage->getPictureName().at(16) : '.';
        }
        return letters;
    }
    std::string prepare()
    {
        // Null goes first, so that no mask of the previous case is left over.
        post(kSkillHeroPrepared, nullptr);
        post(kSkillHeroPrepared, caster);
        return masks();
    }
};

TEST_F(SkillTest, MarksAndHitsWhomItsStyleSelects)
{
    // In masks the place is the troop id, while in hit the order counts: style 3 against the enemy
    // begins with the locked 5, then takes 4 and 6. Style 2 leaves out 6, who is beyond the range
    // of 360. Style 21 finds 2 and 3 both with force 70 and fighting 100; style 24 finds 4 and 5
    // with force 10 and takes 5, whose fighting is 200 against 300.
    const struct {
        int side, style;
        const char *masks, *hit;
    } kCases[] = {
        { 0, 0, "S.....", "1" },
        { 1, 1, "S...E.", "5" },
        { 1, 2, "R..EE.", "54" },
        { 0, 2, "RAA...", "123" },
        { 0, 3, "SAA...", "123" },
        { 1, 3, "S..EEE", "546" },
        { 0, 4, "S.A...", "13" },
        { 0, 5, "SAA...", "23" },
        { 1, 5, "S..E..", "4" },
        { 0, 6, "S.....", "1" },
        { 1, 6, "S....E", "6" },
        { 0, 7, "SA....", "2" },
        { 1, 7, "S....E", "6" },
        { 0, 8, "SA....", "21" },
        { 1, 9, "S...E.", "5" },
        { 1, 19, "S..E..", "4" },
        { 1, 20, "S...E.", "5" },
        { 0, 21, "SA....", "2" }, // equal in force and fighting: the smaller id
        { 1, 22, "S....E", "6" },
        { 0, 23, "A.....", "1" },
        { 1, 24, "S...E.", "5" }, // equal in force: less fighting
        { 1, 25, "S..E..", "4" },
        { 1, 26, "S....E", "6" },
        { 1, 27, "S..E..", "4" },
        { 0, 28, "SA....", "2" },
        { 1, 29, "S.....", "" },
        { 2, 3, "......", "" },
    };
    for (const auto& each : kCases) {
        row.targetSide = each.side;
        row.targetStyle = each.style;
        EXPECT_EQ(prepare(), each.masks) << "style " << each.style << " on side " << each.side;
        EXPECT_EQ(cast(), each.hit) << "style " << each.style << " on side " << each.side;
    }
}

TEST_F(SkillTest, SparesHigherGradesAndTheDead)
{
    // The caster has grade 3. With a targetGrade of 1 he reaches troop 2 of grade 4, but not troop
    // 3 of grade 5.
    row.targetStyle = 3;
    row.targetGrade = 1;
    EXPECT_EQ(cast(), "12");

    // No time passes after these orders, so the dead have not yet been removed and must be passed
    // over by their state.
    for (const int id : { 4, 5, 6 })
        order(*troops.searchTroopById(id), kTroopDeath);
    row.targetSide = 1;
    EXPECT_EQ(cast(), "");
    row.targetStyle = 28;
    EXPECT_EQ(cast(), "");
    row.style = 2;
    EXPECT_EQ(cast(), "1") << "a healing falls back on the caster";
}

TEST_F(SkillTest, ReachesWhoWasHaltedWhereTheServerHasHim)
{
    row.targetSide = 1;
    row.targetStyle = 2;
    EXPECT_EQ(prepare(), "R..EE.");
    const Troop& walker = *troops.searchTroopById(6);
    receive(S2CTroopCommand { .troopId = 6, .command = kTroopWalk, .next = { 3, 2 }, .goal = { -1, -1 } });
    step(0.1);
    // The walk has already given him column 3, and order() sends that cell, though he has gone
    // only 0.1 s of the way. Judged by that cell he is in range.
    order(walker, kTroopIdle);
    EXPECT_EQ(prepare(), "R..EEE");
}

TEST_F(SkillTest, PlaysOnceASecondAfterTheLastOrder)
{
    row.style2 = row.targetSide2 = row.targetStyle2 = 1;
    caster->setCastSkillPrepareTime(1);
    step(0.5);
    // The second order starts the time anew: 0.9 s after it, which is 1.4 s after the first,
    // nothing has played yet.
    caster->setCastSkillPrepareTime(1);
    step(0.9);
    EXPECT_EQ(posted(kSkillNameShown), 0);
    step(3);
    EXPECT_EQ(posted(kSkillNameShown), 1);
    EXPECT_EQ(posted(kBottomEffect), 1);
    EXPECT_EQ(posted(kSecondSkillNameShown), 0);

    // The row had its second effect filled in from the start, but it plays only with this flag.
    // Hit 1 is the caster, from style 0, and hit 5 the locked enemy, from style 1.
    caster->skill->secondEffect = 1;
    EXPECT_EQ(cast(), "15");
    EXPECT_NE(field().findByName("icon"), nullptr);
    step(2);
    EXPECT_EQ(field().findByName("icon"), nullptr) << "both banners have gone";
}

TEST_F(SkillTest, LetsItsMasksFollowTheBattle)
{
    row.targetSide = row.targetStyle = 1;
    EXPECT_EQ(prepare(), "S...E.");
    EXPECT_TRUE(caster->targetValid);
    // No troop has this id. The masks are not renewed at once, so the test waits a little over a
    // second.
    caster->lockTargetId = 99;
    step(1.1);
    EXPECT_EQ(masks(), "S.....");
    EXPECT_FALSE(caster->targetValid);

    post(kSupportHeroPrepared, troops.searchTroopById(2)->hero.get());
    step(1.1);
    EXPECT_EQ(masks(), ".S....");
    // The end of the battle clears the masks immediately, with no step in between.
    receive(S2CBattleFinish {});
    EXPECT_EQ(masks(), "......");
}

} // namespace
