/*
 * The wait is worked out from the server time of the last invitation at every call, so nothing has
 * to count down while the panel is closed.
 */
#include "Game/Ui/Common/Parts/InviteCooldown.h"

#include "Game/Framework/User.h"
#include "Game/Ui/Screen.h"

static constexpr int kSeconds = 10;

// With lastTime 100 and a server time of 104, 6 seconds are left; from 110 on it stays at 0.
int InviteCooldown::getSecondsLeft() const { return std::max(lastTime + kSeconds - serverNow(), 0); }

void InviteCooldown::restore(engine::Widget* button) const { button->setBright(getSecondsLeft() == 0); }

void InviteCooldown::start(engine::Widget* button)
{
    lastTime = serverNow();
    button->setBright(false);
}

void InviteCooldown::tick(engine::Widget* button, engine::Node* caption, engine::Text* clock) const
{
    const int secondsLeft = getSecondsLeft();
    button->setEnabled(secondsLeft == 0);
    caption->setVisible(secondsLeft == 0);
    clock->setVisible(secondsLeft > 0);
    if (secondsLeft > 0)
        setText(clock, formatted("%dS", secondsLeft));
}
