/*
 * Tests the helpers with which panels and components bind grids, tabs, pages, steppers and message
 * handlers, and the sorting helper sortBy(). Screen binds one of each to a small layout; the
 * fixture registers and opens it, and the tests then tap, scroll or post messages and read its
 * members. Cells and rows count what they hear in a shared counter, which shows whether pieces of
 * a closed panel still listen. The members are bound when the layout is loaded and become null
 * when it goes, at the end of the frame.
 */
#include "Game/Protocol/EntryList.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Screen.h"
#include "tests/Framework/PanelFixture.h"

namespace {

constexpr Message<int> kNews { 9'001 };
constexpr Message<int> kOtherNews { 9'002 };
// Shared by the cells and rows of all the tests here, so the fixture sets it back to 0 after
// opening its panel.
int heardByPieces = 0;

struct Cell : UiBindComponent {
    static constexpr const char* kLayout = "";
    void onInit() override
    {
        // Registered once per piece when it is created, so an idle cell or a hidden one counts
        // too.
        observe(kNews, [] { ++heardByPieces; });
    }
    int entry = -1;
};

struct Row : UiComponent {
    static constexpr const char* kLayout = "ui/test/row.csb";
    void onInit() override
    {
        // Numbering starts at 1, so the three cells are cell_1 to cell_3, as in the layout below.
        bindParts(cells, "cell_%d", 1);
        observe(kNews, [] { ++heardByPieces; });
    }
    std::array<Cell*, 3> cells {};
};

struct Page : Row {
    // Counts the calls of show(), which sets it apart from reveal().
    void onShow() override { ++showings; }
    int showings = 0;
};

// Bound to a node instead of being one itself, so the pages are tested with both sorts of
// component.
struct BoundPage : Cell {
    static constexpr const char* kLayout = Row::kLayout;
};

struct Screen : UiTemplate {
    void bindMembers() override
    {
        bindClose();
        bindPart(cell, "cell");
        // The grid hands over the running number of the entry, not that of the row: with three
        // cells to a row, the first cell of row 1 gets 3.
        bindGrid(grid, "list", [](Cell* shown, int index) { shown->entry = index; }, { .emptyNote = "txt_empty" });
        bindTabs(tabs, "tab_%d", [this](int tab) { tabs->select(tab); });
        bindPages(pages, "pages");
        bindStepper(stepper, "slider", "btn_minus", "btn_add", [this](int value) { counts.push_back(value); });
        engine::Node* local = nullptr;
        bind(local, "cell"); // under the sanitizers, clearing it later would end the test
    }
    void onShow() override
    {
        // A handler that takes a value is skipped when the message carries none, whereas
        // observeAnswer() passes on a null pointer, noted here as -1.
        observe(kNews, &Screen::onNumber);
        observeAnswer(kOtherNews, [this](const int* number) { counts.push_back(number ? *number : -1); });
        everySecond([this] { ++seconds; });
    }
    void onNumber(const int& number) { counts.push_back(number); }

    Cell* cell = nullptr;
    UiList<Row>* grid = nullptr;
    UiTabs* tabs = nullptr;
    UiPages* pages = nullptr;
    UiStepper* stepper = nullptr;
    std::vector<int> counts;
    int seconds = 0;
};

struct UiWordsTest : PanelTest {
    UiWordsTest()
    {
        // Both layouts must be in place before open(), which loads them.
        file(Row::kLayout, R"(<layout size="300 100"><node name="cell_{}" times="1..3"/></layout>)");
        file(findUiConfig(kA)->layoutFile, R"(<layout size="1334 750"><node name="cell"/><node name="pages"/>
            <list name="list" size="300 300"><layout size="300 100"/></list><text name="txt_empty"/>
            <row at="400 600"><button name="tab_{}" times="0..2"><text name="txt_normal"/><text name="txt_select"/></button></row>
            <row at="400 400"><button name="btn_{}" times="minus add close"/></row>
            <slider name="slider" at="600 200"/></layout>)");
        panels->registerUi(kA, screen);
        // The manager holds the panel from the registration on, so the reference from make() can
        // go.
        screen->release();
        open(kA);
        heardByPieces = 0;
    }
    // Made before the constructor's body runs, thus before the layout files exist; that works
    // because loading waits for the opening.
    Screen* screen = UiTemplate::make<Screen>();
};

} // namespace

TEST_F(UiWordsTest, AGridHidesItsSpareCellsAndKeepsItsPlace)
{
    // Four entries fill one row and a third of the next, whose two spare cells must be hidden.
    screen->grid->setCount(4);
    const Row* last = screen->grid->findRow(1);
    EXPECT_EQ(last->cells[0]->entry, 3);
    EXPECT_FALSE(last->cells[1]->getBoundNode()->isVisible());
    EXPECT_FALSE(isShown("txt_empty"));

    screen->grid->setCount(90);
    // With rows 100 high, an offset of 1'050 puts row 10 at the top edge. Shrinking from 30 rows
    // to 20 keeps that place, so row 9 stays out of view, while setCountFromTop() goes back to row
    // 0.
    screen->grid->scrollToPosition({ 0, 1'050 });
    screen->grid->setCount(60);
    EXPECT_TRUE(screen->grid->findRow(10) && !screen->grid->findRow(9));
    screen->grid->setCountFromTop(60);
    EXPECT_TRUE(screen->grid->findRow(0));
    screen->grid->setCount(0);
    EXPECT_TRUE(isShown("txt_empty"));
}

TEST_F(UiWordsTest, TabsAndPagesTakeTurns)
{
    tap("tab_0");
    tap("tab_2");
    EXPECT_TRUE(isShown("tab_2,txt_select") && isShown("tab_0,txt_normal") && !isShown("tab_0,txt_select"));
    // The chosen tab is disabled, so it cannot be tapped again, and the one left behind is enabled
    // once more.
    EXPECT_TRUE(screen->tabs->getButton(0)->isEnabled() && !screen->tabs->getButton(2)->isEnabled());

    // A page is created by its first show(); until then find() gives null.
    EXPECT_EQ(screen->pages->find<Page>(), nullptr);
    const Page* page = screen->pages->show<Page>();
    const BoundPage* other = screen->pages->show<BoundPage>();
    EXPECT_TRUE(other->getBoundNode()->isVisible() && !page->isVisible());
    // Brings the existing page to the front without running onShow(), so the count stays at 1
    // until the next show().
    EXPECT_EQ(screen->pages->reveal<Page>(), page);
    EXPECT_TRUE(page->isVisible() && !other->getBoundNode()->isVisible());
    EXPECT_EQ(page->showings, 1);
    EXPECT_EQ(screen->pages->show<Page>()->showings, 2);
    // A different number asks for a second page of the same type.
    EXPECT_NE(screen->pages->show<Page>(1), page);
}

TEST_F(UiWordsTest, AStepperStaysInItsBoundsAndSpeedsUpWhileHeld)
{
    screen->stepper->setRange(1, 9);
    // The value is at its minimum already, so this tap reports nothing, and the first number noted
    // is the 2 from the tap on plus.
    tap("btn_minus");
    tap("btn_add");
    const engine::Vec2 plus = find("btn_add")->toWorldSpace({ 20, 20 });
    touchDown(plus);
    step(2.5);
    up(plus);
    // While held, the steps grow from 1 to 2 to 3: 3, 5, 8. The next step is cut off at the
    // maximum of 9.
    EXPECT_EQ(screen->counts, (std::vector { 2, 3, 5, 8, 9 }));
    // The slider counts from the minimum: 9 - 1 = 8.
    EXPECT_EQ(find<engine::Slider>("slider")->getPercent(), 8);
}

TEST_F(UiWordsTest, HandlersGetWhatTheyAskFor)
{
    const int seven = 7;
    post(kNews, nullptr);
    post(kNews, &seven);
    beginWait();
    // The answer carries no value, yet its handler runs, and the loading overlay is not open
    // afterwards.
    post(kOtherNews, nullptr);
    EXPECT_FALSE(isOpen(kUiCircularLoading));
    EXPECT_EQ(screen->counts, (std::vector { 7, -1 }));
    screen->seconds = 0;
    screen->hide();
    screen->show();
    post(kSecondTick);
    EXPECT_EQ(screen->seconds, 2);
}

TEST_F(UiWordsTest, NothingOfAClosedPanelHearsTheBus)
{
    screen->grid->setCount(9);
    screen->grid->setCount(1); // two rows are idle now
    screen->pages->show<Page>();
    post(kNews, nullptr);
    // One is the screen's own cell. The other pieces are three rows, two of them idle, and the
    // page, which is a row as well; with three cells each they make 4 * 4, so 17 in all.
    EXPECT_EQ(std::exchange(heardByPieces, 0), 1 + 4 * 4);
    popPanel();
    post(kNews, nullptr);
    EXPECT_EQ(heardByPieces, 0);
}

TEST_F(UiWordsTest, MembersGoWithTheLayoutUnlessItCameAgain)
{
    popPanel();
    EXPECT_NE(screen->cell, nullptr) << "until the frame ends";
    // Reopening within the same frame has to call off the clearing that the close left pending, or
    // the freshly bound members would be lost.
    openPanel(kA);
    step();
    EXPECT_NE(screen->cell, nullptr);
    tap("btn_close");
    step();
    EXPECT_TRUE(!screen->cell && !screen->grid && !screen->tabs && !screen->pages && !screen->stepper);
}

TEST_F(UiWordsTest, AListWithoutARowIsReported)
{
    struct Lists : UiTemplate {
        void bindMembers() override
        {
            bindList(rows, "list_long", [](Row*, int) { });
        }
        UiList<Row>* rows = nullptr;
    };
    // This list lacks the sample row inside it that the fixture's list has, so there is nothing to
    // build rows from.
    file(findUiConfig(kB)->layoutFile, R"(<layout size="1334 750"><list name="list_long" size="300 300"/></layout>)");
    auto* lists = UiTemplate::make<Lists>();
    panels->registerUi(kB, lists);
    lists->release();
    std::string reports;
    setMissingWidgetObserver([&reports](const std::string& report) { reports += report; });
    open(kB);
    // The observer refers to the local string, so it has to be taken off before the test returns.
    setMissingWidgetObserver(nullptr);
    EXPECT_NE(reports.find("list_long,#1"), std::string::npos);
}

TEST(SortBy, OrdersByTheFirstKeyThatDiffersAndKeepsEquals)
{
    std::vector<std::string> words { "b1", "a1", "b2", "a1!", "a2" };
    // The second character decides first, from high to low, then the first character from low to
    // high. "a1" and "a1!" have equal keys and keep their order.
    sortBy(words, [](const std::string& word) { return std::tuple(descending(word[1]), word[0]); });
    EXPECT_EQ(words, (std::vector<std::string> { "a2", "b2", "a1", "a1!", "b1" }));
}

TEST(SortBy, LeavesAnEntryListAbleToFindItsIds)
{
    struct Entry {
        int id;
    };
    EntryList<Entry, 4> list;
    list.append({ 1 });
    list.append({ 2 });
    // Asked once before sorting, so that a position remembered from this call would be wrong
    // afterwards, when id 2 has moved from 1 to 0.
    EXPECT_EQ(list.getIndex(2), 1);
    sortBy(list, [](const Entry& entry) { return descending(entry.id); });
    EXPECT_EQ(list.getIndex(2), 0);
}
