/*
 * Lets the player pick a city for a strategy slot from a list tied to a small map. Showing the
 * panel asks for the cities; their arrival builds the markers, fills the list for the current tab
 * and draws the territories. A tab replaces the candidates, while a touch on the map moves the
 * frame and sorts the same candidates around it. The markers serve as the source of positions for
 * all of this, so they must exist before the list is refreshed. Moving the frame or changing the
 * tab also drops the selection, and publishing needs one.
 */
#include "Game/Ui/NationPanel/UiNationStrategyTargetSelectCityPanel.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/CountryWarPanel/UiMiniMapAttackEffect.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiStrategyTargetSelectCitySingleItem.h"
#include "engine/action/Action.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"
#include "engine/loop/Director.h"

#include <unordered_set>

using Panel = UiNationStrategyTargetSelectCityPanel;
using engine::Vec2;

static const RegisterUi<Panel> kRegistration(kUiNationStrategyTargetSelectCityPanel);

// Markers and effects share one parent, and a marker's tag is its plain city id. The offset keeps
// them apart: city 37 has its marker at 37 and its effect at 20037.
static constexpr int kEffectTags = 20'000; // and the city's id

/// One that is caught in its pulse ends it at once.
static void calm(engine::Node* marker)
{
    // The count must be read before the actions are stopped, as it would be zero afterwards and a
    // half-grown marker would keep that size.
    if (marker->countActions() > 0)
        marker->setScale(1);
    marker->stopAllActions();
}

void Panel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur,
        .open = kOpenPop,
        .close = kCloseAtOnce,
        .stack = false,
        .sheets = { "ui/guildPanel/guildTargetSelectPanel.plist" } });
}

void Panel::bindMembers()
{
    // The slot is reset here as well, so setUnitType has to be called after the members are bound,
    // or publishing would pass -1.
    strategyType = slot = -1;
    selectedCityId = 0;
    savedCentre = {};
    bind(txtNoTarget, "txt_no_target");
    bind(txtBonus, "txt_desc");
    bind(imgOwnCamp, "img_self");
    bindClick(btnPublish, "btn_ok", [this] { onClickedBtn(kPublish); });
    bindClick("btn_close", [this] { onClickedBtn(kClose); });
    bindTabs(tabs, { "btn_tab_0", "btn_tab_1", "btn_tab_6" }, [this](int type) { onClickedTab(type); });
    const auto fill = [this](UiStrategyTargetSelectCitySingleItem* cell, int index) {
        // The index stays in range because refreshPanel and setVisibleAreaPos set the row count
        // from the candidates after changing them.
        const int cityId = candidates[static_cast<size_t>(index)];
        cell->setCityID(cityId);
        cell->setSelected(isCitySelected(cityId));
        cell->setInCamera(isCityInCamera(cityId));
    };
    bindGrid(rows, "listItems", fill, { .gradual = true });
    bindMap();
}

void Panel::bindMap()
{
    static constexpr int kCityZ = 1024, kFrameZ = 1025;
    static constexpr float kFrameHeight = 24, kTerritoryDrop = -5;
    static constexpr engine::Color kFrameColor { 234, 203, 0, 255 };
    bind(map, "map");
    map->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) {
        // The raw touch point is remembered, before it is kept inside the map, so that later
        // refreshes and tab changes return to it.
        if (phase == engine::TouchPhase::Began)
            setVisibleAreaPos(savedCentre = map->toNodeSpace(map->getTouchBeganPosition()));
    });
    ratio = ratioToStage(map->getContentSize(), countryWar().stageType);
    engine::Node* land = getWidget("layout_bound");
    for (size_t i = 0; i < borders.size(); ++i)
        for (engine::DrawNode** layer : { &borders[i], &areas[i] }) {
            hold(*layer, engine::DrawNode::create());
            (*layer)->setPositionY(kTerritoryDrop);
            land->addChild(*layer);
        }
    hold(cityLayer, engine::Node::create());
    map->addChild(cityLayer, kCityZ);

    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    // The frame has the proportions of the window: at 1920 by 1080 it is about 42.7 wide and 24
    // high.
    frameSize = { window.width / window.height * kFrameHeight, kFrameHeight };
    const Vec2 corner { frameSize.width / 2, frameSize.height / 2 };
    hold(viewFrame, engine::DrawNode::create());
    viewFrame->setName("view_frame");
    // Drawn around its own origin, so the node's position is the centre of the frame.
    // isCityInCamera and setVisibleAreaPos count on that.
    viewFrame->drawRect(corner * -1, corner, kFrameColor);
    viewFrame->setVisible(false);
    map->addChild(viewFrame, kFrameZ);
}

void Panel::onShow()
{
    observeAnswer(kCityListArrived, &Panel::onRecieveCityList);
    const auto ask = [] {
        countryWar().requestCityList();
        beginWait();
    };
    observe(kReconnected, ask); // the answer may have gone with the line
    // Markers that are still there mean the cities have been loaded, so the panel neither hides
    // nor asks again. Closing empties them, which makes the next opening ask.
    if (!markers.empty())
        return;
    getRootNode()->setVisible(false); // until the map is there
    strategyType = 0;
    ask();
}

// --- The map

void Panel::onRecieveCityList()
{
    updateCityGraph();
    // The markers must come before refreshPanel, which looks up the first candidate among them to
    // place the frame.
    loadCitys();
    tabs->select(strategyType);
    refreshPanel(0);
    for (int camp = 1; camp <= std::ssize(borders); ++camp)
        drawBounds(outlinesOfCamp(camp), camp);
}

engine::Sprite* Panel::findMarker(int cityId) const
{
    const auto found = markers.find(cityId);
    return found == markers.end() ? nullptr : found->second;
}

void Panel::loadCitys()
{
    static constexpr float kScales[] = { 0.8f, 1.4f, 0.8f, 0.8f, 0.6f }; // by city type
    for (const CountryCity& city : countryWar().cities) {
        const auto* row = findConfig<CityConfig>(city.cityId);
        if (!row)
            break;
        engine::Sprite*& marker = markers[city.cityId];
        // The list can arrive again after a reconnect. A known city then keeps its marker and only
        // gets its position and colour renewed, where a second sprite would cover the first.
        if (!marker) {
            marker = engine::Sprite::createWithFrameName("guildTargetSelectPanel/CountryWar_Pic_Build_Big.png");
            // A type outside the table takes the nearest end: 7 is drawn at 0.6 and -1 at 0.8.
            marker->setScale(kScales[std::clamp<int>(row->cityType, 0, std::size(kScales) - 1)]);
            marker->setTag(city.cityId);
            cityLayer->addChild(marker);
        }
        marker->setPosition(toOverview(placeOf(*row), ratio));
        marker->setColor(g_CountryWarFlagColor[city.holderCamp].value_or(kPureWhite));
    }
    imgOwnCamp->setColor(g_CountryWarFlagColor[nation::ownCamp()].value_or(kPureWhite));
}

void Panel::drawBounds(const std::vector<Outline>& outlines, int camp)
{
    static constexpr uint8_t kAlpha = 51;
    // Without clearing, each new arrival of the list would draw over the shapes of the last one.
    // Camps count from 1 and the layers from 0.
    borders[camp - 1]->clear();
    areas[camp - 1]->clear();
    drawTerritoryOutlines(borders[camp - 1], outlines, ratio);
    drawTerritoryArea(areas[camp - 1], camp, ratio, kAlpha);
}

bool Panel::isCityInCamera(int cityId) const
{
    static constexpr float kMargin = 2;
    const engine::Sprite* marker = findMarker(cityId);
    if (!marker)
        return false;
    // Both ends are exclusive and cut to whole numbers. With the centre at 100 and a length of 24,
    // the margin of 2 gives 86 and 114, so a marker at 113 is inside and one at 114 is not.
    const auto isWithin = [](float place, float centre, float length) {
        return place > std::trunc(centre - length / 2 - kMargin) && place < std::trunc(centre + length / 2 + kMargin);
    };
    return isWithin(marker->getPositionX(), viewFrame->getPositionX(), frameSize.width)
        && isWithin(marker->getPositionY(), viewFrame->getPositionY(), frameSize.height);
}

void Panel::setVisibleAreaPos(Vec2 point)
{
    if (!getRootNode())
        return;
    // The centre stays half a frame away from each edge: on a map 200 wide with a frame 40 wide it
    // lies between 20 and 180, and a touch at 5 moves it to 20.
    const auto keepInside = [](float centre, float length, float whole) {
        return std::min(std::max(centre, length / 2), std::trunc(whole) - length / 2);
    };
    const engine::Size whole = map->getContentSize();
    viewFrame->setPosition(
        keepInside(point.x, frameSize.width, whole.width), keepInside(point.y, frameSize.height, whole.height));
    viewFrame->setVisible(true);
    // The selection goes before the sorting, because ending its blink stops all actions of that
    // marker and would also stop a pulse just begun. The frame has to be in place by then too, as
    // the sorting asks which cities are inside it.
    clearSelectedCitys();
    orderByDistance(point);
    rows->setCountFromTop(static_cast<int>(candidates.size()));
}

/// Those in the frame come first, and pulse.
void Panel::orderByDistance(Vec2 point)
{
    const std::unordered_set<int> wanted(candidates.begin(), candidates.end());
    std::vector<std::tuple<bool, int, int>> order; // outside, squared distance, city
    for (const auto& [cityId, marker] : markers) {
        // This comes before the filter, so that markers which are not candidates of the current
        // tab lose an old pulse as well.
        calm(marker);
        if (!wanted.contains(cityId))
            continue;
        const bool isInside = isCityInCamera(cityId);
        const Vec2 way = marker->getPosition() - point;
        // False sorts before true, so being inside outweighs distance. A city 20 to the side can
        // be in the wide frame with (false, 400), and it precedes one 15 above, outside, with
        // (true, 225). Equal distances fall back to the city id.
        order.emplace_back(!isInside, static_cast<int>(way.x * way.x + way.y * way.y), cityId);
        if (isInside)
            marker->runAction(pulseTwice(3));
    }
    std::ranges::sort(order);
    // Candidates without a marker were never added to the order, so the list can shrink here.
    candidates.resize(order.size());
    std::ranges::transform(order, candidates.begin(), [](const auto& keys) { return std::get<2>(keys); });
}

void Panel::refreshVisibleArea(int cityId)
{
    if (savedCentre != Vec2 {})
        setVisibleAreaPos(savedCentre);
    else if (const engine::Sprite* marker = findMarker(cityId))
        setVisibleAreaPos(marker->getPosition());
}

// --- The list

void Panel::refreshTabCityIdList() { candidates = strategyCandidates(strategyType); }

void Panel::refreshStrategyProperty(int type) { setText(txtBonus, strategyBonusText(type)); }

void Panel::refreshPanel(int cityId)
{
    static constexpr int kNoTargetFormat = 535;
    if (!getRootNode())
        return;
    getRootNode()->setVisible(true);
    clearSelectedCitys();
    refreshTabCityIdList();
    refreshStrategyProperty(strategyType);
    // The frame's update sets the count again, but it is not reached when there are no candidates,
    // and the rows of the previous tab would stay.
    rows->setCountFromTop(static_cast<int>(candidates.size()));
    txtNoTarget->setVisible(candidates.empty());
    setText(txtNoTarget, formatText(kNoTargetFormat, nameOfRow<StrategyTypeConfig>(strategyType)));
    if (cityId < 1) {
        if (!candidates.empty())
            refreshVisibleArea(candidates.front());
        return;
    }
    refreshVisibleArea(cityId);
    // Saved only after the frame has been placed, so a centre saved earlier still decides this
    // time.
    if (const engine::Sprite* marker = findMarker(cityId))
        savedCentre = marker->getPosition();
}

void Panel::onClickedTab(int type)
{
    if (!getRootNode())
        return;
    strategyType = type;
    tabs->select(type);
    refreshPanel(0);
}

// --- The choice

void Panel::setCitySelected(int cityId, bool on)
{
    if (!getRootNode())
        return;
    // Clearing first keeps the selection to one city, and also serves the case of switching it
    // off.
    clearSelectedCitys();
    if (on) {
        selectedCityId = cityId;
        showCityBlink(cityId, true);
        btnPublish->setEnabled(true);
    }
    // Only rows on screen need the change now; others ask isCitySelected when they are filled.
    for (UiNationStrategyTargetSelectCityListItem* row : rows->getVisibleRows())
        for (UiStrategyTargetSelectCitySingleItem* cell : row->cells)
            cell->setSelected(isCitySelected(cell->getCityID()));
}

void Panel::clearSelectedCitys()
{
    showCityBlink(std::exchange(selectedCityId, 0), false);
    btnPublish->setEnabled(false);
}

void Panel::showCityBlink(int cityId, bool on)
{
    static constexpr float kFarScale = 5, kLandSeconds = 0.5f, kRestSeconds = 1.3f;
    engine::Sprite* marker = findMarker(cityId);
    if (!marker)
        return;
    marker->stopAllActions();
    if (!on) {
        destroySelectCityEffect(cityLayer, cityId);
        // The blink may be stopped while the marker is enlarged or transparent, so size and
        // opacity are both put back.
        marker->setScale(1);
        marker->setOpacity(255);
        return;
    }
    createSelectCityEffect(marker->getPosition(), cityId);
    // The first two steps take no time: the marker jumps to five times its size, unseen, then
    // shrinks and fades in for 0.5 seconds and rests for 1.3, a round of 1.8 seconds.
    marker->runAction(engine::repeatForever(engine::sequence(engine::scaleTo(0, kFarScale), engine::fadeTo(0, 0),
        engine::parallel(engine::scaleTo(kLandSeconds, 1.0f), engine::fadeIn(kLandSeconds)),
        engine::delay(kRestSeconds))));
}

void Panel::createSelectCityEffect(Vec2 place, int cityId)
{
    engine::Node* effect = UiMiniMapAttackEffect::create(UiMiniMapAttackEffect::kEnemySide);
    effect->setPosition(place);
    effect->setTag(kEffectTags + cityId);
    cityLayer->addChild(effect);
}

void Panel::destroySelectCityEffect(engine::Node* layer, int cityId)
{
    if (engine::Node* effect = layer->getChildByTag(kEffectTags + cityId))
        effect->removeFromParent();
}

void Panel::onClickedBtn(int button)
{
    if (button == kClose)
        closeWithAniamtionIfPosssible();
    else if (button == kPublish && selectedCityId > 0)
        nation::publishStrategy(slot, strategyType, selectedCityId);
}
