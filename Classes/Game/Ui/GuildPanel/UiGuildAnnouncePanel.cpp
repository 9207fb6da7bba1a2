/*
 * Sends an announcement to the guild or the nation, as panelType says. The base class binds the
 * widgets first; then the player's post decides whether he may write.
 */
#include "Game/Ui/GuildPanel/UiGuildAnnouncePanel.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildAnnouncePanel> kRegistration(kUiGuildAnnouncePanel);

void UiGuildAnnouncePanel::bindMembers()
{
    AnnouncePanel::bindMembers();
    // An unknown type leaves the base's setting for writing untouched.
    if (isKnownType())
        allowWriting(mayWrite());
}

bool UiGuildAnnouncePanel::mayWrite() const
{
    const int official = player().attributes.officialType;
    return panelType == kOfGuild ? guild().isGuildManager() : official == kChancellor || official == kRuler;
}

void UiGuildAnnouncePanel::explainCover() const
{
    if (isKnownType())
        showMessageWarn(panelType == kOfGuild ? kMustBeMasterText : kLowPostText);
}

bool UiGuildAnnouncePanel::send(const std::string& text)
{
    // The request carries all of the guild's settings, so the present flag, level and approval go
    // along to stay as they are.
    if (const S2CGuildInfo& info = guild().info; panelType == kOfGuild)
        guild().requestConfig(info.flag, info.minLevel, info.needsApproval, text.c_str());
    else if (panelType == kOfNation)
        nations().requestNationAnnounce(text.c_str());
    // False for an unknown type, for which nothing was sent.
    return isKnownType();
}
