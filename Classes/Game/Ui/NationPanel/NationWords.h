#pragma once

// For the sources of the nation's screens: the handlers that all of them read, and what several of them show.

#include "Game/Data/NationTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

extern const PictureTable g_CountryCampFlagNames; // by camp; frames of the nation's sheet

namespace nation {

inline constexpr const char* kSheet = "ui/nation/nation.plist";
inline constexpr int kStoreCurrency = 17; // jade
inline constexpr int kMostRecommended = 2; // technologies
inline constexpr int kTopLevelText = 245;
inline constexpr engine::Color kNameColor { 224, 229, 244, 255 }, kLackColor { 233, 24, 24, 255 };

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

/// "Nobody" while the throne is vacant.
std::string rulerName(int camp);
/// With its city, where it has one.
std::string ownPostTitle(const std::string& withoutPost);
/// By the server's clock.
int secondsSince(int serverTime);
void publishStrategy(int slot, int strategyType, int cityId);

/// In a line of labels whose anchors are on the left.
void placeAfter(engine::Node* label, const engine::Node* before, float gap);
/// What lies below the area feels the finger too.
void shrinkWhilePressed(engine::Widget* area, engine::Node* shrinking, float scale);

} // namespace nation
