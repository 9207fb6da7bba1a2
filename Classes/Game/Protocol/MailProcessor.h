/*
 * Declares the mailbox, which asks the server for mails and keeps their headers for the screens.
 * The lists and answers come in through the private handlers, which report changes as messages, so
 * a caller sends a request and then waits for the message.
 */
#pragma once

#include "Game/Protocol/EntryList.h"
#include "Game/Protocol/MailRecords.h"

#include <string>

/// The mailbox: the mails of one kind at a time.
class MailProcessor : public SharedProcessor<MailProcessor> {
public:
    static MailProcessor* sharedMailProcessor();

    virtual int init();
    // Stops the handlers but leaves the mails in place.
    void clear();

    void requestMailList(int kind);
    void requestReadMail(int mailId);
    /// Takes the attachments.
    void requestReceiveMail(int mailId);
    void requestReceiveAllMails(int kind);
    void requestDeleteMails(int kind, std::vector<int> mailIds);
    void requestSendCampMail(const std::string& title, const std::string& content);
    void requestSendGuildMail(const std::string& title, const std::string& content);

    MailBase* getMailBaseById(int mailId) { return mails.getById(mailId); }
    // Points into the given mail, and is null for a null mail.
    static MailDetailCapture* getMailDetailCapture(MailItem* mail);
    static MailDetailGather* getMailDetailGather(MailItem* mail);

    EntryList<MailBase, kMaxMails> mails;

private:
    void processMailList(unsigned, const void*, unsigned);
    void processReadMail(unsigned, const void*, unsigned);
    void processRemoveMails(unsigned, const void*, unsigned);

    static const Incoming<MailProcessor> kIncoming[];
};
