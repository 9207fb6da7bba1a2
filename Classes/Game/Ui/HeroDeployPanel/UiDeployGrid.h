#pragma once

#include "Game/Ui/Common/Drag/UiDragManager.h"
#include "Game/Ui/Common/Drag/UiHeroDeployItem.h"
#include "Game/Ui/HeroDeployPanel/DeployRules.h"

class UiDeployGrid;
class UiHeroDeployPanel;

/// Draws a slot, in the list, on the grid or under the finger.
void showMarks(UiHeroDeployItem* slot, const HeroMarks& marks);
engine::Node* createDragImage(const UiHeroDeployItem* slot, const HeroMarks& marks);
/// Of the slot's hero, else its mercenary, else its hero type; below 1 for nobody.
int shownId(const UiHeroDeployItem* slot);

/// A cell of the grid: heroes are dragged from it and dropped on it.
class UiHeroDeloyPanelDragItem : public UiHeroDeployItem, public UiDragCreater, public UiDragAccepter {
public:
    void onInit() override;
    void attach(UiDeployGrid* owner, int cell);
    int getCell() const { return row * Formation::kColumns + column; }

    engine::Node* createDragObject() override;
    void onStartDrag() override { showContent(false); }
    void onEndDrag(int isAccepted) override;
    void onAcceptObject(UiDragCreater* source, int reason) override;
    void onObjectEnter(UiDragCreater*) override { onShowEnter(true); }
    void onObjectExit(UiDragCreater*) override { onShowEnter(false); }
    engine::Node* getRenderNode() override { return getBoundNode(); }
    engine::Rect getTouchArea() override { return getDropArea(); }
    bool isEmpty() override { return getHeroID() < 1; }

    virtual int getRow() const { return row; }
    virtual void setRow(int value) { row = value; }
    virtual int getCol() const { return column; }
    virtual void setCol(int value) { column = value; }

private:
    UiDeployGrid* grid = nullptr;
    int row = -1;
    int column = -1;
};

/// The nine cells of the formation panel, and what a drop does to the team.
class UiDeployGrid : public UiBindComponent {
public:
    UiDeployGrid(UiHeroDeployPanel& owner, Formation& team)
        : panel(owner)
        , formation(team)
    {
    }
    void onInit() override;
    void reset();
    void acceptDrops();

    /// Whoever may not stay leaves the formation.
    void refreshDeployHeroes();
    void refreshRelations(bool animate);
    void resetGuideCount() { guideCount = 0; }
    int countHeroes() const;
    HeroMarks getMarks() const { return marksOnGrid(formation); }

    void onDropped(UiDragCreater* source, int cell);
    void onDraggedOut(int cell);

private:
    bool showOnCell(UiHeroDeloyPanelDragItem* cell, int id);
    void reportMissingMembers(int placed);
    void showGarrisonTroopsGuide();
    void dropFromList(int id, int cell);

    UiHeroDeployPanel& panel;
    Formation& formation;
    std::array<UiHeroDeloyPanelDragItem*, Formation::kCells> cells {};
    int guideCount = 0;
};
