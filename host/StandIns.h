#pragma once

#include <string_view>

/// Installs what a phone's outside services do, so that a person can play on a desktop: a channel that logs in and pays
/// at once (only when the channel type is set to another than the client's own accounts), and verification codes that
/// appear in a box.
/// `gateway` is HOST:PORT where the player has named one: a server on another machine hears of no payment.
void installStandIns(std::string_view gateway = {});
