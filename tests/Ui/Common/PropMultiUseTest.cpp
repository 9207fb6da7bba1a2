/*
 * Checks the panel that uses several props of one kind at once, either for their content or to
 * speed up work. A test first delivers the held props, then opens the panel and binds it, since
 * the bounds of the count come from what is held. Taps change the count, and the bytes of the last
 * request show what would be used. The props share one entry id, so a new delivery replaces the
 * amount of the former.
 */
#include "Game/Framework/Renewal.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/UiPropMultiUsePanel.h"
#include "Game/Ui/Screen.h"
#include "tests/support/UiTest.h"

namespace {

constexpr int kOneHour = 1042, kCartOfWood = 1061, kBagOfLevel10 = 1102, kItemBag = 1141;
constexpr int kEntry = 77;
using Words = std::vector<int32_t>;

struct PropMultiUseTest : UiTest {
    void holdProps(int propId, int count)
    {
        // The entry keeps its uid, so delivering it again with another count plays the part of
        // props used up elsewhere.
        receiveList<PropEntry>(83, { { .uid = kEntry, .propType = propId, .count = count } });
        forget();
    }
    void useContent(int propId, int held)
    {
        holdProps(propId, held);
        open<UiPropMultiUsePanel>(kUiPropMultiUsePanel)->bindMultiUseResProp(propId, kNothingMissing, kEntry);
    }
    void speedUp(buildingSpeedupType kind, int seconds, int held = 5, int extraId = -1)
    {
        // The props must be there before the panel is bound. The 9 is the id of the work and comes
        // back in the requests that name one.
        holdProps(kOneHour, held);
        open<UiPropMultiUsePanel>(kUiPropMultiUsePanel)->bindMultiUseAccelProp(kind, 9, kOneHour, seconds, extraId);
    }
    std::string count() const { return text("txt_prop_use_count"); }
    Words lastRequest() const
    {
        // An empty result means that nothing was sent. Otherwise the message is read as whole
        // 32-bit words, the first of which is the number of the request.
        if (allSent().empty())
            return {};
        Words words(allSent().back().size() / sizeof(int32_t));
        std::memcpy(words.data(), allSent().back().data(), words.size() * sizeof(int32_t));
        return words;
    }
};

TEST_F(PropMultiUseTest, TheButtonsKeepTheCountWithinItsBounds)
{
    // The cart starts at all that is held, the bags at one. Four taps down from 3 stop at 1, and
    // one up gives 2. The item bag allows five at a time, so nine held still end at 5/5.
    const struct {
        int prop, held;
        const char *atFirst, *taps, *atLast;
    } cases[] = { { kCartOfWood, 3, "3/3", "+", "3/3" }, { kCartOfWood, 3, "3/3", "----+", "2/3" },
        { kItemBag, 9, "1/5", "++++++", "5/5" }, { kBagOfLevel10, 9, "1/9", "-++++++", "7/9" } };
    for (const auto& [prop, held, atFirst, taps, atLast] : cases) {
        SCOPED_TRACE(taps);
        useContent(prop, held);
        EXPECT_EQ(count(), atFirst);
        EXPECT_EQ(isShown("txt_max_use_per_time"), prop == kItemBag);
        for (const char sign : std::string_view(taps))
            tap(sign == '+' ? "btn_increase" : "btn_decrease");
        EXPECT_EQ(count(), atLast);
    }
    useContent(kBagOfLevel10, 50);
    // Each repeat adds one more than the last: 1, 2, 3, then 4.
    hold("btn_increase", 1.75); // 2, 4, 7, 11, and the release adds one
    EXPECT_EQ(count(), "12/50");
}

TEST_F(PropMultiUseTest, AfterALostLineItOffersWhatIsLeft)
{
    useContent(kCartOfWood, 3);
    tap("btn_decrease");
    // The panel still shows 2 of 3 until renewPanels() makes it read the props again. With none
    // left it has nothing to offer and closes.
    holdProps(kCartOfWood, 1);
    renewPanels();
    EXPECT_EQ(text("txt_prop_yongyou") + " " + count(), "1 1/1");
    holdProps(kCartOfWood, 0);
    renewPanels();
    EXPECT_FALSE(isOpen(kUiPropMultiUsePanel));
}

TEST_F(PropMultiUseTest, ASingleBagIsUsedOnceItsConditionIsMet)
{
    int32_t& level = PlayerProcessor::sharedPlayerProcessor()->attributes.level;
    level = 9;
    useContent(kBagOfLevel10, 1);
    EXPECT_FALSE(isEnabled("btn_increase") || isEnabled("btn_decrease"));
    tap("btn_ok");
    EXPECT_EQ(lastTip(), "Reach level 10 to use this");
    EXPECT_EQ(lastRequest(), Words {});

    // The level is a reference into the player's record, so the panel, still open after the
    // refusal, finds the new value at the next tap.
    level = 10;
    tap("btn_ok");
    EXPECT_EQ(lastRequest(), (Words { 77, kEntry, 1, 0 }));
    EXPECT_FALSE(isOpen(kUiPropMultiUsePanel));
}

TEST_F(PropMultiUseTest, SuggestsAsManySpeedupsAsWasteNothing)
{
    // A prop is worth 3600 seconds. The suggestion rounds down and the upper bound rounds up: 7300
    // seconds give 2 of 3, with 100 seconds left. Both are at least 1, and the held amount limits
    // them: with two held, 20,000 seconds leave 12,800, or 3:33:20.
    const struct {
        int seconds, held;
        const char *count, *timeLeft;
    } cases[] = { { 7200, 5, "2/2", "0:00" }, { 7300, 5, "2/3", "1:40" }, { 20'000, 2, "2/2", "3:33:20" },
        { 600, 5, "1/1", "More than needed" }, { 0, 5, "1/1", "More than needed" } };
    for (const auto& [seconds, held, suggested, timeLeft] : cases) {
        speedUp(kSpeedupTraining, seconds, held);
        EXPECT_EQ(count(), suggested);
        EXPECT_EQ(text("txt_left_time_accel"), timeLeft);
    }
    speedUp(kSpeedupTraining, 3600);
    // After a second less than an hour remains, so a single prop already exceeds the need.
    step(1.1);
    EXPECT_EQ(text("txt_accel_time"), "1:00:00 (more than needed)");
}

TEST_F(PropMultiUseTest, UsesNoMoreThanTheWorkStillNeeds)
{
    speedUp(kSpeedupUpgrade, 5 * 3600);
    tap("btn_decrease");
    EXPECT_EQ(count(), "4/5");
    // Three hours less a minute remain, which three props cover. Both the chosen 4 and the bound
    // of 5 have to come down to 3.
    GameTest::step(2 * 3600 + 60); // the phone lies aside
    step(1.1);
    EXPECT_EQ(count(), "3/3");
    tap("btn_ok");
    EXPECT_EQ(lastRequest(), (Words { 231, 9, 2, kOneHour, 3 }));
}

TEST_F(PropMultiUseTest, EachWorkHasItsRequestAndOnlyARequestWaits)
{
    // With 7300 seconds the suggestion is 2, the last word wherever a prop is named. March and
    // transfer send just the id of the work. Healing without an extra id sends nothing, and then
    // the panel must close without a wait that no answer would end.
    const struct {
        buildingSpeedupType kind;
        int extraId;
        Words request;
    } cases[] = { { kSpeedupTraining, -1, { 235, 1, kOneHour, 2 } },
        { kSpeedupUpgrade, -1, { 231, 9, 2, kOneHour, 2 } }, { kSpeedupHealing, 4, { 239, 1, kOneHour, 2 } },
        { kSpeedupHealing, -1, {} }, { kSpeedupResearch, -1, {} }, // none runs
        { kSpeedupMarch, -1, { 141, 9 } }, { kSpeedupTransfer, -1, { 132, 9 } } };
    for (const auto& [kind, extraId, request] : cases) {
        SCOPED_TRACE(kind);
        speedUp(kind, 7300, 5, extraId);
        tap("btn_ok");
        EXPECT_EQ(lastRequest(), request);
        EXPECT_EQ(isWaiting(), !request.empty());
        EXPECT_FALSE(isOpen(kUiPropMultiUsePanel));
        endWait();
    }
}

}
