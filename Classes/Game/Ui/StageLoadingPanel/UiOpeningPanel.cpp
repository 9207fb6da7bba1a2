/*
 * Plays a film inside the panel's background area and offers a button to skip it. bindMembers()
 * creates the player, fits it to the area and starts it; the skip button closes the panel, and
 * closing stops the film.
 */
#include "Game/Ui/Screen.h"
#include "Game/Ui/StageLoadingPanel/Kinds.h"
#include "engine/device/VideoPlayer.h"
#include "engine/widget/Layout.h"

/// Plays the opening film.
class UiOpeningPanel : public UiTemplate {
protected:
    void bindMembers() override;
    // Needs the player that bindMembers() creates.
    void onClose() override { video->stop(); }
    void onClickSkip() { popPanel(); }

private:
    engine::VideoPlayer* video = nullptr;
};

static const RegisterUi<UiOpeningPanel> kRegistration(kUiOpeningPanel);

void UiOpeningPanel::bindMembers()
{
    bindClick("btn_skip", [this] { onClickSkip(); });
    auto* area = getWidget<engine::Layout>("bg");
    const engine::Size size = area->getContentSize();
    video = engine::VideoPlayer::create();
    // Anchored at its middle and placed at half the area's size: in 1280 by 720 that is (640,
    // 360).
    video->setAnchorPoint({ 0.5f, 0.5f });
    video->setPosition(size.width / 2, size.height / 2);
    video->setContentSize(size);
    area->addChild(video);
    video->setFileName("video/opening.mp4");
    video->play();
    area->setTouchEnabled(true); // taps on the film end there
}
