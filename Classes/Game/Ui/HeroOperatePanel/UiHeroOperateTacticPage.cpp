/*
 * Draws the tactic page and turns its wheel. The tactic is already in the hero's data when the
 * wheel starts: setHeroID either redraws at once or starts a timer and starRotate, whose last
 * action calls onWheelStopped, and that calls setHeroID again without a spin to show the result.
 * Clicks only send requests and draw nothing themselves. isSpinning keeps clicks out until the
 * wheel has stopped.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateTacticPage.h"

#include "Game/Data/Figure.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Data/PropTables.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/Common/Parts/TapPause.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroCard.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static constexpr int kNotEnoughFormat = 218;
static constexpr int kAllyText = 1571;
static constexpr int kFirstPrice = 85; // the constants follow the order of the actions
static constexpr const char* kTimerKey = "UiHeroOperateTacticPage";
static constexpr float kOutOfSight = 20'000;

/// By tactic - 1, in degrees.
static constexpr struct Sector {
    // Where the pointer comes to rest; it lies inside the range below, as 45 does between 0 and
    // 67.5.
    float angle;
    // The range in which the highlight marks this tactic while the pointer turns, both ends
    // excluded.
    float from, to;
    const char* ground;
    engine::Color color;
} kSectors[] = {
    { 180, 157.5f, 202.5f, "ditu_lan", { 126, 204, 255, 255 } },
    { 45, 0, 67.5f, "ditu_hong", { 255, 0, 0, 255 } },
    { 315, 292.5f, 360, "ditu_zi", { 238, 123, 255, 255 } },
    { 90, 67.5f, 112.5f, "ditu_huang", { 255, 253, 120, 255 } },
    { 270, 247.5f, 292.5f, "ditu_lv", { 104, 248, 70, 255 } },
    { 135, 112.5f, 157.5f, "ditu_hong", { 255, 0, 0, 255 } },
    { 225, 202.5f, 247.5f, "ditu_zi", { 238, 123, 255, 255 } },
};

/// Null without a hero, or without a tactic that the wheel has.
static const Sector* sectorOf(const HeroEntry* hero)
{
    // Tactics count from 1 and the table from 0, so 1 to 7 are found, while 0 or 8 gives null and
    // is treated as no tactic.
    return hero && hero->tactic >= 1 && hero->tactic <= std::ssize(kSectors) ? &kSectors[hero->tactic - 1] : nullptr;
}

// kDraw reads value 85, kDrawAgain 86 and kRemove 87, so a change in the order of Action would mix
// up the prices.
static int priceOf(int action) { return Figure::getInstance()->getInitValue(kFirstPrice + action); }

static int ownTokens() { return propBag().getItemCount(kTacticToken); }

void UiHeroOperateTacticPage::onInit()
{
    bindPart(card, "node_card");
    card->ignoreHeroRefresh = true; // it would tell the tactic before the wheel does
    bindPart(detail, "node_detail");
    bindClicks(buttons, { "btn_open", "btn_ref", "btn_close" }, [this](int action) { onClickedBtn(action); });
    bindAll(txtPrices, "txt_price%d");
    for (const Action action : { kDraw, kDrawAgain, kRemove })
        setText(txtPrices[action], priceOf(action));
    bindAll(txtTokens, "txt_all%d");
    bind(imgIcon, "img");
    bind(imgGround, "img_ditu");
    bind(pointer, "img_point");
    bind(txtDesc, "curT");
    bind(txtBonus, "curD");
    // Taken from the layout once; index i belongs to tactic i + 1, as in kSectors.
    for (size_t i = 0; i < labelPositions.size(); ++i)
        labelPositions[i] = getWidget(formatted("img_%d", i))->getPosition();
    bindPart(highlight, "selected_effect_circle", "ui/heroOperatePanel/heroOperateTacticSelectEffect.csb");
    highlight->playUiAnimation("animation0", true);
    bindPart(hammer, "hammer_effect", "ui/heroOperatePanel/heroOperateTacticHammerEffect.csb");
    hammer->hide();
}

void UiHeroOperateTacticPage::onShow()
{
    UiBindComponent::onShow();
    detail->hide();
    card->show();
    if (heroId > 0)
        setHeroID(heroId, false);
}

void UiHeroOperateTacticPage::setHeroID(int id, bool spins)
{
    heroId = id;
    // Makes the method fit to be called in mid-spin: the old rotation is stopped before it can
    // reach onWheelStopped, and the old timer goes before a new one is set under the same key.
    pointer->stopAllActions();
    closeSche();
    isSpinning = spins;
    if (!spins)
        return redraw();
    getBoundNode()->schedule([this](float dt) { update(dt); }, 0, kTimerKey);
    starRotate();
}

void UiHeroOperateTacticPage::closeSche() { getBoundNode()->unschedule(kTimerKey); }

void UiHeroOperateTacticPage::redraw()
{
    card->setHeroID(heroId);
    detail->setHeroID(heroId);
    showPrices();
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    const Sector* sector = sectorOf(hero);
    const auto* tactic = sector ? findConfig<HeroTacticConfig>(hero->tactic) : nullptr;
    // Without a tactic only kDraw is enabled; with one, only kDrawAgain and kRemove are.
    for (const Action action : { kDraw, kDrawAgain, kRemove })
        buttons[action]->setEnabled((action == kDraw) == !sector);
    setText(txtDesc, tactic ? tactic->desc : "");
    setText(txtBonus, tactic ? formatted("+%s %d", tactic->attribute, hero->tacticValue) : "");
    pointer->setRotation(sector ? sector->angle : 0);
    if (!sector) {
        setAllVisible({ imgIcon, imgGround }, false);
        // The highlight is moved away instead of hidden, so that the next setPosition, here or in
        // update, is enough to bring it back.
        return highlight->getBoundNode()->setPositionX(kOutOfSight);
    }
    showFrame(imgIcon, g_HeroFocusImgRes[hero->tactic - 1]);
    showFile(imgGround, formatted("%s.png", sector->ground));
    txtBonus->setTextColor(sector->color);
    highlight->getBoundNode()->setPosition(labelPositions[hero->tactic - 1]);
}

void UiHeroOperateTacticPage::showPrices()
{
    const int tokens = ownTokens();
    // Removing has a price but no count of tokens beside it, hence two actions here and three in
    // onInit.
    for (const Action action : { kDraw, kDrawAgain }) {
        setText(txtTokens[action], formatted("/%d", tokens));
        txtPrices[action]->setTextColor(tokens >= priceOf(action) ? kPaleBlue : kSoftRed);
    }
}

// --- The wheel ---

void UiHeroOperateTacticPage::starRotate()
{
    static constexpr float kQuarter = 90, kThreeTurns = 1080;
    const Sector* sector = sectorOf(heroBag().getHeroEntryById(heroId));
    // A spin may be asked for when the hero has no tactic, for instance after it was removed. This
    // ends the timer and draws the page at rest.
    if (!sector)
        return setHeroID(heroId, false);
    // The middle turn aims a quarter short of the goal, and the last quarter makes up for it. For
    // tactic 4, at 90 degrees, it aims at 1080 + 90 - 90 = 1080; another 90 gives 1170, which
    // points the same way as 90. The target is absolute, so the angle at the start doesn't matter.
    pointer->runAction(engine::sequence(engine::ease(engine::Ease::SineIn, engine::rotateBy(0.25f, kQuarter)),
        engine::rotateTo(0.75f, sector->angle + kThreeTurns - kQuarter),
        engine::ease(engine::Ease::SineOut, engine::rotateBy(0.25f, kQuarter)),
        engine::call([this] { onWheelStopped(); })));
}

void UiHeroOperateTacticPage::update(float)
{
    if (!isSpinning)
        return;
    // Full turns are taken off first: 405.7 becomes 45, which lies in the second sector. In no
    // sector the highlight stays where it was.
    const auto angle = static_cast<float>(static_cast<int>(pointer->getRotation()) % 360); // 0 and 360 are in no sector
    for (size_t i = 0; i < labelPositions.size(); ++i)
        if (kSectors[i].from < angle && angle < kSectors[i].to)
            highlight->getBoundNode()->setPosition(labelPositions[i]);
}

void UiHeroOperateTacticPage::onWheelStopped()
{
    // Comes before the hammer, as it clears isSpinning and draws the new tactic that the hammer
    // then plays over.
    setHeroID(heroId, false);
    hammer->show();
    hammer->playUiAnimationOnceThenHide("animation0");
}

// --- What the player does ---

bool UiHeroOperateTacticPage::requireTokens(Action action) const
{
    // Having exactly the price is enough; otherwise the player is told which item is short.
    if (ownTokens() >= priceOf(action))
        return true;
    showMessageWarnFormat(kNotEnoughFormat, nameOfRow<PropMainConfig>(kTacticToken));
    return false;
}

void UiHeroOperateTacticPage::onClickedBtn(int action)
{
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    if (!hero || isSpinning)
        return;
    // A hero with a supportId above 0 can't make a first draw; the check doesn't concern the other
    // two actions.
    if (action == kDraw && hero->supportId > 0)
        showMessageWarn(kAllyText);
    else if (action == kRemove)
        heroBag().requesHeroTacticClear(heroId);
    else if (const auto draw = static_cast<Action>(action); requireTokens(draw) && takesTap(buttons[draw], ownTokens()))
        draw == kDraw ? heroBag().requestHeroTacticOpen(heroId) : heroBag().requestHeroTacticFlush(heroId);
}
