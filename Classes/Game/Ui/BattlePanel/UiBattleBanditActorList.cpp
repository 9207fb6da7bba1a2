/*
 * Shows the players who fight the same bandits, with their damage, their kills and numbers that
 * float up at each hit. The list takes its rows from battle().banditPlayers when it is shown and
 * whenever the players change. Between those times each row listens for hits itself and picks out
 * those of its own player. A row owns a fixed set of tips that move between a free and a used
 * queue, so a burst of hits creates no new nodes.
 */
#include "Game/Ui/BattlePanel/UiBattleBanditActorList.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"

static constexpr engine::Color kHitColor { 255, 84, 100, 255 };
static constexpr int kAttackPerPlayer = 5; // per cent, as soon as there are two

// --- A hit ---

void UiBattleBanditActorDamageTips::onInit()
{
    bind(fntDamage, "fnt_damage");
    fntDamage->setColor(kHitColor);
}

void UiBattleBanditActorDamageTips::reset()
{
    setText(fntDamage, "");
    stopAnimation();
    hide();
}

void UiBattleBanditActorDamageTips::bindData(int damage)
{
    setText(fntDamage, damage);
    playAnimation();
    show();
}

// --- A player ---

void UiBattleBanditActorItem::onInit()
{
    bind(imgAvatar, "img_avatar");
    bind(txtName, "txt_name");
    bind(txtDamage, "txt_damage");
    bind(fntKills, "fnt_killNum");
    bindPart(fightEffect, "node_fight_effect", "ui/battlePanel/battleActorFightEffect.csb");
    bindParts(tips, "node_tips_%d", 1);
    showFightEffect(false);
    // Must follow bindParts(), because the queues are filled from the bound tips.
    resetTips();
    observe(kBanditDamaged, &UiBattleBanditActorItem::onReceiveBanditPlayerDamageSync);
    autoToRootSize();
}

void UiBattleBanditActorItem::bindData(const BanditDamagePlayer& player)
{
    // Set before showScore(), which compares it with the player's own id to choose green or red.
    playerId = player.playerId;
    showPortrait(imgAvatar, player.portrait);
    setText(txtName, player.name);
    showScore(player.damage, player.kills);
    // A row can be given another player, so the effect and the floating numbers of the one before
    // are cleared.
    showFightEffect(false);
    resetTips();
}

void UiBattleBanditActorItem::showScore(int damage, int kills)
{
    const bool isOwn = playerId == player().role.playerId;
    txtDamage->setTextColor(isOwn ? kPureGreen : kPureRed);
    setText(txtDamage, damage);
    setText(fntKills, kills);
}

// Every row receives every hit, hence the test of the id. The damage and kills of the message
// replace the shown totals, while delta is the number that floats.
void UiBattleBanditActorItem::updateDamage(const S2CBanditDamagePlayerDamage& hit)
{
    if (hit.playerId != playerId)
        return;
    showScore(hit.damage, hit.kills);
    applyDamageTips(hit.delta);
}

void UiBattleBanditActorItem::showFightEffect(bool shown)
{
    fightEffect->setVisible(shown);
    // Hiding rewinds the effect. Showing it again while it plays leaves it running, so repeated
    // calls do not make it jump back to the start.
    if (!shown)
        fightEffect->gotoFrameAndPause(0);
    else if (!fightEffect->isPlayingAnimation())
        fightEffect->playUiAnimation("animation0", true);
}

void UiBattleBanditActorItem::resetTips()
{
    usedTips.clear();
    freeTips.assign(tips.begin(), tips.end());
    for (UiBattleBanditActorDamageTips* tip : tips) {
        tip->reset();
        tip->getBoundNode()->setPositionY(0);
    }
}

// The tip stays at the front of freeTips; applyDamageTips() moves it on. Each tip is in exactly
// one queue, so when none is free, usedTips has a front to take back.
UiBattleBanditActorDamageTips* UiBattleBanditActorItem::getDamageTips()
{
    if (freeTips.empty()) {
        freeTips.push_back(usedTips.front());
        usedTips.pop_front();
        freeTips.back()->reset();
    }
    return freeTips.front();
}

void UiBattleBanditActorItem::applyDamageTips(int delta)
{
    UiBattleBanditActorDamageTips* tip = getDamageTips();
    freeTips.pop_front();
    usedTips.push_back(tip);
    tip->getBoundNode()->setPositionY(0);
    // Runs from the newest tip to the oldest, so each position is settled before the next depends
    // on it. With tips 20 high, the new one sits at 0, the one before it goes to 20 and the next
    // to 40. std::max keeps a tip that is already higher from dropping.
    for (size_t i = usedTips.size() - 1; i > 0; --i) { // each pushes the one before it up
        const engine::Node* newer = usedTips[i]->getBoundNode();
        engine::Node* older = usedTips[i - 1]->getBoundNode();
        const float distance = (older->getContentSize().height + newer->getContentSize().height) / 2;
        older->setPositionY(std::max(older->getPositionY(), newer->getPositionY() + distance));
    }
    tip->bindData(delta);
}

// --- The list ---

void UiBattleBanditActorList::onInit()
{
    bind(txtCount, "txt_count");
    bind(txtAttack, "txt_attack");
    bindList(rows, "list_view_actors",
        [](UiBattleBanditActorItem* row, int index) { row->bindData(battle().banditPlayers[index]); });
    observe(kBanditPlayersChanged, &UiBattleBanditActorList::onReceiveBanditActorListSync);
}

void UiBattleBanditActorList::onShow()
{
    UiBindComponent::onShow();
    onReceiveBanditActorListSync();
}

void UiBattleBanditActorList::onReceiveBanditActorListSync()
{
    // The count is clamped to the size of the array, because the row callback uses its index there
    // unchecked.
    showPlayers(std::clamp(battle().banditPlayerCount, 0, static_cast<int>(std::size(battle().banditPlayers))));
}

void UiBattleBanditActorList::showPlayers(int count)
{
    rows->setCount(count);
    setText(txtCount, count);
    // One player alone gets +0%, two get +10%, three +15%: the bonus counts all players, not just
    // the additional ones.
    setText(txtAttack, formatted("+%d%%", count < 2 ? 0 : count * kAttackPerPlayer));
}
