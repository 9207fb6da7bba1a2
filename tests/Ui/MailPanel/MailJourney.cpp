/*
 * Plays through the mail panel against the sample server, starting from a tap on the mail button.
 * Letters are read, emptied and deleted by tapping widgets, and the results are checked both on
 * the screen and in the player's own data. Most rules concern attachments: a letter that still
 * holds something cannot be deleted, and what finds no room in a bag is kept in a letter until
 * there is some.
 */
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/TaskProcessor.h"
#include "engine/widget/Controls.h"
#include "engine/widget/Text.h"
#include "sample/server/Heroes.h"
#include "sample/server/Items.h"
#include "tests/support/Journey.h"

struct MailJourney : Journey {
    MailJourney() { tap("btn_mail"); }
    // Without a widget this is the path of the whole row, which a tap selects or ticks; with one
    // it leads to a part inside that row.
    static std::string mail(int index, std::string_view widget = {}) { return row("listview_title", index, widget); }
};

TEST_F(MailJourney, TheWelcomeLetterGoesOnlyAfterItsAttachmentsAreTaken)
{
    EXPECT_EQ(text("txt_mail_title"), "Welcome");
    tap("btn_delete_mail");
    EXPECT_EQ(lastTip(), "Receive what the mail brought first");
    const int gold = player().attributes.gold;
    tap("btn_handle");
    EXPECT_EQ(player().attributes.gold, gold + 100);
    tapAside();

    EXPECT_EQ(text("txt_mail_title"), "The season") << "the first that is unhandled";
    drag("scrollview_content", engine::Vec2 { 0, 120 });
    tapText("Welcome");
    EXPECT_TRUE(isShown("btn_handle_received") && isShown("reward_gray_0"));
    tap("btn_delete_mail");
    EXPECT_EQ(rowCount("listview_title"), 7);

    EXPECT_TRUE(isShown("img_tips_system"));
    tap("btn_receive_all");
    tapAside();
    EXPECT_FALSE(isShown("img_tips_system") || isShown("btn_receive_all"));
}

TEST_F(MailJourney, WhatFindsNoRoomInTheBagsWaitsInALetter)
{
    static constexpr int kBagSize = 400;
    sample::Items& items = *player().find<sample::Items>();
    const int held = static_cast<int>(items.all().size());
    player().give({ { kAwardHero, 101, kBagSize }, { kAwardItem, 101, kBagSize } });
    // The bag stops at 400 however much was held before. With 30 items held, 370 of the new ones
    // would go in and 30 would wait in the letter.
    EXPECT_EQ(items.all().size(), kBagSize);
    EXPECT_EQ(player().find<sample::Heroes>()->all().size(), kBagSize);

    tap("btn_close");
    tap("btn_mail");
    EXPECT_EQ(text("txt_mail_title"), "No room left");
    for (int id = 1; id <= kBagSize; ++id)
        items.all().remove(id);
    tap("btn_receive_all");
    // The bag was emptied first, so what it holds now came out of the letter. That is as much as
    // was held at the start, because just so many had found no room.
    EXPECT_EQ(items.all().size(), held);
    tapAside();
    EXPECT_EQ(text("txt_mail_title"), "No room left") << "the heroes still have no room";

    TaskProcessor& tasks = *TaskProcessor::sharedTaskProcessor();
    tasks.requestTaskIncomeAwardList();
    look();
    // Counts what the income list says of one kind of award. Items add up to the full 400 once the
    // letter has been emptied of them, while the heroes stay below it, since a part of them still
    // waits.
    const auto income = [&tasks](const AwardTriple& award) {
        const auto& found = *std::ranges::find_if(tasks.incomeAwards.awards,
            [&](const AwardTriple& one) { return one.type == award.type && one.awardId == award.awardId; });
        return int { found.count };
    };
    EXPECT_EQ(income({ kAwardItem, 101 }), kBagSize) << "some at once, the rest by the letter";
    EXPECT_LT(income({ kAwardHero, 101 }), kBagSize);
}

TEST_F(MailJourney, ReadsReports)
{
    tap("btn_tab_battle");
    EXPECT_EQ(text("txt_title_result"), "Won");
    EXPECT_EQ(text("txt_enemy_official"), "Thornvale Chancellor") << "as in the nation's list";
    EXPECT_TRUE(isShown("award_1") && !isShown("award_2") && isShown("hero_4") && isShown("hero_enemy_3")
        && !isShown("hero_enemy_4"));
    // The first report opens with the tab, the others by a tap. The badge must outlast the third
    // and go with the fourth.
    tap(mail(1));
    EXPECT_EQ(picture("img_result"), "mail/YJ_Img_Lose.png");
    EXPECT_EQ(text("txt_enemy_official"), "Saltreach Chancellor");
    EXPECT_FALSE(isShown("layer_award"));
    tap(mail(2));
    EXPECT_TRUE(isShown("img_garrision") && isShown("layer_award"));
    EXPECT_TRUE(isShown("img_tips_battle"));
    tap(mail(3));
    EXPECT_FALSE(isShown("img_tips_battle")) << "gone with the last unread mail";

    tap("btn_tab_resource");
    EXPECT_EQ(text("txt_hero_name_0"), "Corin Hale");
    EXPECT_LT(number("fnt_team_fighting"), player().attributes.fighting) << "two of his five";
}

TEST_F(MailJourney, TheLongestNamesOfAReportKeepApart)
{
    tap("btn_tab_battle");
    for (const char* name : { "txt_player_name", "txt_enemy_name" })
        find<engine::Text>(name)->setString("Wilhelmina Stonebridge-Marshall");
    look();
}

TEST_F(MailJourney, WhatWasNeverTakenIsNotDeletedWithTheRest)
{
    tap("btn_manage_mails");
    // Select all covers the welcome letter too, but it must survive the deletion with its 100 gold
    // still to be had.
    tap("layout_checkbox_select_all");
    tap("btn_delete_selected");
    EXPECT_EQ(text("txt_mail_title"), "Welcome");
    const int gold = player().attributes.gold;
    tap("btn_handle");
    EXPECT_EQ(player().attributes.gold, gold + 100);
}

TEST_F(MailJourney, DeletesTickedMails)
{
    // Taking everything first makes each letter fit for deletion, so that the ticks alone decide
    // what goes.
    tap("btn_receive_all");
    tapAside();
    tap("btn_manage_mails");
    tap(mail(0));
    tap(mail(1));
    // The second tap takes the tick away again. Rows 0 and 7 stay ticked, which leaves 6 of the 8
    // letters.
    tap(mail(1));
    tap(mail(7));
    drag("listview_title", engine::Vec2 { 0, -250 });
    EXPECT_TRUE(isEnabled(mail(0, "checkbox_select")) && !isEnabled(mail(1, "checkbox_select")));
    tap("btn_delete_selected");
    EXPECT_EQ(rowCount("listview_title"), 6);
    EXPECT_EQ(text("txt_mail_title"), "The season");

    tap("btn_manage_mails");
    tap("layout_checkbox_select_all");
    // Ticks do not follow the player from one tab to another, so after the way back everything has
    // to be ticked again before the deletion.
    tap("btn_tab_country");
    EXPECT_FALSE(find<engine::CheckBox>("checkbox_select_all")->isSelected()) << "nothing is ticked there";
    tap("btn_tab_system");
    tap("layout_checkbox_select_all");
    tap("btn_delete_selected");
    EXPECT_TRUE(isShown("node_blank_page"));
    EXPECT_FALSE(isShown("btn_delete_mail") || isShown("mail_nomal_page"));
}
