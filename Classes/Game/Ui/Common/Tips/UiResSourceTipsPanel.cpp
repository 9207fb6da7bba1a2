/*
 * Puts a currency's name in a small label and places it by its upper right corner.
 */
#include "Game/Ui/Common/Tips/UiResSourceTipsPanel.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/ConfigManager.h"
#include "engine/widget/Text.h"

#include <algorithm>

void UiResSourceTipsPanel::onInit()
{
    bind(txtName, "txt_c");
    autoToRootSize();
    // The position now means the lower left corner, which setTipsPosition counts on.
    setAnchorPoint({ 0, 0 });
}

void UiResSourceTipsPanel::setMoney(int moneyId)
{
    if (const auto* money = findConfig<MoneyConfig>(moneyId))
        txtName->setString(money->moneyname);
}

void UiResSourceTipsPanel::setTipsPosition(engine::Vec2 upperRight)
{
    const engine::Size size = getContentSize();
    // Never below 0: for a corner at x 50 and a width of 80, x becomes 0 and not -30.
    setPosition(std::max(0.0f, upperRight.x - size.width), std::max(0.0f, upperRight.y - size.height));
}
