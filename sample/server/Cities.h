#pragma once

#include "Game/Protocol/CountryCityRecords.h"
#include "Game/Protocol/CountryGuardRecords.h"
#include "sample/server/Feature.h"
#include "sample/server/Land.h"
#include "sample/server/People.h"

#include <utility>

namespace sample {

inline constexpr int kWorldMap = 0, kVersusMap = 1;
/// No raid begins sooner after a map was opened, or after a fight on the versus map: the notice would go by unread.
inline constexpr int kSecondsWithoutRaids = 10;

/// What the others do on the world map while the player looks at it.
enum class Life {
    Still, // nothing begins and nothing ends
    Lively,
    Crowded, // as many marches, convoys and camps as the client's lists hold, from the next visit on
};

/// The cities of the world map and of the versus map, with their slots and who holds them.
class Cities final : public Feature {
public:
    explicit Cities(Player& owner);
    void enter() override;
    void tick() override;
    void renewOwner() override;

    void enterWorld(const Request&);
    void enterVersus(const Request&);
    void sendCity(const Request& request);
    void sendSlot(const Request& request);
    void leaveWorld(const Request&) { isOpen = isWatched = false; }
    /// The map's screen is there. At home nothing comes of it, unless a window there has asked for the cities.
    void watch() { isWatched = isOpen; }
    void goToBattle() { isOpen = isWatched = false; } // until he opens the map again

    int getStage() const { return stage; } // 0 the world map, 1 the versus map
    int getCurrentCity() const { return currentCity; }
    int getCurrentSlot() const { return currentSlot; }
    /// The city and the slot of a request become the current ones.
    void look(const Request& request);
    /// Whether the others go about their business. Nobody does while the player is elsewhere.
    bool isAlive() const { return isWatched && life != Life::Still; }
    // A city of the world map changes, and everybody hears of it.
    void change(int cityId, const std::function<void(CountryCity&)>& how);
    void handOver(int cityId, const Person& winner);
    // The versus map: as it is when a match begins; the cities of a side; one more falls to it, if any can.
    void renewVersus();
    int countVersusCities(int camp) const;
    bool conquerNext(int camp, const Person& winner);
    /// The slot is the player's from now on, and with its main slot the city.
    void capture(int cityId, int slotId, int groupId = 0);
    /// The garrison goes, and the first guard takes its place. In the practice city the old one comes back at last.
    void leave(int cityId, int slotId);
    /// Who has beaten the player there takes a slot that nobody holds any more.
    void fall(int cityId, int slotId, int camp, const Person& winner);
    /// Enemies hold every vice slot; one of them is fought over, and one is about to be.
    void besiege(int cityId, int foughtSlot, const Person& defender);
    /// Everybody hears of it, with the slot's queue as it is now.
    void setSlotState(int cityId, int slotId, int state);

    /// Who waits behind a slot's holder. The player's guards have the id of their group.
    struct Queue {
        std::vector<CountryGuardInfo> guards;
        int ownGarrison = 0; // the group with which the player holds the slot
        int guardTime = 0; // from which he may send the next
    };
    /// Another player's slot begins with two guards and a station.
    Queue& queueOf(int cityId, const CountrySlot& slot);
    int countGuards(int cityId, const CountrySlot& slot, bool isQuartered = false);
    CountrySlotGarrison garrisonOf(int cityId, const CountrySlot& slot);
    const CountrySlot* findSlot(int cityId, int slotId) const;
    /// He looks at the city, or holds or guards a place there.
    bool concernsPlayer(int cityId) const;
    const CountryCity* findCity(int cityId) const;
    std::vector<int> getWorldCitiesOf(int camp) const;
    /// City and slot of those in the practice city that he has taken from their garrison.
    std::vector<std::array<int, 2>> getSparringPlacesOfPlayer() const;

    Life life = Life::Lively;

private:
    struct City {
        CountryCity entry {};
        std::vector<CountrySlot> slots;
    };
    void fill(std::vector<City>& cities, const std::vector<CityConfig>& rows, int firstCamp) const;
    void open(int map);
    void sendCities(int map);
    City* find(int cityId);
    CountrySlot* find(int cityId, int slotId);
    void occupy(City& city, int map, int camp, const Person& winner);
    void tellCity(const City& city);
    void tellSlot(const City& city, const CountrySlot& slot);
    void tellTaken(City& city, const CountrySlot& slot);
    static void hold(CountrySlot& slot, const Person* person);
    void signHolder(CountrySlot& slot) const; // with the player's name and face
    static void garrisonForSparring(int cityId, CountrySlot& slot);

    template <class Record> void describeSlot(Record& record, int cityId, const CountrySlot& slot);

    std::map<std::array<int, 3>, Queue> queues; // by stage, city and slot
    std::vector<City> maps[2]; // by stage
    int stage = kWorldMap;
    bool isOpen = false; // the world map: he has its cities, and has not left it since
    bool isWatched = false; // likewise, and its screen is there
    int currentCity = 0;
    int currentSlot = 1;
};

} // namespace sample
