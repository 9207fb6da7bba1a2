/*
 * Shows world events as cards, banners and cards that ask. Each second tick takes at most one
 * notice from BigEventManager's queue, drops it if it belongs to the other kind of map, and shows
 * it as a banner or as a card in the next slot below. A banner is dismissed by a tap or by its
 * timer, and both ways go through dismisssEvent. Notices that ask arrive by their own event, skip
 * the queue, and replace one another under nodeConfirm.
 */
#include "Game/Ui/BigEventPanel/UiBigEventPanel.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Framework/BigEventManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/BigEventPanel/Kinds.h"
#include "Game/Ui/BigEventPanel/UiBigEventNotify.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBigEventPanel> kRegistration(kUiBigEventPanel);

// Slots run from 0 to 2. A higher limit would also need gentler steps in dimOlderCards, whose grey
// falls by 60 a card.
static constexpr int kMostCards = 3;
static constexpr float kCardHeight = 90;
// The tag of both banner delays, the one that dismisses and the one that cleans up after the
// leaving animation. Sharing it lets one stop cancel whichever is pending.
static constexpr int kBannerTimer = 1024;
static constexpr float kBannerSeconds = 5;
static constexpr int kTicksAfterBanner = 2;
static constexpr int kCardSound = 1162;

/// In the order in which one of them is dismissed.
enum Banners { kDestroy, kRestore, kCapital, kNoBanner };
// Indexed by Banners, as is the panel's array of bound banners, so the rows must keep the order of
// that enum. kNoBanner comes last and has no row; it must never be used as an index.
static constexpr struct {
    const char* node;
    const char* layout;
    int frame; // of the panel's layout, which places them
} kBanners[] = {
    { "node_destroy", "ui/common/bigEventDestroy.csb", 5 },
    { "node_restore", "ui/common/bigEventRestore.csb", 10 },
    { "node_capital", "ui/common/bigEventCapital.csb", 15 },
};

/// How a notice is shown.
struct Appearance {
    int type; // of the notice
    Banners banner;
    int sound;
};
static constexpr Appearance kWorldBanners[]
    = { { 1, kCapital, 1163 }, { 2, kCapital, 1166 }, { 11, kDestroy, 1165 }, { 12, kRestore, 1166 } };
static constexpr Appearance kVersusBanners[]
    = { { 27, kCapital, 1163 }, { 28, kCapital, 1166 }, { 29, kRestore, 1166 }, { 30, kDestroy, 1165 } };

/// Each map has its own notices.
static bool isForThisMap(int type, bool isVersus)
{
    // On the versus map types 23 to 30 pass; elsewhere those up to 22 and from 30 on. So type 25
    // is dropped on the world map, and type 12 on the versus map.
    return isVersus ? type >= 23 && type <= 30 : type < 23 || type > 29;
}

static Appearance appearanceOf(int type, bool isVersus)
{
    for (const Appearance& shown : isVersus ? kVersusBanners : kWorldBanners)
        if (shown.type == type)
            return shown;
    // A type without a row becomes a plain card. On the world map type 11 finds kDestroy with
    // sound 1165, while type 5 ends here.
    return { type, kNoBanner, kCardSound };
}

static int getStageType() { return countryWar().stageType; }

void UiBigEventPanel::Banner::onInit()
{
    bindRichText(txtTitle, "txt_title");
    bindRichText(txtPlayer, "txt_player");
    txtTitle->setShadow(true);
    txtPlayer->setShadow(true);
}

void UiBigEventPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .stack = false, .hideWhenCovered = false });
    swallowTouches = false;
}

void UiBigEventPanel::bindMembers()
{
    bind(nodeCards, "eventNode");
    bind(nodeConfirm, "eventConfirmNode");
    // Taps and the timer share dismisssEvent, which does nothing when no banner is visible.
    bindClick(layoutTouch, "layoutTouch", [this] { dismisssEvent(); }, kNoSound);
    for (int i = 0; i < std::ssize(banners); ++i)
        bindPart(banners[i], kBanners[i].node, kBanners[i].layout);
}

void UiBigEventPanel::adaptExtUiForIPhoneX()
{
    if (HelperUtils::isIPhoneXAdapter())
        return;
    for (engine::Node* node : { nodeCards, nodeConfirm })
        node->setPositionX(node->getPositionX() - HelperUtils::getIPhoneXNotchWidth());
}

void UiBigEventPanel::onShow()
{
    observe(kConfirmNotice, &UiBigEventPanel::onRecvConfirmNotify);
    observe(kSecondTick, &UiBigEventPanel::onRefreshTimer);
}

void UiBigEventPanel::onClose() { confirmCard = nullptr; }

// --- Published notices ---

void UiBigEventPanel::refreshTimerBigEvent()
{
    BigEventManager* events = BigEventManager::getInstance();
    if (events->isEventEmpty() || NewGuideManager::sharedNewGuideManager()->isInGuide())
        return;
    // Counts only ticks on which a notice waits and no guide runs. After a banner sets 2, two such
    // ticks pass and the third may show the next notice.
    if (ticksToWait > 0) {
        --ticksToWait;
        return;
    }
    // The new slot lies one below the lowest card still present, and gaps above are not refilled.
    // If only the card with tag 1 is left, the next gets 2; while tag 2 is present, slot becomes 3
    // and the notice stays queued.
    int slot = 0;
    for (const auto& card : nodeCards->getChildren())
        slot = std::max(slot, card->getTag() + 1);
    if (slot >= kMostCards)
        return;
    // Taken only once a slot is free, since nothing puts a notice back. One that fails the next
    // check is gone and has used up this tick.
    const S2CNoticePublish notice = events->popNotice();
    const bool isVersus = getStageType() == kVersusMap;
    if (!isForThisMap(notice.type, isVersus))
        return;
    const Appearance shown = appearanceOf(notice.type, isVersus);
    // In battle no banner is shown: such a notice falls through to a card, without the card sound.
    if (shown.banner != kNoBanner && !GameManager::getInstance()->isInStage(kBattleStage)) {
        showBanner(shown.banner, shown.sound, notice);
        return;
    }
    if (shown.banner == kNoBanner)
        playSound(kCardSound);
    sendCommonNotify(slot, notice);
}

void UiBigEventPanel::showBanner(int banner, int sound, const S2CNoticePublish& notice)
{
    ticksToWait = kTicksAfterBanner;
    gotoFrameAndPause(kBanners[banner].frame);
    banners[banner]->playUiAnimation("animation0", false);
    banners[banner]->txtPlayer->setText(std::string(engine::fieldText(notice.text)));
    banners[banner]->txtTitle->setText(std::string(engine::fieldText(notice.title)));
    playSound(sound);
    // Cancels what the banner before left pending. Otherwise its dismissal would cut this banner
    // short, or its clean-up would send the panel back to frame 0.
    stopActionByTag(kBannerTimer);
    layoutTouch->setTouchEnabled(true); // the banner before may have been leaving
    performDelay(kBannerSeconds, [this] { dismisssEvent(); }, kBannerTimer);
}

void UiBigEventPanel::dismisssEvent()
{
    // No field records which banner is up; the visible node tells. If several were visible, the
    // first in the order of Banners would be taken.
    const auto shown
        = std::ranges::find_if(banners, [](const auto& banner) { return banner->getBoundNode()->isVisible(); });
    if (shown == std::end(banners))
        return;
    // Keeps further taps from restarting the leaving animation. The finish step turns touch on
    // again, or showBanner does if a new banner comes first.
    layoutTouch->setTouchEnabled(false);
    (*shown)->playUiAnimation("animation1", false);
    stopActionByTag(kBannerTimer);
    const auto finish = [this] {
        gotoFrameAndPause(0);
        layoutTouch->setTouchEnabled(true);
    };
    // Frame 0 has to wait until the animation has run its length. The tag lets showBanner cancel
    // this step.
    performDelay((*shown)->getAnimationTime("animation1"), finish, kBannerTimer);
}

void UiBigEventPanel::sendCommonNotify(int slot, const S2CNoticePublish& notice)
{
    UiBigEventNotify* card = UiBigEventNotify::create();
    engine::Node* holder = engine::Node::create();
    // refreshTimerBigEvent reads the tags of the holders, the direct children of nodeCards, to
    // find the next slot.
    holder->setTag(slot);
    card->setTag(slot);
    holder->addChild(card);
    nodeCards->addChild(holder);
    card->loadData(notice);
    // Slots go downwards: slot 0 lies at 0, slot 1 at -90, slot 2 at -180.
    holder->setPosition(0, -kCardHeight * static_cast<float>(slot));
    dimOlderCards();
}

/// The newest is bright, each older one darker.
void UiBigEventPanel::dimOlderCards()
{
    int shade = 0;
    const auto& cards = nodeCards->getChildren();
    for (auto card = cards.rbegin(); card != cards.rend(); ++card, ++shade) {
        (*card)->setCascadeColorEnabled(true);
        (*card)->setCascadeOpacityEnabled(true);
        // Three cards get grey 255, 195 and 135 and opacity 255, 225 and 195, newest first. A
        // sixth would make the grey negative, and the cast would wrap it to a bright value.
        const auto grey = static_cast<uint8_t>(255 - 60 * shade);
        (*card)->setColor({ grey, grey, grey, 255 });
        (*card)->setOpacity(255 - 30 * shade);
    }
}

// --- Notices that ask ---

void UiBigEventPanel::onRecvConfirmNotify(const ConfirmNoticeEvent* notice)
{
    static constexpr int kConvoyInvitation = 0;
    confirmCard = nullptr;
    if (!notice || NewGuideManager::sharedNewGuideManager()->isInGuide() || notice->stageType != getStageType()
        || GameManager::getInstance()->isInStage(kBattleStage))
        return;
    // A player who already has a convoy of his own gets no invitation to another.
    if (notice->kind == kConvoyInvitation && convoys().ownConvoy.convoyId > 0)
        return;
    // Only one card asks at a time; a new one pushes out the old at once, without its exit
    // animation.
    nodeConfirm->removeAllChildren();
    UiBigEventConfirmNotify* card = UiBigEventConfirmNotify::create();
    engine::Node* holder = engine::Node::create();
    holder->addChild(card);
    nodeConfirm->addChild(holder);
    card->loadData(notice);
    confirmCard = card;
}

// Without a card this gives 0, the same as BigEventCard::kGone.
int UiBigEventPanel::getConfirmNotifyStatus() const { return confirmCard ? confirmCard->getState() : 0; }
// Here 0 can mean no card or a convoy invitation, so a caller has to look at the status as well.
int UiBigEventPanel::getConfirmNotifyType() const { return confirmCard ? confirmCard->getNotice().kind : 0; }
