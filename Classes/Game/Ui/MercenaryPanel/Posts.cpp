/*
 * Small helpers for the panels of mercenaries and support: the hire count as text, the ticket
 * count, a check for war and the common style.
 */
#include "Game/Ui/MercenaryPanel/Posts.h"

#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/NationPanel/Kinds.h"

// A count of 3 reads 3/10.
std::string borrowCountText(int count)
{
    static constexpr int kMostHires = 10;
    return formatted("%d/%d", count, kMostHires);
}

int supportTickets() { return propBag().getItemCount(kSupportTicket); }

bool requireWar(int textId)
{
    if (!player().isInCountryWar())
        showMessageWarn(textId);
    return player().isInCountryWar();
}

UiStyle postsStyle()
{
    return {
        .background = isPanelOpen(kUiNationMainPanel) ? kBgBlur : kBgBlurScene, .open = kOpenPop, .close = kCloseAtOnce
    };
}
