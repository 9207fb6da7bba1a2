/*
 * An editor for the draw map: a grid of numbered cells on which heroes are placed, swapped and
 * joined by lines, then written to three CSV tables. Opening loads the saved tables and builds the
 * grid over several frames. A cell's number is also its tag and its index in cells, and lines
 * refer to those numbers. Taps work in pairs, the first choosing a start cell and the second
 * acting on both by the current mode. The cell editor takes typed numbers instead, calls the same
 * methods on the map panel and then has it redraw.
 */
#include "Game/Ui/DrawCardPanel/UiDrawCardMapPanel.h"

#include "Game/Data/EditorTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/UiDrawCardHeroCell.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"
#include "Game/World/Editors/MapEditor.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiDrawCardMapPanel> kMap(kUiDrawCardMapPanel);
static const RegisterUi<UiDrawCardMapCellEditPanel> kCellEditor(kUiDrawCardMapCellEditPanel);

enum MapButton { kCloseMap, kPublish, kExchangeMode, kLineMode };
// Starts at 1 and follows the order of the button names in
// UiDrawCardMapCellEditPanel::bindMembers, which counts up from kSetHero.
enum EditButton { kSetHero = 1, kAddLine, kRemoveLine, kExchange };

static constexpr int kShiftKey = 12;
static constexpr engine::Vec2 kReach { 42, 37 }; // of a cell, from its middle

// --- A cell

void UiDrawCardMapCell::onInit()
{
    static constexpr float kMaskThreshold = 0.1f;
    bind(txtNumber, "txt_tag");
    bind(txtName, "txt_hero_name");
    bind(imgHead, "img_head");
    bind(imgFrame, "img_frame");
    bindAll(heroParts, { "img_cell", "node_empty" });
    engine::Node* stencil = getWidget("spr_clip");
    stencil->setVisible(true);
    getWidget("node_head_clip")->addChild(HelperUtils::createStencilMask(imgHead, stencil, false, kMaskThreshold));
    bindTouchArea("layout_touch", [this] { callCopy(onClick, this); });
}

void UiDrawCardMapCell::setNumber(int number)
{
    // The tag carries the number to onCellTapped and to the cell editor, which read it with
    // getTag.
    setTag(number);
    setText(txtNumber, number);
}

void UiDrawCardMapCell::setHeroType(int type)
{
    static constexpr float kScales[] = { 0.6f, 0.7f, 0.8f, 1 }; // by star
    static constexpr int kFaint = 100;
    const auto* hero = findConfig<HeroConfig>(type);
    heroType = hero ? type : -1;
    setText(txtName, hero ? hero->name : "");
    setAllVisible(heroParts, hero != nullptr);
    txtNumber->setOpacity(hero ? 255 : kFaint);
    // Stars index the scales and are clamped: 2 gives 0.8, and 5 gives 1 like 3 does. A blank cell
    // keeps scale 1.
    getRootNode()->setScale(hero ? kScales[std::clamp<int>(hero->star, 0, std::size(kScales) - 1)] : 1);
    if (hero) {
        showFile(imgHead, hero->rectangleHead);
        showFrame(imgFrame, drawCellFrame(hero->degree));
    }
}

// --- The grid

void UiDrawCardMapPanel::bindMembers()
{
    // A start cell or a held key from an earlier opening must not carry over into this one.
    startCell = -1;
    isShiftHeld = false;
    bindClick("btn_close", [this] { onClickedBtn(kCloseMap); }, kNoSound);
    bindClick("btn_confirm", [this] { onClickedBtn(kPublish); }, kNoSound);
    bindClick(modeButtons[0], "btn_exchange", [this] { onClickedBtn(kExchangeMode); }, kNoSound);
    bindClick(modeButtons[1], "btn_line", [this] { onClickedBtn(kLineMode); }, kNoSound);
    // Sets the mode and the state of both mode buttons together, so these must be bound by now.
    onClickedBtn(kExchangeMode);

    bind(grid, "layout_cell_map");
    // Loaded before the grid, as buildGrid draws the lines after each batch of rows.
    for (const EditorDrawCardLineConfig* line : allConfigs<EditorDrawCardLineConfig>())
        lines.push_back({ line->dotA, line->dotB });
    hold(drawing, engine::DrawNode::create());
    // At z 1 the lines stay above the cells, which are added later at the default z.
    grid->addChild(drawing, 1);
    buildGrid();
    listenToDevices();
}

/// Some rows a frame: all at once would take as long as two.
void UiDrawCardMapPanel::buildGrid()
{
    static constexpr int kColumnWidth = 128, kOddShift = 63, kRowHeight = 39, kRowsAtOnce = 9;
    // The count of cells made so far is where the next batch starts. This keeps a cell's number
    // equal to its index, which other methods rely on when they use cells[number].
    const int first = static_cast<int>(cells.size()), end = std::min(first + kRowsAtOnce * kColumns, kCells);
    for (int number = first; number < end; ++number) {
        const int row = number / kColumns, column = number % kColumns;
        auto* cell = cells.emplace_back(makeComponent<UiDrawCardMapCell>());
        grid->addChild(cell);
        cell->setNumber(number);
        // Row 3, column 2 lies at x = 2 * 128 + 63 = 319, and 3 * 39 = 117 below the top of the
        // grid.
        cell->setPosition(static_cast<float>(column * kColumnWidth + row % 2 * kOddShift),
            grid->getContentSize().height - static_cast<float>(row * kRowHeight));
        // Saved rows are looked up by cell number, the CellId that publishDots writes.
        const auto* saved = findConfig<EditorDrawCardConfig>(number);
        cell->setHeroType(saved ? saved->heroType : -1);
        cell->setClickEvent([this](UiDrawCardMapCell* tapped) { onCellTapped(tapped); });
    }
    // Redrawn with each batch, since a line can be shown only once both of its cells exist.
    refreshConnects();
    if (end < kCells)
        performDelay(0, [this] { buildGrid(); });
}

void UiDrawCardMapPanel::listenToDevices()
{
    auto* keys = engine::KeyListener::create();
    // Other keys leave the flag as it is, both here and on release.
    keys->onPressed = [this](int code) { isShiftHeld = isShiftHeld || code == kShiftKey; };
    keys->onReleased = [this](int code) { isShiftHeld = isShiftHeld && code != kShiftKey; };
    auto* mouse = engine::MouseListener::create();
    mouse->onScroll = [this](float amount) { zoom(amount); };
    engine::EventDispatcher* dispatcher = engine::Director::getInstance()->getEventDispatcher();
    // Both listeners are tied to the root node, by which onClose removes them.
    dispatcher->addListener(keys, getRootNode());
    dispatcher->addListener(mouse, getRootNode());
}

void UiDrawCardMapPanel::onClose()
{
    engine::Director::getInstance()->getEventDispatcher()->removeListeners(getRootNode());
    // buildGrid goes on from cells.size() and bindMembers appends to lines, so leftovers would cut
    // the next grid short and double the lines.
    cells.clear();
    lines.clear();
}

void UiDrawCardMapPanel::onClickedBtn(int button)
{
    if (!getRootNode())
        return;
    if (button == kCloseMap) {
        popPanel();
    } else if (button == kPublish && std::ssize(cells) == kCells) { // else the tables would lose the rest
        // Lines are written before the relations because publishHeroRelations reorders them in
        // place.
        publishDots();
        publishLines();
        publishHeroRelations();
    } else if (button == kExchangeMode || button == kLineMode) {
        // The button of the current mode is disabled, which leaves the other one to switch with.
        isLineMode = button == kLineMode;
        modeButtons[0]->setEnabled(isLineMode);
        modeButtons[1]->setEnabled(!isLineMode);
    }
}

void UiDrawCardMapPanel::zoom(float scrolled)
{
    static constexpr float kStep = 0.02f, kAfterZero = 0.1f;
    const float scale = grid->getScale();
    // A step changes the scale by 0.02, up to 1. Below 0.02 a further step down jumps to 0.1, so
    // the scale does not turn negative. Amounts between -1 and 1 are ignored.
    if (scrolled >= 1)
        grid->setScale(scale < kStep ? kAfterZero : scale - kStep);
    else if (scrolled <= -1)
        grid->setScale(std::min(scale + kStep, 1.0f));
}

int UiDrawCardMapPanel::getTagByPosition(int x, int y) const
{
    // The boxes of neighbouring rows overlap, and the lowest number wins: with cells at (0, 0) and
    // (63, -39), the point (30, -20) lies in both.
    const auto found = std::ranges::find_if(cells, [x, y](const UiDrawCardMapCell* cell) {
        return std::abs(cell->getPositionX() - static_cast<float>(x)) <= kReach.x
            && std::abs(cell->getPositionY() - static_cast<float>(y)) <= kReach.y;
    });
    return found == cells.end() ? -1 : (*found)->getTag();
}

void UiDrawCardMapPanel::refreshConnects()
{
    if (!getRootNode())
        return;
    drawing->clear();
    // joinsHeroes also guards the two indices, as it is false for a number outside the cells built
    // so far.
    for (const DrawCardMapLine& line : lines)
        if (joinsHeroes(line))
            drawing->drawLine(cells[line.dotA]->getPosition(), cells[line.dotB]->getPosition(), kPureRed);
    if (startCell > 0)
        drawing->drawRect(
            cells[startCell]->getPosition() - kReach, cells[startCell]->getPosition() + kReach, kPureGreen);
}

// --- Editing

void UiDrawCardMapPanel::onCellTapped(UiDrawCardMapCell* cell)
{
    const int tapped = cell->getTag();
    // Shift and a tap on a blank cell open the cell editor with the start cell filled in, if there
    // is one. The start stays chosen.
    if (isShiftHeld && cell->getHeroType() < 1) {
        if (auto* editor = openPanel(&UiDrawCardMapCellEditPanel::setCellStartTag, startCell))
            editor->setSelectedCell(cell);
        return;
    }
    if (tapped == startCell)
        return;
    // A second tap uses up the start whatever comes of it, so the tap after a pair begins a new
    // one.
    const int start = std::exchange(startCell, -1);
    // A first tap counts only on a cell with a hero. In line mode the second tap toggles: 5 then 9
    // adds a line, and 5 then 9 again removes it. With shift held it can remove a line but not add
    // one.
    if (start < 1)
        startCell = cell->getHeroType() > 0 ? tapped : -1;
    else if (!isLineMode)
        exchange(start, tapped);
    else if (hasLine(start, tapped))
        removeLine(start, tapped);
    else if (!isShiftHeld)
        addLine(start, tapped);
    refreshConnects();
}

// Gives -1 alike for numbers out of range, cells not built yet and blank cells.
int UiDrawCardMapPanel::heroTypeAt(int number) const
{
    return number >= 0 && number < std::ssize(cells) ? cells[number]->getHeroType() : -1;
}

// Tests both numbers at once: the smaller must be at least 1 and the larger below the count, so
// adding or removing lines and exchanging leave cell 0 out.
bool UiDrawCardMapPanel::areEditable(int one, int other) const
{
    return std::min(one, other) >= 1 && std::max(one, other) < std::ssize(cells);
}

// Lines belong to cells, not to heroes. One whose cell is emptied stays in the list, but is
// neither drawn nor published until both ends have heroes again.
bool UiDrawCardMapPanel::joinsHeroes(const DrawCardMapLine& line) const
{
    return heroTypeAt(line.dotA) > 0 && heroTypeAt(line.dotB) > 0;
}

void UiDrawCardMapPanel::setHeroType(int number, int heroType)
{
    // Passes over numbers outside the grid, such as the -1 of a cell editor without a selected
    // cell.
    if (number >= 0 && number < std::ssize(cells))
        cells[number]->setHeroType(heroType);
}

bool UiDrawCardMapPanel::hasLine(int one, int other) const
{
    return areEditable(one, other)
        && std::ranges::any_of(lines, [=](const DrawCardMapLine& line) { return line.joins(one, other); });
}

void UiDrawCardMapPanel::addLine(int one, int other)
{
    if (areEditable(one, other) && !hasLine(one, other) && joinsHeroes({ one, other }))
        lines.push_back({ one, other });
}

void UiDrawCardMapPanel::removeLine(int one, int other)
{
    // Asked first, because erasing at the end iterator of a failed search would be undefined.
    if (hasLine(one, other))
        lines.erase(std::ranges::find_if(lines, [=](const DrawCardMapLine& line) { return line.joins(one, other); }));
}

void UiDrawCardMapPanel::exchange(int one, int other)
{
    if (!areEditable(one, other))
        return;
    // Kept aside before the first cell is overwritten. Either cell may be blank, in which case the
    // hero just moves; the lines stay with the cells.
    const int moved = heroTypeAt(one);
    setHeroType(one, heroTypeAt(other));
    setHeroType(other, moved);
}

// --- The tables

void UiDrawCardMapPanel::publishDots() const
{
    TableText table("CellId,HeroType,Row,Col");
    // Blank cells get no row, which is how they come back blank when the grid is next built from
    // the table.
    for (int number = 0; number < std::ssize(cells); ++number)
        if (heroTypeAt(number) > 0)
            table.addRow({ number, heroTypeAt(number), number / kColumns, number % kColumns });
    table.write("config/editor_drawCard.csv");
}

void UiDrawCardMapPanel::publishLines() const
{
    TableText table("LineID,DotA,DotB");
    // Counts rows written, not lines looked at, so these ids run from 1 without gaps.
    int written = 0;
    for (const DrawCardMapLine& line : lines)
        if (joinsHeroes(line) && line.dotA != line.dotB)
            table.addRow({ ++written, line.dotA, line.dotB });
    table.write("config/editor_drawCardLine.csv");
}

/// The lines stay in this order. One that is left out leaves a gap in the ids.
void UiDrawCardMapPanel::publishHeroRelations()
{
    // Groups the lines by the hero at their first end; those that lack a hero share the key -1.
    sortBy(lines, [this](const DrawCardMapLine& line) { return joinsHeroes(line) ? heroTypeAt(line.dotA) : -1; });
    TableText table("LinkId,HeroType1,HeroType2,HeroName1,HeroName2");
    for (int place = 1; const DrawCardMapLine& line : lines) {
        const int one = heroTypeAt(line.dotA), other = heroTypeAt(line.dotB);
        // Two cells can hold the same hero, and a line between them would relate him to himself,
        // so it is left out.
        if (areEditable(line.dotA, line.dotB) && joinsHeroes(line) && one != other)
            table.addLine(formatted("%d,%d,%d,%s,%s", place, one, other, nameOfHeroType(one), nameOfHeroType(other)));
        ++place;
    }
    table.write("config/editor_heroDraw.csv");
}

// --- The cell editor

static int numberIn(const engine::TextField* input)
{
    // Text without a leading number gives 0, 12ab gives 12, and a value too large for int gives
    // -1. areEditable rejects 0 and -1, so such input changes no line.
    const long typed = std::strtol(input->getString().c_str(), nullptr, 10);
    return std::in_range<int>(typed) ? static_cast<int>(typed) : -1;
}

void UiDrawCardMapCellEditPanel::loadUiTypeConfiguration() { setStyle({ .stack = false }); }

void UiDrawCardMapCellEditPanel::bindMembers()
{
    selectedCell = -1;
    bind(inputHero, "input_hero_type");
    bindAll(lineEnds, { "input_line_start", "input_line_end" });
    bindAll(exchanged, { "input_dot_src", "input_dot_des" });
    for (engine::TextField* input : { inputHero, lineEnds[0], lineEnds[1], exchanged[0], exchanged[1] })
        setText(input, "");
    bindClick("btn_close", [this] { close(); }, kNoSound);
    // Each callback copies its own number, as button goes on counting through the names.
    for (int button = kSetHero; const char* name : { "btn_confirm", "btn_add_line", "btn_remove_line", "btn_exchange" })
        bindClick(name, [this, number = button++] { onClickedBtn(number); }, kNoSound);
}

void UiDrawCardMapCellEditPanel::setCellStartTag(int number)
{
    // With -1 no start was chosen, and the fields stay empty for typing.
    if (!getRootNode() || number == -1)
        return;
    setText(lineEnds[0], number);
    setText(exchanged[0], number);
}

void UiDrawCardMapCellEditPanel::setSelectedCell(const UiDrawCardMapCell* cell)
{
    if (!getRootNode() || !cell)
        return;
    // Kept apart from the text fields: kSetHero works on this cell even if the numbers in the
    // fields are changed.
    selectedCell = cell->getTag();
    setText(lineEnds[1], selectedCell);
    setText(exchanged[1], selectedCell);
}

void UiDrawCardMapCellEditPanel::onClickedBtn(int button)
{
    auto* map = UiManager::getInstance()->getUi<UiDrawCardMapPanel>(kUiDrawCardMapPanel);
    if (!getRootNode() || !map || button < kSetHero || button > kExchange)
        return;
    const int start = numberIn(lineEnds[0]), end = numberIn(lineEnds[1]);
    // A line that exists already leaves the editor open for another entry, while the other edits
    // close it even when the map panel turned them down.
    if (button == kAddLine && map->hasLine(start, end))
        return;
    if (button == kSetHero)
        map->setHeroType(selectedCell, numberIn(inputHero));
    else if (button == kAddLine)
        map->addLine(start, end);
    else if (button == kRemoveLine)
        map->removeLine(start, end);
    else
        map->exchange(numberIn(exchanged[0]), numberIn(exchanged[1]));
    // The edit methods above change cells and lines but do not redraw the connections.
    map->refreshConnects();
    close();
}
