/*
 * Plays the tower defence game by taps and drags, and reads the outcome from its labels and from
 * the fighters on the board. levels() is the common view of that board: 0 stands for an empty
 * place, and place 0 is where new fighters turn up. Tables are replaced before play(), so that the
 * game starts from their rows.
 */
#include "Game/Ui/Screen.h"
#include "Game/Ui/SmallGamePanel/Kinds.h"
#include "Game/Ui/SmallGamePanel/UiTowerDefPanel.h"
#include "tests/support/Journey.h"

namespace {

using Levels = std::array<int, kTowerPlaces>;

struct TowerDefJourney : Journey {
    void play()
    {
        open(kUiSmallGamePanel);
        tap("slot_3,btn_go");
    }
    static Levels levels()
    {
        Levels all {};
        for (int place = 0; place < kTowerPlaces; ++place)
            if (const UiTowerDefHero* fighter = findOpenPanel<UiTowerDefPanel>()->getFighter(place))
                all[place] = fighter->getLevel();
        return all;
    }
    engine::Vec2 middle(int place) const
    {
        return middleOf(place == 0 ? "img_tower" : formatted("img_tower_%d", place));
    }
    void move(int from, int to) { drag(middle(from), middle(to)); }
    bool isOver() const { return !text("txt_result").empty(); }
};

TEST_F(TowerDefJourney, AnIdlePlayerLosesAndTheNextGameBeginsAnew)
{
    play();
    EXPECT_EQ(levels(), (Levels { 1 }));
    waitUntil([this] { return text("txt_HP") != "100"; });
    EXPECT_EQ(text("txt_HP"), "80") << "the life that the monster had left";
    waitUntil([this] { return isOver(); });
    EXPECT_EQ(text("txt_result"), "Lost");
    EXPECT_EQ(text("txt_HP"), "0");
    EXPECT_TRUE(find("layout_monster")->getChildren().empty());
    tap("btn_close");
    tap("slot_0,btn_go");
    EXPECT_EQ(text("txt_score"), "30");
    EXPECT_FALSE(isOver());
}

TEST_F(TowerDefJourney, APlayerWhoPostsAndMergesHisFightersWins)
{
    play();
    while (!isOver()) {
        const Levels now = levels();
        // The search starts at place 1, since place 0 is where the dragged fighter stands. A level
        // 1 partner goes before an empty place: { 1, 0, 1 } gives move(0, 2), a merge, and not
        // move(0, 1).
        const auto* partner = std::find(now.begin() + 1, now.end(), 1);
        const auto* target = partner != now.end() ? partner : std::find(now.begin() + 1, now.end(), 0);
        if (now[0] > 0 && target != now.end())
            move(0, static_cast<int>(target - now.begin()));
        else if (!waitUntil([this] { return isOver() || levels()[0] > 0; }, 90))
            break;
    }
    look("the end");
    EXPECT_EQ(text("txt_result"), "Won");
}

TEST_F(TowerDefJourney, TheFourKindsOfDrop)
{
    table("towerHero.csv", "Level,Damage,Ticktime\n1,10,1\n2,20,1\n");
    table("towerStage.csv", "MonsterID,Stage,MonsterLevel,Time\n1,1,1,999\n");
    play();
    // With the 30 points a new game shows, this makes 200, and the final check wants all of it
    // spent.
    findOpenPanel<UiTowerDefPanel>()->addScore(170); // for four more
    // Each row starts from the board that the row before left. Dropping 0 on 1 in { 1, 1 } merges
    // them to level 2 and place 0 fills again, hence { 1, 2 }. Unequal levels change places, and
    // two fighters of level 2 stay, as the table has no third level.
    const struct {
        int from, to;
        Levels after;
    } drops[] = {
        { 0, 1, { 1, 1 } }, // an empty place
        { 0, 1, { 1, 2 } }, // the same level
        { 0, 2, { 1, 2, 1 } }, { 2, 1, { 1, 1, 2 } }, // another level
        { 0, 1, { 1, 2, 2 } }, { 1, 2, { 1, 2, 2 } }, // the highest level
    };
    for (const auto& [from, to, after] : drops) {
        move(from, to);
        EXPECT_EQ(levels(), after) << from << " onto " << to;
    }
    drag(middle(1), middle(1) + engine::Vec2 { 150, 80 }); // no place
    EXPECT_EQ(findOpenPanel<UiTowerDefPanel>()->getFighter(1)->getPosition(), find("img_tower_1")->getPosition());
    EXPECT_EQ(text("txt_score"), "0");
}

TEST_F(TowerDefJourney, WithoutMonstersTheGameIsWonAtOnce)
{
    table("towerStage.csv", "MonsterID,Stage,MonsterLevel,Time\n1,2,1,1\n");
    play();
    EXPECT_EQ(text("txt_result"), "Won");
    EXPECT_EQ(levels(), Levels {});
}

} // namespace
