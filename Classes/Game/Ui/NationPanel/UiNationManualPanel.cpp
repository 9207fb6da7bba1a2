/*
 * Builds the handbook's two lists from the config tables: topics on the left, details of the
 * chosen topic on the right. Binding fills the topics and picks row 0, and a later tap on a row
 * takes the same path through onSelectedItem. From there the row's id finds the topic, and the
 * topic's group picks the details. Each detail becomes a paragraph, a bulleted line or a picture.
 */
#include "Game/Ui/NationPanel/UiNationManualPanel.h"

#include "Game/Data/HelpTables.h"
#include "Game/Ui/HelpPanel/HelpTexts.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/Layout.h"

static const RegisterUi<UiNationManualPanel> kRegistration(kUiNationManualPanel);

static constexpr int kTitleText = 1082;
// Compared with the type number in the detail table, so the order counts: 0 is a paragraph, 1 a
// bulleted line, 2 a picture.
enum DetailType { kParagraph, kBulleted, kPicture };

static const ManualConfig* findTopic(int id) { return findConfig<ManualConfig>(id, 0, kGenreNationManual); }

static engine::Text* createParagraph(const std::string& words, float width)
{
    static constexpr int kFontSize = 22;
    static constexpr engine::Color kColor = kDimBlue;
    engine::Text* text = engine::Text::create(words, "fonts/Microsoft Yahei.ttf", kFontSize);
    text->setTextColor(kColor);
    text->setAnchorPoint({ 0, 0 });
    // Only the width is fixed. The height comes from the wrapped words, and createBulleted reads
    // it back to size its line.
    text->setArea({ width, 0 });
    return text;
}

static engine::Widget* createBulleted(const std::string& words, float width)
{
    static constexpr float kBulletX = 10, kTextX = 30, kAbove = 10, kBelow = 5, kRight = 10;
    engine::Text* text = createParagraph(words, width - kTextX - kRight);
    // The text hangs down from this height, which leaves kBelow free under it. With width 500 and
    // words 44 high, the text is 460 wide, top is 49 and the line is 59 high.
    const float top = text->getContentSize().height + kBelow;
    text->setAnchorPoint({ 0, 1 });
    text->setPosition(kTextX, top);
    engine::Layout* line = engine::Layout::create();
    line->setContentSize({ width, top + kAbove });
    line->addChild(createBullet({ kBulletX, top }));
    line->addChild(text);
    return line;
}

/// Null for a type that is not known.
static engine::Widget* createDetail(const ManualDetailConfig& detail, float width)
{
    static constexpr float kMargin = 20;
    switch (detail.type) {
    case kParagraph:
        return createParagraph(detail.ext, width - kMargin);
    case kBulleted:
        return createBulleted(detail.ext, width);
    case kPicture:
        // For a picture, ext holds the file name without its ending, not words to show.
        return engine::ImageView::create(formatted("image/manual/%s.png", detail.ext));
    default:
        return nullptr;
    }
}

void UiNationManualListItem::onInit()
{
    bindTouchArea(button, "btn_manual", [] { }); // the list tells which row was chosen
    bind(txtNormal, "txt_normal");
    bind(txtSelected, "txt_select");
}

void UiNationManualListItem::refreshUi(int id)
{
    if (const ManualConfig* topic = findTopic(id)) {
        manualId = id;
        setText(txtNormal, topic->manualName);
        setText(txtSelected, topic->manualName);
    }
}

void UiNationManualListItem::setSelected(bool isSelected)
{
    // The chosen row's button is disabled, so the topic on show can't be tapped again.
    button->setEnabled(!isSelected);
    txtNormal->setVisible(!isSelected);
    txtSelected->setVisible(isSelected);
}

void UiNationManualPanel::bindMembers()
{
    bindClose();
    bindClick("layout_bg", [this] { close(); }, kNoSound);
    bind(topics, "list_left");
    topics->setScrollBarEnabled(false);
    onRowChosen(topics, [this](int index) { onSelectedItem(index); });
    bind(content, "list_content");
    HelperUtils::enableListViewScrollBar(content);
    // Comes last, because it fills both lists and they must be bound by then.
    refreshUi();
}

void UiNationManualPanel::refreshUi()
{
    setText(getWidget<engine::BitmapText>("txt_title"), gameText(kTitleText));
    const auto& rows = ConfigManager::sharedConfigManager()->getAllConfigs(kGenreNationManual);
    fillList<UiNationManualListItem>(topics, static_cast<int>(rows.size()),
        [&rows](UiNationManualListItem* row, int index) { row->refreshUi(rows[index]->id); });
    onSelectedItem(0);
}

void UiNationManualPanel::onSelectedItem(int index)
{
    const auto* chosen = rowAt<UiNationManualListItem>(topics, index);
    // No row at this index, as with an empty topic table, leaves the page as it was.
    if (!chosen)
        return;
    content->removeAllItems();
    for (int i = 0; i < topics->getItemCount(); ++i)
        rowAt<UiNationManualListItem>(topics, i)->setSelected(i == index);
    const ManualConfig* topic = findTopic(chosen->getManualId());
    if (!topic)
        return;
    for (const ManualDetailConfig* detail : allConfigs<ManualDetailConfig>(kGenreNationManualDetail))
        if (detail->manualId == topic->groupId)
            if (engine::Widget* item = createDetail(*detail, content->getContentSize().width))
                content->appendItem(item);
    content->doLayout();
    content->jumpToTop();
}
