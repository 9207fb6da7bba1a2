/*
 * Lays down the page that takes a card back to an earlier level. The base fixes the order of the
 * work: take a source, get its refund, show before and after, price and returned cards. The hero
 * and item pages fill in the steps by passing their source to the matching rules and drawing with
 * their own kind of cell.
 */
#pragma once

#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/ChangeCardPanel/UiExchangePage.h"

class UiHeroOperateSmallCard;
class UiHeroRectangeItem;
class UiItemChangeCardHolder;

/// A card goes back to the level at which it last advanced, and the experience above that returns as cards.
class UiDeLevelPage : public UiExchangePage {
public:
    void clearPage();
    virtual void doRefresh() = 0; // the list
    // Draws from the refund of the current source and leaves the list alone, which is
    // doRefresh()'s part.
    void refreshPanel();
    void showMaterial();
    // This and getCost() each work out the whole refund for one number.
    int getReturnExp() const { return getRefund().experience; }
    int getCost() const { return getRefund().price; }

protected:
    void onInit() override;
    // Reads the card as it is now, so the result changes with its level and experience. A caller
    // that needs several values should keep one result.
    virtual LevelRefund getRefund() const = 0;
    virtual void showBeforeAndAfter(int targetLevel) = 0;
    virtual void showStack(int slot, const CardStack* stack) = 0; // null hides the slot

    /// A card that is refused leaves the source as it was.
    void pick(int cardId);
    /// Tells the player what lacks.
    bool canAfford(int nothingReturnsText, bool (*requireRoom)(int newCards)) const;

    engine::Text* txtDescription = nullptr;
};

class UiHeroDeLevelCardPage : public UiDeLevelPage {
public:
    static constexpr const char* kLayout = "ui/changeCard/heroDelevelCardPage.csb";

    void onInit() override;
    int checkInvalidType(int heroId, bool showTip) const override { return checkHeroToDeLevel(heroId, showTip); }
    void doRefresh() override { showCards(listHeroesToDeLevel()); }
    void setSrcHeroID(int heroId) { pick(heroId); }
    // Static, because it depends on the hero alone and not on the page's source.
    static int getDelevelTargetLevel(int heroId) { return refundOfHero(heroId).targetLevel; }

private:
    LevelRefund getRefund() const override { return refundOfHero(getSource()); }
    void showBeforeAndAfter(int targetLevel) override;
    void showStack(int slot, const CardStack* stack) override;
    void onOk() override;
    void onDeLevelHeroResult() { clearPage(); }

    UiHeroOperateSmallCard* before = nullptr;
    UiHeroOperateSmallCard* after = nullptr;
    // One slot for each degree of experience card is enough, since a refund holds at most one
    // stack for each.
    std::array<UiHeroRectangeItem*, kExperienceDegrees> slots {};
};

class UiItemDeLevelCardPage : public UiDeLevelPage {
public:
    static constexpr const char* kLayout = "ui/changeCard/itemDelevelCardPage.csb";

    void onInit() override;
    int checkInvalidType(int itemId, bool showTip) const override { return checkItemToDeLevel(itemId, showTip); }
    void doRefresh() override { showCards(listItemsToDeLevel()); }

private:
    LevelRefund getRefund() const override { return refundOfItem(getSource()); }
    void showBeforeAndAfter(int targetLevel) override;
    void showStack(int slot, const CardStack* stack) override;
    void onOk() override;
    void onDeLevelItemResult() { clearPage(); }

    UiItemChangeCardHolder* before = nullptr;
    UiItemChangeCardHolder* after = nullptr;
    std::array<UiItemChangeCardHolder*, kExperienceDegrees> slots {};
};
