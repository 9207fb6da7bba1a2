/*
 * Draws one resource building and handles its taps, its upgrade and its yield. setBuildingType
 * fixes type and station; from then on the building's entry is read anew from homeCity() whenever
 * it is needed, so messages about buildings and work need no more than a call of refreshUi. A tap
 * or button merely sends a request through collect, onFree or onHelp. What a collection brought
 * arrives later as a message and runs through onRecvResource, playCollection and, when the effect
 * has ended, announceCollection.
 */
#include "Game/Manor/ManorMultipleBuilding.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Manor/Manor.h"
#include "Game/Manor/ManorPlace.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Manor/ProduceCollected.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/Timeline.h"
#include "engine/widget/Controls.h"
#include "engine/widget/Text.h"

#include <algorithm>
#include <span>

static constexpr int kUnderConstructionText = 832;

namespace {

/// The amount that rises from a building.
class CollectionEffect : public UiComponent {
public:
    static CollectionEffect* create() { return make<CollectionEffect>("ui/manor/getaward.csb"); }

    void play(int type, int amount, std::function<void()> atEnd)
    {
        static constexpr const char* kAnimations[] = { "animation1", "animation0", "animation2", "animation3" };
        engine::Text* value = nullptr;
        bind(value, "txt_value");
        value->setString("+" + std::to_string(amount));
        // The table has four entries counted from kFirstProducer, and the order is not that of the
        // names: the first producer takes animation1, the second animation0. There is no range
        // check here; playCollection makes it before the call.
        const char* animation = kAnimations[type - kFirstProducer];
        playUiAnimation(animation, false);
        // Without a timeline the delay is 0, so atEnd still runs and the effect is still cleaned
        // up.
        const float seconds = timeline ? HelperUtils::getTimelineAnimationDuration(animation, timeline) : 0;
        runAction(engine::sequence(engine::delay(seconds), engine::call(std::move(atEnd))));
    }
};

} // namespace

void ManorMultipleBuilding::onInit()
{
    bind(txtTime, "txt_time");
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bind(txtLeftFreeTime, "txt_left_free_time");
    bind(imgUpgrading, "img_task_upgrading");
    bind(spBuilding, "sp_building");
    bind(spBuildingSelect, "sp_building_select");
    bind(nodeTask, "node_task");
    bind(nodeFreeTime, "node_freeTime");
    bind(barLeftTime, "bar_left_time");
    bind(layoutTouch, "layoutTouch");
    bindBuildingTouch(layoutTouch, spBuilding, spBuildingSelect, [this] { onTouched(); });
    btnFree = bindClick("btn_operate_free", [this] { onFree(); });
    btnHelp = bindClick("btn_operate_help", [this] { onHelp(); });
    btnReceive = bindClick("btn_operate_receive", [this] { collect(); });
    engine::Node* imgLock = nullptr;
    bind(imgLock, "img_lock");
    // The entry is unknown until setBuildingType, so nothing that depends on it may show yet. The
    // lock is hidden for good, as refreshUi does not touch it.
    for (engine::Node* hidden : { imgLock, nodeTask, nodeFreeTime, btnFree, btnHelp, btnReceive })
        hidden->setVisible(false);
    observe({ kBuildingRemoved, kBuildingChanged, kWorkChanged }, &ManorMultipleBuilding::onRefresh);
    observe(kBuildingResourceCollected, &ManorMultipleBuilding::onRecvResource);
}

void ManorMultipleBuilding::setBuildingType(int type, int station)
{
    buildingType = type;
    stationId = station;
    refreshUi();
}

BuildingEntry ManorMultipleBuilding::getEntry() const
{
    // An entry whose buildingId is -1 stands for an empty place; callers test this before they use
    // the rest.
    return homeCity().getBuildingEntryByType(buildingType, stationId);
}

void ManorMultipleBuilding::refreshUi()
{
    // Starts from a bare building and then shows what the state calls for, so the early returns
    // below leave no stale button behind.
    for (engine::Node* hidden : { nodeTask, nodeFreeTime, imgUpgrading, btnFree, btnHelp, btnReceive })
        hidden->setVisible(false);
    const BuildingEntry building = getEntry();
    if (building.buildingId == -1)
        return;
    // A building under its first construction has level 0 and borrows name and picture from level
    // 1; level 3 stays 3.
    const int shownLevel = std::max(building.level, 1);
    const auto* type = findConfig<BuildingTypeConfig>(buildingType);
    const auto* level = findConfig<BuildingLevelConfig>(buildingType, shownLevel);
    if (!type || !level)
        return;
    // Name and pictures are set again when the shown level changes, not on each refresh.
    // drawnLevel starts at -1, below the lowest shown level, so the first pass draws.
    if (shownLevel != drawnLevel) {
        drawnLevel = shownLevel;
        txtName->setString(type->name);
        manorwork::showLevelPicture(spBuilding, spBuildingSelect, level->icon);
    }
    txtLevel->setString(building.isUpgrading && building.level < 1 ? gameText(kUnderConstructionText)
                                                                   : formatText(kLevelFormat, shownLevel));
    // An upgrade and a waiting yield exclude each other: while the upgrade runs the receive button
    // stays hidden, and a tap goes to clickedEvent.
    if (building.isUpgrading)
        showUpgrade();
    else
        btnReceive->setVisible(type->isProducer() && manorwork::hasProduceWaiting(building.workStart));
}

void ManorMultipleBuilding::showUpgrade()
{
    // The time and the percentage are asked for without naming a building, so they belong to the
    // one upgrade the city is running. A negative time hides the bar while the upgrade mark stays.
    const int left = BuildingUtils::getBuildingUpgradeLeftTime();
    nodeTask->setVisible(left >= 0);
    imgUpgrading->setVisible(true);
    txtTime->setString(TimeUtils::formatTime(left));
    barLeftTime->setPercent(BuildingUtils::getBuildingUpgradePercent());
    manorwork::showFreeTime(nodeFreeTime, txtLeftFreeTime, left);
    manorwork::showUpgradeButton(btnFree, btnHelp, left);
}

void ManorMultipleBuilding::showBuildingInfo() const { Manor::openResourceWindow(buildingType, stationId); }

void ManorMultipleBuilding::onTouched()
{
    manorwork::playClick();
    // The button on the screen decides, so a tap does what the player sees.
    if (btnReceive->isVisible())
        collect();
    else if (clickedEvent)
        clickedEvent();
}

void ManorMultipleBuilding::onFree()
{
    // Read again at the tap, since the upgrade may have ended after the button was drawn.
    const BuildingEntry building = getEntry();
    if (building.isUpgrading)
        manorwork::finishUpgradeForFree(building.buildingId);
}

void ManorMultipleBuilding::onHelp()
{
    // The own entry just proves that the building stands; help is asked for the city's upgrading
    // entry.
    if (getEntry().buildingId != -1)
        manorwork::askForHelp(homeCity().getUpgradingEntry());
}

void ManorMultipleBuilding::collect()
{
    const BuildingEntry building = getEntry();
    // Nothing is shown yet. The effect waits for kBuildingResourceCollected, which leads to
    // onRecvResource.
    if (building.buildingId != -1 && !building.isUpgrading)
        BuildingUtils::tryCollectBuildingProduce(building.buildingId);
}

// --- What a collection brought

static std::span<const BuildingResourceEntry> lastCollection()
{
    // A view into the city's own array, not a copy: the next collection may change what it shows.
    return { homeCity().resources, static_cast<size_t>(homeCity().resourceCount) };
}

void ManorMultipleBuilding::onRecvResource()
{
    const BuildingEntry building = getEntry();
    if (building.buildingId == -1)
        return;
    // One message can cover several buildings, so each looks for its own share by id and stays
    // quiet without one. The iterator outlives the temporary span, since a span does not own its
    // elements.
    const auto given = std::ranges::find(lastCollection(), building.buildingId, &BuildingResourceEntry::buildingId);
    if (given == lastCollection().end())
        return;
    playCollection(given->amount);
    refreshUi();
}

void ManorMultipleBuilding::playCollection(int amount)
{
    // Keeps the type within the four animations that CollectionEffect::play can index.
    if (!BuildingUtils::isMultipleBuildingType(buildingType) || buildingType < kFirstProducer
        || buildingType > kFirstProducer + 3)
        return;
    CollectionEffect* effect = CollectionEffect::create();
    getRootNode()->addChild(effect);
    effect->setPosition(btnReceive->getPosition());
    effect->play(buildingType, amount, [this, effect] {
        // The place must be read before the effect leaves the tree, as its world position depends
        // on its parents.
        announceCollection(effect->toWorldSpace({}));
        effect->removeFromParent();
    });
}

void ManorMultipleBuilding::announceCollection(engine::Vec2 worldPoint) const
{
    // The row of level 1 tells what is produced, whatever level the building has.
    const auto* level = findConfig<BuildingLevelConfig>(buildingType, 1);
    if (!level)
        return;
    // Sums the whole collection, not this building's share: 50 from one and 70 from another give
    // 120.
    int total = 0;
    for (const BuildingResourceEntry& given : lastCollection())
        total += given.amount;
    // Lives on the stack until this method returns, so a listener that needs it later must copy
    // it.
    const ProduceCollected produce { worldPoint, level->produceType, level->produceParam, total };
    post(kProduceCollected, &produce);
}
