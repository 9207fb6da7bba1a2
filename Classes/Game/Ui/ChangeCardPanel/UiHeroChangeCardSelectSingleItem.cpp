/*
 * Draws one cell of the hero choice, either for a bare hero type or for a hero the player holds,
 * and passes taps on to the open choice panel. setHeroType and setHeroId both remember what they
 * show, so a repeated request draws nothing until reset has run. A held hero also gets a refusal
 * text, which greys his icon and answers a tap in place of the panel.
 */
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardSelectSingleItem.h"

#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/ChangeCardPanel/CardHolders.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardSelectPanel.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Screen.h"

static constexpr int kLockedText = 733;
static constexpr int kDeployedText = 734;
static constexpr int kAtWarText = 735;
static constexpr int kHiredOutText = 736;

/// Unlike on the pages, a post weighs more than the lock.
static int refusalOf(const HeroEntry& hero)
{
    // The first match wins: a hero who is both deployed and locked is refused as deployed, and his
    // state counts only when nothing else applies.
    if (countryWar().isMercenaryHero(hero.heroId))
        return kHiredOutText;
    if (heroBag().checkHeroIsDeployed(0, hero.heroId))
        return kDeployedText;
    if (hero.isLocked == 1)
        return kLockedText;
    return hero.state != kHeroFree ? kAtWarText : 0;
}

void UiHeroChangeCardSelectSingleItem::onInit()
{
    bindPart(icon, "heroIcon");
    bind(txtName, "txt_name");
    bind(sprSelected, "spr_selected");
    bind(imgVip, "img_viplevel");
    bind(imgVipBg, "img_viplevel_bg");
    setAllVisible({ sprSelected, imgVipBg, getWidget("txt_level") }, false);
    bindTouchArea(touchArea, "layout_touch", [this] { onTapped(); }, kClickSound);
    touchArea->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { playPressAnimation(phase); });
}

void UiHeroChangeCardSelectSingleItem::setHeroType(int type, bool openCheck, int level, int grade, int tactic, int id)
{
    refusalText = 0;
    heroId = id;
    // std::exchange stores the new type and yields the old one, so a cell that shows type 12 and
    // is given 12 again stops here. Level, grade and tactic play no part in the comparison.
    if (std::exchange(heroType, type) == type)
        return;
    const auto* hero = findConfig<HeroConfig>(type);
    if (hero)
        draw(*hero, level, grade, tactic);
    setGray(!hero || (openCheck && !isHeroTypeOpen(type)));
}

void UiHeroChangeCardSelectSingleItem::setHeroId(int id)
{
    // Forgetting the type lets a later setHeroType draw again, even for the type shown before this
    // hero.
    heroType = -1;
    if (std::exchange(heroId, id) == id)
        return;
    const auto [hero, config] = findHeldHero(id);
    if (!hero)
        return;
    if (config)
        draw(*config, hero->level, hero->grade, hero->tactic);
    refusalText = refusalOf(*hero);
    // The whole cell loses its grey first, which a previous type may have left; after that only
    // the icon goes grey for a refusal.
    setGray(false);
    HelperUtils::setSpriteGray(icon->getBoundNode(), refusalText != 0);
}

void UiHeroChangeCardSelectSingleItem::draw(const HeroConfig& hero, int level, int grade, int tactic)
{
    icon->setCommonHero(hero.id, grade, level, tactic);
    setText(txtName, hero.name);
    loadVipMark(imgVip, hero.vip);
}

void UiHeroChangeCardSelectSingleItem::setSelected(bool on)
{
    selected = on;
    sprSelected->setVisible(on);
}

void UiHeroChangeCardSelectSingleItem::setGray(bool gray)
{
    HelperUtils::setSpriteGray(getBoundNode(), gray);
    txtName->setTextColor(kPureWhite);
}

void UiHeroChangeCardSelectSingleItem::reset()
{
    itemIndex = heroType = heroId = -1;
    refusalText = 0;
    setSelected(false);
}

void UiHeroChangeCardSelectSingleItem::onTapped()
{
    // setHeroType clears the refusal, so only a held hero can be stopped here.
    if (heroId > 0 && refusalText != 0)
        return showMessageWarn(refusalText);
    if (auto* choice = findOpenPanel<UiHeroChangeCardSelectPanel>())
        choice->onItemSelectedStageChange(this);
    explainChoice({ kAwardHero, heroType, 1 }, touchArea);
}
