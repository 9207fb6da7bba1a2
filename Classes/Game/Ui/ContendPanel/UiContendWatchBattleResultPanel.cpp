/*
 * Shows a spectator the end of a contest fight: the two fighters, the awards for watching and the
 * state of the queue. bindMembers() ties the fighters to the layout, and refresh() fills them from
 * contest().watchedPlayers. Leaving goes through the result panel of the fighters themselves.
 */
#include "Game/Ui/ContendPanel/UiContendWatchBattleResultPanel.h"

#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/ContendPanel/UiPlayerItemContend.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/UiContendBattleResultPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/Timeline.h"

static const RegisterUi<UiContendWatchBattleResultPanel> kRegistration(kUiContendWatchBattleResultPanel);

static void leave()
{
    contest().requestContendLeaveContinueWatcher();
    beginWait();
    UiContendBattleResultPanel::closePanel(); // the way back is that of the fighters
}

void UiContendWatchBattleResultPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .sheets = { "ui/contend/contendpanel.plist" } });
}

void UiContendWatchBattleResultPanel::bindMembers()
{
    bindClick("btn_back", leave, kNoSound);
    bindAwards(AwardNames::Inside);
    for (int side = 0; ContendFighter & fighter : fighters) {
        // The letter is read before side moves on in the next line: the cells are named by number
        // from 0, the texts by letter.
        const char* letter = ContendFighter::kLetters[side];
        bindPart(fighter.cell, formatted("player_contend_item_%d", side++));
        bind(fighter.txtCamp, formatted("txt_player_%s_camp", letter));
        bind(fighter.txtOfficial, formatted("txt_player_%s_official", letter));
        bind(fighter.fntLevel, formatted("fnt_player_%s_contend_level", letter));
    }
}

void UiContendWatchBattleResultPanel::onShow()
{
    // The animation depends on whether there are any awards to present.
    playUiAnimation(battle().reward.awardCount > 0 ? "animation0" : "animation1", false);
}

void UiContendWatchBattleResultPanel::refresh()
{
    static constexpr int kNotQueuedFormat = 485, kQueuedFormat = 486;
    showAwardRow(countryWar().watchFinish.outcome.awards);
    // The awards drawn come from watchFinish, but the count that centres them comes from
    // battle().reward, so the two have to agree.
    centreAwards(battle().reward.awardCount);
    // The verdict pictures are hidden where the layout has them; a missing one is skipped.
    for (const char* name : { "img_left_win", "img_left_loss", "img_right_win", "img_right_loss" })
        if (engine::Node* verdict = findWidget(name))
            verdict->setVisible(false);
    for (int side = 0; const ContendFighter& fighter : fighters)
        fighter.show(contest().watchedPlayers, side++);
    const S2CContendWait& queue = contest().waiting;
    setText(getWidget<engine::Text>("txt_note_contend"),
        formatText(queue.ownPlace > 0 ? kQueuedFormat : kNotQueuedFormat, queue.waitingPlayers, queue.ownPlace));
}

// Without a timeline nothing counts as playing, so a caller does not wait in vain.
bool UiContendWatchBattleResultPanel::isPlayingAnimation() const { return getTimeline() && getTimeline()->isPlaying(); }
