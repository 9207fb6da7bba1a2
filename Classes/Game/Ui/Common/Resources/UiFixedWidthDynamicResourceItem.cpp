/*
 * Scales the line down when its three texts together are wider than a limit, which starts as the
 * width of the bound node. setValues and setMaxWidth both finish with fixWidth.
 */
#include "Game/Ui/Common/Resources/UiFixedWidthDynamicResourceItem.h"

#include "engine/widget/Text.h"

void UiFixedWidthDynamicResourceItem::onInit()
{
    UiDynamicResourceItem::onInit();
    bind(line, "layout");
    maxWidth = static_cast<int>(getBoundNode()->getContentSize().width);
}

// setEconomy does not pass through here, so it leaves the scale as it was.
void UiFixedWidthDynamicResourceItem::setValues(int left, int right, bool colorLeft)
{
    UiDynamicResourceItem::setValues(left, right, colorLeft);
    fixWidth();
}

void UiFixedWidthDynamicResourceItem::setValuesWithCustomLeftColor(int left, int right, engine::Color color)
{
    // Must come first, as it colours the texts itself.
    setValues(left, right, false);
    txtLeft->setTextColor(color);
    txtRight->setTextColor(txtGap->getTextColor());
}

void UiFixedWidthDynamicResourceItem::setValuesWithCustomRightColor(int left, int right, engine::Color color)
{
    setValues(left, right, false);
    txtLeft->setTextColor(txtGap->getTextColor());
    txtRight->setTextColor(color);
}

void UiFixedWidthDynamicResourceItem::setMaxWidth(int width)
{
    maxWidth = width;
    fixWidth();
}

void UiFixedWidthDynamicResourceItem::fixWidth()
{
    const float width = getTxtsContentWidth();
    const auto room = static_cast<float>(std::max(maxWidth, 0));
    // Texts 250 wide in a room of 200 get the scale 0.8. An empty line is not wider than its room,
    // so there is no division by zero.
    line->setScale(width > room ? room / width : 1);
}

float UiFixedWidthDynamicResourceItem::getTxtsContentWidth() const
{
    return txtLeft->getContentSize().width + txtGap->getContentSize().width + txtRight->getContentSize().width;
}
