/*
 * Lists the nation's members, highest post first, and lets the ruler lock and unlock them. Each
 * time it is shown, the panel empties the shared member list, asks for a new one and fills the
 * rows when the answer arrives. Rows hold no member record: they look theirs up by index in that
 * shared list and keep just the player's id for their buttons. Answers to locking and unlocking
 * renew only the ticket counts of the rows in view.
 */
#include "Game/Ui/NationPanel/UiNationMemberPanel.h"

#include "Game/Data/PropNumbers.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Ui/Common/Boxes/UiTargetPlayerCroupPanel.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"

static const RegisterUi<UiNationMemberPanel> kRegistration(kUiNationMemberPanel);

// Three days, 259,200 seconds. A member away for two days (172,800) gets the time elapsed; from
// exactly three days on, the fixed text appears instead.
static constexpr int kLongAbsence = 3 * 86'400;
static constexpr int kLongAbsentText = 1394;
static constexpr int kOnlyRulerText = 1400, kNoTicketText = 1355, kAskToLockText = 1399;
static constexpr int kLockedText = 1309, kNotLockedText = 1310, kUnlockedText = 1339, kNotUnlockedText = 1340;

// Tells whether the player holds the throne and, if not, also shows the warning, so callers simply
// stop.
static bool requireThrone()
{
    const bool isRuler = nation::own().officialType == kRuler;
    if (!isRuler)
        showMessageWarn(kOnlyRulerText);
    return isRuler;
}

void UiNaitonMemberListItem::onInit()
{
    bind(imgHead, "img_head");
    bind(txtTickets, "txt_prop_count");
    setTapAction([this] { UiTargetPlayerCroupPanel::ask(playerId, imgHead); });
    bindClick("btn_lock", [this] { askToLock(); });
    bindClick("btn_open", [this] { unlock(); });
}

void UiNaitonMemberListItem::refreshListItem()
{
    const NationMemberEntry* member = nations().members.getByIndex(getItemIndex());
    // With no member at this index, the row keeps what it showed before.
    if (!member)
        return;
    // The tap, lock and unlock actions read this id when they run, so it must change along with
    // the member shown.
    playerId = member->playerId;
    setText(getWidget<engine::Text>("txt_name"), member->name);
    setText(getWidget<engine::Text>("txt_lvl"), member->level);
    setText(getWidget<engine::Text>("txt_fighting"), member->fighting);
    setText(getWidget<engine::Text>("txt_peerage"), nameOfRow<PeerageConfig>(member->peerage));
    setText(getWidget<engine::Text>("txt_official"), nameOfRow<OfficialTypeConfig>(member->officialType));
    setText(getWidget<engine::Text>("txt_guildname"), member->guildName);
    // A post of 0 or less means there is no guild role to name, and the text is emptied so that a
    // reused row doesn't keep the last one.
    setText(getWidget<engine::Text>("txt_guildrole"), member->guildPost > 0 ? guildRoleName(member->guildPost) : "");
    setText(getWidget<engine::BitmapText>("txt_vip"), formatText(kVipFormat, member->vipLevel));
    showVipLevel(getWidget<engine::ImageView>("img_vip"), member->vipLevel);
    showPortrait(imgHead, member->portrait);
    showPresence(*member);
    refreshPropCount();
}

void UiNaitonMemberListItem::showPresence(const NationMemberEntry& member)
{
    getWidget("txt_nation_member_online")->setVisible(member.isOnline == 1);
    auto* txtAway = getWidget<engine::Text>("txt_nation_member_offline");
    txtAway->setVisible(member.isOnline == 0);
    setText(txtAway,
        nation::secondsSince(member.lastLogin) < kLongAbsence
            ? HelperUtils::daysEplased(serverNow(), member.lastLogin, false)
            : gameText(kLongAbsentText));
}

void UiNaitonMemberListItem::refreshPropCount()
{
    const int tickets = heldProps(kLockTicket);
    // Locking takes one ticket: with three held this reads "1/3" in green, with none "1/0" in red.
    setText(txtTickets, formatted("1/%d", tickets));
    txtTickets->setTextColor(tickets > 0 ? kSoftGreen : kSoftRed);
}

void UiNaitonMemberListItem::askToLock() const
{
    if (!requireThrone())
        return;
    // The throne is checked first, so a player who isn't the ruler hears about that and not about
    // tickets.
    if (heldProps(kLockTicket) < 1)
        return showMessageWarn(kNoTicketText);
    // The id is copied into the action, so the answer still concerns this member if the row shows
    // another one by then.
    confirm(kAskToLockText, [id = playerId] { nations().requestMemberLock(id); });
}

void UiNaitonMemberListItem::unlock() const
{
    // Unlocking needs the throne but, unlike locking, neither a ticket nor a confirmation.
    if (requireThrone())
        nations().requestMemberOpen(playerId);
}

void UiNationMemberPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiNationMemberPanel::bindMembers()
{
    bindClose();
    bindList(rows, "list_view", [](UiNaitonMemberListItem* row, int) { row->refreshListItem(); },
        { .gradual = true, .touchScale = 0.99f });
    HelperUtils::enableListViewScrollBar(rows->getListView());
}

void UiNationMemberPanel::onShow()
{
    // The rows go before the records they look up by index. Emptying both keeps the last visit's
    // members from showing while the new list is on its way.
    rows->setCount(0);
    nations().members.clear();
    observeAnswer(kNationMembersArrived, &UiNationMemberPanel::onRecvNationMemberList);
    observeAnswer(kNationMemberLocked, &UiNationMemberPanel::onRecvNationMemberLock);
    observeAnswer(kNationMemberOpened, &UiNationMemberPanel::onRecvNationMemberOpen);
    beginWait();
    nations().requestMemberList();
}

/// Among equals, those who are online stay first.
void UiNationMemberPanel::refreshUi()
{
    auto& members = nations().members;
    members.sort(
        [](const NationMemberEntry& a, const NationMemberEntry& b) { return a.officialType > b.officialType; });
    rows->setCount(members.getCount());
}

void UiNationMemberPanel::onRecvNationMemberLock(const S2CCommonResult& result)
{
    showMessageWarn(result.result == 0 ? kLockedText : kNotLockedText);
    updateMemberListItem();
}

void UiNationMemberPanel::onRecvNationMemberOpen(const S2CCommonResult& result)
{
    showMessageWarn(result.result == 0 ? kUnlockedText : kNotUnlockedText);
    updateMemberListItem();
}

void UiNationMemberPanel::updateMemberListItem()
{
    // Every row shows the same number of tickets, so all those in view are renewed. Rows filled
    // later read the count in refreshListItem.
    for (UiNaitonMemberListItem* row : rows->getVisibleRows())
        row->refreshPropCount();
}
