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
inline constexpr int kMostRecommended = 2; // technologies
inline constexpr int kTopLevelText = 245;

inline const S2CPlayerAttribute& own() { return player().attributes; }
inline int ownCamp() { return player().role.camp; }
inline const NationEntry* ownNation() { return nations().getNationEntryByCamp(ownCamp()); }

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
