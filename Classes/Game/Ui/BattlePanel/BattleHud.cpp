/*
 * Keeps the display around a running battle up to date: hero cards, notices of deaths, morale,
 * clock, watchers and reports. Observed events seat heroes on cards and queue the dead; each
 * battle frame then moves the morale bar, updates the own cards and lets at most one notice out of
 * the queue, and each second refreshes the clock and the invitation. The cards are also the index
 * of heroes: the find methods search them by hero id, so a hero without a card is unknown here.
 */
#include "Game/Ui/BattlePanel/BattleHud.h"

#include "Game/Battle/BattleContainers.h"
#include "Game/Battle/BattleMessages.h"
#include "Game/Battle/Hero.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/BattlePanel/BattleRules.h"
#include "Game/Ui/BattlePanel/UiBattleEnemyItem.h"
#include "Game/Ui/BattlePanel/UiBattleHeroItem.h"
#include "Game/Ui/BattlePanel/UiBattleOnLineStatusItem.h"
#include "Game/Ui/BattlePanel/UiBattleReportItem.h"
#include "Game/Ui/BattlePanel/UiBattleWatchItemList.h"
#include "Game/Ui/BattlePanel/UiDropBoxComponent.h"
#include "Game/Ui/ChatRoomPanel/UiChatMessageBubble.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"

#include <cmath>

static constexpr float kCastSeconds = 1;
static constexpr float kLastNoticeSeconds = 1.2f;
static constexpr int kInviteSeconds = 10;
static constexpr int kInvitedText = 1439, kInviteTooSoonText = 1440;

BattleHud::BattleHud(float hurriedSeconds)
    : hurriedNoticeSeconds(hurriedSeconds)
{
}

BattleHud::~BattleHud() = default;

void BattleHud::bindMembers()
{
    // The clock counts from now until kBattleStarted brings the real start time.
    startTime = serverNow();
    bind(fntTitle, "fnt_title");
    bind(txtTimer, "txt_timer");
    bind(btnRetreat, "btn_retreat");
    getWidget<engine::Widget>("touch")->setSwallowTouches(false); // treasure boxes lie below
    bindCards();
    bindMorale();
    bindWatching();
    bindPart<UiChatMessageBubble>("node_chat_message");
    dropBoxes = engine::make<UiDropBoxComponent>();
}

void BattleHud::bindCards()
{
    bindParts(selfHeroes, "hero_%d", 1);
    bindParts(enemyHeroes, "enemy_%d", 1);
    bindParts(notices, "notice_%d");
    setAllVisible(selfHeroes, false);
    setAllVisible(enemyHeroes, false);
    setAllVisible(notices, false);
    for (UiBattleHeroItem* card : selfHeroes)
        card->setTouchEvent(std::bind_front(&BattleHud::onCardTouched, this));
}

void BattleHud::bindMorale()
{
    bind(barMorale, "progress_morale");
    bind(txtMorale, "txt_morale");
    bindPart(moraleEffect, "moralEffect", "ui/battlePanel/battleMoraleEffect.csb");
    bindPart(barEffect, "progressEffect", "ui/battlePanel/battleMoraleProgressEffect.csb");
    moraleEffect->hide();
    barEffect->playUiAnimation("animation0", true);
    // No real count of points, so the first updateMorale() writes the label even at 0.
    shownMorale = -1;
}

void BattleHud::bindWatching()
{
    bind(listReports, "list_reports");
    listReports->removeAllItems();
    bindPart(onlineStatus, "battle_online_status");
    onlineStatus->hide();
    bindPart(ownWatchers, "selfWatchList");
    bindPart(enemyWatchers, "enemyWatchList");
    ownWatchers->gotoFrameAndPause(UiBattleWatchItemList::kOwnFrame);
    enemyWatchers->gotoFrameAndPause(UiBattleWatchItemList::kEnemyFrame);

    bindClick(btnInvite, "btn_watch_invite", [this] { invite(); });
    bind(sprInviteText, "sp_invite_text");
    bindProgress(inviteCooldown, "sp_invite_cooldown_progress", "btn_watch_ask_for_help_progress.png");
    // Mirrors the picture, so that the cooldown sweeps the other way round.
    inviteCooldown->setScaleX(-1);
}

void BattleHud::bindProgress(engine::ProgressSprite*& member, std::string_view name, std::string_view frame)
{
    // The progress sprite takes its picture from a named frame; if that is not found, it is
    // created without one.
    const engine::Sprite* picture = engine::Sprite::createWithFrameName(frame);
    hold(member, keep(engine::ProgressSprite::create(picture ? picture->getSpriteFrame() : nullptr)));
    member->setVisible(false);
    // The layout holds only a placeholder. The sprite takes over its name, position and parent,
    // and the placeholder is removed last, because these are read from it.
    engine::Node* place = getWidget(name);
    member->setName(name);
    member->setPosition(place->getPosition());
    if (engine::Node* parent = place->getParent())
        parent->addChild(member);
    place->removeFromParent();
}

void BattleHud::adaptExtUiForIPhoneX()
{
    if (!HelperUtils::isIPhoneXAdapter())
        btnRetreat->setPositionX(btnRetreat->getPositionX() + HelperUtils::getIPhoneXCloseBtnShiftX());
}

void BattleHud::onShow()
{
    observe(kBattleFrame, [this](const float& dt) { breathe(dt); });
    observe(kBattleStarted, &BattleHud::onS2CBattleStart);
    observe(kOwnHeroEntered, &BattleHud::addBattleSelfHero);
    observe(kEnemyHeroEntered, &BattleHud::addBattleEnemyHero);
    observe(kTroopCommanded, &BattleHud::handleHeroStatus);
    observe(kSkillCast, &BattleHud::handleHeroCastSkill);
    observe(kCardHeroDied, &BattleHud::showHeroDeathNotice);
    observe(kBanditInfoArrived, &BattleHud::onRecvCountryReport);
    everySecond(&BattleHud::refreshTimer);
    // State of the previous battle is reset here: the notices start over, the morale effect may
    // play once more, and the bar rises from 0.
    noticeSlot = 0;
    moraleEffectShown = false;
    barMorale->setPercent(0);
    btnInvite->setVisible(false);
}

void BattleHud::onClose()
{
    dropBoxes = nullptr;
    noticeQueue.clear(); // in the next battle these heroes are alive
}

void BattleHud::breathe(float dt)
{
    updateMorale();
    for (UiBattleHeroItem* card : selfHeroes)
        card->update(dt);
    updateNotice();
}

// --- Cards ---

template <class Card> static Card* findCard(const std::array<Card*, 5>& cards, int heroId)
{
    // Cards without a hero are passed over, so a card that is returned has one.
    const auto found = std::ranges::find_if(
        cards, [heroId](const Card* card) { return card->getHero() && card->getHero()->heroId == heroId; });
    return found == cards.end() ? nullptr : *found;
}

/// A revived hero comes back to his card, a new one takes the first that is free.
template <class Card> static void seat(const std::array<Card*, 5>& cards, Hero* hero)
{
    if (!hero)
        return;
    const auto free = std::ranges::find_if(cards, [](const Card* card) { return !card->getHero(); });
    Card* card = findCard(cards, hero->heroId);
    // If the hero has no card and all five are taken, the card stays null and he is not shown.
    if (!card && free != cards.end())
        card = *free;
    if (card) {
        card->show();
        // Done for a returning hero too, so that his card points to the object that has just
        // entered.
        card->setHero(hero);
    }
}

void BattleHud::addBattleSelfHero(Hero* hero) { seat(selfHeroes, hero); }
void BattleHud::addBattleEnemyHero(Hero* hero) { seat(enemyHeroes, hero); }

UiBattleHeroItem* BattleHud::findOwnCard(int heroId) const { return findCard(selfHeroes, heroId); }

Hero* BattleHud::findEnemy(int heroId) const
{
    const UiBattleEnemyItem* card = findCard(enemyHeroes, heroId);
    return card ? card->getHero() : nullptr;
}

// The own side is searched first, so an id that stands on both sides gives the own hero.
Hero* BattleHud::findHero(int heroId) const
{
    const UiBattleHeroItem* card = findOwnCard(heroId);
    return card ? card->getHero() : findEnemy(heroId);
}

void BattleHud::handleHeroStatus(const Troop& troop)
{
    const auto tell = [&troop](auto* card) {
        // The same hero id can turn up on both sides; the troop id settles whose card gets the
        // command.
        if (card && card->getHero()->troopId == troop.troopId)
            card->processTroopCommand(troop.command.type);
    };
    if (troop.hero) {
        tell(findCard(selfHeroes, troop.hero->heroId));
        tell(findCard(enemyHeroes, troop.hero->heroId));
    }
}

void BattleHud::onCardTouched(UiBattleHeroItem* card, engine::TouchPhase phase)
{
    if (!canCastSkills())
        return;
    // Pressing an idle card first puts a selected one back to idle, so that two are not selected
    // together. A card that is already selected is left for followTouch() to deal with.
    if (phase == engine::TouchPhase::Began && card->getStatus() == UiBattleHeroItem::kIdle)
        deselectCards();
    card->followTouch(phase);
}

void BattleHud::deselectCards()
{
    for (UiBattleHeroItem* card : selfHeroes)
        if (card->getStatus() == UiBattleHeroItem::kSelected)
            card->setStatus(UiBattleHeroItem::kIdle);
}

void BattleHud::addSkillEffect(Hero* hero, int targetId, int secondEffect)
{
    // Nothing is cast for a hero whose troop is no longer in the container.
    if (!hero || !TroopContainer::sharedTroopContainer()->searchTroopById(hero->troopId))
        return;
    hero->addLauncherEffect();
    hero->setCastSkillPrepareTime(kCastSeconds);
    // The target and the second effect are left in the hero's skill, where they can be read once
    // the preparation time of one second is over.
    hero->skill->castTargetId = targetId;
    hero->skill->secondEffect = secondEffect;
    if (hero->config->clientCast > 0)
        playSound(hero->config->clientCast);
}

// --- Notices of the dead ---

void BattleHud::showHeroDeathNotice(const int& heroId)
{
    // Only heroes with a card are queued, since updateNotice() looks them up through the cards.
    if (findOwnCard(heroId))
        noticeQueue.push_back(heroId);
    if (findEnemy(heroId))
        noticeQueue.push_back(heroId);
}

void BattleHud::updateNotice()
{
    // The slot tested is the one used last: until it allows a successor, the queue waits. With
    // three notices the slots are used in the order 1, 2, 0.
    if (noticeQueue.empty() || !notices[noticeSlot]->canShowNext())
        return;
    noticeSlot = (noticeSlot + 1) % notices.size();
    Hero* hero = findHero(noticeQueue.front());
    // Taken out before the check for null, or a hero who is not found would block the queue for
    // good.
    noticeQueue.pop_front();
    if (!hero)
        return;
    notices[noticeSlot]->show();
    // The id is already out of the queue, so an empty queue means that this is the last notice,
    // which stays 1.2 seconds; if others wait, it gets the hurried time.
    notices[noticeSlot]->showHeroType(hero, noticeQueue.empty() ? kLastNoticeSeconds : hurriedNoticeSeconds);
}

// --- Morale ---

/// The bar's next step, in per cent: it rises slowly and falls fast.
static float approach(float shown, float target)
{
    static constexpr float kCloseEnough = 0.02f, kRise = 0.05f, kFall = 0.2f;
    const float way = target - shown;
    // From 40 to 60 the step is 20 * 0.05, giving 41; from 60 to 40 it is -20 * 0.2, giving 56.
    // The steps shrink with the distance, so within 0.02 the target itself is taken to end the
    // approach.
    return std::abs(way) <= kCloseEnough ? target : shown + way * (way > 0 ? kRise : kFall);
}

void BattleHud::updateMorale()
{
    // The label is written only when the points have changed, not on every frame.
    if (const int points = moralePoints(); std::exchange(shownMorale, points) != points)
        setText(txtMorale, formatted("%d/%d", points, kMostMorale));
    // The order of the conditions matters: until the morale is synced the exchange is not
    // evaluated, so the one showing is not used up early.
    if (battle().moraleSynced && !std::exchange(moraleEffectShown, true))
        showFirstMorale();

    // The morale counts in fractions of a point, kQuartersOfMorale to each. If the most were 10
    // points of 4 parts, a morale of 10 would fill 10 * 100 / 40 = 25 per cent.
    const float target = static_cast<float>(battle().morale) * 100 / (kMostMorale * kQuartersOfMorale);
    // Before the sync the bar jumps to its target; afterwards it moves there step by step.
    if (target != barMorale->getPercent())
        barMorale->setPercent(battle().moraleSynced ? approach(barMorale->getPercent(), target) : target);
    // Puts the effect at the end of the filled part, in whole units: a bar 200.6 wide at x 30.7
    // and 25 per cent gives 50 + 30 = 80.
    const float filled = barMorale->getPercent() * std::trunc(barMorale->getContentSize().width) / 100;
    barEffect->getBoundNode()->setPositionX(std::trunc(filled + std::trunc(barMorale->getPositionX())));
}

void BattleHud::showFirstMorale()
{
    // With no points at the sync the effect is skipped for this battle, as the caller has already
    // set the flag.
    if (moralePoints() < 1)
        return;
    if (auto* number = moraleEffect->getBoundNode()->find<engine::DigitText>("txt_num"))
        setText(number, std::min(moralePoints(), kMostMorale));
    moraleEffect->show();
    moraleEffect->playUiAnimationOnceThenHide("animation0");
}

// --- The clock and the invitation ---

void BattleHud::onS2CBattleStart(const S2CBattleStart& start) { startTime = start.startTime; }

void BattleHud::refreshTimer()
{
    setText(txtTimer, TimeUtils::formatTime(static_cast<int>(int64_t { serverNow() } - startTime)));
    // After an invitation at 100, five seconds remain at 105 and the button is off. At 109 one is
    // left: the button takes taps but stays dull. At 110 it is bright again.
    const int inviteRemaining = lastInviteTime + kInviteSeconds - serverNow();
    btnInvite->setBright(inviteRemaining < 1);
    enableInvitation(inviteRemaining < 2); // in the last second a tap tells the player to wait
}

void BattleHud::enableInvitation(bool enabled)
{
    btnInvite->setEnabled(enabled);
    // The text and the cooldown share the button, so one is hidden when the other shows.
    sprInviteText->setVisible(enabled);
    inviteCooldown->setVisible(!enabled);
}

void BattleHud::invite()
{
    // Brightness marks whether an invitation is allowed; in the last second the button is enabled
    // but dull, and the tap ends here.
    if (!btnInvite->isBright())
        return showMessageWarn(kInviteTooSoonText);
    lastInviteTime = serverNow();
    countryWar().requestInviteWatcher();
    beginWait();
    // Switched off at once instead of at the next tick, so that a second tap cannot send another
    // request.
    btnInvite->setBright(false);
    enableInvitation(false);
    // Sweeps from full to empty over the ten seconds; refreshTimer() hides it when one second is
    // left.
    inviteCooldown->runAction(engine::progressFromTo(kInviteSeconds, 100, 0));
    showMessageWarn(kInvitedText);
}

// --- Those who watch ---

void BattleHud::showWatchers()
{
    ownWatchers->setWatchList(countryWar().ownWatchers, false);
    enemyWatchers->setWatchList(countryWar().otherWatchers, true);
}

void BattleHud::showInspiration(const S2CCountryWatcherInspireNotify& notice)
{
    // The notice is not sorted by side here, so both lists receive it.
    ownWatchers->setPlayerInspire(&notice);
    enemyWatchers->setPlayerInspire(&notice);
}

void BattleHud::onRecvCountryReport(const S2CCountryBattleReport& report)
{
    auto* row = makeComponent<UiBattleReportItem>();
    listReports->appendItem(row);
    row->bindData(TextValue(report.text).toString(), report.side);
    // The layout comes before the jump, so that the new row counts towards the bottom.
    listReports->doLayout();
    listReports->jumpToBottom();
}
