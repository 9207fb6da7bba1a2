/*
 * Joins a host from the options with a fixed path and hands the address to the platform; an empty
 * host opens nothing, without any message.
 */
#include "Game/Ui/LoginPanel/WebPages.h"

#include "Game/Data/GameOptions.h"
#include "Game/Runtime/PlatformUtils.h"

static void openPage(const char* host, const char* path)
{
    if (const std::string address = GameOptions::GetInst()->GetString("Web", host, ""); !address.empty())
        PlatformUtils::OpenWebUrl(address + path);
}

void openAgreementPage() { openPage("PolicyHost", "/game_private.html"); }
void openPolicyPage() { openPage("PolicyHost", "/policy.html"); }
void openRecordPage() { openPage("RecordPage", ""); }
