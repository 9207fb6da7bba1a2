#pragma once

#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"

/// The description of the bag's chosen item, and the ways from it to the item window and the hero window.
class UiItemOperateInroduce : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/itemOperatePanel/itemOperateIntroduce.csb";

    void onInit() override;
    // The bag's filters, which the item window takes over.
    virtual int getFilterGeneType() const { return genre; }
    virtual void setFilterGeneType(int chosenGenre) { genre = chosenGenre; }
    virtual int getFilterPropertyType() const { return propertyKind; }
    virtual void setFilterPropertyType(int kind) { propertyKind = kind; }

    void setItemID(int id);
    void refresh();

private:
    void openItemWindow(bool toLevelUp) const;
    void openHeroWindow() const;

    UiItemBigShow* bigView = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtOwner = nullptr;
    engine::Node* imgOwner = nullptr;
    RichTextEx* txtMasters = nullptr;
    std::array<PropertyLine, 2> properties {};
    std::array<engine::Text*, 2> txtBases {};
    int itemId = -1;
    int genre = -1;
    int propertyKind = -1;
};
