/*
 * Shows the heroes of a draw and leads back to the map or into another draw. The single and the
 * tenfold panel each carry a UiDrawAgainBar, which learns the drawn kind through setDrawInfo,
 * shows the prices and starts the next draw through the main draw panel. showSingleCard and
 * showMultiCard fill in the heroes. On closing, both panels go through handBack, which gives the
 * hero types to the main panel for its effect.
 */
#include "Game/Ui/DrawCardPanel/DrawResults.h"

#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/UiDrawCardMainPanel.h"
#include "Game/Ui/DrawCardPanel/UiHeroCardShowItem.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiDrawCardResultPanel> kSingle(kUiDrawCardResultPanel);
static const RegisterUi<UiDrawCardMultiResultPanel> kMulti(kUiDrawCardMultiResultPanel);

static constexpr int kRevealedFrame = 215;
static constexpr float kVoiceDelay = 1;
static constexpr int kLowPeerageText = 1067;
static constexpr int kMeritDrawText = 1128;
static constexpr int kPlainDrawText = 1129;

/// Open or not.
static UiDrawCardMainPanel* drawPanel()
{
    return UiManager::getInstance()->getUi<UiDrawCardMainPanel>(kUiDrawCardMainPanel);
}

/// Closes a result; then the cells of its heroes burst, each once.
static void handBack(UiTemplate* result, std::span<UiHeroCardShowItem* const> cards)
{
    if (!result->getRootNode())
        return;
    // Gathered before close(), so nothing is asked of the cards afterwards. The ids name heroes in
    // the bag, and several may share a type: types 7, 7 and 9 give 7 and 9. Ids not found there
    // are passed over.
    std::vector<int> types;
    for (const UiHeroCardShowItem* card : cards) {
        const HeroEntry* hero = heroBag().getHeroEntryById(card->getHeroID());
        if (hero && std::ranges::count(types, hero->heroType) == 0)
            types.push_back(hero->heroType);
    }
    result->close();
    if (UiDrawCardMainPanel* map = drawPanel())
        map->playActiveEffect(types);
}

// --- Drawing again

/// The two buttons below a result, with their prices. It is bound to the panel's root.
class UiDrawAgainBar : public UiBindComponent {
public:
    void onInit() override
    {
        // The kind is read at the tap, not at binding, so the buttons follow the last showConsume.
        // After kGoldTenDraw (3), one again means kGoldDraw (2) and ten again means 3.
        bindClick("btn_draw_one_again", [this] { drawAgain(kDrawOneAgain, singleDrawOf(kind)); });
        bindClick("btn_draw_ten_again", [this] { drawAgain(kDrawTenAgain, tenDrawOf(kind)); });
        bindAll(icons, { "img_economy_single", "img_economy_set" });
        bindAll(prices, { "txt_economy_single", "txt_economy_set" });
        bindPart(discountMark, "draw_economy_single", "ui/drawCardPanel/drawGoldEconomySingle.csb");
    }

    void showConsume(int drawnKind)
    {
        kind = drawnKind;
        UiDrawCardMainPanel::updatePriceInfo(singleDrawOf(kind), icons[0], prices[0]);
        UiDrawCardMainPanel::updatePriceInfo(tenDrawOf(kind), icons[1], prices[1]);
        onRefreshTimer();
    }

    void onRefreshTimer()
    {
        // The half price can begin or end while the result is open, so the mark is checked again
        // every second. For coins and merit it is left alone.
        if (singleDrawOf(kind) == kGoldDraw)
            discountMark->gotoFrameAndPause(isGoldDrawHalved() ? kDiscountFrame : 0);
    }

    bool needsPeerage = false;

private:
    void drawAgain(Message<int> message, int nextKind)
    {
        UiDrawCardMainPanel* map = drawPanel();
        if (!map)
            return;
        if (needsPeerage && !player().isPeerageLimit(1))
            return showMessageWarn(kLowPeerageText);
        // Listeners get the address of the kind that was just drawn, not of the next one, and they
        // hear of it before the new draw starts.
        post(message, &kind);
        if (isDrawKind(kind))
            map->drawOperate(nextKind);
    }

    std::array<engine::ImageView*, 2> icons {}; // of one and of ten
    std::array<engine::Text*, 2> prices {};
    UiBindComponent* discountMark = nullptr;
    int kind = -1; // that was drawn
};

// --- One hero

void UiDrawCardResultPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur,
        .stack = false,
        .sheets = { "ui/drawCardPanel/drawCardEffect1.plist", "ui/drawCardPanel/drawCardEffect2.plist",
            "ui/drawCardPanel/drawCardEffect3.plist", "ui/drawCardPanel/drawCardEffect4.plist",
            "ui/drawCardPanel/drawCardEffect5.plist" } });
}

void UiDrawCardResultPanel::bindMembers()
{
    UiRevealPanel::bindMembers();
    bindIntroduction();
    bind(txtPrestige, "txt_buy_prestige");
    hold(again, keep(UiBindComponent::make<UiDrawAgainBar>(getRootNode(), {})));
    // Only the bar of this panel checks the peerage; the tenfold one keeps the default.
    again->needsPeerage = true;
    bindPart<UiBindComponent>("clickText", "ui/drawCardPanel/drawCardResultClickEffect.csb")
        ->playUiAnimation("animation0", true);
}

void UiDrawCardResultPanel::onShow()
{
    UiRevealPanel::onShow();
    everySecond([this] { again->onRefreshTimer(); });
    playUiAnimation("animation0", false);
}

/// After a draw for merit only another single one is offered.
void UiDrawCardResultPanel::setDrawInfo(int drawKind)
{
    if (!getRootNode())
        return;
    again->showConsume(drawKind);
    // kMeritTenDraw counts as merit too, since singleDrawOf(5) is 4. Text, visibility and position
    // are set in either case, so a second call leaves nothing of the former draw.
    const bool isMerit = singleDrawOf(drawKind) == kMeritDraw;
    setText(getWidget<engine::Text>("text_btn_one"), gameText(isMerit ? kMeritDrawText : kPlainDrawText));
    getWidget("btn_draw_ten_again")->setVisible(!isMerit);
    getWidget("btn_draw_one_again")
        ->setPosition(getWidget(isMerit ? "node_center_pos" : "node_left_pos")->getPosition());
}

void UiDrawCardResultPanel::showSingleCard(int heroId, int prestige)
{
    if (!getRootNode())
        return;
    // Started here rather than in bindMembers, so the wait counts from the moment the hero is
    // given.
    beginReveal();
    card->setHeroID(heroId);
    card->playUiAnimation("animation0", false);
    const HeldHero hero = findHeldHero(heroId);
    introduce(hero.config);
    showPrestige(txtPrestige, prestige);
    // The voice is captured by value, because the callback runs a second later, when the local
    // hero no longer exists.
    if (hero)
        HelperUtils::performFuntionDelay(
            getRootNode(), [voice = hero.config->clientDeploy] { playSound(voice); }, kVoiceDelay);
}

void UiDrawCardResultPanel::skipReveal() { gotoFrameAndPause(kRevealedFrame); }

// Unlike the base, this posts no kChangeCardResultClosed; the main draw panel is told directly.
void UiDrawCardResultPanel::closeSelf() { handBack(this, { &card, 1 }); }

// --- Ten

void UiDrawCardMultiResultPanel::bindMembers()
{
    bindCards(UiHeroCardShowItem::kSmallLayout, kClickSound);
    hold(again, keep(UiBindComponent::make<UiDrawAgainBar>(getRootNode(), {})));
}

void UiDrawCardMultiResultPanel::onShow()
{
    everySecond([this] { again->onRefreshTimer(); });
    playSound(kNewCardSound);
    playUiAnimation("animation0", false);
}

void UiDrawCardMultiResultPanel::setDrawInfo(int drawKind)
{
    if (getRootNode())
        again->showConsume(drawKind);
}

void UiDrawCardMultiResultPanel::showMultiCard(const int* tenHeroIds, int prestige)
{
    if (!getRootNode())
        return;
    for (int slot = 0; slot < std::ssize(cards); ++slot)
        cards[slot]->setHeroID(tenHeroIds[slot]);
    // Unlike the plain call in onShow, this one carries a callback, so the best card opens after
    // the animation.
    playUiAnimationWithCallBack("animation0", [this] { showBestCard(); });
    showPrestige(txtPrestige, prestige);
}

void UiDrawCardMultiResultPanel::showBestCard()
{
    // Only the first match in slot order is opened, as if it had been tapped; with no hero of
    // kBestDegree or above, nothing opens.
    for (const UiHeroCardShowItem* card : cards)
        if (const HeldHero hero = findHeldHero(card->getHeroID()); hero && hero.config->degree >= kBestDegree)
            return onCardTapped(card->getHeroID());
}

void UiDrawCardMultiResultPanel::closeSelf() { handBack(this, cards); }
