/*
 * Declares a tab that carries its table row, its kind, its height and its fold state, so that the
 * panel can lay out and mark the tree by asking its tabs. Setting these values moves nothing; the
 * panel does the layout afterwards.
 */
#pragma once

#include "Game/Framework/UiComponent.h"

struct GameBookConfig;

/// A chapter's heading in the book's tree, or one of its pages.
class UiGameBookTabItem : public UiComponent {
public:
    enum ItemType { kHeader, kEntry };

    static UiGameBookTabItem* create(const GameBookConfig& row);
    void onInit() override;
    void refreshItemInfo(int group, int item);
    void selectItem(bool isSelected);
    void onClickTab();

    const GameBookConfig* getGameBookConfig() const { return config; } // or null
    void setGameBookConfig(const GameBookConfig* row) { config = row; }
    int getItemType() const { return itemType; }
    void setItemType(int type) { itemType = type; }
    int getItemHeigh() const { return itemHeight; }
    void setItemHeigh(int height) { itemHeight = height; }
    // Being shown is the node's own visibility, so there is no second flag to keep in step.
    bool getItemShow() const { return isVisible(); }
    void setItemShow(bool show) { setVisible(show); }
    // Meaningful for headers: the panel reads it to decide which way a click on the current header
    // turns.
    bool getItemOpen() const { return isUnfolded; }
    void setItemOpen(bool open) { isUnfolded = open; }

private:
    engine::Text* txtTitle = nullptr;
    engine::Node* imgNormal = nullptr;
    engine::Node* imgSelected = nullptr;
    const GameBookConfig* config = nullptr;
    int itemType = kHeader;
    int itemHeight = 0;
    bool isUnfolded = false;
};
