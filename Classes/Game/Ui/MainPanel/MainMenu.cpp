/*
 * Opens the guild's panel or the one for players without a guild, picks the dot for the nation's
 * button and takes the new marks off a bag. The functions work on shared data and keep no state of
 * their own.
 */
#include "Game/Ui/MainPanel/MainMenu.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Data/Features.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/GuildPanel/Kinds.h"

void openGuild()
{
    if (requireFeature(kGuildFeature))
        openPanel(player().attributes.guildId != 0 ? kUiGuildPanel : kUiGuildWelcomePanel);
}

int nationDot()
{
    const RedDotManager* dots = RedDotManager::getInstance();
    // A state other than 0 goes before the mercenaries and the donations.
    if (const int state = dots->getNationTipsState(); state != 0)
        return state;
    const int mercenaries = dots->isMercenaryTipsActived();
    const int donations = player().attributes.counters[kCounterTechDonations + 1];
    // With no mercenary tip, 20 donations give 3, 1 to 19 give 2 and none gives 0.
    if (mercenaries == 3 || donations == 20)
        return 3;
    return mercenaries == 2 || donations >= 1 ? 2 : 0;
}

static void clearMarks(auto& entries)
{
    for (auto& entry : entries)
        entry.isNew = 0;
}

void clearNewMarks(const S2CCommonResult& result)
{
    // The value names the bag: 0 heroes, 1 items, 4 props. Another value clears nothing.
    if (result.value == 0)
        clearMarks(heroBag().heroList);
    else if (result.value == 1)
        clearMarks(itemBag().items);
    else if (result.value == 4)
        clearMarks(propBag().props);
}
