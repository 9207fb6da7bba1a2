/*
 * Builds the effect at its first play() and reuses it afterwards; init() must come first, since it
 * supplies the node and layout.
 */
#include "Game/Ui/Common/Cells/CellEffect.h"

#include "Game/Framework/UiBindComponent.h"

CellEffect::CellEffect() = default;
CellEffect::~CellEffect() = default;

void CellEffect::init(engine::Node* effectNode, const char* effectLayout)
{
    node = effectNode;
    layout = effectLayout;
    node->setVisible(false);
}

void CellEffect::play(bool loop)
{
    if (!effect)
        effect = UiBindComponent::create(node, layout);
    node->setVisible(true);
    effect->playUiAnimation("animation0", loop);
}

void CellEffect::stop()
{
    // Back at frame 0 and paused, a loop doesn't go on unseen.
    if (effect)
        effect->gotoFrameAndPause(0);
    node->setVisible(false);
}
