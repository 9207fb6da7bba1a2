/*
 * Collects the openings of all features in one list and looks them up by kind, keeping the order
 * of registration within a file.
 */
#include "sample/openings/Opening.h"

#include <algorithm>

namespace sample {

static std::vector<Opening>& registered()
{
    // Built on first use, so static registrations in other files may run in any order.
    static std::vector<Opening> openings;
    return openings;
}

RegisterOpenings::RegisterOpenings(std::initializer_list<Opening> openings)
{
    registered().insert(registered().end(), openings);
}

std::vector<Opening> openingsOf(int kind)
{
    std::vector<Opening> found;
    std::ranges::copy_if(registered(), std::back_inserter(found), [kind](auto& one) { return one.kind == kind; });
    // With no entry, the caller still gets one whose null open means opening by kind.
    if (found.empty())
        found.push_back({ .kind = kind });
    return found;
}

} // namespace sample
