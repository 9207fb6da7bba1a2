#pragma once

#include "Game/Ui/DrawCardPanel/UiChangeCardSingleResultPanel.h"

/// A hero before and after he was changed into a new one.
class UiChangeNewCardSingleResultPanel : public UiRevealPanel {
public:
    void showSingleCard(int oldHeroId, int newHeroId);

protected:
    void bindMembers() override;

private:
    UiHeroCardShowItem* newCard = nullptr;
};

/// Up to ten cards that an exchange gave back.
class UiChangeCardMultiResultPanel : public UiTenCardsPanel {
public:
    void showMultiCardReward(const int* heroIds, int count) override;
    void closeSelf() override;

protected:
    void bindMembers() override;
    void onCardTapped(int heroId) override;
};
