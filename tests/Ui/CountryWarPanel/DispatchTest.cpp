/*
 * Rules and row widgets of the dispatch windows, tried one at a time without the map. The first
 * two tests feed tables of cases to sortGroups and actionsOn. The last two take rows from their
 * pool and set heroes on cells, where a row or cell that was given back or cleared must show
 * nothing of its former use.
 */
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/CountryWarPanel/DispatchRules.h"
#include "Game/Ui/CountryWarPanel/SelectCityHeroCells.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMoveHeroListItem.h"
#include "tests/support/UiTest.h"

#include <set>

namespace {

using DispatchTest = UiTest;

TEST_F(DispatchTest, TheThreeOrders)
{
    const auto group = [](int groupId, int cityId, int fighting, int force) {
        return OfferedGroup { { .groupId = groupId,
            .cityId = cityId,
            .fighting = fighting,
            .heroCount = 1,
            .heroes = { { .actionForce = force } } } };
    };
    // City 9 has no distance. The coin order thus gives 3 (30), then 2 and 4 (90 each), then 1.
    const CityDistanceInfo distances[] = { { 7, 90 }, { 8, 30 } };
    const struct {
        GroupOrder order;
        std::vector<int> groupIds;
    } cases[] = {
        { kFightOrder, { 2, 4, 1, 3 } }, { kCoinOrder, { 3, 2, 4, 1 } }, // a city without a distance comes last
        { kStrengthOrder, { 3, 1, 2, 4 } }, // up to 10 all are equal
    };
    for (const auto& [order, groupIds] : cases) {
        // The groups start in descending ids, so the result shows that the id settles ties: at
        // strengths 4, 10 and 9 the strength order gives 1, 2, 4, after group 3 with its 12.
        std::vector groups { group(4, 7, 500, 9), group(3, 8, 100, 12), group(2, 7, 900, 10), group(1, 9, 300, 4) };
        sortGroups(groups, order, distances);
        std::vector<int> sorted;
        sorted.reserve(groups.size());
        for (const OfferedGroup& offered : groups)
            sorted.push_back(offered.record.groupId);
        EXPECT_EQ(sorted, groupIds) << order;
    }
}

TEST_F(DispatchTest, WhatMayBeDoneAboutAMarch)
{
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
    // An owner of 5 is thus the player himself, an owner of 6 is an ally in camp 1 and an enemy in
    // camp 2. A march of kind 1 offers nothing in either of its cases.
    player.role.playerId = 5;
    player.role.camp = player.attributes.camp = 1;
    const struct {
        int kind, owner, camp, isFighting;
        MarchActions actions;
    } cases[] = { { 0, 5, 1, 0, MarchActions::Own }, { 0, 5, 1, 1, MarchActions::Join },
        { 0, 6, 1, 0, MarchActions::None }, { 0, 6, 1, 1, MarchActions::Watch }, { 0, 6, 2, 0, MarchActions::Attack },
        { 0, 6, 2, 1, MarchActions::Watch }, { 1, 5, 1, 0, MarchActions::None }, { 1, 6, 2, 1, MarchActions::None } };
    for (const auto& [kind, owner, camp, isFighting, actions] : cases)
        EXPECT_EQ(actionsOn({ .kind = kind, .ownerId = owner, .camp = camp, .isFighting = isFighting }), actions)
            << kind << owner << camp << isFighting;
}

TEST_F(DispatchTest, ThePoolOfRowsGrowsAndHandsOutWhatCameBack)
{
    auto* pool = UiCountryWarMoveHeroListItemCache::getInstance();
    std::set<UiCountryWarMoveHeroListItem*> rows;
    for (int i = 0; i < 7; ++i)
        rows.insert(pool->fetchItem());
    EXPECT_EQ(rows.size(), 7u);
    UiCountryWarMoveHeroListItem* row = *rows.begin();
    // Hidden before it goes back, so the pool has to make it visible when it hands it out again.
    row->setVisible(false);
    pool->giveBackItem(row);
    pool->giveBackItem(nullptr);
    EXPECT_EQ(pool->fetchItem(), row);
    EXPECT_TRUE(row->isVisible());
    // The pool is a single instance that would otherwise carry its rows into the next test.
    UiCountryWarMoveHeroListItemCache::purgeInstance();
}

TEST_F(DispatchTest, ThePickersCellsDrawAHeroAndHisState)
{
    HeroProcessor::sharedHeroProcessor()->heroList.append(
        { .heroId = 3, .heroType = 101, .grade = 1, .level = 17, .state = kHeroGathering, .actionForce = 4 });
    auto* preview = makeCell<UiCountryWarSelectCityHeroPreviewItem>();
    preview->setHeroID(3);
    EXPECT_EQ(picture("img_country_state"), "common/TY_Icon_Hero_State_CaiJi.png");
    preview->clear();
    EXPECT_FALSE(isShown("node_visual"));

    auto* row = makeComponent<UiCountryWarSelectCityHerosHeroListItem>();
    UiCountryWarSelectCityHerosHeroSingleItem* cell = row->cells[2];
    cell->setHeroID(3);
    cell->refresh();
    // The strength pictures count from 0: with 4 points, number 3 is the last one shown.
    EXPECT_TRUE(cell->getBoundNode()->findByName("img_strength_3")->isVisible());
    EXPECT_FALSE(cell->getBoundNode()->findByName("img_strength_4")->isVisible());
    row->onClose();
    EXPECT_EQ(cell->getHeroID(), -1);
}

} // namespace
