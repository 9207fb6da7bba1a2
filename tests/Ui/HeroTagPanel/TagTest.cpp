/*
 * Checks the hero tag panel through its widgets. A test writes herofollower.csv and fills the
 * shared hero list, opens the panel on a tag, and then reads texts, opacities and positions back
 * by widget path. The later tests send touches and let time pass, to see on which tag the drum
 * comes to rest. The table and the heroes are set before the panel opens; a hero changed
 * afterwards needs refresh() before the widgets are read again.
 */
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/HeroTagPanel/Kinds.h"
#include "Game/Ui/HeroTagPanel/UiHeroTagPanel.h"
#include "Game/Ui/Screen.h"
#include "tests/support/UiTest.h"

namespace {

struct TagTest : UiTest {
    /// Tag k is named by its number. It needs hero 101 when it is listed, else 801.
    void makeTags(int count, std::initializer_list<int> easy = {})
    {
        std::string rows = "TagID,TagName,TagDesc,Member1\n";
        // The id goes into TagDesc as well, while TagName is T in each row; this is the number
        // that selected() can read back.
        for (int id = 1; id <= count; ++id)
            rows += formatted("%d,T,%d,%d\n", id, id, std::ranges::count(easy, id) > 0 ? 101 : 801);
        table("herofollower.csv", rows);
    }
    void addHero(int type, int grade = 1, int supportId = 0)
    {
        // Ids follow the order of adding, from 1 in an empty list. Tests rely on this when they
        // look up hero 1 or hero 4.
        heroes.heroList.append(
            { .heroId = heroes.getHeroCount() + 1, .heroType = type, .grade = grade, .supportId = supportId });
    }
    UiHeroTagPanel* openTag(int tag)
    {
        auto* panel = open<UiHeroTagPanel>(kUiHeroTagPanel);
        panel->setTagId(tag);
        return panel;
    }
    int selected() const { return number("node_tag_4,tag_name"); }
    // The drum is off y 0 while it is between two tags, so zero means that it sits exactly on one.
    bool isAtRest() const { return find("node_drum")->getPositionY() == 0; }
    bool isLit(const std::string& name) const { return find(name)->getOpacity() == 255; }
    /// The finger lifts while it moves.
    void flick(float tagsPerSecond)
    {
        // A positive speed moves the finger towards larger y and leads to higher tags. At 5 tags
        // per second each of the 14 frames adds 5 * 200 / 60, about 16.7, so the finger travels
        // about 233 before it lifts without a pause.
        engine::Vec2 finger = middleOf("touch");
        touchDown(finger);
        for (int frame = 0; frame < 14; ++frame) {
            moveTo(finger = finger + engine::Vec2 { 0, tagsPerSecond * 200 / 60 });
            step();
        }
        up(finger);
    }

    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
};

TEST_F(TagTest, TheCityChoosesTheFirstIncompleteTagAwayFromTheEnds)
{
    addHero(101);
    // Tags 1 and 2 are incomplete in each case and still are not chosen. With ten tags and 3 to 7
    // active, tag 8 is incomplete too, yet the answer falls back to 3, so the search stops before
    // the last three. With five tags nothing lies between the ends, and 3 comes back although it
    // is active.
    const auto chosen = [this](int count, std::initializer_list<int> active) {
        makeTags(count, active);
        open<UiHeroTagPanel>(kUiHeroTagPanel)->updateTagSelected();
        return selected();
    };
    EXPECT_EQ(chosen(5, { 3 }), 3);
    EXPECT_EQ(chosen(10, { 3, 4 }), 5);
    EXPECT_EQ(chosen(10, { 3, 4, 5, 6 }), 7);
    EXPECT_EQ(chosen(10, { 3, 4, 5, 6, 7 }), 3);
}

TEST_F(TagTest, TheExtraHerosGradeLightsHisBarWhileTheTagIsActive)
{
    for (const int type : { 101, 102, 103, 104 })
        addHero(type);
    // This second hero of type 101 has grade 14, which would light all four stages. The first pass
    // expects a locked bar at grade 2, so a hero with a supportId must not count.
    addHero(101, 14, 9); // an ally's
    UiHeroTagPanel* panel = openTag(1);
    const char* stages[] = { "img_zhen", "img_gui", "img_shen", "img_shen4" };
    // The stages light at grades 3, 6, 10 and 14. The pairs 2 and 3, 5 and 6, 13 and 14 stand on
    // both sides of a threshold.
    for (const auto& [grade, lit] :
        { std::pair(2, 0), { 3, 1 }, { 5, 1 }, { 6, 2 }, { 10, 3 }, { 13, 3 }, { 14, 4 } }) {
        SCOPED_TRACE(grade);
        heroes.getHeroEntryById(1)->grade = grade;
        panel->refresh();
        EXPECT_EQ(isShown("bar_1,img_Lock"), lit == 0);
        for (int stage = 0; stage < 4; ++stage) {
            EXPECT_EQ(isLit(formatted("bar_1,%s", stages[stage])), stage < lit);
            EXPECT_EQ(
                find<engine::Text>(formatted("bar_1,txt_addtion_%d", stage))->getTextColor().r == 21, stage < lit);
        }
        // An arrow lights together with the stage it leads to: with two stages lit, arrow 0 is lit
        // and arrow 1 is not.
        for (int arrow = 0; arrow < 3; ++arrow)
            EXPECT_EQ(isLit(formatted("bar_1,img_arrow_%d", arrow)), arrow + 1 < lit);
    }
    EXPECT_EQ(text("bar_1,txt_addtion_desc_3") + " " + text("bar_2,txt_addtion_0"), "Wit+5 Command+1");

    // Hero 4 is the one of type 104. Once he has a supportId the tag lacks a member, and the bar
    // locks although hero 1 still has grade 14 from the last pass.
    heroes.getHeroEntryById(4)->supportId = 8;
    panel->refresh();
    EXPECT_EQ(text("txt_active"), "Not active");
    EXPECT_TRUE(isLit("hero_2") && isShown("bar_1,img_Lock"));
    EXPECT_FALSE(isLit("hero_3") || isLit("bar_1,icon") || isLit("bar_1,img_zhen"));
}

TEST_F(TagTest, EmptySlotsHideAndAHeroFillsOnlyOneOfTwo)
{
    // Member2 is 0, an empty slot, and Member1 and Member3 ask for the same type. Two heroes of
    // that type are held, yet the second slot stays dark. The name has a single character, which
    // leaves fnt_tag2 empty.
    table("herofollower.csv", "TagID,TagName,TagDesc,Member1,Member2,Member3,ExtHero1\n1,\u5c71,A,101,0,101,102\n");
    addHero(101);
    addHero(101);
    openTag(1);
    EXPECT_TRUE(isLit("hero_0") && !isLit("hero_2"));
    EXPECT_FALSE(isShown("hero_1") || isShown("layout_hero_1") || isShown("bar_2") || isShown("layout_bar_hero_1"));
    EXPECT_EQ(text("fnt_tag") + "," + text("fnt_tag2"), "\u5c71,");
}

TEST_F(TagTest, TheHigherLevelGivesTheCapsAndTheOwnTheScore)
{
    PlayerProcessor::sharedPlayerProcessor()->follower = { .secondLevel = 7, .ownLevel = 5, .score = 1750 };
    openTag(1);
    EXPECT_EQ(text("txt_hero_max_grade") + " " + text("txt_tag_score"), "Divine +1 1750/7000");
    // 1750 of 7000 is a quarter.
    EXPECT_FLOAT_EQ(percent("bar_tag_score"), 25);
    EXPECT_EQ(find("fnt_tag_level_right")->getColor(), kPureGreen);
    EXPECT_EQ(find("fnt_tag_level_left")->getColor(), kPureWhite);
}

TEST_F(TagTest, AFlickRunsOnSlowsDownAndStopsAtTheEnds)
{
    makeTags(30);
    openTag(10);
    flick(5);
    step(2);
    EXPECT_EQ(selected(), 13); // 0.6 under the finger, 1.75 slowing to 2, and the rest of that step
    EXPECT_TRUE(isAtRest());
    flick(-1);
    step(1);
    EXPECT_EQ(selected(), 12);
    // Both flicks would run past the end. The time is short because the drum has to stop at tag 30
    // or 1 at once, not after slowing down.
    for (const auto& [tag, speed] : { std::pair(29, 8.f), { 2, -8.f } }) {
        openTag(tag);
        flick(speed);
        step(0.3);
        EXPECT_EQ(selected(), speed > 0 ? 30 : 1);
        EXPECT_TRUE(isAtRest());
    }
}

TEST_F(TagTest, ARollEndsOnItsTagUnderAFingerWhichThenDragsOn)
{
    makeTags(30);
    openTag(10);
    // Slot 4 shows the selected tag, so slot 7 is three further on: 10 becomes 13. After 0.1 s the
    // roll is still under way when the finger comes down on it.
    tap("node_tag_7");
    step(0.1);
    const engine::Vec2 finger = middleOf("touch");
    touchDown(finger);
    step(1);
    EXPECT_EQ(selected(), 13);
    EXPECT_TRUE(isAtRest());
    moveTo(finger + engine::Vec2 { 0, -80 });
    // The finger keeps still for half a second before it lifts, so this release is no flick and
    // the drum settles on a near tag.
    step(0.5);
    EXPECT_FALSE(isAtRest());
    up(finger + engine::Vec2 { 0, -80 });
    step(0.5);
    EXPECT_EQ(selected(), 12);
}

} // namespace
