/*
 * Runs one row of the speed-up panel: it shows a prop with the number held and offers to use one,
 * use several, or buy one and use it. setSpeedupType tells the row which work it serves, and
 * updatePropInfo gives it the prop. The buttons turn that into a work type and an id through
 * getWork and getWorkId, then send a request or open the panel for several props. refreshItem has
 * to run again after the number held changes.
 */
#include "Game/Ui/BuildingPanel/UiBuildingSpeedupListItem.h"

#include "Game/Data/BuildingUtils.h"
#include "Game/Data/PropTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/User.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HospitalProcessor.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/Common/Resources/UiPropMultiUsePanel.h"
#include "Game/Ui/Screen.h"

void UiBuildingSpeedupListItem::onInit()
{
    bindClick(btnSingle, "btn_prop_single", [this] { useOne(); });
    bindClick(btnMulti, "btn_prop_multi", [this] { useSeveral(); });
    bindClick(btnBuy, "btn_buy_to_use", [this] { buyAndUse(); });
    // Read once from the layout, before refreshItem can move the button to the place of btnMulti.
    singleX = btnSingle->getPositionX();
}

void UiBuildingSpeedupListItem::setSpeedupType(int workTarget, int kind)
{
    static constexpr int kFrames[] = { 0, 5, 20, 10, 25, 20, 15 }; // the last for all props
    target = workTarget;
    itemKind = kind;
    // Each kind below kFirstPropKind has its own entry, and all higher ones are clamped to the
    // last: kind 8 is taken as 6 and gives frame 15.
    gotoFrameAndPause(kFrames[std::clamp(kind, 0, kFirstPropKind)]);
}

void UiBuildingSpeedupListItem::updatePropInfo(const PropAccelConfig* prop)
{
    if (!prop)
        return;
    propId = prop->id;
    setText(getWidget<engine::Text>("txt_prop_title"), prop->name);
    setText(getWidget<engine::Text>("txt_prop_desc"), prop->desc);
    refreshItem();
}

void UiBuildingSpeedupListItem::refreshItem()
{
    const int count = heldProps(propId);
    btnSingle->setVisible(count >= 1);
    // With a single prop btnMulti is hidden and btnSingle takes its place; from two on, btnSingle
    // goes back to its own x.
    btnSingle->setPositionX(count < 2 ? btnMulti->getPositionX() : singleX);
    btnMulti->setVisible(count >= 2);
    // Buying is offered only when none is held, and not for kinds from kSpeedupMarch on, for which
    // requestBought sends nothing.
    btnBuy->setVisible(count < 1 && itemKind < kFirstPropKind + kSpeedupMarch);
    setText(getWidget<engine::Text>("txt_prop_num"), count);
    if (const auto* prop = findConfig<PropMainConfig>(propId)) {
        setText(getWidget<engine::Text>("txt_buy_to_use_gold_count"), prop->buyPrice);
        showFile(getWidget<engine::ImageView>("img_prop_icon"), prop->icon);
    }
}

int UiBuildingSpeedupListItem::getWorkId() const
{
    if (target < 0 || itemKind < kFirstPropKind)
        return -1;
    const bool isBuilding = getWork() == kSpeedupTraining || getWork() == kSpeedupUpgrade;
    // For training and upgrades the target is an index into the city's entries and has to be
    // turned into a building id. For the other kinds it is passed on as it is.
    return isBuilding ? homeCity().getBuildingEntryByIdx(target).buildingId : target;
}

void UiBuildingSpeedupListItem::useOne()
{
    if (const int id = getWorkId(); id >= 0)
        requestSpeedupWithProps(getWork(), id, propId, 1);
}

void UiBuildingSpeedupListItem::useSeveral()
{
    const int id = getWorkId();
    auto* panel = id >= 0 ? openPanel<UiPropMultiUsePanel>(kUiPropMultiUsePanel) : nullptr;
    if (!panel)
        return;
    const auto offer = [panel, work = getWork(), prop = propId](int workId, int seconds, int extra = -1) {
        panel->bindMultiUseAccelProp(work, workId, prop, seconds, extra);
    };
    const int free = manorwork::freeSeconds(); // no prop needs to be spent on these
    switch (getWork()) {
    case kSpeedupTraining:
        return offer(id, BuildingUtils::getBarrackTrainLeftTime());
    case kSpeedupUpgrade:
        // The free span is taken off, so with 900 seconds left and 300 free the panel is offered
        // 600.
        return offer(id, BuildingUtils::getBuildingUpgradeLeftTime() - free);
    case kSpeedupResearch:
        // Research is named by the college's building and not by the subject in target, so id
        // serves only as the check above.
        return offer(homeCity().getCollegeEntry().buildingId, homeCollege().getLeftResearchTime() - free);
    case kSpeedupHealing:
        // Healing is named by the first hospital, and the row's target goes along as the extra
        // value, which is -1 for the other kinds.
        return offer(
            homeCity().getBuildingEntryByType(kHospital, 0).buildingId, BuildingUtils::getHospitalHealLeftTime(), id);
    case kSpeedupMarch:
        if (const MovementGroup* march = countryWar().getMovementGroupById(id))
            offer(id, march->startTime + march->duration - serverNow());
        return;
    case kSpeedupTransfer: // the client keeps no record of one
        return;
    }
}

static void requestBought(buildingSpeedupType work, int id, int propId)
{
    // A research may end while the question is open, so it is checked again here. Returning before
    // beginWait means that no wait starts without a request.
    if (work > kSpeedupHealing || (work == kSpeedupResearch && !exists(homeCollege().getColleageStudyinEntry())))
        return;
    beginWait();
    if (work == kSpeedupTraining)
        homeCity().requestBarrackAccelerateBuy(propId);
    else if (work == kSpeedupUpgrade)
        homeCity().requestBuildingUpgradeAccelerateBuy(id, propId);
    else if (work == kSpeedupResearch)
        homeCollege().requestResearchSubjectAccelBuy(propId);
    else
        HospitalProcessor::sharedHospitalProcessor()->requestHealAccelBuy(propId);
}

void UiBuildingSpeedupListItem::buyAndUse()
{
    const auto* prop = findConfig<PropMainConfig>(propId);
    const int id = getWorkId();
    if (!prop || !findConfig<PropAccelConfig>(propId) || id < 0)
        return;
    // The callback holds copies of the work, id, prop and price, so it does not read the row again
    // once the player agrees. The gold is checked only then.
    confirmGold(formatText(kBuyFormat, prop->name, 1, prop->buyPrice),
        [work = getWork(), id, bought = propId, price = prop->buyPrice] {
            if (requireGold(price, kNoGoldText))
                requestBought(work, id, bought);
        });
}
