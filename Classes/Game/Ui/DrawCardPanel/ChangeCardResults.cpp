/*
 * Shows what an exchange of heroes brought: one hero, a hero together with the one he became, or a
 * set of cards. The two large-card panels start the reveal timer while binding and fill their
 * cards when showSingleCard is called. The set reuses the ten-card base and has the exchange panel
 * clear its page on closing.
 */
#include "Game/Ui/DrawCardPanel/ChangeCardResults.h"

#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/UiMilitaryPanel.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/UiHeroCardShowItem.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiChangeCardSingleResultPanel> kSingle(kUiChangeCardSingleResultPanel);
static const RegisterUi<UiChangeNewCardSingleResultPanel> kChanged(kUiChangeNewCardSingleResultPanel);
static const RegisterUi<UiChangeCardMultiResultPanel> kMulti(kUiChangeCardMultiResultPanel);

// --- One hero

void UiChangeCardSingleResultPanel::bindMembers()
{
    // The base goes first: it clears isReady and binds the card, and beginReveal then starts the
    // wait.
    UiRevealPanel::bindMembers();
    bindIntroduction();
    bind(txtPrestige, "txt_buy_prestige");
    beginReveal();
}

void UiChangeCardSingleResultPanel::showSingleCard(int heroId, int prestige)
{
    if (!getRootNode())
        return;
    card->setHeroID(heroId);
    playUiAnimation("animation0", false);
    // Without a held hero the card and its animation still run, but the texts stay as they were
    // and no voice plays.
    if (const HeldHero hero = findHeldHero(heroId)) {
        introduce(hero.config);
        showPrestige(txtPrestige, prestige);
        playSound(hero.config->clientDeploy);
    }
}

// --- Before and after

void UiChangeNewCardSingleResultPanel::bindMembers()
{
    UiRevealPanel::bindMembers();
    bindBigCard(newCard, "cardHeroNew");
    beginReveal();
}

void UiChangeNewCardSingleResultPanel::showSingleCard(int oldHeroId, int newHeroId)
{
    if (!getRootNode())
        return;
    card->setHeroID(oldHeroId);
    newCard->setHeroID(newHeroId);
    playUiAnimation("animation0", false);
    if (const HeldHero hero = findHeldHero(newHeroId))
        playSound(hero.config->clientDeploy);
}

// --- Several

void UiChangeCardMultiResultPanel::bindMembers()
{
    bindCards(UiHeroCardShowItem::kLayout, kNoSound);
    bindClick("btn_close", [this] { closeSelf(); });
}

void UiChangeCardMultiResultPanel::showMultiCardReward(const int* heroIds, int count)
{
    // The label is bound only once the panel has its root; the base makes the same check for the
    // cards.
    if (getRootNode())
        txtPrestige->setVisible(false);
    UiTenCardsPanel::showMultiCardReward(heroIds, count);
}

void UiChangeCardMultiResultPanel::onCardTapped(int heroId)
{
    // An empty slot holds -1, so a tap on it counts as a tap beside the cards.
    heroId > 0 ? UiTenCardsPanel::onCardTapped(heroId) : closeSelf();
}

void UiChangeCardMultiResultPanel::closeSelf()
{
    close();
    if (auto* exchange = UiManager::getInstance()->getUi<UiMilitaryPanel>(kUiMilitaryPanel))
        exchange->clearDegradePage();
}
