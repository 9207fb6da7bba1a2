#pragma once

#include "Game/Ui/Common/Cells/CellEffect.h"
#include "Game/Ui/Common/Drag/UiDragManager.h"
#include "Game/Ui/Common/Drag/UiHeroDeployItem.h"

/// One of the player's nine places before a battle. Its hero is dragged to another, and swaps with whoever stands
/// there.
class UiBattlebeforeDeloyPanelHeroDragItem : public UiHeroDeployItem, public UiDragCreater, public UiDragAccepter {
public:
    void onInit() override;
    virtual int getRow() const { return row; }
    virtual void setRow(int number) { row = number; }
    virtual int getCol() const { return column; }
    virtual void setCol(int number) { column = number; }

    /// Shows whom the current team has at this place.
    void showMissionHero();
    const HeroConfig* findHero() const; // null for an empty place, and in the contest
    void playRestainEffect(bool play); // the enemy's soldiers in this row counter these

    engine::Node* createDragObject() override;
    void onStartDrag() override { showContent(false); }
    void onEndDrag(int isAccepted) override;
    void onAcceptObject(UiDragCreater* source, int reason) override;
    void onObjectEnter(UiDragCreater*) override { onShowEnter(true); }
    void onObjectExit(UiDragCreater*) override { onShowEnter(false); }
    engine::Node* getRenderNode() override { return getBoundNode(); }
    engine::Rect getTouchArea() override { return getDropArea(); }
    bool isEmpty() override { return getHeroID() < 1; }

private:
    CellEffect restraint;
    int row = -1;
    int column = -1;
};
