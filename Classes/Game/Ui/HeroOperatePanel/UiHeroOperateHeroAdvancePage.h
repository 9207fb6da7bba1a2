/*
 * Declares the page on which a hero gains a grade by using up others. needs says what the current
 * step takes, and the slots inherited from UiHeroMaterialPage hold what the player has chosen for
 * it. Whatever alters a slot has to end in onSlotsChanged, or the list, the hints and the button
 * no longer match.
 */
#pragma once

#include "Game/Ui/HeroOperatePanel/UiHeroMaterialPage.h"

/// A hero rises by a grade, for heroes of a quality, perhaps one of his own type, and copper.
class UiHeroOperateHeroAdvancePage : public UiHeroMaterialPage {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateAdvancePage.csb";
    enum Action { kListAdvances, kAdvance };

    void onInit() override;
    void onShow() override;
    void refresh() override;
    void refreshHeroList();
    void checkAdvance() { }
    void onClickedBtn(int action);

private:
    // A slot emptied by the player makes its kind of hero a candidate again.
    void onSlotEmptied() override { onSlotsChanged(); }
    void showGrades(int grade);
    void showConditions(const HeldHero& hero, const HeroGradeConfig& step);
    void prepareSlots(const AdvanceNeeds& wanted);
    void showSlotHints(int typeCandidates, int qualityCandidates);
    bool isEmpty(int slot) const;
    bool hasEmptySlot(int count) const; // among the first so many
    void onSlotsChanged();
    bool requireConditions(const HeldHero& hero) const;
    void advance(int heroType);
    void onClickedHero(const int& row);
    void onAdvanceHeroResult();
    void onEconomyChange();

    engine::Text* txtCost = nullptr;
    engine::Text* txtLevelNeed = nullptr;
    engine::Text* txtFollowerNeed = nullptr;
    engine::BitmapText* txtGrade = nullptr;
    engine::BitmapText* txtNextGrade = nullptr;
    std::array<engine::Node*, 2> nextGradeNotes {};
    std::array<engine::Node*, 2> highestGradeNotes {};
    std::array<engine::Node*, 2> advanceOrNote {}; // the second for a hero who is only material himself
    engine::Node* nodeBlank = nullptr;
    engine::Widget* btnAdvance = nullptr;
    // This array and the three after it are indexed by slot, in step with the cells.
    std::array<engine::Text*, kMaterialSlots> txtSlotTypes {};
    std::array<engine::Text*, kMaterialSlots> txtSlotGrades {};
    std::array<engine::ImageView*, kMaterialSlots> imgSlotDegrees {};
    std::array<engine::Node*, kMaterialSlots> hints {};
    // Written by prepareSlots alone, which needs the previous value to tell whether the slots may
    // keep their heroes.
    AdvanceNeeds needs;
};
