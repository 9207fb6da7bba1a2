/*
 * Runs the panel over a battle that the player watches. Button presses go through onClickedBtn()
 * and become requests to the server; the panel's own state follows when the answers reach the
 * observers set up in onShow(). User's watcher type picks a row of kWatched for title, bar frame
 * and invite button, and the shared watch layout tells the player's side and the owners. The
 * cheer's cooldown is a server time compared in breathe(), whereas the support's cooldown is a
 * timed action on its progress sprite. While `attached` is set the player leads the heroes and may
 * cast their skills.
 */
#include "Game/Ui/BattlePanel/UiBattleWatchPanel.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Data/Figure.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BattlePanel/BattleRules.h"
#include "Game/Ui/BattlePanel/Kinds.h"
#include "Game/Ui/BattlePanel/UiBattleOnLineStatusItem.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutFile.h"

static const RegisterUi<UiBattleWatchPanel> kRegistration(kUiBattleWatchPanel);

namespace {

constexpr float kHurriedNoticeSeconds = 0.6f;
constexpr int kNeitherSide = 2;
constexpr int kInspireSeconds = 30; // over which the bar fills
constexpr int kInspireSound = 1141, kSupportSound = 1157;
constexpr int kPlainFrame = 0, kSlotFrame = 5, kAttachedFrame = 10, kAssaultFrame = 20; // of the bottom bar
// showTitle() takes this value as the sign to build the title with slotTitle(), so it can't also
// serve as the number of a text.
constexpr int kSlotTitle = 0; // in place of a text
// Must stay the index of the assault's row in kWatched: onRecvWatchLayout() compares the watcher
// type with it.
constexpr int kAssaultWatcher = 4;

/// By User's watcher type.
constexpr struct Watched {
    int title;
    // Gives way to kAttachedFrame while the player leads the heroes.
    int frame;
    bool canInvite;
} kWatched[] = {
    { kSlotTitle, kSlotFrame, true }, // a slot or an encampment
    { 347, kPlainFrame, false }, // a convoy
    { 348, kPlainFrame, false }, // a transport
    { 369, kPlainFrame, false }, // a gathering
    { 376, kAssaultFrame, true },
    { 1218, kPlainFrame, false }, // the contest
    { kSlotTitle, kSlotFrame, false },
};

/// Null for a kind of battle that the server doesn't know.
const Watched* watched()
{
    const int type = user().getWatcherType();
    // The watcher type is the index, so the order of the rows matters: type 4 gives title 376,
    // frame 20 and an invite button. Types 0 to 6 have a row; -1 or 7 gives null, so callers test
    // before they read.
    return type >= 0 && type < std::ssize(kWatched) ? &kWatched[type] : nullptr;
}

/// Whether one of the two is the player's.
bool hasSide() { return countryWar().watchLayout.watchSide != kNeitherSide; }

std::span<const WatcherRole> ownSideWatchers()
{
    const S2CCountryWatcherRoleList& list = countryWar().ownWatchers;
    // The count comes with the message and is clamped to the array: a negative one gives an empty
    // span, one that is too large stops at the array's end. The span points into the processor's
    // own list, so use it at once and don't keep it.
    return std::span(list.roles).first(std::clamp<ptrdiff_t>(list.roleCount, 0, std::ssize(list.roles)));
}

/// How often a watcher may send soldiers: another number where his country's side has no player behind it.
int supportLimit()
{
    constexpr int kLimitWithoutOwner = 78, kLimit = 79;
    const S2CWatchLayout& layout = countryWar().watchLayout;
    // camps and ownerIds run in parallel: where the player's camp is the second entry, ownerIds[1]
    // names its owner.
    const auto* camp = std::ranges::find(layout.camps, player().getStageCampSide());
    const bool isForSlot = layout.battleKind == kCaptureBattle || layout.battleKind == kVersusBattle;
    // The test against the end must come before the index is used. A camp that isn't found, or a
    // battle for anything but a slot, gets the ordinary limit; an owner id of 0 in a slot battle
    // picks the other one.
    const bool hasNoOwner = isForSlot && camp != std::end(layout.camps) && layout.ownerIds[camp - layout.camps] <= 0;
    return Figure::getInstance()->getInitValue(hasNoOwner ? kLimitWithoutOwner : kLimit);
}

} // namespace

UiBattleWatchPanel::UiBattleWatchPanel()
    : BattleHud(kHurriedNoticeSeconds)
{
}

void UiBattleWatchPanel::loadUiTypeConfiguration()
{
    setStyle({ .stack = false, .adaptIPhoneX = true });
    swallowTouches = false;
}

void UiBattleWatchPanel::bindMembers()
{
    static constexpr int kSupportTooSoonText = 1364;
    // btnRetreat and onlineStatus come from the base and are used below without being bound here,
    // so this call has to be first.
    BattleHud::bindMembers();
    // Cleared before setupWatchType() below, which reads it to choose the bar's frame.
    attached = false;
    bindPart(bottomBar, "battle_watch_bottom", "ui/battlePanel/battleWatchBottomNode.csb");
    bindClick(btnRetreat, [this] { onClickedBtn(kLeave); });
    bindClick("btn_assault_attach_enter", [this] { onClickedBtn(kAttach); });
    bindClick("btn_assault_attach_leave", [this] { onClickedBtn(kDetach); });
    bindClick("btn_assault_battle_leave", [this] { onClickedBtn(kLeaveAssault); });

    bindClick(btnInspire, "btn_guwu", [this] { onClickedBtn(kInspire); });
    bind(barInspire, "progress_guwu");
    // A full bar means that cheering is ready; isInspirable() asks for 100.
    barInspire->setPercent(100);
    bindPart(inspireEffect, "spr_guwu_effect", "ui/battlePanel/battleGuwuEffect.csb");
    inspireEffect->hide();

    bind(nodeSupport, "node_send_soldier");
    bindClick(btnSupport, "btn_send_soldiers", [this] { onClickedBtn(kSupport); });
    // The cover is shown while the support cools down, so that a tap on the disabled button's
    // place still gets an answer.
    bindClick(supportCover, "layout_cool_down", [] { showMessageWarn(kSupportTooSoonText); }, kNoSound);
    bindPart(supportEffect, "support_effect_node", "ui/battlePanel/watchSupportEffect.csb");
    bindProgress(supportCooldown, "sp_progress_timer", "ZD_Bg_Support_Progress.png");
    supportCooldown->setKind(engine::ProgressSprite::Kind::Bar);
    supportCooldown->setMidpoint({ 1, 0 });
    // No growth along x and full growth along y: the picture fills in height, not in width.
    supportCooldown->setGrowth({ 0, 1 });
    showSupportCooldown(false);

    onlineStatus->setVisible(watched());
    if (watched() && countryWar().watchLayout.watchSide == 1) {
        onlineStatus->hideBg();
        onlineStatus->flipArrow(true);
    }
    setupWatchType();
}

void UiBattleWatchPanel::setupWatchType()
{
    // Leading the heroes outranks the kind of battle: an assault shows frame 20, the same assault
    // once attached shows 10, and an unknown kind falls back to 0.
    bottomBar->gotoFrameAndPause(attached ? kAttachedFrame : watched() ? watched()->frame : kPlainFrame);
}

void UiBattleWatchPanel::onShow()
{
    BattleHud::onShow();
    observe({ kBattleFinished, kWatchedBattleFinished }, &UiBattleWatchPanel::playHideAnimation);
    observe(kWatchersChanged, &UiBattleWatchPanel::handleRefreshRooters);
    observe(kWatcherInspired, &UiBattleWatchPanel::handleWatchInspire);
    observe(kInspireAnswered, &UiBattleWatchPanel::onInspireResult);
    observe(kWatchSupportAwarded, &UiBattleWatchPanel::onRecvSupportSuccess);
    observe(kWatchLayoutArrived, &UiBattleWatchPanel::onRecvWatchLayout);
    observeAnswer(kWatcherAttached, &UiBattleWatchPanel::onRecvAssaultWatcherToAttach);
    observeAnswer(kWatcherDetached, &UiBattleWatchPanel::onRecvAssaultAttachToWatcher);
    // An end time of 0 lies in the past, so the next updateInspireBar() fills the bar and brings
    // the button back if a cooldown had hidden it.
    inspireCooldownEnd = 0;
    playShowAnimation();
    showTitle();
    // The watchers and the layout may have arrived before the observers were registered, so both
    // handlers run once by hand on the data that the processor holds.
    handleRefreshRooters();
    onRecvWatchLayout();
}

void UiBattleWatchPanel::showTitle()
{
    // For an unknown kind the title and the invite button stay as they are.
    if (const Watched* kind = watched()) {
        showName(fntTitle, kind->title == kSlotTitle ? slotTitle("%s(%s)") : gameText(kind->title));
        btnInvite->setVisible(kind->canInvite);
    }
}

void UiBattleWatchPanel::breathe(float dt)
{
    updateInspireBar();
    BattleHud::breathe(dt);
}

void UiBattleWatchPanel::handleHeroCastSkill(const S2CSkillCast& cast)
{
    addSkillEffect(findHero(cast.heroId), cast.targetId, cast.isFollowUp);
}

void UiBattleWatchPanel::handleRefreshRooters()
{
    // The notice counts for a player who leads the heroes even if his watcher type has no row.
    if (attached || watched())
        showWatchers();
}

void UiBattleWatchPanel::handleWatchInspire(const S2CCountryWatcherInspireNotify& notice)
{
    if (attached || watched())
        showInspiration(notice);
}

void UiBattleWatchPanel::onClickedBtn(int action)
{
    if (!getRootNode())
        return;
    switch (action) {
    case kLeave:
        return leave();
    case kInspire:
        return inspire();
    case kSupport:
        return trySupportTroop();
    case kAttach:
        // A refusal has already shown its own tip. Agreement just sends the request; `attached`
        // changes when the server's answer arrives.
        if (checkAssaultAttach())
            battle().requestDevelopAttachEnter();
        return;
    case kDetach:
        return battle().requestDevelopAttachLeave();
    case kLeaveAssault:
        // The request waits for the player's consent, unlike kDetach, which sends at once.
        return confirm(kLeaveBattleText, [] { battle().requestDevelopLeaveBattle(); });
    case kInvite:
        return invite();
    default:
        return;
    }
}

void UiBattleWatchPanel::leave()
{
    // The wait begins before the request, so that it already covers the time until the next stage.
    // The server is told only if the kind of battle is known.
    beginWait();
    if (watched())
        countryWar().requestWatcherLeaveBattle();
    // A negative number means that there is no map to restore.
    if (const int map = getPlayersMap(); map >= 0)
        restoreMap(map, false, true);
    closeWithAniamtionIfPosssible();
    leaveBattleFor(getStageBeforeBattle());
}

// --- Cheering ---

bool UiBattleWatchPanel::isInspirable() const
{
    // The button is hidden from a successful cheer until updateInspireBar() finds the cooldown
    // over, so its visibility is part of the answer.
    return getRootNode() && hasSide() && btnInspire->isVisible() && barInspire->getPercent() >= 100;
}

void UiBattleWatchPanel::inspire() const
{
    static constexpr int kNoSideToCheerText = 334;
    if (!watched())
        return;
    // A player without a side gets a tip, but a press during the cooldown is dropped silently.
    if (!hasSide())
        showMessageWarn(kNoSideToCheerText);
    else if (serverNow() > inspireCooldownEnd)
        countryWar().requestWatcherInspire();
}

void UiBattleWatchPanel::onInspireResult(const S2CCommonResult& answer)
{
    // A failed cheer starts no cooldown: the button stays and the player can press again.
    if (answer.result != 0)
        return;
    // The answer carries the moment at which the cooldown ends, in server time, not its length.
    inspireCooldownEnd = answer.value;
    inspireEffect->show();
    inspireEffect->playUiAnimation("animation0", true);
    btnInspire->setVisible(false);
    playSound(kInspireSound);
}

void UiBattleWatchPanel::updateInspireBar()
{
    // Widened to 64 bits before the subtraction, and held at 0 once the end has passed; an end
    // time of 0 therefore also means ready.
    const int64_t left = std::max<int64_t>(int64_t { inspireCooldownEnd } - serverNow(), 0);
    // With 30 seconds left this gives 0, with 12 left 100 - 1200 / 30 = 60, with none left 100.
    // The division drops fractions: 7 seconds left give 100 - 23 = 77.
    const int64_t percent = 100 - left * 100 / kInspireSeconds;
    if (static_cast<float>(percent) != barInspire->getPercent())
        barInspire->setPercent(static_cast<float>(percent));
    // The hidden button marks a cooldown that hasn't been wound up yet, so the effect is reset
    // once and not at each call.
    if (left == 0 && !btnInspire->isVisible()) {
        inspireEffect->gotoFrameAndPause(0);
        inspireEffect->hide();
        btnInspire->setVisible(true);
    }
}

// --- Support ---

bool UiBattleWatchPanel::isSupportable() const
{
    // The progress sprite's visibility doubles as the cooldown flag; showSupportCooldown() keeps
    // it in step with the button.
    return getRootNode() && hasSide() && nodeSupport->isVisible() && !supportCooldown->isVisible();
}

void UiBattleWatchPanel::trySupportTroop(int)
{
    static constexpr int kNoSideToSupportText = 1361, kSupportLimitFormat = 470;
    // The side is checked first, then the number of supports already sent. With a limit of 3,
    // counters 0 to 2 let the request out and 3 is refused with the limit in the tip.
    if (!hasSide())
        showMessageWarn(kNoSideToSupportText);
    else if (const int limit = supportLimit(); player().getCounter(kCounterWatchSupports) >= limit)
        showMessageWarnFormat(kSupportLimitFormat, limit);
    else
        countryWar().requestWatcherBattleSupport();
}

void UiBattleWatchPanel::onRecvSupportSuccess(const S2CCommonAwardResult& answer)
{
    static constexpr int kCooldownValue = 13;
    playSound(kSupportSound);
    const AwardSlots& awards = answer.awards;
    // types, ids and counts are parallel arrays, and a type above 0 marks a filled slot. Types 0,
    // 4, 0 give index 1; with no filled slot the index equals the size and no award is shown, yet
    // the cooldown below still starts.
    const auto first = std::ranges::find_if(awards.types, [](int type) { return type > 0; }) - awards.types;
    if (first < std::ssize(awards.types))
        showSupportAward(awards.types[first], awards.ids[first], awards.counts[first]);

    const auto seconds = static_cast<float>(Figure::getInstance()->getClientInitValue(kCooldownValue));
    supportEffect->playUiAnimation("animation0", false);
    showSupportCooldown(true);
    // An earlier sequence left running would reach its end first and lift the new cooldown too
    // soon.
    supportCooldown->stopAllActions();
    // The end of the progress is what enables the button again, so stopping this action elsewhere
    // would leave support locked until another cooldown runs out or the panel is bound anew.
    supportCooldown->runAction(engine::sequence(engine::progressFromTo(seconds, 0, 100), engine::call([this] {
        showSupportCooldown(false);
        supportEffect->playUiAnimation("animation1", false);
    })));
}

void UiBattleWatchPanel::showSupportAward(int type, int id, int count)
{
    static constexpr const char* kAwardLayout = "ui/battlePanel/watchSupportAwardEffect.csb";
    static constexpr float kSeconds = 1;
    static constexpr int kMiddleIcon = 1;
    // The effect is mere decoration: without the place or the layout nothing is shown and the
    // cooldown goes on as usual.
    engine::Node* place = findWidget("support_award_node");
    engine::Node* award = place ? engine::loadLayout(kAwardLayout) : nullptr;
    if (!award)
        return;
    place->addChild(award);
    UiBindComponent::create(award, kAwardLayout)->playUiAnimation("animation0", false);
    // The award removes itself after a second, so repeated supports don't pile up under the place.
    award->runAction(engine::sequence(engine::delay(kSeconds), engine::removeSelf()));
    if (auto* value = award->find<engine::Text>("txt_value"))
        setText(value, count);
    if (auto* icon = award->find<engine::ImageView>("img_icon"))
        HelperUtils::setImageIconByRes(type, id, icon, kMiddleIcon);
}

void UiBattleWatchPanel::showSupportCooldown(bool isCooling)
{
    btnSupport->setEnabled(!isCooling);
    setAllVisible({ supportCover, supportCooldown }, isCooling);
}

// --- Taking over an assault ---

bool UiBattleWatchPanel::isOwnerPlayer(int playerId)
{
    // Looks through the owners of the whole layout, whichever side they stand on.
    return std::ranges::count(countryWar().watchLayout.ownerIds, playerId) > 0;
}

bool UiBattleWatchPanel::isOwnerAttached()
{
    // Among the own side's watchers, finds one who both leads the heroes and is named as an owner.
    return std::ranges::any_of(
        ownSideWatchers(), [](const WatcherRole& role) { return role.isAttached > 0 && isOwnerPlayer(role.playerId); });
}

bool UiBattleWatchPanel::checkAssaultAttach(bool) const
{
    static constexpr int kOtherCampText = 1381, kOwnerLeadsText = 1384, kNoPostText = 1250,
                         kPostTooLowToFightText = 1251;
    const auto refuse = [](int text) {
        showMessageWarn(text);
        return false;
    };
    if (!hasSide())
        return refuse(kOtherCampText);
    // Asked before the player's own rights, so while an owner leads the heroes the answer is no
    // for everybody, owners included.
    if (isOwnerAttached())
        return refuse(kOwnerLeadsText);
    // An owner needs no post and may displace a leader who isn't one.
    if (isOwnerPlayer(player().role.playerId))
        return true;
    const int ownPost = player().attributes.officialType;
    // 0 stands for no post, which bars anybody but an owner.
    if (ownPost == 0)
        return refuse(kNoPostText);
    const auto watchers = ownSideWatchers();
    const auto leader = std::ranges::find_if(watchers, [](const WatcherRole& role) { return role.isAttached > 0; });
    const int attachedPost = leader == watchers.end() ? 0 : leader->officialType;
    // Without a leader, or with one who has no post, attachedPost is 0 and the player passes.
    // Against a leader with post 5, post 6 passes while 5 is refused: an equal post isn't enough.
    // refuse() comes last in the chain, so the tip appears just when the other tests fail.
    return attachedPost <= 0 || ownPost > attachedPost || refuse(kPostTooLowToFightText);
}

void UiBattleWatchPanel::onRecvAssaultWatcherToAttach()
{
    // Ends a running cheer cooldown; the next updateInspireBar() clears its effect.
    inspireCooldownEnd = 0;
    // Set before setupWatchType(), which reads it; it also makes canCastSkills() true.
    attached = true;
    setupWatchType();
}

void UiBattleWatchPanel::onRecvAssaultAttachToWatcher()
{
    attached = false;
    setupWatchType();
    battle().morale = 0;
}

/// The owner of an assault takes over at once.
void UiBattleWatchPanel::onRecvWatchLayout() const
{
    // Runs from onShow() and again with each layout message. The test of `attached` keeps a later
    // layout from asking once more after the takeover has been granted.
    if (user().getWatcherType() == kAssaultWatcher && !attached && isOwnerPlayer(player().role.playerId))
        battle().requestDevelopAttachEnter();
}
