/*
 * Shows one hero in a list of those to be used up, and settles on a tap whether he may be.
 * hindranceOf finds the one thing that holds him back, as a row of kHindrances; setHeroID turns it
 * into a mask and a mark, and onClicked, through refusalOf, into a message. Without a refusal, the
 * row's index is posted for the page set as the source.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroListItem.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/Common/Cells/HeroBadges.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"

static constexpr int kAllyText = 1487;

static constexpr std::pair<int, const char*> kVipPictures[]
    = { { 8, "common/TY_PIC_Item_Vip8.png" }, { 10, "common/TY_PIC_Item_Vip10.png" },
          { 12, "common/TY_PIC_Item_Vip12.png" }, { 15, "common/TY_PIC_Item_Vip15.png" } };

/// What keeps a hero from being used up. The states stand in their own order.
static constexpr struct {
    const char* mark;
    // 0 lets the tap through, though the mask is shown all the same.
    int tipText;
} kHindrances[] = {
    { "sp_hero_lock_state_lock", 982 }, { "sp_hero_lock_state_deploy", 983 }, { "sp_hero_lock_state_moving", 985 },
    { "sp_hero_lock_state_garrasion", 984 }, { "sp_hero_lock_state_guard", 986 },
    { "sp_hero_lock_state_quarter", 1458 }, { "sp_hero_lock_state_transfer", 987 },
    { "sp_hero_lock_state_collect", 988 }, { "sp_hero_lock_state_developing", 989 },
    { "sp_hero_lock_state_escape", 1091 }, { "sp_hero_lock_state_mercenary", 0 }, // the page refuses him
};
static constexpr int kUnhindered = -1, kLocked = 0, kDeployed = 1, kHiredOut = 10;

// The first match wins, so a locked hero on the move shows as locked. A state is returned as it is
// and used as a row, so the rows between deployed and hired out must keep the states' numbers.
static int hindranceOf(const HeroEntry& hero)
{
    if (hero.isLocked == 1)
        return kLocked;
    if (heroBag().checkHeroIsDeployed(0, hero.heroId))
        return kDeployed;
    if (hero.state >= kHeroMoving && hero.state <= kHeroRetreating)
        return hero.state;
    return countryWar().isMercenaryHero(hero.heroId) ? kHiredOut : kUnhindered;
}

/// 0 for none.
static int refusalOf(const HeroEntry& hero)
{
    // The ally's text goes before all others but the lock's: a deployed ally gets 1487, a locked
    // one 982.
    const int hindrance = hindranceOf(hero);
    if (hindrance != kLocked && hero.supportId > 0)
        return kAllyText;
    return hindrance == kUnhindered ? 0 : kHindrances[hindrance].tipText;
}

void UiHeroOperateHeroListItem::onInit()
{
    bindPart(cell, "heroItem");
    bind(fntSkill, "fnt_skill");
    bind(txtName, "txt_name");
    bind(txtFight, "txt_fight");
    bind(txtCost, "txt_cost");
    bind(txtLevel, "txt_lvl");
    bind(imgFollower, "img_follower");
    bind(imgVip, "img_hero_vip");
    // Read before showVip first changes the picture, as it is the one to go back to.
    plainVipPicture = imgVip->getPictureName();
    bind(lockMask, "lock_mask");
    lockMask->setVisible(false);
    for (size_t i = 0; i < hindranceMarks.size(); ++i)
        bind(hindranceMarks[i], kHindrances[i].mark);
    setAllVisible(hindranceMarks, false);
    bindTouchArea("layout_touch", [this] { onClicked(); });
    autoToRootSize();
}

void UiHeroOperateHeroListItem::onClose()
{
    heroId = -1;
    selected = false;
}

void UiHeroOperateHeroListItem::setHeroID(int id)
{
    heroId = id;
    const auto [hero, config] = findHeldHero(id);
    getRootNode()->setVisible(config);
    if (!config)
        return;
    // A hero without a skill config gets empty texts, or a reused row would keep those of the hero
    // before.
    const auto* skill = findConfig<HeroSkillConfig>(hero->heroType);
    setText(txtCost, skill ? formatText(kMoraleFormat, skill->morale) : "");
    setText(fntSkill, skill ? skill->name : "");
    cell->setHeroID(id);
    showVip(config->vip);
    showFollowerMark(imgFollower, *hero, *config);
    setText(txtName, config->name);
    setText(txtFight, hero->totalFighting);
    setText(txtLevel, hero->level);
    const int hindrance = hindranceOf(*hero);
    lockMask->setVisible(hindrance != kUnhindered);
    showOneOf(hindranceMarks, hindrance);
}

// Levels 8, 10, 12 and 15 have pictures of their own. Level 9 gets the layout's, and 0 hides the
// image.
void UiHeroOperateHeroListItem::showVip(int level)
{
    const auto* own = std::ranges::find(kVipPictures, level, &std::pair<int, const char*>::first);
    showFrame(imgVip, own != std::end(kVipPictures) ? std::string_view(own->second) : plainVipPicture);
    imgVip->setVisible(level > 0);
}

void UiHeroOperateHeroListItem::onClicked()
{
    if (const HeroEntry* hero = heroBag().getHeroEntryById(heroId)) {
        if (const int refusal = refusalOf(*hero))
            return showMessageWarn(refusal);
        // post gets the address of this local, so a receiver must read it at once. A source that
        // was never set is -1 and posts nothing.
        const int index = getItemIndex();
        if (source == kLevelUpList || source == kAdvanceList)
            post(source == kLevelUpList ? kLevelMaterialChosen : kAdvanceMaterialChosen, &index);
    }
    playSound(kClickSound);
}
