/*
 * Fits souls into the shared handbook page. The base class runs the filter, the selection and
 * composing, and calls the overrides here for the list, the recipe and the details. Both public
 * setters only pass on to the base's selection.
 */
#pragma once

#include "Game/Ui/HandBookPanel/UiHandBookPage.h"

class UiHandBookHeroListItem;
class UiHeroDetails;

/// The souls that the player holds, and the hero whom the selected ones make.
class UiHandBookHeroPage : public UiHandBookPage {
public:
    static constexpr const char* kLayout = "ui/handbookPanel/handBookHeroPage.csb";

    void onInit() override;
    void onShow() override;
    void setHeroPieceID(int heroType) { select(heroType); }
    // Counts places in the filtered list and wraps round at both ends.
    void offsetHero(int places) { moveSelection(places); }

private:
    std::vector<int> listTypes(int filter) const override;
    std::optional<Recipe> recipeOf(int type) const override;
    void showDetails(int type) override;
    bool isStoreFull() const override;
    void requestCompose(int entryId) override;
    void openWaysToGet(int type) override;
    void onSoulComposed(const int& hero);

    UiList<UiHandBookHeroListItem>* grid = nullptr;
    UiHeroDetails* details = nullptr;
};
