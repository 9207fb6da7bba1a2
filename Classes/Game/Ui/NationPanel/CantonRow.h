#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryCityRecords.h"

class UiNationOfficialCityItem;
class UiPlayerItemCircle;

/// What the rows of a canton share: its seat with two of the cities that depend on it, its captain and its development.
class CantonRow : public UiComponent {
public:
    int getCityId() const { return city.cityId; } // -1 until the row is filled

protected:
    void bindCanton(const char* seatName, const char* dependantNames, const char* captainName);
    /// Keeps the city. False, and nothing changes, for one that the table lacks.
    bool showCanton(const CountryCity& seat);
    void showDevelopment();
    virtual void showPeerage(UiPlayerItemCircle* portrait, int peerage) = 0;

    CountryCity city { .cityId = -1 };

private:
    void showCaptain();

    UiNationOfficialCityItem* seatCard = nullptr;
    std::array<UiNationOfficialCityItem*, 2> dependants {};
    UiPlayerItemCircle* captain = nullptr;
    engine::Node* heldPost = nullptr;
    engine::Node* vacantPost = nullptr;
    engine::Text* txtDevelopment = nullptr;
    engine::ImageView* imgDevelopment = nullptr;
};
