/*
 * Shows how a battle between players ended and leads the player out of it. updateInfo fills the
 * hero and award cells from battle() before the win or fail animation starts, and a frame event of
 * the layout later asks for the outcome once more to decide on the shine. Leaving tells the war
 * map or the home city what to restore and then loads the stage that came before the battle.
 */
#include "Game/Ui/DuplicateResultPanel/UiPvpBattleResultPanel.h"

#include "Game/Framework/GameStage.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/Timeline.h"

static const RegisterUi<UiPvpBattleResultPanel> kRegistration(kUiPvpBattleResultPanel);

void UiPvpBattleResultPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .sheets = { kResultEffectSheet } });
}

void UiPvpBattleResultPanel::bindMembers()
{
    bindClick("button_close", &leave);
    bindParts(heroes, "node_hero_%d");
    bindParts(awards, "node_reward_%d");
    bindAll(txtAwardNames, "txt_name_%d");
    if (engine::Timeline* animation = getTimeline()) {
        animation->setFrameEventCallback([this](const std::string& event) {
            // The event also switches the shine off, so a defeat shows none.
            if (event == "showShine")
                getWidget("shine_effect")->setVisible(isLastBattleWon());
        });
    }
}

void UiPvpBattleResultPanel::onShow()
{
    updateInfo();
    playUiAnimation(isLastBattleWon() ? "animation_win" : "animation_fail", false); // its first frame sets the look
    playUiAnimation("animation0", false);
}

// Without a record for this hero the death mark is hidden and the bar keeps what it had. A record
// with endValue 0 shows the mark, one with endValue 1 does not.
static void showTroopsLeft(engine::Node* cell, int heroId)
{
    const BattleStatistics::Item* troops = battle().statistics.getStatisticsItem(0, heroId);
    if (engine::Node* death = cell->find<engine::Node>("spr_death"))
        death->setVisible(troops && troops->endValue < 1);
    if (auto* bar = troops ? cell->find<engine::LoadingBar>("loading_exp") : nullptr)
        bar->setPercent(static_cast<float>(percentOf(troops->endValue, troops->startValue)));
}

void UiPvpBattleResultPanel::updateInfo()
{
    // A squad of three fills the first three cells, and the other two stay hidden.
    setAllVisible(heroes, false);
    for (auto cell = heroes.begin(); const DeployCell& place : getOwnSquad()) {
        const DeployHeroItem& troop = place.item;
        UiHeroRectangeItem* hero = *cell++;
        hero->show();
        hero->setCommonHero(troop.heroType, troop.grade, troop.level, troop.tactic);
        hero->enableTouchTips(true);
        showTroopsLeft(hero->getBoundNode(), troop.heroId);
    }
    showAwards(awards, txtAwardNames, awardsOf(battle().reward));
}

void UiPvpBattleResultPanel::leave()
{
    const int next = getStageBeforeBattle(), type = lastBattleType();
    if (next == kCountryWarStage) {
        // After a nation's or a friend's battle the war map gets both its panels and its place
        // back, after other kinds neither.
        const bool isRestored = type == kNationBattle || type == kFriendBattle;
        restoreMap(next, isRestored, isRestored);
    } else if (next == kManorStage && type == kFriendBattle) {
        restoreManor(false);
    }
    leaveBattleFor(next);
}
