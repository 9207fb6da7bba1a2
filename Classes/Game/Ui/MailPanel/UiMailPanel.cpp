/*
 * Runs the mailbox window as a chain of requests and answers. Choosing a tab asks for the mails of
 * that kind; the list answer sorts the shared mailbox, selects its first mail and asks to read it;
 * the read answer fills the letter or one of the two report pages. currentKind, selectedMailId and
 * openedMail carry the state between these steps, and a read answer is dropped when the selection
 * has moved on meanwhile. In edit mode a click on a row ticks it instead, and the ticked ids
 * gather in checkedMailIds until they are deleted or edit mode changes.
 */
#include "Game/Ui/MailPanel/UiMailPanel.h"

#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/MailProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/MailPanel/Kinds.h"
#include "Game/Ui/MailPanel/MailReports.h"
#include "Game/Ui/MailPanel/MailRules.h"
#include "Game/Ui/MailPanel/UiMailItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiMailPanel> kRegistration(kUiMailPanel);

static constexpr int kTakenText = 621;
static constexpr int kTakeFirstText = 1000;
static constexpr int kTakeFailedFormat = 87;
static constexpr float kLineSpace = 5;

static MailProcessor& mailbox() { return *MailProcessor::sharedMailProcessor(); }

static void askForList(int kind)
{
    beginWait();
    mailbox().requestMailList(kind);
}

void UiMailPanel::bindMembers()
{
    bindClose();
    bindTabs(tabs, { "btn_tab_system", "btn_tab_country", "btn_tab_battle", "btn_tab_resource", "btn_tab_gm" },
        [this](int kind) { onClickedTab(kind); });
    bindAll(unreadMarks, { "img_tips_system", "img_tips_guild", "img_tips_battle", "img_tips_resource" });
    bindMailList();
    bindLetter();
    bindPart(fightingPage, "mail_capture_page");
    bindPart(resourcePage, "mail_gather_page");

    // onClickedTab returns early for the kind that is already current, so -1 is needed here to let
    // the first tab through. The calls below draw rows, boxes and pages and must stay after all
    // the binding.
    currentKind = selectedMailId = -1;
    setEditStatus(false);
    onClickedTab(kSystemMail);
}

void UiMailPanel::bindMailList()
{
    bind(nodeLeft, "node_left");
    nodeLeft->setVisible(false);
    // A row's index is a position in the shared mailbox as updateInfo has sorted it. An index
    // without a mail leaves the row as it is.
    const auto fill = [this](UiMailItem* row, int index) {
        if (const MailBase* mail = mailbox().mails.getByIndex(index))
            updateMailItem(row, mail->mailId);
    };
    bindList(rows, "listview_title", fill, { .gradual = true, .emptyNote = "node_blank_page" });
    bindClick(btnReceiveAll, "btn_receive_all", [this] {
        beginWait();
        mailbox().requestReceiveAllMails(currentKind);
    });
    bindClick(btnDelete, "btn_delete_mail", [this] { deleteSelected(); });
    bindClick(btnManage, "btn_manage_mails", [this] { setEditStatus(true); });
    bindClick(btnCancelManage, "btn_cancel_manage_mails", [this] { setEditStatus(false); });
    bindClick("btn_delete_selected", [this] { deleteChecked(); });
    bindCheckBox(checkSelectAll, "checkbox_select_all", [this](bool isTicked) { checkAll(isTicked); }, kClickSound);
    // A click here does not tick the box by itself, so the opposite of its present state is passed
    // on and checkAll sets the box to match.
    bindClick("layout_checkbox_select_all", [this] { checkAll(!checkSelectAll->isSelected()); });
}

void UiMailPanel::bindLetter()
{
    bind(letterPage, "mail_nomal_page");
    bindAll(headers, { "img_mail_bg_system", "img_mail_bg_guild" });
    bind(txtTitle, "txt_mail_title");
    bind(txtSender, "txt_sender");
    bind(txtTime, "txt_mail_time");
    bind(txtExpire, "txt_mail_expire");
    bind(scrollContent, "scrollview_content");
    scrollContent->setScrollBarEnabled(false);
    bindRichText(txtContent, "txt_content", true);
    txtContent->setSizeMode(engine::RichText::SizeMode::FixedWidth);
    txtContent->setVerticalSpace(kLineSpace);
    bind(nodeAttachments, "node_attachments");
    bindParts(attachments, "node_rewarditem_%d");
    bindAll(takenCovers, "reward_gray_%d");
    bindClick(btnTake, "btn_handle", [this] { takeSelected(); });
    bindClick(btnTaken, "btn_handle_received", [] { });
    setAllVisible(attachments, false);
    setAllVisible({ btnTake, btnTaken }, false);
}

void UiMailPanel::onShow()
{
    observeAnswer(kMailListChanged, &UiMailPanel::onRecieveMailList);
    observeAnswer(kMailReceived, &UiMailPanel::onRecieveMailReward);
    observeAnswer(kMailRead, &UiMailPanel::onRecieveMailRead);
    observe(kContentTipsChanged, &UiMailPanel::onReceiveContentTips);
    observe(kReconnected, [this] { askForList(currentKind); }); // an answer may have gone with the line
    if (selectedMailId < 0) // else he reads one
        askForList(currentKind);
    // The observer above hears only later changes, so the marks are drawn once from what is known
    // now.
    onReceiveContentTips();
}

void UiMailPanel::onReceiveContentTips()
{
    // The loop runs over the four marks, not the five tabs: the fifth tab has none.
    for (size_t kind = 0; kind < unreadMarks.size(); ++kind)
        unreadMarks[kind]->setVisible(player().contentTips.unreadMails[kind] != 0);
}

// --- The list

void UiMailPanel::onClickedTab(int kind)
{
    // This method is public and may be called before anything is bound. The tab already shown is
    // not asked for again.
    if (!getRootNode() || kind == currentKind)
        return;
    checkAll(false); // draws the rows, which are still the other tab's
    currentKind = kind;
    tabs->select(kind);
    showOneOf(headers, kind);
    // The old mail must not stay on the right while the new list is on its way. updateInfo shows a
    // page again once there is a mail to select.
    hideAllPage();
    askForList(kind);
}

void UiMailPanel::onRecieveMailList()
{
    setVisible(true); // show() would ask for the list again, without end
    updateInfo();
    triggerNewGuide();
}

void UiMailPanel::updateInfo()
{
    auto& mails = mailbox().mails;
    // Three keys are compared in turn: the state, then the newer mail first, then the id, which
    // settles equal times. Mails with (state 1, time 90), (state 0, time 50) and (state 0, time
    // 70) come out with the times 70, 50, 90. The shared container itself is sorted, because the
    // rows look their mails up there by index.
    sortBy(
        mails, [](const MailBase& mail) { return std::tuple(mail.mailState, descending(mail.sendTime), mail.mailId); });
    const bool hasMail = mails.getCount() > 0;
    // Set before the rows are drawn, since updateMailItem compares each id with it. A new list
    // thus always moves the selection to its first mail.
    selectedMailId = hasMail ? mails.begin()->mailId : -1;
    rows->setCount(mails.getCount());
    nodeLeft->setVisible(hasMail);
    btnReceiveAll->setVisible(
        std::ranges::any_of(mails, [](const MailBase& mail) { return mail.mailState == kMailUnhandled; }));
    btnDelete->setVisible(hasMail && !editMode);
    if (!hasMail)
        return hideAllPage();
    selectMail(selectedMailId);
    // Shows the page of this kind ahead of the read answer, which then fills it.
    showPage(currentKind);
}

void UiMailPanel::updateMailItem(UiMailItem* row, int mailId)
{
    row->updateInfo(mailId);
    // The id is asked of the clicked row, not captured, so the handler stays right when the row is
    // filled with another mail.
    row->setClickedEvent([this](UiMailItem* clicked) { onClickedMail(clicked->getMailId()); });
    row->setSelected(mailId == selectedMailId);
    row->setEditStatus(editMode);
    row->setChecked(std::ranges::count(checkedMailIds, mailId) > 0);
    row->setMailStyle(currentKind);
}

void UiMailPanel::onClickedMail(int mailId)
{
    if (!editMode)
        return selectMail(mailId);
    // erase tells how many it removed; 0 means that the mail was not ticked yet, so it is added.
    // With 4 and 7 ticked, a click on 7 leaves 4, and a second click ticks 7 again.
    if (std::erase(checkedMailIds, mailId) == 0)
        checkedMailIds.push_back(mailId);
    rows->refreshRows();
}

// --- The selected mail

void UiMailPanel::selectMail(int mailId)
{
    if (!getRootNode())
        return;
    // Must be set before the request goes out: onRecieveMailRead accepts only the answer for this
    // id.
    selectedMailId = mailId;
    rows->refreshRows();
    beginWait();
    mailbox().requestReadMail(mailId);
}

void UiMailPanel::onRecieveMailRead(const MailItem& mail)
{
    if (mail.mailId != selectedMailId) // the player chose another while this answer travelled
        return;
    // A copy that outlasts the answer. The report pages get its address, and deleteSelected and
    // onRecieveMailReward later read the attachments from it.
    openedMail = mail;
    rows->refreshRows();
    showPage(mail.kind);
    if (mail.kind == kBattleMail)
        fightingPage->updatePage(&openedMail);
    else if (mail.kind == kResourceMail)
        resourcePage->updatePage(&openedMail);
    else
        showLetter();
}

void UiMailPanel::showPage(int kind)
{
    fightingPage->setVisible(kind == kBattleMail);
    resourcePage->setVisible(kind == kResourceMail);
    letterPage->setVisible(kind != kBattleMail && kind != kResourceMail);
}

void UiMailPanel::hideAllPage()
{
    fightingPage->hide();
    resourcePage->hide();
    letterPage->setVisible(false);
}

void UiMailPanel::showLetter()
{
    const MailItem& mail = openedMail;
    setText(txtTitle, mail.title);
    setText(txtSender, mail.sender);
    setText(txtTime, TimeUtils::fomartDateTimeString(mail.sendTime));
    setText(txtExpire, expiryText(mail));

    txtContent->setText(std::string(engine::fieldText(mail.content)));
    // The text must be set before this line, because its laid-out height becomes the height of the
    // scrolled area. That height is then read back from the view to place the text near its top.
    scrollContent->setInnerContainerSize(
        { scrollContent->getInnerContainerSize().width, txtContent->getContentSize().height });
    txtContent->setPositionY(scrollContent->getInnerContainerSize().height - kLineSpace);
    scrollContent->jumpToTop();

    for (size_t slot = 0; slot < attachments.size(); ++slot)
        showAward(attachments[slot], { mail.attachType[slot], mail.attachId[slot], mail.attachCount[slot] });
    // A type of 0 or less marks an empty slot; one filled slot is enough to show the whole row.
    nodeAttachments->setVisible(std::ranges::any_of(mail.attachType, [](int type) { return type > 0; }));

    const bool isTaken = mail.mailState == kMailHandled;
    if (isTaken || mail.mailState == kMailUnhandled) {
        btnTake->setVisible(!isTaken);
        btnTaken->setVisible(isTaken);
        setAllVisible(takenCovers, isTaken);
    }
}

void UiMailPanel::takeSelected()
{
    // The id may be -1 or belong to a mail that has left the list. Then nothing is sent and no
    // wait begins.
    if (!mailbox().getMailBaseById(selectedMailId))
        return;
    beginWait();
    mailbox().requestReceiveMail(selectedMailId);
}

void UiMailPanel::onRecieveMailReward(const S2CCommonAwardResult& answer)
{
    if (answer.result != 0)
        return showMessageWarnFormat(kTakeFailedFormat, answer.result);
    // The answer is read for its result code alone; what to show comes from the opened mail.
    if (const auto taken = attachmentsOf(openedMail); !taken.empty())
        showAwardTips(static_cast<int>(taken.size()), taken.data());
    else
        showMessageWarn(kTakenText);
    // The list is fetched anew because the mail's state has changed. Its answer leads to
    // updateInfo, which selects the first mail.
    mailbox().requestMailList(currentKind);
}

// --- Deleting

void UiMailPanel::deleteSelected()
{
    const MailBase* mail = mailbox().getMailBaseById(selectedMailId);
    if (!mail)
        return;
    // Until a mail has been read, nobody knows what it holds.
    const bool mayHoldSomething = openedMail.mailId != selectedMailId || !attachmentsOf(openedMail).empty();
    // A mail in another state goes at once. An unhandled one goes only when it is the opened mail
    // and that has no attachments.
    if (mail->mailState == kMailUnhandled && mayHoldSomething)
        return showMessageWarn(kTakeFirstText);
    beginWait();
    mailbox().requestDeleteMails(currentKind, { selectedMailId });
}

void UiMailPanel::deleteChecked()
{
    if (!checkedMailIds.empty()) {
        beginWait();
        mailbox().requestDeleteMails(currentKind, checkedMailIds);
    }
    // Comes after the request, because it empties checkedMailIds. With nothing ticked it still
    // leaves edit mode.
    setEditStatus(false);
}

void UiMailPanel::setEditStatus(bool isEditing)
{
    editMode = isEditing;
    setAllVisible({ btnCancelManage, checkSelectAll }, editMode);
    btnManage->setVisible(!editMode);
    btnDelete->setVisible(!editMode && mailbox().mails.getCount() > 0);
    // Drops the ticks on entering and on leaving, and redraws the rows, which read editMode; so
    // the flag is set first.
    checkAll(false);
}

void UiMailPanel::checkAll(bool isTicked)
{
    checkSelectAll->setSelected(isTicked);
    isTicked ? selectAllMails() : unSelectAllMails();
}

void UiMailPanel::selectAllMails()
{
    // Cleared first, or a mail that was ticked by hand would stand in the list twice.
    checkedMailIds.clear();
    for (const MailBase& mail : mailbox().mails)
        checkedMailIds.push_back(mail.mailId);
    rows->refreshRows();
}

void UiMailPanel::unSelectAllMails()
{
    checkedMailIds.clear();
    rows->refreshRows();
}
