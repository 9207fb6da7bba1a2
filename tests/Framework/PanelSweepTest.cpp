#include "Game/Data/UiConfigPramas.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "tests/server/ServerTest.h"
#include "tests/support/UiTest.h"

#include <algorithm>
#include <cstdio>

namespace {

/// What every panel has to stand, whatever it shows: in the home city of the sample's player, whose server answers.
/// Nobody needs to write these tests for a panel of his own.
struct PanelSweepTest : WithServer<UiTest> {
    PanelSweepTest()
    {
        EXPECT_TRUE(enterGame());
        waitForAnswers();
        step(1);
        EXPECT_TRUE(GameManager::getInstance()->isInStage(kManorStage));
        QuickSDKManager::getInstance(); // the login makes it, and it stays
        setMissingWidgetObserver([this](const std::string& report) { complaints.push_back(report); });
        engine::setLogObserver([this](std::string_view line) {
            if (!isExpected(line))
                complaints.emplace_back(line);
        });
    }
    ~PanelSweepTest() override
    {
        setMissingWidgetObserver(nullptr);
        engine::setLogObserver(nullptr);
    }

    static bool isExpected(std::string_view line)
    {
        // Panels that have no layout yet are counted, also when another one opens them. The login opens a connection.
        static constexpr const char* kExpected[]
            = { "no such layout", "shell: no Java", "Net::", "ThirdPartyManualReceive" };
        return line.find_first_not_of('\n') == line.npos
            || std::ranges::any_of(kExpected, [line](const char* part) { return line.find(part) != line.npos; });
    }

    /// Calls `test` with each panel that has a layout, and says how many have none yet.
    template <class Test> void forEachPanel(Test test)
    {
        int without = 0;
        for (int kind = 0; kind < kUiKindCount; ++kind) {
            UiTemplate* panel = panels->getUi(kind);
            if (!panel)
                continue;
            const char* layout = findUiConfig(kind)->layoutFile;
            if (!engine::files::exists(layout)) {
                ++without;
                continue;
            }
            SCOPED_TRACE("panel " + std::to_string(kind) + ", " + layout);
            complaints.clear();
            observers = MessageCenter::sharedMessageCenter()->countObservers();
            test(kind, panel);
            expectNothingLeft(panel);
        }
        if (without > 0)
            std::printf("[  SKIPPED ] %d panels without layout\n", without);
    }

    void waitForAnswers()
    {
        for (int i = 0; i < 10; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            step();
        }
    }

    void expectNothingLeft(UiTemplate* panel)
    {
        const engine::WeakPtr<engine::Node> layout = panel->getRootNode();
        panels->clearStack(false);
        panel->keepOnDestroy = false;
        panel->destroy();
        step(0.3); // what is still to come comes now
        EXPECT_EQ(layout.get(), nullptr) << "somebody keeps the closed layout";
        EXPECT_LE(MessageCenter::sharedMessageCenter()->countObservers(), observers) << "a part still hears the bus";
        for (const std::string& complaint : complaints)
            ADD_FAILURE() << complaint;
    }

    std::vector<std::string> complaints; // missing widgets and whatever was logged
    int observers = 0;
    UiManager* panels = UiManager::getInstance();
};

TEST_F(PanelSweepTest, OpenHideAndClose)
{
    forEachPanel([this](int kind, UiTemplate* panel) {
        panels->openUi(kind);
        EXPECT_TRUE(panel->isOpen() || kind == kUiGameTouchEffect); // which hides until somebody touches the screen
        waitForAnswers();
        step(0.5);
        panel->hide();
        panel->show();
        step(0.1);
        panel->closeWithAniamtionIfPosssible();
        step(0.5);
        panels->openUi(kind);
        step(0.1);
        panel->close();
    });
}

TEST_F(PanelSweepTest, LetAStageSwitchTakeThem)
{
    forEachPanel([this](int kind, UiTemplate*) {
        panels->openUi(kind); // and its opening animation runs
        panels->clearStack(true);
        AnimationManager::getInstance()->destroy();
        waitForAnswers();
        step(0.5);
        panels->revertStack();
        step(0.1);
    });
}

/// The drafting tool knows from the code which names a layout needs, those of rows and parts included.
TEST(Layouts, HaveTheNamesThatTheCodeBinds)
{
    std::FILE* tool = popen("python3 tools/draft_layout.py --missing 2>&1", "r");
    ASSERT_TRUE(tool);
    int without = 0;
    char line[4096];
    while (std::fgets(line, sizeof(line), tool)) {
        if (std::string_view(line).find("no such layout") != std::string_view::npos)
            ++without;
        else
            ADD_FAILURE() << line << "tools/draft_layout.py --write --all adds the names";
    }
    EXPECT_EQ(pclose(tool), 0);
    if (without > 0)
        std::printf("[  SKIPPED ] %d layouts that the code names are not drawn\n", without);
}

} // namespace
