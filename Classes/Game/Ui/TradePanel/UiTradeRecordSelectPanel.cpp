/*
 * Lists the cities in which trades are found, with counts of purchases and sales, under one tab
 * for orders and one for records. The rows read the list kept by the trade processor, and
 * refreshPanel() sets their number from its size. A tap on a row goes through the open panel to
 * openChosenList(), where the selected tab decides which panel follows.
 */
#include "Game/Ui/TradePanel/UiTradeRecordSelectPanel.h"

#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/TradePanel/TradeListPanels.h"
#include "Game/Ui/TradePanel/TradeScreen.h"

static const RegisterUi<UiTradeRecordSelectPanel> kRegistration(kUiTradeRecordSelectPanel);

static constexpr int kNoCityText = 964;
static constexpr float kPressedScale = 0.98f;

// A slip is tested before the type and so wins over it. An unknown city or a type outside the
// table gets the same animation as type 1.
static const char* animationOf(const CityConfig* city)
{
    static constexpr const char* kByType[]
        = { "animation_city_birth", "animation_city_da", "animation_city_zhong", "animation_city_xiao" };
    if (city && city->isslip > 0)
        return "animation_slip";
    return city && city->cityType >= 0 && city->cityType < std::ssize(kByType) ? kByType[city->cityType]
                                                                               : "animation_city_da";
}

void UiTradeRecordSelectSingleItem::onInit()
{
    bind(fntCity, "fnt_city");
    bind(txtBuys, "txt_buy_count");
    bind(txtSales, "txt_sell_count");
    // Looks for the panel at the moment of the tap, so the row holds no pointer to it and does
    // nothing if it is gone.
    const auto choose = [] {
        if (const auto* panel = findOpenPanel<UiTradeRecordSelectPanel>())
            panel->openChosenList();
    };
    bindTouchArea("touch", choose, kClickSound)
        ->setTouchCallback([face = getWidget("nodeCenter")](engine::Widget*, engine::TouchPhase phase) {
            // The phases other than Began and Moved restore the full size, so a cancelled touch
            // does not leave the row shrunk.
            face->setScale(
                phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved ? kPressedScale : 1);
        });
}

void UiTradeRecordSelectSingleItem::refreshPanel(const TradeCityEntry& entry)
{
    cityId = entry.cityId;
    const auto* city = findConfig<CityConfig>(cityId);
    // A city without a table entry still gets its row, with a substitute text for the name.
    setText(fntCity, city ? city->name : gameText(kNoCityText));
    playUiAnimation(animationOf(city), false);
    setText(txtBuys, entry.buyCount);
    setText(txtSales, entry.sellCount);
}

void UiTradeRecordSelectPanel::bindMembers()
{
    // Bound without a sound, because onClickedBtn() plays it and it would be heard twice.
    bindClick("btn_close", [this] { onClickedBtn(0); }, kNoSound);
    bindTabs(tabs, { "btn_trade", "btn_trade_record" }, [this](int tab) { tabs->select(tab); });
    tabs->select(kOrdersTab);
    const auto fill = [](UiTradeRecordSelectSingleItem* cell, int index) {
        // The index is tested on each fill, since the rows keep no copy of the list and it can
        // shrink before refreshPanel() sets a new number.
        if (index < std::ssize(trade::hall().cities))
            cell->refreshPanel(trade::hall().cities[index]);
        else // the list was emptied behind the rows
            cell->hide();
    };
    bindGrid(grid, "listItems", fill, { .emptyNote = "txt_trade_empty" });
}

void UiTradeRecordSelectPanel::onShow()
{
    observe(kTradesArrived, &UiTradeRecordSelectPanel::onRecieveTradeRecordList);
    observe(kTradeOrdersLeft, &UiTradeRecordSelectPanel::onReOpenTradeTab);
}

// Empties the list only; the number of rows stays as it was until refreshPanel().
void UiTradeRecordSelectPanel::onRecieveTradeRecordList() { trade::hall().cities.clear(); }

// Takes the same way as a tap, click sound included.
void UiTradeRecordSelectPanel::onReOpenTradeTab() { onClickedTab(kOrdersTab); }

void UiTradeRecordSelectPanel::onClickedTab(int tab)
{
    playSound(kClickSound);
    if (getRootNode())
        tabs->select(tab);
}

void UiTradeRecordSelectPanel::onClickedBtn(int button)
{
    playSound(kClickSound);
    if (button == 0)
        close();
}

void UiTradeRecordSelectPanel::refreshPanel()
{
    if (!getRootNode())
        return;
    getRootNode()->setVisible(true);
    grid->setCountFromTop(static_cast<int>(trade::hall().cities.size()));
}

void UiTradeRecordSelectPanel::openChosenList() const
{
    // The orders open with -1 in place of a good's number, unlike from the hall, which passes its
    // selected tab.
    if (tabs->getSelected() == kRecordsTab)
        openPanel(kUiTradeRecordPanel);
    else
        openPanel(&UiTradeRevokePanel::setTradeInfo, -1);
}
