/*
 * Shows one mail as a list row, looked up by id in the shared MailProcessor. updateInfo has to
 * come before setMailStyle, which uses the id stored there. If the mail isn't found, the texts
 * stay as they were. Selection, edit mode and tick are mere looks that the owner switches.
 */
#include "Game/Ui/MailPanel/UiMailItem.h"

#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/MailProcessor.h"
#include "Game/Ui/MailPanel/MailRules.h"
#include "Game/Ui/Screen.h"

static constexpr int kNormalFrame = 5;
static constexpr int kEditFrame = 10;

static constexpr const char* kIcons[] = { "mail/YJ_Img_System.png", "mail/YJ_Img_Guild.png", "mail/YJ_Img_Battle.png",
    "mail/YJ_Img_Res.png", "mail/YJ_Img_System.png" }; // by kind
static constexpr const char* kOpenedIcon = "mail/YJ_Img_System_open.png";

// Looked up at each use, so the row holds no pointer to a mail that may since be gone.
static const MailBase* findMail(int id) { return MailProcessor::sharedMailProcessor()->getMailBaseById(id); }

/// Players write titles too, so the only markup is our own.
static std::string titleMarkup(const MailBase& mail)
{
    // Stripping comes before our colours are added; afterwards it would remove them too.
    const std::string title = withoutMarkup(engine::fieldText(mail.title));
    if (mail.kind != kBattleMail)
        return title;
    const auto [head, result, color] = splitBattleTitle(title);
    // Only a won or lost title has a colour; any other stays plain.
    return color
        ? formatted("<color=251,253,255>%s</><color=%d, %d, %d>%s</>", head, color->r, color->g, color->b, result)
        : title;
}

void UiMailItem::onInit()
{
    bind(checkSelect, "checkbox_select");
    bind(imgIcon, "img_icon_mail_type");
    bind(imgUnhandled, "img_read");
    bind(imgSelected, "img_bg_selected");
    bindRichText(txtTitle, "txt_title");
    bind(txtDate, "txt_date");
    // The callback is read at the tap, so it may be set after onInit.
    setTapAction([this] { callCopy(onClick, this); }, kClickSound);
}

void UiMailItem::updateInfo(int id)
{
    mailId = id;
    const MailBase* mail = findMail(id);
    if (!mail)
        return;
    const std::string sent = TimeUtils::fomartDateTimeString(mail->sendTime);
    // Keeps what stands before the first space, the date; without a space the whole text stays.
    setText(txtDate, sent.substr(0, sent.find(' ')));
    txtTitle->setText(titleMarkup(*mail));
    imgUnhandled->setVisible(mail->mailState == kMailUnhandled);
}

void UiMailItem::setMailStyle(int kind)
{
    const MailBase* mail = findMail(mailId);
    // Only system mails change their icon once handled; a mail not found gets the icon of its
    // kind.
    const bool isOpened = kind == kSystemMail && mail && mail->mailState == kMailHandled;
    showFrame(imgIcon, isOpened ? kOpenedIcon : PictureTable(kIcons)[kind]);
}

void UiMailItem::setSelected(bool isSelected) { imgSelected->setVisible(isSelected); }

void UiMailItem::setEditStatus(bool isEditing)
{
    gotoFrameAndPause(isEditing ? kEditFrame : kNormalFrame);
    // Must follow the frame change, so that the layout is worked out for the new frame.
    engine::layOut(this);
}

/// The tick is the box's enabled look; the row takes the touch.
void UiMailItem::setChecked(bool isChecked) { checkSelect->setEnabled(isChecked); }
