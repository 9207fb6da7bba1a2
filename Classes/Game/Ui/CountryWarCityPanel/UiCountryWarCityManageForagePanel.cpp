/*
 * Lets the player choose how much forage and how many soldiers to move between his own store and a
 * city's, with a preview of the result and the price. ForageExchange holds the counts and does the
 * sums, and this panel feeds it with fresh means and draws what it returns. Buttons and sliders
 * both change exchange.counts through exchange.limit and then call refreshUi, which reads the
 * means anew before anything is computed. bindData must come first, as it sets the city and the
 * mode that the rest relies on.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityManageForagePanel.h"

#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"
#include "Game/World/RoadFounder.h"

static const RegisterUi<UiCountryWarCityManageForagePanel> kRegistration(kUiCountryWarCityManageForagePanel);

// Each good is also an index, into the columns, the counts, the means and the terms, with forage
// before soldiers. An initializer in another order would swap the two.
static constexpr int kGoods[] = { kForage, kSoldiers };
static constexpr int kOwnStoreText = 1174, kCityStoreText = 1175;

void UiCountryWarCityManageForagePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiCountryWarCityManageForagePanel::bindMembers()
{
    bindClose();
    bindClick("btn_comfirm", [this] { onConfirm(); });
    bindColumn(kForage, "forage", "btn_forage_minus");
    bindColumn(kSoldiers, "soldier", "btn_soilder_minus");
    bind(txtCoins, "txt_player_coin");
    bind(txtPrice, "txt_total_price");
    // The goods stand left of the colon and the coins right of it: several forage for one coin,
    // but several coins for one soldier.
    setText(getWidget<engine::Text>("txt_coin_forage_ratio"), formatted("%d:1", ForageExchange::kForagePerCoin));
    setText(getWidget<engine::Text>("txt_coin_soldier_ratio"), formatted("1:%d", ForageExchange::kCoinsPerSoldier));
    setText(getWidget<engine::Text>("txt_tax"), formatted("%d%%", ForageExchange::kTaxPercent));
}

// Most widget names are built from the word. The minus button's name is passed whole, because the
// layout spells the one for soldiers differently.
void UiCountryWarCityManageForagePanel::bindColumn(int good, const std::string& word, const char* minus)
{
    Column& column = columns[good];
    bindRichText(column.txtStore, "txt_city_store_" + word);
    bindRichText(column.txtOwn, "txt_player_city_" + word);
    bindRichText(column.txtCount, "txt_" + word + "_value");
    bind(column.barStore, "bar_city_" + word);
    bind(column.slider, "slider_" + word + "_count");
    column.slider->addEventListener([this, good](engine::Slider*, engine::Slider::Event event) {
        if (event == engine::Slider::kPercentChanged)
            onSlid(good);
    });
    // The check is made at the tap, for it may show a tip. When it refuses, 0 steps are passed and
    // step merely redraws.
    bindClick("btn_" + word + "_add", [this, good] { step(good, canTurnAdd(good) ? 1 : 0); });
    bindClick(minus, [this, good] { step(good, -1); });
}

void UiCountryWarCityManageForagePanel::onShow()
{
    observeAnswer(kWarCoinTurnedIn, [this](const S2CCommonAwardResult& answer) { onAnswer(answer, kOwnStoreText); });
    observeAnswer(kWarCoinTurnedOut, [this](const S2CCommonAwardResult& answer) { onAnswer(answer, kCityStoreText); });
    // A change from outside redraws the panel but keeps the chosen counts, so a count may now lie
    // above its maximum and is then drawn in red.
    observe({ kCityChanged, kEconomyChanged }, &UiCountryWarCityManageForagePanel::refreshUi);
}

void UiCountryWarCityManageForagePanel::bindData(int city, int mode)
{
    cityId = city;
    exchange.mode = mode;
    // Counts chosen for an earlier city or mode must not carry over into this one.
    exchange.counts = {};
    initTurnCount();
}

void UiCountryWarCityManageForagePanel::readMeans()
{
    const CountryWarProcessor& state = countryWar();
    const PlayerCityResource kept = state.getPlayerResourceByCityId(cityId);
    // A snapshot of the player's and the city's stores and the coins. It grows stale with any
    // change, so refreshUi takes it again each time. The factor is 2 for a front city of the
    // player's side, otherwise 1.
    exchange.means = { .own = { kept.forage, kept.soldiers },
        .store
        = { state.getCountrywarCityResource(cityId, 0, false), state.getCountrywarCityResource(cityId, 1, false) },
        .coins = player().getEconomyByType(kAwardMoney, kCoins),
        .frontFactor = RoadFounder::checkFrontCity(cityId, player().getCountryWarSide()) ? 2 : 1 };
}

void UiCountryWarCityManageForagePanel::initTurnCount()
{
    // The means come first, since the starting counts are worked out from the exchange as it
    // stands.
    readMeans();
    exchange.initTurnCount();
    limitValues(exchange.counts[kForage], exchange.counts[kSoldiers]);
}

void UiCountryWarCityManageForagePanel::limitValues(int forage, int soldiers)
{
    // The counts are stored as given, without a clamp; limitForageCount and limitSoldierCount are
    // there for that. They are kept even while there is no root node to draw on.
    exchange.counts = { forage, soldiers };
    if (!getRootNode())
        return;
    refreshUi();
    updateSliderBarPosition();
}

// --- Drawing

void UiCountryWarCityManageForagePanel::refreshUi()
{
    if (!getRootNode())
        return;
    // The order matters: the means feed the maxima, which refreshSliderCounter computes, and
    // refreshDynamicUi compares the counts with those maxima.
    readMeans();
    refreshBaseInfo();
    refreshSliderCounter();
    updateCityResourceStorage();
    refreshDynamicUi();
}

void UiCountryWarCityManageForagePanel::refreshBaseInfo()
{
    static constexpr int kTurnInFrame = 5, kTurnOutFrame = 10;
    // The layout holds the looks of both modes as frames of one timeline, so a change of mode is a
    // jump to the other frame.
    gotoFrameAndPause(exchange.mode == ForageExchange::kTurnOut ? kTurnOutFrame : kTurnInFrame);
    setText(txtCoins, shortNumber(exchange.means.coins));
}

void UiCountryWarCityManageForagePanel::refreshSliderCounter()
{
    static constexpr engine::Color kGrey { 107, 107, 107, 255 };
    exchange.refreshMaxima();
    // When taking out, the coins turn grey if even the largest possible counts stay below a step.
    if (exchange.mode == ForageExchange::kTurnOut)
        txtCoins->setTextColor(exchange.isBelowStep(exchange.maxima) ? kGrey : kPureGreen);
}

void UiCountryWarCityManageForagePanel::updateCityResourceStorage()
{
    static constexpr int kFullFormat = 432, kStoreFormat = 433, kEmptyFormat = 529;
    if (!countryWar().getCountryCityInfoByCityId(cityId))
        return;
    for (const int good : kGoods) {
        const ForageExchange::Terms& terms = ForageExchange::kTerms[good];
        const int after = exchange.getStoreAfter(good);
        // The text tells of the store after the exchange. With a capacity of 1000 and a step of
        // 100, 1000 is full, 50 counts as empty though something is left, and 400 is the plain
        // case.
        const int format = after >= terms.capacity ? kFullFormat : after < terms.step ? kEmptyFormat : kStoreFormat;
        columns[good].txtStore->setText(formatText(format, shortNumber(after), shortNumber(terms.capacity)));
    }
}

static std::string shareText(int part, int whole, int step, bool isTooMuch = false)
{
    // Red for too much wins over grey for less than one step, and the rest is green. A part of 50
    // with a step of 100 is grey, but red if it is also marked as too much.
    const char* color = isTooMuch ? "255,0,0" : part < step ? "107,107,107" : "0,255,0";
    return formatted("<color=%s>%s</>/%s", color, shortNumber(part), shortNumber(whole));
}

void UiCountryWarCityManageForagePanel::refreshDynamicUi()
{
    setText(txtPrice, shortNumber(exchange.getPrice()));
    for (const int good : kGoods) {
        const ForageExchange::Terms& terms = ForageExchange::kTerms[good];
        const int count = exchange.counts[good];
        // The bar shows the store as it is now, while the text beside it, set in
        // updateCityResourceStorage, already counts the exchange in.
        columns[good].barStore->setPercent(troopPercent(exchange.means.store[good], terms.capacity));
        columns[good].txtOwn->setText(shareText(exchange.getOwnAfter(good), exchange.means.own[good], terms.step));
        columns[good].txtCount->setText(shareText(count, terms.most, terms.step, count > exchange.maxima[good]));
    }
}

void UiCountryWarCityManageForagePanel::updateSliderBarPosition()
{
    for (const int good : kGoods)
        columns[good].slider->setPercent(exchange.getSliderPercent(good));
}

// --- Choosing

bool UiCountryWarCityManageForagePanel::canTurnAdd(int good) const
{
    // A record with city 0 means that the player keeps nothing at this city, and the step is
    // refused without a tip.
    if (countryWar().getPlayerResourceByCityId(cityId).cityId == 0)
        return false;
    if (std::ranges::count(kGoods, good) == 0)
        return true;
    // A textId of 0 means no refusal. A number other than 0 belongs into the text, so that case
    // takes the formatted message.
    const ForageExchange::Refusal refusal = exchange.findRefusal(good);
    if (refusal.number != 0)
        showMessageWarnFormat(refusal.textId, refusal.number);
    else if (refusal.textId != 0)
        showMessageWarn(refusal.textId);
    return refusal.textId == 0;
}

void UiCountryWarCityManageForagePanel::step(int good, int steps)
{
    // The change is made in whole steps and then limited. From 300 with a step of 100, one step
    // down asks for 200.
    if (steps != 0)
        exchange.counts[good] = exchange.limit(good, exchange.counts[good] + steps * ForageExchange::kTerms[good].step);
    refreshUi();
    updateSliderBarPosition();
}

void UiCountryWarCityManageForagePanel::onSlid(int movedGood)
{
    // Kept to tell below whether the player moved up or down.
    const int before = exchange.counts[movedGood];
    for (const int good : kGoods) {
        // Multiplied before it is divided, so that whole numbers lose little: 37 percent of 5000
        // is 185000 / 100, or 1850.
        const int wanted = columns[good].slider->getPercent() * ForageExchange::kTerms[good].most / 100;
        exchange.counts[good] = exchange.limit(good, wanted);
        // A slider is pulled back only from beyond its maximum. Below that it stays under the
        // finger, even where the count was adjusted.
        if (wanted > exchange.maxima[good])
            columns[good].slider->setPercent(exchange.getSliderPercent(good));
    }
    refreshUi();
    // Moving down needs no explanation, so the tip comes only if the count rose or was held in
    // place by its limit.
    if (exchange.counts[movedGood] >= before)
        canTurnAdd(movedGood); // for its tip
}

void UiCountryWarCityManageForagePanel::onConfirm() const
{
    static constexpr int kNothingToBringText = 1331, kNothingChosenText = 1332;
    if (!exchange.isBelowStep(exchange.counts))
        return;
    if (exchange.mode == ForageExchange::kTurnOut)
        return showMessageWarn(kNothingChosenText);
    // With nothing to bring in, the player is offered a transfer of troops instead, through the
    // open city panel if there is one. The city id is copied, so the answer does not depend on
    // this panel still being open.
    confirm(kNothingToBringText, [city = cityId] {
        if (const auto* panel = findOpenPanel<UiCountryWarCityPanel>())
            panel->handleBtnTransferClick();
        else
            war::openTransfer(city);
    });
}

void UiCountryWarCityManageForagePanel::onAnswer(const S2CCommonAwardResult& answer, int failedText)
{
    static constexpr int kStoreFullText = 1333, kStoreShortText = 1334;
    // Code 1 gives the text of the direction asked for, code 2 the full store, and code 4 the
    // player's own store. Codes below 0 or above 4 show nothing.
    const int refusals[] = { failedText, kStoreFullText, kStoreShortText, kOwnStoreText }; // by the code, from 1
    if (answer.result == 0) {
        showAwardTips(&answer);
        // The exchange has changed both stores and the coins, so the choice starts over from the
        // new means.
        initTurnCount();
    } else if (answer.result > 0 && answer.result <= std::ssize(refusals)) {
        showMessageWarn(refusals[answer.result - 1]);
    }
}
