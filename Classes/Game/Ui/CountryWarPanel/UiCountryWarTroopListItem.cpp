/*
 * Shows one group of the player's heroes with a head, a place or activity, and a count. The kind
 * of the entry decides everything: setEntry picks the animation by it, describe the words, and
 * goThere the place a tap leads to. Which ids of the entry are filled depends on the kind too, so
 * both switches read only those that belong to it.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarTroopListItem.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/MapFocus.h"
#include "Game/Ui/CountryWarPanel/MarchTexts.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMoveTroopInfoPanel.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskPanel.h"
#include "Game/World/TroopFigure.h"

void UiCountryWarTroopListItem::onInit()
{
    bind(imgHead, "img_head");
    bind(txtPlace, "txt_city");
    bind(txtCount, "txt_count");
    getWidget("img_soldier_status")->removeFromParent(); // not hidden: the animation may show it
    war::letTouchesPass(bindClick("touch", [this] { goThere(); }), war::kInListTolerance);
}

void UiCountryWarTroopListItem::setEntry(const TroopListEntry& troops)
{
    entry = troops;
    // Changes the row's own copy, so describe and goThere need no case for a retreat: moveType 1
    // alone tells it from an advance.
    if (entry.kind == TroopListEntry::kRetreating) { // a march like any other
        entry.kind = TroopListEntry::kMoving;
        entry.moveType = 1;
    }
    showHeroHead(imgHead, entry.heroId);
    if (imgHead->isVisible())
        HelperUtils::setAliasTexParameters(imgHead);
    setText(txtPlace, describe());
    setText(txtCount, entry.count);
    const bool isCapital = entry.kind == TroopListEntry::kCapital;
    playUiAnimation(isCapital ? "animation_capital" : "animation_city", false);
    setName(isCapital ? "capital_item" : "item");
}

std::string UiCountryWarTroopListItem::describe() const
{
    static constexpr int kMovingText = 397, kRetreatText = 1092, kTransferText = 398;
    switch (entry.kind) {
    case TroopListEntry::kMoving:
        return war::groupName(entry.groupNo) + gameText(entry.moveType == 1 ? kRetreatText : kMovingText);
    case TroopListEntry::kTransferring:
        return gameText(kTransferText);
    case TroopListEntry::kConvoying:
        return gameText(kEscortingText);
    case TroopListEntry::kGathering:
        return gameText(kGatheringText);
    case TroopListEntry::kReviving:
        return gameText(kRevivingText);
    // The capital and stationed troops are named by their city.
    default:
        return war::cityName(entry.cityId);
    }
}

void UiCountryWarTroopListItem::goThere() const
{
    switch (entry.kind) {
    case TroopListEntry::kCapital:
    case TroopListEntry::kStationed:
        return focusCity(entry.cityId);
    case TroopListEntry::kMoving:
        // The map turns to the march first, so this happens even if the panel doesn't open.
        focusMarch(entry.moveId);
        if (auto* panel = openPanel<UiCountryWarMoveTroopInfoPanel>(kUiCountryWarMoveTroopInfoPanel))
            panel->refreshPanel(entry.moveId);
        return;
    case TroopListEntry::kConvoying:
        return focusConvoy(entry.recordId);
    case TroopListEntry::kGathering:
        // In phase 1 or 2 the tap leads to the resource point. In any other phase, or if the march
        // is no longer known, it leads to the gatherers by their id.
        if (const GatherMarching* march = countryWar().getGatherMarchingByMoveId(entry.recordId);
            march && (march->phase == 1 || march->phase == 2))
            return focusResourcePoint(march->pointId);
        return focusGatherers(entry.recordId);
    case TroopListEntry::kReviving:
        openPanel(&UiCountryWarMainTaskPanel::refreshUi, kReviveTasks);
        return;
    // A transfer ends here: a tap on it does nothing.
    default:
        return;
    }
}
