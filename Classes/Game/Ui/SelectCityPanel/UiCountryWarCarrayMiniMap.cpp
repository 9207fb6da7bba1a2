/*
 * Draws the world in small inside `boundNode`: camp territories at the bottom, city dots above
 * them, and on top a frame for the part the picker shows. `onInit` has to run first, since it
 * works out `ratio`, by which the other methods turn world places into mini map places, and
 * creates the layers they draw on. Data comes in through `loadCity`, `drawBounds` and
 * `setCameraPosition`. Control goes the other way through `onTouch`, which turns the finger's
 * place into scroll percents for the open picker that `type` selects.
 */
#include "Game/Ui/SelectCityPanel/UiCountryWarCarrayMiniMap.h"

#include "Game/Data/GameOptions.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/CountryWarPanel/UiMiniMapAttackEffect.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/SelectCityPanel/CityMapPanel.h"
#include "Game/Ui/SelectCityPanel/Kinds.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"
#include "engine/loop/Director.h"

static constexpr int kTerritoryZ = 1, kCityZ = 2, kFrameZ = 3;
static constexpr uint8_t kTerritoryAlpha = 77;
static constexpr engine::Color kFrameColor { 234, 203, 0, 255 }, kFreeCityColor { 176, 240, 247, 255 };

static constexpr float kWorldViewDivisor = 1 / 2.45f, kVersusViewDivisor = 48.f / 13;

void UiCountryWarCarrayMiniMap::onInit()
{
    const float viewDivisor = player().stageType == kVersusMap ? kVersusViewDivisor : kWorldViewDivisor;
    ratio = ratioToStage(getWidget("map")->getContentSize(), player().stageType);

    // The opacity of `boundNode` stays its own, while each layer below passes its opacity on to
    // what is drawn in it.
    boundNode->setCascadeOpacityEnabled(false);
    const auto add = [this](auto* layer, int z) {
        layer->setCascadeOpacityEnabled(true);
        boundNode->addChild(layer, z);
        return layer;
    };
    engine::Node* territoryLayer = add(engine::Node::create(), kTerritoryZ);
    // Taken by reference, so that the assignment inside the call fills the array itself.
    for (engine::DrawNode*& territory : territories)
        territoryLayer->addChild(territory = engine::DrawNode::create());
    cityLayer = add(engine::Node::create(), kCityZ);
    cameraFrame = add(engine::DrawNode::create(), kFrameZ);
    cameraFrame->setName("view_frame");
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    // Drawn once from the node's own origin. Afterwards only the node is moved, so the frame keeps
    // its size.
    cameraFrame->drawRect(
        {}, toOverview({ window.width / viewDivisor, window.height / viewDivisor }, ratio), kFrameColor);

    bind(imgSelf, "img_self");
    bind(layoutTouch, "layout_touch");
    layoutTouch->setTouchEnabled(true);
    layoutTouch->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
    layoutTouch->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { onTouch(phase); });
}

void UiCountryWarCarrayMiniMap::loadCity(int excludedCityId)
{
    // Dots from an earlier call are found again by their tag. A repeated call therefore only moves
    // and recolours them, and the attack mark is decided once, when `createDot` runs.
    std::unordered_map<int, engine::Node*> dots;
    for (const auto& dot : cityLayer->getChildren())
        dots[dot->getTag()] = dot.get();
    for (const CountryCity& city : countryWar().cities) {
        const auto* row = findConfig<CityConfig>(city.cityId);
        if (!row)
            return;
        engine::Node*& dot = dots[city.cityId];
        if (!dot)
            dot = createDot(*row, city.cityId != excludedCityId);
        dot->setPosition(toOverview(placeOf(*row), ratio));
        // A camp without an entry in the colour table leaves the dot as it was. Camp 0 stands for
        // a free city and gets its own colour in place of the table's.
        if (const auto color = g_CountryWarFlagColor[city.holderCamp])
            dot->setColor(city.holderCamp == 0 ? kFreeCityColor : *color);
    }
    if (const auto color = g_CountryWarFlagColor[player().getStageCampSide()])
        imgSelf->setColor(*color);
}

engine::Node* UiCountryWarCarrayMiniMap::createDot(const CityConfig& city, bool mayBeMarked)
{
    static constexpr float kScales[] = { 0.8f, 1.4f, 0.8f, 0.8f, 0.6f };
    engine::Sprite* dot = engine::Sprite::create();
    dot->setSpriteFrame("countryWarMiniMap/CountryWar_Pic_Build_Big.png");
    dot->setTag(city.id);
    // A type outside the table uses the scale of type 0: type 1 gives 1.4, type 7 gives 0.8.
    dot->setScale(kScales[city.cityType >= 0 && city.cityType < std::ssize(kScales) ? city.cityType : 0]);
    cityLayer->addChild(dot, kCityZ);
    if (mayBeMarked && countryWar().checkCityResource(city.id)
        && heroBag().getCountryWarHeroCountByCityIdAndState(city.id, kHeroEncamped) > 0) {
        engine::Node* mark = UiMiniMapAttackEffect::create(UiMiniMapAttackEffect::kEnemySide);
        // The mark is a child of the dot, so half the dot's own size is its centre, and the dot's
        // scale applies to the mark too.
        mark->setPosition({ dot->getContentSize().width / 2, dot->getContentSize().height / 2 });
        dot->addChild(mark);
    }
    return dot;
}

void UiCountryWarCarrayMiniMap::setCameraPosition(engine::Vec2 fraction)
{
    // The fraction runs from 0 to 1 over the mini map: 0.5 of a width of 200 puts the frame's
    // origin at 100.
    const engine::Size size = boundNode->getContentSize();
    cameraFrame->setPosition({ fraction.x * size.width, fraction.y * size.height });
}

void UiCountryWarCarrayMiniMap::drawBounds(const std::vector<Outline>& outlines, int camp)
{
    // Camps count from 1 and the array from 0: camp 3 draws into `territories[2]`, while camps 0
    // and 9 draw nothing. Callers may thus loop from 0.
    if (camp < 1 || camp > std::ssize(territories))
        return;
    engine::DrawNode* territory = territories[camp - 1];
    // Without this a second call would paint over the old borders instead of replacing them.
    territory->clear();
    for (const Outline& outline : outlines) { // a land of several pieces is the darker for it
        drawTerritoryOutlines(territory, { outline }, ratio);
        drawTerritoryArea(territory, camp, ratio, kTerritoryAlpha);
    }
}

CityMapPanel* UiCountryWarCarrayMiniMap::findPanel() const
{
    if (type != kDestinationType && type != kTradeType)
        return nullptr;
    return findOpenPanel<CityMapPanel>(type == kTradeType ? kUiNormalSelectCityPanel : kUiCountryWarSelectCityPanel);
}

void UiCountryWarCarrayMiniMap::onTouch(engine::TouchPhase phase)
{
    CityMapPanel* panel = findPanel();
    if (!panel)
        return;
    // Scroll percents count from the top but node places from the bottom, hence the flipped y. On
    // a map of 200 by 100 a touch at (50, 80) gives 25 and 20. The clamp holds a finger that has
    // slid off the map at its edge, and a size of zero is not divided by.
    const auto percentsAt = [this](engine::Vec2 touch) -> engine::Vec2 {
        const engine::Vec2 place = layoutTouch->toNodeSpace(touch);
        const engine::Size size = boundNode->getContentSize();
        const auto percent
            = [](float part, float whole) { return whole > 0 ? std::clamp(part / whole, 0.f, 1.f) * 100 : 0; };
        return { percent(place.x, size.width), 100 - percent(place.y, size.height) };
    };
    engine::ScrollView* view = panel->getScrollView();
    if (phase == engine::TouchPhase::Moved) {
        // The map follows a dragging finger at once. Only lifting the finger starts an animated
        // scroll.
        view->jumpToPercent(percentsAt(layoutTouch->getTouchMovePosition()));
    } else if (phase == engine::TouchPhase::Ended) {
        view->scrollToPercent(percentsAt(layoutTouch->getTouchEndPosition()), 0.5f);
        view->stopAllActions();
        // The refresh comes 0.2 s into a scroll of 0.5 s, so cities get their markers while the
        // map is still moving.
        HelperUtils::performFuntionDelay(view, [panel] { panel->updateView(); }, 0.2f);
    }
}
