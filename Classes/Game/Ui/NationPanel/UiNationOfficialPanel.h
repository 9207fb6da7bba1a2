#pragma once

#include "Game/Framework/UiTemplate.h"

/// The officials of a country, canton by canton.
// Not built yet.
class UiNationOfficialPanel : public UiTemplate {
public:
    void setOfficialCamp(int /*camp*/) { }
    void setOfficialCityId(int /*cityId*/) { }
    void setOfficialIndex(int /*index*/) { }
};
