/*
 * Lets the player leaf through cups and shows the camps and lords of the selected one. The first
 * request, with zeroes, brings the cups; onCups then selects the last of them, and
 * selectRankingItem asks again with that cup's zone and number. The camps and lords that arrive
 * fill two lists, stacked under a heading in one scroll view. The lords are grouped by camp and
 * placed under the camp list, so that list has to be filled and placed before them.
 */
#include "Game/Ui/CountryWarSeasonPanel/UiCountryWarSettlementPanel.h"

#include "Game/Data/NationTables.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/CountryWarSeasonPanel/SettlementRows.h"
#include "Game/Ui/Screen.h"

#include <cmath>

static const RegisterUi<UiCountryWarSettlementPanel> kRegistration(kUiCountryWarSettlementPanel);

// Cuts off the fraction, so a node 40.7 high counts as 40; the list heights and the scroll height
// are summed from such whole numbers.
static float heightOf(const engine::Node* node) { return std::trunc(node->getContentSize().height); }

/// Makes a list as tall as its rows. Both nodes are placed by their top edge.
static void hangBelow(engine::ListView* list, const engine::Node* above)
{
    float height = 0;
    for (int index = 0; index < list->getItemCount(); ++index)
        height += heightOf(list->getItem(index));
    list->setContentSize({ list->getContentSize().width, height });
    // With y growing upwards, a node at 500 that is 60 high puts the top of the list at 440.
    list->setPosition(list->getPosition().x, above->getPosition().y - heightOf(above));
    list->doLayout();
}

void UiCountryWarSettlementPanel::loadUiTypeConfiguration()
{
    setStyle({ .stack = false, .adaptIPhoneX = true, .sheets = { "ui/nation/nation.plist" } });
}

void UiCountryWarSettlementPanel::bindMembers()
{
    // No cup is marked after binding, so the first selection cannot be dropped as a repeat of an
    // earlier one.
    selectedCup = -1;
    bindClick("btn_close", [this] { close(); });
    bindList(cups, "list_countrywar_session", [this](UiCountryWarSettlementCupListItem* row, int index) {
        row->refreshItem(index);
        row->setSelected(index == selectedCup);
    });
    bind(blankPage, "node_blank_page");
    bind(scroll, "scroll_content");
    bind(content, "node_content");
    bind(heading, "holder_ranking");
    bind(listCamps, "list_camp");
    bind(listLords, "list_details");
    for (engine::ListView* list : { listCamps, listLords }) {
        list->removeAllItems();
        list->setScrollEnabled(false); // a drag on it moves the view around it
    }
    blankPage->setVisible(true);
    scroll->setVisible(false);
}

void UiCountryWarSettlementPanel::onShow()
{
    beginWait();
    countryWar().reuqestCountryCupRanking(0, 0);
    observeAnswer(kCupsArrived, &UiCountryWarSettlementPanel::onCups);
    observe(kCupCampsArrived, &UiCountryWarSettlementPanel::onCamps);
    observe(kCupLordsArrived, &UiCountryWarSettlementPanel::onLords);
}

/// Each answer brings the cups again, and so moves the mark.
void UiCountryWarSettlementPanel::onCups()
{
    // Has to be read before setCount changes it. Only the first filling scrolls to the end and
    // selects a cup; later answers leave the player's choice alone.
    const bool isFirstList = cups->getCount() == 0;
    const int count = countryWar().cups.getCount();
    cups->setCount(count);
    if (count == 0)
        return;
    blankPage->setVisible(false);
    scroll->setVisible(true);
    if (isFirstList) {
        cups->getListView()->jumpToRight();
        selectRankingItem(count - 1);
    }
}

void UiCountryWarSettlementPanel::selectRankingItem(int index)
{
    const CountryCupEntry* cup = countryWar().cups.getByIndex(index);
    // A second click on the selected cup sends no new request and keeps the lists as they are.
    if (!getRootNode() || !cup || index == selectedCup)
        return;
    selectedCup = index;
    // The old rows go at once, so one cup's result does not stand under another's mark while the
    // answer is awaited.
    listCamps->removeAllItems();
    listLords->removeAllItems();
    beginWait();
    countryWar().reuqestCountryCupRanking(cup->zoneId, cup->cupNumber);
}

void UiCountryWarSettlementPanel::onCamps()
{
    fillList<UiCountryWarSettlementCampListItem>(listCamps, countryWar().cupCamps.getCount(),
        [](UiCountryWarSettlementCampListItem* row, int index) { row->refreshItem(index); });
    hangBelow(listCamps, heading);
}

std::vector<CountryCupLordEntry> UiCountryWarSettlementPanel::getCupLordEntryList(int camp, int officialType)
{
    std::vector<CountryCupLordEntry> lords;
    for (const CountryCupLordEntry& lord : countryWar().cupLords)
        if (lord.camp == camp && lord.officialType == officialType)
            lords.push_back(lord);
    return lords;
}

void UiCountryWarSettlementPanel::addLordsOf(int campIndex)
{
    auto* title = makeComponent<UiCountryWarSettlementDetailListItem>();
    title->autoToRootSize();
    title->refreshItem(campIndex);
    listLords->appendItem(title);

    // The camp is used without a check, so campIndex has to lie within cupCamps, as it does in the
    // loop of onLords.
    const int camp = countryWar().cupCamps.getByIndex(campIndex)->camp, posts = allConfigs<OfficialTypeConfig>().size();
    // Posts without lords get no row and use up no number: if only posts 1 and 3 are held, their
    // rows are numbered 1 and 2.
    for (int post = 1, number = 1; post <= posts; ++post) {
        if (const std::vector<CountryCupLordEntry> lords = getCupLordEntryList(camp, post); !lords.empty()) {
            auto* row = makeComponent<UiCountryWarSettlementLordListItem>();
            row->refreshItem(lords, number++);
            listLords->appendItem(row);
        }
    }
}

void UiCountryWarSettlementPanel::onLords()
{
    static constexpr float kRoomBelow = 100;
    listLords->removeAllItems();
    for (int index = 0; index < countryWar().cupCamps.getCount(); ++index)
        addLordsOf(index);
    // Reads the position and height that onCamps gave the camp list.
    hangBelow(listLords, listCamps);

    HelperUtils::enableListViewScrollBar(scroll);
    // A heading of 60, camps of 400 and lords of 900 make 1460 with the room below.
    scroll->setInnerContainerSize({ scroll->getInnerContainerSize().width,
        heightOf(heading) + heightOf(listCamps) + heightOf(listLords) + kRoomBelow });
    // The inner container's origin is at its bottom, so its height is the y of its top edge, where
    // the content begins.
    content->setPosition(content->getPosition().x, scroll->getInnerContainerSize().height);
}
