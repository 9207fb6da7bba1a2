/*
 * Runs one guide step at a time on a layer as large as the window: it loads the step's layout,
 * points a hand at a target, can show a fog with a hole over that target, and calls onDone when
 * the awaited act happens. setNewGuideID passes through listenFor, loadCSB and dress to start,
 * directly or after a delay. The focus may be set before or after that; setClickPosition works out
 * the pointing either way, and placeHand shows it. From then on update keeps hand and fog on a
 * target that moves. hitTest decides which touches reach the panels below.
 */
#include "Game/Ui/Common/Overlays/UiNewBibleLayout.h"

#include "Game/Assistance/GuideWords.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Ui/BattleBeforeDeployPanel/UiBattleBeforeDeployPanel.h"
#include "Game/Ui/BattleBeforeDeployPanel/UiBattlebeforeDeloyPanelHeroDragItem.h"
#include "Game/Ui/BattlePanel/UiBattleHeroItem.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Overlays/NewGuideBibleFog.h"
#include "Game/Ui/Common/Overlays/TapCounter.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"
#include "engine/input/EventDispatcher.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"

static constexpr int kFogTag = 2002261440;
static constexpr float kFadeSeconds = 0.1f;
static constexpr float kTouchableShare = 0.8f; // of the target
static constexpr float kStill = 1; // per frame
static constexpr float kLitReach = 16; // from the middle of the light: a button may pulse or swing
static constexpr int kSmallestHole = 80, kLargestHole = 120, kTapHole = 150; // radii

namespace {

// Plays the first animation of the step's timeline, whatever its name. A layout without animations
// is fine and just stands still.
class StepLayout : public UiComponent {
    void onInit() override
    {
        if (timeline && timeline->getAnimationCount() > 0)
            playUiAnimation(timeline->getAnimationName(0), true);
    }
};

} // namespace

static NewGuideManager& manager() { return *NewGuideManager::sharedNewGuideManager(); }
static const GameOptions& options() { return *GameOptions::GetInst(); }
static engine::Size windowSize() { return engine::Director::getInstance()->getWindowSize(); }
// The fog is drawn this many times smaller than the window and its sprite is enlarged by the same
// factor. The lower bound of 1 keeps the divisions in loadCSB and refreshFog from dividing by
// zero. Fractions are cut: 2.7 gives 2.
static int fogScale() { return static_cast<int>(std::clamp(options().newGuideFogScale, 1.0f, 10'000.0f)); }

static engine::Vec2 worldMiddleOf(const engine::Node* node)
{
    return node->toWorldSpace({ node->getContentSize().width / 2, node->getContentSize().height / 2 });
}

static bool isNear(engine::Vec2 litPlace, const engine::Node* target)
{
    return litPlace.distance(worldMiddleOf(target)) < kLitReach;
}

UiNewBibleLayout::UiNewBibleLayout() = default;

// 0 is also what getShowStyle returns without a step. The call takes the layer off the message bus
// before it dies.
UiNewBibleLayout::~UiNewBibleLayout() { listenFor(0); }

UiNewBibleLayout* UiNewBibleLayout::create() { return engine::make<UiNewBibleLayout>(); }

bool UiNewBibleLayout::init()
{
    if (!Layout::init())
        return false;
    setContentSize(windowSize());
    setAnchorPoint({});
    // The step's layout and the fog are children, so they fade in together with this layer.
    setCascadeOpacityEnabled(true);
    setClickCallback([this](auto*) { onShadeTapped(); });
    setTouchCallback([this](engine::Widget*, engine::TouchPhase phase) {
        if (phase == engine::TouchPhase::Began && tapCounter)
            tapCounter->increaseTap();
    });
    // The fog is drawn at run time and not loaded from a file, so a recreated renderer calls for
    // drawing it again.
    engine::Director::getInstance()->getEventDispatcher()->addListener(
        engine::CustomListener::create(engine::kRendererRecreatedEvent, [this](void*) { refreshFog(); }), this);
    return true;
}

const GuideConfig* UiNewBibleLayout::getNewGuideConfig() const { return guide::findStep(groupId, frameId); }

int UiNewBibleLayout::getShowStyle() const
{
    const GuideConfig* row = getNewGuideConfig();
    return row ? row->showStyle : 0;
}

template <class T> T* UiNewBibleLayout::findInStep(std::string_view name) const
{
    return stepLayout ? stepLayout->find<T>(name) : nullptr;
}

// --- A step

void UiNewBibleLayout::setNewGuideID(int group, int frame)
{
    // Cancels a delay still pending from the step before; otherwise startAfterDelay would run
    // early for the new step.
    stopAllActions();
    ready = false;
    groupId = group;
    frameId = frame;
    // Undoes what setClickPosition does for a talk that points at something, where touches are let
    // through.
    if (group > 0 && frame > 0)
        setSwallowTouches(true);
    // Comes before the check of the row, so that a step without one still drops the subscriptions
    // of the step before.
    listenFor(getShowStyle());
    const GuideConfig* row = getNewGuideConfig();
    if (!row)
        return;
    loadCSB(row->ui);
    dress(*row);
    // Opaque at once only with neither delay nor trigger style. With a delay of 2 the layer stays
    // transparent for two seconds, starts, and then fades in within 0.1 seconds.
    setOpacity(row->delay <= 0 && row->triggerStyle < 1 ? 255 : 0);
    if (row->delay > 0) {
        runAction(engine::sequence(
            engine::delay(row->delay), engine::call([this] { startAfterDelay(); }), engine::fadeIn(kFadeSeconds)));
        return;
    }
    start();
    if (row->triggerStyle >= 1)
        runAction(engine::fadeIn(kFadeSeconds));
}

// Replaces the earlier subscriptions, so that events of a former step cannot end this one. Tap
// steps hear clicks as the widget observer, drag and skill steps hear the bus, and a talk ends
// through the layer's own click callback.
void UiNewBibleLayout::listenFor(int showStyle)
{
    MessageCenter& bus = *MessageCenter::sharedMessageCenter();
    bus.removeAllObservers(this);
    engine::setWidgetObserver(showStyle == kShowTap || showStyle == kShowUsableButton ? this : nullptr);
    if (showStyle == kShowDrag || showStyle == kShowDeploymentDrag)
        bus.addObserver(this, &UiNewBibleLayout::onDropItem, kDropAccepted);
    if (showStyle == kShowSkill) {
        bus.addObserver(this, &UiNewBibleLayout::onPrevCastSkill, kSkillCardPressed);
        bus.addObserver(this, &UiNewBibleLayout::onCastSkill, kSkillCardReleased);
    }
}

void UiNewBibleLayout::freeCSB()
{
    if (stepLayout)
        stepLayout->removeFromParent();
    // The sprite is a child of this layer and not of stepLayout, so it has to be removed
    // separately.
    if (engine::Node* shade = getChildByTag(kFogTag))
        shade->removeFromParent();
    stepLayout = nullptr;
    tapCounter = nullptr;
    fog = nullptr;
    // With no target left, the next update hides the hand and unschedules itself.
    pointing = {};
}

// An empty path leaves the layer bare: stepLayout, tapCounter and fog stay null, and findInStep,
// refreshFog and the touch callback allow for that.
void UiNewBibleLayout::loadCSB(const std::string& path)
{
    freeCSB();
    if (path.empty())
        return;
    const engine::Size window = windowSize();
    tapCounter = TapCounter::create();
    stepLayout = UiComponent::make<StepLayout>(path);
    stepLayout->setTouchEnabled(false);
    // The layout keeps the configured size and is centred, so a larger window adds equal margins
    // on opposite sides.
    stepLayout->setContentSize({ static_cast<float>(options().Width), static_cast<float>(options().Height) });
    stepLayout->setAnchorPoint({ 0.5f, 0.5f });
    stepLayout->setPosition(window.width / 2, window.height / 2);
    addChild(stepLayout);
    engine::layOut(stepLayout);
    // Whole-number sizes: a window of 1280 by 720 at scale 4 gives a fog of 320 by 180.
    fog = NewGuideBibleFog::create(
        static_cast<int>(window.width) / fogScale(), static_cast<int>(window.height) / fogScale());
    fog->setBlurRadius(options().newGuideFogBlurRadius);
}

void UiNewBibleLayout::dress(const GuideConfig& row)
{
    // The replacement must answer to the same name, because start looks for a RichTextEx called
    // txt_talk.
    if (RichTextEx* talk
        = row.talk.empty() ? nullptr : replaceTextWithRich(findInStep<engine::Text>("txt_talk"), false)) {
        talk->setMultiLineMode(true);
        talk->setWrapMode(RichTextEx::Wrap::PerWord);
        talk->setVerticalSpace(8);
    }
    // A position of zero means that the head stays where the layout has it.
    if (auto* head = row.headPosition != engine::Vec2 {} ? findInStep<engine::ImageView>("img_head") : nullptr) {
        head->setAnchorPoint({});
        head->setPosition(row.headPosition);
    }
}

void UiNewBibleLayout::startAfterDelay()
{
    const GuideConfig* row = getNewGuideConfig();
    if (!row)
        return;
    manager().playGuideVoide(row->voice);
    // The focus may not have been set during the delay, so the manager is asked for it. If the
    // button turns out to be unusable, the step is reported as done without starting, so the
    // player is not left waiting for a tap that cannot come.
    if (row->showStyle == kShowUsableButton) {
        if (!focus)
            setFocusNode(manager().getFocusNode(groupId, frameId));
        if (NewGuideManager::isUnusableButton(focus))
            return callCopy(onDone);
    }
    start();
}

// Both callers have checked that the step has a row, hence no null check here. The hand is placed
// again because loadCSB has cleared the pointing, even if the focus was set earlier.
void UiNewBibleLayout::start()
{
    ready = true;
    setClickPosition();
    if (const std::string& talk = getNewGuideConfig()->talk; !talk.empty())
        HelperUtils::doRichTalkAction(findInStep<RichTextEx>("txt_talk"), talk);
}

// --- The hand

void UiNewBibleLayout::setFocusNode(engine::Widget* widget)
{
    // Setting the same widget again changes nothing, so a running drag of the hand does not begin
    // anew.
    if (widget == getFocusNode())
        return;
    focus = widget;
    if (widget)
        setClickPosition();
}

// Chooses the target by show style, then by focus. When nothing fits, as when the deployment panel
// is closed or one of its items is not found, the pointing stays empty and placeHand hides the
// hand.
void UiNewBibleLayout::setClickPosition()
{
    const GuideConfig* row = getNewGuideConfig();
    pointing = {};
    if (!row)
        return;
    if (row->showStyle == kShowDrag) {
        if (engine::Node* accepter = UiDragManager::getInstance()->getFocusAccepter())
            pointing = { .target = focus.get(), .drop = accepter };
    } else if (row->showStyle == kShowDeploymentDrag) {
        const auto* deployment = findOpenPanel<UiBattleBeforeDeployPanel>();
        // The first number is a hero type and the second the index of an item: 7 and 3 drag from
        // the item of hero type 7 to the item at index 3.
        const auto [heroType, place, third, fourth] = guide::numbersOf(row->drop);
        const auto* from = deployment ? deployment->getItemByHeroType(heroType) : nullptr;
        if (const auto* to = from ? deployment->getItemByIndex(place) : nullptr)
            pointing = { .target = from->getBoundNode(), .drop = to->getBoundNode() };
    } else if (focus) {
        pointing = { .target = focus.get(), .skew = static_cast<float>(row->focusSkew) };
    } else if (row->showStyle == kShowTalk && row->focusKind != kFocusOnCity) {
        // A talk that only points: the tap that ends it reaches what it points at.
        pointing.target = manager().getFocusNode(groupId, frameId);
        if (pointing.target)
            setSwallowTouches(false);
    }
    placeHand();
}

// A missing node counts as the zero point. Without a drop, followTargets therefore compares zero
// with zero and sees no movement there.
std::array<engine::Vec2, 2> UiNewBibleLayout::findPlaces() const
{
    const auto placeOf = [](const engine::Node* node) { return node ? worldMiddleOf(node) : engine::Vec2(); };
    return { placeOf(pointing.target), placeOf(pointing.drop) };
}

void UiNewBibleLayout::placeHand()
{
    auto* hand = findInStep<engine::Node>("node_click");
    if (!hand)
        return;
    // Ends the drag towards the old places before a new one is set up.
    hand->stopAllActions();
    hand->setVisible(pointing.target != nullptr);
    if (!pointing.target)
        return;
    // Starts the following of the target; update ends it once the target is gone.
    scheduleUpdate();
    pointing.places = findPlaces();
    const auto here = [this](engine::Vec2 place) { return stepLayout->toNodeSpace(place); };
    const engine::Vec2 from = here(pointing.places[0]);
    hand->setPosition(from + engine::Vec2 { pointing.skew, 0 });
    // One round jumps back to the start, glides for 1.4 seconds and rests for one. Skew has no
    // part in it, since setClickPosition sets it only for a pointing without a drop.
    if (pointing.drop)
        hand->runAction(engine::repeatForever(engine::sequence(engine::place(from),
            engine::ease(engine::Ease::SineInOut, engine::moveTo(1.4f, here(pointing.places[1]))), engine::delay(1))));
}

/// The city may glide to the target, a list scroll and a window open, all of them slowly.
void UiNewBibleLayout::update(float)
{
    if (!pointing.target) { // it went with its panel
        placeHand();
        return unscheduleUpdate();
    }
    engine::Director::getInstance()->requestLayout( // when all has moved in this frame
        this, [](engine::Node* layer) { static_cast<UiNewBibleLayout*>(layer)->followTargets(); });
}

void UiNewBibleLayout::followTargets()
{
    // This runs later than update, so the target may have gone in between.
    if (!pointing.target)
        return;
    const auto [place, dropPlace] = findPlaces();
    // Compared with the places at which the hand was last put, not with those of the last frame,
    // so slow drift adds up: at 0.4 a frame the hand follows on the third frame, when 1.2 exceeds
    // 1.
    const bool isMoving
        = place.distance(pointing.places[0]) > kStill || dropPlace.distance(pointing.places[1]) > kStill;
    if (isMoving)
        placeHand();
    engine::Node* shade = getChildByTag(kFogTag);
    // A fog that was never shown or has faded out is not worth redrawing; onShadeTapped brings it
    // up to date when needed.
    if (!shade || !focus || shade->getOpacity() == 0)
        return;
    if (!isMoving && !isNear(litPlace, focus)) // a new light is dear: it comes when the target stands
        refreshFog();
    // Hides the hole while it lights the wrong place. Once the target stands, refreshFog moves
    // litPlace and the fog returns in the same pass.
    shade->setVisible(isNear(litPlace, focus));
}

// --- Touches

bool UiNewBibleLayout::hitTest(engine::Vec2 worldPoint) const
{
    // A miss here lets the touch fall through to the target. That holds only for its inner share
    // and only once the step is ready; during the delay the target is covered like all else.
    return !(focus && ready && focus->hitTestWithScale(worldPoint, kTouchableShare)) && Layout::hitTest(worldPoint);
}

/// Null for what stands in the city or on the map.
static const engine::Node* panelOf(const engine::Node* node)
{
    while (node && !dynamic_cast<const UiTemplate*>(node))
        node = node->getParent();
    return node;
}

// Without a focus any other widget counts as the target. With one, a click counts on a part of it
// or on a widget that holds it, and elsewhere in its panel only if the touch ended on the target's
// inner share.
void UiNewBibleLayout::onWidgetClicked(engine::Widget* widget)
{
    // Above this layer lie unseen touch areas, such as that of the banners, which hear every tap. But in the target's
    // own panel an area over it may hear the tap in its place.
    const bool isTarget = !focus || widget->isInside(focus) || focus->isInside(widget)
        || (widget->isInside(panelOf(focus))
            && focus->hitTestWithScale(widget->getTouchEndPosition(), kTouchableShare));
    // The message box and the connection panel can open in the middle of a step, and a tap on
    // their buttons must not end it.
    const bool isHeard = isVisible() && widget != this && isTarget && !isPanelOpen(kUiMessageBoxPanel)
        && !isPanelOpen(kUiLoseConnectPanel);
    if (isHeard && ready && (getShowStyle() == kShowTap || getShowStyle() == kShowUsableButton))
        callCopy(onDone);
}

void UiNewBibleLayout::onDropItem()
{
    if (ready)
        callCopy(onDone);
}

void UiNewBibleLayout::onSkillCard(int heroType, int phase)
{
    const GuideConfig* row = getNewGuideConfig();
    if (!row)
        return;
    // Only the last two numbers matter here. 0 and 2 accept the release of any hero's card; 12 and
    // 1 accept only the press of the card of hero 12.
    const auto [chapter, stage, awaitedHero, awaitedPhase] = guide::numbersOf(row->condition);
    if (awaitedPhase == phase && (awaitedHero == 0 || awaitedHero == heroType))
        callCopy(onDone);
}

// Ends a talk. In other steps the tap missed the target, so the fog shows where to tap: full for
// one second, then gone in half a second.
void UiNewBibleLayout::onShadeTapped()
{
    if (getShowStyle() == kShowTalk && onDone && ready)
        return callCopy(onDone);
    if (!getChildByTag(kFogTag) || (focus && !isNear(litPlace, focus)))
        refreshFog();
    if (engine::Node* shade = getChildByTag(kFogTag)) {
        // A second tap during the fade starts the full second again.
        shade->stopAllActions();
        shade->setOpacity(255);
        shade->runAction(engine::sequence(engine::delay(1), engine::fadeOut(0.5f)));
    }
}

void UiNewBibleLayout::refreshFog()
{
    static constexpr float kCornerAngle = 0.6981317f; // nine of them
    if (!fog || !focus)
        return;
    const engine::Size size = focus->getContentSize();
    // Half the longer side, held between the limits: a target of 300 by 90 gives 150, cut to 120,
    // and one of 60 by 60 gives 30, raised to 80.
    const int hole = getShowStyle() == kShowTap
        ? kTapHole
        : std::clamp(static_cast<int>(std::max(size.width, size.height) / 2), kSmallestHole, kLargestHole);
    // From here on lengths are in the fog's own small pixels: a hole of 120 at scale 8 has radius
    // 15. litPlace stays in world space for isNear.
    const int scale = fogScale(), radius = hole / scale;
    litPlace = worldMiddleOf(focus);
    const engine::Vec2 middle = litPlace * (1.0f / static_cast<float>(scale));
    std::vector<engine::Vec2> polygon;
    for (int corner = 0; corner < 9; ++corner) {
        const float angle = kCornerAngle * static_cast<float>(corner);
        const engine::Vec2 point
            = middle + engine::Vec2 { std::cos(angle), std::sin(angle) } * static_cast<float>(radius);
        polygon.push_back({ std::trunc(point.x), std::trunc(point.y) });
    }
    fog->clear();
    // The mask needs a cleared fog, and the blur has to follow it to soften the edge of the hole.
    fog->setMask(polygon);
    fog->blur();
    fog->flush();
    engine::Sprite* shade = fog->getSprite();
    if (!shade)
        return;
    shade->setScale(static_cast<float>(scale));
    // The sprite is added once per loaded step; later calls only redraw it and leave its opacity
    // alone.
    if (shade->getParent())
        return;
    // Added unseen, until onShadeTapped shows it, and below the step's layout, so that talk and
    // hand stay on top.
    shade->setOpacity(0);
    addChild(shade, -1, kFogTag);
}
