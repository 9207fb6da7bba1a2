/*
 * Copies a team out of the user's data into hero records and sends it as a deploy request, cut off
 * behind the last hero filled in.
 */
#include "Game/Protocol/TeamRequests.h"

#include "Game/Framework/User.h"
#include "Game/Runtime/ProtocolProcessor.h"

int copyTeam(int mission, DeployedHero (&heroes)[5])
{
    const int count = user().getDeployCountByMission(mission);
    const DTOHeroMission& team = user().getMission(mission);
    for (int i = 0; i < count; ++i)
        heroes[i] = { team.heroIds[i], team.rows[i], team.columns[i] };
    return count;
}

void sendDeploy(int id, int mission)
{
    RequestDeploy request { .id = id, .count = 0, .heroes = {} };
    request.count = copyTeam(mission, request.heroes);
    // Two heroes of 12 bytes behind the 8-byte head make 32 bytes.
    sendRecord(request, offsetof(RequestDeploy, heroes) + static_cast<size_t>(request.count) * sizeof(DeployedHero));
}
