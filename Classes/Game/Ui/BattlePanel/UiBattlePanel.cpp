/*
 * Adds to BattleHud what a battle of the player's own needs: retreat, automatic skills, sorted
 * cards and watchers. bindMembers prepares the widgets and hides the optional ones, then onShow
 * subscribes to the messages and uses currentBattleType() to decide what appears. From there the
 * handlers react until handleBattleFinished plays the panel out and closes it. Overrides of
 * BattleHud's steps mostly run the base version first and build on its result.
 */
#include "Game/Ui/BattlePanel/UiBattlePanel.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/BoardMath.h"
#include "Game/Battle/Hero.h"
#include "Game/Data/Features.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/BattlePanel/BattleRules.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/BattlePanel/UiBattleBanditActorList.h"
#include "Game/Ui/BattlePanel/UiBattleBanditCampDamageRank.h"
#include "Game/Ui/BattlePanel/UiBattleHeroItem.h"
#include "Game/Ui/BattlePanel/UiBattleOnLineStatusItem.h"
#include "Game/Ui/BattlePanel/UiBattleWatchItemList.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/SettingPanel/UiSettingSwitchItem.h"

static const RegisterUi<UiBattlePanel> kRegistration(kUiBattlePanel);

static constexpr float kHurriedNoticeSeconds = 0.4f;
static constexpr int kLastWatcherType = 5;
static constexpr const char* kAutoSkillSetting = "BATTLE_AUTO_SKILL";

UiBattlePanel::UiBattlePanel()
    : BattleHud(kHurriedNoticeSeconds)
{
}

void UiBattlePanel::bindMembers()
{
    BattleHud::bindMembers();
    // Cleared on binding, because breathe never brings the panel back while this is true.
    isFinished = false;
    bindClick(btnRetreat, [this] { handleBtnRetreatClick(); });
    bindClick("touch", [this] { deselectCards(); }, kNoSound);
    bind(imgDuel, "img_bg_pk");
    imgDuel->setVisible(false);
    bindPart(startEffect, "startEffect", "ui/battlePanel/battleStartEffect.csb");
    bindPart(banditPlayers, "node_battle_actor_list");
    bindPart(banditCamps, "node_bandit_camp_damage_rank");
    auto* convoyGuard = bindPart<UiConvoyProtectItem>("convoyProtect");
    // The element type is spelled out because the four pointers differ in class and an array needs
    // one common type.
    setAllVisible(std::array<UiBindComponent*, 4> { startEffect, banditPlayers, banditCamps, convoyGuard }, false);

    bindPart(autoSkill, "switch_auto_skill", "ui/battlePanel/switchItemAutoSkill.csb");
    autoSkill->setClickedEvent([this](UiSettingSwitchItem*) { switchAutoSkill(); });
    checkAutoBattleStatus();

    const int watcherType = user().getWatcherType();
    // Only for mirrored battles with a watcher type from 0 to 5; in other cases the arrow keeps
    // the direction of its layout.
    if (battle().mirrorSide == 1 && watcherType >= 0 && watcherType <= kLastWatcherType)
        onlineStatus->flipArrow(countryWar().watchLayout.watchSide == 1);
}

void UiBattlePanel::onShow()
{
    BattleHud::onShow();
    // Four kinds of battle report their end by different messages, and all lead to the same exit.
    observe({ kBattleFinished, kCaptureFinished, kBarbarianFinished, kContendFinished },
        &UiBattlePanel::handleBattleFinished);
    observe(kWatchersChanged, &UiBattlePanel::handleRefreshRoosters);
    observe(kWatcherInspired, &UiBattlePanel::handleWatchInspire);
    playShowAnimation();
    showBattleType();
    handleRefreshRoosters();
}

void UiBattlePanel::showBattleType()
{
    const int type = currentBattleType();
    showName(fntTitle, battleTitle(type));
    btnRetreat->setVisible(canRetreatFrom(type));
    btnInvite->setVisible(type == kCaptureBattle || type == kVersusBattle || type == kMercenaryBattle);
    listReports->setVisible(isWatchable(type));
    checkWatchLayout();
    if (type == kBanditBattle) {
        banditPlayers->show();
        banditCamps->show();
        // Emptied so that the ranking does not open with entries of an earlier battle.
        banditCamps->clear();
    }
}

// Can also be called from outside, hence the test for a root node. It only shows; it never hides
// what an earlier call showed.
void UiBattlePanel::checkWatchLayout()
{
    if (!getRootNode() || !isWatchable(currentBattleType()))
        return;
    onlineStatus->show();
    imgDuel->setVisible(true);
}

void UiBattlePanel::playShowAnimation()
{
    // The start effect is left out in one case, when the player is the robber in a convoy battle.
    // The panel's own animation plays regardless.
    if (currentBattleType() != kConvoyBattle || !user().getIsRobber()) {
        startEffect->show();
        startEffect->playUiAnimationOnceThenHide("animation0");
    }
    playUiAnimation("animation_show", false);
}

void UiBattlePanel::breathe(float dt)
{
    // The panel hides behind the question of a retreat, and comes back however that ends.
    if (!isOpen() && !isFinished && !isPanelOpen(kUiMessageBoxPanel)) {
        // isFinished is part of the test so that a panel on its way out is not shown again.
        getRootNode()->setVisible(true);
        playUiAnimation("animation_show", false);
    }
    BattleHud::breathe(dt);
}

void UiBattlePanel::onClickedBtn(int button)
{
    if (getRootNode() && button == 0)
        handleBtnRetreatClick();
    else if (getRootNode() && button == 1)
        invite();
}

void UiBattlePanel::handleBattleFinished()
{
    // Set before the box is closed, or breathe could take its closing for the end of the retreat
    // question and bring the panel back.
    isFinished = true;
    playHideAnimation();
}

void UiBattlePanel::playHideAnimation()
{
    closePanel(kUiMessageBoxPanel); // it is too late to retreat
    playUiAnimationThenClose("animation_hide");
}

// --- Cards ---

void UiBattlePanel::addBattleSelfHero(Hero* hero)
{
    // Asked before the base call, which may give him a card; afterwards he could no longer be told
    // from a hero who had one.
    const bool isNew = hero && !findOwnCard(hero->heroId);
    BattleHud::addBattleSelfHero(hero);
    if (isNew)
        sortSelfDeployHeros();
}

/// The weakest first, and archers behind all others.
void UiBattlePanel::sortSelfDeployHeros()
{
    // Owning pointers keep each hero alive while the cards below let go of theirs one after
    // another.
    std::vector<engine::RefPtr<Hero>> heroes;
    for (const UiBattleHeroItem* card : selfHeroes)
        if (card->getHero())
            heroes.emplace_back(card->getHero());
    // False sorts before true, so the kind decides first and the strength second: others with 500
    // and 300 and an archer with 100 come out as 300, 500, 100. Each hero must have a config.
    sortBy(heroes, [](const auto& hero) { return std::tuple(hero->config->kind == kArcherKind, hero->fighting); });
    // There are never more heroes than cards, so the index holds. The order relies on cards
    // without a hero standing last. A card that already has the right hero is not redrawn.
    for (size_t i = 0; i < heroes.size(); ++i)
        if (selfHeroes[i]->getHero() != heroes[i].get())
            selfHeroes[i]->setHero(heroes[i]);
}

void UiBattlePanel::handleHeroCastSkill(const S2CSkillCast& cast)
{
    // mirrorSide is the player's own side; casts from the other one have no card to reset and go
    // straight to the effect.
    if (cast.side != battle().mirrorSide) {
        addSkillEffect(findEnemy(cast.heroId), cast.targetId, cast.isFollowUp);
    } else if (UiBattleHeroItem* card = findOwnCard(cast.heroId)) {
        if (card->getStatus() != UiBattleHeroItem::kIdle) // it would take the marks of the card that he holds now
            card->setStatus(UiBattleHeroItem::kIdle);
        addSkillEffect(card->getHero(), cast.targetId, cast.isFollowUp);
    }
}

// Takes the first match in card order. Without a hero type any hero will do, as long as the status
// fits.
static engine::Widget* findTouchArea(std::span<UiBattleHeroItem* const> cards, int status, std::optional<int> heroType)
{
    for (const UiBattleHeroItem* card : cards)
        if (card->getHero() && card->getStatus() == status && (!heroType || card->getHero()->heroType == heroType))
            return card->getTouchArea();
    return nullptr;
}

engine::Widget* UiBattlePanel::getPowerUpItemByHeroType(int heroType, int status) const
{
    return getRootNode() ? findTouchArea(selfHeroes, status, heroType) : nullptr;
}

engine::Widget* UiBattlePanel::getAnyPowerUpItem(int status) const
{
    return getRootNode() ? findTouchArea(selfHeroes, status, std::nullopt) : nullptr;
}

// --- Automatic skills ---

bool UiBattlePanel::getAutoSkillStatus() const { return getRootNode() && autoSkill->IsOn(); }

// Touches only the switch's visibility, not its state, and can be called again when the feature
// opens.
void UiBattlePanel::checkAutoBattleStatus()
{
    if (getRootNode())
        autoSkill->setVisible(isFeatureOpen(kAutoSkillFeature));
}

void UiBattlePanel::onS2CBattleStart(const S2CBattleStart& start)
{
    BattleHud::onS2CBattleStart(start);
    // The choice is stored per player, and 0, or off, stands in when nothing was stored.
    const bool isOn = HelperUtils::getDefualtDataByPlayer(kAutoSkillSetting, 0) == 1;
    // The server is told only of a switch that is on; the switch itself is set either way.
    if (isOn)
        battle().requestAutoSkill(1);
    autoSkill->setStatus(isOn);
}

void UiBattlePanel::switchAutoSkill()
{
    // The same value goes to the server for this battle and into the settings, from which
    // onS2CBattleStart repeats it in the next.
    const int value = autoSkill->IsOn() ? 1 : 0;
    battle().requestAutoSkill(value);
    HelperUtils::setDefualtDataByPlayer(kAutoSkillSetting, value);
}

// --- Those who watch ---

void UiBattlePanel::handleRefreshRoosters()
{
    // The lists are hidden explicitly in battles that cannot be watched, so nothing remains from
    // an earlier refresh.
    if (isWatchable(currentBattleType()))
        showWatchers();
    else
        setAllVisible(std::array { ownWatchers, enemyWatchers }, false);
}

void UiBattlePanel::handleWatchInspire(const S2CCountryWatcherInspireNotify& notice)
{
    const int type = currentBattleType();
    // Contend and mercenary battles can pass as watchable and still show no inspiration.
    if (isWatchable(type) && type != kContendBattle && type != kMercenaryBattle)
        showInspiration(notice);
}
