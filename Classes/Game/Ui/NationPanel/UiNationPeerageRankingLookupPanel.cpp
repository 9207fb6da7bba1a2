/*
 * Lists the players who hold one rank, under the rank's name and total. lookUp() stores the rank
 * and sends the request; on a first opening the root stays hidden until onRevPlayers() reveals it
 * and fills the rows from the shared nations().peeragePlayers. The total comes from the separate
 * peerageCounts list, so it need not match the number of rows.
 */
#include "Game/Ui/NationPanel/UiNationPeerageRankingLookupPanel.h"

#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Boxes/UiTargetPlayerCroupPanel.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"

static const RegisterUi<UiNationPeerageRankingLookupPanel> kRegistration(kUiNationPeerageRankingLookupPanel);

/// One player; a tap shows his team.
class UiNationPeerageRankingLookupListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationPeerageRankingListItem.csb";

    void onInit() override
    {
        bind(txtName, "txt_name");
        bind(txtPeerage, "txt_peerage");
        bind(txtFighting, "txt_fight");
        bind(imgCamp, "img_camp");
        bindPart(portrait, "node_player");
        // The id is read at the moment of the tap, so a reused row asks about the player it shows
        // then.
        setTapAction([this] { UiTargetPlayerCroupPanel::ask(playerId, portrait->getBoundNode()); });
    }

    void refresh()
    {
        const PeeragePlayerEntry* player = nations().peeragePlayers.getByIndex(getItemIndex());
        // Without an entry the row keeps its former texts and player id.
        if (!player)
            return;
        playerId = player->playerId;
        portrait->setLevel(player->level);
        portrait->setVipLevel(player->vipLevel);
        portrait->setPortrait(player->portrait);
        setText(txtName, player->name);
        const auto* rank = findConfig<PeerageConfig>(player->peerage);
        // Rank 7 named Duke reads "Duke(7)"; a rank without a config row leaves the text empty.
        setText(txtPeerage, rank ? formatted("%s(%d)", rank->name, player->peerage) : "");
        setText(txtFighting, player->fighting);
        showFrame(imgCamp, g_CommonCampFlagsSmall[player->camp]);
    }

private:
    engine::Text* txtName = nullptr;
    engine::Text* txtPeerage = nullptr;
    engine::Text* txtFighting = nullptr;
    engine::ImageView* imgCamp = nullptr;
    UiPlayerItemCircle* portrait = nullptr;
    int playerId = -1;
};

int UiNationPeerageRankingLookupPanel::playersOfRank(int level)
{
    const auto& counts = nations().peerageCounts; // not by id: the lowest rank is 0
    const auto* found = std::ranges::find(counts, level, &PeerageCountEntry::peerage);
    // A rank missing from the counts has 0 players.
    return found == counts.end() ? 0 : found->playerCount;
}

void UiNationPeerageRankingLookupPanel::bindMembers()
{
    // Here -1 tells onShow() that no rank has been looked up yet, and hasPlayers keeps the root
    // hidden until the first answer.
    peerageLevel = -1;
    hasPlayers = false;
    bindClose();
    bindClick("Panel_13", [this] { onClickedBtn(0); }, kNoSound);
    bind(txtRank, "txt_rank");
    bind(txtTotal, "txt_totalcount");
    bindList(rows, "listItems", [](UiNationPeerageRankingLookupListItem* row, int) { row->refresh(); },
        { .gradual = true, .touchScale = 0.98f, .emptyNote = "node_blank" });
}

void UiNationPeerageRankingLookupPanel::onShow()
{
    getRootNode()->setVisible(hasPlayers);
    observeAnswer(kPeeragePlayersArrived, &UiNationPeerageRankingLookupPanel::onRevPlayers);
    observe(kReconnected, [this] { lookUp(peerageLevel); });
    if (peerageLevel != -1) // shown again: its answer brings it back
        lookUp(peerageLevel);
}

void UiNationPeerageRankingLookupPanel::lookUp(int level)
{
    // The level must be stored before the answer comes, because refresh() takes the title and the
    // total from it.
    setPeerageLevel(level);
    nations().requestPeeragePlayer(level);
    beginWait();
}

void UiNationPeerageRankingLookupPanel::onRevPlayers()
{
    hasPlayers = true;
    getRootNode()->setVisible(true);
    refresh();
}

void UiNationPeerageRankingLookupPanel::refresh()
{
    // Without a layout there are no widgets to fill.
    if (!getRootNode())
        return;
    rows->setCount(nations().peeragePlayers.getCount());
    // For an unknown rank the rows are still updated; only the title and the total stay as they
    // were.
    if (const auto* rank = findConfig<PeerageConfig>(peerageLevel)) {
        setText(txtRank, rank->name);
        setText(txtTotal, playersOfRank(rank->id));
    }
}

void UiNationPeerageRankingLookupPanel::onClickedBtn(int button)
{
    if (button == 0)
        closeWithAniamtionIfPosssible();
}
