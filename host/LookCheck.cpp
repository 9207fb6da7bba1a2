#include "host/LookCheck.h"

#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "engine/loop/Director.h"
#include "engine/text/TextLayout.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/RichText.h"
#include "engine/widget/Text.h"
#include "engine/widget/TextInputs.h"
#include "host/Screen.h"

#include <algorithm>
#include <map>

using namespace engine;
using screen::Shown;

namespace look {

namespace {

    constexpr float kTolerance = 4; // empty rims of glyphs and pictures may meet
    constexpr float kSmallestFont = 10; // that a shrunk text may have

    bool isLarge(const Rect& area) { return area.size.width > kTolerance && area.size.height > kTolerance; }

    bool holds(const Rect& outer, const Rect& inner)
    {
        return inner.minX() >= outer.minX() - kTolerance && inner.maxX() <= outer.maxX() + kTolerance
            && inner.minY() >= outer.minY() - kTolerance && inner.maxY() <= outer.maxY() + kTolerance;
    }

    /// "%d", "%02d", "%.1f" or "%s", but not "5%" nor "5% sure".
    bool hasConversion(std::string_view text)
    {
        for (size_t at = text.find('%'); at != text.npos; at = text.find('%', at + 1)) {
            const size_t end = text.find_first_not_of("0123456789.l", at + 1);
            if (end != text.npos && std::string_view("dsfu").find(text[end]) != text.npos)
                return true;
        }
        return false;
    }

    /// The letters themselves, in the label's own space: a text's area is often much larger.
    Rect inkOf(const Label& label)
    {
        const TextLayout& layout = label.getLayout();
        if (layout.lines.empty())
            return {};
        float left = layout.size.width, right = 0;
        for (const TextLayout::Line& line : layout.lines) {
            left = std::min(left, line.left);
            right = std::max(right, line.left + line.width);
        }
        const float top = layout.lines.front().baseline + layout.fontSize * 0.75f;
        const float bottom = layout.lines.back().baseline - layout.fontSize * 0.1f;
        return { left, bottom, right - left, top - bottom };
    }

    const Label* labelOf(const Node* node)
    {
        if (const auto* text = dynamic_cast<const Text*>(node))
            return text->getLabel();
        const auto* button = dynamic_cast<const Button*>(node);
        return button ? button->getTitleLabel() : nullptr;
    }

    /// Of a text that is not a plain label: its line without the room above and below the letters.
    Rect inkOfOther(const Shown& shown)
    {
        Rect area = shown.area;
        if (const auto* rich = dynamic_cast<const RichText*>(shown.node))
            area = rich->getTransformToWorld().apply(rich->getTextArea());
        const float rim = std::min(area.size.height * 0.15f, 6.0f);
        return { area.minX(), area.minY() + rim, area.size.width, area.size.height - 2 * rim };
    }

    /// Whether code can reach the node by a name without reaching the other one too.
    bool hasOwnName(const Node* node, const Node* other)
    {
        for (; node && !other->isInside(node); node = node->getParent())
            if (!node->getName().empty())
                return true;
        return false;
    }

    class Check {
    public:
        Check(Node* root, int wanted)
            : all(screen::listShown(root))
            , aspects(wanted)
        {
            std::erase_if(all, [](const Shown& shown) {
                return shown.clip && screen::intersect(*shown.clip, shown.area).size == Size();
            });
        }
        std::vector<std::string> run();

    private:
        struct Ink {
            size_t index;
            Rect area; // what can be seen of it
        };
        void checkContent(const Shown& text, const std::string& words);
        void checkText(size_t index);
        void checkFit(const Shown& text, const Label& label);
        void checkButton(size_t index);
        void checkEdges(const Shown& shown, const Rect& area);
        bool isHiddenBetween(size_t back, size_t front, const Rect& place) const;
        void report(const Shown& shown, Mark excuse, const std::string& fault);
        void reportOverlap(const Shown& shown, const char* how, const Shown& other);

        std::vector<Shown> all;
        std::vector<Ink> inks; // of the texts so far
        std::vector<std::string> findings;
        int aspects;
    };

    void Check::report(const Shown& shown, Mark excuse, const std::string& fault)
    {
        static const std::map<Mark, std::string> kWords { { kMeantText, "text" }, { kMeantOverlap, "overlap" },
            { kMeantCut, "cut" }, { kMeantOutside, "outside" }, { kMeantDeaf, "deaf" } };
        if (shown.marks & excuse)
            return;
        std::string line = screen::describe(shown.node) + " " + fault + " [" + kWords.at(excuse) + "]";
        if (std::ranges::find(findings, line) == findings.end())
            findings.push_back(std::move(line));
    }

    void Check::reportOverlap(const Shown& shown, const char* how, const Shown& other)
    {
        const bool mayPart
            = (aspects & kWithoutCode) && (hasOwnName(shown.node, other.node) || hasOwnName(other.node, shown.node));
        if (!(other.marks & kMeantOverlap) && !mayPart)
            report(shown, kMeantOverlap, how + screen::describe(other.node));
    }

    /// A box that opens inside a panel lies over its texts and buttons on purpose.
    bool Check::isHiddenBetween(size_t back, size_t front, const Rect& place) const
    {
        return std::any_of(all.begin() + back + 1, all.begin() + front, [&](const Shown& cover) {
            return screen::hasPicture(cover.node) && !dynamic_cast<Button*>(cover.node) && holds(cover.area, place)
                && holds(cover.area, all[front].area);
        });
    }

    void Check::checkContent(const Shown& text, const std::string& words)
    {
        if ((text.marks & kShowsLayoutText) && (text.marks & kLookedUp))
            report(text, kMeantText, "is bound, but still shows the layout's text");
        if (hasConversion(words))
            report(text, kMeantText, "shows a format that was not filled");
    }

    void Check::checkEdges(const Shown& shown, const Rect& area)
    {
        if ((aspects & kEdges) && !shown.scrolls && !holds(screen::windowArea(), area))
            report(shown, kMeantOutside, "leaves the screen");
    }

    void Check::checkFit(const Shown& text, const Label& label)
    {
        const auto layout = layOutText(label.getString(), label.getStyle());
        TextStyle free = label.getStyle();
        free.area.height = 0;
        if (!free.shrinkToArea && layOutText(label.getString(), free)->lines.size() > layout->lines.size())
            report(text, kMeantCut, "has more lines than fit");
        if (layout->fontSize < std::min(kSmallestFont, free.size))
            report(text, kMeantCut, "is shrunk until nobody can read it");
        if (dynamic_cast<Button*>(text.node) && inkOf(label).size.width > text.node->getContentSize().width)
            report(text, kMeantCut, "is wider than its button");
    }

    void Check::checkText(size_t index)
    {
        const Shown& text = all[index];
        const Label* label = labelOf(text.node);
        const Rect ink = label ? label->getTransformToWorld().apply(inkOf(*label)) : inkOfOther(text);
        const Rect seen = text.clip ? screen::intersect(*text.clip, ink) : ink;
        checkEdges(text, seen);
        if (!(aspects & kPlaces))
            return;
        if (label)
            checkFit(text, *label);
        if (text.clip && !text.scrolls && !holds(*text.clip, ink))
            report(text, kMeantCut, "is cut by the area around it");
        for (const Ink& other : inks)
            if (const Rect both = screen::intersect(seen, other.area);
                isLarge(both) && !isHiddenBetween(other.index, index, both))
                reportOverlap(text, "lies on ", all[other.index]);
        inks.push_back({ index, seen });
    }

    void Check::checkButton(size_t index)
    {
        const Shown& shown = all[index];
        const auto* button = static_cast<const Widget*>(shown.node);
        const Rect seen = shown.clip ? screen::intersect(*shown.clip, shown.area) : shown.area;
        const Vec2 middle = screen::middleOf(seen);
        checkEdges(shown,
            { middle - Vec2 { seen.size.width, seen.size.height } * 0.3f,
                { seen.size.width * 0.6f, seen.size.height * 0.6f } }); // its rim may hang over
        const bool takesTaps = button->isEnabled() && button->isTouchEnabled();
        if ((aspects & kListeners) && takesTaps && !screen::isHeard(button))
            report(shown, kMeantDeaf, "is a button that nothing hears");
        if (!(aspects & kPlaces))
            return;
        for (const Ink& text : inks)
            if (const Rect both = screen::intersect(seen, text.area);
                isLarge(both) && !isHiddenBetween(text.index, index, both))
                reportOverlap(all[text.index], "lies under ", shown);
        for (size_t front = index + 1; takesTaps && front < all.size(); ++front) {
            const Node* other = all[front].node;
            if (!screen::swallows(other, middle) || other->isInside(button))
                continue;
            // What can be seen to lie over it, and is no button, is a box or a shade.
            const bool isBox = screen::hasPicture(other) && !dynamic_cast<const Button*>(other);
            if (!isBox && !isHiddenBetween(index, front, { middle, {} }))
                reportOverlap(shown, "is covered by ", all[front]);
            return;
        }
    }

    std::vector<std::string> Check::run()
    {
        for (size_t index = 0; index < all.size(); ++index) {
            const Node* node = all[index].node;
            if (node->getShownOpacity() == 0 || !isLarge(all[index].area))
                continue;
            if (dynamic_cast<const Button*>(node) || dynamic_cast<const CheckBox*>(node))
                checkButton(index);
            const std::string words = screen::textOf(node).value_or("");
            if (words.empty() || dynamic_cast<const TextLine*>(node))
                continue;
            if (aspects & kContents)
                checkContent(all[index], words);
            if (aspects & (kPlaces | kEdges))
                checkText(index);
        }
        return std::move(findings);
    }

} // namespace

std::vector<std::string> check(Node* root, int aspects) { return Check(root, aspects).run(); }

std::vector<std::string> checkScreen(int aspects)
{
    std::vector<std::string> findings;
    const auto add = [&findings](const std::string& where, const std::vector<std::string>& found) {
        for (const std::string& finding : found)
            findings.push_back(where + ": " + finding);
    };
    for (UiTemplate* panel : screen::listPanels()) {
        add(panel->getCSBFile(), check(panel, aspects));
        if (panel->swallowTouches && panel->getKindID() != kUiCircularLoading)
            return findings;
    }
    // On a map things pass each other and leave the screen all the time.
    for (const RefPtr<Node>& layer : Director::getInstance()->getRunningScene()->getChildren())
        if (layer != UiManager::getInstance()->getUiLayer())
            add("the stage", check(layer, aspects & kContents));
    return findings;
}

bool isComplaint(std::string_view line)
{
    static constexpr std::string_view kSources[] = { "BitmapLabel:", "Font:", "Image:", "Manor:", "Node ",
        "Program:", "PropertyList:", "Skeleton:", "SpriteFrame:", "Text:", "Texture:" };
    return line.find(".csb: ") != line.npos || line.find("/looks.xml: ") != line.npos
        || std::ranges::any_of(kSources, [line](std::string_view source) { return line.starts_with(source); });
}

} // namespace look
