#pragma once

#include "Game/Data/UiKind.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "engine/loop/View.h"
#include "host/OffscreenSurface.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

/// The whole game off-screen on the sample's packages, with all that GameTest offers: panels open, a finger taps, texts
/// are read.
///
///     open(kUiMailPanel);
///     receiveList<MailBase>(66, { { .mailId = 7, .title = "Hello" } });
///     EXPECT_EQ(text("txt_title"), "Hello");
///     tap("btn_get");
///     EXPECT_EQ(sent<RequestReadMail>().mailId, 7);
///
/// Widgets are named as in the layout, and looked for in the panel opened last, then in those below it, then in the
/// cells that the test made. Where a name is not unique, say under which node: text("award_2,txt_num").
class UiTest : public GameTest {
protected:
    UiTest();
    ~UiTest() override;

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

    // A finger, where it would really hit: what is hidden, covered or switched off does not hear it.
    void tap(std::string_view name);
    void tap(const engine::Node* node);
    void tap(engine::Vec2 point);
    void touchDown(engine::Vec2 point);
    void moveTo(engine::Vec2 point);
    void up(engine::Vec2 point);

    // What the player sees. The test fails when nothing has the name.
    std::string text(std::string_view name) const; // of any kind of text
    std::string picture(std::string_view name) const; // the name that an image was given
    bool isShown(std::string_view name) const; // with all that it lies in
    engine::Node* find(std::string_view name) const;
    template <class T> T* find(std::string_view name) const { return dynamic_cast<T*>(find(name)); }

    /// A file of the test's own, in place of the sample's: file("ui/x.csb", "<layout/>")
    void file(const std::string& name, std::string_view content);
    /// A table of the test's own: table("herograde.csv", "Grade,Rank\n1,1\n")
    void table(const std::string& name, std::string_view content);

    /// Draws a frame and saves it, to be looked at while a test is written.
    void savePicture(const std::string& path);

private:
    void touch(engine::TouchPhase phase, engine::Vec2 point);
    static engine::Node* addLayout(const std::string& layout);

    OffscreenSurface surface { 1334, 750 }; // the first member: textures need it to the end
    TemporaryFolder folder;
    std::vector<engine::RefPtr<engine::Ref>> cells;
    int ownPackages = 0;
};
