/*
 * Shows heroes and items in the places of the exchange, rebirth and combining pages, and passes
 * taps on. Each place is either empty, with a plus and an animation, or filled, and showFilled is
 * the one switch between the two. Setters look their hero, item or type up first and then fill the
 * place; clear empties it and sets the stored ids or types back to -1. Hero places for change and
 * rebirth open the selection of the visible page, while the others call the callback given by
 * setClickEvent.
 */
#include "Game/Ui/ChangeCardPanel/CardHolders.h"

#include "Game/Data/Figure.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardPage.h"
#include "Game/Ui/ChangeCardPanel/UiMilitaryPanel.h"
#include "Game/Ui/Common/Cells/UiEquipItem.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"
#include "Game/Ui/Screen.h"

void loadVipMark(engine::ImageView* mark, int vip)
{
    // Class 3 loads common/TY_PIC_Item_v3.png; a class of 0 or less leaves the image untouched.
    if (vip > 0)
        mark->loadTexture(formatted("common/TY_PIC_Item_v%d.png", vip), engine::PictureKind::Frame);
}

void UiCardHolder::bindHolder(std::function<void()> onTap, int sound)
{
    bindClick(touchArea, "touch", std::move(onTap), sound);
    bind(imgAdd, "img_add");
    // A layout may lack this sign, so imgRemove can stay null and showFilled has to test it.
    bindOptional(imgRemove, "img_del");
}

void UiCardHolder::showFilled(bool isFilled)
{
    imgAdd->setVisible(!isFilled);
    if (imgRemove)
        imgRemove->setVisible(isFilled);
    // Going to frame 0 also stops the animation that the place played while it was empty.
    isFilled ? gotoFrameAndPause(0) : playUiAnimation("animation0", true);
}

// --- Heroes ---

static int fightingOf(int heroType, int level, int grade)
{
    return Figure::getInstance()->calculateHeroFullAttribute(heroType, level, grade).total;
}

static void chooseTargetOnShownPage()
{
    const UiMilitaryPanel* panel = findMilitaryPanel();
    if (!panel)
        return;
    // Both pages may exist at once, so the visible one takes the tap; with neither visible the tap
    // does nothing.
    for (UiHeroChangeCardPage* page : { panel->m_pHeroChangePage, panel->m_pHeroRebornPage })
        if (page && page->isVisible())
            return page->showSelectPanel();
}

void UiHeroCardHolder::bindCard(std::string_view name)
{
    bindPart(card, name);
    card->showHeroName(true);
    // The place starts empty. hideCard ends in showFilled, which uses imgAdd, so bindHolder must
    // run before bindCard.
    hideCard();
}

void UiHeroCardHolder::showCard(int heroType, int fighting, int level, int grade, int tactic)
{
    card->setHeroTypeParam(heroType, fighting, level, grade, tactic);
    card->showVip(true);
    card->show();
    showFilled(true);
}

void UiHeroCardHolder::hideCard()
{
    card->hide();
    showFilled(false);
}

void UiHeroChangeCardHolder::onInit()
{
    bindHolder(chooseTargetOnShownPage, kClickSound);
    bindCard("hero_card");
}

void UiHeroChangeCardHolder::setHeroType(int type, int level, int grade)
{
    if (!findConfig<HeroConfig>(type))
        return;
    heroType = type;
    // The target is a bare type and not a held hero, so its tactic is given as 0.
    showCard(type, fightingOf(type, level, grade), level, grade, 0);
}

void UiHeroChangeCardHolder::setHeroInfo(int id)
{
    const auto [hero, config] = findHeldHero(id);
    if (!config)
        return;
    heroType = hero->heroType;
    heroId = id;
    // Fighting is worked out here from type, level and grade, whereas UiHeroCompositeCardHolder
    // shows the stored totalFighting.
    showCard(heroType, fightingOf(heroType, hero->level, hero->grade), hero->level, hero->grade, hero->tactic);
}

void UiHeroChangeCardHolder::clear()
{
    heroType = heroId = -1;
    hideCard();
}

void UiHeroRebonCardHolder::onInit()
{
    bindHolder(chooseTargetOnShownPage);
    bindCard("heroCard");
}

void UiHeroRebonCardHolder::setSourceValues(int grade, int level, int tactic)
{
    // Stores the values without redrawing the card, so this has to come before setHeroType.
    heroGrade = grade;
    heroLevel = level;
    heroTactic = tactic;
}

void UiHeroRebonCardHolder::setHeroType(int type)
{
    // Kept even when the table lacks it, so getHeroType then returns the type asked for although
    // the place is empty.
    heroType = type;
    if (findConfig<HeroConfig>(type))
        showCard(type, fightingOf(type, heroLevel, heroGrade), heroLevel, heroGrade, heroTactic);
    else
        hideCard();
}

void UiHeroCompositeCardHolder::onInit()
{
    // The id is copied at the tap, so a handler that clears or refills this place still works with
    // the id it was called for. An empty place hands over -1.
    bindHolder([this] { callCopy(onClick, this, int { heroId }); });
    bind(txtDegree, "txt_card_type");
    bindCard("hero_card");
}

void UiHeroCompositeCardHolder::setHeroId(int id)
{
    if (const HeldHero hero = findHeldHero(id)) {
        heroId = id;
        // The degree's name fills in for the card while the place is empty; clear brings it back.
        txtDegree->setVisible(false);
        showCard(
            hero.entry->heroType, hero.entry->totalFighting, hero.entry->level, hero.entry->grade, hero.entry->tactic);
    }
}

void UiHeroCompositeCardHolder::clear()
{
    heroId = -1;
    txtDegree->setVisible(true);
    hideCard();
}

void UiHeroCompositeCardHolder::setCardType(const std::string& degreeName) { setText(txtDegree, degreeName); }

// --- Items ---

void UiItemChangeCardHolder::onInit()
{
    bindHolder([this] { callCopy(onClick, this); });
    bindPart(cell, "equip_item");
    bind(txtName, "txt_name");
    bind(imgVip, "img_viplevel");
    getWidget("img_viplevel_bg")->setVisible(false); // VIP marks are out of use
    // Comes last, since it writes to the cell, the name and the plus, which must be bound by then.
    clear();
}

void UiItemChangeCardHolder::setItemId(int itemId)
{
    if (const HeldItem item = findHeldItem(itemId))
        setItemType(item.entry->itemType, item.entry->level, item.entry->grade);
}

void UiItemChangeCardHolder::setItemType(int type, int level, int grade)
{
    const auto* config = findConfig<ItemConfig>(type);
    if (!config)
        return;
    itemType = type;
    cell->setEquipByType(type, level, grade);
    setShowName(config->name);
    loadVipMark(imgVip, config->vip);
    showFilled(true);
}

// Reaches the cell alone: itemType and the plus stay as they are.
void UiItemChangeCardHolder::setItemGenre(int genre) { cell->setItemGenre(genre); }

void UiItemChangeCardHolder::clear()
{
    itemType = -1;
    cell->setEquipByType(-1, 1, 1);
    setShowName("");
    showFilled(false);
}

void UiItemChangeCardHolder::disableAdd()
{
    // A later clear shows the plus again through showFilled, though touch stays off, so call this
    // after the last clear.
    imgAdd->setVisible(false);
    touchArea->setEnabled(false);
}

void UiItemChangeCardHolder::setShowName(std::string_view name) { setText(txtName, name); }

void UiItemCompositeHolder::onInit()
{
    bindHolder([this] { callCopy(onClick, this, int { itemId }); });
    bindPart(cell, "node_item");
    clear();
}

void UiItemCompositeHolder::setItemId(int id)
{
    // Tested before itemId changes, so an id that is not held leaves the old item and its id in
    // step.
    if (!findHeldItem(id))
        return;
    itemId = id;
    cell->setEquipByID(id);
    cell->show();
    showFilled(true);
}

void UiItemCompositeHolder::clear()
{
    itemId = -1;
    cell->hide();
    showFilled(false);
}
