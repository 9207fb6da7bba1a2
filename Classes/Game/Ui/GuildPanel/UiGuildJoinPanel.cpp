/*
 * Lists the guilds of the player's camp and handles the answer to a request to join one. Filling
 * the rows takes two answers: the arrival of the guild list makes the panel ask for the player's
 * applications, and their arrival calls refresh. The refresh button enters the same chain at its
 * start. A player who gets into a guild, at once or by approval, is passed on to showOwnGuild.
 */
#include "Game/Ui/GuildPanel/UiGuildJoinPanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/GuildPanel/GuildListItems.h"
#include "Game/Ui/GuildPanel/GuildWays.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildJoinPanel> kRegistration(kUiGuildJoinPanel);

static constexpr int kCountFormat = 52;

void UiGuildJoinPanel::loadUiTypeConfiguration()
{
    setStyle({ .sheets = { "ui/guildPanel/guildPanel.plist" } }); // for the medals
}

void UiGuildJoinPanel::bindMembers()
{
    bindClose();
    bindClick("btn_refresh", [] { guild().requestList(); });
    bind(txtCount, "txt_num");
    // Rows index listed directly, so it must hold as many guilds as setCount was told.
    bindList(rows, "listItems", [this](UiGuildJoinListItem* row, int index) { row->setGuildBase(listed[index]); },
        { .gradual = true, .touchScale = 0.99f, .emptyNote = "txt_empty" });
    HelperUtils::enableListViewScrollBar(rows->getListView());
}

void UiGuildJoinPanel::onShow()
{
    guild().guilds.clear();
    observe(kGuildsArrived, &UiGuildJoinPanel::onRecvGuildList);
    observe(kGuildJoinAnswered, &UiGuildJoinPanel::onRecvJoinApply);
    observeAnswer(kAppliedGuildsArrived, &UiGuildJoinPanel::onRecvGuildAppliedInfo);
    observe(kGuildApplicationApproved, &UiGuildJoinPanel::onRecvGuildApplyApproved);
    beginWait();
    guild().requestList();
}

void UiGuildJoinPanel::onRecvGuildApplyApproved() { showOwnGuild(); }

void UiGuildJoinPanel::onRecvGuildList() { guild().requestAppliedRequest(); }

void UiGuildJoinPanel::refresh()
{
    const int camp = player().role.camp;
    listed.clear();
    std::ranges::copy_if(
        guild().guilds, std::back_inserter(listed), [camp](const GuildBase& one) { return one.camp == camp; });
    rows->setCount(static_cast<int>(listed.size()));
    // Counts this camp alone: with 30 guilds known and 12 in the camp, it shows 12.
    setText(txtCount, formatText(kCountFormat, listed.size()));
}

void UiGuildJoinPanel::onRecvJoinApply(const S2CCommonResult& answer)
{
    enum { kJoined, kFiled, kFirstRefusal };
    // Indexed by the result minus 2: result 2 gives kGuildFullText, 3 gives 203 and 5 gives 197; 6
    // is past the end.
    static constexpr int kRefusalTexts[] = { kGuildFullText, 203, 204, 197 };
    if (answer.result == kJoined) {
        endWait();
        showOwnGuild();
    } else if (answer.result == kFiled) {
        // Asks for the applications anew; their arrival refreshes the rows.
        guild().requestAppliedRequest();
    } else if (answer.result >= kFirstRefusal && answer.result - kFirstRefusal < std::ssize(kRefusalTexts)) {
        endWait();
        showMessageWarn(kRefusalTexts[answer.result - kFirstRefusal]);
    }
}
