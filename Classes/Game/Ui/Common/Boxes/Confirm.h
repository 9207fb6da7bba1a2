#pragma once

#include <functional>
#include <string>

// Yes or no. The box may outlast the screen that asked: the action keeps ids, not rows, parts or pointers to records.

void confirm(int textId, std::function<void()> onYes);
void confirm(const std::string& text, std::function<void()> onYes);
/// Before gold is spent; yes at once for a player who has ticked "don't ask again".
void confirmGold(int textId, std::function<void()> onYes);
void confirmGold(const std::string& text, std::function<void()> onYes);
