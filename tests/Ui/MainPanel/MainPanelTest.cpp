/*
 * Tests the main panel by feeding it server records and looking at what it shows. Most cases
 * change a record, let the panel hear of it through a message or the second's tick, and compare
 * the names of the visible widgets with a list. Others follow the panel to other panels and back,
 * move the camera of the city with a finger, or watch collected produce fly to its icon. The
 * fixture keeps one record of the player, which the cases edit and send again.
 */
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/MainPanel/UiMainPanel.h"
#include "Game/Ui/SettingPanel/Kinds.h"

#include "Game/Data/UiConfigPramas.h"
#include "Game/Manor/Manor.h"
#include "Game/Manor/ProduceCollected.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/GuildWorkRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/widget/Controls.h"
#include "tests/support/UiTest.h"

namespace {

struct MainPanelTest : UiTest {
    // With less than this left a work can be ended free of charge. The limit itself does not
    // count: 299 seconds bring the free button, 300 do not.
    static constexpr int kFreeSeconds = 300;

    // Gives each case the same low level and no rank, so that no button for help appears unless a
    // case raises the peerage.
    MainPanelTest()
    {
        attributes.level = 5;
        attributes.peerage = 0;
        attributes.freeSpeedUpSeconds = kFreeSeconds;
        receive(attributes);
    }
    // Sends the whole record again, so earlier edits stay in force. A value that a case writes
    // straight into the processor is lost with the next call.
    void change(std::function<void(S2CPlayerAttribute&)> edit)
    {
        edit(attributes);
        receive(attributes);
    }
    /// A work that ends so many seconds from now.
    static GuildWorkEntry work(int kind, int left)
    {
        // The id differs by kind, 70 for a building work and 71 for a technology, so both can
        // stand in one list. Both name building 11, which a case must add to the list of buildings
        // when it wants to act on it.
        return { .workId = 70 + kind,
            .kind = kind,
            .buildingId = 11,
            .buildingType = 1,
            .subjectId = 1,
            .targetLevel = 4,
            .start = TimeUtils::currentTime(),
            .duration = left };
    }
    // The works are judged anew on this message, so a case need not wait for a real second.
    void tick() { post(kSecondTick); }
    /// Panels that have no layout yet open all the same.
    void provide(std::initializer_list<int> kinds)
    {
        // Only a missing layout is filled in; a panel that has its own keeps it.
        for (const int kind : kinds)
            if (!engine::files::exists(findUiConfig(kind)->layoutFile))
                file(findUiConfig(kind)->layoutFile, "<layout size='1334 750'/>");
    }

    S2CPlayerAttribute attributes {};
};

TEST_F(MainPanelTest, WorksShowWhatCanBeDone)
{
    open(kUiMainPanel);
    // Ticks first and then names the visible widgets in three groups: building, technology and the
    // button of the list. One comparison thus also catches a button that should have gone.
    const auto buttons = [this] {
        tick();
        return shownOf({ "btn_queue_build", "btn_queue_build_assist", "btn_queue_building", "btn_queue_builded",
                   "txt_queue_build_time" })
            + " | "
            + shownOf({ "btn_queue_tech", "btn_queue_tech_assist", "btn_queue_teching", "btn_queue_teched",
                "txt_queue_tech_time" })
            + " | " + shownOf({ "btn_queue_panel", "btn_queueing_panel" });
    };
    EXPECT_EQ(buttons(), "btn_queue_build | btn_queue_tech | btn_queue_panel");

    // The two works lie on either side of the free limit: the building with 300 seconds still runs
    // at a cost, the technology with 299 can be finished.
    receiveList<GuildWorkEntry>(242, { work(0, kFreeSeconds), work(1, kFreeSeconds - 1) });
    EXPECT_EQ(buttons(),
        "btn_queue_building txt_queue_build_time | btn_queue_teched txt_queue_tech_time | btn_queueing_panel");
    EXPECT_EQ(text("txt_queue_build_time"), TimeUtils::formatTimeWithDay(kFreeSeconds));

    change([](auto& player) { player.peerage = 1; }); // who has a rank may ask for help, once
    GuildWorkEntry asked = work(1, 4000);
    asked.isHelpAsked = 1;
    // Both works are far from the free limit. The building has not been asked for yet and offers
    // help, its time giving way to words; the technology has used its one request and shows as
    // running.
    receiveList<GuildWorkEntry>(242, { work(0, 4000), asked });
    EXPECT_EQ(buttons(),
        "btn_queue_build_assist txt_queue_build_time | btn_queue_teching txt_queue_tech_time | btn_queueing_panel");
    EXPECT_EQ(text("txt_queue_build_time"), "Ask for help");
}

TEST_F(MainPanelTest, WorksAreRightBeforeTheFirstTick)
{
    receiveList<GuildWorkEntry>(242, { work(0, 5000) });
    // The works are known before the panel exists, and no tick is posted here. What is shown must
    // therefore come from the opening itself.
    UiManager::getInstance()->openUi(kUiMainPanel);
    EXPECT_EQ(shownOf({ "btn_queue_build", "btn_queue_building", "btn_queue_builded", "btn_queue_teched" }),
        "btn_queue_building");
    EXPECT_EQ(text("txt_queue_build_time"), TimeUtils::formatTimeWithDay(5000));
    find("node_queue")->setVisible(true);
    EXPECT_EQ(shownOf({ "layer_build,btn_speedup", "layer_build,btn_free", "layer_sword,btn_go", "layer_sword,btn_free",
                  "layer_sword,txt_time" }),
        "layer_build,btn_speedup layer_sword,btn_go");
}

TEST_F(MainPanelTest, ASmallRestIsEndedWithoutCost)
{
    open(kUiMainPanel);
    // A rest of 100 seconds is below the limit of 300, so the button for a finished building is
    // there.
    receiveList<GuildWorkEntry>(242, { work(0, 100) });
    tick();
    forget();
    tap("btn_queue_builded"); // the building is not in the list
    EXPECT_EQ(sentCount(231), 0);
    receiveList<BuildingEntry>(200, { { .buildingId = 10 }, { .buildingId = 11, .type = 1, .isUpgrading = 1 } });
    tap("btn_queue_builded");
    ASSERT_EQ(sentCount(231), 1);
    // The message is compared byte by byte, as five ints in a row, so a changed order or size of
    // its fields fails here too. The first is the id of the request, the second the building.
    const int expected[] = { 231, 11, 0, -1, 1 };
    EXPECT_EQ(allSent().back(), std::string(reinterpret_cast<const char*>(expected), sizeof(expected)));
}

TEST_F(MainPanelTest, TheListOfWorksTellsAllFour)
{
    open(kUiMainPanel);
    EXPECT_FALSE(isShown("node_queue"));
    tick();
    tap("btn_queue_panel");
    ASSERT_TRUE(isShown("node_queue"));
    // Gives the text of a line followed by the names of its visible parts, so that one string
    // describes the whole line.
    const auto row = [this](const std::string& name) {
        std::string shown = text(name + ",txt_type");
        for (const char* part : { "btn_go", "btn_speedup", "btn_free", "txt_time", "txt_count" })
            if (isShown(name + "," + part))
                shown += std::string(" ") + part;
        return shown;
    };
    EXPECT_EQ(row("layer_build"), "Free btn_go");

    change([](auto& player) { player.soldiers = 1200; });
    // A hospital with no work in it turns the line for healing into a count of the wounded.
    receiveList<BuildingEntry>(200, { { .buildingId = 3, .type = kHospital, .station = 0, .level = 1 } });
    receiveList<GuildWorkEntry>(242, { work(0, kFreeSeconds), work(1, kFreeSeconds - 1) });
    tick();
    EXPECT_EQ(row("layer_build"), "Town hall Lv4 btn_speedup txt_time");
    EXPECT_TRUE(row("layer_tech").ends_with("Lv4 btn_free txt_time")) << row("layer_tech");
    EXPECT_EQ(row("layer_heal"), "Free btn_go txt_count");
    EXPECT_EQ(text("layer_heal,txt_count"), "No wounded");
    EXPECT_EQ(text("layer_sword,txt_count"), "1200");

    // The hospital has 60 seconds to go and the barracks ended 40 seconds ago, since 100 have
    // passed of 60. Healing shows no free button although its rest is below 300; the barracks show
    // theirs because the work is over, and no time any more.
    const int now = TimeUtils::currentTime();
    receiveList<BuildingEntry>(200,
        { { .buildingId = 3,
              .type = kHospital,
              .station = 0,
              .level = 1,
              .workStart = now,
              .workCount = 40,
              .workDuration = 60 },
            { .buildingId = 4,
                .type = kFirstBarracks,
                .station = 0,
                .level = 1,
                .workStart = now - 100,
                .workCount = 50,
                .workDuration = 60 } });
    tick();
    EXPECT_EQ(row("layer_heal"), "40 btn_speedup txt_time");
    EXPECT_TRUE(row("layer_sword").ends_with(" btn_free")) << row("layer_sword");

    // The same button closes and opens the list. A tap beside it and the opening of the chat close
    // it as well.
    tap("btn_queueing_panel");
    EXPECT_FALSE(isShown("node_queue"));
    tap("btn_queueing_panel");
    EXPECT_TRUE(isShown("node_queue"));
    tap({ 900, 400 }); // beside the list
    EXPECT_FALSE(isShown("node_queue"));
    tap("btn_queueing_panel");
    post(kChatOpened);
    EXPECT_FALSE(isShown("node_queue"));
}

TEST_F(MainPanelTest, OptionalIconsStandSideBySide)
{
    // A zero in this counter lets the seven days' icon show, while a first recharge of 2 keeps
    // that icon away.
    change([](auto& player) { player.counters[kCounterSevenDaysClosed] = 0; });
    receive(S2CActivityList { .firstRecharge = 2 });
    open(kUiMainPanel);
    EXPECT_EQ(shownOf({ "btn_interal_award", "item_firstcharge", "btn_7day" }), "btn_7day");
    EXPECT_EQ(find("btn_7day")->getPositionX(), -168);
    receive(S2CActivityList { .firstRecharge = 1 });
    receive(S2CIntegration { .isRunning = 1 });
    // The icons fill their places in a fixed order from -168 on. The seven days' icon stood there
    // alone and moves to -330 when the two before it appear.
    EXPECT_EQ(find("btn_interal_award")->getPositionX(), -168);
    EXPECT_EQ(find("item_firstcharge")->getPositionX(), -250);
    EXPECT_EQ(find("btn_7day")->getPositionX(), -330);
}

TEST_F(MainPanelTest, BadgesTellWhatWaits)
{
    receive(S2CActivityList { .firstRecharge = 1 });
    open(kUiMainPanel);
    EXPECT_TRUE(isShown("img_firstcharge_new_tips"));
    EXPECT_TRUE(isShown("img_country_tips")) << "today's salary waits";
    change([](auto& player) { player.counters[kCounterPeerageSalary] = 1; });
    EXPECT_FALSE(isShown("img_country_tips"));
    // The badge comes back for another reason, and its picture depends on the value: 20 gives one,
    // 5 another.
    change([](auto& player) { player.counters[26] = 20; });
    EXPECT_EQ(picture("img_country_tips"), "common/TY_icon_Tip.png");
    change([](auto& player) { player.counters[26] = 5; });
    EXPECT_EQ(picture("img_country_tips"), "common/TY_icon_Tip4.png");

    table("integrationaward.csv",
        "IntegrationID,Group,Score,ActivityIndex,AwardType,AwardParam,AwardCount\n1,1,50,1,1,2,5\n2,2,10,2,1,2,5\n");
    // With 49 points the row of group 2, which asks for 10, would be reached, but the row of group
    // 1 asks for 50. The badge must wait for the fiftieth point and go once that award is claimed.
    change([](auto& player) { player.counters[kCounterPoints] = 49; });
    receive(S2CIntegration { .isRunning = 1 });
    EXPECT_FALSE(isShown("img_interal_new_tips")) << "the row of another group doesn't count";
    change([](auto& player) { player.counters[kCounterPoints] = 50; });
    EXPECT_TRUE(isShown("img_interal_new_tips"));
    receive(S2CIntegration { .isRunning = 1, .isClaimed = { 1 } });
    EXPECT_FALSE(isShown("img_interal_new_tips"));
}

TEST_F(MainPanelTest, ClearsTheNewMarksThatTheServerTookBack)
{
    receiveList<HeroEntry>(36, { { .heroId = 1, .heroType = 201, .isNew = 1 } });
    open(kUiMainPanel);
    // The third number decides here: 1 leaves the hero's mark alone, 0 clears it.
    receive(17, { 81, 0, 1, 0 }); // those of items
    EXPECT_EQ(HeroProcessor::sharedHeroProcessor()->getHeroEntryById(1)->isNew, 1);
    receive(17, { 81, 0, 0, 0 });
    EXPECT_EQ(HeroProcessor::sharedHeroProcessor()->getHeroEntryById(1)->isNew, 0);
}

TEST_F(MainPanelTest, GoesBehindPanelsAndComesBackFresh)
{
    provide({ kUiMailPanel });
    open(kUiMainPanel);
    tap("btn_mail");
    EXPECT_TRUE(isOpen(kUiMailPanel));
    EXPECT_FALSE(isShown("btn_mail"));
    // Written without any message while the panel is hidden, so the new level can show only if the
    // panel reads the player again on its return.
    PlayerProcessor::sharedPlayerProcessor()->attributes.level = 44;
    UiManager::getInstance()->popUi();
    EXPECT_TRUE(isShown("btn_mail"));
    EXPECT_EQ(text("node_playerinfo,txt_level"), "44");
}

TEST_F(MainPanelTest, TheGuildButtonKnowsWhetherThereIsOne)
{
    provide({ kUiGuildPanel, kUiGuildWelcomePanel });
    change([](auto& player) { player.peerage = 10; });
    open(kUiMainPanel);
    tap("btn_guild");
    EXPECT_TRUE(isOpen(kUiGuildWelcomePanel));
    UiManager::getInstance()->popUi();
    // Until now the player has had no guild id, which led the button to the welcome panel.
    change([](auto& player) { player.guildId = 7; });
    tap("btn_guild");
    EXPECT_TRUE(isOpen(kUiGuildPanel));
}

TEST(MainPanelDrag, IsLimitedInItsDirection)
{
    EXPECT_EQ(UiMainPanel::calculateSpeed({ 0, 0 }, 0.1f, 100), engine::Vec2 {});
    EXPECT_EQ(UiMainPanel::calculateSpeed({ 3, 4 }, 1, 100), (engine::Vec2 { 3, 4 }));
    // The way divided by the time gives -300 and 400, a speed of 500. The limit of 100 shortens
    // both parts to a fifth, so the direction stays: -60 and 80.
    const engine::Vec2 fast = UiMainPanel::calculateSpeed({ -30, 40 }, 0.1f, 100);
    EXPECT_NEAR(fast.x, -60, 0.01);
    EXPECT_NEAR(fast.y, 80, 0.01);
}

TEST_F(MainPanelTest, AFingerDragsTheCity)
{
    Manor* city = Manor::getInstance();
    city->load("ui/manor/manor.csb", "ui/manor/manor.plist");
    city->setCanMoveMap(true);
    open(kUiMainPanel);
    const engine::Vec2 before = city->getCameraPosition();
    // The finger rests at its goal for 12 frames before it is lifted. The city gets its share of
    // each frame by hand, through breathe.
    const auto drag = [&](engine::Vec2 from, engine::Vec2 to) {
        touchDown(from);
        moveTo(to);
        for (int frame = 0; frame < 12; ++frame) {
            step();
            city->breathe(1.0f / 60);
        }
        up(to);
    };
    // A touch that does not move must leave the camera exactly where it was.
    drag({ 667, 400 }, { 667, 400 });
    EXPECT_EQ(city->getCameraPosition(), before);
    drag({ 667, 400 }, { 567, 400 });
    EXPECT_GT(city->getCameraPosition().x, before.x); // the city follows the finger
    EXPECT_EQ(city->getCameraPosition().y, before.y);

    // Frames count from 1, so the last one reaches the end of the way: at frame 15 of 30 the
    // finger is at 700, at frame 30 at 500.
    const auto pass = [&](int frames, const std::function<void(int)>& each) {
        for (int frame = 1; frame <= frames; ++frame) {
            each(frame);
            step();
            city->breathe(1.0f / 60);
        }
    };
    touchDown({ 900, 400 });
    // Undoes the earlier drag, so that the distance measured below belongs to this one alone.
    city->setCameraPosition(before);
    pass(30, [this](int frame) { moveTo({ 900 - static_cast<float>(frame) * 400 / 30, 400 }); });
    up({ 500, 400 });
    // The camera may glide on after the finger is gone. These 30 frames let it come to rest, and
    // the next 30 prove that it has.
    pass(30, [](int) { });
    const engine::Vec2 rest = city->getCameraPosition();
    EXPECT_NEAR(rest.x - before.x, 400, 100) << "about as far as the finger";
    pass(30, [](int) { });
    EXPECT_EQ(city->getCameraPosition(), rest);
    // The city is reached through getInstance and outlives this case, so it must not stay loaded
    // for the next.
    city->unload();
}

TEST_F(MainPanelTest, ProduceFliesToItsIcon)
{
    auto* panel = open(kUiMainPanel);
    const int before = panel->getRootNode()->countChildren();
    const ProduceCollected wood { { 600, 300 }, 1, 3, 250 };
    post(kProduceCollected, &wood);
    ASSERT_EQ(panel->getRootNode()->countChildren(), before + 1);
    // The reference keeps the node alive after the panel has dropped it, so its missing parent can
    // still be asked for below.
    const engine::RefPtr<engine::Node> flight = panel->getRootNode()->getChildren().back();
    EXPECT_EQ(flight->getPosition(), (engine::Vec2 { 600, 300 }));
    step(1.6);
    const engine::Node* icon = find("res_item_2,img_icon");
    // The icon's position counts from its own parent and has to be turned into world space before
    // the two can be compared.
    const engine::Vec2 target = icon->getParent()->toWorldSpace(icon->getPosition());
    EXPECT_LT(flight->getPosition().distance(target), 1);
    step(0.6);
    EXPECT_EQ(flight->getParent(), nullptr);
    const ProduceCollected gold { { 600, 300 }, 1, 1, 250 }; // nothing shows it
    post(kProduceCollected, &gold);
    // The first flight is gone and the gold has started none, so the number of children is the old
    // one again.
    EXPECT_EQ(panel->getRootNode()->countChildren(), before);
}

// --- The player's corner

TEST_F(MainPanelTest, ShowsThePlayer)
{
    table("rolelevel.csv", "Level,Exp\n1,1000\n2,0\n");
    provide({ kUiPhonePanel });
    open(kUiMainPanel);
    change([](auto& player) {
        player.experience = 250;
        player.vipLevel = 18;
        player.gold = 12'300;
    });
    EXPECT_EQ(picture("img_vip"), "common/TY_Pic_VIP15.png");
    EXPECT_EQ(text("txt_gold"), "12.3K");
    const struct {
        int level;
        const char* text;
        // Level 2 asks for 0 experience, and its bar must stay at 0 percent. Level 40 has no row
        // in the table: the player's own 250 then stands on both sides and the bar is full.
        float percent;
    } cases[] = { { 1, "250/1000", 25 }, { 2, "250/0", 0 }, { 40, "250/250", 100 } };
    for (const auto& expected : cases) {
        change([&](auto& player) { player.level = expected.level; });
        EXPECT_EQ(text("txt_exp_info"), expected.text);
        EXPECT_EQ(find<engine::LoadingBar>("bar_exp")->getPercent(), expected.percent);
    }
    receive(S2CChangeName { .name = "Nora" });
    EXPECT_EQ(text("txt_rolename"), "Nora");
    receive(17, { 166, 0, 1, 0 }); // a phone is bound already
    EXPECT_FALSE(isOpen(kUiPhonePanel));
    // The third number tells whether a phone is bound; only the 0 opens the panel.
    receive(17, { 166, 0, 0, 0 });
    EXPECT_TRUE(isOpen(kUiPhonePanel));
}

} // namespace
