/*
 * Fills one opponent's card from the arena's shared list and sends the challenge when its button
 * is pressed. setIndex ties the card to a place in that list, and refresh reads the entry there
 * anew, so a new list needs no new binding. The same place sets the card's delay in
 * playEnterAnimation.
 */
#include "Game/Ui/ArenaPanel/UiArenaOpponet.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Boxes/UiMessageVipBuyBoxPanel.h"
#include "Game/Ui/ContendPanel/LeaveContest.h"
#include "Game/Ui/Screen.h"

static constexpr float kEnterInterval = 0.2f;
static constexpr int kEnterTag = 1;

// Takes the first row whose ranking is not below the rank, so the table must run in ascending
// order. With rows for 3 and 10, rank 5 gets the row for 10.
const ArenaAwardConfig* findArenaAward(int rank)
{
    for (const ArenaAwardConfig* award : allConfigs<ArenaAwardConfig>())
        if (award->ranking >= rank)
            return award;
    return nullptr;
}

void UiArenaOpponet::onInit()
{
    bind(imgBackground, "bg");
    bind(imgPortrait, "img_icon");
    bind(fntRank, "fnt_rank");
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bind(txtPower, "txt_power");
    bind(txtMerit, "txt_award_merit");
    bind(txtHonor, "txt_award_honor");
    bindClick(btnChallenge, "btn_challenge", [this] { challenge(); });
}

void UiArenaOpponet::setIndex(int place)
{
    // A place outside the list leaves the card as it was.
    if (place < 0 || place >= std::ssize(arena().opponents))
        return;
    index = place;
    refresh();
}

void UiArenaOpponet::refresh()
{
    if (index < 0)
        return;
    const ArenaOpponent& opponent = arena().opponents[index];
    // The list has a fixed number of places; those from opponentCount on, or without a player id,
    // hold nobody.
    const bool isThere = index < arena().opponentCount && opponent.playerId > 0;
    imgBackground->setVisible(isThere);
    if (!isThere)
        return;
    setText(fntRank, opponent.rank);
    setText(txtName, opponent.name);
    setText(txtLevel, opponent.level);
    setText(txtPower, opponent.fighting);
    showPortrait(imgPortrait, opponent.portrait);
    const ArenaAwardConfig* award = findArenaAward(opponent.rank);
    setText(txtMerit, award ? award->gold : 0);
    setText(txtHonor, award ? award->guildb : 0);
}

void UiArenaOpponet::setCanChallenge(bool can) { btnChallenge->setEnabled(can); }

void UiArenaOpponet::playEnterAnimation()
{
    const auto enter = [this] {
        show();
        playUiAnimation("animation0", false);
    };
    if (index < 1)
        return enter();
    // Card 1 waits 0.2 s and card 2 waits 0.4 s. The tag lets a repeated call cancel a start that
    // is still pending.
    hide();
    boundNode->stopActionByTag(kEnterTag);
    HelperUtils::performFuntionDelay(boundNode, enter, kEnterInterval * static_cast<float>(index), kEnterTag);
}

void UiArenaOpponet::challenge() const
{
    // Place and player id are copied at the press and compared again on sending, so a list that
    // changed meanwhile cannot turn the challenge on someone else.
    const auto send = [place = index, playerId = arena().opponents[index].playerId] {
        if (arena().opponents[place].playerId != playerId) // while the question stood
            return;
        beginWait();
        arena().requestChallenge(place);
    };
    if (player().getCounter(kCounterArenaChallenges) == 0 || arena().coolDown > 0)
        openPanel(&UiMessageVipBuyBoxPanel::showBuyArenaCD);
    else if (user().getDeployCountByMission(kMainMission) < 1)
        showMessageWarn(kPlaceHeroesText);
    else
        unlessInContest(send);
}
