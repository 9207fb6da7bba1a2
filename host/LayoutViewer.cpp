#include "host/LayoutViewer.h"

#include "engine/base/Log.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/scene/Node.h"
#include "engine/widget/Button.h"
#include "engine/widget/Text.h"
#include "host/Sample.h"

#include <filesystem>
#include <set>

using namespace engine;

namespace {

constexpr float kTolerance = 4; // empty rims of glyphs may meet

/// Sheets that the game has loaded by then: the common ones, and those of the panel, which lie beside its layout.
void loadSheets(const std::string& layout)
{
    const std::string pictures = sampleFolder() + "pictures/";
    for (const std::string& folder : { std::string("ui/common"), layout.substr(0, layout.rfind('/')) }) {
        std::error_code error;
        for (const auto& entry : std::filesystem::directory_iterator(pictures + folder, error))
            if (entry.path().extension() == ".plist")
                frames::addSheet(folder + "/" + entry.path().filename().string());
    }
}

class Check {
public:
    explicit Check(std::vector<std::string>& problems)
        : problems(problems)
    {
    }
    void run(Node* node);

private:
    struct Placed {
        std::string name;
        Rect area;
    };
    void checkText(Text& text);
    void checkTitle(const Button& button);
    void checkSiblings(const Node& parent);

    std::vector<std::string>& problems;
    std::vector<Placed> texts;
};

Rect getWorldArea(const Node& node) { return node.getNodeToWorldTransform().apply(Rect { {}, node.getContentSize() }); }

void Check::checkText(Text& text)
{
    if (text.getString().empty())
        return;
    const Size area = text.getTextAreaSize();
    TextStyle free = text.getStyle();
    free.area.height = 0;
    if (area.height > 0 && !free.shrinkToArea && measureText(text.getString(), free).height > area.height + kTolerance)
        problems.push_back(text.getName() + ": the text doesn't fit");
    Rect place = getWorldArea(text);
    const Size window = Director::getInstance()->getWindowSize();
    if (place.minX() < -kTolerance || place.minY() < -kTolerance || place.maxX() > window.width + kTolerance
        || place.maxY() > window.height + kTolerance)
        problems.push_back(text.getName() + ": the text leaves the screen");
    for (const Placed& other : texts) {
        const float width = std::min(place.maxX(), other.area.maxX()) - std::max(place.minX(), other.area.minX());
        const float height = std::min(place.maxY(), other.area.maxY()) - std::max(place.minY(), other.area.minY());
        if (width > kTolerance && height > kTolerance)
            problems.push_back(text.getName() + " lies on " + other.name);
    }
    texts.push_back({ text.getName(), place });
}

void Check::checkTitle(const Button& button)
{
    const Label* title = button.getTitleRenderer();
    if (title && !title->getString().empty() && title->getContentSize().width > button.getContentSize().width)
        problems.push_back(button.getName() + ": the title doesn't fit");
}

void Check::checkSiblings(const Node& parent)
{
    std::set<std::string> names;
    for (const RefPtr<Node>& child : parent.getChildren())
        if (!child->getName().empty() && !names.insert(child->getName()).second)
            problems.push_back(child->getName() + ": a node beside it has the same name");
}

void Check::run(Node* node)
{
    if (!node->isVisible())
        return;
    if (auto* text = dynamic_cast<Text*>(node))
        checkText(*text);
    if (const auto* button = dynamic_cast<Button*>(node))
        checkTitle(*button);
    checkSiblings(*node);
    for (const RefPtr<Node>& child : node->getChildren())
        run(child);
}

} // namespace

std::vector<std::string> showLayout(const LayoutView& view)
{
    std::vector<std::string> problems;
    loadSheets(view.path);
    setLogObserver([&problems](std::string_view line) { problems.emplace_back(line); });
    Node* root = loadLayout(view.path);
    if (root) {
        Timeline* timeline = loadTimeline(view.path);
        root->runAction(timeline);
        timeline->gotoFrameAndPause(view.frame);
        const bool isScreen = root->getContentSize().height >= 700;
        const Size window = Director::getInstance()->getWindowSize();
        if (isScreen)
            root->setContentSize(window);
        else // a cell or a part: in the middle
            root->setPosition(window.width / 2 - (0.5f - root->getAnchorPoint().x) * root->getContentSize().width,
                window.height / 2 - (0.5f - root->getAnchorPoint().y) * root->getContentSize().height);
        Director::getInstance()->getRunningScene()->addChild(root);
        layOut(root);
        if (!view.animation.empty() && !timeline->hasAnimation(view.animation))
            problems.push_back("no animation " + view.animation);
        timeline->play(view.animation, true);
        Check(problems).run(root);
    }
    setLogObserver(nullptr);
    return problems;
}
