#pragma once

#include "Game/Framework/UiTemplate.h"

class UiHeroChangeCardSelectListItem;
class UiHeroChangeCardSelectSingleItem;

/// A choice among heroes: for an exchange of cards, or as the heroes whom the player dreams of. OK hands it to a page
/// of the card exchange, or to the server.
class UiHeroChangeCardSelectPanel : public UiTemplate {
public:
    using Cell = UiHeroChangeCardSelectSingleItem;

    /// A source is one of the player's heroes, and listed at once. For the others the opener fills the list.
    enum Type {
        kChangeSource = 0,
        kChangeTarget = 1,
        kRebirthSource = 2,
        kRebirthTarget = 3,
        kDegradeSource = 4,
        kPursued = 5,
        kNewHeroSource = 6,
        kNewHeroMaterial = 7, // held heroes of the source's class
    };
    static constexpr int kMaxPursued = 5;

    void setPanelType(int type);
    void setMaxCanSelected(int count) { maxCanSelect = count; }
    void setChangeHeroType(int heroType, int heroId);
    void refreshByType();
    void setChangeHeroId() { refreshById(); }
    void refreshById();

    void setHeroSelectedByType(int heroType, bool on);
    void setHeroSelectedById(int heroId, bool on);
    bool isHeroSelectedByType(int heroType) const { return isSelected(heroType); }
    bool isHeroSelectedById(int heroId) const { return isSelected(heroId); }
    Cell* getHeroItemByType(int heroType) const;
    Cell* getHeroItemById(int heroId) const;
    int checkInvalidType(int heroType, bool warn) const; // a TargetVerdict
    void onItemSelectedStageChange(Cell* cell);
    void onClickedBtn(int button); // 0 OK, 1 close

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onHide() override;

private:
    bool isForChange() const { return panelType == kChangeSource || panelType == kChangeTarget; }
    bool isForRebirth() const { return panelType == kRebirthSource || panelType == kRebirthTarget; }
    bool isForNewHero() const { return panelType == kNewHeroSource || panelType == kNewHeroMaterial; }

    std::vector<int> listByType() const;
    void showCandidates(std::vector<int> listed, bool isTypeList);
    void fillCell(Cell* cell, int candidate) const;
    void drawCandidate(Cell* cell, int candidate) const;

    bool isSelected(int candidate) const;
    bool isFull() const;
    void setTicked(int candidate, bool on);
    void untickAll();
    void showCount(int limit);
    void handOver() const;

    UiList<UiHeroChangeCardSelectListItem>* grid = nullptr;
    engine::Widget* btnOk = nullptr;
    engine::Text* txtTitle = nullptr;
    engine::Text* txtSelected = nullptr;
    engine::Node* nodeCounter = nullptr;

    int panelType = -1;
    int maxCanSelect = -1;
    int sourceHeroType = -1;
    int sourceHeroId = -1;
    std::vector<int> candidates; // types or ids
    std::vector<int> selection; // the same, as they were ticked
};
