#pragma once

#include "Game/Framework/UiComponent.h"

class UiGoodsItem;
class UiHeroDegradeListItem;
class UiHeroSelectItem;
class UiItemChangeDegreeListItem;

/// What the pages of the card exchange share: a grid of the player's heroes or items, in which those that the page
/// refuses are grey, and the button that starts the exchange. A page hears the bus until its panel closes, also while
/// it is hidden.
class UiExchangePage : public UiComponent {
public:
    /// Why the page refuses a card; 0 when it doesn't.
    virtual int checkInvalidType(int cardId, bool showTip) const = 0;
    /// 0 is the OK button.
    void onClickedBtn(int button);

    // The cell that shows a card, or null.
    UiHeroSelectItem* getHeroItemById(int heroId) const;
    UiGoodsItem* getSelectItemById(int itemId) const;

protected:
    virtual void onOk() = 0;

    /// The cells of heroes tell of a tap by the bus; a hidden page does not listen.
    void bindHeroGrid(Message<int> tapMessage, const std::function<void(int heroId)>& onTap, bool isGradual = false);
    void bindUnmarkedHeroGrid(Message<int> tapMessage, const std::function<void(int heroId)>& onTap);
    void bindItemGrid(std::string_view name, const std::function<void(int itemId)>& onTap);
    void showCards(std::vector<int> cardIds);

    // For the pages that work on one card, the source.
    void bindSourceArea();
    void setSource(int cardId); // -1 for none
    int getSource() const { return sourceId; }
    void markCell(int cardId);
    engine::Text* getCost() { return getWidget<engine::Text>("txt_cost"); } // some pages have a line of their own
    /// Green or red, as the player's gold suffices.
    void showGoldPrice(int price);

    engine::Widget* btnOk = nullptr;

private:
    void bindControls();
    void hearHeroTaps(Message<int> tapMessage, const std::function<void(int heroId)>& onTap);
    void fillHeroCell(UiHeroSelectItem* cell, int heroId) const;

    std::vector<int> listedIds;
    UiListViewAutoCache* grid = nullptr; // of either kind
    UiList<UiHeroDegradeListItem>* heroGrid = nullptr; // where a hero can be marked
    UiList<UiItemChangeDegreeListItem>* itemGrid = nullptr;
    engine::Node* nodeSource = nullptr;
    engine::Node* nodeBlank = nullptr;
    int sourceId = -1;
};
