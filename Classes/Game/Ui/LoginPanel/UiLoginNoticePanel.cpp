/*
 * Lists the titles of the announcements and shows the text of the selected one below a common
 * scroll helper. refresh() rebuilds the rows and selects the first, and a click on a row takes the
 * same path through onClickNoticeItem(). The count, the rows and the texts come from three virtual
 * methods, so a subclass can show other notices with the same list handling.
 */
#include "Game/Ui/LoginPanel/UiLoginNoticePanel.h"

#include "Game/Protocol/LoginProcessor.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/UiLoginNoticeItem.h"
#include "Game/Ui/Screen.h"

#include <cmath>

static const RegisterUi<UiLoginNoticePanel> kRegistration(kUiLoginNoticePanel);

static constexpr float kTouchScale = 0.95f;
static constexpr float kLineSpace = 5;
static constexpr float kTextX = 17;

void prepareNoticeView(engine::ScrollView* view, RichTextEx* label)
{
    label->setSizeMode(engine::RichText::SizeMode::FixedWidth);
    label->setVerticalSpace(kLineSpace);
    HelperUtils::enableListViewScrollBar(view);
}

// The text is set first, since the label's height decides the height of the container. That height
// is then read back from the view: with a container of 400 and a label of 250.6, y is 400 - 250 =
// 150, which puts the label's top edge at the container's top. The rounding keeps the label on
// whole pixels vertically.
void showNotice(engine::ScrollView* view, RichTextEx* label, const std::string& text, float x)
{
    label->setText(text);
    view->setInnerContainerSize(label->getContentSize());
    const float top = std::floor(view->getInnerContainerSize().height);
    label->setAnchorPoint({});
    label->setPosition(x, top - std::floor(label->getContentSize().height));
    view->jumpToTop();
}

void UiLoginNoticePanel::loadUiTypeConfiguration()
{
    setStyle({ .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiLoginNoticePanel::bindMembers()
{
    playSound(kClickSound);
    bindRichText(content, "txt_notice", true);
    bind(view, "scroll_notice");
    prepareNoticeView(view, content);
    bind(titles, "list_items");
    titles->setItemTouchScale(kTouchScale);
    titles->setScrollBarEnabled(false);
    titles->setItemCallback([this](engine::ListView* list, engine::ListView::ItemEvent event) {
        // The list reports other item events too; only the end of a selection counts as a click.
        if (event != engine::ListView::kSelectionEnded)
            return;
        playSound(kClickSound);
        onClickNoticeItem(list->getSelectedIndex());
    });
    for (const char* name : { "btn_close", "layout_touch" })
        bindClick(name, [this] { onClickClose(); });
}

void UiLoginNoticePanel::refresh()
{
    titles->removeAllItems();
    for (int i = 0; i < countNotices(); ++i) {
        UiLoginNoticeItem* item = makeTitle();
        titles->appendItem(item);
        // The index must be set before refresh(), which uses it to find the title.
        item->setItemIndex(i);
        item->refresh();
    }
    titles->doLayout();
    titles->jumpToTop();
    onClickNoticeItem(0);
}

void UiLoginNoticePanel::onClickNoticeItem(int index)
{
    for (int i = 0; i < titles->getItemCount(); ++i)
        static_cast<UiLoginNoticeItem*>(titles->getItem(i))->setSelected(i == index);
    // An index without a notice, as 0 is in an empty list, leaves the text as it was.
    if (const std::optional<std::string> notice = findNotice(index))
        showNotice(view, content, *notice, kTextX);
}

int UiLoginNoticePanel::countNotices() const { return LoginProcessor::sharedLoginProcessor()->noticeCount; }

UiLoginNoticeItem* UiLoginNoticePanel::makeTitle() const { return makeComponent<UiLoginNoticeItem>(); }

std::optional<std::string> UiLoginNoticePanel::findNotice(int index) const
{
    const auto& notices = LoginProcessor::sharedLoginProcessor()->notices;
    if (index < 0 || index >= std::ssize(notices))
        return std::nullopt;
    return std::string(engine::fieldText(notices[index].content));
}

void UiLoginNoticePanel::onClose() { titles->removeAllItems(); }
