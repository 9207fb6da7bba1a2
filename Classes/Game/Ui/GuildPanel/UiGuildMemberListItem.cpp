/*
 * Fills the rows of both member lists from the one list held by the guild handler. A row stores no
 * member: it looks him up by its own index when it is refreshed or its button is clicked. So
 * sortGuildMembers must run before the rows are filled, and a new order needs a refresh. refresh
 * calls the virtual showMember, by which the row for the own guild adds the VIP level and the
 * button.
 */
#include "Game/Ui/GuildPanel/UiGuildMemberListItem.h"

#include "Game/Data/NationTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/GuildPanel/UiGuildMemberPanel.h"
#include "Game/Ui/Screen.h"

static auto& members() { return guild().members; }

int sortGuildMembers()
{
    // Fields are compared in this order, larger first, and the next counts only on a tie: a member
    // online at level 5 stands above one offline at level 90.
    sortBy(members(), [](const MemberEntry& one) {
        return descending(std::tuple(one.isOnline == 1, one.post, one.peerage, one.level, one.vipLevel));
    });
    return members().getCount();
}

void UiGuildOtherMenberListItem::onInit()
{
    bind(txtName, "txt_name");
    bind(txtPeerage, "txt_peerage");
    bind(txtLevel, "txt_lvl");
    bind(txtStrength, "txt_strength");
    bind(txtOfficial, "txt_official");
    bind(txtPost, "txt_pos");
    bind(txtLastLogin, "txt_login_date");
    bind(onlineMark, "txt_login_donline");
    bind(portraitFrame, "sp_icon_bg");
    bind(imgHead, "img_head");
    getWidget("img_vip")->setVisible(false);
    autoToRootSize();
}

void UiGuildOtherMenberListItem::refresh()
{
    // Without a member at this index the row keeps what it last showed.
    if (const MemberEntry* member = members().getByIndex(getItemIndex()))
        showMember(*member);
}

void UiGuildOtherMenberListItem::showMember(const MemberEntry& member)
{
    const auto* official = findConfig<OfficialTypeConfig>(member.officialType);
    setText(txtName, member.name);
    setText(txtPeerage, nameOfRow<PeerageConfig>(member.peerage));
    setText(txtPost, guildRoleName(member.post));
    setText(txtLevel, member.level);
    setText(txtOfficial, official ? official->name : "");
    setText(txtStrength, member.fighting);
    showPortrait(imgHead, member.portrait);

    // Anything but 1 counts as offline, the same test as in the sorting.
    const bool isOnline = member.isOnline == 1;
    HelperUtils::setSpriteGray(portraitFrame, !isOnline);
    onlineMark->setVisible(isOnline);
    txtLastLogin->setVisible(!isOnline);
    setText(txtLastLogin, HelperUtils::daysEplased(serverNow(), member.lastLogin, false));
}

void UiGuildMemberListItem::onInit()
{
    UiGuildOtherMenberListItem::onInit();
    bind(fntVip, "txt_vip");
    bindTouchArea(btnManage, "btn_manager", [this] { openOperations(); }, kClickSound);
}

void UiGuildMemberListItem::showMember(const MemberEntry& member)
{
    UiGuildOtherMenberListItem::showMember(member);
    setText(fntVip, formatText(kVipFormat, member.vipLevel));
    // Hidden on the player's own row, whatever his post.
    btnManage->setVisible(
        member.playerId != player().role.playerId && hasMemberButton(player().attributes.guildPosition, member.post));
}

void UiGuildMemberListItem::openOperations()
{
    static constexpr float kGap = 20;
    const MemberEntry* member = members().getByIndex(getItemIndex());
    // The point lies 20 left of the button, level with its top: for a height of 50 it is (-20, 50)
    // in the button's own space.
    if (auto* panel = findOpenPanel<UiGuildMemberPanel>(); panel && member)
        panel->showTips(btnManage->toWorldSpace({ -kGap, btnManage->getContentSize().height }), *member);
}
