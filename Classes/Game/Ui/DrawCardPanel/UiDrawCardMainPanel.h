#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/DrawCardPanel/DrawRules.h"

class UiDrawCardHeroCell;
class UiDrawCardSelectCampListSingleItem;
struct S2CDrawCardSet;
struct S2CDrawCardSingle;

/// Recruiting: the map of all heroes, the favoured camp and the six draws. After an answer some cells flash, then a
/// result panel opens.
class UiDrawCardMainPanel : public UiTemplate {
public:
    // For the result panels, which call them also while this one is closed.
    void drawOperate(int kind);
    void playActiveEffect(const std::vector<int>& heroTypes);
    static void updatePriceInfo(int kind, engine::ImageView* icon, engine::Text* price);

    /// 0 when the draw can be paid; 1 without gold, 2 without merit, 3 without coins.
    static int getDrawCardOpInfo(int kind, int& means, int& ticket, int& amount);
    void onClickedBtn(int button); // 0 closes, then the kinds in their order
    /// Ends the flash and shows its result.
    void stopDrawAnimation();

    // The map
    static std::vector<int> getCampHeros(int camp) { return heroesOfCamp(camp); }
    static std::pair<int, int> indexToCell(int index); // row and column
    engine::Vec2 getCellPosition(int row, int column) const;
    UiDrawCardHeroCell* getMapCellByType(int heroType) const;
    void focusLinkedHeros(int camp);
    void clearFocusEffects();
    void refreshConnects();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;
    void onClose() override;

private:
    /// Waits while the cells flash.
    struct Result {
        int kind = -1;
        int prestige = -1;
        std::vector<int> heroIds; // none, one or ten
        std::vector<int> flashedTypes;
    };

    void bindDraws();
    void bindCamp();
    void buildMap();
    void chooseCamp();
    void showCamp(int camp);

    static void closeResultPanelIfPossiable();
    static void requestDrawCard(int kind);
    void onProcessDrawCardSingleResult(const S2CDrawCardSingle& answer);
    void onProcessDrawCardSetResult(const S2CDrawCardSet& answer);
    void startFlash(Result result);
    void onShieldTouched();
    static bool showResult(const Result& result);

    void onRefreshTimer() { refreshFreeStatus(); }
    void refreshFreeStatus();
    void refreshPrices();
    void refreshEconomyIcon();
    void refreshTips();

    engine::Node* map = nullptr;
    std::vector<UiDrawCardHeroCell*> cells; // in the table's order; lent by the pool
    engine::Widget* shield = nullptr; // over the map and the buttons
    UiDrawCardSelectCampListSingleItem* campFlag = nullptr;
    engine::Widget* btnAddCamp = nullptr;

    std::array<engine::ImageView*, kDrawKinds> priceIcons {};
    std::array<engine::Text*, kDrawKinds> prices {};
    engine::ImageView* imgFullPrice = nullptr;
    engine::Text* txtFullPrice = nullptr;
    engine::Text* txtMeritDraws = nullptr;
    RichTextEx* txtCoinCount = nullptr;
    RichTextEx* txtCoinCountdown = nullptr;
    RichTextEx* txtCoinTenCount = nullptr;
    RichTextEx* txtGoldCountdown = nullptr;
    RichTextEx* txtRareCount = nullptr;
    engine::Node* coinMark = nullptr;
    std::array<engine::Node*, 2> meritMarks {};

    Result pending;
};
