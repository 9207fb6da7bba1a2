/*
 * Offers to reset the fortune tree for gold. The button compares gold and price and then sends the
 * request; the window stays open until the answer arrives. A change of gold in the meantime
 * redraws the total.
 */
#include "Game/Ui/FortunePanel/UiFortuneResetPanel.h"

#include "Game/Data/Figure.h"
#include "Game/Protocol/FortuneProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/FortunePanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiFortuneResetPanel> kRegistration(kUiFortuneResetPanel);

static constexpr int kResetPrice = 77; // init value

static int price() { return Figure::getInstance()->getInitValue(kResetPrice); }
static int gold() { return player().attributes.gold; }

static void resetTree()
{
    // Checked at the click, because refresh only marks the shortage and leaves the button active.
    if (gold() < price())
        return showMessageWarn(kNoGoldText);
    beginWait();
    FortuneProcessor::sharedFortuneProcessor()->requestFortuneTreeReset();
}

void UiFortuneResetPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiFortuneResetPanel::bindMembers()
{
    bindClose();
    bindClick("btn_reset", resetTree);
    bindTouchArea("layoutTouch", [this] { close(); });
    // The slash leads over to the gold total, which refresh writes into a text of its own.
    setText(getWidget<engine::Text>("txt_gold_cost"), formatted("%d/", price()));
}

void UiFortuneResetPanel::onShow()
{
    observeAnswer(kFortuneTreeReset, &UiFortuneResetPanel::onRecvFortuneTreeReset);
    observe(kEconomyChanged, &UiFortuneResetPanel::refresh);
}

void UiFortuneResetPanel::refresh()
{
    auto* txtGold = getWidget<engine::Text>("txt_gold_total");
    setText(txtGold, gold());
    // The usual colour is read from the price, which is never marked here; the total's own colour
    // may still be that of a shortage.
    markShortage(txtGold, gold() < price(), getWidget<engine::Text>("txt_gold_cost")->getTextColor());
}
