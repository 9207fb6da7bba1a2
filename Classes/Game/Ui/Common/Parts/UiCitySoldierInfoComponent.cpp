/*
 * Shows a city's soldiers as fully fed, with fixed texts and a full bar, and opens or closes the
 * tips by touch. A touch first reaches onScreenTouched(), which notes whether the tips were open
 * and closes them; the click on the block then opens them only if they were closed when the finger
 * came down.
 */
#include "Game/Ui/Common/Parts/UiCitySoldierInfoComponent.h"

#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/Screen.h"

static constexpr int kWellFedText = 146;
static constexpr int kNormalText = 1130;
static constexpr float kTipsGap = 10;

static constexpr const char* g_CountryWarCitySoldierStatusBarName[] = { "countryWar/Countrywar_Bg_Status_Bar_Green.png",
    "countryWar/Countrywar_Bg_Status_Bar_Orange.png", "countryWar/Countrywar_Bg_Status_Bar_Red.png" };

void UiCitySoldierInfoComponent::onInit()
{
    bind(imgTips, "img_tips");
    hideTips();
    bindClick("layout_soldier_status", [this] { imgTips->setVisible(!wasOpen); }, kNoSound);
    observe(kScreenTouched, &UiCitySoldierInfoComponent::onScreenTouched);
}

/// Comes before the tap on this block, which must not open again what the same finger has closed.
void UiCitySoldierInfoComponent::onScreenTouched()
{
    // Has to be read before hideTips(), or it would be false at every tap and the block could not
    // be closed by tapping it.
    wasOpen = imgTips->isVisible();
    hideTips();
}

void UiCitySoldierInfoComponent::refreshUi(int cityId)
{
    // Without a valid record for the city, the layout keeps what it showed before.
    if (countryWar().getPlayerResourceByCityId(cityId).cityId <= 0)
        return;
    percent = 100;
    const auto setText = [this](const char* name, const std::string& text) {
        auto* label = getWidget<engine::Text>(name);
        label->setString(text);
    };
    setText("txt_tips_health", gameText(kWellFedText));
    setText("txt_tips_fighting", std::to_string(percent) + "%");
    setText("txt_tips_fighting_status", gameText(kNormalText));

    auto* bar = getWidget<engine::LoadingBar>("bar_soldier_status");
    bar->loadTexture(g_CountryWarCitySoldierStatusBarName[0], engine::PictureKind::Frame);
    bar->setPercent(static_cast<float>(percent));
    gotoFrameAndPause(0);

    auto* warning = getWidget("img_health_tanhao");
    warning->setVisible(false);
    engine::Node* tips = nullptr;
    engine::Text* plump = nullptr;
    bind(tips, "node_tips");
    bind(plump, "txt_plump");
    // Placed behind the text, whatever its length: a label at x 20 that is 60 wide puts the tips
    // at 20 + 60 + 10 = 90.
    tips->setPosition(plump->getPositionX() + plump->getContentSize().width + kTipsGap, kTipsGap);
}
