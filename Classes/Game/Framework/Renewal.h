#pragma once

/// The open windows ask and draw anew, and keep what the player has chosen in them.
void renewPanels();
/// Once a second. What the windows show and allow goes by the day, the season and the war's state: they are renewed
/// when one of these has changed, or a lost line is back.
void renewWithTheTimes();
/// The next player's windows are new.
void forgetTimes();
