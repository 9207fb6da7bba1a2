#pragma once

#include "Game/Framework/UiComponent.h"

class UiHeroRectangeItem;
struct HeroConfig;
struct HeroEntry;

/// A hero who may be used up for another. A tap tells the row's index to the page that is its source, or tells the
/// player why the hero cannot be used.
class UiHeroOperateHeroListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateHeroListItem.csb";
    enum Source { kLevelUpList, kAdvanceList };

    void onInit() override;
    void onClose() override;
    virtual bool getSelected() const { return selected; }
    virtual void setSelected(bool on) { selected = on; }
    void setSource(int list) { source = list; }
    void setHeroID(int id);

private:
    void showVip(int level);
    void onClicked();

    UiHeroRectangeItem* cell = nullptr;
    engine::BitmapText* fntSkill = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtFight = nullptr;
    engine::Text* txtCost = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::ImageView* imgFollower = nullptr;
    engine::ImageView* imgVip = nullptr;
    engine::Node* lockMask = nullptr;
    std::array<engine::Node*, 11> hindranceMarks {};
    std::string plainVipPicture; // the layout's
    int heroId = -1;
    int source = -1;
    bool selected = false;
};
