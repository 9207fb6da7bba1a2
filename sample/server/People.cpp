#include "sample/server/People.h"

#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

namespace sample {

TopPlayerEntry rankedPerson(const Person& person, int rank)
{
    TopPlayerEntry entry { .playerId = person.id,
        .portraitId = person.portrait,
        .camp = person.camp,
        .valueA = person.fighting,
        .valueB = person.level,
        .peerage = person.peerage,
        .vipLevel = person.vipLevel,
        .valueC = person.fighting,
        .contestLevel = 1,
        .valueD = person.fighting,
        .rank = rank };
    setField(entry.name, person.name);
    return entry;
}

} // namespace sample
