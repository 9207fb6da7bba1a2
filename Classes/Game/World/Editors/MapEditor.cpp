/*
 * Holds the five editors, one slot for each stage, and does what they share: writing tables,
 * moving a camera over the map, choosing dots and drawing guides. init() hangs a camera node on
 * the root scene, and load() puts a map under it, after which the subclass adds its dots in
 * onLoad(). Speeds given to the camera are spent by breathe(), frame by frame. Dots and lines
 * belong to the map, so pointers to them are good only until unload().
 */
#include "Game/World/Editors/MapEditor.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/World/CountryManager.h"
#include "Game/World/Editors/CountryWarEditAmbushMap.h"
#include "Game/World/Editors/CountryWarEditMap.h"
#include "Game/World/Editors/CountryWarEditMapCity.h"
#include "Game/World/Editors/CountryWarEditResourceMap.h"
#include "Game/World/Editors/CountryWarEditRoadMap.h"
#include "Game/World/MapPlaces.h"
#include "engine/base/Log.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"
#include "engine/file/Files.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"
#include "engine/text/Label.h"

using engine::Node;
using engine::Vec2;

// --- Tables ---

TableText::TableText(std::string_view header, std::string_view rowEnd)
    : text(std::string(header) + '\n')
    , rowEnd(rowEnd)
{
}

void TableText::addRow(const std::vector<int>& values)
{
    // The separator is empty before the first value only, so {3, 5} becomes "3,5". An empty row
    // adds nothing but the row's end.
    for (const char* separator = ""; const int value : values)
        text += std::exchange(separator, ",") + std::to_string(value);
    text += rowEnd;
}

bool TableText::write(const char* name) const
{
    const std::string path = engine::files::writablePathFor(name);
    const bool isWritten = engine::files::write(path, text);
    engine::log(isWritten ? "published %s" : "open file failed : %s", path.c_str());
    return isWritten;
}

// --- The five ---

static std::array<engine::RefPtr<MapEditor>, 5> instances; // by stage

// The slot is the stage's distance from the first editor stage, so the five have to be numbered in
// a row. For a stage outside them at() throws.
engine::RefPtr<MapEditor>& MapEditor::slotOf(GameStageId stage) { return instances.at(stage - kCountryWarEditStage); }

MapEditor* MapEditor::ofStage(int stage)
{
    switch (stage) {
    case kCountryWarEditRoadStage:
        return CountryWarEditRoadMap::getInstance();
    case kCountryWarEditResourceStage:
        return CountryWarEditResourceMap::getInstance();
    case kCountryWarEditAmbushStage:
        return CountryWarEditAmbushMap::getInstance();
    case kCountryWarEditCityStage:
        return CountryWarEditMapCity::getInstance();
    default:
        return CountryWarEditMap::getInstance();
    }
}

void MapEditor::purgeAll() { instances = {}; }

MapEditor::MapEditor() = default;

MapEditor::~MapEditor()
{
    // The scene holds the node as well, so giving up this reference alone would leave the map on
    // show. The node is null if init() found no scene.
    if (cameraNode)
        cameraNode->removeFromParent();
}

bool MapEditor::init()
{
    static constexpr int kCameraZ = 5;
    Node* scene = GameManager::getInstance()->getRootScene();
    if (!scene)
        return false;
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    cameraNode = Node::create();
    cameraNode->setContentSize(window);
    cameraNode->setAnchorPoint({ 0.5f, 0.5f });
    cameraNode->setPosition(window.width / 2, window.height / 2);
    scene->addChild(cameraNode, kCameraZ);
    return true;
}

void MapEditor::load(const std::string& layout, const std::string& spriteSheet)
{
    static constexpr float kFirstScale = 0.5f;
    // Has to come before the new list of sheets is stored, since unload() releases those that the
    // list names.
    unload();
    sheets = { spriteSheet, "ui/countryWar/countryWraMap2_1.plist", "ui/countryWar/countryWraMap2_2.plist",
        "ui/countryWar/countryWraMap2_3.plist" };
    for (const std::string& sheet : sheets)
        ResourceManager::getInstance()->loadImage(sheet, false);

    Node* loaded = engine::loadLayout(layout);
    mapLayout = loaded ? loaded : Node::create(); // the loader has said what is missing
    if (engine::Timeline* timeline = engine::loadTimeline(layout)) {
        mapLayout->runAction(timeline);
        timeline->gotoFrameAndPause(0);
    }
    cameraNode->addChild(mapLayout);
    // Without such a node the camera keeps the place and scale that it had on the map before.
    if (const Node* start = mapLayout->findByName("node_initCameraPos")) {
        setCameraPosition(start->getPosition());
        setCameraScale(kFirstScale);
    }
    // Comes last, because the subclass hangs its dots and lines on the layout.
    onLoad();
}

void MapEditor::unload()
{
    // The lists and pointers into the map are emptied before the nodes they point to are removed.
    onUnload();
    selectedDot = nullptr;
    mapLayout = nullptr;
    isAiming = false;
    cameraNode->removeAllChildren();
    // The sheets go after the nodes that draw from them. The list is emptied on the way, so a
    // second unload() releases nothing twice.
    for (const std::string& sheet : std::exchange(sheets, {}))
        ResourceManager::getInstance()->unLoadImage(sheet, false);
}

// --- The camera ---

static const GameOptions& options() { return *GameOptions::GetInst(); }

void MapEditor::breathe(float dt)
{
    // The speeds are not spent meanwhile. After the drag mode what is left of them carries on;
    // after aiming, setAiming() has cleared them.
    if (!isDragMode() && !isAiming)
        updateCamera(dt);
}

void MapEditor::updateCamera(float dt)
{
    if (panVelocity != Vec2())
        pan(dt);
    if (zoomSpeed != 0)
        zoom(dt);
}

void MapEditor::pan(float dt)
{
    setCameraPosition(cameraPosition + panVelocity * dt);
    // The speed falls by a fixed amount a second and keeps its direction. At speed 100 with a loss
    // of 40 the factor is 0.6, which leaves 60; at speed 30 the same loss would turn it round, so
    // it stops.
    const float speed = panVelocity.length(), loss = options().CountryWarSlideDeceleration * dt;
    panVelocity = speed > loss ? panVelocity * ((speed - loss) / speed) : Vec2();
}

void MapEditor::zoom(float dt)
{
    const float scale = getCameraScale() + zoomSpeed * dt, loss = options().ScaleDeceleration * dt;
    setCameraScale(scale > options().MaxScale ? options().MaxScale : std::max(scale, options().MinScale));
    // copysign() takes the loss toward zero from either side: -0.5 with a loss of 0.2 becomes
    // -0.3. At a limit of the scale the speed still runs down in this way instead of ending at
    // once.
    zoomSpeed = std::abs(zoomSpeed) > loss ? zoomSpeed - std::copysign(loss, zoomSpeed) : 0;
}

void MapEditor::setSpeed(Vec2 velocity)
{
    // The limit holds in window units, before the division by the scale. With a limit of 1000, a
    // velocity of 2000 at scale 0.5 is cut to 1000 and then becomes 2000 map units a second, which
    // looks the same on the window at any zoom.
    const float limit = options().CountryWarSlideMaxSpeed, scale = getCameraScale();
    if (velocity.length() > limit)
        velocity = velocity * (limit / velocity.length());
    panVelocity = scale != 0 ? Vec2 { velocity.x / scale, velocity.y / scale } : Vec2();
}

void MapEditor::setScaleSpeed(float speed)
{
    const float limit = options().ScaleMaxSpeed;
    // The mean of the old speed and the new one, which is cut to the limit first. With a limit of
    // 2, an old speed of 1 and 5 asked for, it is 1.5.
    zoomSpeed = (zoomSpeed + std::max(-limit, std::min(speed, limit))) * 0.5f;
}

void MapEditor::setCameraPosition(Vec2 position)
{
    cameraPosition = position;
    const engine::Size size = cameraNode->getContentSize();
    // The anchor is a share of the node's size and lies on the node's position, the middle of the
    // window. For a node of 1000 by 500, the point (2000, 250) gives (2, 0.5), so values beyond 1
    // are normal. Scaling works about the anchor and keeps that point in the middle.
    cameraNode->setAnchorPoint({ position.x / size.width, position.y / size.height });
}

void MapEditor::setCameraScale(float scale) { cameraNode->setScale(scale); }

float MapEditor::getCameraScale() const { return cameraNode->getScale(); }

void MapEditor::setAiming(bool value)
{
    // Only the end of an aim clears the speeds; false at any other time leaves a running slide
    // alone.
    if (std::exchange(isAiming, value) && !value) {
        panVelocity = {};
        zoomSpeed = 0;
    }
}

// --- Dots and cities ---

void MapEditor::placeDot(EditorDot* dot, Vec2 position, int z)
{
    dot->setPosition(position);
    mapLayout->addChild(dot, z);
}

void MapEditor::setSelectedDot(EditorDot* dot)
{
    // Choosing the same dot again keeps its mark; null takes the mark off and leaves none chosen.
    if (selectedDot && selectedDot != dot)
        selectedDot->setSelected(false);
    selectedDot = dot;
}

void MapEditor::discardDot(EditorDot* dot)
{
    if (selectedDot == dot)
        selectedDot = nullptr;
    setAiming(false); // the finger may have been on it
    // Has to come before the removal, which may destroy the dot, while its lines hang on the map
    // and would stay.
    dot->clear();
    dot->removeFromParent();
}

City* MapEditor::getCity(int x, int y)
{
    // Where the circles of two cities overlap, the one listed first wins, not the nearer one.
    for (City* city : CountryManager::getInstance()->getCities())
        if (city->getPosition().distance(mapPoint(x, y)) <= kCityReach)
            return city;
    return nullptr;
}

City* MapEditor::getCityById(int cityId) { return CountryManager::getInstance()->getCityById(cityId); }

// --- Guides ---

void MapEditor::drawCityDiscs()
{
    static constexpr Vec2 kLineOffset { 0, 50 };
    for (const City* city : CountryManager::getInstance()->getCities()) {
        engine::DrawNode* disc = addDrawNode(mapLayout, 2);
        disc->setPosition(city->getPosition());
        // The radius is the reach that getCity() uses, so the disc shows where a point counts as
        // the city.
        disc->fillCircle({}, kCityReach, ink::kRed);
        if (const auto* config = findConfig<CityConfig>(city->id)) {
            addCaption(mapLayout, std::to_string(city->id), 3, city->getPosition() + kLineOffset);
            addCaption(mapLayout, config->name, 3, city->getPosition() - kLineOffset);
        }
    }
}

void MapEditor::drawRoadGuides()
{
    // Ids are looked up from 1 to the number of rows; a gap is skipped, and a row with a higher id
    // is not drawn.
    for (int id = 1, count = allConfigs<RoadDetailConfig>().size(); id <= count; ++id) {
        const auto* road = findConfig<RoadDetailConfig>(id);
        const City* from = road ? getCityById(road->cityID1) : nullptr;
        const City* to = road ? getCityById(road->cityID2) : nullptr;
        if (!from || !to)
            continue;
        std::vector<Vec2> points { from->getPosition() };
        for (size_t i = 0; i < std::size(road->posX); ++i)
            if (road->posX[i] > 0 && road->posY[i] > 0)
                points.push_back(mapPoint(road->posX[i], road->posY[i]));
        points.push_back(to->getPosition());
        drawPath(addDrawNode(mapLayout, 3), points, ink::kYellow);
    }
}

void MapEditor::drawCityPictures(bool withIds)
{
    Node* layer = Node::create();
    // Hangs on the camera beside the map, so it moves along with it and goes in unload().
    cameraNode->addChild(layer);
    for (const CityConfig* city : allConfigs<CityConfig>()) {
        engine::Sprite* picture = createCityPicture(*city);
        picture->setPosition(placeOf(*city));
        layer->addChild(picture);
        const engine::Size size = picture->getContentSize();
        if (withIds)
            addCaption(picture, std::to_string(city->id), 1.5f, { size.width / 2, size.height / 2 });
    }
}

engine::DrawNode* addDrawNode(Node* parent, float lineWidth, int z)
{
    engine::DrawNode* node = engine::DrawNode::create(lineWidth);
    parent->addChild(node, z);
    return node;
}

void drawPath(engine::DrawNode* lines, const std::vector<Vec2>& points, engine::Color color)
{
    for (size_t i = 1; i < points.size(); ++i)
        lines->drawLine(points[i - 1], points[i], color);
}

engine::Label* addCaption(Node* parent, const std::string& text, float scale, Vec2 position)
{
    engine::Label* label
        = engine::Label::create(text, { .font = "fonts/Microsoft Yahei.ttf", .size = 32, .outlineSize = 2 });
    label->setScale(scale);
    label->setPosition(position);
    parent->addChild(label, MapEditor::kLabelZ);
    return label;
}

engine::Sprite* createCityPicture(const CityConfig& city)
{
    static constexpr const char* kPass = "countryWar/CountryWar_Btn_Build3_Normal.png";
    static constexpr const char* kByType[]
        = { "countryWar/CountryWar_Btn_Build1_Normal.png", "countryWar/CountryWar_Btn_Build4_Normal.png",
              "countryWar/CountryWar_Btn_Build2_Normal.png", "countryWar/CountryWar_Btn_Build1_Normal.png" };
    const bool isKnown = city.cityType >= 0 && city.cityType < std::ssize(kByType);
    const char* frame = city.isslip > 0 ? kPass : isKnown ? kByType[city.cityType] : nullptr;
    // A slip outranks the type. If there is no frame name or no such frame, an empty sprite stands
    // in, so that callers can place it and caption it without a check for null.
    engine::Sprite* picture = frame ? engine::Sprite::createWithFrameName(frame) : nullptr;
    return picture ? picture : engine::Sprite::create();
}
