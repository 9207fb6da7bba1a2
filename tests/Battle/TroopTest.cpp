/*
 * Checks how a troop looks and behaves on the board as commands, damage, healing and buffs arrive.
 * A test puts heroes down, sends messages, lets time pass with step() and then counts soldiers by
 * visibility, clip or cell. Troops, soldiers, missiles and numbers come from shared containers, so
 * many checks are about what is given back and when: a dead troop keeps its cell for a little over
 * three seconds, and its object may then serve another hero.
 */
#include "Game/Battle/BloodContainer.h"
#include "Game/Battle/Buffer.h"
#include "Game/Battle/FloatingLabels.h"
#include "Game/Battle/Missile.h"
#include "Game/Battle/MissileContainer.h"
#include "Game/Battle/SoldierContainer.h"
#include "Game/Framework/AnimationManager.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"
#include "tests/Battle/BoardTest.h"

namespace {

using TroopTest = BoardTest;

// The flag must have a node of this name, since it is used unchecked. A node under a hidden parent
// counts as hidden too.
bool shows(const Troop& troop, std::string_view name) { return troop.flagNode->findByName(name)->isVisibleInTree(); }

TEST_F(TroopTest, TakesItsCommandsWhileABattleRuns)
{
    Troop& troop = put(item(7, kSwords, 0, 0));
    Troop& enemy = put(item(9, kSwords, 1, 5), 1);
    // Cells in messages have the column first: next { 1, 0 } is row 0, column 1. The cell changes
    // hands when the command comes, not when the soldiers arrive.
    S2CTroopCommand walk { .troopId = 7, .command = kTroopWalk, .next = { 1, 0 }, .goal = { 4, 2 }, .targetId = 9 };
    receive(walk);
    EXPECT_EQ(board().getTroopByPos({ 0, 1 }), &troop);
    EXPECT_TRUE(board().isEmptyAtGridPos({ 0, 0 }));
    EXPECT_EQ(troop.goalCell, (GridPos { 2, 4 }));
    EXPECT_EQ(troop.hero->lockTargetId, 9);

    // Seen from the other side the board is turned by half a circle: row r becomes 2 - r and
    // column c becomes 10 - c, so { 1, 0 } ends at row 2, column 9.
    battle.mirrorSide = 1;
    receive(walk);
    EXPECT_EQ(troop.command.pos, (GridPos { 2, 9 }));
    EXPECT_EQ(troop.command.goal, (GridPos { 0, 6 }));
    // A goal of -1 means that there is none. It must not be turned, which would make it row 3,
    // column 11.
    walk.goal = { -1, -1 };
    receive(walk);
    EXPECT_EQ(troop.command.goal, (GridPos { -1, -1 }));
    receive(S2CTroopCommand { .troopId = 7, .command = kTroopEmbattle, .current = { 10, 1 } });
    EXPECT_EQ(troop.goalCell, (GridPos { 1, 0 }));
    EXPECT_EQ(troop.command.type, kTroopEmbattle);
    receive(S2CTroopCommand { .troopId = 7, .command = kTroopAttack, .current = { 0, 0 }, .targetId = 9 });
    EXPECT_EQ(troop.gridPos, (GridPos { 2, 10 }));
    EXPECT_EQ(troop.goalCell, (GridPos { 2, 10 }));

    forget();
    // The unknown target 99 leaves the old one in place. There is no troop 8, so its order is not
    // posted, and a damage message with isCritical 2 takes no life.
    receive(S2CTroopCommand { .troopId = 7, .command = kTroopAttack, .targetId = 99 });
    receive(S2CTroopCommand { .troopId = 8, .command = kTroopDeath });
    receive(S2CTroopDamage { .troopId = 7, .isCritical = 2 });
    EXPECT_EQ(posted(kTroopCommanded), 1) << "for the troop that there is";
    EXPECT_EQ(troop.command.target, &enemy);
    EXPECT_EQ(troop.life, 1600);

    receive(S2CBattleFinish {});
    // The battle is over, so a single command no longer counts and the attack stays.
    receive(S2CTroopCommand { .troopId = 7 });
    EXPECT_EQ(troop.command.type, kTroopAttack);
    receive(217, { 0, 1, 26, 7, kTroopIdle, 0, 0, 0, 0, 0, 0, 0 });
    EXPECT_EQ(troop.command.type, kTroopIdle) << "a batch is applied between battles too";
    EXPECT_FALSE(battle.battleRunning);
}

TEST_F(TroopTest, ShowsAsManySoldiersAsItsLifeIsGoodFor)
{
    // A soldier's share is maxLife / soldiers rounded up, and a share that is only partly left
    // still keeps him standing: 1000 / 9 gives 112, so life 112 leaves 1, 113 leaves 2 and 500
    // leaves 5. Of 40 soldiers 16 are shown, and 0 soldiers or a maxLife of 0 give nobody.
    const struct {
        int soldiers, maxLife, life, standing;
    } kCases[] = { { 9, 1000, 1000, 9 }, { 9, 1000, 500, 5 }, { 9, 1000, 113, 2 }, { 9, 1000, 112, 1 },
        { 9, 1000, 0, 0 }, { 40, 1600, 1600, 16 }, { 0, 1000, 1000, 0 }, { 9, 0, 0, 0 } };
    int id = 0;
    for (const auto& each : kCases) {
        ++id;
        DeployHeroItem hero = item(id, kSwords, 0, id);
        hero.soldiers = each.soldiers;
        hero.life = hero.maxLife = each.maxLife;
        // There are two ways to the same life: this troop loses it on the board, the other, in row
        // 1, arrives with it.
        Troop& hurtHere = put(hero);
        hurt(hurtHere, each.life);
        hero.troopId += 20;
        hero.row = 1;
        hero.life = each.life;
        Troop& cameWounded = put(hero);
        EXPECT_EQ(seen(cameWounded), each.standing) << id;
        // The fallen of the first troop take a while to fade, so it is counted only now, while the
        // second could be counted at once.
        step(2.7);
        for (const Troop* troop : { &hurtHere, &cameWounded }) {
            // The win order is for those who stand; the fallen must not get up for it.
            order(*troop, kTroopWin);
            EXPECT_EQ(playing(*troop, "win_B_D"), each.standing) << id;
            EXPECT_EQ(seen(*troop), each.standing) << id;
        }
    }
}

TEST_F(TroopTest, KeepsSoldiersUpWhoAreHealedWhileTheyFade)
{
    Troop& troop = put(item(1, kSpears, 1, 1));
    // Of 16 soldiers 4 stay up and 12 fade. The healing to 1200 comes before they are gone and
    // calls for 12, so 8 of them must return and not vanish when their fade would have ended.
    hurt(troop, 400);
    step(1.5);
    receive(S2CTroopRemedy { .troopId = 1, .amount = 800, .life = 1200 });
    step(3);
    EXPECT_EQ(seen(troop), 12);
    EXPECT_EQ(playing(troop, "idle_B_D") + playing(troop, "idle_B_U"), 12);
    // The bar shows 1200 of 1600.
    EXPECT_FLOAT_EQ(troop.flagNode->findByName("spr_blood")->getScaleY(), 0.75f);
}

TEST_F(TroopTest, FreesItsCellAfterItsDeathAndServesAnotherHeroAfresh)
{
    DeployHeroItem hero = item(1, kSwords, 1, 1);
    hero.reviveCount = 2;
    hero.reviveValue = 1;
    Troop& troop = put(hero);
    put(item(2, kArchers, 1, 2));
    receive(S2CTroopBuff { .troopId = 1, .buffId = 1 });
    // With a reviveCount of 2 and a reviveValue of 1, the second life shows only as
    // img_life_kong_2.
    EXPECT_TRUE(shows(troop, "img_buff_point_0") && shows(troop, "img_life_1") && shows(troop, "img_life_kong_2"));
    EXPECT_FALSE(shows(troop, "img_life_2"));
    // The tag belongs to one use of the object, so whoever kept it can tell that the troop now
    // serves somebody else.
    const int tag = troop.getTag();

    // Troop 2 holds that cell. After the refusal the dead troop must still free its own cell and
    // not that of its neighbour.
    receive(S2CTroopCommand { .troopId = 1, .command = kTroopWalk, .next = { 2, 1 } }); // the board refuses that
    order(troop, kTroopDeath);
    step(2);
    // Another blow on the dead does not start the wait anew: the cell is still held 3.1 s after
    // the order and free at 3.3 s.
    hurt(troop, 0);
    step(1.1);
    EXPECT_EQ(board().getTroopByPos({ 1, 1 }), &troop);
    step(0.2);
    EXPECT_TRUE(board().isEmptyAtGridPos({ 1, 1 }));
    EXPECT_FALSE(board().isEmptyAtGridPos({ 1, 2 }));
    EXPECT_EQ(troops.searchTroopById(1), nullptr);

    // The container hands out the same object again. Nothing of the first hero may show, neither
    // his buffs and lives nor the clips of his side.
    EXPECT_EQ(&put(item(3, 203, 0, 9), 1), &troop);
    EXPECT_FALSE(troop.isValideWithID(tag));
    EXPECT_EQ(seen(troop), 16);
    EXPECT_EQ(playing(troop, "idle_R_U"), 16);
    EXPECT_EQ(troop.flagNode->find<engine::Text>("txt_heroName")->getString(), "Garrick Oak");
    EXPECT_FALSE(shows(troop, "img_buff_point_0") || shows(troop, "img_life_kong_0"));
    EXPECT_EQ(troop.bufferUp->countChildren(), 0);
}

TEST_F(TroopTest, StaysWhenItIsRevived)
{
    // With mirrorSide 1 the server's side 1 is the own side, 0, and row 0, column 9 becomes row 2,
    // column 1.
    battle.mirrorSide = 1;
    DeployHeroItem hero = item(1, kSwords, 0, 9);
    hero.soldiers = 8;
    Troop& troop = put(hero, 1);
    EXPECT_EQ(troop.side, 0);
    order(troop, kTroopDeath);
    runFrame(3); // the long frame that ended as the order came
    // The troop is still on its cell now, so the revival has to call off its removal; the 4 s that
    // follow would otherwise see it go.
    step(2);
    // The troop had 8 soldiers and now gets 16 with 100 life each, of whom 1000 life keeps 10 up.
    // The count of 16 in use shows that the former 8 are not held besides.
    hero.soldiers = 16;
    hero.life = 1000;
    receive(S2CBattleHero { .id = 358, .side = 1, .hero = hero });
    step(4);
    EXPECT_EQ(posted(kOwnHeroEntered), 1);
    EXPECT_EQ(troop.gridPos, (GridPos { 2, 1 }));
    EXPECT_EQ(board().getTroopByPos({ 2, 1 }), &troop);
    EXPECT_EQ(seen(troop), 10);
    EXPECT_EQ(SoldierContainer::sharedSoldierContainer()->getUsedCount(), 16);
    EXPECT_NE(battle.statistics.getStatisticsItem(1, 1), nullptr) << "by the server's side";
}

TEST_F(TroopTest, ComesBackAfterItHasGoneAlready)
{
    const DeployHeroItem chief = item(1, kSwords, 1, 9);
    order(put(chief, 1), kTroopDeath);
    step(4);
    ASSERT_EQ(troops.searchTroopById(1), nullptr);
    receive(S2CBattleHero { .id = 358, .side = 1, .hero = chief }); // the line stood still
    // The troop is looked up anew, because the one from put() has gone back to the container.
    const Troop* troop = troops.searchTroopById(1);
    ASSERT_NE(troop, nullptr);
    EXPECT_EQ(troop->side, 1);
    EXPECT_EQ(seen(*troop), 16);
    EXPECT_EQ(posted(kEnemyHeroEntered), 1);
}

TEST_F(TroopTest, IsSeenOnACellThatIsHeldForAnother)
{
    Troop& first = put(item(1, kSwords, 1, 1));
    // The second comer is drawn, but the cell stays with the first, and his leaving must not empty
    // it.
    Troop& second = put(item(2, kSpears, 1, 1));
    EXPECT_EQ(count(second, [](const Soldier& one) { return one.getParent() != nullptr; }), 16);
    EXPECT_EQ(board().getTroopByPos({ 1, 1 }), &first);
    order(second, kTroopDeath);
    step(4);
    EXPECT_EQ(board().getTroopByPos({ 1, 1 }), &first);

    // A dying troop gives way: the third holds the cell at once, and the later removal of the
    // first must leave it to him.
    order(first, kTroopDeath);
    const Troop& third = put(item(3, kArchers, 1, 1));
    EXPECT_EQ(board().getTroopByPos({ 1, 1 }), &third) << "no skill would find him";
    step(4);
    EXPECT_EQ(board().getTroopByPos({ 1, 1 }), &third);
}

TEST_F(TroopTest, HasACellAgainWhenItIsRevivedAfterAnotherWasSummonedThere)
{
    const DeployHeroItem chief = item(1, kSwords, 1, 1);
    const Troop& troop = put(chief);
    order(troop, kTroopDeath);
    put(item(2, kArchers, 1, 1));
    // Troop 2 moves on, so the cell is empty when its former owner is revived. He is still in the
    // container, as no time has passed since his death.
    receive(S2CTroopCommand { .troopId = 2, .command = kTroopWalk, .next = { 2, 1 }, .goal = { -1, -1 } });
    receive(S2CBattleHero { .id = 358, .hero = chief });
    EXPECT_EQ(board().getTroopByPos({ 1, 1 }), &troop);
}

TEST_F(TroopTest, TakesThoseAlongWhoWereHealedOnItsWay)
{
    Troop& troop = put(item(1, kSwords, 1, 1));
    const auto walkTo = [this](int column) {
        receive(S2CTroopCommand { .troopId = 1, .command = kTroopWalk, .next = { column, 1 }, .goal = { -1, -1 } });
        step(3);
    };
    // Twelve soldiers fall in column 1 while the other four walk to column 2, where the healing
    // restores all 16. They must then all make the way back.
    hurt(troop, 400);
    walkTo(2);
    receive(S2CTroopRemedy { .troopId = 1, .amount = 1200, .life = 1600 });
    walkTo(1);
    const engine::Vec2 other = ChessGrid::at({ 1, 2 }).viewPos;
    EXPECT_EQ(count(troop,
                  [&](const Soldier& one) {
                      // A soldier left behind would be nearer to column 2 than to the cell of his
                      // troop.
                      return one.getPosition().distance(troop.viewPos) < one.getPosition().distance(other);
                  }),
        16);
}

TEST_F(TroopTest, MarchesFacingWhereItGoes)
{
    Troop& troop = put(item(1, kRiders, 1, 1));
    step(2.1);
    // A step to a higher column or row plays the D clip, one to a lower the U clip. The flip is -1
    // where only the row changes, and 1 where the column does.
    const struct {
        BoardCell next;
        const char* clip;
        float flip;
    } kSteps[] = { { { 2, 1 }, "run_B_D", 1 }, { { 2, 2 }, "run_B_D", -1 }, { { 2, 1 }, "run_B_U", -1 },
        { { 1, 0 }, "run_B_U", 1 } };
    for (const auto& each : kSteps) {
        // The counts start from zero again, so the dust of each march is judged by itself.
        forget();
        receive(S2CTroopCommand { .troopId = 1, .command = kTroopWalk, .next = each.next, .goal = { -1, -1 } });
        step(0.4);
        EXPECT_TRUE(troops.anyWalking);
        EXPECT_EQ(playing(troop, each.clip), 16) << each.clip;
        EXPECT_EQ(troop.getSoldierByIndex(0)->animation->getScaleX(), each.flip) << each.clip;
        EXPECT_GT(posted(kViewEffect), 16) << "riders raise dust";
        // Two seconds in all are enough for one cell. The flag must then have come along with the
        // soldiers.
        step(1.6);
        EXPECT_FALSE(troops.anyWalking);
        EXPECT_LT(troop.flagNode->getPosition().distance(troop.viewPos), 10);
    }
    // The goal lies two columns beyond the next cell. No further command comes, yet the soldiers
    // go on toward the goal, so they have its cell and still a speed.
    receive(S2CTroopCommand { .troopId = 1, .command = kTroopWalk, .next = { 2, 0 }, .goal = { 4, 0 } });
    step(4);
    EXPECT_EQ(count(troop, [](const Soldier& one) { return one.cell == (GridPos { 0, 4 }) && one.moveSpeed > 0; }), 16);
}

TEST_F(TroopTest, ShootsUntilItsTargetIsDead)
{
    Troop& archers = put(item(1, kArchers, 1, 2));
    Troop& enemy = put(item(2, kSwords, 1, 5), 1);
    std::vector<float> impacts;
    whenPosted(kViewEffect, [&](AnimationNode* node) { impacts.push_back(node->getPositionX()); });
    order(archers, kTroopAttack, 2);
    step(3.4);
    EXPECT_EQ(posted(kMissileLaunched), 16) << "one arrow each";
    // The death of the target ends the attack with no order to the archers: they turn idle by
    // themselves, and 16 vanished missiles show that no other volley followed.
    order(enemy, kTroopDeath);
    step(3);
    EXPECT_EQ(archers.command.type, kTroopIdle);
    EXPECT_EQ(posted(kMissileVanished), 16);
    EXPECT_EQ(MissileContainer::sharedMissileContainer()->getUsedCount(), 0);
    ASSERT_EQ(impacts.size(), 16u);
    for (const float x : impacts)
        EXPECT_NEAR(x, ChessGrid::at({ 1, 5 }).viewPos.x, 60);
}

TEST_F(TroopTest, ThrowsAMissileInAnArc)
{
    table("missle.csv", "Type,FlyStyle,Speed,Gravity,AnimationID\n1,2,300,400,24\n");
    Missile* missile = MissileContainer::sharedMissileContainer()->obtainMissile(1);
    // The way of 300 takes one second. Half way x is 150, and with gravity 400 the height is 200 *
    // 0.5 - 400 * 0.5 * 0.5 / 2 = 50.
    missile->launchParabolaToTarget({ 0, 0 }, { 300, 0 }, 1);
    step(0.5);
    EXPECT_NEAR(missile->getPositionX(), 150, 10);
    EXPECT_NEAR(missile->getPositionY(), 50, 8);
    step(0.6);
    EXPECT_LT(missile->getPosition().distance({ 300, 0 }), 25);
    // The table has no row for type 2, so there is no missile either.
    EXPECT_EQ(MissileContainer::sharedMissileContainer()->obtainMissile(2), nullptr);
}

TEST_F(TroopTest, LetsNumbersRiseAndGo)
{
    put(item(1, kSwords, 1, 1));
    std::vector<std::pair<std::string, int>> numbers; // with their green
    // The labels are read as they appear, because within a second they go back to their container.
    whenPosted(kBloodTipsShown, [&](BloodTips* tips) {
        const auto* label = tips->find<engine::BitmapText>("txt_hurt");
        numbers.emplace_back(label->getString(), label->getColor().g);
    });
    receive(S2CTroopDamage { .troopId = 1, .damage = 250, .life = 1350 });
    receive(S2CTroopDamage { .troopId = 1, .damage = 0, .life = 1350, .isCritical = 1 });
    receive(S2CTroopRemedy { .troopId = 1, .amount = 80, .life = 1430 });
    EXPECT_EQ(numbers, (decltype(numbers) { { "-250", 84 }, { "+0", 232 }, { "+80", 243 } }));
    step(1);
    EXPECT_EQ(BloodContainer::sharedBloodContainer()->getUsedCount(), 0);
}

TEST_F(TroopTest, ShowsTheFirstFiveBuffs)
{
    Troop& troop = put(item(1, kSwords, 1, 1));
    // The second 1 and the unknown 99 add nothing. That leaves 6 effects, 2 above and 4 below,
    // while the flag has points for only 5.
    for (const int buff : { 1, 1, 2, 4, 6, 8, 3, 99 })
        receive(S2CTroopBuff { .troopId = 1, .buffId = buff });
    EXPECT_EQ(troop.bufferUp->countChildren(), 2);
    EXPECT_EQ(troop.bufferDown->countChildren(), 4);
    const auto* last = troop.flagNode->find<engine::ImageView>("img_buff_point_4");
    EXPECT_EQ(last->getPictureName(), "ZD_BG_Bottom_lu.png");
    // Without buff 1 the others move up: the fifth point stood for buff 8 and now stands for 3, so
    // its picture changes.
    receive(S2CTroopBuff { .troopId = 1, .buffId = 1, .operation = 1 });
    EXPECT_EQ(last->getPictureName(), "ZD_BG_Bottom_hong.png");
    EXPECT_EQ(troop.bufferUp->countChildren(), 1);
}

TEST_F(TroopTest, PlaysPassivesOneAfterTheOtherAndLetsThemGo)
{
    Troop& troop = put(item(1, kSwords, 1, 1));
    std::vector<AnimationNode*> names;
    whenPosted(kTopEffect, [&](AnimationNode* node) { names.push_back(node); });
    troop.addPassive(1);
    troop.addPassive(5);
    // The second passive has its node already but stays hidden for about a second, until the first
    // has had its turn.
    step(0.9);
    EXPECT_TRUE(names[0]->isVisible() && !names[1]->isVisible());
    step(0.2);
    EXPECT_TRUE(names[1]->isVisible());
    EXPECT_EQ(names[1]->find<engine::ImageView>("body")->getPictureName(), "passive_2.png");

    // The first node goes back and is taken by another user while the troop lives on. The troop
    // must have let go of it, or the next step would place it at the troop's centre, as it does
    // with names[1].
    AnimationManager::getInstance()->addFreeNode(names[0]);
    ASSERT_EQ(AnimationManager::getInstance()->getFreeNode(94, true), names[0]);
    step();
    EXPECT_EQ(names[0]->getPosition(), engine::Vec2()) << "its next user places it";
    EXPECT_EQ(names[1]->getPosition(), troop.getCenterPosOnView());
}

TEST_F(TroopTest, ShowsAMaskAndAScoreOnItsFlag)
{
    DeployHeroItem hero = item(1, kSwords, 1, 9);
    // The mask replaces both the name and the head that the flag would show for the hero.
    hero.maskId = 2;
    Troop& troop = put(hero, 1);
    Flag& flag = *troop.flagNode;
    EXPECT_EQ(flag.find<engine::Text>("txt_heroName")->getString(), "Grey hood");
    EXPECT_EQ(flag.find<engine::ImageView>("spr_heroIcon")->getPictureName(), "image/heroCircleHead/mask_2_Y.png");
    EXPECT_EQ(flag.findByName("spr_bloodbarcell_3")->getPositionY(), 30);
    EXPECT_FALSE(shows(troop, "spr_bloodbarcell_4"));

    // The 0.5 is a delay: the tip is hidden at first, seen after 0.6 s and gone again by 2.1 s.
    flag.addScore(5, 40, 77, 0.5f);
    EXPECT_FALSE(shows(troop, "campTips"));
    step(0.6);
    EXPECT_TRUE(shows(troop, "img_scoreBadge"));
    EXPECT_EQ(flag.find<engine::ImageView>("img_scoreBadge")->getPictureName(), "Verein_Battle_EvenCut_11.png");
    step(1.5);
    EXPECT_FALSE(shows(troop, "campTips"));
}

} // namespace
