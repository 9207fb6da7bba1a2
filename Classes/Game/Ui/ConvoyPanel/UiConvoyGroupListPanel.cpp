/*
 * Lists convoy groups and lets the player create, join, leave or dismiss one. A row copies its
 * group from the handler by index and derives its button from that copy, so caption and operation
 * agree. Operations go out as requests and change nothing here; their results, like notices of a
 * changed group, make the panel request the list again, and its arrival refills the rows.
 */
#include "Game/Ui/ConvoyPanel/UiConvoyGroupListPanel.h"

#include "Game/Protocol/NationProcessor.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/Common/Parts/TapPause.h"
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"

static const RegisterUi<UiConvoyGroupListPanel> kRegistration(kUiConvoyGroupListPanel);

// --- A row

void UiConvoyGroupListItem::onInit()
{
    bindPart(leader, "node_player");
    leader->setLevel(-1);
    bindParts(heroes, "node_convoy_hero_%d");
    bindClick("btn_op", [this] { operate(); });
    // The member panel listens for the answer but does not ask by itself, so the request has to be
    // made here, with this row's group id.
    const auto showMembers = [this] {
        beginWait();
        convoys().requestConvoyGroupMemberInfo(group.groupId);
        openPanel(kUiConvoyGroupMemberListPanel);
    };
    setTapAction(showMembers, kClickSound);
}

void UiConvoyGroupListItem::updateItemIndex(int index)
{
    // An index out of range gives an empty group, so the row does not keep the data of an earlier
    // one.
    group = index >= 0 && index < convoys().groupCount ? convoys().groups[index] : GroupEntry {};
    leader->showLeaderIcon(index == 0);
    refreshItemInfo();
}

void UiConvoyGroupListItem::refreshItemInfo()
{
    getWidget("img_self_team")->setVisible(isInTeam(player().role.playerId));
    leader->setName(engine::fieldText(group.leaderName), kOtherNameColor);
    leader->setPortrait(group.leaderPortrait);
    leader->setPeerage(group.leaderPeerage);
    showGroupHeroes(heroes, group.heroes, group.heroCount);
    setText(getWidget<engine::Text>("txt_official"), nations().getOfficialName(group.leaderOfficialType));
    setText(getWidget<engine::BitmapText>("fnt_fighting"), group.fighting);
    setText(getWidget<engine::Text>("txt_member_count"), formatted("%d/%d", group.memberCount, kConvoyPlaces));
    setText(getWidget<engine::Text>("txt_addition"), formatted("%d%%", group.addition));
    setText(getWidget<engine::Text>("txt_btn_op"), groupOpCaption(getBtnState()));
}

bool UiConvoyGroupListItem::isInTeam(int playerId) const
{
    // The count is clamped because it sets the end of the scan: a negative or too large one would
    // otherwise run outside the ids.
    return std::count(group.memberIds, group.memberIds + std::clamp(group.memberCount, 0, kConvoyPlaces), playerId) > 0;
}

ConvoyGroupOp UiConvoyGroupListItem::getBtnState() const
{
    // The leader is tested first, or one who is also listed among the members would be offered
    // kLeaveGroup.
    if (war::isPlayer(group.leaderId))
        return kDismissGroup;
    return isInTeam(player().role.playerId) ? kLeaveGroup : kJoinGroup;
}

void UiConvoyGroupListItem::operate() const
{
    const ConvoyGroupOp operation = getBtnState();
    // Joining alone has conditions, and the place is checked before the peerage. A refused attempt
    // does not reach takesTap.
    const bool isAllowed
        = operation != kJoinGroup || (requireFreePlace(group.memberCount) && requireLeaderPeerage(group.leaderPeerage));
    if (isAllowed && takesTap(getHome())) // the answer puts another operation, or another group, under the finger
        convoys().requestConvoyGroupOp(operation, group.groupId);
}

// --- The panel

static void createGroup()
{
    static constexpr int kAlreadyCaptainText = 1259;
    // The count is checked first, since groups[0] means nothing in an empty list.
    if (convoys().groupCount > 0 && war::isPlayer(convoys().groups[0].leaderId)) // his own stands first
        showMessageWarn(kAlreadyCaptainText);
    else
        convoys().requestConvoyGroupOp(kCreateGroup, -1);
}

void UiConvoyGroupListPanel::bindMembers()
{
    bindClose();
    bindClick("btn_create", createGroup);
    bindList(rows, "list_items", [](UiConvoyGroupListItem* row, int index) { row->updateItemIndex(index); },
        { .touchScale = kConvoyRowTouchScale, .emptyNote = "txt_empty" });
}

void UiConvoyGroupListPanel::onShow()
{
    observeAnswer(kConvoyGroupsArrived, &UiConvoyGroupListPanel::refreshPanel);
    observe(kConvoyGroupOperated, &onGroupOperate);
    observe(kConvoyGroupChanged, [] { convoys().requestConvoyGroupList(); });
    beginWait();
    convoys().requestConvoyGroupList();
}

void UiConvoyGroupListPanel::refreshPanel() { rows->setCount(convoys().groupCount); }

void UiConvoyGroupListPanel::onGroupOperate(const S2CCommonResult& result)
{
    // The test relies on the request ids from creating to leaving being in one run; results
    // outside it are ignored.
    if (result.requestId < kCreateGroupRequest || result.requestId > kLeaveGroupRequest)
        return;
    showMessageWarn(groupOpResultText(result.requestId, result.result == 0));
    // A refused leave ends here after its message, while a refused join goes on to reload the
    // list, as a success does.
    if (result.result != 0 && result.requestId != kJoinGroupRequest)
        return;
    beginWait();
    convoys().requestConvoyGroupList(); // a group that refuses him has changed, too
}

UiConvoyGroupListItem* UiConvoyGroupListPanel::getTopFightingJoinBtn() const
{
    auto* top = rows ? static_cast<UiConvoyGroupListItem*>(rows->getItem(0)) : nullptr;
    // A top group that the player leads or belongs to yields kDismissGroup or kLeaveGroup, and so
    // null.
    return top && top->getBtnState() == kJoinGroup ? top : nullptr;
}
