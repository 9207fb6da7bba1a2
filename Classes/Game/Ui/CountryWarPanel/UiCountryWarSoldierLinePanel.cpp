/*
 * Offers three strategy targets as rows, each with three kinds of soldier line to send.
 * refreshRows fills and places the rows when the strategy arrives or the panel shows, and ends in
 * recount. A change of props needs recount alone, which works out how many lines the banners can
 * pay for.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarSoldierLinePanel.h"

#include "Game/Data/Figure.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

void UiCountryWarSoldierLinePanel::onInit()
{
    // The nine buttons run row by row, and the request counts both numbers from 1: button 5 asks
    // for row 2, kind 3.
    bindClicks(buttons, "btn_bing_%d", [](int i) { countryWar().requestSoldierLine(i / kKinds + 1, i % kKinds + 1); });
    bindAll(rows, "node_%d");
    bindAll(imgTypes, "img_bg_%d");
    bindAll(txtCities, "txt_city_%d");
    observe(kStrategyArrived, &UiCountryWarSoldierLinePanel::refreshRows);
    observe(kPropsChanged, &UiCountryWarSoldierLinePanel::recount);
}

void UiCountryWarSoldierLinePanel::onShow()
{
    UiBindComponent::onShow();
    refreshRows();
}

void UiCountryWarSoldierLinePanel::refreshRows()
{
    static constexpr const char* kTypePictures[] = { "countryWar/Countrywar_Bingxian_bg_gong.png",
        "countryWar/Countrywar_Bingxian_bg_fang.png", "countryWar/Countrywar_Bingxian_bg_xi.png" };
    static constexpr engine::Vec2 kPlaces[kTargets] = { { 110.73f, 176.08f }, { 110.73f, 90.09f }, { 110.73f, 3.09f } };
    // Advances only for a target that shows, so the rows close up: if the first target has no
    // city, the second takes the top place.
    const engine::Vec2* place = kPlaces;
    for (int i = 0; i < kTargets; ++i) {
        const StrategyUnit& target = guild().strategy.units[i];
        rows[i]->setVisible(target.cityId >= 1);
        if (target.cityId < 1)
            continue;
        showFrame(imgTypes[i], PictureTable(kTypePictures)[target.strategyType]);
        setText(txtCities[i], war::cityName(target.cityId));
        rows[i]->setPosition(*place++);
    }
    recount();
}

void UiCountryWarSoldierLinePanel::recount()
{
    static constexpr int kFirstCost = 101;
    const int banners = propBag().getItemCount(kBanner);
    for (int kind = 0; kind < kKinds; ++kind) {
        const int cost = Figure::getInstance()->getInitValue(kFirstCost + kind);
        // Whole lines only: 25 banners at a cost of 10 make 2. A cost of 0 gives none and avoids
        // the division.
        const int lines = cost == 0 ? 0 : banners / cost;
        for (int row = 0; row < kTargets; ++row) {
            if (auto* count = rows[row]->find<engine::Text>(formatted("txt_lv._%d", kind)))
                setText(count, lines);
            buttons[row * kKinds + kind]->setEnabled(lines > 0);
        }
    }
}
