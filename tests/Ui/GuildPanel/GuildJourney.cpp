/*
 * Plays a vice master's life in his guild, from approving applicants and writing mails to leaving,
 * joining and founding guilds. The fixture opens the guild screen at the start, and its helpers
 * tap on from whatever lies open, so a test that has closed that screen must open it again. Most
 * steps are taps, but some tests change player() or guild() directly, or send a message, to stage
 * what the server or another player would do. skip() moves to another day, and waitUntil() waits
 * for newcomers to turn up.
 */
#include "Game/Framework/User.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/GuildPanel/UiGuildFlagWidget.h"
#include "tests/support/Journey.h"

struct GuildJourney : Journey {
    GuildJourney() { tap("btn_guild"); }
    void leave()
    {
        tap("btn_guild_manage");
        tap("btn_exit_guild");
        tap("btn_sure");
    }
    // Needs the welcome panel, so a member has to leave() first. The approval box is not touched,
    // and then newcomers join without applying. A refused name leaves the panel open, and the
    // caller has to close it.
    void found(const char* name)
    {
        tap("layout_create");
        type("txt_name", name);
        // The button of the chosen flag is disabled, so a second founding must not tap it again.
        if (isEnabled("btn_flag_3")) // the panel remembers it
            tap("btn_flag_3");
        tap("btn_create");
    }
    // The row is found by a text in it, so member can be a name or a post such as "Vice master",
    // as long as it picks out the right row.
    void operate(const std::string& member, const char* operation)
    {
        tap("=" + member + ",btn_manager");
        tapText(operation);
    }
};

TEST_F(GuildJourney, AViceMasterApprovesAnnouncesAndChangesTheFlag)
{
    EXPECT_EQ(text("txt_guild_name"), "Dawn Riders");
    EXPECT_EQ(text("txt_guild_flag_name"), "D");
    EXPECT_EQ(text("txt_guild_member_count"), "12/30");
    EXPECT_TRUE(isShown("img_approve_count_bg"));
    tap("btn_approve");
    tap(row("list_view", 0, "btn_approve"));
    EXPECT_TRUE(isShown("node_blank_page"));
    EXPECT_EQ(text("txt_guild_members"), "13/30");
    tap("btn_close");
    EXPECT_FALSE(isShown("img_approve_count_bg"));

    tap("layout_guild_announce");
    type("edit_input", std::string(71, 'a'));
    tap("btn_publish");
    EXPECT_EQ(lastTip(), "The announcement is too long");
    type("edit_input", "Onward");
    tap("btn_publish");
    EXPECT_EQ(text("txt_guild_announce"), "Onward");

    tap("btn_guild_manage");
    tap("btn_setting");
    tap("btn_flag_4");
    tap("checkbox_approval");
    // Two taps leave the approval as it was, and the save must keep it at 1.
    tap("checkbox_approval");
    type("txt_min_level", "101");
    tap("btn_ok");
    EXPECT_EQ(lastTip(), "Please enter a level from 1 to 100");
    // One step down from the refused 101 gives 100, the highest level allowed, and the panel is
    // still open to save it.
    tap("btn_left");
    tap("btn_ok");
    EXPECT_FALSE(isOpen(kUiGuildSettingPanel));
    tap("btn_close");
    const S2CGuildInfo& info = GuildProcessor::sharedGuildProcessor()->info;
    EXPECT_EQ(std::tuple(+info.minLevel, +info.needsApproval), std::tuple(100, 1));
    EXPECT_EQ(picture("img_guild_flag"), g_GuildFlagRes[4]);
    EXPECT_EQ(text("txt_guild_announce"), "Onward");
}

TEST_F(GuildJourney, ItsDotTellsOfAnApplicantRightAfterTheLogin)
{
    // The constructor has already opened the guild screen, so it takes a fresh client to show that
    // the dot needs no visit there.
    restartClient();
    EXPECT_TRUE(isShown("img_guild_new_tips"));
}

TEST_F(GuildJourney, OnlyTheirOwnSaveClosesTheSettings)
{
    tap("btn_guild_manage");
    tap("btn_setting");
    type("txt_min_level", "30");
    // The new day makes the screen behind ask again while the settings lie over it. That answer
    // must neither overwrite the typed 30 nor be taken for the reply to a save and close the
    // panel.
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    wait(9); // the guild's screen behind them has asked anew
    EXPECT_EQ(text("txt_min_level"), "30");
    tap("btn_ok");
    EXPECT_FALSE(isOpen(kUiGuildSettingPanel) || isWaiting());
    EXPECT_EQ(guild().info.minLevel, 30);
}

TEST_F(GuildJourney, HeWritesToTheBoardAndToAllUntilHisMailsAreUsedUp)
{
    EXPECT_EQ(
        text("txt_guild_message"), "Tobin Hart:Who has wood to spare?\nAgnes Pike:We ride at dusk. Bring archers.\n");
    tap("layout_guild_message");
    type("txt_input", std::string(101, 'a'));
    tap("btn_send");
    EXPECT_EQ(lastTip(), "The message is too long");
    type("txt_input", "Ready");
    tap("btn_send");
    EXPECT_EQ(text(row("list_view", 3, "txt_desc")), "Ready");
    EXPECT_EQ(text("txt_input"), "");
    tap(row("list_view", 2, "btn_delete"));
    tap("btn_sure");
    EXPECT_EQ(rowCount("list_view"), 3);
    tap("btn_close");
    EXPECT_TRUE(text("txt_guild_message").starts_with("Tobin Hart:Who has wood to spare?\n"));

    for (const char* left : { "3/3", "2/3", "1/3" }) {
        tap("btn_mail");
        EXPECT_EQ(text("txt_mail_send_info"), left);
        type("edit_mail_title", "Muster");
        // A blank text is refused without using up a mail: the panel stays open, and the next
        // round shows just one fewer.
        type("edit_mail_content", "   ");
        tap("btn_send");
        EXPECT_EQ(lastTip(), "The title or the text can't be sent");
        type("edit_mail_content", "Tonight");
        tap("btn_send");
        EXPECT_FALSE(isOpen(kUiGuildMailPanel));
    }
    tap("btn_mail");
    EXPECT_EQ(lastTip(), "Vice master can send 3 mails a day");
}

TEST_F(GuildJourney, HeReadsTheLogHelpsAndLooksAtAnotherGuild)
{
    tap("btn_log");
    EXPECT_TRUE(showsText("Wilma Oak took the lead"));
    tap("btn_close");

    EXPECT_EQ(text("txt_help_count"), "3");
    // Copied before the helping changes it. Three works wait and each brings 1 prestige: the
    // single help makes +1, and btn_ok helps with the other two at once, for +3 in all.
    const int prestige = *player().economy(12);
    tap("btn_guild_help");
    tap("=Tobin Hart,btn_guild_help");
    EXPECT_EQ(*player().economy(12), prestige + 1);
    EXPECT_FALSE(showsText("Please help me research"));
    tap("btn_ok");
    EXPECT_EQ(*player().economy(12), prestige + 3);
    EXPECT_EQ(player().attributes.guildCoin, 2030) << "the shop names it as the guild's work";
    EXPECT_FALSE(isShown("btn_ok"));
    tap("btn_close");
    EXPECT_FALSE(isShown("img_help_count_bg"));

    tap("btn_guild_list");
    EXPECT_EQ(rowCount("listItems"), 20);
    tap(row("listItems", 1, "bg"));
    EXPECT_EQ(rowCount("list_items"), 11);
}

TEST_F(GuildJourney, HelpingCountsAsIncomeAndTheMembersAskAnewEachDay)
{
    const auto sleep = [this] { skip(TimeUtils::calcNextDayStartTime() - serverNow()); };
    tap("btn_guild_help");
    tap("btn_ok");
    closeWindows();
    tap("btn_mission");
    tap("task_category_0");
    // The three helps bring 30, on top of the 96 counted before them.
    EXPECT_EQ(TaskProcessor::sharedTaskProcessor()->incomeAwards.today[2], 96 + 30);
    closeWindows();

    sleep();
    tap("btn_guild");
    EXPECT_EQ(text("txt_help_count"), "3");
    leave();
    tap("layout_join");
    tap("=Quiet Bows,btn_join");
    // Right after joining no work waits for him. The count has to appear with the next day while
    // the guild screen simply stays open.
    EXPECT_FALSE(isShown("img_help_count_bg"));
    sleep();
    EXPECT_EQ(text("txt_help_count"), "3") << "also those whom he has joined";
}

TEST_F(GuildJourney, ACountryWithoutGuildsSaysSo)
{
    leave();
    tap("layout_join");
    EXPECT_FALSE(isShown("txt_empty"));
    player().sendWords(329, 0);
    look("none");
    EXPECT_TRUE(isShown("txt_empty"));
}

TEST_F(GuildJourney, HeLeavesAppliesAndLandsInTheGuildThatApproves)
{
    leave();
    EXPECT_TRUE(isOpen(kUiGuildWelcomePanel) && !isOpen(kUiGuildPanel));
    tap("layout_join");
    EXPECT_EQ(text("txt_num"), "5 guilds");
    tap("=Grey Herons,btn_join");
    EXPECT_EQ(lastTip(), "The guild is full");
    tap("=Copper Bells,btn_join");
    EXPECT_EQ(lastTip(), "Your level is too low for this guild");
    tap("=River Wardens,btn_join");
    EXPECT_EQ(countShown("txt_applied"), 1);
    tap(row("listItems", 0, "bg")); // the approval finds him among another guild's members
    waitForPanel(kUiGuildPanel);
    EXPECT_EQ(text("txt_guild_name"), "River Wardens");
    EXPECT_TRUE(isShown("txt_approve_count") && !isShown("img_approve_count_bg"));

    tap("btn_approve");
    EXPECT_EQ(lastTip(), "Only the master and vice masters can do this");
    tap("layout_guild_announce");
    EXPECT_FALSE(isEnabled("btn_publish"));
    tap("layout_edit");
    EXPECT_EQ(lastTip(), "Your post does not allow this");
    tap("btn_close");
    tap("btn_close");
    // Two closes, for the announcement and for the guild, must empty the stack: neither the
    // welcome panel nor the other guild's member list may remain below.
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());
    EXPECT_FALSE(isOpen(kUiGuildOtherMenberPanel));
}

TEST_F(GuildJourney, AMemberTakesOverFromAMasterWhoStaysAwayAndHandsTheGuildOn)
{
    leave();
    tap("layout_join");
    tap("=Quiet Bows,btn_join");
    tap("btn_member");
    // A plain member can do something only to the master, whose place he can take, so just one row
    // has a button.
    EXPECT_EQ(countShown("btn_manager"), 1);
    tap("btn_manager");
    tapText("Take over the guild");
    EXPECT_EQ(player().attributes.guildPosition, kGuildMaster);
    // Found by the post, as a master can hand the guild only to a vice master. He himself then
    // drops to plain member.
    operate("Vice master", "Hand over the guild");
    tap("btn_sure");
    EXPECT_EQ(player().attributes.guildPosition, kGuildMember);
}

TEST_F(GuildJourney, HeFoundsLeadsAndDisbandsHisOwn)
{
    leave();
    const int gold = player().attributes.gold;
    // The space makes the name invalid. The panel keeps flag 3 from this try, which is why flag 3
    // is expected below although the second try picks none.
    found("Two words");
    EXPECT_EQ(lastTip(), "This name can't be used");
    tap("btn_close");
    tap("layout_create");
    type("txt_name", "Larks");
    tap("checkbox_approval");
    tap("btn_add");
    tap("btn_create");
    EXPECT_EQ(player().attributes.gold, gold - 100);
    const S2CGuildInfo& info = GuildProcessor::sharedGuildProcessor()->info;
    // One tap on btn_add raised the level from 1 to 2, and the ticked box gives the 1.
    EXPECT_EQ(std::tuple(+info.minLevel, +info.needsApproval), std::tuple(2, 1));
    EXPECT_EQ(picture("img_guild_flag"), g_GuildFlagRes[3]);
    EXPECT_EQ(text("txt_guild_announce"), "Welcome! Help each other and grow together");
    EXPECT_TRUE(isShown("txt_guild_message_blank"));
    EXPECT_FALSE(isShown("img_help_count_bg"));

    waitUntil([this] { return isShown("img_approve_count_bg"); });
    tap("btn_approve");
    const std::string newcomer = text(row("list_view", 0, "txt_name"));
    tap(row("list_view", 0, "btn_approve"));
    tap("btn_close");
    tap("btn_guild_manage");
    tap("btn_dismiss_guild");
    EXPECT_EQ(lastTip(), "A guild with members can't be disbanded");
    tap("btn_close");

    tap("btn_member");
    EXPECT_FALSE(isShown("=" + newcomer + ",txt_login_date")) << "he has just come";
    operate(newcomer, "Make vice master");
    EXPECT_EQ(text("=" + newcomer + ",txt_pos"), "Vice master");
    operate(newcomer, "Remove");
    tap("btn_sure");
    // Only the founder is left, and now the guild can be disbanded.
    EXPECT_EQ(rowCount("list_view"), 1);
    tap("btn_close");
    tap("btn_guild_manage");
    tap("btn_dismiss_guild");
    tap("btn_sure");
    EXPECT_EQ(player().attributes.guildId, 0);
    EXPECT_TRUE(isOpen(kUiGuildWelcomePanel));
}

TEST_F(GuildJourney, NobodyAppliesWhereAnybodyMayJoin)
{
    leave();
    found("Larks");
    EXPECT_EQ(text("txt_guild_member_count"), "1/20");
    waitUntil([this] { return text("txt_guild_member_count") == "2/20"; });
    EXPECT_FALSE(isShown("img_approve_count_bg"));
}

TEST_F(GuildJourney, TheMasterCanAlsoRemoveWhoStandsInTheLowestRow)
{
    player().attributes.guildPosition = kGuildMaster;
    player().send(player().attributes);
    tap("btn_member");
    drag("list_view", { 0, 600 });
    drag("list_view", { 0, 600 });
    std::prev(guild().members.end())->post = kGuildViceMaster; // to whom most can be done
    // Row 11 is the last of twelve, dragged to the list's lower end. The menu with its three
    // operations must still open there with "Remove" within reach.
    tap(row("list_view", 11, "btn_manager"));
    tapText("Remove");
    EXPECT_TRUE(isOpen(kUiMessageBoxPanel));
}

TEST_F(GuildJourney, AGuildMayHideItsCountry)
{
    EXPECT_TRUE(isShown("img_guild_camp"));
    guild().info.isCampShown = 0;
    // The field was changed in place, without a message, so this event has to make the screen read
    // it again.
    post(kGuildInfoArrived);
    EXPECT_FALSE(isShown("img_guild_camp"));
}

TEST_F(GuildJourney, TheMasterOfHisLastGuildDoesNotJoinTheNextOne)
{
    std::string newcomers[2];
    for (std::string& newcomer : newcomers) {
        leave();
        found(&newcomer == newcomers ? "Larks" : "Owls");
        waitUntil([this] { return text("txt_guild_member_count") == "2/20"; });
        tap("btn_member");
        newcomer = text(row("list_view", 1, "txt_name"));
        // A guild can be handed only to a vice master, so the promotion comes first. Afterwards he
        // is a plain member and can leave at the start of the next round.
        operate(newcomer, "Make vice master");
        operate(newcomer, "Hand over the guild");
        tap("btn_sure");
        tap("btn_close");
    }
    // The first newcomer is by then the master of Larks and must not turn up in Owls.
    EXPECT_NE(newcomers[0], newcomers[1]);
}

TEST_F(GuildJourney, BeingExpelledAmongTheMembersLeavesNothingOfTheGuildOpen)
{
    tap("btn_member");
    player().attributes.guildId = 0;
    // He loses his guild while the member list is open. Guild 0 has to close both guild panels and
    // leave no wait behind, and after one more close nothing may lie on the stack.
    player().send(S2CPlayerGuildInfo { .guildId = 0, .camp = player().role.camp });
    look();
    EXPECT_FALSE(isOpen(kUiGuildMemberPanel) || isOpen(kUiGuildPanel) || isWaiting());
    tap("btn_close");
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());
}
