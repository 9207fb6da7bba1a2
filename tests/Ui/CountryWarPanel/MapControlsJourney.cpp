/*
 * Journeys over the war map's screen: its bars and buttons, gestures, the things drawn on the map,
 * and the two small maps. A test enters the map, taps or drags as a player would, and reads the
 * widgets, the camera and the requests that were sent. The helpers turn places of the world into
 * points on the screen and back, since the camera and the frame on a small map have to agree.
 * Where taps can't bring about a state, the records or the sample server are changed directly.
 */
#include "Game/Data/AttributeUtils.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Ui/BattleArrayPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarBandit.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMiddleMapCityItem.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMiddleMapPanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarResource.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroListPanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/RankingPanel/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/VersusPanel/Kinds.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "engine/base/Utf8.h"
#include "engine/draw/ClippingNode.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/TextInputs.h"
#include "host/Screen.h"
#include "sample/server/Guides.h"
#include "sample/server/Heroes.h"
#include "sample/server/Marches.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

using engine::Node;
using engine::Vec2;

namespace {

constexpr Vec2 kOpenLand { 700, 330 }; // no control lies there
constexpr int kRequestCity = 119, kRequestResource = 261, kRequestBandits = 269, kRequestSetGuide = 168;
constexpr int kRequestCommand = 61;
constexpr int kSpringden = 231; // a city far from the world's edges

struct MapControlsJourney : WorldMapJourney {
    // Gives 0 if no city matches. The filter is a plain function pointer, so a lambda given to it
    // can capture nothing.
    static int findCity(bool (*matches)(const CountryCity&))
    {
        const CountryCity* city = std::ranges::find_if(war().cities, matches);
        return city == war().cities.end() ? 0 : city->cityId;
    }
    static int findFoughtCity()
    {
        return findCity([](const CountryCity& city) { return city.warState == 1; });
    }
    Node* widgetOf(int cityId)
    {
        lookAt(cityAt(cityId));
        return map().getCountryWarCity(cityId);
    }
    /// What a city's digits read.
    static std::string safeTimeOf(Node* city)
    {
        // A hidden image adds no digit, so a time below one hour comes out with four digits. The
        // digit itself is the character before the four of the extension: a name that ends in
        // 7.png adds 7.
        std::string digits;
        for (int i = 0; i < 6; ++i)
            if (const auto* image = city->find<engine::ImageView>("img_safe_time_" + std::to_string(i));
                image->isVisible())
                digits += image->getPictureName()[image->getPictureName().size() - 5];
        return digits;
    }
    int opacityOf(std::string_view name) const { return find(name)->getOpacity(); }
    /// The middle of the camera's rectangle on a picture of the whole world, as a place of the world.
    Vec2 placeOfFrame(std::string_view picture, std::string_view frame) const
    {
        // The frame's corner is scaled up from picture to world, then half the view is added to
        // reach the middle. On a picture 200 wide of a world 20000 wide, a corner at 50 stands for
        // 5000; with a view of 1000 the middle lies at 5500.
        const engine::Size size = find(picture)->getContentSize(), world = map().getWorldSize();
        const engine::Size view = map().getViewRect().size;
        const Vec2 corner = find(frame)->getPosition();
        return { corner.x * world.width / size.width + view.width / 2,
            corner.y * world.height / size.height + view.height / 2 };
    }
    // The way back from placeOfFrame(): the place becomes its share of the world, then the same
    // share of the picture, and last a point on the screen that can be tapped.
    Vec2 pointOn(std::string_view picture, Vec2 place) const
    {
        const engine::Size size = find(picture)->getContentSize(), world = map().getWorldSize();
        return find(picture)->toWorldSpace(
            { place.x * size.width / world.width, place.y * size.height / world.height });
    }
    /// Where the introduction's shade lets the screen through. A stencil is no child of anything.
    engine::Rect holeInShade() const
    {
        // The clipping node has to be the holder's first child; the cast to a reference throws if
        // another kind of node stands there.
        const Node* holder = find("node_stencil");
        const Node* hole = dynamic_cast<engine::ClippingNode&>(*holder->getChildren().front()).getStencil();
        return { holder->toWorldSpace(hole->getPosition()), hole->getContentSize() };
    }
    void tapEncampedTroop(const std::function<bool(const CountryEncampMain&)>& matches);
};

// Looks for a camp that matches, has a troop on the map and leaves some spot of its touch area
// uncovered, then taps that spot. What covers a troop can move on, so it tries again after each
// second and fails after kPatience of them.
void MapControlsJourney::tapEncampedTroop(const std::function<bool(const CountryEncampMain&)>& matches)
{
    Vec2 point;
    const auto isInReach = [&] {
        // The search stops at the first camp in reach, so point keeps that camp's spot; what a
        // camp out of reach has written there is replaced on the next turn.
        return std::ranges::any_of(war().encamps, [&](const CountryEncampMain& camp) {
            Node* troop = CountryWarTocampTroopManager::getInstance()->getTroop(camp.encampId);
            Node* area = troop && matches(camp) ? troop->findByName("layout_touch") : nullptr;
            const std::optional<Vec2> spot = area ? findLoneSpot(area) : std::nullopt;
            point = spot.value_or(Vec2());
            return spot.has_value();
        });
    };
    for (int second = 0; !isInReach(); ++second, step(1)) // and at once then: others walk by
        ASSERT_LT(second, kPatience) << "no such troop is in reach";
    tap(point);
}

} // namespace

// --- In and out

TEST_F(MapControlsJourney, TheBarsAppearAfterTheFlightAndTheHomeButtonLeadsBack)
{
    // The button is tapped here by hand instead of calling enterMap(), to catch the moment when
    // the bars are still hidden.
    tap("btn_countrywar");
    ASSERT_TRUE(isInStage(kCountryWarStage));
    EXPECT_FALSE(isShown("btn_home"));
    waitForControls();
    EXPECT_TRUE(looksAt(cityAt(kCapital)));
    EXPECT_EQ(text("txt_city_count"), std::to_string(war().getHoldCityCountByCamp(1)));
    EXPECT_EQ(text("txt_score"), "120");
    EXPECT_EQ(picture("node_LT,img_camp"), "countryWar/Countrywar_Flag_Qi_Mid.png");
    EXPECT_NE(text("txt_countrywar_timer"), "");
    EXPECT_GT(find("img_country_cup_bg")->countChildren(), 1) << "the day has no schedule";

    tap("btn_mail");
    EXPECT_FALSE(isShown("btn_home"));
    tap("btn_close");
    tap("btn_home");
    EXPECT_TRUE(isInStage(kManorStage));
    EXPECT_EQ(sentCount(121), 1);
}

// Here the capital has no place to fly to; bars that waited for the arrival would leave the player
// without the way home.
TEST_F(MapControlsJourney, TheBarsAppearAlsoWhenNoTableKnowsTheCapital)
{
    PlayerProcessor::sharedPlayerProcessor()->attributes.capitalCityId = 9999; // it came with an update of the server
    enterMap();
    EXPECT_TRUE(canTap("btn_home"));
}

TEST_F(MapControlsJourney, EachButtonOpensItsPanelAndTheControlsComeBack)
{
    enterMap();
    const std::pair<const char*, int> buttons[] = { { "btn_hero", kUiHeroListPanel }, { "btn_rank", kUiRankingPanel },
        { "btn_detail", kUiCountryWarSituationPanel }, { "btn_country", kUiNationMainPanel },
        { "btn_deploy", kUiBattleArrayPanel }, { "btn_prop", kUiMagicItemOperatePanel },
        { "btn_equip", kUiItemOperatePanel }, { "btn_mission", kUiTaskPanel }, { "btn_guild", kUiGuildPanel },
        { "layout_coin_add", kUiResourceMultiGainPanel }, { "layout_gold_add", kUiShopPanel },
        { "layout_touch_middle_map", kUiCountryWarMiddleMapPanel } };
    // A panel may ask for music of its own; after closing, the map's must be the requested one
    // again.
    const int music = SoundManager::getInstance()->getRequestedMusic();
    for (const auto& [button, kind] : buttons) {
        SCOPED_TRACE(button);
        tap(button);
        ASSERT_TRUE(isOpen(kind));
        tap("btn_close");
        ASSERT_TRUE(canTap("btn_home"));
        EXPECT_EQ(SoundManager::getInstance()->getRequestedMusic(), music);
    }

    // One tap answers all the requests for help that the number shows, and the button goes away
    // with them.
    EXPECT_EQ(text("txt_help_num"), std::to_string(GuildProcessor::sharedGuildProcessor()->helpCount));
    tap("btn_help_info");
    EXPECT_EQ(GuildProcessor::sharedGuildProcessor()->helpCount, 0);
    EXPECT_FALSE(isShown("btn_help_info"));
}

TEST_F(MapControlsJourney, TheCommandBoxSendsWhatItCannotDoItself)
{
    enterMap();
    const auto run = [this](const char* command) {
        find<engine::EditBox>("edit_gm")->setString(command);
        find<engine::Widget>("btn_gm")->dispatchWigetClickEvent(); // the box is hidden
        wait(1);
    };
    // An empty command and a goto with a number are dealt with by the client; the count of 0 below
    // covers both. A goto without a number goes to the server, and country does both: it opens the
    // panel and is sent too.
    run("");
    run("goto(501)");
    EXPECT_TRUE(looksAt(cityAt(501)));
    EXPECT_EQ(sentCount(kRequestCommand), 0);
    run("goto(home)");
    EXPECT_EQ(engine::fieldText(sent<RequestGMCommand>().command), "goto(home)");
    run("country");
    EXPECT_TRUE(isOpen(kUiNationMainPanel));
    EXPECT_EQ(engine::fieldText(sent<RequestGMCommand>().command), "country");
}

TEST_F(MapControlsJourney, TheBackKeyAsksWhetherToLeaveTheGameAndClosesNoPanel)
{
    QuickSDKManager::getInstance(); // as the login panel does
    enterMap();
    tap("btn_mail");
    pressBack();
    EXPECT_TRUE(isOpen(kUiMessageBoxPanel));
    EXPECT_TRUE(isOpen(kUiMailPanel));
}

TEST_F(MapControlsJourney, TheWarIsInTheStateThatItsScheduleNames)
{
    enterMap();
    std::vector<CountryTimeConfig*> rows;
    AttributeUtils::calculateCountryStateTime(rows);
    const auto now = [] { return User::sharedUser()->getServerTime(); };
    // The first row that starts after now; the one before it is the state in force. The search
    // needs the rows sorted by trigerSeconds, and the ASSERT keeps next[-1] and *next inside the
    // list.
    const auto next = std::ranges::upper_bound(rows, now(), {}, &CountryTimeConfig::trigerSeconds);
    ASSERT_TRUE(next != rows.begin() && next != rows.end());
    EXPECT_EQ(text("fnt_countrywar_title"), next[-1]->actionName);
    skip((*next)->trigerSeconds - now() + 2);
    EXPECT_EQ(text("fnt_countrywar_title"), (*next)->actionName);
    // With equal names the two checks above could pass without any change of state.
    EXPECT_NE(next[-1]->actionName, (*next)->actionName);
}

TEST_F(MapControlsJourney, TheIntroductionPlaysOnTheFirstVisitOnly)
{
    // Zeros mark the guides as not yet seen. They are set on the server, and the client has to
    // start again to receive them.
    std::ranges::fill(player().find<sample::Guides>()->guide.dynamicGuides, 0);
    restartClient();
    enterMap();
    EXPECT_FALSE(canTap("btn_home"));
    tap(kOpenLand); // the welcome goes on by itself, and not sooner
    EXPECT_TRUE(isShown("txt_tour_welcome"));
    EXPECT_FALSE(holeInShade().containsPoint(middleOf("minimap,map")));
    waitUntil([this] { return isShown("img_tour_map"); });
    EXPECT_TRUE(holeInShade().containsPoint(middleOf("minimap,map")));
    tap(kOpenLand);
    EXPECT_TRUE(isShown("img_tour_troops"));
    EXPECT_TRUE(holeInShade().containsPoint(middleOf("listItems")));
    const Vec2 hole = holeInShade().origin;
    // The hole is meant to sit on the highlight while that is animated. A push by hand stands in
    // for the animation: 50 to the left must take the hole along by the same 50.
    Node* highlight = find("img_kuang_animation_troops_loop");
    highlight->setPositionX(highlight->getPositionX() - 50);
    step(0.1);
    EXPECT_NEAR(holeInShade().origin.x, hole.x - 50, 0.01) << "it follows what it shows";
    tap(kOpenLand);
    // The step after the troops sends nothing yet; the visit is recorded with the last tap, and
    // once.
    EXPECT_EQ(sentCount(kRequestSetGuide), 0);
    tap(kOpenLand);
    EXPECT_EQ(sentCount(kRequestSetGuide), 1);

    tap("btn_home");
    restartClient();
    enterMap();
    EXPECT_TRUE(canTap("btn_home"));
}

TEST_F(MapControlsJourney, TheVersusMapHasItsClockAndScoresAndLeavesTheWorldAsItWas)
{
    enterMap();
    const int points = war().resourcePoints.getCount();
    tap("btn_home");
    enterVersusMap();
    EXPECT_EQ(text("txt_score_hegemony"), "0");
    EXPECT_EQ(text("txt_score_hegemony_level"), "2");
    const std::string clock = text("country_war_stage_hegemony,Text_1");
    EXPECT_TRUE(clock.ends_with("30:00")) << clock;
    wait(1);
    EXPECT_NE(text("country_war_stage_hegemony,Text_1"), clock);
    // Five taps on one and the same item take five awards; after them it is no longer shown, which
    // the list of absent controls below relies on.
    for (int finished = 0; finished < 5; ++finished) // tasks whose awards he can take here too
        tap("node_peerage_task_guide_item,layout_touch_func");
    EXPECT_EQ(std::ranges::count(nations().peerageTasks, 1, &PeerageTaskEntry::state), 5);
    for (const char* absent : { "btn_home", "btn_middle_map", "node_btn_gather", "txt_countrywar_timer",
             "layout_barbarian", "node_peerage_task_guide_item" })
        EXPECT_FALSE(isShown(absent)) << absent;
    tap("btn_detail");
    EXPECT_TRUE(isOpen(kUiVersusCombatPanel));
    closeWindows();

    tap("btn_home_Versus");
    EXPECT_TRUE(isInStage(kManorStage));
    EXPECT_EQ(PlayerProcessor::sharedPlayerProcessor()->role.camp, 1);
    enterMap();
    EXPECT_EQ(war().resourcePoints.getCount(), points);
    for (const char* busy : { "btn_gathering", "btn_defending", "btn_tocamping", "btn_battleing" })
        EXPECT_TRUE(isShown(busy)) << busy;
}

// --- Fingers

TEST_F(MapControlsJourney, ADragFadesTheBarsAndMovesTheMapWithoutOpeningACity)
{
    enterMap();
    // The finger starts on the capital's button. Thirty steps of 6 take it 180 to the left, so the
    // map has moved and lifting the finger must not count as a tap on the city.
    const Vec2 camera = map().getCameraPosition();
    Vec2 finger = screen::middleOf(screen::areaOf(map().getCountryWarCityButton(kCapital)));
    touchDown(finger);
    for (int frame = 0; frame < 30; ++frame) {
        moveTo(finger = finger - Vec2 { 6, 0 });
        step();
    }
    EXPECT_EQ(opacityOf("layout_res"), 0);
    touchDown(kOpenLand, 1); // a second finger comes and goes: the bars must not stay half gone
    up(kOpenLand, 1);
    up(finger);
    wait(1);
    for (const char* bar : { "spr_top", "node_LT,layout", "layout_res", "node_res_types" })
        EXPECT_EQ(opacityOf(bar), 255) << bar;
    EXPECT_GT(map().getCameraPosition().x, camera.x + 100);
    EXPECT_EQ(sentCount(kRequestCity), 0);
}

TEST_F(MapControlsJourney, TwoFingersZoomOnlyWhileTheyMove)
{
    enterMap();
    const float scale = map().getCameraScale();
    pinch(kOpenLand, 2);
    wait(1);
    const float near = map().getCameraScale();
    EXPECT_GT(near, scale);

    // Two fingers that rest for half a second must leave the scale exactly as it is; a zoom driven
    // by their mere presence would creep on.
    touchDown(kOpenLand - Vec2 { 100, 0 }, 0);
    touchDown(kOpenLand + Vec2 { 100, 0 }, 1);
    step(0.5);
    EXPECT_EQ(map().getCameraScale(), near);
}

// --- What lies on the map

TEST_F(MapControlsJourney, CitiesShowWhoHoldsThemAndWhatHappensThere)
{
    enterMap();
    Node* capital = widgetOf(kCapital);
    EXPECT_EQ(screen::textOf(capital->findByName("txt_city_name")), "Sunhall");
    EXPECT_TRUE(capital->findByName("node_city_da")->isVisible());
    EXPECT_TRUE(
        capital->find<engine::ImageView>("img_flag")->getPictureName().starts_with("countryWar/Countrywar_Flag_Qi"));
    EXPECT_TRUE(capital->findByName("node_city_hero_part")->isVisible());
    EXPECT_EQ(capital->findByName("node_city_fire")->countChildren(), 0);

    // Fights are drawn in a layer of their own, tagged with the city's id, and not inside the
    // city's widget.
    const Node* fights = map().getRootNode()->findByName("map_fights");
    EXPECT_FALSE(fights->getChildByTag(kCapital));
    widgetOf(findFoughtCity());
    EXPECT_TRUE(fights->getChildByTag(findFoughtCity()));

    const int burning = findCity([](const CountryCity& city) { return city.defenseRatio < 1; });
    EXPECT_EQ(widgetOf(burning)->findByName("node_city_fire")->countChildren(), 1);

    const int safe = findCity([](const CountryCity& city) { return city.safeState == kCityProtected; });
    Node* widget = widgetOf(safe);
    const std::string time = safeTimeOf(widget);
    // Just under two hours are left: 01, then 59, then the seconds, which are running and
    // therefore not checked.
    EXPECT_TRUE(time.starts_with("0159")) << time;
    wait(1);
    EXPECT_LT(safeTimeOf(widget), time);

    // The stage's end empties the pool of animations, and the widget lives on.
    tap("btn_home");
    enterMap();
    EXPECT_EQ(widgetOf(safe)->findByName("node_protect_effect")->countChildren(), 1);
}

TEST_F(MapControlsJourney, AProtectionShowsItsHoursOnlyWhileItHasSome)
{
    enterMap();
    // 45'296 seconds are 12 hours (43'200), 34 minutes (2'040) and 56 seconds. From 3600 on the
    // hours show, and a time already past reads as 0000. Short and long times alternate, so digits
    // left over from the case before would be noticed.
    const std::pair<int, const char*> cases[]
        = { { 3599, "5959" }, { 3600, "010000" }, { -5, "0000" }, { 45'296, "123456" }, { 61, "0101" } };
    UiCountryWarCity* widget = map().getCountryWarCity(kCapital);
    CountryCity city = widget->getCityData();
    city.safeState = kCityWarned;
    for (const auto& [seconds, digits] : cases) {
        city.safeEndTime = User::sharedUser()->getServerTime() + seconds;
        widget->setCityData(city);
        EXPECT_EQ(safeTimeOf(widget), digits);
        EXPECT_EQ(widget->findByName("img_safe_time_dot_1")->isVisible(), seconds >= 3600);
    }
}

TEST_F(MapControlsJourney, ATapOnACityAPointOrBanditsOpensItsPanel)
{
    enterMap();
    tapCity(kCapital);
    EXPECT_EQ(sentCount(kRequestCity), 1);
    ASSERT_TRUE(isOpen(kUiCountryWarCityPanel));
    EXPECT_EQ(text("fnt_title"), "Sunhall");
    tap("btn_close");

    // A copy, so that the later checks compare with the values from before the taps. State 2 is a
    // point that is fought over: it has the fight animation, and its panel offers to watch.
    const ResourcePoint point = *std::ranges::find(war().resourcePoints, 2, &ResourcePoint::pointState);
    lookAt(*findPlace<ResourcePosConfig>(point.pointId));
    UiCountryWarResource* resource = map().getCoutnryResPointById(point.resourceId);
    ASSERT_TRUE(resource);
    EXPECT_EQ(resource->findByName("node_animFight")->countChildren(), 1);
    tap(resource->getTouchLWidget());
    EXPECT_EQ(sentCount(kRequestResource), 1);
    ASSERT_TRUE(isOpen(kUiCountryWarResourceCollectionPanel));
    EXPECT_EQ(text("fnt_title"), findConfig<ResourceTypeConfig>(point.resourceType)->name);
    EXPECT_TRUE(text("txt_role_name").starts_with(point.occupantName));
    EXPECT_TRUE(canTap("btn_watch"));
    tap("btn_close");

    const BanditPoint band = *std::ranges::find(war().banditPoints, 1, &BanditPoint::banditState);
    lookAt(*findPlace<BanditPosConfig>(band.pointId));
    Node* bandits = map().getCoutnryBanditPointById(band.pointId);
    ASSERT_TRUE(bandits);
    EXPECT_NEAR(bandits->find<engine::LoadingBar>("bar_status")->getPercent(), 66.7, 0.5);
    tap(bandits->findByName("layout_touch"));
    EXPECT_EQ(sentCount(kRequestBandits), 1);
    ASSERT_TRUE(isOpen(kUiCountryWarCityBanditTroopInfoPanel));
    EXPECT_EQ(text("fnt_title"), findConfig<BanditTypeConfig>(band.banditType)->name);
    EXPECT_EQ(text("txt_left_soldiers"), std::to_string(band.life) + "/" + std::to_string(band.maxLife));
}

TEST_F(MapControlsJourney, OnASlowPhoneTheMapGlidesNoLongerAndItsCitiesCanSoonBeTapped)
{
    enterMap();
    lookAt(cityAt(kCapital));
    map().setFastMove(cityAt(kSpringden));
    // Five frames of 0.4 seconds make two seconds of gliding. Steps this long could overshoot the
    // goal and swing about it, so the tolerance of the check is 0.
    for (int frame = 0; frame < 5; ++frame)
        runFrame(0.4);
    EXPECT_TRUE(looksAt(cityAt(kSpringden), 0));
    EXPECT_TRUE(map().getCountryWarCityButton(kSpringden));
}

TEST_F(MapControlsJourney, ARowOfTheTroopsKeepsItsTouchFromTheCityBehindIt)
{
    enterMap();
    const Vec2 point = middleOf(row("listItems", 1, "touch"));
    lookAt(cityAt(kSpringden));
    const Vec2 city = screen::middleOf(screen::areaOf(map().getCountryWarCityButton(kSpringden)));
    // Brings the city under the row. The gap on the screen is divided by the scale to become a way
    // in the world: at a scale of 0.5, 100 on the screen are 200 there.
    lookAt(map().getCameraPosition() + (city - point) * (1 / map().getCameraScale()));
    ASSERT_TRUE(map().getCountryWarCityButton(kSpringden)->hitTest(point));
    touchDown(point);
    // The event comes between touch and release. A list that built its rows anew would lose the
    // touched row, and the release could fall to the city behind it.
    post(kMarchesChanged); // but none of his
    up(point);
    look("row");
    EXPECT_EQ(sentCount(kRequestCity), 0);
    EXPECT_FALSE(map().isCityInScreenView(kSpringden)) << "the camera goes to the row's place";
}

TEST_F(MapControlsJourney, ARowOfTheTroopsFollowsTheNameOfItsTeam)
{
    enterMap();
    EXPECT_EQ(text(row("listItems", 3, "txt_city")), "Hawk: marching");
    heroBag().requestHeroGroupChangeName(3, "Falcon");
    look();
    post(kMarchesChanged);
    look();
    EXPECT_EQ(text(row("listItems", 3, "txt_city")), "Falcon: marching");
}

// Which button a row shows depends on whose camp it is and whether it is fought over: none on the
// calm camps of his own side, btn_cancel to attack an enemy's, and btn_receive in its place once a
// battle runs there.
TEST_F(MapControlsJourney, AnEncampedTroopOpensItsTabWithTheRightButtons)
{
    enterMap();
    tapEncampedTroop([](const CountryEncampMain& camp) { return camp.cityId == kCapital && camp.camp == 1; });
    EXPECT_TRUE(isShown("img_tab_select1"));
    EXPECT_GT(rowCount("list_heros"), 2);
    EXPECT_EQ(countShown("btn_cancel") + countShown("btn_accept") + countShown("btn_receive"), 0);
    tap("cityEncampNode,btn_2");
    EXPECT_EQ(rowCount("list_heros"), 2);
    tap("cityEncampNode,btn_close");

    tapEncampedTroop([](const CountryEncampMain& camp) { return camp.cityId == kCapital && camp.camp != 1; });
    EXPECT_TRUE(isShown("img_tab_select0"));
    tap(row("list_heros", 0, "btn_cancel"));
    EXPECT_TRUE(isOpen(kUiHeroDeployPanel));
    closeWindows();
    tap("cityEncampNode,btn_close");

    const CountryEncampMain attacked = *std::ranges::find(war().encamps, 1, &CountryEncampMain::battleState);
    lookAt(cityAt(attacked.cityId));
    tapEncampedTroop([&](const CountryEncampMain& camp) { return camp.encampId == attacked.encampId; });
    EXPECT_TRUE(isShown(row("list_heros", 0, "btn_receive")));
    EXPECT_FALSE(isShown(row("list_heros", 0, "btn_cancel")));
}

TEST_F(MapControlsJourney, HeAttacksAnEnemysCampUntilItIsDrivenOff)
{
    const auto isEnemy = [](const CountryEncampMain& camp) { return camp.cityId == kCapital && camp.camp != 1; };
    // Despite its name, btn_cancel opens the formation for the attack; the two buttons after it
    // choose the first team and send it off.
    const auto attack = [&] {
        tapEncampedTroop(isEnemy);
        tap(row("list_heros", 0, "btn_cancel"));
        tap("btn_team_0");
        tap("btn_teamCon");
    };
    sample::Heroes& heroes = *player().find<sample::Heroes>();
    for (int id = 1; id <= 3; ++id)
        heroes.raise(*heroes.all().find(id), 60, 0);
    enterMap();
    // Counted before the first attack: a battle given up must leave this number, a won one lowers
    // it by one.
    const auto enemies = std::ranges::count_if(war().encamps, isEnemy);
    attack();
    giveUp(430);
    waitForControls();
    EXPECT_EQ(std::ranges::count_if(war().encamps, isEnemy), enemies);

    attack();
    fightUntil(kUiCaptureBattleResultPanel);
    tap("btn_back");
    EXPECT_EQ(std::ranges::count_if(war().encamps, isEnemy), enemies - 1);
}

TEST_F(MapControlsJourney, HisCampIsAttackedAndHeDefendsIt)
{
    const auto isAttacked = [this](const CountryEncampMain& camp) {
        return camp.ownerId == player().role.playerId && camp.battleState == 1;
    };
    sample::Life& life = player().find<sample::Cities>()->life;
    enterMap();
    // As the raid comes from the server's own life, this is switched on for the time up to it and
    // then off, so that no second raid upsets the count of 1.
    life = sample::Life::Lively;
    skip(sample::Marches::kSecondsToRaid);
    life = sample::Life::Still;
    ASSERT_EQ(std::ranges::count_if(war().encamps, isAttacked), 1);
    tapEncampedTroop([](const CountryEncampMain& camp) { return camp.cityId == kCapital; });
    tap("cityEncampNode,btn_2");
    tap(row("list_heros", 0, "btn_accept"));
    fightUntil(kUiCaptureBattleResultPanel);
    EXPECT_EQ(sentCount(428) + sentCount(429), 2);
    tap("btn_back");
    EXPECT_EQ(std::ranges::count_if(war().encamps, isAttacked), 0);
}

// --- Finding the way

TEST_F(MapControlsJourney, TheMiniMapShowsTheWarAndMovesTheCamera)
{
    enterMap();
    wait(1);
    const int fought = findFoughtCity();
    EXPECT_EQ(find("mini_cities")->getChildByTag(fought)->countActions(), 1);
    EXPECT_EQ(find("mini_cities")->getChildByTag(kCapital)->countActions(), 0);
    EXPECT_TRUE(find("mini_attacks")->getChildByTag(fought));

    const Vec2 place { 8000, 3000 };
    tap(pointOn("minimap,map", place));
    wait(1);
    EXPECT_TRUE(looksAt(place));
    // The camera and the frame drawn on the mini map are checked against the same place, so that
    // neither can drift from the other.
    EXPECT_TRUE(looksAt(placeOfFrame("minimap,map", "minimap,view_frame")));

    player().find<sample::Cities>()->handOver(fought, sample::commonerOf(2, 0));
    wait(1);
    Node* dot = find("mini_cities")->getChildByTag(fought);
    EXPECT_EQ(dot->getColor(), (engine::Color { 230, 215, 30 }));
    // The action that ran on the dot may have stopped while the dot was hidden, so it has to be
    // made visible again.
    EXPECT_TRUE(dot->isVisible());
    EXPECT_FALSE(find("mini_attacks")->getChildByTag(fought));
}

TEST_F(MapControlsJourney, PointsThatAreAllRemovedLeaveTheMiniMapWithTheirMarkers)
{
    enterMap();
    const int markers = find("mini_attacks")->countChildren();
    EXPECT_EQ(find("mini_resources")->countChildren(), war().resourcePoints.getCount());
    // A message with nothing but zeros leaves no points at all. Just one of them had a marker, so
    // one marker goes and the others stay.
    player().sendWords(224, 0, 0, 0, 0);
    look();
    EXPECT_EQ(find("mini_resources")->countChildren(), 0);
    EXPECT_EQ(find("mini_attacks")->countChildren(), markers - 1);
}

TEST_F(MapControlsJourney, TheMarkerOfARobberyGoesWithItsConvoy)
{
    enterMap();
    ASSERT_GT(war().convoys.getCount(), 0);
    ConvoyMovement convoy = *war().convoys.begin();
    // The offset of 10'000'000 keeps convoys apart from cities under the same parent, where the
    // plain city id is the tag: movement 7 has 10'000'007.
    const auto isMarked = [&] { return find("mini_attacks")->getChildByTag(10'000'000 + convoy.movementId); };
    CountryWarConvoyTroopManager& troops = *CountryWarConvoyTroopManager::getInstance();
    convoy.isRobbed = 1;
    troops.onUpdateMovementInfo(convoy);
    wait(1);
    EXPECT_TRUE(isMarked());
    // The records go first, then the troops, then comes the notice that all movements are gone,
    // after which the marker has to be taken away.
    war().convoys.clear();
    troops.freeAllTroop();
    troops.onRemoveAllMovement();
    wait(1);
    EXPECT_FALSE(isMarked());
}

TEST_F(MapControlsJourney, TheMiddleMapRanksTheCampsAndMovesTheCamera)
{
    enterMap();
    tap("btn_middle_map");
    auto* panel
        = dynamic_cast<UiCountryWarMiddleMapPanel*>(UiManager::getInstance()->getUi(kUiCountryWarMiddleMapPanel));
    EXPECT_EQ(panel->getCityById(findFoughtCity())->findByName("node_city")->countActions(), 1);

    const Vec2 place = cityAt(kCapital) + Vec2 { 3000, -2000 };
    tap(pointOn("layout_map", place));
    wait(1);
    EXPECT_TRUE(looksAt(place));
    EXPECT_TRUE(looksAt(placeOfFrame("layout_map", "layout_map,view_frame")));
    // A drag moves the small map itself; the camera on the world stays.
    drag(kOpenLand, kOpenLand + Vec2 { -200, 100 });
    EXPECT_TRUE(looksAt(place));
    // A pinch to a fifth asks for more than is allowed, and the scale stops at 0.67.
    pinch(kOpenLand, 0.2f);
    EXPECT_FLOAT_EQ(find("layout_map")->getScale(), 0.67f);

    // Camp 5 has three cities, 7 and 2 two each; the versus side's doesn't count.
    for (int i = 0; CountryCity & city : war().cities)
        city.holderCamp = i < 8 ? std::array { 7, 5, 2, 5, 7, 2, 5, 11 }[i++] : 0;
    // The cities were rewritten in place without a message, so the panel is asked to count again.
    panel->updateCityItem();
    // Chu and Han both have two, so their order comes from how ties are settled. Qi, with no city,
    // is last of the four ranks checked.
    const std::pair<const char*, const char*> ranks[]
        = { { "Zhao", "3" }, { "Chu", "2" }, { "Han", "2" }, { "Qi", "0" } };
    for (int i = 0; const auto& [camp, count] : ranks) {
        EXPECT_EQ(picture("img_country_" + std::to_string(i)), std::string("common/TY_Flag_") + camp + ".png");
        EXPECT_EQ(text("txt_country_num_" + std::to_string(i++)), count);
    }
}

TEST_F(MapControlsJourney, ATargetTheBarbariansAndASurpriseEachFlyToTheirCity)
{
    enterMap();
    const int target = GuildProcessor::sharedGuildProcessor()->strategy.units[0].cityId;
    EXPECT_FALSE(isShown("layout_target_1"));
    tap("layout_target_0");
    wait(1);
    EXPECT_TRUE(looksAt(cityAt(target)));
    EXPECT_TRUE(map().isShowCityStrategyTarget(target));

    player().send(S2CBarbarianState { .isInvasion = 1, .values = { 12, 5, 7 } });
    tap("layout_barbarian");
    wait(1);
    EXPECT_TRUE(looksAt(cityAt(501)));

    tap("node_surprise_1,btn_suprise_city");
    wait(1);
    EXPECT_TRUE(looksAt(cityAt(103)));
    EXPECT_NE(text("txt_city_name_info").find("Ashford"), std::string::npos);
    EXPECT_TRUE(isShown("award_comp_2"));
    EXPECT_FALSE(isShown("award_comp_3"));
    tap("btn_close");
    // An hour later the surprises have run out and their buttons are gone.
    skip(3600);
    EXPECT_EQ(countShown("btn_suprise_city"), 0);
}

TEST_F(MapControlsJourney, ASoldierLineUsesUpBanners)
{
    enterMap();
    const int marches = war().marches.getCount();
    tap("btn_soldierLine");
    EXPECT_EQ(text("soldierLineNode,node_0,txt_lv._0"), "10");
    // Three taps bring the banners from 10 to 1, so a march of this kind uses three. The one left
    // is too few for btn_bing_1 as well.
    for (int line = 0; line < 3; ++line)
        tap("btn_bing_2");
    EXPECT_EQ(text("soldierLineNode,node_0,txt_lv._0"), "1");
    EXPECT_FALSE(isEnabled("btn_bing_1"));
    EXPECT_EQ(war().marches.getCount(), marches + 3);
    drag(kOpenLand + Vec2 { 300, 0 }, kOpenLand);
    EXPECT_FALSE(isShown("soldierLineNode"));
}
