#pragma once

// For the sources of a city's screens: what several of them show, and the ways that lead on from them.

#include "Game/Data/CountryWarTables.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/CountryWarCityPanel/CityRules.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSlotHeroItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/CountryManager.h"

class UiSegmentProgressBar;

namespace war {

inline CountryManager& world() { return *CountryManager::getInstance(); }
inline int ownSide() { return player().getStageCampSide(); }

// --- Showing

/// The small flag; a negative camp has that of nobody.
void showCampFlag(engine::ImageView* image, int camp);
/// A slot's queue against its limit.
void showGauge(engine::Text* label, UiSegmentProgressBar* bar, int count, int limit);
/// A store against its limit.
void showStore(engine::Text* label, engine::LoadingBar* bar, int amount, int limit);
/// For adaptExtUiForIPhoneX(): without a notch, the corner with the close button stands further left.
void shiftTitleCorner(const UiTemplate& panel);
/// What so many soldiers eat in an hour.
std::string forageConsumeText(int soldiers);

inline int typeOf(const CountrySlotHero& hero) { return hero.heroType; }
inline int typeOf(const CountryGuardHero& hero) { return hero.heroConfigId; }

enum SpareCells { kKeepSpareCells, kHideSpareCells };
/// The first `count` heroes of a record.
template <class Hero>
void showHeroes(
    const std::array<UiCountryWarSlotHeroItem*, 5>& cells, const Hero (&heroes)[5], int count, SpareCells spare)
{
    for (int i = 0; i < std::ssize(cells); ++i) {
        const bool isThere = i < count && typeOf(heroes[i]) > 0;
        cells[i]->clear();
        cells[i]->setVisible(isThere || spare == kKeepSpareCells);
        if (isThere)
            cells[i]->setSlotData(heroes[i]);
    }
}

// --- Checks. Each tells the player why not.

bool requireWar();
/// A city from which the camp's troops can come.
bool requireRoad(int cityId, int camp = ownSide());
/// A held main slot takes more troops only while the camp holds a vice slot.
bool requireFoothold(int cityId, int slotId);

// --- Ways on

bool hasEncampedHeroes(int cityId);
bool hasTrappedHeroes();
/// One that is encamped and does not fight: in that city, or anywhere.
bool hasIdleGroup(std::optional<int> cityId = {});
/// The player has no hero in the city. If he wants to send some, and `isAllowed` and the roads agree, so many panels
/// make way for the choice of groups.
void offerMove(int cityId, int panelsToClose, std::function<bool()> isAllowed, int camp = ownSide());
/// The usual check of that offer.
bool canMoveInWar();
void openMove(int cityId);
void openTransfer(int cityId);
void openHiring(int cityId, int slotId);
enum PickerType { kPickGatherers = 0, kPickBanditHunters = 1 };
void openGroupPicker(PickerType type);
/// For one of the missions that go into a slot.
void openFormation(int mission, int cityId, int slotId);
/// The formation for a guard, unless the slot's queue is full.
void openGuardFormation(const S2CCountrySlotInfo& slot);
void openHelp(int kind, int section);
/// Whether the task guide leads to this city or point. If not, the player has gone his own way and it is over.
bool isGuidedTo(int targetId);

} // namespace war
