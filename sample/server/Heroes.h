#pragma once

#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/HeroRecords.h"
#include "sample/server/Bag.h"

namespace sample {

/// Up to five of the heroes that a player starts with, from this id on, as a team or a group stands on the board.
template <class Team> void lineUp(Team& team, int firstHeroId, int count = 5)
{
    static constexpr int kRows[] = { 0, 2, 1, 0, 2 }, kColumns[] = { 2, 2, 1, 0, 0 };
    team.count = count;
    for (int i = 0; i < team.count; ++i) {
        team.heroIds[i] = firstHeroId + i;
        team.rows[i] = kRows[i];
        team.columns[i] = kColumns[i];
    }
}

/// The player's heroes, their souls and groups.
class Heroes final : public Feature {
public:
    explicit Heroes(Player& owner);
    void enter() override;
    void tick() override;
    bool take(AwardTriple& award) override;
    void markSeen(int kind) override;

    void sendHeroes(const Request&) { heroes.sendAll(); }
    void useUp(const Request& request);
    void advance(const Request& request);
    void equip(const Request& request);
    void sell(const Request& request);
    void lock(const Request& request);
    void learnTactic(const Request& request);
    void forgetTactic(const Request& request);
    void sendSouls(const Request&) { souls.sendAll(); }
    void composeSoul(const Request& request);
    void saveGroup(const Request& request);
    void renameGroup(const Request& request);
    void pursue(const Request& request);

    Bag<HeroEntry>& all() { return heroes; }
    std::span<const HeroGroupRecord> getSavedGroups() const { return groups.groups; }
    /// In the place of the group with its id; its heroes leave their other groups.
    void storeGroup(const HeroGroupRecord& group);
    /// Null when the table has no such hero.
    HeroEntry* add(int heroType, int level, int grade, int supportId = 0);
    void raise(HeroEntry& hero, int levels, int grades);
    void remove(int heroId);
    void loseSoldiers(int heroId, int count);
    /// After a change of what he wears.
    void tellWearer(int heroId);
    /// After a change of what all of them gain.
    void dressAll();
    /// The part of his power that the college gives.
    int researchedFor(const HeroEntry& hero) const;

private:
    void tell(const HeroEntry& hero);
    void addSpares();
    void compute(HeroEntry& hero) const;
    void dress(HeroEntry& hero) const;
    std::vector<HeroEntry> materialsOf(const RequestWithMaterials& asked);
    bool areFitToAdvance(const HeroEntry& hero, const std::vector<HeroEntry>& materials) const;
    bool payTokens(const Request& request);
    int countRemoved(std::span<const int32_t> heroIds);
    void formGroups();
    struct ActiveTag {
        const HeroTagConfig* tag;
        int stages[2]; // that its extra heroes have reached
        bool operator==(const ActiveTag&) const = default;
    };
    std::vector<ActiveTag> findActiveTags();
    HeroAttributes followersFor(const HeroAttributes& base, int genre) const;
    void followTags();
    void takeFromOtherGroups(const HeroGroupRecord& group);

    const std::vector<HeroConfig> types;
    Bag<HeroEntry> heroes;
    Bag<SoulEntry> souls;
    S2CStateAttribute bonuses {}; // of fortune and research
    std::vector<ActiveTag> activeTags;
    bool isDressed = false; // not before the player is complete
    S2CHeroGroupList groups {};
    S2CPursueList pursued {};
};

} // namespace sample
