/*
 * Runs the recruiting screen: it fills a map with pooled hero cells, shows prices and counters,
 * and takes a draw from button to result. A click passes the daily check and the payment check
 * before a request is sent. The answer is parked in pending while cells flash, until
 * stopDrawAnimation, reached by timer or touch, takes it out and opens the result panel. The
 * shield widget swallows touches during that time. Counters are refreshed every second and again
 * after a result, while the heroes of the favoured camp glow on the map.
 */
#include "Game/Ui/DrawCardPanel/UiDrawCardMainPanel.h"

#include "Game/Data/EditorTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/DrawCardPanel/DrawResults.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/UiDrawCardHeroCell.h"
#include "Game/Ui/DrawCardPanel/UiDrawCardSelectCampPanel.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/ScrollView.h"

static const RegisterUi<UiDrawCardMainPanel> kRegistration(kUiDrawCardMainPanel);

// Serves as the limit in the counter's text; whether a draw is free is decided by isCoinDrawFree,
// not by this number.
static constexpr int kFreeDrawsPerDay = 2;
static constexpr int kRareCardValue = 19;
static constexpr int kFlashesBeforeOne = 6;
static constexpr int kFlashZ = 9999;
// Marks the delayed delivery on the root node, so that it can be stopped without stopping the
// root's other actions.
static constexpr int kDeliveryTag = 10240;
static constexpr float kNextFrame = 0.01f;

static constexpr int kFreeDrawsFormat = 29;
static constexpr int kCoinCountdownFormat = 31;
static constexpr int kGoldCountdownFormat = 32;
static constexpr int kRareCardFormat = 417;
static constexpr int kDrawsTodayFormat = 431;

static constexpr engine::Color kPriceColor { 255, 234, 190, 255 };
static constexpr engine::Color kFreeColor { 42, 198, 74, 255 };
static constexpr const char* kGoldIcon = "common/TY_Res_JinDing_Small.png";
static constexpr const char* kReviewIcon = "common/TY_Res_WuXun_Small.png";
static constexpr const char* kTicketPictures[] = { "image/prop/prop_drawcard_base_1.png",
    "image/prop/prop_drawcard_gold_1.png", "image/prop/prop_drawcard_merit_1.png" }; // by pool
// Indexed by draw kind, so the order must match the kinds. Halving a kind gives its pool, such as
// 3 / 2 = 1 for gold_set.
static constexpr const char* kDrawNames[]
    = { "coin_single", "coin_set", "gold_single", "gold_set", "merit_single", "merit_set" }; // in its widgets' names

static const S2CDrawCardState& drawState() { return player().drawCard; }
static int heldMerit() { return player().attributes.merit; }

void UiDrawCardMainPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgNone, .stack = true }); }

void UiDrawCardMainPanel::bindMembers()
{
    bindClick("btn_close", popPanel);
    bindDraws();
    buildMap();
    bindCamp();
    auto* strip = bindPart<UiResourceItemNode>("res_bar");
    for (int slot = 0; const int currency : { kPrestige, kMerit, kCoins, kGold })
        strip->setResType(slot++, kAwardMoney, currency, currency == kCoins || currency == kGold);
    bind(shield, "layout_touch_main");
    // Outside a flash the shield notices touches but lets them through to the map and the buttons.
    shield->setSwallowTouches(false);
    bindTouchBegan("layout_touch_main", [this] { onShieldTouched(); });
    // Needs the price widgets from bindDraws, so it cannot move above that call.
    refreshEconomyIcon();
}

void UiDrawCardMainPanel::bindDraws()
{
    static constexpr int64_t kDoubleTap = 400; // ms; the building that opens this panel lies below the buttons
    for (int kind = 0; kind < kDrawKinds; ++kind) {
        // The time in opened is read once, when the buttons are bound, not at the click. A tap 250
        // ms later is ignored and one at 401 ms counts. A negative age, after the clock was set
        // back, counts too, or the buttons could stay dead for long.
        const auto draw = [this, kind, opened = TimeUtils::currentTimeMS()] {
            if (const int64_t age = TimeUtils::currentTimeMS() - opened; age < 0 || age > kDoubleTap)
                onClickedBtn(kind + 1);
        };
        // No sound here, since onClickedBtn plays the click itself; a tap ignored as too early
        // stays silent.
        bindClick(formatted("btn_%s", kDrawNames[kind]), draw, kNoSound);
        bind(prices[kind], formatted("txt_price_%s", kDrawNames[kind]));
        bind(priceIcons[kind], formatted("img_price_%s", kDrawNames[kind]));
    }
    bind(txtFullPrice, "txt_price_gold_single_discount");
    bind(imgFullPrice, "img_price_gold_single_discount");
    bind(txtMeritDraws, "txt_merit_remain");
    bindRichText(txtCoinCount, "txt_coin_free_count");
    bindRichText(txtCoinCountdown, "txt_coin_free_cooldown");
    bindRichText(txtCoinTenCount, "txt_coint_set_must_give_count");
    bindRichText(txtGoldCountdown, "txt_gold_free_cooldown");
    bindRichText(txtRareCount, "txt_draw_gold_ten_count");
    bind(coinMark, "img_coin_single_tips");
    // In the order of kMeritDraw and kMeritTenDraw, as refreshTips finds the mark by kind -
    // kMeritDraw.
    bindAll(meritMarks, { "img_merit_single_tips", "img_merit_single_tips_10" });
    getWidget("img_coin_set_tips")->setVisible(false);
}

void UiDrawCardMainPanel::onShow()
{
    observe(kHeroDrawn, &UiDrawCardMainPanel::onProcessDrawCardSingleResult);
    observeAnswer(kHeroesDrawn, &UiDrawCardMainPanel::onProcessDrawCardSetResult);
    // Keeps the countdowns running. The same call also redoes prices and marks, so a change in
    // what the player holds shows after about a second.
    everySecond(&UiDrawCardMainPanel::onRefreshTimer);
}

void UiDrawCardMainPanel::refresh() { focusLinkedHeros(drawState().savedCamp); }

void UiDrawCardMainPanel::onClose()
{
    // An unfinished result is dropped, so a later stopDrawAnimation finds no heroes to show.
    pending = {};
    // The list is emptied before the cells go back to the pool, so getMapCellByType finds nothing
    // once the panel is closed, and a playActiveEffect that a result panel still calls has no
    // effect on lent-out cells.
    for (UiDrawCardHeroCell* cell : std::exchange(cells, {}))
        DrawCardCache::getInstance()->giveBackHeroItem(cell);
}

// --- The map

void UiDrawCardMainPanel::buildMap()
{
    static constexpr float kScale = 0.6f;
    static constexpr engine::Size kPlay { 250, 100 }; // how far it can be dragged
    static constexpr float kMapDrop = 10, kViewDrop = 20;
    auto* view = getWidget<engine::ScrollView>("scroll_view");
    view->setScrollBarEnabled(false);
    getWidget<engine::ScrollView>("scroll_country")->setScrollBarEnabled(false);
    // The inner area exceeds the view by kPlay, and starting at minus half of that leaves 125 to
    // drag on either side. Vertically the start is -50 - 20 = -70.
    const engine::Size inner { view->getContentSize().width + kPlay.width,
        view->getContentSize().height + kPlay.height };
    view->setInnerContainerSize(inner);
    view->setInnerContainerPosition({ -kPlay.width / 2, -kPlay.height / 2 - kViewDrop });
    getWidget<engine::Widget>("layout")->setSwallowTouches(false);

    bind(map, "layout_cell_map");
    map->setScale(kScale);
    map->setPosition(inner.width / 2, inner.height / 2 - kMapDrop);
    // A row whose hero is unknown still takes a cell, which setHeroType hides.
    for (const EditorDrawCardConfig* row : allConfigs<EditorDrawCardConfig>()) {
        UiDrawCardHeroCell* cell = cells.emplace_back(DrawCardCache::getInstance()->fetchHeroItem());
        map->addChild(cell);
        cell->bindData(row);
        cell->setPosition(getCellPosition(row->gridRow, row->col));
    }
}

/// Odd rows stand half a cell to the right.
engine::Vec2 UiDrawCardMainPanel::getCellPosition(int row, int column) const
{
    // Row 3, column 2 gives x = -157 + 2 * 138 + 68 = 187 and y = height - 40 - 3 * 42 = height -
    // 166, as rows run downwards. Without a bound map the height counts as 0.
    static constexpr float kColumnWidth = 138, kOddShift = 68, kLeft = -157, kRowHeight = 42, kTop = 40;
    const float height = map ? map->getContentSize().height : 0;
    return { kLeft + static_cast<float>(column) * kColumnWidth + (row % 2 != 0 ? kOddShift : 0),
        height - kTop - static_cast<float>(row) * kRowHeight };
}

// Row by division, column by remainder, both counted from 0: index 53 gives row 2, column 1.
std::pair<int, int> UiDrawCardMainPanel::indexToCell(int index)
{
    static constexpr int kColumns = 26;
    return { index / kColumns, index % kColumns };
}

// Searches in table order, so the first of several cells with the same type is found. Callers must
// allow for null, since a hero may have no cell.
UiDrawCardHeroCell* UiDrawCardMainPanel::getMapCellByType(int heroType) const
{
    const auto found = std::ranges::find(cells, heroType, &UiDrawCardHeroCell::getHeroType);
    return found == cells.end() ? nullptr : *found;
}

// Can be called often: a cell whose light is unchanged bakes nothing.
void UiDrawCardMainPanel::refreshConnects()
{
    for (UiDrawCardHeroCell* cell : cells)
        cell->refreshUi();
}

void UiDrawCardMainPanel::playActiveEffect(const std::vector<int>& heroTypes)
{
    for (const int type : heroTypes)
        if (UiDrawCardHeroCell* cell = getMapCellByType(type))
            cell->playActiveEffect();
}

// --- The favoured camp

void UiDrawCardMainPanel::bindCamp()
{
    // The button's own click is empty. Choosing is left to the layout below, which still takes
    // touches after showCamp has hidden the button.
    bindClick(btnAddCamp, "btn_draw_find_add", [] { });
    bindClick("layout_draw_find_add", [this] { chooseCamp(); }, kNoSound)->setSwallowTouches(true);
    bindPart(campFlag, "draw_camp_item");
    showCamp(drawState().savedCamp);
}

void UiDrawCardMainPanel::showCamp(int camp)
{
    // A negative number stands for no camp, so camp 0 is a real one.
    camp < 0 ? campFlag->clear() : campFlag->setCampType(camp);
    btnAddCamp->setVisible(camp < 0);
}

void UiDrawCardMainPanel::chooseCamp()
{
    auto* choice = openPanel<UiDrawCardSelectCampPanel>();
    if (!choice)
        return;
    // Old glows go before the choice is made; the confirm callback starts those of the new camp.
    clearFocusEffects();
    choice->setSelectedCamp(campFlag->getCampType());
    choice->setConfirmEvent([this](int camp) {
        // Guards against a confirmation that comes after this panel has closed, when there is no
        // map left to light.
        if (!getRootNode())
            return;
        showCamp(camp);
        focusLinkedHeros(camp);
    });
}

/// The better a hero, the sooner he glows.
void UiDrawCardMainPanel::focusLinkedHeros(int camp)
{
    // The delay is 1 - 0.1 * degree seconds: degree 5 starts after 0.5 s, degree 0 after 1 s.
    static constexpr float kLatest = 1, kLeadPerDegree = 0.1f;
    clearFocusEffects();
    for (const int type : getCampHeros(camp)) {
        if (UiDrawCardHeroCell* cell = getMapCellByType(type)) {
            // The config exists, because a cell gets its type from setHeroType, which keeps a type
            // only if it is in the table.
            const int degree = findConfig<HeroConfig>(type)->degree;
            const float lead = kLeadPerDegree * static_cast<float>(degree);
            cell->playFocusScaleAnim(-lead, degree, kLatest - lead);
        }
    }
}

void UiDrawCardMainPanel::clearFocusEffects()
{
    for (UiDrawCardHeroCell* cell : cells)
        cell->stopFocusScaleAnim();
}

// --- Drawing

void UiDrawCardMainPanel::onClickedBtn(int button)
{
    playSound(kClickSound);
    // Button 0 makes this -1, but that branch closes the panel before kind is used.
    const int kind = button - 1;
    if (button == 0)
        popPanel();
    else if (const int refusal = dailyRefusal(kind))
        showMessageWarn(refusal);
    else if (isDrawKind(kind))
        drawOperate(kind);
}

// Closes an older result first, so that the map is in view when its cells flash. The old result
// goes even when the payment check then refuses the draw.
void UiDrawCardMainPanel::drawOperate(int kind)
{
    closeResultPanelIfPossiable();
    requestDrawCard(kind);
}

void UiDrawCardMainPanel::closeResultPanelIfPossiable()
{
    closePanel(kUiDrawCardResultPanel);
    closePanel(kUiDrawCardMultiResultPanel);
}

void UiDrawCardMainPanel::requestDrawCard(int kind)
{
    // A refused draw shows its reason and sends nothing, so beginWait must stay behind this
    // return: no answer would come to end the wait.
    if (const int refusal = drawRefusal(kind))
        return showMessageWarn(refusal);
    heroBag().requestDrawHero(kind, 0);
    beginWait();
}

int UiDrawCardMainPanel::getDrawCardOpInfo(int kind, int& means, int& ticket, int& amount)
{
    // An unknown kind also returns 0 and leaves the three outputs untouched, so callers should set
    // them beforehand.
    if (!isDrawKind(kind))
        return 0;
    const DrawPayment payment = paymentOf(kind);
    means = payment.means;
    ticket = payment.ticket;
    amount = payment.amount;
    // The result leans on the order of DrawPayment's means: counted on from kTickets, gold, merit
    // and coins have to follow in that order to give 1, 2 and 3.
    return payment.isShort() ? payment.means - DrawPayment::kTickets : 0;
}

void UiDrawCardMainPanel::onProcessDrawCardSingleResult(const S2CDrawCardSingle& answer)
{
    // The answer carries the hero's id, while cells are found by type, so the bag must already
    // hold him. Otherwise the answer is dropped without a flash.
    const HeroEntry* hero = heroBag().getHeroEntryById(answer.heroId);
    if (!hero)
        return;
    // Six picks and then the drawn hero make seven types, with him in the last place.
    std::vector<int> picks = pickFlashes(kFlashesBeforeOne);
    picks.push_back(hero->heroType);
    startFlash({ answer.kind, answer.prestige, { answer.heroId }, std::move(picks) });
}

void UiDrawCardMainPanel::onProcessDrawCardSetResult(const S2CDrawCardSet& answer)
{
    // The flashes are picked by count alone, not from the heroes in the answer, who are left to
    // the result panel.
    startFlash({ answer.kind, answer.prestige, std::vector<int>(std::begin(answer.heroIds), std::end(answer.heroIds)),
        pickFlashes(kTenHeroes) });
}

void UiDrawCardMainPanel::startFlash(Result result)
{
    pending = std::move(result);
    // From here on a touch ends the flash through onShieldTouched instead of reaching a button and
    // asking for another draw.
    shield->setSwallowTouches(true);
    std::vector<int> typesOnMap(cells.size());
    std::ranges::transform(cells, typesOnMap.begin(), &UiDrawCardHeroCell::getHeroType);
    // The plan is given the types on the map because its flashes are turned back into cells below
    // without a null check.
    const FlashPlan plan = planFlashes(pending.flashedTypes, typesOnMap, static_cast<int>(pending.heroIds.size()));
    for (const FlashPlan::Flash& flash : plan.flashes) {
        UiDrawCardHeroCell* cell = getMapCellByType(flash.heroType);
        const auto light = [cell, kind = pending.kind] {
            // Above resting cells, yet below the glowing ones, which stand at 100000 and up.
            cell->setLocalZOrder(kFlashZ);
            cell->playEffect(kind);
        };
        // The delay runs on the cell, which lets stopDrawAnimation cancel flashes that have not
        // begun.
        HelperUtils::performFuntionDelay(cell, light, flash.time);
    }
    // An answer that arrives during a flash replaces the pending result; without this line the old
    // timer would deliver the new result too early.
    getRootNode()->stopActionByTag(kDeliveryTag);
    HelperUtils::performFuntionDelay(getRootNode(), [this] { stopDrawAnimation(); }, plan.resultTime, kDeliveryTag);
}

void UiDrawCardMainPanel::onShieldTouched()
{
    closePanel(kUiItemTipsPanel);
    // With no result waiting, the touch has done its work by closing the tips and goes on to
    // whatever lies below.
    if (pending.heroIds.empty())
        return;
    stopDrawAnimation();
    // This finger is still on its way down, and would press the draw button that lies below.
    shield->setSwallowTouches(true);
    // The next frame asks pending again rather than just letting go, in case another result has
    // begun to flash by then.
    HelperUtils::performFuntionDelay(
        shield, [this] { shield->setSwallowTouches(!pending.heroIds.empty()); }, kNextFrame);
}

void UiDrawCardMainPanel::stopDrawAnimation()
{
    if (!getRootNode())
        return;
    // Taking the result out empties pending, so a second call finds no heroes and opens nothing.
    const Result result = std::exchange(pending, {});
    getRootNode()->stopActionByTag(kDeliveryTag);
    shield->setSwallowTouches(false);
    // Flashes still waiting are dropped. Effects already on show run on nodes of their own and end
    // by themselves.
    for (const int type : result.flashedTypes)
        if (UiDrawCardHeroCell* cell = getMapCellByType(type))
            cell->stopAllActions();
    // The cells are relit after the result panel has opened, so this step does not give a new hero
    // away beforehand.
    if (showResult(result)) {
        refreshFreeStatus();
        refreshConnects();
    }
}

bool UiDrawCardMainPanel::showResult(const Result& result)
{
    if (result.heroIds.size() == 1) {
        auto* panel = openPanel(&UiDrawCardResultPanel::setDrawInfo, result.kind);
        if (panel)
            panel->showSingleCard(result.heroIds.front(), result.prestige);
        return panel;
    }
    // The panel gets a bare pointer without a length, so a result that is not single must hold as
    // many heroes as the panel reads. An empty one opens nothing and gives false.
    auto* panel = result.heroIds.empty() ? nullptr : openPanel(&UiDrawCardMultiResultPanel::setDrawInfo, result.kind);
    if (panel)
        panel->showMultiCard(result.heroIds.data(), result.prestige);
    return panel;
}

// --- Prices and counters

static std::string countdown(int format, int time)
{
    return formatText(format, TimeUtils::formatTime(std::abs(time - static_cast<int>(serverNow()))));
}

// Free draws come first: with 1 left, the text gets 1 and 2. After them come the day's coin draws
// against their limit, and at the limit the text for no attempts left.
static std::string coinDrawsText(const S2CDrawCardState& state)
{
    if (state.freeCoinDraws >= 1)
        return formatText(kFreeDrawsFormat, state.freeCoinDraws, kFreeDrawsPerDay);
    if (state.coinDraws < dailyCoinDraws())
        return formatText(kDrawsTodayFormat, state.coinDraws, dailyCoinDraws());
    return gameText(kNoAttemptText);
}

void UiDrawCardMainPanel::refreshFreeStatus()
{
    const S2CDrawCardState& state = drawState();
    txtCoinTenCount->setText(formatted("(%d/%d)", state.coinTenDraws, dailyCoinDraws()));

    // True while free draws are left but the next one is not due yet. It decides which of the two
    // coin texts is shown, so they do not appear together.
    const bool awaitsFreeDraw = state.freeCoinDraws >= 1 && !isCoinDrawFree();
    txtCoinCountdown->setVisible(awaitsFreeDraw);
    txtCoinCount->setVisible(!awaitsFreeDraw);
    if (awaitsFreeDraw)
        txtCoinCountdown->setText(countdown(kCoinCountdownFormat, state.nextFreeCoinDraw));
    else
        txtCoinCount->setText(coinDrawsText(state));

    const bool awaitsDiscount = !user().isDrawCardFree(kGoldDraw);
    txtGoldCountdown->setVisible(awaitsDiscount);
    if (awaitsDiscount)
        txtGoldCountdown->setText(countdown(kGoldCountdownFormat, state.nextGoldDiscount));
    refreshPrices();
}

void UiDrawCardMainPanel::refreshPrices()
{
    refreshEconomyIcon();
    const int untilRare = Figure::getInstance()->getInitValue(kRareCardValue);
    txtRareCount->setText(formatText(kRareCardFormat, untilRare, drawState().rareCardCount, untilRare));
    const int price = fullPriceOf(kMeritDraw);
    // Whole draws are counted: 250 merit at a price of 100 shows 2. A price of 0 shows 0 instead
    // of dividing by it.
    setText(txtMeritDraws, price > 0 ? heldMerit() / price : 0);
    refreshTips();
}

void UiDrawCardMainPanel::refreshEconomyIcon()
{
    // With reviewMode on, just the two gold icons are set; the price loop and the full price's
    // icon are skipped.
    if (GameOptions::GetInst()->reviewMode) {
        showFrame(priceIcons[kGoldDraw], kReviewIcon);
        showFrame(priceIcons[kGoldTenDraw], kReviewIcon);
    } else {
        for (int kind = 0; kind < kDrawKinds; ++kind)
            updatePriceInfo(kind, priceIcons[kind], prices[kind]);
        showFrame(imgFullPrice, kGoldIcon);
    }
    gotoFrameAndPause(isGoldDrawHalved() ? kDiscountFrame : 0);
    // Comes after the loop, so that the full price takes the colour the single gold draw has just
    // been given.
    txtFullPrice->setTextColor(prices[kGoldDraw]->getTextColor());
    setText(txtFullPrice, fullPriceOf(kGoldDraw));
}

void UiDrawCardMainPanel::updatePriceInfo(int kind, engine::ImageView* icon, engine::Text* price)
{
    if (!isDrawKind(kind))
        return;
    const DrawPayment payment = paymentOf(kind);
    // Tickets show how many are needed and held, with the picture of their pool: kind 5 takes
    // picture 5 / 2 = 2. Other means show the amount alone, or the word for free.
    if (payment.means == DrawPayment::kTickets) {
        showFile(icon, kTicketPictures[kind / 2]);
        setText(price, formatText(kCountOfLimitFormat, payment.amount, payment.held));
    } else {
        icon->setVisible(true);
        HelperUtils::setImageIconByRes(kAwardMoney, payment.currency, icon, 0);
        setText(price, payment.means == DrawPayment::kFree ? gameText(kFreeText) : std::to_string(payment.amount));
    }
    markShortage(price, payment.isShort(), payment.means == DrawPayment::kFree ? kFreeColor : kPriceColor);
}

/// Merit that just pays for a draw lights no mark.
void UiDrawCardMainPanel::refreshTips()
{
    coinMark->setVisible(isCoinDrawFree());
    // Tickets light a mark as soon as they reach heroesPerDraw, while merit must exceed the price:
    // at a price of 100, 100 merit stays dark and 101 lights it. The index relies on the two merit
    // kinds being neighbours.
    for (const int kind : { kMeritDraw, kMeritTenDraw })
        meritMarks[kind - kMeritDraw]->setVisible(
            heldTickets(kind) >= heroesPerDraw(kind) || heldMerit() > fullPriceOf(kind));
}
