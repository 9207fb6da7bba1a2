/*
 * Fills the shared processors with heroes, mercenaries and enemies, points a deploy slot at one of
 * them, and reads the outcome back from the named nodes of the cell. The fixture gives the player
 * three heroes; a test adds the tables, the team or the battle type it needs. Since the slot looks
 * these up in shared singletons, the data is put in place before the setter that depends on it.
 * The cases cover both the player's slot and the enemy's, including unknown ids and empty places.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Drag/UiEnemyDeployItem.h"
#include "Game/Ui/Common/Drag/UiHeroDeployItem.h"
#include "engine/widget/Text.h"
#include "tests/support/UiTest.h"

namespace {

struct DeploySlotTest : UiTest {
    DeploySlotTest()
    {
        // Hero 1 has 3 soldiers of 1000, that is 0.3 percent, which the troop bar test relies on.
        // Heroes 2 and 3 leave their troops unset.
        heroes.heroList.append({ .heroId = 1,
            .heroType = 101,
            .grade = 9,
            .level = 30,
            .armyCapacity = 1000,
            .soldiers = 3,
            .actionForce = 4 });
        heroes.heroList.append({ .heroId = 2, .heroType = 102, .grade = 1, .level = 1 });
        heroes.heroList.append({ .heroId = 3, .heroType = 103, .grade = 1, .level = 1 });
    }
    // Looks at prefix0 up to prefix(count-1); each visible node adds 1.
    int countShown(const std::string& prefix, int count) const
    {
        int shown = 0;
        for (int i = 0; i < count; ++i)
            shown += isShown(prefix + std::to_string(i));
        return shown;
    }
    float blood() const { return percent("progress_blood"); }

    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    User& user = *User::sharedUser();
};

TEST_F(DeploySlotTest, HoldsAHeroAMercenaryOrAType)
{
    CountryWarProcessor::sharedCountryWarProcessor()->mercenaries.append(
        { .key = 7, .heroType = 201, .grade = 2, .level = 44 });
    auto* slot = makeCell<UiHeroDeployItem>();
    EXPECT_FALSE(isShown("node_visual"));
    // Nobody is told by two values: a new slot returns 0, a cleared one -1.
    EXPECT_EQ(slot->getHeroID(), 0);
    EXPECT_EQ(slot->createDragImage(), nullptr);

    slot->setMercenarykeyID(7);
    EXPECT_EQ(text("txt_name") + text("txt_level"), "Brannoc Thorn44");
    EXPECT_EQ(picture("bg"), "commonHero/TY_Bg_Head_4.png");
    // A slot has one occupant, so setting an own hero must drop the mercenary's key to -1.
    slot->setHeroID(2);
    EXPECT_EQ(slot->getMercenarykeyID(), -1);
    EXPECT_EQ(text("txt_name"), "Sela Wynn");

    // Mission type and hero list go in before the setter. Type 101, listed with 0, then gets the
    // mark; type 102, listed with 1, does not.
    user.setMissionType(13);
    ContendProcessor::sharedContendProcessor()->selectableHeroes = { { 0, 101 }, { 1, 102 } };
    slot->setHeroWithParams(102, 60, 5, 0);
    EXPECT_FALSE(isShown("img_contend_type"));
    slot->setHeroWithParams(101, 60, 5, 0);
    EXPECT_TRUE(isShown("img_contend_type"));
    EXPECT_EQ(slot->createDragImage()->find<engine::Text>("txt_level")->getString(), "60");

    slot->clear();
    EXPECT_FALSE(isShown("node_visual"));
    EXPECT_EQ(slot->getHeroType(), -1);
    EXPECT_EQ(slot->getHeroID(), -1);
}

TEST_F(DeploySlotTest, ShowsTroopsAndActionForce)
{
    auto* slot = makeCell<UiHeroDeployItem>();
    slot->setHeroID(1);
    EXPECT_FALSE(isShown("img_blood_bg"));
    slot->showForce(true, true);
    // 0.3 percent is raised to 5, while hero 2 below, without soldiers, stays at 0.
    EXPECT_EQ(blood(), 5) << "the last soldiers can be seen";
    EXPECT_EQ(countShown("img_strength_", 10), 4);
    // With both bars shown the troop bar stands higher; alone, it takes the height of the strength
    // bar.
    EXPECT_GT(find("img_blood_bg")->getPositionY(), find("strength_bg")->getPositionY());

    slot->setHeroID(2);
    slot->showForce(false, true);
    EXPECT_EQ(blood(), 0);
    EXPECT_EQ(find("img_blood_bg")->getPositionY(), find("strength_bg")->getPositionY());
    // No hero has the id 99, and the slot then shows a full row of ten marks.
    slot->setHeroID(99);
    slot->showForce(true, false);
    EXPECT_EQ(countShown("img_strength_", 10), 10);
}

// Skill 67 takes one off the table's morale from grade 10 on, but not below 1: type 101 goes from
// 3 to 2, type 102 stays at 1, and type 103, without the skill, stays at 3.
TEST_F(DeploySlotTest, AnAwakenedSkillCostsLessMoraleFromGradeTen)
{
    static constexpr int kCheaperSkill = 67;
    table("heroskill.csv", "Type,Morale\n101,3\n102,1\n103,3\n");
    for (const int type : { 101, 102, 103 })
        std::ranges::fill(findConfig<HeroConfig>(type)->passive, type == 103 ? 0 : kCheaperSkill);
    auto* slot = makeCell<UiHeroDeployItem>();
    for (const auto& [type, grade, number] :
        { std::tuple(101, 9, 3), { 101, 10, 2 }, { 103, 10, 3 }, { 102, 10, 1 } }) {
        slot->setHeroWithParams(type, 1, grade, 0);
        EXPECT_EQ(picture("img_morale"), "commonHero/TY_Shiqi_" + std::to_string(number) + ".png");
    }
}

TEST_F(DeploySlotTest, TellsTheRelationsThatWereGainedOrLost)
{
    // Relation 2 belongs to type 102, so it must not count for hero 1, who is of type 101.
    std::string relations
        = "RID,HeroType,MemberType1,MemberType2,Attribute,Addition\n1,101,102,0,1,0.08\n2,102,101,0,1,0.5\n";
    // Type 201 never joins the team, so these six show that one member, 103, is enough. With
    // relation 1 they make seven, one more than the slot has places.
    for (int id = 3; id <= 8; ++id)
        relations += std::to_string(id) + ",101,201,103,3,0.29\n";
    table("relation.csv", relations);
    auto* slot = makeCell<UiHeroDeployItem>();
    slot->setHeroID(1);
    const auto deploy = [&](DTOHeroMission team) {
        user.flushMission(0, team);
        slot->refreshRelations(true);
        step(0.5);
        return std::pair(countShown("spr_lianxie_", 6), countShown("txt_tip_", 6));
    };
    EXPECT_EQ(deploy({ .heroIds = { 2, 3 }, .count = 2 }), std::pair(0, 0)) << "he himself is not in the team";
    EXPECT_EQ(deploy({ .heroIds = { 1, 2 }, .count = 2 }), std::pair(1, 1));
    EXPECT_EQ(text("txt_tip_0"), "Force +8%");
    EXPECT_EQ(find("txt_tip_0")->getShownOpacity(), 255);
    // The same team again keeps the icon but gives no tip, as tips tell changes.
    EXPECT_EQ(deploy({ .heroIds = { 1, 2 }, .count = 2 }), std::pair(1, 0));
    EXPECT_EQ(deploy({ .heroIds = { 1, 2, 3 }, .count = 3 }), std::pair(6, 5)) << "the seventh has no place";
    // The five shown relations that leave are told with a minus. In doubles 0.29 * 100 falls just
    // short of 29, so cutting off the fraction would print 28.
    EXPECT_EQ(deploy({ .heroIds = { 1, 2 }, .count = 2 }), std::pair(1, 5));
    EXPECT_EQ(text("txt_tip_4"), "Command -29%");
    step(1.2);
    EXPECT_EQ(find("txt_tip_0")->getShownOpacity(), 0);
}

TEST_F(DeploySlotTest, TheEnemysSlotShowsWhoStandsAtItsPlace)
{
    table("mask.csv", "Type,Name,Portrait\n1,Stranger,hero_102\n");
    heroes.enemyDeployList.placeCells(8);
    heroes.enemyDeployList.store({ .heroId = 5,
        .heroType = 201,
        .grade = 1,
        .level = 12,
        .fighting = 700,
        .tactic = 2,
        .maxLife = 100,
        .life = 3,
        .row = 1,
        .column = 9 });
    // The mask replaces the name of type 101 with the one from mask.csv.
    heroes.enemyDeployList.store(
        { .heroId = 6, .heroType = 101, .grade = 1, .level = 7, .maskId = 1, .row = 1, .column = 10 });
    auto* slot = makeCell<UiEnemyDeployItem>();
    // A row alone names no place; the slot stays empty until the column is set too.
    slot->setRow(1);
    EXPECT_FALSE(isShown("node_visual"));
    EXPECT_EQ(slot->getFighting(), 0);

    user.setCurrentBattleType(4);
    slot->setCol(9);
    EXPECT_FALSE(slot->getIsEmpty());
    EXPECT_EQ(text("txt_name") + text("txt_level"), "Brannoc Thorn12");
    EXPECT_EQ(picture("img_hero_tactic"), "common_ext/Icon_Hero_Tag_Gong.png");
    EXPECT_EQ(slot->getFighting(), 700);
    // 3 of 100 stays 3 here; the enemy's bar is not raised to 5.
    EXPECT_EQ(blood(), 3);

    user.setCurrentBattleType(0);
    slot->setCol(10);
    EXPECT_EQ(text("txt_name"), "Stranger");
    EXPECT_FALSE(isShown("img_blood_bg"));
    EXPECT_FALSE(isShown("img_hero_tactic"));

    // Nobody was stored at column 8, so what the slot showed of the last enemy must go.
    slot->setCol(8);
    EXPECT_TRUE(slot->getIsEmpty());
    EXPECT_EQ(slot->getSoldierKind(), -1);
    EXPECT_FALSE(isShown("node_visual"));
}

} // namespace
