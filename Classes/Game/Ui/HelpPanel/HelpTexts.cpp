/*
 * Builds the help windows out of the help table. setUiKind picks the rows for one panel and group
 * and sorts them into numbered sections, and addSection lays out each section as one item of the
 * list. The layout is common to both windows; the two classes at the end decide only the style,
 * the widths and whether a line is plain text or has markup.
 */
#include "Game/Ui/HelpPanel/HelpTexts.h"

#include "Game/Data/HelpTables.h"
#include "Game/Ui/HelpPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/Sprite.h"

static constexpr const char* kFont = "fonts/Microsoft Yahei.ttf";
static constexpr int kTitleSize = 22, kLineSize = 20;
static constexpr engine::Color kTitleColor = kDimBlue, kLineColor = kPaleGrey;
static constexpr engine::Vec2 kUpperLeft { 0, 1 };

RichTextEx* createHelpLine(const std::string& text, engine::Color color, float width)
{
    RichTextEx* label = RichTextEx::create();
    label->setDefaultFontSize(kLineSize);
    label->setDefaultColor(color);
    label->setMultiLineMode(true);
    label->setContentSize({ width, 0 });
    label->setSizeMode(RichTextEx::SizeMode::FixedWidth);
    label->setWrapMode(RichTextEx::Wrap::PerWord);
    label->setVerticalSpace(4);
    label->setAnchorPoint(kUpperLeft);
    label->setText(text);
    // Has to run before the label is returned, as addSection reads its height to place the next
    // line.
    label->formatText();
    return label;
}

engine::Node* createBullet(engine::Vec2 position)
{
    engine::Sprite* dot = engine::Sprite::create();
    dot->setSpriteFrame("common/TY_Icon_Dian.png");
    dot->setAnchorPoint(kUpperLeft);
    dot->setPosition(position);
    return dot;
}

static engine::Text* createPlainText(const std::string& text, float size, engine::Color color, float width)
{
    engine::Text* label = engine::Text::create(text, kFont, size);
    label->setTextColor(color);
    // The width wraps the text, while a height of 0 leaves it free to grow.
    label->setArea({ width, 0 });
    label->setAnchorPoint(kUpperLeft);
    return label;
}

void UiHelpTextPanel::bindMembers()
{
    bindClose();
    bindClick("layout_touch", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    bind(list, "listview");
    HelperUtils::enableListViewScrollBar(list);
}

void UiHelpTextPanel::setUiKind(int kind, int group)
{
    if (!getRootNode())
        return;
    sections.clear();
    const std::string name = HelperUtils::getUiNameByKind(kind);
    for (const HelpConfig* row : allConfigs<HelpConfig>())
        if (row->uiName == name && row->uiGroup == group)
            sections[row->group].push_back(row);
    refreshScrollContent();
}

void UiHelpTextPanel::refreshScrollContent()
{
    // The map yields the sections in rising order. A number above the count of sections is passed
    // over: with 1, 2 and 4 the count is 3, so 4 is not shown. The table's numbers should
    // therefore run from 1 without gaps.
    for (const auto& [number, rows] : sections)
        if (number >= 1 && number <= std::ssize(sections))
            addSection(rows);
}

void UiHelpTextPanel::addSection(const std::vector<const HelpConfig*>& rows)
{
    static constexpr float kMargin = 10, kIndent = 35, kTitleGap = 10, kLineGap = 5;
    const float width = list->getContentSize().width;
    engine::Node* content = engine::Node::create(); // it grows downwards
    // A section comes into being with its first row, so front() exists; that row's groupName
    // titles the whole section.
    engine::Node* title = createPlainText(rows.front()->groupName, kTitleSize, kTitleColor, getTitleWidth(width));
    title->setPosition(kMargin, 0);
    content->addChild(title);
    float height = std::floor(title->getContentSize().height) + kTitleGap;
    for (const HelpConfig* row : rows) {
        content->addChild(createBullet({ kMargin, -height }));
        engine::Node* line = createLine(row->desc, width);
        line->setPosition(kIndent, -height);
        content->addChild(line);
        height = std::floor(height + line->getContentSize().height) + kLineGap;
    }
    // The children hang below the content's origin at negative heights, so the origin is lifted to
    // the item's top edge.
    content->setPosition(0, height);
    engine::Layout* item = engine::Layout::create();
    item->setContentSize({ width, height });
    item->addChild(content);
    list->appendItem(item);
}

/// A bubble with plain lines.
class UiHelpTips : public UiHelpTextPanel {
    void loadUiTypeConfiguration() override { setStyle({ .stack = false }); }
    // The title begins at 10, so taking off 20 leaves 10 free on the right.
    float getTitleWidth(float listWidth) const override { return listWidth - 20; }
    engine::Node* createLine(const std::string& text, float listWidth) const override
    {
        // Lines begin at the indent of 35, so 20 stay free on the right: a list 400 wide gives
        // lines of 345.
        return createPlainText(text, kLineSize, kLineColor, listWidth - 55);
    }
};

/// A box whose lines may have markup.
class UiHelpPanel : public UiHelpTextPanel {
    void loadUiTypeConfiguration() override
    {
        setStyle({ .background = kBgDim, .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
    }
    float getTitleWidth(float listWidth) const override { return listWidth - 25; }
    engine::Node* createLine(const std::string& text, float listWidth) const override
    {
        // Beyond the indent of 35, another 35 stay free on the right.
        return createHelpLine(text, kLineColor, listWidth - 70);
    }
};

static const RegisterUi<UiHelpTips> kTipsRegistration(kUiHelpTips);
static const RegisterUi<UiHelpPanel> kPanelRegistration(kUiHelpPanel);
