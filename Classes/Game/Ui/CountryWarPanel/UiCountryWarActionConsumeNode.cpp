/*
 * Works out what an action in a city costs in forage and shows it against the player's stock
 * there. The city must be set before the action type, because setActionType computes the cost for
 * the current city and stores it. checkConsume then compares that stored cost with the stock,
 * which it reads anew.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarActionConsumeNode.h"

#include "Game/Data/AttributeUtils.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

void UiCountryWarActionConsumeNode::onInit()
{
    bind(txtForage, "txt_consume_forage");
    bind(imgTips, "img_tips");
    bind(bubble.node, "img_tips_bg");
    bubble.node->setVisible(false);
    bindClick(layoutTouch, "layout_touch", [this] { bubble.toggle(); }, kNoSound);
    observe(kScreenTouched, &UiCountryWarActionConsumeNode::onTopTouchEvent);
}

void UiCountryWarActionConsumeNode::onTopTouchEvent() { bubble.hideAtTouch(); }

void UiCountryWarActionConsumeNode::setActionType(country_action_type type)
{
    static constexpr float kGap = 20;
    setAllVisible({ imgTips, layoutTouch }, type != kFreeAction);
    if (type == kCaptureAction)
        cost = AttributeUtils::calcCaptureCityConsume(cityId);
    else
        cost = type == kGarrisonAction ? AttributeUtils::calcGarrisonCityConsume(cityId) : 0;
    // A city id above 0 marks a real record. Without one the text keeps its last content.
    if (const PlayerCityResource kept = countryWar().getPlayerResourceByCityId(cityId); kept.cityId > 0) {
        setText(txtForage, formatted("%d/%s", cost, shortNumber(kept.forage)));
        markShortage(txtForage, kept.forage < cost, kSoftGold);
    }
    // Placed after the text is set, since its width depends on the digits: a text at 100 that is
    // 60 wide puts the icon at 180.
    imgTips->setPosition(txtForage->getPositionX() + txtForage->getContentSize().width + kGap, kGap);
}

bool UiCountryWarActionConsumeNode::checkConsume(int) const
{
    static constexpr int kNoForageText = 113;
    const PlayerCityResource kept = countryWar().getPlayerResourceByCityId(cityId);
    // Without a record of the city the check fails, even for an action that costs 0.
    const bool isEnough = kept.cityId > 0 && kept.forage >= cost;
    if (!isEnough)
        showMessageWarn(kNoForageText);
    return isEnough;
}
