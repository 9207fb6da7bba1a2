#pragma once

#include "Game/Framework/UiBindComponent.h"

#include <optional>

/// What the pages of souls and of pieces share: a filtered list, the selected entry beside it, and composing.
/// An entry is known by the type of the hero or the item that it makes.
class UiHandBookPage : public UiBindComponent {
public:
    void onShow() override;
    void onHide() override;
    void onClickedTab(int filter); // 0 lists all
    void refresh();
    void playSoulEffect();

protected:
    /// What a page calls its own.
    struct Words {
        UiNames filters;
        const char* noneAtAll;
        const char* noneOfFilter;
        const char* effect; // the animation of composing
        Message<int> changedMessage;
        int fullText;
        int tooFewText;
    };
    struct Recipe {
        int entryId = -1; // in the bag; -1 when none is held
        int held = 0;
        int needed = 0;
        int coins = 0;
    };

    /// After the page has bound its grid.
    void bindPage(const Words& words, UiListViewAutoCache* grid);
    void select(int type);
    void moveSelection(int places);
    void onComposed();

    virtual std::vector<int> listTypes(int filter) const = 0; // in the order of display
    virtual std::optional<Recipe> recipeOf(int type) const = 0; // nothing for a type that the table lacks
    virtual void showDetails(int type) = 0;
    virtual bool isStoreFull() const = 0;
    virtual void requestCompose(int entryId) = 0;
    virtual void openWaysToGet(int type) = 0;

    std::vector<int> shownTypes;
    int selectedType = -1;

private:
    void restoreSelection();
    void showEmptiness();
    void colourCost();
    void compose();

    UiListViewAutoCache* rows = nullptr;
    UiTabs* filters = nullptr;
    UiBindComponent* effect = nullptr;
    engine::Widget* btnWays = nullptr;
    engine::Widget* btnCompose = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Text* txtCost = nullptr;
    engine::Node* nodeDetails = nullptr;
    engine::Node* nodeFilters = nullptr;
    engine::Node* imgListBg = nullptr;
    engine::Node* imgNone = nullptr;
    std::array<engine::Node*, 2> emptyNotes {}; // without and with a filter

    const char* effectName = nullptr;
    Message<int> changedMessage {};
    int fullText = 0;
    int tooFewText = 0;
    int successorType = -1; // takes the selection once the server has composed the last of a stack
};
