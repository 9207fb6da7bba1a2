/*
 * Feeds SDL events to a window without a screen and looks at the touches that a map layer in the
 * scene receives from them. An event goes from SDL's queue through the window's pump into the
 * engine, and the next step brings it to the map's callback. A second test starts the real client
 * with no display to reach and expects it to fail with a message.
 */
#include "host/Window.h"

#include "engine/file/Files.h"
#include "engine/widget/Layout.h"
#include "host/Sample.h"
#include "tests/support/EngineTest.h"

#include <SDL.h>

using engine::Vec2;

namespace {

/// A window that no screen shows, over a map that remembers where its fingers went.
struct WindowTest : EngineTest {
    WindowTest()
    {
        engine::Director::getInstance()->stopDrawing(); // the window brings a GL context of its own
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        // Made only now, since SDL reads the driver hint when its video starts.
        window.emplace("test", 1334, 750);
        engine::Layout* map = engine::Layout::create();
        map->setContentSize({ 1334, 750 });
        map->setTouchEnabled(true);
        map->setMultiTouchCallback([this](auto*, const auto& touches, engine::TouchPhase phase) {
            if (phase != engine::TouchPhase::Moved)
                return;
            // Only the latest move is kept, so a drag ends with the positions of its last step.
            fingers.clear();
            for (const engine::Touch* touch : touches)
                fingers.push_back(touch->getLocation());
        });
        scene->addChild(map);
        step();
    }
    void send(SDL_Event event)
    {
        SDL_PushEvent(&event);
        window->pump();
        step();
    }
    /// The keys are held only while the button goes down.
    std::vector<Vec2> dragWith(SDL_Keymod keys)
    {
        SDL_SetModState(keys);
        send({ .button = { .type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 767, .y = 375 } });
        SDL_SetModState(KMOD_NONE);
        send({ .motion = { .type = SDL_MOUSEMOTION, .x = 867, .y = 275 } });
        send({ .button = { .type = SDL_MOUSEBUTTONUP, .button = SDL_BUTTON_LEFT, .x = 867, .y = 275 } });
        // Empties the list as well, so the next drag can't pass with the fingers of this one.
        return std::exchange(fingers, {});
    }

    std::optional<Window> window;
    std::vector<Vec2> fingers;
};

} // namespace

TEST_F(WindowTest, ADragWithCtrlIsAPinchAboutTheMiddle)
{
    if (!window->isReady())
        GTEST_SKIP() << "SDL makes no window without a screen here";
    // The height is counted from below: 750 - 275 = 475. The second finger mirrors the first about
    // the middle (667, 375): 1334 - 867 = 467 and 750 - 475 = 275.
    EXPECT_EQ(dragWith(KMOD_LCTRL), (std::vector<Vec2> { { 867, 475 }, { 467, 275 } }));
    EXPECT_EQ(dragWith(KMOD_NONE), (std::vector<Vec2> { { 867, 475 } })); // the second finger has lifted too
}

TEST(DisplayTest, AClientWithoutOneSaysSo)
{
    const TemporaryFolder folder;
    // ARM64_RUN stays outside the quotes so that it vanishes from the command when it is empty.
    const std::string command = "unset SDL_VIDEODRIVER; DISPLAY=:dead WAYLAND_DISPLAY=dead $ARM64_RUN \""
        + sampleFolder() + "../client\" --seconds 1 --folder " + folder.path + " 2>" + folder.path + "said";
    EXPECT_NE(std::system(command.c_str()), 0) << "it would play on where nobody sees it";
    EXPECT_NE(engine::files::read(folder.path + "said").find("no display answers"), std::string::npos);
}
