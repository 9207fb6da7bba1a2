/*
 * Shows the player's own convoy with its route, power, heroes and a running clock.
 * updateListItemInfo draws the row and sets isDrawn, and from then on the second tick moves the
 * clock through showClock. The convoy is fetched anew for each drawing, tick and click, so the row
 * keeps no copy that could grow old.
 */
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskConvoyListItem.h"

#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Ui/ConvoyPanel/ConvoyRules.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarPanel/MapFocus.h"

static const ConvoyInfo& ownConvoy() { return convoys().ownConvoy; }
static const ConvoyMovement* findMovement() { return countryWar().getConvoyMovementById(ownConvoy().convoyId); }

static void goToConvoy()
{
    const ConvoyInfo& convoy = ownConvoy();
    const int now = serverNow();
    // Both ends are excluded: at the very second of the start or the end the convoy does not count
    // as running.
    const bool isRunning = convoy.startTime < now && now < convoyClock(convoy).endTime && convoy.isRobbed == 0;
    if (isRunning)
        focusConvoy(convoy.convoyId);
    // A robbed convoy closes the panels without moving the map. One that has not started or has
    // ended leads to the convoy panel.
    if (isRunning || convoy.isRobbed == 1)
        return UiManager::getInstance()->closeNormalPanels();
    popPanel();
    openPanel(kUiConvoyGroupPanel);
}

void UiCountryWarMainTaskConvoyListItem::onInit()
{
    bind(txtTime, "txt_time");
    bind(imgRunning, "img_time_process");
    bind(imgFinished, "img_finish");
    bind(barTime, "progress_time");
    bindParts(cells, "node_convoy_hero_%d");
    setAllVisible(cells, false);
    bindClick("btn_forward", goToConvoy);
    autoToRootSize();
    observe(kSecondTick, &UiCountryWarMainTaskConvoyListItem::refreshTimer);
}

void UiCountryWarMainTaskConvoyListItem::updateListItemInfo()
{
    const ConvoyInfo& convoy = ownConvoy();
    // An id below 1 means no convoy. isDrawn is then not set, so a fresh row also ignores the
    // ticks.
    if (convoy.convoyId < 1)
        return;
    isDrawn = true;
    setText(getWidget<engine::BitmapText>("fnt_id"), getItemIndex() + 1);
    setText(getWidget<engine::Text>("txt_city"), convoyRoute(convoy.startCity, convoy.targetCity));
    setText(getWidget<engine::BitmapText>("fnt_fighting"), HelperUtils::calculateConvoyFighting(convoy));
    showClock(true, convoyClock(convoy).endTime, convoy.duration);
    war::showHeroes(cells, convoy.heroes, convoy.heroCount, war::kHideSpareCells);
}

/// The clock stands while the convoy is robbed.
void UiCountryWarMainTaskConvoyListItem::refreshTimer()
{
    const ConvoyInfo& convoy = ownConvoy();
    const ConvoyMovement* movement = findMovement();
    // Either record may report the robbery. Returning here leaves the text and the bar at their
    // last values.
    if (!isDrawn || (movement && movement->isRobbed == 1) || convoy.isRobbed == 1)
        return;
    const ConvoyClock clock = convoyClock(convoy);
    showClock(convoy.isRobbed == 0, clock.endTime, clock.duration);
}

void UiCountryWarMainTaskConvoyListItem::showClock(bool isRunning, int endTime, int duration)
{
    const int now = serverNow();
    isRunning = isRunning && ownConvoy().startTime < now && now < endTime;
    imgRunning->setVisible(isRunning);
    imgFinished->setVisible(!isRunning);
    // The finished picture replaces the clock, so the time and the bar need no update.
    if (!isRunning)
        return;
    setText(txtTime, TimeUtils::formatTime(endTime - now));
    // The bar shows the time that has passed: with 50 of 200 seconds left, 25 percent remain and
    // it stands at 75.
    barTime->setPercent(static_cast<float>(100 - percentOf(endTime - now, duration)));
}
