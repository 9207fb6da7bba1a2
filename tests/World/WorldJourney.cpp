/*
 * Plays the world map as a player would, by taps, drags and pinches, and checks what then stands
 * on it: land, roads, troops, cities and fog, and what is left once the player goes home. The
 * tests set the war's data, read through war(), beside what the map shows in its named layers and
 * in the troops its managers hand out. A test typically enters the map, lets game time pass until
 * something happens, and then compares. Fog is made by a worker on real time, so waitForFog() has
 * to come before its darkness is measured.
 */
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/GameText.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "engine/audio/Audio.h"
#include "engine/draw/RenderTexture.h"
#include "engine/loop/Director.h"
#include "engine/picture/Texture.h"
#include "host/Screen.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

#include <filesystem>
#include <map>
#include <numbers>
#include <numeric>
#include <thread>

using engine::Image;
using engine::Node;
using engine::Vec2;

namespace {

constexpr Vec2 kOpenLand { 700, 330 }; // no control lies there
constexpr int kOwnCamp = 1, kFarCity = 501;
constexpr int kRequestConvoyDetail = 178;

// Rows are stored from the top down while the map counts y upwards, so the row is flipped: in a
// tile 256 high, y 0 is row 255. Four bytes make a pixel. Nothing checks the range, so x and y
// must lie inside the image.
const uint8_t* pixelAt(const Image& image, int x, int yFromBottom)
{
    return &image.pixels[(static_cast<size_t>(image.height - 1 - yFromBottom) * image.width + x) * 4];
}

/// The others go about their business.
struct WorldJourney : WorldMapJourney {
    // Lively is what makes marches, robberies and captures happen without the player. A test that
    // needs the others to hold still sets Life::Still itself, as the one about the pause does.
    WorldJourney() { player().find<sample::Cities>()->life = sample::Life::Lively; }

    static CountryWarMapTroopManager& marches() { return *CountryWarMapTroopManager::getInstance(); }
    static CountryWarConvoyTroopManager& convoys() { return *CountryWarConvoyTroopManager::getInstance(); }
    static CountryWarCollectTroopManager& gatherers() { return *CountryWarCollectTroopManager::getInstance(); }
    static CountryWarTocampTroopManager& camps() { return *CountryWarTocampTroopManager::getInstance(); }
    static const sample::Land::Front& front() { return sample::Land::get().getFront(kOwnCamp); }
    static Node* layer(const char* name) { return map().getRootNode()->findByName(name); }
    static int countIn(const char* name) { return layer(name)->countChildren(); }
    static int countVisibleIn(const char* name)
    {
        // Counts by each child's own visible flag; the layer's flag and those of its parents do
        // not enter into it.
        return static_cast<int>(
            std::ranges::count_if(layer(name)->getChildren(), &Node::isVisible, &engine::RefPtr<Node>::get));
    }
    static std::string textIn(Node* troop, const char* name)
    {
        // A missing text and an empty one both come back as "", so a comparison with a real text
        // fails in either case.
        return screen::textOf(troop->findByName(name)).value_or("");
    }

    /// Its worker runs by the real clock.
    void waitForFog()
    {
        // Each turn sleeps at least a millisecond, so it gives up after 20 seconds or more of real
        // time. Giving up is no failure in itself; the checks on darkness that follow would show
        // it.
        for (int turn = 0; turn < 20'000 && !map().isFogSettled(); ++turn) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            map().breathe(0);
        }
        look("fog");
    }
    /// A part of the map as it is painted, a pixel for so many units.
    static Image paint(Node* node, engine::Rect area, float unitsPerPixel)
    {
        // Director's painting state is switched on for this one picture and off again before
        // returning, so that ordinary frames are not affected.
        engine::Director::getInstance()->startDrawing();
        engine::Director::getInstance()->setPainting(true);
        const engine::RefPtr picture = engine::RenderTexture::create(
            static_cast<int>(area.size.width / unitsPerPixel), static_cast<int>(area.size.height / unitsPerPixel));
        // The node is shrunk and shifted so that the area's lower left corner falls on the
        // picture's origin. An area of 1024 by 768 at 4 units a pixel gives a picture of 256 by
        // 192.
        node->setScale(1 / unitsPerPixel);
        node->setPosition(area.origin * (-1 / unitsPerPixel));
        picture->clear({ 0, 0, 0, 0 });
        picture->draw(node);
        // The node is left at scale 1 and position 0, 0, whatever it had before, so this suits
        // only nodes that rest there.
        node->setScale(1);
        node->setPosition(0, 0);
        Image image = picture->getImage();
        engine::Director::getInstance()->setPainting(false);
        return image;
    }
    /// 0 to 255
    static int darknessAt(int cityId) { return paint(layer("map_fog"), { cityAt(cityId), { 1, 1 } }, 1).pixels.at(3); }

    // The order is kept, line after line and dash after dash. The callers rely on it: one walks
    // the border from each dash to the next, another compares two whole borders for equality.
    static std::vector<Vec2> dashesOfBorder()
    {
        std::vector<Vec2> dashes;
        for (const auto& line : layer("map_border")->getChildren())
            for (const auto& dash : line->getChildren())
                dashes.push_back(dash->getPosition());
        return dashes;
    }
    /// The city just ahead of each arrow; 0 where there is none.
    static std::multiset<int> aimsOfArrows()
    {
        std::multiset<int> aims;
        for (const auto& arrow : layer("map_arrows")->getChildren()) {
            // Rotation is in degrees and runs clockwise, the angle for cos and sin runs the other
            // way in radians. An arrow with rotation -90 gets the angle pi / 2 and aims at the
            // point 60 units above it.
            const float angle = -arrow->getRotation() * std::numbers::pi_v<float> / 180;
            const Vec2 aim = arrow->getPosition() + Vec2 { std::cos(angle), std::sin(angle) } * 60;
            // A city counts only if it lies within 1 unit of the aimed point, so an arrow that is
            // turned or placed slightly wrong yields 0.
            const CountryCity* city = std::ranges::find_if(
                war().cities, [aim](const CountryCity& each) { return cityAt(each.cityId).distance(aim) < 1; });
            aims.insert(city == war().cities.end() ? 0 : city->cityId);
        }
        return aims;
    }

    /// By the finger alone, a window's part at a time.
    void dragTo(Vec2 place)
    {
        for (int drags = 0; drags < 12 && !looksAt(place, 400); ++drags) {
            // The way is in screen units, and the finger moves against it, since the land follows
            // the finger. A drag covers at most 220 units: a way of 1100 takes the factor 0.2,
            // while a short one of 200 is capped at 0.7 and takes 140, so as not to overshoot.
            const Vec2 way = (place - map().getCameraPosition()) * map().getCameraScale();
            drag(kOpenLand, kOpenLand - way * std::min(0.7f, 220 / way.length()));
        }
        EXPECT_TRUE(looksAt(place, 400));
    }
    void zoomIn()
    {
        // Stops at a scale of 0.7 or after 8 pinches, and does not complain if the scale was not
        // reached.
        for (int pinches = 0; pinches < 8 && map().getCameraScale() < 0.7f; ++pinches)
            pinch(kOpenLand, 3);
    }
    /// Of the convoys around the capital.
    CountryWarConvoyTroop* waitForConvoy(const std::function<bool(const ConvoyMovement&)>& matches)
    {
        CountryWarConvoyTroop* troop = nullptr;
        waitUntil([&] {
            // A convoy that matches but has no troop on the map yet sets troop to null and the
            // search goes on, so a result that is not null belongs to a matching convoy. If none
            // turns up in time the result is null.
            return std::ranges::any_of(war().convoys, [&](const ConvoyMovement& convoy) {
                return matches(convoy) && (troop = convoys().getTroop(convoy.movementId));
            });
        });
        return troop;
    }
};

/// The land as its tiles show it.
class PaintedLand {
public:
    uint32_t colourAt(Vec2 place)
    {
        const int x = static_cast<int>(place.x), y = static_cast<int>(place.y);
        // Tiles are 256 units wide, numbered from 1, 50 to a row, with the topmost row first. The
        // place 1245, 4640 is in column 4 and row 18 from below, so it is on tile (36 - 18) * 50 +
        // 4 + 1 = 905.
        const int number = (36 - y / 256) * 50 + x / 256 + 1;
        Image& tile = tiles[number];
        // A tile is decoded at its first use and then kept, since the march test asks for a colour
        // at every march in every turn.
        if (tile.pixels.empty()) {
            const std::string file
                = engine::files::read("image/countryWar/Countrywar_Map_" + std::to_string(number) + ".png");
            tile = engine::decodeImage({ reinterpret_cast<const uint8_t*>(file.data()), file.size() }, "tile").value();
        }
        const uint8_t* pixel = pixelAt(tile, x % 256, y % 256);
        return static_cast<uint32_t>(pixel[0] << 16 | pixel[1] << 8 | pixel[2]);
    }

private:
    std::map<int, Image> tiles;
};

// Linux lists one entry here for each thread of the process.
auto countThreads() { return std::ranges::distance(std::filesystem::directory_iterator("/proc/self/task")); }

} // namespace

// --- The land

TEST_F(WorldJourney, TheCameraFliesToTheCapitalAndTheFogLiesBeyondTheNeighbours)
{
    tap("btn_countrywar");
    // Checked before any waiting: the camera is still far off and only placeholders stand on the
    // map. After waitForControls() both would have changed.
    EXPECT_FALSE(looksAt(cityAt(kCapital), 1000));
    EXPECT_GT(countIn("map_placeholders"), 5);
    EXPECT_EQ(countIn("map_cities") + countIn("map_resources") + countIn("map_bandits"), 0);

    waitForControls();
    EXPECT_TRUE(looksAt(cityAt(kCapital)));
    waitUntil([] { return countIn("map_placeholders") == 0; }, 3);
    for (const char* things : { "map_cities", "map_resources", "map_bandits" })
        EXPECT_GT(countIn(things), 3) << things;

    waitForFog();
    EXPECT_LT(darknessAt(kCapital), 8);
    // Fog thickens with distance: the own city is lighter than the enemy's, which in turn stays
    // below two thirds of the far one. With 150 at the far city, the enemy's must be under 100.
    EXPECT_LT(darknessAt(front().ownCity), darknessAt(front().enemyCity));
    EXPECT_LT(darknessAt(front().enemyCity), darknessAt(kFarCity) * 2 / 3);
    EXPECT_GT(darknessAt(kFarCity), 100);
    // Losing the context takes the GL textures with it, so the fog has to be there again after the
    // renewal without another wait.
    OffscreenSurface::loseContext();
    engine::Director::getInstance()->renewContext();
    EXPECT_GT(darknessAt(kFarCity), 100);
}

TEST_F(WorldJourney, TheBorderBlinksAsOneLineAndArrowsPointAtTheEnemy)
{
    enterMap();
    dragTo(cityAt(front().ownCity));
    const Vec2 camera = map().getCameraPosition();
    const std::vector<Vec2> dashes = dashesOfBorder();
    // There must be one line only, because dashesOfBorder() joins the dashes of all lines and the
    // walk below would see a gap between two of them.
    ASSERT_EQ(countIn("map_border"), 1);
    // The remainder brings the last dash back to the first, so the border has to be closed as well
    // as unbroken.
    for (size_t i = 0; i < dashes.size(); ++i)
        EXPECT_LT(dashes[i].distance(dashes[(i + 1) % dashes.size()]), 200) << "a gap after dash " << i;
    const Node* dash = layer("map_border")->getChildren().front()->getChildren().front();
    waitUntil([dash] { return dash->getShownOpacity() < 10; }, 3);
    waitUntil([dash] { return dash->getShownOpacity() == 255; }, 3);
    // Exact equality on purpose: the blinking must not shift the camera at all.
    EXPECT_EQ(map().getCameraPosition(), camera);

    const std::multiset<int> aims = aimsOfArrows();
    EXPECT_TRUE(aims.contains(front().enemyCity));
    // An arrow that points at no city is in the set as 0, so it is tested here too and not passed
    // over.
    for (const int cityId : aims) {
        const CountryCity* city = war().getCountryCityByCityId(cityId);
        EXPECT_TRUE(city && city->holderCamp != kOwnCamp && city->holderCamp != 0) << cityId;
    }
}

TEST_F(WorldJourney, TilesReplaceTheBackgroundWithoutAJumpAndTheWorldHasAnEdge)
{
    enterMap();
    const engine::Rect area { cityAt(kCapital) - Vec2 { 512, 384 }, { 1024, 768 } };
    // Only the land is left visible for the picture, or walking troops would count as differences.
    // Afterwards every child is shown again except node_city_target.
    const auto paintLand = [&] {
        for (const auto& child : map().getRootNode()->getChildren())
            child->setVisible(child->getName().starts_with("bg_") || child->getName() == "node_detail");
        Image image = paint(map().getRootNode(), area, 4);
        for (const auto& child : map().getRootNode()->getChildren())
            child->setVisible(child->getName() != "node_city_target");
        return image;
    };
    // Has to be painted before zoomIn(), which brings the detail tiles.
    const Image background = paintLand();
    zoomIn();
    wait(4);
    const Image tiles = paintLand();
    // Counts the colour bytes that differ by more than 32. The pictures have 256 * 192 * 4 =
    // 196,608 bytes, so fewer than 4,915 may do so. The check that the two are not equal proves
    // that tiles did come; without it, a map with no tiles would pass.
    const auto far = std::inner_product(tiles.pixels.begin(), tiles.pixels.end(), background.pixels.begin(), size_t {},
        std::plus(), [](int a, int b) { return std::abs(a - b) > 32; });
    EXPECT_NE(tiles.pixels, background.pixels);
    EXPECT_LT(far, tiles.pixels.size() / 40) << "the two pictures of the land disagree";

    const auto expectCorner = [&] {
        EXPECT_NEAR(map().getViewRect().minX(), 0, 0.01f);
        EXPECT_NEAR(map().getViewRect().maxY(), map().getWorldSize().height, 0.01f);
    };
    // The finger goes right and down, so the view goes left and up until it stops at the upper
    // left corner of the world.
    for (int drags = 0; drags < 6; ++drags)
        drag(kOpenLand + Vec2 { -200, 150 }, kOpenLand + Vec2 { 250, -150 });
    expectCorner();
    pinch(kOpenLand, 0.5f);
    wait(2);
    // Zooming out widens the view, which would reach past the edge if the camera were not held
    // back again.
    expectCorner();
}

TEST_F(WorldJourney, TheLandIsSharpAgainAfterADragAwayAndBack)
{
    const auto countTiles = [] {
        // Children with a negative tag are left out of the count.
        return std::ranges::count_if(
            layer("node_detail")->getChildren(), [](const auto& tile) { return tile->getTag() >= 0; });
    };
    const auto pull = [this](Vec2 from, Vec2 to) {
        // The finger moves in 20 equal steps with a frame after each, 25 units at a time for the
        // 500 used below.
        touchDown(from);
        for (int frame = 1; frame <= 20; ++frame, step())
            moveTo(from + (to - from) * (static_cast<float>(frame) / 20));
        step(0.25); // it rests: nothing is thrown
        up(to);
    };
    enterMap();
    zoomIn();
    wait(4);
    const auto tiles = countTiles();
    EXPECT_GT(tiles, 50);
    const Vec2 far = kOpenLand - Vec2 { 500, 0 };
    pull(kOpenLand, far);
    pull(far, kOpenLand);
    wait(4);
    EXPECT_EQ(countTiles(), tiles);
}

// --- The roads

TEST_F(WorldJourney, MarchesWalkOnThePaintedRoadsAndNeverTurnBack)
{
    // A nextCity of 0 marks a march that has not been seen before.
    struct Seen {
        Vec2 place;
        int nextCity = 0;
    };
    const Vec2 kForts[] = { { 3236, 2478 }, { 1245, 4640 } }; // a march cuts their corners
    static constexpr float kCornerOfFort = 300;
    enterMap();
    PaintedLand land;
    const uint32_t road = land.colourAt(cityAt(kCapital)); // all of them meet on its square
    std::map<int, Seen> before;
    int citiesPassed = 0, facings = 0;
    // Up to 200 turns of half a second make 100 seconds of marching; the first failure ends it, so
    // that one stray march does not fill the log.
    for (int turn = 0; turn < 200 && !HasFailure(); ++turn) {
        runFrame(0.5);
        for (const MovementGroup& march : war().marches) {
            const CountryWarHeroTroop* troop = marches().getTroop(march.movementId);
            if (!troop || march.isFighting) {
                // A fighting march is forgotten, so that its first sighting after the fight is not
                // compared with a place from before it.
                before.erase(march.movementId);
                continue;
            }
            const Seen now { troop->getPosition(), troop->getTroopNextCity() };
            // For a new march the map makes an empty entry, so last.nextCity is 0, differs from
            // now.nextCity, and the comparison of places below is skipped.
            const Seen last = std::exchange(before[march.movementId], now);
            SCOPED_TRACE(testing::Message() << "from " << troop->getTroopCurCity() << " to " << now.nextCity);
            const auto passes = [&](Vec2 fort) { return now.place.distance(fort) < kCornerOfFort; };
            EXPECT_TRUE(land.colourAt(now.place) == road || std::ranges::any_of(kForts, passes))
                << now.place.x << ", " << now.place.y;
            citiesPassed += last.nextCity != 0 && last.nextCity != now.nextCity;
            if (last.nextCity != now.nextCity)
                continue;
            const Vec2 way = now.place - last.place;
            // Distances are comparable only while the next city is the same. Equal is allowed, as
            // a march may not have moved.
            EXPECT_LE(now.place.distance(cityAt(now.nextCity)), last.place.distance(cityAt(now.nextCity)));
            // The facing is tested only on a clearly slanted way. A step of 8, 6 has length 10 and
            // 6 > 3.3, so it counts; a step of 9, 3 has length 9.5 and 3 < 3.2, so it does not. A
            // step of zero drops out as well.
            if (troop->isVisible() && std::min(std::abs(way.x), std::abs(way.y)) > way.length() / 3) {
                // Left adds 1 and down adds 2: up to the right is animation0, down to the left
                // animation3.
                EXPECT_EQ(
                    troop->getCurrentAnimationName(), "animation" + std::to_string((way.y < 0) * 2 + (way.x < 0)));
                ++facings;
            }
        }
    }
    // These two make sure that the loop really saw marches; with none on the map the checks inside
    // would pass unasked.
    EXPECT_GT(citiesPassed, 10);
    EXPECT_GT(facings, 50);
}

TEST_F(WorldJourney, TheOwnMarchCountsDownAndATapLeadsToItsPanel)
{
    enterMap();
    // A copy, so the expected time can still be worked out after the war's list has changed.
    const MovementGroup own = *std::ranges::find(war().marches, player().role.playerId, &MovementGroup::ownerId);
    CountryWarHeroTroop* troop = marches().getTroop(own.movementId);
    ASSERT_TRUE(troop);
    lookAt(troop->getPosition());
    zoomIn();
    const std::string time = textIn(troop, "txt_time");
    wait(2);
    // The times are compared as texts, which orders them rightly as long as both have the same
    // width.
    EXPECT_LT(textIn(troop, "txt_time"), time);
    EXPECT_EQ(textIn(troop, "txt_time"),
        TimeUtils::formatTime(own.startTime + own.duration - User::sharedUser()->getServerTime()));

    tapTroop(troop, "layout_touch");
    ASSERT_TRUE(isOpen(kUiCountryWarMoveTroopInfoPanel));
    EXPECT_EQ(text("fnt_move_city_1"), findConfig<CityConfig>(own.targetCity)->name);
    EXPECT_TRUE(canTap("btn_speedup"));
}

TEST_F(WorldJourney, AConvoyStandsWhileItIsRobbedAndGoesOnFromThere)
{
    enterMap();
    CountryWarConvoyTroop* troop = waitForConvoy([](const ConvoyMovement& convoy) { return convoy.isRobbed == 1; });
    ASSERT_TRUE(troop);
    // The id outlives the troop: the figure is freed when the camera looks away, so the pointer
    // has to be fetched again below.
    const int id = troop->getTroopID();
    const Vec2 place = troop->getPosition();
    lookAt(place);
    zoomIn();
    EXPECT_EQ(troop->getPosition(), place);
    EXPECT_EQ(textIn(troop, "txt_rob_name"), war().getConvoyMovementById(id)->robberName);
    lookAway();
    waitUntil([id] { return !convoys().getTroop(id); }, 3);
    lookAt(place);
    waitUntil([id] { return convoys().getTroop(id); }, 3);
    troop = convoys().getTroop(id);
    EXPECT_LT(troop->getPosition().distance(place), 5) << "made anew, it stands where it was";

    waitUntil([id] { return war().getConvoyMovementById(id)->isRobbed == 0; });
    wait(3);
    // Must be the same object as before, so the distances that follow are what it walked and not
    // the effect of being made anew.
    ASSERT_EQ(convoys().getTroop(id), troop);
    EXPECT_FALSE(troop->findByName("txt_rob_name")->isVisible());
    EXPECT_GT(troop->getPosition().distance(place), 5);
    EXPECT_LT(troop->getPosition().distance(place), 60); // its 20 seconds would have taken it much further
}

TEST_F(WorldJourney, AShieldedEnemyConvoyGivesATipAndAnOpenOneItsPanel)
{
    enterMap();
    const auto enemy = [this](int isShielded) {
        return waitForConvoy(
            [=](const ConvoyMovement& convoy) { return convoy.camp != kOwnCamp && convoy.isShielded == isShielded; });
    };
    // The shielded one comes first, while no request has been sent: the count must stay 0 here and
    // be 1 after the open one.
    tapTroop(enemy(1), "troopTouch");
    EXPECT_EQ(lastTip(), "This convoy is guarded");
    EXPECT_EQ(sentCount(kRequestConvoyDetail), 0);

    // Back to the capital, because convoys far from the view have no troop that waitForConvoy()
    // could find.
    lookAt(cityAt(kCapital));
    tapTroop(enemy(0), "troopTouch");
    EXPECT_EQ(sentCount(kRequestConvoyDetail), 1);
    EXPECT_TRUE(isOpen(kUiConvoyGroupTroopInfoPanel));
}

TEST_F(WorldJourney, AGathererDrawsADashedLineUntilHeIsAtHisPoint)
{
    enterMap();
    waitUntil([] { return gatherers().getTroopCount() > 0; });
    const GatherMarching march = *std::ranges::find(war().gatherMarches, kGatherGoing, &GatherMarching::phase);
    const Node* troop = gatherers().getTroop(march.movementId);
    const Node* line = layer("map_gather_lines")->getChildByTag(march.movementId);
    ASSERT_TRUE(troop && line);
    lookAt(troop->getPosition());
    const int dashes = line->countChildren();
    wait(15);
    // The line grows shorter from the troop's end: its first dash keeps up with the troop while
    // the last stays near the point.
    EXPECT_LT(line->countChildren(), dashes);
    EXPECT_LT(line->getChildren().front()->getPosition().distance(troop->getPosition()), 1);
    EXPECT_LT(line->getChildren().back()->getPosition().distance(*findPlace<ResourcePosConfig>(march.pointId)), 43);

    // With the 15 seconds already waited this comes to 5 more than the whole march: for a duration
    // of 60 it is 15 + 50 = 65. Troop and line are gone then, so they are looked up by id and the
    // old pointers are not used.
    skip(march.duration - 10);
    EXPECT_FALSE(gatherers().getTroop(march.movementId));
    EXPECT_FALSE(layer("map_gather_lines")->getChildByTag(march.movementId));
}

TEST_F(WorldJourney, AfterAPauseInAnotherAppTroopsAreAsFarAsTheyWouldHaveWalked)
{
    enterMap();
    waitForConvoy([](const ConvoyMovement&) { return true; });
    // From here on the others start nothing new, so only the passing of time can move the troops.
    player().find<sample::Cities>()->life = sample::Life::Still;
    skip(30);
    for (const ConvoyMovement& convoy : war().convoys)
        if (const Node* troop = convoys().getTroop(convoy.movementId)) {
            EXPECT_LT(troop->getPosition().distance(convoys().calculateTroopPosition(convoy)), 20);
        }
    // The places reached by walking are noted, then all marches are thrown away and built from the
    // data. Both ways must agree within 20 units.
    std::map<int, Vec2> places;
    for (const MovementGroup& march : war().marches)
        places[march.movementId] = marches().getTroop(march.movementId)->getPosition();
    EXPECT_GT(places.size(), 10);
    marches().freeAllTroop();
    map().refreshMapData(); // makes them anew, by the clock
    for (const auto& [id, place] : places)
        EXPECT_LT(marches().getTroop(id)->getPosition().distance(place), 20) << id;
}

// --- The cities

TEST_F(WorldJourney, BorderArrowsFogAndMiniMapFollowACityThatChangesHands)
{
    // Kept as a number from the start, so that all checks speak of the same city whatever front()
    // answers after the capture.
    const int cityId = front().enemyCity;
    const auto colourOnMiniMap = [this](int id) { return find("mini_cities")->getChildByTag(id)->getColor(); };
    enterMap();
    lookAt(cityAt(cityId));
    waitForFog();
    const std::vector<Vec2> border = dashesOfBorder();
    const int darkness = darknessAt(cityId);
    EXPECT_NE(colourOnMiniMap(cityId), colourOnMiniMap(kCapital));

    waitUntil([=] { return layer("map_fights")->getChildByTag(cityId); });
    waitUntil([=] { return map().getCountryWarCity(cityId)->getCityData().holderCamp == kOwnCamp; });
    // The fog is made again after the capture; measured without this wait it could still be the
    // old one.
    waitForFog();
    EXPECT_FALSE(layer("map_fights")->getChildByTag(cityId));
    EXPECT_NE(dashesOfBorder(), border);
    EXPECT_FALSE(aimsOfArrows().contains(cityId));
    EXPECT_LT(darknessAt(cityId), darkness - 10);
    EXPECT_EQ(colourOnMiniMap(cityId), colourOnMiniMap(kCapital));
}

TEST_F(WorldJourney, CampsComeOneByOneAroundACityAndHideUnderAPanel)
{
    const auto figuresAtCapital = [] {
        std::vector<const Node*> figures;
        for (const CountryEncampMain& camp : war().encamps)
            if (const Node* troop = camps().getTroop(camp.encampId); troop && camp.cityId == kCapital)
                figures.push_back(troop);
        return figures;
    };
    tap("btn_countrywar");
    const size_t expected = war().encampsByCity[kCapital].troops.size();
    std::set<size_t> counts;
    // Each look records how many camps stand there and ends at the expected number. For 4 camps
    // the set must become 0, 1, 2, 3, 4, which is expected + 1 values; if two came at once, one
    // would be missing.
    waitUntil([&] { return *counts.insert(figuresAtCapital().size()).first == expected; });
    EXPECT_GT(expected, 3u);
    EXPECT_EQ(counts.size(), expected + 1);
    for (const Node* figure : figuresAtCapital()) {
        EXPECT_GT(figure->getPosition().distance(cityAt(kCapital)), 150);
        EXPECT_LT(figure->getPosition().distance(cityAt(kCapital)), 400);
    }

    zoomIn();
    tap("btn_mail");
    EXPECT_EQ(countVisibleIn("map_encamps"), 0);
    tap("btn_close");
    EXPECT_EQ(figuresAtCapital().size(), expected);
    EXPECT_EQ(countVisibleIn("map_encamps"), 2 * camps().getTroopCount()); // each with its plate
}

// --- Coming and going

TEST_F(WorldJourney, EveryVisitHasItsFogAndTroopsAndLeavesNothingBehind)
{
    SoundManager::getInstance()->setSoundStatus(true);
    const size_t pictures = engine::textures::getBytes();
    enterMap();
    // The first visit is left out of the baseline for threads and sounds, while the one for
    // textures is taken before it and allows 8,000,000 bytes more.
    darknessAt(kCapital); // what starts once for the whole run has started, also GL's own threads
    tap("btn_home");
    wait(3);
    const auto threads = countThreads();
    const int sounds = engine::audio::getPlayingCount();

    for (int visit = 0; visit < 3; ++visit) {
        enterMap();
        waitUntil([] { return convoys().getTroopCount() > 1 && camps().getTroopCount() > 3; }, 5);
        waitForFog();
        EXPECT_GT(darknessAt(kFarCity), 100);
        EXPECT_EQ(marches().getTroopCount(), war().marches.getCount());
        // Holding the troop keeps it alive after the map is gone, so that it can be asked for its
        // parent and its sound.
        const engine::RefPtr troop = marches().getTroop(war().marches.begin()->movementId);
        map().setCameraScale(0.8f);
        waitUntil([&] {
            // The camera follows the troop as it walks, until its sound is heard.
            map().setCameraPosition(troop->getPosition());
            return troop->isSounding();
        });
        // A weak pointer, so that the test itself does not keep the map alive; it must be empty
        // once the player is home.
        const engine::WeakPtr<Node> root = map().getRootNode();
        map().refreshFogAync(); // the worker is at it when the player leaves
        tap("btn_home");
        EXPECT_FALSE(root || troop->getParent() || troop->isSounding());
        EXPECT_EQ(marches().getTroopCount() + convoys().getTroopCount() + gatherers().getTroopCount()
                + camps().getTroopCount(),
            0);
    }
    wait(3);
    EXPECT_LT(engine::textures::getBytes(), pictures + 8'000'000);
    // An equal count shows that the fog workers interrupted by leaving have ended too.
    EXPECT_EQ(countThreads(), threads);
    EXPECT_EQ(engine::audio::getPlayingCount(), sounds);
}

TEST_F(WorldJourney, WhileTheServerKeepsTheWarClosedNoWayLeadsToTheMap)
{
    player().attributes.countryWarGate = 1;
    player().send(player().attributes);
    look();
    for (const char* way : { "btn_countrywar", "node_building_hegemony" }) {
        // Clears the tip of the way before, so that lastTip() can only come from this tap.
        closeTips();
        tap(way);
        EXPECT_EQ(lastTip(), gameText(1222)) << way;
        EXPECT_TRUE(isInStage(kManorStage)) << way;
    }
}

TEST_F(WorldJourney, TheVersusMapLoadsTooAndTheBuildingHegemonyLeadsToTheWorldMap)
{
    // Each round ends in the manor, which the next needs as its starting point: the second enters
    // by a building that stands there.
    for (const auto& [stage, capital] : { std::pair<int, int>(kVersusStage, 1), { kCountryWarStage, kCapital } }) {
        stage == kVersusStage ? enterVersusMap() : tap("node_building_hegemony");
        waitForControls();
        EXPECT_TRUE(isInStage(stage));
        waitUntil([] { return countIn("map_placeholders") == 0; }, 3);
        waitForFog();
        EXPECT_TRUE(map().getCountryWarCity(capital)) << stage;
        EXPECT_EQ(countIn("map_border"), 1) << stage;
        EXPECT_LT(darknessAt(capital), 40) << stage;
        if (stage == kCountryWarStage)
            waitForConvoy([](const ConvoyMovement&) { return true; });
        tap(stage == kVersusStage ? "btn_home_Versus" : "btn_home");
        EXPECT_TRUE(isInStage(kManorStage));
    }
}
