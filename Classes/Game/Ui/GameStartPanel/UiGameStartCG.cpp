/*
 * Plays an opening story by uncovering a picture of text from the top down. A timer advances the
 * revealed height every frame and redraws a stencil over the rest, until the whole area is clear.
 * A touch during this shows everything at once, and a touch after it fades the panel out and
 * closes it. Closing changes the music and starts the question panel, if that one is already open.
 */
#include "Game/Framework/SoundManager.h"
#include "Game/Ui/GameStartPanel/Kinds.h"
#include "Game/Ui/GameStartPanel/UiGameStartQuestion.h"
#include "Game/Ui/LoginPanel/ReturnToLogin.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/widget/Layout.h"

#include <cmath>

/// The story before the game, which appears line by line.
class UiGameStartCG : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void onInit() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override;

private:
    void refreshPanel();
    void reveal();
    void finish();
    void drawStencil();
    void onTouch();

    engine::Widget* panel = nullptr;
    engine::Layout* textArea = nullptr;
    engine::ImageView* story = nullptr;
    engine::ClippingNode* clipping = nullptr;
    engine::DrawNode* stencil = nullptr; // covers what is still to come
    int revealed = 0; // of the area's height
    bool isFinished = false;
};

static const RegisterUi<UiGameStartCG> kRegistration(kUiGameStartCG);

static constexpr const char* kTimer = "UiGameStartCGUpdate";
static constexpr const char* kStoryPicture = "gameStartCG/GS_img_txt.png";
static constexpr int kStoryMusic = 1034;
static constexpr int kNextMusic = 1047;
static constexpr int kStep = 2; // a frame
static constexpr int kJump = 45; // over the gaps between the paragraphs
static constexpr float kFadeSeconds = 0.3f;

void UiGameStartCG::loadUiTypeConfiguration() { setStyle({ .background = kBgTransparent, .stack = false }); }

void UiGameStartCG::onInit()
{
    // Both values are reset here because the timer and the touch handler go by them.
    revealed = 0;
    isFinished = false;
}

void UiGameStartCG::bindMembers()
{
    bindClick("btn_close", &askToReturnToLogin);
    bindClick(panel, "panel", [this] { onTouch(); });
    bind(textArea, "layer_talk");
}

void UiGameStartCG::onShow()
{
    SoundManager::getInstance()->playBGM(kStoryMusic, true);
    playUiAnimation("animation0", true);
    refreshPanel();
}

void UiGameStartCG::onClose()
{
    SoundManager::getInstance()->playBGM(kNextMusic, true);
    // The story may close before it is fully revealed, and the timer's callback uses this panel,
    // so it must not outlive it.
    unschedule(kTimer);
    auto* question = UiManager::getInstance()->getUi<UiGameStartQuestion>(kUiGameStartQuestion);
    // The question panel waits underneath without speaking until it is told to begin here.
    if (question && question->isOpen())
        question->showBeiginQuestion();
}

void UiGameStartCG::refreshPanel()
{
    stencil = engine::DrawNode::create();
    clipping = engine::ClippingNode::create(stencil);
    // Inverted, the node draws its content where the stencil is not. The polygon therefore hides
    // the part still to come.
    clipping->setInverted(true);
    story = engine::ImageView::create(kStoryPicture, engine::PictureKind::Frame);
    story->setPosition(textArea->getPosition());
    clipping->addChild(story);
    // The stencil is still empty, and with inverted clipping that would show the whole story. The
    // first reveal turns the node visible and draws the stencil in the same call.
    clipping->setVisible(false);
    panel->addChild(clipping);
    // An interval of 0 runs the callback every frame.
    schedule([this](float) { reveal(); }, 0, kTimer);
}

void UiGameStartCG::reveal()
{
    clipping->setVisible(true);
    // When the height is reached, finish stops the timer, so this is the last run.
    if (revealed >= static_cast<int>(textArea->getContentSize().height))
        return finish();
    drawStencil();
    // The windows are three units wide so that steps of 2 hit them from even and odd values alike.
    // From 0 the count reaches 80 and jumps to 125; it then runs through odd values to 211 and
    // jumps to 256. A jump leaves its window at once, so it happens once per gap.
    const bool isGap = (revealed >= 80 && revealed <= 82) || (revealed >= 210 && revealed <= 212);
    revealed += isGap ? kJump : kStep;
}

void UiGameStartCG::drawStencil()
{
    const engine::Size size = textArea->getContentSize();
    const engine::Vec2 middle = textArea->getPosition();
    // The cover reaches a full width to either side of the middle, twice as wide as the area, so
    // nothing shows at the sides.
    const float left = std::trunc(middle.x - size.width), right = std::trunc(middle.x + size.width);
    const float bottom = std::trunc(middle.y - size.height / 2);
    // The top edge sinks as more is revealed. With a middle of 300, a height of 400 and 100
    // revealed, the cover spans 100 to 400, and the upper 100 units are readable.
    const float top = std::trunc(middle.y + size.height / 2 - static_cast<float>(revealed));
    stencil->clear();
    const engine::Vec2 corners[] = { { left, bottom }, { right, bottom }, { right, top }, { left, top } };
    // Once the top edge meets the bottom there is nothing left to cover, and the cleared stencil
    // shows all.
    if (top > bottom)
        stencil->drawPolygon(corners, { 255, 255, 255, 0 }, 0, { 255, 255, 255, 0 });
}

// Reached from the timer at the end or from a touch before it. The timer has to stop first, or the
// next frame would go on revealing.
void UiGameStartCG::finish()
{
    unschedule(kTimer);
    revealed = static_cast<int>(textArea->getContentSize().height);
    stencil->clear();
    isFinished = true;
}

void UiGameStartCG::onTouch()
{
    if (!isFinished)
        return finish();
    // Without this, another touch during the fade would schedule a second close.
    panel->setTouchEnabled(false);
    getRootNode()->setCascadeOpacityEnabled(true);
    getRootNode()->runAction(engine::fadeOut(kFadeSeconds));
    // Cascading is switched on here for the root alone, so the story, which lies deeper, gets its
    // own fade of the same length.
    story->runAction(engine::fadeOut(kFadeSeconds));
    performDelay(kFadeSeconds, [this] { close(); });
}
