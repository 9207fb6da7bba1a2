#pragma once

#include "Game/Protocol/HeroRecords.h"
#include "engine/base/Ref.h"

#include <array>
#include <string>

/// The server's copy of a saved group, by its index; null for an index outside.
const HeroGroupRecord* findSavedGroup(int group);
/// Its name; empty for an index outside.
std::string savedGroupName(int group);

/// Copies of the player's saved groups, to be changed and saved one by one. Every `group` is an index, 0 to 15.
class HeroGroupEditComponent : public engine::Ref {
public:
    static constexpr int kGroups = 16;

    static HeroGroupEditComponent* create() { return engine::make<HeroGroupEditComponent>(); }
    bool init();
    /// Takes the heroes out; ids and names stay.
    void clear();
    void clearGroup(int group);
    void copyHeroGroupInfo();

    /// Looks neither for the same hero nor for the same cell.
    bool addHeroGroupHeroIdAtPos(int group, int heroId, int row, int column);
    void removeHeroGroupHeroId(int group, int heroId);
    int getHeroGroupHeroIdByPos(int group, int row, int column) const; // 0 when nobody stands there
    int getHeroGroupDeployCount(int group) const;
    bool checkHeroIsDeployed(int group, int heroId) const;
    bool hasHeroTypeInHeroGroup(int group, int originType) const;

    void requestHeroGroupSave(int group) const;
    /// Whether the copy has the saved heroes in the saved cells, in any order.
    bool isHeroGroupFomationEqual(int group) const;

private:
    std::array<HeroGroupRecord, kGroups> copies {};
};
