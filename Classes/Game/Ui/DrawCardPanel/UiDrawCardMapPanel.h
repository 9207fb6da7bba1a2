#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

// A developer's tool: it lays out the map of the draw panel and writes its tables.

/// Joins two cells, by their numbers. Its direction counts only when it is written.
struct DrawCardMapLine {
    bool joins(int one, int other) const { return (dotA == one && dotB == other) || (dotA == other && dotB == one); }
    int dotA = -1;
    int dotB = -1;
};

/// A place of the grid. Its number is its tag.
class UiDrawCardMapCell : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/drawCardPanel/drawCardMapCell.csb";

    void onInit() override;
    void setNumber(int number);
    void setHeroType(int type); // one that the table lacks empties the cell
    int getHeroType() const { return heroType; } // -1 while it is empty
    void setClickEvent(std::function<void(UiDrawCardMapCell*)> callback) { onClick = std::move(callback); }

private:
    engine::Text* txtNumber = nullptr;
    engine::Text* txtName = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgFrame = nullptr;
    std::array<engine::Node*, 2> heroParts {};
    int heroType = -1;
    std::function<void(UiDrawCardMapCell*)> onClick;
};

/// The grid. A tap on a hero marks his cell, the next tap exchanges the two cells or joins or parts them, by the mode.
/// With Shift, a tap on an empty cell opens the cell editor. The wheel zooms.
class UiDrawCardMapPanel : public UiTemplate {
public:
    static constexpr int kRows = 34, kColumns = 28, kCells = kRows * kColumns;

    void onClickedBtn(int button); // 0 closes, 1 publishes, 2 and 3 choose a mode
    int getTagByPosition(int x, int y) const; // -1 beside all cells
    void refreshConnects();
    void publishDots() const;
    void publishLines() const;
    void publishHeroRelations();

    // Editing, by numbers of cells. Cell 0 takes part in no line and no exchange.
    void setHeroType(int number, int heroType);
    bool hasLine(int one, int other) const;
    void addLine(int one, int other);
    void removeLine(int one, int other);
    void exchange(int one, int other);

protected:
    void bindMembers() override;
    void onClose() override;

private:
    void buildGrid();
    void listenToDevices();
    void zoom(float scrolled);
    void onCellTapped(UiDrawCardMapCell* cell);
    int heroTypeAt(int number) const; // -1 also outside the grid
    bool areEditable(int one, int other) const;
    bool joinsHeroes(const DrawCardMapLine& line) const;

    engine::Node* grid = nullptr;
    engine::DrawNode* drawing = nullptr;
    std::array<engine::Widget*, 2> modeButtons {}; // exchange, line
    std::vector<UiDrawCardMapCell*> cells; // by number
    std::vector<DrawCardMapLine> lines;
    int startCell = -1;
    bool isLineMode = false;
    bool isShiftHeld = false;
};

/// Sets the hero of a cell, and edits lines and places by typed numbers.
class UiDrawCardMapCellEditPanel : public UiTemplate {
public:
    void setCellStartTag(int number);
    void setSelectedCell(const UiDrawCardMapCell* cell);
    void onClickedBtn(int button); // 1 sets the hero, 2 adds a line, 3 removes one, 4 exchanges

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;

private:
    engine::TextField* inputHero = nullptr;
    std::array<engine::TextField*, 2> lineEnds {};
    std::array<engine::TextField*, 2> exchanged {};
    int selectedCell = -1;
};
