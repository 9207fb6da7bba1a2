/*
 * Lets the player pick a hero, choose a type for him and send the change or the rebirth to the
 * server. A tap sets the source, showSelectPanel() opens the list of targets, and that panel hands
 * the choice back through selectHero() or updateRebonHeroCard(), which switch on the OK button.
 * onOk() checks ticket and cost before anything is sent, and the answer opens the result panel or
 * warns. The cost follows pickedHeroId and chosenTargetType, not the cards on show.
 */
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardPage.h"

#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Ui/ChangeCardPanel/CardHolders.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/ChangeCardPanel/UiChangeVipPropComponent.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardSelectPanel.h"
#include "Game/Ui/Common/Resources/PropRules.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/UiChangeCardSingleResultPanel.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"
#include "Game/Ui/Screen.h"

static constexpr int kChangeFailedText = 723;
static constexpr int kRebirthFailedText = 724;
static constexpr int kLowerVipText = 1311;
static constexpr int kNoTicketText = 1348;

static constexpr int kRebirthFrame = 5;
static constexpr engine::Vec2 kCostPosition { 255, 68.37f };

static void showResult(const S2CCommonResult& answer, int failedText)
{
    if (answer.result != 0)
        showMessageWarn(failedText);
    else if (auto* card = openPanel<UiChangeCardSingleResultPanel>(kUiChangeCardSingleResultPanel))
        card->showSingleCard(answer.value, 0);
}

void UiHeroChangeCardPage::onInit()
{
    // Comes first because it also binds btnOk, which is used below.
    bindHeroGrid(kHeroTappedToChange, [this](int heroId) { onSelectHero(heroId); });
    bindSourceArea();
    bindPart(sourceCard, "heroCard");
    sourceCard->showHeroName(true);
    bindPart(changeCard, "holder_0");
    bindPart(rebirthCard, "rebonItem");
    bindPart(cost, "node_hero_prop_change");
    bind(txtCount, "txt_count");
    bindClick("layout", [] { }, kNoSound);
    btnOk->setEnabled(false);
    observeAnswer(kHeroChangeAnswered, &UiHeroChangeCardPage::onChangeHeroResult);
    observeAnswer(kHeroRebornAnswered, &UiHeroChangeCardPage::onRebornHeroResult);
}

void UiHeroChangeCardPage::onShow()
{
    ticketPropId = -1;
    refreshUi();
}

int UiHeroChangeCardPage::checkInvalidType(int heroId, bool showTip) const
{
    return heroBag().checkInvalidType(heroId, showTip);
}

void UiHeroChangeCardPage::setPanelType(int type)
{
    pageType = type;
    gotoFrameAndPause(type == kRebirth ? kRebirthFrame : 0);
    refreshUi();
}

void UiHeroChangeCardPage::clearAll()
{
    changeCard->clear();
    btnOk->setEnabled(false);
    playUiAnimation("animation0", true);
}

void UiHeroChangeCardPage::clearPage()
{
    clearAll();
    setSource(-1);
    setHeroSelectedById(-1);
    refreshUi();
}

void UiHeroChangeCardPage::refreshUi() { showCards(listHeroesToChange(pageType == kRebirth)); }

// --- The source ---

void UiHeroChangeCardPage::onSelectHero(int heroId)
{
    // The refused cell has already marked itself, so the marks are set back to the present source.
    if (checkInvalidType(heroId, true) > 0)
        return setHeroSelectedById(getSource());
    clearAll();
    // Both ids must be set before the calls that follow: the cost reads pickedHeroId, and
    // doRefresh() reads the source. The restore comes last, since clearAll() would empty the
    // target again.
    pickedHeroId = heroId;
    setSource(heroId);
    setHeroSelectedById(heroId);
    doRefresh();
    tryRestoreLastHero(heroId);
}

void UiHeroChangeCardPage::setHeroSelectedById(int heroId)
{
    markCell(heroId);
    refreshChangeProp();
}

void UiHeroChangeCardPage::doRefresh()
{
    const HeroEntry* hero = heroBag().getHeroEntryById(getSource());
    if (!hero)
        return;
    sourceCard->setHeroID(hero->heroId);
    sourceCard->showVip(true);
    if (pageType == kRebirth) {
        // clearAll() empties changeCard but not this card, so a former rebirth target is dropped
        // here, when a source is picked.
        rebirthCard->setSourceValues(hero->grade, hero->level, hero->tactic);
        rebirthCard->setHeroType(-1);
    }
    txtCount->setVisible(false);
    cost->getBoundNode()->setPosition(kCostPosition);
}

void UiHeroChangeCardPage::refreshChangeProp()
{
    const HeldHero source = findHeldHero(pickedHeroId);
    if (!source)
        return;
    if (const auto* target = findConfig<HeroConfig>(chosenTargetType))
        ticketPropId = HelperUtils::calculateConsumeVipChangeProp(kAwardHero, source.config->vip, target->vip);
    // pageType doubles as the flag for the second cost: kChange is 0 and kRebirth is 2.
    cost->refreshInfo(kAwardHero, source.config->id, chosenTargetType, pageType);
}

// --- The target ---

void UiHeroChangeCardPage::showSelectPanel()
{
    using Choice = UiHeroChangeCardSelectPanel;
    const HeroEntry* hero = heroBag().getHeroEntryById(getSource());
    auto* choice = hero ? openPanel<Choice>() : nullptr;
    if (!choice)
        return;
    // The order matters: setChangeHeroType() builds the list by the panel type, and the former
    // target can be ticked once the source and the limit are known.
    choice->setMaxCanSelected(1);
    choice->setPanelType(pageType == kRebirth ? Choice::kRebirthTarget : Choice::kChangeTarget);
    choice->setChangeHeroType(hero->heroType, hero->heroId);
    if (changeCard->getHeroType() > 0)
        choice->setHeroSelectedByType(changeCard->getHeroType(), true);
}

// Fills the holder just when it is empty, so the caller clears the page first, as the select panel
// does. Otherwise the card would keep its old type while chosenTargetType and the cost moved on.
void UiHeroChangeCardPage::selectHero(int type, int level, int grade)
{
    lastChoice.sourceHeroId = getSource();
    lastChoice.targets.push_back(type);
    if (changeCard->getHeroType() == type)
        return;
    if (changeCard->getHeroType() < 1)
        changeCard->setHeroType(type, level, grade);
    if (pageType != kChange)
        return;
    chosenTargetType = type;
    refreshChangeProp();
    btnOk->setEnabled(changeCard->getHeroType() > 0);
}

void UiHeroChangeCardPage::updateRebonHeroCard(int type)
{
    rebirthCard->setHeroType(type);
    btnOk->setEnabled(true);
}

// Suppose hero 7 was to become type 30, and the player taps hero 8 and then 7 again: type 30 is
// put back, with the present level and grade of hero 7. The cost needs no new call, since
// chosenTargetType still holds 30.
void UiHeroChangeCardPage::tryRestoreLastHero(int heroId)
{
    const HeldHero hero = findHeldHero(heroId);
    if (!hero || heroId != lastChoice.sourceHeroId || lastChoice.targets.empty())
        return;
    if (lastChoice.targets.front() == hero.config->id) // that change has been made
        return;
    changeCard->setHeroType(lastChoice.targets.front(), hero.entry->level, hero.entry->grade);
    btnOk->setEnabled(pageType == kChange && lastChoice.targets.size() == 1);
}

// --- The exchange ---

void UiHeroChangeCardPage::onOk()
{
    if (pageType == kChange && changeCard->getHeroType() < 1)
        return;
    // An id of 0 or less means that no ticket is needed; otherwise one in the bag is enough.
    if (pageType == kChange && ticketPropId > 0 && heldProps(ticketPropId) < 1)
        return showMessageWarn(kNoTicketText);
    const HeldHero source = findHeldHero(getSource());
    if (!source || cost->checkErr())
        return;
    if (pageType == kChange)
        return askForChange(*source.config);
    beginWait();
    heroBag().requestRebornHero(getSource(), rebirthCard->getHeroType());
}

void UiHeroChangeCardPage::askForChange(const HeroConfig& source) const
{
    const auto* target = findConfig<HeroConfig>(changeCard->getHeroType());
    if (!target)
        return;
    // Holds copies of the ids, as the player may answer the question later. A step from class 3
    // down to class 1 asks first; an equal or higher class is sent at once.
    const auto send = [heroId = getSource(), type = target->id] {
        heroBag().requestChangeHero(heroId, type, true);
        beginWait();
    };
    source.vip > target->vip ? confirm(kLowerVipText, send) : send();
}

void UiHeroChangeCardPage::onChangeHeroResult(const S2CCommonResult& answer) { showResult(answer, kChangeFailedText); }
void UiHeroChangeCardPage::onRebornHeroResult(const S2CCommonResult& answer) { showResult(answer, kRebirthFailedText); }
