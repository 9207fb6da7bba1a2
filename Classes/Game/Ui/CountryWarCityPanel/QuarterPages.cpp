/*
 * Runs two list pages for the stations in one slot of a city, everybody's and the player's own,
 * and sets up the rows of both. A page binds its nodes in onInit; bindData then stores the slot
 * and begins a wait. The own page reads its station ids at once and again at each message, and
 * keeps them for the row filler to index. Its button checks token, city, war state and foothold
 * before it opens a formation or offers a move.
 */
#include "Game/Ui/CountryWarCityPanel/QuarterPages.h"

#include "Game/Data/PropNumbers.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarPlayerListItem.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"

static int countTokens() { return propBag().getItemCount(kQuarterToken); }

// --- Rows

void UiCountryWarCityQuarterListItem::onInit()
{
    // Locals are enough for the heroes and stars: nothing after onInit reaches for them.
    std::array<UiCountryWarSlotHeroItem*, 5> heroes {};
    bindParts(heroes, "node_formation_hero_%d");
    std::array<engine::Node*, 10> stars {};
    bindAll(stars, "star_%d");
    setAllVisible(stars, false);
    bindPart<UiCountryWarPlayerListItem>("node_player");
    bindTouchArea("btn_revoke", [] { });
    autoToRootSize();
}

void UiCountryWarCityQuarterOperateListItem::onInit()
{
    std::array<UiCountryWarSlotHeroItem*, 5> heroes {};
    bindParts(heroes, "node_formation_hero_%d");
    std::array<engine::Node*, 10> stars {};
    bindAll(stars, "star_%d");
    setAllVisible(stars, false);
    std::array<UiAwardItem*, 4> awards {};
    bindParts(awards, "award_item_%d");
    bindTouchArea(btnGet, "btn_get", [] { }, kClickSound);
    // Both buttons start hidden. isReceivable reads the visibility of btnGet, so a fresh row
    // counts as having no award.
    setAllVisible({ btnGet, bindTouchArea("btn_cancel", [] { }, kClickSound) }, false);
    autoToRootSize();
}

// Both figures stay at -1 until this is called, which tells an unbound row from a slot with 0
// stations.
void UiCountryWarCityQuarterOperateListItem::bindQuarterInfo(int count, int limit)
{
    quarterCount = count;
    quarterLimit = limit;
}

// --- Everybody's stations

void UiCountryWarCitySlotQuarterListPage::onInit()
{
    bindList(rows, "list_items", [](UiCountryWarCityQuarterListItem* row, int index) { row->updateItemInfo(index); },
        { .gradual = true, .emptyNote = "node_blank_page" });
    HelperUtils::enableListViewScrollBar(rows->getListView());
    observeAnswer(kStationsArrived, &UiCountryWarCitySlotQuarterListPage::onRecieveStationListAll);
}

void UiCountryWarCitySlotQuarterListPage::bindData(const S2CCountrySlotInfo& slot)
{
    cityId = slot.cityId;
    slotId = slot.slotId;
    beginWait();
}

void UiCountryWarCitySlotQuarterListPage::onRecieveStationListAll() { rows->setCount(rows->getCount()); }

// --- The player's own

void UiCountryWarCitySlotQuarterOperatePage::onInit()
{
    bindList(rows, "list_items",
        [this](UiCountryWarCityQuarterOperateListItem* row, int index) { fillRow(row, index); },
        { .gradual = true, .emptyNote = "node_blank_page" });
    HelperUtils::enableListViewScrollBar(rows->getListView());
    bindRichText(txtTokens, "txt_prop_speedup");
    bindClick("btn_quarter_hornor", [this] { onClickQuarter(); });
    bindClick("btn_token_add", [] {
        if (auto* shop = openPanel<UiShopPanel>(kUiShopPanel))
            shop->showShopByType(UiShopPanel::kAmazingTab, true);
    });
    observe(
        { kOwnStationsChanged, kStationsArrived }, &UiCountryWarCitySlotQuarterOperatePage::onRecieveSelfStationList);
}

void UiCountryWarCitySlotQuarterOperatePage::bindData(const S2CCountrySlotInfo& shown)
{
    // Stored first, because the refill below takes its city and slot from this member.
    slot = shown;
    onRecieveSelfStationList();
    // Must follow the refill, which calls endWait: in the reverse order the wait would be over as
    // soon as it began.
    beginWait();
    const int tokens = countTokens();
    // The 1 needed stands before the number held: 3 tokens give 1/3 with a pale 3, none gives 1/0
    // with a red 0.
    txtTokens->setText(tokens > 0 ? formatted("%d/<color=224,229,244>%d</>", 1, tokens)
                                  : formatted("%d/<color=255,0,0>%d</>", 1, tokens));
}

void UiCountryWarCitySlotQuarterOperatePage::onRecieveSelfStationList()
{
    if (!war::findCityLevel(slot.cityId))
        return;
    // The ids are replaced before setCount, since fillRow indexes them by row number and a longer
    // count over the old ids would read past their end.
    quarterIds = countryWar().getSelfQuarterListByIds(slot.cityId, slot.slotId);
    endWait();
    rows->setCount(static_cast<int>(quarterIds.size()));
}

void UiCountryWarCitySlotQuarterOperatePage::fillRow(UiCountryWarCityQuarterOperateListItem* row, int index) const
{
    row->updateItemInfo(quarterIds[index]);
    if (const CityLevelConfig* level = war::findCityLevel(slot.cityId))
        row->bindQuarterInfo(slot.quarterCount, level->quarterLimit);
}

engine::Widget* UiCountryWarCitySlotQuarterOperatePage::getReceivableListItemButton() const
{
    const std::vector<UiCountryWarCityQuarterOperateListItem*> shown = rows->getVisibleRows();
    // The emptiness test comes first, because front() of an empty vector is undefined.
    return !shown.empty() && shown.front()->isReceivable() ? shown.front()->getReceiveButton() : nullptr;
}

void UiCountryWarCitySlotQuarterOperatePage::onClickQuarter() const
{
    static constexpr int kNoTokenText = 1474;
    const int cityId = slot.cityId, slotId = slot.slotId;
    if (!require(countTokens() > 0, kNoTokenText))
        return;
    if (!findConfig<CityConfig>(cityId))
        return UiManager::getInstance()->closeNormalPanels();
    // The checks run from left to right and stop at the first that fails, so the later ones are
    // not even asked.
    if (!war::world().isCountryWarStateQuarterable(true, cityId) || !countryWar().getCountryCityInfoByCityId(cityId)
        || !war::requireFoothold(cityId, slotId) || !countryWar().canCountryWarAction(true))
        return;
    // Without heroes encamped in the city there is nobody to station, so a move there is offered
    // instead of the formation.
    if (!war::hasEncampedHeroes(cityId))
        war::offerMove(cityId, 2, &war::canMoveInWar); // the queue and the slot
    else if (war::findCityLevel(cityId))
        war::openFormation(kQuarterMission, cityId, slotId);
}
