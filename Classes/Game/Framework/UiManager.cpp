/*
 * Builds the panels once and from then on opens, closes and destroys them by kind number. A panel
 * that opens goes into openedUis, and a stack panel goes on the stack as well. The stack decides
 * which panel comes back when the top goes; openedUis decides behind which one buildBg() puts the
 * background. clearStack(true) and revertStack() carry the stack over a teardown: the first saves
 * it, the second opens the same kinds again.
 */
#include "Game/Framework/UiManager.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Battle/Battlefield.h"
#include "Game/Framework/BattleStage.h"
#include "Game/Framework/BlurNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/StageMessages.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Manor/Manor.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Overlays/UiNewBibleLayout.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/World/CountryWarMap.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"

#include <algorithm>

static constexpr int kUiLayerZ = 10;
static constexpr int kGuideLayoutZ = 4;
static constexpr int kDimOpacity = 160;
static constexpr int kOrdinaryLayer = 1;

static UiManager* instance = nullptr;

UiManager::UiManager()
    : registry(kUiKindCount)
{
}
UiManager::~UiManager() = default;

UiManager* UiManager::getInstance()
{
    if (!instance)
        instance = new UiManager;
    // Asked for each time, since there may have been no root scene at the first call. Once the
    // layer exists, init() returns at once.
    instance->init();
    return instance;
}

void UiManager::purgeInstance()
{
    if (!instance)
        return;
    // The pointer stays set during destroy(), so a panel that calls getInstance() on its way out
    // gets this manager and not a new one.
    instance->destroy();
    std::exchange(instance, nullptr)->release();
}

void UiManager::init()
{
    engine::Node* root = GameManager::getInstance()->getRootScene();
    if (uiLayer || !root)
        return;
    // Set before the panels are made: a panel that calls getInstance() while it is created would
    // otherwise start this loop again.
    uiLayer = engine::Node::create();
    root->addChild(uiLayer, kUiLayerZ);
    for (int kind = 0; kind < kUiKindCount; ++kind) {
        if (UiTemplate* panel = createUi(kind)) {
            registerUi(kind, panel);
            panel->release(); // the registry keeps it
        }
    }
    if (UiNewBibleLayout* guide = UiNewBibleLayout::create()) {
        guideLayout = guide;
        uiLayer->addChild(guide, kGuideLayoutZ);
        guide->setVisible(false);
    }
}

void UiManager::destroy()
{
    for (int kind = kUiKindCount - 1; kind >= 0; --kind) {
        if (registry[kind])
            registry[kind]->destroy();
    }
    stack.clear();
    savedStack.clear();
    openedUis.clear();
    registry.assign(kUiKindCount, nullptr);
    if (uiLayer)
        uiLayer->removeAllChildren();
}

void UiManager::registerUi(int kind, UiTemplate* panel)
{
    // A kind without a configuration is refused here, so attach() can read the layer of a
    // registered panel without a check.
    if (!panel || !findUiConfig(kind))
        return;
    registry[kind] = panel;
    panel->setKindID(kind);
}

UiTemplate* UiManager::getUi(int kind) const { return findUiConfig(kind) ? registry[kind].get() : nullptr; }

bool UiManager::isUiOpen(int kind) const
{
    const UiTemplate* panel = getUi(kind);
    return panel && panel->isOpen();
}

void UiManager::attach(UiTemplate* panel)
{
    if (!panel->getParent() && uiLayer)
        uiLayer->addChild(panel, findUiConfig(panel->getKindID())->layer);
}

UiTemplate* UiManager::openUi(int kind)
{
    UiTemplate* panel = getUi(kind);
    // A panel that is already open is returned as it is, neither raised nor pushed a second time.
    if (!panel || panel->isOpen())
        return panel;
    attach(panel);
    panel->loadUiTypeConfiguration();
    if (panel->stackUi) {
        // Read before the push, when the top is still the panel about to be covered. That one
        // stays on the stack even if hidden, and popUi() shows it again.
        if (UiTemplate* covered = getTopUiInStack(); covered && covered->hideWhenCovered)
            covered->hide();
        stack.emplace_back(panel);
        post(kPanelPushed);
    }
    panel->open(*findUiConfig(kind));
    post(kPanelOpenedOrClosed);
    if (!panel->getRootNode()) { // its layout is missing, or it closed itself at once
        // It was pushed before open(), so it has to come off again, which also brings back the one
        // it covered. If it is no longer the top, popUi() would close some other panel.
        if (getTopUiInStack() == panel)
            popUi();
        return nullptr;
    }
    std::erase(openedUis, panel); // it may have lain covered, and is on top now
    openedUis.emplace_back(panel);
    if (BlurNode* blur = GameManager::getInstance()->getBlurNode())
        blur->removeBlurNode(panel); // where the one above had put it
    // A transparent panel leaves the background with the panel below that has it.
    if (panel->bgType != kBgTransparent)
        buildBg();
    if (panel->openAniType != kOpenPlain)
        panel->doOpenAnimation();
    if (!panel->delayNewGuide && panel->canTriggerNewGuide())
        NewGuideManager::sharedNewGuideManager()->triggerNewGuide(kGuideOnOpen, kind);
    return panel;
}

void UiManager::closeUi(int kind)
{
    if (isUiOpen(kind))
        registry[kind]->close();
}

UiTemplate* UiManager::popUi()
{
    if (stack.empty())
        return nullptr;
    // Held here because close() may change the stack. Say A and B are stacked and B opens C as it
    // closes: the stack is A, B, C, the search from the top removes B, and C is shown next, not A.
    const engine::RefPtr<UiTemplate> top = stack.back();
    if (top)
        top->close();
    // Closing may have opened another panel over this one.
    if (const auto found = std::ranges::find(stack.rbegin(), stack.rend(), top); found != stack.rend())
        stack.erase(std::next(found).base());
    if (stack.empty()) {
        onUiStackEmpty();
        return nullptr;
    }
    const engine::RefPtr<UiTemplate> next = stack.back();
    if (next) {
        next->show();
        attach(next);
        if (next->isOpen() && std::ranges::find(openedUis, next) == openedUis.end()) { // closed above its old place
            openedUis.push_back(next);
            buildBg();
        }
    }
    // Sent after a pop too, as the top has changed; an emptied stack is announced by
    // kPanelStackEmpty instead.
    post(kPanelPushed);
    return next;
}

void UiManager::onUiStackEmpty() { post(kPanelStackEmpty); }

UiTemplate* UiManager::getTopUiInStack() const { return stack.empty() ? nullptr : stack.back().get(); }

int UiManager::getTopUiKindInStack() const
{
    const UiTemplate* top = getTopUiInStack();
    return top ? top->getKindID() : -1;
}

UiTemplate* UiManager::getStackUi(int index) const
{
    const int count = static_cast<int>(stack.size());
    // With three panels, -1 gives place 2, the top, and -3 gives place 0, the bottom; -4 gives -1
    // and so null.
    const int place = index < 0 ? count + index : index;
    return place >= 0 && place < count ? stack[place].get() : nullptr;
}

bool UiManager::isUiInStack(int kind) const
{
    return std::ranges::any_of(stack, [kind](const auto& panel) { return panel && panel->getKindID() == kind; });
}

UiTemplate* UiManager::getLastOpenedUi() const { return openedUis.empty() ? nullptr : openedUis.back().get(); }

void UiManager::removeLastOpenedUi()
{
    if (openedUis.empty())
        return;
    openedUis.pop_back();
    buildBg();
}

void UiManager::removeOpenedUi(UiTemplate* panel)
{
    if (!panel)
        return;
    std::erase_if(openedUis, [panel](const auto& opened) { return opened.get() == panel; });
    if (panel->bgType != kBgTransparent)
        buildBg();
}

/// Behind the last opened panel that asks for a background. It gets the only one that it has.
void UiManager::buildBg()
{
    const Panels opened = openedUis; // refreshing a panel may open or close others
    // Searched from the top: with a dim A, a picture B and a transparent C opened in that order, C
    // is passed over and B is the owner.
    const auto owner = std::ranges::find_if(
        opened.rbegin(), opened.rend(), [](const auto& panel) { return panel->bgType != kBgTransparent; });
    if (owner == opened.rend())
        return;
    UiTemplate* panel = *owner;
    panel->refresh();
    engine::Node* background = nullptr;
    if (panel->bgType == kBgDim) {
        background = engine::ColorLayer::create({ 0, 0, 0, 255 });
        background->setOpacity(kDimOpacity);
    } else if (panel->bgType == kBgPicture) {
        background = engine::Sprite::create(panel->bgImage);
    } else if (panel->bgType == kBgBlur || panel->bgType == kBgBlurScene) {
        // No node is made for a blur, so background stays null; the effect comes from the
        // BlurNode.
        blurScene(opened, panel);
    }
    panel->setBackground(background);
}

void UiManager::blurScene(const Panels& opened, UiTemplate* owner)
{
    GameManager* game = GameManager::getInstance();
    BlurNode* blur = game->getBlurNode();
    if (!blur)
        return;
    // kBgBlur takes in the stage and the panels below the owner; kBgBlurScene takes the stage
    // alone and hides its main panel.
    const bool withPanels = owner->bgType == kBgBlur;
    const auto hideHud = [this](int kind) {
        if (isUiOpen(kind))
            registry[kind]->setVisible(false);
    };
    if (withPanels)
        blur->clearBlurNode();
    switch (game->getcurrStage()) {
    case kManorStage:
        Manor::getInstance()->setBlur(true);
        if (!withPanels)
            hideHud(kUiMainPanel);
        break;
    case kCountryWarStage:
    case kHegemonyStage:
        CountryWarMap::getInstance()->setBlur(true);
        if (!withPanels)
            hideHud(kUiCountryWarMainPanel);
        break;
    case kBattleStage:
        if (auto* stage = dynamic_cast<BattleStage*>(game->getCurrentStage()); stage && stage->getBattlefield())
            blur->addBlurNode(stage->getBattlefield(), false);
        break;
    default:
        // A stage not named above adds nothing to a scene blur, so it ends before addRef().
        if (!withPanels)
            return;
    }
    if (withPanels) {
        for (const auto& panel : opened) {
            // The list runs from the first opened to the last, so stopping at the owner leaves out
            // the panels above it.
            if (panel == owner)
                break;
            if (panel->bgType == kBgBlurScene)
                hideHud(kUiMainPanel);
            if (panel->bgType != kBgTransparent && panel->isVisible())
                blur->addBlurNode(panel, false);
        }
    }
    blur->addRef();
}

void UiManager::clearStack(bool save)
{
    if (save)
        savedStack.clear();
    while (!stack.empty()) {
        const engine::RefPtr<UiTemplate> top = stack.back();
        if (save && top) {
            // Must come before the registry is destroyed below. A stack of A, B, C is saved as C,
            // B, A, and revertStack() takes from the back, so A is opened first and C ends on top
            // again.
            top->saveRunningData();
            savedStack.push_back(top);
        }
        stack.pop_back();
    }
    // Every registered panel goes, not only those that were stacked.
    for (int kind = kUiKindCount - 1; kind >= 0; --kind) {
        if (registry[kind])
            registry[kind]->destroy();
    }
    openedUis.clear();
    if (BlurNode* blur = GameManager::getInstance()->getBlurNode())
        blur->clearBlurNode();
}

void UiManager::dropKeptLayouts()
{
    for (const auto& panel : registry) {
        // The layout of an open panel is in use and stays.
        if (!panel || !panel->keepOnDestroy || panel->isOpen())
            continue;
        panel->keepOnDestroy = false; // until it is opened again
        panel->destroy();
    }
}

void UiManager::revertStack()
{
    while (!savedStack.empty()) {
        const engine::RefPtr<UiTemplate> saved = savedStack.back();
        // Taken off before openUi(), so a panel that cannot open is skipped and the loop still
        // ends.
        savedStack.pop_back();
        if (!saved)
            continue;
        if (UiTemplate* panel = openUi(saved->getKindID()))
            panel->revertRunningData();
    }
}

void UiManager::closeNormalPanels()
{
    post(kNormalPanelsClosed);
    for (int kind = 0; kind < kUiKindCount; ++kind) {
        // Stack panels are left to the second loop; other panels outside the ordinary layer stay
        // open.
        if (isUiOpen(kind) && findUiConfig(kind)->layer == kOrdinaryLayer && !registry[kind]->stackUi)
            registry[kind]->close();
    }
    while (!stack.empty()) {
        const engine::RefPtr<UiTemplate> top = stack.back();
        // Removed before close(), and not by popUi(), which would show each covered panel just
        // before it is closed as well. A panel pushed during close() is taken by this loop too.
        stack.pop_back();
        if (top)
            top->close();
    }
    post(kPanelStackEmpty);
}

// True means that the press is used up, even if nothing closed: a loading panel or one that
// refuses the press swallows it. False leaves it to the caller.
bool UiManager::handleBackPressed()
{
    if ((guideLayout && guideLayout->isVisible()) || openedUis.empty() || stack.empty())
        return false;
    // Keeps the panel alive while it is closed and dropped from the lists.
    const engine::RefPtr<UiTemplate> last = openedUis.back();
    if (!last)
        return false;
    if (last->isOpen() && last->getKindID() == kUiCircularLoading)
        return true;
    const std::string file = last->getCSBFile();
    const char* visible = last->isVisible() ? "true" : "false";
    if (!last->isOpen()) {
        engine::log("LastOpenedUi: %s is not open, just remove it from all opened uis", file.c_str());
        removeLastOpenedUi();
    } else if (!last->canHandleBackPress()) {
        engine::log("LastOpenedUi: %s cannot handle back press, skip this back press.", file.c_str());
    } else if (last->stackUi) {
        engine::log("Pop lastOpenedUi: %s in UiManager::handleBackPressed, visible: %s", file.c_str(), visible);
        // Only popUi() brings back the panel below; close() alone is for panels outside the stack.
        popUi();
    } else {
        engine::log("Close lastOpenedUi: %s in UiManager::handleBackPressed,  visible: %s", file.c_str(), visible);
        last->close();
    }
    return true;
}

void UiManager::setUiVisible(bool visible)
{
    if (uiLayer)
        uiLayer->setVisible(visible);
}

// The member is held as a plain node, hence the cast; null if no guide was made.
UiNewBibleLayout* UiManager::getNewbieGuidePanel() const { return dynamic_cast<UiNewBibleLayout*>(guideLayout.get()); }

void UiManager::setNewbieGuidePanelVisible(bool visible)
{
    if (guideLayout)
        guideLayout->setVisible(visible);
}
