#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Cells/RowPool.h"

class UiCountryWarSetHeroItem;
struct CountryEncampInfo;

/// A panel whose rows are the player's groups. What is picked is its state: a row out of view has no object.
class GroupChoicePanel : public UiTemplate {
public:
    virtual int getSelectedCount() const = 0; // of heroes
    virtual void onHeroSelected(int heroId, bool on) = 0;
    virtual void onGroupSelected(int position, bool on) = 0;
};

/// A group that can be sent: its heroes, where it stands and what its march costs. A tap picks it or drops it.
class UiCountryWarMoveHeroListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarMoveHeroListItem.csb";
    enum MoveType { kDispatchRow = 0, kEscapeRow = 1 };

    void onInit() override;
    MoveType getMoveType() const { return moveType; }
    void setMoveType(MoveType type) { moveType = type; }
    /// Without a target, the row tells the cost of the way from the capital.
    void setTarget(int cityId, int cost);
    void setInfo(const CountryEncampInfo& group, bool selected);
    void showHeroes(const CountryEncampInfo& group, int displayType);
    UiCountryWarSetHeroItem* getItem(int index) const;

    /// -1 unticks, 1 ticks, 0 toggles. Only the look: no panel hears of it.
    void handleCheckBoxWholeRowChange(int how);
    void handleWholeRowSelected(bool on);
    void setBg();

private:
    GroupChoicePanel* findPanel() const;
    void onTapped();

    std::array<UiCountryWarSetHeroItem*, 5> cells {};
    engine::Text* txtCity = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtCost = nullptr;
    engine::Text* txtFighting = nullptr;
    engine::Text* txtTroops = nullptr;
    std::array<engine::Node*, 2> backgrounds {}; // plain, picked
    engine::CheckBox* checkBox = nullptr;

    MoveType moveType = kDispatchRow;
    int targetCityId = 0;
    std::vector<int> heroIds;
};

class UiCountryWarMoveHeroListItemCache
    : public RowPool<UiCountryWarMoveHeroListItemCache, UiCountryWarMoveHeroListItem, 6> { };
