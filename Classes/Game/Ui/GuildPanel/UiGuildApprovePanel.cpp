/*
 * Lists the players who ask to join and sends the decision on each. The rows read the processor's
 * applicants and send a player's id; no row is removed here. Instead, the answer to a decision
 * asks for the whole list again, and its arrival updates rows and numbers together.
 */
#include "Game/Ui/GuildPanel/UiGuildApprovePanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildApprovePanel> kRegistration(kUiGuildApprovePanel);

static void askForApplicants()
{
    // Each request opens its own wait, both on showing the panel and after a decision.
    beginWait();
    guild().requestApplyList();
}

void UiGuildApproveListItem::onInit()
{
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bind(imgHead, "img_head");
    bind(fntFighting, "fnt_fighting");
    bindTouchArea("btn_refused", [this] { decide(false); }, kClickSound);
    bindTouchArea("btn_approve", [this] { decide(true); }, kClickSound);
    autoToRootSize();
}

void UiGuildApproveListItem::refreshUi(int index)
{
    const GuildApplicantEntry* applicant = guild().applicants.getByIndex(index);
    // The row then keeps its old texts and its old id.
    if (!applicant)
        return;
    // The id is kept and not the index, since a new list may put another player at the same index.
    applicantId = applicant->playerId;
    setText(txtName, applicant->name);
    setText(txtLevel, applicant->level);
    setText(fntFighting, applicant->fighting);
    showPortrait(imgHead, applicant->portrait);
}

void UiGuildApproveListItem::decide(bool isApproved) const
{
    // Still -1 while no applicant has been shown in this row, so a tap sends nothing.
    if (applicantId == -1)
        return;
    beginWait();
    if (isApproved)
        guild().requestApplyApprove(applicantId);
    else
        guild().requestApplyRefuse(applicantId);
}

void UiGuildApprovePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiGuildApprovePanel::bindMembers()
{
    bindClose();
    bind(txtMembers, "txt_guild_members");
    bind(txtApplicants, "txt_approve_num");
    bindList(rows, "list_view", [](UiGuildApproveListItem* row, int index) { row->refreshUi(index); },
        { .gradual = true, .emptyNote = "node_blank_page" });
    HelperUtils::enableListViewScrollBar(rows->getListView());
}

void UiGuildApprovePanel::onShow()
{
    // Both observers are in place before the first request.
    observeAnswer(kGuildApplicantsArrived, &UiGuildApprovePanel::onRecvApplyList);
    observe({ kGuildApplyRefused, kGuildApplyApproved }, askForApplicants); // whatever the result was
    askForApplicants();
}

void UiGuildApprovePanel::onRecvApplyList()
{
    rows->setCount(guild().applicants.getCount());
    // The member count comes from the guild's info, which this panel does not request itself; it
    // shows what is stored when the applicants arrive, such as "12/30".
    setText(txtMembers, formatted("%d/%d", guild().info.memberCount, guild().info.memberLimit));
    setText(txtApplicants, guild().applicants.getCount());
}
