/*
 * Passes the group's number and key from GameOptions to the platform's dialog, and warns with the
 * number if that returns false.
 */
#include "Game/Ui/Common/Boxes/CommunityGroup.h"

#include "Game/Data/GameOptions.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Ui/Screen.h"

static constexpr int kNoChatAppFormat = 192;

void joinCommunityGroup()
{
    const GameOptions* options = GameOptions::GetInst();
    if (!PlatformUtils::showQQGropDialog(options->QQGropNum, options->QQGropKey))
        showMessageWarnFormat(kNoChatAppFormat, options->QQGropNum);
}
