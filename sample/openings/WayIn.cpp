/*
 * Registers openers for the panels a player meets on the way into the game: login, notice,
 * welcome, agreement, first question and dialogue. The login panel is the one that belongs to the
 * login stage; the rest use the default stage. The notice panel has no opener, so what it shows
 * must be stored in the login processor beforehand.
 */
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Ui/DialogPanel/Kinds.h"
#include "Game/Ui/DialogPanel/UiDialogPanel.h"
#include "Game/Ui/GameStartPanel/Kinds.h"
#include "Game/Ui/GameStartPanel/UiGameStartQuestion.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/UiLoginAgreementPanel.h"
#include "Game/Ui/LoginPanel/UiLoginMessageBox.h"
#include "Game/Ui/LoginPanel/UiLoginWelcomePanel.h"
#include "Game/Ui/Screen.h"
#include "sample/openings/Opening.h"

/// The gateway has sent them before the game was entered.
static void keepNotice()
{
    // Fills the first slot and sets the count to 1 together, so that any notices in later slots no
    // longer count. The content colours the one word "capitals".
    LoginProcessor* login = LoginProcessor::sharedLoginProcessor();
    login->notices[0] = { .title = "A new season", .content = "The <color=200,60,40>capitals</> open on Saturday." };
    login->noticeCount = 1;
}

// The login entry closes the logo panel in its prepare step, before the login panel is opened by
// kind.
static const sample::RegisterOpenings kOpenings {
    { .kind = kUiLoginPanel, .stage = kLoginStage, .prepare = [] { closePanel(kUiLogoPanel); } },
    { .kind = kUiLoginNoticePanel, .prepare = keepNotice },
    { .kind = kUiLoginWelcomePanel, .open = [] { openPanel(&UiLoginWelcomePanel::setAccount, "player"); } },
    { .kind = kUiLoginMessageBox, .open = [] { openPanel(&UiLoginMessageBox::showMessageIndex, 1); } },
    { .kind = kUiLoginAgreementPanel,
        .open = [] { openPanel(&UiLoginAgreementPanel::showType, UiLoginAgreementPanel::kAgeRating); } },
    { .kind = kUiGameStartQuestion, .open = [] { openPanel(&UiGameStartQuestion::showBeiginQuestion); } },
    { .kind = kUiDialogPanel, .open = [] { openPanel(&UiDialogPanel::setDialogType, 1); } },
};
