/*
 * Draws one city on the map and keeps its look in step with its record. setCityData stores the
 * record and refresh() derives everything from it: shape, names, heroes, flag, protection and
 * fire. The still parts are baked into one texture, which is rebuilt when the record or the
 * emblems change. Fight, treasure and strategy effects belong to the map and are added and removed
 * there by city id. A timer runs every second for the countdown and the task icon.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarCity.h"

#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/AnimationNode.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/Common/Cells/CellCache.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/CountryManager.h"
#include "Game/World/TroopFigure.h"
#include "engine/action/Action.h"
#include "engine/draw/RenderTexture.h"

// How a kind of city looks: its shape and scale, the frames for the city and for its fire, and the
// shape whose picture blinks on focus. The last may differ from the first: kind 0 is drawn small
// but blinks the birth picture.
struct UiCountryWarCity::Kind {
    Shape shape;
    float scale;
    int frame;
    int fireFrame;
    Shape focus;
};

static constexpr engine::Size kBakedSize { 600, 480 };

UiCountryWarCity::UiCountryWarCity() = default;
// The protection animation is borrowed from a pool and has to go back before the city is gone.
UiCountryWarCity::~UiCountryWarCity() { removeProtectEffect(); }

const UiCountryWarCity::Kind* UiCountryWarCity::getKind() const
{
    static constexpr Kind kKinds[] = {
        { kSmall, 1.2f, 10, 0, kBirth },
        { kLarge, 1.08f, 5, 0, kLarge },
        { kMiddle, 0.96f, 0, 5, kMiddle },
        { kSmall, 1.2f, 10, 10, kSmall },
    };
    // The kind comes from the record and may lie outside the table. Callers must expect null,
    // which they treat as a city without a shape.
    return cityData.cityKind >= 0 && cityData.cityKind < std::ssize(kKinds) ? &kKinds[cityData.cityKind] : nullptr;
}

engine::Widget* UiCountryWarCity::getCityButton() const { return getKind() ? touchAreas[getKind()->shape] : nullptr; }
engine::Node* UiCountryWarCity::getCityNode() const { return getKind() ? shapes[getKind()->shape] : nullptr; }

// --- Binding

/// The picture of the city to which a touch area belongs; a lighter one lies below it.
static engine::Node* findPicture(const engine::Node* touchArea)
{
    return touchArea->getParent() ? touchArea->getParent()->findByName("img_normal") : nullptr;
}

void UiCountryWarCity::onInit()
{
    bindShapes();
    bind(txtHolder, "txt_garrasion_player_name");
    bind(txtHeroCount, "txt_city_hero_num");
    bind(txtId, "txt_city_id");
    bind(txtName, "txt_city_name");
    bind(imgSafe, "img_city_state_safe");
    bind(imgWarning, "img_city_state_warning");
    bind(imgFlag, "img_flag");
    imgFlag->ignoreContentAdaptWithSize(true);
    bind(imgPlate, "img_name");
    bind(imgHero, "img_city_hero");
    bind(imgTask, "img_operation_tips");
    bind(nodeHero, "node_city_hero_part");
    bind(nodeSafeTime, "node_safe_state_time");
    bindAll(digits, "img_safe_time_%d");
    bindAll(separators, "img_safe_time_dot_%d");
    bind(nodeProtect, "node_protect_effect");
    bind(nodeFire, "node_city_fire");
    bind(fightAnchor, "node_fightAnim");
    bind(treasureAnchor, "node_treasure_box");
    bind(targetAnchor, "node_strategy_target");
    bind(nodeVisual, "node_visual");
    everySecond(&UiCountryWarCity::onRefreshTimer);
}

void UiCountryWarCity::bindShapes()
{
    // The names must stay in the order of Shape, whose values index both this array and the touch
    // areas.
    bindAll(shapes,
        { "node_city_da", "node_city_zhong", "node_city_xiao", "node_city_slip", "node_city_birth", "node_city_fort" });
    bindAll(touchAreas,
        { "layout_city_da", "layout_city_zhong", "layout_city_xiao", "layout_city_slip", "layout_city_birth",
            "layout_city_fort" });
    for (engine::Widget* area : touchAreas) {
        bindClick(area, [this] { onClickedBtn(); }, kNoSound);
        // Without this, a drag that begins on a city wouldn't move the map.
        war::letTouchesPass(area, war::kOnMapTolerance);
        area->setTouchCallback([](engine::Widget* sender, engine::TouchPhase phase) {
            // Pressing hides the normal picture and so uncovers the lighter one. Movement changes
            // nothing, and the end or the cancelling of the touch brings the picture back.
            if (engine::Node* picture = phase == engine::TouchPhase::Moved ? nullptr : findPicture(sender))
                picture->setVisible(phase != engine::TouchPhase::Began);
        });
    }
}

/// It may leave the map in the middle of a blink.
void UiCountryWarCity::cleanup()
{
    UiComponent::cleanup();
    // A hide and show sequence cut short could leave the picture hidden, and the widget would
    // return with the lighter look.
    for (const engine::Widget* area : touchAreas)
        if (engine::Node* picture = findPicture(area))
            picture->setVisible(true);
}

// --- Drawing

void UiCountryWarCity::setCityData(const CountryCity& city)
{
    cityData = city;
    refresh();
}

void UiCountryWarCity::refresh()
{
    showShape();
    setText(txtName, war::cityName(cityData.cityId));
    showFightEffect(cityData.warState == 1);
    // The surprise names up to two cities of the world; the versus map has none to show.
    if (stageType != kVersusMap) {
        const S2CCountrySurprise& surprise = nations().countrySurprise;
        showTreasureEffect(cityData.cityId == surprise.cityIds[0] || cityData.cityId == surprise.cityIds[1]);
    }
    refreshHeroState();
    // A damaged city burns in any case. An undamaged one has its fire put out unless it is marked
    // as a strategy target, where the fire is left alone.
    if (const bool isBurning = cityData.defenseRatio < 1;
        isBurning || !war::map().isShowCityStrategyTarget(cityData.cityId))
        showFireEffect(isBurning);
    refreshCitySafeState();
    // Must follow refreshCitySafeState, which decides whether the countdown is visible; the first
    // time is then shown at once and not a second later.
    onRefreshTimer();
    setText(txtId, cityData.cityId);
    txtId->setVisible(false);
    // The capital is refreshed with every move of the camera.
    if (!baked || std::memcmp(&baked->first, &cityData, sizeof(cityData)) != 0 || baked->second != emblems)
        buildCache();
}

void UiCountryWarCity::showShape()
{
    static constexpr int kPassFrame = 15;
    static constexpr int kMirroredPass = 217;
    const auto* row = findConfig<CityConfig>(cityData.cityId);
    const Kind* kind = getKind();
    // Set before the early return, so a city without a row or a known kind doesn't keep the
    // holder's name of the city shown before.
    setText(txtHolder, row && kind ? TextValue(cityData.holderName) : "");
    if (!row || !kind)
        return;
    shapes[kind->shape]->setScale(kind->scale);
    // The layout's frame selects the visible shape. A pass has a frame of its own, whatever its
    // kind.
    gotoFrameAndPause(row->isslip < 1 ? kind->frame : kPassFrame);
    // One pass is drawn mirrored. The others are set back to 1, since the widget may have shown
    // that pass before.
    if (engine::Node* centre = row->isslip < 1 ? nullptr : shapes[kPass]->findByName("node_center"))
        centre->setScaleX(row->id == kMirroredPass ? -1 : 1);
}

void UiCountryWarCity::setCityHeroNum(int count) { setText(txtHeroCount, count); }

void UiCountryWarCity::refreshHeroState()
{
    emblems.heroCount = heroBag().getInCityHeroCountByCityId(cityData.cityId);
    // Reset first, so a city whose heroes have left compares as changed and no old hero type stays
    // in the emblems.
    emblems.heroType = 0;
    nodeHero->setVisible(emblems.heroCount >= 1);
    if (emblems.heroCount >= 1) {
        setCityHeroNum(emblems.heroCount);
        // The strongest hero in the city lends his head to the emblem. If his entry is missing,
        // the type stays 0.
        if (const HeroEntry* best
            = heroBag().getHeroEntryById(heroBag().getCountryWarMostPowerHeroByCityId(cityData.cityId)))
            emblems.heroType = best->heroType;
        showHeroHead(imgHero, emblems.heroType);
    }
    refreshCityOccupantInfo();
}

void UiCountryWarCity::refreshCityOccupantInfo()
{
    static constexpr const char* kTitles[] = { "Mid", "Mid", "Hou", "Wang", "Di" };
    static constexpr const char* kPlates[] = { "countryWar/CountryWar_Bg_Juntuan_City.png",
        "countryWar/CountryWar_Bg_Juntuan_City.png", "countryWar/CountryWar_Bg_Hou_City.png",
        "countryWar/CountryWar_Bg_Wang_City.png", "countryWar/CountryWar_Bg_Di_City.png" };
    static constexpr const char* kEnemyPlate = "countryWar/CountryWar_Bg_Juntuan_City_Enemy.png";
    static constexpr int kFirstTitle = 2;

    const bool isVersus = stageType == kVersusMap;
    // On a stage that is neither world nor versus the holder is ignored, and the city appears
    // without flag and plate.
    const int camp = isVersus || stageType == kWorldMap ? cityData.holderCamp : 0;
    const int ownCamp = isVersus ? versus().getSelfCamp() : player().role.camp;
    const NationEntry* nation = isVersus ? nullptr : nations().getNationEntryByCamp(camp);
    // The level indexes titles and plates, so one outside the table falls back to 0, as does a
    // missing nation.
    const int level = nation && nation->level >= 0 && nation->level < std::ssize(kTitles) ? nation->level : 0;

    const bool isHeld = camp != 0 && !g_CampPictureNames[camp].empty();
    emblems.flag
        = isHeld ? formatted("countryWar/Countrywar_Flag_%s_%s.png", g_CampPictureNames[camp], kTitles[level]) : "";
    // The enemy plate is for foreign camps below level 2. From there on the title's plate wins: a
    // foreign nation of level 3 shows the same Wang plate as one's own.
    emblems.plate = !isHeld ? "" : camp != ownCamp && level < kFirstTitle ? kEnemyPlate : kPlates[level];
    showFrame(imgFlag, emblems.flag);
    showFrame(imgPlate, emblems.plate);
    HelperUtils::setSpriteGray(imgFlag, false);
    HelperUtils::setSpriteGray(imgPlate, false);
}

void UiCountryWarCity::buildCache()
{
    // The content is drawn around its node's origin, so moving that to (300, 240) centres it in
    // the 600 by 480 picture.
    nodeVisual->setPosition(kBakedSize.width / 2, kBakedSize.height / 2);
    // A parent is given for the first baking alone; later ones reuse the image that is already in
    // place.
    bakeCell(bakedImage, bakedImage ? nullptr : getWidget("node_render_visual"), kBakedSize, nodeVisual);
    bakedImage->setPosition({});
    // Remembers what the picture was made from, for the comparison in refresh().
    baked = { cityData, emblems };
}

/// Of a widget that waits for the next visit: its picture is a texture of its own.
void UiCountryWarCity::dropCache()
{
    // With the image forgotten and `baked` empty, the next refresh() bakes again and attaches a
    // new image.
    if (engine::Node* picture = std::exchange(bakedImage, nullptr))
        picture->removeFromParent();
    baked.reset();
}

// --- Protection

void UiCountryWarCity::refreshCitySafeState()
{
    static constexpr int kProtectAnimation = 79;
    const bool isSafe = cityData.safeState == kCityProtected;
    nodeSafeTime->setVisible(isSafe || cityData.safeState == kCityWarned);
    if (isSafe)
        getWidget("node_city_state")->setPositionX(0);
    imgSafe->setVisible(isSafe);
    imgWarning->setVisible(cityData.safeState == kCityWarned);
    if (!isSafe) {
        // Also covers a city that loses its protection while it is on screen.
        removeProtectEffect();
    } else if (!protectAnim) {
        // Taken just once while the city stays protected, so repeated refreshes don't pile up
        // animations. If the pool gives none, the next refresh tries again.
        protectAnim = AnimationManager::getInstance()->getFreeNode(kProtectAnimation, false);
        if (protectAnim) {
            protectAnim->play(true, 0);
            nodeProtect->addChild(protectAnim);
        }
    }
    // The map's direction mark for this city is hidden for as long as it is protected.
    war::map().setDirecterVisible(cityData.cityId, !isSafe);
}

void UiCountryWarCity::removeProtectEffect()
{
    // The local reference keeps the animation alive after its parent lets go of it, until the pool
    // has it back. Clearing the member first makes a second call harmless.
    if (const engine::RefPtr<AnimationNode> animation = std::exchange(protectAnim, nullptr)) {
        animation->removeFromParent();
        AnimationManager::getInstance()->addFreeNode(animation);
    }
}

void UiCountryWarCity::setSafeTime(int seconds)
{
    seconds = std::max(seconds, 0);
    // Two digits each for hours, minutes and seconds: 3725 gives 0 1 0 2 0 5. The tens of hours
    // stop at 9 because one picture holds a single digit.
    const int values[] = { std::min(seconds / 36'000, 9), seconds / 3600 % 10, seconds % 3600 / 600, seconds / 60 % 10,
        seconds % 60 / 10, seconds % 10 };
    // Below an hour the two hour digits are skipped and the rest moves to the front: 754 seconds
    // read 12:34. The digits left over at the end are emptied, and the second separator is hidden.
    const size_t first = seconds < 3600 ? 2 : 0;
    for (size_t i = 0; i < digits.size(); ++i)
        showFrame(digits[i],
            first + i < digits.size()
                ? formatted("countryWar/cityInfo/cityInfo_unfight_time_num_%d.png", values[first + i])
                : "");
    separators[0]->setVisible(true);
    separators[1]->setVisible(first == 0);
}

void UiCountryWarCity::onRefreshTimer()
{
    if (nodeSafeTime->isVisible())
        setSafeTime(cityData.safeEndTime - serverNow());
    onRefreshCityOperation();
}

void UiCountryWarCity::onRefreshCityOperation()
{
    // The city counts as having a task as soon as one of the player's own defences names it.
    const bool hasTask = std::ranges::any_of(
        countryWar().ownDefences, [this](const DefendInfo& task) { return task.cityId == cityData.cityId; });
    showFrame(imgTask, hasTask ? "common/TY_icon_Tip2.png" : "");
}

// --- Effects

void UiCountryWarCity::showFireEffect(bool on)
{
    static constexpr int kFires = 4;
    // Without a kind there is no frame that says where the flames go, so the fire is removed then
    // too.
    if (!on || !getKind())
        return nodeFire->removeAllChildren();
    // A fire that already burns is left running; building it again at every refresh would restart
    // its animation.
    if (nodeFire->countChildren() > 0)
        return;
    UiComponent* fires = UiComponent::create("ui/countryWar/countryWarCityFireNode.csb");
    nodeFire->addChild(fires);
    // The frame sets the flames out for this kind of city, before an animation is attached to each
    // of the four places.
    fires->gotoFrameAndPause(getKind()->fireFrame);
    for (int i = 0; i < kFires; ++i)
        UiBindComponent::create(fires->findByName(formatted("fire_%d", i)), "ui/countryWar/countryWarCityFire.csb")
            ->playUiAnimation("animation0", true);
}

engine::Vec2 UiCountryWarCity::placeOnMap(const engine::Node* anchor) const
{
    // Effects are children of the map and not of the city, so the anchor's origin is taken through
    // world space into the parent's space. The result holds for the city's position at the time of
    // the call; without a parent it stays in world space.
    const engine::Vec2 point = anchor->toWorldSpace({});
    return getParent() ? getParent()->toNodeSpace(point) : point;
}

void UiCountryWarCity::showFightEffect(bool on)
{
    if (on)
        war::map().addCityFightAnim(placeOnMap(fightAnchor), cityData.cityId);
    else
        war::map().removeCityFightAnim(cityData.cityId);
}

void UiCountryWarCity::showTreasureEffect(bool on)
{
    if (on)
        war::map().addCitySurpriseEffect(placeOnMap(treasureAnchor), cityData.cityId);
    else
        war::map().removeCitySurpriseEffect(cityData.cityId);
}

void UiCountryWarCity::showVersusCityResult()
{
    const S2CVersusInfo& versus = VersusProcessor::sharedVersusProcessor()->info;
    // The result is shown at the two main cities and nowhere else.
    if (cityData.cityId == versus.mainCities[0] || cityData.cityId == versus.mainCities[1])
        war::map().addCityVersusResult(placeOnMap(treasureAnchor), cityData.cityId, true);
}

void UiCountryWarCity::updateStrategyTarget()
{
    // Any earlier mark goes first, so a city that is no longer a target loses it and one that
    // still is doesn't get two.
    hideTargetEffect();
    const CountryManager& graph = *CountryManager::getInstance();
    // The player's own lost capital is marked even when the guild's strategy doesn't name it.
    const bool isLostCapital = cityData.cityId == graph.getMyCapitalCityID() && graph.isCapitalLose();
    // Units without a city carry no positive id; the first test keeps them from matching a widget
    // that has no city yet.
    const auto aimsHere
        = [this](const StrategyUnit& unit) { return unit.cityId > 0 && unit.cityId == cityData.cityId; };
    if (isLostCapital || std::ranges::any_of(guild().strategy.units, aimsHere))
        showStrategyTargetEffect();
}

void UiCountryWarCity::hideTargetEffect()
{
    static constexpr int kFrontZ = 1000;
    war::map().removeCityStrategyEffect(cityData.cityId);
    // Puts the fire back to what the city's defence calls for, since refresh() may have left it
    // alone while the mark was there.
    showFireEffect(cityData.defenseRatio < 1);
    // Cities lower on the map stand in front, one layer for every 16 units: y 1600 gives 900, y
    // 3200 gives 800.
    setLocalZOrder(kFrontZ - (static_cast<int>(getPositionY()) >> 4));
}

void UiCountryWarCity::showStrategyTargetEffect()
{
    war::map().addCityStrategyEffect(placeOnMap(targetAnchor), cityData.cityId);
}

void UiCountryWarCity::showFocusEffect()
{
    static constexpr float kBlink = 0.2f;
    const auto* row = findConfig<CityConfig>(cityData.cityId);
    // A pass is drawn without regard to its kind, so it can be focused even when the kind is
    // unknown.
    if (!row || (row->isslip < 1 && !getKind()))
        return;
    // Two blinks within 0.6 seconds, ending with the picture visible.
    if (engine::Node* picture = findPicture(touchAreas[row->isslip >= 1 ? kPass : getKind()->focus]))
        picture->runAction(engine::sequence(engine::hide(), engine::delay(kBlink), engine::show(),
            engine::delay(kBlink), engine::hide(), engine::delay(kBlink), engine::show()));
}

void UiCountryWarCity::onClickedBtn() const
{
    static constexpr int kOthersPracticeCityText = 1424;
    const CountryManager& graph = *CountryManager::getInstance();
    // While cities can't be looked up, a tap is ignored without a message.
    if (!graph.isCountryWarStateCityLookupable())
        return;
    // Of the practice cities the player may open just his own; another one gives a warning and
    // sends no request.
    if (graph.isPracticeCity(cityData.cityId) && cityData.cityId != graph.getMyPracticeCityID())
        return showMessageWarn(kOthersPracticeCityText);
    playSound(kClickSound);
    beginWait();
    countryWar().requestCityInfo(cityData.cityId);
}
