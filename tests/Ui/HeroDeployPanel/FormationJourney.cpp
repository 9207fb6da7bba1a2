/*
 * Plays through the formation panel on a client that works against a sample server, and compares
 * what the screen shows with what was saved. Helpers turn cell numbers and hero names into taps
 * and drags, so that a test reads as a player's moves. The steps within a test build on one
 * another: a strength or a name read early is the measure for a later check. The last test also
 * looks behind the screen and compares the client's group records with those of the server.
 */
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/Screen.h"
#include "sample/server/Heroes.h"
#include "sample/server/Marches.h"
#include "tests/support/Journey.h"

struct FormationJourney : Journey {
    static std::string cell(int number) { return "deployItem_" + std::to_string(number); }
    std::string nameAt(int number) const
    {
        // An empty cell shows no name label, so that is asked first; the empty string then stands
        // for "nobody" and can be compared like a name.
        return isShown(cell(number) + ",txt_name") ? text(cell(number) + ",txt_name") : "";
    }
    void place(const std::string& name, int number)
    {
        drag(middleOf("list_heros,=" + name), middleOf(cell(number) + ",accepter"));
    }
    void takeOut(int number) { drag(middleOf(cell(number)), middleOf("img_title")); }
    void openFromRoster()
    {
        tap("btn_hero");
        tap("btn_deploy");
    }
    void showCountry(const std::string& entry)
    {
        tap("btn_country");
        tap(entry);
    }
    // std::size counts the closing null of the literal, so it gives 6 for "Power", which is also
    // the length of the word with the space after it: "Power 1234" leaves "1234" for stoi.
    int strength() const { return std::stoi(text("txt_team_fighting").substr(std::size("Power"))); }
};

TEST_F(FormationJourney, HeroesAreDraggedAndNoRestoresTheTeam)
{
    openFromRoster();
    const int atFirst = strength();
    tap("btn_help");
    EXPECT_TRUE(showsText("Placing heroes"));
    tap("btn_close");
    tap("btn_right");
    wait(0.3);
    EXPECT_LT(find<engine::ListView>("list_heros")->getInnerContainer()->getPositionX(), 0);
    EXPECT_TRUE(isShown("btn_left") && canTap(row("list_heros", 19)));
    showCountry("txt_country_chu");
    EXPECT_EQ(rowCount("list_heros"), 5);
    EXPECT_FALSE(isShown("btn_left") || isShown("btn_right"));

    place("Brannoc Thorn", 2);
    EXPECT_EQ(lastTip(), gameText(477));
    place("Brannoc Thorn", 1);
    EXPECT_EQ(text("txt_hero_union_0"), "Old friends of Thornvale: with Ysolde Fenn, Force +8% (not active)");
    // Read while the relation is still not active, so that the later comparison shows the bonus
    // itself and not just another hero's presence.
    const int alone = std::stoi(text("txt_liliang"));
    place("Ysolde Fenn", 7);
    // Dropping a hero on a taken cell swaps the two: cell 1 held Brannoc and cell 7 Ysolde, and
    // afterwards it is the other way round.
    drag(middleOf(cell(1)), middleOf(cell(7) + ",accepter"));
    EXPECT_EQ(nameAt(1) + ", " + nameAt(7), "Ysolde Fenn, Brannoc Thorn");
    EXPECT_EQ(text("txt_hero_union_0"), "Old friends of Thornvale: with Ysolde Fenn, Force +8%");
    EXPECT_GT(std::stoi(text("txt_liliang")), alone);
    const int ofFive = strength();
    takeOut(1);
    EXPECT_EQ(nameAt(1), "");
    EXPECT_LT(strength(), ofFive);

    // Closing a changed team raises a question, and the refusal must bring back the team from
    // before the first drag. Both the strength read at the start and the count of request 10 prove
    // that nothing was saved on the way.
    tap("btn_close");
    tap("btn_cancel");
    tap("btn_deploy");
    EXPECT_EQ(nameAt(1), "Mira Dunn");
    EXPECT_EQ(strength(), atFirst);
    EXPECT_EQ(sentCount(10), 0);
}

TEST_F(FormationJourney, AGroupBecomesTheTeamAndTheRosterMarksIt)
{
    openFromRoster();
    tap("btn_team");
    tap("list_teamgroup,=Ash");
    EXPECT_EQ(nameAt(3), "Tamsin Reed");
    takeOut(3);
    EXPECT_EQ(lastTip(), gameText(121));
    tap("btn_quick_deploy");
    EXPECT_EQ(findOpenPanel<UiHeroDeployPanel>()->getDeployHeroesCount(), 5);
    tap("btn_team_2");
    tap("btn_teamCon");
    EXPECT_FALSE(isOpen(kUiHeroDeployPanel));
    EXPECT_EQ(countShown("img_deploy"), 1);
    EXPECT_TRUE(isShown("listView,=Brannoc Thorn,img_deploy"));

    // A new client has no memory of the panel, so the hero in cell 3 can come only from what was
    // saved.
    restartClient();
    openFromRoster();
    EXPECT_EQ(nameAt(3), "Brannoc Thorn");
}

TEST_F(FormationJourney, AGroupIsRenamedAndMarchesWithItsNewHeroes)
{
    constexpr int kAlden = 1, kMira = 4, kEirik = 16;
    tap("btn_deploy");
    tap(row("list_deploys", 1, "btn_edit"));
    tap("btn_help");
    EXPECT_TRUE(showsText("Saved teams"));
    tap("btn_close");
    tap("btn_rename_team_name");
    type("edit_name", "Bear");
    tap("btn_confirm");
    EXPECT_EQ(text("txt_current_team_name"), "Bear");
    EXPECT_EQ(text("node_smallCard,txt_team_name"), "Bear");
    showCountry("txt_country_yan");
    place("Eirik Frost", 3); // in Mira's place
    showCountry("txt_country_qi");
    place("Alden Marsh", 1); // of the first group
    tap("btn_close");
    tap("btn_sure");
    EXPECT_FALSE(isOpen(kUiHeroDeployPanel));

    HeroProcessor& heroes = *HeroProcessor::sharedHeroProcessor();
    // Groups are stored at their id minus one: the row with index 1 in the list is group 2, whose
    // record is groups[1].
    EXPECT_STREQ(heroes.heroGroupList.groups[1].name, "Bear") << "the saved copy had the old name";
    EXPECT_EQ(heroes.heroGroupList.groups[0].count, 2);
    EXPECT_EQ(heroes.getHeroGroupId(kAlden), 2);
    EXPECT_EQ(heroes.getHeroGroupId(kEirik), 2);
    EXPECT_EQ(heroes.getHeroEntryById(kMira)->state, kHeroFree);
    // A marching troop carries its own copy of the heroes, so saving a group has to change the
    // troop as well, here also the first group, which lost Alden.
    for (const CountryEncampInfo& troop : player().find<sample::Marches>()->getGroups())
        EXPECT_EQ(troop.heroCount, player().find<sample::Heroes>()->getSavedGroups()[troop.groupId - 1].count);
}
