/*
 * Tests the small card on its own, made as a cell without the hero window. It can be filled from a
 * hero id, a mercenary key or bare values, and the tests show which of these a later refresh goes
 * back to. The records are put into the shared processors before the card is told to draw them.
 */
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"
#include "tests/support/UiTest.h"

namespace {

struct SmallCardTest : UiTest {
    std::string face() const { return text("txt_name") + " " + text("txt_level") + " " + text("txt_fight"); }

    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    UiHeroOperateSmallCard& card = *makeCell<UiHeroOperateSmallCard>();
};

TEST_F(SmallCardTest, DrawsAHeroAMercenaryOrAType)
{
    heroes.heroList.append(
        { .heroId = 1, .heroType = 201, .grade = 14, .level = 90, .tactic = 8, .totalFighting = 5000 });
    CountryWarProcessor::sharedCountryWarProcessor()->mercenaries.append(
        { .key = 7, .heroType = 101, .grade = 1, .level = 44, .fighting = 800 });
    card.setHeroID(1);
    EXPECT_EQ(face(), "Brannoc Thorn 90 5000");
    EXPECT_EQ(picture("img_frame"), "commonHero/KPLB_Ka_SFrame_Jin.png");
    EXPECT_EQ(picture("img_quality_3"), "commonHero/KPLB_Ka_Frame_JinBian4.png");
    EXPECT_FALSE(isShown("img_quality_0"));
    EXPECT_EQ(picture("img_tactic"), "common_ext/Icon_Hero_Tag_Tou.png");

    // Drawn from bare values, with 33 as the fight and 2 as the level. They do not replace hero 1
    // as the card's source, so refresh() brings him back.
    card.setHeroTypeParam(102, 33, 2, 1, 0);
    EXPECT_EQ(face(), "Sela Wynn 2 33");
    EXPECT_FALSE(isShown("img_tactic"));
    card.refresh();
    EXPECT_EQ(face(), "Brannoc Thorn 90 5000");

    card.setMercenarykeyID(7);
    EXPECT_EQ(card.getHeroID(), -1);
    EXPECT_FALSE(isShown("img_tactic"));
    // No hero has id 99, so mercenary 7 still fills the card.
    card.setHeroID(99);
    card.refreshByParam(0, 1, 1, 1, 1);
    EXPECT_EQ(face(), "Alden Marsh 44 800");
}

TEST_F(SmallCardTest, NamesTheGroupUnlessTheHeroIsLent)
{
    heroes.heroList.append({ .heroId = 1, .heroType = 201, .grade = 1, .level = 1 });
    card.setHeroID(1);
    EXPECT_FALSE(isShown("img_bg_deploy"));
    // Group 2 stands at index 1.
    heroes.heroGroupList.groups[1] = { .groupId = 2, .name = "Riders", .heroIds = { 1 }, .count = 1 };
    CountryEncampInfo troop {};
    troop.encampId = 9;
    troop.groupId = 2;
    troop.heroCount = troop.heroes[0].heroId = 1;
    CountryWarProcessor::sharedCountryWarProcessor()->ownTroopGroups.append(troop);
    card.refresh();
    EXPECT_TRUE(isShown("img_bg_deploy"));
    EXPECT_EQ(text("txt_team_name"), "Riders");
    // A support id outweighs the group, so the fixed text replaces "Riders".
    heroes.getHeroEntryById(1)->supportId = 4;
    card.refresh();
    EXPECT_EQ(text("txt_team_name"), gameText(1478));
}

TEST_F(SmallCardTest, AnEffectPlaysOnce)
{
    for (const auto play : { &UiHeroOperateSmallCard::playLvlupEffect, &UiHeroOperateSmallCard::playadvanceEffect,
             &UiHeroOperateSmallCard::playSoulEffect }) {
        (card.*play)();
        step(0.4);
        // All three effects use this widget. It must be gone 1.2 seconds after the start, or the
        // next round could find it without having started it.
        EXPECT_TRUE(isShown("lvlupeffect"));
        step(0.8);
        EXPECT_FALSE(isShown("lvlupeffect"));
    }
}

} // namespace
