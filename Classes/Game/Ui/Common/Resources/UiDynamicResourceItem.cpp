/*
 * Shows two numbers around a slash and colours one of them by comparing the two. setEconomy and
 * setValues both go through showValues, which stores the numbers, writes the texts and picks red
 * or green. setEconomy also remembers the resource, so refreshData can repeat it with the stored
 * need when props are used or the economy changes.
 */
#include "Game/Ui/Common/Resources/UiDynamicResourceItem.h"

#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Resources/UiResourcePropPanel.h"
#include "Game/Ui/Screen.h"

void UiDynamicResourceItem::onInit()
{
    bind(txtLeft, "txt_left");
    bind(txtGap, "txt_gap");
    bind(txtRight, "txt_right");
    bindOptional(btnAdd, "btn_economy_resource_add");
    if (btnAdd) {
        btnAdd->setVisible(false);
        bindClick(btnAdd, [this] { openProps(); });
    }
    observe({ kPropUsedAtOnce, kEconomyChanged }, &UiDynamicResourceItem::refreshData);
}

void UiDynamicResourceItem::copyProperties(const engine::Text* model)
{
    const engine::TextStyle& style = model->getStyle();
    for (engine::Text* text : { txtLeft, txtGap, txtRight }) {
        text->setFontSize(style.size);
        text->setFontName(style.font);
        text->setTextColor(style.color);
        // A model without an outline leaves the present outline as it is.
        if (style.outlineSize > 0)
            text->setOutline(style.outlineColor, style.outlineSize);
    }
}

// The need goes left and the held amount right. A need of 500 against 300 held gives red and shows
// the add button; 500 against 500 gives green and hides it.
void UiDynamicResourceItem::setEconomy(int type, int param, int need, bool compareHave)
{
    resType = type;
    resParam = param;
    colorsHave = compareHave;
    const int have = player().getEconomyByType(type, param);
    showValues(need < 0 ? "---" : shortNumber(need), need, have, !compareHave);
    (compareHave ? txtLeft : txtRight)->setTextColor(DEFAULT);
    if (btnAdd)
        btnAdd->setVisible(have < need && !disableAddBtn);
}

void UiDynamicResourceItem::setValues(int left, int right, bool colorLeft)
{
    showValues(shortNumber(left), left, right, colorLeft);
}

void UiDynamicResourceItem::refreshData()
{
    // A type of 0 means that setEconomy has not run, so numbers from setValues stay untouched.
    if (resType != 0)
        setEconomy(resType, resParam, leftValue, colorsHave);
}

void UiDynamicResourceItem::showValues(const std::string& leftText, int left, int right, bool colorLeft)
{
    leftValue = left;
    rightValue = right;
    setText(txtLeft, leftText);
    setText(txtRight, shortNumber(right));
    (colorLeft ? txtLeft : txtRight)->setTextColor(left > right ? RED : GREEN);
    // Comes after both texts are written, because the positions depend on their new widths.
    if (alignLeft)
        lineUpFromLeft();
}

void UiDynamicResourceItem::lineUpFromLeft()
{
    engine::TextStyle style = txtLeft->getStyle();
    style.horizontal = engine::Align::Left;
    style.shrinkToArea = true;
    txtLeft->setStyle(style);
    txtLeft->setAnchorPoint({ 0, 0.5f });
    // Each text starts where the one before ends: widths of 40, 10 and 30 give positions 0, 40 and
    // 50.
    float x = 0;
    for (engine::Text* text : { txtLeft, txtGap, txtRight }) {
        text->setPositionX(x);
        x += text->getContentSize().width;
    }
}

void UiDynamicResourceItem::openProps()
{
    if (group.empty())
        group.push_back({ resType, resParam, leftValue });
    if (auto* props = openPanel(&UiResourcePropPanel::attachDynamicResGroup, group))
        props->refreshSelectTab(resType, resParam, leftValue);
}
