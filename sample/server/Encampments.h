#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "sample/server/Cities.h"

#include <deque>

namespace sample {

/// The troops that camp at the cities. Another player's has his id, one of the player's own that of its group.
class Encampments final : public Feature {
public:
    using Feature::Feature;
    void enterMap(int stage) override;
    void tick() override;

    void sendCity(const Request& request);
    /// An own group has changed: it shows on the map while it is encamped.
    void follow(const CountryEncampInfo& group);
    /// His camp goes; he comes again elsewhere when it is his turn.
    void driveOff(const Person& owner);

private:
    void setScene();
    void fill(size_t count);
    CountryEncampMain& add(const Person& person, int cityId);
    int chooseCity(const Person& person);

    std::vector<CountryEncampMain> camps; // of others; those of the scene first, then the oldest
    std::vector<CountryEncampMain> own;
    std::deque<const Person*> resting; // who comes next stands in front
    size_t sceneCount = 0;
    int nextTime = 0;
    Dice dice { 1 };
};

} // namespace sample
