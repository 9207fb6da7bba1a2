/*
 * Keeps a list of season awards beside a detail page for the selected one. A touched row posts its
 * award's id; the page remembers it, looks up the entry and shows the detail page that fits the
 * entry's style. On showing, the list is drawn from the entries already held and then requested,
 * and the arrival of the answer draws it again. Once an award has been received, the remembered
 * touch is dropped and the selection goes to the first entry.
 */
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardPage.h"

#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardProcessPage.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardScorePage.h"
#include "Game/Ui/CountryWarAwardPanel/WarAwardRules.h"
#include "Game/Ui/Screen.h"

// By style.
static constexpr const char* chListItemIconUnread[] = {
    "task/award_icon/country_award_style_day_unread.png",
    "task/award_icon/country_award_style_official_unread.png",
    "task/award_icon/country_award_style_surprise_unread.png",
    "task/award_icon/country_award_style_dayexploit_unread.png",
    "task/award_icon/country_award_style_settlement_unread.png",
    "task/award_icon/country_award_style_settlement_unread.png",
};
// Must keep the same order as the unread icons, as the same style indexes both.
static constexpr const char* chListItemIconRead[] = {
    "task/award_icon/country_award_style_day_read.png",
    "task/award_icon/country_award_style_official_read.png",
    "task/award_icon/country_award_style_surprise_read.png",
    "task/award_icon/country_award_style_dayexploit_read.png",
    "task/award_icon/country_award_style_settlement_read.png",
    "task/award_icon/country_award_style_settlement_read.png",
};

/// Null for a style that this client does not know.
static WarAwardPage* showPageOfStyle(UiPages& pages, int style)
{
    // The day's and the total ranking share one page class, while the other known styles have
    // their own.
    switch (style) {
    case kDayScoreAward:
        return pages.show<UiCountrywarAwardScorePage>();
    case kOfficialAward:
        return pages.show<UiCountrywarAwardDailyOfficialPage>();
    case kTreasureBoxAward:
        return pages.show<UiCountrywarAwardTreasureBoxPage>();
    case kDayRankingAward:
    case kTotalRankingAward:
        return pages.show<UiCountrywarAwardProcessPage>(style);
    case kSettlementAward:
        return pages.show<UiCountrywarAwardSettlementPage>();
    default:
        return nullptr;
    }
}

// --- A row

void UiCountrywarAwardListItem::onInit()
{
    bind(txtTitle, "txt_title");
    bind(txtDate, "txt_date");
    bind(imgUnread, "img_unread");
    bind(imgRead, "img_read");
    bind(imgNotReceived, "img_not_get");
    bind(imgSelected, "img_sel");
    // Lets the icons take the size of their pictures instead of the size set for the widget.
    imgUnread->ignoreContentAdaptWithSize(true);
    imgRead->ignoreContentAdaptWithSize(true);
    // The id is read when the touch comes, so a row that has been given another award posts the
    // one it holds now.
    bindTouchArea("layout_touch", [this] { post(kWarAwardTouched, &awardId); }, kClickSound);
}

void UiCountrywarAwardListItem::refresh()
{
    const CountryAwardEntry* entry = countryWar().getCountryAwardEntry(awardId);
    getRootNode()->setVisible(entry != nullptr);
    if (!entry)
        return;
    // Only the value 1 counts as received; any other shows the unread icon and the mark for an
    // award still to be collected.
    const bool isReceived = entry->isReceived == 1;
    showFrame(imgRead, isReceived ? PictureTable(chListItemIconRead)[entry->style] : "");
    showFrame(imgUnread, isReceived ? "" : PictureTable(chListItemIconUnread)[entry->style]);
    imgNotReceived->setVisible(!isReceived);
    setText(txtTitle, entry->title);
    setText(txtDate, entry->date);
}

// --- The page

void UiCountrywarAwardPage::onInit()
{
    bind(imgEmpty, "img_empty");
    bind(imgListBackground, "img_bg_list");
    bindPages(pages, "node_pages");
    bindList(rows, "list_awards", [this](UiCountrywarAwardListItem* row, int index) {
        const CountryAwardEntry* entry = countryWar().seasonAwards.getByIndex(index);
        row->setAwardID(entry ? entry->awardId : -1);
        row->refresh();
        // selectAward marks only the rows that are visible at that moment, so a row that is filled
        // later has to compare itself with the selected id here.
        row->setSelected(row->getAwardID() == selectedAwardId);
    });
    HelperUtils::enableListViewScrollBar(rows->getListView());
}

void UiCountrywarAwardPage::onShow()
{
    observe(kSeasonAwardsArrived, &UiCountrywarAwardPage::refreshPage);
    observeAnswer(kSeasonAwardReceived, [this] {
        touchedAwardId = -1; // on to the next
        refreshPage();
    });
    observe(kWarAwardTouched, [this](const int& awardId) {
        touchedAwardId = awardId;
        selectAward(awardId);
    });
    // Shows what is already held while the answer to the request below is on its way. The
    // observers are set up before the request, so the page is listening when the answer comes.
    refreshPage();
    countryWar().requestRewardCountryWarList();
}

/// The handler keeps what is still to be received at the front.
void UiCountrywarAwardPage::refreshPage()
{
    const int count = countryWar().seasonAwards.getCount();
    imgEmpty->setVisible(count == 0);
    setAllVisible({ imgListBackground, rows->getListView() }, count > 0);
    rows->setCountFromTop(count);
    // A choice made by touch survives a refresh for as long as its award exists. Otherwise the
    // first entry is selected but not recorded as touched, so a later refresh can move on to a new
    // first entry.
    if (countryWar().getCountryAwardEntry(touchedAwardId))
        selectAward(touchedAwardId);
    else if (count > 0)
        selectAward(countryWar().seasonAwards.begin()->awardId);
}

void UiCountrywarAwardPage::selectAward(int awardId)
{
    // Everything is hidden first, so an unknown id or style leaves the area empty instead of
    // showing the page of an earlier award.
    pages->hideAll();
    if (const CountryAwardEntry* entry = countryWar().getCountryAwardEntry(awardId)) {
        selectedAwardId = awardId;
        if (WarAwardPage* page = showPageOfStyle(*pages, entry->style))
            page->loadData(*entry);
    }
    for (UiCountrywarAwardListItem* row : rows->getVisibleRows())
        row->setSelected(row->getAwardID() == awardId);
}
