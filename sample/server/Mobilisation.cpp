/*
 * Stores three hero groups, then camps two of them at cities and points the player's first two
 * strategy slots at the same cities. It needs Heroes, Marches, Nation and Fronts to be there on
 * the player already.
 */
#include "sample/server/Mobilisation.h"

#include "sample/server/Fronts.h"
#include "sample/server/Heroes.h"
#include "sample/server/Marches.h"
#include "sample/server/Nation.h"
#include "sample/server/Player.h"

namespace sample {

void mobilise(Player& player)
{
    static constexpr int kHomeGroup = 2, kFrontGroup = 7, kAttack = 0, kDevelop = 1;
    static constexpr struct {
        int groupId;
        int firstHeroId;
    } kTeams[] = { { 1, 1 }, { kHomeGroup, 10 }, { kFrontGroup, 15 } }; // the heroes between are on errands

    Heroes& heroes = *player.find<Heroes>();
    Marches& marches = *player.find<Marches>();
    marches.getGroups(); // the errands go to the last groups that there are
    for (const auto& team : kTeams) {
        // Group ids count from 1 and the saved groups from 0. This is a copy, so the new line-up
        // counts only once storeGroup() has taken it.
        HeroGroupRecord group = heroes.getSavedGroups()[team.groupId - 1];
        lineUp(group, team.firstHeroId);
        heroes.storeGroup(group);
        player.sendEntry(271, group);
    }

    const int enemyCity = Land::get().getFront(player.role.camp).enemyCity;
    const int ownCity = Land::get().getHomeCities(player.role.camp)[1]; // the capital has its top level
    marches.encamp(kHomeGroup, ownCity);
    marches.encamp(kFrontGroup, enemyCity);
    setStrategy(player, 0, kAttack, enemyCity);
    setStrategy(player, 1, kDevelop, ownCity);
    player.find<Fronts>()->invites = true;
}

} // namespace sample
