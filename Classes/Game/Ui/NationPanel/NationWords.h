#pragma once

// For the sources of the nation's screens: the handlers that all of them read, and what several of them show.

#include "Game/Data/NationTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

namespace nation {

inline constexpr const char* kSheet = "ui/nation/nation.plist";

/// Official types; the posts above the captain's are the central ones.
enum Post { kNoPost = 0, kCaptain = 3, kGeneral = 4, kChancellor = 5, kRuler = 6 };

inline NationProcessor& state() { return *NationProcessor::sharedNationProcessor(); }
/// It keeps the nation's technologies, gifts, letters and strategy too.
inline GuildProcessor& guild() { return *GuildProcessor::sharedGuildProcessor(); }
inline const S2CPlayerAttribute& own() { return war::player().attributes; }
inline int ownCamp() { return war::player().role.camp; }
inline const NationEntry* ownNation() { return state().getNationEntryByCamp(ownCamp()); }

/// The name in a table's row; empty without the row.
template <class Row> std::string nameOf(int id)
{
    const Row* row = findConfig<Row>(id);
    return row ? row->name : std::string();
}

} // namespace nation
