/*
 * Drives the five map editors through taps, drags and buttons and compares the files they publish
 * with the expected rows. enter() opens a stage and remembers its editor; the helpers then turn
 * places on the map into places in the window through that editor's layout, so the camera has to
 * stand near a place before it is tapped. adopt() feeds a published file back as a table, and the
 * border and road journeys go on to the world map to see the result drawn or walked. Cases that
 * are hard to reach by hand, such as a dot with five links, are set up by calling the editors
 * directly.
 */
#include "Game/Data/EditorTables.h"
#include "Game/Data/GameOptions.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/Editors/CountryWarEditAmbushMap.h"
#include "Game/World/Editors/CountryWarEditMap.h"
#include "Game/World/Editors/CountryWarEditMapCity.h"
#include "Game/World/Editors/CountryWarEditResourceMap.h"
#include "Game/World/Editors/CountryWarEditRoadMap.h"
#include "Game/World/MapPlaces.h"
#include "engine/file/Files.h"
#include "engine/widget/Layout.h"
#include "sample/server/Marches.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

#include <filesystem>
#include <sstream>

using engine::Vec2;

namespace {

using Rows = std::vector<std::map<std::string, std::string>>;

/// By the names of the columns, whatever their order.
Rows rowsOf(const std::string& csv)
{
    // std::getline gives no piece after a final separator, so the newline at the end of a file
    // makes no extra row.
    const auto split = [](const std::string& text, char separator) {
        std::vector<std::string> pieces;
        std::istringstream stream(text);
        for (std::string piece; std::getline(stream, piece, separator);)
            pieces.push_back(piece);
        return pieces;
    };
    const std::vector<std::string> lines = split(csv, '\n');
    Rows rows;
    for (size_t line = 1; line < lines.size(); ++line) {
        const std::vector<std::string> names = split(lines[0], ','), values = split(lines[line], ',');
        rows.emplace_back();
        // at() throws when a row has fewer cells than the header, so a short row ends the test
        // instead of being compared with gaps.
        for (size_t i = 0; i < names.size(); ++i)
            rows.back()[names[i]] = values.at(i);
    }
    return rows;
}

struct EditorJourney : WorldMapJourney {
    // Has to come before the helpers below, which go through the editor pointer; it is null until
    // a test has set it.
    template <class Editor> Editor& enter(GameStageId stage)
    {
        goToStage(stage);
        editor = Editor::getInstance();
        return *Editor::getInstance();
    }
    static std::string pathOf(const std::string& file) { return engine::files::writablePathFor("config/" + file); }
    static std::string published(const std::string& file) { return engine::files::read(pathOf(file)); }
    /// As if the designer had copied it into the sample.
    void adopt(const std::string& file) { table(file, published(file)); }

    // The answer holds for the camera's present position and scale only, so a place has to be
    // converted again once the camera has moved.
    Vec2 inWindow(Vec2 place) const { return editor->getMapLayout()->toWorldSpace(place); }
    // Hides the lookAt of the base, so tests that have gone on to the world map name that one in
    // full.
    void lookAt(Vec2 place)
    {
        editor->setCameraPosition(place);
        look();
    }
    void tapAt(Vec2 place) { tap(inWindow(place)); }
    void dragOnMap(Vec2 from, Vec2 to) { drag(inWindow(from), inWindow(to)); }
    static engine::Color colorOf(engine::Node* dot) { return dot->find<engine::Layout>("bg")->getBackgroundColor(); }

    MapEditor* editor = nullptr;
};

// Used alone it makes a table without rows, so the editor begins without dots and the next one
// added is number 1.
constexpr const char* kBoundHeader = "BoundID,PosX,PosY,CityID1,CityID2,CityID3,CityID4,CityID5,"
                                     "Connect1,Connect2,Connect3,Connect4,Connect5,EdgePoint\n";

} // namespace

// --- All five

TEST_F(EditorJourney, PublishingWithoutAChangeLosesNothingAndASecondVisitBeginsAnew)
{
    const std::pair<GameStageId, std::vector<std::string>> editors[] = {
        { kCountryWarEditStage, { "cityBound.csv", "cityEdge.csv" } },
        { kCountryWarEditRoadStage, { "roaddetail.csv" } },
        { kCountryWarEditResourceStage, { "editor_cityResource.csv", "editor_cityBandit.csv" } },
        { kCountryWarEditAmbushStage, { "editor_cityFort.csv" } },
        { kCountryWarEditCityStage, { "editor_cityExport.csv" } },
    };
    // Works on a copy of the rows. The multiset ignores their order but still counts equal rows,
    // so a lost duplicate would be noticed.
    const auto placesIn = [](Rows rows) { // points are numbered anew, in the order of their cities
        for (auto& row : rows)
            row.erase("ResID"), row.erase("BarbarianID");
        return std::multiset(rows.begin(), rows.end());
    };
    for (const auto& [stage, files] : editors) {
        SCOPED_TRACE(stage);
        goToStage(stage);
        editor = MapEditor::ofStage(stage);
        const int nodes = editor->getMapLayout()->countChildren();
        tap("btn_publish");
        for (const std::string& file : files) {
            const Rows before = rowsOf(engine::files::read("config/" + file));
            EXPECT_FALSE(before.empty());
            EXPECT_NE(published(file), "");
            EXPECT_TRUE(placesIn(rowsOf(published(file))) == placesIn(before)) << file;
        }
        // Leaves the last dot selected and, where there is a button for it, a new dot unpublished.
        // The second visit must show neither.
        for (const auto& child : editor->getMapLayout()->getChildren())
            if (auto* dot = dynamic_cast<EditorDot*>(child.get()))
                editor->setSelectedDot(dot);
        if (isShown("btn_add"))
            tap("btn_add");

        goToStage(kManorStage);
        EXPECT_EQ(editor->getMapLayout(), nullptr);
        goToStage(stage);
        EXPECT_EQ(editor->getMapLayout()->countChildren(), nodes);
        EXPECT_EQ(editor->getSelectedDot(), nullptr);
    }
}

TEST_F(EditorJourney, TheCameraFollowsTheFingersWithinItsLimitsAndSlowsDown)
{
    auto& cities = enter<CountryWarEditMapCity>(kCountryWarEditCityStage);
    const Vec2 start = cities.getCameraPosition();
    // The finger goes 400 to the left, so the camera has to go to the right.
    drag(Vec2 { 900, 400 }, Vec2 { 500, 400 });
    EXPECT_GT(cities.getCameraPosition().x, start.x + 100);
    pinch({ 667, 375 }, 2);
    EXPECT_GT(cities.getCameraScale(), 0.5f);
    wait(1);

    GameOptions& options = *GameOptions::GetInst();
    options.CountryWarSlideMaxSpeed = 1000;
    options.CountryWarSlideDeceleration = options.ScaleDeceleration = 100;
    options.ScaleMaxSpeed = 1;
    // At scale 0.5 the top speed of 1000 counts as 2000 on the map, so a speed of 3000 gives 2000
    // in the first second and, less the deceleration of 100, 1900 in the next. At scale 1 a speed
    // of 150 gives 150 and then 50, while -100 comes to rest at 0 and does not turn round.
    const struct {
        float scale, speed, firstSecond, nextSecond;
    } slides[] = { { 0.5f, 3000, 2000, 1900 }, { 1, 150, 150, 50 }, { 1, -100, -100, 0 } };
    for (const auto& [scale, speed, firstSecond, nextSecond] : slides) {
        cities.setCameraScale(scale);
        cities.setCameraPosition({});
        cities.setSpeed({ speed, 0 });
        cities.breathe(1);
        EXPECT_NEAR(cities.getCameraPosition().x, firstSecond, 0.01);
        cities.breathe(1);
        EXPECT_NEAR(cities.getCameraPosition().x, firstSecond + nextSecond, 0.01);
    }
    // The third number is the length of each of two steps, and the last is the scale once both
    // have run. The speeds 3 and -3 lie beyond the limit of 1 set above.
    const struct {
        float scale, speed, seconds, after;
    } zooms[] = { { 0.5f, 3, 0.2f, 0.6f }, { 1, -0.1f, 0.1f, 0.8f }, { 0.3f, -3, 1, 0.2f } };
    for (const auto& [scale, speed, seconds, after] : zooms) {
        cities.setCameraScale(scale);
        cities.setScaleSpeed(speed);
        cities.breathe(seconds);
        cities.breathe(seconds);
        EXPECT_NEAR(cities.getCameraScale(), after, 0.001);
    }
}

// --- Borders

TEST_F(EditorJourney, ANewBorderDotIsLinkedMovedAndDrawnByTheWorldMap)
{
    auto& borders = enter<CountryWarEditMap>(kCountryWarEditStage);
    // Between the first two dots, with a detour into the city that they both touch.
    LinkedDot *first = borders.getDotByItemIndex(1), *second = borders.getDotByItemIndex(2);
    const Vec2 place { 1640, 7420 }, moved { 1600, 7350 }, start = borders.getCameraPosition();
    drag(Vec2 { 900, 100 }, Vec2 { 700, 100 });
    pinch({ 667, 375 }, 1.2f);
    EXPECT_GT(borders.getCameraPosition().x, start.x);
    EXPECT_GT(borders.getCameraScale(), 0.5f);
    borders.setCameraScale(0.5f);
    lookAt(place);
    // The new dot appears where the camera stands, which is why the drags below can start at that
    // place.
    tap("btn_add");
    LinkedDot* dot = borders.getDots().back();
    for (const Vec2 target : { first->getPosition(), second->getPosition(), cityAt(100) })
        dragOnMap(place, target);
    // Gives the camera time to slide, in case a drag that was meant for a link has moved the map
    // too.
    wait(1);
    EXPECT_EQ(borders.getCameraPosition(), place) << "the map followed the finger that aimed";
    EXPECT_EQ(dot->getLinks(), (std::vector { first, second }));
    EXPECT_EQ(second->getLinks().back(), dot);
    EXPECT_EQ(dot->getCityIds(), std::vector { 100 });

    // In this mode a drag carries the dot along instead of linking it. The box is tapped again
    // further down to leave the mode.
    tap("check_move");
    dragOnMap(place, moved);
    EXPECT_LT(dot->getPosition().distance(moved), 1);
    tapAt(moved);
    tap("btn_edge");
    tap("check_move");
    lookAt(place);

    const size_t count = borders.getDots().size();
    // Selecting the sixth dot lets go of the new one, which then shows its colour as an edge
    // point, and makes the sixth the one that btn_remove takes away.
    tapAt(borders.getDotByItemIndex(6)->getPosition());
    EXPECT_EQ(colorOf(dot), ink::kRed) << "an edge point that is selected no more";
    tap("btn_remove");
    // The new dot was the last, with the number count; removing an earlier one moves it down by
    // one.
    EXPECT_EQ(dot->getItemIndex(), count - 1);
    EXPECT_EQ(first->getLinks().size(), 3);

    tap("check_territories");
    EXPECT_TRUE(borders.getMapLayout()->getChildByTag(100));
    tap("check_territories");
    EXPECT_FALSE(borders.getMapLayout()->getChildByTag(100));
    // Taken while the editor is still open, because its map goes away with the stage.
    const Vec2 corner = mapPoint(dot->getX(), dot->getY());
    tap("btn_publish");
    EXPECT_TRUE(logged(pathOf("cityEdge.csv")));

    goToStage(kManorStage);
    adopt("cityBound.csv");
    adopt("cityEdge.csv");
    EXPECT_EQ(findConfig<CityBoundConfig>(static_cast<int>(count) - 1)->edgePoint, 1);
    enterMap();
    WorldMapJourney::lookAt(corner);
    // The corner must be drawn once: no dash there would mean that the moved dot did not reach the
    // world map, two that a line was doubled.
    int dashesAtCorner = 0;
    for (const auto& line : map().getRootNode()->findByName("map_border")->getChildren())
        for (const auto& dash : line->getChildren())
            dashesAtCorner += dash->getPosition().distance(corner) < 1;
    EXPECT_EQ(dashesAtCorner, 1);
}

TEST_F(EditorJourney, EdgesFollowFromLinksAndARemovedDotLeavesAlsoThoseThatGoOneWay)
{
    // Dot 1 links to itself and to a dot 9 that does not exist, dot 3 names a city 9999, and dot 4
    // links to 2 and 3, which do not link back.
    table("cityBound.csv",
        std::string(kBoundHeader)
            + "1,10,11,100,101,102,0,0,2,3,1,9,0,1\n2,20,21,102,101,100,0,0,1,0,0,0,0,0\n"
              "3,30,31,9999,102,0,0,0,1,0,0,0,0,0\n4,-40,41,0,0,0,0,0,2,3,0,0,0,0\n");
    auto& borders = enter<CountryWarEditMap>(kCountryWarEditStage);
    borders.publish();
    // Dots 1 and 2 name each other but make one edge. They share three cities, of which two fit in
    // the row; 1 and 3 share only 102, so the free place gets -1. The links of dot 4 make edges
    // although they go one way.
    EXPECT_EQ(published("cityEdge.csv"),
        "EdgeID,PosX1,PosY1,PosX2,PosY2,CityID1,CityID2\n"
        "1,10,11,20,21,100,101\n2,10,11,30,31,102,-1\n3,-40,41,20,21,-1,-1\n4,-40,41,30,31,-1,-1\n");
    EXPECT_TRUE(borders.hasEdge(2, 4) && !borders.hasEdge(2, 3));

    // The old dots 3 and 4 become 2 and 3, and links are renumbered with them. Dot 4 loses its
    // link to the removed dot although that one never listed it. The links to itself and to 9 are
    // not written either, nor is the city 9999.
    borders.removeDot(borders.getDotByItemIndex(2));
    borders.publish();
    EXPECT_EQ(published("cityBound.csv"),
        std::string(kBoundHeader)
            + "1,10,11,100,101,102,0,0,2,0,0,0,0,1\n2,30,31,102,0,0,0,0,1,0,0,0,0,0\n3,-40,41,0,0,0,0,0,2,0,0,0,0,0\n");
}

TEST_F(EditorJourney, ADotWithFiveLinksTakesNoSixthFromEitherSide)
{
    table("cityBound.csv", kBoundHeader);
    auto& borders = enter<CountryWarEditMap>(kCountryWarEditStage);
    const Vec2 middle = borders.getCameraPosition();
    const int x = static_cast<int>(middle.x), y = static_cast<int>(middle.y);
    LinkedDot *full = borders.addDot(x, y), *sixth = borders.addDot(x + 300, y);
    for (int link = 0; link < 5; ++link)
        full->addDot(borders.addDot(x + link * 200, y + 400));
    // A drag enters the link on both dots, so if one of them is full, neither may get it. The drag
    // to another dot afterwards shows that the sixth was free to link all along.
    dragOnMap(full->getPosition(), sixth->getPosition());
    dragOnMap(sixth->getPosition(), full->getPosition());
    EXPECT_TRUE(sixth->getLinks().empty());
    dragOnMap(sixth->getPosition(), full->getLinks()[1]->getPosition());
    EXPECT_EQ(sixth->getLinks().size(), 1);
}

TEST_F(EditorJourney, ATerritorysDotsAreOrderedAlongTheirLinks)
{
    table("cityBound.csv", kBoundHeader);
    auto& borders = enter<CountryWarEditMap>(kCountryWarEditStage);
    std::vector<const LinkedDot*> dots;
    // The x of a dot equals its number, so the digits that order() joins can be read as dot
    // numbers.
    for (int x = 1; x <= 5; ++x)
        dots.push_back(borders.addDot(x, 0));
    const auto link = [&](int a, int b) {
        borders.getDotByItemIndex(a)->addDot(borders.getDotByItemIndex(b));
        borders.getDotByItemIndex(b)->addDot(borders.getDotByItemIndex(a));
    };
    const auto order = [&] {
        std::string numbers;
        for (const LinkedDot* dot : orderAlongLinks(dots))
            numbers += std::to_string(dot->getX());
        return numbers;
    };
    // Without links nothing but the first dot is reached.
    EXPECT_EQ(order(), "1");
    // Dot 1 lies in the middle: over 3 it leads to 5 at one end, over 2 to 4 at the other.
    link(1, 3), link(1, 2), link(3, 5), link(2, 4);
    EXPECT_EQ(order(), "53124");
    // With 4 and 5 joined the chain closes, and the dot where it begins, 2, is repeated at the
    // end.
    link(4, 5);
    EXPECT_EQ(order(), "245312") << "a ring";
    // Dot 5 is still in the editor and keeps its links to 3 and 4, but the chain must stay within
    // the dots it was given.
    dots.pop_back();
    EXPECT_EQ(order(), "3124") << "the fifth belongs to another city";
}

TEST_F(EditorJourney, AFileThatCannotBeWrittenIsToldAndItsSecondIsLeftAlone)
{
    auto& borders = enter<CountryWarEditMap>(kCountryWarEditStage);
    // A folder of the same name, with another one in it, stands where the file should go, so the
    // file cannot be opened. publish() has to stop there, before it writes the edges.
    std::filesystem::create_directories(pathOf("cityBound.csv") + "/in the way");
    borders.publish();
    EXPECT_TRUE(logged("open file failed : " + pathOf("cityBound.csv")));
    EXPECT_FALSE(std::filesystem::exists(pathOf("cityEdge.csv")));
}

// --- Roads

TEST_F(EditorJourney, ARoadIsPickedByItsCitiesAndGetsANewBend)
{
    auto& roads = enter<CountryWarEditRoadMap>(kCountryWarEditRoadStage);
    const Vec2 place { 2100, 7600 }, moved { 2150, 7700 };
    lookAt(place);
    tap("btn_add");
    EXPECT_EQ(lastTip(), "pls select a road!");
    // The cities are tapped in the opposite order to the row, which lists 100 first.
    tapAt(cityAt(101));
    tapAt(cityAt(100));
    const CountryWarEditRoad* road = roads.getSelectedRoad();
    ASSERT_TRUE(road && road->dots.size() == 3);
    tap("btn_add");
    tap("check_move");
    dragOnMap(place, moved);
    tapAt(road->dots[2]->getPosition());
    EditorDot* removed = roads.getSelectedDot();
    EXPECT_EQ(colorOf(removed), ink::kGreen);
    tap("btn_remove");
    tapAt(moved); // the removed one must not be unselected now
    tapAt(moved);
    EXPECT_EQ(colorOf(road->dots.back()), ink::kRed);
    tap("check_straight");
    tap("btn_publish");
    tap("btn_seed");
    // The end of the header is part of the search, so the match has to be the first row of the
    // file.
    EXPECT_NE(published("roaddetail2.csv").find("PosY10\n1,100,101,1885,7582,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,\n"),
        std::string::npos);

    goToStage(kManorStage);
    adopt("roaddetail.csv");
    // Three dots, one added and one removed leave three, so the fourth place of the row is empty.
    EXPECT_EQ(findConfig<RoadDetailConfig>(1)->posX[3], 0);
    enterMap();
    player().find<sample::Marches>()->sendSoldiers(100, 1);
    WorldMapJourney::lookAt(moved);
    const int marchId = war().marches.getByIndex(war().marches.getCount() - 1)->movementId;
    // The troop must come within 10 of the dragged dot on its way, which it does only if it walks
    // the published bend. There may be no troop yet in the first frames, hence the null check.
    waitUntil(
        [&] {
            const engine::Node* troop = CountryWarMapTroopManager::getInstance()->getTroop(marchId);
            return troop && troop->getPosition().distance(moved) < 10;
        },
        90);
}

TEST_F(EditorJourney, ARoadWithAFortKeepsItsRowUntilItGetsDotsOfWhichTenAreWritten)
{
    auto& roads = enter<CountryWarEditRoadMap>(kCountryWarEditRoadStage);
    const RoadDetailConfig* row = nullptr;
    for (const RoadDetailConfig* one : allConfigs<RoadDetailConfig>())
        if (one->posX[0] != 0 && CountryWarEditRoadMap::getFortBetweenCity(one->cityID1, one->cityID2) > 0)
            row = one;
    ASSERT_TRUE(row);
    EXPECT_TRUE(roads.getTargetRoad(row->cityID1, row->cityID2)->dots.empty());
    // The editor shows no dots for this road although its row has points. Publishing it untouched
    // must write the old points again, not an empty row.
    roads.publish();
    EXPECT_EQ(rowsOf(published("roaddetail.csv")).at(row->id - 1).at("PosX1"), std::to_string(row->posX[0]));

    // The cities are given in the opposite order to the row and must still find the same road. Of
    // the dots with x from 1 to 11, the row ends with the tenth.
    for (int x = 1; x <= 11; ++x)
        roads.addDot(row->cityID2, row->cityID1, x, 7);
    roads.publish();
    EXPECT_NE(published("roaddetail.csv").find(",1,7,2,7,3,7,4,7,5,7,6,7,7,7,8,7,9,7,10,7,\n"), std::string::npos);
}

TEST_F(EditorJourney, OnlyTwoJoinedCitiesPickARoad)
{
    auto& roads = enter<CountryWarEditRoadMap>(kCountryWarEditRoadStage);
    constexpr int kFar = 703;
    // Tapping 100 twice keeps it chosen, so 101 completes the pair. The next 100 begins a new
    // pair; 703 has no road to it and takes its place, and 101, not joined to 703, does the same.
    // That is why 100 alone picks a road in the fourth case. In the last one 110 begins anew and
    // 100 completes it.
    const struct {
        std::vector<int> taps;
        bool picks;
    } cases[] = { { { 100, 100, 101 }, true }, { { 100 }, false }, { { kFar, 101 }, false }, { { 100 }, true },
        { { 110, 100 }, true } }; // each goes on from the one before
    for (const auto& [taps, picks] : cases) {
        for (const int cityId : taps)
            roads.selectCity(cityId);
        EXPECT_EQ(roads.getSelectedRoad() != nullptr, picks) << taps[0];
    }
    EXPECT_TRUE(roads.getSelectedRoad()->joins(100, 110));
}

// --- Points, forts and cities

TEST_F(EditorJourney, NewPointsTakeTheNearestCityAndOneIsPlacedByNumbers)
{
    table("editor_cityResource.csv", "ResID,CityID,PosX,PosY\n5,110,1,2\n9,100,3,4\n");
    table("editor_cityBandit.csv", "BarbarianID,CityID,PosX,PosY\n40,703,5,6\n");
    enter<CountryWarEditResourceMap>(kCountryWarEditResourceStage);
    const Vec2 place = cityAt(101) + Vec2 { 130, 0 };
    lookAt(cityAt(100) + Vec2 { 0, 130 });
    tap("btn_add_bandits");
    lookAt(place);
    tap("btn_add_resource");
    tapAt(place);
    EXPECT_EQ(text("textField_x") + " " + text("textField_y"), "2120.0 7877.0");
    // The fraction is cut off towards zero, which gives -10, and a text that is no number counts
    // as 0.
    type("textField_x", "-10.7");
    type("textField_y", "far");
    tap("btn_confirm");
    tap("btn_publish");
    // Rows are sorted by city and numbered from 1, so the old number 5 of city 110 becomes 3.
    EXPECT_EQ(published("editor_cityResource.csv"), "ResID,CityID,PosX,PosY\n1,100,3,4\n2,101,-10,0\n3,110,1,2\n");
    EXPECT_EQ(published("editor_cityBandit.csv"), "BarbarianID,CityID,PosX,PosY\n1,100,1781,7417\n2,703,5,6\n");

    // The number does not fit an int, so the coordinate has to stop at a limit instead.
    type("textField_y", "1e30");
    tap("btn_confirm");
    EXPECT_EQ(editor->getSelectedDot()->getY(), 1'000'000'000);
}

TEST_F(EditorJourney, AFortIsLinkedToTwoCitiesAndNoneIsLostToAGapInTheIds)
{
    const std::string header = "AmbushID,CityID1,CityID2,PosX,PosY\n";
    table("editor_cityFort.csv", header + "7,9999,110,5,6\n2,100,110,2200,7400\n");
    auto& forts = enter<CountryWarEditAmbushMap>(kCountryWarEditAmbushStage);
    const Vec2 place { 1900, 7600 };
    lookAt(place);
    tapAt({ 2200, 7400 });
    tap("btn_remove");
    tap("btn_add");
    // A fort has room for two cities: 101 and 100 fill it, and the drag to 110 changes nothing.
    for (const int cityId : { 101, 100, 110 })
        dragOnMap(place, cityAt(cityId));
    tap("btn_publish");
    EXPECT_EQ(forts.getForts().size(), 2);
    // The numbers are 2 and 3 with no 1 before them, so writing must not stop at the gap that the
    // removed fort left.
    EXPECT_EQ(published("editor_cityFort.csv"), header + "2,110,110,5,6\n3,101,100,1900,7600\n");
}

TEST_F(EditorJourney, ACityFollowsTheFingerOnlyInTheMoveMode)
{
    auto& cities = enter<CountryWarEditMapCity>(kCountryWarEditCityStage);
    const Vec2 place = cityAt(100), moved = place + Vec2 { 300, -200 };
    lookAt(place);
    // Outside the move mode the same drag moves the camera: the finger goes 300 to the right, the
    // camera to the left.
    dragOnMap(place, moved);
    wait(1);
    EXPECT_EQ(cities.getDots()[0]->getPosition(), place);
    EXPECT_LT(cities.getCameraPosition().x, place.x);

    // The first drag has shifted the camera, so it is set back before the drag is repeated.
    lookAt(place);
    tap("check_move");
    dragOnMap(place, moved);
    tap("btn_publish");
    adopt("editor_cityExport.csv");
    const auto* row = findConfig<EditorCityConfig>(100);
    EXPECT_LT(mapPoint(row->posX, row->posY).distance(moved), 2);
}
