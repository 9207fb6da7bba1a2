/*
 * Shows the teams of one slot on tabbed pages, under two gauges for guards and stations. The panel
 * keeps its own copy of the slot record: bindData() sets it, news patches it, and the pages are
 * filled from it. A change of holder redraws the whole panel, while changed counts redraw just the
 * gauges. When the player's stations change or a defence is withdrawn, the record is requested
 * again and comes back through onReceiveSlotInfo().
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotAllListPanel.h"

#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/Common/Parts/UiSegmentProgressBar.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/GarrisonPages.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/QuarterPages.h"

static const RegisterUi<UiCountryWarCitySlotAllListPanel> kRegistration(kUiCountryWarCitySlotAllListPanel);

void UiCountryWarCitySlotAllListPanel::bindMembers()
{
    bindClick("btn_close", &popPanel);
    bind(fntTitle, "fnt_title");
    bindTabs(tabs, { "btn_tab_all", "btn_tab_my_garrasion" }, [this](int chosen) { handleTabBtnClick(chosen); });
    bindAll(txtTabs, { "txt_btn_tab_all", "txt_btn_tab_my_garrasion" });
    bindPages(pages, "node_pages");
    bind(txtGuards, "txt_garrasion_queue_progress");
    bind(txtStations, "txt_quarter_queue_progress");
    bindPart(barGuards, "node_garrasion_queue_progress");
    bindPart(barStations, "node_quarter_queue_progress");
}

void UiCountryWarCitySlotAllListPanel::onShow()
{
    observe(kSlotInfoArrived, &UiCountryWarCitySlotAllListPanel::onReceiveSlotInfo);
    // City news brings no slot record to this handler, so the holder is read from the slot that
    // the country war state knows.
    observe(kCityChanged, [this] {
        if (const CountrySlot* known = war::findSlot(slot.cityId, slot.slotId))
            takeHolder(*known);
    });
    observe(kSlotChanged, &UiCountryWarCitySlotAllListPanel::onBroadCastSlotInfo);
    observe(kWholeDefenseArrived, &UiCountryWarCitySlotAllListPanel::countStations);
    observe({ kOwnStationsChanged, kDefenseWithdrawAnswered },
        [this] { countryWar().requestSlotInfo(slot.cityId, slot.slotId); });
}

void UiCountryWarCitySlotAllListPanel::bindData(const S2CCountrySlotInfo& shown, int firstTab)
{
    // Without a root node only the record and the tab are stored. Any tab value other than kOwnTab
    // becomes kAllTab.
    slot = shown;
    tab = firstTab == kOwnTab ? kOwnTab : kAllTab;
    if (getRootNode())
        refreshUi();
}

engine::Widget* UiCountryWarCitySlotAllListPanel::getReceiveQuarterBtn() const
{
    // The pages are null until bindMembers() has run, hence the test before the search.
    const auto* page = pages ? pages->find<UiCountryWarCitySlotQuarterOperatePage>() : nullptr;
    return page ? page->getReceivableListItemButton() : nullptr;
}

void UiCountryWarCitySlotAllListPanel::refreshUi()
{
    const bool isOwnSide = slot.holderCamp == war::ownSide();
    setAllVisible({ tabs->getButton(kAllTab), tabs->getButton(kOwnTab) }, isOwnSide);
    // For another camp's slot this also overwrites the remembered tab, so a slot that later
    // returns to the own side stays on the first tab.
    handleTabBtnClick(isOwnSide ? tab : kAllTab);
    refreshQuarterInfo();
}

static void showTabLabel(engine::Text* label, bool isChosen)
{
    static constexpr engine::Color kChosen { 69, 46, 35, 255 };
    static constexpr float kChosenX = 16, kOtherX = 4;
    label->setTextColor(isChosen ? kChosen : kPaleBlue);
    // The shadow reads the label's colour back, so it has to follow setTextColor() or it would
    // keep the colour of the previous state.
    label->setShadow(label->getTextColor(), {});
    label->setPositionX(isChosen ? kChosenX : kOtherX);
}

void UiCountryWarCitySlotAllListPanel::handleTabBtnClick(int chosen)
{
    static constexpr int kOwnTitleFormat = 326, kAllTitleFormat = 328;
    // Leaves before the tab is stored or selected, so a click for an unknown city changes nothing.
    if (!countryWar().getCountryCityInfoByCityId(slot.cityId))
        return;
    tab = chosen;
    tabs->select(tab);
    for (int i = 0; i < std::ssize(txtTabs); ++i)
        showTabLabel(txtTabs[i], i == tab);
    const std::string name = war::slotName(slot.cityId, slot.slotId);
    // Generic over the page type, since the two pages share only the name bindData(). The page is
    // already on display when this runs, as show() is evaluated for the argument; a slot without a
    // name then leaves title and page data as they were.
    const auto fill = [&](auto* page, int titleFormat) {
        if (name.empty())
            return;
        setText(fntTitle, formatText(titleFormat, name));
        page->bindData(slot);
    };
    if (tab == kOwnTab)
        fill(pages->show<UiCountryWarCitySlotGarrasionOperatePage>(), kOwnTitleFormat);
    else
        fill(pages->show<UiCountryWarCitySlotGarrasionListPage>(), kAllTitleFormat);
}

void UiCountryWarCitySlotAllListPanel::refreshQuarterInfo()
{
    // Without a level row there are no limits to measure against, and both gauges keep their last
    // values.
    if (const CityLevelConfig* level = war::findCityLevel(slot.cityId)) {
        war::showGauge(txtGuards, barGuards, slot.garrisonCount, level->garrisonLimit);
        war::showGauge(txtStations, barStations, slot.quarterCount, level->quarterLimit);
    }
}

// --- News

/// Another holder has another queue.
template <class Record> void UiCountryWarCitySlotAllListPanel::takeHolder(const Record& news)
{
    // Works for a known slot and for slot news alike, as both carry these five fields. A
    // difference in any one of them, even just the star count, counts as another holder.
    const auto identity = [](const auto& held) {
        return std::tuple(held.holderCamp, held.holderKind, held.badge, held.starCount, held.holderId);
    };
    // Compared before copyHolder() overwrites the old holder; afterwards the two would look alike
    // and the pages would not be redrawn.
    const bool isAnother = identity(slot) != identity(news);
    war::copyHolder(slot, news);
    if (isAnother)
        refreshUi();
}

void UiCountryWarCitySlotAllListPanel::onReceiveSlotInfo(const S2CCountrySlotInfo& arrived)
{
    slot = arrived;
    // Just this page is filled again, and only if it exists; the other pages get the new record at
    // the next tab change or full redraw.
    if (auto* page = pages->find<UiCountryWarCitySlotQuarterOperatePage>())
        page->bindData(slot);
    refreshQuarterInfo();
}

void UiCountryWarCitySlotAllListPanel::onBroadCastSlotInfo(const S2CCountryBroadSlotInfo& news)
{
    if (news.cityId == slot.cityId && news.slotId == slot.slotId) {
        // Counts and heroes go in before takeHolder(), which may redraw at once and hand this
        // record to a page.
        slot.garrisonCount = news.garrisonCount;
        slot.quarterCount = news.quarterCount;
        war::copyHeroes(slot, news);
        takeHolder(news);
    }
    refreshQuarterInfo();
}

void UiCountryWarCitySlotAllListPanel::countStations()
{
    // Only the first queue.count entries of the array are in use, so the span stops there. With a
    // count of 6 and isQuartered equal to 1 in two of them, quarterCount becomes 2; the garrison
    // count is not touched.
    const SlotDefense& queue = countryWar().wholeDefense;
    slot.quarterCount
        = static_cast<int>(std::ranges::count(std::span(queue.guards, queue.count), 1, &CountryGuardInfo::isQuartered));
    refreshQuarterInfo();
}
