/*
 * Runs the ranking screen: a tab picks a kind, the kind decides the request, and the answer fills
 * the rows and the player's own line. setRankType is the way in for taps, for showing and for
 * restoring; it sets currentKind, marks the tab and calls onShowRank, which empties the list and
 * sends the request. The observed answers lead to refreshList, which reads the processors' stored
 * lists by currentKind. The own line is built from the player's own data in the same entry types
 * as the rows, so both are drawn by the same code.
 */
#include "Game/Ui/RankingPanel/UiRankingPanel.h"

#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/RankingPanel/Kinds.h"
#include "Game/Ui/RankingPanel/UiRankingItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiRankingPanel> kRegistration(kUiRankingPanel);

static constexpr int kStrengthText = 95;
static constexpr int kLevelText = 1313;
static constexpr int kExploitText = 1314;
static constexpr int kContestScoreText = 1315;
static constexpr int kContestLevelText = 1316;
static constexpr int kChosenOpacity = 255;
static constexpr int kIdleOpacity = 158;
static constexpr float kEnterSeconds = 0.4f;
static constexpr float kEnterInterval = 0.12f;

// Links a tab to its ranking and to the text numbers for the heads of the two value columns.
struct RankingTab {
    int kind;
    int valueHeads[2];
};

// The order is that of the tab buttons, since a button's index is used directly as an index here.
// Guilds need no value heads, because their tab shows a separate set of heads.
static constexpr RankingTab kTabs[] = {
    { kGuildRanking, {} },
    { kLevelRanking, { kLevelText, kStrengthText } },
    { kPeerageRanking, { kLevelText, kStrengthText } },
    { kArenaRanking, { kLevelText, kStrengthText } },
    { kExploitRanking, { kLevelText, kExploitText } },
    { kStrengthRanking, { kLevelText, kStrengthText } },
    { kContestRanking, { kContestLevelText, kContestScoreText } },
};

static int ownRankIn(int kind)
{
    if (kind == kGuildRanking)
        return guild().ownGuildRank;
    // The kinds that share the player's top list share its rank too, so the number belongs to the
    // answer that came last.
    return kind == kArenaRanking ? arena().ownRank : player().topList.ownRank;
}

/// The player, and his guild, as a list would have them.
static TopPlayerEntry ownEntry()
{
    const S2CPlayerAttribute& own = player().attributes;
    TopPlayerEntry entry { .portraitId = player().role.portraitId,
        .camp = own.camp, // his country, also while he fights for a side of the versus map
        .valueA = own.level,
        .valueB = player().calculateTotalDeployHeroFighting(),
        .peerage = own.peerage,
        .valueC = own.exploit,
        .officialType = own.officialType,
        .contestLevel = own.contestLevel,
        .valueD = own.contestScore };
    // The name is a field of the record and not a std::string, so it is copied in after the
    // initializer.
    setField(entry.name, engine::fieldText(player().role.name));
    return entry;
}

static GuildRankEntry ownGuildEntry()
{
    const S2CGuildInfo& own = guild().info;
    GuildRankEntry entry {
        .flag = own.flag, .camp = player().attributes.camp, .values = { own.level, own.memberCount, own.fighting }
    };
    setField(entry.name, engine::fieldText(own.name));
    setField(entry.masterName, engine::fieldText(own.masterName));
    return entry;
}

void UiRankingPanel::bindMembers()
{
    // onShow passes this to setRankType, so the first showing opens on the strength ranking.
    currentKind = kStrengthRanking;
    bindClose();
    bindTabs(tabs,
        { "btn_kind_person_1", "btn_kind_person_2", "btn_kind_person_3", "btn_kind_person_4", "btn_kind_person_5",
            "btn_kind_person_6", "btn_kind_person_7" },
        [this](int button) { setRankType(kTabs[button].kind); });
    bindAll(tabLabels, "txt_btn_%d", 1);
    bind(listTabs, "list_person");
    bind(playerHeads, "node_same_player");
    bind(guildHeads, "node_same_guild");
    bindAll(valueHeads, { "txt_title_01", "txt_title_02" });

    // The row gets its index before its content, because refresh looks up the entry by that index.
    // The kind is read at each fill, so a row filled later uses the kind chosen by then.
    const auto fill = [this](UiRankingItem* row, int index) {
        row->setRank(index);
        row->refresh(currentKind);
    };
    bindList(rows, "list_items", fill, { .touchScale = 0.98f });
    HelperUtils::enableListViewScrollBar(rows->getListView());
    bind(txtNoRank, "txtNoRank");

    hold(ownLine,
        keep(UiRankingLine::create(getWidget("img_self"),
            { "img_player_camp_self", "img_guild_camp_self", "img_vip_self", "node_guildFlag_self" })));
    // Nothing is known about the own place before an answer; updateSelfRank shows the line again.
    ownLine->hide();
    bind(txtOwnRank, "txt_rank"); // the list has no rows yet
    bind(nodeNoGuild, "node_player_no_guild");
}

void UiRankingPanel::onShow()
{
    observeAnswer({ kTopListArrived, kArenaTopListArrived, kArenaRankChanged }, &UiRankingPanel::refreshList);
    // setRankType ignores the kind that is already current, so the field is emptied first. With 1
    // stored, it becomes -1 and 1 is passed on, which counts as a change and sends the request.
    setRankType(std::exchange(currentKind, kNoRanking));
}

void UiRankingPanel::setRankType(int kind)
{
    // Without a root node there are no widgets to change, so the call is dropped and the kind
    // stays as it was.
    if (!getRootNode() || kind == currentKind)
        return;
    const auto* tab = std::ranges::find(kTabs, kind, &RankingTab::kind);
    for (engine::Node* label : tabLabels)
        label->setOpacity(kIdleOpacity);
    if (tab != std::end(kTabs)) {
        currentKind = kind;
        // The position in the table is the button: kStrengthRanking is the sixth row, so it
        // selects button 5.
        selectedRankButton(static_cast<buttonType>(tab - kTabs));
    } else {
        // With no kind set, onShowRank still clears the rows but sends no request.
        currentKind = kNoRanking;
        showMessageWarn(std::string("not set yet !"));
    }
    // The contest is the last tab, so the tab list is moved to its end to bring the button into
    // view.
    if (kind == kContestRanking)
        listTabs->jumpToBottom();
    onShowRank();
}

void UiRankingPanel::selectedRankButton(buttonType button)
{
    tabs->select(button);
    tabLabels[button]->setOpacity(kChosenOpacity);
    setRankTitle(button);
}

void UiRankingPanel::setRankTitle(buttonType button)
{
    const bool isGuild = kTabs[button].kind == kGuildRanking;
    guildHeads->setVisible(isGuild);
    playerHeads->setVisible(!isGuild);
    // For guilds the loop does not run, as the heads it would fill belong to the hidden player
    // set.
    for (size_t i = 0; !isGuild && i < valueHeads.size(); ++i)
        setText(valueHeads[i], gameText(kTabs[button].valueHeads[i]));
}

void UiRankingPanel::onShowRank()
{
    // The rows go before the new answer arrives, as they would otherwise show the former ranking
    // under the new heads.
    rows->setCountFromTop(0);
    txtNoRank->setVisible(false);
    if (currentKind == kNoRanking)
        return;
    beginWait();
    if (currentKind == kGuildRanking) {
        guild().requestInfo(); // comes first, for the line of the player's own
        // The order of the two requests matters: the own line is drawn when the list is refreshed
        // and takes its values from the guild info.
        guild().requestRankingFightingTopList();
    } else if (currentKind == kArenaRanking)
        arena().requestRankingTopList();
    else
        player().requestRankingTopList(currentKind == kContestRanking ? kContestList : currentKind);
}

void UiRankingPanel::refreshList()
{
    // Guilds have their own store, and rankedPlayers would give an empty span for them. With no
    // kind chosen the count is 0.
    const int count = currentKind == kGuildRanking ? guild().topGuilds.getCount()
                                                   : static_cast<int>(rankedPlayers(currentKind).size());
    rows->setCountFromTop(count);
    txtNoRank->setVisible(count < 1);
    HelperUtils::playListEnterAnimation(rows->getListView(), kEnterSeconds, kEnterInterval);
    updateSelfRank();
}

void UiRankingPanel::updateSelfRank()
{
    // Only the guild ranking can lack an own entry. In that case a notice replaces the rank number
    // and the guild columns are blanked; in the other kinds the player is shown with or without a
    // guild.
    const bool lacksGuild = currentKind == kGuildRanking && !guild().isInGuild();
    ownLine->show();
    nodeNoGuild->setVisible(lacksGuild);
    txtOwnRank->setVisible(!lacksGuild);
    setText(txtOwnRank, ownRankIn(currentKind));
    if (lacksGuild)
        ownLine->showNoGuild();
    else if (currentKind == kGuildRanking)
        ownLine->showGuild(ownGuildEntry());
    else
        ownLine->showPlayer(ownEntry(), currentKind);
}
