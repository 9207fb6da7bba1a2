/*
 * Runs the pages that show one award and collect it. loadData stores an award id, and refreshUi
 * finds the entry anew, lets the page draw itself through showEntry and then sets the button. The
 * simple pages share one showEntry for emblem and award strip, and differ only in showValues.
 * onInit has to bind the button before the first refresh, which uses it unchecked.
 */
#include "Game/Ui/CountryWarAwardPanel/WarAwardPages.h"

#include "Game/Data/NationTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/Screen.h"

// --- Every page

void WarAwardPage::bindReceiveButton(int sound)
{
    bindClick(btnReceive, "btn_reward", [this] { receive(); }, sound);
    bind(txtReceive, "txt_btn_recieve");
}

void WarAwardPage::receive() const
{
    // The id starts at -1, so a click before an award is loaded sends nothing.
    if (awardId < 1)
        return;
    countryWar().requestRecieveCountryWarReward(awardId);
    beginWait();
}

CountryAwardEntry* WarAwardPage::findEntry() const { return countryWar().getCountryAwardEntry(awardId); }

void WarAwardPage::loadData(const CountryAwardEntry& entry)
{
    // Only the id is kept, not the entry, so every later refresh reads the entry's present state.
    awardId = entry.awardId;
    refreshUi();
}

void WarAwardPage::refreshUi()
{
    CountryAwardEntry* entry = findEntry();
    if (!entry)
        return;
    showEntry(*entry);
    // Only 0 enables the button and only 1 changes its label; any other value leaves it disabled
    // with the collect text.
    btnReceive->setEnabled(entry->isReceived == 0 && isEarned(*entry));
    setText(txtReceive, gameText(entry->isReceived == 1 ? kReceivedText : kCollectText));
}

void WarAwardPage::showFirstAwards(std::span<UiAwardItem* const> cells, const CountryAwardEntry& entry)
{
    const AwardSlots& slots = entry.awards;
    // Takes only as many slots as the page has cells. With four cells, four awards go to frame 5,
    // and three stay at frame 0.
    const int filled = showAwards(cells, awardsOf(std::span(slots.types).first(cells.size()), slots.ids, slots.counts));
    gotoFrameAndPause(filled == std::ssize(cells) ? 5 : 0);
}

// --- The simple ones

void UiCountrywarAwardAwardComp::onInit()
{
    bindParts(cells, "award_item_%d");
    setAllVisible(cells, false);
}

void UiCountrywarAwardAwardComp::loadData(const CountryAwardEntry& entry)
{
    int filled = 0;
    // Awards fill the cells from the left without gaps. There are five cells, so awardsOf must
    // yield no more than that.
    for (const AwardTriple& award : awardsOf(entry.awards)) {
        cells[filled]->clear();
        cells[filled++]->setAward(award.type, award.awardId, award.count);
    }
    // Each award moves the timeline on by five frames: none stops at 0, three stop at 15.
    gotoFrameAndPause(5 * filled);
}

void SimpleWarAwardPage::onInit()
{
    bindReceiveButton(kNoSound);
    bind(imgCamp, "img_camp");
    bindPart(strip, "award_comp");
    // An answer redraws the page from the entry, so the button follows isReceived without the page
    // being loaded again.
    observeAnswer(kSeasonAwardReceived, [this] { refreshUi(); });
}

void SimpleWarAwardPage::showEntry(CountryAwardEntry& entry)
{
    // Camps count from 1 and the names from 0, so camp 3 reads index 2. Below 1 there is no
    // emblem.
    const std::string_view camp = entry.camp >= 1 ? g_SelcteCampNames[entry.camp - 1] : "";
    showFrame(imgCamp, camp.empty() ? "" : formatted("task/Nation_Country_%s.png", camp));
    showValues(entry);
    strip->loadData(entry);
    strip->show();
}

void SimpleWarAwardPage::write(const char* label, const std::string& value)
{
    setText(getWidget<engine::Text>(label), value);
}

void UiCountrywarAwardDailyOfficialPage::showValues(const CountryAwardEntry& entry)
{
    write("txt_personal_official", nameOfRow<OfficialTypeConfig>(entry.officialType));
    write("txt_personal_exploit", std::to_string(entry.values[1]));
}

void UiCountrywarAwardTreasureBoxPage::showValues(const CountryAwardEntry& entry)
{
    // The same three values mean something else for each style: here city, exploit and rank, on
    // the settlement page nation level, post and exploit.
    const auto& [cityId, exploit, rank] = entry.values;
    write("txt_city_name", nameOfRow<CityConfig>(cityId));
    write("txt_personal_exploit", std::to_string(exploit));
    write("txt_ranking", std::to_string(rank));
}

void UiCountrywarAwardSettlementPage::showValues(const CountryAwardEntry& entry)
{
    const auto& [nationLevel, post, exploit] = entry.values;
    write("txt_nation_level", nameOfRow<NationLevelConfig>(nationLevel));
    write("txt_personal_official", nameOfRow<OfficialTypeConfig>(post));
    write("txt_exploit", std::to_string(exploit));
}
