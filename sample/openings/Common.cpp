/*
 * Registers openings for the boxes, tips and overlays shared across the game. Plain messages go
 * through their show functions, while the award panels are fed from three sample awards. The same
 * samples go to explainAward, where gold, hero and bag each stand for a different tip panel.
 */
#include "Game/Framework/MessageBox.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Boxes/MessageBoxConsume.h"
#include "Game/Ui/Common/Boxes/UiMessageAwardPanel.h"
#include "Game/Ui/Common/Boxes/UiTargetPlayerCroupPanel.h"
#include "Game/Ui/Common/Overlays/EffectPanels.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Common/Tips/UiBoxAwardTipsPanel.h"
#include "Game/Ui/Screen.h"
#include "sample/openings/Opening.h"

// The order is type, award id, count: here 500 of award 1 of type 1. The samples differ in type,
// and the three explainAward entries below count on that to reach the item, hero and prop tips.
static constexpr AwardTriple kSomeGold { 1, 1, 500 };
static constexpr AwardTriple kHero { kAwardHero, 101, 1 };
static constexpr AwardTriple kLuckyBag { kAwardProp, 1111, 2 };

/// Something in the middle of the screen for tips to stand beside.
static engine::Node* touched()
{
    // The node is given a position but no parent here: it serves as an anchor and draws nothing.
    engine::Node* node = engine::Node::create();
    node->setPosition(900, 400);
    return node;
}

static void showBoxOfAwards()
{
    // The gold and the hero from above once more, written as RewardEntry because setData takes an
    // array of those with its length, here 2.
    const RewardEntry awards[]
        = { { .type = 1, .awardId = 1, .count = 500 }, { .type = kAwardHero, .awardId = 101, .count = 1 } };
    if (auto* panel = openPanel<UiMessageAwardPanel>())
        panel->setData(std::ssize(awards), awards, nullptr);
}

static void showAllAwards()
{
    // The count has to follow the number of awards listed.
    const S2CCommonAwardAllList list { .count = 3, .awards = { kSomeGold, kHero, kLuckyBag } };
    showAwardAllTips(&list);
}

static void showScoreBox()
{
    // The awards go in with the opening; title and status are set on the panel it returns, and are
    // skipped when there is none.
    if (auto* panel = openPanel(&UiBoxAwardTipsPanel::setAwardInfo, BoxAwardInfo { { kSomeGold, kHero, kLuckyBag } })) {
        panel->setTitle("At 60 points");
        panel->setStatus(false);
    }
}

static void showOwnTeam()
{
    PlayerProcessor* player = PlayerProcessor::sharedPlayerProcessor();
    // The player is his own target, so the opening needs no second player.
    player->requestTargetPlayerGroup(player->role.playerId);
    if (auto* panel = openPanel(&UiTargetPlayerCroupPanel::setTipsPosition, touched()))
        panel->getRootNode()->setVisible(false);
}

// Each kind must be the panel that its function really brings up, as the helpers such as
// showMessageWarn take no kind that could be compared with it.
static const sample::RegisterOpenings kOpenings {
    { .kind = kUiCircularLoading, .open = [] { beginWait(); } },
    { .kind = kUiMessageBoxPanel,
        .open = [] { showMessageBoxWithText(1, "Do you want to leave the battle?", nullptr); } },
    { .kind = kUiMessageBoxConsumeGoldPanel,
        .open = [] { showMessageBoxConsumeGoldWithText("Spend 50 gold?", nullptr, nullptr, false); } },
    { .kind = kUiMessageConsumeEconomyBoxPanel,
        .open = [] { showMessageConsumeEconomyBoxWithText("Reset the fortune tree?", 1, 1, 120, nullptr); } },
    { .kind = kUiMessageTipPanel, .open = [] { showMessageWarn("Not enough gold"); } },
    { .kind = kUiMessageTipDeployPanel, .open = [] { showMessageWarnDeploy("This hero is on the march"); } },
    { .kind = kUiMessageTipPeeragePanel, .open = [] { showMessageSystem(3, "Alden has become a baron"); } },
    { .kind = kUiMessageAwardTipPanel,
        .open = [] { showMessageAward(kSomeGold.type, kSomeGold.awardId, kSomeGold.count); } },
    { .kind = kUiMessageAwardPanel, .open = showBoxOfAwards },
    { .kind = kUiMessageAwardAllPanel, .open = showAllAwards },
    { .kind = kUiItemTipsPanel, .open = [] { explainAward(kSomeGold, touched()); } },
    { .kind = kUiHeroTipsPanel, .open = [] { explainAward(kHero, touched()); } },
    { .kind = kUiPropTipsPanel, .open = [] { explainAward(kLuckyBag, touched()); } },
    { .kind = kUiBoxAwardTipsPanel, .open = showScoreBox },
    { .kind = kUiTargetPlayerCroupPanel, .open = showOwnTeam },
    { .kind = kUiPlayerStrengthUpEffect, .open = [] { openPanel(&UiPlayerStrengthUpEffect::strengthUp, 1250); } },
    { .kind = kUiTopEffectPanel, .open = [] { openPanel(&UiTopEffectPanel::playTaskFinishEffect); } },
};
