#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Cells/CardRow.h"

class UiHeroRectangeItem;
struct HeroConfig;

/// A cell of the hero choice: a type, or one of the player's heroes. It skips what it shows already.
class UiHeroChangeCardSelectSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/heroSelectPanel/heroSelectSingleItem.csb";

    void onInit() override;
    virtual int getHeroType() const { return heroType; } // -1 for a hero who is shown by his id
    virtual int getHeroID() const { return heroId; }
    virtual bool getSelected() const { return selected; }
    virtual int getItemIndex() const { return itemIndex; }
    virtual void setItemIndex(int index) { itemIndex = index; }

    /// With `openCheck` a type that the player does not know is grey.
    void setHeroType(int type, bool openCheck, int level, int grade, int tactic, int id);
    void setHeroId(int id);
    void setSelected(bool on);
    void setVipLevelVisible(bool) { imgVipBg->setVisible(false); } // VIP marks are out of use
    void setGray(bool gray);
    void reset();

private:
    void draw(const HeroConfig& hero, int level, int grade, int tactic);
    void onTapped();

    UiHeroRectangeItem* icon = nullptr;
    engine::Text* txtName = nullptr;
    engine::Widget* touchArea = nullptr;
    engine::Node* sprSelected = nullptr;
    engine::ImageView* imgVip = nullptr;
    engine::Node* imgVipBg = nullptr;

    int heroType = -1;
    int heroId = -1;
    int itemIndex = -1;
    int refusalText = 0; // why the hero may not be chosen
    bool selected = false;
};

class UiHeroChangeCardSelectListItem : public CardRow<UiHeroChangeCardSelectSingleItem, 6> {
public:
    static constexpr const char* kLayout = "ui/changeCard/heroChangeListItem.csb";
    const char* cellNames() const override { return "hero_%d"; }
};
