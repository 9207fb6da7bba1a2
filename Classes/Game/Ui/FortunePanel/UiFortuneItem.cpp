/*
 * Draws one node of the fortune tree: icon, name, level out of the maximum, and whether it is
 * locked. setFortuneId ties the cell to a node, and refreshData reads the level anew on each call,
 * so it has to run again once levels have changed. A tap opens the upgrade window, for a locked
 * node too.
 */
#include "Game/Ui/FortunePanel/UiFortuneItem.h"

#include "Game/Data/FortuneTables.h"
#include "Game/Protocol/FortuneProcessor.h"
#include "Game/Ui/FortunePanel/UiFortuneUpgradePanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kUnlockedFrame = 0, kLockedFrame = 5;

static int levelOf(int fortuneId) { return FortuneProcessor::sharedFortuneProcessor()->getLevel(fortuneId); }

bool isFortuneLocked(const FortuneTreeConfig& node)
{
    // A node with a previousID below 1 has none before it and is never locked. If it asks for
    // level 3, level 2 keeps it locked and level 3 opens it.
    return node.previousID >= 1 && levelOf(node.previousID) < node.previousLevel;
}

void UiFortuneItem::onInit()
{
    bind(fntName, "txt_title");
    bind(imgIcon, "img_icon");
    bind(txtProgress, "txt_progress");
    bind(barProgress, "bar_progress");
    bind(lockMark, "node_lock");
    bindAll(recommendMarks, "img_recommend_%d", 1);
    setAllVisible(recommendMarks, false);
    bindTouchArea("layoutTouch", [this] { openUpgrade(); });
    setContentSize(getRootNode()->getContentSize());
    setAnchorPoint({ 0.5f, 0 });
}

void UiFortuneItem::setFortuneId(int id)
{
    // Red is for the locked state. lock() doesn't set it, so it has to be set before refreshData,
    // where unLock() may turn it white.
    txtProgress->setTextColor(kPureRed);
    fortuneId = id;
    refreshData();
}

void UiFortuneItem::refreshData()
{
    const auto* node = findConfig<FortuneTreeConfig>(fortuneId);
    if (!node)
        return;
    const int level = levelOf(fortuneId);
    showFile(imgIcon, node->icon);
    HelperUtils::setAliasTexParameters(imgIcon);
    setText(fntName, node->name);
    setText(txtProgress, formatted("%d/%d", level, node->levelMax));
    // Level 3 of 5 gives 60. A maximum of 0 would divide by zero, so it shows an empty bar.
    barProgress->setPercent(
        node->levelMax > 0 ? static_cast<float>(level) * 100 / static_cast<float>(node->levelMax) : 0);
    isFortuneLocked(*node) ? lock() : unLock();
    showOneOf(recommendMarks, node->recommend - 1);
}

void UiFortuneItem::lock()
{
    lockMark->setVisible(true);
    gotoFrameAndPause(kLockedFrame);
}

void UiFortuneItem::unLock()
{
    txtProgress->setTextColor(kPureWhite);
    lockMark->setVisible(false);
    gotoFrameAndPause(kUnlockedFrame);
}

void UiFortuneItem::openUpgrade() const
{
    if (fortuneId < 1)
        return;
    playSound(kClickSound);
    openPanel(&UiFortuneUpgradePanel::setFortuneId, fortuneId);
}
