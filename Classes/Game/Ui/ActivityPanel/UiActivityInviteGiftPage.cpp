/*
 * Lists the invitation awards: one for entering another player's code, the others for inviting
 * enough players and holding a high enough peerage. A refresh stores the ids in listed order and
 * the recycled rows draw themselves from them and the player's invitation data. Claims and code
 * entries are answered by events; both answers ask for the list anew, and its arrival redraws the
 * rows and the window's tips.
 */
#include "Game/Ui/ActivityPanel/UiActivityInviteGiftPage.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/InvitationRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"

static constexpr int kAwardAnswer = 188; // the incoming id
static constexpr int kFirstRefusalText = 713; // one for each reason why a code is refused
static constexpr int kRefusals = 6;

// Frames of the row's timeline at which it is stopped.
enum RowPose { kInviterPose = 5, kUnboundPose = 10, kBoundPose = 15 };

// An id of 0 means that no code has been entered yet.
static bool hasInviter() { return player().invitation.inviterId > 0; }

// --- An award

void UiActivityInviteGiftListItem::onInit()
{
    bindPart(award, "award_item");
    award->hide();
    bindAll(checks, "img_check_%d");
    bind(txtAwardName, "txt__award_name");
    bind(txtInvited, "txt_invite_num");
    bind(txtPeerage, "txt_peerage_progress");
    bind(txtPeerageName, "txt_peerage_require");
    bind(txtInviter, "txt_invitor_player_id");
    bindTouchArea(btnReceive, "btn_receive", [this] { receive(); }, kClickSound);
    bindTouchArea(btnEnterCode, "btn_input_invite", [] { openPanel(kUiActivityInputInviteCodePanel); }, kClickSound);
    bind(btnReceived, "btn_received");
    // It is a mark that the award is taken, not something to press.
    btnReceived->setEnabled(false);
    autoToRootSize();
}

void UiActivityInviteGiftListItem::refreshUi(const InvitationConfig* invitation)
{
    if (!invitation)
        return;
    invitationId = invitation->id;
    showAward(award, { invitation->awardType, invitation->awardParam, invitation->awardCount });
    txtAwardName->setVisible(invitation->awardType == kAwardHero);
    // Read after showAward, since the name comes from the award that the cell now holds.
    setText(txtAwardName, award->getAwardName());
    showConditions(*invitation);
    showButtons(*invitation);

    const bool isBinding = invitationId == kBindingInvitation;
    setText(txtInviter, isBinding && hasInviter() ? std::to_string(player().invitation.inviterId) : "");
    // Any row but the binding one takes the inviter pose; the binding row shows whether a code has
    // been entered, and the inviter's id if so.
    gotoFrameAndPause(!isBinding ? kInviterPose : hasInviter() ? kBoundPose : kUnboundPose);
}

void UiActivityInviteGiftListItem::showConditions(const InvitationConfig& invitation)
{
    // Shown as held against needed: 3 players of 5 read as 3/5, and the first check stays hidden.
    setText(txtInvited, formatted("%d/%d", player().invitation.invitedCount, invitation.count));
    setText(txtPeerage, formatted("%d/%d", player().attributes.peerage, invitation.peerage));
    setText(txtPeerageName, nameOfRow<PeerageConfig>(invitation.peerage));
    markShortage(txtPeerageName, !hasPeerageFor(invitation));
    checks[0]->setVisible(hasInvitedEnough(invitation));
    checks[1]->setVisible(hasPeerageFor(invitation));
}

void UiActivityInviteGiftListItem::showButtons(const InvitationConfig& invitation)
{
    const InvitationState state = stateOf(invitation);
    btnEnterCode->setVisible(!hasInviter());
    btnReceived->setVisible(state == InvitationState::Received);
    btnReceive->setVisible(state == InvitationState::Open);
    // The binding award needs just an inviter, the others both conditions. The same rules are
    // tested in receive(), so change them together.
    btnReceive->setEnabled(
        invitation.id == kBindingInvitation ? hasInviter() : hasInvitedEnough(invitation) && hasPeerageFor(invitation));
}

void UiActivityInviteGiftListItem::receive() const
{
    const auto* invitation = findConfig<InvitationConfig>(invitationId);
    const bool isBinding = invitationId == kBindingInvitation;
    // Tested again at the press, as the player's data may have changed since the row was drawn.
    if (!invitation || (isBinding && !hasInviter()))
        return;
    if (!isBinding && !hasInvitedEnough(*invitation))
        return showMessageWarn("inviteNumeber error");
    if (!isBinding && !hasPeerageFor(*invitation))
        return showMessageWarn("invite peerage error");
    player().requestInviteAward(invitationId);
    beginWait();
}

// --- The page

void UiActivityInviteGiftPage::onInit()
{
    bindRichText(description, "txt_desc_desc");
    bindClick("btn_view_invitations", [] { openPanel(kUiActivityInvitedFriendsPanel); });
    bindList(rows, "listItems", [this](UiActivityInviteGiftListItem* row, int index) {
        row->refreshUi(findConfig<InvitationConfig>(invitationIds[index]));
    });
    useRecycler(rows);
    observe(kInvitationsArrived, &UiActivityInviteGiftPage::recvInviteList);
    observeAnswer(kInvitationAwarded, &UiActivityInviteGiftPage::recvInviteAwardResult);
    observeAnswer(kInviteCodeBound, &UiActivityInviteGiftPage::recvInviteCodeInputResult);
}

void UiActivityInviteGiftPage::refreshUi(bool animate)
{
    // The table's ids lie one above the activity types. The player's own id goes into the text as
    // the code to pass on.
    if (const auto* row = findConfig<NewActivityTypeConfig>(kActivityInvitation + 1))
        description->setText(withInviteCode(row->content, player().role.playerId));
    // Replaced before the count is set, as the row callback indexes it.
    invitationIds = listInvitations();
    rows->setCountFromTop(static_cast<int>(invitationIds.size()));
    presentList(animate);
}

void UiActivityInviteGiftPage::recvInviteList()
{
    // Clearing first saves the scroll position that the plain refresh restores.
    clearUi();
    refreshUi(false);
    if (auto* window = findOpenPanel<UiActivityPanel>())
        window->checkActivityTips();
}

void UiActivityInviteGiftPage::recvInviteAwardResult(const S2CCommonAwardResult& result)
{
    // This answer type is shared, and its id tells whose it is; others are ignored.
    if (result.id != kAwardAnswer)
        return;
    if (result.result != 0)
        return showMessageWarn("receive failed");
    // Nothing is marked as received here. The row changes when the new list arrives and
    // recvInviteList runs.
    player().requestInviteList();
    showAwardTips(&result);
}

void UiActivityInviteGiftPage::recvInviteCodeInputResult(const S2CInviteCodeBind& result)
{
    // Reasons run from 1 to 6, so reason 3 shows text 715. A result outside them ends below
    // without a message.
    if (result.result >= 1 && result.result <= kRefusals)
        showMessageWarn(kFirstRefusalText + result.result - 1);
    if (result.result != 0)
        return;
    // Written into the held data at once, so that the redraw below shows the inviter before the
    // requested list has come.
    player().invitation.inviterId = result.inviterId;
    // Copies the whole of the answer's name, so the held field must be at least as long.
    std::ranges::copy(result.inviterName, player().invitation.inviterName);
    player().requestInviteList();
    recvInviteList();
}
