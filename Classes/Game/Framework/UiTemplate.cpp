/*
 * Takes a panel through its life: open() configures it and loads the layout, show() reveals it and
 * lets the hooks fill it, and close() either hides it or drops the layout while the object stays
 * usable. A null rootNode means that no layout is loaded, and the methods that need one test it
 * first. Delayed callbacks are actions of the panel node, so hiding or destroying the panel
 * cancels them. The registry at the end maps each kind to the function that creates its panel.
 */
#include "Game/Framework/UiTemplate.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/BlurNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiManager.h"
#include "Game/Manor/Manor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/World/CountryWarMap.h"
#include "engine/action/Action.h"
#include "engine/input/EventDispatcher.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"
#include "engine/widget/Button.h"

#include <array>

static constexpr int kBackgroundZ = -1;

UiTemplate::UiTemplate() = default;

UiTemplate::~UiTemplate() { MessageCenter::sharedMessageCenter()->removeAllObservers(this); }

void UiTemplate::open(const UiConfigPramas& config)
{
    // A panel that is already open is neither configured nor refreshed again.
    if (isOpen())
        return;
    init(config);
    show();
    if (!skipTaskGuide)
        onTriggerTaskGuide();
}

void UiTemplate::init(const UiConfigPramas& config)
{
    newGuideTriggered = false;
    // A layout that outlived the last close is used again. Of the set-up hooks just
    // afterBindMembers() is repeated, so whatever each opening needs belongs there and not in
    // bindMembers().
    if (rootNode) {
        afterBindMembers();
        return;
    }
    csbFile = config.layoutFile;
    plistFile = config.spriteSheet;
    uiZOrder = config.layer;
    // Has to come before createRootNode(), which reads the further sheets and adaptIPhoneX.
    loadUiTypeConfiguration();
    onInit();
    createRootNode();
}

void UiTemplate::onInit() { }

void UiTemplate::createRootNode()
{
    if (rootNode || csbFile.empty())
        return;
    onLoadExternRes();
    // A copy of what is really loaded, since a later configuration may change furtherSheets before
    // the release.
    loadedSheets = furtherSheets;
    for (const char* sheet : loadedSheets)
        ResourceManager::getInstance()->loadImage(sheet, true);
    ResourceManager::getInstance()->loadImage(plistFile, true);
    rootNode = engine::loadLayout(csbFile);
    if (!rootNode) { // logged by the loader
        // Images and external resources are given back here because destroy() returns early when
        // there is no root node.
        unloadSheets();
        onUnLoadExternRes();
        return;
    }
    timeline = engine::loadTimeline(csbFile);
    if (timeline) {
        rootNode->runAction(timeline);
        // Holds the layout at its first frame until an animation is asked for.
        timeline->gotoFrameAndPause(0);
    }
    rootNode->setContentSize(engine::Director::getInstance()->getWindowSize());
    addChild(rootNode);
    engine::layOut(rootNode);
    HelperUtils::tryAdaptUiBg(rootNode);
    if (adaptIPhoneX)
        HelperUtils::tryAdaptIPhoneX(rootNode);
    bindHelpButton();
    // Binding comes before the two hooks below, which may then use the bound members.
    bindMembers();
    afterBindMembers();
    adaptExtUiForIPhoneX();
}

static void openGameBook(int kind, int section)
{
    if (auto* book = UiManager::getInstance()->openUi<UiGameBookPanel>(kUiGameBookPanel))
        book->setUiKind(kind, section);
}

void UiTemplate::bindHelpButton()
{
    static constexpr struct {
        const char* name;
        int section;
    } kHelpButtons[] = { { "btn_help", 0 }, { "btn_help_tips", 100 } };
    for (const auto& [name, section] : kHelpButtons) {
        // The kind is read at the click and not at the binding, so a later setKindID() counts.
        if (auto* button = findWidget<engine::Button>(name))
            bindClick(button, [this, section = section] { openGameBook(kindId, section); });
    }
}

void UiTemplate::setStyle(UiStyle style)
{
    bgType = style.background;
    openAniType = style.open;
    closeAniType = style.close;
    stackUi = style.stack;
    hideWhenCovered = style.hideWhenCovered;
    adaptIPhoneX = style.adaptIPhoneX;
    delayNewGuide = style.delayNewGuide;
    furtherSheets = std::move(style.sheets);
}

engine::Widget* UiTemplate::bindClose(std::string_view name)
{
    return bindClick(name, [this] { closeWithAniamtionIfPosssible(); });
}

void UiTemplate::shiftForNotch(std::string_view name)
{
    // The shift is relative to the present position, so it may be applied once for each loaded
    // layout. createRootNode() calls adaptExtUiForIPhoneX() just so often.
    if (engine::Node* corner = HelperUtils::isIPhoneXAdapter() ? findWidget(name) : nullptr)
        corner->setPositionX(corner->getPositionX() + HelperUtils::getIPhoneXCloseBtnShiftX());
}

void UiTemplate::show(bool)
{
    if (csbFile.empty())
        return;
    // After destroy() the layout is loaded anew from the file names that init() stored.
    if (rootNode)
        rootNode->setVisible(true);
    else
        createRootNode();
    if (!rootNode)
        return;
    setLocalZOrder(uiZOrder + 1); // each assignment puts the panel in front of its equals
    setLocalZOrder(uiZOrder);
    if (swallowTouches)
        setTouchEnabled(true);
    if (background)
        background->setVisible(true);
    isResume = true;
    onShow();
    if (rootNode) // it may have closed itself
        refresh();
}

void UiTemplate::setBackground(engine::Node* node)
{
    if (background)
        background->removeFromParent();
    // Without a layout the node is not kept. With one, it becomes a child of the panel, and
    // dropLayout() removes it along with the rest.
    background = rootNode ? node : nullptr;
    if (!background)
        return;
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    background->setAnchorPoint({ 0.5f, 0.5f });
    background->setPosition(window.width / 2, window.height / 2);
    // A hidden panel keeps its background hidden too, until show() reveals both.
    background->setVisible(isOpen());
    addChild(background, kBackgroundZ);
}

void UiTemplate::hide()
{
    if (swallowTouches)
        setTouchEnabled(false);
    // Drops what performDelay() has queued, such as the close() that is to follow an animation.
    stopAllActions();
    // The subscriptions end with each hiding, so onShow() has to make them again every time.
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    if (rootNode)
        rootNode->setVisible(false);
    if (background)
        background->setVisible(false);
    onHide();
}

void UiTemplate::close()
{
    // destroy() takes the panel out of its parent, and this reference keeps it alive for the lines
    // after that.
    const engine::RefPtr<UiTemplate> alive = this;
    NewGuideManager::sharedNewGuideManager()->onCloseUi(kindId);
    // Done before the post, so that the panel does not receive the message about its own closing.
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    post(kPanelOpenedOrClosed);
    if (destroyOnClose)
        destroy();
    else
        hide();
    UiManager::getInstance()->removeOpenedUi(this);
    // The guides come after the panel has left the list of open ones, so they find the state
    // without it.
    NewGuideManager::sharedNewGuideManager()->triggerNewGuide(kGuideOnClose, kindId);
    onTriggerTaskGuide();
}

void UiTemplate::destroy()
{
    // With keepOnDestroy set and destroyOnClose unset, even destroy() leaves the layout loaded and
    // just hides it.
    if (keepOnDestroy && !destroyOnClose) {
        hide();
        return;
    }
    undoBackground();
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    stopAllActions();
    if (!rootNode)
        return;
    // onClose() may still use the widgets, and the touch listener is attached to rootNode, so both
    // steps precede dropLayout().
    onClose();
    setTouchEnabled(false);
    dropLayout();
    unloadSheets();
    removeFromParent();
    onUnLoadExternRes();
}

void UiTemplate::unloadSheets()
{
    ResourceManager::getInstance()->unLoadImage(plistFile);
    // The list is emptied as it is read, so no further sheet is released twice.
    for (const char* sheet : std::exchange(loadedSheets, {}))
        ResourceManager::getInstance()->unLoadImage(sheet);
}

void UiTemplate::onBound(void* pointer, void (*clear)(void*))
{
    // Only a pointer that lies inside the panel object itself is noted; a local variable would be
    // gone when the time comes to clear it. std::less orders pointers into different objects
    // reliably, which the plain < operator does not promise.
    const bool isMember = !std::less<const void*>()(pointer, ownBytes.data())
        && std::less<const void*>()(pointer, ownBytes.data() + ownBytes.size());
    if (isMember && std::ranges::find(boundMembers, pointer, &BoundMember::pointer) == boundMembers.end())
        boundMembers.push_back({ pointer, clear });
}

/// Lives to the end of the frame, since one of its own widgets may have closed the panel just now.
class UiTemplate::ClosedLayout : public engine::Ref {
public:
    ClosedLayout(UiTemplate* owner, std::vector<engine::RefPtr<engine::Ref>> objects)
        : panel(owner)
        , remains(std::move(objects))
    {
    }
    ~ClosedLayout() override
    {
        // If a new layout has been loaded in the same frame, the members already point to its
        // widgets and must not be cleared.
        if (!panel || panel->rootNode) // loaded again meanwhile
            return;
        for (const BoundMember& member : std::exchange(panel->boundMembers, {}))
            member.clear(member.pointer);
    }

private:
    // Weak, since the panel may be deleted before this object is released.
    engine::WeakPtr<UiTemplate> panel;
    // Released after the destructor's body, so the members are cleared before these references go.
    std::vector<engine::RefPtr<engine::Ref>> remains;
};

/// Whether the object is a row or a part of this layout, however deep, and be it idle in the pool of a list.
static bool belongsTo(const engine::Node* layout, const engine::Ref* object)
{
    const auto* part = dynamic_cast<const UiBindComponent*>(object);
    const engine::Node* node = part ? part->getBoundNode() : dynamic_cast<const UiComponent*>(object);
    while (node && node != layout) {
        // An idle row has no parent, so the climb goes on from its home. Any other node without a
        // parent ends the climb at null, which means that it does not belong.
        const auto* idleRow = node->getParent() ? nullptr : dynamic_cast<const UiComponent*>(node);
        node = idleRow ? idleRow->getHome() : node->getParent();
    }
    return node;
}

void UiTemplate::dropLayout()
{
    auto remains = takeKept();
    // The old layout lives on until the end of the frame, and without this its rows and parts
    // could still answer messages in that time.
    MessageCenter::sharedMessageCenter()->removeObserversIf([&](const engine::Ref* target) {
        return target == this || belongsTo(rootNode, target)
            || std::ranges::find(remains, target, &engine::RefPtr<engine::Ref>::get) != remains.end();
    });
    removeAllChildren();
    // Taken over before rootNode is reset; otherwise a widget could be destroyed while its own
    // click handler is running.
    remains.emplace_back(rootNode);
    (new ClosedLayout(this, std::move(remains)))->autorelease();
    // Reset at once, so isOpen() is false from here on and a show() in the same frame loads a
    // fresh layout.
    rootNode = nullptr;
    background = nullptr;
    timeline = nullptr;
}

void UiTemplate::undoBackground()
{
    // Both blurring backgrounds clear the blur node; the rest of the method concerns kBgBlurScene
    // alone, which has also blurred the map and hidden the main panel.
    if (bgType != kBgBlur && bgType != kBgBlurScene)
        return;
    GameManager* game = GameManager::getInstance();
    if (BlurNode* blur = game->getBlurNode())
        blur->clearBlurNode();
    if (bgType != kBgBlurScene)
        return;

    UiManager* panels = UiManager::getInstance();
    Manor::getInstance()->setBlur(false);
    const int stage = game->getcurrStage();
    if (stage == kManorStage) {
        UiTemplate* hud = panels->getUi(kUiMainPanel);
        // The main panel stays hidden while another stacked panel is still open.
        if (hud && hud->isOpen() && panels->isUiStackEmpty())
            hud->setVisible(true);
    } else if (stage == kCountryWarStage || stage == kHegemonyStage) {
        CountryWarMap::getInstance()->setBlur(false);
        if (UiTemplate* hud = panels->getUi(kUiCountryWarMainPanel))
            hud->setVisible(true);
    }
}

void UiTemplate::closeWithAniamtionIfPosssible()
{
    if (!rootNode)
        return;
    // doCloseAnimation() makes the same choice between popUi() and close() once it is through.
    if (closeAniType != kClosePlain)
        doCloseAnimation();
    else if (stackUi)
        UiManager::getInstance()->popUi();
    else
        close();
}

bool UiTemplate::isOpen() const { return rootNode && rootNode->isVisible(); }

void UiTemplate::setTouchEnabled(bool enabled)
{
    auto* dispatcher = engine::Director::getInstance()->getEventDispatcher();
    // The listener is attached to the layout and so needs one. The test of touchListener keeps a
    // repeated call from adding a second.
    if (enabled && rootNode && !touchListener) {
        touchListener = engine::TouchListener::create();
        touchListener->swallowTouches = true;
        // Every touch is claimed and then ignored, which keeps it from whatever lies below.
        touchListener->onBegan = [](engine::Touch*) { return true; };
        dispatcher->addListener(touchListener, rootNode);
    } else if (!enabled && touchListener) {
        dispatcher->removeListener(touchListener);
        touchListener = nullptr;
    }
}

static bool areAnimationsEnabled() { return GameOptions::GetInst()->enableUiAnimtion != 0; }

void UiTemplate::doOpenAnimation()
{
    static constexpr float kPopScale = 0.6f;
    static constexpr float kPopSeconds = 0.2f;
    if (!areAnimationsEnabled() || !rootNode)
        return;
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    if (openAniType == kOpenPop) {
        // Centres the shrunken layout: in a window of 1000 by 500 it measures 600 by 300 and
        // starts at 200, 100. The move to 0, 0 runs together with the growth and so keeps it
        // centred.
        rootNode->setPosition(window.width * (1 - kPopScale) / 2, window.height * (1 - kPopScale) / 2);
        rootNode->setScale(kPopScale);
        rootNode->runAction(engine::ease(engine::Ease::BackOut,
            engine::parallel(engine::moveTo(kPopSeconds, {}), engine::scaleTo(kPopSeconds, 1.0f))));
    } else if (openAniType == kOpenFromTop) {
        slideIn({ 0, window.height });
    } else if (openAniType == kOpenFromLeft) {
        slideIn({ -window.width, 0 });
    }
}

void UiTemplate::slideIn(engine::Vec2 offset)
{
    // The present position becomes the goal, so the layout must be at rest when the slide starts.
    const engine::Vec2 place = rootNode->getPosition();
    rootNode->setCascadeOpacityEnabled(true);
    rootNode->setPosition(place + offset);
    rootNode->runAction(engine::ease(engine::Ease::CubicOut, engine::moveTo(0.4f, place)));
}

void UiTemplate::doCloseAnimation()
{
    const auto finish = [this] {
        if (stackUi)
            UiManager::getInstance()->popUi();
        else
            close();
    };
    // In these cases the panel closes within this call; otherwise it closes when the actions below
    // have run.
    if (!rootNode || !areAnimationsEnabled() || closeAniType == kCloseAtOnce) {
        finish();
        return;
    }
    // One row for each UiCloseAnimation, in the order of the enum. kCloseLeft is 4 and finds -1.5,
    // 0 and 0.3: one and a half window widths to the left in 0.3 seconds.
    static constexpr struct {
        float width, height, seconds; // in windows
    } kMoves[] = { { 0, 0, 0.2f }, { 0, 0, 0 }, { 0, 1, 0.4f }, { 0, -1, 0.4f }, { -1.5f, 0, 0.3f }, { 1, 0, 0.3f } };
    const bool moves = closeAniType >= kCloseUp && closeAniType <= kCloseRight;
    // A kind that does not move uses the first row, a wait of 0.2 seconds in place.
    const auto& [width, height, seconds] = kMoves[moves ? closeAniType : kClosePlain];
    if (moves) {
        const engine::Size window = engine::Director::getInstance()->getWindowSize();
        const engine::Vec2 target
            = rootNode->getPosition() + engine::Vec2 { width * window.width, height * window.height };
        rootNode->setCascadeOpacityEnabled(true);
        rootNode->runAction(engine::ease(engine::Ease::CubicIn, engine::moveTo(seconds, target)));
    }
    // The delay is as long as the move beside it, so finish() comes when the layout has arrived.
    rootNode->runAction(engine::sequence(engine::delay(seconds), engine::call(finish)));
}

void UiTemplate::performDelay(float seconds, std::function<void()> callback, int tag)
{
    engine::Action* later = engine::sequence(engine::delay(seconds), engine::call(std::move(callback)));
    later->setTag(tag);
    // Run by the panel node and not by rootNode, so that stopAllActions() in hide() and destroy()
    // reaches it.
    runAction(later);
}

void UiTemplate::playUiAnimation(const std::string& name, bool loop)
{
    if (timeline)
        timeline->play(name, loop);
}

void UiTemplate::playUiAnimationOnceThenLoop(const std::string& first, const std::string& second)
{
    playUiAnimationWithCallBack(first, [this, second] { playUiAnimation(second, true); });
}

void UiTemplate::playUiAnimationThenClose(const std::string& name)
{
    playUiAnimationWithCallBack(name, [this] { close(); });
}

void UiTemplate::playUiAnimationWithCallBack(const std::string& name, std::function<void()> callback)
{
    if (!timeline)
        return;
    timeline->play(name, false);
    // A timer of the animation's length stands in for a signal from the timeline, which is why
    // hiding the panel also cancels the callback.
    performDelay(HelperUtils::getTimelineAnimationDuration(name, timeline), std::move(callback));
}

void UiTemplate::gotoFrameAndPause(int frame)
{
    if (timeline)
        timeline->gotoFrameAndPause(frame);
}

void UiTemplate::onTriggerTaskGuide()
{
    if (bgType != kBgTransparent)
        TaskGuideManager::getInstance()->tryContinueStep(0.1f);
}

bool UiTemplate::triggerNewGuide()
{
    // A refusal by canTriggerNewGuide() leaves the flag unset, so the panel may try again later.
    // After a successful pass further calls do nothing until init() resets the flag.
    if (!delayNewGuide || newGuideTriggered || !canTriggerNewGuide())
        return false;
    newGuideTriggered = true;
    return NewGuideManager::sharedNewGuideManager()->triggerNewGuide(kGuideOnOpen, kindId);
}

static std::vector<UiRegistration::Create>& registry()
{
    // Static inside the function, so that it exists before the first registration, whatever the
    // order in which the source files set up their global objects.
    static std::vector<UiRegistration::Create> classes(kUiKindCount);
    return classes;
}

// at() throws for a kind outside the table, a negative one included, since it turns into a huge
// size_t. A second registration of a kind replaces the first.
UiRegistration::UiRegistration(int kind, Create create) { registry().at(static_cast<size_t>(kind)) = create; }

UiTemplate* createUi(int kind)
{
    const UiRegistration::Create create = registry().at(static_cast<size_t>(kind));
    return create ? create() : nullptr;
}
