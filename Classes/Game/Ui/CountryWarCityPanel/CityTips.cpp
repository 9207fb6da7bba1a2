/*
 * Two tips of a city, one for how long forage lasts and one for build points, each with a bubble
 * that a click opens or closes. The forage tip goes from showFor through refreshUi to
 * measureHours, and hides itself when there is plenty. It remembers the city and kind shown, so
 * that its bubble opens by itself only once for them.
 */
#include "Game/Ui/CountryWarCityPanel/CityTips.h"

#include "Game/Data/Figure.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"

#include <cmath>

void TipBubble::hideAtTouch()
{
    // Notes whether this touch closed the bubble. If the same touch then clicks the tip, toggle
    // leaves it closed; otherwise it would open again at once.
    wasShown = node->isVisible();
    node->setVisible(false);
}

// The exchange also clears the note, so it holds for one click only.
void TipBubble::toggle() { node->setVisible(!std::exchange(wasShown, false) && !node->isVisible()); }

// --- Forage

void UiCountryWarCityForageTips::onInit()
{
    bind(txtConsume, "txt_tips_forage_consume");
    bind(txtEmpty, "txt_tips_forage_empty");
    bind(bubble.node, "img_tips");
    bubble.node->setVisible(false);
    bindClick("layout_soldier_status", [this] { bubble.toggle(); }, kNoSound);
}

void UiCountryWarCityForageTips::onShow()
{
    UiBindComponent::onShow();
    playUiAnimation("animation0", true);
}

void UiCountryWarCityForageTips::onHide()
{
    UiBindComponent::onHide();
    boundNode->stopAllActions();
}

void UiCountryWarCityForageTips::showFor(int soldiers, int cityId, Kind kind, const engine::Node* label)
{
    static constexpr float kGap = 5;
    // Without soldiers nothing is consumed, so there is no time to tell.
    if (soldiers == 0)
        return hide();
    // Puts the tip behind the label on whole units: x 100.4 and width 50 give 155. Without a label
    // it stays where it is.
    if (label)
        boundNode->setPosition(std::trunc(label->getPositionX() + label->getContentSize().width + kGap),
            std::trunc(label->getPositionY()));
    // Shown first, because refreshUi may hide it again.
    show();
    refreshUi(cityId, kind);
}

/// And says whether the forage runs short or is gone.
float UiCountryWarCityForageTips::measureHours()
{
    static constexpr int kStoreShortText = 1341, kStockShortText = 1343; // the next of each: used up
    static constexpr float kNothing = 0.000001f;
    const auto [cityId, kind] = shown;
    const CountryWarProcessor& state = countryWar();
    const PlayerCityResource kept = kind == kOwnStock
        ? state.getPlayerResourceByCityId(cityId)
        : PlayerCityResource { cityId, state.getCountrywarCityResource(cityId, 0, false),
              state.getCountrywarCityResource(cityId, 1, false) };
    // A stock without a city counts as 0 hours, which the caller takes as nearly gone.
    if (kind == kOwnStock && kept.cityId < 1)
        return 0;
    const float hours = Figure::getInstance()->calculateForageLast(kept.soldiers, kept.forage);
    // The comparison adds 1 when nothing is left: an own stock reads text 1343 while it runs short
    // and 1344 once it is gone.
    setText(txtEmpty, gameText((kind == kOwnStock ? kStockShortText : kStoreShortText) + (hours <= kNothing)));
    return hours;
}

void UiCountryWarCityForageTips::refreshUi(int cityId, int kind)
{
    static constexpr int kLastsFormat = 515;
    static constexpr float kPlenty = 5, kNearlyGone = 0.1f; // hours
    static constexpr float kBubbleSeconds = 3;
    // Only another city or kind lets the bubble open by itself again; a plain refresh does not.
    if (std::exchange(shown, { cityId, kind }) != std::pair(cityId, kind))
        hasPoppedUp = false;
    const float hours = measureHours();
    // Returns before hasPoppedUp is set, so the bubble can still open once the forage falls to 5
    // hours.
    if (hours > kPlenty)
        return hide();
    // Just one of the two labels is visible: 3 hours show the time, 0.05 the other text.
    txtConsume->setVisible(hours > kNearlyGone);
    txtEmpty->setVisible(hours <= kNearlyGone);
    setText(txtConsume, formatText(kLastsFormat, hours));
    if (!std::exchange(hasPoppedUp, true))
        showTips();
    HelperUtils::performFuntionDelay(boundNode, [note = bubble.node] { note->setVisible(false); }, kBubbleSeconds, 0);
}

// --- Build points

void UiCountryWarCityBuildPointTips::onInit()
{
    bind(txtChange, "txt_add_point");
    bind(imgArrow, "img_point_arrow");
    bindAll(txtFigures, { "txt_build_troop_count", "txt_build_point", "txt_demage_troop_count", "txt_demage_point" });
    bind(bubble.node, "img_point_tips");
    bindTouchArea("layout_touch", [this] { bubble.toggle(); });
}

void UiCountryWarCityBuildPointTips::refreshTipsByCityId(int cityId)
{
    // Closed before the lookup, so a city without a record does not keep an open bubble.
    bubble.node->setVisible(false);
    const S2CCountryCityInfo* city = countryWar().getCountryCityInfoByCityId(cityId);
    if (!city)
        return;
    // A speed of 30 against -50 makes -20, shown as 20 in red with the second arrow. Zero counts
    // as a rise.
    const int change = city->buildSpeed + city->demolishSpeed; // the second is negative
    txtChange->setTextColor(change >= 0 ? kSoftGreen : kSoftRed);
    setText(txtChange, std::abs(change));
    showFrame(imgArrow, change >= 0 ? "common/TY_Res_arrow1.png" : "common/TY_Res_arrow2.png");
    // The order has to match the labels bound in onInit.
    const int figures[] = { city->builders, city->buildSpeed, city->demolishers, city->demolishSpeed };
    for (size_t i = 0; i < txtFigures.size(); ++i)
        setText(txtFigures[i], figures[i]);
}
