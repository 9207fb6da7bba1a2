#pragma once

#include "Game/Ui/BuildingPanel/BlockWindows.h"

struct NationEntry;
struct TextValue;

/// The town hall's upgrade, beside a sheet of the player's standing and of what his fields produce.
class UiBuildingKingHousePage : public UiBuildingBlockPage {
public:
    static constexpr const char* kLayout = "ui/building/buildingKingHousePage.csb";

    void onInit() override;
    void refreshUi() override;

private:
    void showRole();
    void showPost();
    void showStanding(const NationEntry& nation);
    void showSoldiers();
    void showProducers();
    void setLabel(std::string_view name, const TextValue& value);
    /// The name of a table's row; without the row the label stays as it is.
    template <class Record> void showNameOf(std::string_view name, int id);
};

class UiBuildingKingHousePanel : public UiBuildingBlockWindow {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override { bindWindow<UiBuildingKingHousePage>("buildingPage"); }
};
