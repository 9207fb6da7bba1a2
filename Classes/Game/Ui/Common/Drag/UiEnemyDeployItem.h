/*
 * Declares the cell for one place of the enemy's line-up. Row and column are its input: once
 * neither is negative, setting one redraws the cell and updates what the getters report. Effects
 * and the blood bar can be driven from outside on top of that.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Cells/CellEffect.h"

struct DeployHeroItem;
struct HeroConfig;

/// A place on the enemy's side before a battle: it shows whoever stands at its row and column.
class UiEnemyDeployItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/enemyDeployItem.csb";
    using ClickCallback = std::function<void(UiEnemyDeployItem* slot)>;

    void onInit() override;
    virtual bool getIsEmpty() const { return isEmpty; }
    // Changes the flag alone: nothing is shown or hidden, and the next refresh of a set place
    // overwrites it.
    virtual void setIsEmpty(bool empty) { isEmpty = empty; }
    virtual int getRow() const { return row; }
    virtual void setRow(int number);
    virtual int getCol() const { return column; }
    virtual void setCol(int number);
    void refresh();

    int getFighting() const;
    int getSoldierKind() const { return soldierKind; } // -1 while empty

    void playSoldierKindEffect(bool play);
    void playRestainEffect(bool play); // the player's soldiers in this row counter these
    // Lasts until a refresh finds a hero to draw, which decides anew by the type of battle.
    void showBlood(bool shown);
    void setBlood(float percent);
    void setClickedEvent(const ClickCallback& callback) { onClick = callback; }

private:
    // Null while row or column is negative, without asking the bag.
    const DeployHeroItem* findTroop() const;
    void draw(const DeployHeroItem& troop, const HeroConfig& hero);

    engine::Node* nodeVisual = nullptr;
    engine::ImageView* imgPortrait = nullptr;
    engine::ImageView* imgFrame = nullptr;
    engine::Node* imgEmptyFrame = nullptr;
    engine::ImageView* imgSoldierBg = nullptr;
    engine::ImageView* imgSoldierKind = nullptr;
    std::array<engine::Node*, 4> imgPoints {};
    engine::ImageView* imgBackground = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgTactic = nullptr;
    engine::Node* imgBloodBg = nullptr;
    engine::LoadingBar* barBlood = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    CellEffect restraint;

    // -1 means not yet set; both have to be 0 or more before anything is drawn.
    int row = -1;
    int column = -1;
    bool isEmpty = true;
    int soldierKind = -1;
    ClickCallback onClick;
};
