#pragma once

#include "sample/server/Awards.h"

#include <string_view>

struct MailDetailCapture;
struct MailDetailGather;

namespace sample {

class Player;

/// Into the mailbox, with up to three things to take out.
void sendLetter(Player& player, std::string_view title, std::string_view sender, std::string_view content,
    const Goods& attachments);

/// With what found no room in a bag.
void sendLeftover(Player& player, const AwardTriple& things);

/// A battle's title ends in "Won" or "Lost".
void sendReport(Player& player, std::string_view title, std::string_view content, const MailDetailCapture& report);
void sendReport(Player& player, std::string_view title, std::string_view content, const MailDetailGather& report);

} // namespace sample
