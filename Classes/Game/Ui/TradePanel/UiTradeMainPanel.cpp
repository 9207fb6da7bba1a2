/*
 * Shows the trade panel of a city, with its name, a way to choose another city and the shared tabs
 * and buttons. setTradeInfo() picks the look and the first tab. Lines appear when trade data for
 * the selected good arrives, but they get no offers, so tapping them opens nothing.
 */
#include "Game/Ui/TradePanel/UiTradeMainPanel.h"

#include "Game/Ui/SelectCityPanel/UiNormalSelectCityPanel.h"
#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/TradePanel/TradeScreen.h"

static const RegisterUi<UiTradeMainPanel> kRegistration(kUiTradeMainPanel);

static constexpr int kOpeningSound = 1156;
static constexpr int kCityMode = 1; // also of the city selection
static constexpr int kCityFrame = 5, kPlainFrame = 10;

void UiTradeMainPanel::bindMembers()
{
    bindBook([this](int tab) { selectTab(tab); });
    bindClick("btn_city", [] { openPanel(&UiNormalSelectCityPanel::setSelectCityType, kCityMode); });
    // The server tells no trend of the prices.
    for (const char* name :
        { "img_line_price", "img_bg_tend_dot_price_left", "txt_tend_price_min", "txt_tend_price_max", "txt_price_avg" })
        getWidget(name)->setVisible(false);
}

void UiTradeMainPanel::onShow()
{
    playSound(kOpeningSound);
    observe(kTradeInfoArrived, &UiTradeMainPanel::refreshPanel);
}

void UiTradeMainPanel::openOwnOrders() const { openPanel(kUiTradeRevokePanel); }

void UiTradeMainPanel::setTradeInfo(int mode, int cityId, int tab)
{
    if (!getRootNode())
        return;
    gotoFrameAndPause(mode == kCityMode ? kCityFrame : kPlainFrame);
    if (const auto* city = findConfig<CityConfig>(cityId); city && mode == kCityMode)
        setText(getWidget<engine::BitmapText>("fnt_city"), city->name);
    // From 1 on the tab is taken as given, and -1 means tab 0. Otherwise the present tab stays;
    // the lower bound of 0 covers a panel on which none is selected yet, as bindMembers() selects
    // none.
    selectTab(tab >= 1 ? tab : tab == -1 ? 0 : std::max(tabs->getSelected(), 0));
}

void UiTradeMainPanel::selectTab(int tab)
{
    if (getRootNode())
        tabs->select(tab);
}

void UiTradeMainPanel::refreshPanel()
{
    // The data may have been asked for by another panel or for another good; only a match with the
    // selected tab draws the lines.
    if (trade::hall().market.itemType == tabs->getSelected())
        showPlaces();
}
