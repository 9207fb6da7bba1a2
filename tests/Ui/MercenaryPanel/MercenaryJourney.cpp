/*
 * Plays the mercenary panels on the world map against the sample server: hiring heroes for a
 * battle, offering his own for hire, and asking the support pool. The hiring test goes all the way
 * from a city slot through the choice and the formation to the captured place. The choice lives in
 * war().selectedMercenaries, which the panel fills and the test reads back. The other two tests
 * set client state or send lists by hand, so that they control when the data arrives.
 */
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/GameText.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/MercenaryPanel/Kinds.h"
#include "Game/Ui/MercenaryPanel/UiCountryWarMercenaryBorrowPanel.h"
#include "Game/Ui/MercenaryPanel/UiCountryWarSupportPanel.h"
#include "engine/widget/Controls.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

struct MercenaryJourney : WorldMapJourney {
    static std::string cell(int rowIndex, int column, std::string_view name)
    {
        // A list row holds several cells, so the path needs both: cell(1, 0, "bg") is "item_0,bg"
        // within row 1.
        return row("list_heros", rowIndex, formatted("item_%d,%s", column, name));
    }
    // Copies the whole array with its free places as zeros, so a comparison also checks where each
    // hero stands.
    static std::vector<int> hired() { return { war().selectedMercenaries, std::end(war().selectedMercenaries) }; }
    void tapWholeRow(int index) { tap(row("list_heros", index, "layout_check_box_select_whole_row")); }
    bool isTicked(int index)
    {
        return find<engine::CheckBox>(row("list_heros", index, "check_box_select_whole_row"))->isSelected();
    }
};

TEST_F(MercenaryJourney, UpToFiveAreHiredSinglyOrByRow)
{
    enterMap();
    const int cityId = sample::Land::get().getFront(1).enemyCity;
    sample::Cities& cities = *player().find<sample::Cities>();
    // Takes slot 2 if somebody holds it and slot 3 otherwise, since the battle needs a place with
    // a holder to win it from.
    const int slotId = cities.findSlot(cityId, 2)->holderKind != 0 ? 2 : 3;
    cities.queueOf(cityId, *cities.findSlot(cityId, slotId)).guards.clear(); // one victory takes it
    tapCity(cityId);
    tap(formatted("hero_slot_%d,btn_hero", slotId));
    tap("btn_battle_borrow");
    wait(1);
    EXPECT_FALSE(isEnabled("btn_ok"));
    tapWholeRow(1);
    // Five cells make a row, so row 1 begins with the sixth hero, 7006. Only three are left for
    // it, and its last two cells must add nothing.
    EXPECT_EQ(hired(), (std::vector { 7006, 7007, 7008, 0, 0 })) << "the hidden cells are nobody";
    EXPECT_TRUE(isTicked(1));
    tap("btn_refresh");
    EXPECT_FALSE(isWaiting());
    // A refresh drops the whole choice, which also disables the button again.
    EXPECT_EQ(countShown("img_sel"), 0);
    EXPECT_FALSE(isEnabled("btn_ok"));

    // Row 0 takes all five places, so 7006 is refused with a tip. Unticking 7002 frees the second
    // place and the tick of the whole row, and 7006 then moves into that gap instead of to the
    // end.
    tapWholeRow(0);
    tap(cell(1, 0, "bg"));
    EXPECT_EQ(lastTip(), gameText(477));
    tap(cell(0, 1, "bg"));
    EXPECT_FALSE(isTicked(0));
    tap(cell(1, 0, "bg"));
    EXPECT_EQ(hired(), (std::vector { 7001, 7006, 7003, 7004, 7005 }));
    tap("btn_ok");
    const auto* formation = findOpenPanel<UiHeroDeployPanel>();
    ASSERT_TRUE(formation);
    EXPECT_EQ(formation->getCityID(), cityId);
    EXPECT_EQ(formation->getSlotID(), slotId);
    // An empty result means that none of the four buttons is shown: hired heroes come as they are,
    // without teams or quick choices.
    EXPECT_EQ(shownOf({ "btn_team_0", "btn_team", "btn_quick_first", "btn_quick_deploy" }), "");
    const int forage = player().attributes.forage;
    tapText("Fight");
    waitForPanel(kUiBattlePanel);
    EXPECT_EQ(player().attributes.forage, forage) << "only an attack of his own names a price";
    const auto& board = HeroProcessor::sharedHeroProcessor()->selfDeployList.cells;
    EXPECT_EQ(std::ranges::count_if(board, [](const auto& cell) { return cell.item.heroId > 7000; }), 5)
        << "the hired ones fight, not his own";
    fightUntil(kUiCaptureBattleResultPanel);
    EXPECT_EQ(cities.findSlot(cityId, slotId)->holderId, player().role.playerId);
    EXPECT_EQ(player().counter(186), 1) << "the day's task asks for a captured place";

    // Rows are reused through this cache, so one that is fetched now must not bring back a tick
    // from the choice above. The purge keeps these rows out of later tests.
    EXPECT_EQ(UiCountryWarMercenaryBorrowListItemCache::getInstance()->fetchItem()->cells[4]->getSelected(), false);
    UiCountryWarMercenaryBorrowListItemCache::purgeInstance();
}

TEST_F(MercenaryJourney, ThePostsShowOnceTheyHaveArrived)
{
    war().mercenaryPosts[0] = { .heroId = 11, .borrowCount = 3 };
    openPanel(kUiCountryWarMercenaryPanel);
    step(0.5);
    // The post is already in memory, but the list has to stay empty until the arrival is
    // announced.
    EXPECT_EQ(rowCount("list_heros"), 0);
    post(kMercenaryPostsArrived);
    wait(1);
    EXPECT_EQ(text("txt_hero_num"), "1");
    EXPECT_EQ(text("txt_award"), "60");
    EXPECT_EQ(text(cell(0, 0, "txt_count")), "3/10");
    tap(cell(0, 0, "btn_cancel"));
    EXPECT_EQ(lastTip(), gameText(335));
    tap(cell(2, 4, "btn_add"));
    EXPECT_EQ(lastTip(), formatText(452, text(cell(2, 4, "txt_rank"))));

    tap(cell(0, 1, "btn_add"));
    ASSERT_TRUE(isOpen(kUiCountryWarMercenarySelectPanel));
    // The hero on offer is left out, and seven fit in a row, rounded up: 8 heroes give (8 - 1 + 6)
    // / 7 = 1 row, 9 give 2.
    EXPECT_EQ(rowCount("list_heros"), (HeroProcessor::sharedHeroProcessor()->getHeroCount() - 1 + 6) / 7);
    // The state changes while the choice is already open, so the tap itself has to check it. A
    // refusal leaves the panel open for another try.
    PlayerProcessor::sharedPlayerProcessor()->countryWarState.state = 1;
    tap(cell(0, 0, "touch"));
    EXPECT_EQ(lastTip(), gameText(1179));
    EXPECT_TRUE(isOpen(kUiCountryWarMercenarySelectPanel));
}

TEST_F(MercenaryJourney, TheSupportPoolShowsWhatTheServerSends)
{
    open(kUiCountryWarSupportPanel);
    EXPECT_EQ(text("txt_cost_consume"), "1");
    UiTest::tap(middleOf("btn_select"));
    ASSERT_TRUE(isOpen(kUiCountryWarSupportSelectPanel));
    // Thirteen equal heroes are sent without regard to any request. Their arrival alone has to end
    // the waiting.
    player().sendList(323, std::vector<SupportHero>(13, { .heroType = 201, .grade = 3, .level = 20 }));
    wait(1);
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(rowCount("list_heros"), 3);
    tap(cell(2, 0, "touch"));
    EXPECT_EQ(lastTip(), gameText(1480));
    EXPECT_FALSE(isEnabled("btn_select"));
    closeWindows();

    auto* post = makeCell<UiCountryWarSupportItem>();
    PlayerProcessor::sharedPlayerProcessor()->attributes.officialType = 1;
    // The same item is given one post after the other: for post 1 it shows the slot's tips, for
    // post 2 the name of the office, which the tip then repeats.
    post->setPostId(1);
    EXPECT_TRUE(isShown("img_slot_tips"));
    post->setPostId(2);
    EXPECT_TRUE(isShown("txt_official"));
    post->handleHeroPostEvent();
    EXPECT_EQ(lastTip(), formatText(609, text("txt_official")));
}

} // namespace
