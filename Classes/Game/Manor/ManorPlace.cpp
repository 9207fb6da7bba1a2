/*
 * Gives the buildings of the city their touch behaviour and shows the lock and level of the static
 * ones. bindBuildingTouch stands alone, so that buildings with other bases can use it too. For a
 * place, setBuildingType leads to refreshUi, which a static building answers with
 * updateLockStatus; that asks getFeature which feature belongs to the type and lets showLock draw
 * the lock if it is not open.
 */
#include "Game/Manor/ManorPlace.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/Features.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/GuideTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Text.h"
#include "engine/widget/Widget.h"

#include <map>

static constexpr int kLockText = 437;
static constexpr int kTagBuilding = 10;
static constexpr int kMercenaryBuilding = 12;
static constexpr int kHegemonyBuilding = 14;

void bindBuildingTouch(
    engine::Widget* area, engine::Sprite* normal, engine::Sprite* touched, std::function<void()> action)
{
    touched->setVisible(false);
    normal->setVisible(true);
    area->setSwallowTouches(true); // one tap, one window; the layer that drags the city lies above and hears it first
    area->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
    area->setClickCallback([action = std::move(action)](engine::Widget*) { action(); });
    area->setTouchCallback([normal, touched](engine::Widget*, engine::TouchPhase phase) {
        // Moving keeps the touched picture. Any phase other than Began and Moved brings the normal
        // one back, so a cancelled touch does not leave the building lit.
        if (phase == engine::TouchPhase::Moved)
            return;
        const bool isDown = phase == engine::TouchPhase::Began;
        normal->setVisible(!isDown);
        touched->setVisible(isDown);
    });
}

void ManorPlace::onInit()
{
    bind(spBuilding, "sp_building");
    bind(spBuildingSelect, "sp_building_select");
    bind(imgLock, "img_lock");
    bind(layoutTouch, "layoutTouch");
    // Not each layout has a level text, so txtLevel may stay null and is tested before use.
    bindOptional(txtLevel, "txt_level");
    bindBuildingTouch(layoutTouch, spBuilding, spBuildingSelect, [this] {
        // Looked up at the tap, so the callback may be set or replaced after onInit.
        if (clickedEvent)
            clickedEvent();
    });
}

void ManorPlace::setBuildingType(int type)
{
    buildingType = type;
    stationId = 0;
    refreshUi();
}

void ManorPlace::updateLockStatus()
{
    // Clears lock and grey first, so a feature that has opened since the last refresh loses both.
    imgLock->setVisible(false);
    for (engine::Sprite* picture : { spBuilding, spBuildingSelect })
        HelperUtils::setSpriteGray(picture, false);
    if (!neverShowsLock())
        showLock(getFeature());
}

void ManorPlace::showLock(int feature)
{
    if (player().isGuideOpen(feature, false))
        return;
    imgLock->setVisible(true);
    const auto* open = findConfig<GuideOpenConfig>(feature);
    const auto* peerage = open ? findConfig<PeerageConfig>(open->peerage) : nullptr;
    // Without the config rows the lock shows alone: no text, and the pictures keep their colours.
    if (!peerage)
        return;
    engine::Text* text = nullptr;
    bindOptional(text, "txt_lock");
    if (text)
        text->setString(formatText(kLockText, open->peerage, peerage->name));
    // Both pictures turn grey, else a touch would show the building in colour.
    for (engine::Sprite* picture : { spBuilding, spBuildingSelect })
        HelperUtils::setSpriteGray(picture, true);
}

// --- Without a level

void ManorStaticBuilding::onInit()
{
    ManorPlace::onInit();
    observe(kBuildingChanged, &ManorStaticBuilding::onRefresh);
}

void ManorStaticBuilding::refreshUi()
{
    updateLockStatus();
    // This one building shows the follower's level, such as "Lv.7", and just where the layout has
    // a text for it.
    if (getBuildingType() == kTagBuilding && txtLevel)
        txtLevel->setString("Lv." + std::to_string(player().follower.ownLevel));
}

int ManorStaticBuilding::getFeature() const
{
    static const std::map<int, int> kFeatures = { { 1, kRecruitmentFeature }, { 4, kCampaignFeature },
        { 5, kArenaFeature }, { 7, kFriendsFeature }, { 11, kContestFeature }, { 12, kMarketFeature },
        { 13, kWarShopFeature }, { 14, kHegemonyFeature }, { 15, kVersusFeature } };
    const auto found = kFeatures.find(getBuildingType());
    // Types without an entry give -1, which goes on to showLock as it is.
    return found == kFeatures.end() ? -1 : found->second;
}

bool ManorStaticBuilding::neverShowsLock() const
{
    // Types 12 and 14 have a feature in the table above but still skip showLock.
    return getBuildingType() == kMercenaryBuilding || getBuildingType() == kHegemonyBuilding;
}
