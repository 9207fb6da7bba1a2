/*
 * Feeds records of finished battles to the client and checks what the result panels show, then
 * checks the advice that the defeat panel gives. BattleResultTest::end() takes a record to an open
 * panel, after which the tests read texts, bars and buttons by name. AdviceTest fills the shared
 * hero and item lists by hand and calls the panel's static checks, or follows an advice to the
 * panel it opens. Both fixtures change shared objects such as the user and the processors, so the
 * state set before a panel opens or a check runs decides the outcome.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/UiDuplicateResultFailPanel.h"
#include "Game/Ui/Screen.h"
#include "tests/support/UiTest.h"

namespace {

using Fail = UiDuplicateResultFailPanel;

// Fightings and troops differ between the sides, so a mix-up shows in the texts. The last two
// numbers of a hero feed his bar: 150 of 600 gives 25 percent, 900 of 800 is held at 100, and 0 of
// 0 has to give 0.
constexpr BattleOutcome kOutcome { .fightings = { 111, 222 },
    .troops = { { 10, 11, 12 }, { 20, 21, 22 } },
    .heroes
    = { { { { 101, 1, 1, 0, 800, 900 }, { 102, 1, 1, 0, 600, 150 } }, 2 }, { { { 301, 1, 1, 0, 0, 0 } }, 1 } } };

struct BattleResultTest : UiTest {
    // A capture offers its next battle in state 2; the capture test sets 1 later to see the offer
    // vanish.
    BattleResultTest() { player.countryWarState.state = 2; }
    template <class Finish> void end(BattleKind kind, const Finish& record, int panel)
    {
        // Closing comes first so that a second call in the same test opens the panel again with
        // the new record. Kind and record have to be in place before open().
        closePanel(panel);
        user.setCurrentBattleType(kind);
        receive(record);
        open(panel);
    }

    User& user = *User::sharedUser();
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
};

TEST_F(BattleResultTest, TheSideFlagTellsWhichSideIsThePlayers)
{
    // With side = 1 the player owns index 1 of the outcome: his fighting is 222, and the enemy's
    // injured are the middle number of the first troops, 11.
    S2CCountryBattleFinish record { .side = 1, .end = kEnemyOffline, .outcome = kOutcome };
    end(kGatherBattle, record, kUiCaptureBattleResultPanel);
    EXPECT_EQ(text("fnt_self_fighting"), "222");
    EXPECT_EQ(text("fnt_enemy_injure_num"), "11");
    EXPECT_FALSE(isShown("self_hero_1"));
    EXPECT_EQ(percent("self_hero_0,blood"), 0);
    EXPECT_EQ(percent("enemy_hero_0,blood"), 100);
    EXPECT_EQ(percent("enemy_hero_1,blood"), 25);
    EXPECT_TRUE(isShown("img_enemy_offline"));
    EXPECT_FALSE(isShown("btn_Again"));

    // The end is still kEnemyOffline, so the image has to disappear without that field being
    // cleared. 1400 is 800 + 600 from the two heroes; the troops would have given 10.
    record.side = 0;
    record.result = 1;
    end(kMercenaryBattle, record, kUiCaptureBattleResultPanel);
    EXPECT_EQ(text("fnt_self_deploy_num"), "1400") << "mercenaries bring their own soldiers";
    EXPECT_FALSE(isShown("img_enemy_offline"));

    end(kContendBattle,
        S2CContendBattleFinish { .names = { "Ada", "Ben" }, .side = 1, .outcome = kOutcome, .streak = 5 },
        kUiContendBattleResultPanel);
    EXPECT_EQ(text("player_contend_item_0,txt_name"), "Ben");
    EXPECT_EQ(text("fnt_self_dead_num"), "22");
    EXPECT_EQ(text("fnt_win_times"), formatText(408, 5));
}

TEST_F(BattleResultTest, AReportOfTheBattleIsNoAnswerToAnotherAttack)
{
    end(kBanditBattle, S2CCountryBanditBattleFinish {}, kUiCaptureBattleResultPanel);
    tap("btn_Again");
    // The attack is still unanswered when the report arrives, and the report may neither end the
    // waiting nor raise a tip.
    receive(S2CCountryBattleReport {});
    EXPECT_EQ(lastTip(), "");
    EXPECT_TRUE(isWaiting());
}

TEST_F(BattleResultTest, AnAwardWithoutANameTakesNoCellAndTheRestStandInTheMiddle)
{
    // The first two awards yield no name and are skipped. The third moves up to cell 0 with its
    // count of 4, and this single cell is centred.
    S2CCountryBattleFinish record { .outcome
        = { .awards = { { 23, 1, 1 }, { kAwardItem, 99'999, 1 }, { kAwardItem, 201, 4 } }, .awardCount = 3 } };
    end(kBarbarianBattle, record, kUiCaptureBattleResultPanel);
    EXPECT_EQ(text("txt_name_0"), "Padded coat");
    EXPECT_EQ(text("award_0,txt_num"), "4");
    EXPECT_FALSE(isShown("award_1"));
    EXPECT_NEAR(middleOf("award_0").x, kPlainFrame.width / 2, 1);
}

TEST_F(BattleResultTest, TheNextBattleOfACaptureIsOfferedUntilItsDeadline)
{
    constexpr int kPanel = kUiCaptureBattleResultSequencePanel;
    // The deadline lies 4 seconds ahead and step(5) passes it, which replaces the next battle by
    // the way back.
    end(kCaptureBattle, S2CCountryBattleFinish { .deadline = user.getServerTime() + 4 }, kPanel);
    EXPECT_TRUE(isShown("btn_next") && isShown("txt_timer") && !isShown("btn_back"));
    step(5);
    EXPECT_TRUE(isShown("btn_back") && !isShown("btn_retreat") && !isShown("txt_timer"));
    EXPECT_EQ(lastTip(), gameText(1039));

    closePanel(kPanel);
    forget();
    // Here the deadline is already reached when the panel opens. The battle kind is still
    // kCaptureBattle from the call above, so end() is not needed.
    receive(S2CCountryBattleFinish { .deadline = user.getServerTime() });
    UiTemplate* late = openPanel(kPanel);
    EXPECT_EQ(lastTip(), gameText(1039));
    forget();
    late->refresh();
    EXPECT_EQ(lastTip(), "") << "it is told once";

    // From here on the deadlines lie 30 seconds ahead, so a missing btn_next comes from the
    // notice, the defeat or the state of the war and not from the time.
    end(kCaptureBattle, S2CCountryBattleFinish { .deadline = user.getServerTime() + 30 }, kPanel);
    receive(S2CBattleNotice { .id = 138 });
    EXPECT_FALSE(isShown("btn_next")) << "the server has stopped it";
    end(kCaptureBattle, S2CCountryBattleFinish { .result = 1, .deadline = user.getServerTime() + 30 }, kPanel);
    EXPECT_TRUE(isShown("node_lose_info") && !isShown("btn_next"));
    player.countryWarState.state = 1;
    end(kCaptureBattle, S2CCountryBattleFinish { .deadline = user.getServerTime() + 30 }, kPanel);
    EXPECT_FALSE(isShown("btn_next")) << "the war rests";
}

TEST_F(BattleResultTest, OnlyEarnedStarsLightAndOnlyTheCampaignGoesOn)
{
    end(kStageBattle, S2CBattleFinish { .kind = kStageBattle, .grade = 1 }, kUiDuplicateResultSuccessPanel);
    step(2);
    EXPECT_EQ(countShown("spr_lit"), 2);
    // A team and 2 tokens are there, but the campaign stands at the last stage of its single
    // chapter, so going on is refused. With 1 token the retry is refused with another tip, and
    // message 4 goes out in neither case.
    user.flushMission(user.getMissionType(), { .heroIds = { 1 }, .count = 1 });
    player.attributes.token = 2;
    campaign().chapterCount = 1;
    campaign().currentStage = kStagesPerChapter;
    tap("button_next");
    EXPECT_EQ(lastTip(), gameText(582));
    player.attributes.token = 1;
    tap("button_retry");
    EXPECT_EQ(lastTip(), gameText(96));
    EXPECT_EQ(sentCount(4), 0);

    end(kSpecialStageBattle, S2CBattleFinish { .kind = kSpecialStageBattle }, kUiDuplicateResultSuccessPanel);
    EXPECT_FALSE(isShown("button_next") || isShown("button_retry"));
    end(kSpecialStageBattle, S2CBattleFinish { .kind = kSpecialStageBattle, .result = 1 }, kUiDuplicateResultFailPanel);
    EXPECT_FALSE(isShown("button_retry"));
}

TEST_F(BattleResultTest, AWatcherSeesHisCampAndTheAttackersStreak)
{
    player.role.camp = 3;
    // The streak of 12 is split over two texts, \"1\" for the tens and \"2\" for the units.
    end(kWatchedBattle, S2CCountryWatcherBattleFinish { .viewSide = 1, .camps = { 1, 3 }, .streak = 12 },
        kUiWatchBattleResultPanel);
    EXPECT_TRUE(isShown("node_battle_defense") && isShown("img_icon_self_right"));
    EXPECT_EQ(text("txt_atlas_win_times_10") + text("txt_atlas_win_times_1"), "12");
    // No viewSide is given here, and the view is neutral although the watcher's camp 3 takes part.
    // The left streak node stays hidden despite the streak of 7.
    end(kWatchedBattle, S2CCountryWatcherBattleFinish { .winner = 1, .end = kCityFell, .camps = { 1, 3 }, .streak = 7 },
        kUiWatchBattleResultPanel);
    EXPECT_TRUE(isShown("node_battle_neutral") && isShown("node_win_times_right,img_win"));
    EXPECT_FALSE(isShown("node_win_times_left") || isShown("img_enemy_cityfall"));
}

// --- The advice after a defeat

/// Five alike heroes without equipment, and nothing to spare.
struct AdviceTest : UiTest {
    AdviceTest()
    {
        DTOHeroMission team {
            .heroIds = { 1, 2, 3, 4, 5 }, .rows = { 0, 0, 0, 1, 1 }, .columns = { 0, 1, 2, 0, 1 }, .count = 5
        };
        for (int i = 0; i < team.count; ++i)
            addHero(104, 30);
        User::sharedUser()->setMissionType(0);
        User::sharedUser()->flushMission(0, team);
    }
    // Numbers heroes by their count, so the constructor's five get exactly the ids 1 to 5 that its
    // team lists.
    HeroEntry& addHero(int type, int level, int power = 100)
    {
        const int id = heroes.getHeroCount() + 1;
        heroes.heroList.append({ .heroId = id, .heroType = type, .grade = 1, .level = level, .totalFighting = power });
        return hero(id);
    }
    // The cast lets a test change the shared entry in place. The id has to exist, as the result is
    // dereferenced at once.
    HeroEntry& hero(int id) { return const_cast<HeroEntry&>(*heroes.getHeroEntryById(id)); }
    // Items are numbered from 1 in the order of the calls, and the expected itemId values rest on
    // that. Wearer 0 leaves an item spare.
    void addItem(int type, int wearer = 0, int isLocked = 0)
    {
        items.items.append({ .itemId = ++itemCount,
            .itemType = type,
            .grade = 1,
            .level = 1,
            .factor = 1,
            .advanceFactor = 1,
            .heroId = wearer,
            .isLocked = isLocked });
    }

    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    ItemProcessor& items = *ItemProcessor::sharedItemProcessor();
    // The checks report their choice through heroId and itemId.
    int itemCount = 0, heroId = 0, itemId = 0;
};

TEST_F(AdviceTest, HeroesAreAdvisedOnlyWhereSomethingCanBeDone)
{
    EXPECT_FALSE(Fail::checkFightingMax());
    hero(3).level = 25;
    EXPECT_FALSE(Fail::checkJumpHeroLevelUpPanel(heroId)) << "nobody to learn from";
    // His power of 101 tops the 100 of the team's heroes, and he gives hero 3 somebody to learn
    // from. At level 25 hero 3 is five levels behind the others' 30; at 26 the gap is too small.
    HeroEntry& recruit = addHero(921, 1, 101);
    EXPECT_TRUE(Fail::checkFightingMax());
    EXPECT_TRUE(Fail::checkJumpHeroLevelUpPanel(heroId));
    EXPECT_EQ(heroId, 3);
    hero(3).level = 26;
    EXPECT_FALSE(Fail::checkJumpHeroLevelUpPanel(heroId)) << "four levels are no gap";

    EXPECT_TRUE(Fail::checkJumpDrawcardPanel()) << "no coins to advance anybody";
    PlayerProcessor::sharedPlayerProcessor()->attributes.coin = 100'000;
    hero(1).level = 4;
    EXPECT_TRUE(Fail::checkJumpHeroAdvancePanel(heroId));
    EXPECT_EQ(heroId, 2) << "the first is too young";
    EXPECT_FALSE(Fail::checkJumpDrawcardPanel());
    // He is the one hero outside the team, so locking him leaves nobody to spare for an advance.
    recruit.isLocked = 1;
    EXPECT_FALSE(Fail::checkJumpHeroAdvancePanel(heroId));
}

TEST_F(AdviceTest, EquipmentIsAdvisedOnlyFromWhatIsSpare)
{
    addItem(101, 0, 1);
    EXPECT_FALSE(Fail::checkJumpEquipNull(heroId, itemId)) << "it is locked";
    addItem(101, 1);
    EXPECT_FALSE(Fail::checkJumpEquipAdvancePanel(itemId));
    // This is item 3. It goes to hero 2, as hero 1 already wears item 2, and as a spare of the
    // same type it allows the worn item 2 to be advanced.
    addItem(101);
    EXPECT_TRUE(Fail::checkJumpEquipNull(heroId, itemId));
    EXPECT_EQ(std::pair(heroId, itemId), std::pair(2, 3));
    EXPECT_TRUE(Fail::checkJumpEquipAdvancePanel(itemId));
    EXPECT_EQ(itemId, 2);
    hero(1).heroType = 101; // a warrior, who values a sword
    addItem(110);
    EXPECT_TRUE(Fail::checkJumpEquipChange(heroId, itemId));
    EXPECT_EQ(std::pair(heroId, itemId), std::pair(1, 4));
}

TEST_F(AdviceTest, AnAdviceLeadsToThePageOfItsHeroOrItem)
{
    // Closes what the previous advice opened, so that the next jump starts from the defeat panel
    // again.
    const auto follow = [this](Fail::Advice advice) {
        UiManager::getInstance()->closeNormalPanels();
        open<Fail>(kUiDuplicateResultFailPanel)->checkJump(advice);
        step(1);
    };
    follow(Fail::kDraw);
    EXPECT_TRUE(isOpen(kUiDrawCardMainPanel));

    hero(3).level = 25;
    addHero(921, 1);
    follow(Fail::kHeroLevel);
    EXPECT_EQ(text("page_lvlup,txt_hero_level"), "25");

    hero(1).heroType = 101;
    addItem(101, 1);
    addItem(101);
    addItem(110);
    follow(Fail::kBetterItem);
    EXPECT_EQ(text("equipitem_0,txt_title"), "Militia sword");
    EXPECT_FALSE(isEnabled("btn_equip_wu"));
    follow(Fail::kItemAdvance);
    EXPECT_EQ(text("page_advance,txt_owner"), "Worn by Alden Marsh");
}

TEST_F(AdviceTest, OnlyResearchOfWarfareIsAdvised)
{
    table("collegetree.csv", "SubjectID,Specialty\n1,1\n2,2\n");
    EXPECT_FALSE(Fail::checkJumpColleagePanel());
    // The second row's specialty changes from 2 to 3 and nothing else does, so 3 is what brings
    // the advice.
    table("collegetree.csv", "SubjectID,Specialty\n1,1\n2,3\n");
    EXPECT_TRUE(Fail::checkJumpColleagePanel());
}

TEST_F(AdviceTest, TheFirstRowFillsTheTipsThatNoAdviceTakes)
{
    // One fortune point makes the second row apply and take tip 0; the first row then fills the
    // other two.
    table("failJump.csv", "TypeID,Category,Icon,Title\n1,1,fail_team.png,Team\n2,10,fail_fortune.png,Fortune\n");
    PlayerProcessor::sharedPlayerProcessor()->attributes.fortunePoints = 1;
    open(kUiDuplicateResultFailPanel);
    EXPECT_EQ(text("tip_0,txt_tip") + text("tip_1,txt_tip") + text("tip_2,txt_tip"), "FortuneTeamTeam");
}

} // namespace
