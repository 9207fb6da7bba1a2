/*
 * Two panels show up to three awards each and note the player's reaction in the local settings.
 * The comment panel takes its awards from the activity table, claims them through claimStep and
 * closes when the award arrives. The group panel takes its awards from GameOptions, and its close
 * button first asks whether to remind the player again.
 */
#include "Game/Ui/ActivityPanel/CommunityPanels.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/CommunityGroup.h"
#include "Game/Ui/Common/Boxes/UiMessageBoxPanel.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/MainPanel/UiMainPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/store/Settings.h"

static const RegisterUi<UiActivityCommentPanel> kCommentRegistration(kUiActivityCommentPanel);
static const RegisterUi<UiActivityQQPanel> kGroupRegistration(kUiActivityQQPanel);

static constexpr int kRemindText = 740;
static constexpr int kNeedText = 1094;
static constexpr int kNoNeedText = 1095;
static constexpr const char* kCommentKey = "GOTO_COMMENT";
static constexpr int kCommentSettled = 2; // after 0, never asked, and 1, asked once

void CommunityAwardPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene, .delayNewGuide = true, .sheets = { "ui/activity/activity2.plist" } });
}

void CommunityAwardPanel::bindMembers() { bindParts(awards, "award%d"); }

// --- The comment

static void countCommentAnswer()
{
    // Counts 0 to 1 to 2 and then stops. Any other stored value is left alone.
    if (const int answers = engine::settings::getInt(kCommentKey); answers >= 0 && answers < kCommentSettled)
        engine::settings::setInt(kCommentKey, answers + 1);
}

void UiActivityCommentPanel::bindMembers()
{
    CommunityAwardPanel::bindMembers();
    bindClick("btn_comment", [this] { comment(); });
    bindClick("btn_close", [] {
        countCommentAnswer();
        popPanel();
    });
    const std::vector<const NewActivityConfig*> steps = allSteps(kActivityComment);
    // The last step supplies both the id to claim and the awards shown. Without steps the id is 0,
    // and the cells stay as they are.
    activityId = steps.empty() ? 0 : steps.back()->id;
    for (int cell = 0; !steps.empty() && cell < std::ssize(awards); ++cell)
        showAward(awards[cell], awardOf(*steps.back(), cell));
}

void UiActivityCommentPanel::onShow()
{
    observeAnswer(kActivityAwarded, &UiActivityCommentPanel::newActivityAwardReceive);
}

void UiActivityCommentPanel::comment() const
{
    // Counted even when there is nothing to claim. The panel stays open here;
    // newActivityAwardReceive closes it.
    countCommentAnswer();
    if (activityId != 0)
        claimStep(activityId);
}

void UiActivityCommentPanel::newActivityAwardReceive(const S2CCommonAwardResult* result)
{
    // Settles the matter at once, even if the count stood at 1.
    engine::settings::setInt(kCommentKey, kCommentSettled);
    popPanel(); // first: a new hero's card would be on top of the stack
    showAwardTips(result);
}

// --- The group

static void leaveGroupPanel(UiMessageBoxPanel*, int event)
{
    if (event == kMessageBoxCancel) {
        // Keeps the version and not a mere flag, so the stored answer no longer matches once
        // QQGropVersion changes.
        engine::settings::setInt("QQAWARD_GET_VERSION", GameOptions::GetInst()->QQGropVersion);
        if (auto* main = UiManager::getInstance()->getUi<UiMainPanel>(kUiMainPanel))
            main->showQQAward(false);
    }
    // popPanel takes whatever is on top, so without this check it could close an unrelated panel.
    if (UiManager::getInstance()->getTopUiKindInStack() == kUiActivityQQPanel) // the box may have outlasted it
        popPanel();
}

static void askWhetherToRemind()
{
    // The close button only opens this box; leaveGroupPanel closes the panel after an answer.
    // Cancel stands for "no need", the one answer that is stored.
    if (UiMessageBoxPanel* box = showMessageBox(1, kRemindText, nullptr, leaveGroupPanel)) {
        box->setOKBtnText(gameText(kNeedText).c_str());
        box->setCancelBtnText(gameText(kNoNeedText).c_str());
    }
}

void UiActivityQQPanel::bindMembers()
{
    CommunityAwardPanel::bindMembers();
    bindClick("btn_qq", joinCommunityGroup);
    bindClick("btn_close", askWhetherToRemind);
    const GameOptions* options = GameOptions::GetInst();
    for (size_t cell = 0; cell < awards.size(); ++cell)
        if (options->awardtype[cell] > 0)
            awards[cell]->setAward(options->awardtype[cell], options->awardparam[cell], options->awardcount[cell]);
}

void UiActivityQQPanel::onShow()
{
    // Written on every showing, whatever the player answers later; the answer has a key of its
    // own.
    engine::settings::setInt("QQAWARD_OPENPANEL_VERSION", GameOptions::GetInst()->QQGropVersion);
}
