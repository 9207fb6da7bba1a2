/*
 * Lists the own guild's members and places the pop-up with what may be done to one. When the list
 * arrives it is sorted and the row count set; after an operation the whole list is asked for again
 * instead of changing one row. A row's button leads to showTips.
 */
#include "Game/Ui/GuildPanel/UiGuildMemberPanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/GuildPanel/UiGuildMemberListItem.h"
#include "Game/Ui/GuildPanel/UiGuildMemberTips.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildMemberPanel> kRegistration(kUiGuildMemberPanel);

static constexpr int kOwnGuild = 0;

void UiGuildMemberPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiGuildMemberPanel::bindMembers()
{
    bindClose();
    bindList(rows, "list_view", [](UiGuildMemberListItem* row, int) { row->refresh(); },
        { .gradual = true, .touchScale = 0.99f });
    HelperUtils::enableListViewScrollBar(rows->getListView());
    bindPart(tips, "tips");
    tips->hide();
    // Leaves the touch to what lies beneath, or the rows could not be used.
    bindClick("touch", [this] { tips->hide(); }, kNoSound)->setSwallowTouches(false);
}

void UiGuildMemberPanel::onShow()
{
    // The list is shared with the panel for other guilds, so whatever was left there goes first.
    guild().members.clear();
    rows->setCount(0);
    beginWait();
    observeAnswer({ kGuildMembersArrived, kPlayerGuildChanged }, &UiGuildMemberPanel::refreshUi);
    observeAnswer(kGuildMemberOperated, [] { guild().requestMemberList(kOwnGuild); });
    guild().requestMemberList(kOwnGuild);
}

void UiGuildMemberPanel::refreshUi() { rows->setCount(sortGuildMembers()); }

void UiGuildMemberPanel::showTips(engine::Vec2 worldPoint, const MemberEntry& member)
{
    engine::Node* node = getRootNode() ? tips->getBoundNode() : nullptr;
    if (!node || !node->getParent())
        return;
    // show comes before refresh, which may hide the pop-up again. The size is read only after
    // refresh, which fits it to the rows.
    tips->show();
    tips->setTarget(member);
    tips->refresh();
    const engine::Size size = node->getContentSize();
    // With a size of 200 by 180, the point (500, 100) gives (300, 0), not (300, -80).
    const float bottom = std::max(worldPoint.y - size.height, 0.0f); // below the lowest rows there is no room
    node->setPosition(node->getParent()->toNodeSpace({ worldPoint.x - size.width, bottom }));
}
