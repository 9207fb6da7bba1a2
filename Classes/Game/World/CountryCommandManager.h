#pragma once

#include "Game/Runtime/Singleton.h"
#include "engine/base/Ref.h"

#include <deque>

/// Something that a screen wants the world map to do. What is out of view is passed over.
class CountryWarCommand : public engine::Ref {
public:
    enum Type {
        kFocusCity = 0, // param: the city
        kFocusResource = 1, // param: the resourceId
        kRefreshAllHeroCounts = 2,
        kRefreshHeroCount = 3, // param: the city
        kClearStrategyTargets = 5,
        kShowStrategyTarget = 6, // param: the city, param2: the target's index
        kRefreshCity = 7, // param: the city
        kFocusTroop = 8, // param: the troop, param2: its kind
    };
    static constexpr int kHeroTroop = 2; // the only kind of troop that shows a focus

    static CountryWarCommand* create(int type, int param = -1, int param2 = 0);
    bool init() { return true; }

    int type = -1;
    int param = -1;
    int param2 = 0;
};

/// The commands that wait for the map, which carries out one in each frame while it runs.
class CountryCommandManager : public Singleton<CountryCommandManager> {
public:
    static void purgeInstance();
    virtual ~CountryCommandManager() = default;
    void initialize() { }

    /// addCommand(CountryWarCommand::create(CountryWarCommand::kFocusCity, cityId))
    void addCommand(CountryWarCommand* command);
    CountryWarCommand* tryGetCommand() const; // the oldest, which stays queued; null when there is none
    void removeCommand(CountryWarCommand* command);

private:
    friend Singleton;
    CountryCommandManager() = default;

    std::deque<engine::RefPtr<CountryWarCommand>> commands;
};
