// How a step of the new-player guide is put on the screen, and what its completion does.

#include "Game/Assistance/GuideWords.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Manor/Manor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/BattleBeforeDeployPanel/UiBattleBeforeDeployPanel.h"
#include "Game/Ui/BattleBeforeDeployPanel/UiBattlebeforeDeloyPanelHeroDragItem.h"
#include "Game/Ui/BattlePanel/UiBattlePanel.h"
#include "Game/Ui/Common/Overlays/UiNewBibleLayout.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/World/CountryCommandManager.h"
#include "Game/World/CountryWarMap.h"

static constexpr engine::Vec2 kBesideBuilding { -20, -68 }; // where the camera looks
static constexpr int kPlacesInRow = 3;
static constexpr float kCityOpeningSeconds = 1;

static void showLayer() { UiManager::getInstance()->setNewbieGuidePanelVisible(true); }

void NewGuideManager::setNewGuideAndShow(int group, int frame)
{
    // The place is moved before showing, so that the completion of this step goes on from here.
    // showNewGuide() alone leaves the place as it is, which the one-off groups rely on.
    currentGroup = group;
    currentFrame = frame;
    showCurrent();
}

void NewGuideManager::showNewGuide(int group, int frame)
{
    if (!guide::layer())
        return;
    // Taken away before the style is looked at: a missing row or an unknown style shows nothing,
    // and a tap must not complete the step before.
    guide::layer()->setCallBack(nullptr);
    guide::layer()->setFocusNode(nullptr);
    const GuideConfig* row = guide::findStep(group, frame);
    switch (row ? row->showStyle : 0) {
    case kShowTap:
    case kShowUsableButton:
        return showTap(*row);
    case kShowTalk:
        showLayer();
        return arm(*row, nullptr);
    case kShowDrag:
        return showDrag(*row);
    case kShowSkill:
        return showSkill(*row);
    case kShowDeploymentDrag:
        return showDeploymentDrag(*row);
    default:
        return;
    }
}

void NewGuideManager::arm(const GuideConfig& row, engine::Widget* focus)
{
    UiNewBibleLayout* layer = guide::layer();
    layer->setNewGuideID(row.groupID, row.frameID);
    // Holds the two numbers only. The row and the manager are looked up when the tap comes, so
    // neither has to live until then.
    layer->setCallBack([group = row.groupID, frame = row.frameID] { sharedNewGuideManager()->complete(group, frame); });
    layer->setFocusNode(focus);
}

/// Without its target the step is shown all the same, so that the player can skip it.
void NewGuideManager::showTap(const GuideConfig& row)
{
    showLayer();
    engine::Widget* focus = getFocusNode(row.groupID, row.frameID);
    if (row.showStyle == kShowUsableButton && isUnusableButton(focus)) {
        // Without a delay there is nothing to wait for, and the step ends unseen.
        if (row.delay <= 0)
            return complete(row.groupID, row.frameID);
        focus = nullptr; // the layer looks again after the delay
    }
    if (focus && row.focusKind == kFocusOnBuilding) {
        // The camera needs the position of the building: for a plain tap that is the parent of the
        // focus, for a usable button the focus itself.
        const engine::Node* place = row.showStyle == kShowTap ? focus->getParent() : focus;
        Manor::getInstance()->setFastMove(place->getPosition() + kBesideBuilding);
        // Locked so that the building cannot be moved out of view. hideNewGuide() unlocks the map
        // again.
        Manor::getInstance()->setCanMoveMap(false);
    }
    arm(row, focus);
}

void NewGuideManager::showDrag(const GuideConfig& row)
{
    showLayer();
    engine::Widget* source = getFocusNode(row.groupID, row.frameID);
    engine::Node* target = getDropNode(row.groupID, row.frameID);
    const auto* formation = findOpenPanel<UiHeroDeployPanel>();
    // A drag that cannot be done, or is no longer needed because the team is full, counts as done;
    // otherwise the guide would stay here.
    if (!source || !target || (formation && formation->getDeployHeroesCount() >= kFullTeam))
        return complete(row.groupID, row.frameID);
    // Stays set after the step until hideNewGuide() takes it back.
    UiDragManager::getInstance()->setFocusAccepter(target);
    arm(row, source);
}

void NewGuideManager::showSkill(const GuideConfig& row)
{
    showLayer();
    const auto* battle = findOpenPanel<UiBattlePanel>();
    if (!battle)
        return hideNewGuide();
    const auto [chapter, stage, hero, phase] = guide::numbersOf(row.condition);
    engine::Widget* card = nullptr;
    // Phases count from 1 and the panel's index from 0: phase 2 asks for index 1. A hero below 1
    // accepts any card.
    if (phase == 1 || phase == 2)
        card = hero >= 1 ? battle->getPowerUpItemByHeroType(hero, phase - 1) : battle->getAnyPowerUpItem(phase - 1);
    if (card)
        return arm(row, card);
    // Hidden but not finished, so a one-off group can be started again when the hero's card is
    // there.
    if (hero >= 1 && row.groupID >= kFirstOneOffGroup)
        return hideNewGuide();
    if (hero >= 1)
        nextFrame(false); // the step that lets go of the card is passed too
    // For an ordinary group this ends in nextFrame(), which starts from currentFrame and not from
    // the row given here.
    complete(row.groupID, row.frameID);
}

void NewGuideManager::showDeploymentDrag(const GuideConfig& row)
{
    auto* deployment = findOpenPanel<UiBattleBeforeDeployPanel>();
    // Left before the layer is shown: the step stays the current one and nothing covers the
    // screen.
    if (!deployment)
        return;
    showLayer();
    const auto [heroType, place, third, fourth] = guide::numbersOf(row.drop);
    UiBattleBeforeDeployPanel::Place* source = deployment->getItemByHeroType(heroType);
    UiBattleBeforeDeployPanel::Place* target = deployment->getItemByIndex(place);
    // Also when the hero already stands at the place to which he should be dragged.
    if (!source || !target || source == target)
        return complete(row.groupID, row.frameID);
    arm(row, source->getTouchNode());
    UiDragManager::getInstance()->setFocusAccepter(target->getRenderNode());
    // Places count from 1, three to a row. A source in row 1, column 2 is place 1 * 3 + 2 + 1 = 6;
    // a target place 4 lies in row (4 - 1) / 3 = 1. complete() stops the effect.
    deployment->playSoldierRestrainEffect(
        source->getRow() * kPlacesInRow + source->getCol() + 1, (place - 1) / kPlacesInRow);
}

void NewGuideManager::complete(int group, int frame)
{
    const GuideConfig* row = guide::findStep(group, frame);
    if (!row)
        return;
    if (auto* deployment = row->showStyle == kShowDeploymentDrag ? findOpenPanel<UiBattleBeforeDeployPanel>() : nullptr)
        deployment->stopSoldierRestrainEffect();
    // enterCity() passes the step itself, a second later, so nothing may pass it here as well.
    if (row->showStyle == kShowTalk && row->focusKind == kFocusOnCity)
        enterCity(*row);
    else if (group >= kFirstOneOffGroup) // also one that ends before the layer has heard of it
        passOneOffStep(*row);
    else
        nextFrame(false);
}

void NewGuideManager::enterCity(const GuideConfig& row)
{
    const auto* city = guide::isOnWorldMap() ? findConfig<CityConfig>(getFocusCity(row)) : nullptr;
    // Off the world map, or with a city that the table does not have, the step is not passed.
    if (!city)
        return;
    guide::layer()->setCallBack(nullptr); // a second tap meanwhile would pass a second step
    CountryWarMap& map = *CountryWarMap::getInstance();
    map.setCameraPosition({ static_cast<float>(city->worldPosX), static_cast<float>(city->worldPosY) });
    CountryCommandManager::getInstance()->addCommand(
        CountryWarCommand::create(CountryWarCommand::kFocusCity, city->id));
    // The step is passed after the delay and by the manager that exists then, as the one that
    // started it may have been purged.
    HelperUtils::performFuntionDelay(
        map.getRootNode(), [] { sharedNewGuideManager()->nextFrame(false); }, kCityOpeningSeconds);
}

// Takes the step off the screen but keeps currentGroup and currentFrame, so that a trigger can
// show the same step later. Callers that want to move on do so themselves.
void NewGuideManager::hideNewGuide()
{
    if (guide::isLayerVisible()) {
        UiNewBibleLayout* layer = guide::layer();
        layer->setNewGuideID(-1, -1);
        layer->setCallBack(nullptr);
        layer->setFocusNode(nullptr);
        layer->freeCSB();
        // Undoes the lock that showTap() puts on the map for a building.
        if (guide::isAtHome())
            Manor::getInstance()->setCanMoveMap(true);
    }
    // Done with the layer hidden too, since the drag target is not part of it.
    UiDragManager::getInstance()->setFocusAccepter(nullptr);
    UiManager::getInstance()->setNewbieGuidePanelVisible(false);
}

void NewGuideManager::onCloseUi(int kind)
{
    const GuideConfig* row = guide::isLayerVisible() ? guide::shownStep() : nullptr;
    // A step that began with the opening of this panel goes with it. It is not completed, so the
    // next opening can start it again.
    if (row && row->triggerStyle == kGuideOnOpen && HelperUtils::getUiKindByString(row->condition) == kind)
        hideNewGuide();
}

void NewGuideManager::playGuideVoide(int soundId)
{
    // A step without a sound lets the voice that is playing go on.
    if (soundId <= 0)
        return;
    // Stopped first, so that two voices do not overlap; -1 means that none has been started yet.
    if (voiceId >= 0)
        SoundManager::getInstance()->stopSound(voiceId);
    voiceId = SoundManager::getInstance()->playSoundInGame(soundId, false, 1);
}
