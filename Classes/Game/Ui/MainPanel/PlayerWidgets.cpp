/*
 * Shows the player's experience against the goal of his level and opens the gains panel for coins.
 */
#include "Game/Ui/MainPanel/PlayerWidgets.h"

#include "Game/Data/PlayerTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Resources/UiResourceMultiGainPanel.h"
#include "Game/Ui/Screen.h"

void showExperience(engine::Text* label, engine::LoadingBar* bar)
{
    const S2CPlayerAttribute& player = PlayerProcessor::sharedPlayerProcessor()->attributes;
    // A level without a row has no goal, so the experience stands on both sides, such as 300/300,
    // and the bar is full.
    const auto* level = findConfig<RoleLevelConfig>(player.level);
    setText(label, formatted("%d/%d", player.experience, level ? level->exp : player.experience));
    bar->setPercent(static_cast<float>(level ? percentOf(player.experience, level->exp) : 100));
}

void openCoinGains() { openPanel(&UiResourceMultiGainPanel::setSelectedTab, kAwardMoney, kCoins); }
