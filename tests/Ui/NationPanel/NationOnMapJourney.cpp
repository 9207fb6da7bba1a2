/*
 * Follows the nation's affairs between the world map and its panels: from a city to its officials
 * or to a new target, and from a change of country back to the troops, raids and convoys on the
 * map. The tests enter the map first, since its windows and troops are what they start from.
 * Targets, marches and groups are kept in shared client records, so a test can change them on one
 * side and look at the other.
 */
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "sample/server/Marches.h"
#include "sample/server/Nation.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

using NationOnMapJourney = WorldMapJourney;

TEST_F(NationOnMapJourney, ACityLeadsToTheOfficialsOfItsCanton)
{
    static constexpr int kSwanfield = 109; // of Ashford, the second canton
    enterMap();
    tapCity(kSwanfield);
    tap("layout_city_official");
    EXPECT_EQ(text(row("listview", 2, "fnt_city")), "Ashford");
    EXPECT_TRUE(canTap(row("listview", 2, "item_0,touch")));
    // The same height at which the nation's own test finds a canton that was scrolled to the top.
    EXPECT_NEAR(middleOf(row("listview", 2)).y, 309, 2);
    // Closes the officials and then the window of the city beneath them, so that the map can be
    // tapped again.
    tap("btn_close");
    tap("btn_close");

    tapCity(kCapital);
    tap("btn_lord");
    EXPECT_EQ(text(row("listview", 0, "item_0,txt_name")), "Wilma Oak");
}

TEST_F(NationOnMapJourney, ATargetThatIsSetFromItsCityJoinsTheMapsTargets)
{
    sample::givePost(player(), kGeneral);
    enterMap();
    // A reference to the live slots: slot 0 gives the city to start from, and slot 2 is read at
    // the end, after it was filled.
    const auto& targets = GuildProcessor::sharedGuildProcessor()->strategy.units;
    tapCity(targets[0].cityId);
    tap("layout_country_strategy");
    tap("target_2,btn_set");
    tap("btn_tab_6");
    const std::string city = text(row("listItems", 0, "item_0,txt_city"));
    tap(row("listItems", 0, "item_0,touch"));
    // The chosen city has to survive the pause, since the button confirms it afterwards.
    skip(30); // in another app
    tap("btn_ok");
    EXPECT_EQ(text("target_2,txt_dest"), city);
    closeWindows();
    look();
    // The map learns of the new target without being entered again.
    EXPECT_TRUE(map().isShowCityStrategyTarget(targets[2].cityId));
}

TEST_F(NationOnMapJourney, WhoChangesHisCountryThereSeesFriendAndFoeAnew)
{
    static constexpr int kOwn = 1, kNew = 2;
    enterMap();
    const auto ofNewCountry
        = std::ranges::find_if(war().marches, [](const MovementGroup& march) { return march.camp == kNew; });
    // Ends the test here when no such march exists, because the iterator is dereferenced next.
    ASSERT_NE(ofNewCountry, war().marches.end());
    // The id is kept instead of the iterator, and the troop is looked up anew at each question, so
    // nothing depends on a list that may change with the country.
    const int id = ofNewCountry->movementId;
    const auto shows = [id](const char* marker) {
        return CountryWarMapTroopManager::getInstance()->getTroop(id)->findByName(marker)->isVisible();
    };
    ASSERT_EQ(player().role.camp, kOwn);
    EXPECT_TRUE(shows("img_enemy"));
    player().send(S2CCampChanged { .result = 0, .camp = kNew });
    look();
    EXPECT_TRUE(shows("img_sameCamp"));
    EXPECT_EQ(picture("img_camp"), g_CountryWarCampFlagsMid[kNew]);
}

TEST_F(NationOnMapJourney, NeitherARaidNorHisConvoyGroupFollowsHimAbroad)
{
    enterMap();
    // All his groups camp in the capital before the raid is provoked.
    sample::Marches& marches = *player().find<sample::Marches>();
    for (const CountryEncampInfo& group : marches.getGroups())
        marches.encamp(group.groupId, kCapital);
    tap("btn_convoying");
    tap("btn_convoy_team_list");
    tap(row("list_items", 0, "btn_op"));
    closeWindows();
    ASSERT_GT(convoys().ownGroup.groupId, 0);
    sample::Life& life = player().find<sample::Cities>()->life;
    // Raids come while life is lively. It is on for just the time one raid needs and then off, so
    // the count stays at one until he leaves.
    life = sample::Life::Lively;
    skip(sample::Marches::kSecondsToRaid);
    life = sample::Life::Still;
    const auto countRaided = [] { return std::ranges::count(war().ownTroopGroups, 1, &CountryEncampInfo::fightFlag); };
    ASSERT_EQ(countRaided(), 1);

    ::player().requestSelectCamp(2);
    look();
    ASSERT_EQ(player().role.camp, 2);
    EXPECT_EQ(countRaided(), 0) << "by his new countrymen";
    // A groupId of 0 means that he has no convoy group; the check before the change made sure that
    // he had one.
    EXPECT_EQ(convoys().ownGroup.groupId, 0);
}
