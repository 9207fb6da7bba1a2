/*
 * Follows the wheel of tags from its building: which tag it opens on, how it comes to rest, where
 * its heroes lead and what an active tag gives them. selected() reads node_tag_4, the place where
 * the chosen tag stands, and isAtRest() takes a drum at height 0 as standing on a tag. The last
 * test changes the server's heroes and checks that the client follows.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "sample/server/Heroes.h"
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
    EXPECT_EQ(text("herotag_scroll_count") + text("herotag_scroll_all") + " " + text("txt_tag_score"), "4/8 1020/2000");

    tap("node_tag_1");
    EXPECT_EQ(selected() + ", " + text("txt_active"), "Banner of Thornvale, Active");
    EXPECT_TRUE(isAtRest() && !isShown("node_tag_2"));
    drag(middleOf("node_tag_5"), middleOf("node_tag_5") + engine::Vec2 { 0, 260 });
    wait(1);
    EXPECT_TRUE(isAtRest());
    EXPECT_NE(selected(), "Banner of Thornvale");

    // Read before the tap, to be compared with the name in the tips that open.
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

TEST_F(TagJourney, AnActiveTagHelpsItsHeroesUntilOneOfItsMembersLeaves)
{
    constexpr int kSunmere = 1;
    sample::Heroes& heroes = *player().find<sample::Heroes>();
    const auto* tag = findConfig<HeroTagConfig>(kSunmere);
    const auto hero = std::ranges::find_if(heroes.all(),
        [&](const HeroEntry& each) { return findConfig<HeroConfig>(each.heroType)->genre == tag->target; });
    ASSERT_TRUE(HelperUtils::isHeroTagActivied(kSunmere) && hero != heroes.all().end());
    // Copied out now, because the removals below may leave the iterator invalid.
    const int id = hero->heroId, helped = hero->visitors.lead;
    EXPECT_GT(helped, 0);
    EXPECT_EQ(heroBag().getHeroEntryById(id)->visitors.lead, helped);

    // Walks over a copy, as remove() changes the list. Further heroes of the same type go too,
    // since one left behind could keep the tag active.
    for (const HeroEntry& member : std::vector<HeroEntry>(heroes.all().begin(), heroes.all().end()))
        if (member.heroType == tag->member[3])
            heroes.remove(member.heroId);
    look();
    EXPECT_FALSE(HelperUtils::isHeroTagActivied(kSunmere));
    // Less, not zero: visitors may still hold gains from elsewhere.
    EXPECT_LT(heroBag().getHeroEntryById(id)->visitors.lead, helped);
}
