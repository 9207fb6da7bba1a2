/*
 * Plays the ladder of ranks from the home screen: its daily reward, the players of a rank, the
 * portraits, the chapters and the tasks that lead to the next rank. Most of it is done by taps
 * against the sample server, while single cells are also built alone and fed with tables written
 * for the test. The rank, its tasks and his gold are shared by these pages, so a step on one shows
 * on the next.
 */
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/GuideRecords.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/UiNationPeerageChapter.h"
#include "Game/Ui/NationPanel/UiNationPeeragePortraitItem.h"
#include "Game/Ui/NationPanel/UiNationPeerageRankingItem.h"
#include "Game/Ui/NationPanel/UiNationPeerageTaskListItem.h"
#include "sample/server/Deeds.h"
#include "sample/server/Nation.h"
#include "tests/support/Journey.h"

class PeerageJourney : public Journey {
protected:
    static constexpr int kBaron = 4;
    // The ladder has one row for a rank, and the rank's number is the number of its row.
    static std::string rank(int level, std::string_view name) { return row("listItems", level, name); }
};

TEST_F(PeerageJourney, TheLadderStandsAtHisRankAndPaysOnce)
{
    tap("fnt_official");
    wait(1);
    EXPECT_EQ(text("txt_myRank"), "Baron");
    // The ladder opens scrolled to his own rank, and this is where its badge then stands.
    EXPECT_NEAR(middleOf(rank(kBaron, "img_type")).x, 785, 5);
    EXPECT_TRUE(isShown(rank(kBaron, "selected_effect_circle")));
    EXPECT_FALSE(isShown(rank(kBaron + 1, "selected_effect")));
    EXPECT_EQ(text(rank(kBaron, "node_peerage_attr_1,txt_peerage_attri_value")), "+8%");
    EXPECT_FALSE(isShown(rank(kBaron, "node_peerage_attr_2")));

    // Remembered to show that the reward adds 20, after which the button is disabled.
    const int gold = player().attributes.gold;
    tap("btn_reward");
    EXPECT_EQ(player().attributes.gold, gold + 20);
    EXPECT_FALSE(isEnabled("btn_reward"));
}

TEST_F(PeerageJourney, HeLooksAtThePlayersOfARankAndReadsAChapter)
{
    tap("fnt_official");
    // The number on the ladder is kept as text, to be compared with the total on the page that it
    // opens.
    const std::string count = text(rank(kBaron, "txt_num_player"));
    tap(rank(kBaron, "layout_touch_peerage_player"));
    EXPECT_EQ(text("txt_rank"), "Baron");
    EXPECT_EQ(text("txt_totalcount"), count);
    EXPECT_EQ(text(row("listItems", 0, "txt_name")), "Tobin Hart") << "the strongest";
    tap(row("listItems", 0));
    EXPECT_TRUE(isOpen(kUiTargetPlayerCroupPanel));
    // Two taps outside: the first closes the box of the player, the second the list beneath it.
    tap({ 1300, 20 });
    tap({ 1300, 20 });
    EXPECT_FALSE(isOpen(kUiNationPeerageRankingLookupPanel));

    tap(rank(kBaron + 1, "layout_touch_peerage_info"));
    EXPECT_EQ(text("fnt_chaper_name"), "Guest of the court");
    // The chapter of his own rank counts as finished, the one after it does not.
    EXPECT_TRUE(isShown(row("list_view", kBaron, "img_bg_finishing")));
    EXPECT_TRUE(isShown(row("list_view", kBaron + 1, "img_bg_unfinish")));
    tap({ 300, 300 });
    EXPECT_FALSE(isOpen(kUiNationPeerageChapter));
    EXPECT_NEAR(middleOf(rank(kBaron, "img_type")).x, 785, 5) << "the ladder has not moved";
}

TEST_F(PeerageJourney, HeBuysAPortraitThatHisRankHasUnlocked)
{
    tap("fnt_official");
    tap("btn_change_player_portrait");
    EXPECT_FALSE(isEnabled("btn_confirm"));
    tap(row("list_items", 1, "item_2"));
    EXPECT_EQ(lastTip(), "You have not unlocked this portrait");
    // The locked portrait gave a tip and was not chosen, so this one is what the confirmation
    // buys.
    tap(row("list_items", 1, "item_3"));

    // A refusal, and the result of a guild's request, leave the chooser open.
    player().send(S2CCommonResult { .requestId = 312, .result = 1 });
    player().send(S2CCommonResult { .requestId = 385 });
    look();
    EXPECT_EQ(lastTip(), "");

    const int gold = player().attributes.gold;
    tap("btn_confirm");
    tap("btn_sure");
    EXPECT_EQ(lastTip(), "You have a new portrait");
    EXPECT_EQ(player().attributes.gold, gold - 10);
    EXPECT_EQ(picture("img_player_portrait"), "image/player/player_8_Icon_F.png");
}

TEST_F(PeerageJourney, HisProfileLeadsToThePortraitsForWhichNineGoldAreTooFew)
{
    // Leaves him exactly 9 gold, whatever he had.
    player().earn(kGold, 9 - player().attributes.gold);
    tap("img_icon_portrait");
    tap("btn_change_player_avatar");
    tap(row("list_items", 0, "item_1"));
    tap("btn_confirm");
    EXPECT_EQ(lastTip(), "You don't have enough gold for this portrait");
    // With this he has 10, the price of a portrait, so having just enough has to do.
    player().earn(kGold, 1);
    look();
    tap("btn_confirm");
    tap("btn_sure");
    EXPECT_EQ(player().role.portraitId, 2);
}

TEST_F(PeerageJourney, ARiseShowsBothRanksAndLeadsToTheNewChapter)
{
    restartClient();
    EXPECT_EQ(PlayerProcessor::sharedPlayerProcessor()->roleGuide.finishedGroup, 8) << "100 would open the chapter";
    tap("btn_country");
    tap("btn_peerage_advance");
    // The first place in the list, not a fixed task: a task whose reward was taken moves to the
    // end, and the next one comes up here.
    const std::string first = "NationPeerageTaskListSingleItem_0,";
    EXPECT_EQ(text("current_peerage_portrait,fnt_peerage_name"), "Baron");
    EXPECT_EQ(text("next_peerage_portrait,fnt_peerage_name"), "Viscount");
    EXPECT_EQ(text(first + "txt_task_title"), "Send convoys");
    tap(first + "btn_receive");
    EXPECT_EQ(text("NationPeerageTaskListSingleItem_7,txt_task_title"), "Send convoys") << "what is done comes last";
    EXPECT_FALSE(isEnabled("btn_reveive_all_task_award"));

    // His new post and the deeds below meet the tasks that are still open.
    sample::givePost(player(), kGeneral);
    for (const sample::Deed deed : { sample::Deed::Gather, sample::Deed::BeatBandits })
        sample::countDeed(player(), deed);
    look();
    // One reward has been taken already, hence one tap fewer than there are tasks. The same place
    // is tapped each time because the list moves up.
    for (int left = NationProcessor::sharedNationProcessor()->peerageTasks.getCount() - 1; left > 0; --left)
        tap(first + "btn_receive");
    tap("btn_reveive_all_task_award");
    waitForPanel(kUiNationPeerageLevelUp);
    EXPECT_EQ(text("fnt_peerage_0"), "Rank 4: Baron");
    EXPECT_EQ(text("fnt_peerage_1"), "Rank 5: Viscount");
    EXPECT_EQ(text("up_award_0,txt_num"), "250");

    player().send(S2CCommonResult { .requestId = 314 }); // too short to hold awards
    look();
    EXPECT_EQ(text("up_award_0,txt_num"), "250");

    const SoundManager& sounds = *SoundManager::getInstance();
    tap({ 100, 100 });
    EXPECT_FALSE(isOpen(kUiNationPeerageLevelUp));
    EXPECT_EQ(text("fnt_chaper_name"), "Guest of the court");
    EXPECT_EQ(sounds.getRequestedMusic(), 1048);
    // Fills the open page a second time. The list has to be replaced and not extended, and there
    // are eleven ranks, 0 to 10.
    findOpenPanel<UiNationPeerageChapter>()->refreshPanelByPeerage(0);
    look();
    EXPECT_EQ(rowCount("list_view"), 11) << "each chapter once";
    tap({ 100, 100 });
    EXPECT_NE(sounds.getRequestedMusic(), 1048) << "one of the city's plays again";

    tap("btn_mission");
    tap("task_category_1");
    EXPECT_EQ(text("current_peerage_portrait,fnt_peerage_name"), "Viscount");
    EXPECT_EQ(text("=Attack a city,txt_task_count"), "(0/2)") << "it was done before the rank began";
    EXPECT_TRUE(isShown(rank(kBaron + 1, "selected_effect_circle")));
    // The tasks of the new rank have just begun, so the common reward is locked again.
    EXPECT_FALSE(isEnabled("btn_reveive_all_task_award"));
    EXPECT_FALSE(isWaiting());
}

TEST_F(PeerageJourney, ATaskShowsItsCountAndTheButtonThatFits)
{
    // Read from his bag and written into the table as what task 11 asks for, so the two are equal
    // whatever the sample gives him.
    const std::string held = std::to_string(itemBag().getItemCountByGrade(1, true));
    table("peeragetask.csv",
        "TaskID,Name,Desc,TaskType,Target,Param1,Param2\n1,a,Build,1,1,9,0\n2,b,Build,1,77,1,0\n3,c,,3,0,99,2\n"
        "4,d,,9,0,1,1\n5,e,,9,0,9,9\n6,f,,25,4,0,0\n7,g,,26,0,300,0\n8,h,,15,0,3,0\n9,i,,20,0,3,0\n10,j,,2,0,3,0\n"
        "11,k,,4,0,1,"
            + held);
    player().sendList(268,
        std::vector<PeerageTaskEntry> {
            { 1 }, { 2 }, { 3 }, { 4 }, { 5, 0, 0, 1 }, { 6 }, { 7 }, { 8, 2 }, { 9, 2 }, { 10, 3, 0, 1 }, { 11 } });
    look();
    // The count is made of what he has and what the row asks: task 8 was sent with a progress of 2
    // and its row asks for 3, which gives (2/3). In task 1 the building stands at 5 of the 9
    // levels.
    static constexpr struct {
        int task;
        const char *count, *control;
    } kCases[] = { { 1, "(5/9)", "btn_go" }, { 2, "(0/1)", "btn_go" }, { 3, "(0/2)", "btn_go" },
        { 4, "", "btn_receive" }, { 5, "", "btn_go" }, { 6, "(/General)", "btn_go" }, { 7, "(300/300)", "btn_receive" },
        { 8, "(2/3)", "txt_btn_open_help" }, { 9, "(2/3)", "txt_btn_get" }, { 10, "(3/3)", "img_task_finished" } };
    auto* cell = makeCell<UiNationPeerageTaskListSingleItem>();
    // Looks inside the cell itself and not across the screen, where other rows may bear the same
    // names.
    const auto isOwnShown = [cell](const char* name) { return cell->getBoundNode()->findByName(name)->isVisible(); };
    for (const auto& expected : kCases) {
        SCOPED_TRACE(expected.task);
        cell->refreshUi(expected.task);
        EXPECT_EQ(text("txt_task_count"), expected.count);
        EXPECT_TRUE(isOwnShown(expected.control));
        // The three exclude one another: exactly one is shown in every case of the table.
        EXPECT_EQ(isOwnShown("btn_go") + isOwnShown("btn_receive") + isOwnShown("img_task_finished"), 1);
    }
    cell->refreshUi(1);
    EXPECT_EQ(text("txt_task_desc"), "Raise Town hall to level 9");
    // No task has this number, so the cell keeps the one it showed before.
    cell->refreshUi(99);
    EXPECT_EQ(cell->getTaskId(), 1);
    cell->refreshUi(11);
    // Holding as many as are asked for is enough; the comparison includes equality.
    EXPECT_TRUE(isOwnShown("btn_receive")) << "it asks for just as many items as he holds";
}

TEST_F(PeerageJourney, ATaskCountsAnOrderOfSoldiersAndAGiftToTheNation)
{
    // Both tasks belong to rank 4, his own, and stand in the table before the requests that they
    // count.
    table("peeragetask.csv",
        "TaskID,Name,Peerage,TaskType,Param1\n47,Train soldiers,4,11,3\n48,Give to the nation,4,13,3\n");
    skip(3600); // the barracks ends what it began before
    BuildingProcessor::sharedBuildingProcessor()->requestBarrackTrain(0, 50);
    GuildProcessor::sharedGuildProcessor()->requestDonateTech(1, 0);
    look();
    // An order of 50 soldiers counts as one, not as 50, and so does the donation.
    for (const int task : { 47, 48 })
        EXPECT_EQ(NationProcessor::sharedNationProcessor()->peerageTasks.getById(task)->progress, 1) << task;
}

TEST_F(PeerageJourney, ATaskOfTheWarLeadsToItsHelp)
{
    tap("btn_country");
    tap("btn_peerage_advance");
    // Pairs a task's title with the button that is found only on its page of the help.
    for (const auto& [task, ofPage] :
        { std::pair("=Gather in the field", "btn_gather_guide"), { "=Defeat bandits", "btn_bandit_guide" } }) {
        tap(std::string(task) + ",btn_go");
        ASSERT_TRUE(isOpen(kUiCountryWarHelpPanel));
        EXPECT_TRUE(isShown(ofPage));
        // Back to the tasks, where the next title is looked for.
        tap("btn_close");
    }
}

TEST_F(PeerageJourney, AMetTaskPaysWhatItsRowSays)
{
    tap("btn_country");
    tap("btn_peerage_advance");
    // A copy, so that the payment can be measured against it.
    const S2CPlayerAttribute before = player().attributes;
    tap("=Raise a building,btn_receive");
    EXPECT_EQ(player().attributes.coin, before.coin + 5000);
    EXPECT_EQ(player().attributes.experience, before.experience + 500);
    EXPECT_EQ(NationProcessor::sharedNationProcessor()->isPeerageTaskFinished(43), 6);
}

TEST_F(PeerageJourney, TheTaskPagesRankRowAndBadgeBindFromTheirOwnLayouts)
{
    const engine::RefPtr<UiNationPeerageAdvanceRankingItem> step = makeComponent<UiNationPeerageAdvanceRankingItem>();
    // Ten is the highest rank, so the step has no progress towards another to show.
    step->setItemIndex(10);
    step->refresh();
    EXPECT_FALSE(step->findByName("img_progress")->isVisible()) << "no rank follows the last";

    auto* badge = makeCell<UiNationPeeragePortraitItem>();
    badge->loadByPeerageLevel(5);
    EXPECT_EQ(text("fnt_peerage_name"), "Viscount");
    // One above the highest rank: the badge hides itself instead of keeping the Viscount it showed
    // before.
    badge->loadByPeerageLevel(11);
    EXPECT_FALSE(badge->getBoundNode()->isVisible());
}
