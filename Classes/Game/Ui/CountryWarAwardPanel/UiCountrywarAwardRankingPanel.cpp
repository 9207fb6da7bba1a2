/*
 * Lists the ranked players of each camp under tabs that follow the camps' own ranks. setAwardStyle
 * sends the request that fits the award's style, and the answer reaches onRanking, which gives
 * each tab its camp and opens the one of the player's camp. Choosing a tab sets the number of
 * rows, and each row then finds its player by camp and rank in the shared season ranks.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardRankingPanel.h"

#include "Game/Data/CampNames.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/CountryWarAwardPanel/Kinds.h"
#include "Game/Ui/CountryWarAwardPanel/WarAwardRules.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiCountrywarAwardRankingPanel> kRegistration(kUiCountrywarAwardRankingPanel);

static constexpr int kNoGuildText = 125;
static constexpr int kTabFormat = 193;

/// The player who has the row's place in a camp.
class UiCountrywarAwardRankListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardRankListItem.csb";

    void onInit() override;
    void setCamp(int number) { camp = number; }
    void refresh();

private:
    engine::BitmapText* txtRank = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtGuild = nullptr;
    engine::Text* txtExploit = nullptr;
    engine::ImageView* imgHead = nullptr;
    std::array<UiAwardItem*, 4> awards {};
    int camp = -1;
};

void UiCountrywarAwardRankListItem::onInit()
{
    bind(txtRank, "txt_rank");
    bind(txtName, "txt_name");
    bind(txtGuild, "txt_guildname");
    bind(txtExploit, "txt_zg");
    bind(imgHead, "img_head");
    bindParts(awards, "item_%d");
    autoToRootSize();
}

void UiCountrywarAwardRankListItem::refresh()
{
    static constexpr int kMedals = 3;
    const int rank = getItemIndex() + 1;
    // The ranks of different camps share one list, so a row must match on both. For camp 3, the
    // row with index 0 looks for the entry with camp 3 and rank 1.
    const CountryRankEntry* entry = std::ranges::find_if(countryWar().seasonRanks,
        [this, rank](const CountryRankEntry& one) { return one.camp == camp && one.rank == rank; });
    const bool isHeld = entry != countryWar().seasonRanks.end();
    // Without a match, entry is the end of the list and must not be read, so the row hides itself
    // and stops here.
    getRootNode()->setVisible(isHeld);
    if (!isHeld)
        return;
    setText(txtRank, rank);
    setText(txtName, entry->name);
    setText(txtGuild,
        entry->guildName[0] != '\0' ? std::string(engine::fieldText(entry->guildName)) : gameText(kNoGuildText));
    setText(txtExploit, entry->exploit);
    showFile(imgHead, HelperUtils::getPlayerPortraitF(entry->portrait));
    for (size_t slot = 0; slot < awards.size(); ++slot)
        showAward(awards[slot], { entry->awardTypes[slot], entry->awardIds[slot], entry->awardCounts[slot] });
    // The looks of a row lie 5 frames apart: ranks 1, 2 and 3 stop at frames 0, 5 and 10, and all
    // ranks from 4 on share frame 15.
    gotoFrameAndPause(5 * std::min(rank - 1, kMedals));
}

void UiCountrywarAwardRankingPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .stack = false, .sheets = { "ui/rankingPanel/rankingPanel.plist" } });
}

void UiCountrywarAwardRankingPanel::bindMembers()
{
    // Camps count from 1, so a 0 means that the tab has no camp.
    campOfTab = {};
    bindClick("btn_close", [this] { close(); });
    bindTabs(tabs, "btn_rank_%d", [this](int tab) { onClickedTab(tab); });
    bindAll(tabLabels, "txt_rank_camp_%d");
    bindList(rows, "listItems", [this](UiCountrywarAwardRankListItem* row, int) {
        // The camp comes from the selected tab and must be set before the refresh, which searches
        // by it.
        row->setCamp(campOfTab[tabs->getSelected()]);
        row->refresh();
    });
    rows->getListView()->setScrollBarEnabled(false);
    getWidget<engine::ListView>("list_camp_rank")->setScrollBarEnabled(false);
    // The tabs stay hidden until onRanking knows which of them have a camp.
    for (int tab = 0; tab < tabs->getCount(); ++tab)
        tabs->getButton(tab)->setVisible(false);
}

void UiCountrywarAwardRankingPanel::onShow()
{
    observeAnswer(kSeasonRankingArrived, &UiCountrywarAwardRankingPanel::onRanking);
}

void UiCountrywarAwardRankingPanel::setAwardStyle(const CountryAwardEntry* entry)
{
    // Only the two ranking styles have players to ask for. Leaving here also skips beginWait, as
    // no answer would follow.
    if (!entry || (entry->style != kDayRankingAward && entry->style != kTotalRankingAward))
        return;
    if (const auto& [first, second] = entry->rankingValues; entry->style == kTotalRankingAward)
        countryWar().requestTotalCountryRankPlayers(first, second);
    else
        countryWar().requestDayCountryRankPlayers(first, second);
    beginWait();
}

void UiCountrywarAwardRankingPanel::onRanking()
{
    const auto& places = countryWar().seasonRanking.campRanks;
    // Turns a camp into its tab, or -1 if the camp or its rank lies outside 1 to kTabCount. The
    // ranks are stored by camp, so if places[2] is 1, camp 3 gets tab 0.
    const auto tabOf = [&places](int camp) {
        return camp >= 1 && camp <= kTabCount && places[camp - 1] >= 1 && places[camp - 1] <= kTabCount
            ? places[camp - 1] - 1
            : -1;
    };
    campOfTab = {};
    // This turns the ranks by camp into camps by tab. Should two camps share a rank, the one with
    // the higher number takes the tab.
    for (int camp = 1; camp <= kTabCount; ++camp)
        if (tabOf(camp) >= 0)
            campOfTab[tabOf(camp)] = camp;
    for (int tab = 0; tab < std::min(kTabCount, tabs->getCount()); ++tab) {
        tabs->getButton(tab)->setVisible(campOfTab[tab] != 0);
        setText(tabLabels[tab], campOfTab[tab] != 0 ? formatText(kTabFormat, tab + 1, campName(campOfTab[tab])) : "");
    }
    // If the player's camp has no tab, tabOf gives -1, which onClickedTab ignores, so the
    // selection stays as it was.
    onClickedTab(tabOf(player().getCountryWarSide()));
}

void UiCountrywarAwardRankingPanel::onClickedTab(int tab)
{
    if (!getRootNode() || tab < 0 || tab >= kTabCount || tab == tabs->getSelected())
        return;
    // The tab must be selected before the count is set, because the rows take their camp from the
    // selected tab when they are filled.
    tabs->select(tab);
    rows->setCount(
        static_cast<int>(std::ranges::count(countryWar().seasonRanks, campOfTab[tab], &CountryRankEntry::camp)));
}
