/*
 * Runs one test for each sample opening: it opens the panel on three displays and checks its look,
 * taps the buttons it can reach, and at last checks that the closed panel leaves nothing behind.
 * prepare() brings the game to the state the opening needs and records the stage, against which
 * the taps and reset() compare. Between the parts reset() makes the panel as good as unopened,
 * with a new game only where the stage, a spoilt state or the pictures demand it.
 */
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Runtime/ApplicationDelegate.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "engine/file/Files.h"
#include "engine/input/TextInput.h"
#include "engine/loop/Director.h"
#include "engine/widget/Button.h"
#include "host/Screen.h"
#include "sample/openings/Opening.h"
#include "tests/support/Journey.h"

#include <cxxabi.h>

namespace {

using engine::Node;

constexpr struct {
    const char* name;
    engine::Size frame;
} kDisplays[] = { { "-20x9", { 1666, 750 } }, { "-4x3", { 1334, 1000 } }, { "", { 1334, 750 } } };
// Limits the different keys tapped, not the attempts, so it also bounds how often the panel is
// opened again.
constexpr size_t kMostTaps = 80;
constexpr int kKindsWithoutPanel[] = { 135, 136, 141 };

/// The name of the kind's class, without its namespace; empty without one.
std::string classOf(int kind)
{
    UiTemplate* panel = createUi(kind);
    if (!panel)
        return {};
    // The demangler allocates with malloc, so the text has to go back through free. typeid looks
    // at the object and so names its real class, which is why the panel is released only
    // afterwards.
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(*panel).name(), nullptr, nullptr, nullptr), &std::free);
    panel->release();
    const std::string whole = name.get();
    // Without a colon rfind gives npos, and npos + 1 wraps to 0, so a class outside any namespace
    // keeps its whole name.
    return whole.substr(whole.rfind(':') + 1);
}

std::string nameOf(const sample::Opening& opening)
{
    // Test names must be unique, and classes may serve several kinds, so the number goes in as
    // well: a class UiX of kind 12 with an opening "full" gives UiX_12_full.
    return classOf(opening.kind) + "_" + std::to_string(opening.kind) + (*opening.name ? "_" : "") + opening.name;
}

/// What every panel has to stand, whatever it shows. Nobody needs to write these tests for a panel of his own.
struct Sweep : Journey, testing::WithParamInterface<sample::Opening> {
    const sample::Opening& opening = GetParam();
    int stage = kManorStage; // in which it opens
    // Set once a tap has sent something or left the stage. It stays set over later taps until
    // prepare() clears it, and makes reset() begin a new game.
    bool isSpoilt = false;

    static UiManager& panels() { return *UiManager::getInstance(); }
    UiTemplate& panel() const { return *panels().getUi(opening.kind); }

    void prepare()
    {
        if (!isInStage(opening.stage)) {
            GameManager::getInstance()->loadStage(opening.stage, kManorStage);
            settle();
            closeWindows();
        }
        if (opening.prepare) {
            opening.prepare();
            settle();
        }
        // Read back and not copied from opening.stage, so that an opening whose own preparation
        // changes the stage is measured against the right one.
        stage = GameManager::getInstance()->getcurrStage();
        isSpoilt = false;
    }

    void startOver(engine::Size frame)
    {
        leaveGame();
        endGame();
        startAnew();
        // The server is reset between the two games: the old one has ended, and the new one meets
        // only the fresh state.
        server.reset();
        startGame(frame);
        enterGame();
        prepare();
    }

    void openAtOnce()
    {
        if (opening.open)
            opening.open();
        else
            panels().openUi(opening.kind);
        runFrame(0);
    }

    void openAndLook(const std::string& display)
    {
        openAtOnce();
        checkFirstFrame("opening" + display);
        // Taken before settle(), so that a panel which closes itself meanwhile still counts as
        // opened; the check below also accepts one whose layout comes late.
        const bool wasOpen = panel().getRootNode();
        settle();
        EXPECT_TRUE(wasOpen || panel().getRootNode()) << "it does not open";
        checkLook("opened" + display);
        leavePicture(nameOf(opening) + display);
    }

    static void close(UiTemplate& other)
    {
        if (panels().getTopUiInStack() == &other)
            panels().popUi();
        else
            other.close();
    }

    /// The panel is gone, and may be opened as at first. Entering the game costs more than all else here, so it is
    /// saved where it can be; a picture needs the scene behind the panel on the same display.
    void reset(engine::Size frame)
    {
        engine::Director* director = engine::Director::getInstance();
        const bool isOtherDisplay = director->getView()->getFrameSize() != frame;
        // Without a folder for pictures another display is no reason for a new game: the code
        // below then only swaps the view.
        if (isSpoilt || !isInStage(stage) || (isOtherDisplay && picturesFolder()))
            return startOver(frame);
        if (panels().isUiInStack(opening.kind))
            closeWindows();
        if (panel().getRootNode())
            panel().close();
        panel().keepOnDestroy = false;
        panel().destroy();
        runFrame(0);
        if (isOtherDisplay) {
            director->setView(engine::View::create("test", frame));
            director->stopDrawing();
            ApplicationDelegate::makeView();
        }
    }

    /// Rows and cells are alike: one button of each name will do, whatever its number.
    static std::string keyOf(const Node* button)
    {
        std::string key = button->getName();
        for (const Node* above = button->getParent(); above; above = above->getParent())
            key += "," + above->getName();
        // Only nodes that are no engine::Button lose their digits, and they lose them along the
        // whole path: "cell_3,list" and "cell_4,list" both become "cell_,list", so one tap serves
        // both. Real buttons btn_1 and btn_2 keep separate keys. The letter is unsigned because
        // isdigit must not get a negative value.
        if (!dynamic_cast<const engine::Button*>(button))
            std::erase_if(key, [](unsigned char letter) { return std::isdigit(letter); });
        return key;
    }

    /// What an earlier tap has brought to light comes first, what closes the panel last.
    Node* findUntapped(const std::set<std::string>& tapped, const std::set<std::string>& atOpening) const
    {
        Node* best = nullptr;
        int bestRank = 0;
        for (const screen::Shown& shown :
            panel().isOpen() ? screen::listShown(&panel()) : std::vector<screen::Shown>()) {
            if (!screen::isHeard(shown.node))
                continue;
            const std::string key = keyOf(shown.node);
            // The key begins with the button's own name, so the prefix finds closing buttons at
            // any depth. Since only a higher rank replaces the best, the first one listed wins
            // among equals.
            const int rank = key.starts_with("btn_close") ? 1 : atOpening.contains(key) ? 2 : 3;
            if (rank > bestRank && !tapped.contains(key) && screen::reach(shown.node).obstacle.empty()) {
                best = shown.node;
                bestRank = rank;
            }
        }
        return best;
    }

    /// Looks at what the tap opens, and closes that again.
    void tapAndReturn(Node* button)
    {
        const std::string what = "a tap on " + screen::describe(button);
        const engine::Vec2 point = screen::reach(button).point;
        const std::vector<UiTemplate*> before = screen::listPanels();
        // The tap may destroy the button, so only a weak pointer can be asked about it afterwards.
        // The demand to close something holds for this exact name alone.
        const engine::WeakPtr<Node> closer = button->getName() == "btn_close" ? button : nullptr;
        forget();
        touchDown(point);
        up(point);
        checkFirstFrame(what);
        settle();
        checkLook(what);
        if (opening.kind != kUiGameBookPanel && isOpen(kUiGameBookPanel) && rowCount("listview") == 0)
            complain(what, "it opens an empty book: gamebookui.csv has no row for it, or its page no text");
        // A close button may also just leave an inner page. It is at fault only if the list of
        // panels is unchanged and the button itself is still shown and can be tapped.
        if (closer && screen::listPanels() == before
            && std::ranges::any_of(screen::listShown(&panel()),
                [&](const screen::Shown& shown) { return shown.node == closer.get() && screen::isHeard(shown.node); }))
            complain(what, "it closes nothing");
        engine::setTextInputTarget(nullptr);
        isSpoilt |= !allSent().empty() || !isInStage(stage); // it may have sold what the opening shows
        // The list from before the tap tells what is new. Each panel is asked again whether it is
        // open, because closing one may have closed the next or left the stage.
        for (UiTemplate* opened : screen::listPanels())
            if (isInStage(stage) && opened->isOpen() && std::ranges::count(before, opened) == 0) {
                close(*opened);
                settle();
            }
    }

    void tapEveryButton()
    {
        std::set<std::string> tapped, atOpening;
        for (const screen::Shown& shown : screen::listShown(&panel()))
            if (screen::isHeard(shown.node) && screen::reach(shown.node).obstacle.empty())
                atOpening.insert(keyOf(shown.node));
        // isUntouched means that nothing has been tapped since the panel was last opened; if no
        // button is found then, opening it again would find none either. Say btn_a closes the
        // panel while btn_close is still untapped: the search finds nothing, the panel is reset
        // and opened again, and btn_close gets its turn. The loop ends when the keys seen at the
        // opening are all tapped.
        for (bool isUntouched = true; tapped.size() < kMostTaps;) {
            if (Node* button = isInStage(stage) ? findUntapped(tapped, atOpening) : nullptr) {
                // Noted before the tap, since the button may not outlive it, and so that no key is
                // tried twice.
                tapped.insert(keyOf(button));
                tapAndReturn(button);
                isUntouched = false;
            } else if (isUntouched || std::ranges::includes(tapped, atOpening)) {
                return;
            } else {
                reset(kPlainFrame);
                openAtOnce();
                settle();
                isUntouched = true;
            }
        }
    }

    void expectNothingLeft(int observers)
    {
        // A weak pointer does not keep the layout alive, so it turns null exactly when the last
        // owner lets go.
        const engine::WeakPtr<Node> layout = panel().getRootNode();
        panels().clearStack(false);
        panel().keepOnDestroy = false;
        panel().destroy();
        step(0.3); // what is still to come comes now
        EXPECT_EQ(layout.get(), nullptr) << "somebody keeps the closed layout";
        EXPECT_LE(MessageCenter::sharedMessageCenter()->countObservers(), observers) << "a part still hears the bus";
    }

    void comeAndGo()
    {
        // It has to exist before the count, or observers that it adds would look like ones the
        // panel left behind.
        QuickSDKManager::getInstance(); // the login makes it, and it stays
        const int observers = MessageCenter::sharedMessageCenter()->countObservers();
        openAtOnce();
        settle();
        panel().hide();
        panel().show();
        step(0.1);
        panel().closeWithAniamtionIfPosssible();
        settle();

        openAtOnce(); // and a switch of the stage takes it, with its animation running and its answers on their way
        panels().clearStack(true);
        AnimationManager::getInstance()->destroy();
        settle();
        panels().revertStack();
        step(0.1);
        expectNothingLeft(observers);
    }
};

TEST_P(Sweep, Stands)
{
    ASSERT_NE(classOf(opening.kind), "") << "a kind without its class";
    ASSERT_TRUE(engine::files::exists(findUiConfig(opening.kind)->layoutFile)) << "a kind without its layout";
    prepare();
    for (const auto& [name, frame] : kDisplays) {
        reset(frame);
        openAndLook(name);
    }
    // Works on the panel that the last pass of the loop left open.
    tapEveryButton();
    reset(kPlainFrame);
    comeAndGo();
}

std::vector<sample::Opening> allOpenings()
{
    std::vector<sample::Opening> all;
    for (int kind = 0; kind < kUiKindCount; ++kind)
        if (std::ranges::count(kKindsWithoutPanel, kind) == 0)
            std::ranges::copy(sample::openingsOf(kind), std::back_inserter(all));
    return all;
}

INSTANTIATE_TEST_SUITE_P(Panels, Sweep, testing::ValuesIn(allOpenings()), [](auto& one) { return nameOf(one.param); });

} // namespace

namespace sample {
// The test library finds this by the namespace of its argument, so it must stand in sample.
// Without it a failure would print the bytes of the structure.
void PrintTo(const Opening& opening, std::ostream* out) { *out << "kind " << opening.kind; }
}
