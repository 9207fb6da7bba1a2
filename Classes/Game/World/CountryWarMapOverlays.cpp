// What the state of the war draws over the world map: the border, the arrows at the front, the gatherers' lines and
// the marks on single cities.

#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarCityEffects.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMiniMap.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/DashLineNode.h"
#include "Game/World/MapLayer.h"
#include "Game/World/MapPlaces.h"
#include "Game/World/Spline.h"
#include "engine/action/Action.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Text.h"

#include <algorithm>

using engine::Node;
using engine::Vec2;

/// Turns the node's x axis there.
static void pointAlong(Node* node, Vec2 direction) { HelperUtils::rotateNode(node, direction, { 1, 0 }); }

// --- Borders ---

void CountryWarMap::refreshBounds()
{
    if (!isLoaded())
        return;
    const int own = player().getStageCampSide();
    // Hiding the layer is what takes the border away when the last city is lost: drawCampBounds
    // returns on empty outlines before it clears the old lines.
    scene.layers[kBorderLayer]->setVisible(countryWar().getHoldCityCountByCamp(own) > 0);
    // Both ends are included: camps 11 to 13 on stage type 1, otherwise 0 to 10.
    const auto [first, last] = countryWar().stageType == 1 ? std::pair(11, 13) : std::pair(0, 10);
    for (int camp = first; camp <= last; ++camp)
        drawCampBounds(camp, own);
}

void CountryWarMap::refreshCampBound(int camp)
{
    if (isLoaded())
        drawCampBounds(camp, player().savedCamp);
}

void CountryWarMap::drawCampBounds(int camp, int ownCamp)
{
    std::vector<Outline> outlines;
    std::vector<OutlineSides> sides;
    RoadFounder::findBounds(camp, outlines, sides);
    // The mini map gets the outlines of every camp, even empty ones. The large map draws only the
    // player's own.
    if (miniMap)
        miniMap->drawBounds(outlines, camp);
    if (camp != ownCamp || outlines.empty())
        return;
    scene.layers[kBorderLayer]->removeAllChildren();
    for (size_t i = 0; i < outlines.size(); ++i)
        drawBound(outlines[i], sides[i]);
}

// Each tag belongs to the span between two neighbouring points, so there must be at least one more
// point than tags.
void CountryWarMap::drawBound(const Outline& points, const OutlineSides& tags)
{
    static constexpr float kDashLength = 72;
    engine::SpriteFrame* picture = engine::frames::get("Countywar_bound.png");
    const Spline curve(points);
    Node* line = Node::create(); // one action lets all its dashes blink
    line->setCascadeOpacityEnabled(true);
    for (int span = 0; span < std::ssize(tags); ++span) {
        // A span of 300 gets 4 dashes, as 300 / 72 is cut down to 4. One shorter than 72 would get
        // none, hence the minimum of 1, which also keeps placeOfDash from dividing by zero.
        const int dashes = std::max(1, static_cast<int>(points[span].distance(points[span + 1]) / kDashLength));
        const auto placeOfDash
            = [&](int dash) { return curve.interpolate(span, static_cast<float>(dash) / static_cast<float>(dashes)); };
        for (int i = 0; i < dashes; ++i) {
            engine::Sprite* dash = engine::Sprite::createWithFrame(picture);
            // The middle of the left edge, so a dash starts at its position and turns around that
            // point.
            dash->setAnchorPoint({ 0, 0.5f });
            dash->setPosition(placeOfDash(i));
            // Aims at the start of the next dash, so the dashes follow the curve. With 4 dashes
            // they start at 0, 0.25, 0.5 and 0.75 of the span, and the last one points to its end.
            // The position must be set before, as the direction is taken from it.
            pointAlong(dash, placeOfDash(i + 1) - dash->getPosition());
            dash->setScaleY(tags[span] < 0 ? -1 : 1); // its glow lies on the inner side
            line->addChild(dash);
        }
    }
    // The fade reaches the dashes only through the cascading opacity set on the line. One round
    // takes three seconds.
    line->runAction(engine::repeatForever(engine::sequence(engine::fadeIn(1), engine::delay(1), engine::fadeOut(1))));
    add(kBorderLayer, line);
}

// --- Arrows ---

void CountryWarMap::refreshFightDirecter()
{
    if (!isLoaded())
        return;
    // The cache and the layer are emptied together, because setDirecterVisible goes through the
    // cached arrows and must not meet removed ones.
    scene.directers.clear();
    scene.layers[kArrowLayer]->removeAllChildren();
    const int own = player().getStageCampSide();
    std::vector<City*> enemies;
    for (const CountryCity& city : countryWar().cities) {
        if (city.holderCamp != own)
            continue;
        // The list is shared by all rounds of the loop and must hold only the neighbours of this
        // city.
        enemies.clear();
        RoadFounder::findLinkOtherCampCitys(city.cityId, own, enemies);
        for (const City* enemy : enemies)
            drawDirecter(city.cityId, enemy->id);
    }
}

void CountryWarMap::drawDirecter(int from, int to)
{
    static constexpr struct {
        const char* animation;
        float length;
    } kShort { "animation0", 350 }, kMiddle { "animation1", 800 }, kLong { "animation2", 1000 };
    static constexpr float kBeforeTarget = 60;
    const auto start = findPlace<CityConfig>(from);
    const auto target = findPlace<CityConfig>(to);
    if (!start || !target)
        return;
    const Vec2 way = *target - *start;
    const float length = way.length();
    // Picks the animation by distance, then stretches it to fit: a way of 600 takes the middle one
    // at 600 / 800 = 0.75. The factor stays within 0.6 and 2, so a way of 100 uses the short one
    // at 0.6, not 0.29.
    const auto& look = length <= 400 ? kShort : length <= 750 ? kMiddle : kLong;

    UiComponent* arrow = UiComponent::create("ui/countryWar/countryWarArrow.csb");
    if (Node* base = arrow->findByName("base"))
        base->setScaleX(std::clamp(length / look.length, 0.6f, 2.f));
    pointAlong(arrow, way);
    add(kArrowLayer, arrow);
    arrow->playUiAnimation(look.animation, true);
    // Puts the arrow 60 units before the target, on the line between the cities. If both are at
    // the same spot, the factor is 0, which avoids a division by zero.
    arrow->setPosition(*target - way * (length > 0 ? kBeforeTarget / length : 0));
    const CountryCity* city = countryWar().getCountryCityByCityId(to);
    // A target without a record counts as open, so its arrow shows.
    arrow->setVisible(!city || city->safeState != kCityProtected);
    scene.directers.push_back({ arrow, from, to });
}

void CountryWarMap::setDirecterVisible(int cityId, bool visible)
{
    // Several of the own cities may border on the same target, so the search does not stop at the
    // first match.
    for (const CountryWarDirecterCache& directer : scene.directers)
        if (directer.to == cityId)
            directer.arrow->setVisible(visible);
}

// --- Gatherers ---

static bool isOnTheWay(const GatherMarching* march) { return march && march->phase != 1 && march->phase != 2; }

static void drawGatherLine(DashLineNode& line, const GatherMarching& march, bool isWanted)
{
    // Each lookup depends on the one before, so home is set only if the line is wanted and the
    // troop, the point and the city all exist. In all other cases the line is emptied but its node
    // stays, ready for a later refresh.
    const Node* troop = isWanted ? CountryWarCollectTroopManager::getInstance()->getTroop(march.movementId) : nullptr;
    const auto point = troop ? findPlace<ResourcePosConfig>(march.pointId) : std::nullopt;
    const auto home = point ? findPlace<CityConfig>(march.cityId) : std::nullopt;
    // The line runs from where the troop is now to where it is heading: the point in phase 0,
    // otherwise home. Phases 1 and 2 do not get here, as refreshGatherLines skips them.
    if (home)
        line.redrawLine(troop->getPosition(), march.phase == 0 ? *point : *home,
            march.camp == player().role.camp ? kOwnGatherLine : kEnemyGatherLine);
    else
        line.clear();
}

void CountryWarMap::refreshGatherLines()
{
    static constexpr int kDrawsLines = 14; // a constant of the client
    const bool areWanted = Figure::getInstance()->getClientInitValue(kDrawsLines) >= 1;
    MapLayer& lines = *scene.layers[kGatherLineLayer];
    // First the lines whose march is gone or no longer on the way are removed. The loop runs
    // backwards because a removal shifts the children behind it. The tag is the movement's id,
    // which the second loop uses to find a line again and not create it twice.
    for (int i = lines.countChildren() - 1; i >= 0; --i)
        if (Node* line = lines.getChildren()[i]; !isOnTheWay(countryWar().getGatherMarchingByMoveId(line->getTag())))
            lines.removeChild(line);
    for (const GatherMarching& march : countryWar().gatherMarches) {
        if (!isOnTheWay(&march))
            continue;
        auto* line = static_cast<DashLineNode*>(lines.findTagged(march.movementId));
        if (!line) {
            line = DashLineNode::create();
            lines.addChild(line, 0, march.movementId);
        }
        drawGatherLine(*line, march, areWanted);
    }
}

// --- Marks on cities ---

void CountryWarMap::addMark(Layer layer, Node* mark, Vec2 position, int cityId)
{
    // The city's id as tag ties the mark to its city; the callers ask lacksMark with the same
    // layer and id before they create one.
    mark->setTag(cityId);
    mark->setPosition(position);
    add(layer, mark);
}

void CountryWarMap::addCityFightAnim(Vec2 position, int cityId)
{
    if (!lacksMark(kFightLayer, cityId))
        return;
    UiComponent* fight = UiComponent::create("ui/convoy/convoyFight.csb");
    fight->playUiAnimation("animation0", true);
    addMark(kFightLayer, fight, position, cityId);
}

namespace {

/// Says what the officials want done at a city, or that the capital is to be won back.
class StrategyMark : public UiComponent {
public:
    static StrategyMark* create() { return make<StrategyMark>("ui/countryWar/countryWarTargetEffect.csb"); }
    void onInit() override;
    void showCity(int cityId);

private:
    // Only the width follows the text; the height stays as it is in the layout.
    void setPlateWidth(float width) { imgPlate->setContentSize({ width, imgPlate->getContentSize().height }); }

    engine::BitmapText* fntTitle = nullptr;
    Node* imgPlate = nullptr;
    Node* nodeStrategy = nullptr;
    Node* nodeRecapture = nullptr;
};

// Binds the parts that showCity writes to, so it has to run before that.
void StrategyMark::onInit()
{
    bind(fntTitle, "fnt_title");
    bind(imgPlate, "img_bg_name");
    bind(nodeStrategy, "node_strategy");
    bind(nodeRecapture, "node_recapture_capital");
    playUiAnimation("animation_0", true);
}

void StrategyMark::showCity(int cityId)
{
    static constexpr float kRecaptureWidth = 140;
    static constexpr float kWidths[] = { 120, 120, 180, 240 }; // by the number of targets
    const CountryManager& graph = *CountryManager::getInstance();
    // A lost capital takes precedence: its plate has a fixed width, and the strategy units are not
    // read at all.
    const bool isLostCapital = graph.isCaptitalCity(cityId) && graph.isCapitalLose();
    nodeStrategy->setVisible(!isLostCapital);
    nodeRecapture->setVisible(isLostCapital);
    if (isLostCapital)
        return setPlateWidth(kRecaptureWidth);

    std::string title;
    int targets = 0;
    for (const StrategyUnit& unit : guild().strategy.units) {
        if (unit.cityId != cityId)
            continue;
        // Counted even if its type has no config, so the plate can be wider than the names need.
        // Two units named A and B give "A/B" and a width of 180.
        ++targets;
        if (const auto* type = findConfig<StrategyTypeConfig>(unit.strategyType))
            title += (title.empty() ? "" : "/") + type->name;
    }
    fntTitle->setString(title);
    setPlateWidth(kWidths[targets]);
}

} // namespace

void CountryWarMap::addCityStrategyEffect(Vec2 position, int cityId)
{
    if (!lacksMark(kStrategyLayer, cityId))
        return;
    StrategyMark* mark = StrategyMark::create();
    mark->showCity(cityId);
    addMark(kStrategyLayer, mark, position, cityId);
}

void CountryWarMap::addCitySurpriseEffect(Vec2 position, int cityId)
{
    if (!lacksMark(kEffectLayer, cityId))
        return;
    auto* box = UiCountryWarCityTreasureEffect::create();
    box->playUiAnimation("animation0", true);
    addMark(kEffectLayer, box, position, cityId);
    box->setCityId(cityId); // one whose time is over goes again at once
}

void CountryWarMap::removeAllCitySurpriseEffect()
{
    // Empties the whole layer, so the results placed by addCityVersusResult go as well.
    if (isLoaded())
        scene.layers[kEffectLayer]->removeAllChildren();
}

void CountryWarMap::addCityVersusResult(Vec2 position, int cityId, bool win)
{
    // Shares its layer with the treasure boxes, so the check covers both kinds of mark.
    if (lacksMark(kEffectLayer, cityId))
        addMark(kEffectLayer, UiCountryWarCityResult::create(win), position, cityId);
}

void CountryWarMap::createRoads()
{
    static constexpr engine::Color kYellow { 255, 255, 0 };
    if (!isLoaded())
        return;
    // Each road runs from city to city through its drawn points. A slot counts only if both
    // coordinates are above 0, and a road with an unknown city is left out. Nothing is cleared
    // first, so each call adds another set of lines.
    for (const RoadDetailConfig* road : allConfigs<RoadDetailConfig>()) {
        const City* first = getCityById(road->cityID1);
        const City* second = getCityById(road->cityID2);
        if (!first || !second)
            continue;
        Outline points { first->getPosition() };
        for (size_t i = 0; i < std::size(road->posX); ++i)
            if (road->posX[i] > 0 && road->posY[i] > 0)
                points.push_back(mapPoint(road->posX[i], road->posY[i]));
        points.push_back(second->getPosition());
        engine::DrawNode* line = engine::DrawNode::create(3);
        line->drawOutline(points, false, kYellow);
        scene.rootNode->addChild(line);
    }
}
