#pragma once

namespace sample {

inline constexpr int kTradeTax = 5; // per cent of what a sale brings

} // namespace sample
