#pragma once

#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryCityRecords.h"
#include "sample/server/Feature.h"
#include "sample/server/People.h"

namespace sample {

/// The cities of the world map and of the versus map, with their slots and who holds them.
class Cities final : public Feature {
public:
    explicit Cities(Player& owner);
    void enter() override;

    void enterWorld(const Request&);
    void enterVersus(const Request&);
    void sendCity(const Request& request);
    void sendSlot(const Request& request);
    void chooseLine(const Request& request) { accept(request); } // the soldiers that the player favours

    int getStage() const { return stage; } // 0 the world map, 1 the versus map
    int getCurrentCity() const { return currentCity; }
    int getCurrentSlot() const { return currentSlot; }
    /// The city and the slot of a request become the current ones.
    void look(const Request& request);
    int getCapital(int camp) const; // on the world map; 0 for none
    /// Cities of the world map from one to another along the roads, with both; empty without a way.
    std::vector<int> findWay(int from, int to) const;
    int getSeconds(const std::vector<int>& way) const;
    /// The slot is the player's from now on, and with its main slot the city.
    void capture(int cityId, int slotId);
    void leave(int cityId, int slotId);
    const CountrySlot* findSlot(int cityId, int slotId) const;
    const CountryCity* findCity(int cityId) const;

private:
    struct City {
        CountryCity entry {};
        std::vector<CountrySlot> slots;
    };
    void fill(std::vector<City>& cities, EnumConfigGenre genre, int firstCamp) const;
    void sendCities();
    City* find(int cityId);
    CountrySlot* find(int cityId, int slotId);
    void tellCity(const City& city);
    void tellSlot(const City& city, const CountrySlot& slot);
    static void hold(CountrySlot& slot, const Person* person);

    std::vector<City> maps[2]; // by stage
    const std::vector<RoadConfig> roads; // of the world map
    int stage = 0;
    int currentCity = 0;
    int currentSlot = 1;
};

} // namespace sample
