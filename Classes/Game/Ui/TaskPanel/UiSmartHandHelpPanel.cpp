/*
 * Lists the help lines of one set, gathered into titled groups. loadData takes the set's number
 * once the panel is built, and refreshScrollContent sorts the matching config lines into groups
 * and appends one widget for each. makeGroup lays out a group downwards, measuring each text to
 * find where the next one starts.
 */
#include "Game/Ui/TaskPanel/UiSmartHandHelpPanel.h"

#include "Game/Data/GuideTables.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "engine/draw/Sprite.h"

#include <cmath>
#include <map>

static const RegisterUi<UiSmartHandHelpPanel> kRegistration(kUiSmartHandHelpPanel);

using HelpLines = std::vector<const PeerageTaskTypeHelpConfig*>;

static engine::Text* addText(
    engine::Node* parent, const std::string& words, float size, engine::Color color, float width)
{
    auto* text = engine::Text::create(words, "fonts/Microsoft Yahei.ttf", size);
    text->setTextColor(color);
    // Set before the caller measures the text, since the wrapping decides its height.
    text->setMaxLineWidth(width);
    parent->addChild(text);
    return text;
}

/// The lines hang from the top of the group, whose height is known only at the end.
static engine::Widget* makeGroup(const HelpLines& lines, float width)
{
    static constexpr engine::Color kTitleColor = kDimBlue, kLineColor = kPaleGrey;
    auto* top = engine::Node::create();
    // Takes the title from the first line, so lines must not be empty; a group is only created
    // here together with a line.
    engine::Text* title = addText(top, lines.front()->groupName, 22, kTitleColor, width - 20);
    title->setAnchorPoint({ 0, 0 });
    // The anchor is the lower left corner, so a title 24 high sits at -24 and its upper edge at 0.
    title->setPosition(10, -title->getContentSize().height);

    float y = title->getContentSize().height + 10;
    for (const PeerageTaskTypeHelpConfig* line : lines) {
        // Without the picture the line is still added, just with no bullet.
        if (auto* bullet = engine::Sprite::createWithFrameName("common/TY_Icon_Dian.png")) {
            bullet->setAnchorPoint({ 0, 1 });
            bullet->setPosition(10, -y);
            top->addChild(bullet);
        }
        engine::Text* text = addText(top, line->desc, 20, kLineColor, width - 55);
        text->setAnchorPoint({ 0, 1 });
        text->setPosition(35, -y);
        // The fraction is dropped before the gap is added: from 34, a text 23.6 high leads to 62.
        y = std::trunc(y + text->getContentSize().height) + 5;
    }

    auto* group = engine::Layout::create();
    // The children lie between 0 and -y; lifting their parent by y brings them inside the group,
    // whose origin is at the bottom.
    top->setPosition(0, y);
    group->addChild(top);
    group->setContentSize({ width, y });
    return group;
}

void UiSmartHandHelpPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .stack = false });
    swallowTouches = false;
}

void UiSmartHandHelpPanel::bindMembers()
{
    bindClose();
    bindClick("layout_touch", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    bind(list, "listview");
    HelperUtils::enableListViewScrollBar(list);
}

void UiSmartHandHelpPanel::loadData(int set)
{
    if (getRootNode())
        refreshScrollContent(set);
}

void UiSmartHandHelpPanel::refreshScrollContent(int set)
{
    // The map orders groups by number, while the lines inside each keep the order of the config
    // table.
    std::map<int, HelpLines> groups;
    for (const PeerageTaskTypeHelpConfig* line : allConfigs<PeerageTaskTypeHelpConfig>())
        if (line->set == set)
            groups[line->group].push_back(line);
    // Removes the groups of a set loaded earlier, which would otherwise stay above the new ones.
    list->removeAllItems();
    for (const auto& [number, lines] : groups)
        list->appendItem(makeGroup(lines, list->getContentSize().width));
}
