/*
 * Draws a resource point on the world map from a copy of its record, and asks for the point's
 * details when it is clicked. setResourcePoint() stores the record and redraws: first the
 * occupant, flag and fight, then the kind, level and stars from the type's config row. The
 * occupant's portrait isn't in the record but is looked up among the shared gathering marches.
 * Four buttons, one for each kind, share a single click handler.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarResource.h"

#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/TroopFigure.h"
#include "engine/action/Action.h"

int showPointLevel(engine::ImageView* badge, int level)
{
    // Keeps the picture's number between 1 and 10: level 0 shows and returns 1, level 14 shows and
    // returns 10.
    level = std::clamp(level, 1, 10);
    showFrame(badge, formatted("countryWarMapDot/counrywar_map_dot_level_num_%d.png", level));
    return level;
}

/// Wood, stone, iron or forage, from 0.
static std::optional<int> kindOf(const ResourceTypeConfig& type)
{
    static constexpr int kForageKind = 3;
    if (type.produceType == 1 && type.produceParam >= kWood && type.produceParam <= kIron)
        return type.produceParam - kWood;
    // Type 2 counts as forage whatever its parameter is; any other pair has no kind, and the
    // callers decide what that means.
    return type.produceType == 2 ? std::optional(kForageKind) : std::nullopt;
}

void UiCountryWarResource::onInit()
{
    setScale(1.5f);
    bind(txtOccupant, "txt_player_name");
    bindAll(kindButtons, { "btn_city_wood", "btn_city_stone", "btn_city_iron", "btn_city_forage" });
    for (engine::Widget* button : kindButtons) {
        bindClick(button, [this] { onClickedBtn(); }, kNoSound);
        war::letTouchesPass(button, war::kOnMapTolerance);
    }
    bind(nodeFight, "node_animFight");
    bind(imgTaken, "img_po");
    bind(imgFlag, "img_flag");
    bind(imgSelf, "img_self_player_tips");
    bind(nodeOccupant, "node_player_name");
    bind(imgLevel, "img_level");
    bind(imgHero, "img_city_hero");
    bind(imgPlate, "img_bg_player_name");
    bindAll(stars, "star_power_%d");
    nodeOccupant->setVisible(false);
}

/// Leaving the map stops the fight and a blink where they are.
void UiCountryWarResource::cleanup()
{
    UiComponent::cleanup();
    showTroopFight(nodeFight, false);
    // A blink cut off between its on and off steps would otherwise leave the button lit.
    for (engine::Widget* button : kindButtons)
        button->setHighlighted(false);
}

void UiCountryWarResource::setResourcePoint(const ResourcePoint& point)
{
    pointData = point;
    refreshUi();
}

void UiCountryWarResource::refreshUi()
{
    static constexpr int kGathered = 1, kFoughtOver = 2;
    static constexpr int kFramesPerKind = 5;
    // A record without a resource id leaves the badge as it was last drawn.
    if (pointData.resourceId < 1)
        return;
    showOccupant();
    // A point that is fought over still has its holder, so it keeps the flag and the taken mark
    // while the fight shows.
    const bool isTaken = pointData.pointState == kGathered || pointData.pointState == kFoughtOver;
    imgTaken->setVisible(isTaken);
    showFrame(imgFlag, isTaken ? g_CountryCampFlagMidRes[pointData.occupantCamp] : "");
    showTroopFight(nodeFight, pointData.pointState == kFoughtOver);

    const auto* type = findConfig<ResourceTypeConfig>(pointData.resourceType);
    if (!type)
        return;
    // Each kind has its own stretch of five frames, and the timeline rests on the first of it:
    // kind 2, iron, stops at frame 10, forage at 15. Without a kind the frame stays as it is.
    if (const std::optional<int> kind = kindOf(*type))
        gotoFrameAndPause(*kind * kFramesPerKind);
    showPointLevel(imgLevel, type->level);
    showMarks(stars, pointData.starCount);
}

void UiCountryWarResource::showOccupant()
{
    const bool isOwn = war::isPlayer(pointData.occupantId);
    nodeOccupant->setVisible(pointData.occupantId > 0);
    setText(txtOccupant, pointData.occupantName);
    imgSelf->setVisible(isOwn);
    if (pointData.occupantId <= 0)
        return;
    const auto& marches = countryWar().gatherMarches;
    const GatherMarching* march = std::ranges::find_if(marches, [this](const GatherMarching& each) {
        return each.pointId == pointData.pointId && each.ownerId == pointData.occupantId; // others may just have left
    });
    // Without a matching march the portrait is asked for with hero type 0.
    showHeroHead(imgHero, march == marches.end() ? 0 : march->leaderHeroType);
    // The player's own point is tested first, because he belongs to his camp too and would
    // otherwise get its plate.
    if (isOwn)
        showFrame(imgPlate, "countryWar/CountryWar_Bg_Self_City.png");
    else if (pointData.occupantCamp == player().role.camp)
        showFrame(imgPlate, "countryWar/CountryWar_Bg_Player_City.png");
    else
        showFrame(imgPlate, "countryWar/CountryWar_Bg_Enemy_City.png");
}

void UiCountryWarResource::showFocusEffect()
{
    static constexpr float kBlink = 0.2f;
    const auto* type = findConfig<ResourceTypeConfig>(pointData.resourceType);
    if (!type)
        return;
    // A type without a kind blinks the first button, wood.
    engine::Widget* button = kindButtons[kindOf(*type).value_or(0)];
    // The button and the state are captured by value, since the action runs after this method has
    // returned.
    const auto light = [button](bool on) { return engine::call([button, on] { button->setHighlighted(on); }); };
    // One round takes 0.4 seconds, so the three last 1.2 seconds and end with the light off.
    button->runAction(
        engine::repeat(engine::sequence(light(true), engine::delay(kBlink), light(false), engine::delay(kBlink)), 3));
}

engine::Widget* UiCountryWarResource::getTouchLWidget() const
{
    const auto shown = std::ranges::find_if(kindButtons, &engine::Node::isVisible);
    return shown == kindButtons.end() ? nullptr : *shown;
}

void UiCountryWarResource::onClickedBtn(int) const
{
    countryWar().requestCountryResourceInfo(pointData.resourceId, 0);
    beginWait();
}
