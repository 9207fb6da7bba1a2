#pragma once

namespace sample {

class Player;

inline constexpr int kCaptainPost = 3, kGeneralPost = 4, kChancellorPost = 5, kRulerPost = 6;

/// How the eight countries stand at first: each has no more cantons than its level allows.
inline constexpr struct {
    int level;
    int cantons;
} kFirstStandings[] = { { 1, 1 }, { 2, 3 }, { 3, 5 }, { 1, 2 }, { 2, 4 }, { 4, 6 }, { 2, 3 }, { 1, 1 } };

/// The player takes a post of this type in his country: a vacant one, or else the first.
void givePost(Player& player, int officialType);
/// The type of the post that somebody holds now; 0 for none.
int postTypeOf(Player& player, int playerId);
/// As if a general had published it.
void setStrategy(Player& player, int slot, int strategyType, int cityId);
/// The level and the announcement of the country that he serves now.
void tellNation(Player& player);

} // namespace sample
