/*
 * Plays notices as cards that slide in, stay for four seconds and slide out. BigEventCard runs
 * this cycle with actions on itself and keeps its stage in `state`; the two kinds of card fill in
 * their contents and then call stay(). A plain notice lets the cards behind it move up as it
 * leaves. One that asks leaves at once when confirmed and hands its event to followNotice().
 */
#include "Game/Ui/BigEventPanel/UiBigEventNotify.h"

#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BigEventPanel/ConfirmedNotice.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static constexpr float kStaySeconds = 4;
static constexpr int kNotifyTimer = 2048;
static constexpr int kConfirmTimer = 20211130;
static constexpr float kMoveUpSeconds = 0.24f;

// --- Coming and going ---

void BigEventCard::playOnce(const std::string& animation, std::function<void()> whenDone)
{
    playUiAnimation(animation, false);
    // The callback waits for the animation's length as an action of its own, so stopAllActions()
    // cancels it as well.
    runAction(engine::sequence(engine::delay(HelperUtils::getTimelineAnimationDuration(animation, timeline)),
        engine::call(std::move(whenDone))));
}

void BigEventCard::playEnterAnimation()
{
    state = kEntering;
    playOnce("animation_enter", [this] { state = kShown; });
}

void BigEventCard::stay(int timerTag)
{
    playEnterAnimation();
    // The delay runs beside the entering animation, not after it: the four seconds include the
    // time that the card needs to come in.
    engine::Action* leave
        = engine::sequence(engine::delay(kStaySeconds), engine::call([this] { playExitAnimation(); }));
    leave->setTag(timerTag);
    runAction(leave);
}

void BigEventCard::playExitAnimation()
{
    // Stops the pending leave timer, which would play the exit twice, and the end of the entering
    // animation, which would set kShown on a card that is leaving.
    stopAllActions();
    state = kLeaving;
    playOnce("animation_exit", [this] {
        // Set before the removal, since the card may not survive it: the holder goes, and the card
        // with it.
        state = kGone;
        getParent()->removeFromParent();
    });
}

// --- A notice ---

void UiBigEventNotify::onInit()
{
    bindRichText(txtTitle, "txt_title");
    bindRichText(txtEvent, "txt_event");
    txtEvent->setMultiLineMode(true);
    txtEvent->setWrapMode(engine::RichText::Wrap::PerWord);
    txtTitle->setShadow(true);
    txtEvent->setShadow(true);
    bind(imgEventBg, "img_event_bg");
    bind(imgEffectBg, "img_effect_bg");
    bind(imgEffectFront, "img_effect_front");
    bindTouchArea("layoutTouch", [] { });
}

void UiBigEventNotify::loadData(const S2CNoticePublish& notice)
{
    const std::string title(engine::fieldText(notice.title));
    txtTitle->setText(title);
    txtEvent->setText(std::string(engine::fieldText(notice.text)));
    // Without a title the text moves up into its place.
    if (title.empty())
        txtEvent->setPosition(txtTitle->getPosition());
    stay(kNotifyTimer);
    // Types 0, 7 and 13 have a look of their own; any other number, known or not, gets that of a
    // battle.
    setNotifyType(notice.type == 0 ? kNotifyAdmin
            : notice.type == 7     ? kNotifyNews
            : notice.type == 13    ? kNotifySeason
                                   : kNotifyBattle);
}

void UiBigEventNotify::setNotifyType(notify_type type)
{
    // notify_type is the index, so the rows must follow the order of that enum.
    static constexpr struct {
        const char *event, *effect, *front;
    } kPictures[] = {
        { "bigEvent/Big_Event_Admin.png", "bigEvent/Event_Notify_Yellow.png", "bigEvent/Event_Notify_Yellow_Up.png" },
        { "bigEvent/Big_Event_Battle.png", "bigEvent/Event_Notify_Red.png", "bigEvent/Event_Notify_Red_Up.png" },
        { "bigEvent/Big_Event_Notify.png", "bigEvent/Event_Notify_Blue.png", "bigEvent/Event_Notify_Blue_Up.png" },
        { "bigEvent/Big_Event_Notify.png", "bigEvent/Event_Notify_Blue.png", "bigEvent/Event_Notify_Blue_Up.png" },
    };
    const auto& pictures = kPictures[type];
    imgEventBg->loadTexture(pictures.event, engine::PictureKind::Frame);
    imgEffectBg->loadTexture(pictures.effect, engine::PictureKind::Frame);
    imgEffectFront->loadTexture(pictures.front, engine::PictureKind::Frame);
    HelperUtils::setAdditive(imgEffectFront, true);
    imgEventBg->setSwallowTouches(false);
}

/// The cards behind it move up into the place before them.
void UiBigEventNotify::playExitAnimation()
{
    // The card is still in its holder after this call, because the removal waits for the
    // animation; the siblings can therefore be found below.
    BigEventCard::playExitAnimation();
    engine::Node* holder = getParent();
    const engine::Node* cards = holder ? holder->getParent() : nullptr;
    if (!cards)
        return;
    // The places are gathered first and the moves started afterwards, so that every target is a
    // position from before the shift.
    std::vector<std::pair<engine::Node*, engine::Vec2>> moves;
    for (const auto& other : cards->getChildren()) {
        // Tags give the order of the holders: the one tagged 3 takes the place of the one tagged
        // 2. Tag 0 has nobody before it and stays.
        const engine::Node* before = other->getTag() > 0 ? cards->getChildByTag(other->getTag() - 1) : nullptr;
        if (other != holder && before)
            moves.emplace_back(other, before->getPosition());
    }
    for (const auto& [node, place] : moves) {
        // Stops an earlier move of the holder. The stay timer runs on the card inside it and isn't
        // touched.
        node->stopAllActions();
        node->runAction(engine::moveTo(kMoveUpSeconds, place));
    }
}

// --- A notice that asks ---

void UiBigEventConfirmNotify::onInit()
{
    bindRichText(txtEvent, "txt_event", true);
    txtEvent->setMultiLineMode(true);
    txtEvent->setWrapMode(engine::RichText::Wrap::PerWord);
    txtEvent->setShadow(true);
    bindClick("btn_confirm", [this] { onConfirm(); }, kNoSound);
}

void UiBigEventConfirmNotify::loadData(const ConfirmNoticeEvent* notice)
{
    // A copy, since the card is read again when the player confirms, long after this call.
    event = *notice;
    if (const std::string text = getText(); !text.empty())
        txtEvent->setText(text);
    stay(kConfirmTimer);
}

std::string UiBigEventConfirmNotify::getText() const
{
    static constexpr int kOwnCityFormat = 575;
    static constexpr int kFormats[] = { 489, 490, 491, 492, 493, 494, 610, 620 }; // by kind
    const std::string name = withoutMarkup(engine::fieldText(event.playerName));
    // Checked before the kind: an owner reads about his own city, whatever the kind. An unknown
    // city gives an empty text, and loadData() then leaves the widget's text alone.
    if (event.ownerId == player().role.playerId) {
        const auto* city = findConfig<CityConfig>(event.targetId);
        return city ? formatText(kOwnCityFormat, city->name, name) : "";
    }
    // Kinds 0 to 7 have a format, kind 3 for example 492; anything outside gives an empty text.
    const bool isKnown = event.kind >= 0 && event.kind < std::ssize(kFormats);
    return isKnown ? formatText(kFormats[event.kind], name) : "";
}

void UiBigEventConfirmNotify::onConfirm()
{
    if (getState() == kLeaving)
        return; // a second tap
    // Following the notice may close panels, so it works on a copy that doesn't depend on this
    // card.
    const ConfirmNoticeEvent notice = event;
    // Comes first because it sets kLeaving, which turns away a second tap.
    playExitAnimation();
    followNotice(notice);
}
