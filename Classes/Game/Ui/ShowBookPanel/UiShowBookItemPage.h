#pragma once

#include "Game/Ui/ShowBookPanel/UiShowBookPage.h"

class UiItemDetails;

/// All items of the game, by their genre and their properties.
class UiShowBookItemPage : public UiShowBookPage {
public:
    static constexpr const char* kLayout = "ui/showbookPanel/showBookItemPage.csb";

    void onInit() override;
    void setItemType(int itemType) { select(itemType); }
    void offsetItem(int places) { moveSelection(places); }
    /// As hasPropertyKind() counts.
    void setItemPropertyKind(int kind, bool updateCaption) { propertyKinds->setValue(kind, updateCaption); }

private:
    std::vector<int> listEntries(int tab) const override;
    void showDetails(int type) override;

    UiShowBookFilter* propertyKinds = nullptr;
    UiItemDetails* details = nullptr;
    int shownType = -1; // stays when the filters admit nothing
};
