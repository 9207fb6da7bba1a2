#pragma once

#include "engine/base/Types.h"

#include <optional>
#include <string>
#include <vector>

struct AwardExtEntry;
struct MailItem;

enum MailKind { kSystemMail, kCountryMail, kBattleMail, kResourceMail, kGmMail }; // also the tabs

inline constexpr int kMailUnhandled = 0; // mailState
inline constexpr int kMailHandled = 1;

/// From 7 down to 1; a handled mail is on its last day.
int daysLeft(const MailItem& mail, int now);
std::string expiryText(const MailItem& mail);

std::vector<AwardExtEntry> attachmentsOf(const MailItem& mail);

/// A battle's title ends in a word for its result.
struct BattleTitle {
    std::string_view head;
    std::string_view result;
    std::optional<engine::Color> color; // none for a word that means neither won nor lost
};
BattleTitle splitBattleTitle(std::string_view title);
