/*
 * Fits an announcement's background to its text, which gives the bar the width it needs to tell
 * when the item has left.
 */
#include "Game/Manor/UiRollMessageItem.h"

#include "Game/Framework/RichTextEx.h"
#include "engine/widget/ImageView.h"

void UiRollMessageItem::onInit()
{
    bind(imgBg, "img_msg_bg");
    bind(margin, "layout_margin");
    txtTips = bindRichText("txt_tips");
    txtTips->setShadow(true);
}

void UiRollMessageItem::loadData(const std::string& markup)
{
    txtTips->setText(markup);
    // Measured after setText(): a text 300 wide with margins of 20 gives 340.
    const float width = txtTips->getContentSize().width + 2 * margin->getContentSize().width;
    imgBg->setContentSize({ width, imgBg->getContentSize().height });
}

int UiRollMessageItem::getWidth() const { return static_cast<int>(imgBg->getContentSize().width); }
