/*
 * Holds the headers of one mail list and passes opened mails on to the listeners. Requests go out
 * as plain words or fixed records, and the handlers in kIncoming change the list when the server
 * answers. The full text and attachments of a mail are not stored here: they travel with
 * kMailRead.
 */
#include "Game/Protocol/MailProcessor.h"

#include "Game/Runtime/PlatformUtils.h"
#include "Game/Runtime/Post.h"

const Incoming<MailProcessor> MailProcessor::kIncoming[] = {
    { 66, &MailProcessor::processMailList },
    { 67, &MailProcessor::processReadMail },
    { 68, &MailProcessor::processRemoveMails },
};

MailProcessor* MailProcessor::sharedMailProcessor() { return shared(); }

int MailProcessor::init()
{
    clear();
    registerIncoming(kIncoming);
    // clear() just takes the handlers away, so the old mails must be dropped here.
    mails.clear();
    return 1;
}

void MailProcessor::clear() { unregisterIncoming(kIncoming); }

void MailProcessor::requestMailList(int kind) { sendWords(55, kind); }

void MailProcessor::requestReadMail(int mailId) { sendWords(56, mailId); }

void MailProcessor::requestReceiveMail(int mailId) { sendWords(57, mailId); }

void MailProcessor::requestReceiveAllMails(int kind) { sendWords(59, kind); }

void MailProcessor::requestDeleteMails(int kind, std::vector<int> mailIds)
{
    // Slots without a mail stay 0. Ids past kMaxMails are left out: of 120 ids the first 100 are
    // sent.
    RequestDeleteMails request { .kind = kind, .mailIds = {} };
    for (size_t i = 0; i < std::min<size_t>(mailIds.size(), kMaxMails); ++i)
        request.mailIds[i] = mailIds[i];
    sendRecord(request);
}

static void sendGroupMail(int id, const std::string& title, const std::string& content)
{
    RequestSendGroupMail request { .id = id };
    setFieldTerminated(request.title, title);
    setFieldTerminated(request.content, content);
    sendRecord(request);
}

void MailProcessor::requestSendCampMail(const std::string& title, const std::string& content)
{
    sendGroupMail(60, title, content);
}

void MailProcessor::requestSendGuildMail(const std::string& title, const std::string& content)
{
    sendGroupMail(398, title, content);
}

// The report begins at byte 616 of the mail: 104 bytes of header and then 512 of content. The
// result points into the mail and lives no longer than it does. The kind is not checked, so the
// caller must choose the getter that fits it.
template <class Report> static Report* reportIn(MailItem* mail)
{
    return mail ? reinterpret_cast<Report*>(reinterpret_cast<char*>(mail) + kMailReportOffset) : nullptr;
}

MailDetailCapture* MailProcessor::getMailDetailCapture(MailItem* mail) { return reportIn<MailDetailCapture>(mail); }

MailDetailGather* MailProcessor::getMailDetailGather(MailItem* mail) { return reportIn<MailDetailGather>(mail); }

void MailProcessor::processMailList(unsigned, const void* record, unsigned length)
{
    if (!mails.replace(record, length))
        return;
    PlatformUtils::clearHeartBeatAction();
    post(kMailListChanged);
}

void MailProcessor::processReadMail(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CReadMail>(record, length);
    if (!arrived)
        return;
    // The list has no room for the content, so just the state is taken over. A mail that is not in
    // the list is still posted.
    for (MailBase& mail : mails)
        if (mail.mailId == arrived->mail.mailId)
            mail.mailState = arrived->mail.mailState;
    post(kMailRead, &arrived->mail);
}

void MailProcessor::processRemoveMails(unsigned, const void* record, unsigned length)
{
    const auto* removed = readRecord<S2CRemoveMails>(record, length);
    if (!removed)
        return;
    // The record has no count, so all its id slots are searched. A mail goes only if both its kind
    // and its id match.
    mails.removeIf([removed](const MailBase& mail) {
        const int32_t mailId = mail.mailId;
        return mail.kind == removed->kind
            && std::find(std::begin(removed->mailIds), std::end(removed->mailIds), mailId)
            != std::end(removed->mailIds);
    });
    post(kMailListChanged);
}
