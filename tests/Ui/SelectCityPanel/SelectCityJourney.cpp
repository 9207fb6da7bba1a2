/*
 * Drives the city selection panels by touch and checks the tips, the markers and the panels that
 * are open afterwards. The first test calls the scrolling rule by itself. Of the two journeys, one
 * opens its panel directly for a trade and the other comes from the world map. A distant city has
 * no marker until the view is near it, so steerTo has to come before tapMarker there.
 */
#include "Game/Framework/UiPanels.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/SelectCityPanel/Kinds.h"
#include "Game/Ui/SelectCityPanel/UiCountryWarSelectCityItem.h"
#include "Game/Ui/SelectCityPanel/UiCountryWarSelectCityPanel.h"
#include "Game/Ui/SelectCityPanel/UiNormalSelectCityPanel.h"
#include "Game/Ui/TradePanel/Kinds.h"
#include "engine/widget/Text.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

struct SelectCityJourney : WorldMapJourney {
    static constexpr int kAshford = 103, kMosscombe = 116, kFarCapital = 501;

    void steerTo(int cityId)
    {
        // Turns a world position into the same fraction of the minimap's area, taking the world as
        // 12792 by 9408. A city at x 6396 is tapped halfway across.
        const engine::Node* area = find("minimap,layout_touch");
        const engine::Vec2 place = cityAt(cityId);
        const engine::Size size = area->getContentSize();
        tap(area->toWorldSpace({ place.x / 12792 * size.width, place.y / 9408 * size.height }));
        wait(0.5);
    }
    void tapMarker(int cityId) { tap(formatted("city_%d,layout_touch", cityId)); }
};

TEST(CityMapTest, ACityIsCentredAsFarAsTheEdgesAllow)
{
    // World positions shrink by 0.44 before the window is centred on them: 5000, 2500 gives 500 -
    // 2200 = -1700 and 300 - 1100 = -800. The other cases reach an edge, as 300 - 3960 stops at
    // 600 - 4000 = -3400. The half pixel of the content's width is dropped, so the last case ends
    // at -4000.
    const struct {
        engine::Vec2 world, offset;
    } cases[] = { { { 0, 0 }, { 0, 0 } }, { { 5000, 2500 }, { -1700, -800 } }, { { 100, 9000 }, { 0, -3400 } },
        { { 20000, 500 }, { -4000, 0 } } };
    for (const auto& [world, offset] : cases)
        EXPECT_LT(centringOffset(world, { 1000, 600 }, { 5000.5f, 4000 }).distance(offset), 0.01f) << world.x;
}

TEST_F(SelectCityJourney, ACityOfTheOwnAreaIsPickedForTheTrade)
{
    const auto* panel = openPanel(&UiNormalSelectCityPanel::setSelectCityType, 1);
    wait(0.5);
    look("trade");
    EXPECT_EQ(text("fnt_title"), gameText(898));
    ASSERT_TRUE(panel->findMarker(kCapital));
    EXPECT_FALSE(panel->findMarker(kFarCapital));
    const engine::Vec2 frame = find("view_frame")->getPosition();
    drag(engine::Vec2 { 900, 400 }, engine::Vec2 { 500, 400 });
    EXPECT_GT(find("view_frame")->getPositionX(), frame.x);

    steerTo(kFarCapital);
    EXPECT_FALSE(panel->findMarker(kCapital));
    tapMarker(kFarCapital);
    // The far capital can be reached and tapped, but the trade refuses it, and the panel has to
    // stay open for the next steering.
    EXPECT_EQ(lastTip(), gameText(965));
    steerTo(kCapital);
    tapMarker(kCapital);
    EXPECT_FALSE(isOpen(kUiNormalSelectCityPanel));
    EXPECT_TRUE(isOpen(kUiTradeMainPanel));
    EXPECT_EQ(text("fnt_city"), findConfig<CityConfig>(kCapital)->name);
    tap("btn_city");
    EXPECT_TRUE(isOpen(kUiNormalSelectCityPanel));
}

TEST_F(SelectCityJourney, TheArrowLeadsBackToTheDestinationAndNoCityHasStores)
{
    enterMap();
    tapCity(kAshford);
    tap("btn_view_encamp");
    tap("btn_dispatch_resource");
    const auto* panel = findOpenPanel<UiCountryWarSelectCityPanel>();
    ASSERT_TRUE(panel);
    EXPECT_TRUE(isShown("city_103,img_flag_src"));
    EXPECT_FALSE(isShown("img_dest_arrow"));
    tapMarker(kAshford);
    EXPECT_EQ(lastTip(), gameText(890));
    const std::vector<int> way = panel->getWay(kCapital);
    ASSERT_GE(way.size(), 2u);
    const engine::Node* road = find("road:100_101");
    EXPECT_NEAR(road->getContentSize().width, 0.44f * cityAt(100).distance(cityAt(101)), 1);
    // The way ends at the city the goods leave from, and its front is not the city that was asked
    // for.
    EXPECT_EQ(way.back(), kAshford);
    EXPECT_NE(way.front(), kCapital);

    steerTo(kFarCapital);
    tapMarker(kFarCapital);
    EXPECT_EQ(lastTip(), gameText(623));
    EXPECT_TRUE(isShown("img_dest_arrow"));
    EXPECT_NEAR(find("img_dest_arrow")->getRotation(), -60, 25) << "to the north-west";
    tap("btn_dest_city");
    EXPECT_FALSE(isShown("img_dest_arrow"));
    EXPECT_EQ(text("city_116,txt_city_res_status"), gameText(884));
    tapMarker(kMosscombe);
    EXPECT_EQ(lastTip(), gameText(888));

    auto* cityRow = makeComponent<UiCountryWarSelectCityListItem>();
    cityRow->refreshUi(kAshford);
    EXPECT_EQ(cityRow->find<engine::Text>("txt_city_name")->getString(), "[Ashford]");
}

} // namespace
