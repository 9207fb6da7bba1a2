/*
 * Checks the guild's rules on posts, names and join levels, and what its panels send. The rule on
 * posts is tested through plain functions without a fixture. The tests of founding and helping
 * play the server themselves: they feed answers with receive() or receiveList() and then count the
 * requests sent under a message number.
 */
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/GuildPanel/UiOthersHelpListItem.h"
#include "tests/support/UiTest.h"

using GuildTest = UiTest;

TEST(GuildRules, BothPostsDecideWhatMayBeDoneToAMember)
{
    const struct {
        int own, other;
        std::vector<MemberOperation> operations; // none: no button
    } cases[] = {
        { kGuildMaster, kGuildViceMaster, { kHandOver, kRevokeViceMaster, kRemoveMember } },
        { kGuildMaster, kGuildMember, { kAppointViceMaster, kRemoveMember } },
        { kGuildViceMaster, kGuildMaster, { kBecomeMaster } },
        { kGuildViceMaster, kGuildViceMaster, {} },
        { kGuildViceMaster, kGuildMember, { kRemoveMember } },
        { kGuildMember, kGuildMaster, { kBecomeMaster } },
        { kGuildMember, kGuildViceMaster, {} },
        { kGuildMember, kGuildMember, {} },
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << one.own << " to " << one.other);
        EXPECT_EQ(hasMemberButton(one.own, one.other), !one.operations.empty());
        if (!one.operations.empty()) {
            EXPECT_EQ(memberOperations(one.own, one.other), one.operations);
        }
    }
}

TEST_F(GuildTest, ANameIsShortAndOfLettersAndDigits)
{
    for (const char* good : { "Larks7", "天地玄黄宇宙" })
        EXPECT_TRUE(isGuildNameValid(good)) << good;
    // The last name is refused although its 5 * 3 + 3 = 18 bytes in UTF-8 equal those of the six
    // characters accepted above, so bytes are not the measure.
    for (const char* bad : { "", "a b", "a.b", "天地玄黄宇宙洪", "天地玄黄宇abc" })
        EXPECT_FALSE(isGuildNameValid(bad)) << bad;
}

TEST_F(GuildTest, TheJoinLevelStaysBetweenOneAndAHundred)
{
    // The result stays within 1 and 100, even from 250 or 0. An empty box counts differently in
    // the two panels: as 1 in the founding, where btn_add gives 2, and as 0 in the settings, where
    // btn_right gives 1.
    const struct {
        int kind;
        const char *box, *typed, *button, *shown;
    } cases[] = {
        { kUiGuildCreatePanel, "edit_join_level", "99", "btn_add", "100" },
        { kUiGuildCreatePanel, "edit_join_level", "250", "btn_add", "100" },
        { kUiGuildCreatePanel, "edit_join_level", "0", "btn_minus", "1" },
        { kUiGuildCreatePanel, "edit_join_level", "", "btn_add", "2" },
        { kUiGuildSettingPanel, "txt_min_level", "", "btn_right", "1" },
        { kUiGuildSettingPanel, "txt_min_level", "1", "btn_left", "1" },
        { kUiGuildSettingPanel, "txt_min_level", "100", "btn_right", "100" },
        { kUiGuildSettingPanel, "txt_min_level", "7", "btn_left", "6" },
    };
    for (const auto& one : cases) {
        open(one.kind);
        type(one.box, one.typed);
        tap(one.button);
        EXPECT_EQ(text(one.box), one.shown) << one.typed << ' ' << one.button;
        tap("btn_close");
    }
}

TEST_F(GuildTest, TheChosenSettingsFollowAFoundingThatSucceeded)
{
    // The settings go out only after result 0, and only if they differ from level 1 without
    // approval. So result 5 sends nothing and neither does a plain "1", while "00" is raised to 1
    // and sent because approval was ticked.
    const struct {
        int result;
        const char* level;
        bool isApprovalChosen;
        int sentLevel; // 0: nothing is sent
    } cases[] = { { 5, "7", true, 0 }, { 0, "1", false, 0 }, { 0, "7", false, 7 }, { 0, "00", true, 1 } };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.level);
        open(kUiGuildCreatePanel);
        type("edit_join_level", one.level);
        if (one.isApprovalChosen)
            tap("checkbox_approval");
        // Drops what was sent so far, so that the count below covers just what the answer to the
        // founding sets off.
        forget();
        receive(S2CCommonResult { .requestId = 379, .result = one.result });
        ASSERT_EQ(sentCount(380), one.sentLevel > 0);
        if (one.sentLevel > 0) {
            const auto asked = sent<RequestGuildConfig>(380);
            EXPECT_EQ(
                std::pair(+asked.minLevel, asked.needsApproval == 1), std::pair(one.sentLevel, one.isApprovalChosen));
        }
        closePanel(kUiGuildCreatePanel);
        closePanel(kUiGuildPanel);
        endWait(); // the guild's screen has asked
    }
}

TEST_F(GuildTest, TheHelpButtonOfAnOwnWorkHelpsNoStranger)
{
    // Both lists have an entry at index 0, so a button that took an own work for another's would
    // send help for work 9. Request 275 may go out only once the cell shows the other list.
    receiveList<GuildWorkEntry>(242, { { .workId = 5 } });
    receiveList<GuildWorkEntry>(248, { { .workId = 9 } });
    auto* slot = makeCell<UiOthersHelpListSingleItem>();
    slot->setHelpIndex(true, 0);
    step(0.2);
    slot->getBoundNode()->find<engine::Node>("btn_guild_help")->setVisible(true); // as another layout may have it
    tap("btn_guild_help");
    EXPECT_EQ(sentCount(275), 0);
    slot->setHelpIndex(false, 0);
    tap("btn_guild_help");
    EXPECT_EQ(sentCount(275), 1);
}
