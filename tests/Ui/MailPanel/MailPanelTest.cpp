/*
 * Checks the rules of the mail panel on their own, without the sample server. Two cases call plain
 * functions, for the days a mail is still kept and for the parts of a battle's title. The last one
 * feeds the panel answers in an awkward order.
 */
#include "Game/Protocol/MailRecords.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/MailPanel/MailRules.h"
#include "tests/support/UiTest.h"

using MailPanelTest = UiTest;

TEST(MailRules, AMailIsKeptSevenDaysUnlessItIsHandled)
{
    constexpr int kSent = 1'000'000;
    // The days are kept between 1 and 7. An age of 86'399 seconds is still within the first day
    // and gives 7, one second more gives 6; a mail from the future gives 7 as well.
    constexpr std::pair<int, int> kDaysByAge[]
        = { { 0, 7 }, { 86'399, 7 }, { 86'400, 6 }, { 518'400, 1 }, { 900'000, 1 }, { -200'000, 7 } };
    for (const auto& [age, days] : kDaysByAge)
        EXPECT_EQ(daysLeft({ .sendTime = kSent }, kSent + age), days) << age;
    EXPECT_EQ(daysLeft({ .sendTime = kSent, .mailState = kMailHandled }, kSent), 1);
}

TEST_F(MailPanelTest, SplitsABattlesTitleBeforeItsResult)
{
    constexpr struct {
        std::string_view title, result;
        bool isKnown;
    } kTitles[] = { { "Ford: Won", "Won", true }, { "Lost", "Lost", true },
        { "Ford \u5e73\u5c40", "\u5e73\u5c40", false }, { "\u5e73", "", false }, { "", "", false } };
    for (const auto& [title, result, isKnown] : kTitles) {
        const BattleTitle split = splitBattleTitle(title);
        EXPECT_EQ(std::string(split.head) + std::string(split.result), title);
        EXPECT_EQ(split.result, result);
        EXPECT_EQ(split.color.has_value(), isKnown) << title;
    }
}

TEST_F(MailPanelTest, ALateAnswerNeitherShowsNorClearsAnotherMailForDeleting)
{
    open(kUiMailPanel);
    receiveList<MailBase>(
        66, { { .mailId = 7, .sendTime = 20 }, { .mailId = 8, .title = "<size=90>x", .sendTime = 10 } });
    receive(S2CReadMail { .mail = { .mailId = 7, .title = "Empty" } });
    step(1);
    EXPECT_EQ(text(row("listview_title", 1, "txt_title")), "\uff1csize=90>x") << "a title is no markup";
    tap(row("listview_title", 1));
    // Mail 8 is selected by now, so this answer for mail 7 must change nothing. Deleting sends
    // nothing either until the answer for mail 8 has come.
    receive(S2CReadMail { .mail = { .mailId = 7, .title = "Late" } });
    EXPECT_EQ(text("txt_mail_title"), "Empty");
    tap("btn_delete_mail");
    EXPECT_EQ(sentCount(58), 0);
    receive(S2CReadMail { .mail = { .mailId = 8 } });
    tap("btn_delete_mail");
    EXPECT_EQ(sent<RequestDeleteMails>().mailIds[0], 8);
}
