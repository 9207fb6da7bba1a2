/*
 * Finds the symbol that stands for a name and draws it. The name's own text comes first, then the
 * table from top to bottom, then the sign of a country. A symbol is either the key of a drawing or
 * characters to be set as text, and this is decided only when it is drawn.
 */
#include "Symbols.h"

#include "Drawings.h"

/// The first line that fits a name counts. A symbol in lower-case letters is one of kDrawings.
constexpr struct {
    // Words that many names share must stay in the last rows, or they would win over the more
    // telling word beside them.
    const char* symbol;
    std::string_view words;
} kSymbols[] = {
    // Activities
    { "🌠", "wish" },
    { "🗓", "qiandao" },
    { "🎁", "gift pack packet free" },
    // Currencies and resources
    { "gold", "jinding zijin ingot" },
    { "coin", "tongqian coin coins" },
    { "jade", "jade" },
    { "🪵", "muchai wood timber" },
    { "🪨", "shichai stone" },
    { "iron", "tiekuang iron" },
    { "💪", "power force" },
    { "🌾", "liang forage grain" },
    { "🎖", "jungong merit exploit" },
    { "🏅", "rongyu" },
    { "🐯", "jhufu" },
    { "🏵", "shengwang" },
    { "🌟", "tianfu" },
    { "🏆", "zhengba rank win contend" },
    { "⭐", "jifen score" },
    { "🧹", "saodang" },
    { "👑", "vip crown peerage shuai" },
    // What heroes and troops do
    { "⛏", "caiji gather" },
    { "🏳", "chetao retreat" },
    { "👣", "yidong march" },
    { "⛺", "zhaying tunbing camp" },
    { "🐫", "yunshu convoy cart" },
    { "💀", "zhenwang dead" },
    { "🥷", "bandit tou" },
    { "⚡", "speed" },
    { "🌿", "heal" },
    // Arms
    { "📖", "bingshu book shu" },
    { "helmet", "soldier troop helmet jia" },
    { "🏹", "gong bow archer range" },
    { "🛡", "shield defence guard kang jushou" },
    { "spear", "ge ji spear" },
    { "🗡", "wuqi weapon sword po" },
    { "armour", "fangju armor armour" },
    { "🐎", "zuoqi horse" },
    { "⚔", "attack fight drill" },
    { "🦉", "wit" },
    { "🚩", "formation banner" },
    // The screens
    { "+", "plus" },
    { "−", "minus" },
    { "?", "question" },
    { "📯", "notify" },
    { "✉", "mail" },
    { "🎟", "ticket" },
    { "📜", "junling admin token scroll order official" },
    { "🤝", "guild alliance help" },
    { "🔨", "build jianshe forge" },
    { "📐", "tech research" },
    { "🔒", "lock" },
    { "⏳", "time" },
    { "🛒", "shop" },
    { "🎒", "bag" },
    { "🗺", "map" },
    { "🎉", "activity" },
    { "🍂", "season" },
    { "🏠", "home" },
    { "⚖", "trade" },
    { "🔍", "search" },
    { "⚠", "warning" },
    { "🔥", "fire skill" },
    { "✨", "exp" },
    { "📍", "self place" },
    { "👆", "hand" },
    // What many names begin with counts last.
    { "🎁", "award" },
    { "chest", "chest" },
    { "⚔", "battle war" },
    { "📋", "task" },
    { "helmet", "hero" },
    { "🏯", "city" },
    { "🏛", "nation" },
};

// Returns an empty string if nothing fits, which lets chooseSymbol tell that it has to pick one
// itself.
std::string findSymbol(const Name& name)
{
    if (!name.text.empty())
        return name.text;
    for (const auto& [symbol, words] : kSymbols)
        if (name.fits(words))
            return symbol;
    const Country* country = findCountry(name);
    return country ? country->sign : "";
}

std::string chooseSymbol(const Name& name)
{
    constexpr const char* kThings[] = { "🗡", "🛡", "💎", "📜", "🧪", "🔥", "🔱", "🏺", "🗝", "🔔", "⚡", "🍀" };
    const std::string symbol = findSymbol(name);
    // The hash makes the pick, so a name keeps its thing as long as the list stays the same. A
    // hash of 30000 gives 14 after the shift, and 14 % 12 = 2 is the third entry.
    return symbol.empty() ? kThings[(name.hash >> 11) % std::size(kThings)] : symbol;
}

void drawSymbol(Canvas& canvas, std::string_view symbol, Point center, float size)
{
    // drawThing reports whether it had a drawing for the symbol. If not, the symbol is fitted as
    // text into a box slightly wider than high: 110 x 95 for a size of 100.
    if (!drawThing(canvas, symbol, center, size))
        canvas.fitText(symbol, center, { size * 1.1f, size * 0.95f }, kParchment);
}
