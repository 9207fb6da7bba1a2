/*
 * Declares the cell for one technology and the list row that holds two of them side by side. The
 * row binds its cells when it is initialised, and each cell is then given its own entry through
 * bindData, which also redraws it.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/GuildRecords.h"

/// One technology of the list. A tap opens its donations.
class UiNationTechDonateListSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationTechDonateListSingleItem.csb";

    void onInit() override;
    void bindData(const GuildTechEntry& entry);
    void refreshUi();

private:
    engine::BitmapText* fntName = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtPoints = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::LoadingBar* barPoints = nullptr;
    engine::ImageView* imgIcon = nullptr;
    engine::ImageView* imgCurrency = nullptr;
    engine::Node* imgRecommended = nullptr;
    engine::Node* imgTopLevel = nullptr;
    engine::Node* nodeProgress = nullptr;
    engine::Node* txtPriceCaption = nullptr;
    // The cell's own copy, which a tap passes on, so it does not rely on the guild's list staying
    // unchanged.
    GuildTechEntry tech {};
};

class UiNationTechDonateListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationTechDonateListItem.csb";
    void onInit() override { bindParts(cells, "item_%d"); }
    // An index other than 0 or 1 gives null, so callers must check the result.
    UiNationTechDonateListSingleItem* getSingleItem(int i) const { return i == 0 || i == 1 ? cells[i] : nullptr; }

    std::array<UiNationTechDonateListSingleItem*, 2> cells {};
};
