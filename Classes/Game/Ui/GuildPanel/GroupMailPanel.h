#pragma once

#include "Game/Framework/UiTemplate.h"

/// What the composers of a mail to the whole guild and to the whole nation share.
class GroupMailPanel : public UiTemplate {
protected:
    /// The player's counter of the mails that he has sent today.
    explicit GroupMailPanel(int counter)
        : sentCounter(counter)
    {
    }
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override { refreshMailStatus(); }

    virtual int getMaxSendNum() const = 0;
    /// Tells the player why not.
    virtual bool maySend() const = 0;
    virtual void requestSend(const std::string& title, const std::string& content) = 0;
    int getMailsLeft() const;

    engine::EditBox* editContent = nullptr;

private:
    void refreshMailStatus();
    void checkAndSend();
    void sendMail(const std::string& title, const std::string& content);
    void onSendMailResult(const int& sentMails);

    const int sentCounter;
    engine::EditBox* editTitle = nullptr;
};
