#pragma once

#include "Game/Ui/Common/Resources/DynamicResourceEntry.h"

#include <span>
#include <string>
#include <vector>

struct BuildingLevelConfig;
struct BuildingTypeConfig;
struct CollegeLevelConfig;

enum ConditionKind { kBuilderQueue = 1, kNeededBuilding, kNeededSubject, kResearchQueue, kNeededResource };

struct Condition {
    ConditionKind kind;
    int key = 0; // the type of building, the subject, or the type of economy
    int parameter = 0; // the economy's kind
    int value = 0; // a level or an amount
};

/// What an upgrade, a new building or a research needs, and what the player is told about each need that he fails.
class Conditions {
public:
    /// A building's row tells how to leave its level, a subject's row how to reach it.
    static Conditions ofUpgrade(const BuildingLevelConfig& current);
    static Conditions ofBuild(const BuildingTypeConfig& type, const BuildingLevelConfig& first);
    static Conditions ofResearch(const CollegeLevelConfig& next);

    // False, with a tip about the first that fails. What is done at once needs no free queue.
    bool requireAll() const;
    bool requireAllButQueue() const;

    const std::vector<Condition>& getLines() const { return lines; }
    const std::vector<DynamicResourceEntry>& getCost() const { return cost; }

private:
    void addBuilderQueue();
    void addQueue(ConditionKind kind, int failureText);
    void addBuilding(int type, int level);
    void addSubject(int subjectId, int level);
    void addCost(std::span<const int> kinds, std::span<const int> amounts);

    std::vector<Condition> lines;
    std::vector<DynamicResourceEntry> cost;
    std::vector<std::string> failures; // in the order of the lines
    bool isQueueBusy = false; // then the first failure says so
};
