#pragma once

#include "Game/Framework/UiComponent.h"

/// Some of the player's heroes, and where they are.
struct TroopListEntry {
    enum Kind { kCapital, kStationed, kMoving, kTransferring, kConvoying, kRetreating, kGathering, kReviving };

    int heroId = 0; // the type of the one whose head shows
    int cityId = 0;
    int count = 0;
    int bestValue = 0; // his strength, while single heroes are gathered
    int moveId = 0;
    int moveType = 0; // 1 a retreat
    int recordId = 0; // of a convoy or of gatherers
    int groupNo = 0;
    Kind kind = kCapital;

    bool operator==(const TroopListEntry&) const = default;
};

/// A row of the troop list. A tap takes the player to these troops.
class UiCountryWarTroopListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarTroopListItem.csb";

    void onInit() override;
    void setEntry(const TroopListEntry& troops);

private:
    std::string describe() const;
    void goThere() const;

    engine::ImageView* imgHead = nullptr;
    engine::Text* txtPlace = nullptr;
    engine::Text* txtCount = nullptr;
    TroopListEntry entry { .cityId = -1 };
};
