#pragma once

#include "Game/World/CountryWarCollectTroop.h"
#include "Game/World/TroopManager.h"

/// The parties on their way to and from resource points. Only the server's notices make their figures, wherever the
/// camera is.
class CountryWarCollectTroopManager : public TroopManager<CountryWarCollectTroopManager, CountryWarCollectTroop> {
public:
    /// Or refreshes the one that there is.
    CountryWarCollectTroop* createTroop(int id, const GatherMarching& record);
    void freeAllTroop() override { freeTroopsAndPool(); }
    void updateByView(const engine::Rect&) { }
    void breate(float dt);
};
