#pragma once

#include "Game/Framework/UiTemplate.h"

class UiBindComponent;
struct FailJumpConfig;

/// A lost stage, with advice on how to grow stronger. Who has followed one comes back to the home city.
class UiDuplicateResultFailPanel : public UiTemplate {
public:
    /// The categories of the advice table.
    enum Advice {
        kFillTeam,
        kStrongerTeam,
        kStrongestTeam,
        kHeroLevel,
        kHeroAdvance,
        kResearch,
        kEmptySlot,
        kBetterItem,
        kItemAdvance,
        kFortune,
        kDraw,
    };

    void updateFail();
    /// Opens the screen that the advice is about.
    void checkJump(int category);
    static int backToPreviousStage();

    // FailAdvice.cpp: whether an advice applies to the current team, and to which hero or item.
    static bool isAdviceDue(int category);
    static bool checkFightingMax();
    static bool checkJumpHeroLevelUpPanel(int& heroId);
    static bool checkJumpHeroAdvancePanel(int& heroId);
    static bool checkJumpColleagePanel();
    static bool checkJumpEquipNull(int& heroId, int& itemId);
    static bool checkJumpEquipChange(int& heroId, int& itemId);
    static bool checkJumpEquipAdvancePanel(int& itemId);
    static bool checkJumpDrawcardPanel();
    /// Spare heroes: of a degree from 0 and a grade, or of one type.
    static int getConsumableCardCount(int degree, int grade, int);
    static int getConsumableCardCount(int heroType);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void showAdvice(engine::Widget* tip, const FailJumpConfig& advice);

    std::array<engine::Widget*, 3> tips {};
    UiBindComponent* banner = nullptr; // a layout need not have it
    bool hasJumped = false;
};
