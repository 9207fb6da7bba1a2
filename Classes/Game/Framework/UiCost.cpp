/*
 * Shows a price and marks it when the player holds too little. show() looks up what is held and
 * leaves the rest to showAgainst().
 */
#include "Game/Framework/UiCost.h"

#include "Game/Framework/UiBinding.h"
#include "Game/Framework/UiWidgets.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

void UiBinding::bindCost(UiCost*& member, std::string_view number, std::string_view icon)
{
    // Without an icon name there is no lookup, so nothing is reported as missing.
    engine::ImageView* image = icon.empty() ? nullptr : getWidget<engine::ImageView>(icon);
    hold(member, keep(engine::make<UiCost>(getWidget<engine::Text>(number), image)));
}

bool UiCost::init(engine::Text* number, engine::ImageView* image)
{
    label = number;
    icon = image;
    // Read before markShortage() first touches the label, while it still has the layout's colour.
    plainColor = label->getTextColor();
    return true;
}

void UiCost::show(int type, int kind, int price)
{
    if (icon)
        HelperUtils::setImageIconByRes(type, kind, icon, 0);
    showAgainst(player().getEconomyByType(type, kind), price);
}

void UiCost::showAgainst(int held, int price)
{
    setText(label, price);
    // With a price of 100, holding 100 is enough and 99 is marked.
    markShortage(label, held < price, plainColor);
}
