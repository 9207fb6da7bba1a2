/*
 * Draws the hero portrait cell and two cells built around it: a hero of another player's team, and
 * a hero to choose from a list. The portrait cell holds an owned hero's id and several kinds of
 * requirement, and redraw() picks the first that is set. Other heroes, such as hired ones, are
 * drawn directly from passed values and are not kept for a redraw. Most drawing goes through
 * drawHero, which hides the base frame and the tactic, so the callers add these afterwards.
 */
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/CellCache.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/RenderTexture.h"

static constexpr int kLevelUpSound = 1125;
static constexpr int kBestStar = 3; // with a frame of its own

void UiHeroRectangeItem::onInit()
{
    bind(nodeTeam, "node_team_info");
    bind(txtTeam, "txt_team_name");
    bind(imgPortrait, "img_item");
    bind(imgFrame, "img_frame");
    bind(imgBaseFrame, "img_base_frame");
    bind(imgSoldierBg, "img_soldier_bg");
    bind(imgSoldierKind, "img_soldier_kind");
    bind(imgRarity, "img_type");
    bind(imgTactic, "img_hero_tactic");
    bind(txtLevel, "txt_level");
    bind(txtName, "txt_recname");
    bindAll(imgMarks, "img_point_%d");
    bindTouchArea(layoutTouch, "layout_touch", [this] { onClicked(); });
    auto* effect = getWidget("hero_effect_level_up");
    levelUpEffect.init(effect, "ui/commomEffect/HeroLevelUpEffect.csb");
    reset();
}

// --- What is shown ---

void UiHeroRectangeItem::setHeroID(int id)
{
    heroId = id;
    redraw();
    // The team comes last because redraw() may go through reset(), which hides the team node.
    if (showTeam)
        refreshTeam();
}

void UiHeroRectangeItem::clear()
{
    nodeTeam->setVisible(false);
    setGray(false);
    heroId = -1;
    // With the id gone, redraw() falls back to a requirement if one is set; otherwise the cell
    // becomes empty.
    redraw();
}

void UiHeroRectangeItem::setEnableType(bool on)
{
    showsRarity = on;
    redraw();
}

void UiHeroRectangeItem::redraw()
{
    // The order is owned hero, required type, required star, required degree. Star and degree
    // share one grade, so once a star is set it goes before a degree at each redraw. An id that is
    // not in the bag shows the portrait but draws nothing new.
    if (heroId > 0) {
        imgPortrait->setVisible(true);
        if (const HeroEntry* hero = heroBag().getHeroEntryById(heroId))
            setCommonHero(hero->heroType, hero->grade, hero->level, hero->tactic);
    } else if (requiredHeroType > 0) {
        setRequiredHeroType(requiredHeroType);
    } else if (requiredStar >= 0 && requiredGrade >= 0) {
        setRequiredHeroStarAndGrade(requiredGrade, requiredStar);
    } else if (requiredDegree >= 0 && requiredGrade >= 0) {
        setRequiredHeroDegreeAndGrade(requiredGrade, requiredDegree);
    } else {
        reset();
    }
}

void UiHeroRectangeItem::reset()
{
    // Only hides the parts. The ids and requirements stay, so the required setters can call this
    // and redraw() can call them with the stored values.
    for (engine::Node* part : std::initializer_list<engine::Node*> { txtName, txtLevel, imgPortrait, imgBaseFrame,
             imgFrame, imgSoldierBg, imgSoldierKind, imgRarity, imgTactic, nodeTeam })
        part->setVisible(false);
    showMarks(0);
}

/// Portrait, rarity and soldiers of a hero.
void UiHeroRectangeItem::drawHero(const HeroConfig& hero)
{
    showFile(imgPortrait, hero.rectangleHead);
    showFrame(imgRarity, showsRarity ? g_HeroRarityResSmall[hero.degree] : "");
    showFrame(imgSoldierBg, g_HeroSoldierBgRes[hero.star]);
    showFrame(imgSoldierKind, g_SoldierKindSelfRes[hero.kind]);
    imgBaseFrame->setVisible(false);
    imgTactic->setVisible(false);
    // setRequiredHeroType grays the portrait alone. It goes back to the state of the whole cell
    // and not simply to colour, since the cell itself may be gray.
    if (requiredHeroType > 0)
        HelperUtils::setSpriteGray(imgPortrait, isGray); // the missing hero has come
}

/// Star and rank give the frame, the grade inside its rank the marks.
void UiHeroRectangeItem::drawFrame(engine::ImageView* frame, int star, int grade)
{
    const HeroRank place = rankOfGrade(grade);
    showFrame(frame, heroFrame(star, place.rank));
    showMarks(place.marks);
}

void UiHeroRectangeItem::showMarks(int count)
{
    // A count of 2 shows marks 0 and 1 and hides the others; 0 hides them all.
    for (int i = 0; i < std::ssize(imgMarks); ++i)
        imgMarks[i]->setVisible(count > i);
}

void UiHeroRectangeItem::drawLevel(int level)
{
    txtLevel->setVisible(level > 0);
    if (level > 0)
        setText(txtLevel, level);
}

void UiHeroRectangeItem::setCommonHero(int heroType, int grade, int level, int tactic)
{
    // Kept for the tips that onClicked() opens.
    commonHeroType = heroType;
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return reset();
    drawHero(*hero);
    drawFrame(imgFrame, hero->star, grade);
    drawLevel(level);
    // Has to follow drawHero, which hides the tactic.
    showFrame(imgTactic, g_HeroFocusImgRes[tactic - 1]);
}

void UiHeroRectangeItem::setHegemonyHero(int heroType, int)
{
    commonHeroType = heroType;
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return reset();
    drawHero(*hero);
    // This view has no rank, marks or level, so it uses the plain star frame in place of the
    // ranked one. The base frame is shown after drawHero has hidden it.
    imgFrame->setVisible(false);
    showMarks(0);
    showFrame(imgBaseFrame, g_StarFrameEmptyRes[hero->star]);
    drawLevel(0);
}

void UiHeroRectangeItem::drawHired(int heroType, int grade, int level)
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return reset();
    drawHero(*hero);
    drawFrame(imgFrame, hero->star, grade);
    // Unlike drawLevel, this shows a level of 0 as well.
    txtLevel->setVisible(true);
    setText(txtLevel, level);
}

void UiHeroRectangeItem::setMercenaryData(const MercenaryHero& hero)
{
    drawHired(hero.heroType, hero.grade, hero.level);
    nodeTeam->setVisible(false);
}

void UiHeroRectangeItem::setSupportData(const SupportHero& hero) { drawHired(hero.heroType, hero.grade, hero.level); }

void UiHeroRectangeItem::setStarAndGradeLevel(int star, int grade, int level)
{
    // Stars above 3 share the background and frame of star 3, while the rarity picture still uses
    // the real star: star 4 gives frame 3 and rarity entry 4.
    const int frameStar = std::min(star, kBestStar);
    showFrame(imgPortrait, g_PropBackgroundRes[frameStar]);
    showFrame(imgRarity, showsRarity ? g_HeroRarityResSmall[star] : "");
    HelperUtils::setSpriteGray(imgPortrait, isGray);
    for (engine::ImageView* part : { imgBaseFrame, imgSoldierBg, imgSoldierKind, imgTactic })
        part->setVisible(false);
    drawFrame(imgFrame, frameStar, grade);
    drawLevel(level);
}

// --- What is missing ---

void UiHeroRectangeItem::setRequiredHeroType(int heroType)
{
    reset();
    // The exchange yields the type required before. Going from a required type to one without a
    // config row returns below, so the old gray has to be taken off here; for a known type it is
    // put on again.
    if (std::exchange(requiredHeroType, heroType) > 0)
        HelperUtils::setSpriteGray(imgPortrait, isGray); // the hero before is no longer missed
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return;
    showFile(imgPortrait, hero->rectangleHead);
    HelperUtils::setSpriteGray(imgPortrait, true);
    showFrame(imgBaseFrame, g_StarFrameEmptyRes[hero->star]);
}

void UiHeroRectangeItem::setRequiredHeroStarAndGrade(int grade, int star)
{
    reset();
    requiredGrade = grade;
    requiredStar = star;
    // The base frame is shown even for a star outside 0 to 3, but only a valid star gets its
    // ranked picture and marks.
    imgBaseFrame->setVisible(true);
    if (star >= 0 && star <= kBestStar)
        drawFrame(imgBaseFrame, star, grade);
}

void UiHeroRectangeItem::setRequiredHeroDegreeAndGrade(int grade, int degree)
{
    reset();
    requiredGrade = grade;
    requiredDegree = degree;
    imgBaseFrame->setVisible(true);
    // Degrees may go higher than the frames do, so each degree above 3 takes frame 3.
    if (degree >= 0 && degree <= kBestDegree)
        drawFrame(imgBaseFrame, std::min(degree, kBestStar), grade);
}

// --- Team, name, looks ---

void UiHeroRectangeItem::setShowGruopInfo(bool on)
{
    showTeam = on;
    nodeTeam->setVisible(false);
    if (on)
        refreshTeam();
}

void UiHeroRectangeItem::refreshTeam()
{
    const auto& groups = heroBag().heroGroupList.groups;
    const int group = heroBag().getHeroGroupId(heroId);
    // Group ids count from 1: with three groups, id 3 reads groups[2], while 0 and 4 mean no team.
    const bool isInTeam = group >= 1 && group <= std::ssize(groups);
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    const bool isLent = hero && hero->supportId > 0;
    nodeTeam->setVisible(isInTeam || isLent);
    // A hero who is both in a team and lent shows the team's name.
    if (isInTeam)
        setText(txtTeam, groups[group - 1].name);
    else if (isLent)
        txtTeam->setString(gameText(kAlliesText));
}

void UiHeroRectangeItem::setGray(bool gray)
{
    // Acts only on a change, so repeated calls do not go through the node again.
    if (std::exchange(isGray, gray) != gray)
        HelperUtils::setSpriteGray(getBoundNode(), gray);
}

void UiHeroRectangeItem::showName(const char* name)
{
    txtName->setVisible(true);
    txtName->setString(name);
}

void UiHeroRectangeItem::hideLevel() { txtLevel->setVisible(false); }

void UiHeroRectangeItem::playLevelUpEffect()
{
    levelUpEffect.play(false);
    playSound(kLevelUpSound);
}

void UiHeroRectangeItem::buildCache()
{
    auto* content = getWidget("nodeVisual");
    bakeCell(cache, getBoundNode(), getBoundNode()->getContentSize(), content);
}

void UiHeroRectangeItem::onClicked()
{
    // The callback may remove this cell from its screen. The reference keeps it alive until
    // touchTips and layoutTouch have been read.
    const engine::RefPtr<UiHeroRectangeItem> alive = this;
    callCopy(onClick, this);
    if (touchTips)
        explainAward({ kAwardHero, commonHeroType, 1 }, layoutTouch);
}

// --- A hero of another player's team ---

void UiPlayerHeroDeloyItem::onInit()
{
    bind(txtName, "txt_name");
    bind(nodeVisual, "node_visual");
    bindPart(hero, "heroRectangeItem");
}

void UiPlayerHeroDeloyItem::setHeroID(int id)
{
    heroId = id;
    // Visibility depends on the id alone; a positive id that the bag does not know returns below
    // and leaves the former hero and name in place.
    nodeVisual->setVisible(id > 0);
    const HeroEntry* entry = heroBag().getHeroEntryById(id);
    if (!entry)
        return;
    hero->setHeroID(id);
    setText(txtName, nameOfRow<HeroConfig>(entry->heroType));
}

void UiPlayerHeroDeloyItem::setHeroWithParams(int heroType, int level, int grade)
{
    nodeVisual->setVisible(heroType > 0);
    // Comes first because it redraws the inner cell, and the passed values have to be drawn over
    // that.
    hero->setHeroID(heroId);
    hero->setCommonHero(heroType, grade, level, 0);
    setText(txtName, nameOfRow<HeroConfig>(heroType));
}

void UiPlayerHeroDeloyItem::setGray(bool gray) { HelperUtils::setSpriteGray(getBoundNode(), gray); }

// --- A hero to choose ---

void UiHeroSelectItem::onInit()
{
    bind(txtName, "txt_name");
    bind(txtLevel, "txt_level");
    bind(imgVipBg, "img_viplevel_bg");
    bind(imgVip, "img_viplevel");
    auto* node = getWidget("img_follower");
    node->setVisible(false);
    bind(node, "selected_effect");
    selectEffect.init(node, kSelectEffectLayout);
    bindPart(hero, "heroIcon");
    bindTouchArea("layout_touch", [this] {
        onClicked();
    })->setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) { playPressAnimation(phase); });
}

void UiHeroSelectItem::setHeroID(int id)
{
    // The same id is not drawn again, so a new level of that hero appears only after reset() has
    // cleared the id.
    if (id == heroId)
        return;
    heroId = id;
    const HeroEntry* entry = heroBag().getHeroEntryById(id);
    const auto* config = entry ? findConfig<HeroConfig>(entry->heroType) : nullptr;
    getBoundNode()->setVisible(config); // nobody gives away a hero whom he cannot see
    if (!config)
        return;
    hero->setHeroID(id);
    txtName->setString(config->name);
    setText(txtLevel, entry->level);
    // Stored for setVipLevelVisible, which therefore has to be called after the hero is set.
    vipLevel = config->vip;
}

void UiHeroSelectItem::setVipLevelVisible(bool visible)
{
    imgVipBg->setVisible(false); // VIP marks are out of use
    if (visible && vipLevel > 0)
        imgVip->loadTexture("common/TY_PIC_Item_v" + std::to_string(vipLevel) + ".png", engine::PictureKind::Frame);
}

void UiHeroSelectItem::setSelected(bool selected) { selected ? selectEffect.play(true) : selectEffect.stop(); }

void UiHeroSelectItem::reset()
{
    // Clearing the id lets the next setHeroID draw even the same hero again. The old picture stays
    // until then.
    heroId = -1;
    itemIndex = -1;
    selectEffect.stop();
}

void UiHeroSelectItem::onClicked()
{
    // Hero ids start at 1, so a cell without a hero ignores the tap.
    if (heroId < 1)
        return;
    playSound(kClickSound);
    // A tap on a selectable cell selects it and never deselects it; on any other cell it stops the
    // effect.
    setSelected(isSelectable);
    // The copy keeps the three messages alike even if a listener resets this cell in between.
    // Listeners get a pointer to a local, which must not be kept after this method returns.
    const int chosen = heroId;
    for (const Message<int> message : { kHeroTappedToDegrade, kHeroTappedToChange, kHeroTappedToDeLevel })
        post(message, &chosen);
}
