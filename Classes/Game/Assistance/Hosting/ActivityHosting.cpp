// The award tasks that work in the activity window.

#include "Game/Assistance/Hosting/AwardHosting.h"

// Not built yet.
bool AwardSignHosting::checkCanAwardSign() { return false; }
bool AwardSignHosting::collect() { return false; }
bool AwardWishHosting::checkCanAwardWish() { return false; }
bool AwardWishHosting::collect() { return false; }
bool AwardOnlineHosting::checkCanAwardOnline() { return false; }
bool AwardOnlineHosting::collect() { return false; }
