/*
 * Moves the city's view over the map and finds the widgets that guides and auto-play tap. Dragging
 * hands a velocity to setSpeed, updateCamera turns it into small steps, and the position set here
 * passes through setCameraPosition, which keeps the view inside the map. A fast move just records
 * its target and a flag in setFastMove. The target hand shares its position with the lookup:
 * showTargetHand puts it exactly on a building's node, and getCurSelectedBuildingLayout later
 * finds the building by comparing positions. Building numbers count from 1, the lists behind them
 * from 0.
 */
#include "Game/Data/BuildingTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/BlurNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/UiManager.h"
#include "Game/Manor/Manor.h"
#include "Game/Manor/ManorBuildField.h"
#include "Game/Manor/ManorBuilding.h"
#include "Game/Manor/ManorMultipleBuilding.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/Common/Overlays/UiNewBibleLayout.h"
#include "engine/loop/Director.h"
#include "engine/widget/Widget.h"

static constexpr int kNoFreeFieldText = 319;
static constexpr float kShakeStrength = 10;
static constexpr int kLastProducer = 12;

static engine::Size windowSize() { return engine::Director::getInstance()->getWindowSize(); }

/// A map smaller than the window shows its left or lower edge.
static float clampToMap(float center, float window, float map)
{
    // With a window of 1000 and a map of 3000 the centre may lie from 500 to 2500: 200 becomes
    // 500, 2800 becomes 2500, and 1200 stays.
    const float half = window / 2;
    if (center - half < 0)
        return half;
    return center + half > map ? map - half : center;
}

void Manor::setCameraPosition(engine::Vec2 point)
{
    const engine::Size window = windowSize();
    const engine::Vec2 inside { clampToMap(point.x, window.width, mapSize.width),
        clampToMap(point.y, window.height, mapSize.height) };
    // An axis that hit the edge loses its speed, while the other one slides on along the edge. The
    // fast move target on that axis is pulled back as well, since the view could not get any
    // nearer to the old one.
    if (inside.x != point.x) {
        speed.x = 0;
        fastMoveTarget.x = inside.x;
    }
    if (inside.y != point.y) {
        speed.y = 0;
        fastMoveTarget.y = inside.y;
    }
    camera = inside;
    // The anchor is a fraction of the node's size, so the division by the window fits a node as
    // large as the window. A camera at 1500 with a window of 1000 gives 1.5; values above 1 are
    // normal here.
    if (cameraNode)
        cameraNode->setAnchorPoint({ camera.x / window.width, camera.y / window.height });
}

void Manor::updateCamera(float dt)
{
    if (speed == engine::Vec2())
        return;
    setCameraPosition(camera + speed * dt);
    // Taken after the move, because setCameraPosition may just have cleared one axis.
    const float length = speed.length();
    const float loss = GameOptions::GetInst()->ManorSlideDeceleration * dt;
    // The speed shrinks by a fixed amount a second and keeps its direction. At speed 300, a
    // deceleration of 600 and dt 0.1 the loss is 60, so the factor is 240 / 300 and 240 remains.
    // Once the loss reaches the length the speed becomes zero, which also keeps a zero length out
    // of the division.
    speed = length > loss ? speed * ((length - loss) / length) : engine::Vec2();
}

void Manor::setSpeed(engine::Vec2 velocity)
{
    // While canMoveMap is off the present speed is kept, whatever velocity is passed.
    if (canMoveMap)
        speed = velocity;
}

void Manor::setFastMove(engine::Vec2 target)
{
    // A slide still running would carry the view off its way to the target; setSpeed ends it as
    // long as canMoveMap is on.
    setSpeed({});
    fastMoveTarget = target;
    isFastMoving = true;
}

void Manor::shake()
{
    const engine::Size window = windowSize();
    HelperUtils::shakeNode(cameraNode, { window.width / 2, window.height / 2 }, kShakeStrength);
}

void Manor::setBlur(bool on)
{
    BlurNode* blur = GameManager::getInstance()->getBlurNode();
    if (!blur || !cameraNode)
        return;
    if (on)
        blur->addBlurNode(cameraNode, false);
    else
        blur->removeBlurNode(cameraNode);
}

bool Manor::checkBound() const
{
    if (!layoutRoot)
        return false;
    const engine::Vec2 low = layoutRoot->toWorldSpace({});
    // Both corners of the map are taken to world space, so a scaled map is measured as it is
    // drawn. With a window 1000 wide and corners at -200 and 900 the right side shows a gap of
    // 100, and the result is true.
    const engine::Vec2 high = layoutRoot->toWorldSpace({ mapSize.width, mapSize.height });
    const engine::Size window = windowSize();
    return low.x > 0 || low.y > 0 || high.x < window.width || high.y < window.height;
}

// --- Moving to a building

engine::Widget* Manor::fastMoveToManorStaticBuilding(int number, bool showHand)
{
    // A non-null touch also proves that the number is in range and the node exists, which the next
    // lookup relies on.
    engine::Widget* touch = getStaticTouch(number);
    if (!touch)
        return nullptr;
    const engine::Vec2 place = staticBuildings[number - 1]->getBoundNode()->getPosition();
    setFastMove(place);
    if (showHand)
        showTargetHand(place);
    return touch;
}

engine::Widget* Manor::fastMoveToManorDynamicBuilding(int type, bool showHand)
{
    BuildingEntry building = homeCity().getMaxLevelBuildingEntry(type);
    // An id of -1 means that no such building stands. A missing producer is replaced by the next
    // higher type that stands, up to kLastProducer; lower types are not tried.
    if (type >= kFirstProducer)
        for (int other = type + 1; building.buildingId == -1 && other <= kLastProducer; ++other)
            building = homeCity().getMaxLevelBuildingEntry(other);
    // Nothing to go to, so the view goes to a field where the type could be built. That path shows
    // the hand whatever showHand says.
    if (building.buildingId == -1)
        return fastMoveToBlankStationField(type);
    engine::Widget* touch = nullptr;
    // Uses the type of the entry, not the parameter, as the loop above may have settled on another
    // producer.
    const engine::Node* node = findBuildingNode(building.type, building.station, &touch);
    if (!node)
        return nullptr;
    setFastMove(node->getPosition());
    if (showHand)
        showTargetHand(node->getPosition());
    return touch;
}

engine::Widget* Manor::fastMoveToBlankStationField(int type)
{
    // The first field with a visible node wins. Without one the view stays where it is, the player
    // gets a message naming the wanted type, and the caller gets null.
    for (const auto& field : fields) {
        const engine::Node* node = field->getBoundNode();
        if (!node || !node->isVisible())
            continue;
        setFastMove(node->getPosition());
        showTargetHand(node->getPosition());
        return field->getLayoutTouch();
    }
    if (const auto* row = findConfig<BuildingTypeConfig>(type))
        showMessageWarnFormat(kNoFreeFieldText, row->name.c_str());
    return nullptr;
}

void Manor::showTargetHand(engine::Vec2 point)
{
    const engine::Node* guide = UiManager::getInstance()->getNewbieGuidePanel();
    // A visible guide panel keeps the hand away; its old position then stays too.
    if (!targetHand || !targetHand->getBoundNode() || (guide && guide->isVisible()))
        return;
    targetHand->getBoundNode()->setPosition(point);
    targetHand->show();
    targetHand->playUiAnimation("animation_build", true);
}

void Manor::hideBuildingTargetHand()
{
    if (targetHand)
        targetHand->hide();
}

bool Manor::isTargetHandVisible() const
{
    return targetHand && targetHand->getBoundNode() && targetHand->getBoundNode()->isVisible();
}

// --- What guides and auto-play tap

engine::Widget* Manor::getStaticTouch(int number) const
{
    const bool exists = number >= 1 && number <= std::ssize(staticBuildings);
    return exists && staticBuildings[number - 1]->getBoundNode() ? staticBuildings[number - 1]->getLayoutTouch()
                                                                 : nullptr;
}

engine::Widget* Manor::getBuildingBtn(guide_ui_focus_building_type kind, int number) const
{
    // The meaning of number depends on the kind: a position from 1 for static and single
    // buildings, but a building type for resource buildings.
    if (kind == guide_ui_focus_building_static)
        return getStaticTouch(number);
    if (kind != guide_ui_focus_building_resource)
        return number >= 1 && number <= std::ssize(singleBuildings) ? singleBuildings[number - 1]->getLayoutTouch()
                                                                    : nullptr;
    for (const auto& building : multipleBuildings)
        if (building->getBuildingType() == number)
            return building->getLayoutTouch();
    // No building of that type stands, so the first open, visible field is offered instead.
    for (const auto& field : fields)
        if (!field->isLocked() && field->getBoundNode() && field->getBoundNode()->isVisible())
            return field->getLayoutTouch();
    return nullptr;
}

engine::Widget* Manor::getCurSelectedBuildingLayout() const
{
    if (!targetHand || !targetHand->getBoundNode())
        return nullptr;
    const engine::Vec2 place = targetHand->getBoundNode()->getPosition();
    // Exact comparison works because the hand's position was copied from the node unchanged. The
    // hand need not be visible, so the answer still holds after it was hidden.
    const auto isHere = [place](const engine::Node* node) { return node && node->getPosition() == place; };
    for (const auto& building : staticBuildings)
        if (isHere(building->getBoundNode()))
            return building->getLayoutTouch();
    for (const auto& building : singleBuildings)
        if (isHere(building->getBoundNode()))
            return building->getLayoutTouch();
    // These are compared by their own position, not by that of their bound node.
    for (const auto& building : multipleBuildings)
        if (isHere(building))
            return building->getLayoutTouch();
    return nullptr;
}

bool Manor::isDuplicateBuildingInView() const
{
    constexpr int kCampaignBuilding = 4;
    if (!getStaticTouch(kCampaignBuilding))
        return false;
    // Just the origin of the node counts: a building that is partly on the screen with its origin
    // outside, or right on the edge, is not in view.
    const engine::Vec2 point = staticBuildings[kCampaignBuilding - 1]->getBoundNode()->toWorldSpace({});
    const engine::Size window = windowSize();
    return point.x > 0 && point.x < window.width && point.y > 0 && point.y < window.height;
}
