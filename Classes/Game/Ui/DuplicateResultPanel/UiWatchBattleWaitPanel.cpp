/*
 * Shows the two opponents of the coming battle and counts down to its start. The data come from
 * battle().preparationLayout: refresh paints all of it, and the second tick rewrites only the
 * time. The panel ends in one of three ways: the player goes back, the server cancels, or a
 * message says that the preparation is entered. The first two go through leave, which also leads
 * out of the battle stage if the player is still there; the last merely closes the panel.
 */
#include "Game/Ui/DuplicateResultPanel/UiWatchBattleWaitPanel.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/StageMessages.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiWatchBattleWaitPanel> kRegistration(kUiWatchBattleWaitPanel);

void UiWatchBattleWaitPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiWatchBattleWaitPanel::bindMembers()
{
    bindClick("btn_back", [this] {
        // The server is told only when the player himself gives up; a cancellation comes in as a
        // message and needs no such request.
        battle().requestCaptureWatcherLeavePreparation();
        leave();
    });
    bind(txtCountDown, "txt_count_down");
    bindPart(operate, "node_operate", kWatchButtonsLayout);
    // Puts the shared button layout on frame 0, the one with the back button alone, as there is
    // nothing to continue to from here.
    showOperateBack();
}

void UiWatchBattleWaitPanel::onShow()
{
    observe(kSecondTick, &UiWatchBattleWaitPanel::refreshTimer);
    observe(kNormalPanelsClosed, &onRecvUiCloseNormalPanels);
    observe(kPreparationCancelled, &UiWatchBattleWaitPanel::onRecvCountryPrepareCancel);
    observe({ kPreparedToWatch, kPreparedToProtect }, &UiWatchBattleWaitPanel::onRecvEnterPreparationBattle);
}

void UiWatchBattleWaitPanel::refresh()
{
    static constexpr struct {
        const char *name, *fighting, *title, *head;
    } kSides[] = {
        { "txt_left_name", "txt_number_fighting_left", "txt_left_official_title", "img_head_left" },
        { "txt_right_name", "txt_number_fighting_right", "txt_right_official_title", "img_head_right" },
    };
    const S2CPreparationLayout& next = battle().preparationLayout;
    for (int side = 0; side < 2; ++side) {
        const auto& [name, fighting, title, head] = kSides[side];
        setText(getWidget<engine::Text>(name), next.names[side]);
        setText(getWidget<engine::Text>(fighting), next.fightings[side]);
        setText(getWidget<engine::Text>(title), nations().getOfficialName(next.officialTypes[side]));
        showFile(getWidget<engine::ImageView>(head), HelperUtils::getPlayerPortraitH(next.portraits[side]));
    }
    refreshTimer();
    // The same panel serves a fighter and a watcher: the title to fight shows only if the layout's
    // playerId is the player's own.
    const bool fights = next.playerId == player().role.playerId;
    getWidget("fnt_title_wat_fight")->setVisible(fights);
    getWidget("fnt_title_wat_watch")->setVisible(!fights);
}

void UiWatchBattleWaitPanel::refreshTimer()
{
    // A start at 1200 and a server time of 1170 give 30 seconds. Reaching zero does not close the
    // panel; that waits for the messages observed in onShow.
    const int start = std::max(battle().preparationLayout.startTime, 0);
    setText(txtCountDown, TimeUtils::formatTime(start - serverNow()));
}

void UiWatchBattleWaitPanel::showOperateBack() { operate->gotoFrameAndPause(0); }

// Only sends the request; it changes no stage and does not close this panel itself.
void UiWatchBattleWaitPanel::onRecvUiCloseNormalPanels() { battle().requestCaptureWatcherLeavePreparation(); }

void UiWatchBattleWaitPanel::onRecvCountryPrepareCancel()
{
    getWidget("nod_countdown_bg")->setVisible(false);
    leave();
}

void UiWatchBattleWaitPanel::leave()
{
    // Loading a map is needed only from the battle stage. Elsewhere the player is already out of
    // the battle, so closing is enough.
    if (GameManager::getInstance()->getcurrStage() == kBattleStage)
        leaveBattleForMap(isWatchingCapture() ? MapPanels::Restored : MapPanels::Closed);
    else
        close();
}
