#pragma once

#include <string>
#include <vector>

// Who may do what in a guild. A post is a GuildPost.

inline constexpr int g_GuildRoleNames[] = { 205, 206, 207 }; // text ids, by post
inline constexpr int kMustBeManagerText = 215;
inline constexpr int kMustBeMasterText = 178;
inline constexpr int kGuildFoundingPrice = 100; // gold
inline constexpr int kGuildFounderPeerage = 1;
inline constexpr int kHighestJoinLevel = 100;

/// Empty for a number that is no post.
std::string guildRoleName(int post);
/// Mails to all members, each day.
int guildMailAllowance(int post);

/// The rows of the members' pop-up, by their numbers in the request.
enum MemberOperation { kBecomeMaster = 1, kHandOver, kAppointViceMaster, kRevokeViceMaster, kRemoveMember };

/// On the row of another member.
bool hasMemberButton(int ownPost, int post);
std::vector<MemberOperation> memberOperations(int ownPost, int post);

bool isGuildNameValid(const std::string& name);
/// What the founder's level box holds when he has typed this.
std::string settledJoinLevel(const std::string& typed);
/// 0 for a text that begins with no number.
int joinLevelOf(const std::string& text);
