/*
 * Checks the messages that come and go over the game: plain and system tips, rising gains and
 * lists of awards. A test calls one of the show functions, lets time pass with step() and reads
 * the open panel through the names of its nodes. Several checks send a second message into a panel
 * that is still open, to see that nothing of the earlier one stays behind. Times and sizes are
 * compared as numbers, so a changed animation or layout shows up here.
 */
#include "Game/Framework/MessageTips.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/PropTables.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Tips/Kinds.h"

#include "Game/Protocol/CommonRecords.h"
#include "Game/Ui/Common/Boxes/UiMessageAwardPanel.h"
#include "Game/Ui/Common/Tips/UiMessageAwardTipPanel.h"
#include "engine/widget/ListView.h"
#include "tests/support/UiTest.h"

#include <cmath>

namespace {

struct MessageTipsTest : UiTest {
    /// Seconds until the tip begins to leave. Its way out takes a quarter more.
    double stayOf(int kind)
    {
        // The limit of 10 seconds ends the loop for a tip that never closes; the result is then
        // far too large and the expectation fails instead of hanging. Time moves in steps of 0.1,
        // so the result is no finer than that, which is why the callers allow a difference of 0.1.
        double seconds = 0;
        for (; isOpen(kind) && seconds < 10; seconds += 0.1)
            step(0.1);
        return seconds - 0.27;
    }
};

TEST_F(MessageTipsTest, StayLongerTheMoreTheyMatter)
{
    showMessageWarn("Not enough %s", "gold");
    EXPECT_EQ(text("txt_msg"), "Not enough gold");
    EXPECT_NEAR(stayOf(kUiMessageTipPanel), 1.8, 0.1);
    showMessageSystem(2, "News");
    EXPECT_NEAR(stayOf(kUiMessageTipPanel), 2.8, 0.1);
    showMessageWarnDeploy("Too many");
    EXPECT_NEAR(stayOf(kUiMessageTipDeployPanel), 2.4, 0.1);
    // Kind 3 has a panel of its own. The plain panel must stay closed meanwhile, or the text would
    // stand there twice.
    showMessageSystem(3, "A baron");
    EXPECT_FALSE(isOpen(kUiMessageTipPanel));
    EXPECT_NEAR(stayOf(kUiMessageTipPeeragePanel), 1.8 + 1.5, 0.1);
    showMessageSystem(7, "Unknown kinds are plain");
    EXPECT_NEAR(stayOf(kUiMessageTipPanel), 1.8, 0.1);
}

TEST_F(MessageTipsTest, ALesserOneWaitsForNobodyAndIsDropped)
{
    showMessageWarn("warning");
    step(0.05);
    showMessageSystem(2, "news");
    // The news has only begun to appear here. While it does, a warning is dropped and not queued;
    // a second later the news still stands but no longer keeps a warning out.
    step(0.05);
    EXPECT_EQ(text("txt_msg"), "news");
    showMessageWarn("warning");
    EXPECT_EQ(text("txt_msg"), "news");
    step(1); // it has appeared
    showMessageWarn("warning");
    EXPECT_EQ(text("txt_msg"), "warning");
}

TEST_F(MessageTipsTest, LongTextsWidenTheBackgroundAndEndWithAWholeCharacter)
{
    showMessageWarn("short");
    EXPECT_EQ(find("img_bg")->getContentSize().width, 452);
    showMessageWarn("%s", std::string(60, 'm').c_str());
    // The background grows by the whole pixels the text has beyond 420. A text 500.6 wide gives
    // floor(80.6) + 452 = 532.
    EXPECT_FLOAT_EQ(
        find("img_bg")->getContentSize().width, std::floor(find("txt_msg")->getContentSize().width - 420) + 452);

    std::string long_text;
    // The character takes three bytes, so the loop ends at 201. Of these, 42 characters or 126
    // bytes fit; filling all 127 would cut the 43rd apart.
    while (long_text.size() < 200)
        long_text += "三";
    showMessageWarn("%s", long_text.c_str());
    EXPECT_EQ(text("txt_msg").size(), 126); // of 127 bytes
}

TEST_F(MessageTipsTest, ATextOfSeveralLinesShrinksIntoTheBackground)
{
    showMessageWarn("short");
    const engine::Size plain = find("txt_msg")->getContentSize();
    showMessageWarn("%s", std::string(120, 'W').c_str());
    EXPECT_LE(find("txt_msg")->getContentSize().height, find("img_bg")->getContentSize().height);
    // Shrinking for the long text must not last: the next short one has to get its former size
    // back.
    showMessageWarn("short");
    EXPECT_EQ(find("txt_msg")->getContentSize(), plain);
}

TEST_F(MessageTipsTest, GainsRiseOneAfterAnother)
{
    for (const int count : { 1, 2, 3 })
        showMessageAward(kAwardMoney, 1, count);
    // Reads the three lines afresh at each call. The gains follow each other about a second apart,
    // and the first has gone by the time the third appears.
    const auto lines = [this] { return std::vector { isShown("item_0"), isShown("item_1"), isShown("item_2") }; };
    EXPECT_EQ(lines(), (std::vector { true, false, false }));
    step(1.1);
    EXPECT_EQ(lines(), (std::vector { true, true, false }));
    step(1);
    EXPECT_EQ(lines(), (std::vector { false, true, true }));
    EXPECT_EQ(text("item_2,txt_msg"), "3");
    step(3);
    EXPECT_FALSE(isOpen(kUiMessageAwardTipPanel));

    for (int i = 0; i < 4; ++i)
        showMessageAward(kAwardMoney, 1, i);
    // Drops the waiting gains as well as the one on show. If any were left, the 9 would have to
    // queue and item_0 would show an older count.
    UiManager::getInstance()->getUi<UiMessageAwardTipPanel>(kUiMessageAwardTipPanel)->clearAllMsg();
    showMessageAward(kAwardMoney, 1, 9); // at once
    EXPECT_EQ(text("item_0,txt_msg"), "9");
    EXPECT_TRUE(isShown("item_0"));
}

TEST_F(MessageTipsTest, AGainShowsItsOwnPicture)
{
    const auto pictureOf = [this](int type, int id) {
        showMessageAward(type, id, 3);
        // Clearing makes the next gain start in item_0 again instead of waiting its turn. The icon
        // is read afterwards, so it must outlast the clearing.
        UiManager::getInstance()->getUi<UiMessageAwardTipPanel>(kUiMessageAwardTipPanel)->clearAllMsg();
        return isShown("item_0,img_icon") ? picture("item_0,img_icon") : "";
    };
    const std::string gold = pictureOf(kAwardMoney, kGold);
    const engine::Size size = find("item_0,img_icon")->getContentSize();
    EXPECT_EQ(pictureOf(kAwardProp, 1004), findConfig<PropMainConfig>(1004)->icon);
    // Pictures from different tables are fitted to the size the gold icon has.
    EXPECT_EQ(find("item_0,img_icon")->getContentSize(), size);
    EXPECT_EQ(pictureOf(kAwardSoul, 101), findConfig<HeroConfig>(101)->rectangleHead);
    EXPECT_EQ(pictureOf(kAwardPiece, 101), findConfig<ItemConfig>(101)->icon);
    EXPECT_EQ(pictureOf(kAwardProp, 99'999), "") << "the tables don't know it";
    EXPECT_EQ(pictureOf(kAwardMoney, kContestPoints), "common/TY_Res_JiFen_Middle.png") << "it has no small one";
    EXPECT_EQ(find("item_0,img_icon")->getContentSize(), size);
    EXPECT_EQ(pictureOf(kAwardMoney, kWounded), "");
    EXPECT_EQ(pictureOf(kAwardMoney, kGold), gold);
}

TEST_F(MessageTipsTest, AShortListOfAwardsIsAsWideAsItsItems)
{
    const auto show = [this](int count) {
        const std::vector<RewardEntry> awards(static_cast<size_t>(count), { kAwardMoney, 1, 5 });
        showAwardTips(count, awards.data());
        return find<engine::ListView>("listview");
    };
    engine::ListView* list = show(3);
    // Three items of 100 each with two margins between them.
    EXPECT_FLOAT_EQ(list->getContentSize().width, 300 + 2 * list->getItemMargin());
    EXPECT_FALSE(list->isClipping());
    step(0.3);
    EXPECT_FALSE(isShown("txt_awardname"));
    step(0.2);
    EXPECT_TRUE(isShown("txt_awardname"));
    tap("node_autotip");
    EXPECT_FALSE(isOpen(kUiMessageAwardAllPanel));

    const float whole = show(9)->getContentSize().width;
    EXPECT_GT(whole, 800);
    EXPECT_TRUE(find<engine::ListView>("listview")->isClipping());
    // The short list narrows the view and turns its size into an exact fit, so the long one after
    // it must set the full width again.
    show(2);
    EXPECT_FLOAT_EQ(show(9)->getContentSize().width, whole); // after a short one in the same window
    // Nothing is expected but that an empty list with a null pointer does no harm.
    showAwardTips(0, nullptr);
}

TEST_F(MessageTipsTest, HeldHeroesAndItemsShowThemselvesInALongList)
{
    S2CCommonAwardExtAllList list { .count = 2, .awards = { { kAwardHero, 101, 1, 0 }, { kAwardItem, 110, 1, 0 } } };
    showAwardExtAllTips(&list);
    step(0.5);
    EXPECT_TRUE(isShown("node_hero"));
    EXPECT_EQ(text("txt_awardname"), "Alden Marsh x1");
    // The count comes with the record and is held to kMaxAwards before rows are made. Entries of
    // type 0 still get a row, so the number of rows equals the limit.
    list.count = 100'000; // more than a record holds
    list.awards[0].type = 0;
    showAwardExtAllTips(&list);
    EXPECT_EQ(find<engine::ListView>("listview")->getItemCount(), kMaxAwards);
}

TEST_F(MessageTipsTest, FiveAwardsHaveTheirNames)
{
    auto* panel = open<UiMessageAwardPanel>(kUiMessageAwardPanel);
    const RewardEntry awards[7] = { { kAwardMoney, 1, 5 }, { kAwardHero, 101, 1 } };
    // Given counts take the place of those in the entries: award_0 shows 8, not 5. With a null
    // pointer, as in the second call, there are none to replace them.
    const int counts[] = { 8, 9 };
    panel->setData(2, awards, counts);
    EXPECT_TRUE(isShown("img_receive_award"));
    EXPECT_EQ(text("award_0,txt_num"), "8");
    EXPECT_EQ(text("txt_name_1"), "Alden Marsh");
    EXPECT_FALSE(isShown("award_2"));
    panel->setData(7, awards, nullptr);
    EXPECT_TRUE(isShown("award_4"));
}

} // namespace
