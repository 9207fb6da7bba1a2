/*
 * Draws one row of the list of announcements. The owner sets the item index first and then calls
 * refresh(), which looks the title up in LoginProcessor by that index; setSelected() may follow at
 * any time after onInit().
 */
#include "Game/Ui/LoginPanel/UiLoginNoticeItem.h"

#include "Game/Protocol/LoginProcessor.h"
#include "Game/Ui/Screen.h"

static constexpr int kDimOpacity = 158;

void UiLoginNoticeItem::onInit()
{
    bind(title, "txt_account");
    bind(marker, "node_selected");
    marker->setVisible(false);
    auto* background = getWidget("bg");
    // The row takes the size of its background, which is what the list has to lay out.
    setContentSize(background->getContentSize());
    setTouchEnabled(true);
}

void UiLoginNoticeItem::refresh()
{
    const auto& notices = LoginProcessor::sharedLoginProcessor()->notices;
    if (getItemIndex() >= 0 && getItemIndex() < std::ssize(notices))
        setText(title, notices[getItemIndex()].title);
}

void UiLoginNoticeItem::setSelected(bool selected)
{
    marker->setVisible(selected);
    title->setOpacity(selected ? 255 : kDimOpacity);
}
