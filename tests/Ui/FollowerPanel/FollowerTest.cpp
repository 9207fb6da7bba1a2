/*
 * Checks the follower panel: which heroes stand in its columns, where and with which score,
 * whether its cells are used again and which of them react to a tap. The fixture puts one panel
 * straight into the root scene, so the tests open, hide and close it themselves. They set up the
 * shared hero list and the follower levels before open(), then read the cells through cellsOf().
 */
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/FollowerPanel/UiFollowerHeroItem.h"
#include "Game/Ui/FollowerPanel/UiFollowerPanel.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/RenderTexture.h"
#include "engine/loop/Director.h"
#include "tests/support/UiTest.h"

namespace {

struct FollowerTest : UiTest {
    FollowerTest()
    {
        PlayerProcessor::sharedPlayerProcessor()->follower = { .ownLevel = 2 };
        // The RefPtr member keeps the panel alive after this call, so the destructor can still
        // close it and take it out of the scene.
        panel->release();
        GameManager::getInstance()->getRootScene()->addChild(panel);
    }
    ~FollowerTest() override
    {
        panel->close();
        panel->removeFromParent();
    }
    void addHero(int type, int grade, int supportId = 0)
    {
        HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
        heroes.heroList.append(
            { .heroId = heroes.getHeroCount() + 1, .heroType = type, .grade = grade, .supportId = supportId });
    }
    // The cast gives null for a child of another class, so a column has to hold nothing but cells:
    // the callers use the pointers at once.
    std::vector<UiFollowerHeroItem*> cellsOf(const char* column) const
    {
        std::vector<UiFollowerHeroItem*> cells;
        for (const auto& child : panel->findByName(column)->getChildren())
            cells.push_back(dynamic_cast<UiFollowerHeroItem*>(child.get()));
        return cells;
    }
    /// Its type, its place from the column's upper left corner, and its score.
    static std::string describe(UiFollowerHeroItem* cell)
    {
        // A hidden score is left out of the text, so a line without \"+\" stands for a hero who is
        // not held.
        const auto* score = cell->find<engine::Text>("txt_score_add");
        return formatted("%d at %d,%d%s", cell->getHeroType(), static_cast<int>(cell->getPositionX()),
            static_cast<int>(cell->getParent()->getContentSize().height - cell->getPositionY()),
            score->isVisible() ? score->getString() : "");
    }

    engine::RefPtr<UiFollowerPanel> panel = UiTemplate::make<UiFollowerPanel>();
};

TEST_F(FollowerTest, TheBestOfEachHeldTypeStandsAboveThoseWhoLack)
{
    table("hero.csv",
        "Type,ClientIcon,Genre,Kind,Star,Degree,Breed,Appear,Vip,Origin\n"
        "1,hero_101,1,1,4,4,0,1,0,1\n2,hero_101,1,1,4,6,0,1,0,2\n3,hero_101,1,1,4,4,0,1,3,3\n"
        "4,hero_101,1,1,4,5,0,1,0,4\n5,hero_101,1,3,4,5,0,1,0,5\n"
        "6,hero_101,1,1,4,4,0,0,0,1\n" // of the first one's family
        "7,hero_101,1,1,4,3,0,1,0,7\n8,hero_101,1,1,4,6,1,1,0,8\n9,hero_101,5,1,4,6,0,1,0,9\n"); // none can join
    // Of type 2 the copy of grade 7 counts: 280 is 40 for each grade, while grade 5 would give
    // 200. Types 3 and 6 get 10 for each grade, thus 20 and 10. Type 4 earns no score and stands
    // among those who lack.
    addHero(6, 1);
    addHero(2, 5);
    addHero(2, 7);
    addHero(3, 2);
    addHero(4, 9, 77); // an ally's
    panel->open(UiFollowerPanel::kConfig);
    std::vector<std::string> shown;
    std::ranges::transform(cellsOf("layout_wei"), std::back_inserter(shown), describe);
    // Cells stand two in a row, at 18 and 142. Type 6 has a row to itself, because those who lack
    // begin a new one at 490.
    EXPECT_EQ(shown,
        (std::vector<std::string> {
            "3 at 18,170+20", "2 at 142,170+280", "6 at 18,330+10", "5 at 18,490", "4 at 142,490", "1 at 18,630" }));
}

TEST_F(FollowerTest, TheCellsAreUsedAgainAndNeedTheOwnLevel)
{
    for (const int type : { 101, 102, 201, 302, 401 })
        addHero(type, 4);
    // The sets hold pointers, so equal sets mean the very same cell objects and not just the same
    // heroes.
    const auto allCells = [this] {
        std::set<UiFollowerHeroItem*> cells;
        for (const char* column : { "layout_wei", "layout_shu", "layout_wu", "layout_qun" })
            std::ranges::copy(cellsOf(column), std::inserter(cells, cells.end()));
        return cells;
    };
    engine::Director::getInstance()->startDrawing(); // the cells are pictures
    panel->open(UiFollowerPanel::kConfig);
    step();
    if (const char* pictures = std::getenv("PICTURES"))
        savePicture(std::string(pictures) + "/Followers.png");
    const auto first = allCells();
    EXPECT_EQ(first.size(), 19u);
    const auto* grey = engine::programs::get(engine::programs::kGrey);
    for (UiFollowerHeroItem* cell : first) {
        const auto* snapshot = dynamic_cast<engine::RenderTexture*>(cell->getRootNode()->getChildren().back().get());
        // ASSERT ends the test here, before a missing snapshot could be read below.
        ASSERT_TRUE(snapshot && snapshot->isVisible());
        const engine::Image picture = snapshot->getImage();
        // More than a sixteenth of the picture's bytes have to be 255, which a blank, all-zero
        // picture would fail.
        EXPECT_GT(std::ranges::count(picture.pixels, 255), std::ssize(picture.pixels) / 16) << cell->getHeroType();
        const bool isHeld = cell->find<engine::Text>("txt_score_add")->isVisible();
        EXPECT_EQ(snapshot->getSprite()->getProgram() == grey, !isHeld) << cell->getHeroType();
    }
    panel->hide();
    panel->open(UiFollowerPanel::kConfig);
    EXPECT_EQ(allCells(), first);
    panel->close();
    step();
    panel->open(UiFollowerPanel::kConfig);
    EXPECT_EQ(allCells(), first);

    panel->close();
    step();
    // The five heroes are still held, so the empty columns come from ownLevel 0.
    PlayerProcessor::sharedPlayerProcessor()->follower = { .secondLevel = 3, .ownLevel = 0 };
    panel->open(UiFollowerPanel::kConfig);
    EXPECT_EQ(panel->find<engine::Text>("txt_item_max_grade")->getString(), "7");
    EXPECT_TRUE(allCells().empty());
}

TEST_F(FollowerTest, ATapOpensOnlyAHeroWhomThePlayerHolds)
{
    addHero(302, 4);
    panel->open(UiFollowerPanel::kConfig);
    step();
    // A type without a cell is simply not tapped. The check on 201 therefore relies on heroes who
    // are not held having cells too.
    const auto tapHero = [this](int type) {
        for (const char* column : { "layout_wei", "layout_shu", "layout_wu", "layout_qun" })
            for (UiFollowerHeroItem* cell : cellsOf(column))
                if (cell->getHeroType() == type)
                    tap(cell->toWorldSpace({ 60, 100 }));
    };
    tapHero(201);
    EXPECT_FALSE(isOpen(kUiHeroOperatePanel));
    tapHero(302);
    EXPECT_TRUE(isOpen(kUiHeroOperatePanel));
    EXPECT_EQ(User::sharedUser()->getHeroListCountryTab(), 3);
}

} // namespace
