#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/CountryWarCityPanel/ForageExchange.h"

struct S2CCommonAwardResult;

/// Forage and soldiers go into a city's store for coins, or come out of it. The server takes no request for it.
class UiCountryWarCityManageForagePanel : public UiTemplate {
public:
    void bindData(int city, int mode); // ForageExchange::Mode
    void refreshUi();
    void limitValues(int forage, int soldiers);
    int limitForageCount(int wanted) const { return exchange.limit(kForage, wanted); }
    int limitSoldierCount(int wanted) const { return exchange.limit(kSoldiers, wanted); }
    /// One more step of a good; a tip says why not.
    bool canTurnAdd(int good) const;

private:
    struct Column {
        RichTextEx* txtStore = nullptr;
        RichTextEx* txtOwn = nullptr;
        RichTextEx* txtCount = nullptr;
        engine::LoadingBar* barStore = nullptr;
        engine::Slider* slider = nullptr;
    };

    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void bindColumn(int good, const std::string& word, const char* minus);
    void onShow() override;

    void readMeans();
    void initTurnCount();
    void refreshBaseInfo();
    void refreshSliderCounter();
    void updateCityResourceStorage();
    void refreshDynamicUi();
    void updateSliderBarPosition();

    void step(int good, int steps);
    void onSlid(int movedGood);
    void onConfirm() const;
    void onAnswer(const S2CCommonAwardResult& answer, int failedText);

    std::array<Column, 2> columns;
    engine::Text* txtCoins = nullptr;
    engine::Text* txtPrice = nullptr;

    int cityId = 0;
    ForageExchange exchange;
};
