/*
 * Splits the trade of several cards for one into a common base and two thin pages. The base holds
 * the type, the needed count and the chosen ids, and calls down for what depends on the kind of
 * card: checking it, drawing a slot, sending the request. Table numbers, degree names and the
 * listing function reach it as a recipe through the constructor.
 */
#pragma once

#include "Game/Ui/ChangeCardPanel/UiExchangePage.h"

class UiHeroCompositeCardHolder;
class UiItemCompositeHolder;
struct S2CCommonResult;

/// Several cards of one degree become one of the next. Composite type 0 takes degree A, 1 takes A+, 2 takes S.
class UiCompositePage : public UiExchangePage {
public:
    static constexpr int kSlots = 5;

    void setCompositeType(int type);
    // Setting the current type again empties the slots, reads the needed count anew and redraws
    // everything.
    void clearPage() { setCompositeType(compositeType); }
    void refreshUi();
    void refreshList();
    void refreshSlots();

protected:
    /// In what heroes and items differ.
    struct Recipe {
        int firstCount; // constants of the table, for type 0; those of the other types follow
        int firstPrice;
        int ruleFormat;
        int slotsFullFormat;
        const char* const* neededDegrees; // names, by type
        const char* const* gainedDegrees;
        // Gets 3 + type. Matching that to a row is left to the function, as hero rows count
        // degrees from 0 and item rows from 1.
        std::vector<int> (*listCards)(int degree);
    };
    explicit UiCompositePage(const Recipe& ofKind)
        : recipe(ofKind)
    {
    }
    void onInit() override;
    virtual void showSlot(int slot, int cardId) = 0; // -1 for none
    virtual void request(const std::vector<int>& cardIds, int degree) = 0;

    void choose(int cardId);
    void takeBack(int cardId);
    const char* getNeededDegree() const { return recipe.neededDegrees[compositeType]; }

private:
    void onOk() override;
    int getPrice() const;

    // Only a reference is kept, so the recipe must outlive the page; the static kRecipe members
    // do.
    const Recipe& recipe;
    RichTextEx* txtRule = nullptr;
    int compositeType = 0;
    int neededCount = kSlots;
    // In slot order: index 0 is drawn in slot 0. Never longer than neededCount.
    std::vector<int> chosenIds;
};

class UiHeroCompositeCardPage : public UiCompositePage {
public:
    static constexpr const char* kLayout = "ui/changeCard/heroCompositeCardPage.csb";

    UiHeroCompositeCardPage();
    void onInit() override;
    int checkInvalidType(int heroId, bool warn) const override;
    void onSelectHero(int heroId) { choose(heroId); }
    void onUnSelectHero(int heroId) { takeBack(heroId); }

private:
    void showSlot(int slot, int heroId) override;
    void request(const std::vector<int>& heroIds, int degree) override;
    void onRecvCompositeResult(const S2CCommonResult& answer);

    static const Recipe kRecipe;
    std::array<UiHeroCompositeCardHolder*, kSlots> slots {};
};

class UiItemCompositePage : public UiCompositePage {
public:
    static constexpr const char* kLayout = "ui/changeCard/itemCompositePage.csb";

    UiItemCompositePage();
    void onInit() override;
    int checkInvalidType(int itemId, bool showTip) const override;
    void selectEquipItem(int itemId) { choose(itemId); }
    void onUnSelectItem(int itemId) { takeBack(itemId); }

private:
    void showSlot(int slot, int itemId) override;
    void request(const std::vector<int>& itemIds, int degree) override;
    void onRecvCompositeResult(const S2CCommonResult& answer);

    static const Recipe kRecipe;
    std::array<UiItemCompositeHolder*, kSlots> slots {};
};
