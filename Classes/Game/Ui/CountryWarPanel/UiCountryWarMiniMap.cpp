/*
 * Draws a small copy of the war map from the shared war data and lets a finger on it steer the
 * camera of the big map. onInit works out the scale, builds the layers and sets up the observers:
 * points are redrawn as messages about them come in, while carts and the marks of fights are
 * brought in line with the data on kSecondTick. Pictures are found again by their tag, which is
 * the id of the city, point or movement. Cities and borders come in through loadCity and
 * drawBounds, which need the layers that onInit creates.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarMiniMap.h"

#include "Game/Data/GameOptions.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/MapLayer.h"
#include "Game/World/MapMessages.h"
#include "engine/action/Action.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/SpriteFrame.h"

// Key of the timer that runs on boundNode while the finger is down. Scheduling and unscheduling
// must use the same key.
static constexpr const char* kFollowTimer = "UiCountryWarMiniMap";
static constexpr int kBlinkTag = 16;
// All marks of fights share effectLayer, so this range must stay apart from those in the header:
// resource points start at 30,000,000 below it and bandits at 50,000,000 above it. An id of
// 10,000,000 or more would run into the next range.
static constexpr int kFirstDevelopMarker = 40'000'000;
// The camera's frame lies above the pictures, so that no dot or cart covers it.
static constexpr int kBoundZ = 1, kPictureZ = 2, kFrameZ = 3;
static constexpr const char* kOwnCart = "countryWarMiniMap/CountryWar_Pic_Car1.png";
static constexpr const char* kOthersCart = "countryWarMiniMap/CountryWar_Pic_Car2.png";
static constexpr const char* kShieldedCart = "countryWarMiniMap/CountryWar_Pic_Car3.png";

UiCountryWarMiniMap::~UiCountryWarMiniMap()
{
    // The scheduled callback captures this, so it must not outlive the object. A touch that is
    // still held at this point has not ended the timer itself.
    if (boundNode)
        boundNode->unschedule(kFollowTimer);
}

void UiCountryWarMiniMap::onInit()
{
    stageType = user().getStageType();
    auto* picture = getWidget<engine::ImageView>("map");
    // The scale below is taken from the picture's content size, so the choice of picture comes
    // before the measuring.
    if (stageType == kVersusMap)
        showFrame(picture, "countryWarMiniMap/CountryWar_Map_Versus_Small.png");
    miniScale = ratioToWorld(picture->getContentSize());
    // Has to precede everything that draws: updateCameraPosition uses frameNode, and the two calls
    // that create points add to the layers made here.
    createLayers();
    updateCameraPosition();
    observe(kMapCameraMoved, &UiCountryWarMiniMap::updateCameraPosition);
    observe(kSecondTick, &UiCountryWarMiniMap::refreshTroops);
    observe(kOwnCityCountChanged, &UiCountryWarMiniMap::blinkOwnBounds);

    bind(imgSelf, "img_self");
    bind(layoutTouch, "layout_touch");
    layoutTouch->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
    layoutTouch->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { onTouch(phase); });
    // Shows the points that are known already. Later changes reach the map through the observers.
    createResPoints();
    createBanditPoints();
    observePoints();
}

void UiCountryWarMiniMap::createLayers()
{
    boundNode->setCascadeOpacityEnabled(false);
    frameNode = engine::DrawNode::create();
    frameNode->setCascadeOpacityEnabled(true);
    boundNode->addChild(frameNode, kFrameZ, "view_frame");
    // The list holds the addresses of the members, so each pass fills in one of the pointers. The
    // firstMarker values next to them stay as the header sets them.
    for (MapLayer** layer : { &cityLayer.node, &effectLayer, &convoyLayer.node, &transferLayer.node,
             &resourceLayer.node, &banditLayer.node }) {
        *layer = MapLayer::create();
        boundNode->addChild(*layer, kPictureZ);
    }
    cityLayer.node->setName("mini_cities");
    effectLayer->setName("mini_attacks");
    resourceLayer.node->setName("mini_resources");

    engine::Node* boundLayer = engine::Node::create();
    getWidget("bound_area")->addChild(boundLayer, kBoundZ);
    // Each camp has its own pair of nodes, so drawBounds can redraw one camp and leave the others
    // as they are.
    for (int camp = 0; camp < kCampCount; ++camp) {
        boundLayer->addChild(outlineNodes[camp] = engine::DrawNode::create());
        boundLayer->addChild(areaNodes[camp] = engine::DrawNode::create());
    }
}

void UiCountryWarMiniMap::updateCameraPosition()
{
    // The rectangle is drawn again only when the camera's scale has changed; for a mere move,
    // placing it is enough. As lastMapScale starts at 0, the first call with a real scale draws
    // it.
    if (const float scale = war::map().getCameraScale(); std::exchange(lastMapScale, scale) != scale)
        drawViewFrame(frameNode, miniScale, { 234, 203, 0, 255 });
    placeViewFrame(frameNode, miniScale);
}

// --- Cities and territories

void UiCountryWarMiniMap::loadCity()
{
    // Indexed by cityType: type 1 gets the largest dot at 1.4, type 4 the smallest at 0.6. A type
    // outside 0 to 4 keeps the picture's own size.
    static constexpr float kDotScales[] = { 0.8f, 1.4f, 1, 0.8f, 0.6f };
    for (const CountryCity& city : countryWar().cities) {
        const auto* row = findConfig<CityConfig>(city.cityId);
        if (!row)
            return;
        // A dot is created once and afterwards only updated, so loadCity can run again whenever
        // holders or war states change.
        engine::Node* dot = cityLayer.node->findTagged(city.cityId);
        if (!dot) {
            dot = addPicture(cityLayer, city.cityId, "countryWarMiniMap/CountryWar_Pic_Build_Big.png", placeOf(*row));
            if (row->cityType >= 0 && row->cityType < std::ssize(kDotScales))
                dot->setScale(kDotScales[row->cityType]);
        }
        // Without a colour for the camp, the dot keeps the one it has.
        if (const auto color = g_CountryWarFlagColor[city.holderCamp])
            dot->setColor(*color);
        showUnrest(dot, city.warState == 1, kBlinkTag);
    }
    if (const auto color = g_CountryWarFlagColor[player().getStageCampSide()])
        imgSelf->setColor(*color);
}

// Replaces the territory of one camp. Only the borders come from the caller; the area is drawn
// from the camp number. The camp indexes both arrays, so a value outside them is ignored.
void UiCountryWarMiniMap::drawBounds(const std::vector<Outline>& outlines, int camp)
{
    if (camp < 0 || camp >= kCampCount)
        return;
    outlineNodes[camp]->clear();
    areaNodes[camp]->clear();
    drawTerritoryOutlines(outlineNodes[camp], outlines, miniScale);
    drawTerritoryArea(areaNodes[camp], camp, miniScale);
}

void UiCountryWarMiniMap::blinkOwnBounds()
{
    // Camp 0 is left out here, although drawBounds accepts it.
    const int camp = player().getStageCampSide();
    if (camp < 1 || camp >= kCampCount)
        return;
    // A blink that is cut short can leave the node hidden, so it is made visible again before the
    // next one starts.
    outlineNodes[camp]->stopAllActions();
    outlineNodes[camp]->setVisible(true);
    outlineNodes[camp]->runAction(engine::blink(1.5f, 3));
}

// --- Pictures, and the markers that go with them

engine::Node* UiCountryWarMiniMap::addPicture(
    const Pictures& pictures, int id, std::string_view frame, engine::Vec2 world)
{
    // The tag is what findTagged and removePicture go by, so an id must not be added twice to a
    // layer. Callers see to that: points remove their old picture first, cities and carts look for
    // an existing one.
    engine::Sprite* picture = engine::Sprite::create();
    picture->setSpriteFrame(frame);
    picture->setTag(id);
    picture->setPosition(toOverview(world, miniScale));
    pictures.node->addChild(picture);
    return picture;
}

// Resource point 12 gets 30,000,000 + 12 = 30,000,012. The sum is formed in 64 bits, so a large id
// cannot overflow the addition itself.
static int markerTagOf(int firstMarker, int id) { return static_cast<int>(int64_t { firstMarker } + id); }

void UiCountryWarMiniMap::removePicture(const Pictures& pictures, int id)
{
    // The mark lives in another layer than its picture and would stay behind if only the picture
    // went.
    pictures.node->removeTagged(id);
    effectLayer->removeTagged(markerTagOf(pictures.firstMarker, id));
}

void UiCountryWarMiniMap::removePictures(const Pictures& pictures)
{
    // The marks go first, because their tags are worked out from the pictures that are still in
    // the layer.
    for (const auto& picture : pictures.node->getChildren())
        effectLayer->removeTagged(markerTagOf(pictures.firstMarker, picture->getTag()));
    pictures.node->removeAllChildren();
}

engine::Node* UiCountryWarMiniMap::createAttackEffect(
    attack_effect_type_side side, int markerTag, engine::Vec2 position)
{
    UiMiniMapAttackEffect* effect = UiMiniMapAttackEffect::create(side);
    effect->setTag(markerTag);
    effect->setPosition(position);
    return effect;
}

// Can be called again and again with the same state: a mark that exists is left alone. Its side
// and position are therefore those of the moment the fight was first seen.
void UiCountryWarMiniMap::showAttack(const Pictures& pictures, const engine::Node* picture, bool isFighting, bool isOwn)
{
    const int markerTag = markerTagOf(pictures.firstMarker, picture->getTag());
    if (!isFighting)
        effectLayer->removeTagged(markerTag);
    else if (!effectLayer->findTagged(markerTag))
        effectLayer->addChild(
            createAttackEffect(isOwn ? UiMiniMapAttackEffect::kOwnSide : UiMiniMapAttackEffect::kEnemySide, markerTag,
                picture->getPosition()));
}

// --- Resource points and bandits

void UiCountryWarMiniMap::observePoints()
{
    observe(kResourcePointsArrived, &UiCountryWarMiniMap::createResPoints);
    observe(kResourcePointAdded, [this](const int& pointId) { createResPoint(pointId); });
    // Only the id is taken from the message. The record is read from countryWar(), which must hold
    // the new state by the time this is called.
    observe(kResourcePointChanged, [this](const S2CResourcePoint& news) { createResPoint(news.point.pointId); });
    observe(kResourcePointRemoved, [this](const int& pointId) { removePicture(resourceLayer, pointId); });
    observe(kResourcePointsCleared, [this] { removePictures(resourceLayer); });
    observe(kBanditPointsArrived, &UiCountryWarMiniMap::createBanditPoints);
    observe({ kBanditPointAdded, kBanditPointChanged },
        [this](const S2CBanditPoint& news) { createBanditPoint(news.point.pointId); });
    observe(kBanditPointRemoved, [this](const int& pointId) { removePicture(banditLayer, pointId); });
    observe(kBanditPointsCleared, [this] { removePictures(banditLayer); });
    observe(
        kDevelopFightEnded, [this](const int& id) { effectLayer->removeTagged(markerTagOf(kFirstDevelopMarker, id)); });
}

void UiCountryWarMiniMap::createResPoints()
{
    // Emptying the layer first also drops points that are no longer in the list.
    removePictures(resourceLayer);
    for (const ResourcePoint& point : countryWar().resourcePoints)
        createResPoint(point.pointId);
}

void UiCountryWarMiniMap::createBanditPoints()
{
    removePictures(banditLayer);
    for (const BanditPoint& point : countryWar().banditPoints)
        createBanditPoint(point.pointId);
}

void UiCountryWarMiniMap::createResPoint(int pointId)
{
    static constexpr const char* kGathered = "countryWarMiniMap/CountryWar_Pic_Res_Gathering.png";
    // The picture is rebuilt on each change. As the old one goes before the checks, a point
    // without a record or a place ends up with no picture at all.
    removePicture(resourceLayer, pointId);
    const auto* point = countryWar().resourcePoints.getByIndex(countryWar().getResourcePointIndexByPointId(pointId));
    const auto place = findPlace<ResourcePosConfig>(pointId);
    if (!point || !place)
        return;
    // State 1 shows the gathering picture, state 2 shows it with the mark of a fight, and other
    // states show the plain point. If the gathering frame cannot be found, the plain one stands in
    // for it.
    const bool isTaken = (point->pointState == 1 || point->pointState == 2) && engine::frames::get(kGathered);
    const char* frame = isTaken ? kGathered : "countryWarMiniMap/CountryWar_Resourcepoint.png";
    showAttack(resourceLayer, addPicture(resourceLayer, pointId, frame, *place), point->pointState == 2);
}

void UiCountryWarMiniMap::createBanditPoint(int pointId)
{
    // Works like createResPoint, but the picture is the same in every state and state 1 is the one
    // that shows a fight.
    removePicture(banditLayer, pointId);
    const auto* point = countryWar().banditPoints.getByIndex(countryWar().getBanditPointIndexByPointId(pointId));
    if (const auto place = findPlace<BanditPosConfig>(pointId); point && place)
        showAttack(banditLayer,
            addPicture(banditLayer, pointId, "countryWarMiniMap/CountryWar_Banditpoint.png", *place),
            point->banditState == 1);
}

// --- What travels

static const CountryWarMapTroopInfo* findConvoy(int id)
{
    return CountryWarConvoyTroopManager::getInstance()->getCountryWarTroopInfo(id);
}

static const CountryWarHeroTroop* findTroop(int id) { return CountryWarMapTroopManager::getInstance()->getTroop(id); }

void UiCountryWarMiniMap::refreshTroops()
{
    // Goes over a copy, since removePicture takes children out of the layer's own list during the
    // loop.
    for (const auto& cart : std::vector(convoyLayer.node->getChildren())) {
        if (const CountryWarMapTroopInfo* convoy = findConvoy(cart->getTag()))
            moveCart(cart, convoy->isRobbed == 1, convoy->getTroopPosition());
        else
            removePicture(convoyLayer, cart->getTag());
    }
    // Carts whose troop is gone have been removed by now. This pass adds the new ones and renews
    // the frames of the rest.
    for (const ConvoyMovement& convoy : countryWar().convoys)
        createConvoy(convoy);

    for (const auto& cart : std::vector(transferLayer.node->getChildren())) {
        if (const CountryWarHeroTroop* troop = findTroop(cart->getTag()))
            moveCart(cart, troop->isFifhtIng(), troop->getPosition());
        else
            removePicture(transferLayer, cart->getTag());
    }
    for (const MovementGroup& march : countryWar().marches)
        createTransfer(march);
    // Comes last, so that new carts get their marks in the same pass and marks are placed where
    // the carts now stand.
    updateCityAttackEffect();
}

void UiCountryWarMiniMap::moveCart(engine::Node* cart, bool isFighting, engine::Vec2 world) const
{
    // A fighting cart is held where it is, which keeps it under its mark, as showAttack does not
    // move a mark once it is there.
    if (!isFighting)
        cart->setPosition(toOverview(world, miniScale));
    showUnrest(cart, isFighting, kBlinkTag);
}

void UiCountryWarMiniMap::createConvoy(const ConvoyMovement& convoy)
{
    // The shield counts before the camp: a shielded convoy of the player's own camp gets
    // kShieldedCart, not kOwnCart.
    const char* frame = convoy.isShielded > 0 ? kShieldedCart : isOwnStageCamp(convoy.camp) ? kOwnCart : kOthersCart;
    // The frame is set again on each pass because the shield can change on the way. The cast holds
    // because addPicture, which fills this layer, creates sprites.
    if (engine::Node* cart = convoyLayer.node->findTagged(convoy.movementId))
        static_cast<engine::Sprite*>(cart)->setSpriteFrame(frame);
    else if (const CountryWarMapTroopInfo* info = findConvoy(convoy.movementId))
        addPicture(convoyLayer, convoy.movementId, frame, info->getTroopPosition());
}

void UiCountryWarMiniMap::createTransfer(const MovementGroup& march)
{
    // The place comes from the troop manager, so a march it does not know gets no cart yet and is
    // tried again on the next pass.
    if (const engine::Node* troop = findTroop(march.movementId);
        troop && !transferLayer.node->findTagged(march.movementId))
        addPicture(
            transferLayer, march.movementId, isOwnStageCamp(march.camp) ? kOwnCart : kOthersCart, troop->getPosition());
}

void UiCountryWarMiniMap::updateCityAttackEffect()
{
    // The side of a city's mark follows its holder: a fight over a city of the player's camp is
    // shown as kOwnSide.
    for (const CountryCity& city : countryWar().cities)
        if (const engine::Node* dot = cityLayer.node->findTagged(city.cityId))
            showAttack(cityLayer, dot, city.warState == 1, isOwnStageCamp(city.holderCamp));
    for (const auto& cart : convoyLayer.node->getChildren())
        if (const CountryWarMapTroopInfo* convoy = findConvoy(cart->getTag()))
            showAttack(convoyLayer, cart, convoy->isRobbed == 1, isOwnStageCamp(convoy->camp));
    for (const auto& cart : transferLayer.node->getChildren())
        if (const CountryWarHeroTroop* troop = findTroop(cart->getTag()))
            showAttack(transferLayer, cart, troop->isFifhtIng(), isOwnStageCamp(troop->getCamp()));
}

// --- The finger

void UiCountryWarMiniMap::onTouch(engine::TouchPhase phase)
{
    const auto placeUnder = [this](engine::Vec2 point) { return toWorld(layoutTouch->toNodeSpace(point), miniScale); };
    if (phase == engine::TouchPhase::Began) {
        // Until the finger moves, the target is where the camera already is. Otherwise the timer
        // would pull it towards the target of an earlier touch.
        cameraTarget = war::map().getCameraPosition();
        stopCamera();
        boundNode->schedule([this](float) { followFinger(); }, 0, kFollowTimer);
    } else if (phase == engine::TouchPhase::Moved) {
        cameraTarget = placeUnder(layoutTouch->getTouchMovePosition());
    } else {
        // A tap without any movement has left the target at the camera's own place, so this call
        // is what brings the camera to the tapped spot. Any phase other than Began and Moved ends
        // here, and the timer with it.
        sendCameraTo(placeUnder(layoutTouch->getTouchEndPosition()));
        boundNode->unschedule(kFollowTimer);
    }
}

void UiCountryWarMiniMap::followFinger() const
{
    // Each call covers a tenth of the remaining way: from 200 away the camera moves 20, then 18 of
    // the remaining 180. Within 4 it jumps to the target, which shrinking steps alone would not
    // reach.
    static constexpr float kReach = 4, kShare = 0.1f;
    const engine::Vec2 camera = war::map().getCameraPosition();
    const engine::Vec2 rest = cameraTarget - camera;
    war::map().setCameraPosition(rest.length() <= kReach ? cameraTarget : camera + rest * kShare);
}
