/*
 * Declares the row for one candidate and the paged, filtered list of such rows. The list keeps the
 * ids, the filter and the page, hands a row its id through showCandidate, and reads the formation
 * without changing it. A row is also the source of a drag: it supplies the dragged image and hides
 * itself until the drag ends.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/Common/Drag/UiDragManager.h"
#include "Game/Ui/Common/Parts/HeroFilter.h"

class UiHeroDeployItem;
class UiHeroDeployPanel;
class UiPageIndicator;
struct Formation;

/// One who waits below the grid, to be dragged onto it.
class UiHeroDeloyPanelListItem : public UiComponent, public UiDragCreater {
public:
    static constexpr const char* kLayout = "ui/heroDeployPanel/heroDeployListItem.csb";

    void onInit() override;
    void onClose() override { reset(); }
    void reset();
    /// With the marks that the mission gives him.
    void showCandidate(const Formation& team, int id);
    // The next three fill the slot by different keys; showCandidate picks one by the mission.
    void setHeroID(int id);
    void setMercenaryHeroKeyID(int key);
    void setHeroWithParams(int type, int level, int grade, int tactic);
    int getHeroID() const;
    int getMercenaryHeroKeyID() const;
    int getHeroType() const;
    int getShownId() const; // whichever of the three
    virtual bool getSelected() const { return isSelected; }
    virtual void setSelected(bool selected) { isSelected = selected; }

    engine::Node* createDragObject() override;
    void onStartDrag() override { setVisible(false); }
    // The row comes back whatever the result of the drag; a hero who was placed leaves when the
    // list is refreshed.
    void onEndDrag(int) override { setVisible(true); }

private:
    void onTouched(engine::Widget* area, engine::TouchPhase phase);

    UiHeroDeployItem* slot = nullptr;
    // Read by touches and drags, so showCandidate must have filled the row before it is used.
    const Formation* formation = nullptr;
    bool isSelected = false;
};

/// The heroes who may be placed, ten to a page, and their two filters.
class UiDeployHeroList : public UiBindComponent {
public:
    UiDeployHeroList(UiHeroDeployPanel& owner, const Formation& team)
        : panel(owner)
        , formation(team)
    {
    }
    void onInit() override;
    void reset();
    // Also stops a page turn that is under way; the ids stay.
    void freeRows();
    void setFrozen(bool isFrozen);

    void refreshHeroList();
    const std::vector<int>& getIds() const { return ids; }
    void setSelHeroCountry(int country);
    void setSelHeroGrade(int grade);
    void jumpToListPage(int target);
    void rewind() { page = 0; } // shows with the next refresh

private:
    void showFilters();
    void showIds();
    int getPageCount() const;
    void checkPageButtonEnable();

    UiHeroDeployPanel& panel;
    const Formation& formation;
    UiList<UiHeroDeloyPanelListItem>* rows = nullptr;
    UiPageIndicator* indicator = nullptr;
    engine::Widget* btnLeft = nullptr;
    engine::Widget* btnRight = nullptr;
    engine::BitmapText* fntCountry = nullptr;
    engine::BitmapText* fntGrade = nullptr;

    // Row i shows ids[i].
    std::vector<int> ids;
    HeroFilter filter;
    // Counted from 0; showIds clamps it to the pages there are.
    int page = 0;
};
