/*
 * Shows the members of one group, with the operation the player may carry out on each. The panel
 * keeps its own copy of the last answer, and the rows, the join button and the checks before
 * joining read that copy. The opener sends the first request; afterwards the panel asks again when
 * a change concerns the shown group. Results of operations produce a message and close the panel
 * if the player ends up outside the group.
 */
#include "Game/Ui/ConvoyPanel/UiConvoyGroupMemberListPanel.h"

#include "Game/Protocol/NationProcessor.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/Common/Parts/TapPause.h"
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"

static const RegisterUi<UiConvoyGroupMemberListPanel> kRegistration(kUiConvoyGroupMemberListPanel);

// --- A row

void UiConvoyGroupMemberListItem::onInit()
{
    bindPart(portrait, "node_player");
    portrait->setLevel(-1);
    bindParts(heroes, "node_convoy_member_hero_%d");
    bindAll(txtMeans, "txt_condition_%d");
    bindClick("btn_op", [this] {
        const ConvoyGroupOp operation = getBtnState();
        if (takesTap(getHome())) // the answer puts the next member under the finger
            convoys().requestConvoyGroupOp(operation, operation == kKickOut ? info.member.playerId : 0);
    });
    autoToRootSize();
}

void UiConvoyGroupMemberListItem::updateItemInfo(int groupLeaderId, const GroupMemberInfo& shown)
{
    // Both fields must be set before the refresh, because getBtnState compares the leader and the
    // member with the player.
    leaderId = groupLeaderId;
    info = shown;
    refreshItemInfo();
}

void UiConvoyGroupMemberListItem::refreshItemInfo()
{
    static constexpr int kEscortingText = 1244, kIdleText = 1245;
    showPlayer();
    showGroupHeroes(heroes, info.heroes, info.heroCount);
    showMemberMeans(txtMeans, info.member, kOtherNameColor, kBadStateColor);

    const bool isEscorting = info.member.isBusy == 1;
    auto* txtState = getWidget<engine::Text>("txt_state");
    setText(txtState, gameText(isEscorting ? kEscortingText : kIdleText));
    txtState->setTextColor(isEscorting ? kBadStateColor : kGoodStateColor);
    // A row without an operation hides its button, which is the case for other members when the
    // player is not the leader.
    getWidget("btn_op")->setVisible(getBtnState() != kNoGroupOp);
    setText(getWidget<engine::Text>("txt_btn_op"), groupOpCaption(getBtnState()));
}

void UiConvoyGroupMemberListItem::showPlayer()
{
    const GroupMemberMain& member = info.member;
    const bool isOwn = war::isPlayer(member.playerId);
    getWidget("img_leader")->setVisible(member.playerId == leaderId);
    portrait->setPortrait(member.portrait);
    portrait->setPeerage(member.peerage);
    portrait->setName(engine::fieldText(member.name), isOwn ? kOwnNameColor : kOtherNameColor);
    portrait->showSelfIcon(isOwn);
    portrait->showLeaderIcon(getItemIndex() == 0);
    setText(getWidget<engine::Text>("txt_official"), nations().getOfficialName(member.officialType));
    setText(getWidget<engine::BitmapText>("fnt_fighting"), member.fighting);
    setText(getWidget<engine::Text>("txt_addition"), formatted("%d%%", member.addition));
}

ConvoyGroupOp UiConvoyGroupMemberListItem::getBtnState() const
{
    const bool isOwn = war::isPlayer(info.member.playerId);
    // The leader gets kDismissGroup on his own row and kKickOut on the others. Anyone else gets
    // kLeaveGroup on his own row and nothing elsewhere, so an outsider sees no button.
    if (war::isPlayer(leaderId))
        return isOwn ? kDismissGroup : kKickOut;
    return isOwn ? kLeaveGroup : kNoGroupOp;
}

// --- The panel

void UiConvoyGroupMemberListPanel::bindMembers()
{
    bindClose();
    bindClick(btnJoin, "btn_join", [this] { join(); });
    const auto fill = [this](UiConvoyGroupMemberListItem* row, int index) {
        // The leader's id is not taken from the member answer but looked up in the handler by
        // group id. The index stays within the members because refreshPanel sets the row count
        // from the same copy.
        row->updateItemInfo(convoys().getLeaderIdByGroupId(group.groupId), group.members[index]);
    };
    bindList(rows, "list_members", fill, { .gradual = true, .touchScale = kConvoyRowTouchScale });

    // Group id 0 means that no answer has come, and onRecvGroupInfoSync sends nothing while it
    // lasts.
    group = {};
    btnJoin->setVisible(false); // until it is known which group this is
}

void UiConvoyGroupMemberListPanel::onShow()
{
    observeAnswer(kConvoyMembersArrived, &UiConvoyGroupMemberListPanel::onRefreshPanel);
    observe(kConvoyGroupChanged, &UiConvoyGroupMemberListPanel::onRecvGroupInfoSync);
    observe(kConvoyGroupOpAnswered, &UiConvoyGroupMemberListPanel::onRecvGroupOpResult);
}

void UiConvoyGroupMemberListPanel::onRefreshPanel(const S2CGroupMembers& arrived)
{
    // The copy has to be replaced before the refresh, since the row filler and listsPlayer read
    // the field and not the argument.
    group = arrived;
    refreshPanel();
}

void UiConvoyGroupMemberListPanel::refreshPanel()
{
    btnJoin->setVisible(!listsPlayer());
    rows->setCount(group.count);
}

bool UiConvoyGroupMemberListPanel::listsPlayer() const
{
    // A count of 0 gives an empty range and so false, which shows the join button.
    return std::any_of(group.members, group.members + group.count,
        [](const GroupMemberInfo& info) { return war::isPlayer(info.member.playerId); });
}

void UiConvoyGroupMemberListPanel::join() const
{
    static constexpr int kAlreadyInText = 1258;
    if (listsPlayer())
        return showMessageWarn(kAlreadyInText);
    // The first member's peerage is taken as the leader's, so this relies on the leader standing
    // first.
    if (requireLeaderPeerage(group.members[0].member.peerage) && requireFreePlace(group.count))
        convoys().requestConvoyGroupOp(kJoinGroup, group.groupId);
}

void UiConvoyGroupMemberListPanel::onRecvGroupInfoSync() const
{
    // Either test is enough: the first holds while the old list still contains the player, the
    // second when he belongs to the group but the list does not show him yet. Changes are ignored
    // while he looks at a strange group.
    if (group.groupId != 0 && (listsPlayer() || convoys().ownGroup.groupId == group.groupId))
        convoys().requestConvoyGroupMemberInfo(group.groupId);
}

void UiConvoyGroupMemberListPanel::onRecvGroupOpResult(const S2CCommonResult& result)
{
    if (result.requestId < kDismissGroupRequest || result.requestId > kKickOutRequest)
        return;
    const bool isDone = result.result == 0;
    showMessageWarn(groupOpResultText(result.requestId, isDone));
    // A join closes the panel when it fails, since he stays outside, and keeps it open when it
    // succeeds. A dismissal is the reverse. Kicking someone out keeps it open either way.
    const bool isOutside
        = result.requestId == kJoinGroupRequest ? !isDone : isDone && result.requestId != kKickOutRequest;
    if (isOutside)
        close();
}
