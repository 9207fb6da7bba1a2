/*
 * Draws the roster's rows of six cards. A row opens, closes and refills its cards by hero id, and
 * each card reads its hero from the bag and redraws when a message reports a change to him. A tap
 * flips the card's selection and reports it to the roster panel, which keeps the marked ids. When
 * a card gets another hero or mode, it derives its selection anew from those marks or from the
 * hero's lock.
 */
#include "Game/Ui/HeroListPanel/UiHeroListItem.h"

#include "Game/Assistance/RedDotManager.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Ui/Common/Cells/HeroBadges.h"
#include "Game/Ui/Common/Cells/UiHeroCardFace.h"
#include "Game/Ui/HeroListPanel/Kinds.h"
#include "Game/Ui/HeroListPanel/UiHeroListPanel.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/Sprite.h"

static constexpr float kPressedScale = 0.98f;

// --- A card

void UiHeroListSingleItem::onInit()
{
    face = keep(UiBindComponent::make<UiHeroCardFace>(getRootNode(), {}));
    face->bindFigures();
    bind(base, "base");
    bind(portrait, "sp_portrait");
    bind(imgTeam, "img_bg_deploy");
    bind(txtTeam, "txt_team_name");
    bind(imgDeployed, "img_deploy");
    bind(imgLock, "img_lock");
    bind(imgNew, "img_new_flag");
    bind(imgTips, "img_tips");
    bind(imgFollower, "img_follower");
    imgTips->setVisible(false);
    setTapAction([this] { onClicked(); });
    setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { onTouched(phase); });
}

void UiHeroListSingleItem::onShow()
{
    // Closing a selected card starts the unselecting animation, so a reopened card begins again
    // from its first frame.
    gotoFrameAndPause(0);
    observe(kHeroesLocked, &UiHeroListSingleItem::onLockResult);
    observe(kHeroChanged, &UiHeroListSingleItem::onRefreshHero);
    refreshHero();
}

void UiHeroListSingleItem::onClose()
{
    // Only the card's look is reset. The mark stays with the roster, and selectByMode() brings it
    // back when the hero is set on a card again.
    setSelected(false);
    stopObserving();
}

void UiHeroListSingleItem::setHeroID(int id)
{
    // The exchange yields the old id. The selection is derived anew only for another hero, while
    // the picture is redrawn even for the same one.
    if (std::exchange(heroId, id) != id)
        selectByMode();
    refreshHero();
}

void UiHeroListSingleItem::refreshHero()
{
    const auto [hero, config] = findHeldHero(heroId);
    // This return also keeps an emptied card hidden, since the next step would make the card
    // visible again.
    if (!config)
        return;
    setAllVisible({ this, base, portrait }, true);
    // The size is put back after the texture changes, so that portraits of different sizes fill
    // the same frame.
    const engine::Size size = portrait->getContentSize();
    portrait->setTexture(HelperUtils::getRectPortrait(config->clientIcon));
    portrait->setContentSize(size);
    face->drawFigures(*config, hero->totalFighting, hero->level, hero->grade, hero->tactic,
        { g_HeroListStarFrameRes, g_HeroListRankPlates, g_HeroCountryFlagResSmall });
    if (hero->grade < 1)
        face->hideGrade();
    showBadges(*hero);
    showFollowerMark(imgFollower, *hero, *config);
}

void UiHeroListSingleItem::showBadges(const HeroEntry& hero)
{
    showTeamPlate(imgTeam, txtTeam, hero);
    imgDeployed->setVisible(heroBag().checkHeroIsDeployed(kMainMission, heroId));
    imgLock->setVisible(hero.isLocked == 1);
    imgNew->setVisible(hero.isNew == 1);
    imgTips->setVisible(RedDotManager::getInstance()->isHeroEquipTips(heroId));
}

void UiHeroListSingleItem::onLockResult()
{
    // The result names no hero, so each card looks up its own; he may be gone from the bag by now.
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    imgLock->setVisible(hero && hero->isLocked == 1);
}

void UiHeroListSingleItem::onRefreshHero(const HeroEntry& hero)
{
    if (hero.heroId == heroId)
        refreshHero();
}

void UiHeroListSingleItem::setSelected(bool selected)
{
    // An unchanged state returns early, so refilling a row doesn't replay the animation.
    if (std::exchange(isSelected, selected) == selected)
        return;
    if (!selected)
        playUiAnimation("animation1", false);
    else if (operateMode == kMarkToSell || operateMode == kMarkToLock)
        playUiAnimation("animation0", false);
}

void UiHeroListSingleItem::setOperateMode(int mode)
{
    if (std::exchange(operateMode, mode) != mode)
        selectByMode();
}

// Sale marks come from the open roster, lock marks from the hero's present state, so cards in lock
// mode start out showing who is locked.
void UiHeroListSingleItem::selectByMode()
{
    if (operateMode == kBrowseHeroes) {
        setSelected(false);
    } else if (operateMode == kMarkToSell) {
        const auto* roster = findOpenPanel<UiHeroListPanel>();
        setSelected(roster && roster->isHeroHasSellTag(heroId));
    } else if (operateMode == kMarkToLock) {
        const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
        setSelected(hero && hero->isLocked == 1);
    }
}

void UiHeroListSingleItem::onClicked()
{
    // In browse mode the roster opens the hero whichever way the flag has flipped.
    setSelected(!isSelected);
    if (auto* roster = UiManager::getInstance()->getUi<UiHeroListPanel>(kUiHeroListPanel))
        roster->onItemSelectedChange(heroId, isSelected);
}

void UiHeroListSingleItem::onTouched(engine::TouchPhase phase)
{
    // A finger that moves still counts as pressing; the other phases, ended and cancelled among
    // them, restore the full size.
    const bool isDown = phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved;
    setScale(isDown ? kPressedScale : 1);
}

// --- A row

void UiHeroListItem::onInit()
{
    for (int i = 0; i < kCards; ++i) {
        UiHeroListSingleItem* card = cards[i] = keep(makeComponent<UiHeroListSingleItem>());
        card->setName(formatted("hero_item_%d", i));
        card->setAnchorPoint({ 0.5f, 0.5f }); // it shrinks about its middle
        // With the anchor in the middle, half the size keeps the corner on the holder's origin: a
        // card 100 wide stands at x = 50.
        card->setPosition(card->getContentSize().width / 2, card->getContentSize().height / 2);
        card->setVisible(false);
        getWidget(formatted("hero_holder_%d", i))->addChild(card);
    }
    setContentSize(getRootNode()->getContentSize());
}

UiHeroListSingleItem* UiHeroListItem::getItem(int position) const
{
    return position >= 0 && position < kCards ? cards[position] : nullptr;
}

void UiHeroListItem::refreshItem(int position, int heroId)
{
    UiHeroListSingleItem* card = getItem(position);
    if (!card)
        return;
    // Opening refreshes the card with its old id, so setHeroID() has to follow. Visibility tells
    // an open card from a closed one, and an open card isn't opened twice.
    if (heroId < 0)
        card->close();
    else if (!card->isVisible())
        card->open();
    card->setHeroID(heroId);
}
