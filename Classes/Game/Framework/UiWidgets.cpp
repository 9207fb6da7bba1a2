/*
 * Helpers that put a single value on a widget, or play a sound, and keep no state of their own;
 * the nodes and labels handed in must not be null.
 */
#include "Game/Framework/UiWidgets.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiBinding.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/Common/Cells/CellPictures.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

#include <algorithm>

void markShortage(engine::Text* label, bool isShort, engine::Color otherwise)
{
    label->setTextColor(isShort ? kPureRed : otherwise);
}

int percentOf(long long part, long long whole)
{
    // Clamping first keeps the result within bounds: 15 of 10 gives 100, and -3 of 10 gives 0. The
    // division rounds down, so 2 of 3 gives 66, and 100 appears only once the part has reached the
    // whole.
    return whole > 0 ? static_cast<int>(std::clamp(part, 0LL, whole) * 100 / whole) : 0;
}

void setAllVisible(std::initializer_list<engine::Node*> nodes, bool visible)
{
    for (engine::Node* node : nodes)
        node->setVisible(visible);
}

void showDot(engine::Node* dot, bool isDue)
{
    // The switch is asked only for a dot that is due.
    dot->setVisible(isDue && RedDotManager::getInstance()->isRedDotEnable());
}

void showPortrait(engine::ImageView* image, int portraitId)
{
    showFile(image, HelperUtils::getPlayerPortraitY(portraitId));
    HelperUtils::setAliasTexParameters(image);
}

void showSquarePortrait(engine::ImageView* image, int portraitId)
{
    showFile(image, HelperUtils::getPlayerPortraitF(portraitId));
}

void showVipLevel(engine::ImageView* image, int level)
{
    showFrame(image, formatted("common/TY_Pic_VIP%d.png", level));
}

void playSound(int soundId)
{
    if (soundId != kNoSound)
        SoundManager::getInstance()->playSoundInGame(soundId, false, 1.0f);
}
