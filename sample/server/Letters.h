#pragma once

#include "sample/server/Awards.h"

#include <string_view>

namespace sample {

class Player;

/// Into the mailbox, with up to three things to take out.
void sendLetter(Player& player, std::string_view title, std::string_view sender, std::string_view content,
    const Goods& attachments);

} // namespace sample
