/*
 * Builds the effects that lie over a city and keeps the treasure box's countdown. The box runs the
 * same refresh on each second's tick and whenever its city is set. It compares the surprise's end
 * with the server's time and takes itself off its parent once that has passed.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarCityEffects.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/widget/Text.h"

UiCountryWarCityTreasureEffect* UiCountryWarCityTreasureEffect::create()
{
    return make<UiCountryWarCityTreasureEffect>("ui/countryWar/countryWarTreasureBox.csb");
}

void UiCountryWarCityTreasureEffect::onInit()
{
    bind(txtLeftTime, "txt_left_time");
    observe(kSecondTick, &UiCountryWarCityTreasureEffect::onRefreshTimer);
}

void UiCountryWarCityTreasureEffect::setCityId(int id)
{
    cityId = id;
    onRefreshTimer();
}

void UiCountryWarCityTreasureEffect::onRefreshTimer()
{
    const S2CCountrySurprise& surprise = isOnVersusMap() ? nations().versusSurprise : nations().countrySurprise;
    // -1 means that no city has been set yet. A surprise names two cities, and either may be this
    // one.
    if (cityId == -1 || (surprise.cityIds[0] != cityId && surprise.cityIds[1] != cityId))
        return;
    txtLeftTime->setVisible(user().getStageType() == kWorldMap);
    if (user().getStageType() != kWorldMap)
        return;
    const int secondsLeft = surprise.endTime - user().getServerTime();
    txtLeftTime->setString(TimeUtils::formatTimeWithDay(secondsLeft));
    // With an end time of 1000, the box still shows zero seconds at 1000 and goes at 1001.
    if (secondsLeft < 0)
        removeFromParent();
}

UiCountryWarCityResult* UiCountryWarCityResult::create(bool win)
{
    return make<UiCountryWarCityResult>(
        win ? "ui/countryWar/countryWarCityTopVictory.csb" : "ui/countryWar/countryWarCityTopLoss.csb");
}
