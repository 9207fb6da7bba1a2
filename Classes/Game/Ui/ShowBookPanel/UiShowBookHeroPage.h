/*
 * Declares the catalogue page that lists heroes. Two filters, by camp and by degree, narrow what
 * the chosen tab admits, and the base page keeps the resulting list and the selection. The base
 * calls back into listEntries() for the types and into showDetails() for the chosen one. Setting a
 * hero or stepping by places goes through the base's selection, so list and details change
 * together.
 */
#pragma once

#include "Game/Ui/Common/Parts/UiHeroDetails.h"
#include "Game/Ui/ShowBookPanel/UiShowBookPage.h"

struct HeroConfig;

/// All heroes of the game, by their soldiers, camp and degree.
class UiShowBookHeroPage : public UiShowBookPage {
public:
    static constexpr const char* kLayout = "ui/showbookPanel/showBookHeroPage.csb";

    // The war-coin shop lays its heroes out alike.
    static UiShowBookFilter::Look campFilter(int buttonSound);
    static UiShowBookFilter::Look degreeFilter(int buttonSound);
    static const UiHeroDetails::Style kDetailsStyle;

    void onInit() override;
    void setHeroType(int heroType) { select(heroType); }
    void offsetHero(int places) { moveSelection(places); }
    // The filter pointers start as null, so both kind setters need the filters to be bound first.
    void setHeroCountryKind(int camp, bool updateCaption) { camps->setValue(camp, updateCaption); }
    void setHeroGradeKind(int degree, bool updateCaption) { degrees->setValue(degree, updateCaption); }

private:
    std::vector<int> listEntries(int tab) const override;
    void showDetails(int type) override;
    void showMasterItems(int heroType);
    void showFollowerGroup(const HeroConfig& hero);

    UiShowBookFilter* camps = nullptr;
    UiShowBookFilter* degrees = nullptr;
    UiHeroDetails* details = nullptr;
    engine::Node* txtMasterTitle = nullptr;
    engine::Text* txtMasterItems = nullptr;
    engine::Widget* btnFollower = nullptr;
    engine::Text* txtFollower = nullptr;
    int shownType = -1; // stays when the filters admit nobody
    int followerTag = -1;
};
