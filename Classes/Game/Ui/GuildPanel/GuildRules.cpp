/*
 * Answers questions about posts and typed text from the arguments alone, without any state.
 */
#include "Game/Ui/GuildPanel/GuildRules.h"

#include "Game/Protocol/GuildRecords.h"
#include "Game/Runtime/GameText.h"
#include "Game/Runtime/TextRegexManager.h"

#include <algorithm>
#include <climits>
#include <cstdlib>

std::string guildRoleName(int post)
{
    return post >= 0 && post < std::ssize(g_GuildRoleNames) ? gameText(g_GuildRoleNames[post]) : "";
}

int guildMailAllowance(int post) { return post == kGuildMaster ? 5 : post == kGuildViceMaster ? 3 : 1; }

bool hasMemberButton(int ownPost, int post)
{
    // Equal posts get no button, so vice masters have none on each other's rows, and a plain
    // member has one on the master's row only.
    return post != ownPost && (ownPost != kGuildMember || post == kGuildMaster);
}

std::vector<MemberOperation> memberOperations(int ownPost, int post)
{
    const bool isManager = post == kGuildViceMaster || post == kGuildMaster;
    if (ownPost == kGuildMaster)
        return isManager ? std::vector { kHandOver, kRevokeViceMaster, kRemoveMember }
                         : std::vector { kAppointViceMaster, kRemoveMember };
    // Taken by plain members, and by a vice master on the master's row.
    if (ownPost != kGuildViceMaster || post == kGuildMaster)
        return { kBecomeMaster };
    return isManager ? std::vector<MemberOperation> {} : std::vector { kRemoveMember };
}

bool isGuildNameValid(const std::string& name)
{
    static constexpr int kWidest = 12;
    return isNameAllowed(name, kWidest);
}

int joinLevelOf(const std::string& text)
{
    // One short of both int limits, so a caller can add or subtract 1 without overflow.
    return static_cast<int>(std::clamp<long>(std::strtol(text.c_str(), nullptr, 10), INT_MIN + 1, INT_MAX - 1));
}

std::string settledJoinLevel(const std::string& typed)
{
    // An empty box, "0" or a lone letter becomes "1"; below, "250" becomes "100" and "57" stays as
    // typed.
    if (typed.size() <= 1 && joinLevelOf(typed) == 0)
        return "1";
    return joinLevelOf(typed) > kHighestJoinLevel ? std::to_string(kHighestJoinLevel) : typed;
}
