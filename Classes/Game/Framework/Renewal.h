#pragma once

/// Once a second. What the windows show and allow goes by the day, the season and the war's state: when one of them has
/// changed, or a lost line is back, the open windows ask and draw anew, and keep what the player has chosen in them.
void renewWithTheTimes();
/// The next player's windows are new.
void forgetTimes();
