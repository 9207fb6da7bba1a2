/*
 * Redeems a gift code by way of the portrait and expects the player's gold to grow by 30.
 */
#include "tests/support/Journey.h"

namespace {

using SettingsJourney = Journey;

TEST_F(SettingsJourney, RedeemsACode)
{
    const int gold = player().attributes.gold;
    tap("img_icon_portrait");
    tap("btn_redeemcode");
    type("edit_redeem", "WELCOME");
    tap("btn_confirm");
    EXPECT_EQ(player().attributes.gold, gold + 30);
}

} // namespace
