/*
 * Draws small pictures for words and emoji from a built-in table of shape lists, and turns to the
 * canvas's own pictograms for whatever the table lacks. A request is looked up by its exact text.
 * A hit hands its list of pieces, written as text, to a Pen together with colours by name; a miss
 * hands the same colours to the canvas as bare tones. Both ways share one palette and one border
 * width. The table and the palette are constant, and what varies from call to call is kept in
 * local variables.
 */
#include "Drawings.h"

#include "Pen.h"

namespace {

/// Points count from the middle of a square whose sides are 100 long. `ink`, `shade` and `light` have no outline.
constexpr struct Drawing {
    // The key, compared whole and byte for byte, so an emoji with a variation selector differs
    // from the same one without it. Keep keys unique, since the first match wins. In `pieces`,
    // semicolons part the pieces: each has a colour name, a kind and points as x,y, and `line` and
    // `lines` have a size before their points. Use only names from kMaterials, `wood`, `ink`,
    // `shade` or `light`. y grows downwards: in gold, 14,-38 lies above the middle and 46,38 below
    // it. Pieces go from back to front: coin has its 43 first, then 32 and 28.
    std::string_view thing;
    std::string_view pieces;
} kDrawings[] = {
    // Currencies and resources
    { "gold",
        "gold half 14,-38 22,-4; gold pair 10,0 36,0 46,38 1,38; light half 14,-38 16,-28; "
        "light pair 10,0 36,0 39,10 8,10" },
    { "iron",
        "iron half 14,-38 22,-4; iron pair 10,0 36,0 46,38 1,38; light half 14,-38 16,-28; "
        "light pair 10,0 36,0 39,10 8,10" },
    { "coin", "copper line 43 0,0; shade line 32 0,0; copper line 28 0,0; ink half 10,-10 10,10" },
    { "🪙", "gold line 43 0,0; shade line 32 0,0; gold line 28 0,0; ink half 10,-10 10,10" },
    { "jade", "jade line 43 0,0; light line 33 0,0; jade line 30 0,0; ink line 13 0,0" },
    { "🪵",
        "wood area -44,-4 22,-38 46,8 -18,46; shade line 2 -12,12 26,-8; shade line 2 2,26 30,12; "
        "straw line 25 -20,20; shade line 14 -20,20; straw line 10 -20,20" },
    { "🪨",
        "stone area -46,34 -46,34 -38,-4 -38,-4 -12,-32 -12,-32 20,-28 20,-28 44,6 44,6 46,34 46,34; "
        "light area -38,-4 -12,-32 -2,-8 -20,6; shade area 20,-28 44,6 46,34 16,34 16,34 -2,-8 -2,-8" },
    { "🌾",
        "green line 3 0,47 0,0; gold lines 8 9,28 25,13; gold lines 8 9,8 25,-7; gold lines 8 9,-12 22,-27; "
        "gold line 9 0,-26 0,-38" },
    // Arms
    { "helmet",
        "red line 6 0,-46 0,-30; steel pair 10,8 32,0 40,42 40,42 20,34; steel half 0,-36 22,-30 34,-8 34,12 34,12; "
        "gold half 38,4 38,14; gold line 5 0,9" },
    { "armour",
        "leather half 24,14 32,44; shade lines 1.5 10,20 12,42; "
        "steel half 0,-22 0,-22 14,-40 14,-40 30,-34 26,18 26,18; steel pair 18,-40 40,-38 48,-20 46,-2 26,-8; "
        "gold half 26,10 27,20; gold line 8 0,-6" },
    { "spear", "wood line 3.5 -42,42 14,-14; steel area 46,-46 46,-46 36,-16 12,-12 16,-36; red line 5 2,-14 14,-2" },
    { "🗡",
        "steel area -6,18 -6,18 38,-26 44,-44 44,-44 26,-38 -18,6 -18,6; shade area 44,-44 -6,18 -12,12; "
        "gold line 4.5 -28,-2 2,28; leather line 4.5 -15,15 -32,32; gold line 6 -37,37" },
    { "⚔",
        "steel pair -14,26 -14,26 36,-24 42,-42 42,-42 24,-36 -26,14 -26,14; gold lines 4.5 -34,6 -6,34; "
        "leather lines 4.5 -24,24 -36,36; gold lines 5 -40,40" },
    { "🛡", "steel half 0,-44 38,-34 36,6 0,46; blue half 0,-34 28,-26 26,4 0,34; gold line 8 0,-4" },
    { "🏹",
        "straw line 1 -30,-40 40,30; red line 5 -30,-40 4,-34 34,-4 40,30; straw line 2.5 -36,36 26,-26; "
        "steel area 46,-46 36,-16 16,-36; paper line 4 -40,26 -26,40" },
    // Activities and screens
    { "🎁",
        "red half 34,-8 31,44; gold half 7,-8 7,44; red half 41,-22 41,-4; gold half 8,-22 8,-4; "
        "gold pair 0,-22 8,-42 28,-46 32,-28 16,-22" },
    { "🚩",
        "wood line 3.5 -28,-40 -28,46; red area -25,-40 8,-34 42,-40 42,-40 28,-20 42,0 42,0 8,4 -25,-2 -25,-2; "
        "gold line 5 -28,-44" },
    { "🏳",
        "wood line 3.5 -28,-40 -28,46; paper area -25,-40 8,-34 42,-40 42,-40 42,2 42,2 8,8 -25,2 -25,2; "
        "gold line 5 -28,-44" },
    { "🍂",
        "wood line 2.5 -42,44 -20,20; orange area -28,30 -28,30 -36,-8 -6,-38 42,-42 42,-42 38,0 10,32; "
        "shade line 2 -26,28 24,-24; shade line 1.5 -8,8 -10,-16; shade line 1.5 -4,4 20,4" },
    { "🎉",
        "gold area -44,44 -44,44 -24,-10 -8,-6 10,12 12,24; red line 2 -30,8 -4,34; red line 5 4,-38; "
        "blue line 5 36,-8; green line 5 38,24; red line 3 2,-12 14,-24 10,-36 22,-44; "
        "blue line 3 12,-2 24,-12 36,-28" },
    { "🗓",
        "paper half 40,-32 40,42; red half 40,-36 40,-14; steel lines 4 20,-44 20,-30; ink lines 4 20,2; "
        "ink line 4 0,2; ink lines 4 20,22; red line 7 0,22" },
    { "⭐", "gold half 0,-46 0,-46 13,-16 46,-12 46,-12 21,11 29,44 29,44 0,27" },
    { "🛒",
        "paper half 34,-14 34,40; ink half 24,-4 24,14; red half 34,-42 46,-12; paper pair 8,-42 18,-42 24,-12 10,-12; "
        "wood half 42,14 42,24; wood half 36,24 36,42" },
    { "✉", "paper half 44,-30 44,32; ink line 1.5 -42,-28 0,8; ink line 1.5 42,-28 0,8; red line 9 0,8" },
    { "🤝",
        "blue area -48,-24 -30,-28 -20,6 -42,14; red area 48,-24 30,-28 20,6 42,14; "
        "skin area 28,-20 2,-22 -18,-2 -8,8 8,-2 26,8; skin area -28,-20 -4,-20 28,8 22,18 10,26 -4,22 -22,6; "
        "ink line 1.2 4,10 14,20; ink line 1.2 12,2 22,12" },
    { "🔨", "wood line 5.5 -32,42 12,-14; steel area -4,-44 42,-6 28,10 -18,-28" },
    { "📐",
        "gold area -40,42 -40,-42 44,42; ink area -24,26 -24,-4 8,26; ink line 1.2 -38,-20 -32,-20; "
        "ink line 1.2 -38,0 -32,0; ink line 1.2 -38,20 -32,20" },
    { "steward",
        "blue half 0,18 26,22 42,46 42,46; paper half 0,44 9,20; skin half 20,-18 20,6 8,22; night half 22,-36 24,-14; "
        "night half 12,-46 14,-34; night lines 3.5 26,-20 44,-24; ink lines 2.6 8,-3; ink line 1.2 -6,9 0,12 6,9" },
    { "🎒",
        "straw line 10 -24,-34 24,-34; leather half 26,-28 36,-14 38,44 38,44; red half 30,-28 36,-10 32,8 0,12; "
        "gold half 6,4 6,18; wood pair 16,20 32,20 32,36 16,36" },
    { "👥",
        "blue area 0,44 0,44 4,16 20,8 38,14 46,44 46,44; skin line 12 20,-8; "
        "steel area 4,-8 8,-24 20,-30 32,-24 36,-8 36,-8 4,-8; red area -46,46 -46,46 -38,18 -16,10 6,18 14,46 14,46; "
        "skin line 14 -16,-6; steel area -35,-6 -30,-26 -16,-34 -2,-26 3,-6 3,-6 -35,-6; red line 3 -16,-44 -16,-34; "
        "gold line 2.5 -34,-6 2,-6" },
    { "📋",
        "wood half 34,-38 34,46; paper half 26,-28 26,38; gold half 12,-46 14,-30; ink line 2.5 -6,-14 16,-14; "
        "ink line 2.5 -6,4 16,4; ink line 2.5 -6,22 16,22; red line 3.5 -16,-14; red line 3.5 -16,4; "
        "red line 3.5 -16,22" },
    { "🏛",
        "stone half 40,30 46,44; paper half 32,-4 32,32; red lines 4 28,-4 28,30; red lines 4 11,-4 11,30; "
        "gold half 24,-40 24,-40 34,-16 50,-6 50,-6 42,4 42,4; shade lines 1 12,-36 18,-2; "
        "red line 3.5 -26,-41 26,-41" },
    { "👆",
        "red half 20,30 22,48; gold line 7 -8,-38 -8,10; gold area -18,-4 22,-8 32,2 28,32 14,38 -12,38 -24,18; "
        "ink line 1.5 4,-4 4,10; ink line 1.5 16,-4 16,10; gold line 6 -24,4 -8,20" },
    { "👑",
        "gold half 0,-36 0,-36 14,-4 42,-26 42,-26 34,36 34,36; red half 34,16 33,28; gold line 6 0,-38; "
        "gold lines 5 42,-27; blue line 5 0,4" },
    { "chest",
        "wood half 36,-34 42,-4; wood half 42,-4 42,38; gold pair 22,-34 30,-34 32,38 22,38; gold half 10,-10 10,10; "
        "ink line 3 0,0" },
    { "open chest",
        "wood half 36,-46 42,0; ink half 31,-38 36,0; gold line 14 -20,-4; gold line 14 20,-4; gold line 14 0,-10; "
        "wood half 42,0 42,38; gold pair 22,0 30,0 30,38 22,38; gold half 8,0 8,12" },
    { "empty chest",
        "wood half 36,-46 42,0; ink half 31,-38 36,0; wood half 42,0 42,38; gold pair 22,0 30,0 30,38 22,38; "
        "gold half 8,0 8,12" },
    { "🗺",
        "paper area -46,-28 -16,-38 -16,28 -46,38; straw area -16,-38 16,-28 16,38 -16,28; "
        "paper area 16,-28 46,-38 46,28 16,38; red line 2.5 -32,16 -8,2 8,12 28,-12; red line 5 30,-14" },
    { "🎯", "red line 44 0,0; paper line 33 0,0; red line 22 0,0; gold line 10 0,0" },
    { "📖",
        "red half 46,-28 46,36; paper pair 0,-24 16,-34 42,-32 42,28 42,28 16,26 0,34; ink lines 1.5 10,-16 32,-18; "
        "ink lines 1.5 10,-2 32,-4; ink lines 1.5 10,12 32,10" },
    { "📜",
        "paper half 28,-36 28,36; straw line 7 -34,-38 34,-38; straw line 7 -34,38 34,38; ink line 2 -16,-18 16,-18; "
        "ink line 2 -16,-4 16,-4; ink line 2 -16,10 2,10; red line 7 14,16" },
    { "🖋",
        "wood line 4.5 40,-44 0,10; paper area -8,2 12,16 -2,30 -16,32 -18,18; ink area -16,14 0,30 -38,46 -38,46; "
        "red line 4.5 -6,2 12,16" },
    { "🛂",
        "red line 3 0,-48 0,-30; wood half 0,-36 0,-36 22,-28 28,-14 28,44 28,44; gold half 16,-12 18,32; "
        "ink line 2 -8,-2 8,-2; ink line 2 -8,10 8,10; ink line 2 -8,22 8,22" },
    { "🎴", "blue area -44,-28 -4,-40 14,32 -26,44; paper area 0,-42 42,-32 24,42 -18,32; red line 13 12,0" },
    { "🌿",
        "green line 3 0,46 0,-20; green pair 0,32 20,4 42,4 42,4 30,28; green pair 0,6 14,-20 34,-22 34,-22 26,-2; "
        "green half 0,-46 0,-46 12,-28 0,-10" },
    { "⚖",
        "wood half 14,36 22,46; wood line 3.5 0,-36 0,38; gold line 3.5 -34,-26 34,-26; gold line 5 0,-36; "
        "ink lines 1 34,-24 22,8; ink lines 1 34,-24 46,8; gold pair 18,8 50,8 42,24 26,24" },
    { "🧭", "gold line 44 0,0; paper line 33 0,0; red area 22,-22 6,8 -8,-6; steel area -22,22 6,8 -8,-6" },
    { "💬",
        "paper area -44,-32 44,-32 44,-32 44,18 44,18 -6,18 -6,18 -26,42 -26,42 -24,18 -24,18 -44,18 -44,18 -44,-32; "
        "ink line 5 -20,-7; ink line 5 0,-7; ink line 5 20,-7" },
    { "🏆",
        "gold lines 4 24,-32 44,-34 42,-10 20,0; gold half 30,-42 30,-42 28,-6 8,12; gold half 6,10 6,30; "
        "wood half 20,28 24,44; light area -20,-34 -10,-34 -8,-8 -16,-10" },
    { "🏷",
        "orange area -44,0 -18,-30 -18,-30 42,-30 42,-30 42,30 42,30 -18,30 -18,30; ink line 6 -22,0; "
        "paper line 3.5 4,14 24,-14; paper line 4 4,-12; paper line 4 24,12" },
    { "🏅", "red pair 2,-2 12,-46 32,-46 20,2; gold line 27 0,16; shade line 20 0,16; gold line 17 0,16" },
    { "🎖",
        "red half 24,-46 24,-10; paper pair 6,-46 14,-46 14,-10 6,-10; "
        "gold half 0,-18 0,-18 11,6 42,9 42,9 18,25 25,48 25,48 0,37" },
    { "💰",
        "straw half 8,-20 34,4 42,30 28,46; straw half 20,-44 9,-22; red line 3.5 -12,-22 12,-22; gold line 13 0,16; "
        "ink half 4,12 4,20" },
    { "☀", "gold line 4 0,-44 0,44; gold line 4 -44,0 44,0; gold lines 4 -31,31 31,-31; gold line 24 0,0" },
    { "🌹",
        "green line 3 0,46 2,4; green area 2,34 14,14 36,12 36,12 26,32; red line 25 0,-16; "
        "shade line 2 -12,-18 0,-28 12,-16 2,-6 -4,-14" },
    { "❄",
        "ice line 3.5 0,-44 0,44; ice lines 3.5 -38,-22 38,22; ice line 8 0,0; ice lines 3 12,-40 0,-28; "
        "ice lines 3 12,40 0,28; ice lines 3 40,-8 28,-16; ice lines 3 40,8 28,16" },
    { "🌲", "wood half 6,26 6,46; green half 0,-12 40,32; green half 0,-32 32,10; green half 0,-48 22,-12" },
    { "⚓",
        "steel line 9 0,-34; ink line 4 0,-34; steel line 4 0,-24 0,40; steel line 4 -20,-12 20,-12; "
        "steel line 5 -42,4 -32,30 0,42 32,30 42,4" },
    { "🐺",
        "stone half 0,-20 0,-20 14,-22 32,-46 32,-46 42,2 24,16 10,44; paper half 0,14 9,26 7,44; ink lines 4 16,-4; "
        "ink line 5.5 0,38" },
    { "🐎",
        "ink area -2,-46 -24,-34 -42,6 -40,46 -40,46 0,40 0,-20; "
        "wood area 6,-46 6,-46 18,-30 44,2 40,18 24,18 10,6 8,18 24,46 24,46 -28,46 -28,46 -24,4 -8,-30; "
        "ink line 3.5 12,-14; ink line 2 35,8" },
    { "💀",
        "paper half 20,-44 42,-24 40,8 22,18 20,40 0,40; ink lines 9 16,-6; ink area 0,8 6,20 -6,20; "
        "ink line 1.5 0,28 0,38; ink lines 1.5 9,28 9,38" },
    { "⛏", "wood line 4.5 -34,44 14,-16; steel area -28,-34 -28,-34 6,-42 32,-20 42,18 42,18 22,-8 2,-24" },
    { "⛺",
        "wood line 3 0,-46 0,-20; red area 2,-46 24,-38 2,-30; orange half 0,-28 46,40; shade area 0,-28 46,40 16,40; "
        "leather half 0,0 13,40" },
    { "🐫",
        "straw line 13 -20,-20; straw line 13 4,-20; straw line 13 -8,-32; wood half 40,-8 36,16; "
        "wood line 3 34,4 48,-6; leather lines 14 20,26; gold lines 5 20,26" },
    { "🏠",
        "paper half 28,-8 28,40; wood half 9,8 9,40; ink pair 15,6 23,6 23,18 15,18; "
        "red half 18,-38 18,-38 28,-18 50,-8 50,-8 42,4 42,4; gold line 3.5 -20,-39 20,-39" },
    { "🏯",
        "paper half 32,10 32,42; wood half 9,20 9,42; blue half 26,-10 34,4 50,10 50,10 42,18 42,18; "
        "paper half 18,-18 18,-6; blue half 12,-42 18,-28 36,-20 36,-20 30,-12 30,-12; gold line 3 -12,-43 12,-43" },
    { "🏰",
        "paper half 16,-18 16,4; blue half 14,-44 20,-28 38,-18 38,-18 30,-10 30,-10; "
        "stone pair 30,-8 44,-8 44,6 30,6; stone pair 10,-8 22,-8 22,6 10,6; stone half 44,0 44,42; "
        "ink half 0,10 11,18 11,42 11,42; gold line 3 -14,-44 14,-44" },
    { "🥷",
        "night line 38 0,2; skin half 28,-10 26,8; ink lines 4 12,-2; red half 36,-26 37,-14; "
        "red area 34,-22 50,-34 50,-14" },
    { "🔥",
        "red area 2,-48 2,-48 14,-22 26,-24 38,6 28,38 0,46 -28,38 -38,8 -24,-14 -10,-20; "
        "gold area 2,-10 2,-10 16,12 14,34 0,42 -16,34 -16,14" },
    { "💪",
        "red half 18,18 22,46; gold half 22,14 22,24; skin half 26,-40 34,-20 26,14 10,18; ink line 1.5 0,-36 0,-14; "
        "ink lines 1.5 13,-36 13,-14; skin line 7 -24,-4 8,0" },
    { "🎟", "gold area -46,-10 34,-34 46,10 -34,34; ink line 1.2 14,-26 24,14; red line 9 -10,4" },
    { "🎫", "orange area -46,-10 34,-34 46,10 -34,34; ink line 1.2 14,-26 24,14; paper line 9 -10,4" },
    { "⏳",
        "ice half 26,-36 3,0 26,36; gold half 16,-18 2,0; gold half 0,12 20,36; wood half 32,-46 32,-34; "
        "wood half 32,34 32,46" },
    { "🔒",
        "steel line 5 -20,0 -20,-30 0,-46 20,-30 20,0; gold half 32,-8 32,42; ink line 6 0,12; ink line 3 0,12 0,26" },
    { "👣",
        "leather area -20,-44 -20,-44 10,-44 10,-44 12,2 40,16 44,34 44,34 -22,34 -22,34; straw line 4 -22,-40 12,-40; "
        "ink line 3 -20,37 42,37" },
    { "⚡", "gold area 12,-48 12,-48 -28,8 -28,8 -4,8 -4,8 -14,48 -14,48 30,-10 30,-10 6,-10 6,-10 24,-48 24,-48" },
    { "💎", "ice half 24,-34 24,-34 46,-8 46,-8 0,42; light half 14,-8 0,40; shade line 1.2 -44,-8 44,-8" },
    { "📯",
        "straw area 12,-44 12,-44 46,-24 46,-24 42,14 14,38 -24,42 -46,28 -46,28 -16,20 8,4; "
        "gold line 4 12,-44 46,-24; red line 3 -20,20 -22,42; shade area 46,-20 42,14 14,38 -24,42 16,24" },
    { "📣",
        "wood line 5 -16,14 -8,40; gold area -36,-12 -36,-12 36,-40 36,-40 36,32 36,32 -36,10 -36,10; "
        "red line 5 36,-40 36,32" },
    { "🏮",
        "gold line 2.5 0,-48 0,48; red half 16,-30 38,-18 38,18 16,30; shade lines 1.5 14,-26 18,0 14,26; "
        "gold half 16,-36 16,-28; gold half 16,28 16,36" },
    { "🌠",
        "ice line 4 -44,40 -12,8; ice line 3 -44,16 -20,-4; ice line 3 -18,44 6,22; "
        "gold area 16,-46 16,-46 22,-24 46,-20 46,-20 26,-6 30,18 30,18 10,6 -9,17 -9,17 -4,-8 -20,-24 -20,-24 4,-26" },
    { "🧹",
        "wood line 4 38,-46 2,-4; straw area 2,-14 16,0 -2,46 -46,28; red line 4 -4,-10 10,4; "
        "shade line 1.5 0,6 -14,34; shade line 1.5 -4,0 -30,24" },
    { "📍", "red half 0,-46 28,-38 34,-14 20,12 0,46; paper line 12 0,-14" },
    { "🔍", "wood line 6.5 16,16 40,40; gold line 30 -8,-8; ice line 21 -8,-8" },
    { "✨", "gold half 0,-44 0,-44 8,-8 44,0 44,0 8,8 0,44 0,44" },
    { "🦉",
        "leather half 0,-30 0,-30 32,-46 32,-46 38,0 24,42; paper lines 13 14,-14; ink lines 6 13,-14; "
        "orange half 5,-4 0,10; straw half 16,14 12,36" },
    { "⚙",
        "steel line 7 0,-38 0,38; steel line 7 -38,0 38,0; steel lines 7 -27,27 27,-27; steel line 28 0,0; "
        "ink line 11 0,0" },
    { "⚠", "gold half 0,-44 46,38; ink line 4.5 0,-14 0,12; ink line 5 0,26" },
};

// The outlined colours, by the names that the pieces use. `wood` is left out because the caller
// chooses it. A new entry changes more than the drawings: each colour here also becomes a tone for
// the fallback pictograms, as purple does, which no drawing names. The map sorts by name, so the
// order of writing has no effect. Unlike the table it is built at start-up, so drawThing must not
// be called while a global in another file is being initialised.
const std::map<std::string, Paint> kMaterials = { { "copper", Paint::hex(0xc98046) }, { "gold", Paint::hex(0xecb84a) },
    { "ice", Paint::hex(0xb4d8e4) }, { "iron", Paint::hex(0x8797a9) }, { "jade", Paint::hex(0x62b58a) },
    { "leather", Paint::hex(0x8a5a34) }, { "paper", kParchment }, { "skin", Paint::hex(0xf0c8a0) },
    { "steel", Paint::hex(0xb9c4cd) }, { "stone", Paint::hex(0xa5a49c) }, { "straw", Paint::hex(0xdcc084) },
    { "blue", Paint::hex(0x4c7cae) }, { "green", Paint::hex(0x6a9c50) }, { "night", Paint::hex(0x3c4456) },
    { "orange", Paint::hex(0xdc8a3c) }, { "purple", Paint::hex(0x80609c) }, { "red", Paint::hex(0xc24a3a) } };

} // namespace

// The table comes first, so a drawing there wins over a pictogram of the same character. `center`
// and `size` are in pixels; `size` should be above 0, as everything is scaled by it. `wood`
// recolours the pieces of that name and, on the fallback, one of the tones. A misspelt word isn't
// reported as such: it goes on to the fallback, whose answer becomes the result.
bool drawThing(Canvas& canvas, std::string_view thing, Point center, float size, Paint wood)
{
    // The outline grows with the picture but never gets thinner than one pixel: size 90 gives 2,
    // while size 30 would give 0.67 and is raised to 1. The limit takes over below size 45.
    const float border = std::max(size / 45, 1.0f);
    // A copy, because kMaterials is const and shared by all calls. The wood of one caller must not
    // stay behind for the next picture.
    std::map<std::string, Paint> materials = kMaterials;
    // Inserts an entry, as kMaterials has no `wood`. It has to come before the two ways part:
    // otherwise pieces such as the handle of 🔨 would have no colour under their name, and the
    // fallback would lack that tone.
    materials["wood"] = wood;
    // Goes through the table from its start and compares only the `thing` field, by way of the
    // projection. The table needn't be sorted, so entries can stay grouped by theme; a miss costs
    // a comparison with each of them. Without a match the result points one past the last entry
    // and must not be read.
    const auto* drawing = std::ranges::find(kDrawings, thing, &Drawing::thing);
    if (drawing != std::end(kDrawings)) {
        // The 100 units of a drawing span `size` pixels: at size 50 the unit is 0.5, and the point
        // 14,-38 means 7 pixels to the right of `center` and 19 above it. `outlined` and `plain`
        // split the colours by whether a piece gets the border, so a name belongs in just one of
        // them. `shade` and `light` are see-through, at 0.3 and 0.5, to tint a piece instead of
        // hiding it; in a list they belong after the piece that they tint.
        const Pen pen { .canvas = canvas,
            .middle = center,
            .unit = size / 100,
            .outlined = materials,
            .plain = { { "ink", kInk }, { "shade", kInk.faded(0.3f) }, { "light", kParchment.faded(0.5f) } },
            .border = border };
        // The pieces are a view of a literal in the table, which lasts for the whole run, so
        // nobody has to own or free the text.
        pen.draw(drawing->pieces);
        // True says that the table had an entry. Nothing that draw does is looked at here, so a
        // slip in a list of pieces doesn't turn this into false; look at the picture after
        // changing one.
        return true;
    }
    // The ink must stay first, because pictogram takes the first tone for the border. It is added
    // by hand, as it isn't among the materials.
    std::vector<Paint> tones { kInk };
    // A map is walked in the order of its names, so blue and copper come next and wood is last.
    // The 17 colours of kMaterials, the wood and the ink make 19 tones. The names are dropped, and
    // `shade` and `light` stay out.
    for (const auto& [name, paint] : materials)
        tones.push_back(paint);
    // The answer goes straight to the caller, so false means that neither the table nor the
    // pictograms had a picture. The tones are passed as a view, so the vector has to live until
    // this call is over, as it does.
    return canvas.pictogram(thing, center, size, tones, border);
}
