#pragma once

#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "sample/server/Cities.h"

namespace sample {

/// The war around the player's capital: cities in every state, a front where they change hands, and the list of the
/// battles that others fight.
class Fronts final : public Feature {
public:
    static constexpr int kSecondsToFight = 20; // after the map was opened
    static constexpr int kSecondsOfFight = 20;
    static constexpr int kSecondsOfTurn = 60; // from one fight to the next
    static constexpr int kSecondsToInvitation = 300; // from one to the next

    using Feature::Feature;
    void enterMap(int stage) override;
    void tick() override;

    void openBattle(BattleKind kind, int targetId, const Person& attacker, const Person& defender);
    void closeBattle(BattleKind kind, int targetId);
    /// The attacker and the defender of a listed battle; null for others, and for bandits.
    std::pair<const Person*, const Person*> sidesOf(BattleKind kind, int targetId) const;
    /// Somebody of the country beyond the front.
    const Person& enemy(int number) const;
    /// Who attacks in the besieged city.
    const Person& besieger() const;
    /// Who defends a place against him, one after the other: he beats the first and falls to the second.
    static const Person& defenderAgainst(const Person& attacker, int streak);

    /// Until the player has watched a battle, he is invited to the besieged city again and again.
    bool invites = false;

private:
    void invite();
    void setScene();
    void beginFight();
    void endFight();
    int attackerOf(int cityId) const;

    std::vector<CountryBattleEntry> battles;
    int lastBattle = 0;
    int turn = 0; // fights at the front so far
    int foughtCity = 0; // 0 between them
    int nextTime = 0;
    int besiegedCity = 0;
    int invitationTime = 0;
};

} // namespace sample
