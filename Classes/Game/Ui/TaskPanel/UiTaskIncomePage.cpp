/*
 * Shows the day's income as a bar, one row per currency and a list of awards, all read from the
 * record that TaskProcessor holds. onShow subscribes and then requests the record; its arrival
 * runs refreshUi, which redraws everything. The rows use a fixed table for their texts, pictures,
 * prices and the shop tab that their button opens.
 */
#include "Game/Ui/TaskPanel/UiTaskIncomePage.h"

#include "Game/Data/Figure.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Ui/Common/Cells/UiAwardItemComponent.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"
#include "Game/Ui/TaskPanel/TaskRules.h"

#include <cmath>

static constexpr int kMaximumFormat = 511;
static constexpr int kMaximumValue = 59; // among the init values
static constexpr int kNoShop = -1; // it is spent on draws

// The row number is the kind that setIncomeType receives, and also the place in the list.
static constexpr struct {
    int buttonText;
    const char* picture;
    int currency;
    // Not the same as the row number: the second row reads place 2 of the record and the third
    // reads place 1.
    int todayPlace; // in the income record
    float price; // of what the picture shows
    int shopTab;
} kIncomeKinds[] = {
    { 1324, "task/task_income_equal_drawcard.png", 6, 0, 1000, kNoShop },
    { 1325, "task/task_income_equal_piece.png", 8, 2, 32, UiShopPanel::kGuildTab },
    { 1326, "task/task_income_equal_honor.png", 7, 1, 32, UiShopPanel::kHonorTab },
    { 1327, "task/task_income_equal_jade.png", 17, 3, 32, UiShopPanel::kNationTab },
};
static constexpr int kIncomeKindCount = std::size(kIncomeKinds);

// Gives a reference to the processor's own record, so each call sees the latest data and nothing
// here keeps a copy.
static const S2CIncomeAwards& income() { return TaskProcessor::sharedTaskProcessor()->incomeAwards; }

// --- A currency

void UiTaskIncomeListItem::onInit()
{
    bindTouchArea("btn_go_forward", [this] { onClickForward(); }, kClickSound);
    bindAll(columnHeads, { "txt_today", "txt_cur" });
    bind(txtButton, "txt_btn_get");
    bind(imgEquivalent, "img_equivalent");
    bind(fntCount, "fnt_count");
    bindPart(awardToday, "node_award_today");
    bindPart(awardHeld, "node_award_cur");
}

void UiTaskIncomeListItem::setIncomeType(int kind)
{
    // Kept even when it is out of range, which is why onClickForward checks it again before it
    // reads the table.
    incomeType = kind;
    // The column heads belong to the list as a whole, so only the first row shows them.
    setAllVisible(columnHeads, getItemIndex() == 0);
    if (kind < 0 || kind >= kIncomeKindCount)
        return fntCount->setString({});
    const auto& row = kIncomeKinds[kind];
    const int today = income().today[row.todayPlace];
    setText(txtButton, gameText(row.buttonText));
    showFrame(imgEquivalent, row.picture);
    awardToday->setAward(kAwardMoney, row.currency, today);
    awardHeld->setAward(kAwardMoney, row.currency, player().getEconomyByType(kAwardMoney, row.currency));
    // How many of the pictured thing today's income would buy, to one decimal: 48 at a price of 32
    // gives 1.5. The cast keeps the fraction.
    setText(fntCount, formatted("%.1f", static_cast<float>(today) / row.price));
}

void UiTaskIncomeListItem::onClickForward() const
{
    if (incomeType < 0 || incomeType >= kIncomeKindCount)
        return;
    // A currency without a shop tab leads to the draw panel. For the others the shop is opened
    // first and then told its tab, provided that openPanel returned a panel.
    if (const int tab = kIncomeKinds[incomeType].shopTab; tab == kNoShop)
        openPanel(kUiDrawCardMainPanel);
    else if (auto* shop = openPanel<UiShopPanel>(kUiShopPanel))
        shop->showShopByType(tab, true);
}

// --- The page

void UiTaskIncomePage::onInit()
{
    bindAll(marks, "spr_income_status_%d");
    bind(barIncome, "bar_income");
    bind(barEffect, "bar_effect");
    bindPart<UiBindComponent>("bar_effect", "ui/task/taskIncomePageBarEffect.csb")->playUiAnimation("animation0", true);
    bind(fntIncome, "fnt_income_cur");
    bind(fntMaximum, "fnt_income_max");
    bind(nodeNone, "node_none");
    bindList(rows, "list_items", [](UiTaskIncomeListItem* row, int kind) { row->setIncomeType(kind); });
    bind(listAwards, "list_award");
    listAwards->removeAllItems();
    HelperUtils::enableListViewScrollBar(rows->getListView());
    HelperUtils::enableListViewScrollBar(listAwards);
}

void UiTaskIncomePage::onShow()
{
    // Subscribed before the request goes out, so the answer finds its listener.
    observe(kIncomeArrived, &UiTaskIncomePage::refreshUi);
    TaskProcessor::sharedTaskProcessor()->requestTaskIncomeAwardList();
}

void UiTaskIncomePage::refreshUi()
{
    showBar(income().value, Figure::getInstance()->getInitValue(kMaximumValue));
    // Each row reads the record while it is filled, so the count is set here, once the record has
    // arrived.
    rows->setCount(kIncomeKindCount);
    nodeNone->setVisible(income().count == 0);
    fillList<UiAwardItemComponent>(listAwards, income().count, [](UiAwardItemComponent* cell, int index) {
        const AwardTriple& award = income().awards[index];
        cell->setAwardItem(award.type, award.awardId, award.count);
    });
}

void UiTaskIncomePage::showBar(int value, int maximum)
{
    static constexpr float kEffectShift = 4;
    setText(fntIncome, value);
    setText(fntMaximum, formatText(kMaximumFormat, maximum));
    // The layout runs before the bar's width is read below, so that the effect is placed by the
    // width after layout.
    engine::layOut(getRootNode());
    const auto percent = static_cast<float>(percentOf(value, maximum));
    barIncome->setPercent(percent);
    // Keeps the effect at the end of the filled part: a width of 300.7 is cut to 300, so 50
    // percent puts it at x = 150 + 4 = 154. Its height does not change.
    barEffect->setPosition(
        percent / 100 * std::trunc(barIncome->getContentSize().width) + kEffectShift, barEffect->getPosition().y);
    showOneOf(marks, incomeMark(value, maximum));
}
