/*
 * Shows a city's surprise with a countdown and leads to it on a click. bindData stores the city,
 * the box level and the end time, and refreshTimer decides on that call and on each second tick
 * whether the node shows.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarSurpriseNode.h"

#include "Game/Ui/CountryWarPanel/UiCountryWarCityBoxPanel.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

void UiCountryWarSurpriseNode::onInit()
{
    stageType = user().getStageType();
    bind(txtCity, "txt_suprise_city_name");
    bind(txtLeftTime, "txt_left_time");
    observe(kSecondTick, &UiCountryWarSurpriseNode::refreshTimer);
    bindClick("btn_suprise_city", [this] { goThere(); }, kNoSound);
}

void UiCountryWarSurpriseNode::bindData(int city, int level, int end)
{
    cityId = city;
    boxLevel = level;
    endTime = end;
    setText(txtCity, war::cityName(cityId));
    refreshTimer();
}

void UiCountryWarSurpriseNode::refreshTimer()
{
    const bool isBound = cityId != -1 && endTime != -1;
    // On the world map the node disappears once the end time has passed. On other stages the time
    // doesn't hide it.
    const bool isShown = isBound && (user().getStageType() != kWorldMap || endTime >= serverNow());
    setVisible(isShown);
    if (!isShown)
        return;
    txtLeftTime->setVisible(true);
    setText(txtLeftTime, TimeUtils::formatTimeWithDay(endTime - serverNow()));
}

void UiCountryWarSurpriseNode::goThere() const
{
    static constexpr int kVersusSurpriseText = 1495;
    // The map moves on every stage, but only the world map goes on to open the box panel.
    // Elsewhere a message takes its place.
    war::map().fastMoveToCity(cityId, true);
    if (stageType != kWorldMap)
        return showMessageWarn(kVersusSurpriseText);
    openPanel(&UiCountryWarCityBoxPanel::refreshUi, cityId, boxLevel);
}
