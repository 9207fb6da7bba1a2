/*
 * Runs the game's client inside a test, finds widgets by name and plays a finger on them.
 * startGame sets up the sample, the packages, the director and the managers, and endGame takes
 * them down; in between, time passes frame by frame through step and runFrame. Questions about a
 * named widget go through find or screen::findAll. Gestures by name first ask aimAt for a point
 * that the finger reaches, and calls of beforeGesture and afterGesture enclose them, so that a
 * subclass can wait and check. A test's own files come in as small packages.
 */
#include "tests/support/UiTest.h"

#include "Game/Assistance/GuideKinds.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/ApplicationDelegate.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Files.h"
#include "engine/layout/LayoutFile.h"
#include "engine/loop/Director.h"
#include "engine/picture/Image.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "engine/widget/Text.h"
#include "engine/widget/TextInputs.h"
#include "host/Sample.h"
#include "host/Screen.h"
#include "tests/support/Package.h"

#include <cmath>

using namespace engine;

static constexpr double kOpeningSeconds = 0.5; // of a panel
static constexpr int kDragFrames = 12;
static constexpr double kRestSeconds = 0.3; // of a finger that throws nothing
static constexpr int kTips[] = { kUiMessageTipPanel, kUiMessageTipDeployPanel, kUiMessageTipPeeragePanel };

void UiTest::startGame(Size frame)
{
    surface.emplace(static_cast<int>(frame.width), static_cast<int>(frame.height));
    setMissingWidgetObserver([](const std::string& report) { ADD_FAILURE() << report; });
    useSample(folder.path, TimeUtils::currentTime());
    files::setSearchPaths({ files::writablePath() + "res/", "res_release_ad", "res_release_ad/fonts" });
    DBFileSystem::getInstance()->openDB("predata.pkg");
    DBFileSystem::getInstance()->setEnable(true);
    GameOptions::GetInst()->LoadCfg();

    Director* director = Director::getInstance();
    director->setView(View::create("test", frame));
    director->stopDrawing(); // until somebody wants a picture
    ApplicationDelegate::makeView();
    GameManager* game = GameManager::getInstance();
    game->start();
    director->runScene(game->getRootScene());
    FpsHelper::getInstance()->init(game->getRootScene());
    game->loadConfigs();
    PlayerProcessor::sharedPlayerProcessor()->init();
    PlayerProcessor::sharedPlayerProcessor()->attributes.counters[kCounterGuide] = kGuideComplete;
    // One frame runs what the start has set going; forget then drops the tips that came of it.
    step();
    forget();
}

void UiTest::endGame()
{
    setMissingWidgetObserver(nullptr);
    cells.clear();
    FpsHelper::purge();
    GameManager::purgeInstance();
    Director::purgeInstance();
    // Only a test with packages of its own can have loaded layouts that the next one must not
    // meet.
    if (ownPackages > 0)
        purgeLayouts();
    DBFileSystem::getInstance()->close();
    DBFileSystem::getInstance()->setEnable(false);
}

UiTemplate* UiTest::open(int kind)
{
    UiTemplate* panel = UiManager::getInstance()->openUi(kind);
    // An expectation does not end the test, so the caller may still get a null panel.
    EXPECT_TRUE(panel && panel->isOpen()) << "panel " << kind << " does not open";
    step(kOpeningSeconds);
    return panel;
}

Node* UiTest::addLayout(const std::string& layout)
{
    Node* node = loadLayout(layout);
    node->setPosition(screen::middleOf(screen::windowArea()));
    GameManager::getInstance()->getRootScene()->addChild(node);
    return node;
}

void UiTest::step(double seconds)
{
    // Rounded to whole frames: 0.5 seconds are 30 frames, and 0 seconds are none.
    for (long frames = std::lround(seconds * 60); frames > 0; --frames)
        runFrame(1.0 / 60);
}

void UiTest::runFrame(double seconds)
{
    // Journey overrides this method, so its own work is done for every frame that step counts.
    GameTest::step(seconds);
    Director::getInstance()->step(static_cast<float>(seconds));
}

// --- Looking ---

Node* UiTest::find(std::string_view path) const
{
    const std::vector<Node*> found = screen::findAll(path);
    if (!found.empty())
        return found.front();
    // A missing widget fails the test here. Callers can therefore go on with a default value, and
    // a question such as isShown is no way to ask whether a widget exists.
    ADD_FAILURE() << "no widget " << path;
    return nullptr;
}

std::string UiTest::text(std::string_view name) const
{
    const Node* node = find(name);
    const std::optional<std::string> text = screen::textOf(node);
    // No second failure when the widget itself is missing, as find has reported that.
    EXPECT_TRUE(text || !node) << name << " is no text";
    return text.value_or("");
}

std::string UiTest::picture(std::string_view name) const
{
    const auto* image = find<ImageView>(name);
    return image ? image->getPictureName() : std::string();
}

bool UiTest::isShown(std::string_view name) const
{
    const Node* node = find(name);
    return node && node->isVisibleInTree();
}

bool UiTest::isEnabled(std::string_view name) const
{
    const auto* widget = find<Widget>(name);
    return widget && widget->isEnabled();
}

float UiTest::percent(std::string_view name) const
{
    const auto* bar = find<engine::LoadingBar>(name);
    EXPECT_TRUE(bar) << name << " is no bar";
    return bar ? bar->getPercent() : 0;
}

bool UiTest::isGray(std::string_view name) const
{
    const auto* image = find<engine::ImageView>(name);
    EXPECT_TRUE(image) << name << " is no image";
    const auto* drawn = image ? dynamic_cast<engine::Drawable*>(image->getDrawnPart()) : nullptr;
    return drawn && drawn->getProgram() == engine::programs::get(engine::programs::kGrey);
}

std::string UiTest::shownOf(std::initializer_list<const char*> names) const
{
    std::string shown;
    // With the second of a, b and c hidden, the result is "a c".
    for (const char* name : names)
        if (isShown(name))
            shown += (shown.empty() ? "" : " ") + std::string(name);
    return shown;
}

int UiTest::rowCount(std::string_view name) const
{
    const auto* list = find<ListView>(name);
    EXPECT_TRUE(list) << name << " is no list";
    return list ? list->getItemCount() : 0;
}

std::string UiTest::row(std::string_view list, int index, std::string_view name)
{
    // row("list_mails", 0) gives "list_mails,#0", and with the name btn_get it gives
    // "list_mails,#0,btn_get".
    return std::string(list) + ",#" + std::to_string(index) + (name.empty() ? "" : ",") + std::string(name);
}

int UiTest::countShown(std::string_view name) const
{
    // Goes past find, so that no widget at all counts as 0 and is no failure.
    return static_cast<int>(std::ranges::count_if(screen::findAll(name), &Node::isVisibleInTree));
}

bool UiTest::showsText(std::string_view words) const
{
    return std::ranges::any_of(
        screen::listShown(GameManager::getInstance()->getRootScene()), [words](const screen::Shown& shown) {
            return screen::textOf(shown.node).value_or("").find(words) != std::string::npos;
        });
}

Vec2 UiTest::middleOf(std::string_view name) const
{
    const Node* node = find(name);
    return node ? screen::middleOf(screen::areaOf(node)) : Vec2();
}

std::string UiTest::lastTip() const
{
    std::string tip;
    for (const int kind : kTips) {
        const UiTemplate* panel = UiManager::getInstance()->getUi(kind);
        // An open panel replaces what was found before it; a closed one counts only while there is
        // no text yet. So of two open tips the later in kTips wins.
        if (Node* root = panel->getRootNode(); root && (tip.empty() || panel->isOpen())) // a faded one keeps its text
            tip = screen::textOf(root->findByName("txt_msg")).value_or("");
    }
    return tip;
}

void UiTest::closeTips()
{
    // Panels without a root node have nothing to close.
    for (const int kind : kTips)
        if (UiTemplate* panel = UiManager::getInstance()->getUi(kind); panel->getRootNode()) {
            panel->destroy();
            UiManager::getInstance()->removeOpenedUi(panel);
        }
}

void UiTest::forget()
{
    // Faded tips must go too, or lastTip would still read their text.
    closeTips();
    GameTest::forget();
}

// --- Touching ---

void UiTest::touch(TouchPhase phase, Vec2 point, int finger)
{
    // Points count upwards from the bottom in the scene, but downwards from the top in the view.
    // With a window height of 750 and a scale of 0.5, the point (100, 50) is injected at (50,
    // 350).
    View* view = Director::getInstance()->getView();
    view->injectTouch(
        phase, finger, point.x * view->getScale(), (view->getWindowSize().height - point.y) * view->getScale());
    // Lets the director work with the touch while no time passes; a gesture lasts only as long as
    // its calls of step.
    Director::getInstance()->step(0);
}

void UiTest::touchDown(Vec2 point, int finger) { touch(TouchPhase::Began, point, finger); }
void UiTest::moveTo(Vec2 point, int finger) { touch(TouchPhase::Moved, point, finger); }
void UiTest::up(Vec2 point, int finger) { touch(TouchPhase::Ended, point, finger); }

static screen::Reach reachNode(Node* node)
{
    const RefPtr<Node> area = screen::touchAreaOf(node);
    // Scrolls only when it must: a node that is free stays where it is, and one that is invisible
    // would not be helped by it.
    if (screen::Reach reach = screen::reach(area); reach.obstacle.empty() || !area->isVisibleInTree())
        return reach;
    screen::bringIntoView(area);
    return screen::reach(area);
}

/// The first of that name that a finger gets to, else what is wrong with the first.
static screen::Reach reachName(std::string_view name)
{
    const std::vector<Node*> found = screen::findAll(name);
    // This round moves nothing. Only when no widget of the name is free may the first be brought
    // into view.
    for (Node* node : found)
        if (screen::Reach reach = screen::reach(screen::touchAreaOf(node)); reach.obstacle.empty())
            return reach;
    return found.empty() ? screen::Reach { {}, "is nowhere" } : reachNode(found.front());
}

// More than a question: when none of that name can be touched, asking may scroll the first one
// into view.
bool UiTest::canTap(std::string_view name) const { return reachName(name).obstacle.empty(); }

std::optional<Vec2> UiTest::aimAt(std::string_view name)
{
    beforeGesture([&] { return canTap(name); });
    // Asked again after the wait, since the widget may have moved meanwhile, and the point must be
    // the present one.
    const screen::Reach reach = reachName(name);
    if (reach.obstacle.empty())
        return reach.point;
    ADD_FAILURE() << "the finger misses: " << name << " " << reach.obstacle;
    return std::nullopt;
}

void UiTest::tap(Vec2 point)
{
    // A bare point names no widget, so there is no condition to wait for.
    beforeGesture(nullptr);
    touchDown(point);
    up(point);
    afterGesture("tap");
}

void UiTest::tap(Node* node)
{
    ASSERT_TRUE(node);
    const screen::Reach reach = reachNode(node);
    ASSERT_EQ(reach.obstacle, "") << "the finger misses " << screen::describe(node);
    tap(reach.point);
}

void UiTest::tap(std::string_view name) { hold(name, 0); }

void UiTest::hold(std::string_view name, double seconds)
{
    const std::string what(name); // it may be a widget's text
    if (const std::optional<Vec2> point = aimAt(what)) {
        touchDown(*point);
        // For a tap this is 0 seconds, so no frame passes between down and up.
        step(seconds);
        up(*point);
        afterGesture(what);
    }
}

void UiTest::slide(Vec2 from, Vec2 to)
{
    // Begins without beforeGesture, which the callers have behind them, either directly or through
    // aimAt. Each of the 12 moves follows a step: on a way of 120 the finger advances by 10 each
    // time.
    touchDown(from);
    for (int frame = 1; frame <= kDragFrames; ++frame) {
        step();
        moveTo(from + (to - from) * (static_cast<float>(frame) / kDragFrames));
    }
    // The finger rests before it lifts, so that a list does not glide on past the place where it
    // was let go.
    step(kRestSeconds);
    moveTo(to);
    up(to);
    afterGesture("drag");
}

void UiTest::drag(Vec2 from, Vec2 to)
{
    beforeGesture(nullptr);
    slide(from, to);
}

void UiTest::dragOnto(std::string_view from, std::string_view to)
{
    if (const std::optional<Vec2> point = aimAt(from))
        slide(*point, middleOf(to));
}

void UiTest::drag(std::string_view from, Vec2 way)
{
    if (const std::optional<Vec2> point = aimAt(from))
        slide(*point, *point + way);
}

void UiTest::pinch(Vec2 middle, float factor)
{
    beforeGesture(nullptr);
    // Half the distance between the fingers. Factor 2 takes it from 80 to 160, and factor 0.5 from
    // 240 to 120; the wide start leaves room for drawing together. The middle stays fixed, as both
    // fingers move alike.
    const Vec2 first { factor > 1 ? 80.0f : 240.0f, 0 };
    Vec2 half = first;
    touchDown(middle - half, 0);
    touchDown(middle + half, 1);
    for (int frame = 1; frame <= 2 * kDragFrames; ++frame) {
        step();
        half = first * (1 + (factor - 1) * static_cast<float>(frame) / (2 * kDragFrames));
        moveTo(middle - half, 0);
        moveTo(middle + half, 1);
    }
    step(kRestSeconds);
    up(middle - half, 0);
    up(middle + half, 1);
    afterGesture("pinch");
}

void UiTest::type(std::string_view name, std::string_view text)
{
    const std::optional<Vec2> point = aimAt(name);
    if (!point)
        return;
    // Not by tap, whose afterGesture would come before the text has been typed.
    touchDown(*point);
    up(*point);
    auto* line = dynamic_cast<TextLine*>(getTextInputTarget());
    ASSERT_TRUE(line) << name << " opens no keyboard";
    TextInputTarget& keyboard = *line;
    keyboard.pressTextKey(TextKey::End);
    // Backspace works from the end, hence the End key first. The size in bytes is at least the
    // number of characters, so it suffices as a limit, and it ends the loop even for a line that
    // refuses to shrink.
    for (size_t left = line->getString().size(); left > 0 && !line->getString().empty(); --left)
        keyboard.pressTextKey(TextKey::Backspace);
    keyboard.insertText(text);
    // Puts the keyboard away before the step is checked.
    setTextInputTarget(nullptr);
    afterGesture(std::string(name));
}

void UiTest::pressBack()
{
    constexpr int kBackKey = 6;
    beforeGesture(nullptr);
    for (const bool isPressed : { true, false })
        Director::getInstance()->getView()->injectKey(kBackKey, isPressed);
    Director::getInstance()->step(0);
    afterGesture("back");
}

// --- Files ---

void UiTest::file(const std::string& name, std::string_view content)
{
    // The counter gives each package a file of its own, 1.pkg and then 2.pkg, and tells endGame
    // that there were some.
    const std::string package = folder.path + std::to_string(++ownPackages) + ".pkg";
    files::write(package, makePackage(folder.path, { { name, std::string(content) } }));
    DBFileSystem::getInstance()->openDB(package); // the one opened last is asked first
    // Layouts loaded earlier would otherwise hide a new file of the same name.
    purgeLayouts();
}

void UiTest::table(const std::string& name, std::string_view content)
{
    file("config/" + name, content);
    // The tables were read in startGame, so a new one counts only after a reload.
    ConfigManager::sharedConfigManager()->reload();
}

void UiTest::savePicture(const std::string& path)
{
    Director* director = Director::getInstance();
    // startGame has stopped the drawing, so the first picture starts it again.
    if (!director->getRenderer())
        director->startDrawing();
    director->setPainting(true);
    // Paints the present state without moving time on. Painting is on for this one frame only,
    // which keeps the others cheap.
    director->step(0);
    director->setPainting(false);
    const std::vector<uint8_t> png = encodePng(director->getRenderer()->capture());
    files::write(path, { reinterpret_cast<const char*>(png.data()), png.size() });
}
