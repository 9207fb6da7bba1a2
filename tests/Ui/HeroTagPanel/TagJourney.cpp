#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "tests/support/Journey.h"

struct TagJourney : Journey {
    std::string selected() const { return text("node_tag_4,tag_name"); }
    bool isAtRest() const { return find("node_drum")->getPositionY() == 0; }
};

TEST_F(TagJourney, TheWheelOpensOnAnIncompleteTagAndAlwaysRestsOnOne)
{
    tap("node_building_tag");
    EXPECT_EQ(selected() + ", " + text("txt_active"), "Banner of Redford, Not active");
    EXPECT_EQ(text("fnt_tag") + " " + text("fnt_tag2"), "R ed");
    EXPECT_EQ(text("herotag_scroll_count") + text("herotag_scroll_all") + " " + text("txt_tag_score"), "4/8 130/200");

    tap("node_tag_1");
    EXPECT_EQ(selected() + ", " + text("txt_active"), "Banner of Thornvale, Active");
    EXPECT_TRUE(isAtRest() && !isShown("node_tag_2"));
    drag(middleOf("node_tag_5"), middleOf("node_tag_5") + engine::Vec2 { 0, 260 });
    wait(1);
    EXPECT_TRUE(isAtRest());
    EXPECT_NE(selected(), "Banner of Thornvale");

    const std::string member = text("hero_1,txt_name");
    tap("layout_hero_1");
    EXPECT_TRUE(isOpen(kUiHeroTipsPanel));
    EXPECT_EQ(text("img_tips_bg,txt_hero_name"), member);
}

TEST_F(TagJourney, AnExtraHeroLeadsToTheWaysToHisSouls)
{
    tap("node_building_tag");
    tap("layout_bar_hero_0");
    ASSERT_TRUE(isOpen(kUiHandBookHeroGetWayPanel));
    EXPECT_EQ(text("txt_name"), "Rory Redd");
}
