#pragma once

namespace sample {

inline constexpr int kTradeAllowance = 500'000; // units, times their weight
inline constexpr int kTradeTax = 5; // per cent of what a sale brings

} // namespace sample
