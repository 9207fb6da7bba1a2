#pragma once

#include "Game/World/CountryWarMapTroopInfo.h"
#include "Game/World/TroopFigure.h"
#include "Game/World/TroopManager.h"

/// The server tells of no barbarian troop, so this figure has nothing to show.
class CountryWarBarbarianTroop : public TroopFigure {
public:
    static CountryWarBarbarianTroop* create() { return engine::make<CountryWarBarbarianTroop>(); }

    virtual bool getNeedRemove() const { return needRemove; }
    virtual void setNeedRemove(bool remove) { needRemove = remove; }
    bool isExpired() const { return true; }
    void destroy() { leaveMap(); }

private:
    bool needRemove = false;
};

/// Answers the stages and the map like the other managers, and never makes a figure.
class CountryWarBarbarianTroopManager : public TroopManager<CountryWarBarbarianTroopManager, CountryWarBarbarianTroop> {
public:
    void freeAllTroop() override { freeTroopsAndPool(); }
    void updateByView(const engine::Rect& newView) { view = newView; }
    void breate(float) { }
    void checkFreeOrCreateTroops(float /*passed*/) { TroopManager::freeAllTroop(); }

    CountryWarMapTroopInfo* getCountryWarTroopInfo(int id) { return infos.contains(id) ? &infos[id] : nullptr; }
    void onRemoveMovementInfo(int id) { infos.erase(id); }

private:
    std::unordered_map<int, CountryWarMapTroopInfo> infos;
    engine::Rect view;
};
