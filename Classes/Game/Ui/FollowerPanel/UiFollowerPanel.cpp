/*
 * Builds the roster in four columns, one for each genre from 0 to 3. buildAllGenreHeros sorts the
 * hero types into owned and missing and finds the tallest column, buildUi sizes the scroll area,
 * and fillColumn then places cells from the shared pool. The cells are only borrowed, so
 * giveBackCells returns them before each rebuild and on closing.
 */
#include "Game/Ui/FollowerPanel/UiFollowerPanel.h"

#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/FollowerPanel/UiFollowerHeroItem.h"
#include "Game/Ui/HeroTagPanel/UiFollowerHeader.h"
#include "Game/Ui/Screen.h"

static constexpr int kLeastDegree = 3; // A+
static constexpr int kCellsInRow = 2;
static constexpr int kLeft = 18, kCellStep = 124;
static constexpr int kFirstRowDepth = 170, kOwnedRowStep = 160, kMissingRowStep = 140;
static constexpr int kBottomMargin = 60;

struct Follower {
    const HeroEntry* hero;
    const HeroConfig* config;
};

struct FollowerColumn {
    std::vector<Follower> owned;
    std::vector<const HeroConfig*> missing; // also a type that is held only as another of its family
    int candidates = 0;
};

// Rounds up to whole rows: 3 cells give (3 + 1) / 2 = 2 rows, and no cells give 1 / 2 = 0.
static int rowsFor(ptrdiff_t cells) { return static_cast<int>(cells + kCellsInRow - 1) / kCellsInRow; }

static int getMaxGradedHeroIDByType(int heroType)
{
    const std::vector<int> ids = heroBag().getAllHerosByType(heroType);
    // Takes the first id as it comes, so this relies on getAllHerosByType putting the best hero in
    // front. -1 stands for none.
    return ids.empty() ? -1 : ids.front();
}

static FollowerColumn buildGenreHeros(int genre)
{
    FollowerColumn column;
    for (const HeroConfig* type : allConfigs<HeroConfig>()) {
        if (type->genre != genre || type->degree < kLeastDegree || type->appear < 1 || type->breed != 0)
            continue;
        ++column.candidates;
        const HeroEntry* best = heroBag().getHeroEntryById(getMaxGradedHeroIDByType(type->id));
        // The config goes by the hero's own type, which can differ from the one asked for when
        // another of the family is held.
        if (const auto* config = best ? findConfig<HeroConfig>(best->heroType) : nullptr)
            column.owned.push_back({ best, config });
        if (heroBag().getHeroCountByType(type->id, 0) <= 0)
            column.missing.push_back(type);
    }
    sortBy(column.owned, [](const Follower& one) {
        // A later field decides only where all before it are equal: a higher vip comes first
        // whatever the level.
        return descending(std::tuple(one.config->vip, one.config->degree, +one.hero->grade, +one.hero->level));
    });
    sortBy(column.missing,
        [](const HeroConfig* type) { return descending(std::tuple(type->vip, type->degree, type->kind)); });
    return column;
}

static void showFollower(UiFollowerHeroItem* cell, const Follower& follower)
{
    const HeroEntry& hero = *follower.hero;
    // A grade without a row in the score table leaves the cell empty, though it keeps its place in
    // the column.
    const auto* worth = findConfig<FollowerScoreConfig>(hero.grade);
    if (!worth)
        return;
    cell->setHeroWithParams(hero.heroType, hero.level, hero.grade, hero.tactic);
    // The table's columns are one ahead of degree: degree 3, the least that is listed, takes
    // degreeScore4 and degreeAdd4. A degree outside 3 to 5 shows +0 twice.
    switch (follower.config->degree + 1) {
    case 4:
        return cell->setExtraInfo(worth->degreeScore4, worth->degreeAdd4);
    case 5:
        return cell->setExtraInfo(worth->degreeScore5, worth->degreeAdd5);
    case 6:
        return cell->setExtraInfo(worth->degreeScore6, worth->degreeAdd6);
    default:
        return cell->setExtraInfo(0, 0);
    }
}

void UiFollowerPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur,
        .open = kOpenPop,
        .close = kCloseAtOnce,
        .hideWhenCovered = false,
        .adaptIPhoneX = true });
}

void UiFollowerPanel::bindMembers()
{
    bindClick("btn_close", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    bindAll(columns, { "layout_wei", "layout_shu", "layout_wu", "layout_qun" });
    for (const char* note : { "txt_empty_wei", "txt_empty_shu", "txt_empty_wu", "txt_empty_qun" })
        getWidget(note)->setVisible(false);
    bind(scroll, "scroll_content");
    HelperUtils::enableListViewScrollBar(scroll);
}

// It runs again when the panel was only hidden.
void UiFollowerPanel::afterBindMembers()
{
    // Has to be read before giveBackCells empties the columns. On the first run they are empty and
    // the list keeps its starting position; later the player's own position, also read ahead of
    // the rebuild, is put back.
    const bool wasBuilt = std::ranges::any_of(columns, [](auto* column) { return !column->getChildren().empty(); });
    const engine::Vec2 position = scroll->getInnerContainerPosition();
    giveBackCells();
    buildAllGenreHeros();
    if (wasBuilt)
        scroll->setInnerContainerPosition(position);
}

void UiFollowerPanel::buildAllGenreHeros()
{
    std::vector<FollowerColumn> genres;
    int rows = 0;
    for (int genre = 0; genre < std::ssize(columns); ++genre) {
        const FollowerColumn& column = genres.emplace_back(buildGenreHeros(genre));
        const ptrdiff_t owned = std::ssize(column.owned);
        // The two groups are rounded apart because the grey one starts on a new row: 3 owned of 8
        // candidates make 2 + 3 = 5 rows.
        rows = std::max(rows, rowsFor(owned) + rowsFor(column.candidates - owned));
    }
    buildUi(rows, genres);
}

void UiFollowerPanel::buildUi(int rows, std::span<const FollowerColumn> genres)
{
    // Each row counts with the larger step of the owned ones: 5 rows give 5 * 160 + 60 = 860.
    scroll->setInnerContainerSize(
        { scroll->getContentSize().width, static_cast<float>(rows * kOwnedRowStep + kBottomMargin) });
    // fillColumn measures from a column's height, so the layout has to run with the new size
    // first.
    engine::layOut(scroll);
    if (!UiBindComponent::make<UiFollowerHeader>(getRootNode(), {})->draw())
        return;
    for (size_t genre = 0; genre < columns.size(); ++genre)
        fillColumn(columns[genre], genres[genre]);
}

void UiFollowerPanel::fillColumn(engine::Node* column, const FollowerColumn& genre) const
{
    // Heights grow upwards, so the depth is taken off the top, for which all columns use the
    // height of the first. Index 3 at depth 170 with a step of 160 is row 1, at x = 18 + 124 = 142
    // and 330 below the top.
    const auto addCell = [column, top = columns[0]->getContentSize().height](int index, int depth, int rowStep) {
        UiFollowerHeroItem* cell = FollowerHeroItemCache::getInstance()->fetchHeroItem();
        const int row = index / kCellsInRow;
        cell->setPosition(static_cast<float>(kLeft + kCellStep * (index % kCellsInRow)),
            top - static_cast<float>(depth + rowStep * row));
        column->addChild(cell);
        return cell;
    };
    for (int i = 0; i < std::ssize(genre.owned); ++i)
        showFollower(addCell(i, kFirstRowDepth, kOwnedRowStep), genre.owned[i]);
    // 3 owned heroes fill 2 rows, so the grey cells start at 170 + 2 * 160 = 490, even if the last
    // owned row has a gap.
    const int belowOwned = kFirstRowDepth + rowsFor(std::ssize(genre.owned)) * kOwnedRowStep;
    for (int i = 0; i < std::ssize(genre.missing); ++i) {
        UiFollowerHeroItem* cell = addCell(i, belowOwned, kMissingRowStep);
        // There is no held hero to read from, so level and grade are shown as 1. Without
        // setExtraInfo the score lines stay hidden.
        cell->setHeroWithParams(genre.missing[i]->id, 1, 1, 0);
        cell->setGray(true);
    }
}

void UiFollowerPanel::giveBackCells()
{
    for (engine::Node* column : columns) {
        // A copy, since giving a cell back takes it out of the very list that is walked. The
        // references keep the nodes alive meanwhile.
        const std::vector<engine::RefPtr<engine::Node>> children = column->getChildren();
        for (const auto& child : children)
            FollowerHeroItemCache::getInstance()->giveBackHeroItem(dynamic_cast<UiFollowerHeroItem*>(child.get()));
        column->removeAllChildren();
    }
}
