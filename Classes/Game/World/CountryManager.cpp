#include "Game/World/CountryManager.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/VersusProcessor.h"

static int findCity(int cityType, int area)
{
    for (const CityConfig* city : allConfigs<CityConfig>())
        if (city->cityType == cityType && city->area == area)
            return city->id;
    return -1;
}

int CountryManager::getMyPracticeCityID() const
{
    static constexpr int kPracticeCity = 0;
    return findCity(kPracticeCity, PlayerProcessor::sharedPlayerProcessor()->getCountryWarSide());
}

int CountryManager::getMyCapitalCityID() const
{
    static constexpr int kCapital = 1;
    return User::sharedUser()->getStageType() == 1
        ? VersusProcessor::sharedVersusProcessor()->getSelfMainCityId()
        : findCity(kCapital, PlayerProcessor::sharedPlayerProcessor()->getStageCampSide());
}
