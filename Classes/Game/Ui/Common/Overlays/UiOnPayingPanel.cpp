/*
 * Shows a waiting panel with an animation for the current stage and lets the player tap it away
 * once the count has run out. AddLoading opens it and restarts the count; DelLoading closes it,
 * and so does the tap.
 */
#include "Game/Ui/Common/Overlays/UiOnPayingPanel.h"

#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Overlays/OnPayingInst.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static const RegisterUi<UiOnPayingPanel> kRegistration(kUiOnPayingPanel);

static constexpr int kWaitSeconds = 16;
static constexpr const char* kStageAnimations[]
    = { "animation_get_products", "animation_onpaying", "animation_restore", "animation_publish" };

void UiOnPayingPanel::bindMembers()
{
    bind(txtCountdownTitle, "txt_title_countdown");
    bind(txtCountdown, "txt_countdown");
    bind(txtCloseTitle, "txt_title_click_close");
    bindClick(layoutTouch, "layout_touch", [] { OnPayingInst::GetInst()->DelLoading(); }, kNoSound);
}

void UiOnPayingPanel::onShow()
{
    resetWaittingTime();
    getRootNode()->runAction(
        engine::repeatForever(engine::sequence(engine::delay(1), engine::call([this] { refreshTimer(); }))));
}

void UiOnPayingPanel::resetWaittingTime()
{
    countdown = kWaitSeconds;
    refreshTimer();
}

// Tests countdown before lowering it. After a reset to 16 the first call shows 15 and the
// sixteenth shows 0; the next swaps the titles and leaves -1, and the one after that enables the
// touch area.
void UiOnPayingPanel::refreshTimer()
{
    layoutTouch->setVisible(countdown < 0);
    txtCountdownTitle->setVisible(countdown > 0);
    txtCloseTitle->setVisible(countdown < 1);
    if (countdown < 0)
        return;
    --countdown;
    if (countdown >= 0)
        setText(txtCountdown, countdown);
}

OnPayingInst* OnPayingInst::GetInst()
{
    static OnPayingInst indicator;
    return &indicator;
}

void OnPayingInst::AddLoading(int stage)
{
    auto* panel = openPanel<UiOnPayingPanel>();
    if (!panel || !panel->isOpen())
        return;
    // Needed for a panel that was open already, so that each new stage gets the full wait.
    panel->resetWaittingTime();
    // A stage outside 0 to 3 keeps the present animation.
    if (stage >= 0 && stage < std::ssize(kStageAnimations))
        panel->playAnimation(kStageAnimations[stage]);
}

void OnPayingInst::DelLoading() { closePanel(kUiOnPayingPanel); }
