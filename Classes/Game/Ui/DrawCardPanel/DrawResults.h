/*
 * Declares the two panels that show a draw's outcome; the caller gives each the drawn kind with
 * setDrawInfo and the heroes with a show call, and both calls do nothing while the panel has no
 * root node.
 */
#pragma once

#include "Game/Ui/DrawCardPanel/CardPanels.h"

class UiDrawAgainBar;

/// The hero of a single draw.
class UiDrawCardResultPanel : public UiRevealPanel {
public:
    void setDrawInfo(int drawKind);
    void showSingleCard(int heroId, int prestige);
    void closeSelf() override;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void skipReveal() override;

private:
    UiDrawAgainBar* again = nullptr;
    engine::Text* txtPrestige = nullptr;
};

/// The heroes of a tenfold draw.
class UiDrawCardMultiResultPanel : public UiTenCardsPanel {
public:
    void setDrawInfo(int drawKind);
    // Reads ten ids, so the array may not be shorter.
    void showMultiCard(const int* tenHeroIds, int prestige);
    void closeSelf() override;

protected:
    void bindMembers() override;
    void onShow() override;

private:
    void showBestCard();

    UiDrawAgainBar* again = nullptr;
};
