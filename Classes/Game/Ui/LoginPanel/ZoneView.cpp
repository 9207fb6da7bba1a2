/*
 * Writes a zone into the widgets that the view's owner has bound, and picks a default zone from
 * the shared login data.
 */
#include "Game/Ui/LoginPanel/ZoneView.h"

#include "Game/Protocol/LoginProcessor.h"
#include "Game/Ui/Screen.h"

void ZoneView::clear() const
{
    name->setString({});
    number->setString({});
    for (engine::Widget* state : states)
        state->setVisible(false);
}

void ZoneView::show(const ZoneItem& zone) const
{
    clear();
    setText(name, zone.name);
    number->setString(formatText(numberFormat, zone.serverId));
    // With clear() done first, a state outside 0 to 2 shows no picture at all.
    if (zone.state >= 0 && zone.state < std::ssize(states))
        states[zone.state]->setVisible(true);
}

const ZoneItem* findDefaultZone()
{
    const LoginProcessor* login = LoginProcessor::sharedLoginProcessor();
    if (login->ownZoneCount > 0)
        return &login->ownZones[0];
    return login->zoneCount > 0 ? &login->zones[login->zoneCount - 1] : nullptr;
}
