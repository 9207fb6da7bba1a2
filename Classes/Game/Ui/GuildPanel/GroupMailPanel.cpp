/*
 * Takes a title and a content for a group mail, checks them and hands them to a derived panel
 * through requestSend. The derived class also supplies the limit and the permission to send. The
 * server's answer raises the player's counter of sent mails and closes the panel.
 */
#include "Game/Ui/GuildPanel/GroupMailPanel.h"

#include "Game/Protocol/MailRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TextRegexManager.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static constexpr int kNoTitleText = 232;
static constexpr int kEmojiText = 1299, kEmptyText = 1300, kNothingLeftText = 1301;

/// What the filter leaves of a box's text. Where that is nothing, it empties the box and says so.
static std::string takeFiltered(engine::EditBox* box)
{
    std::string text = TextRegexManager::sharedTextRegexManager()->trimText(box->getString().c_str());
    if (text.empty()) {
        setText(box, "");
        // The warning is given here, so callers just stop when they get an empty text.
        showMessageWarn(kNothingLeftText);
    }
    return text;
}

void GroupMailPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void GroupMailPanel::bindMembers()
{
    bindClose();
    bindClick("btn_send", [this] { checkAndSend(); });
    bindClick("layout_bg", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    bindEditBox(editTitle, "edit_mail_title");
    bindEditBox(editContent, "edit_mail_content");
}

void GroupMailPanel::onShow() { observeAnswer(kGroupMailSent, &GroupMailPanel::onSendMailResult); }

int GroupMailPanel::getMailsLeft() const
{
    // The difference is taken in 64 bits so that it cannot overflow, and the clamp hides a counter
    // above the limit: 10 allowed and 12 sent gives 0 left, not -2.
    return static_cast<int>(
        std::clamp<int64_t>(int64_t { getMaxSendNum() } - player().getCounter(sentCounter), 0, INT32_MAX));
}

void GroupMailPanel::refreshMailStatus()
{
    // Shows what is left, not what was sent: 3 of 10 sent reads 7/10.
    setText(getWidget<engine::Text>("txt_mail_send_info"), formatted("%d/%d", getMailsLeft(), getMaxSendNum()));
}

void GroupMailPanel::checkAndSend()
{
    if (!maySend())
        return;
    // Checked on the raw text, so an untouched box gets its own warning, apart from the one for
    // text that the filter removes.
    if (editTitle->getString().empty() || editContent->getString().empty())
        return showMessageWarn(kEmptyText);
    if (HelperUtils::isHaveEmojFace(editTitle->getString()) || HelperUtils::isHaveEmojFace(editContent->getString()))
        return showMessageWarn(kEmojiText);
    const std::string title = takeFiltered(editTitle);
    // The content is filtered only if something is left of the title. Otherwise it counts as empty
    // too, so a single warning appears and the content box keeps its text.
    const std::string content = title.empty() ? "" : takeFiltered(editContent);
    if (content.empty())
        return;
    // The wait begins after the last check, so no early return leaves the panel waiting.
    beginWait();
    sendMail(title, content);
}

void GroupMailPanel::sendMail(const std::string& title, const std::string& content)
{
    // Repeats the test for callers that skip checkAndSend; the same message covers a missing title
    // and missing content.
    if (title.empty() || content.empty())
        showMessageWarn(kNoTitleText);
    else
        requestSend(title, content);
}

void GroupMailPanel::onSendMailResult(const int& sentMails)
{
    // The answer holds the number of mails just sent, not a total, so it is added. With a limit of
    // 10, a counter of 3 and an answer of 2, getMailsLeft then gives 5.
    player().attributes.counters[sentCounter] += sentMails;
    close();
}
