/*
 * Delays, drops or reorders the server's answers and checks what an impatient player can do
 * meanwhile: pay twice, hit a button that has just moved under the finger, or get a window over
 * another one. The fixture steers the answers through server->onAnswer, and the tests count the
 * requests sent since forget() or look at the open windows and the waiting state. Positions are
 * mostly read before the first tap, because the screen may change under the second.
 */
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/TradeProcessor.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/QuestionPanel/Kinds.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

using Fate = sample::DirectServer::Fate;

/// The answers take two seconds, and the player is impatient.
struct LateAnswersJourney : WorldMapJourney {
    // The hook is replaced as a whole, so a test that sets its own ends the holding but leaves
    // isHeld as it was. Answers held so far come through once a later hook lets them.
    void holdAnswers(bool hold)
    {
        isHeld = hold;
        server->onAnswer = [hold](std::string&) { return hold ? Fate::IsLate : Fate::Arrives; };
    }
    // While answers are held the client is meant to be left waiting, so what the base class does
    // after a gesture is put off.
    void afterGesture(const std::string& what) override
    {
        if (!isHeld)
            WorldMapJourney::afterGesture(what);
    }
    // It touches the bare point, whatever lies there now. That is what a second tap needs when the
    // first has changed the screen.
    void tapAt(engine::Vec2 point)
    {
        touchDown(point);
        up(point);
        step(0.4);
    }
    // Both taps go to the point found before the first. forget() comes after the preparation, so
    // that only requests of these taps count. The answers are held for 0.4 + 0.4 + 1.2 = 2 seconds
    // and then let through, with 0.1 more to be handled.
    void tapTwice(const std::string& button)
    {
        waitUntil([&] { return canTap(button); });
        const engine::Vec2 point = middleOf(button);
        forget();
        holdAnswers(true);
        tapAt(point);
        tapAt(point);
        step(1.2);
        holdAnswers(false);
        step(0.1);
    }

    // The entry it requests itself is sent before tapTwice forgets, so the test counts just the
    // repetition.
    void winStage()
    {
        campaign().requestEnterDuplicate();
        fightUntil(kUiDuplicateResultSuccessPanel);
    }
    void loseStage()
    {
        campaign().requestEnterDuplicate();
        startFight();
        player().find<sample::Battles>()->giveUp(true);
        waitForPanel(kUiDuplicateResultFailPanel);
    }
    void chooseHeroToRaise()
    {
        UiManager::getInstance()->getUi<UiHeroOperatePanel>(kUiHeroOperatePanel)->setHeroID(20, 0);
    }
    // It leaves the bought hero's card tapped, from where the button for his next level can be
    // reached.
    void buyWarHero()
    {
        tap("node_building_support");
        tap("btn_buy");
        wait(4);
        tap(engine::Vec2 { 100, 100 }); // his card
    }

    bool isHeld = false;
};

/// What costs something, and the way to its button.
struct Purchase {
    // It also becomes the name of the test case, so it has to be unique and made of letters,
    // digits or underscores.
    const char* name;
    int request;
    std::vector<std::string> way;
    std::string button;
    // Runs before the way is tapped. Null where the way from the start is enough.
    void (LateAnswersJourney::*begin)() = nullptr;
};

void PrintTo(const Purchase& purchase, std::ostream* out) { *out << purchase.name; }

struct PaidOnce : LateAnswersJourney, testing::WithParamInterface<Purchase> { };

TEST_P(PaidOnce, HoweverOftenThePlayerTaps)
{
    const Purchase& purchase = GetParam();
    if (purchase.begin)
        std::invoke(purchase.begin, this);
    for (const std::string& step : purchase.way)
        tap(step);
    tapTwice(purchase.button);
    // Exactly one: 0 would mean that the first tap reached nothing, 2 that the player paid twice.
    EXPECT_EQ(sentCount(purchase.request), 1);
    EXPECT_FALSE(isWaiting()) << "the answer is there";
}

// ARevival, for example, enters the map, taps btn_hero_countrywar and btn_revive, then taps btn_fh
// in row #0 twice and expects a single request 424.
const Purchase kPurchases[] = {
    { "AStageAgain", 4, {}, "button_retry", &LateAnswersJourney::winStage },
    { "ALostStageAgain", 4, {}, "button_retry", &LateAnswersJourney::loseStage },
    { "AHeroForWarCoins", 433, { "node_building_support" }, "btn_buy" },
    { "HisNextLevel", 434, {}, "btn_getway", &LateAnswersJourney::buyWarHero },
    { "AHerosLevel", 12, { "btn_equip", "node_introduce,btn_equip", "btn_hlvup", "btn_quick_levelup" }, "btn_lvlup" },
    { "AnItemsLevel", 63, { "btn_equip", "btn_lvlup", "btn_quick_levelup" }, "btn_lvlup" },
    { "ATactic", 400, { "btn_equip", "node_introduce,btn_equip", "btn_tactic" }, "btn_open" },
    { "TheVersusEvent", 406, { "node_building_versus" }, "btn_cj" },
    { "AnExchange", 97, { "btn_mission", "task_category_4", "Button_1" }, "item_1,btn_buy" },
    { "AWish", 215, { "btn_award", "activity_category_20" }, "wishGiftItem0,btnReceiveWish" },
    { "ARevival", 424, { "btn_hero_countrywar", "btn_revive" }, "list_heros,#0,btn_fh", &LateAnswersJourney::enterMap },
    { "ARaid", 425, { "btn_hero_countrywar", "btn_encamp" }, "list_heros,#1,btn_kb", &LateAnswersJourney::enterMap },
};
INSTANTIATE_TEST_SUITE_P(All, PaidOnce, testing::ValuesIn(kPurchases), [](auto& one) { return one.param.name; });

TEST_F(LateAnswersJourney, ASecondTapOnTheRecruitmentRecruitsNobody)
{
    holdAnswers(true);
    tap("layout_touch_drawcard"); // at the lower edge of the screen its window's buttons lie there
    step(0.3);
    tap("btn_gold_set");
    // A tap so soon after the window has come must not count. The same tap a little later sends
    // one request, which shows that the button does work.
    EXPECT_EQ(sentCount(315), 0);
    step(0.3);
    tap("btn_gold_set");
    EXPECT_EQ(sentCount(315), 1);
}

TEST_F(LateAnswersJourney, AQuizThatComesLateCoversNoOtherWindow)
{
    for (int gift = 0; gift < 3; ++gift)
        player().setCounter(kCounterSurprise + gift, 0); // so that the only bubble is the quiz's
    skip(3'600);
    // Read before the quiz is asked for, as the tap on it has to fall into the wait.
    const engine::Vec2 mailbox = middleOf("btn_mail");
    holdAnswers(true);
    tap("bubble,touch");
    tapAt(mailbox);
    // Had the mail opened during the wait, the late quiz would come up on top of it.
    EXPECT_FALSE(isOpen(kUiMailPanel));
    holdAnswers(false);
    waitForPanel(kUiQuestionPanel);
}

TEST_F(LateAnswersJourney, ASecondTapOnRaidDoesNotStopTheRaid)
{
    enterMap();
    tap("btn_hero_countrywar");
    tap("btn_encamp");
    const engine::Vec2 raid = middleOf("list_heros,#1,btn_kb");
    forget();
    tapAt(raid);
    tapAt(raid); // "Stop raid" lies there now
    // Starting and stopping send the same request, so a second one here would be the stop. After
    // two seconds the third tap does count and brings the number to 2.
    EXPECT_EQ(sentCount(425), 1);
    wait(2);
    tapAt(raid);
    EXPECT_EQ(sentCount(425), 2);
}

TEST_F(LateAnswersJourney, ASecondTapOnAGiftOpensNobodysTeams)
{
    tap("node_building_friend");
    for (const char* gift : { "=Agnes Pike,btn_gift_send", "=Tobin Hart,btn_gift_receive" }) {
        tapTwice(gift);
        EXPECT_FALSE(isOpen(kUiTargetPlayerCroupPanel)) << gift;
    }
}

/// Another server need not send all that the stand-in does.
TEST_F(LateAnswersJourney, EachPartOfAnAnswerEndsTheWait)
{
    // Drops the one answer with the given id and lets the others arrive, so the wait has to be
    // ended by one of those. The id is the first four bytes of a record.
    const auto tapWithout = [this](int answer, const std::string& button) {
        server->onAnswer = [answer](std::string& record) {
            int32_t id = 0;
            std::memcpy(&id, record.data(), sizeof(id));
            return id == answer ? Fate::IsLost : Fate::Arrives;
        };
        tapAt(middleOf(button));
        EXPECT_FALSE(isWaiting()) << button;
        server->onAnswer = nullptr;
    };
    tap("node_building_versus");
    tapWithout(338, "btn_cj");
    closeWindows();
    tap("node_building_trade,layoutTouch");
    tap("btn_trade_mu");
    // Puts an offer on the market, so that there is something to revoke.
    TradeProcessor::sharedTradeProcessor()->requestTradeOperate(kTradeSell, 0, kTradeIron, 930, 1'000);
    tap("btn_revoke");
    tapWithout(18, row("list_items", 0, "btn_revoke"));
    // The row has gone although answer 18 never came.
    EXPECT_TRUE(isShown("txt_trade_empty"));
}

TEST_F(LateAnswersJourney, AnotherLookAtASlotEndsTheWaitForTheFirst)
{
    enterMap();
    war().jumpSlotBySoltId(kCapital, 1);
    EXPECT_TRUE(isWaiting()) << "its window would open over whatever he opens meanwhile";
    // Its answer also serves the first request for the same slot, so no wait may be left over.
    war().requestSlotInfo(kCapital, 1);
    step(0.1);
    EXPECT_FALSE(isWaiting());
}

/// A slot's window and a convoy's card ask anew when their holder or their robber changes.
TEST_F(LateAnswersJourney, TheAnswerForAWindowThatHasClosedOpensNone)
{
    // Both requests are already sent when this hook is set. It lets the first answer through,
    // which must open nothing, and keeps back the rest. Once they are released, the window asked
    // for last has to open.
    const auto expectOnlyTheSecond = [this](int kind) {
        server->onAnswer = [isFirst = true](std::string&) mutable {
            return std::exchange(isFirst, false) ? Fate::Arrives : Fate::IsLate;
        };
        step(0.1);
        EXPECT_FALSE(isOpen(kind));
        holdAnswers(false);
        step(0.1);
        EXPECT_TRUE(isOpen(kind));
        closeWindows();
    };
    enterMap();
    tapCity(kCapital);
    holdAnswers(true);
    // Slot 2 is asked for first and slot 1 tapped after it, so the first answer to arrive is the
    // outdated one.
    war().requestSlotInfo(kCapital, 2);
    tapAt(middleOf("hero_slot_1,btn_hero"));
    expectOnlyTheSecond(kUiCountryWarCitySlotPanel);

    CountryWarConvoyTroopManager& troops = *CountryWarConvoyTroopManager::getInstance();
    const int id = war().convoys.begin()->movementId;
    // The troop has to be on the screen before its touch area can be tapped.
    lookAt(troops.getCountryWarTroopInfo(id)->getTroopPosition());
    for (const int other : { id + 1, 0 }) { // 0: one that has arrived, and is no longer known
        holdAnswers(true);
        war().requestConvoyInfoDetail(other);
        tapAt(screen::reach(troops.getTroop(id)->findByName("troopTouch")).point);
        expectOnlyTheSecond(kUiConvoyGroupTroopInfoPanel);
    }
}

TEST_F(LateAnswersJourney, ARefusedAwardEndsTheWait)
{
    // The wait is begun by hand, as if an award had been asked for, and the refusal alone has to
    // end it.
    beginWait();
    player().send(S2CCommonAwardResult { .requestId = 57, .result = 1 });
    step(0.1);
    EXPECT_FALSE(isWaiting());
}

} // namespace
