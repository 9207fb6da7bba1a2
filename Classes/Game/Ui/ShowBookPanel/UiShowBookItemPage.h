#pragma once

#include "Game/Ui/ShowBookPanel/UiShowBookPage.h"

class UiItemDetails;

/// The types of the items that appear in the game, the best first. A genre below 0 admits all; the kinds are those of
/// hasPropertyKind().
std::vector<int> listItemCatalogue(int genre, int propertyKind);

/// All items of the game, by their genre and their properties.
class UiShowBookItemPage : public UiShowBookPage {
public:
    static constexpr const char* kLayout = "ui/showbookPanel/showBookItemPage.csb";

    void onInit() override;
    void setItemType(int itemType) { select(itemType); }
    void offsetItem(int places) { moveSelection(places); }
    /// As hasPropertyKind() counts.
    void setItemPropertyKind(int kind, bool updateCaption) { propertyKinds->setValue(kind, updateCaption); }

protected:
    template <class Row> void bindCatalogue()
    {
        bindPage<Row>({ "btn_all", "btn_wu", "btn_kai", "btn_shu", "btn_ma" });
        bindFilterAndDetails();
    }

private:
    void bindFilterAndDetails();
    std::vector<int> listEntries(int tab) const override;
    void showDetails(int type) override;

    UiShowBookFilter* propertyKinds = nullptr;
    UiItemDetails* details = nullptr;
    int shownType = -1; // stays when the filters admit nothing
};
