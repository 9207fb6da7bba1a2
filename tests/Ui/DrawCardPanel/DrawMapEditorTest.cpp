/*
 * Drives the editor of the card-drawing map through taps, keys and the mouse wheel, then reads
 * back the CSV files it writes. The fixture loads a few cells and a set of partly unusable lines
 * before it opens the panel. Lines stay in memory even when an end has no hero; btn_confirm sorts
 * them out when it writes the files.
 */
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/UiDrawCardMapPanel.h"
#include "Game/Ui/Screen.h"
#include "engine/file/Files.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "tests/support/Journey.h"

#include <fstream>
#include <sstream>

struct DrawMapEditorJourney : Journey {
    DrawMapEditorJourney()
    {
        // A cell's number is its row times 28 plus its column: 58 is row 2, column 2, and 116 is
        // row 4, column 4.
        table("editor_drawCard.csv", "CellId,HeroType,Row,Col\n0,104,0,0\n58,201,2,2\n60,102,2,4\n116,101,4,4\n");
        // To an empty cell, to itself, out of the grid, and from cell 0
        table("editor_drawCardLine.csv", "LineID,DotA,DotB\n1,58,60\n2,60,61\n3,60,60\n4,58,952\n5,0,58\n6,116,60\n");
        open(kUiDrawCardMapPanel);
    }
    static engine::EventDispatcher& devices() { return *engine::Director::getInstance()->getEventDispatcher(); }
    void tapCell(int number) { tap(find("layout_cell_map")->getChildByTag(number)->toWorldSpace({})); }
    void edit(int number)
    {
        // With this key held, a tap opens the cell editor; unless it is released, later taps on
        // cells would do the same.
        devices().dispatchKey(12, true);
        tapCell(number);
        devices().dispatchKey(12, false);
    }
    static std::string rowsOf(const std::string& name)
    {
        std::stringstream content;
        content << std::ifstream(engine::files::writablePathFor("config/editor_" + name + ".csv")).rdbuf();
        return content.str();
    }
};

TEST_F(DrawMapEditorJourney, WritesOnlySoundLinesAndKeepsTheOrderOfItsLastFile)
{
    tap("btn_confirm");
    EXPECT_EQ(rowsOf("drawCard"), "CellId,HeroType,Row,Col\n0,104,0,0\n58,201,2,2\n60,102,2,4\n116,101,4,4\n");
    EXPECT_EQ(rowsOf("drawCardLine"), "LineID,DotA,DotB\n1,58,60\n2,0,58\n3,116,60\n");
    EXPECT_EQ(rowsOf("heroDraw"),
        "LinkId,HeroType1,HeroType2,HeroName1,HeroName2\n3,101,102,Alden Marsh,Sela Wynn\n"
        "6,201,102,Brannoc Thorn,Sela Wynn\n");
    // With no edit in between, the same three lines come out in reverse order, numbered from 1
    // again.
    tap("btn_confirm");
    EXPECT_EQ(rowsOf("drawCardLine"), "LineID,DotA,DotB\n1,116,60\n2,0,58\n3,58,60\n");
}

TEST_F(DrawMapEditorJourney, SetsAHeroAndJoinsAndMovesCells)
{
    edit(118);
    type("input_hero_type", "301");
    tap("btn_confirm");
    edit(120);
    type("input_line_start", "60");
    type("input_line_end", "58");
    tap("btn_add_line"); // stands already, the other way round
    EXPECT_TRUE(isOpen(kUiDrawCardMapCellEditPanel));
    type("input_line_end", "118");
    tap("btn_add_line");

    tap("btn_line");
    for (const int cell : { 60, 116, 58, 116 }) // parts two, joins two
        tapCell(cell);
    tap("btn_exchange");
    tapCell(58);
    tapCell(61);
    tap("btn_confirm");
    EXPECT_EQ(
        rowsOf("drawCard"), "CellId,HeroType,Row,Col\n0,104,0,0\n60,102,2,4\n61,201,2,5\n116,101,4,4\n118,301,4,6\n");
    // The hero moved from 58 to 61, but no line moved with it. The loaded line from 60 to 61 now
    // has heroes at both ends and is written; those at 58 have lost one and are left out, though
    // hasLine still finds 116 to 58.
    EXPECT_EQ(rowsOf("drawCardLine"), "LineID,DotA,DotB\n1,60,61\n2,60,118\n");
    const auto* map = findOpenPanel<UiDrawCardMapPanel>();
    EXPECT_TRUE(map->hasLine(116, 58));
    const int top = static_cast<int>(find("layout_cell_map")->getContentSize().height);
    EXPECT_EQ(std::pair(map->getTagByPosition(170, top), map->getTagByPosition(-43, top)), std::pair(1, -1));

    edit(120); // the map goes from under its cell editor
    popPanel();
    type("input_hero_type", "301");
    tap("btn_confirm");
    EXPECT_FALSE(isOpen(kUiDrawCardMapCellEditPanel));
}

TEST_F(DrawMapEditorJourney, TheWheelZoomsByWholeSteps)
{
    engine::Node* grid = find("layout_cell_map");
    // A step is 0.02 against the sign of the scroll: 0.1 goes to 0.08 and 0.5 to 0.52. A result
    // below zero, 0.01 less 0.04, becomes 0.1; 1 is the upper bound, and half a step does nothing.
    for (const auto& [from, scrolled, to] : { std::tuple(0.1f, 1.f, 0.08f), { 0.01f, 2.f, 0.1f }, { 1.f, -1.f, 1.f },
             { 0.5f, -1.f, 0.52f }, { 0.5f, 0.5f, 0.5f } }) {
        grid->setScale(from);
        devices().dispatchMouseScroll(scrolled);
        EXPECT_FLOAT_EQ(grid->getScale(), to);
    }
}
