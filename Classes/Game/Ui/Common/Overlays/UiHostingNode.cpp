/*
 * Keeps the auto-play button's animation in step with the hosting manager by asking it about ten
 * times a second; a click opens the hosting panel if the feature is available.
 */
#include "Game/Ui/Common/Overlays/UiHostingNode.h"

#include "Game/Assistance/HostingManager.h"
#include "Game/Data/Features.h"
#include "Game/Data/GameOptions.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static void openWindow()
{
    if (requireFeature(kAutoPlayFeature))
        openPanel(kUiHostingPanel);
}

void UiHostingNode::onInit()
{
    bindClick(button, "btn_hosting", openWindow, kNoSound);
    button->setClickedEventMoveThreshold(GameOptions::GetInst()->ClickedEventMoveThrehold);
    bindPart(animation, "anim_node", "ui/common/hostingAnimNode.csb");
    animation->playUiAnimation("animation_idle", true);
    // The repeating action belongs to the button, so it holds the component weakly and does
    // nothing once that is gone.
    const auto follow = [self = engine::WeakPtr<UiHostingNode>(this)] {
        if (self)
            self->followHosting();
    };
    button->runAction(engine::repeatForever(engine::sequence(engine::delay(0.1f), engine::call(follow))));
}

void UiHostingNode::followHosting()
{
    const bool isRunning = HostingManager::getInstance()->isRunning();
    // Starts an animation only on a change; otherwise each poll would throw it back to its
    // beginning.
    if (std::exchange(showsRunning, isRunning) != isRunning)
        animation->playUiAnimation(isRunning ? "animation_running" : "animation_idle", true);
}

engine::Rect UiHostingNode::getWorldBoundingBox() const
{
    return { button->toWorldSpace({}), button->getContentSize() };
}
