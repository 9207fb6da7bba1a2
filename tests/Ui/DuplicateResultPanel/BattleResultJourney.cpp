/*
 * Follows battles from their start on the map or in the manor to the result panel, and from there
 * to the place where the player should be afterwards. Most tests fight on the sample server and
 * check what the result offers: another attack, the next guard, a retreat or a further battle to
 * watch. Others open a result panel by hand, because only the way out of it matters. Values needed
 * for a comparison are copied before the fight, since the battle changes the account and the
 * panels that showed them are gone.
 */
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarBandit.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/HeroTagPanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/UiItemLevelUpPanel.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "sample/server/Marches.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

using BattleResultJourney = WorldMapJourney;

TEST_F(BattleResultJourney, AnArenaFightLeadsHome)
{
    tap("node_building_arena");
    tap("btn_refresh");
    tap("opponent_1,btn_challenge");
    fightUntil(kUiPvpBattleResultPanel);
    EXPECT_TRUE(showsText("Victory") && isShown("shine_effect"));
    EXPECT_LT(percent("node_hero_0,loading_exp"), 100);
    tap("button_close");
    EXPECT_TRUE(isInStage(kManorStage));
    closeWindows();
}

TEST_F(BattleResultJourney, BanditsCanBeAttackedAgainWhileTheirPointStands)
{
    enterMap();
    player().give(sample::prop(1008));
    // Takes a point nobody has hurt yet, and a copy of it, so its maximum can still be compared
    // after the fight. There must be such a point, as the result of the search is used unchecked.
    const BanditPoint band = *std::ranges::find_if(
        war().banditPoints, [](const BanditPoint& point) { return point.life == point.maxLife; });
    // Waits for the result as well, which fits here because both attacks lead to a battle.
    const auto attackWith = [this](const std::string& group) {
        tap(group + ",btn_deploy");
        tapText("Fight");
        fightUntil(kUiCaptureBattleResultPanel);
    };
    lookAt(*findPlace<BanditPosConfig>(band.pointId));
    tap(map().getCoutnryBanditPointById(band.pointId)->findByName("layout_touch"));
    const std::string soldiers = text("txt_left_soldiers"), power = text("txt_fighting");
    const S2CPlayerAttribute before = player().attributes;
    tap("btn_attack");
    attackWith("list_item_0");
    // The result names only the number that was deployed. With the maximum added it must read the
    // same as the text shown before the attack.
    EXPECT_EQ(text("fnt_enemy_deploy_num") + "/" + std::to_string(band.maxLife), soldiers);
    EXPECT_EQ(text("fnt_enemy_fighting"), power);
    EXPECT_TRUE(isShown("award_0"));
    const int injured = number("fnt_self_injure_num");
    EXPECT_GT(injured, 0);
    // The injured move from one count to the other: with 40 injured, soldiers fall by 40 and
    // injuredSoldiers rise by 40.
    EXPECT_EQ(player().attributes.injuredSoldiers, before.injuredSoldiers + injured);
    EXPECT_EQ(player().attributes.soldiers, before.soldiers - injured) << "nobody dies whom the result does not name";
    tap("btn_Again");
    EXPECT_TRUE(isOpen(kUiCountryWarSelectCityHerosPanel));
    attackWith("list_item_1");
    // The second battle has finished the bandits, so this tap brings a tip instead of the choice
    // of heroes, and the result stays open.
    tap("btn_Again");
    EXPECT_EQ(lastTip(), gameText(385));
    tap("btn_back");
    EXPECT_TRUE(isInStage(kCountryWarStage));
}

TEST_F(BattleResultJourney, WhoseNextBanditsAreGoneIsBackAtTheResult)
{
    constexpr int kGone = 3;
    enterMap();
    player().give(sample::prop(1008));
    tapPlace(*findPlace<BanditPosConfig>(war().banditPoints.begin()->pointId));
    // Stops after the tap, unlike a helper that waits for the result: the second attack is
    // refused, and waiting for its battle would not end well.
    const auto attackWith = [this](const std::string& group) {
        tap(group + ",btn_deploy");
        tapText("Fight");
    };
    tap("btn_attack");
    attackWith("list_item_0");
    fightUntil(kUiCaptureBattleResultPanel);
    tap("btn_Again");
    // Replaces the server's next answer to request 270. It has to be set after the first battle,
    // or that attack would be the one refused.
    server->answerNext(sample::Door::Game, 270, S2CCommonResult { .requestId = 270, .result = kGone });
    attackWith("list_item_1");
    EXPECT_EQ(lastTip(), gameText(385));
    tap("btn_back");
    EXPECT_TRUE(isInStage(kCountryWarStage));
}

TEST_F(BattleResultJourney, AfterADefeatTheFollowersLeadBackToTheHeroes)
{
    table("failJump.csv", "TypeID,Category,Icon,Title\n1,7,fail_equip.png,Equip them\n");
    tap("node_building_arena");
    tap("opponent_1,btn_challenge");
    // An assertion that ends the test, since the steps below make sense only from within a battle.
    // The defeat itself is not fought: opening its panel is enough.
    ASSERT_TRUE(isInStage(kBattleStage));
    open(kUiDuplicateResultFailPanel);
    tapText("Equip them");
    tap("btn_hadvance");
    tap("layout_to_follower");
    ASSERT_TRUE(isOpen(kUiHeroTagPanel));
    tap("btn_close");
    // One tap for each of the two windows. Behind them lies the manor and not the battle that was
    // left.
    tap("btn_close");
    EXPECT_TRUE(isInStage(kManorStage));
}

TEST_F(BattleResultJourney, AfterADefeatAnItemLeadsToAnotherByItsStage)
{
    table("failJump.csv", "TypeID,Category,Icon,Title\n1,9,fail_equip.png,Advance it\n");
    tap("node_building_arena");
    tap("opponent_1,btn_challenge");
    ASSERT_TRUE(isInStage(kBattleStage));
    open(kUiDuplicateResultFailPanel);
    tapText("Advance it");
    constexpr int kGreyMare = 302; // a stage of the first chapter brings her; the arrows lead there too
    // The panel wants the id of one entry in the bag, not the type, so the entry is looked up by
    // its type first. The bag must hold one, as the iterator is used unchecked.
    findOpenPanel<UiItemLevelUpPanel>()->setItemID(
        std::ranges::find(itemBag().items, kGreyMare, &ItemEntry::itemType)->itemId);
    tap("btn_getway");
    tap(row("listItems", 0, "btn_bg"));
    tap("btn_equip");
    tap("node_introduce,btn_equip");
    tap("equipitem_0");
    tap("btn_strength_tip");
    EXPECT_EQ(text("txt_name"), "Storm lance +2");
    tap("btn_close");
    EXPECT_TRUE(isInStage(kManorStage));
}

TEST_F(BattleResultJourney, CapturesASlotGoesOnOnceAndRetreatsToWhereHeWas)
{
    constexpr int kVan = 1;
    const int cityId = sample::Land::get().getFront(1).enemyCity;
    enterMap();
    player().find<sample::Marches>()->encamp(kVan, cityId);
    tapCity(cityId);
    const engine::Vec2 place = map().getCameraPosition();
    // Which slot is held depends on the sample land. Slot 2 is taken if it has a holder, otherwise
    // slot 3, so that there is somebody to fight.
    tap(player().find<sample::Cities>()->findSlot(cityId, 2)->holderKind != 0 ? "hero_slot_2,btn_hero"
                                                                              : "hero_slot_3,btn_hero");
    tap("btn_battle_enemy");
    tapText("Quick deploy");
    tapText("Fight");
    // The first win leaves two guards in the queue. The next battle uses up one of them, so the
    // count falls from 2 to 1 while the wins rise to 2.
    fightUntil(kUiCaptureBattleResultSequencePanel);
    EXPECT_TRUE(text("txt_guard_queue_count_progress").starts_with("2/"));
    EXPECT_TRUE(isShown("txt_timer"));

    tap("btn_next");
    EXPECT_NE(text("txt_title_enemy"), text("txt_title_self")) << "a guard has stepped into the slot";
    fightUntil(kUiCaptureBattleResultSequencePanel);
    EXPECT_EQ(text("fnt_win_times"), formatText(408, 2));
    EXPECT_TRUE(text("txt_guard_queue_count_progress").starts_with("1/"));
    tap("btn_retreat");
    EXPECT_EQ(sentCount(137), 1);
    EXPECT_TRUE(isInStage(kCountryWarStage));
    // The position was noted after the city was tapped, so the retreat must lead back to this view
    // and not just to the map.
    EXPECT_EQ(map().getCameraPosition(), place);
}

TEST_F(BattleResultJourney, AWatcherStaysForTheAttackersNextBattle)
{
    enterMap();
    // The city at war is found first and then the battle aimed at it; the name checked on the next
    // line makes sure that the expected fight is being watched.
    const int cityId = std::ranges::find(war().cities, 1, &CountryCity::warState)->cityId;
    EXPECT_STREQ(std::ranges::find(war().battles, cityId, &CountryBattleEntry::targetId)->names[1], "Maren Low");
    tapCity(cityId);
    tap("hero_slot_2,btn_hero");
    tap("btn_watch_enemy");
    fightUntil(kUiWatchBattleResultPanel);
    EXPECT_EQ(text("txt_right_name"), "Maren Low");
    EXPECT_TRUE(isShown("node_win_times_left") && isShown("node_city_info"));
    tap("btn_continue");
    EXPECT_EQ(text("txt_right_name"), "Ruben Clay");
    // Kept as a string, because the label changes with the clock. The skips of 10 and 20 then
    // carry the wait to the next battle.
    const std::string countdown = text("txt_count_down");
    skip(10);
    EXPECT_NE(text("txt_count_down"), countdown);
    skip(20);

    // Begun separately so that the lists of watchers can be checked while the battle runs.
    // fightUntil calls startFight again, which returns at once in a running battle.
    startFight();
    wait(1);
    EXPECT_TRUE(isShown("selfWatchList,item_1") && isShown("enemyWatchList,item_4")) << "others watch it too";
    fightUntil(kUiWatchBattleResultPanel);
    EXPECT_EQ(text("txt_right_name"), "Ruben Clay");
    // This time the win is counted on the right, and there is no further battle to wait for, so
    // the button to continue is missing.
    EXPECT_TRUE(isShown("node_win_times_right"));
    EXPECT_FALSE(isShown("btn_continue"));
    tap("btn_back");
    EXPECT_TRUE(isInStage(kCountryWarStage));
}

/// The player has left the mailbox open: is it there again?
TEST_F(BattleResultJourney, EachResultRestoresWhatItsBattleAsks)
{
    // The kind of battle alone does not decide. A friend's battle brings the mailbox back on the
    // country map but not in the manor, with the same panel and button. A watched battle restores
    // it from the waiting panel and not from the result. A new kind needs a row for each stage it
    // can start from.
    constexpr struct {
        int from;
        BattleKind type;
        int panel;
        const char* button;
        bool isRestored;
    } kCases[] = {
        { kManorStage, kArenaBattle, kUiPvpBattleResultPanel, "button_close", true },
        { kManorStage, kFriendBattle, kUiPvpBattleResultPanel, "button_close", false },
        { kManorStage, kContendBattle, kUiContendBattleResultPanel, "btn_back", true },
        { kCountryWarStage, kFriendBattle, kUiPvpBattleResultPanel, "button_close", true },
        { kCountryWarStage, kNationBattle, kUiPvpBattleResultPanel, "button_close", true },
        { kCountryWarStage, kConvoyBattle, kUiPvpBattleResultPanel, "button_close", false },
        { kCountryWarStage, kMercenaryBattle, kUiCaptureBattleResultPanel, "btn_back", true },
        { kCountryWarStage, kGatherBattle, kUiCaptureBattleResultPanel, "btn_back", false },
        { kCountryWarStage, kCaptureBattle, kUiCaptureBattleResultSequencePanel, "btn_back", true },
        { kCountryWarStage, kWatchedBattle, kUiWatchBattleResultPanel, "btn_back", false },
        { kCountryWarStage, kWatchedBattle, kUiWatchBattleWaitPanel, "btn_back", true },
        { kVersusStage, kVersusBattle, kUiCaptureBattleResultSequencePanel, "btn_back", true },
        { kVersusStage, kBanditBattle, kUiCaptureBattleResultPanel, "btn_back", false },
    };
    for (const auto& [from, type, panel, button, isRestored] : kCases) {
        SCOPED_TRACE(formatted("type %d, panel %d", type, panel));
        // Each case ends on the stage it came from, so a change is needed only when the next row
        // starts elsewhere.
        if (!isInStage(from))
            goToStage(from);
        openPanel(kUiMailPanel);
        // Every case enters the battle stage with the same kind, so nothing is carried over from
        // the row before. The kind under test is set after the entry and before the result panel
        // opens, which is when it has to be known.
        User::sharedUser()->setCurrentBattleType(kStageBattle);
        goToStage(kBattleStage);
        User::sharedUser()->setCurrentBattleType(type);
        openPanel(panel);
        tap(button);
        EXPECT_TRUE(isInStage(from));
        EXPECT_EQ(isOpen(kUiMailPanel), isRestored);
    }
}

} // namespace
