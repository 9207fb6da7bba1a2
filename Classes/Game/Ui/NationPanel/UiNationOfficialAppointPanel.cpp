/*
 * Offers the players who may take a post and sends the ruler's choice. The caller opens the panel
 * and then names the post through setLordItem, which requests the candidates. Their answer is
 * filtered into the panel's own list, which the rows show by index. A tapped row reports its
 * player to the panel, which keeps the id, moves the mark and enables the button. A successful
 * appointment closes the panel and announces that the officials changed.
 */
#include "Game/Ui/NationPanel/UiNationOfficialAppointPanel.h"

#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"

static const RegisterUi<UiNationOfficialAppointPanel> kRegistration(kUiNationOfficialAppointPanel);

static constexpr int kAppointedText = 919;

/// Empty for a player without a post.
static std::string heldPost(const PlayerOfficial& candidate)
{
    const std::string post = nameOfRow<OfficialTypeConfig>(candidate.officialType);
    const bool isCentral = candidate.officialType == kGeneral || candidate.officialType == kChancellor;
    // The city's name goes in front only for posts tied to a city. A general or chancellor shows
    // the bare post even with a city id set, and so does anyone whose city id is below 1.
    return post.empty() || isCentral || candidate.officialCityId < 1
        ? post
        : nameOfRow<CityConfig>(candidate.officialCityId) + post;
}

static bool mayBeAppointed(const PlayerOfficial& candidate)
{
    // Players can't appoint themselves. A candidate without a post always qualifies otherwise; one
    // with a post must rank below the player, so at rank 6 a holder of 5 passes and one of 6 does
    // not.
    return !war::isPlayer(candidate.playerId)
        && (candidate.officialType == kNoPost || candidate.officialType < nation::own().officialType);
}

void UiNationOfficialAppointListItem::onInit()
{
    bind(imgChosen, "img_sel");
    setSel(false);
    bindTouchArea("layout_touch", [this] { choose(); });
    autoToRootSize();
}

void UiNationOfficialAppointListItem::setData(const PlayerOfficial& candidate)
{
    data = candidate;
    showPortrait(getWidget<engine::ImageView>("img_head"), data.portrait);
    setText(getWidget<engine::Text>("txt_name"), data.name);
    setText(getWidget<engine::Text>("txt_level"), data.level);
    setText(getWidget<engine::Text>("txt_fight"), data.fighting);
    setText(getWidget<engine::Text>("txt_officer"), nameOfRow<PeerageConfig>(data.peerage));
    auto* txtPost = getWidget<engine::Text>("txt_lord");
    setText(txtPost, heldPost(data));
    // Hidden when heldPost gives nothing, and shown again when a reused row gets a candidate with
    // a post.
    txtPost->setVisible(!txtPost->getString().empty());
    getWidget("txt_online")->setVisible(data.isOnline == 1);
    auto* txtAway = getWidget<engine::Text>("txt_leave_time");
    txtAway->setVisible(data.isOnline != 1);
    setText(txtAway, HelperUtils::daysEplased(serverNow(), data.lastLeave, false));
}

void UiNationOfficialAppointListItem::choose() const
{
    // The id is 0 until setData has filled the row, so a tap before that does nothing.
    if (data.playerId < 1)
        return;
    playSound(kClickSound);
    if (auto* panel = findOpenPanel<UiNationOfficialAppointPanel>())
        panel->onSelPlayerID(data);
}

void UiNationOfficialAppointPanel::bindMembers()
{
    // Binding clears the post, so setLordItem has to be called after it, or the request would
    // carry post 0.
    postId = chosenId = 0;
    bindClick("btn_close", popPanel);
    bindClick(btnAppoint, "btn_appoint", [this] { appoint(); });
    btnAppoint->setEnabled(false);
    bindList(rows, "listItems",
        [this](UiNationOfficialAppointListItem* row, int index) {
            // The row may ask for an index the filtered list doesn't have.
            if (index >= std::ssize(candidates))
                return;
            row->setData(candidates[index]);
            // The choice is kept as a player id, not a row, so the mark follows the player when
            // rows are filled anew. The test for above 0 keeps "nobody chosen" from matching.
            row->setSel(chosenId > 0 && candidates[index].playerId == chosenId);
        },
        { .gradual = true, .emptyNote = "node_blank" });
    HelperUtils::enableListViewScrollBar(rows->getListView());
}

void UiNationOfficialAppointPanel::onShow()
{
    observeAnswer(kOfficialCandidatesArrived, &UiNationOfficialAppointPanel::onRecievePlayers);
    observeAnswer(kOfficialAppointed, &UiNationOfficialAppointPanel::onAppointResult);
}

void UiNationOfficialAppointPanel::setLordItem(const OfficialEntry& post)
{
    postId = post.postId;
    nations().requestNationOfficialAppointPlayerList();
    beginWait();
}

void UiNationOfficialAppointPanel::refreshContent()
{
    candidates.clear();
    std::ranges::copy_if(nations().candidates, std::back_inserter(candidates), mayBeAppointed);
    // The count is set after the copy, because filling a row reads candidates by index.
    rows->setCount(static_cast<int>(candidates.size()));
}

void UiNationOfficialAppointPanel::onSelPlayerID(const PlayerOfficial& candidate)
{
    if (!getRootNode())
        return;
    chosenId = candidate.playerId;
    if (chosenId >= 1)
        btnAppoint->setEnabled(!war::isPlayer(chosenId));
    // Rows in view are updated at once; the others get their mark when they are filled.
    for (UiNationOfficialAppointListItem* row : rows->getVisibleRows())
        row->setSel(row->getData().playerId == chosenId);
}

void UiNationOfficialAppointPanel::appoint() const
{
    if (chosenId < 1)
        return;
    nations().requestNationOfficialAppointRequest(chosenId, postId);
    beginWait();
}

void UiNationOfficialAppointPanel::onAppointResult(const S2CCommonResult& result)
{
    // On failure the panel stays open with its choice, so the ruler can try again.
    if (result.result != 0)
        return;
    showMessageWarn(kAppointedText);
    closeWithAniamtionIfPosssible();
    // The rows of the officials' list observe this and refresh, which brings the new holder into
    // view.
    post(kOfficialsChanged);
}
