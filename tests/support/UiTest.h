#pragma once

#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "engine/loop/View.h"
#include "host/OffscreenSurface.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

#include <optional>

/// The whole game off-screen on the sample's packages, with all that GameTest offers: panels open, a finger taps, texts
/// are read.
///
///     open(kUiMailPanel);
///     receiveList<MailBase>(66, { { .mailId = 7, .title = "Hello" } });
///     EXPECT_EQ(text("txt_title"), "Hello");
///     tap("btn_get");
///     EXPECT_EQ(sent<RequestReadMail>().mailId, 7);
///
/// Widgets are named as in the layout, and looked for in the panel in front, then in those below it, then in the rest
/// of the scene. Where a name is not unique, say more: "award_2,txt_num", "list_mails,#3,btn_get", "=Harvest,btn_get".
class UiTest : public GameTest {
protected:
    static constexpr engine::Size kPlainFrame { 1334, 750 };

    UiTest() { startGame(kPlainFrame); }
    ~UiTest() override { endGame(); }

    /// Opens a panel and lets its opening end. As its own class: open<UiMailPanel>(kUiMailPanel)
    UiTemplate* open(int kind);
    template <class Panel> Panel* open(int kind) { return dynamic_cast<Panel*>(open(kind)); }
    bool isOpen(int kind) const { return UiManager::getInstance()->isUiOpen(kind); }
    /// A cell by itself, in the middle of the screen: makeCell<UiAwardItem>()
    template <class Cell> Cell* makeCell(const std::string& layout = Cell::kLayout)
    {
        auto* cell = Cell::template make<Cell>(addLayout(layout), layout);
        cells.emplace_back(cell);
        return cell;
    }

    /// Frames at 60 a second; the server's clock goes along.
    void step(double seconds = 1.0 / 60);

    // A finger. It scrolls to what is out of view; the test fails when that is hidden, covered or switched off.
    void tap(std::string_view name);
    void tap(engine::Node* node);
    void tapText(std::string_view text) { tap("=" + std::string(text)); }
    void hold(std::string_view name, double seconds);
    template <std::convertible_to<std::string_view> Name> void drag(std::string_view from, const Name& to)
    {
        dragOnto(from, to); // a template, since { 0, 120 } would pass for a name too
    }
    void drag(std::string_view from, engine::Vec2 way);
    /// Taps an input line, and puts this in the place of its text.
    void type(std::string_view name, std::string_view text);
    void pressBack();
    void tapAside() { tap(engine::Vec2 { 667, 80 }); } // below a box, which closes it
    bool canTap(std::string_view name) const;

    // The same by places in the window, whatever lies there.
    void tap(engine::Vec2 point);
    void drag(engine::Vec2 from, engine::Vec2 to); // it rests before it lifts: nothing is thrown
    void pinch(engine::Vec2 middle, float factor); // above 1 the fingers part
    void touchDown(engine::Vec2 point, int finger = 0);
    void moveTo(engine::Vec2 point, int finger = 0);
    void up(engine::Vec2 point, int finger = 0);
    engine::Vec2 middleOf(std::string_view name) const;

    // What the player sees. The test fails when nothing has the name.
    std::string text(std::string_view name) const; // of any kind of text
    int number(std::string_view name) const { return std::stoi(text(name)); }
    float percent(std::string_view bar) const;
    bool isGray(std::string_view image) const; // drawn without its colours
    std::string picture(std::string_view name) const; // the name that an image was given
    bool isShown(std::string_view name) const; // with all that it lies in
    bool isEnabled(std::string_view name) const;
    engine::Node* find(std::string_view name) const;
    template <class T> T* find(std::string_view name) const { return dynamic_cast<T*>(find(name)); }

    int rowCount(std::string_view list) const;
    static std::string row(std::string_view list, int index, std::string_view name = {}); // text(row("list", 2, "txt"))
    int countShown(std::string_view name) const; // may be none
    std::string shownOf(std::initializer_list<const char*> names) const; // those that are, with spaces between
    bool showsText(std::string_view words) const; // some shown text holds them
    std::string lastTip() const; // since forget(); empty for none
    bool isWaiting() const { return isOpen(kUiCircularLoading); } // for an answer
    void forget();

    /// A file of the test's own, in place of the sample's: file("ui/x.csb", "<layout/>")
    void file(const std::string& name, std::string_view content);
    /// A table of the test's own: table("herograde.csv", "Grade,Rank\n1,1\n")
    void table(const std::string& name, std::string_view content);

    /// Draws a frame and saves it, to be looked at while a test is written.
    void savePicture(const std::string& path);

    // For fixtures that do more.
    void startGame(engine::Size frame);
    void endGame();
    void closeTips();
    virtual void runFrame(double seconds);
    virtual void beforeGesture(const std::function<bool()>& /*isPossible*/) { }
    virtual void afterGesture(const std::string& /*what*/) { }

    std::optional<OffscreenSurface> surface; // the first member: textures need it to the end
    TemporaryFolder folder;

private:
    /// Nothing, and a failure, when no finger gets there.
    std::optional<engine::Vec2> aimAt(std::string_view name);
    void touch(engine::TouchPhase phase, engine::Vec2 point, int finger);
    void dragOnto(std::string_view from, std::string_view to);
    void slide(engine::Vec2 from, engine::Vec2 to);
    static engine::Node* addLayout(const std::string& layout);

    std::vector<engine::RefPtr<engine::Ref>> cells;
    int ownPackages = 0;
};
