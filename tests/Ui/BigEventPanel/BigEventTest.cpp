/*
 * Checks the panel that shows notices as cards and banners and asks whether he wants to follow an
 * invitation. Notices pass through the queue of BigEventManager: publish puts one in, and tick
 * lets the panel take from it. Invitations come as a posted message instead, and are judged by the
 * panel's confirm status or by the request that a tap on the button sends. Ticks and animation
 * time are driven apart, so a test can have the next notice arrive while an earlier one is still
 * leaving.
 */
#include "Game/Framework/BigEventManager.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BigEventPanel/Kinds.h"
#include "Game/Ui/BigEventPanel/UiBigEventPanel.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "engine/audio/Audio.h"
#include "host/Screen.h"
#include "tests/support/UiTest.h"

namespace {

struct BigEventTest : UiTest {
    UiBigEventPanel& panel = *open<UiBigEventPanel>(kUiBigEventPanel);

    // The queue lives in a singleton, so what one test leaves in it must not reach the next.
    ~BigEventTest() override { BigEventManager::purgeInstance(); }

    void publish(int type, const char* event = "event")
    {
        S2CNoticePublish notice { .type = type, .title = "title" };
        std::snprintf(notice.text, sizeof(notice.text), "%s", event);
        BigEventManager::getInstance()->pushNotice(notice);
    }
    /// The second goes by, and nothing else.
    void tick() { panel.refreshTimerBigEvent(); }
    int cards() const { return find("eventNode")->countChildren(); }
    // Gives the first of the three banners that is shown, or an empty string when none is.
    std::string banner() const
    {
        for (const char* name : { "node_destroy", "node_restore", "node_capital" })
            if (isShown(name))
                return name;
        return {};
    }
    // The message carries the address of the parameter, which lives only until this call returns.
    void ask(ConfirmNoticeEvent notice) { MessageCenter::sharedMessageCenter()->postMessage(kConfirmNotice, &notice); }
};

TEST_F(BigEventTest, ThreeCardsAtMostTheNewestBrightest)
{
    // Three of the four get a card and the last stays in the queue, which is why the queue is not
    // empty below.
    for (int i = 0; i < 4; ++i) {
        publish(0);
        tick();
    }
    EXPECT_EQ(cards(), 3);
    const auto& holders = find("eventNode")->getChildren();
    EXPECT_EQ(holders[0]->getColor().r, 135);
    EXPECT_EQ(holders[0]->getOpacity(), 195);
    EXPECT_EQ(holders[2]->getColor().r, 255);
    EXPECT_EQ(holders[2]->getPositionY(), -180);
    EXPECT_FALSE(BigEventManager::getInstance()->isEventEmpty());
    step(4.6); // they go, and the fourth finds the first place
    EXPECT_EQ(cards(), 1);
    EXPECT_EQ(find("eventNode")->getChildren()[0]->getTag(), 0);
}

TEST_F(BigEventTest, CardsMoveUpWhenTheFirstOneLeaves)
{
    publish(0);
    tick();
    step(1.5);
    publish(0);
    tick();
    // The first card is now 1.5 + 3.2 = 4.7 seconds old and the second 3.2, so just the second is
    // left, and it has moved to the top place.
    step(3.2); // the first has left
    ASSERT_EQ(cards(), 1);
    EXPECT_EQ(find("eventNode")->getChildren()[0]->getPositionY(), 0);
}

TEST_F(BigEventTest, EachMapHasItsNotices)
{
    // The same number can mean different things on the two maps: notice 1 raises a banner on stage
    // type 0 and nothing on 1. No card and no banner together stand for a notice that the map
    // ignores.
    const struct {
        int stageType, notice, cards;
        const char* banner;
    } cases[] = { { 0, 1, 0, "node_capital" }, { 0, 2, 0, "node_capital" }, { 0, 11, 0, "node_destroy" },
        { 0, 12, 0, "node_restore" }, { 0, 25, 0, "" }, { 0, 5, 1, "" }, { 1, 1, 0, "" }, { 1, 24, 1, "" },
        { 1, 27, 0, "node_capital" }, { 1, 29, 0, "node_restore" }, { 1, 30, 0, "node_destroy" } };
    // Sounds must be on because they are counted too: one for a card or a banner, none for an
    // ignored notice.
    SoundManager::getInstance()->setSoundStatus(true);
    for (const auto& expected : cases) {
        SCOPED_TRACE(std::to_string(expected.stageType) + ":" + std::to_string(expected.notice));
        CountryWarProcessor::sharedCountryWarProcessor()->setStageType(expected.stageType);
        publish(expected.notice);
        for (int seconds = 0; seconds < 3; ++seconds)
            tick(); // the banner before holds it back for two
        EXPECT_EQ(cards(), expected.cards);
        EXPECT_EQ(banner(), expected.banner);
        EXPECT_EQ(engine::audio::getPlayingCount(), expected.cards || *expected.banner ? 1 : 0);
        step(6);
        EXPECT_EQ(cards(), 0);
        EXPECT_EQ(banner(), "");
    }
}

TEST_F(BigEventTest, ABannerStaysWhenTheOneBeforeIsStillLeaving)
{
    publish(1);
    publish(11);
    for (int seconds = 0; seconds < 3; ++seconds)
        tick();
    // The first tick showed one banner and the next two were held back. The tap sends that banner
    // away, and the fourth tick brings the second while the first is still leaving; the end of the
    // first must not hide the second.
    tap("layoutTouch");
    tick();
    step(1);
    EXPECT_EQ(banner(), "node_destroy");
    tap("layoutTouch");
    step(0.5);
    EXPECT_EQ(banner(), "");
}

TEST_F(BigEventTest, ABannerIsTappedAway)
{
    publish(1, "<color=255,0,0>Thornvale</> holds it");
    tick();
    EXPECT_EQ(text("node_capital,txt_player"), "Thornvale holds it");
    publish(0);
    tick();
    // After the tick that shows a banner two more are held back, so the card comes with the third.
    tick();
    EXPECT_EQ(cards(), 0);
    tick();
    EXPECT_EQ(cards(), 1);
    tap("layoutTouch");
    step(0.5);
    EXPECT_EQ(banner(), "");
    tap("layoutTouch"); // nothing to dismiss
}

TEST_F(BigEventTest, AnInvitationAsksOnlyWhoCanFollow)
{
    // A name may contain markup. Its opening bracket is turned into the full-width form, so the
    // name is shown and not read as a tag.
    ask({ .kind = 2, .playerName = "<br>Bo", .ownerId = 9 });
    EXPECT_EQ(text("eventConfirmNode,txt_event"), "Watch the fight for the convoy of ＜br>Bo?");
    EXPECT_EQ(panel.getConfirmNotifyType(), 2);
    step(0.5);
    EXPECT_EQ(panel.getConfirmNotifyStatus(), 2);
    // Left unanswered, the question goes by itself and both status and type return to 0.
    step(5);
    EXPECT_EQ(panel.getConfirmNotifyStatus(), 0);
    EXPECT_EQ(panel.getConfirmNotifyType(), 0);

    ask({ .kind = 2, .ownerId = 9, .stageType = 1 }); // of the other map
    EXPECT_EQ(panel.getConfirmNotifyStatus(), 0);
    ConvoyProcessor::shareConvoyProcessor()->ownConvoy.convoyId = 4;
    ask({ .kind = 0, .ownerId = 9 }); // the own convoy is on the road
    EXPECT_EQ(panel.getConfirmNotifyStatus(), 0);
}

TEST_F(BigEventTest, OnAWideScreenCardsStandAtTheEdgeAndBannersInTheMiddle)
{
    // The screen size is given when a game starts, so the running one is ended first and the panel
    // is opened again. The fixture's panel reference belongs to the ended game and is not used
    // from here on.
    endGame();
    startGame({ 2400, 1080 });
    open(kUiBigEventPanel);
    ask({ .kind = 2, .playerName = "Bo", .ownerId = 9 });
    publish(1);
    step(1.5);
    const float width = screen::windowArea().size.width;
    EXPECT_GT(middleOf("btn_confirm").x, width - 50);
    EXPECT_NEAR(middleOf("node_capital,txt_title").x, width / 2, 1);
}

TEST_F(BigEventTest, FollowingABattleDefendsTheOwnCityAndWatchesOthers)
{
    // He is player 9 here, so owner 9 below means his own city and owner 10 that of another.
    PlayerProcessor::sharedPlayerProcessor()->role.playerId = 9;
    GameManager::getInstance()->startStage(kManorStage);
    open(kUiBigEventPanel);
    const auto follow = [this](int owner) {
        ask({ .kind = 5, .playerName = "Bo", .targetId = 3, .secondValue = 2, .ownerId = owner });
        step(0.5);
        tap("btn_confirm");
    };
    User* user = User::sharedUser();
    follow(9);
    EXPECT_TRUE(user->getIsCaptureProtect());
    EXPECT_EQ(user->getCurrentBattleType(), 4);
    EXPECT_EQ(CountryWarProcessor::sharedCountryWarProcessor()->currentSlot, 2);
    EXPECT_EQ(sentCount(258), 1);
    endWait();
    step(1);
    // The same kind of call now leads to watching: request 143 and battle type 1024 in place of
    // 258 and 4.
    follow(10);
    EXPECT_EQ(sentCount(143), 1);
    EXPECT_EQ(user->getCurrentBattleType(), 1024);
}

TEST_F(BigEventTest, WhoIsCalledToAFightOpensNoWindowBeforeItAndWhoIsOnlyToldKeepsHis)
{
    GameManager::getInstance()->startStage(kManorStage);
    open(kUiBigEventPanel);
    // Kinds 2, 4 and 5 call him to a fight, so confirming closes the shop and begins a wait. Kinds
    // 3 and 7 only tell him something: the shop stays and nothing is awaited.
    for (const auto& [kind, isCalled] : { std::pair(2, true), { 3, false }, { 4, true }, { 5, true }, { 7, false } }) {
        open(kUiShopPanel);
        ask({ .kind = kind, .playerName = "Bo", .ownerId = 9 });
        step(0.5);
        tap("btn_confirm");
        EXPECT_EQ(isOpen(kUiShopPanel), !isCalled) << kind;
        EXPECT_EQ(isOpen(kUiCircularLoading), isCalled) << kind;
        endWait();
        step(1);
    }
}

} // namespace
