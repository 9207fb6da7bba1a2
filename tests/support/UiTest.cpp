#include "tests/support/UiTest.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/RichTextEx.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/SqliteWrapper.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Files.h"
#include "engine/layout/LayoutFile.h"
#include "engine/loop/Director.h"
#include "engine/picture/Image.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"
#include "host/Sample.h"

#include <cmath>

using namespace engine;

static constexpr Size kWindow { 1334, 750 };
static constexpr double kOpeningSeconds = 0.5; // of a panel

UiTest::UiTest()
{
    setMissingWidgetObserver([](const std::string& report) { ADD_FAILURE() << report; });
    useSample(folder.path);
    files::setSearchPaths({ files::writablePath() + "res/", "res_release_ad", "res_release_ad/fonts" });
    DBFileSystem::getInstance()->openDB("predata.pkg");
    DBFileSystem::getInstance()->setEnable(true);
    GameOptions::GetInst()->LoadCfg();

    Director* director = Director::getInstance();
    director->setView(View::create("test", kWindow));
    director->stopDrawing(); // until somebody wants a picture
    director->getView()->setDesignResolution(kWindow, ResolutionPolicy::FixedHeight);
    GameManager* game = GameManager::getInstance();
    game->start();
    director->runWithScene(game->getRootScene());
    FpsHelper::getInstance()->init(game->getRootScene());
    game->loadConfigs();
    PlayerProcessor::sharedPlayerProcessor()->init();
    step();
    forget();
}

UiTest::~UiTest()
{
    setMissingWidgetObserver(nullptr);
    cells.clear();
    FpsHelper::purge();
    GameManager::purgeInstance();
    Director::purgeInstance();
    if (ownPackages > 0)
        purgeLayouts();
    DBFileSystem::getInstance()->close();
    DBFileSystem::getInstance()->setEnable(false);
}

UiTemplate* UiTest::open(int kind)
{
    UiTemplate* panel = UiManager::getInstance()->openUi(kind);
    EXPECT_TRUE(panel && panel->isOpen()) << "panel " << kind << " does not open";
    step(kOpeningSeconds);
    return panel;
}

Node* UiTest::addLayout(const std::string& layout)
{
    Node* node = loadLayout(layout);
    node->setPosition(kWindow.width / 2, kWindow.height / 2);
    GameManager::getInstance()->getRootScene()->addChild(node);
    return node;
}

void UiTest::step(double seconds)
{
    for (long frames = std::lround(seconds * 60); frames > 0; --frames) {
        GameTest::step(1.0 / 60);
        Director::getInstance()->step(kFrameInterval);
    }
}

// --- Finding ---

static Node* findBelow(Node* node, std::string_view path)
{
    while (node && !path.empty()) {
        const size_t comma = path.find(',');
        node = node->findByName(path.substr(0, comma));
        path.remove_prefix(comma == path.npos ? path.size() : comma + 1);
    }
    return node;
}

Node* UiTest::find(std::string_view path) const
{
    const auto& panels = UiManager::getInstance()->getOpenedUis();
    for (auto panel = panels.rbegin(); panel != panels.rend(); ++panel)
        if (Node* node = (*panel)->isOpen() ? findBelow((*panel)->getRootNode(), path) : nullptr)
            return node;
    if (Node* node = findBelow(GameManager::getInstance()->getRootScene(), path))
        return node;
    ADD_FAILURE() << "no widget " << path;
    return nullptr;
}

std::string UiTest::text(std::string_view name) const
{
    Node* node = find(name);
    if (const auto* text = dynamic_cast<Text*>(node))
        return text->getString();
    if (const auto* text = dynamic_cast<BitmapText*>(node))
        return text->getString();
    if (const auto* text = dynamic_cast<DigitText*>(node))
        return text->getString();
    if (const auto* text = dynamic_cast<RichTextEx*>(node))
        return text->getRealText();
    ADD_FAILURE() << name << " is no text";
    return {};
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

// --- Touching ---

void UiTest::touch(TouchPhase phase, Vec2 point)
{
    Director::getInstance()->getView()->injectTouch(phase, 0, point.x, kWindow.height - point.y);
    Director::getInstance()->step(0);
}

void UiTest::touchDown(Vec2 point) { touch(TouchPhase::Began, point); }
void UiTest::moveTo(Vec2 point) { touch(TouchPhase::Moved, point); }
void UiTest::up(Vec2 point) { touch(TouchPhase::Ended, point); }

void UiTest::tap(Vec2 point)
{
    touchDown(point);
    up(point);
}

void UiTest::tap(const Node* node)
{
    const Size size = node->getContentSize();
    tap(node->convertToWorldSpace({ size.width / 2, size.height / 2 }));
}

void UiTest::tap(std::string_view name)
{
    if (const Node* node = find(name))
        tap(node);
}

// --- Files ---

void UiTest::file(const std::string& name, std::string_view content)
{
    const std::string package = folder.path + std::to_string(++ownPackages) + ".pkg";
    files::write(package, "");
    SqliteWrapper own;
    own.open(package);
    own.insert(name, content);
    own.close();
    DBFileSystem::getInstance()->openDB(package); // the one opened last is asked first
    purgeLayouts();
}

void UiTest::table(const std::string& name, std::string_view content)
{
    file("config/" + name, content);
    ConfigManager::sharedConfigManager()->reload();
}

void UiTest::savePicture(const std::string& path)
{
    Director* director = Director::getInstance();
    director->startDrawing();
    director->step(0);
    const std::vector<uint8_t> png = encodePng(director->getRenderer()->capture());
    files::write(path, { reinterpret_cast<const char*>(png.data()), png.size() });
}
