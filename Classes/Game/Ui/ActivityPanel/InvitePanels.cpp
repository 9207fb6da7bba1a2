/*
 * Covers three sides of inviting: the list of invited players, the entry of another's code, and
 * the player's own code. The first two send a request through PlayerProcessor and act on the
 * observed answer, while the third works locally and copies the code to the clipboard. The code is
 * the player ID itself, which is why an entered one is checked as a player ID.
 */
#include "Game/Ui/ActivityPanel/InvitePanels.h"

#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/InvitationRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/device/Device.h"
#include "engine/widget/TextInputs.h"

#include <cstdlib>

static const RegisterUi<UiActivityInvitedFriendsPanel> kFriendsRegistration(kUiActivityInvitedFriendsPanel);
static const RegisterUi<UiActivityInputInviteCodePanel> kInputRegistration(kUiActivityInputInviteCodePanel);
static const RegisterUi<UiActivityInviteMyCodePanel> kMyCodeRegistration(kUiActivityInviteMyCodePanel);

static constexpr int kBadCodeText = 655;
static constexpr int kUnknownDeviceText = 717;
static constexpr int kCopiedText = 754;
static constexpr std::string_view kHiddenDeviceId = "00000000-0000-0000-0000-000000000000";

// --- The invited

void UiActivityInvitedFriendListItem::refreshUi()
{
    const int index = getItemIndex();
    const bool isKnown
        = index >= 0 && index < std::ssize(player().invitedRoles) && player().invitedRoles[index].playerId > 0;
    // The list is sized by invitedRoleCount, not by the roles held, so a row may have no role
    // behind it. Such a row is hidden, and the return below keeps it from reading past the end.
    getRootNode()->setVisible(isKnown);
    if (!isKnown)
        return;
    const InvitedRole& role = player().invitedRoles[index];
    // May be null for a peerage that the table lacks; the name is then left blank.
    const auto* peerage = findConfig<PeerageConfig>(role.peerage);
    setText(getWidget<engine::Text>("txt_player_num"), index + 1);
    setText(getWidget<engine::Text>("txt_player_id"), role.playerId);
    setText(getWidget<engine::Text>("txt_role_name"), role.name);
    setText(getWidget<engine::Text>("txt_role_level"), role.level);
    setText(getWidget<engine::Text>("txt_role_fighting"), role.fighting);
    setText(getWidget<engine::Text>("txt_role_peerage"), peerage ? peerage->name : "");
    showSquarePortrait(getWidget<engine::ImageView>("img_head"), role.portraitId);
}

void UiActivityInvitedFriendsPanel::bindMembers()
{
    bindClose();
    bindClose("bg");
    bindList(rows, "list_items", [](UiActivityInvitedFriendListItem* row, int) { row->refreshUi(); },
        { .emptyNote = "node_blank_page" });
}

void UiActivityInvitedFriendsPanel::onShow()
{
    // Observed before the request goes out, so the answer finds its handler in place. The rows are
    // counted only once it arrives.
    observeAnswer(kInvitedRolesArrived, &UiActivityInvitedFriendsPanel::recvInviteRoleList);
    beginWait();
    player().requestInviteRoles();
}

void UiActivityInvitedFriendsPanel::recvInviteRoleList() { rows->setCount(player().invitedRoleCount); }

// --- Entering a code

void UiActivityInputInviteCodePanel::bindMembers()
{
    bindClose();
    bindClick("btn_confirm", [this] { sendCode(); });
    bindEditBox(editCode, "input_invite_code");
}

void UiActivityInputInviteCodePanel::onShow()
{
    observe(kInviteCodeBound, [this](const S2CInviteCodeBind& answer) {
        // Any other result leaves the panel open, so the player can correct the code and try
        // again.
        if (answer.result == 0) // the page below tells of a refusal
            close();
    });
}

void UiActivityInputInviteCodePanel::sendCode()
{
    const std::string& code = editCode->getString();
    // Has to come before std::atoi, which reports no errors and would turn text without leading
    // digits into 0.
    if (!HelperUtils::isPlayerIdValid(code.c_str()))
        return showMessageWarn(kBadCodeText);
    const std::string deviceId = engine::device::getDeviceID();
    // Refused before the request, so nothing is sent and no wait begins.
    if (deviceId == kHiddenDeviceId)
        return showMessageWarn(kUnknownDeviceText);
    player().requestInviteCodeBind(std::atoi(code.c_str()), deviceId.c_str());
    beginWait();
}

// --- The own code

void UiActivityInviteMyCodePanel::bindMembers()
{
    bindClose();
    bindClick("bg", [this] { close(); }, kNoSound);
    bindClick("btn_shareto_wechat", [this] { copyCode(); });
    bindClick("btn_shareto_world", [] { });
    setText(getWidget<engine::Text>("txt_my_invite_code"), player().role.playerId);
}

void UiActivityInviteMyCodePanel::copyCode()
{
    // If copying fails the panel stays open with the code still readable, and no success message
    // appears.
    if (!PlatformUtils::copyTextToPaste(std::to_string(player().role.playerId)))
        return;
    close();
    showMessageWarn(kCopiedText);
}
