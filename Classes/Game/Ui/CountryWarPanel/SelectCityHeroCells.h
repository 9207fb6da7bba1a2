/*
 * Declares the hero cells for choosing who sets out from a city: a clickable cell, a row of three
 * of them, and a portrait preview. The clickable cell takes an id first and draws on refresh(),
 * while the preview draws as soon as its id is set. In both, an id of -1 means that no hero is
 * shown.
 */
#pragma once

#include "Game/Ui/Common/Cells/HeroCellRow.h"

/// One of the player's heroes, grey unless he can set out.
class UiCountryWarSelectCityHerosHeroSingleItem : public ClickableHeroCell<UiCountryWarSelectCityHerosHeroSingleItem> {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSetHeroItem.csb";

    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id) { heroId = id; } // refresh() draws him
    virtual int getHeroType() const { return heroType; }
    // Kept for callers to read back; refresh() draws from the hero's id and not from this type.
    virtual void setHeroType(int type) { heroType = type; }
    void refresh();
    void updateHeroCountryWarState();
    void setActionForce(int force);
    // Forgets the id without touching the widgets, so the cell keeps its last look until it is
    // drawn again.
    void clear() { heroId = -1; }

private:
    // One node for each point of strength, from img_strength_%d; showMarks sets them from the
    // hero's force.
    std::array<engine::Node*, 10> imgForces {};
    engine::ImageView* imgState = nullptr;
    int heroId = -1;
    int heroType = -1;
};

// Three cells side by side; closing the row clears their ids.
class UiCountryWarSelectCityHerosHeroListItem : public HeroCellRow<UiCountryWarSelectCityHerosHeroSingleItem, 3> {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSelectCityHerosHeroListItem.csb";
    void onClose() override;
};

/// A portrait with its name, and a mark while the hero is not encamped.
class UiCountryWarSelectCityHeroPreviewItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSelectCityHeroPreviewItem.csb";

    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id);
    // Goes through setHeroID, so unlike the clickable cell's clear() it also hides the visual at
    // once.
    void clear() { setHeroID(-1); }
    void refresh();
    void setHeroWithParams(int heroType, int level, int grade, int tactic);
    void setGray(bool gray);
    void setShowHeroGroupInfo(bool on);
    void setClickedEvent(const std::function<void(UiCountryWarSelectCityHeroPreviewItem*)>&) { }

private:
    UiHeroRectangeItem* head = nullptr;
    engine::Node* nodeVisual = nullptr;
    engine::ImageView* imgState = nullptr;
    engine::Text* txtName = nullptr;
    int heroId = -1;
};
