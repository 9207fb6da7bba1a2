/*
 * Shows the ladder of ranks, the player's portrait and rank, and the salary that he can collect.
 * Opening asks the server for the peerage count, while refresh draws from what the client already
 * holds. Collecting begins a wait and sends a request; its answer comes to onRecvSalaryAward,
 * which shows the awards or a warning and sets the button anew. The counter kCounterPeerageSalary
 * decides whether the button is enabled.
 */
#include "Game/Ui/NationPanel/UiNationPeeragePanel.h"

#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationPeerageRankingItem.h"

static const RegisterUi<UiNationPeeragePanel> kRegistration(kUiNationPeeragePanel);

void UiNationPeeragePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur,
        .adaptIPhoneX = true,
        .sheets = { "ui/guildPanel/guildEffectHalfSize.plist", "ui/guildPanel/guildPanel.plist" } });
}

void UiNationPeeragePanel::bindMembers()
{
    bindClick("btn_close", [this] { onClickedBtn(kClose); });
    bindClick(btnReward, "btn_reward", [this] { onClickedBtn(kReceiveSalary); });
    // The portrait and its touch area are two widgets with the same action.
    for (const char* name : { "btn_change_player_portrait", "touch_change_player_portrait" })
        bindClick(name, [this] { onClickedBtn(kChangePortrait); });
    bindParts(salary, "salary_award_%d");
    bindList(ladder, "listItems", [](UiNationPeerageRankingItem* row, int) { row->refresh(); }, { .gradual = true });
    bind(imgPortrait, "img_player_portrait");
    bind(txtRank, "txt_myRank");
    // Set at each opening, so that only the first refresh moves the ladder; later ones leave it
    // where the player has scrolled.
    isJumpPending = true;
}

void UiNationPeeragePanel::onShow()
{
    observeAnswer(kPeerageSalaryAnswered, &UiNationPeeragePanel::onRecvSalaryAward);
    nations().requestPeerageCount();
}

void UiNationPeeragePanel::refresh()
{
    if (!getRootNode())
        return;
    // The rows must be counted before the jump to the player's rank, which needs them in the list.
    ladder->setCount(allConfigs<PeerageConfig>().size());
    if (std::exchange(isJumpPending, false))
        UiNationPeerageRankingItem::jumpToOwnRank(ladder->getListView());
    if (const auto* portrait = findConfig<PeeragePortraitConfig>(player().role.portraitId))
        showFile(imgPortrait, portrait->iconF);
    if (const auto* rank = findConfig<PeerageConfig>(nation::own().peerage))
        setText(txtRank, rank->name);
    refreshSalaryButton();
    refreshPeerageSalary();
}

void UiNationPeeragePanel::refreshPeerageSalary()
{
    const auto* row = findConfig<PeerageSalaryConfig>(nation::own().peerage);
    // A rank without a salary row passes an empty list, which clears the cells of an earlier rank.
    showAwards(salary, row ? awardsOf(row->awardType, row->awardParam, row->awardCount) : std::vector<AwardTriple>());
}

void UiNationPeeragePanel::refreshSalaryButton()
{
    // One collection is enough to disable the button: a counter of 0 enables it, 1 or more does
    // not.
    btnReward->setEnabled(player().getCounter(kCounterPeerageSalary) < 1);
}

void UiNationPeeragePanel::onClickedBtn(int button)
{
    if (button == kClose) {
        popPanel();
    } else if (button == kReceiveSalary) {
        beginWait();
        nations().requestPeerageSalaryReceive();
    } else if (button == kChangePortrait) {
        openPanel(kUiNationPeeragePortraitSetPanel);
    }
}

void UiNationPeeragePanel::onRecvSalaryAward(const S2CCommonAwardResult* answer)
{
    static constexpr int kTaken = 1, kFailed = 2;
    static constexpr int kTakenText = 182, kFailedText = 181;
    // Result 0 brings the award tips, 1 and 2 a warning each; a missing answer or another result
    // passes in silence.
    if (answer && answer->result == 0)
        showAwardTips(answer);
    else if (answer && (answer->result == kTaken || answer->result == kFailed))
        showMessageWarn(answer->result == kTaken ? kTakenText : kFailedText);
    // Done after any outcome, since the counter and the tips that depend on it may have changed
    // even without an award.
    refreshSalaryButton();
    post(kContentTipsChanged);
}
