/*
 * Plays scripted battles against the battle panel and the watch panel: server records go in,
 * touches and time steps follow, and the shown nodes and the requests sent out are compared. A
 * test usually calls begin(), which builds the same board for any battle type and clears what was
 * recorded so far, then feeds morale, deaths, boxes or chat and checks the effect. The processors
 * and the user are shared objects, so a test changes the state the panels read by writing to them
 * directly. Several tests call begin() more than once to see what one battle leaves behind for the
 * next.
 */
#include "Game/Battle/Hero.h"
#include "Game/Battle/SkillRange.h"
#include "Game/Data/Features.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/ChatManager.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/FriendRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/ApplicationDelegate.h"
#include "Game/Runtime/VoiceChat.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattlePanel/BattleRules.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/BattlePanel/UiBattleHeroItem.h"
#include "Game/Ui/BattlePanel/UiBattlePanel.h"
#include "Game/Ui/BattlePanel/UiBattleWatchPanel.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Screen.h"
#include "tests/Battle/BoardTest.h"

#include <set>

namespace {

// kPlayer is the id that the fixture gives the player; the others are request numbers, by which
// sent() and sentCount() look up what the client has sent.
constexpr int kPlayer = 7, kCastRequest = 8, kAutoRequest = 9, kPickRequest = 152, kInviteRequest = 153;

/// Own heroes 1 to 3 against 11 and 12. The cards are sorted: riders, swords, archers.
struct BattleHudTest : BoardTest {
    // These are references to shared processors, so what a test writes here is what the panels
    // read.
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
    CountryWarProcessor& war = *CountryWarProcessor::sharedCountryWarProcessor();

    // A peerage of 20 is enough for the retreat and for the automatic switch. Tests that need them
    // locked lower the peerage to 0 or raise the demand to 99.
    BattleHudTest()
    {
        player.role.playerId = kPlayer;
        player.attributes.peerage = 20;
    }
    static DeployHeroItem strong(DeployHeroItem hero, int fighting)
    {
        hero.fighting = fighting;
        return hero;
    }
    // Leaves the panel open in a battle that has just started, with three cards, two enemies and
    // empty records. It can be called again within a test, and settings the panel must respect
    // from the start, such as the watcher type or the peerage, are made before it.
    void begin(int type)
    {
        User::sharedUser()->setCurrentBattleType(type);
        GameManager::getInstance()->startStage(kBattleStage);
        closePanel(kUiBattleBeforeDeployPanel);
        // The fighting values make the order by strength (swords, riders, archers) differ from the
        // order of the cards, so a panel that sorted by strength would fail. The ids run the other
        // way too: card hero_1 holds hero 3 and card hero_3 holds hero 1.
        receiveList(24,
            { strong(item(1, kArchers, 0, 2), 100), strong(item(2, kSwords, 1, 2), 900),
                strong(item(3, kRiders, 2, 2), 500) });
        receiveList(25, { item(11, 201, 0, 8), item(12, 202, 1, 8) });
        receive(S2CBattleStart { .kind = kStageBattle, .startTime = User::sharedUser()->getServerTime() });
        step(0.5);
        // Whatever was sent or posted while the battle started is dropped, so the counts of a test
        // begin at zero here.
        forget();
    }
    // Morale travels in quarters of a point: 48 is the full bar of 12 points. The step lets the
    // panel take up the new value before a test looks at it.
    void setMorale(int quarters)
    {
        receive(S2CBattleValue { .value = quarters });
        step();
    }
    // The result is dereferenced unchecked, so the id must be one of those that begin() puts on
    // the board.
    Troop& troop(int id) { return *troops.searchTroopById(id); }
    static std::string nameOf(int heroType) { return findConfig<HeroConfig>(heroType)->name; }
    // Needs an open battle panel, as the pointer is dereferenced unchecked.
    static UiBattlePanel& panel() { return *findOpenPanel<UiBattlePanel>(); }
    static bool isAnySelected() { return panel().getAnyPowerUpItem(UiBattleHeroItem::kSelected); }
    int countBoxes() const { return countShown("img_box"); }
};

TEST_F(BattleHudTest, ASkillCostsOneLessForAnAwakenedHeroFromGradeTen)
{
    constexpr int kThrift = 67;
    // The costs are whole points and the morale is in quarters. A cost of 3 needs 12 quarters, so
    // 11 fail and 12 pay; with the passive at grade 10 the cost is 2 and 8 quarters are enough. At
    // grade 9 the passive has no effect yet.
    constexpr struct {
        int passive, grade, quarters, cost;
        bool canPay;
    } kCases[] = { { 0, 10, 11, 3, false }, { 0, 10, 12, 3, true }, { kThrift, 9, 11, 3, false },
        { kThrift, 10, 8, 2, true } };
    for (const auto& [passive, grade, quarters, cost, canPay] : kCases) {
        // Both rows are copied, so changing the passives and the morale does not touch the
        // configuration that other tests read.
        HeroConfig row = *findConfig<HeroConfig>(kSwords);
        HeroSkillConfig skill = *findConfig<HeroSkillConfig>(kSwords);
        row.passive[2] = row.passive[3] = passive; // twice lowers no further
        skill.morale = 3;
        Hero& hero = *Hero::create(&row, &skill);
        hero.grade = grade;
        battle.morale = quarters;
        EXPECT_EQ(skillCostOf(hero), cost);
        EXPECT_EQ(canPaySkill(hero), canPay) << quarters << " quarters at grade " << grade;
    }
}

TEST_F(BattleHudTest, ACardCastsWhenItIsPaidAndLetGoOverItself)
{
    begin(kStageBattle);
    EXPECT_EQ(text("hero_1,txt_name"), nameOf(kRiders));
    EXPECT_EQ(text("hero_3,txt_name"), nameOf(kArchers));
    EXPECT_FALSE(isShown("hero_4"));
    // The second point is 300 above the card, far enough out that the finger counts as having left
    // it.
    const engine::Vec2 card = middleOf("hero_3"), away = card + engine::Vec2 { 0, 300 };

    // One quarter short of five points: 19 does not pay for the archers, 20 does. An unpaid card
    // must not even report that it was pressed.
    setMorale(19);
    tap(card);
    EXPECT_FALSE(isShown("hero_3,effect"));
    EXPECT_EQ(posted(kSkillCardPressed), 0);

    setMorale(20);
    EXPECT_TRUE(isShown("hero_3,effect"));
    touchDown(card);
    EXPECT_TRUE(isAnySelected());
    moveTo(away);
    // Leaving the card ends the selection but keeps its tips up for as long as the finger is down.
    EXPECT_TRUE(!isAnySelected() && isShown("hero_3,node_tips"));
    up(away);
    EXPECT_EQ(sentCount(kCastRequest), 0);

    // This touch goes out and comes back, so it shows that the place where the finger is lifted
    // decides, not the path it took.
    touchDown(card + engine::Vec2 { 0, -55 }); // on the name, while the tips of the last touch still leave
    moveTo(away);
    moveTo(card);
    step(0.5);
    EXPECT_TRUE(isShown("hero_3,node_tips"));
    up(card);
    // Index 0 of a sent message holds the request number and index 1 its first field, here hero 1,
    // who stands on the third card.
    EXPECT_EQ((sent<std::array<int32_t, 2>>(kCastRequest)[1]), 1);
    // Both paid touches count as pressed, but there is one release for the two of them. The tap at
    // 19 quarters has added nothing.
    EXPECT_EQ(posted(kSkillCardPressed), 2);
    EXPECT_EQ(posted(kSkillCardReleased), 1);
    step(0.5);
    EXPECT_TRUE(panel().getPowerUpItemByHeroType(kArchers, UiBattleHeroItem::kIdle));
    EXPECT_FALSE(isShown("hero_3,node_tips"));
}

TEST_F(BattleHudTest, ASkillWithoutTargetStaysSelectedUntilTheNextTouch)
{
    begin(kStageBattle);
    setMorale(48);
    // Morale is full here, so the missing target is the one thing that holds the cast back.
    tap("hero_2"); // the swords strike whom they fight, and they fight nobody yet
    EXPECT_EQ(sentCount(kCastRequest), 0);
    EXPECT_TRUE(panel().getPowerUpItemByHeroType(kSwords, UiBattleHeroItem::kSelected));
    // A touch on the open board, away from the cards, is enough to end the selection.
    tap({ 667, 400 });
    EXPECT_FALSE(isAnySelected());
}

TEST_F(BattleHudTest, AHeldCardKeepsItsMarksWhenTheSkillBeforeItBegins)
{
    begin(kStageBattle);
    setMorale(48);
    // The held card is the archers, hero 1, and troop 11 is marked as lying in the range of their
    // skill.
    touchDown(middleOf("hero_3"));
    step();
    ASSERT_TRUE(troop(11).skillRange->isVisible());
    // The cast that arrives belongs to hero 3, the riders. Its beginning must not wipe the marks
    // that the finger on another card still needs.
    receive(S2CSkillCast { .side = 0, .heroId = 3, .targetId = 12 });
    step();
    EXPECT_TRUE(isAnySelected() && troop(11).skillRange->isVisible());
}

TEST_F(BattleHudTest, TheMoraleBarRisesSlowlyAndFallsFast)
{
    begin(kStageBattle);
    const auto* bar = find<engine::LoadingBar>("progress_morale");
    setMorale(3);
    // Three quarters are less than one point, and the text counts whole points, so it stays at 0
    // of 12.
    EXPECT_EQ(text("txt_morale"), "0/12");
    // The bar would stand at 3 / 48, about 6 percent, if it jumped to its value at once.
    EXPECT_LT(bar->getPercent(), 1);
    setMorale(48);
    EXPECT_FALSE(isShown("moralEffect")) << "only the first morale is announced";
    step(4);
    EXPECT_EQ(bar->getPercent(), 100);
    // The glow rides on the end of the filling, which at 100 percent is the right edge of the bar.
    EXPECT_EQ(find("progressEffect")->getPositionX(), bar->getPositionX() + bar->getContentSize().width);
    setMorale(0);
    // Read after the step inside setMorale, so the fall is already under way. Each further step
    // leaves four fifths of the length.
    const float before = bar->getPercent();
    step();
    EXPECT_NEAR(bar->getPercent(), before * 0.8, 0.01);
}

TEST_F(BattleHudTest, TheDeadAreNamedOneAfterTheOtherAndTheirCardsStayDead)
{
    begin(kStageBattle);
    setMorale(48);
    // All three deaths come at the same moment, hero 1 first, so the notices have to queue.
    for (const int id : { 1, 11, 12 })
        order(troop(id), kTroopDeath);
    step(0.3);
    EXPECT_EQ(text("notice_1,txt_name"), nameOf(kArchers) + " has fallen");
    EXPECT_FALSE(isShown("notice_2"));
    // By now 2.1 seconds have passed in all: the second notice has come and gone and the third is
    // up.
    step(1.8);
    EXPECT_EQ(text("notice_3,txt_name"), nameOf(202) + " has fallen");
    EXPECT_TRUE(isShown("notice_3") && !isShown("notice_2")) << "the last one stays longer";

    // The server sends the dead hero again. In a battle of his own the player's card stays dead
    // and no fourth card is added; the watch panel behaves differently, as
    // AWatchedHeroComesBackToHisCardAndCastsFromThere shows.
    receive(S2CBattleHero { .id = 358, .hero = item(1, kArchers, 0, 2) });
    tap("hero_3");
    EXPECT_TRUE(isShown("hero_3,img_death") && !isShown("hero_3,effect") && !isShown("hero_4"));
    EXPECT_FALSE(isShown("hero_3,skillIcon"));
    EXPECT_EQ(sentCount(kCastRequest), 0);
}

TEST_F(BattleHudTest, DeathsThatWereNotToldInTimeAreNotToldInTheNextBattle)
{
    begin(kStageBattle);
    // Five deaths take longer to announce than the panel stays open, so some are still waiting
    // when it closes.
    for (const int id : { 1, 2, 3, 11, 12 })
        order(troop(id), kTroopDeath);
    closePanel(kUiBattlePanel);
    step();
    begin(kStageBattle);
    EXPECT_FALSE(showsText("has fallen"));
}

TEST_F(BattleHudTest, TheAutomaticSwitchIsKeptForTheNextBattle)
{
    begin(kStageBattle);
    tap(middleOf("switch_auto_skill"));
    EXPECT_EQ((sent<std::array<int32_t, 2>>(kAutoRequest)[1]), 1);
    begin(kStageBattle);
    EXPECT_TRUE(panel().getAutoSkillStatus());
    // begin() has cleared the records, so the one request counted below comes from this further
    // start: a switch that was kept is reported to the server without a touch.
    receive(S2CBattleStart {});
    EXPECT_EQ(sentCount(kAutoRequest), 1);

    std::string rows = "Type,Name,Peerage\n";
    // The table is replaced as a whole, so it gets a row for every feature up to the one under
    // test. Each asks for peerage 99, and the player has 20.
    for (int feature = 1; feature <= kAutoSkillFeature; ++feature)
        rows += std::to_string(feature) + ",x,99\n";
    table("guideopen.csv", rows);
    begin(kStageBattle);
    EXPECT_FALSE(isShown("switch_auto_skill")) << "his rank has not unlocked it";
}

TEST_F(BattleHudTest, AnInvitationRestsForTenSeconds)
{
    begin(kCaptureBattle);
    const int sentAt = User::sharedUser()->getServerTime();
    // The panel counts from the server time, not from the steps of the test, so both the clock and
    // the tick are set by hand.
    const auto tickAt = [&](int second) {
        User::sharedUser()->setServerTime(sentAt + second);
        post(kSecondTick);
    };
    panel().onClickedBtn(1);
    endWait();
    tickAt(8);
    EXPECT_FALSE(isEnabled("btn_watch_invite") || isShown("sp_invite_text"));
    tickAt(9);
    EXPECT_TRUE(isEnabled("btn_watch_invite"));
    // At nine seconds the button can be pressed again, but the click yields a tip instead of a
    // request. The one at ten seconds goes through, which makes two requests together with the
    // first.
    panel().onClickedBtn(1);
    EXPECT_EQ(lastTip(), gameText(1440));
    tickAt(10);
    panel().onClickedBtn(1);
    EXPECT_EQ(sentCount(kInviteRequest), 2);
}

// --- Retreats ---

TEST_F(BattleHudTest, EachBattleHasItsOwnRetreat)
{
    // The question is the number of the text in the box, and 0 means that the request goes out
    // without asking. Where leaves is false, the request alone does not end the stage, and the
    // player remains in it after the tap.
    constexpr struct {
        int type;
        bool isRobber;
        int question, request;
        bool leaves;
    } kCases[] = { { kStageBattle, false, 583, 5, true }, { kSpecialStageBattle, false, 583, 44, true },
        { kFriendBattle, false, 1056, 27, false }, { kArenaBattle, false, 1056, 39, true },
        { kCaptureBattle, false, 583, 260, true }, { kMercenaryBattle, false, 583, 260, true },
        { kVersusBattle, false, 583, 260, true }, { kConvoyBattle, true, 775, 184, true },
        { kConvoyBattle, false, 776, 184, true }, { kBarbarianBattle, false, 583, 196, true },
        { kTransferBattle, true, 364, 257, true }, { kGatherBattle, false, 367, 268, true },
        { kEncampBattle, true, 1563, 430, true }, { kBanditBattle, false, 0, 272, false },
        { kContendBattle, false, 1056, 360, false }, { kNationBattle, false, 1056, 440, true } };
    for (const auto& [type, isRobber, question, request, leaves] : kCases) {
        SCOPED_TRACE(type);
        begin(type);
        // Set after begin(), so the panel has to look at the role when the button is tapped. In a
        // convoy battle the robber is asked 775 and the other side 776, with the same request 184.
        User::sharedUser()->setIsRobber(isRobber);
        tap("btn_retreat");
        if (question != 0) {
            EXPECT_TRUE(showsText(gameText(question)));
            // Nothing may be sent before the question is answered.
            EXPECT_EQ(sentCount(request), 0);
            step(0.3);
            tap("btn_sure");
        }
        EXPECT_EQ(sentCount(request), 1);
        EXPECT_EQ(GameManager::getInstance()->isInStage(kBattleStage), !leaves);
    }
}

TEST_F(BattleHudTest, ARetreatNeedsAPeerageAndABattleThatStillRuns)
{
    begin(kStageBattle);
    tap("btn_retreat");
    // The question hides the battle panel while it is open.
    EXPECT_FALSE(isOpen(kUiBattlePanel));
    closePanel(kUiMessageBoxPanel);
    step();
    EXPECT_TRUE(isOpen(kUiBattlePanel)) << "an unanswered question must not keep the panel hidden";

    begin(kCaptureBattle);
    tap("btn_retreat");
    // The battle ends while the question is still unanswered. The box has to go at once, and the
    // panel follows within half a second.
    receive(S2CCountryBattleFinish {});
    EXPECT_FALSE(isOpen(kUiMessageBoxPanel));
    step(0.5);
    EXPECT_FALSE(isOpen(kUiBattlePanel));

    // Lowered before the battle begins. The tap must then end in a tip.
    player.attributes.peerage = 0;
    begin(kStageBattle);
    tap("btn_retreat");
    EXPECT_EQ(lastTip(), gameText(1068));
}

// --- What only some battles show ---

TEST_F(BattleHudTest, ABoxIsPickedOnceAfterASecondUnlessItHasGone)
{
    begin(kCaptureBattle);
    receive(S2CTreasureBox { .boxId = 1, .count = 1, .column = 5, .row = 1 });
    receive(S2CTreasureBox { .boxId = 2, .count = 1, .column = 11, .row = 1 });
    step(0.2);
    // Two boxes were sent but one is shown: the box in column 11 gets no node.
    EXPECT_EQ(countBoxes(), 1);
    // With id 134 the record takes the box away. This happens after 0.2 seconds, before the box is
    // old enough to be picked.
    receive(S2CTreasureBox { .id = 134, .boxId = 1 });
    step(0.5);
    EXPECT_EQ(countBoxes(), 0);

    // Seen from the other side the columns run backwards, so column 0 lies at the right end of the
    // screen, beyond x 1100.
    battle.mirrorSide = 1;
    receive(S2CTreasureBox { .boxId = 3, .count = 3, .column = 0, .row = 1 }); // on the node of the first
    step(0.8);
    // Since the first box appeared 1.5 seconds have passed, so a timer left over from it would
    // have sent its request by now. The new box is 0.8 seconds old.
    EXPECT_EQ(sentCount(kPickRequest), 0);
    EXPECT_GT(middleOf("img_box").x, 1100);
    // With id 133 the record changes the count of a box that is already there, here from 3 to 1.
    receive(S2CTreasureBox { .id = 133, .boxId = 3, .count = 1 });
    EXPECT_EQ(text("node_box,txt_num"), "X1");
    step(2);
    // Almost three seconds after it appeared the box has still been asked for just once.
    EXPECT_EQ(sentCount(kPickRequest), 1);
    EXPECT_EQ((sent<std::array<int32_t, 2>>(kPickRequest)[1]), 3);

    receive(S2CTreasureBoxAward { .boxId = 3, .award = { 1, 2, 0 } });
    step(0.3);
    EXPECT_TRUE(isShown("awardItem") && !isShown("awardItem,txt_num")) << "an award without a count showed a 1";
}

TEST_F(BattleHudTest, TheRankingsOfABanditBattleFollowEachHit)
{
    begin(kBanditBattle);
    receiveList<BanditDamagePlayer>(238, { { kPlayer, 1, "Own", 40 } });
    EXPECT_EQ(text("txt_attack"), "+0%");
    receiveList<BanditDamagePlayer>(238, { { 8, 1, "Other", 900 }, { kPlayer, 1, "Own", 40 } });
    // Damage for camps 1 to 3 in this order. The hits below bring camp 1 from 40 to 100, level
    // with camp 3.
    receive(S2CBanditCampDamage { .damages = { 40, 0, 100 } });
    step(0.2);
    EXPECT_EQ(text("txt_attack"), "+10%");
    // The row takes the total that comes with the hit: 40 + 10 * 6 = 100 after the sixth.
    for (int hit = 1; hit <= 6; ++hit)
        receive(S2CBanditDamagePlayerDamage { .playerId = kPlayer, .camp = 1, .delta = 10, .damage = 40 + 10 * hit });
    // Player 9 is not in the list received before. His camp rises from 0 to 30, his whole damage,
    // and not by the delta of 5.
    receive(S2CBanditDamagePlayerDamage { .playerId = 9, .camp = 2, .delta = 5, .damage = 30 });

    EXPECT_EQ(text(row("list_view_actors", 1, "txt_damage")), "100");
    EXPECT_EQ(text(row("list_view_actors", 0, "txt_damage")), "900");
    EXPECT_EQ(find(row("list_view_actors", 1, "node_tips_1"))->getPositionY(), 0) << "the oldest shows the sixth";
    // The second hit has been pushed up by 18 for each of the four that came after it.
    EXPECT_EQ(find(row("list_view_actors", 1, "node_tips_2"))->getPositionY(), 4 * 18);
    EXPECT_EQ(picture("rank_item_0,img_rank_camp"), g_CommonCampFlagsSmall[1]) << "of equals, the lower camp first";
    EXPECT_EQ(text("rank_item_2,txt_rank_camp_damage"), "30");
    EXPECT_EQ(find("rank_item_0")->getPositionY(), 100);
    EXPECT_FALSE(isShown("rank_item_3"));
}

TEST_F(BattleHudTest, TheBubbleShowsAMessageForItsTimeAndSendsOnlyAWholeClip)
{
    begin(kStageBattle);
    VoiceChat& recorder = *VoiceChat::getInstance();
    const ChatroomMessage clip { .channel = kChatFaction, .senderName = "Edda", .camp = 1, .voiceSeconds = 3 };
    // The record is handed over by address, so the clip must live until the post is done.
    post(kChatToShow, &clip);
    // The clip lasts three seconds: at 2.5 the bubble is still up, at 3.5 it is gone.
    step(2.5);
    EXPECT_TRUE(showsText("Edda") && isShown("node_btn_voice") && !isShown("txt_message"));
    step(1);
    EXPECT_FALSE(isShown("node_msg_player"));

    recorder.sendPending = false;
    // Half a second is too short to be sent. Of 2.5 seconds the whole ones count, so the duration
    // is 2.
    hold("img_recorecord", 0.5);
    EXPECT_FALSE(recorder.sendPending);
    hold("img_recorecord", 2.5);
    // The exchange also clears the mark again once it has been read.
    EXPECT_TRUE(std::exchange(recorder.sendPending, false));
    EXPECT_EQ(recorder.sendChannel, kChatFaction);
    EXPECT_EQ(recorder.sendDuration, 2);
    recorder.sendPlayEvent(1);
    EXPECT_FALSE(isShown("node_btn_voice")) << "speaking must not cost the bubble its play callback";
}

TEST_F(BattleHudTest, ACallOrTheEndOfTheBattleEndsWhatThePlayerWasSaying)
{
    constexpr int kSaid = 2, kCall = 5;
    begin(kStageBattle);
    VoiceChat& recorder = *VoiceChat::getInstance();
    ApplicationDelegate app;
    const engine::Vec2 button = middleOf("img_recorecord");
    // The recorder is shared, so a clip left over from before must not pass for this one.
    recorder.sendPending = false;
    touchDown(button);
    step(kSaid + 0.1);
    // Going to the background has to finish the clip at once, as the finger is lifted much later.
    app.enterBackground();
    EXPECT_TRUE(recorder.sendPending);
    app.enterForeground();
    step(kCall);
    up(button);
    // The five seconds of the call do not count, nor does lifting the finger afterwards start or
    // stretch a clip: it stays at 2 and not 7.
    EXPECT_EQ(recorder.sendDuration, kSaid);

    touchDown(button);
    step(kSaid);
    closePanel(kUiBattlePanel);
    step(10);
    EXPECT_EQ(lastTip(), "") << "the microphone was on until its limit";
}

TEST_F(BattleHudTest, AChallengeDuringABattleIsRefusedToWhoeverSendsIt)
{
    constexpr int kReply = 24, kRefuse = 1;
    begin(kStageBattle);
    receive(S2CDuelRequest { .playerId = 5 });
    // The whole message is compared: the request number, then the challenger's id, then the
    // refusal.
    EXPECT_EQ((sent<std::array<int32_t, 3>>(kReply)), (std::array<int32_t, 3> { kReply, 5, kRefuse }));
}

// --- Watching ---

TEST_F(BattleHudTest, EachWatcherHasHisOwnFace)
{
    User::sharedUser()->setWatcherType(0);
    begin(kWatchedBattle);
    // A set drops doubles, so two portraits that share a picture would leave fewer than eight
    // entries.
    std::set<std::string> faces;
    for (int portrait = 1; portrait <= 8; ++portrait) {
        war.ownWatchers = { .roleCount = 1, .roles = { { .playerId = portrait, .portrait = portrait } } };
        post(kWatchersChanged);
        faces.insert(picture("selfWatchList,item_0,img_head"));
    }
    EXPECT_EQ(faces.size(), 8u);
}

TEST_F(BattleHudTest, AWatchedHeroComesBackToHisCardAndCastsFromThere)
{
    begin(kWatchedBattle);
    order(troop(1), kTroopDeath);
    // The same record as in the test of the dead, but for a watcher it revives the hero on his old
    // card, and the cast that follows must reach the new troop.
    receive(S2CBattleHero { .id = 358, .hero = item(1, kArchers, 0, 2) });
    receive(S2CSkillCast { .heroId = 1, .targetId = 12 });
    EXPECT_FALSE(isShown("hero_4"));
    EXPECT_EQ(troop(1).hero->skill->castTargetId, 12);
}

TEST_F(BattleHudTest, AWatchersCardsObeyOnlyWhileHeLeadsTheAssault)
{
    User::sharedUser()->setWatcherType(4);
    begin(kWatchedBattle);
    setMorale(48);
    EXPECT_TRUE(isShown("btn_assault_attach_enter"));
    // Morale is full, so it is the missing lead and not the price that keeps the card silent.
    tap("hero_1");
    EXPECT_EQ(posted(kSkillCardPressed), 0);
    post(kWatcherAttached);
    tap("hero_1");
    EXPECT_EQ(posted(kSkillCardPressed), 1);
    EXPECT_TRUE(isShown("progress_morale") && !isShown("btn_guwu"));
    post(kWatcherDetached);
    // Giving up the lead also takes the morale away and brings back the buttons of a plain
    // watcher.
    EXPECT_TRUE(isShown("btn_guwu") && battle.morale == 0);
}

TEST_F(BattleHudTest, AnAssaultIsTakenOverByItsOwnerOrAHigherPost)
{
    constexpr int kOwner = 50, kOther = 51;
    // A refusal of 0 means that he may take over, and a leader of 0 that nobody leads. An equal
    // post is not enough (3 against 3), a higher one is (4 against 3), and the owner needs no post
    // at all, even against a leader with 6.
    constexpr struct {
        int side, owner, post, leader, leadersPost, refusal;
    } kCases[] = { { 2, kOwner, 5, 0, 0, 1381 }, { 0, kOwner, 5, kOwner, 0, 1384 }, { 0, kOwner, 0, 0, 0, 1250 },
        { 0, kOwner, 3, kOther, 3, 1251 }, { 0, kOwner, 4, kOther, 3, 0 }, { 1, kOwner, 1, 0, 0, 0 },
        { 0, kPlayer, 0, kOther, 6, 0 } };
    begin(kWatchedBattle);
    for (const auto& [side, owner, ownPost, leader, leadersPost, refusal] : kCases) {
        // The owners are listed by side, so in the row with side 1 the owner is 60 and the one
        // given in the row belongs to the other side.
        war.watchLayout = { .watchSide = side, .ownerIds = { owner, 60 } };
        war.ownWatchers = { .roleCount = 1,
            .roles = { { .playerId = leader, .officialType = leadersPost, .isAttached = leader > 0 } } };
        player.attributes.officialType = ownPost;
        forget();
        EXPECT_EQ(findOpenPanel<UiBattleWatchPanel>()->checkAssaultAttach(), refusal == 0);
        EXPECT_EQ(lastTip(), refusal == 0 ? "" : gameText(refusal));
    }
}

TEST_F(BattleHudTest, SupportHasAnotherLimitForASideWithoutOwner)
{
    constexpr int kSupportRequest = 151;
    // With an owner the fifth support of a day still goes out (4 sent before) and the sixth does
    // not. Without one the tenth goes out and the eleventh does not, but battle kind 9 already
    // refuses after 5.
    constexpr struct {
        int kind, owner, sentToday;
        bool isSent;
    } kCases[] = { { kCaptureBattle, 50, 4, true }, { kCaptureBattle, 50, 5, false }, { kCaptureBattle, 0, 9, true },
        { kVersusBattle, 0, 10, false }, { 9, 0, 5, false } };
    begin(kWatchedBattle);
    player.role.camp = 3;
    for (const auto& [kind, owner, sentToday, isSent] : kCases) {
        // The player is of camp 3 and watches side 1, which is the camp 3 side, so neither camp
        // nor side stands in the way of the request.
        war.watchLayout = { .watchSide = 1, .camps = { 2, 3 }, .ownerIds = { 60, owner }, .battleKind = kind };
        player.attributes.counters[kCounterWatchSupports] = sentToday;
        forget();
        findOpenPanel<UiBattleWatchPanel>()->trySupportTroop();
        // The flag is compared with the count as 1 or 0, so a request sent twice would fail as
        // well.
        EXPECT_EQ(sentCount(kSupportRequest), isSent) << kind << " " << owner << " " << sentToday;
    }
}

} // namespace
