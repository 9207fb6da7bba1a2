/*
 * Shows one place of the player's own convoy group. onInit() finds the layout's parts, bindInfo()
 * fills them from a member's record and keeps his id, and refreshTimer() and the kick-out question
 * later go by that id alone. The captain's mark and the kick-out question also read the group held
 * by the convoy handler.
 */
#include "Game/Ui/ConvoyPanel/UiConvoyGroupPlayerItem.h"

#include "Game/Framework/CallCopy.h"
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupPlayerPortrait.h"

void UiConvoyGroupPlayerItem::onInit()
{
    portrait = keep(make<UiConvoyGroupPlayerPortrait>(getBoundNode(), UiConvoyGroupPlayerPortrait::kLayout));
    bindAll(txtMeans, { "txt_convoy_gold_status", "txt_convoy_ticket_status", "txt_convoy_rob_ticket_status" });
    // Read before bindInfo() first hands the labels to showMemberMeans(), so it is still the
    // colour of the layout.
    meansColor = txtMeans[1]->getTextColor();
    bind(txtIdle, "txt_player_convoy_status_none");
    bind(txtConvoying, "txt_player_convoy_status_convoying");
    bind(txtTime, "txt_leader_time");
    bind(imgSelf, "img_team_player_item_self");
    bind(imgLeader, "img_team_player_item_leader");
    bindTouchArea("layout_touch", [this] { callCopy(onClick, this); });
    bindClick(btnKickOut, "btn_kick_out", [this] { askToKickOut(); });
}

void UiConvoyGroupPlayerItem::bindInfo(const GroupMemberMain& member)
{
    static constexpr int kEmptyFrame = 0, kMemberFrame = 5;
    memberId = member.playerId;
    const bool isOwn = war::isPlayer(memberId);
    gotoFrameAndPause(memberId == 0 ? kEmptyFrame : kMemberFrame);
    btnKickOut->setVisible(memberId != 0 && !isOwn && isConvoyCaptain());
    // An empty place keeps its old texts behind frame 0, and its id of 0 makes refreshTimer() find
    // no convoy.
    if (memberId == 0)
        return;
    imgSelf->setVisible(isOwn);
    imgLeader->setVisible(memberId == convoys().getCaptainIdInMembers(convoys().ownGroup.members));
    portrait->showMember(member, isOwn ? kOwnNameColor : kOtherNameColor);
    portrait->setNoFightingBg();
    showMemberMeans(txtMeans, member, meansColor, kPureRed);
    refreshTimer();
}

void UiConvoyGroupPlayerItem::refreshTimer()
{
    // The id of an empty place would match the empty places of any convoy.
    const ConvoyMovement* movement = memberId > 0 ? countryWar().getConvoyMovementByMemberId(memberId) : nullptr;
    // No movement counts as 0 seconds, so it reads as idle, just like a convoy whose time has run
    // out.
    const int left = movement ? convoyClock(*movement, serverNow()).secondsLeft(serverNow()) : 0;
    txtIdle->setVisible(left <= 0);
    setAllVisible({ txtConvoying, txtTime }, left > 0);
    if (left > 0)
        setText(txtTime, TimeUtils::formatTime(left));
}

void UiConvoyGroupPlayerItem::askToKickOut() const
{
    static constexpr int kKickOutFormat = 497;
    const auto& members = convoys().ownGroup.members;
    // Only the id is kept, so the name is looked up in the present group; for a member who has
    // left it, no question appears.
    const auto* member = std::ranges::find(members, memberId, &GroupMemberMain::playerId);
    if (member == std::end(members))
        return;
    confirm(formatText(kKickOutFormat, member->name), [id = memberId] {
        convoys().requestConvoyGroupOp(kKickOut, id);
        beginWait();
    });
}
