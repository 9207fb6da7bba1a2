/*
 * Gathers what several city screens share: small displays, checks that tell the player why
 * something is refused, and ways to open the panels that come next. The checks return a bool and
 * can be chained with &&, so that the first refusal ends the chain. A function that opens a panel
 * hands it the city, slot or mode, and does nothing more when no panel comes back. Nothing is
 * stored here; the war's state is read from the shared managers.
 */
#include "Game/Ui/CountryWarCityPanel/CityWords.h"

#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/Features.h"
#include "Game/Data/Figure.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Parts/UiSegmentProgressBar.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/MarchTexts.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarEscapePanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMovePanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSelectCityHerosPanel.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/MercenaryPanel/Kinds.h"
#include "Game/Ui/MercenaryPanel/UiCountryWarMercenaryBorrowPanel.h"
#include "Game/Ui/SelectCityPanel/Kinds.h"
#include "Game/Ui/SelectCityPanel/UiCountryWarSelectCityPanel.h"
#include "Game/World/RoadFounder.h"

namespace war {

// --- Showing

void showCampFlag(engine::ImageView* image, int camp)
{
    // The lower end alone is clamped, so -1 shows entry 0, but a camp past the table's last entry
    // must not come in.
    showFrame(image, g_CountryWarCampFlagsSmall[std::max(camp, 0)]);
}

void showGauge(engine::Text* label, UiSegmentProgressBar* bar, int count, int limit)
{
    setText(label, formatted("%d/%d", count, limit));
    bar->apply(count, limit, kSegmentBlue);
}

void showStore(engine::Text* label, engine::LoadingBar* bar, int amount, int limit)
{
    setText(label, formatted("%s/%s", shortNumber(amount), shortNumber(limit)));
    bar->setPercent(troopPercent(amount, limit));
}

// Moves the corner from where it stands now, so it must run once per layout: a second call would
// shift it again. The scale is tested for 0 because the shift is divided by it.
void shiftTitleCorner(const UiTemplate& panel)
{
    engine::Node* corner = panel.getRootNode()->findByName("layout_title_right");
    const engine::Node* button = panel.getRootNode()->findByName("btn_close");
    if (corner && button && button->getScaleX() != 0 && !HelperUtils::isIPhoneXAdapter())
        corner->setPositionX(corner->getPositionX() + HelperUtils::getIPhoneXCloseBtnShiftX() / button->getScaleX());
}

std::string forageConsumeText(int soldiers)
{
    static constexpr int kConsumeFormat = 323;
    return formatText(kConsumeFormat, shortNumber(Figure::getInstance()->calculateForageConsume(soldiers)));
}

// --- Checks

bool requireWar()
{
    static constexpr int kNoWarText = 288;
    return require(world().isCountryWarInBattleState(), kNoWarText);
}

bool requireRoad(int cityId, int camp)
{
    std::vector<City*> connected;
    RoadFounder::findAllConnectCitys(cityId, camp, connected);
    return require(!connected.empty(), kNoRoadText);
}

bool requireFoothold(int cityId, int slotId)
{
    // A slot that is not found, a vice slot and a main slot that nobody holds all pass. For a held
    // main slot, 0 occupied vice slots refuse the player and 1 lets him go on.
    const CountrySlot* slot = findSlot(cityId, slotId);
    const bool isHeldMainSlot = slot && slot->isVice == 0 && slot->holderCamp != 0;
    return require(!isHeldMainSlot || countryWar().hasOccupiedCityViceSlotCount(cityId) > 0, kNoFootholdText);
}

// --- Ways on

bool hasEncampedHeroes(int cityId)
{
    return heroBag().getCountryWarHeroCountByCityIdAndState(cityId, kHeroEncamped) > 0;
}

bool hasTrappedHeroes() { return UiCountryWarEscapePanel::IsThereTrapedHeros(); }

bool hasIdleGroup(std::optional<int> cityId)
{
    const auto& groups = countryWar().ownTroopGroups;
    return std::any_of(groups.begin(), groups.end(), [cityId](const CountryEncampInfo& group) {
        // Without a city the group is compared with its own, which makes that part true for any
        // group.
        return group.encampState == kEncamped && group.fightFlag == 0 && group.cityId == cityId.value_or(group.cityId);
    });
}

void offerMove(int cityId, int panelsToClose, std::function<bool()> isAllowed, int camp)
{
    confirm(kEncampFirstText, [=, isAllowed = std::move(isAllowed)] {
        // The checks run once the player has agreed, since the war or the roads may have changed
        // while the question stood. The panels close after both have passed, so a refusal leaves
        // the screens as they were.
        if (!isAllowed() || !requireRoad(cityId, camp))
            return;
        for (int i = 0; i < panelsToClose; ++i)
            popPanel();
        openMove(cityId);
    });
}

// The war is asked about once the feature has passed, so the player gets one reason at a time.
bool canMoveInWar() { return requireFeature(kCountryWarFeature) && requireWar(); }

void openMove(int cityId)
{
    if (auto* panel = openPanel<UiCountryWarMovePanel>(kUiCountryWarMovePanel))
        panel->setCityData(cityId, 1);
}

void openTransfer(int cityId)
{
    if (auto* panel = openPanel<UiCountryWarSelectCityPanel>(kUiCountryWarSelectCityPanel))
        panel->setDestCity(cityId);
}

void openHiring(int cityId, int slotId)
{
    if (auto* panel = openPanel<UiCountryWarMercenaryBorrowPanel>(kUiCountryWarMercenaryBorrowPanel)) {
        panel->setCityID(cityId);
        panel->setSlotID(slotId);
    }
}

void openGroupPicker(PickerType type)
{
    if (auto* panel = openPanel<UiCountryWarSelectCityHerosPanel>(kUiCountryWarSelectCityHerosPanel))
        panel->setPanelType(type);
}

void openFormation(int mission, int cityId, int slotId)
{
    if (auto* panel = openPanel(&UiHeroDeployPanel::bindData, mission, kCaptureBattle, cityId, slotId, -1, -1, -1))
        panel->setActionButtonMode(
            mission == kAttackMission ? UiHeroDeployPanel::kFightMode : UiHeroDeployPanel::kSaveMode);
}

// The count is the one in the caller's record. With a limit of 20, a count of 19 opens the
// formation and 20 brings the warning. A city without a level entry ends this without a message.
void openGuardFormation(const S2CCountrySlotInfo& slot)
{
    static constexpr int kQueueFullFormat = 443;
    const CityLevelConfig* level = findCityLevel(slot.cityId);
    if (!level)
        return;
    if (slot.garrisonCount < level->garrisonLimit)
        openFormation(kDefenseMission, slot.cityId, slot.slotId);
    else
        showMessageWarnFormat(kQueueFullFormat, level->garrisonLimit);
}

void openHelp(int kind, int section)
{
    if (auto* book = openPanel<UiGameBookPanel>(kUiGameBookPanel))
        book->setUiKind(kind, section);
}

// This is more than a question, as a mismatch clears the guide. Asked about several targets in
// turn, it would lose the guide at the first wrong one.
bool isGuidedTo(int targetId)
{
    TaskGuideManager& guide = *TaskGuideManager::getInstance();
    if (guide.getSpecialId() == targetId)
        return true;
    guide.clearGuide();
    return false;
}

} // namespace war
