#pragma once

#include "Game/Framework/UiTemplate.h"

class UiHeroSelectListItem;
class UiHeroSelectSingleItem;
struct S2CCommonResult;

/// Several of the player's heroes are picked, to be sold or locked. The opener sets it up after each opening, and does
/// with the selection what has to be done.
class UiHeroSelectPanel : public UiTemplate {
public:
    enum Style { kSaleStyle = 0, kLockStyle = 1 };
    enum Button { kConfirm, kClose, kClear, kHelp };
    using Filter = std::function<bool(int bagIndex)>;
    using SelectedCallback = std::function<void(const std::vector<int>& heroIds)>;
    using SelectedCheck = std::function<bool(int heroId, const std::vector<int>& selection, bool select)>;

    void showStyle(Style newStyle);
    void setMaxCanSelected(int count) { setup.limit = count; } // 0 or less: any number
    void setSortType(int order); // of HeroProcessor::sortHero
    void setHeroFilterFunction(Filter filter);
    void setSelectedCallBack(SelectedCallback callback) { setup.onConfirmed = std::move(callback); }
    void setHeroSelectedCheckFunction(SelectedCheck check) { setup.mayChange = std::move(check); }

    void setHeroSelected(int heroId, bool select);
    bool isHeroSelected(int heroId) const;
    UiHeroSelectSingleItem* getHeroItemById(int heroId) const; // null while he is out of view
    void onItemSelectedStageChange(const UiHeroSelectSingleItem* card);
    void onClickedBtn(int button);
    void refresh() override;

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;
    void onHide() override;
    void onClose() override;

    void fillCard(UiHeroSelectSingleItem* card, int heroId) const;
    void changeSelection(int heroId, bool select);
    void clearSelection();
    void showTotals();
    void quickSellSelect(bool select);
    void onSellHerosResult(const S2CCommonResult& answer);
    void onLockResult(const S2CCommonResult& answer);

    UiList<UiHeroSelectListItem>* rows = nullptr;
    engine::Text* txtSelected = nullptr;
    engine::Text* txtCoins = nullptr;
    engine::Text* txtMerit = nullptr;
    std::array<engine::Widget*, 4> buttons {};
    engine::CheckBox* checkQuick = nullptr;
    engine::Node* helpBox = nullptr;

    struct Setup {
        int limit = -1;
        int order = 0;
        Filter admits;
        SelectedCallback onConfirmed;
        SelectedCheck mayChange;
    };
    Setup setup;
    Style style = kSaleStyle;
    std::vector<int> heroIds;
    std::vector<int> selection; // in the order of the taps
    int coins = 0; // as shown: when the sale's answer comes, its heroes are gone
    int merit = 0;
};
